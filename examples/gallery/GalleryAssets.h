#pragma once

#include "engine/files/Assets.h"

/// The gallery's scenes and screens are found for as long as this lives.
struct GalleryAssets
{
    GalleryAssets() { Assets::SetOverlay(Assets::Folder().parent_path() / "examples/gallery/assets"); }
    GalleryAssets(const GalleryAssets&) = delete;
    ~GalleryAssets() { Assets::SetOverlay({}); }
};
