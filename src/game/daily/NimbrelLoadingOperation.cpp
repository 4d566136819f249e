/*
 * Lets either the player's cancel or the arriving answer end a wait, whichever comes first, by
 * swapping one shared flag to false.
 */
#include "game/daily/NimbrelLoadingOperation.h"

#include <utility>

#include "presentation/screens/KVNLoadingIndicator.h"
#include "standard/ui/VYKStandardUIManager.h"

NimbrelLoadingOperation NimbrelLoadingOperation::Start(std::function<void()> onCancelled)
{
    NimbrelLoadingOperation operation;
    // The lambda holds the shared flag, not the operation, whose `id` is not known until the
    // indicator has been requested.
    const auto onEnded = [isPlayerWaiting = operation._isPlayerWaiting, onCancelled = std::move(onCancelled)]
    {
        if (std::exchange(*isPlayerWaiting, false) && onCancelled)
            onCancelled();
    };
    operation.id = VYKStandardUIManager::vykInstance()->ShowLoadingIndicator(
        onEnded, KVNLoadingIndicator::DEFAULT_DISPLAY_DELAY, /*canCancel*/ true);
    return operation;
}

bool NimbrelLoadingOperation::End() const
{
    if (!std::exchange(*_isPlayerWaiting, false))
        return false;
    VYKStandardUIManager::vykInstance()->DismissLoadingIndicator(id);
    return true;
}
