#pragma once

#include <functional>
#include <string>

/// The library behind one of the analytics services. Here it is always ready and sends nothing anywhere.
namespace Firebase
{
/// Answers later, on any thread, with the name of the status; "Available" when it can be used.
void CheckAndFixDependencies(std::function<void(std::string status)> answer);
}  // namespace Firebase
