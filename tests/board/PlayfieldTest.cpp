/*
 * Opens a starter board and checks where its parts are seen: bed and bar, the cats and their
 * places, the frame, and what fades or flies. The fixture opens the game through BoardPlayer and
 * keeps its view; tests move cats by one of the two, let frames or flights end, and compare
 * positions, meshes or colors. Some build a board or a bed of their own instead, and the paw is
 * tested without any game.
 */
#include <fstream>

#include <gtest/gtest.h>

#include "Player.h"
#include "board/NimbrelGameView.h"
#include "board/cats/NimbrelCatManager.h"
#include "board/cats/NimbrelCatPaw.h"
#include "board/playfield/NimbrelCatBarAlphaTweener.h"
#include "board/skins/NimbrelSkinTweeners.h"
#include "content/NimbrelUserSettings.h"
#include "engine/data/Template.h"
#include "engine/files/Files.h"
#include "robots/BoardPlayer.h"

namespace
{
/// A starter board of a few cats waits.
struct Playfield : Player
{
    BoardPlayer board{*this};
    // Null until the constructor has opened a game. It is borrowed from board, which is declared
    // before it.
    NimbrelGameView* view = nullptr;

    Playfield()
    {
        board.OpenGameOn("first-crown");
        view = &board.view();
    }

    // Encloses all meshes below the named object in world space and drops the depth. The object
    // must exist, as the result of Find is used unchecked.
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
    // Rectangles that merely touch do not overlap: with edges 0 to 2 and 2 to 4, the test 2 < 2
    // fails.
    return a.xMin() < b.xMax() && b.xMin() < a.xMax() && a.yMin() < b.yMax() && b.yMin() < a.yMax();
}

/// For meshes of upright rectangles.
bool Covers(const Mesh& mesh, Vector2 point)
{
    // Four vertices make one rectangle. The first and the fourth are taken as opposite corners,
    // the first with the smaller x and y, so another order of vertices in the mesh would break
    // this.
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
        // Points the way with y upwards: {0, 1} has the board above the bar, {-1, 0} to the left
        // of it.
        Vector2 fromBarToBoard;
    };
    // Upright, the hand makes no difference. Held sideways, the bar lies on the side of the hand
    // that plays, so for the right hand the board is to its left.
    const Case cases[] = {
        {ScreenOrientation::Portrait, KVNHandedness::Right, {0, 1}},
        {ScreenOrientation::Portrait, KVNHandedness::Left, {0, 1}},
        {ScreenOrientation::LandscapeLeft, KVNHandedness::Right, {-1, 0}},
        {ScreenOrientation::LandscapeLeft, KVNHandedness::Left, {1, 0}},
    };
    for (const auto& [held, hand, fromBarToBoard] : cases)
    {
        SCOPED_TRACE(std::string(NameOf(held)) + " " + std::string(NameOf(hand)));
        // Set before the turn, so that the layout for the new orientation already goes by this
        // hand.
        NimbrelUserSettings::instance().SetHandedness(hand);
        Turn(held);

        const Rect bed = BoundsOf("playfield/board"), bar = BoundsOf("playfield/bar");
        EXPECT_FALSE(Overlap(bed, bar));
        // Positive if the board lies the expected way: a bed 3 to the left of the bar gives (-3,
        // 0) · (-1, 0) = 3.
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
    // The first cat has left, so its cell shows the silhouette; the second still covers its own
    // place.
    EXPECT_TRUE(cells[0]->isSilhouetteVisible());
    EXPECT_FALSE(cells[1]->isSilhouetteVisible());
    EXPECT_TRUE(BoundsOf("playfield/board").Contains(Vector2(view->activeCats()[0]->object().position())));
}

TEST_F(Playfield, KeepsAPlaceOfItsShapeForEveryCat)
{
    // A made-up board with one cat of each type, so that shapes the starter board lacks are
    // covered too.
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
        // Relies on the order of the cell's children, where the silhouette is the second.
        const Mesh& silhouette = *cell.children()[1]->GetComponent<MeshRenderer>()->mesh;

        // Starts one field before the shape and ends one after it. SafeGetOrDefault gives false
        // out there, so a silhouette that is too large fails as well.
        for (int x = -1; x <= cat.shape().width(); ++x)
            for (int y = -1; y <= cat.shape().height(); ++y)
            {
                // Rows count downwards while y points up, hence the minus. Field (1, 0) is probed
                // 1.45 cells to the right of the corner and 0.45 below it, near its middle.
                const Vector3 middle = corner + bar.catBarCellScale() * Vector3(x + 0.45f, -y - 0.45f, 0);
                EXPECT_EQ(
                    Covers(silhouette, cell.InverseTransformPoint(middle)), cat.shape().SafeGetOrDefault(x, y, false))
                    << x << ", " << y;
            }
    }
}

