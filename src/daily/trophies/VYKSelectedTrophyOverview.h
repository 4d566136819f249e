#pragma once

#include "core/time/KVNDateTime.h"
#include "core/time/KVNMonth.h"
#include "daily/archives/VYKDailyChallengeTrophyType.h"
#include "engine/scene/ComponentClass.h"

class AnimationPlayer;
class Image;
class KVNTweenerBase;
class Label;
class VYKThemedDailyChallengeUI;
class VYKTrophyViewProxy;

/// The selected month of the trophy room at large: its trophy, its crowns, and what the next trophy still needs.
class VYKSelectedTrophyOverview : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    void SetSelectedMonth(int year, KVNMonth month);

private:
    void ShowTrophy(KVNMonth month, VYKDailyChallengeTrophyType trophy);
    void ShowWhatIsNext(KVNDateTime firstDay, VYKDailyChallengeTrophyType trophy, int crowns);
    void PlayEntrance();

    Ref<SceneObject> trophyAnimVisibility, trophyEmptyView;
    Ref<Label> monthYearText, solvedText, numberUntilNextText;
    // These may be missing.
    Ref<VYKTrophyViewProxy> trophyMonthView;
    Ref<Image> trophyMonthImage;
    Ref<VYKThemedDailyChallengeUI> themedElements;
    /// Plays its clip whenever a month is selected on the open screen.
    Ref<AnimationPlayer> entrance;

    std::shared_ptr<KVNTweenerBase> entranceTweener;
};
