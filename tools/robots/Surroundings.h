#pragma once

#include <chrono>
#include <random>
#include <string>
#include <string_view>

class Engine;

/// What a player can't help: days pass, the network comes, goes and lies, the phone's libraries have their moods, and
/// links arrive. The server misbehaves only if it is a `TestServer`.
class Surroundings
{
public:
    /// A phone somewhere in the world, on which all goes well at first.
    explicit Surroundings(std::mt19937& luck);
    Surroundings(const Surroundings&) = delete;
    ~Surroundings();

    // Each answers what has happened, for those who tell it.
    std::string Change(Engine& engine);
    /// From ten minutes to a month, while nobody plays.
    std::string LetTimePass(Engine& engine);

    /// Whether a changed surrounding is to blame for that line of the log.
    static bool HasProvoked(std::string_view error);

private:
    std::string ChangeNetwork(Engine& engine);
    std::string ChangeServer();
    std::string ChangeAds();
    std::string ChangePhone();
    std::string ChangeClock(Engine& engine);
    std::string SendLink(Engine& engine);

    int Below(int limit) { return static_cast<int>(luck() % static_cast<unsigned>(limit)); }
    template <class Choices>
    auto& AnyOf(const Choices& choices)
    {
        return choices[Below(static_cast<int>(std::size(choices)))];
    }

    std::mt19937& luck;
    /// How far the player has set the device's clock ahead of the server's.
    std::chrono::hours clockError{0};
};