TEST_F(Playfield, FramesABoardWithAllItsCorners)
{
    // Makes a bed for a board of one cell. The fields are further attributes of the visuals; an
    // empty string leaves them at their defaults.
    const auto makeBed = [this](const std::string& fields) -> SceneObject&
    {
        const std::string file = DataFolder::Path() / "bed.xml";
        // The stream is a temporary that closes at the end of this statement, so the file is
        // complete before Template reads it.
        std::ofstream(file) << R"(<object name="bed"><NimbrelBoardVisuals cellSprite="board/cell.svg"
            straightSprite="board/straight.svg" cornerSprite="board/corner.svg"
            innerCornerSprite="board/corner_inner.svg" )"
                            << fields << "/></object>";
        SceneObject& bed = Template::Read(file)->Instantiate(world.root());
        Board single;
        single.shape = KVN2DIntArray(1, 1);
        bed.Need<NimbrelBoardVisuals>().RenderVisualsForBoard(single);
        return bed;
    };
    // One cell: a straight piece and a corner for each side; the shadows fall to the lower left.
    std::map<std::string, int> pieces;
    // Counts active pieces by kind, cutting the name at its first digit or minus:
    // "board_border_0x1_8" counts as "board_border_".
    for (const auto& piece : makeBed("").children())
        if (piece->isActive())
            ++pieces[piece->name.substr(0, piece->name.find_first_of("-0123456789"))];
    const std::map<std::string, int> expected{
        {"board_border_", 4}, {"board_cell_", 1}, {"board_corner_", 4}, {"shadow_", 4}, {"shadow_corner_", 4}};
    EXPECT_EQ(pieces, expected);
    // By the neighbour that is a cell: above it is 8, to its right 4, above and to the right 1.
    for (const char* name : {"board_border_0x1_8", "board_corner_-1x1_1", "shadow_-1x0_4", "shadow_corner_-1x1_1-2"})
        EXPECT_TRUE(Find(std::string("bed/") + name)) << name;

    // Made after the names were looked up, because this second object is called "bed" too.
    for (const auto& piece : makeBed("shadowLength='0'").children())
        EXPECT_FALSE(piece->name.starts_with("shadow")) << "not even a hairline";
}

TEST_F(Playfield, TellsWhenACatHasLandedAlsoIfItIsCutShort)
{
    int landings = 0;
    const auto count = [&] { ++landings; };
    const Vector3 place = view->activeCats()[0]->object().position();
    // Takes the cat away from its place, so that it has a way to fly.
    view->activeCats()[0]->object().SetPosition(Vector3(0));
    view->AnimateSendCatToBar(0, count);
    NextFrame();
    EXPECT_EQ(landings, 0);
    // Stopping another cat must leave this flight alone.
    view->StopAnimationsOnCat(1);
    EXPECT_TRUE(view->IsAnyCatInTheAir());
    view->StopAnimationsOnCat(0);
    // The cat is in its place as soon as it is stopped, while the landing is told by the next
    // frame.
    EXPECT_EQ(view->activeCats()[0]->object().position(), place);
    NextFrame();
    EXPECT_EQ(landings, 1);

    // The cat already lies in its place, yet this flight must count too. A total of 2 also shows
    // that the one cut short was not told twice.
    view->AnimateSendCatToBar(0, count);
    board.WaitForCats();
    NextFrame();
    EXPECT_EQ(landings, 2);
}

TEST_F(Playfield, FadesCatsAndTheirPlaces)
{
    const Ref<NimbrelSkinController> cat = view->activeCats()[0];
    const auto alpha = [&] { return cat->skinInterface()->meshRenderer()->mesh->colors[0].a; };
    const auto fade = std::make_shared<NimbrelSkinAlphaTweener>(
        cat, 1.0f, 0.0f, TweenSettings{.duration = 1, .easing = TweenEasing::CubeIn});
    const auto cellFade = std::make_shared<NimbrelCatBarAlphaTweener>(&view->catBar(), 0, 1.0f, 0.0f);
    // Tweeners are set to a moment by hand here, without a manager. A quarter of the way gives 1 -
    // 0.25 = 0.75, whereas the cubic easing would give about 0.98.
    fade->SetCurrentTweenTime(0.25f);
    cellFade->SetCurrentTweenTime(1);
    EXPECT_FLOAT_EQ(alpha(), 0.75f) << "evenly, whatever the easing";
    const auto* grid = view->catBar().activeCatCells()[0]->object().GetComponentsInChildren<MeshRenderer>().at(0);
    // A cell fades by the color of its material, a cat by the colors of its vertices.
    EXPECT_EQ(grid->materials[0]->color.a, 0);
}

TEST_F(Player, SeesAPawShowWhatAFingerDoes)
{
    auto& paw = *Open("cats/paw/paw.xml").GetComponent<NimbrelCatPaw>();
    NextFrame();
    // A reference, so later comparisons see the moving vertices, while atRest is a copy. It takes
    // the first mesh in the world, which must be the paw's.
    const auto& mesh = *world.root().GetComponentsInChildren<MeshRenderer>().at(0)->mesh;
    const std::vector<Vector3> atRest = mesh.vertices;
    using enum NimbrelCatPaw::CatPawAnimationState;
    for (const auto state : {Spin, Swipe, Tap, TapAndDrag})
    {
        paw.PlayAnimationForState(state);
        Wait(0.2f);
        EXPECT_NE(mesh.vertices, atRest) << static_cast<int>(state);
        // None has to bring back the exact vertices within a frame, or the next state would start
        // from a bent paw.
        paw.PlayAnimationForState(None);
        NextFrame();
        EXPECT_EQ(mesh.vertices, atRest) << static_cast<int>(state);
    }
}

TEST_F(Playfield, PutsCatsInTheirPlaceWhenItIsLaidOutAnew)
{
    const Vector3 place = view->activeCats()[0]->object().position();
    view->activeCats()[0]->object().SetPosition(Vector3(0));
    Turn(ScreenOrientation::LandscapeLeft);
    // Turns back to where it began, since the place to compare with was taken upright.
    Turn(ScreenOrientation::Portrait);
    EXPECT_EQ(view->activeCats()[0]->object().position(), place);
}
