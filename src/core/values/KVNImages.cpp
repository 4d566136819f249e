/*
 * Takes screenshots, scales pictures and writes them to files. Both screenshot functions draw at
 * the size of the screen, one the whole world and the other a single camera, whose part of the
 * picture is then cut out. Both write through SaveOutImage, which catches and logs a failed save.
 */
#include "core/values/KVNImages.h"

#include <cstring>

#include "core/flow/KVNLogger.h"
#include "engine/Engine.h"
#include "engine/drawing/Renderer.h"
#include "engine/pictures/PictureExport.h"
#include "engine/world/Camera.h"

namespace
{
// Logs the error itself, so callers simply return on null, and no file is written.
Renderer* FindRenderer()
{
    Renderer* renderer = Engine::instance().renderer();
    if (!renderer)
        KVNLogger::LogError("There is no picture of a game that nobody sees");
    return renderer;
}

Vector2Int ScreenSize()
{
    const Screen& screen = Engine::instance().screen();
    return {screen.width(), screen.height()};
}

// Copies row by row, with four bytes to a pixel. The rectangle must lie inside the picture, since
// nothing is checked here.
Pixels Crop(const Pixels& picture, int left, int top, int width, int height)
{
    Pixels part(width, height);
    for (int y = 0; y < height; ++y)
        std::memcpy(part.At(0, y), picture.At(left, top + y), static_cast<std::size_t>(width) * 4);
    return part;
}

void Save(const std::filesystem::path& path, KVNImageFormats format, const Pixels& image)
{
    constexpr int BEST_QUALITY = 100;
    switch (format)
    {
    case KVNImageFormats::PNG:
        return image.SavePng(path);
    case KVNImageFormats::EXR:
        return SaveExr(image, path);
    // Any format but PNG and EXR is written as JPG. ExtensionOf makes the same choice, and the two
    // must stay in step.
    default:
        return SaveJpg(image, path, BEST_QUALITY);
    }
}

const char* ExtensionOf(KVNImageFormats format)
{
    return format == KVNImageFormats::EXR ? ".exr" : format == KVNImageFormats::PNG ? ".png" : ".jpg";
}
}  // namespace

void TakeScreenshot(const std::filesystem::path& fileName, int superSize)
{
    Renderer* renderer = FindRenderer();
    if (!renderer)
        return;
    renderer->WaitForWholePicture();
    renderer->Draw(Engine::instance().world(), ScreenSize());
    const Pixels picture = renderer->ReadPixels();
    renderer->PaintAllAnew();  // the window has yet to get what has changed
    // A factor of 0 or less counts as 1. With 2, a picture of 1920 x 1080 is saved as 3840 x 2160;
    // it is enlarged after drawing, so it gains no detail.
    const int factor = std::max(superSize, 1);
    SaveOutImage(fileName, KVNImageFormats::PNG,
        factor == 1 ? picture : CreateScaledTexture(picture, picture.width * factor, picture.height * factor));
}

void TakeScreenshot(const Camera& camera, const std::filesystem::path& fileName)
{
    Renderer* renderer = FindRenderer();
    if (!renderer)
        return;
    const Pixels picture = renderer->DrawAlone(Engine::instance().world(), camera, ScreenSize());
    renderer->PaintAllAnew();
    const int left = static_cast<int>(camera.viewport.x * static_cast<float>(picture.width));
    // The viewport counts from below, the rows of a picture from above. For a camera in the lower
    // half yMax is 0.5, so in a picture 1080 high the cut starts at row 540.
    const int top = static_cast<int>((1 - camera.viewport.yMax()) * static_cast<float>(picture.height));
    SaveOutImage(fileName, KVNImageFormats::PNG,
        Crop(picture, left, top, std::min(camera.pixelWidth(), picture.width - left),
            std::min(camera.pixelHeight(), picture.height - top)));
}

// Mixes the four source pixels around each new pixel, first along the two rows and then between
// them.
Pixels CreateScaledTexture(const Pixels& source, int newWidth, int newHeight)
{
    Pixels scaled(newWidth, newHeight);
    for (int y = 0; y < newHeight; ++y)
        for (int x = 0; x < newWidth; ++x)
        {
            // The middle of each pixel stands for it.
            const float fromX = (static_cast<float>(x) + 0.5f) / newWidth * source.width - 0.5f;
            const float fromY = (static_cast<float>(y) + 0.5f) / newHeight * source.height - 0.5f;
            // At the edges the place may fall outside the source. Widening 2 pixels to 4, x = 0
            // gives -0.25, which is held at pixel 0 with a share of 0; x = 1 gives 0.25, so a
            // quarter of the right pixel is mixed in.
            const int left = std::clamp(static_cast<int>(std::floor(fromX)), 0, source.width - 1);
            const int top = std::clamp(static_cast<int>(std::floor(fromY)), 0, source.height - 1);
            const int right = std::min(left + 1, source.width - 1), bottom = std::min(top + 1, source.height - 1);
            const float shareX = std::clamp(fromX - left, 0.0f, 1.0f), shareY = std::clamp(fromY - top, 0.0f, 1.0f);
            for (int channel = 0; channel < 4; ++channel)
            {
                const float above =
                    glm::mix(float(source.At(left, top)[channel]), float(source.At(right, top)[channel]), shareX);
                const float below =
                    glm::mix(float(source.At(left, bottom)[channel]), float(source.At(right, bottom)[channel]), shareX);
                // Rounds to the nearest value, as the cast alone would cut the fraction off and
                // darken the picture slightly.
                scaled.At(x, y)[channel] = static_cast<std::uint8_t>(std::nearbyint(glm::mix(above, below, shareY)));
            }
        }
    return scaled;
}

void SaveOutImage(std::filesystem::path path, KVNImageFormats format, const Pixels& image,
    const std::function<void(bool)>& onComplete)
{
    bool isSaved = true;
    try
    {
        // The format decides the extension: "shot.png" saved as JPG becomes "shot.jpg". Whatever
        // follows the last dot of the name is replaced.
        Save(path.replace_extension(ExtensionOf(format)), format, image);
    }
    catch (const std::exception& problem)
    {
        KVNLogger::LogError(problem.what());
        isSaved = false;
    }
    // Runs before this function returns, after success and failure alike. It stands outside the
    // try block, so an exception from the callback reaches the caller and is not taken for a
    // failed save.
    if (onComplete)
        onComplete(isSaved);
}
