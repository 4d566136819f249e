#pragma once

#include "core/flow/KVNEvent.h"
#include "core/save/KVNISaveable.h"
#include "services/prompts/KVNISurveyDataProvider.h"
#include "services/prompts/KVNISurveyPromptUIProvider.h"

/// Invites the players whom a survey is meant for, a few times at most, and opens it for those who accept. Another
/// address or version is another survey.
class KVNSurveyPrompter : public KVNISaveable, public Referable
{
public:
    /// Throws `std::invalid_argument` when one is missing.
    KVNSurveyPrompter(
        std::shared_ptr<KVNISurveyDataProvider> dataProvider, std::shared_ptr<KVNISurveyPromptUIProvider> uiProvider);

    std::shared_ptr<KVNISurveyDataProvider> dataProvider;
    std::shared_ptr<KVNISurveyPromptUIProvider> uiProvider;
    KVNEvent<> onShowingCallback, onDismissedCallback, onSurveyTakenCallback, onSurveyNotTakenCallback;

    /// Answers whether it was shown; only then does the callback run, after the player's answer.
    bool AttemptToShowSurveyPrompt(std::function<void()> onDismissed = {});
    /// Also starts counting anew when the survey has changed.
    bool CanShowSurvey(const std::string& surveyUrl);
    void OnInAppPromptDismissed(const std::string& surveyUrl, bool surveyTaken);

    void DebugForceShowSurveyPrompt();
    void DebugMarkSurveyAsTaken() { currSurveyTaken = true; }

    void SaveMyData(KVNIStorageWriter& writer) override;
    void LoadMyData(KVNIStorageReader& reader) override;

private:
    void ShowInvitation(const std::string& surveyUrl, std::function<void()> onDismissed);
    void ResetIfSurveyChanged(const std::string& surveyUrl);
    bool HasWaitedLongEnough() const;
    bool IsInRequiredABTest() const;

    /// The survey that the counters belong to.
    std::string lastSurveyUrl;
    int lastSurveyVersion = 0;
    KVNDateTime lastSurveyPromptTime;
    int currSurveyTimesPrompted = 0;
    bool currSurveyTaken = false;
};
