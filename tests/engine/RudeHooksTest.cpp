/*
 * Lets a component do disruptive things to the scene from inside each of its hooks and checks that
 * the engine survives. The test picks a hook and a deed, both static, and then builds a fresh row
 * of cats, whose Live method goes through the events that reach the hooks. The deed is swapped for
 * an empty one when it runs, which keeps it to a single time and shows afterwards that it was
 * reached. A last test checks that the rest of the row stays in order.
 */
#include <span>

#include <gtest/gtest.h>

#include "engine/Engine.h"
#include "engine/controls/EventSystem.h"
#include "engine/controls/Pointer.h"
#include "engine/data/Fields.h"
#include "engine/drawing/GraphicsContext.h"
#include "engine/drawing/Renderer.h"
#include "engine/interface/Canvas.h"
#include "engine/interface/CanvasGroup.h"
#include "engine/interface/Image.h"
#include "engine/interface/LayoutGroup.h"
#include "engine/motion/AnimationPlayer.h"

namespace
{
/// Once, in the chosen hook, it does to its object what was chosen.
struct RudeCat : Component, HasLayoutSize, MouseWheelHandler
{
    using Deed = void (*)(SceneObject& own);
    // Both must be set before the row is built, as adding the component already calls some of the
    // hooks.
    static inline std::string_view hook;
    static inline Deed deed;

    static void DeclareFields(FieldList& fields) { fields.AddOperation("Meow", &RudeCat::Meow); }
    void In(std::string_view presentHook)
    {
        // The deed is replaced before it is called, not after: what it does may lead into the same
        // hook again, and would then repeat itself without end.
        if (presentHook == hook)
            std::exchange(deed, [](SceneObject&) {})(object());
    }

    void DoCreate() override { In("DoCreate"); }
    void DoEnable() override { In("DoEnable"); }
    void DoDisable() override { In("DoDisable"); }
    void DoStart() override { In("DoStart"); }
    void DoFrame(float) override { In("DoFrame"); }
    void DoDestroy() override { In("DoDestroy"); }
    void DoPause(bool) override { In("DoPause"); }
    void DoFocus(bool) override { In("DoFocus"); }
    void DoQuit() override { In("DoQuit"); }
    void DoRectChanged() override { In("DoRectChanged"); }
    void DoParentChanged() override { In("DoParentChanged"); }
    void DoCanvasGroupChanged() override { In("DoCanvasGroupChanged"); }
    void DoPrepareDrawing(Painter&) override { In("DoPrepareDrawing"); }
    void DoDraw(Painter&) override { In("DoDraw"); }
    void Meow() { In("Operation of a clip"); }
    LayoutSize MeasureAlong(int) override
    {
        In("MeasureAlong");
        return {100, 100, 0};
    }
    bool DoTurnWheel(Vector2) override
    {
        In("DoTurnWheel");
        return false;
    }
};

SceneObject& AddCat(SceneObject& parent, std::string name = "cat")
{
    SceneObject& cat = parent.AddChild(std::move(name));
    cat.AddComponent<UIRect>();
    cat.AddComponent<Image>();
    return cat;
}

/// A row of three cats, of which the middle one is rude, lives through all that happens to cats.
struct CatsInARow
{
    Engine engine{std::make_unique<ManualClock>()};
    SceneObject& canvas = engine.world().root().AddChild("canvas");
    SceneObject& basket = canvas.AddChild("basket");

    CatsInARow()
    {
        engine.screen().BecomeDevice({.width = 1000, .height = 1000});
        // Only the two drawing hooks need a renderer; the other cases do without one. The headless
        // context is set up first.
        if (RudeCat::hook == "DoPrepareDrawing" || RudeCat::hook == "DoDraw")
        {
            GraphicsContext::Headless();
            engine.SetRenderer(std::make_unique<Renderer>());
        }
        engine.world().root().AddComponent<EventSystem>();
        canvas.AddComponent<UIRect>();
        canvas.AddComponent<Canvas>();
        basket.AddComponent<UIRect>();
        basket.AddComponent<CanvasGroup>();
        basket.AddComponent<HorizontalLayoutGroup>();
        AddCat(basket, "left");
        SceneObject& rude = AddCat(basket, "rude");
        AddCat(basket, "right");
        // Added once the row is complete, so that a deed done in DoCreate or DoEnable finds its
        // neighbours. Such a deed may even destroy the canvas, and the next line still uses this
        // object.
        rude.AddComponent<RudeCat>();
        rude.AddComponent<AnimationPlayer>();
    }

    /// The answer is empty when the rude one has ended already.
    Ref<SceneObject> Live()
    {
        // A Ref turns empty when its object has ended, so it can be asked again after each frame;
        // a plain reference could not.
        const Ref<SceneObject> rude = basket.Find("rude");
        engine.RunFrame();
        if (!rude)
            return nullptr;
        AnimationClip clip;
        clip.calls = {{0, "Meow"}};
        // The span starts at -1 so that the call at time 0 lies well inside it.
        rude->Need<AnimationPlayer>().CallBetween(clip, -1, 1);
        // The turn is aimed at the rude cat's own place and reaches it in the frame that follows.
        engine.input().TurnWheel({rude->uiRect()->ToScreen({0, 0}), {0, 1}});
        engine.RunFrame();
        if (!rude)
            return nullptr;
        // From here on each change is there for a hook: the size for the rectangle, the alpha for
        // the canvas group, then pause, focus and the changes of parent. Everything is put back in
        // its place before the last frame.
        basket.uiRect()->SetSizeDelta({300, 300});
        basket.Need<CanvasGroup>().SetAlpha(0.5f);
        engine.SetPaused(true);
        engine.SetPaused(false);
        engine.SetFocus(false);
        basket.SetParent(engine.world().root());
        basket.SetParent(canvas);
        rude->SetParent(canvas);
        rude->SetParent(basket);
        engine.RunFrame();
        return rude;
    }
};
}  // namespace

