#pragma once

#include <functional>
#include <string>
#include <string_view>

/// Names the errors and warnings that a test provokes. Any other error in the log fails the test.
namespace ConsoleWatch
{
/// The rest of this test may log errors that contain the text; one that never comes fails the test.
void ExpectError(std::string text);
/// The rest of this test may log any errors or none; or any of that kind.
void AllowErrors(std::function<bool(std::string_view error)> isOfThatKind = {});
/// Whether a warning or error with that text has been logged in this test.
bool HasSeen(const std::string& text);
}  // namespace ConsoleWatch
