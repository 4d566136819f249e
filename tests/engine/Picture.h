#pragma once

#include <cstdio>
#include <string>

#include <SDL.h>
#include <gtest/gtest.h>

#include "engine/Engine.h"
#include "engine/Image.h"
#include "engine/UIRect.h"

/// A small screen without a display: 64 x 64 pixels, covered by a canvas of one unit a pixel, origin at the bottom
/// left.
class Picture : public testing::Test
{
protected:
    static constexpr int SIZE = 64;

    static void SetUpTestSuite()
    {
        SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
        ASSERT_EQ(SDL_InitSubSystem(SDL_INIT_VIDEO), 0) << SDL_GetError();
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        window = SDL_CreateWindow("", 0, 0, SIZE, SIZE, SDL_WINDOW_OPENGL | SDL_WINDOW_HIDDEN);
        context = SDL_GL_CreateContext(window);
        ASSERT_TRUE(context) << SDL_GetError();
    }

    static void TearDownTestSuite()
    {
        SDL_GL_DeleteContext(context);
        SDL_DestroyWindow(window);
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
    }

    Picture()
    {
        engine.screen().BecomeDevice({.width = SIZE, .height = SIZE});
        engine.SetRenderer(std::make_unique<Renderer>());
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

private:
    static inline SDL_Window* window = nullptr;
    static inline SDL_GLContext context = nullptr;
};
