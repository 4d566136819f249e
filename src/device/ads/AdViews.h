#pragma once

#include <functional>
#include <optional>

#include "engine/pictures/Sprite.h"
#include "engine/system/ScreenCover.h"

class Button;
class CanvasGroup;
class Image;
class Label;

/// One of the invented things that the simulated network advertises; `assets/ad_library/creatives.json` lists them.
struct AdCreative
{
    static void DeclareFields(FieldList& fields);
    /// They take turns.
    static AdCreative Number(int number);

    std::string title, text, callToAction, picture, address;
    Color color = Color::white;
};

/// The parts of a view that show a creative.
struct AdCreativeParts
{
    static void DeclareFields(FieldList& fields);
    void Show(const AdCreative& creative, std::function<void()> onClicked) const;

    Ref<Image> backdrop, picture;
    Ref<Label> title, text, callToAction;
    Ref<Button> button;
};

/// The library's banner: a still strip over the game, inside the safe area.
class AdBannerView : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    struct Place
    {
        /// Within the safe area, from its lower left corner.
        Vector2 anchor{0.5f, 1};
        /// Holds over the anchor: its upper left corner, in dp from the screen's.
        std::optional<Vector2> corner;
    };

    void Show(const AdCreative& creative, std::function<void()> onClicked);
    void Hide();
    Place place;

    void DoFrame(float deltaTime) override;

private:
    void FollowScreen();

    AdCreativeParts parts;
    Ref<UIRect> strip;
    Ref<CanvasGroup> group;
};

/// An interstitial or a rewarded video. It can be closed, by its button or the back key, after a short wait.
class FullScreenAdView : public ScreenCover
{
public:
    static void DeclareFields(FieldList& fields);

    static constexpr float SECONDS_UNTIL_CLOSABLE = 2;

    /// A rewarded video says how long it has to be watched.
    void Show(const AdCreative& creative, std::function<void()> onClicked, std::optional<float> secondsToWatch);
    /// Once, as it goes, with the seconds that it was seen.
    std::function<void(float secondsSeen)> onClosed;
    std::optional<float> closesItselfAfter;

    void DoFrame(float deltaTime) override;
    void DoBackKey() override { CloseIfAllowed(); }

private:
    void CloseIfAllowed();
    void Close();
    void ShowWaits();
    void FollowScreen();

    AdCreativeParts parts;
    Ref<CanvasGroup> group;
    Ref<UIRect> safeArea, pictureArea, wordsArea;
    Ref<Button> closeButton;
    Ref<Label> closeCountdown, rewardNote;

    float secondsSeen = 0;
    std::optional<float> secondsToWatch;
};
