#pragma once

#include "progression/avatars/VYKAvatarDefinition.h"
#include "standard/customization/VYKCustomizationCategory.h"
#include "standard/customization/VYKCustomizePreviewElements.h"
#include "standard/victory/VYKWinningAnimationSelector.h"

class Image;
class RawImage;

/// Opens the screens with which players of other games make themselves at home: "scenes/progression.xml". What they
/// choose is seen on the page.
class ProgressionPage : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    /// With every bonus that there is, a new level, and the question that the player's first title asks.
    void WinAGame();
    void ShowTitles();
    void ShowAvatars();
    void ShowBackgrounds();
    void ShowLog();
    void CheerAWin();

    void DoEnable() override { ShowHome(); }
    void DoFrame(float deltaTime) override;

private:
    VYKCustomizationCategoryPtr MakeCategory(LocKey name, std::vector<VYKCustomizationCategory::Option> options);
    void ShowPreview(const VYKCustomizationChoice& choice);
    void ShowHome();

    std::vector<VYKAvatarDefinition> avatars;
    std::vector<std::shared_ptr<VYKResourcesBackgroundOption>> backgrounds, cats;
    std::shared_ptr<VYKWinningAnimationsListSO> winningAnimations;
    TemplatePath backgroundPicker, backgroundPreview, backgroundItem;
    Ref<Image> avatarImage;
    Ref<RawImage> backgroundImage;
};

/// Shows a background in its full size.
class GalleryBackgroundPreview : public VYKCustomizePreviewElements
{
public:
    static void DeclareFields(FieldList& fields);

    void HandleLayoutChanged(const KVNLayout&) override { Show(); }
    void CleanupResources() override;

protected:
    void LoadPreviewForChoices(const std::vector<VYKCustomizationChoice>& choices) override;

private:
    void Show();

    Ref<RawImage> image;
    VYKCustomizationCategory::Option background;
};
