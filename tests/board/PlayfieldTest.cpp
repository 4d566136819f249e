#include <gtest/gtest.h>

#include "Player.h"
#include "board/NimbrelGameView.h"
#include "board/cats/NimbrelCatManager.h"
#include "content/NimbrelUserSettings.h"
#include "robots/BoardPlayer.h"

namespace
{
/// A starter board of a few cats waits.
struct Playfield : Player
{
    BoardPlayer board{*this};
    NimbrelGameView* view = nullptr;

    Playfield()
    {
        board.OpenGameOn("first-crown");
        view = &board.view();
    }

    Rect BoundsOf(std::string_view name)
    {
        Bounds bounds;
        for (const MeshRenderer* part : Find(name)->GetComponentsInChildren<MeshRenderer>())
            bounds.Enclose(part->worldBounds());
        return Rect::FromEdges(bounds.min.x, bounds.min.y, bounds.max.x, bounds.max.y);
    }
};

bool Overlap(const Rect& a, const Rect& b)
{
    return a.xMin() < b.xMax() && b.xMin() < a.xMax() && a.yMin() < b.yMax() && b.yMin() < a.yMax();
}

/// For meshes of upright rectangles.
bool Covers(const Mesh& mesh, Vector2 point)
{
    for (std::size_t corner = 0; corner < mesh.vertices.size(); corner += 4)
        if (Rect::FromEdges(mesh.vertices[corner].x, mesh.vertices[corner].y, mesh.vertices[corner + 3].x,
                mesh.vertices[corner + 3].y)
                .Contains(point))
            return true;
    return false;
}
}  // namespace

TEST_F(Playfield, KeepsBoardAndBarApartHoweverItIsHeld)
{
    struct Case
    {
        ScreenOrientation held;
        KVNHandedness hand;
        Vector2 fromBarToBoard;
    };
    const Case cases[] = {
        {ScreenOrientation::Portrait, KVNHandedness::Right, {0, 1}},
        {ScreenOrientation::Portrait, KVNHandedness::Left, {0, 1}},
        {ScreenOrientation::LandscapeLeft, KVNHandedness::Right, {-1, 0}},
        {ScreenOrientation::LandscapeLeft, KVNHandedness::Left, {1, 0}},
    };
    for (const auto& [held, hand, fromBarToBoard] : cases)
    {
        SCOPED_TRACE(std::string(NameOf(held)) + " " + std::string(NameOf(hand)));
        NimbrelUserSettings::instance().SetHandedness(hand);
        Turn(held);

        const Rect bed = BoundsOf("playfield/board"), bar = BoundsOf("playfield/bar");
        EXPECT_FALSE(Overlap(bed, bar));
        EXPECT_GT(glm::dot(bed.center() - bar.center(), fromBarToBoard), 0);
        for (const Ref<NimbrelSkinController>& cat : view->activeCats())
            EXPECT_TRUE(bar.Contains(Vector2(cat->object().position())));
    }
}

TEST_F(Playfield, ShowsWhereCatsThatLeftTheBarComeBackTo)
{
    board.Drop(0, board.SolutionCellOf(0));
    board.WaitForCats();
    const auto& cells = Find("playfield/bar")->GetComponent<NimbrelCatBar>()->activeCatCells();
    EXPECT_TRUE(cells[0]->isSilhouetteVisible());
    EXPECT_FALSE(cells[1]->isSilhouetteVisible());
    EXPECT_TRUE(BoundsOf("playfield/board").Contains(Vector2(view->activeCats()[0]->object().position())));
}

TEST_F(Playfield, KeepsAPlaceOfItsShapeForEveryCat)
{
    Board all;
    for (const CatDefinition::CatType type : CatDefinition::allCatTypeList)
        all.cats.emplace_back().type = type;
    NimbrelCatBar& bar = *Find("playfield/bar")->GetComponent<NimbrelCatBar>();
    bar.RenderVisualsForBar(all);

    for (int index = 0; index < static_cast<int>(all.cats.size()); ++index)
    {
        const CatDefinition::CatType type = all.cats[static_cast<std::size_t>(index)].type;
        SCOPED_TRACE(NameOf(type));
        const CatDefinition& cat = NimbrelCatManager::instance()->catDataDefinitions()->GetDefinitionForType(type);
        const Vector3 corner = bar.GetWorldPositionForCatInBarCell(index, cat, 0);
        const SceneObject& cell = bar.activeCatCells()[static_cast<std::size_t>(index)]->object();
        const Mesh& silhouette = *cell.children()[1]->GetComponent<MeshRenderer>()->mesh;

        for (int x = -1; x <= cat.shape().width(); ++x)
            for (int y = -1; y <= cat.shape().height(); ++y)
            {
                const Vector3 middle = corner + bar.catBarCellScale() * Vector3(x + 0.45f, -y - 0.45f, 0);
                EXPECT_EQ(
                    Covers(silhouette, cell.InverseTransformPoint(middle)), cat.shape().SafeGetOrDefault(x, y, false))
                    << x << ", " << y;
            }
    }
}

TEST_F(Playfield, FramesABoardWithAllItsCorners)
{
    // One cell: a straight piece and a corner for each side; the shadows fall to the lower left.
    Board single;
    single.shape = KVN2DIntArray(1, 1);
    NimbrelBoardVisuals& visuals = *Find("playfield/board")->GetComponent<NimbrelBoardVisuals>();
    visuals.RenderVisualsForBoard(single);

    std::map<std::string, int> pieces;
    for (const MeshRenderer* piece : visuals.object().GetComponentsInChildren<MeshRenderer>())
        ++pieces[piece->object().name.substr(0, piece->object().name.rfind('_'))];
    const std::map<std::string, int> expected{
        {"board_border", 4}, {"board_cell", 1}, {"board_corner", 4}, {"board_shadow", 8}};
    EXPECT_EQ(pieces, expected);
}

TEST_F(Playfield, PutsCatsInTheirPlaceWhenItIsLaidOutAnew)
{
    const Vector3 place = view->activeCats()[0]->object().position();
    view->activeCats()[0]->object().SetPosition(Vector3(0));
    Turn(ScreenOrientation::LandscapeLeft);
    Turn(ScreenOrientation::Portrait);
    EXPECT_EQ(view->activeCats()[0]->object().position(), place);
}
