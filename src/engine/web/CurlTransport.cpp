/*
 * Runs web transfers on one background thread and hands their outcomes to the main thread. Start
 * and Abort only queue orders and wake the thread. Run takes those orders, lets libcurl move what
 * it can, stores what has ended in `answers` and sleeps again. DeliverAnswers later calls the
 * completions, so none of them runs on the transport's thread. `completions` and `lastIdWaitedFor`
 * belong to the main thread and need no lock; the two queues, `answers` and `isEnding` are touched
 * under the mutex only.
 */
#include "engine/web/CurlTransport.h"

#include <algorithm>
#include <csignal>
#include <stdexcept>

#include <curl/curl.h>

#include "engine/web/WebAddress.h"

namespace
{
constexpr std::chrono::seconds LONGEST_WAIT(20);
constexpr int LONGEST_SLEEP_MILLISECONDS = 3'600'000;

/// Writing to a connection that the server has closed must fail, not end the program.
void BlockBrokenPipeSignal()
{
    // The mask holds for the calling thread alone. That is enough, since this signal goes to the
    // thread that wrote.
    sigset_t signals;
    sigemptyset(&signals);
    sigaddset(&signals, SIGPIPE);
    pthread_sigmask(SIG_BLOCK, &signals, nullptr);
}
}  // namespace

/// One request and as much of its answer as has come.
class CurlTransport::Transfer
{
public:
    // SetHeaders comes after SetMethodAndBody because both add to one list, which libcurl gets
    // when it is complete.
    Transfer(WebRequest request, const std::filesystem::path& authorities) : request(std::move(request))
    {
        SetAddress();
        SetMethodAndBody();
        SetHeaders();
        if (!authorities.empty())
            Set(CURLOPT_CAINFO, authorities.c_str());
        Set(CURLOPT_WRITEFUNCTION, &Transfer::Receive);
        Set(CURLOPT_WRITEDATA, this);
        Set(CURLOPT_ERRORBUFFER, errorText);
        Set(CURLOPT_NOSIGNAL, 1L);
        Set(CURLOPT_QUICK_EXIT, 1L);  // or an abort would wait for a name server
    }
    // libcurl holds pointers to this object, its error buffer and its body, so it must stay where
    // it was made.
    Transfer(const Transfer&) = delete;

    CURL* handle() const { return _handle.get(); }

    // To be called once, as it moves the body out. The size is checked first, because libcurl
    // knows that case only as a failed write.
    WebResponse TakeResponse(CURLcode result)
    {
        if (isTooLarge)
            return WebResponse::Failure("The answer is too large");
        if (result != CURLE_OK)
            return WebResponse::Failure(*errorText ? errorText : curl_easy_strerror(result));

        long status = 0;
        curl_easy_getinfo(handle(), CURLINFO_RESPONSE_CODE, &status);
        // The header belongs to the handle, so its value is copied into the response while the
        // handle still lives.
        curl_header* location = nullptr;
        curl_easy_header(handle(), "Location", 0, CURLH_HEADER, -1, &location);
        return {
            .status = static_cast<int>(status), .body = std::move(body), .location = location ? location->value : ""};
    }

private:
    // The option's value passes through C varargs, where nothing converts it: a number must
    // already be a long, hence 1L, or a curl_off_t for the large options.
    template <class Value>
    void Set(CURLoption option, Value value)
    {
        if (const CURLcode result = curl_easy_setopt(handle(), option, value); result != CURLE_OK)
            throw std::runtime_error(curl_easy_strerror(result));
    }

    void SetAddress()
    {
        Set(CURLOPT_URL, request.url.c_str());
        Set(CURLOPT_PROTOCOLS_STR, "http,https");
        if (WebAddress::Parse(request.url).value().IsLoopback())
            Set(CURLOPT_PROXY, "");  // a proxy would look on its own machine
    }

