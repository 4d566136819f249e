#pragma once

#include <vector>

#include "board/animations/NimbrelGameViewAnimBase.h"
#include "engine/basics/Values.h"

class NimbrelGameView;

/// Moves a whole board in or out. It has all cats at once, so no single one can be stopped.
class NimbrelGameViewAnimLevelDeal : public NimbrelGameViewAnimBase
{
public:
    bool WillAnimateCat(const NimbrelSkinController&) const override { return true; }
    void StopAnimatingCat(const NimbrelSkinController&) override {}

protected:
    using NimbrelGameViewAnimBase::NimbrelGameViewAnimBase;
};

/// The cats on the board leap off to both sides, those in the bar fade, and the board slides out.
class NimbrelGameViewAnimLevelDealOutro : public NimbrelGameViewAnimLevelDeal
{
public:
    /// The bar may have faded already.
    NimbrelGameViewAnimLevelDealOutro(const NimbrelGameView& view, float barAlpha);

private:
    struct Leap
    {
        int catIndex;
        Vector3 from, to;
    };

    Leap LeapOf(int catIndex) const;
    void Show() override;

    const NimbrelGameView& view;
    float barAlpha;
    Vector2 screenSize;
    std::vector<Leap> leaps;
};

/// The board slides in, and then the cats appear in the bar one by one.
class NimbrelGameViewAnimLevelDealIntro : public NimbrelGameViewAnimLevelDeal
{
public:
    explicit NimbrelGameViewAnimLevelDealIntro(const NimbrelGameView& view);

private:
    void Show() override;

    const NimbrelGameView& view;
    Vector2 screenSize;
};
