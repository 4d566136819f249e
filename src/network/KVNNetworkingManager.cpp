/*
 * Builds HTTP requests, sends them, and downloads pictures. The four REST calls without a token
 * meet in the ExecuteRESTRequest that takes parameters; it fills a WebRequest and hands it to
 * KVNRESTRequest::Send. ExecuteAsyncZentrovaRESTRequest comes there too, but first waits for a
 * token, puts it into a header and wraps the handler to notice a 401. Picture downloads bypass all
 * this: they go straight to the WebClient, and the picture's size is checked before anything is
 * decoded. The one piece of state is the token object, which exists from DoCreate on, so requests
 * with a token must come after that.
 */
#include "network/KVNNetworkingManager.h"

#include <algorithm>

#include "core/values/KVNHash.h"
#include "device/KVNUtils.h"
#include "engine/Engine.h"
#include "engine/files/Files.h"
#include "engine/pictures/PictureFile.h"
#include "engine/pictures/Texture.h"
#include "engine/web/WebClient.h"
#include "network/KVNNetworkAppToken.h"
#include "network/KVNServerTimeManager.h"

REGISTER_COMPONENT(KVNNetworkingManager);

namespace
{
using enum KVNRESTParameter::KVNParameterType;
using RESTResponseHandler = KVNNetworkingManager::RESTResponseHandler;

constexpr const char* APP_TOKEN_HEADER = "ApplicationToken";

// The enum value is the index, so this list must keep the order of KVNRESTMethod: GET is 0, HEAD
// is 4. A new method needs its verb at the same place here.
std::string VerbOf(KVNRESTMethod method)
{
    constexpr std::array verbs = {"GET", "POST", "PUT", "DELETE", "HEAD"};
    if (const auto index = static_cast<std::size_t>(method); index < verbs.size())
        return verbs[index];
    // Reached only by a number cast to the enum, such as 5.
    KVNLogger::LogErrorFormat("KVNNetworkingManager - Unable to convert verb: {0}", static_cast<int>(method));
    return {};
}

// Puts one slash between the parts: "host/" with "/time" gives "host/time", and so does "host"
// with "time". At most one slash is dropped from the path.
std::string JoinUrl(const std::string& baseUrl, const std::string& path)
{
    // Without a path no slash is added, so the base URL stays exactly as given.
    if (path.empty())
        return baseUrl;
    return baseUrl + (baseUrl.ends_with('/') ? "" : "/") + path.substr(path.starts_with('/') ? 1 : 0);
}

// Reads the request's method and extends its URL, so both must be set before the first call. The
// order of calls matters: later headers and bodies replace earlier ones, while query pairs add up.
void AddParameter(WebRequest& request, const KVNRESTParameter& parameter)
{
    switch (parameter.type)
    {
    case HttpHeader:
        // HTTP doesn't tell header names apart by case, so "accept" has to replace an earlier
        // "Accept" instead of standing beside it.
        std::erase_if(request.headers, [&](const auto& old) { return ToLower(old.first) == ToLower(parameter.name); });
        request.headers.emplace_back(parameter.name, parameter.value);
        break;
    case QueryString:
        // The URL may have a query already: "time?a=1" with the pair b=2 becomes "time?a=1&b=2",
        // while plain "time" gets "?b=2".
        request.url += request.url.find('?') == std::string::npos ? '?' : '&';
        request.url += FormatText("{0}={1}", KVNNetworkingManager::UrlEncode(parameter.name),
            KVNNetworkingManager::UrlEncode(parameter.value));
        break;
    case UploadData:
        if (request.method == "POST" || request.method == "PUT")
        {
            // An empty name means no body at all, whatever the value, and also takes back a body
            // that was set before.
            request.contentType = parameter.name;
            request.body = parameter.name.empty() ? std::nullopt : std::optional(parameter.value);
        }
        break;
    }
}

// Calls the handler inside the call, without touching the network. Callers must be ready for that.
void RefuseLocally(const RESTResponseHandler& handler, const char* reason)
{
    if (handler)
        handler({.errorMessage = reason,
            .responseStatus = KVNResponseStatus::Error,
            .statusCode = KVNHttpStatusCode::Unauthorized});
}

// Without a time manager in the scene the device's clock has to do; with one, currentTime makes
// the same choice until the server has answered.
KVNDateTime CurrentTime()
{
    const Ref<KVNServerTimeManager> serverTime = KVNServerTimeManager::instance();
    return serverTime ? serverTime->currentTime() : KVNDateTime::Now();
}

/// A token that the server refuses is forgotten, so that the next request gets a new one.
RESTResponseHandler WatchForRefusal(Ref<KVNNetworkAppToken> appToken, std::string token, RESTResponseHandler handler)
{
    // Everything is captured by copy, because the answer comes after the caller has returned. The
    // token object is therefore tested when the answer is there, not when the request leaves.
    return [=](const KVNRESTResponse& response)
    {
        // The token is forgotten before the handler runs, so a handler that asks again at once
        // doesn't get the refused one. The token that was sent is named, since another may have
        // taken its place meanwhile.
        if (appToken && response.statusCode == KVNHttpStatusCode::Unauthorized)
            appToken->ForgetRefusedToken(token);
        if (handler)
            handler(response);
    };
}

bool IsSmallEnough(Vector2Int size, const std::string& url)
{
    constexpr int MOST = KVNNetworkingManager::MAX_PICTURE_SIDE;
    // The longer side decides and the limit itself is allowed: 1024 x 1024 passes, 1025 x 10 does
    // not.
    const bool isSmall = std::max(size.x, size.y) <= MOST;
    if (!isSmall)
        KVNLogger::LogWarning(FormatText(
            "{0} is refused: it has {1} x {2} pixels, and no side may have more than {3}", url, size.x, size.y, MOST));
    return isSmall;
}

/// Gives nothing for what is no picture, such as the login page of a hotel, which answers 200 too. Drawings are left
/// out: only our own are known to be harmless.
void DownloadPicture(
    const std::string& url, int timeOutSeconds, std::function<void(std::optional<std::string> content)> completion)
{
    WebClient::instance().Send({.url = url, .timeOutSeconds = timeOutSeconds},
        [url, completion = std::move(completion)](WebResponse response)
        {
            // The size is read from the encoded bytes, so a picture with huge sides is turned away
            // before memory is spent on its pixels.
            const std::optional<Vector2Int> size = PictureFile::ReadSize(response.body);
            // The order of the tests matters: the size is read only if there is one, and the
            // warning about large pictures appears only for a real picture that came with a 200.
            const bool isGood = response.status == 200 && size && IsSmallEnough(*size, url);
            completion(isGood ? std::optional(std::move(response.body)) : std::nullopt);
        });
}

TexturePtr TryToDecode(const std::string& content)
{
    // A readable size doesn't prove that the rest of the picture is intact, so decoding may still
    // throw; the caller then gets null.
    try
    {
        return Texture::FromPixels("downloaded picture", Pixels::Decode(content));
    }
    catch (const std::exception&)
    {
        return nullptr;
    }
}

bool TryToWritePicture(const std::filesystem::path& file, const std::string& content)
{
    try
    {
        // The pixels are thrown away: decoding is only a test. It must come before the write, so
        // that a damaged download throws while the old file is still untouched. What gets written
        // are the bytes as they came.
        Pixels::Decode(content);
        Files::Write(file, content);
        return true;
    }
    catch (const std::exception&)
    {
        return false;
    }
}
}  // namespace

