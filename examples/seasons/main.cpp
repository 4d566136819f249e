/*
 * Puts the toy's settings in place before the program runs, and keeps the assets object alive
 * until it returns.
 */
#include "engine/files/Settings.h"
#include "program/RunProgram.h"
#include "seasons/SeasonsAssets.h"

int main(int argc, char** argv)
{
    const SeasonsAssets assets;
    Settings::Replace("title", "Seasons");
    Settings::Replace("firstScene", "scenes/seasons.xml");
    Settings::Replace("packageName", "com.zentrova.seasons");
    return RunProgram(argc, argv);
}
