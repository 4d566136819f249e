#pragma once

#include <functional>
#include <memory>

#include "core/time/KVNDateTime.h"
#include "engine/basics/Values.h"
#include "engine/scene/Component.h"

class ClickTrigger;
class Image;
class KVNBadge;
class KVNSkribButton;
class KVNTweenerBase;
class Label;
class Slider;
class VYKDailyChallengeArchives;
class VYKTrophyMeterTrophy;

/// How far a month has come towards its trophies: a bar that its crowns fill, their number, and the three trophies.
///
/// A month is told by any of its days. The `progressModifier` is added to its crowns: -1 shows the bar as it was before
/// the newest one. The trophies always show what the month really holds.
class VYKTrophyMeterView : public Component
{
public:
    static constexpr float SLIDER_ANIMATION_DURATION = 0.7f, SLIDER_ANIMATION_DELAY = 0;

    static void DeclareFields(FieldList& fields);

    void Init(const VYKDailyChallengeArchives* archives) { dailyChallengeArchives = archives; }

    void SetStateImmediate(KVNDateTime month, int progressModifier);
    /// The bar grows, and then a trophy that was just reached cheers. The answer is the running tweener.
    std::shared_ptr<KVNTweenerBase> AnimateState(
        KVNDateTime month, int progressModifier, std::function<void()> onAnimationComplete);
    void UpdateCounterLabel(KVNDateTime month, int progressModifier);
    void UpdateCrownCountLabel(int currentCrowns, int maxCrowns);
    void UpdateTrophyIcons(KVNDateTime month, bool isAnimated);
    void UpdateTrophyIconForMonth(VYKTrophyMeterTrophy& trophy, KVNDateTime month, bool isAnimated);
    /// Bronze, silver, gold.
    void ForEachTrophyIcon(const std::function<void(VYKTrophyMeterTrophy&)>& action);

    Image& crownIcon() const;
    /// The front of the bar's fill, in the world.
    Vector3 GetParticleEffectTargetPosition() const;

    /// For a tap on the meter or on its button.
    void SetInteractionCallback(const std::function<void()>& callback);
    /// The button has a badge from the first trophy on until the player has been to the trophy room.
    void UpdateButtonBadge();
    void UnloadResources();

private:
    float ShareOfMonth(KVNDateTime month, int progressModifier) const;

    Ref<Label> crownCountLabel;
    Ref<Slider> progressBar;
    Ref<Image> _crownIcon;
    Ref<VYKTrophyMeterTrophy> bronzeTrophyMeterTrophy, silverTrophyMeterTrophy, goldTrophyMeterTrophy;
    // A meter that is only looked at may lack them.
    Ref<ClickTrigger> clickableArea;
    Ref<KVNSkribButton> trophyRoomButton;

    const VYKDailyChallengeArchives* dailyChallengeArchives = nullptr;
    Ref<KVNBadge> buttonBadge;
};
