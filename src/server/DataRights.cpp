// Nothing is stored about a player, so there is nothing to hand out or to delete: requests are checked and confirmed.
// A claim code holds the minute of its request, a few digits that tell players apart, and a seal on both.

#include <algorithm>
#include <charconv>
#include <cstdio>

#include <nlohmann/json.hpp>

#include "server/Endpoints.h"
#include "server/Signing.h"

namespace
{
using namespace std::chrono_literals;

// A code has 7 + 3 + 6 = 16 hexadecimal digits. Seven digits hold over 268 million minutes, about
// 510 years from 1970. Changing a length makes the codes already given out unknown.
constexpr int MINUTE_DIGITS = 7, PLAYER_DIGITS = 3, SEAL_DIGITS = 6;

const HttpAnswer MALFORMED = {400, "The request lacks its regulation or its identifiers"};

bool NamesRegulation(const HttpRequest& request)
{
    return request.Parameter("r") == "GDPR" || request.Parameter("r") == "CCPA";
}

bool IsIdentifier(const nlohmann::json& entry)
{
    // The order matters: contains is false for anything but an object, and a constant object may
    // only be indexed by a key it has.
    const auto hasText = [&](const char* name)
    { return entry.contains(name) && entry[name].is_string() && entry[name] != ""; };
    return hasText("value") && hasText("type");
}

bool IsWellFormed(const HttpRequest& request)
{
    // Broken JSON gives a discarded value instead of an exception. Finding a key in that, or in
    // anything else that is no object, gives the end, so such bodies are refused below.
    const auto body = nlohmann::json::parse(request.body, nullptr, /*allow_exceptions*/ false);
    const auto identifiers = body.find("identifiers");
    // The check for an empty list is needed because all_of holds for one.
    return NamesRegulation(request) && identifiers != body.end() && identifiers->is_array() && !identifiers->empty() &&
           std::all_of(identifiers->begin(), identifiers->end(), IsIdentifier);
}

std::string Capitals(std::string digits)
{
    std::ranges::transform(digits, digits.begin(), [](char digit) { return digit >= 'a' ? digit - 'a' + 'A' : digit; });
    return digits;
}

// The word before the claim keeps this seal apart from those of players and tokens, which use the
// same key.
std::string Sealed(const std::string& claim, const ServerContent& content)
{
    return claim + Capitals(Signing::Seal(content.sealKey, "claim " + claim, SEAL_DIGITS));
}

// Progress is worked out from the age alone: 59 minutes is Received, exactly one hour is already
// Opened, and from 72 hours on it is Completed.
const char* StatusAfter(std::chrono::seconds age)
{
    return age < 1h ? "Received" : age < 24h ? "Opened" : age < 72h ? "In Progress" : "Completed";
}

// The code goes into the JSON unescaped, so it must come from Sealed or have been matched against
// it.
HttpAnswer ClaimRecord(const std::string& code, std::chrono::seconds age)
{
    return {
        200, R"({"claimCode":")" + code + R"(","requestStatus":")" + StatusAfter(age) + R"("})", "application/json"};
}
}  // namespace

HttpAnswer TellRightsVersion(const Call&)
{
    return {200, "1"};
}

HttpAnswer TakeConsent(const Call& call)
{
    const std::string optOut = call.request.Parameter("optOut");
    const bool isChoiceSound = optOut.empty() || optOut == "true" || optOut == "false";
    return IsWellFormed(call.request) && isChoiceSound ? HttpAnswer() : MALFORMED;
}

HttpAnswer TakeRevocation(const Call& call)
{
    return IsWellFormed(call.request) ? HttpAnswer() : MALFORMED;
}

HttpAnswer TakePortabilityRequest(const Call& call)
{
    if (!IsWellFormed(call.request))
        return MALFORMED;
    char minute[16];
    std::snprintf(
        minute, sizeof minute, "%0*X", MINUTE_DIGITS, static_cast<unsigned>(call.now.time_since_epoch() / 1min));
    // These digits come from the whole body, so the same body sent twice within a minute gets the
    // same code.
    const std::string player =
        Capitals(Signing::Seal(call.content.sealKey, "player " + call.request.body, PLAYER_DIGITS));
    return ClaimRecord(Sealed(minute + player, call.content), 0s);
}

HttpAnswer TellPortabilityStatus(const Call& call)
{
    const std::string& code = call.name;
    if (!NamesRegulation(call.request))
        return MALFORMED;
    // Seals the first ten characters again and compares the whole. A code of any length but 16
    // fails here, so the digits read below are sure to exist.
    if (!Signing::Matches(code, Sealed(code.substr(0, MINUTE_DIGITS + PLAYER_DIGITS), call.content)))
        return {404, "There is no such claim"};
    int minute = 0;
    std::from_chars(code.data(), code.data() + MINUTE_DIGITS, minute, 16);
    // The code's minute was rounded down, so a claim can seem up to 59 seconds older: made at
    // 10:00:40, it is Opened from 11:00:00 on.
    return ClaimRecord(code, call.now.time_since_epoch() - std::chrono::minutes(minute));
}
