// NimbrelUIManager's chapter on the daily challenges.

#include "content/texts/KVNLocalization.h"
#include "content/texts/LocStringExtentions.h"
#include "game/daily/NimbrelDailyChallengeToastConfig.h"
#include "puzzle/NimbrelGameModel.h"
#include "shell/ui/NimbrelUIManager.h"
#include "standard/boxes/VYKMessageBoxController.h"
#include "standard/toasts/VYKToastSystem.h"

std::shared_ptr<KVNISequence> NimbrelUIManager::CreateDailyChallengeCrownVictorySequence(KVNDateTime)
{
    return nullptr;
}

std::shared_ptr<KVNISequence> NimbrelUIManager::CreateDailyChallengeTrophyVictorySequence(KVNDateTime)
{
    return nullptr;
}

void NimbrelUIManager::ShowDailyChallengeNetworkNotAvailableMessageBox(Callback onNoDeal, Callback onDealRandom)
{
    ShowView(CreateMessageBox()
                 .SetTitle({})
                 .SetMainText(LocKey::VYK_ERROR_DC_DEAL_NO_NET)
                 .SetImage("img_messagebox_warning")
                 .SetButton1(LocKey::VYK_NO, onNoDeal, ButtonColor::Blue)
                 .SetButton2(LocKey::VYK_YES, std::move(onDealRandom), ButtonColor::Blue)
                 .SetCancelAction(onNoDeal));
}

void NimbrelUIManager::ShowDailyChallengeToast(const NimbrelGameModel* model, bool isResuming)
{
    constexpr float TOAST_SECONDS = 3;
    if (!model || model->gameDate() == KVNDateTime())
        return;
    const Phrase date([day = model->gameDate()] { return KVNLocalization::FormatDateToMoreFriendlyDisplay(day); });
    const LocKey text = isResuming ? LocKey::VYK_DAILY_CHALLENGE_RESUME_TOAST : LocKey::VYK_DAILY_CHALLENGE_TOAST;
    GetToastSystem().EnqueueToast(
        std::make_unique<NimbrelDailyChallengeToastConfig>(Localized(text, date), nullptr, TOAST_SECONDS));
}
