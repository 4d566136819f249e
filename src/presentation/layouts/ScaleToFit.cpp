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
    fields.Add("largestScale", &ScaleToFit::largestScale);
    fields.Add("largestScaleOnTablets", &ScaleToFit::largestScaleOnTablets);
}

void ScaleToFit::DoRectChanged()
{
    const Vector2 fitting = rect().size() / glm::max(content->size(), Vector2(1));
    const auto screen = KVNAppScreenManager::instance();
    const float largest = screen && screen->isTablet() ? largestScaleOnTablets : largestScale;
    const float scale = std::min({fitting.x, fitting.y, largest});
    content->object().SetLocalScale({scale, scale, 1});
}
