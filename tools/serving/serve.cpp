// The stand-in server in a process of its own: see tools/serve.

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <stdexcept>

#include <unistd.h>

#include "core/values/KVNNumberText.h"
#include "engine/files/Assets.h"
#include "server/StandInServer.h"

namespace
{
constexpr int NUM_THREADS = 8;

// Without arguments the port is 0, which leaves the choice of a free one to the system; the
// address that main prints then tells which it is.
int ReadPort(const std::vector<std::string_view>& arguments)
{
    if (arguments.empty())
        return 0;
    if (arguments.size() == 2 && arguments[0] == "--port")
        if (const auto port = ParseInteger<std::uint16_t>(arguments[1]))
            return *port;
    throw std::runtime_error("usage: tools/serve [--port N]");
}

/// Without query and headers, which hold signatures and tokens.
void Print(const HttpRequest& request, const HttpAnswer& answer)
{
    std::string path = request.path;
    // Line breaks and control signs in a path would otherwise split or garble the output; bytes
    // beyond ASCII become question marks too.
    std::ranges::replace_if(
        path, [](char sign) { return sign < ' ' || sign > '~'; }, '?');
    std::printf("%s %s %d\n", request.method.c_str(), path.c_str(), answer.status);
    // Into a pipe or file, output would otherwise wait in the buffer.
    std::fflush(stdout);
}
}  // namespace

int main(int argc, char** argv)
{
    try
    {
        const int port = ReadPort({argv + 1, argv + argc});
        const StandInServer standIn(Assets::Path("server"), std::chrono::system_clock::now);
        // Up to eight threads may call this at once; each request is one printf, so lines don't
        // mix.
        const auto answerAloud = [&](const HttpRequest& request)
        {
            const HttpAnswer answer = standIn.Answer(request);
            Print(request, answer);
            return answer;
        };
        const HttpServer server(answerAloud, port, NUM_THREADS);
        std::printf("%s\n", server.address().c_str());
        std::fflush(stdout);
        // It has nothing to save, so any signal may end it.
        for (;;)
            pause();
    }
    catch (const std::exception& problem)
    {
        std::fprintf(stderr, "%s\n", problem.what());
        return EXIT_FAILURE;
    }
}
