#pragma once

#include <algorithm>
#include <string>

#include "board/cats/NimbrelCatManager.h"
#include "program/RobotPlayer.h"

/// Dresses all cats in their first skins, then in their second ones, and so on through both families. `show` is called
/// for each round with its name: "Cat-0".
template <class Show>
void ForEachRoundOfSkins(RobotPlayer& player, NimbrelCatManager& manager, Show show)
{
    using enum NimbrelCatSkinDefinition::SkinType;
    for (const auto family : {Cat, Block})
    {
        manager.SwitchToSkinType(family);
        for (std::size_t round = 0, numRounds = 1; round < numRounds; ++round)
        {
            for (const auto type : CatDefinition::uniqueCatTypeList)
            {
                const auto& skins = manager.GetSkinsForCurrentSkinType(type);
                numRounds = std::max(numRounds, skins.size());
                manager.SetSkinForType(type, &skins[round % skins.size()]);
            }
            player.NextFrame();
            show(std::string(NameOf(family)) + "-" + std::to_string(round));
        }
    }
}
