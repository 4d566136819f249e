#pragma once

#include <array>

#include "engine/basics/Values.h"
#include "engine/data/Template.h"
#include "engine/scene/Component.h"
#include "presentation/tweens/TweenEasing.h"
#include "promotion/trays/ResultsTrayOpenAnimType.h"
#include "standard/results/VYKIResultsScreenTray.h"

/// The tray under the results. The results screen attaches it before it comes, opens it when it is there, and detaches
/// it before it goes. On a device that has no variant of it, nothing here does anything.
class VYKCrossPromoResultScreenTray : public Component, public VYKIResultsScreenTray
{
public:
    static constexpr int PROMO_IMPRESSION_ARRAY_SIZE = 10;

    static void DeclareFields(FieldList& fields);

    /// Builds the variants for this device, hidden.
    void SetupCrossPromoResultsTray();
    bool IsResultScreenTrayReady() const override;
    bool WantsAlternativeResults() const override;
    bool trayIsAttached() const { return _trayIsAttached; }

    void AttachCrossPromoTray() override;
    void OpenCrossPromoTray() override;
    void DetachCrossPromoTray() override;
    /// After a turn of the device.
    void UpdateCrossPromoTrayVisibility(bool setActive) override;
    void HandleTrayLayoutChanged() override;
    bool ScreenIsLandscapeWithOptionalTrayReady() const;

    // Canvas units
    float GetResultsTrayHeight(bool includeOffset) const override;
    void UpdateTrayOpenedPosition(bool trayAboveToolbar) override;
    void UpdateTrayOpenedPosition(Vector2 position);

    void UpdateTrayBackgroundColor(Color color);
    void UpdatePipAmount();
    void SetAutoScrolling(bool isOn);
    void SetTrayOpenAnimTypeSelector(const ResultsTrayOpenAnimTypeSelector& selector);
    /// "None", "Scroll" or "Bounce".
    std::string GetTrayOpenImpressionAnimationType() const;
    /// True once an opening, for each of the first ten buttons.
    bool AttemptTriggerPromoImpression(int promoIndex);

    // The bounce, in canvas units and seconds
    float startAnimDelay = 0, buttonAnimInBetweenDelay = 0;
    float buttonAnimHeight1 = 0, buttonAnimHeight2 = 0, buttonDropHeight = 0;
    float buttonAnimUp1Duration = 0, buttonAnimUp2Duration = 0, buttonAnimDropDuration = 0;
    TweenEasing buttonAnimEasing = TweenEasing::Linear;

private:
    using Variant = VYKCrossPromoTrayScrollingResultsElement;

    void BuildVariant(Ref<Variant>& variant, const TemplatePath& file);
    void ForEachVariant(const std::function<void(Variant&)>& change);
    /// The one for the way the device is held; empty without a main one.
    Ref<Variant> GetShownVariant() const;

    TemplatePath scrollingTrayPhonePortraitFramlet, scrollingTrayPhoneLandscapeFramlet;
    TemplatePath scrollingTrayTabletFramlet, scrollingTrayTabletLandscapeFramlet;
    float bufferAboveToolbar = 20;

    Ref<Variant> crossPromoTray, optionalLandscapeCrossPromoTray, optionalTabletLandscapeCrossPromoTray;
    bool _trayIsAttached = false;
    std::array<bool, PROMO_IMPRESSION_ARRAY_SIZE> promoImpressionArray{};
};
