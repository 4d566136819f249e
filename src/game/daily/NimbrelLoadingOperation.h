#pragma once

#include <functional>
#include <memory>

/// One wait behind the loading indicator, which the player may give up. Copies are the same wait, so the callbacks
/// that carry it on each take one.
class NimbrelLoadingOperation
{
public:
    static NimbrelLoadingOperation Start(std::function<void()> onCancelled = {});

    bool isPlayerWaiting() const { return *_isPlayerWaiting; }
    /// Takes the indicator away. False when the player has given up before: then the answer comes too late.
    bool End() const;

private:
    std::shared_ptr<bool> _isPlayerWaiting = std::make_shared<bool>(true);
    unsigned id = 0;
};
