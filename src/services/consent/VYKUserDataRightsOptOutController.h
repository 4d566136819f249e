#pragma once

#include "services/consent/VYKUserDataRightsScreen.h"

class Button;

class VYKUserDataRightsOptOutElements : public KVNMultiLayoutElementBase
{
public:
    static void DeclareFields(FieldList& fields);

    void Init(std::function<void()> onOptOutChange, bool isOptedOut);
    void HandleOptOutStatus(bool isOptedOut);
    void OnOptOutClicked();
    void OnDoneButtonClicked() { Dismiss(); }
    void Dismiss();

private:
    Ref<Button> optOutButton, doneButton;
    /// Shown while the player is opted out.
    Ref<SceneObject> optOutButtonFill;
    std::function<void()> onOptOutStatusButtonClicked;
};

/// The California opt-out. The choice takes effect when the player leaves.
class VYKUserDataRightsOptOutController : public VYKUserDataRightsScreen<VYKUserDataRightsOptOutElements>
{
public:
    void OnOptOutStatusChanged();
    void Dismiss();

    void ViewWillBeShown() override;

private:
    void ApplyChoice();

    bool initiallyOptedOut = false, currentlyOptedOut = false;
};
