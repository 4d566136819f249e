#pragma once

#include <cstdio>
#include <string>

#include <gtest/gtest.h>

#include "engine/Engine.h"
#include "engine/drawing/GraphicsContext.h"
#include "engine/drawing/Renderer.h"
#include "engine/interface/Image.h"
#include "engine/interface/UIRect.h"

/// A small screen without a display: 64 x 64 pixels, covered by a canvas of one unit a pixel, origin at the bottom
/// left.
class Picture : public testing::Test
{
protected:
    static constexpr int SIZE = 64;

    Picture()
    {
        GraphicsContext::Headless();
        engine.screen().BecomeDevice({.width = SIZE, .height = SIZE});
        engine.SetRenderer(std::make_unique<Renderer>());
        engine.renderer()->longestWait = 60;
        auto& rect = canvas.AddComponent<UIRect>();
        rect.SetPivot({0, 0});
        rect.SetSizeDelta({SIZE, SIZE});
    }

    Image& AddImage(const Rect& place)
    {
        SceneObject& object = canvas.AddChild("image");
        auto& rect = object.AddComponent<UIRect>();
        rect.SetAnchors({0, 0}, {0, 0});
        rect.SetPivot({0, 0});
        rect.SetAnchoredPosition(place.position());
        rect.SetSizeDelta(place.size());
        return object.AddComponent<Image>();
    }

    /// Whether anything changed since the last time.
    bool Draw()
    {
        engine.RunFrame();
        picture = engine.renderer()->ReadPixels();
        return engine.hasPictureChanged();
    }

    /// Red, green and blue in hexadecimal digits; the place counts from the bottom left.
    std::string ColorAt(int x, int y) const
    {
        const std::uint8_t* pixel = picture.At(x, picture.height - 1 - y);
        char text[7];
        std::snprintf(text, sizeof text, "%02x%02x%02x", pixel[0], pixel[1], pixel[2]);
        return text;
    }

    Engine engine{std::make_unique<ManualClock>()};
    SceneObject& canvas = engine.world().root().AddChild("canvas");
    Pixels picture;
};
