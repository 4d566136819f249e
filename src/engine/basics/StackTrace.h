#pragma once

#include <exception>
#include <string>

/// The calls that led to where the exception was thrown, one a line, as addresses that `addr2line -Cfe` resolves.
/// Empty unless it is the last one that was thrown on this thread.
std::string StackTraceOf(const std::exception& problem);
