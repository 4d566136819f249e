#pragma once

#include "engine/basics/Values.h"
#include "engine/scene/Component.h"

class Image;
class ScrollView;

/// An image that fades in while its list moves, and out again soon after.
class KVNFadingScrollbar : public Component
{
public:
    static void DeclareFields(FieldList& fields);

    void DoEnable() override;
    void DoDisable() override;
    void DoFrame(float deltaTime) override;

private:
    enum class State
    {
        Showing = 0,
        Hiding = 1
    };

    void OnScrolled(Vector2 position);

    /// When the file names none, the nearest one above.
    Ref<ScrollView> targetScrollingArea;
    Ref<Image> targetImage;
    Color colorVisible = Color::white;
    bool showOnEnable = false;
    float hideWaitDuration = 0.5f;
    /// Opacity a second.
    float fadeInSpeed = 3, fadeOutSpeed = 1;

    State curState = State::Hiding;
    Color curColor = Color::clear;
    float timeUntilHide = 0;
};
