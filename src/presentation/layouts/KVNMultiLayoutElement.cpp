/*
 * Reads a variant's settings and finds the parameters for its way in and out. With them a variant
 * can be put straight where its way in ends, which `KVNMultiLayoutUI` asks for after a change of
 * layout unless the variant is already moving there.
 */
#include "presentation/layouts/KVNMultiLayoutElement.h"

#include "engine/data/Fields.h"
#include "engine/interface/UIRect.h"
#include "engine/scene/SceneObject.h"
#include "presentation/screens/KVNUIManager.h"
#include "presentation/tweens/KVNTweenerBase.h"

REGISTER_COMPONENT(KVNMultiLayoutElementBase);

void KVNMultiLayoutElementBase::DeclareFields(FieldList& fields)
{
    fields.Add("layoutType", &KVNMultiLayoutElementBase::_layoutType);
    fields.Add("presentationTarget", &KVNMultiLayoutElementBase::presentationTarget);
    fields.Add("presentationParams", &KVNMultiLayoutElementBase::presentationParams);
    fields.Add("isCovering", &KVNMultiLayoutElementBase::_isCovering);
    fields.Add("constrainToSafeArea", &KVNMultiLayoutElementBase::_constrainToSafeArea);
}

// Parameters named outright win over those on the target. The result is null when there are
// neither parameters nor a target, so callers have to check.
const KVNPresentationParams* KVNMultiLayoutElementBase::GetPresentationParams()
{
    if (presentationParams)
        return presentationParams.get();
    return presentationTarget ? presentationTarget->GetComponent<KVNPresentationParams>() : nullptr;
}

void KVNMultiLayoutElementBase::ForceElementsToPresented()
{
    const KVNPresentationParams* params = GetPresentationParams();
    // Both are needed, as parameters can be named without a target to move. Sampling the tweener
    // at 1 applies its end at once instead of playing it.
    if (params && presentationTarget)
        KVNUIManager::instance()
            ->CreateTweener(*presentationTarget, params->presentParameters)
            ->SampleTween(1, /*isFinished*/ true);
    else
        rect().SetAnchoredPosition(Vector2(0));
}