// Constructor and destructor stand here because the header only declares KVNNetworkAppToken, and a
// unique_ptr needs the whole type to delete it.
KVNNetworkingManager::KVNNetworkingManager() = default;

KVNNetworkingManager::~KVNNetworkingManager() = default;

void KVNNetworkingManager::DoCreate()
{
    KVNSingletonManagerBehaviour::DoCreate();
    // Until this has run, ExecuteAsyncZentrovaRESTRequest finds no token object and refuses
    // requests locally.
    zentrovaNetworkAppToken = std::make_unique<KVNNetworkAppToken>();
}

// Requests

std::shared_ptr<KVNRESTRequest> KVNNetworkingManager::ExecuteAsyncRESTRequest(KVNRESTMethod method,
    const std::string& baseUrl, const std::string& path, RESTResponseHandler handler, KVNRESTParameters parameters,
    int timeOutSeconds)
{
    return ExecuteRESTRequest(method, baseUrl, path, std::move(handler), std::move(parameters), timeOutSeconds);
}

std::shared_ptr<KVNRESTRequest> KVNNetworkingManager::ExecuteAsyncRESTRequest(KVNRESTMethod method,
    const std::string& baseUrl, const std::string& path, RESTResponseHandler handler, const KVNRESTDictionary& query,
    int timeOutSeconds)
{
    return ExecuteRESTRequest(method, baseUrl, path, std::move(handler), query, timeOutSeconds);
}

