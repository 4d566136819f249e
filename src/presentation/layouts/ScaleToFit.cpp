/*
 * Sets one scale for both directions of the content, the largest that fits the rectangle within
 * the margin and a limit, and renews it when either size changes.
 */
#include "presentation/layouts/ScaleToFit.h"

#include <algorithm>

#include "core/app/KVNAppScreenManager.h"
#include "engine/data/Fields.h"
#include "engine/interface/UIRect.h"
#include "engine/scene/SceneObject.h"

REGISTER_COMPONENT(ScaleToFit);

void ScaleToFit::DeclareFields(FieldList& fields)
{
    fields.Need("content", &ScaleToFit::content);
    fields.Add("margin", &ScaleToFit::margin);
    fields.Add("largestScale", &ScaleToFit::largestScale);
    fields.Add("largestScaleOnTablets", &ScaleToFit::largestScaleOnTablets);
}

float ScaleToFit::scale() const
{
    // A rectangle of 800 by 600 with margin 50 and a content of 1400 by 500 give 0.5 and 1, so 0.5
    // counts. The lower bound of 1 avoids dividing by the size of an empty content.
    const Vector2 fitting = (rect().size() - 2 * margin) / glm::max(content->size(), Vector2(1));
    const auto screen = KVNAppScreenManager::instance();
    const float largest = screen && screen->isTablet() ? largestScaleOnTablets : largestScale;
    return std::min({fitting.x, fitting.y, largest});
}

void ScaleToFit::DoRectChanged()
{
    // Noted so that DoFrame works again only after the content's size has changed.
    fittedSize = content->size();
    content->object().SetLocalScale({Vector2(scale()), 1});
}

/// A paper may grow with its text.
void ScaleToFit::DoFrame(float)
{
    if (content->size() != fittedSize)
        DoRectChanged();
}
