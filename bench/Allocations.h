#pragma once

/// How often the benchmarks' own `operator new` was called since the program started. The driver's don't count.
long CountAllocations();
