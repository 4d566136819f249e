/*
 * Blocks touches by switching on an unseen graphic and lets them through by switching it off.
 */
#include "presentation/controls/KVNInputBlocker.h"

#include "engine/data/Fields.h"
#include "engine/scene/SceneObject.h"

REGISTER_COMPONENT(KVNInputBlocker);

void KVNInputBlocker::DeclareFields(FieldList& fields)
{
    fields.Need("inputBlocker", &KVNInputBlocker::inputBlocker);
}

/// There is nothing to be shown.
void KVNInputBlocker::BlockInput(bool /*showGraphic*/)
{
    inputBlocker->SetEnabled(true);
    // Siblings added since the last call would otherwise lie above the blocker.
    object().SetAsLastSibling();
}

void KVNInputBlocker::UnblockInput()
{
    inputBlocker->SetEnabled(false);
}