TEST(Hooks, DoWhateverTheyLike)
{
    const std::pair<const char*, RudeCat::Deed> deeds[] = {
        {"looks where it is", [](SceneObject& own) { own.position(); }},
        {"moves what is above it",
            [](SceneObject& own) {
                own.parent()->SetLocalPosition({1, 2, 3});
            }},
        {"resizes what is above it",
            [](SceneObject& own) {
                own.parent()->uiRect()->SetSizeDelta({7, 7});
            }},
        {"switches off what is above it", [](SceneObject& own) { own.parent()->SetActive(false); }},
        {"switches itself on and off",
            [](SceneObject& own)
            {
                // The second call reads the state anew, so the cat ends as it began, whichever way
                // that was.
                own.SetActive(!own.isActiveSelf());
                own.SetActive(!own.isActiveSelf());
            }},
        {"brings many friends",
            [](SceneObject& own)
            {
                for (int count = 0; count < 20; ++count)
                    AddCat(*own.parent(), "friend");
            }},
        {"has many kittens",
            [](SceneObject& own)
            {
                for (int count = 0; count < 20; ++count)
                    AddCat(own);
            }},
        {"grows many tails",
            [](SceneObject& own)
            {
                for (int count = 0; count < 20; ++count)
                    own.AddComponent<CanvasGroup>();
            }},
        {"goes to the end", [](SceneObject& own) { own.SetAsLastSibling(); }},
        {"moves out", [](SceneObject& own) { own.SetParent(own.world().root()); }},
        {"throws out its neighbour",
            [](SceneObject& own)
            {
                if (SceneObject* right = own.parent()->Find("right"))
                    right->SetParent(own.world().root());
            }},
        {"leaves a letter",
            [](SceneObject&)
            {
                Engine::instance().world().root().AddChild("letter");
                Engine::instance().fileWorker().Do([] { Engine::instance(); });
                // A shared pointer calls its deleter even for a null pointer. The callback holds a
                // copy, so the deleter runs when the callback is let go, be it after its call or
                // while the engine shuts down, and asks for the engine then.
                const std::shared_ptr<void> seal(nullptr, [](void*) { Engine::instance(); });
                Engine::instance().CallNextFrame([seal] {});
            }},
        {"ends everything", [](SceneObject& own) { own.parent()->parent()->Destroy(); }},
    };
    const std::pair<const char*, void (*)(CatsInARow&, SceneObject & rude)> ends[] = {
        {"its component goes", [](CatsInARow&, SceneObject& rude) { rude.Need<RudeCat>().Destroy(); }},
        {"its rectangle goes", [](CatsInARow&, SceneObject& rude) { rude.uiRect()->Destroy(); }},
        {"it goes", [](CatsInARow&, SceneObject& rude) { rude.Destroy(); }},
        {"all of them go", [](CatsInARow& home, SceneObject&) { home.basket.Destroy(); }},
        {"the program ends", [](CatsInARow& home, SceneObject&) { home.engine.Quit(); }},
    };
    // With 13 deeds, two hooks tried with five ends and fifteen with one, this builds 13 * (10 +
    // 15) = 325 rows of cats.
    for (const std::string_view hook : {"DoCreate", "DoEnable", "DoDisable", "DoStart", "DoFrame", "DoDestroy",
             "DoPause", "DoFocus", "DoQuit", "DoRectChanged", "DoParentChanged", "DoCanvasGroupChanged",
             "DoPrepareDrawing", "DoDraw", "Operation of a clip", "MeasureAlong", "DoTurnWheel"})
        for (const auto& [story, deed] : deeds)
            // Only the last hooks care how it ends.
            for (const auto& [end, finish] :
                hook == "DoDisable" || hook == "DoDestroy" ? std::span(ends) : std::span(ends).last(1))
            {
                SCOPED_TRACE(std::string(hook) + ": the cat " + story + ", then " + end);
                RudeCat::hook = hook;
                RudeCat::deed = deed;
                {
                    // The row lives in a block of its own, so the engine has been torn down, with
                    // whatever hooks that calls, before the check below.
                    CatsInARow home;
                    // Where the deed has already ended the cat, there is nothing left to finish,
                    // but the frames below still run.
                    if (const Ref<SceneObject> rude = home.Live())
                        finish(home, *rude);
                    home.engine.RunFrame();
                    home.engine.RunFrame();
                }
                // Unchanged, the pointer would mean that Live and the end never reached the chosen
                // hook.
                EXPECT_NE(RudeCat::deed, deed) << "it never came to that";
            }
}

TEST(Hooks, LeaveEverythingElseInPlace)
{
    RudeCat::hook = "DoDestroy";
    RudeCat::deed = [](SceneObject& own) { AddCat(*own.parent(), "friend"); };
    CatsInARow home;
    home.basket.Find("rude")->Destroy();
    SceneObject& left = home.basket.Need("left");
    // The left cat loses only its rectangle and remains a child, but it no longer takes up room in
    // the row.
    left.uiRect()->Destroy();
    home.engine.RunFrame();

    std::string names;
    for (const auto& cat : home.basket.children())
        names += cat->name + " ";
    // The friend, added while the rude cat was being destroyed, stands at the end; the others keep
    // their order.
    EXPECT_EQ(names, "left right friend ");
    EXPECT_EQ(left.uiRect(), nullptr);
    EXPECT_EQ(home.basket.Need("right").uiRect()->offsetMin().x, 0) << "it stands first in the row now";
}
