// NimbrelUIManager's chapter on what follows a win.

#include "board/NimbrelGameView.h"
#include "shell/results/NimbrelResultsScreenController.h"
#include "shell/ui/NimbrelUIManager.h"

// Shows the results screen after a win and takes it away again. One screen is kept in
// nimbrelResultsScreen and refilled for each win, and the two button callbacks are replaced every
// time ShowResults is called.
void NimbrelUIManager::ShowResults(
    bool showQuip, bool isPerfectGame, bool showConfetti, Callback onMenu, Callback onNextPuzzle)
{
    NimbrelResultsScreenController& screen = ShowNimbrelResultsMenu(showQuip, isPerfectGame, showConfetti);
    screen.onMenuPressed = std::move(onMenu);
    screen.onNextPuzzlePressed = std::move(onNextPuzzle);
}

NimbrelResultsScreenController& NimbrelUIManager::ShowNimbrelResultsMenu(
    bool showQuip, bool isPurrfect, bool showConfetti, Callback onShown)
{
    NimbrelResultsScreenController& screen =
        GetOrInstantiate(nimbrelResultsScreen, lazyLoadingDefinitions().resultsScreenPath);
    // The kept screen may still be up from the last win, so it is taken down at once before it is
    // refilled and shown anew.
    DismissViewImmediately(screen);
    screen.SetUpWithGameWonResults(showQuip, isPurrfect, showConfetti);
    ShowView(screen, nullptr, std::move(onShown));
    if (const Ref<NimbrelGameView> view = NimbrelGameView::instance())
        view->SetAllCatsToNeutralStatus();
    return screen;
}

void NimbrelUIManager::DismissNimbrelResultsMenu(Callback onDismissed)
{
    // If the screen was never created, onDismissed isn't called.
    if (nimbrelResultsScreen)
        DismissViewAndGoOn(&*nimbrelResultsScreen, std::move(onDismissed));
}
