"""The art of the daily challenges: a trophy, a wreath and a wallpaper for every month, and the crowns.

Start with `months`, which lists what each month has. `figurines` and `motifs` draw with the `pens`; `crowns` has the rest.
"""
from .crowns import write_crowns
from .months import write_months


def write_daily():
    write_crowns()
    write_months()