std::shared_ptr<KVNRESTRequest> KVNNetworkingManager::ExecuteRESTRequest(KVNRESTMethod method,
    const std::string& baseUrl, const std::string& path, RESTResponseHandler handler, const KVNRESTDictionary& query,
    int timeOutSeconds)
{
    // A dictionary can only become query pairs; headers and a body need the overload with
    // parameters.
    return ExecuteRESTRequest(
        method, baseUrl, path, std::move(handler), DictionaryToRestParameters(query), timeOutSeconds);
}

std::shared_ptr<KVNRESTRequest> KVNNetworkingManager::ExecuteRESTRequest(KVNRESTMethod method,
    const std::string& baseUrl, const std::string& path, RESTResponseHandler handler, KVNRESTParameters parameters,
    int timeOutSeconds)
{
    // Method and URL are filled in before the loop, because AddParameter looks at the one and
    // appends to the other.
    WebRequest request{.method = VerbOf(method),
        .url = JoinUrl(baseUrl, path),
        .userAgent = KVNUtils::GetUserAgentString(),
        .timeOutSeconds = timeOutSeconds};
    for (const KVNRESTParameter& parameter : parameters)
        AddParameter(request, parameter);
    // The parameters are moved only now that the loop has read them; they travel on to come back
    // in the response.
    return KVNRESTRequest::Send(std::move(request), std::move(parameters), std::move(handler));
}

void KVNNetworkingManager::ExecuteAsyncZentrovaRESTRequest(KVNRESTMethod method, const std::string& baseUrl,
    const std::string& path, RESTResponseHandler handler, KVNRESTParameters parameters, int timeOutSeconds)
{
    const Ref<KVNNetworkAppToken> appToken = instance() ? instance()->zentrovaNetworkAppToken.get() : nullptr;
    if (!appToken)
        return RefuseLocally(handler, "KVNNetworkingManager is not initialized");
    // The test gets the joined URL, the same one that the request is built on, and not just the
    // base.
    if (!appToken->MayBeSentTo(JoinUrl(baseUrl, path)))
    {
        ExecuteRESTRequest(method, baseUrl, path, std::move(handler), std::move(parameters), timeOutSeconds);
        return;
    }

    // The lambda copies its captures, as the token may arrive long after this function has
    // returned.
    appToken->GetTokenAsync(CurrentTime(),
        [=](const std::string& token)
        {
            // An empty text is how a failed token request shows itself. The real request is then
            // never sent.
            if (token.empty())
                return RefuseLocally(handler, "Zentrova AppToken is invalid and cannot be refreshed");
            KVNRESTParameters withToken = parameters;
            // The captured parameters are const, hence the copy. The token goes first, so a header
            // of the same name among the caller's parameters would replace it in AddParameter.
            withToken.emplace(withToken.begin(), APP_TOKEN_HEADER, token, HttpHeader);
            ExecuteRESTRequest(
                method, baseUrl, path, WatchForRefusal(appToken, token, handler), std::move(withToken), timeOutSeconds);
        });
}

