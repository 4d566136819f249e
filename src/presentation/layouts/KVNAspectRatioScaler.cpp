/*
 * Scales an object evenly to fit its parent, taking its own size when enabled and fitting again
 * whenever the parent's size differs from the last one used.
 */
#include "presentation/layouts/KVNAspectRatioScaler.h"

#include <algorithm>

#include "engine/interface/UIRect.h"
#include "engine/scene/ComponentClass.h"
#include "engine/scene/SceneObject.h"

REGISTER_COMPONENT(KVNAspectRatioScaler);

void KVNAspectRatioScaler::DoEnable()
{
    // At least 1 each way, because `Fit` divides by it.
    ownSize = glm::max(glm::abs(rect().size()), Vector2(1));
    Fit();
}

void KVNAspectRatioScaler::DoFrame(float)
{
    const UIRect* parent = object().parent()->uiRect();
    if (parent && parent->size() != fittedSize)
        Fit();
}

void KVNAspectRatioScaler::Fit()
{
    const UIRect* parent = object().parent()->uiRect();
    if (!parent)
        return;
    fittedSize = parent->size();
    const Vector2 fitting = fittedSize / ownSize;
    // The smaller ratio keeps both sides inside: 100 by 200 in a parent of 300 by 400 gives min(3,
    // 2) = 2.
    object().SetLocalScale({Vector2(std::min(fitting.x, fitting.y)), 1});
}
