#pragma once

#include "shell/loading/VYKLoadingScreenController.h"

/// This game is ready when its sounds and cats are there and the game logic has begun.
class NimbrelLoadingScreen : public VYKLoadingScreenController
{
protected:
    Phrase GetAppName() const override;
    void OnMainSceneLoaded(std::function<void()> onReady) override;
    void OnLoadingScreenDismissed() override;
};
