#pragma once

#include <functional>
#include <map>
#include <string>

#include "core/save/KVNISaveable.h"
#include "engine/scene/Ref.h"

/// Asks the player to accept terms that the maker has changed. New players accept those of the day on which they came.
class VYKTermsOfServiceUpdatePrompt : public KVNISaveable, public Referable
{
public:
    void OnFreshInstall();
    void OnAdParamsReady();
    /// Answers whether it was due.
    bool AttemptToShow();
    bool ShouldShow();
    void Show();
    static std::string GetMainText();
    /// What a tap on a link in the text does, by the link's id.
    static std::map<std::string, std::function<void()>> GetTextLinkActions();
    static void OnTermsOfServiceClicked();
    static void OnPrivacyPolicyClicked();

    void SaveMyData(KVNIStorageWriter& writer) override;
    void LoadMyData(KVNIStorageReader& reader) override;

private:
    void Accept(std::string version);

    /// What the player has accepted.
    std::string currentUpdatePromptVersion;
};
