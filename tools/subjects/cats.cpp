/*
 * Lays cats out on a blank sheet, row by row, and photographs them in motion, as a full set of
 * pieces and in each mood. A page borrows cats from the manager's pool, places them from the top
 * left corner, and gives them all back when it is photographed or cleared. Callers first set the
 * cell size, then add cats, and finally take the picture, which leaves the page empty for the
 * next. Where a moment matters, animations are moved on by hand rather than by waiting.
 */
#include <algorithm>

#include "Subject.h"
#include "Wardrobe.h"
#include "engine/drawing/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/world/Camera.h"
#include "engine/world/SpriteRenderer.h"

namespace
{
using CatType = CatDefinition::CatType;

/// A sheet of board colour on which cats stand in rows, like words in a text.
class Page
{
public:
    explicit Page(Photographer& photographer)
        : photographer(photographer), player(photographer.player),
          manager(*player.Open("cats/cats.xml").GetComponent<NimbrelCatManager>())
    {
        const Screen& screen = player.engine.screen();
        // Half the screen's height makes one world unit one pixel, with the origin in the middle;
        // the layout below measures in these units.
        player.world.root().AddChild("camera").AddComponent<Camera>().orthographicSize = screen.height() / 2.0f;
        Pixels color(1, 1);
        color.bytes = {0xFF, 0xF3, 0xDC, 0xFF};
        SceneObject& paper = player.world.root().AddChild("paper");
        paper.SetLocalPosition({0, 0, 500});
        paper.SetLocalScale({screen.width(), screen.height(), 1});
        paper.AddComponent<SpriteRenderer>().sprite = Sprite::Of(Texture::FromPixels("paper", std::move(color)));

        player.engine.renderer()->longestWait = 10;
        manager.InitializeCatPool({});
        player.NextFrame();
        // Not for removing cats, as there are none yet, but to set the cursor to the top left
        // corner.
        Clear();
    }

    /// False when the page is full.
    bool Add(CatType type, CatAnimationState mood = CatAnimationState::Neutral)
    {
        const KVN2DBoolArray& shape = manager.catDataDefinitions()->GetDefinitionForType(type).shape();
        const float width = static_cast<float>(shape.width()) * cell,
                    height = static_cast<float>(shape.height()) * cell;
        // The cursor is the cat's top left corner. A cat that would cross the right edge starts a
        // new row; one that would then cross the bottom edge is not fetched.
        if (next.x + width > static_cast<float>(player.engine.screen().width()) / 2)
            BreakLine();
        if (next.y - height < -static_cast<float>(player.engine.screen().height()) / 2)
            return false;

        const Ref<NimbrelSkinController> cat = manager.FetchCat(type);
        cat->object().SetPosition({next, 300});
        cat->object().SetLocalScale({cell, cell, 1});
        Show(*cat, mood);
        cats.push_back(cat);
        next.x += width + GAP;
        lineHeight = std::max(lineHeight, height);
        return true;
    }
    void BreakLine()
    {
        // Below the tallest cat of the row: with a line height of 200 and the gap of 20 the cursor
        // goes down by 220.
        next = {-static_cast<float>(player.engine.screen().width()) / 2 + GAP, next.y - lineHeight - GAP};
        lineHeight = 0;
    }

    /// One cat at evenly spaced moments of a mood, from left to right.
    void AddStrip(CatType type, CatAnimationState mood, float firstSecond, float lastSecond)
    {
        const std::size_t first = cats.size();
        for (int moment = 0; moment < NUM_MOMENTS; ++moment)
            Add(type, mood);
        BreakLine();

        float second = firstSecond;
        // Poses only the cats that this call added, fewer than nine if the page ran full. From 5.2
        // to 7.2 s the step is 2 / 8 = 0.25 s, so the ninth cat stands at the last second.
        for (std::size_t index = first; index < cats.size(); ++index)
        {
            RigPlayer& figure = *RigPlayer::FindIn(cats[index]->object());
            figure.DoFrame(second / figure.rig()->pace);
            // Keeps the cat in its pose while frames pass until the picture.
            figure.SetEnabled(false);
            second += (lastSecond - firstSecond) / (NUM_MOMENTS - 1);
        }
    }

    void AddFadingStrip(CatType type)
    {
        // Alpha falls from 1 to 1/9, so even the last cat can still be seen.
        for (int moment = 0; moment < NUM_MOMENTS && Add(type); ++moment)
            cats.back()->SetAlpha(1 - static_cast<float>(moment) / NUM_MOMENTS);
        BreakLine();
    }

