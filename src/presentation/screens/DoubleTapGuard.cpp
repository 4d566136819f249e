/*
 * Keeps one invisible patch on the canvas, made at the first tap that changes a view and reused
 * afterwards. Each such tap moves it under the finger and restarts its time; DoFrame counts down
 * and switches it off.
 */
#include "presentation/screens/DoubleTapGuard.h"

#include "engine/Engine.h"
#include "engine/interface/UIRect.h"
#include "presentation/screens/CanvasLayers.h"
#include "presentation/widgets/KVNNonDrawableGraphic.h"

namespace
{
constexpr float SECONDS_OF_A_DOUBLE_TAP = 0.5f;
/// Two taps of one finger land no further apart.
constexpr float REACH_IN_INCHES = 0.2f;
}  // namespace

void DoubleTapGuard::NoteViewChange(SceneObject& canvas)
{
    const std::vector<Touch>& touches = Engine::instance().input().touches();
    const auto lifted = std::ranges::find(touches, TouchPhase::Ended, &Touch::phase);
    if (lifted != touches.end())
    {
        if (!instance())
        {
            SceneObject& patch = AddFillingRect(canvas, "double tap guard");
            patch.AddComponent<KVNNonDrawableGraphic>();
            patch.AddComponent<DoubleTapGuard>();
        }
        instance()->LieDownAt(lifted->position);
    }
    // The view that just came may lie above the patch, so it is raised even when no finger was
    // lifted.
    if (instance())
        instance()->object().SetAsLastSibling();
}

bool DoubleTapGuard::Covers(Vector2 screenPoint)
{
    return instance() && instance()->isRunning() && instance()->rect().ContainsScreenPoint(screenPoint);
}

void DoubleTapGuard::LieDownAt(Vector2 screenPoint)
{
    const Screen& screen = Engine::instance().screen();
    const Vector2 screenSize(screen.width(), screen.height());
    const float reach = REACH_IN_INCHES * screen.dotsPerInch();
    // The anchors are shares of the screen. At 400 dots per inch the reach is 80 pixels, so a tap
    // at 500 on a width of 1000 gives 0.42 to 0.58.
    rect().SetAnchors((screenPoint - reach) / screenSize, (screenPoint + reach) / screenSize);
    object().SetActive(true);
    secondsLeft = SECONDS_OF_A_DOUBLE_TAP;
}

void DoubleTapGuard::DoFrame(float deltaTime)
{
    // While time is left, the patch goes back on top if a sibling was added after it.
    if ((secondsLeft -= deltaTime) <= 0)
        object().SetActive(false);
    else if (object().parent()->children().back().get() != &object())
        object().SetAsLastSibling();
}
