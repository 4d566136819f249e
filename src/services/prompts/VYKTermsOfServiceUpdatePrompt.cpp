/*
 * Asks players to accept changed terms when the remote configuration names a version other than
 * the one stored for them. Fresh installs take over the current version without being asked,
 * through OnFreshInstall and OnAdParamsReady. AttemptToShow compares the versions, Show builds the
 * box, and Accept stores and saves the version that was shown. Two reserved values share the field
 * with real versions: one marks an install that had no parameters yet, the other stands for no
 * version named remotely.
 */
#include "services/prompts/VYKTermsOfServiceUpdatePrompt.h"

#include "ads/KVNAdManager.h"
#include "content/LocKey.h"
#include "content/texts/LocStringExtentions.h"
#include "core/app/KVNAppManager.h"
#include "core/privacy/KVNLegalPages.h"
#include "core/save/KVNIStorageReader.h"
#include "core/save/KVNIStorageWriter.h"
#include "standard/boxes/VYKMessageBoxController.h"
#include "standard/ui/VYKStandardUIManager.h"

namespace
{
constexpr const char* AD_PARAMS_TOS_UPDATE_PROMPT_VERSION_KEY = "TermsOfServiceUpdatePromptVersion";
constexpr const char* AD_PARAMS_TOS_UPDATE_PROMPT_MAIN_TEXT = "TermsOfServiceUpdatePromptMainText";
constexpr const char* CURRENT_UPDATE_PROMPT_VERSION = "CurrentUpdatePromptVersion";
constexpr const char* DEFAULT_UPDATE_PROMPT_VERSION = "CCPA_2020";
constexpr const char* FRESH_INSTALL_UPDATE_PROMPT_VERSION = "FreshInstall";
constexpr const char *TEXT_LINK_TOS = "TOS", *TEXT_LINK_PP = "PP";
// In English everywhere, as the terms themselves are.
constexpr const char* DEFAULT_UPDATE_PROMPT_MAIN_TEXT =
    "We've updated our {1} and {2} for {0}! Please review and \"Accept\" to continue";

KVNAppManager& App()
{
    return *KVNAppManager::instance();
}

std::string RemoteVersion(const char* defaultVersion)
{
    // The default comes back when the parameter is absent, so callers can recognize that case by
    // comparing with the default they passed.
    return KVNAdManager::RemoteParameters().GetAdParamString(AD_PARAMS_TOS_UPDATE_PROMPT_VERSION_KEY, defaultVersion);
}

std::string Link(const char* id, const char* text)
{
    return FormatText("<link=\"{0}\"><color=blue><u>{1}</u></color></link>", id, text);
}
}  // namespace

void VYKTermsOfServiceUpdatePrompt::OnFreshInstall()
{
    // If the parameters are not there yet, this stores the fresh install marker, which
    // OnAdParamsReady or ShouldShow replaces later.
    currentUpdatePromptVersion = RemoteVersion(FRESH_INSTALL_UPDATE_PROMPT_VERSION);
}

void VYKTermsOfServiceUpdatePrompt::OnAdParamsReady()
{
    // Limited to the first session: doing this for other players would mark new terms as accepted
    // without asking them.
    if (App().sessionInfo().isFreshInstall)
        currentUpdatePromptVersion = RemoteVersion(DEFAULT_UPDATE_PROMPT_VERSION);
}

bool VYKTermsOfServiceUpdatePrompt::AttemptToShow()
{
    const bool isDue = ShouldShow();
    if (isDue)
        Show();
    return isDue;
}

bool VYKTermsOfServiceUpdatePrompt::ShouldShow()
{
    const std::string latest = RemoteVersion(DEFAULT_UPDATE_PROMPT_VERSION);
    // The parameters never came on the first day.
    if (currentUpdatePromptVersion == FRESH_INSTALL_UPDATE_PROMPT_VERSION)
        currentUpdatePromptVersion = latest;
    // Any difference counts, not just a newer version: with "A" stored, a remote "B" is due. With
    // no remote version, latest is the default and nothing is shown, whatever is stored.
    return latest != currentUpdatePromptVersion && latest != DEFAULT_UPDATE_PROMPT_VERSION;
}

void VYKTermsOfServiceUpdatePrompt::Show()
{
    VYKStandardUIManager& ui = *VYKStandardUIManager::vykInstance();
    // The version is fixed when the box is built, so accepting records the one that was offered,
    // even if the parameters change while it is open.
    const auto accept =
        WhileAlive(this, [this, latest = RemoteVersion(DEFAULT_UPDATE_PROMPT_VERSION)] { Accept(latest); });
    VYKMessageBoxController& box = ui.CreateMessageBox()
                                       .SetMainText(GetMainText())
                                       .SetImage("img_messagebox_happy_king")
                                       .SetCancelable(false)
                                       .SetButton1(LocKey::VYK_ACCEPT, accept, ButtonColor::Blue);
    // Together with SetCancelable(false) this leaves accepting as the one answer, while the links
    // in the text stay usable for reading first.
    box.SetButton2Active(false);
    box.EnableTouchOnTextLinks(GetTextLinkActions());
    ui.ShowView(box);
}

std::string VYKTermsOfServiceUpdatePrompt::GetMainText()
{
    // A remote text has to use the same places: {0} for the title, {1} for the terms and {2} for
    // the privacy policy.
    return FormatText(KVNAdManager::RemoteParameters().GetAdParamString(
                          AD_PARAMS_TOS_UPDATE_PROMPT_MAIN_TEXT, DEFAULT_UPDATE_PROMPT_MAIN_TEXT),
        App().GetAppTitle(), Link(TEXT_LINK_TOS, "Terms of Service"), Link(TEXT_LINK_PP, "Privacy Policy"));
}

std::map<std::string, std::function<void()>> VYKTermsOfServiceUpdatePrompt::GetTextLinkActions()
{
    // The keys have to equal the IDs that GetMainText puts into its links, since they connect a
    // touched link with its action.
    return {{TEXT_LINK_TOS, OnTermsOfServiceClicked}, {TEXT_LINK_PP, OnPrivacyPolicyClicked}};
}

void VYKTermsOfServiceUpdatePrompt::OnTermsOfServiceClicked()
{
    KVNLegalPages::ShowTermsOfService();
}

void VYKTermsOfServiceUpdatePrompt::OnPrivacyPolicyClicked()
{
    KVNLegalPages::ShowPrivacyPolicy();
}

void VYKTermsOfServiceUpdatePrompt::Accept(std::string version)
{
    currentUpdatePromptVersion = std::move(version);
    // Saved at once, so that the question doesn't return if the game is closed before its next
    // save.
    App().SaveApplicationState();
}

void VYKTermsOfServiceUpdatePrompt::SaveMyData(KVNIStorageWriter& writer)
{
    writer.SetString(CURRENT_UPDATE_PROMPT_VERSION, currentUpdatePromptVersion);
}

void VYKTermsOfServiceUpdatePrompt::LoadMyData(KVNIStorageReader& reader)
{
    // A save without this entry counts as the default version, so the player is asked as soon as a
    // remote version is named.
    currentUpdatePromptVersion = reader.GetString(CURRENT_UPDATE_PROMPT_VERSION, DEFAULT_UPDATE_PROMPT_VERSION);
}
