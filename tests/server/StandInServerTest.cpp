#include "server/StandInServer.h"

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

#include "ConsoleWatch.h"
#include "Fuzz.h"
#include "Matchers.h"
#include "engine/files/Assets.h"
#include "engine/files/Files.h"
#include "server/Signing.h"

using namespace std::chrono_literals;

namespace
{
using Query = std::multimap<std::string, std::string>;

// The signature fits exactly these other values, so changing one of them makes the query invalid.
const Query TOKEN_QUERY = {{"applicationId", "dev-app"}, {"semanticVersion", "1.0.0"}, {"sharedKey", "dev-shared"},
    {"nonce", "00000000-0000-4000-8000-000000000001"}, {"signature", "pIsJxP8TFODu603BbsCbxDipMjZkAsvoeSvw3DRkuRs="}};
const Query GDPR = {{"c", ""}, {"r", "GDPR"}};
const std::string IDENTIFIERS = R"({"identifiers":[{"value":"6f1c","type":"GID"}]})";

/// Each request is answered by a server that has just been started.
struct Server : testing::Test
{
    // The settings must be in the folder before the first server starts. The token is still empty
    // in this first request, and a refusal makes at() throw, which fails the test before its body
    // runs.
    Server()
    {
        Write("settings.json", Assets::Read("server/settings.json"));
        token = JsonOf(Get("/identity/token", TOKEN_QUERY)).at("token");
    }

    void Write(const std::string& file, const std::string& content) const
    {
        // Some files lie several folders deep, such as the promotion pictures.
        std::filesystem::create_directories((folder / file).parent_path());
        Files::Write(folder / file, content);
    }

    StandInServer Start() const
    {
        // The server gets a function and not a time, so it sees later changes of the clock. The
        // function refers to the fixture, which must outlive the server.
        return {folder, [this] { return now; }};
    }
    HttpAnswer Get(const std::string& path, const Query& query = {}) const
    {
        return Start().Answer({"GET", path, query, token});
    }
    HttpAnswer Post(const std::string& path, const std::string& body, const Query& query = GDPR) const
    {
        return Start().Answer({"POST", path, query, token, body});
    }
    static nlohmann::json JsonOf(const HttpAnswer& answer) { return nlohmann::json::parse(answer.body); }

    // Signs the values in the alphabetical order of their names, so 3 February 2027 in hard mode
    // starts as 3True222027. With a fitting signature even senseless values get past that check
    // and reach the ones behind it.
    HttpAnswer GetBoard(std::string d, std::string h, std::string m, std::string v, std::string y) const
    {
        return Get("/daily/board", {{"d", d}, {"h", h}, {"m", m}, {"v", v}, {"y", y},
                                       {"signature", Signing::Md5Hex(d + h + m + v + y + "devsaltaa")}});
    }

