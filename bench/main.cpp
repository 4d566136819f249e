#include <benchmark/benchmark.h>

#include "engine/files/Files.h"

int main(int argc, char** argv)
{
    // Robots play here, and nobody's progress may change.
    DataFolder::Set(std::filesystem::temp_directory_path() / "cats-bench");
    benchmark::Initialize(&argc, argv);
    if (benchmark::ReportUnrecognizedArguments(argc, argv))
        return EXIT_FAILURE;
    benchmark::RunSpecifiedBenchmarks();
}
