#pragma once

#include "core/flow/KVNEvent.h"
#include "services/prompts/KVNISurveyPromptUIProvider.h"

/// The invitation as a message box. The back key declines.
class VYKSurveyPromptUIProvider : public KVNISurveyPromptUIProvider, public Referable
{
public:
    KVNEvent<> onSurveyPromptShown, onSurveyDismissed, onSurveyViewed;

    void ShowSurveyPrompt(const std::string& surveyURL, std::function<void(bool surveyTaken)> answer) override;
};
