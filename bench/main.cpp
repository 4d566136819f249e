#include <benchmark/benchmark.h>

#include "robots/ScratchDataFolder.h"

int main(int argc, char** argv)
{
    const ScratchDataFolder folder;
    benchmark::Initialize(&argc, argv);
    if (benchmark::ReportUnrecognizedArguments(argc, argv))
        return EXIT_FAILURE;
    benchmark::RunSpecifiedBenchmarks();
}
