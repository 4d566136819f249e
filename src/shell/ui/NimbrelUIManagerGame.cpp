// NimbrelUIManager's chapter on the screens that the game asks for.

#include "engine/basics/Guard.h"
#include "game/win/NimbrelVictoryAnimationSequence.h"
#include "shell/app/NimbrelAppManager.h"
#include "shell/ui/NimbrelUIManager.h"
#include "standard/victory/VYKVictoryAnimation.h"

// Serves the screens and services that the game asks for. Requests for prompts, rating, surveys
// and reminders are passed on to NimbrelAppManager, while how to play and the win banner are put
// together here from the manager's own UI.
void NimbrelUIManager::ShowHowToPlay(Callback onClosed)
{
    const auto show = [&]
    { ShowTutorialPopup(/*startPage*/ 0, /*keepOpenUntilEnd*/ false, [onClosed](int /*page*/) { onClosed(); }); };
    // If the tutorial can't be shown, nobody will ever close it. onClosed then runs here, so that
    // a caller waiting for it goes on.
    if (!Guarded("How to play", show))
        onClosed();
}

bool NimbrelUIManager::AttemptToShowNewFeaturesPrompt(Callback onClosed)
{
    return NimbrelAppManager::gameInstance()->AttemptToShowNewFeaturesPrompt(std::move(onClosed));
}

KVNAppRater* NimbrelUIManager::appRater()
{
    return NimbrelAppManager::gameInstance()->appRater();
}

KVNSurveyPrompter* NimbrelUIManager::surveyPrompter()
{
    return NimbrelAppManager::gameInstance()->surveyPrompter();
}

void NimbrelUIManager::RefreshComeBackNotifications()
{
    // The provider may be absent, in which case there is nothing to refresh.
    if (const auto& reminders = NimbrelAppManager::gameInstance()->adParamAndroidComeBackNotificationProvider)
        reminders->RefreshComeBackNotifications();
}

std::shared_ptr<KVNISequence> NimbrelUIManager::CreateNimbrelVictorySequence(
    Phrase headerText, Phrase subheaderText, bool gotNewRecord)
{
    VYKVictoryAnimation& banner = GetOrInstantiate(youWinAnimUI, lazyLoadingDefinitions().youWinVictoryAnim);
    // The banner is kept in youWinAnimUI from win to win, so it is switched off here before the
    // new sequence takes it over.
    banner.object().SetActive(false);
    return std::make_shared<NimbrelVictoryAnimationSequence>(
        VYKVictoryAnimationSequence::Banner{banner, std::move(headerText), std::move(subheaderText), gotNewRecord});
}