    void SetMethodAndBody()
    {
        // As a mere custom method, HEAD would leave libcurl waiting for a body that never comes.
        if (request.method == "HEAD")
            return Set(CURLOPT_NOBODY, 1L);
        Set(CURLOPT_CUSTOMREQUEST, request.method.c_str());
        // Servers want to be told the length even of no body.
        if (request.body || request.method == "POST" || request.method == "PUT")
        {
            const std::string& content = request.body ? *request.body : request.body.emplace();
            Set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(content.size()));
            // libcurl doesn't copy these bytes. They stay valid because they lie in the member
            // `request`, even when the body was only just made up as an empty one.
            Set(CURLOPT_POSTFIELDS, content.data());
            AddHeaderLine("Content-Type: " + request.contentType);
            AddHeaderLine("Expect:");  // don't ask first whether the body is welcome
        }
    }

    void SetHeaders()
    {
        if (!request.userAgent.empty())
            Set(CURLOPT_USERAGENT, request.userAgent.c_str());
        // A semicolon is libcurl's sign for a header without a value: "X-Flag" with "" is handed
        // over as "X-Flag;". With a colon and nothing behind it, the header would be left out.
        for (const auto& [name, value] : request.headers)
            AddHeaderLine(value.empty() ? name + ";" : name + ": " + value);
        Set(CURLOPT_HTTPHEADER, headers.get());
    }

    // The list is released before appending, since the answer is the head of the same list and
    // `reset` would otherwise free it.
    void AddHeaderLine(const std::string& line) { headers.reset(curl_slist_append(headers.release(), line.c_str())); }

    // May be called many times for one answer. Exactly 1,048,576 bytes in all still pass; with one
    // more, the error value makes libcurl give up the transfer.
    static std::size_t Receive(char* bytes, std::size_t, std::size_t count, void* self)
    {
        Transfer& transfer = *static_cast<Transfer*>(self);
        transfer.isTooLarge = transfer.body.size() + count > LARGEST_ANSWER;
        if (transfer.isTooLarge)
            return CURL_WRITEFUNC_ERROR;
        transfer.body.append(bytes, count);
        return count;
    }

    WebRequest request;
    std::string body;
    bool isTooLarge = false;
    char errorText[CURL_ERROR_SIZE] = "";
    std::unique_ptr<curl_slist, decltype(&curl_slist_free_all)> headers{nullptr, curl_slist_free_all};
    // Declared last so that it is destroyed first, while the header list, the body and the error
    // buffer it points to still exist.
    std::unique_ptr<CURL, decltype(&curl_easy_cleanup)> _handle{curl_easy_init(), curl_easy_cleanup};
};

/// All running transfers. They belong to the transport's thread; only `Wake` is for others.
class CurlTransport::Multi
{
public:
    Multi()
    {
        static const CURLcode started = curl_global_init(CURL_GLOBAL_DEFAULT);
        if (started != CURLE_OK || !(handle = curl_multi_init()))
            throw std::runtime_error("The library for web requests doesn't start");
    }
    Multi(const Multi&) = delete;
    ~Multi() { curl_multi_cleanup(handle); }

    void Add(int id, std::unique_ptr<Transfer> transfer)
    {
        // If this throws, the transfer is freed and never enters the map; TakeOrders turns the
        // exception into a failed answer.
        if (const CURLMcode result = curl_multi_add_handle(handle, transfer->handle()); result != CURLM_OK)
            throw std::runtime_error(curl_multi_strerror(result));
        transfers[id] = std::move(transfer);
    }

    void Remove(int id)
    {
        // The extracted node keeps the transfer alive until its handle has left the multi handle,
        // and frees it at the end of the scope.
        if (const auto transfer = transfers.extract(id))
            curl_multi_remove_handle(handle, transfer.mapped()->handle());
    }

    void RemoveAll()
    {
        while (!transfers.empty())
            Remove(transfers.begin()->first);
    }

