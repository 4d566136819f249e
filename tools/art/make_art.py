#!/usr/bin/env python3
"""Writes every drawing of the game into assets/.

    /usr/bin/python3 tools/art/make_art.py            (needs python3-shapely)
"""
from calendar_art import write_calendar
from daily import write_daily
from ads import write_ads
from interface import write_interface
from leagues import write_leagues
from menus import write_menus
from playfield import write_playfield
from privacy import write_privacy
from rewards import write_rewards
from progress import write_progress
from promotions import write_promotions
from seasons import write_seasons
from skins import write_skins

if __name__ == '__main__':
    write_skins()
    write_playfield()
    write_interface()
    write_menus()
    write_privacy()
    write_rewards()
    write_progress()
    write_ads()
    write_daily()
    write_calendar()
    write_promotions()
    write_seasons()
    write_leagues()
