/*
 * Builds buttons, toggles and tab strips from short descriptions, sends them pointer events by
 * hand and looks at their scale, colours and events. Presses, long presses and the springing back
 * depend on timers and tweens, which move on in Wait; the fading of state colours runs in the
 * world's routines instead. Listeners made by Note write into one story, so a single comparison
 * shows what was called, how often and in which order. Tabs adds a strip of three toggles for the
 * group tests.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "ConsoleWatch.h"
#include "DesignersPage.h"
#include "engine/interface/UIRect.h"
#include "presentation/controls/KVNButtonVisualDisable.h"
#include "presentation/controls/KVNLongPressButton.h"
#include "presentation/controls/KVNStateColors.h"
#include "presentation/controls/KVNToggleGroup.h"

using testing::ElementsAre;

struct Controls : DesignersPage
{
    std::string story;

    // The word is copied into the function, which may outlive the argument. The story itself
    // belongs to the fixture.
    std::function<void()> Note(std::string word)
    {
        return [this, word] { story += word + " "; };
    }
    // The events of a finger that is lifted again. The exit comes before the click, so a control
    // must not give up its click on leaving.
    template <class Control>
    void Tap(Control& control)
    {
        control.DoPointerDown({});
        control.DoPointerUp({});
        control.DoPointerExit({});
        control.DoPointerClick({});
    }
};

TEST_F(Controls, GiveWayUnderTheFingerAndSpringBack)
{
    // The scale of 2 shows that the squeeze is relative to the designer's scale and doesn't
    // replace it.
    SceneObject& object = Add("<ui width='200' height='100' scale='2'><KVNButton/></ui>");
    auto& button = *object.GetComponent<KVNButton>();
    button.DoPointerDown({});
    // Half of the way is covered without any update, so that even a short tap is seen.
    EXPECT_NEAR(object.localScale().y, 1.88f, 1e-5f) << "in the same frame";
    Wait(0.5f);
    // Squeezed by 12 percent in height, 2 * 0.88 = 1.76, and by 5 percent across, 2 * 0.95 = 1.9.
    EXPECT_NEAR(object.localScale().y, 1.76f, 1e-5f);
    EXPECT_NEAR(object.localScale().x, 1.9f, 1e-5f) << "less across than in height";
    button.DoPointerUp({});
    Wait(0.5f);
    EXPECT_EQ(object.localScale(), Vector3(2));

    button.DoPointerDown({});
    // Hidden while pressed, it gets no release. It has to restore its scale by itself, or the next
    // press would start from a squeezed one.
    object.SetActive(false);
    object.SetActive(true);
    EXPECT_EQ(object.localScale(), Vector3(2));
}

TEST_F(Controls, AreChangedUnderTheNameOfTheirBase)
{
    SceneObject& object =
        Add("<include file='screens/parts/round_button.xml'><Button interactable='false'/></include>");
    // The included file already has a button of a derived class. The element named Button must
    // change that one and not add a second.
    EXPECT_EQ(object.GetComponentsInChildren<Button>().size(), 1u);
    EXPECT_FALSE(object.GetComponent<KVNSkribButton>()->IsUsable());
}

TEST_F(Controls, ShowTheirStateOnSeveralGraphics)
{
    // Three targets: one that is shown, one whose object is inactive, and one without a graphic,
    // which must be put up with.
    SceneObject& object = Add(R"(
        <ui>
            <KVNSkribButton>
                <additionalTransitionTargets>
                    <target graphic="icon"><colors disabledColor="#FF0000" colorMultiplier="0.5"/></target>
                    <target graphic="hidden"><colors disabledColor="#FF0000"/></target>
                    <target/>
                </additionalTransitionTargets>
            </KVNSkribButton>
            <ui name="icon"><Image/></ui>
            <ui name="hidden" active="false"><Image/></ui>
        </ui>)");
    object.GetComponent<KVNSkribButton>()->SetInteractable(false);
    // Gives the fade to the disabled colours a second to finish.
    world.RunRoutines(1);
    // The multiplier applies to alpha as well: (1, 0, 0, 1) * 0.5. The inactive graphic keeps its
    // white.
    EXPECT_EQ(object.Find("icon")->GetComponent<Image>()->tint(), (Color{0.5f, 0, 0, 0.5f}));
    EXPECT_EQ(object.Find("hidden")->GetComponent<Image>()->tint(), Color::white);
}

TEST_F(Controls, TellThePressApartFromTheRelease)
{
    auto& button = *Add("<ui><KVNPressReleaseSkribButton/></ui>").GetComponent<KVNPressReleaseSkribButton>();
    button.onPress.AddListener(Note("press"));
    button.onRelease.AddListener(Note("release"));
    button.onClick.AddListener(Note("click"));
    // Tap also sends an exit after the release, which must not cause a second "release".
    Tap(button);
    EXPECT_EQ(story, "press release click ");
    // Without a press before them neither event means anything.
    button.DoPointerExit({});
    button.DoPointerUp({});
    EXPECT_EQ(story, "press release click ");
}

TEST_F(Controls, TellALongPressFromAClick)
{
    auto& button = *Add("<ui><KVNLongPressButton/></ui>").GetComponent<KVNLongPressButton>();
    button.onLongPress.AddListener(Note("long"));
    button.onClick.AddListener(Note("click"));
    struct Case
    {
        const char* action;
        float heldSeconds;
        std::string story;
    };
    // Wait moves in steps of 0.125 seconds, so these are 4, 6, 12 and 1 steps. The limit lies
    // above 0.5 and not above 0.75 seconds, and holding on longer doesn't repeat the event.
    const Case cases[] = {
        {"tapped", 0.5f, "click "},
        {"held and let go", 0.75f, "long "},
        {"held on", 1.5f, "long "},
        {"tapped after that", 0.1f, "click "},
    };
    for (const auto& [action, heldSeconds, expected] : cases)
    {
        SCOPED_TRACE(action);
        story.clear();
        button.DoPointerDown({});
        Wait(heldSeconds);
        button.DoPointerUp({});
        // Checked before the click arrives: the release alone has to end the pressed state, after
        // a long press too.
        EXPECT_EQ(button.state(), SelectionState::Normal);
        // The click is sent in all cases. After a long press the button has to swallow it, but not
        // the one of the next tap.
        button.DoPointerClick({});
        EXPECT_EQ(story, expected);
        // Lets running timers and tweens end, so that one case doesn't reach into the next.
        Wait(1);
    }

    story.clear();
    // Three presses, each broken off in another way and followed by a second, which is longer than
    // a long press takes.
    button.DoPointerDown({});
    button.DoPointerExit({});
    Wait(1);
    button.DoPointerDown({});
    button.SetInteractable(false);
    Wait(1);
    // Allowed again, so that the third press is a real one and only the hiding can stop it.
    button.SetInteractable(true);
    button.DoPointerDown({});
    button.object().SetActive(false);
    Wait(1);
    EXPECT_EQ(story, "") << "the finger left, the button was forbidden, it was hidden";
}

TEST_F(Controls, MayLookDisabledAndStillAnswer)
{
    SceneObject& object = Add("<ui><KVNButton/><KVNButtonVisualDisable targetButton='.'/></ui>");
    auto& button = *object.GetComponent<KVNButton>();
    // A copy, as the colours of the button are about to change.
    const ColorBlock usual = button.colors();
    auto& disable = *object.GetComponent<KVNButtonVisualDisable>();
    disable.SetShowDisabled(true);
    EXPECT_EQ(button.colors().normalColor, usual.disabledColor);
    EXPECT_TRUE(button.IsUsable());

    // Changed while the button looks disabled. Going back must restore the colour that was
    // replaced and not the whole block, or the new fade duration would be lost.
    ColorBlock faster = button.colors();
    faster.fadeDuration = 0.02f;
    button.SetColors(faster);
    disable.SetShowDisabled(false);
    EXPECT_EQ(button.colors().normalColor, usual.normalColor);
    EXPECT_EQ(button.colors().fadeDuration, 0.02f);
}

TEST_F(Controls, ColourWhatBelongsToAToggle)
{
    // The four colours differ only in their red, 1 to 4, so that one number tells which of them is
    // shown.
    SceneObject& object = Add(R"(
        <ui>
            <KVNToggle targetIcon="icon" iconOn="ui/crown.svg" iconOff="ui/paw.svg">
                <colorTargets>
                    <target graphic="icon" activeOnColor="#010000" activeOffColor="#020000" inactiveOnColor="#030000"
                        inactiveOffColor="#040000"/>
                </colorTargets>
            </KVNToggle>
            <ui name="icon"><Image/></ui>
        </ui>)");
    auto& toggle = *object.GetComponent<KVNToggle>();
    const Image& icon = *object.Find("icon")->GetComponent<Image>();
    const auto shown = [&] { return std::lround(icon.color().r * 255); };
    // Before any event the toggle is off and active, which gives 2 and the paw.
    EXPECT_EQ(shown(), 2);
    EXPECT_EQ(icon.sprite()->name, Sprite::Load("ui/paw.svg")->name);
    toggle.DoPointerClick({});
    EXPECT_EQ(shown(), 1);
    EXPECT_EQ(icon.sprite()->name, Sprite::Load("ui/crown.svg")->name);
    toggle.SetInteractable(false);
    EXPECT_EQ(shown(), 3);
    // Code can switch a toggle that a finger can't.
    toggle.SetIsOn(false);
    EXPECT_EQ(shown(), 4);
}

TEST_F(Controls, KeepALongPressWhileTheyMoveUnderAFingerThatLiesStill)
{
    auto& button = *Add("<ui><KVNLongPressSkribButton/></ui>").GetComponent<KVNLongPressSkribButton>();
    button.onLongPress.AddListener(Note("long"));
    // A button that shrinks can slip from under a finger that hasn't moved, and that exit must not
    // end the press. Moving by 9 is a real leaving, so "long" is noted once for the two rounds.
    // KVNLongPressButton above gives up on a plain exit.
    for (const Vector2 movement : {Vector2(0), Vector2(9, 0)})
    {
        button.DoPointerDown({});
        button.DoPointerExit({.movement = movement});
        Wait(1);
        button.DoPointerUp({});
    }
    EXPECT_EQ(story, "long ");
}

TEST_F(Controls, TakeOtherColorsForAState)
{
    using enum KVNToggleColorTarget::ColorState;
    KVNToggleColorTarget target;
    // Changes one state; the others keep their white.
    EXPECT_TRUE(target.UpdateColors(InactiveOn, Color::black));
    EXPECT_EQ(target.GetColor(InactiveOn), Color::black);
    EXPECT_EQ(target.GetColor(InactiveOff), Color::white);

    // One past the last state. Setting it is refused with false and reading it gives white, each
    // with an error that has to be announced beforehand.
    const auto unknown = static_cast<KVNToggleColorTarget::ColorState>(4);
    ConsoleWatch::ExpectError("Unable to update colors for graphic. State 4 is unknown.");
    ConsoleWatch::ExpectError("Unable to get the correct color for graphic. State 4 is unknown.");
    EXPECT_FALSE(target.UpdateColors(unknown, Color::black));
    EXPECT_EQ(target.GetColor(unknown), Color::white);

    // The conversion must leave the fields that weren't set at the defaults of ColorBlock.
    const ColorBlock colors = KVNStateColors{.disabledColor = Color::black};
    EXPECT_EQ(colors, (ColorBlock{.disabledColor = Color::black}));
}

struct Tabs : Controls
{
    // The three toggles are the patterns for the ends and the middle; Populate makes as many as
    // there are options.
    SceneObject& strip = Add(R"(
        <ui>
            <KVNToggleGroup leftEndToggle="left" middleToggle="middle" rightEndToggle="right"/>
            <ui name="left" width="100" height="50"><KVNToggle label="."/><Label/></ui>
            <ui name="middle" width="100" height="50"><KVNToggle label="."/><Label/></ui>
            <ui name="right" width="100" height="50"><KVNToggle label="."/><Label/></ui>
        </ui>)");
    KVNToggleGroup& group = *strip.GetComponent<KVNToggleGroup>();
    std::vector<int> selections;

    Tabs()
    {
        group.onSelectionChanged.AddListener([this](int index) { selections.push_back(index); });
    }
    /// "on" stands for the selected one, and a "!" for one that can't be chosen.
    std::vector<std::string> Shown() const
    {
        // Goes through the children in their order, so the list also shows the order of the tabs.
        std::vector<std::string> shown;
        for (KVNToggle* toggle : strip.GetComponentsInChildren<KVNToggle>())
            shown.push_back(
                toggle->label->text() + (toggle->isOn() ? " on" : "") + (toggle->isInteractable() ? "" : "!"));
        return shown;
    }
};

TEST_F(Tabs, SelectOneOfTheirOptions)
{
    // The first selection is not reported, and the selected tab can't be chosen again, hence
    // "on!".
    group.Populate({"a", "b", "c", "d"}, 1);
    EXPECT_THAT(Shown(), ElementsAre("a", "b on!", "c", "d"));
    EXPECT_THAT(selections, ElementsAre());

    Tap(*group.GetToggleAtIndex(3));
    EXPECT_THAT(Shown(), ElementsAre("a", "b", "c", "d on!"));
    // An index of -1 is accepted but not reported, so the selections are 3 and 0.
    group.SetToggleActive(-1);
    group.SetToggleActive(0);
    EXPECT_THAT(Shown(), ElementsAre("a on!", "b", "c", "d"));
    EXPECT_THAT(selections, ElementsAre(3, 0));

    group.SetInteractable(false);
    EXPECT_THAT(Shown(), ElementsAre("a on!", "b!", "c!", "d!"));
    // Allowing the group again must not allow the selected tab, which stays locked by its own
    // rule.
    group.SetInteractable(true);
    EXPECT_THAT(Shown(), ElementsAre("a on!", "b", "c", "d"));

    ConsoleWatch::ExpectError("already been populated");
    ConsoleWatch::ExpectError("Unable to access toggle at index 4");
    // A second Populate is refused and the four tabs stay, so index 4 gives null.
    group.Populate({"x", "y"});
    EXPECT_FALSE(group.GetToggleAtIndex(4));
}

TEST_F(Tabs, KeepTheirWidthWhenThereAreFew)
{
    ConsoleWatch::ExpectError("less than two options");
    // One option is no choice. The refusal leaves the group unpopulated, so that the next call is
    // accepted.
    group.Populate({"alone"});
    EXPECT_FALSE(group.IsInitialized());

    // Two tabs fill the width of four: 4 * 100 / 2 = 200 each. With two options the middle one
    // isn't among the toggles.
    group.Populate({"a", "b"}, 0, /*minWidthInToggles*/ 4);
    EXPECT_THAT(Shown(), ElementsAre("a on!", "b"));
    EXPECT_EQ(strip.Find("left")->uiRect()->size(), Vector2(200, 50));
    EXPECT_EQ(strip.Find("right")->uiRect()->size(), Vector2(200, 50));
}

TEST_F(Tabs, CanBeNamedLater)
{
    // Three tabs with the last selected, under names that count from 0.
    group.PopulateDynamicTabs(3, 2);
    EXPECT_THAT(Shown(), ElementsAre("TempName0", "TempName1", "TempName2 on!"));
}
