/*
 * Starts and ends the game's part of the interface manager. The first update builds the two
 * promotion trays, asks for support replies and begins listening for a change of hands;
 * destruction ends the listening.
 */
#include "shell/ui/NimbrelUIManager.h"

#include "content/NimbrelUserSettings.h"
#include "engine/data/Fields.h"
#include "engine/text/Label.h"

REGISTER_COMPONENT(NimbrelUIManager);

void NimbrelUIManager::DeclareFields(FieldList& fields)
{
    VYKStandardUIManager::DeclareFields(fields);
    fields.Add("lazyLoadingDefinitions", &NimbrelUIManager::_lazyLoadingDefinitions);
    fields.Add("toolbarIcons", &NimbrelUIManager::toolbarIcons);
    fields.Add("dailyChallengeHeaderSprite", &NimbrelUIManager::dailyChallengeHeaderSprite);
    fields.Add("debugFPSLabel", &NimbrelUIManager::debugFPSLabel);
}

Ref<NimbrelUIManager> NimbrelUIManager::gameInstance()
{
    // Null when there is no manager or it is of another type.
    return dynamic_cast<NimbrelUIManager*>(instance().get());
}

void NimbrelUIManager::DoFirstUpdate()
{
    // The standard start comes first, so the steps below build on it.
    VYKStandardUIManager::DoFirstUpdate();
    if (debugFPSLabel)
        debugFPSLabel->object().SetActive(false);
    // The game can be played without them.
    Guarded("The More Games tray", [this] { CreateCrossPromoTray(); });
    // Guarded apart from the first tray, so that trouble with one does not cost the other.
    Guarded("The tray under the results", [this] { CreateResultsScreenCrossPromoTray(); });
    AskForSupportReplies();
    NimbrelUserSettings::instance().onHandednessChanged.Subscribe(this, &NimbrelUIManager::HandleHandednessChanged);
}

void NimbrelUIManager::DoDestroy()
{
    // Names the same object and method as the subscription in DoFirstUpdate, which this has to
    // match.
    NimbrelUserSettings::instance().onHandednessChanged.Unsubscribe(this, &NimbrelUIManager::HandleHandednessChanged);
}
