#include "shell/loading/NimbrelLoadingRoutine.h"

#include "board/cats/NimbrelCatManager.h"
#include "content/audio/NimbrelAudioManager.h"
#include "engine/Engine.h"
#include "game/NimbrelGameLogic.h"
#include "presentation/screens/KVNUIManager.h"
#include "shell/app/NimbrelAppManager.h"

namespace
{
struct LoadingRoutineState
{
    bool wasStarted = false;
};

/// Something that is waited for, and the callback by which it says that it is done.
class Errand
{
public:
    std::function<void()> Callback() const
    {
        return [isDone = _isDone] { *isDone = true; };
    }
    bool isDone() const { return *_isDone; }

private:
    std::shared_ptr<bool> _isDone = std::make_shared<bool>(false);
};

Routine Load(NimbrelAppManager& app, std::function<void()> onComplete)
{
    while (!app.FirstUpdatePerformed())
        co_await NextFrame();
    if (const auto audio = NimbrelAudioManager::gameInstance())
        Guarded("PreloadGameSounds", [&] { audio->PreloadGameSounds(); });

    const Errand cats;
    NimbrelCatManager::instance()->InitializeCatPool(cats.Callback());
    while (!cats.isDone())
        co_await NextFrame();

    const Errand game;
    NimbrelGameLogic::instance()->DoInitializeGame(game.Callback());
    while (!game.isDone())
        co_await NextFrame();

    // Only now, or the game's own menu would come to lie on the prompt.
    Guarded("ShowStartupPrompts", [&] { app.AttemptToShowStartupPrompts(); });
    // Nor may the menu be seen below it while the loading screen fades.
    KVNUIManager::instance()->CheckForUIVisibility();
    onComplete();
}
}  // namespace

bool NimbrelLoadingRoutine::WasLoadingRoutineStarted()
{
    return Engine::instance().Service<LoadingRoutineState>().wasStarted;
}

void NimbrelLoadingRoutine::DoLoadingRoutine(std::function<void()> onComplete)
{
    if (std::exchange(Engine::instance().Service<LoadingRoutineState>().wasStarted, true))
        return onComplete();
    NimbrelAppManager& app = *NimbrelAppManager::gameInstance();
    app.StartRoutine(Load(app, std::move(onComplete)));
}
