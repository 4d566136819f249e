#pragma once

#include <string>

/// Plays a system that hands the running game a link, as when the player taps one in a letter.
namespace DeepLinks
{
void ArriveAfter(int seconds, std::string address);
}
