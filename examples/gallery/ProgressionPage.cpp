/*
 * Opens the standard screens for avatars, titles, backgrounds and the log, and plays the
 * animations of a win. What is chosen goes into one Home that the engine keeps, and ShowHome
 * copies it from there to the page, both after a choice and whenever the page is enabled.
 * Animations wait in Home's queue, which the page's frames move on. A background passes from the
 * picker to a preview, and is stored when its category's callback runs.
 */
#include "gallery/ProgressionPage.h"

#include "content/LocKey.h"
#include "core/flow/KVNLogger.h"
#include "core/flow/KVNSequenceQueue.h"
#include "engine/Engine.h"
#include "engine/interface/RawImage.h"
#include "progression/avatars/VYKAvatarSelectorController.h"
#include "progression/bar/VYKProgressionController.h"
#include "progression/levels/VYKProgressionManager.h"
#include "standard/customization/VYKCustomizePickerController.h"
#include "standard/customization/VYKCustomizePreviewController.h"
#include "standard/log/VYKLogViewController.h"
#include "standard/ui/VYKStandardUIManager.h"
#include "standard/victory/VYKLevelUpAnimationSequence.h"
#include "standard/victory/VYKWinningSequenceBase.h"

REGISTER_COMPONENT(ProgressionPage);
REGISTER_COMPONENT(GalleryBackgroundPreview);

namespace
{
/// What the player has chosen and is being shown, however the device is held.
struct Home
{
    std::size_t avatarIndex = 0;
    VYKCustomizationCategory::Option background;
    KVNSequenceQueue steps;
};

// Callers ask for it anew each time instead of keeping it in the page, so a page that is built
// again finds the same choices and the same queue.
Home& MyHome()
{
    return Engine::instance().Service<Home>();
}

/// As much of it as the place has room for.
void ShowBackground(RawImage& image, const VYKBackgroundOption& option)
{
    const Vector2 size = image.rect().size();
    const KVNAssetPtr<Texture> picture = option.LoadBackground();
    // An option without a picture empties the image, which would otherwise go on showing the one
    // before.
    image.SetTexture(picture ? picture->asset() : nullptr);
    // The part that is shown depends on the size of the place, so this has to run again when the
    // layout changes.
    image.uvRect = option.GetUVRectForBackground(size.x, size.y);
}
}  // namespace

void ProgressionPage::DeclareFields(FieldList& fields)
{
    using Self = ProgressionPage;
    fields.Add("avatars", &Self::avatars);
    fields.Add("backgrounds", &Self::backgrounds);
    fields.Add("cats", &Self::cats);
    fields.Add("winningAnimations", &Self::winningAnimations);
    fields.Need("backgroundPicker", &Self::backgroundPicker);
    fields.Need("backgroundPreview", &Self::backgroundPreview);
    fields.Need("backgroundItem", &Self::backgroundItem);
    fields.Need("avatarImage", &Self::avatarImage);
    fields.Need("backgroundImage", &Self::backgroundImage);
    fields.AddOperation("WinAGame", &Self::WinAGame);
    fields.AddOperation("ShowTitles", &Self::ShowTitles);
    fields.AddOperation("ShowAvatars", &Self::ShowAvatars);
    fields.AddOperation("ShowBackgrounds", &Self::ShowBackgrounds);
    fields.AddOperation("ShowLog", &Self::ShowLog);
    fields.AddOperation("CheerAWin", &Self::CheerAWin);
}

void ProgressionPage::WinAGame()
{
    KVNSequenceQueue& steps = MyHome().steps;
    // Has to come before the experience is granted: a tap during the animations then changes
    // nothing, and no grant is left without its animation.
    if (steps.IsSequencePlaying())
        return;
    const VYKGameWonExpResult result = VYKProgressionManager::instance()->AddExpForGameWon(/*perfectGame*/ true);
    const VYKProgressionDelta& grant = result.grant;
    // If the grant brings a new level, the bar stays up at the end of this step and a second step
    // for the level follows. Otherwise this is the only step, and it hides the bar itself.
    steps.Enqueue(StandardUI().CreateExperienceAnimationSequence(grant, VYKExperienceAnimation::ClipType::BonusLong,
        /*shouldHideProgressionUIAtEnd*/ !grant.WillLevel(), result));
    if (grant.WillLevel())
        steps.Enqueue(std::make_shared<VYKLevelUpAnimationSequence>(grant.endingLevel));
    steps.BeginSequences({});
}

void ProgressionPage::ShowTitles()
{
    // Works as a switch: a bar whose title can be changed is put away, and in any other state it
    // is shown ready for touch.
    if (StandardUI().GetProgressionBar().CanTitleBeChanged())
        StandardUI().HideProgressionUI();
    else
        StandardUI().ShowProgressionUI(/*isInteractable*/ true);
}

void ProgressionPage::ShowAvatars()
{
    auto& selector = StandardUI().InstantiateMultiLayoutUI<VYKAvatarSelectorController>(
        StandardUI().lazyLoadingDefinitions().avatarSelectorPath);
    // Holds a reference to the selector, so it may be called only while that screen exists.
    const auto leave = [&selector] { StandardUI().DismissView(selector); };
    selector.LoadWithAvatarDefinitions(avatars);
    selector.SetData(static_cast<int>(MyHome().avatarIndex));
    selector.SetEditNameText("Whiskers <3");
    selector.SetOnBackButtonPressed(leave);
    selector.SetOnDoneButtonPressed(
        [this, leave](int avatarId)
        {
            // The selector answers with an id, but Home keeps a position: the third definition
            // gives 2. The id must be one of those in avatars, as ShowHome uses the position as an
            // index.
            const auto chosen = std::ranges::find(avatars, avatarId, &VYKAvatarDefinition::uniqueId);
            MyHome().avatarIndex = static_cast<std::size_t>(chosen - avatars.begin());
            ShowHome();
            // Comes last, because the callback that is running belongs to the screen that is
            // dismissed here.
            leave();
        });
    StandardUI().ShowView(selector);
}

