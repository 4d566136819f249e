#pragma once

#include <filesystem>
#include <memory>

#include "core/app/KVNSingletonBehaviour.h"
#include "network/KVNRESTRequest.h"

class KVNNetworkAppToken;
class Texture;

/// The one place from which the game talks HTTP. Handlers run on the main thread, once, whatever goes wrong; nothing is
/// tried again. Only requests with the application token need the manager to be in the scene.
class KVNNetworkingManager : public KVNSingletonManagerBehaviour<KVNNetworkingManager>
{
public:
    using RESTResponseHandler = KVNRESTRequest::Handler;

    static constexpr int DEFAULT_TIME_OUT_SECONDS = 60;
    /// Of a downloaded picture, in pixels. Larger ones are refused.
    static constexpr int MAX_PICTURE_SIDE = 1024;

    KVNNetworkingManager();
    ~KVNNetworkingManager() override;

    // These never answer inside the call. A dictionary becomes the query.
    static std::shared_ptr<KVNRESTRequest> ExecuteAsyncRESTRequest(KVNRESTMethod method, const std::string& baseUrl,
        const std::string& path, RESTResponseHandler handler = {}, KVNRESTParameters parameters = {},
        int timeOutSeconds = DEFAULT_TIME_OUT_SECONDS);
    static std::shared_ptr<KVNRESTRequest> ExecuteAsyncRESTRequest(KVNRESTMethod method, const std::string& baseUrl,
        const std::string& path, RESTResponseHandler handler, const KVNRESTDictionary& query,
        int timeOutSeconds = DEFAULT_TIME_OUT_SECONDS);
    static std::shared_ptr<KVNRESTRequest> ExecuteRESTRequest(KVNRESTMethod method, const std::string& baseUrl,
        const std::string& path, RESTResponseHandler handler, KVNRESTParameters parameters, int timeOutSeconds);
    static std::shared_ptr<KVNRESTRequest> ExecuteRESTRequest(KVNRESTMethod method, const std::string& baseUrl,
        const std::string& path, RESTResponseHandler handler, const KVNRESTDictionary& query, int timeOutSeconds);

    /// Gets the application token first and sends it along. Without a token the handler gets a 401 of our own making;
    /// without the manager it gets that at once. A server that is not the maker's is asked without the token.
    static void ExecuteAsyncZentrovaRESTRequest(KVNRESTMethod method, const std::string& baseUrl,
        const std::string& path, RESTResponseHandler handler, KVNRESTParameters parameters = {},
        int timeOutSeconds = DEFAULT_TIME_OUT_SECONDS);

    static KVNRESTParameters DictionaryToRestParameters(const KVNRESTDictionary& dictionary);
    /// Leaves only ASCII letters, digits and "-_.~" as they are.
    static std::string UrlEncode(std::string_view text);
    /// MD5 over the sorted pairs, "a=1&b=2", or over their values alone, "12", and then the salt.
    static std::string CalcServerSignatureFromDictionary(
        KVNRESTDictionary dictionary, bool includeEncodedValues = true, std::string_view salt = "");

    // These take only PNG, JPEG and WebP pictures that can be shown.
    /// Succeeds when one came and the file is written; otherwise the file stays as it was.
    static void DownloadImageUrlToFile(const std::string& url, const std::filesystem::path& file,
        std::function<void(bool success)> callback = {}, int timeOutSeconds = DEFAULT_TIME_OUT_SECONDS);
    /// Null when none came. Every texture can be read here, whatever `readWrite` says.
    static void DownloadImageUrlToTexture(
        const std::string& url, bool readWrite, std::function<void(std::shared_ptr<const Texture> texture)> callback);

    void DoCreate() override;
    void DoFirstUpdate() override {}
    void DoUpdate(KVNTimeVals) override {}

    std::unique_ptr<KVNNetworkAppToken> zentrovaNetworkAppToken;
};
