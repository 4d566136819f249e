/*
 * Fits the bounds of the figure's rig into this rectangle, at the start and whenever the rectangle
 * changes.
 */
#include "presentation/widgets/VYKSpineSkeletonGraphicController.h"

#include <algorithm>

#include "engine/data/Fields.h"
#include "engine/interface/UIRect.h"
#include "engine/scene/SceneObject.h"

REGISTER_COMPONENT(VYKSpineSkeletonGraphicController);

void VYKSpineSkeletonGraphicController::DoRectChanged()
{
    // A figure on this same object is left alone, since scaling it would scale this rectangle
    // along with it.
    if (!spineAnim() || !spineAnim()->rig() || &spineAnim()->object() == &object())
        return;
    const Rect figure = spineAnim()->rig()->bounds;
    const Vector2 fitting = rect().size() / glm::max(figure.size(), Vector2(0.01f));
    // The smaller ratio keeps the proportions: a figure of 100 by 200 in a rectangle of 300 by 400
    // is doubled, not tripled.
    const float scale = std::min(fitting.x, fitting.y);
    spineAnim()->object().SetLocalScale({scale, scale, 1});
    // The bounds needn't be centred on the figure's origin, so their scaled centre is subtracted.
    spineAnim()->object().SetLocalPosition({rect().rect().center() - figure.center() * scale, 0});
}