// Texts

KVNRESTParameters KVNNetworkingManager::DictionaryToRestParameters(const KVNRESTDictionary& dictionary)
{
    KVNRESTParameters parameters;
    // A missing value is sent as an empty one: {"m", 12} and {"h", nullopt} become "m=12&h=".
    for (const auto& [name, value] : dictionary)
        parameters.emplace_back(name, value.value_or(""), QueryString);
    return parameters;
}

// Works byte by byte, so a letter beyond ASCII gives several groups: "é" in UTF-8 becomes
// "%C3%A9". A space becomes "%20", not "+".
std::string KVNNetworkingManager::UrlEncode(std::string_view text)
{
    constexpr std::string_view UNRESERVED = "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789-_.~";
    constexpr std::string_view DIGITS = "0123456789ABCDEF";
    std::string encoded;
    for (const char sign : text)
    {
        // Where char is signed, bytes from 128 up would be negative, and the shift below would
        // give an index outside DIGITS.
        const auto byte = static_cast<unsigned char>(sign);
        if (UNRESERVED.find(sign) != std::string_view::npos)
            encoded += sign;
        else
            encoded += {'%', DIGITS[byte >> 4], DIGITS[byte & 15]};
    }
    return encoded;
}

std::string KVNNetworkingManager::CalcServerSignatureFromDictionary(
    KVNRESTDictionary dictionary, bool includeEncodedValues, std::string_view salt)
{
    // The case of a key doesn't count for the order, and keys that differ only in case stay as the
    // caller had them. The dictionary was taken by value, so the caller's own order is unchanged.
    std::ranges::stable_sort(dictionary, {}, [](const auto& entry) { return ToLower(entry.first); });
    std::string text;
    // Only values are encoded, keys go in as they are. {"B", 2} and {"a", "x y"} give
    // "a=x%20y&B=2", or "x%20y2" without keys. A null value adds nothing in either form, but is
    // logged only in the first.
    for (std::size_t index = 0; index < dictionary.size(); ++index)
    {
        const auto& [key, value] = dictionary[index];
        if (value && includeEncodedValues)
            text += (index > 0 ? "&" : "") + key + "=" + UrlEncode(value->text);
        else if (value)
            text += UrlEncode(value->text);
        else if (includeEncodedValues)
            KVNLogger::LogErrorFormat(
                "The following dictionary value for the Server Signature is null and cannot be encoded: {0}", key);
    }
    // The salt follows directly, without a separator and without encoding.
    return CalcMD5(text.append(salt));
}

// Downloads

void KVNNetworkingManager::DownloadImageUrlToFile(const std::string& url, const std::filesystem::path& file,
    std::function<void(bool success)> callback, int timeOutSeconds)
{
    // Gives the steps below something to call, so they needn't test for a callback each time.
    if (!callback)
        callback = [](bool) {};
    DownloadPicture(url, timeOutSeconds,
        [file, callback](std::optional<std::string> content)
        {
            if (!content)
                return callback(false);
            Engine& engine = Engine::instance();
            // Decoding and writing are slow, so they happen on the file worker. TryToWritePicture
            // is an argument and thus finishes there before CallNextFrame is called; only its
            // result goes back with the callback.
            engine.fileWorker().Do([&engine, file, callback, content = std::move(*content)]() mutable
                { engine.CallNextFrame(std::bind_front(std::move(callback), TryToWritePicture(file, content))); });
        });
}

void KVNNetworkingManager::DownloadImageUrlToTexture(
    const std::string& url, bool /*readWrite*/, std::function<void(TexturePtr texture)> callback)
{
    DownloadPicture(url, DEFAULT_TIME_OUT_SECONDS,
        [callback = std::move(callback)](std::optional<std::string> content)
        {
            // Unlike the download to a file, this decodes right here in the completion, and not at
            // all when nobody listens. A failed download and an undecodable picture both give
            // null.
            if (callback)
                callback(content ? TryToDecode(*content) : nullptr);
        });
}
