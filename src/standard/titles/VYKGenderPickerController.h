#pragma once

#include "content/LocKey.h"
#include "engine/text/Phrase.h"
#include "presentation/layouts/KVNMultiLayoutPopup.h"
#include "progression/levels/KVNGender.h"

class KVNSkribButton;

/// One variant of the picker: for each form a button with a text and one with a picture.
class VYKGenderPickerElements : public KVNMultiLayoutElementBase
{
public:
    static void DeclareFields(FieldList& fields);

    /// A missing button is logged, and the others work.
    void Init();
    void SetButtonFemaleText(const Phrase& text) { SetButtonText(buttonFemale, text); }
    void SetButtonMaleText(const Phrase& text) { SetButtonText(buttonMale, text); }

    std::function<void(KVNGender)> genderPicked;

private:
    static void SetButtonText(const Ref<KVNSkribButton>& button, const Phrase& text);

    Ref<KVNSkribButton> buttonFemale, buttonImageFemale, buttonMale, buttonImageMale;
    LocKey defaultLocKeyFemale = LocKey::VYK_PROGRESSION_FEMALE, defaultLocKeyMale = LocKey::VYK_PROGRESSION_MALE;
};

/// Asks in which of their two forms the player wants the titles. The player has to pick; then it leaves and destroys
/// itself.
class VYKGenderPickerController : public KVNMultiLayoutPopup<VYKGenderPickerElements>, public KVNIPopup
{
public:
    /// Called before it leaves.
    void SetGenderPickedCallback(std::function<void(KVNGender)> callback)
    {
        genderPickedCallback = std::move(callback);
    }
    void HandleGenderPicked(KVNGender pickedGender);

    void Init(const KVNLayout& currentLayout, const KVNLayout& supportedLayouts) override;
    void Close() override {}
    bool clickingDimmerDismissesView() const override { return false; }
    void ViewWasDismissed() override { object().Destroy(); }

private:
    std::function<void(KVNGender)> genderPickedCallback;
};
