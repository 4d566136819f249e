#pragma once

#include "engine/interface/CanvasGroup.h"
#include "engine/interface/Image.h"
#include "engine/interface/RawImage.h"
#include "engine/text/Label.h"
#include "events/data/VYKWeeklyEventDefinition.h"
#include "events/data/VYKWeeklyEventTypes.h"
#include "presentation/widgets/Confetti.h"

struct VYKWeeklyEventsWeekArchive;

/// A badge of a weekly event: its picture in the colour of what was earned, a border, the year, and sometimes the time
/// that is left.
class VYKEventBadgeWidget : public Component
{
public:
    static constexpr const char *BADGE_TINT_SHADER_PROPERTY = "_Color",
                                *BADGE_SHADER_ENABLED_PROPERTY = "_EffectToggle";

    static void DeclareFields(FieldList& fields);

    virtual void SetEvent(const TexturePtr& texture, VYKWeeklyEventBadgeStatus status, std::string yearText);
    /// The running event's; the colours stay as they are.
    void SetEvent(const VYKWeeklyEventDefinition& eventDefinition);
    /// Without a year.
    void SetImage(const TexturePtr& texture);
    virtual void SetColorVersionForStatus(VYKWeeklyEventBadgeStatus status);
    void SetColorForBorder(VYKWeeklyEventBadgeStatus status);
    /// Keeps the colours.
    virtual void ToggleGleamEffect(bool show);

    void SetTimerText(Phrase text) { timerLabel->SetText(std::move(text)); }
    void SetAlpha(float alpha) { badgeCanvasGroup->SetAlpha(alpha); }
    void DisplayTimerContainer(bool show) { timerContainer->SetActive(show); }

    const Ref<RawImage>& badgeImage() const { return _badgeImage; }
    /// May be missing.
    const Ref<RawImage>& badgeBorderImage() const { return _badgeBorderImage; }

    // For the badge that has just been earned
    Ref<Image> badgeEarnedDimmerImage;
    Ref<SceneObject> containerImage;
    Ref<CanvasGroup> dimmerCanvasGroup;
    /// Flies whenever its object is switched on.
    Ref<Confetti> badgeCompleteConfetti;

private:
    /// What a picture's own copy of the material is told.
    struct Tint
    {
        Color color = Color::white;
        bool isOn = false;
    };
    void ApplyMaterial(const Ref<RawImage>& image, const Tint& tint) const;

    Ref<RawImage> _badgeImage, _badgeBorderImage;
    Ref<CanvasGroup> badgeCanvasGroup;
    Ref<Label> yearLabel, timerLabel;
    Ref<SceneObject> timerContainer;
    std::shared_ptr<Material> recolorEffectMaterial, gleamEffectMaterial;
    bool isGleaming = false;
    Tint badgeTint, borderTint;
};

/// A badge among those that the player has earned.
class VYKEventBadgeTile : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    virtual void SetEvent(const VYKWeeklyEventsWeekArchive& weekArchive);
    void ToggleGleamEffect(bool show) { badgeWidget->ToggleGleamEffect(show); }

private:
    Ref<VYKEventBadgeWidget> badgeWidget;
    Ref<Label> eventNameText, dateText;
};
