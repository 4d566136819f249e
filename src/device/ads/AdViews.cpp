/*
 * Shows the simulated network's ads: a banner strip and a view that covers the screen. Both hand a
 * creative to the shared AdCreativeParts, start transparent and fade in over the following frames.
 * Each frame they also compare their layout with the screen, so they follow when it turns or its
 * safe area changes. The full-screen view counts the seconds it was seen; that count decides when
 * it can be clicked and closed, what its texts say and what it reports as it goes.
 */
#include "device/ads/AdViews.h"

#include <cmath>

#include "engine/Engine.h"
#include "engine/controls/Button.h"
#include "engine/data/Json.h"
#include "engine/files/Assets.h"
#include "engine/interface/Canvas.h"
#include "engine/interface/CanvasGroup.h"
#include "engine/interface/Image.h"
#include "engine/interface/UIRect.h"
#include "engine/text/Label.h"

REGISTER_COMPONENT(AdBannerView);
REGISTER_COMPONENT(FullScreenAdView);

namespace
{
constexpr float DP_AN_INCH = 160;
constexpr Vector2 SMALL_BANNER{320, 50}, LARGE_BANNER{728, 90};
constexpr float FADE_SECONDS = 0.2f;
/// A frame that took longer was no time in which anybody looked.
constexpr float LONGEST_FRAME = 0.2f;

struct AdCreatives
{
    static void DeclareFields(FieldList& fields) { fields.Add("creatives", &AdCreatives::creatives); }

    std::vector<AdCreative> creatives;
};

Vector2 ScreenSize()
{
    const Screen& screen = Engine::instance().screen();
    return {screen.width(), screen.height()};
}

/// As shares of the screen: its lower left and its upper right corner.
std::pair<Vector2, Vector2> SafeAnchors()
{
    // With 96 of 1920 pixels taken at the bottom, the lower corner gets a y of 0.05.
    const Rect safe = Engine::instance().screen().safeArea();
    return {Vector2(safe.x, safe.y) / ScreenSize(), Vector2(safe.x + safe.width, safe.y + safe.height) / ScreenSize()};
}

void FadeIn(CanvasGroup& group, float deltaTime)
{
    // A frame of 0.05 seconds adds a quarter, so the fade takes four of them; min keeps the last
    // step from passing 1.
    if (group.alpha() < 1)
        group.SetAlpha(std::min(group.alpha() + deltaTime / FADE_SECONDS, 1.0f));
}

std::string WholeSeconds(float seconds)
{
    // Rounded up, so that a countdown shows "1" until its time is really over.
    return std::to_string(static_cast<int>(std::ceil(seconds)));
}

void Write(Label& label, const std::string& text)
{
    // Called every frame, while the text changes about once a second.
    if (label.text() != text)
        label.SetText(text);
}
}  // namespace

void AdCreative::DeclareFields(FieldList& fields)
{
    fields.Add("title", &AdCreative::title);
    fields.Add("text", &AdCreative::text);
    fields.Add("callToAction", &AdCreative::callToAction);
    fields.Add("picture", &AdCreative::picture);
    fields.Add("address", &AdCreative::address);
    fields.Add("color", &AdCreative::color);
}

AdCreative AdCreative::Number(int number)
{
    // The list stays in the engine's service, so the file is read only while the list is empty. A
    // file that reads well but lists nothing is refused too, which also keeps the modulo below
    // from dividing by zero. With three creatives, number 4 gives the second.
    AdCreatives& all = Engine::instance().Service<AdCreatives>();
    if (all.creatives.empty() &&
        (!ReadJsonText(all, Assets::Read("ad_library/creatives.json")) || all.creatives.empty()))
        throw std::runtime_error("ad_library/creatives.json lists no creatives");
    return all.creatives[static_cast<std::size_t>(number) % all.creatives.size()];
}

