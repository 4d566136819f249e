#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

/// For whatever reads text from outside: it must come through anything it gets. Refusing is fine; falling over, hanging
/// and reading something impossible are not.
///
/// Hands the reader a few thousand damaged samples. It may throw only to say that something impossible was read.
/// `FUZZ_ROUNDS=10000000 build/sanitizers/bin/core_tests --gtest_filter=Fuzz*` goes on for longer.
void ReadDamagedTexts(const std::vector<std::string>& samples, const std::function<void(std::string_view)>& read);