    /// Lets time pass for the cats alone, without drawing.
    void Skip(float seconds)
    {
        for (const auto& cat : cats)
            RigPlayer::FindIn(cat->object())->DoFrame(seconds);
    }

    void Clear()
    {
        for (const auto& cat : cats)
        {
            // AddStrip may have disabled it; a cat goes back to the pool able to move again.
            RigPlayer::FindIn(cat->object())->SetEnabled(true);
            manager.ReturnCat(cat);
        }
        cats.clear();
        next = Vector2(player.engine.screen().width(), player.engine.screen().height()) / 2.0f - Vector2(0, GAP);
        lineHeight = 0;
        // On an 800 by 600 screen the cursor is now at (-380, 280).
        next.x = -next.x + GAP;
    }
    void Take(const std::string& what)
    {
        photographer.Take(what);
        Clear();
    }

    float cell = 100;

private:
    static constexpr float GAP = 20;
    static constexpr int NUM_MOMENTS = 9;

    static void Show(NimbrelSkinController& cat, CatAnimationState mood)
    {
        switch (mood)
        {
        case CatAnimationState::Happy:
            return cat.SetHappyCatStatus(/*loop*/ true);
        case CatAnimationState::Angry:
            return cat.SetAngryCatStatus();
        case CatAnimationState::Moving:
            return cat.SetMovingCatStatus();
        case CatAnimationState::Placed:
            return cat.SetPlacedCatStatus();
        case CatAnimationState::Idle:
            cat.skinInterface()->PlayAnimationForState(CatAnimationState::Idle, /*loop*/ true, {});
            return;
        default:
            return cat.SetNeutralCatStatus();
        }
    }
    // Keep player before manager: members are initialized in this order, and manager is found
    // through player.
    Photographer& photographer;
    RobotPlayer& player;
    NimbrelCatManager& manager;
    std::vector<Ref<NimbrelSkinController>> cats;
    Vector2 next{0};
    float lineHeight = 0;
};

constexpr CatAnimationState MOODS[] = {CatAnimationState::Neutral, CatAnimationState::Idle, CatAnimationState::Happy,
    CatAnimationState::Angry, CatAnimationState::Moving, CatAnimationState::Placed};

/// As large as they all fit.
void ShowAllPieces(Page& page)
{
    // Stops at the first piece that finds no room, leaving a partly filled page that must be
    // cleared before the next try.
    const auto fits = [&]
    { return std::ranges::all_of(CatDefinition::allCatTypeList, [&](CatType type) { return page.Add(type); }); };
    // Tries 160, 152, 144 and so on; the page of the successful try stays, ready to be taken.
    for (page.cell = 160; !fits(); page.cell -= 8)
        page.Clear();
}

void ShowMoods(Page& page)
{
    // As small as a cat ever gets on a board
    page.cell = 48;
    for (const CatAnimationState mood : MOODS)
    {
        for (const CatType type : CatDefinition::uniqueCatTypeList)
            page.Add(type, mood);
        page.BreakLine();
    }
    page.Skip(9);  // until the first row sleeps
}

/// Dozing off, looking around, happy, angry, carried, landing, fading
void ShowInMotion(Page& page, CatType type)
{
    using enum CatAnimationState;
    page.cell = 90;
    page.AddStrip(type, Neutral, 5.2f, 7.2f);
    page.AddStrip(type, Idle, 0, 3);
    page.AddStrip(type, Happy, 0, 0.56f);
    page.AddStrip(type, Angry, 0.05f, 1.1f);
    page.AddStrip(type, Moving, 0, 0.8f);
    page.AddStrip(type, Placed, 0, 0.53f);
    page.AddFadingStrip(type);
}

const Subject cats("cats", "strips of each mood in motion, and all pieces and moods in every skin",
    [](Photographer& photographer)
    {
        Page page(photographer);
        for (const CatType type : {CatType::smallVerticalBlock, CatType::thinReverseLBlock, CatType::squareBlock})
        {
            ShowInMotion(page, type);
            page.Take("motion-" + std::string(NameOf(type)));
        }
        ForEachRoundOfSkins(photographer.player, *NimbrelCatManager::instance(),
            [&](const std::string& round)
            {
                ShowAllPieces(page);
                page.Take("pieces-" + round);
                ShowMoods(page);
                page.Take("moods-" + round);
            });
    });
}  // namespace