    /// Sends and receives what can be without waiting, and gives what has ended.
    std::map<int, WebResponse> Advance()
    {
        int count = 0;
        curl_multi_perform(handle, &count);
        std::map<int, WebResponse> ended;
        // Nothing is removed inside this loop: that would invalidate the message and disturb the
        // walk through `transfers`.
        while (const CURLMsg* message = curl_multi_info_read(handle, &count))
            for (const auto& [id, transfer] : transfers)
                if (transfer->handle() == message->easy_handle)
                    ended[id] = transfer->TakeResponse(message->data.result);
        for (const auto& [id, response] : ended)
            Remove(id);
        return ended;
    }

    // A wake-up that comes before the poll makes it return at once, so an order queued between
    // TakeOrders and here isn't slept over.
    void Sleep() { curl_multi_poll(handle, nullptr, 0, LONGEST_SLEEP_MILLISECONDS, nullptr); }
    void Wake() { curl_multi_wakeup(handle); }

private:
    CURLM* handle = nullptr;
    std::map<int, std::unique_ptr<Transfer>> transfers;
};

// `thread` is the last member, so everything that Run uses exists before it starts.
CurlTransport::CurlTransport(std::filesystem::path authorities)
    : authorities(std::move(authorities)), multi(std::make_unique<Multi>()), thread([this] { Run(); })
{
}

CurlTransport::~CurlTransport()
{
    {
        std::lock_guard lock(mutex);
        isEnding = true;
    }
    multi->Wake();
    thread.join();
}

// The main thread

void CurlTransport::Start(int id, WebRequest request, WebCompletion completion)
{
    completions[id] = std::move(completion);
    std::lock_guard lock(mutex);
    toStart.emplace_back(id, std::move(request));
    multi->Wake();
}

void CurlTransport::Abort(int id)
{
    // An answer that already lies in `answers` stays there; DeliverAnswers drops it, as it finds
    // no completion.
    if (completions.erase(id) == 0)
        return;
    std::lock_guard lock(mutex);
    toAbort.push_back(id);
    multi->Wake();
}

void CurlTransport::DeliverAnswers()
{
    std::map<int, WebResponse> arrived;
    {
        std::lock_guard lock(mutex);
        // Swapped out so that the completions run without the lock. They may call Start or Abort,
        // which take the same mutex.
        arrived.swap(answers);
    }
    for (auto& [id, response] : arrived)
        if (const auto completion = completions.extract(id))
            completion.mapped()(std::move(response));
}

void CurlTransport::WaitForAnswers()
{
    if (completions.empty())
        return;
    const auto hasArrived = [this](const auto& entry) { return answers.contains(entry.first); };
    std::unique_lock lock(mutex);
    // Only ids above the last one waited for count. If 1 to 3 were waited for and 2 stayed silent,
    // the next call waits for 4 and later ones only, or not at all if there are none.
    hasAnswer.wait_for(lock, LONGEST_WAIT,
        [&] { return std::all_of(completions.upper_bound(lastIdWaitedFor), completions.end(), hasArrived); });
    lastIdWaitedFor = completions.rbegin()->first;
}

// The transport's thread

void CurlTransport::Run()
{
    BlockBrokenPipeSignal();
    while (TakeOrders())
    {
        for (auto& [id, response] : multi->Advance())
            Hand(id, std::move(response));
        multi->Sleep();
    }
    multi->RemoveAll();
}

bool CurlTransport::TakeOrders()
{
    std::unique_lock lock(mutex);
    if (isEnding)
        return false;
    // Both queues are emptied under one lock, which is given up before the slower work and before
    // Hand, which locks again.
    auto starts = std::exchange(toStart, {});
    const auto aborts = std::exchange(toAbort, {});
    lock.unlock();

    for (auto& [id, request] : starts)
    {
        try
        {
            multi->Add(id, std::make_unique<Transfer>(std::move(request), authorities));
        }
        catch (const std::exception& problem)
        {
            Hand(id, WebResponse::Failure(problem.what()));
        }
    }
    // After the starts, or a request that was started and aborted in the same round would be added
    // and go on running.
    for (const int id : aborts)
        multi->Remove(id);
    return true;
}

void CurlTransport::Hand(int id, WebResponse response)
{
    std::lock_guard lock(mutex);
    answers[id] = std::move(response);
    hasAnswer.notify_one();
}
