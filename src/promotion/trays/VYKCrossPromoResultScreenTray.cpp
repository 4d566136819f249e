/*
 * Builds the promotion tray under the results, with a second variant for landscape when the
 * manager asks for it, and passes requests on to whichever variants exist. The order is
 * SetupCrossPromoResultsTray, AttachCrossPromoTray, OpenCrossPromoTray, and DetachCrossPromoTray
 * at the end. Variants open and close together while one of them is active, so after a turn of the
 * screen the other is already in the right state. They share promoImpressionArray, which is
 * emptied at each opening.
 */
#include "promotion/trays/VYKCrossPromoResultScreenTray.h"

#include "core/app/KVNAppScreenManager.h"
#include "core/phone/KVNScreenMetrics.h"
#include "engine/data/Fields.h"
#include "promotion/VYKCrossPromoManager.h"
#include "promotion/trays/VYKCrossPromoTrayScrollingResultsElement.h"
#include "standard/toolbar/VYKToolbarController.h"
#include "standard/ui/VYKStandardUIManager.h"

REGISTER_COMPONENT(VYKCrossPromoResultScreenTray);

namespace
{
Ref<VYKToolbarController> Toolbar()
{
    const Ref<VYKStandardUIManager> ui = VYKStandardUIManager::vykInstance();
    return ui ? ui->GetToolbar() : nullptr;
}

float GetToolbarOffset()
{
    // Zero without a toolbar, so callers can add it in any case.
    return Toolbar() ? Toolbar()->GetOffsetForOrientation(KVNUIManager::currentLayout().orientation).y : 0;
}
}  // namespace

void VYKCrossPromoResultScreenTray::DeclareFields(FieldList& fields)
{
    using Self = VYKCrossPromoResultScreenTray;
    fields.Add("scrollingTrayPhonePortraitFramlet", &Self::scrollingTrayPhonePortraitFramlet);
    fields.Add("scrollingTrayPhoneLandscapeFramlet", &Self::scrollingTrayPhoneLandscapeFramlet);
    fields.Add("scrollingTrayTabletFramlet", &Self::scrollingTrayTabletFramlet);
    fields.Add("scrollingTrayTabletLandscapeFramlet", &Self::scrollingTrayTabletLandscapeFramlet);
    fields.Add("bufferAboveToolbar", &Self::bufferAboveToolbar);
    fields.Add("startAnimDelay", &Self::startAnimDelay);
    fields.Add("buttonAnimHeight1", &Self::buttonAnimHeight1);
    fields.Add("buttonAnimHeight2", &Self::buttonAnimHeight2);
    fields.Add("buttonDropHeight", &Self::buttonDropHeight);
    fields.Add("buttonAnimUp1Duration", &Self::buttonAnimUp1Duration);
    fields.Add("buttonAnimUp2Duration", &Self::buttonAnimUp2Duration);
    fields.Add("buttonAnimDropDuration", &Self::buttonAnimDropDuration);
    fields.Add("buttonAnimEasing", &Self::buttonAnimEasing);
    fields.Add("buttonAnimInBetweenDelay", &Self::buttonAnimInBetweenDelay);
}

void VYKCrossPromoResultScreenTray::SetupCrossPromoResultsTray()
{
    const Ref<VYKCrossPromoManager> manager = VYKCrossPromoManager::instance();
    const bool isTablet = KVNAppScreenManager::instance()->isTablet();
    // Phones whose aspect ratio is below the manager's minimum get no tray; tablets aren't
    // measured. crossPromoTray then stays null, and attaching and opening do nothing.
    if (!manager || (!isTablet && GetScreenAspectRatio() < manager->resultsScreenTrayMinAspectRatioPhone))
        return;

    BuildVariant(crossPromoTray, isTablet ? scrollingTrayTabletFramlet : scrollingTrayPhonePortraitFramlet);
    if (manager->useAlternateResultScreenUIForCrossPromoTray)
    {
        // Just the landscape variant of this kind of device is built. GetShownVariant relies on
        // that when it takes the first one it finds.
        if (isTablet)
            BuildVariant(optionalTabletLandscapeCrossPromoTray, scrollingTrayTabletLandscapeFramlet);
        else
            BuildVariant(optionalLandscapeCrossPromoTray, scrollingTrayPhoneLandscapeFramlet);
    }
    // New variants stay hidden until OpenCrossPromoTray activates the fitting one.
    UpdateCrossPromoTrayVisibility(false);
}

