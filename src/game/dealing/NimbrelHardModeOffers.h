#pragma once

#include "core/save/KVNISaveable.h"
#include "engine/scene/Ref.h"

class NimbrelGameLogic;

/// Three questions, each asked once between two boards: try hard mode? stay in it? play without locks?
///
/// The first two come instead of the deal. However the player gets rid of them, the next board is dealt afterwards.
class NimbrelHardModeOffers : public KVNISaveable, public Referable
{
public:
    explicit NimbrelHardModeOffers(NimbrelGameLogic& logic) : logic(logic) {}

    bool needsToShowHardModeOfferPopup = true;
    bool needsToShowConfirmPlacementPopup = true;
    /// The wins in hard mode when its starter series ended; below 0 until the game has looked.
    int confirmPlacementPopup_numHardFTUEWins = -1;

    // True when the question is asked.
    bool OfferHardModeIfDue();
    bool AskToStayInHardModeIfDue();
    void SuggestPlayingWithoutLocksIfDue();
    void CountHardWinsFromNowOn();

    void SaveMyData(KVNIStorageWriter& writer) override;
    void LoadMyData(KVNIStorageReader& reader) override;

private:
    void ShowHardModeOfferDeniedPopup();
    void GoOnInMode(bool isHardMode, bool askAgainLater);

    NimbrelGameLogic& logic;
    bool needsToShowHardModeFollowupPopup = false;
};
