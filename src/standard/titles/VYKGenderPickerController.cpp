/*
 * Lets the player choose between the female and the male form of the titles. Each button of a
 * variant calls genderPicked, which leads to the controller's HandleGenderPicked; that reports the
 * choice and dismisses the popup. The controller sets genderPicked and runs a variant's Init
 * before it puts in the names of an actual title, because Init writes the default texts.
 */
#include "standard/titles/VYKGenderPickerController.h"

#include "content/LocKey.h"
#include "content/texts/LocStringExtentions.h"
#include "core/flow/KVNLogger.h"
#include "presentation/controls/KVNButton.h"
#include "progression/levels/VYKProgressionManager.h"

REGISTER_COMPONENT(VYKGenderPickerElements);
REGISTER_COMPONENT(VYKGenderPickerController);

void VYKGenderPickerElements::DeclareFields(FieldList& fields)
{
    using Self = VYKGenderPickerElements;
    KVNMultiLayoutElementBase::DeclareFields(fields);
    fields.Add("buttonFemale", &Self::buttonFemale);
    fields.Add("buttonImageFemale", &Self::buttonImageFemale);
    fields.Add("buttonMale", &Self::buttonMale);
    fields.Add("buttonImageMale", &Self::buttonImageMale);
    fields.Add("defaultLocKeyFemale", &Self::defaultLocKeyFemale);
    fields.Add("defaultLocKeyMale", &Self::defaultLocKeyMale);
}

void VYKGenderPickerElements::Init()
{
    const auto offer = [this](const Ref<KVNSkribButton>& button, const char* name, KVNGender gender)
    {
        // The click reads genderPicked only when it happens, so the function has to be set by
        // then; calling an empty one throws.
        if (button)
            button->SetClickAction([this, gender] { genderPicked(gender); });
        else
            KVNLogger::LogErrorFormat("[VYKGenderPickerElements]: Reference to {0} Is Missing!", name);
    };
    offer(buttonFemale, "buttonFemale", KVNGender::Female);
    offer(buttonMale, "buttonMale", KVNGender::Male);
    offer(buttonImageFemale, "buttonImageFemale", KVNGender::Female);
    offer(buttonImageMale, "buttonImageMale", KVNGender::Male);
    SetButtonFemaleText(defaultLocKeyFemale);
    SetButtonMaleText(defaultLocKeyMale);
}

void VYKGenderPickerElements::SetButtonText(const Ref<KVNSkribButton>& button, const Phrase& text)
{
    // A missing button is passed over silently here, as Init has already logged it.
    if (button && button->label)
        button->label->SetText(text);
}

void VYKGenderPickerController::Init(const KVNLayout& currentLayout, const KVNLayout& supportedLayouts)
{
    KVNMultiLayoutPopup::Init(currentLayout, supportedLayouts);
    const Ref<VYKProgressionManager> progression = VYKProgressionManager::instance();
    // The manager is used only once it is initialized. Without it, without a title for the level,
    // or with one of the two forms invalid, both buttons keep their default texts.
    const VYKTitleData* newest = VYKProgressionManager::IsInitialized()
                                     ? progression->GetNewestTitleForLevel(progression->playerLevel())
                                     : nullptr;
    ForEachLayout(
        [&](VYKGenderPickerElements& elements)
        {
            elements.genderPicked = [this](KVNGender gender) { HandleGenderPicked(gender); };
            elements.Init();
            // A title with one form only leaves nothing to tell apart.
            if (!newest || newest->femaleTitleId == LocKey::INVALID_KEY || newest->maleTitleId == LocKey::INVALID_KEY)
                return;
            elements.SetButtonFemaleText(newest->femaleTitleId);
            elements.SetButtonMaleText(newest->maleTitleId);
        });
}

void VYKGenderPickerController::HandleGenderPicked(KVNGender pickedGender)
{
    // The callback is taken out before it is called, so a second pick reports nothing, and the
    // callback may set a new one while it runs. The popup is dismissed even if none was set.
    if (const auto callback = std::exchange(genderPickedCallback, nullptr))
        callback(pickedGender);
    KVNUIManager::instance()->DismissView(*this);
}
