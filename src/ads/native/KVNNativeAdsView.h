#pragma once

#include "engine/scene/ComponentClass.h"

class Button;
class Image;
class Label;

/// Lays out a native ad on a screen of the game. All views show the same ad and share one count of boards.
///
/// A game calls `SetupNativeAd` once, counts its boards, and calls `Display` when `shouldDisplay` says so.
class KVNNativeAdsView : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    /// Chooses the source of ads anew. It happens by itself at the first use.
    static void SetNativeAdsDisplayObject();
    static void SetupNativeAd();
    static void IncrementGamesCount();
    static void DecrementGamesCount();
    static void ResetGameCounter();
    static bool shouldDisplay();

    /// Hides the view when the library has no ad ready.
    void Display();
    void Hide();
    static bool displaying();
    static void DismissNativeAd();

    static void NativeAdClicked();
    static bool nativeAdWasClicked();
    void NativeAdPrivacyClicked();

    void DoCreate() override;

private:
    Ref<Label> adTitleText, adText, callToActionButtonText;
    Ref<Button> callToActionButton, iconButton, privacyButton;
    Ref<Image> iconImage, privacyIcon;
};