void ProgressionPage::ShowLog()
{
    auto& log = StandardUI().InstantiateMultiLayoutUI<VYKLogViewController>(
        StandardUI().lazyLoadingDefinitions().debugLogViewPath);
    log.readLog = []
    {
        std::string long_line = "A long one, which shows all of itself only when it is tapped.";
        // Each round adds a space and at most the first 200 characters: from 61 the line grows to
        // 123, 247, 448, 649 and 850.
        for (int repetition = 0; repetition < 5; ++repetition)
            long_line += " " + long_line.substr(0, 200);
        return std::vector<std::string>{
            "The first line", "A cat walked over the keyboard: <b>qqqqwww", long_line, "The last line"};
    };
    log.delOnDoneButtonPressed = [&log] { StandardUI().DismissView(log); };
    StandardUI().ShowView(log);
}

// Backgrounds

VYKCustomizationCategoryPtr ProgressionPage::MakeCategory(
    LocKey name, std::vector<VYKCustomizationCategory::Option> options)
{
    const std::vector<VYKCustomizePickerLayoutParams> layouts{{.name = "any", .gridCellSize = {560, 560}}};
    return std::make_shared<VYKCustomizationCategory>(
        name, std::move(options), layouts,
        [item = backgroundItem](SceneObject& parent) -> VYKCustomizeItem&
        { return item.Load()->Instantiate(parent).Need<VYKCustomizeItem>(); },
        [this](const auto& option)
        {
            // Both categories store their choice here and read the current one from here, so a cat
            // replaces a scene and the other way round.
            MyHome().background = option;
            ShowHome();
        },
        [] { return MyHome().background; });
}

void ProgressionPage::ShowBackgrounds()
{
    auto& picker = StandardUI().InstantiateMultiLayoutUI<VYKCustomizePickerController>(backgroundPicker);
    const auto scenes = MakeCategory(LocKey::VYK_BACKGROUNDS, {backgrounds.begin(), backgrounds.end()});
    const auto faces = MakeCategory(LocKey::CAT_STYLE_CATS, {cats.begin(), cats.end()});
    picker.Configure({scenes, faces}, scenes);
    picker.SetCancelCallback([&picker] { StandardUI().DismissView(picker); });
    // Picking an option leads only to the preview. Home's background stays as it is until the
    // callback given in MakeCategory runs.
    picker.SetSelectionCallback([this](const auto& category, const auto& option) { ShowPreview({category, option}); });
    StandardUI().ShowView(picker);
}

void ProgressionPage::ShowPreview(const VYKCustomizationChoice& choice)
{
    auto& preview = StandardUI().InstantiateMultiLayoutUI<VYKCustomizePreviewController>(backgroundPreview);
    preview.Configure({choice});
    StandardUI().ShowView(preview);
}

void ProgressionPage::ShowHome()
{
    // There must be at least one avatar, since at() throws on an empty list even for the first
    // index.
    avatarImage->SetSprite(avatars.at(MyHome().avatarIndex).avatar);
    // Until something is chosen, the page keeps the background that it came with. An option of a
    // kind other than VYKBackgroundOption would make the cast throw.
    if (const auto& background = MyHome().background)
        ShowBackground(*backgroundImage, dynamic_cast<const VYKBackgroundOption&>(*background));
}

void GalleryBackgroundPreview::DeclareFields(FieldList& fields)
{
    VYKCustomizePreviewElements::DeclareFields(fields);
    fields.Need("image", &GalleryBackgroundPreview::image);
}

void GalleryBackgroundPreview::LoadPreviewForChoices(const std::vector<VYKCustomizationChoice>& choices)
{
    // Only the first choice is shown, and the list must not be empty. The option is kept so that
    // Show can draw it again for a new layout.
    background = choices.at(0).option;
    Show();
}

void GalleryBackgroundPreview::Show()
{
    if (background)
        ShowBackground(*image, dynamic_cast<const VYKBackgroundOption&>(*background));
}

void GalleryBackgroundPreview::CleanupResources()
{
    // Once the option is gone, Show does nothing, so a later change of layout can't bring the
    // picture back.
    background = nullptr;
    if (image)
        image->SetTexture(nullptr);
}

// Fireworks

void ProgressionPage::CheerAWin()
{
    KVNSequenceQueue& steps = MyHome().steps;
    // The queue is the one that WinAGame fills, so neither can start while the other is playing.
    if (steps.IsSequencePlaying())
        return;
    VYKWinningAnimationSelector selector(winningAnimations->winningAnimationBaseSos, /*isSequential*/ false);
    steps.Enqueue(selector.CreateRandomAnimation());
    steps.BeginSequences({});
}

// Moves on whatever the shared queue holds, even steps that an earlier page began. Two pages
// running at once would advance it twice in a frame.
void ProgressionPage::DoFrame(float deltaTime)
{
    MyHome().steps.DoUpdate({deltaTime, deltaTime});
}