void VYKCrossPromoResultScreenTray::BuildVariant(Ref<Variant>& variant, const TemplatePath& file)
{
    // A variant that exists is kept, so the setup may run again without building a second tray. An
    // empty path leaves the variant null, which the other methods allow for.
    if (variant || !file)
        return;
    variant = file.Load()->Instantiate(object()).Need<Variant>();
    // Every variant asks this object, so a promotion seen in portrait isn't counted again in
    // landscape during the same opening.
    variant->SetAttemptPromoImpressionCallback([this](int index) { return AttemptTriggerPromoImpression(index); });
    variant->Init({}, {});
}

void VYKCrossPromoResultScreenTray::ForEachVariant(const std::function<void(Variant&)>& change)
{
    for (const auto& variant : {crossPromoTray, optionalLandscapeCrossPromoTray, optionalTabletLandscapeCrossPromoTray})
        if (variant)
            change(*variant);
}

Ref<VYKCrossPromoResultScreenTray::Variant> VYKCrossPromoResultScreenTray::GetShownVariant() const
{
    // The first variant serves every orientation unless a landscape one exists and the layout is
    // landscape. The result is null only when crossPromoTray is.
    if (!crossPromoTray || !ScreenIsLandscapeWithOptionalTrayReady())
        return crossPromoTray;
    return optionalLandscapeCrossPromoTray ? optionalLandscapeCrossPromoTray : optionalTabletLandscapeCrossPromoTray;
}

bool VYKCrossPromoResultScreenTray::ScreenIsLandscapeWithOptionalTrayReady() const
{
    return (optionalLandscapeCrossPromoTray || optionalTabletLandscapeCrossPromoTray) &&
           KVNUIManager::currentLayout().orientation == LayoutOrientations::Landscape;
}

bool VYKCrossPromoResultScreenTray::IsResultScreenTrayReady() const
{
    // The first variant speaks for all of them; the landscape one isn't asked.
    return crossPromoTray && crossPromoTray->IsCrossPromoTrayReady();
}

bool VYKCrossPromoResultScreenTray::WantsAlternativeResults() const
{
    const Ref<VYKCrossPromoManager> manager = VYKCrossPromoManager::instance();
    return manager && manager->useAlternateResultScreenUIForCrossPromoTray;
}

// Coming and going

void VYKCrossPromoResultScreenTray::AttachCrossPromoTray()
{
    if (!crossPromoTray)
        return;
    // Attaching alone shows nothing: it permits OpenCrossPromoTray to do so and puts the tray last
    // among its siblings.
    _trayIsAttached = true;
    object().SetAsLastSibling();
}

void VYKCrossPromoResultScreenTray::OpenCrossPromoTray()
{
    if (!_trayIsAttached || !IsResultScreenTrayReady())
        return;
    // Done even when the tray is open already, so calling this again after a turn of the screen
    // swaps the variants without a new opening.
    ForEachVariant([&](Variant& variant) { variant.object().SetActive(GetShownVariant() == &variant); });
    if (!crossPromoTray->IsTrayClosed())
        return;
    // Emptied before the trays open, so that an impression reported during the opening isn't wiped
    // out and counted twice.
    promoImpressionArray = {};
    // Hidden variants are toggled too. Otherwise one would still be closed when the screen turns,
    // and the next toggle would set them apart.
    ForEachVariant([](Variant& variant) { variant.ToggleCrossPromoTray(0); });
}

void VYKCrossPromoResultScreenTray::DetachCrossPromoTray()
{
    _trayIsAttached = false;
    ForEachVariant(
        [](Variant& variant)
        {
            // The toggle works both ways, so on a closed variant it would open it. Each is asked
            // for itself here.
            if (!variant.IsTrayClosed())
                variant.ToggleCrossPromoTray(0);
            variant.object().SetActive(false);
        });
}

