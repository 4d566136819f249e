#pragma once

#include "engine/controls/Button.h"
#include "presentation/layouts/KVNMultiLayoutPopup.h"
#include "progression/skins/NimbrelSkinImage.h"

class NimbrelFTUESkinSelectionElements : public KVNMultiLayoutElementBase
{
public:
    static void DeclareFields(FieldList& fields);

    Ref<NimbrelSkinImage> catSkinPreview, blockSkinPreview;
    std::vector<Ref<Button>> catsButtons, blocksButtons;
};

/// Asks a new player: cats or blocks? There is no way round it, and the first answer counts. Whoever opened it
/// dismisses it.
class NimbrelFTUESkinSelectionController : public KVNMultiLayoutPopup<NimbrelFTUESkinSelectionElements>
{
public:
    /// When the pieces look as the player has chosen.
    std::function<void()> onSelected;

    void Init(const KVNLayout& currentLayout, const KVNLayout& supportedLayouts) override;
    void Close() override {}
    bool clickingDimmerDismissesView() const override { return false; }
    void ViewWasDismissed() override { object().Destroy(); }

private:
    using SkinType = NimbrelCatSkinDefinition::SkinType;

    void Offer(SkinType skinType, NimbrelSkinImage& preview, const std::vector<Ref<Button>>& buttons);
    void Choose(SkinType skinType);

    bool hasChosen = false;
};
