#include "board/NimbrelGameView.h"

#include "engine/Fields.h"

REGISTER_COMPONENT(NimbrelGameView);

void NimbrelGameView::DeclareFields(FieldList& fields)
{
    fields.Add("animationParameters", &NimbrelGameView::_animationParameters);
}

void NimbrelGameViewAnimParameters::DeclareFields(FieldList& fields)
{
    fields.Add("flashDuration", &NimbrelGameViewAnimParameters::flashDuration);
    fields.Add("flashEasing", &NimbrelGameViewAnimParameters::flashEasing);
}
