#pragma once

#include <filesystem>
#include <functional>

#include "engine/pictures/Pixels.h"

class Camera;

enum class KVNImageFormats
{
    JPG,
    PNG,
    EXR
};

/// What the player sees, as PNG, so many times as large. An error is logged.
void TakeScreenshot(const std::filesystem::path& fileName, int superSize = 1);
/// What a camera sees of the world.
void TakeScreenshot(const Camera& camera, const std::filesystem::path& fileName);

/// Smoothly, whatever the proportions.
Pixels CreateScaledTexture(const Pixels& source, int newWidth, int newHeight);

/// Gives the path the format's extension. The callback, which may be missing, hears whether it went well; an error is
/// logged.
void SaveOutImage(std::filesystem::path path, KVNImageFormats format, const Pixels& image,
    const std::function<void(bool)>& onComplete = {});
