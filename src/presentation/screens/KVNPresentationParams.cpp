/*
 * Ties the names used in data to the settings for how a view comes and goes.
 * KVNPresentationParameter describes a single way; the component holds one for coming, one for
 * leaving and a clip for the parts. The strings are separate from the member names, so a renamed
 * member can keep its string.
 */
#include "presentation/screens/KVNPresentationParams.h"

#include "engine/data/Fields.h"

REGISTER_COMPONENT(KVNPresentationParams);

void KVNPresentationParameter::DeclareFields(FieldList& fields)
{
    fields.Add("easingStyle", &KVNPresentationParameter::easingStyle);
    fields.Add("animationType", &KVNPresentationParameter::animationType);
    fields.Add("tweenDuration", &KVNPresentationParameter::tweenDuration);
    fields.Add("tweenEasing", &KVNPresentationParameter::tweenEasing);
    fields.Add("tweenCurve", &KVNPresentationParameter::tweenCurve);
    fields.Add("fromDirection", &KVNPresentationParameter::fromDirection);
    fields.Add("toDirection", &KVNPresentationParameter::toDirection);
    fields.Add("animClip", &KVNPresentationParameter::animClip);
}

void KVNPresentationParams::DeclareFields(FieldList& fields)
{
    fields.Add("presentParameters", &KVNPresentationParams::presentParameters);
    fields.Add("dismissParameters", &KVNPresentationParams::dismissParameters);
    fields.Add("partsClip", &KVNPresentationParams::partsClip);
}
