#include <benchmark/benchmark.h>

#include "device/Phone.h"
#include "program/ScratchDataFolder.h"
#include "server/StandInTransport.h"

int main(int argc, char** argv)
{
    const ScratchDataFolder folder;
    StandInTransport::Install();
    Phone::instance().ads.hasAds = false;  // nobody would close an interstitial
    benchmark::Initialize(&argc, argv);
    // A mistyped flag ends the program before anything is measured.
    if (benchmark::ReportUnrecognizedArguments(argc, argv))
        return EXIT_FAILURE;
    benchmark::RunSpecifiedBenchmarks();
}