void AdCreativeParts::DeclareFields(FieldList& fields)
{
    fields.Need("backdrop", &AdCreativeParts::backdrop);
    fields.Need("picture", &AdCreativeParts::picture);
    fields.Need("title", &AdCreativeParts::title);
    fields.Need("text", &AdCreativeParts::text);
    fields.Need("callToAction", &AdCreativeParts::callToAction);
    fields.Need("button", &AdCreativeParts::button);
}

void AdCreativeParts::Show(const AdCreative& creative, std::function<void()> onClicked) const
{
    backdrop->SetColor(creative.color);
    picture->SetSprite(Sprite::Load(creative.picture));
    title->SetText(creative.title);
    text->SetText(creative.text);
    callToAction->SetText(creative.callToAction);
    button->SetClickAction(std::move(onClicked));
}

// The banner

void AdBannerView::DeclareFields(FieldList& fields)
{
    fields.Need("parts", &AdBannerView::parts);
    fields.Need("strip", &AdBannerView::strip);
    fields.Need("group", &AdBannerView::group);
}

void AdBannerView::Show(const AdCreative& creative, std::function<void()> onClicked)
{
    parts.Show(creative, std::move(onClicked));
    // Made transparent before it is activated and placed right after, so it doesn't flash up in
    // full or in its old place.
    group->SetAlpha(0);
    object().SetActive(true);
    FollowScreen();
}

void AdBannerView::Hide()
{
    object().SetActive(false);
}

void AdBannerView::DoFrame(float deltaTime)
{
    FadeIn(*group, deltaTime);
    FollowScreen();
}

void AdBannerView::FollowScreen()
{
    // A screen of 1080 by 1920 pixels at 480 dots per inch has 3 pixels a dp and a short side of
    // 360 dp, so it gets the small banner. The large one needs 728 dp. Taking the short side keeps
    // the size the same when the device turns.
    const float pixelsADp = Engine::instance().screen().dotsPerInch() / DP_AN_INCH;
    const float shortSide = std::min(ScreenSize().x, ScreenSize().y) / pixelsADp;
    // Always as high as its slot, so a narrow screen gets a shorter one.
    Vector2 size = shortSide >= LARGE_BANNER.x ? LARGE_BANNER : SMALL_BANNER;
    size.x = std::min(size.x, shortSide);

    const auto [safeMin, safeMax] = SafeAnchors();
    // The anchor doubles as the pivot, which keeps the strip inside the safe area: at y = 1 its
    // top edge lies on the area's top. A corner counts downwards from the top while anchors count
    // upwards, hence the -1. A corner of (10, 20) at 3 pixels a dp on 1080 by 1920 gives about
    // (0.028, 0.969).
    const Vector2 pivot = place.corner ? Vector2(0, 1) : place.anchor;
    const Vector2 anchor = place.corner ? Vector2(0, 1) + *place.corner * Vector2(1, -1) * pixelsADp / ScreenSize()
                                        : glm::mix(safeMin, safeMax, place.anchor);
    // The strip keeps the height that it was designed in, so that its texts and pictures grow together.
    const float height = strip->size().y;
    // From dp to pixels, then to canvas units, then to a share of the designed height: 50 dp at 3
    // pixels are 150, a canvas factor of 1.5 makes that 100, and a strip designed 100 high gets a
    // scale of 1.
    const Vector3 scale(Vector2(size.y * pixelsADp / Need<Canvas>().scaleFactor() / height), 1);
    if (strip->anchorMin() == anchor && strip->object().localScale() == scale)
        return;
    strip->SetAnchors(anchor, anchor);
    strip->SetPivot(pivot);
    strip->SetAnchoredPosition({0, 0});
    // The width before scaling, in the banner's proportions: a height of 100 for 320 by 50 gives
    // 640.
    strip->SetWidth(height * size.x / size.y);
    strip->object().SetLocalScale(scale);
}

// Full-screen ads

