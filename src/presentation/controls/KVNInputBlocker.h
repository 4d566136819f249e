#pragma once

#include "presentation/widgets/KVNNonDrawableGraphic.h"

/// Keeps fingers off everything beside it and below, while it is told to.
class KVNInputBlocker : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    void BlockInput(bool showGraphic = false);
    void UnblockInput();

    void DoCreate() override { UnblockInput(); }

private:
    Ref<KVNNonDrawableGraphic> inputBlocker;
};
