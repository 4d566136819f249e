#pragma once

#include <gtest/gtest.h>

#include "Player.h"
#include "board/cats/NimbrelCatManager.h"

using CatType = CatDefinition::CatType;
using SkinType = NimbrelCatSkinDefinition::SkinType;

/// All cats are there, dressed as on the first day.
struct Cats : Player
{
    NimbrelCatManager& manager = *Open("cats/cats.xml").GetComponent<NimbrelCatManager>();

    Cats()
    {
        bool areReady = false;
        manager.InitializeCatPool([&] { areReady = true; });
        FinishLoading();
        EXPECT_TRUE(areReady);
    }

    void FinishLoading()
    {
        // A skin that can't be loaded makes room for the next one.
        for (int step = 0; step < 3; ++step)
            NextFrame();
    }
};
