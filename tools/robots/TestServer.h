#pragma once

#include <chrono>
#include <filesystem>
#include <functional>
#include <string>
#include <vector>

#include "engine/web/WebRequest.h"

/// Watches what the game sends, and makes the stand-in server misbehave.
///
/// Every test has that server, over real HTTP on loopback and with the time of the robot's clock. A `RobotPlayer` gets
/// an answer in the frame after the request; one that needs a token takes two. Other hosts can't be reached, unless
/// they are given an answer here. What is set and what was received lasts until the test ends, also over restarts of
/// the game.
///
///     TestServer::Refuse("/rights/revoke", 500);
///     Tap("delete");
///     Wait(1);
///     EXPECT_EQ(TestServer::Count("/rights/revoke"), 1);
///
/// A path means itself and all below it, on any host; "/" means everything. The rule that was given last holds.
/// To be offline: `engine.application().simulatedNetwork = Network::None`.
namespace TestServer
{
struct Request : WebRequest
{
    /// Empty when it is missing.
    std::string HeaderValue(std::string_view name) const;

    std::string host, path;
    /// As it was sent: "c=AT&r=GDPR".
    std::string query;
    /// What the game was answered; 0 while it waits, and for a failure.
    int status = 0;
};

/// Oldest first.
std::vector<Request> Received(std::string_view path = "/");
int Count(std::string_view path = "/");
void ForgetReceived();

// In the server's place.
void Answer(std::string path, std::string body, int status = 200);
void Refuse(std::string path, int status);
void Redirect(std::string path, std::string location, int status = 302);
/// The connection breaks.
void Drop(std::string path);

// The server answers, but...
/// By the robot's clock. What would come after the request's time-out never comes.
void Delay(std::string path, double seconds);
void Hang(std::string path);
/// Only the first half of the body comes, as if it were all.
void CutShort(std::string path);
/// Merges this into its JSON; null removes a member: `R"({"cats": [], "boardShape": {"_width": 9999}, "id": null})"`.
void Patch(std::string path, std::string jsonMergePatch);
void Alter(std::string path, std::function<void(WebResponse& response)> change);

/// New requests are answered properly again.
void Behave(std::string path = "/");

/// The server's clock is that far ahead of the device's. Two hours more make it refuse the tokens that it has issued.
void ShiftClock(std::chrono::seconds ahead);
/// Another folder than `assets/server`. Before the game's first request.
void UseContent(std::filesystem::path folder);

/// From now on the engines of this process have this server, and it behaves. For `main`, and before each test.
void Reset();
}  // namespace TestServer
