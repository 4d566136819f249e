#include <benchmark/benchmark.h>

#include "robots/ScratchDataFolder.h"
#include "server/StandInTransport.h"

int main(int argc, char** argv)
{
    const ScratchDataFolder folder;
    StandInTransport::Install();
    benchmark::Initialize(&argc, argv);
    if (benchmark::ReportUnrecognizedArguments(argc, argv))
        return EXIT_FAILURE;
    benchmark::RunSpecifiedBenchmarks();
}
