#pragma once

#include "presentation/controls/KVNInputBlocker.h"
#include "presentation/controls/KVNLongPressButton.h"
#include "presentation/widgets/KVNHotSwapImage.h"

/// Shows a cat's portrait when one taps it, and tells more of it while a banner is there when one holds it.
class CatBook : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    void DoStart() override;

private:
    void Tell(int cat);

    /// In the order of the portraits.
    std::vector<Ref<KVNLongPressSkribButton>> cats;
    Ref<KVNHotSwapTextGraphicPair> portrait;
    /// Nothing else is to be touched while the banner is read.
    Ref<KVNInputBlocker> blocker;
};
