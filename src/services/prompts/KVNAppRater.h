#pragma once

#include "core/flow/KVNEvent.h"
#include "core/save/KVNISaveable.h"
#include "core/time/KVNDateTime.h"
#include "device/services/StoreReview.h"
#include "engine/scene/Routine.h"
#include "services/prompts/KVNIAppRaterUIProvider.h"

/// Decides when to ask for a rating, and asks: through the store's review flow, or where that is missing or fails
/// through the game's own prompt.
///
/// Prompts come in cycles: once for each of a few days since the cycle began, and a new cycle begins long after the
/// last prompt. Its routines run on the application manager, with which it has to live.
class KVNAppRater : public KVNISaveable, public Referable
{
public:
    /// Without a provider there is no prompt of the game's own.
    KVNAppRater(std::string appStoreID, std::shared_ptr<KVNIAppRaterUIProvider> uiProvider);
    void SetupWithListOfPromptDays(int daysBetweenPrompts, int daysBetweenCycles, std::vector<int> promptDaysList);

    int daysBetweenPrompts = 0;
    int daysBetweenCycles = 0;
    /// Days since the cycle began, ascending. An entry -1 switches off those before it.
    std::vector<int> promptDaysList;

    KVNEvent<> onShowingCallback;
    // The game's own prompt was answered: the first, and then one of the others.
    KVNEvent<> onDismissedCallback, onRatedCallback, onNoRateCallback, onRemindCallback;
    /// In place of those when the store has asked, since it doesn't tell the answer.
    KVNEvent<> onStoreReviewFinished;

    /// Loads the store's flow in advance when a prompt is due.
    void PrepareRaterIfNeeded();
    /// Answers whether a prompt was due.
    bool Show(KVNDateTime currDateTime = KVNDateTime::Now());

    bool ShouldShowNow(KVNDateTime currDateTime) const;
    void CheckForNewCycle(KVNDateTime currDateTime);
    /// Begins a new cycle.
    void Reset(KVNDateTime newStartDateTime);
    bool IsGoogleReviewsSupported() const;

    void OnAdParamsReady();
    void OnInAppPromptDismissed(bool wasRated, bool shallNotShowAgain);

    void SaveMyData(KVNIStorageWriter& writer) override;
    void LoadMyData(KVNIStorageReader& reader) override;

private:
    void DoShow(KVNDateTime currDateTime);
    void ShowOwnPrompt();
    void FallBack(const std::string& reason);
    void PreloadStoreReview();
    Routine RunStoreReview();

    std::string appStoreID;
    std::shared_ptr<KVNIAppRaterUIProvider> uiProvider;

    // This cycle, in local time
    KVNDateTime startDateTime, lastPromptShownDateTime;
    int numPromptsShown = 0;
    bool dontShowAgain = false, rated = false;

    bool isGoogleReviewsEnabledByAdParams = true;
    /// Running, or done and not used yet.
    StoreReview::OperationPtr reviewRequest;
    /// UTC
    KVNDateTime lastReviewRequestTime;
};