void VYKCrossPromoResultScreenTray::UpdateCrossPromoTrayVisibility(bool setActive)
{
    // Showing goes through OpenCrossPromoTray and its conditions. Hiding only deactivates the
    // variants: they stay open and attached, so the next call with true shows them without
    // resetting the impressions.
    if (_trayIsAttached && setActive)
        OpenCrossPromoTray();
    else
        ForEachVariant([](Variant& variant) { variant.object().SetActive(false); });
}

void VYKCrossPromoResultScreenTray::HandleTrayLayoutChanged()
{
    // An opening animation was planned for the old layout, so it is cancelled in the hidden
    // variant as well.
    ForEachVariant(&Variant::CancelOpenTweenSequence);
}

// Place and look

float VYKCrossPromoResultScreenTray::GetResultsTrayHeight(bool includeOffset) const
{
    if (!crossPromoTray)
        return 0;
    // With crossPromoTray set, GetShownVariant can't be null. The height is that of the variant
    // for the current orientation, so it has to be asked for again after a turn.
    return GetShownVariant()->GetResultsTrayHeight() + (includeOffset ? GetToolbarOffset() : 0);
}

void VYKCrossPromoResultScreenTray::UpdateTrayOpenedPosition(bool trayAboveToolbar)
{
    // With the toolbar's top at 120 and a buffer of 10, the tray opens at 130. When it needn't
    // stand above the toolbar, the toolbar's offset is used instead, or 0 if there is no toolbar.
    const float y = trayAboveToolbar && Toolbar()
                        ? Toolbar()->GetTopPositionForLayout(KVNUIManager::currentLayout()) + bufferAboveToolbar
                        : GetToolbarOffset();
    UpdateTrayOpenedPosition(Vector2(0, y));
}

void VYKCrossPromoResultScreenTray::UpdateTrayOpenedPosition(Vector2 position)
{
    // Moves just the shown variant. After a turn of the screen this must be called again for the
    // other one.
    if (crossPromoTray && _trayIsAttached)
        GetShownVariant()->SetTrayOpenPosition(position);
}

void VYKCrossPromoResultScreenTray::UpdateTrayBackgroundColor(Color color)
{
    ForEachVariant([&](Variant& variant) { variant.SetTrayBackgroundColor(color); });
}

void VYKCrossPromoResultScreenTray::UpdatePipAmount()
{
    ForEachVariant(&Variant::UpdatePipAmount);
}

void VYKCrossPromoResultScreenTray::SetAutoScrolling(bool isOn)
{
    ForEachVariant([&](Variant& variant) { variant.SetAutoScrolling(isOn); });
}

void VYKCrossPromoResultScreenTray::SetTrayOpenAnimTypeSelector(const ResultsTrayOpenAnimTypeSelector& selector)
{
    // Reaches only variants already built, so the setup must come first. The same holds for the
    // colour and the scrolling above.
    ForEachVariant([&](Variant& variant) { variant.resultsTrayOpenAnimSelector = selector; });
}

// Impressions

std::string VYKCrossPromoResultScreenTray::GetTrayOpenImpressionAnimationType() const
{
    // Without a tray the report says "None", the same word as for a tray that opens without an
    // animation.
    return std::string(NameOf(crossPromoTray ? GetShownVariant()->GetOpenAnimType() : ResultsTrayOpenAnimType::None));
}

bool VYKCrossPromoResultScreenTray::AttemptTriggerPromoImpression(int promoIndex)
{
    // True once for each index and opening. The exchange marks the entry and gives back its old
    // value: for index 2 the first call finds false and answers true, the second finds true and
    // answers false. The range is checked first, so an index outside it touches nothing and is
    // never counted.
    return promoIndex >= 0 && promoIndex < PROMO_IMPRESSION_ARRAY_SIZE &&
           !std::exchange(promoImpressionArray[static_cast<std::size_t>(promoIndex)], true);
}
