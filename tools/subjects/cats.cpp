#include <algorithm>

#include "Subject.h"
#include "board/cats/NimbrelCatManager.h"
#include "engine/drawing/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/world/Camera.h"
#include "engine/world/SpriteRenderer.h"

namespace
{
using CatType = CatDefinition::CatType;
using SkinType = NimbrelCatSkinDefinition::SkinType;

/// A sheet of board colour on which cats stand in rows, like words in a text.
class Page
{
public:
    explicit Page(Photographer& photographer)
        : photographer(photographer), player(photographer.player),
          manager(*player.Open("cats/cats.xml").GetComponent<NimbrelCatManager>())
    {
        const Screen& screen = player.engine.screen();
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
        Clear();
    }

    void WearBlocks()
    {
        manager.SwitchToSkinType(SkinType::Block);
        player.NextFrame();
    }

    /// False when the page is full.
    bool Add(CatType type, CatAnimationState mood = CatAnimationState::Neutral)
    {
        const KVN2DBoolArray& shape = manager.catDataDefinitions()->GetDefinitionForType(type).shape();
        const float width = static_cast<float>(shape.width()) * cell,
                    height = static_cast<float>(shape.height()) * cell;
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
        next = {-static_cast<float>(player.engine.screen().width()) / 2 + GAP, next.y - lineHeight - GAP};
        lineHeight = 0;
    }

    void Clear()
    {
        for (const auto& cat : cats)
            manager.ReturnCat(cat);
        cats.clear();
        next = Vector2(player.engine.screen().width(), player.engine.screen().height()) / 2.0f - Vector2(0, GAP);
        lineHeight = 0;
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
    const auto fits = [&]
    { return std::ranges::all_of(CatDefinition::allCatTypeList, [&](CatType type) { return page.Add(type); }); };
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
}

/// The same cat several times; each began a moment earlier than the one before.
void ShowInMotion(Page& page, RobotPlayer& player, CatType type)
{
    page.cell = 90;
    for (const CatAnimationState mood : MOODS)
    {
        for (int moment = 0; moment < 9; ++moment)
        {
            page.Add(type, mood);
            player.Wait(0.09f);
        }
        page.BreakLine();
    }
}

const Subject cats("cats", "all pieces in both families, all moods, and strips of them in motion",
    [](Photographer& photographer)
    {
        Page page(photographer);
        ShowAllPieces(page);
        page.Take("pieces");
        ShowMoods(page);
        page.Take("moods");
        for (const CatType type : {CatType::smallVerticalBlock, CatType::thinReverseLBlock, CatType::squareBlock})
        {
            ShowInMotion(page, photographer.player, type);
            page.Take("motion-" + std::string(NameOf(type)));
        }
        page.WearBlocks();
        ShowAllPieces(page);
        page.Take("blocks");
    });
}  // namespace
