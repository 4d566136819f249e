#pragma once

#include <string_view>

#include "daily/archives/VYKDailyChallengeTrophyType.h"
#include "daily/art/VYKCrownImageBank.h"
#include "standard/victory/VYKVictoryAnimation.h"

class CanvasGroup;
class Image;
class KVNHotSwapImage;
class SparkleTrail;
class VYKDailyChallengesEndGameCalendarController;
class VYKTrophyViewProxy;

/// The banner on which a new crown or trophy is shown, with the calendar that the crown flies into. The steps in this
/// folder move it; between them it is hidden.
class VYKDailyChallengeVictoryAnimation : public VYKVictoryAnimation
{
public:
    static void DeclareFields(FieldList& fields);

    void Init(const KVNLayout& currentLayout, const KVNLayout& supportedLayouts) override;
    void HandleLayoutChanged(const KVNLayout& currentLayout) override;

    /// The icon goes back to the middle and shrinks to nothing.
    void ResetScaler();
    // Which icon it is. Both begin with `ResetScaler`.
    void SetCrownView(CrownImages crown);
    void SetTrophyView(int month, VYKDailyChallengeTrophyType trophy);
    /// Lets go of the trophy's pictures.
    void UnloadResources();

    /// By its file's name. Throws when the banner has no such clip.
    const AnimationClipPtr& GetClip(std::string_view name) const;

    /// The crown or the trophy.
    Ref<SceneObject> iconRoot;
    Ref<KVNHotSwapImage> iconView;
    Ref<SparkleTrail> iconParticles;
    /// The faint crown that runs along the meter.
    Ref<CanvasGroup> ghostCrownCanvasGroup;
    Ref<Image> ghostCrown;
    Ref<VYKDailyChallengesEndGameCalendarController> calendarController;

private:
    /// The icon view's own when it is missing.
    std::shared_ptr<const VYKCrownImageBank> crownImageBank;
    // The month's own trophy, and a flat one for all months. Each may be missing.
    Ref<VYKTrophyViewProxy> trophyView;
    Ref<Image> trophyImage;
    /// For both players.
    std::vector<AnimationClipPtr> clips;
};
