#pragma once

#include <condition_variable>
#include <filesystem>
#include <map>
#include <memory>
#include <mutex>
#include <thread>

#include "engine/web/WebTransport.h"

/// The real network, through libcurl. One thread serves all transfers, and sleeps while none of them stirs.
class CurlTransport : public WebTransport
{
public:
    /// More than any answer needs: pictures and JSON keep the main thread busy by their size.
    static constexpr std::size_t LARGEST_ANSWER = 1 << 20;

    /// Certificates are checked against the system's authorities, or against those in that file.
    explicit CurlTransport(std::filesystem::path authorities = {});
    /// Drops what is under way.
    ~CurlTransport() override;

    void Start(int id, WebRequest request, WebCompletion completion) override;
    void Abort(int id) override;
    void DeliverAnswers() override;
    /// A server that stays silent is waited for once, for some seconds.
    void WaitForAnswers() override;

private:
    class Transfer;
    class Multi;

    void Run();
    /// False when the thread is to end.
    bool TakeOrders();
    void Hand(int id, WebResponse response);

    const std::filesystem::path authorities;
    const std::unique_ptr<Multi> multi;

    // The main thread's.
    std::map<int, WebCompletion> completions;
    int lastIdWaitedFor = 0;

    // Shared.
    std::mutex mutex;
    std::condition_variable hasAnswer;
    std::vector<std::pair<int, WebRequest>> toStart;
    std::vector<int> toAbort;
    std::map<int, WebResponse> answers;
    bool isEnding = false;

    std::thread thread;
};
