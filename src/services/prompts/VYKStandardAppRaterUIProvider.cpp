/*
 * Builds a message box whose ways out, two buttons and cancelling, each become the pair of flags
 * that the caller's callback receives.
 */
#include "services/prompts/VYKStandardAppRaterUIProvider.h"

#include "content/LocKey.h"
#include "content/texts/LocStringExtentions.h"
#include "core/app/KVNAppManager.h"
#include "standard/boxes/VYKMessageBoxController.h"
#include "standard/ui/VYKStandardUIManager.h"

void VYKStandardAppRaterUIProvider::ShowInGameAppRaterPrompt(OnPromptDismissed onPromptDismissed)
{
    VYKStandardUIManager& ui = *VYKStandardUIManager::vykInstance();
    VYKMessageBoxController& box = ui.CreateMessageBox();
    // Serves both the first button and cancelling. The check box is read when the player leaves,
    // not when the box is built, so "don't show again" counts in both cases.
    const auto later = [onPromptDismissed, box = Ref(box)] { onPromptDismissed(/*wasRated*/ false, box->IsChecked()); };
    // Ignores the check box: rating reports false for dontShowAgain even if it was ticked.
    const auto rate = [onPromptDismissed] { onPromptDismissed(/*wasRated*/ true, /*dontShowAgain*/ false); };
    ui.ShowView(box.SetTitle(LocKey::VYK_RATE_PROMPT_TITLE)
                    .SetMainText(Localized(LocKey::VYK_RATE_PROMPT_MESSAGE, VYKStandardUIManager::AppTitle()))
                    .SetImage("img_messagebox_thumbs_up")
                    .SetCheckBox(LocKey::VYK_RATE_PROMPT_DONT_SHOW_AGAIN, /*isChecked*/ false)
                    .SetButton1(LocKey::VYK_LATER, later, ButtonColor::Blue)
                    .SetCancelAction(later)
                    .SetButton2(LocKey::VYK_RATE_PROMPT_YES_BUTTON, rate, ButtonColor::Green));
}
