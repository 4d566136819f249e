#pragma once

#include <functional>
#include <string>

/// Invites the player to a survey.
class KVNISurveyPromptUIProvider
{
public:
    virtual ~KVNISurveyPromptUIProvider() = default;

    /// Calls back once. Opening the survey is left to the caller.
    virtual void ShowSurveyPrompt(const std::string& surveyURL, std::function<void(bool surveyTaken)> answer) = 0;
};
