#include "engine/files/Settings.h"
#include "gallery/GalleryAssets.h"
#include "program/RunProgram.h"

int main(int argc, char** argv)
{
    const GalleryAssets assets;
    Settings::Replace("firstScene", "scenes/gallery.xml");
    // Its save must not be the player's.
    Settings::Replace("packageName", Settings::Text("packageName") + ".gallery");
    return RunProgram(argc, argv);
}
