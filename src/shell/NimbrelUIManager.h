#pragma once

#include "board/playfield/NimbrelIPlayfieldPanels.h"
#include "presentation/screens/KVNUIManager.h"

/// The game's screens, and the room that its bars take from the playfield.
///
/// The header lies along the upper edge. The toolbar lies along the lower one, or sideways opposite the player's hand.
/// Message boxes have no screen: whoever asks for one finds that in the log, and the game goes on.
class NimbrelUIManager : public KVNUIManager, public NimbrelIPlayfieldPanels
{
public:
    static void DeclareFields(FieldList& fields);

    float GetTopPanelSize() const override;
    float GetBottomPanelSize() const override;
    float GetLeftPanelSize() const override;
    float GetRightPanelSize() const override;

    void ShowMessageBox(const KVNMessageBoxConfig& config) override;
    void ShowInternetConnectionRequired(Callback onDismissed) override;
    void ShowAdNotAvailableMessage(Callback onConfirm) override;
    void ShowNoSkippingAdMessage(Callback onConfirm) override;

private:
    bool IsToolbarAt(KVNHandedness side) const;

    float headerHeightUpright = 0, headerHeightSideways = 0;
    float toolbarSize = 0;
};
