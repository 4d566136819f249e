#pragma once

#include "presentation/KVNUIManager.h"

/// The game's own interface on top of the stack of screens.
///
/// Message boxes have no screen yet: whoever asks for one finds that in the log, and the game goes on.
class NimbrelUIManager : public KVNUIManager
{
public:
    void ShowMessageBox(const KVNMessageBoxConfig& config) override;
    void ShowInternetConnectionRequired(Callback onDismissed) override;
    void ShowAdNotAvailableMessage(Callback onConfirm) override;
    void ShowNoSkippingAdMessage(Callback onConfirm) override;
};
