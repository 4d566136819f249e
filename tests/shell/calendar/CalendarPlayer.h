/*
 * Drives the whole game for tests about the daily challenges. A test opens it with a prepared
 * history, shows the calendar, then taps its way through; the helpers for choosing and going back
 * let the screen settle, so that what is read next no longer moves. Waiting for a named object is
 * left to the board player, which is built around this same player.
 */
#pragma once

#include "Player.h"
#include "daily/rules/VYKDailyChallengeManager.h"
#include "engine/text/Label.h"
#include "game/NimbrelGameLogic.h"
#include "robots/BoardPlayer.h"
#include "robots/DailyHistory.h"
#include "shell/ui/NimbrelUIManager.h"

/// Plays the whole game on Saturday, 14 March 2026, with some daily challenges behind them.
struct CalendarPlayer : Player
{
    void OpenGameWith(const BoardPlayer::SaveChange& history) { board.OpenGameOn("first-two", history); }
    void OpenCalendar()
    {
        screens().ShowDailyChallengeCalendar();
        WaitFor("dailyCalendar");
        Settle();
    }
    // Moves the clock by whole days of 86400 seconds and does not wait for the screens, so a
    // caller settles or opens them afterwards.
    void LetDaysPass(int days) { engine.clock().Sleep(days * 86400.0); }

    void Settle() { Wait(0.7f); }
    void Choose(std::string_view name) { Tap(name), Settle(); }
    void GoBack() { PressBack(), Settle(); }
    void WaitFor(const std::string& name, float longestSeconds = 20)
    {
        board.WaitUntil([&] { return Sees(name); }, name, longestSeconds);
    }

    std::string Reads(const std::string& name) const
    {
        const SceneObject* found = Find(name);
        // A missing object yields a text such as "(no toast/label)", so a failed comparison names
        // what was absent.
        return found ? found->Need<Label>().text() : "(no " + name + ")";
    }
    /// Whether that text stands anywhere on the screen.
    bool Spots(const std::string& text) const
    {
        return std::ranges::any_of(
            world.root().GetComponentsInChildren<Label>(), [&](const Label* label) { return label->text() == text; });
    }

    static NimbrelUIManager& screens() { return *NimbrelUIManager::gameInstance(); }
    static VYKDailyChallengeManager& challenges() { return *VYKDailyChallengeManager::instance(); }

    BoardPlayer board{*this};
};
