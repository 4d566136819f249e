#pragma once

#include <memory>

class CanvasGroup;
class KVNTweenerBase;

/// Fades a whole screen in and out while its paper comes and goes. One fade takes the other's place.
class ViewFade
{
public:
    void FadeIn(CanvasGroup& group);
    void FadeOut(CanvasGroup& group);

private:
    void Start(std::shared_ptr<KVNTweenerBase> fade);

    std::shared_ptr<KVNTweenerBase> tweener;
};
