#pragma once

#include "presentation/controls/KVNButton.h"
#include "progression/skins/NimbrelSkinImage.h"

/// The tab of one family of skins.
class NimbrelSkinTypeButton : public KVNSkribButton
{
public:
    static void DeclareFields(FieldList& fields);

    void SetCheckMarkVisible(bool isSelected) { checkMark->SetActive(isSelected); }

private:
    Ref<SceneObject> checkMark;
};

/// A card with a skin's picture on it.
class NimbrelCatSkinButton : public KVNButton
{
public:
    static void DeclareFields(FieldList& fields);

    Ref<NimbrelSkinImage> skinImage;
};

/// A card that the player can pick, unless it is locked.
class NimbrelCatSkinOptionButton : public NimbrelCatSkinButton
{
public:
    static void DeclareFields(FieldList& fields);

    void SetCheckMarkVisibility(bool isVisible) { checkMark->SetActive(isVisible); }
    void SetLockedVisibility(bool isLocked);

private:
    Ref<SceneObject> checkMark, lockedParent;
};
