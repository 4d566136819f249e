/*
 * Checks how XML templates become objects: fields, references, placement, includes, operations and
 * error reports. Most tests write small files, load and instantiate them under the root, and
 * inspect the resulting tree. The components declared here list their fields for the loader and
 * record their hooks in a shared diary, which the fixture clears for each test. Expected console
 * errors are announced before the call that causes them.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "ConsoleWatch.h"
#include "OwnAssets.h"
#include "engine/Engine.h"
#include "engine/data/Template.h"
#include "engine/data/UIEvent.h"
#include "engine/interface/Image.h"
#include "engine/interface/UIRect.h"
#include "engine/text/Label.h"

namespace
{
enum class Mood
{
    Sleepy,
    Wild
};

// These names are what a template writes in an attribute, and an error message lists them in this
// order.
constexpr auto NamesOf(Mood)
{
    return std::to_array<EnumName<Mood>>({{Mood::Sleepy, "Sleepy"}, {Mood::Wild, "Wild"}});
}

// Not a component, yet it declares fields in the same way, so it can be an element of a list
// inside one.
struct Toy
{
    static void DeclareFields(FieldList& fields)
    {
        fields.Add("color", &Toy::color);
        fields.Add("label", &Toy::label);
    }
    Color color;
    Ref<Label> label;
};

std::string hookDiary;

// Has a field of each kind the tests need, among them an enum, lists, an optional, a reference and
// an event. A name given in DeclareFields is what templates use, and Purr can be called from an
// event by its name.
struct Basket : Component
{
    static void DeclareFields(FieldList& fields)
    {
        fields.Add("mood", &Basket::mood);
        fields.Add("names", &Basket::names);
        fields.Add("weight", &Basket::weight);
        fields.Add("toys", &Basket::toys);
        fields.Add("lid", &Basket::lid);
        fields.Add("row", &Basket::row);
        fields.Add("onShake", &Basket::onShake);
        fields.AddOperation("Purr", &Basket::Purr);
    }
    void Purr() { hookDiary += object().name + " purrs "; }
    void DoCreate() override { hookDiary += object().name + " "; }

    Mood mood = Mood::Sleepy;
    std::vector<std::string> names;
    std::optional<float> weight;
    std::vector<Toy> toys;
    Ref<SceneObject> lid;
    TemplatePtr row;
    UIEvent<> onShake;
};
REGISTER_COMPONENT(Basket);

struct LargeBasket : Component
{
    static void DeclareFields(FieldList&) {}
    LargeBasket()
    {
        // Fails once: the flag is reset before the throw, so the next attempt succeeds. It is
        // static because the loader makes the object and a test has no instance to prepare.
        if (std::exchange(isMemoryFull, false))
            throw std::bad_alloc();
    }
    static inline bool isMemoryFull = false;
};
REGISTER_COMPONENT(LargeBasket);

// OwnAssets is a base, so it is set up before the engine and outlives it.
struct Templates : testing::Test, OwnAssets
{
    Engine engine{std::make_unique<ManualClock>()};
    SceneObject& root = engine.world().root();

    Templates() { hookDiary.clear(); }

    SceneObject& Make(const std::string& path) { return Template::Load(path)->Instantiate(root); }
};
}  // namespace

TEST_F(Templates, BecomeLivingTreesWithTheirOwnReferences)
{
    Write("row.xml", "<ui name='row'/>");
    Write("basket.xml", R"(
        <ui name="basket" width="400" height="300">
            <Basket mood="Wild" names="Pip, Lady Minty" weight="2.5" lid="lid" row="row.xml" onShake="Purr, lid Purr">
                <toys>
                    <toy color="#FF0000"/>
                    <toy color="#0000FF80" label="lid/title"/>
                </toys>
            </Basket>
            <ui name="lid" active="false" top="0" left="10%" right="20" height="50">
                <Basket enabled="false"/>
                <ui name="title"><Label text="Naps"/></ui>
            </ui>
        </ui>)");

    Make("basket.xml");
    // Copies a second instance while the first still exists, so a reference that pointed into
    // another tree would show up in the comparisons below.
    SceneObject& copy = CopyObject(Make("basket.xml"), root);
    // Three trees exist by now, two made from the file and one copied, and each one ran the hook
    // of its basket and then of its lid.
    EXPECT_EQ(hookDiary, "basket lid basket lid basket lid ") << "creation hooks run in inactive objects too";

    auto& basket = *copy.GetComponent<Basket>();
    EXPECT_EQ(basket.mood, Mood::Wild);
    EXPECT_EQ(basket.names, (std::vector<std::string>{"Pip", "Lady Minty"}));
    EXPECT_EQ(basket.weight, 2.5f);
    EXPECT_EQ(basket.row, Template::Load("row.xml")) << "read once, then shared";
    // The path was resolved within the tree, and the copy refers to its own lid instead of the
    // original's.
    EXPECT_EQ(basket.lid, copy.Find("lid"));
    ASSERT_EQ(basket.toys.size(), 2u);
    EXPECT_EQ(basket.toys[0].color, (Color{1, 0, 0, 1}));
    EXPECT_EQ(basket.toys[1].label, copy.Find("lid/title")->GetComponent<Label>());
    EXPECT_FALSE(basket.lid->isActive());
    EXPECT_FALSE(basket.lid->GetComponent<Basket>()->isEnabled());
    // 10% of 400 is 40, and 20 from the right edge is 380, so the width is 340. The center at 210
    // is 10 right of the parent's middle, and at the top it lies 150 - 25 = 125 up.
    EXPECT_EQ(basket.lid->uiRect()->rect(), (Rect{-170, -25, 340, 50})) << "from 40 to 380";
    EXPECT_NEAR(basket.lid->localPosition().x, 10, 1e-3);
    EXPECT_EQ(basket.lid->localPosition().y, 125);

    hookDiary.clear();
    basket.onShake.Trigger();
    // "Purr" alone means the object itself, and "lid Purr" names another one first. The call gets
    // through although the lid is inactive and its Basket disabled.
    EXPECT_EQ(hookDiary, "basket purrs lid purrs ");
}

TEST_F(Templates, IncludeOthersAndChangeAFewFields)
{
    Write("button.xml", R"(
        <ui name="button" width="200" height="100">
            <Image color="#FFFFFF"/>
            <ui name="icon" width="50" height="50"><Label text="?" color="#123456"/></ui>
        </ui>)");
    Write("page.xml", R"(
        <ui name="page" width="1000" height="500">
            <include file="button.xml" name="play" right="0" bottom="0">
                <Image color="#FF0000"/>
                <Basket names="new"/>
                <change object="icon" x="20"><Label text="!"/></change>
                <ui name="badge"/>
            </include>
            <include file="button.xml" name="small" width="80" height="60"/>
        </ui>)");

    SceneObject& page = Make("page.xml");
    SceneObject& play = *page.Find("play");
    EXPECT_EQ(play.uiRect()->size(), Vector2(200, 100));
    // The size of 200 by 100 comes from the included file. Flush with the corner of a page of 1000
    // by 500, the center is at 500 - 100 = 400 and -250 + 50 = -200.
    EXPECT_EQ(Vector2(play.localPosition()), Vector2(400, -200)) << "in the lower right corner";
    EXPECT_EQ(play.GetComponent<Image>()->color(), (Color{1, 0, 0, 1}));
    // UIRect, Image and Basket: the Image in the include changed the existing one instead of
    // adding a second.
    EXPECT_EQ(play.components().size(), 3u);
    EXPECT_EQ(play.Find("icon")->GetComponent<Label>()->text(), "!");
    // The change named just the text, so the color must still equal that of the untouched icon.
    EXPECT_EQ(
        play.Find("icon")->GetComponent<Label>()->color(), page.Find("small/icon")->GetComponent<Label>()->color());
    EXPECT_EQ(play.Find("icon")->localPosition().x, 20);
    EXPECT_TRUE(play.Find("badge"));
    EXPECT_EQ(page.Find("small/icon")->GetComponent<Label>()->text(), "?");
    EXPECT_EQ(page.Find("small")->uiRect()->size(), Vector2(80, 60));
}

TEST_F(Templates, NameFileLineAndFieldOfWhatIsWrong)
{
    Write("wrong.xml", R"(<ui name="wrong" colour="red">
        <Basket mood="Grumpy" weight="heavy"
            lid="nowhere" size="3" names="good"/>
        <Blanket/>
        <ui left="20"/>
        <ui><Basket onShake="Bark" row="none.xml"/></ui>
        <change object="cat"/>
        <ui><Button/><Toggle/></ui>
        <ui height="1e9"><Basket weight="99999999999999999999"/></ui>
        <object><ui/></object>
        <object><VerticalLayoutGroup/></object>
    </ui>)");
    for (const char* problem : {"wrong.xml:1: colour: There is no such attribute",
             "wrong.xml:2: Basket.mood: Expected one of Sleepy, Wild instead of \"Grumpy\"",
             "wrong.xml:2: Basket.weight: Expected a number instead of \"heavy\"",
             "wrong.xml:2: Basket.lid: There is no object \"nowhere\"",
             "wrong.xml:2: Basket.size: There is no such field", "wrong.xml:4: There is no component class Blanket",
             "wrong.xml:5: placement: One side needs a width too",
             "wrong.xml:6: Basket.onShake: No component there has an operation \"Bark\"",
             "none.xml: This file can't be read", "wrong.xml:7: There is no object \"cat\" to change",
             "wrong.xml:8: The object has a control already",
             "wrong.xml:9: placement: Expected a smaller number instead of \"1e9\"",
             "wrong.xml:9: Basket.weight: Expected a smaller number",
             "wrong.xml:10: There is a <ui> in it, so this must be a <ui> too",
             "wrong.xml:11: Only a <ui> can lay out what is in it"})
        ConsoleWatch::ExpectError(problem);

    EXPECT_EQ(Template::CheckAll(), 14);
    SceneObject& made = Make("wrong.xml");
    // The good field sits in the same element as the faulty ones, so one bad value must not
    // discard its neighbors.
    EXPECT_EQ(made.GetComponent<Basket>()->names.size(), 1u) << "the rest is there";
}

TEST_F(Templates, SurviveBrokenFilesAndCircles)
{
    Write("broken.xml", "<ui>\n<ui>");
    Write("circle.xml", "<ui><include file='circle.xml'/></ui>");
    ConsoleWatch::ExpectError("broken.xml:2: ");
    ConsoleWatch::ExpectError("circle.xml is used inside itself");
    // Neither file contains an Image, so finding one shows that the placeholder took the
    // template's place.
    EXPECT_TRUE(Make("broken.xml").GetComponent<Image>()) << "a placeholder that nobody overlooks";
    EXPECT_TRUE(Make("circle.xml").GetComponent<Image>());
}

TEST_F(Templates, AreReadAgainOnceThereIsMemory)
{
    Write("large.xml", "<ui><LargeBasket/></ui>");
    LargeBasket::isMemoryFull = true;
    // Running out of memory is passed on to the caller rather than reported as a fault of the
    // file, and it must not spoil the next attempt.
    EXPECT_THROW(Make("large.xml"), std::bad_alloc);
    EXPECT_TRUE(Make("large.xml").GetComponent<LargeBasket>());
}

// Works without the fixture and its written files, so it checks the templates found in the regular
// assets.
TEST(AllTemplates, FitTheirClasses)
{
    Engine engine(std::make_unique<ManualClock>());
    EXPECT_EQ(Template::CheckAll(), 0);
}

namespace
{
// Need marks a field without which the component is left out; Add marks one that may be missing.
// The second template is held as a path and is fetched by calling Load.
struct Leash : Component
{
    static void DeclareFields(FieldList& fields)
    {
        fields.Need("row", &Leash::row);
        fields.Add("later", &Leash::later);
    }
    TemplatePtr row;
    TemplatePath later;
};
REGISTER_COMPONENT(Leash);

struct Walker : Component
{
    static void DeclareFields(FieldList& fields) { fields.Need("leash", &Walker::leash); }
    // Follows two references without a check. That works because both are needed fields: without
    // either of them this hook does not run.
    void DoCreate() override { hookDiary += "walks with " + leash->row->root().name; }
    Ref<Leash> leash;
};
REGISTER_COMPONENT(Walker);
}  // namespace

TEST_F(Templates, LeaveOutWhatLacksANeededField)
{
    Write("row.xml", R"(<ui name="row"/>)");
    // The Walker comes before the Leash it refers to on the same object, so references must be
    // filled in before the creation hooks run.
    Write("part.xml", R"(<ui name="park"><Walker leash="."/><Leash later="row.xml"/><Image/></ui>)");
    // Supplies the missing row from outside. Needs are therefore judged after the changes of an
    // include, and no error is expected here.
    Write("whole.xml", R"(<include file="part.xml"><Leash row="row.xml"/></include>)");
    EXPECT_EQ(Make("whole.xml").Need<Leash>().later.Load()->root().name, "row");
    EXPECT_EQ(std::exchange(hookDiary, ""), "walks with row");

    // Loaded by itself, the part has no row. The Leash drops out, which leaves the Walker without
    // its leash, so it goes too, while the Image remains.
    ConsoleWatch::ExpectError("part.xml: Leash of \"park\" is left out: it needs row");
    SceneObject& park = Make("part.xml");
    EXPECT_EQ(hookDiary, "") << "nor does anybody run who needs it";
    EXPECT_TRUE(park.GetComponent<Image>());
    EXPECT_THAT(
        [&] { park.Need<Walker>(); }, testing::ThrowsMessage<std::runtime_error>(testing::StartsWith("park has no")));
    EXPECT_THROW(park.Need<Image>("bench"), std::runtime_error);
}
