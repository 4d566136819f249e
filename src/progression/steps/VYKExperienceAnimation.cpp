#include "progression/steps/VYKExperienceAnimation.h"

#include "engine/data/Fields.h"

REGISTER_COMPONENT(VYKExperienceAnimation);

void VYKExperienceAnimation::DeclareFields(FieldList& fields)
{
    fields.Need("victoryAnimation", &VYKExperienceAnimation::victoryAnimation);
    fields.Need("standardAnimationClip", &VYKExperienceAnimation::standardAnimationClip);
    fields.Need("particleSpawnPos", &VYKExperienceAnimation::particleSpawnPos);
    fields.Need("headerLabels", &VYKExperienceAnimation::headerLabels);
}

void VYKExperienceAnimation::SetExperienceText(const Phrase& text)
{
    for (const Ref<Label>& label : headerLabels)
        label->SetText(text);
}
