#pragma once

#include <chrono>
#include <filesystem>
#include <string>
#include <vector>

#include "server/HttpServer.h"

class CatDefinitionCollection;

/// What the server knows from its start on. Nothing changes it afterwards, so its threads share it.
struct ServerContent
{
    /// An app that may ask for tokens.
    struct Application
    {
        std::string id, sharedKey, secret;
    };

    /// Throws when the folder's settings can't be read.
    static ServerContent Load(std::filesystem::path folder);

    std::filesystem::path folder;
    std::vector<Application> applications;
    /// Seals tokens and claim codes.
    std::string sealKey;
    std::string dailyBoardSalt;
    std::shared_ptr<const CatDefinitionCollection> cats;
};

/// One request with all that its answer may depend on.
struct Call
{
    const HttpRequest& request;
    const ServerContent& content;
    std::chrono::sys_seconds now;
    /// What follows the endpoint's own path: a claim code, or a picture's name.
    std::string name;
};

// Identity.cpp
HttpAnswer IssueToken(const Call& call);
bool HasValidToken(const Call& call);

// Time.cpp
HttpAnswer TellTime(const Call& call);

// DailyBoards.cpp
HttpAnswer ServeDailyBoard(const Call& call);

// DataRights.cpp
HttpAnswer TellRightsVersion(const Call& call);
HttpAnswer TakeConsent(const Call& call);
HttpAnswer TakeRevocation(const Call& call);
HttpAnswer TakePortabilityRequest(const Call& call);
HttpAnswer TellPortabilityStatus(const Call& call);

// Promotions.cpp
HttpAnswer ServePromotions(const Call& call);
HttpAnswer ServePromotionPicture(const Call& call);
HttpAnswer TakeTracker(const Call& call);
