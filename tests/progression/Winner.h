/*
 * Gives tests short ways to open the whole game at a chosen level, tap and wait, read labels and
 * reach the managers. OpenAt writes level and XP into the save through the board player, and the
 * helpers then look at the running game.
 */
#pragma once

#include "Player.h"
#include "board/cats/NimbrelCatManager.h"
#include "core/save/KVNIStorageWriter.h"
#include "engine/controls/Button.h"
#include "engine/text/Label.h"
#include "progression/levels/NimbrelProgressionManager.h"
#include "robots/BoardPlayer.h"

/// Plays the whole game with its own tables: 100 XP a win, a pirate for Rusty at level 2, a title at level 3.
struct Winner : Player
{
    void OpenAt(unsigned level, unsigned exp = 0)
    {
        board.OpenGameOn("first-two",
            [&](KVNIStorageWriter& save)
            {
                save.SetUInt("Progression_Level", level);
                save.SetUInt("Progression_Exp", exp);
            });
    }
    void WaitFor(const std::string& name)
    {
        board.WaitUntil([&] { return Sees(name); }, name);
    }
    void TapAndWait(std::string_view name)
    {
        Tap(name);
        Wait(0.7f);
    }
    // A missing object gives a readable text instead of a crash, so a comparison fails with its
    // name.
    std::string Read(const std::string& name) const
    {
        const SceneObject* found = Find(name);
        return found ? found->Need<Label>().text() : "(no " + name + ")";
    }
    // Expects the button to exist.
    bool IsInUse(std::string_view name) const { return Find(name)->Need<Button>().isInteractable(); }
    static std::string SkinOfRusty() { return cats().GetSkinForCatType(RUSTY)->id; }

    // Dereferenced unchecked, so the game must be open.
    static NimbrelProgressionManager& progression() { return *NimbrelProgressionManager::gameInstance(); }
    static NimbrelCatManager& cats() { return *NimbrelCatManager::instance(); }
    static constexpr auto RUSTY = CatDefinition::CatType::reverseLargeLBlock;

    BoardPlayer board{*this};
};