    const std::filesystem::path folder = DataFolder::Path() / "server";
    // Midnight UTC at the start of 17 December 2026; a token fetched now expires at 01:00.
    std::chrono::sys_seconds now{1'797'465'600s};
    std::string token;
};
}  // namespace

TEST_F(Server, GivesTokensOnlyForTheRightSignature)
{
    EXPECT_EQ(Get("/time").body, "<string>1797465600</string>");
    EXPECT_EQ(JsonOf(Get("/identity/token", TOKEN_QUERY))["expiresAt"], "2026-12-17T01:00:00Z");
    // Each parameter in turn is lengthened, emptied and replaced by a byte that isn't valid UTF-8.
    // The query is copied afresh, so one value is wrong at a time.
    for (const auto& [name, value] : TOKEN_QUERY)
        for (const std::string& wrong : {value + "x", std::string(), std::string("\xFF")})
        {
            Query query = TOKEN_QUERY;
            query.find(name)->second = wrong;
            EXPECT_EQ(Get("/identity/token", query).status, 401) << name;
        }
}

TEST_F(Server, WantsAGenuineTokenThatHasNotExpired)
{
    const std::string genuine = token;
    now += 59min;
    EXPECT_EQ(Get("/t/seen").status, 204);
    // Exactly an hour after it was issued the token is refused, so the moment of expiry no longer
    // belongs to its life.
    now += 1min;
    for (const std::string& refused : {genuine, "2" + genuine.substr(1), std::string()})
    {
        token = refused;
        for (const char* path : {"/t/seen", "/xpromo", "/rights/portability/1"})
            EXPECT_EQ(Get(path, GDPR).status, 401) << path;
        for (const char* path : {"/rights/consent", "/rights/revoke", "/rights/portability"})
            EXPECT_EQ(Post(path, IDENTIFIERS).status, 401) << path;
    }
    // The token is the empty one from the last round, so these paths answer without any. Posting
    // to the time gives 404 and not 401, as that path is known for GET.
    EXPECT_EQ(Get("/rights/version").status, 200);
    EXPECT_EQ(Get("/attr").status, 204);
    EXPECT_EQ(Post("/time", "").status, 404);
}

TEST_F(Server, ServesTheBoardOfADay)
{
    // Mode and parity of the year choose the file: normal mode in 2026 reads this one, hard mode
    // in 2027 the next.
    Write("boards/normal-even-years.txt", "12-16-one Easy\nAA\nAA\n\n12-17-two Easy\nAA.BB\nAA.BB\n");
    Write("boards/hard-odd-years.txt", "02-03-one Hard B=tBlock\nAA\nAA\n\n02-29-one Hard\nAA\nAA\n");
    Query query = {{"m", "12"}, {"d", "17"}, {"y", "2026"}, {"h", "False"}, {"v", "2"},
        {"signature", "da4483b3c5dabcac70174fba2af6e8a7"}};
    // The shape is listed row by row with -1 for a gap and otherwise the index of the cat. The id
    // is twice the date written as a number, here 2 x 20261217 = 40522434; hard mode adds 1, as
    // the next board shows.
    EXPECT_EQ(Get("/daily/board", query).body,
        R"({"version":2,"id":40522434,"date":"12/17/2026","isHardMode":false,)"
        R"("boardShape":{"_width":5,"_height":2,"data":[0,0,-1,1,1,0,0,-1,1,1]},)"
        R"("cats":[{"x":0,"y":0,"type":3,"isRedHerring":false},{"x":3,"y":0,"type":3,"isRedHerring":false}]})");
    // The day changes but the signature doesn't, hence 403 although the file has a board for the
    // 16th.
    query.find("d")->second = "16";
    EXPECT_EQ(Get("/daily/board", query).status, 403);

    EXPECT_THAT(GetBoard("3", "True", "2", "2", "2027").body,
        AllOf(HasSubstr(R"("id":40540407,"date":"2/3/2027","isHardMode":true)"), HasSubstr(R"("isRedHerring":true)")));
    // All six are signed properly, so the values themselves are refused: a day without a board, 29
    // February in a common year although the file lists it, an unknown mode, another version,
    // month 258, which would pass for 2 if cut to a byte, and a year too big for 32 bits.
    for (const HttpAnswer& answer : {GetBoard("4", "True", "2", "2", "2027"), GetBoard("29", "True", "2", "2", "2027"),
             GetBoard("17", "no", "12", "2", "2026"), GetBoard("3", "True", "2", "1", "2027"),
             GetBoard("3", "True", "258", "2", "2027"), GetBoard("3", "True", "2", "2", "99999999999")})
        EXPECT_EQ(answer.status, 404);

    // Hard mode in an even year needs a file that this test hasn't written, which is a fault of
    // the server and not of the request.
    ConsoleWatch::ExpectError("hard-even-years.txt");
    EXPECT_EQ(GetBoard("3", "True", "2", "2", "2026").status, 500);
}

TEST_F(Server, TakesDataRightsRequestsThatNameThePlayer)
{
    for (const char* path : {"/rights/consent", "/rights/revoke", "/rights/portability"})
    {
        EXPECT_EQ(Post(path, IDENTIFIERS).status, 200) << path;
        EXPECT_EQ(Post(path, IDENTIFIERS, {{"r", "none"}}).status, 400) << path;
        // From no text at all to an identifier with an empty value, each body lacks something that
        // names a player.
        for (const char* body : {"", "[]", "{}", R"({"identifiers":[]})", R"({"identifiers":[1]})",
                 R"({"identifiers":[{"value":"","type":"GID"}]})"})
            EXPECT_EQ(Post(path, body).status, 400) << path << body;
    }
    EXPECT_EQ(Post("/rights/consent", IDENTIFIERS, {{"r", "CCPA"}, {"optOut", "true"}}).status, 200);
    // The value is compared with its case, so True is not true.
    EXPECT_EQ(Post("/rights/consent", IDENTIFIERS, {{"r", "CCPA"}, {"optOut", "True"}}).status, 400);

    // One server takes all the damaged bodies. Any of them may be accepted or refused, but none
    // may end in an internal error.
    const StandInServer server = Start();
    ReadDamagedTexts({IDENTIFIERS},
        [&](std::string_view body) {
            EXPECT_NE(server.Answer({"POST", "/rights/consent", GDPR, token, std::string(body)}).status, 500);
        });
}

TEST_F(Server, TellsHowFarAClaimHasGot)
{
    const std::string code = JsonOf(Post("/rights/portability", IDENTIFIERS))["claimCode"];
    for (const char* status : {"Received", "Opened", "In Progress", "In Progress", "Completed"})
    {
        // The status follows the age of the claim: 0 hours, 20, 40, 60 and 80 in turn.
        EXPECT_EQ(JsonOf(Get("/rights/portability/" + code, GDPR)),
            (nlohmann::json{{"claimCode", code}, {"requestStatus", status}}));
        now += 20h;
        // Twenty hours outlast a token, so each round needs a new one.
        token = JsonOf(Get("/identity/token", TOKEN_QUERY))["token"];
    }
    for (const std::string& forged : {"0" + code.substr(1), code + "0", code.substr(0, 3), std::string()})
        EXPECT_EQ(Get("/rights/portability/" + forged, GDPR).status, 404) << forged;
}

TEST_F(Server, ServesPromotionsAndOnlyTheirPictures)
{
    Write("promotions/configuration.json", "// a remark\n{\"validationId\": \"new\"}");
    // A player who already has the current id gets an empty 204 instead of the configuration. The
    // remark in the file is dropped from the answer.
    EXPECT_EQ(Get("/xpromo", {{"validationId", "old"}}).body, R"({"validationId":"new"})");
    EXPECT_THAT(Get("/xpromo", {{"validationId", "new"}}), FieldsAre(204, "", _));

    // The text file and the outside picture really exist, so their 404 below comes from refusing
    // them and not from failing to find them.
    for (const char* file : {"promotions/pictures/a.png", "promotions/pictures/notes.txt", "promotions/outside.png"})
        Write(file, "bytes");
    EXPECT_THAT(Get("/img/a.png"), FieldsAre(200, "bytes", "image/png"));
    for (const char* path : {"/img/", "/img/b.png", "/img/notes.txt", "/img/../outside.png"})
        EXPECT_EQ(Get(path).status, 404) << path;
}