void FullScreenAdView::DeclareFields(FieldList& fields)
{
    fields.Need("parts", &FullScreenAdView::parts);
    fields.Need("group", &FullScreenAdView::group);
    fields.Need("safeArea", &FullScreenAdView::safeArea);
    fields.Need("pictureArea", &FullScreenAdView::pictureArea);
    fields.Need("wordsArea", &FullScreenAdView::wordsArea);
    fields.Need("closeButton", &FullScreenAdView::closeButton);
    fields.Need("closeCountdown", &FullScreenAdView::closeCountdown);
    fields.Need("rewardNote", &FullScreenAdView::rewardNote);
    fields.AddOperation("Close", &FullScreenAdView::CloseIfAllowed);
}

void FullScreenAdView::Show(
    const AdCreative& creative, std::function<void()> onClicked, std::optional<float> newSecondsToWatch)
{
    parts.Show(creative, std::move(onClicked));
    secondsToWatch = newSecondsToWatch;
    group->SetAlpha(0);
    object().SetActive(true);
    FollowScreen();
    ShowWaits();
}

void FullScreenAdView::DoFrame(float deltaTime)
{
    // Counted first, so that the texts and buttons below show this frame's state. Closing comes
    // last because it destroys the object.
    secondsSeen += std::min(deltaTime, LONGEST_FRAME);
    FadeIn(*group, deltaTime);
    FollowScreen();
    ShowWaits();
    if (closesItselfAfter && secondsSeen >= *closesItselfAfter)
        Close();
}

void FullScreenAdView::CloseIfAllowed()
{
    // The back key and the "Close" operation both come through here and do nothing while it is too
    // early. An ad that closes itself skips this check.
    if (secondsSeen >= SECONDS_UNTIL_CLOSABLE)
        Close();
}

void FullScreenAdView::Close()
{
    object().SetActive(false);
    object().Destroy();
    // Emptied before the call, so a second Close, even one from within the callback, reports
    // nothing. The members are read after Destroy, which therefore must not free this view at
    // once.
    if (const auto callback = std::exchange(onClosed, nullptr))
        callback(secondsSeen);
}

void FullScreenAdView::ShowWaits()
{
    // The second half of a double tap on what brought the ad is no interest in it.
    parts.button->SetEnabled(secondsSeen >= 1);

    // At 1.5 seconds the button is still hidden and the countdown says "1"; from 2 seconds on they
    // swap.
    const bool isClosable = secondsSeen >= SECONDS_UNTIL_CLOSABLE;
    closeButton->object().SetActive(isClosable);
    closeCountdown->object().SetActive(!isClosable);
    if (!isClosable)
        Write(*closeCountdown, WholeSeconds(SECONDS_UNTIL_CLOSABLE - secondsSeen));
    // Without a time to watch the note is left as it is. With 30 seconds to watch and 12.4 seen it
    // says "Reward in 18". The note doesn't hold the player: the view can be closed earlier, and
    // onClosed gets the seconds seen.
    if (secondsToWatch)
        Write(*rewardNote, secondsSeen < *secondsToWatch ? "Reward in " + WholeSeconds(*secondsToWatch - secondsSeen)
                                                         : "Reward earned");
}

void FullScreenAdView::FollowScreen()
{
    const auto [safeMin, safeMax] = SafeAnchors();
    // Upright, the picture stands above the words; otherwise, and on a square screen, it stands to
    // their left.
    const bool isUpright = ScreenSize().y > ScreenSize().x;
    const Vector2 pictureMax = isUpright ? Vector2(1, 0.95f) : Vector2(0.48f, 1);
    // The picture's upper corner differs between the two layouts, so it tells which one is in
    // place, even if the safe area's shares stay the same after a turn.
    if (safeArea->anchorMin() == safeMin && safeArea->anchorMax() == safeMax && pictureArea->anchorMax() == pictureMax)
        return;
    safeArea->SetAnchors(safeMin, safeMax);
    // The two areas overlap by 0.04 of the safe area, upright from 0.42 to 0.46 and sideways from
    // 0.44 to 0.48.
    pictureArea->SetAnchors(isUpright ? Vector2(0, 0.42f) : Vector2(0), pictureMax);
    wordsArea->SetAnchors(
        isUpright ? Vector2(0, 0.06f) : Vector2(0.44f, 0), isUpright ? Vector2(1, 0.46f) : Vector2(1));
}
