/*
 * Drives a settings list with a player's taps, drags and turns, and checks how its rows fold,
 * switch, scroll and get replaced. The fixture builds the rows, has the screen manager make a list
 * of them and shows it. The tests then touch rows by their id and compare what is on the screen
 * with two flags and with the diary, into which the row callbacks write their names. The flags
 * belong to the fixture but are worked on by the rows, so a test can change a value behind the
 * list's back.
 */
#include "ConsoleWatch.h"
#include "MenuPlayer.h"
#include "engine/controls/Toggle.h"
#include "standard/lists/VYKListViewController.h"

using testing::ElementsAre;

namespace
{
/// A section with a switch and a link, and one with so many links that the list scrolls.
struct Lists : MenuTest
{
    // These come before the rows because members are initialised in the order of their
    // declaration, and the first header and the switch work on them.
    bool isFolded = false, isOn = false;
    // Note only returns a function, so the second pair of parentheses is what writes "set".
    std::shared_ptr<VYKListViewEntryModelToggle> toggle = std::make_shared<VYKListViewEntryModelToggle>(
        "toggle", "Toggle", [this] { return isOn; }, [this](bool value) { isOn = value, Note("set")(); });
    // The tests use indices into this: 1 is the switch, 4 the second header, and the constructor
    // appends link1 at 5, which puts link20 at 24.
    VYKListViewEntries rows = {std::make_shared<VYKListViewEntryModelHeader>("first", "First", isFolded), toggle,
        Link("door"), std::make_shared<KVNListViewEntryModelSpacer>("gap"),
        std::make_shared<VYKListViewEntryModelHeader>("second", "Second")};
    Ref<VYKListViewController> list;

    Lists()
    {
        for (int number = 1; number <= 20; ++number)
            rows.push_back(Link("link" + std::to_string(number)));
        list = screens().CreateASettingsMenu("List", rows, Note("done"));
        screens().ShowView(*list);
        Settle();
    }
    VYKListViewEntryModelPtr Link(const std::string& id)
    {
        return std::make_shared<VYKListViewEntryModelLink>(id, id, Note(id));
    }
    // Screen y grows upwards, so this is positive, and it shrinks when the first section folds or
    // loses a row.
    float SectionHeight() { return PlaceOf("first").y - PlaceOf("second").y; }
};
}  // namespace

TEST_F(Lists, FoldASectionOnceForADoubleTapAndInAllLayouts)
{
    const float openHeight = SectionHeight();
    // The second tap comes while the section is still folding and must not unfold it again.
    Tap("first"), Tap("first");
    EXPECT_LT(SectionHeight(), openHeight);
    EXPECT_TRUE(Sees("door")) << "it takes a moment";
    TurnSideways();
    EXPECT_TRUE(isFolded);
    EXPECT_FALSE(Sees("door"));

    // Unfolded while sideways but measured upright, so the layout that was not in use has to
    // follow.
    Choose("first");
    TurnUpright();
    EXPECT_FALSE(isFolded);
    EXPECT_NEAR(SectionHeight(), openHeight, 1);
    list->ToggleEntrySetting("door", /*isShown*/ false);
    EXPECT_LT(SectionHeight(), openHeight);

    // The second header was given no flag, yet it folds too, which is why link1 must go as well.
    list->CollapseAllHeaders();
    Settle();
    EXPECT_FALSE(Sees("toggle") || Sees("link1"));
}

TEST_F(Lists, WriteOnlyWhatThePlayerChanges)
{
    // Only the value behind the switch changes here. Renaming the row makes it show the new value,
    // and this must not run the setter, so the diary stays empty.
    isOn = true;
    list->UpdateEntrySettingName("toggle", "Renamed");
    EXPECT_TRUE(Find("toggle/switch")->Need<Toggle>().isOn());
    TurnSideways();
    EXPECT_EQ(Reads("toggle/name"), "Renamed");
    EXPECT_THAT(diary, ElementsAre());

    Choose("toggle");
    EXPECT_FALSE(isOn);
    toggle->displayAsRadioButton = true;
    // The first tap turns it on and the second does nothing. With the earlier tap that turned it
    // off, that makes two entries.
    Choose("toggle"), Choose("toggle");
    EXPECT_TRUE(isOn) << "a radio button stays on";
    EXPECT_THAT(diary, ElementsAre("set", "set"));
}

TEST_F(Lists, TakeASlowTapForATap)
{
    Press(PlaceOf("door"));
    // Holding alone does nothing, however long; the row acts when the finger lifts.
    Wait(1.5f);
    EXPECT_THAT(diary, ElementsAre());
    Lift(), Settle();
    EXPECT_THAT(diary, ElementsAre("door"));
}

TEST_F(Lists, ScrollWithoutChoosingAndTellOfItOnce)
{
    list->delOnFirstScrolled = Note("scrolled");
    // The drag begins on one link and ends at another, and neither may take it for a tap.
    Drag("link5", "door");
    Wait(2);
    EXPECT_THAT(diary, ElementsAre("scrolled"));

    // First the last link, far below, then the switch near the top, so the list has to scroll both
    // ways.
    for (const int index : {24, 1})
    {
        list->currentlyDisplayedElement()->FocusOnEntry(*rows[index], 0.2f, /*alignWithTop*/ false);
        Settle();
        EXPECT_TRUE(CanTouch(rows[index]->ID)) << index;
    }
}

TEST_F(Lists, ReplaceTheirRowsAndPassOverUnknownOnes)
{
    struct Unknown : VYKListViewEntryModelBase
    {
        using VYKListViewEntryModelBase::VYKListViewEntryModelBase;
        // No row template is made for int, so the list finds none for this entry.
        std::type_index viewType() const override { return typeid(int); }
    };
    Tap("first");
    ConsoleWatch::ExpectError("No matching template");
    // The fold begun above is still running when the old rows go. The unknown entry is passed
    // over, and the link after it still lands in the second section.
    list->AddEntries({rows[4], std::make_shared<Unknown>("odd"), Link("new")});
    Settle();
    EXPECT_FALSE(Sees("door") || Sees("link1"));
    Choose("new"), Choose("second");
    EXPECT_THAT(diary, ElementsAre("new"));
    EXPECT_FALSE(Sees("new"));
}

TEST_F(Lists, NameARowTemplateThatIsListedTwice)
{
    VYKListViewElements& elements = *list->GetInstancedLayouts().front();
    // The list of templates is reached through the field table, which gives an untyped address, so
    // the cast must name the exact type of the field.
    auto& templates = *static_cast<std::vector<TemplatePtr>*>(
        FieldsOf<VYKListViewElements>().Find("rowTemplates")->valueIn(static_cast<Component*>(&elements)));
    templates.push_back(templates.front());
    ConsoleWatch::ExpectError("Only one row template of each class may be listed");
    elements.AddEntries(rows);
    EXPECT_EQ(elements.entryViews().size(), rows.size());
}
