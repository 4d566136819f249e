/*
 * Films a paw as it spins, swipes, taps and drags. The scene is opened by itself and given a
 * camera, then each gesture is started just before its strip, so that the pictures follow it from
 * the beginning at steps of 0.1 seconds.
 */
#include "Subject.h"
#include "board/cats/NimbrelCatPaw.h"
#include "engine/scene/SceneObject.h"
#include "engine/world/Camera.h"

namespace
{
const Subject paw("paw", "the four gestures of a paw, in motion",
    [](Photographer& photographer)
    {
        RobotPlayer& player = photographer.player;
        SceneObject& scene = player.Open("cats/paw/paw.xml");
        scene.SetLocalPosition({-1, 2, 300});
        player.world.root().AddChild("camera").AddComponent<Camera>().orthographicSize = 4.5f;
        player.Wait(0.5f);

        using enum NimbrelCatPaw::CatPawAnimationState;
        for (const auto& [name, state] :
            {std::pair("spin", Spin), {"swipe", Swipe}, {"tap", Tap}, {"drag", TapAndDrag}})
        {
            scene.GetComponent<NimbrelCatPaw>()->PlayAnimationForState(state);
            photographer.TakeStrip(name, [&](int) { player.Wait(0.1f); });
        }
    });
}  // namespace
