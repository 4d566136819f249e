#pragma once

#include "engine/files/Assets.h"

/// The toy's scenes, screens and data are found for as long as this lives.
struct SeasonsAssets
{
    SeasonsAssets() { Assets::SetOverlay(Assets::Folder().parent_path() / "examples/seasons/assets"); }
    SeasonsAssets(const SeasonsAssets&) = delete;
    ~SeasonsAssets() { Assets::SetOverlay({}); }
};
