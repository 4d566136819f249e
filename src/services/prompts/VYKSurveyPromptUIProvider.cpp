/*
 * Shows the survey invitation and turns each way out of the box into an event of its own, followed
 * by the caller's answer. The address is not used, since opening it is the caller's task.
 */
#include "services/prompts/VYKSurveyPromptUIProvider.h"

#include "content/LocKey.h"
#include "content/texts/LocStringExtentions.h"
#include "presentation/screens/KVNMessageBoxConfig.h"
#include "presentation/screens/KVNUIManager.h"

void VYKSurveyPromptUIProvider::ShowSurveyPrompt(const std::string&, std::function<void(bool)> answer)
{
    // Runs only during this call, so capturing by reference is enough here. The handler it returns
    // runs later and therefore holds its own copy of the answer callback.
    const auto answering = [&](bool surveyTaken)
    {
        return WhileAlive(this,
            [this, answer, surveyTaken]
            {
                (surveyTaken ? onSurveyViewed : onSurveyDismissed).Trigger();
                answer(surveyTaken);
            });
    };
    KVNUIManager::instance()->ShowMessageBox({.headerText = LocKey::VYK_SURVEY_PROMPT_TITLE,
        .bodyText = LocKey::VYK_SURVEY_PROMPT_TEXT,
        .iconResourceName = "img_messagebox_icon_survey",
        .button1Text = LocKey::VYK_NO_THANKS,
        .button1Color = KVNMessageBoxConfig::GREY,
        .button1Action = answering(/*surveyTaken*/ false),
        .button2Text = LocKey::VYK_TAKE_SURVEY,
        .button2Color = KVNMessageBoxConfig::GREEN,
        .button2Action = answering(/*surveyTaken*/ true),
        .cancelAction = answering(/*surveyTaken*/ false)});
    onSurveyPromptShown.Trigger();
}
