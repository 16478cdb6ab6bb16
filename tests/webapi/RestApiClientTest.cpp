#include "network/webapi/RestApiClient.h"

#include <gmock/gmock.h>

#include "network/webapi/EngineHttpClient.h"
#include "network/webapi/ServerAddresses.h"
#include "network/webapi/UserData.h"
#include "support/GameTest.h"
#include "support/StandInApi.h"

namespace Vantor::Cubora {

using testing::ElementsAre;
using testing::HasSubstr;

// Client and User are the program's shared instances, while Api is new for each test, so the
// constructor has to point the client at the new server.
class ApiClient : public GameTest {
protected:
    ApiClient() {
        Connect(Api.SecureUrl());
        // Stores the keys of a new account in User, where the tests compare them with the server's
        // accounts.
        Client.Registered.Add(&_listener, [this](auto login, auto password, auto, auto) {
            User.SetPlayerPublicKey(login);
            User.SetPlayerPrivateKey(password);
        });
    }
    // The keys are handed over as they are at this moment, so whoever changes them in User has to
    // connect again, as HaveAnAccount does.
    void Connect(const std::string& host) {
        Client.Init(std::make_shared<EngineHttpClient>(), host, CloneId::Ironholm, Provider::Google, "5.0.5",
                    User.PlayerPublicKey(), User.PlayerPrivateKey());
    }
    void HaveAnAccount() {
        User.SetPlayerPublicKey("oldhand");
        // One assignment gives the server and the user the same password, so the sign-in that
        // follows will succeed.
        User.SetPlayerPrivateKey(Api.Accounts["oldhand"] = "open sesame");
        Connect(Api.SecureUrl());
    }
    // Spends one question on getting a token, then forgets its traces, so that a test sees just
    // its own requests and statuses.
    void SignIn() {
        HaveAnAccount();
        AskCoins();
        Engine::Settle();
        Api.Requests.clear();
        Heard.clear();
    }
    // Notes the status, whatever else it is told.
    auto Note() {
        // Takes any further arguments, so the same callback serves for success and failure of each
        // kind of request.
        return [this](int status, const auto&...) { Heard.push_back(status); };
    }
    ApiRequest AskCoins() { return Client.RequestCoins(Note(), Note()); }
    // What the server was asked since the last time.
    std::vector<std::string> Asked() {
        Engine::Settle();
        std::vector<std::string> lines;
        // Takes the list and leaves it empty, so that the next call starts afresh. "/api/Coins" is
        // told as "/Coins".
        for (const auto& request : std::exchange(Api.Requests, {})) {
            lines.push_back(request.Method + " " + request.Target.substr(strlen("/api")));
        }
        return lines;
    }

    StandInApi Api;
    RestApiClient& Client = RestApiClient::Instance();
    UserData& User = UserData::Instance();
    std::vector<int> Heard;

private:
    Engine::Subscriber _listener;
};

TEST_F(ApiClient, TheFirstRequestsWaitForOneRegistration) {
    AskCoins();
    AskCoins();
    Engine::Settle();
    // The requests are looked at here because Asked empties the list. Number 0 is the registration
    // and number 2 the second question, which must carry the headers too.
    EXPECT_EQ(Api.Requests.at(0).Body, R"({"ClientId":"ironholm","ProtocolVersion":"5.0.5","Clone":128,"Provider":1})");
    EXPECT_EQ(Api.Requests.at(2).Headers["api-version"], "1.0");
    EXPECT_EQ(Api.Requests.at(2).Headers["content-type"], "application/json");
    EXPECT_THAT(Asked(), ElementsAre("POST /Login/Register", "GET /Coins", "GET /Coins"));
    EXPECT_THAT(Heard, ElementsAre(200, 200));
    EXPECT_EQ(Api.Accounts.at(User.PlayerPublicKey()), User.PlayerPrivateKey());
}

TEST_F(ApiClient, ARefusedTokenIsWorthOneSignIn) {
    SignIn();
    // The server forgets the token while the client still holds it: the question fails, one
    // sign-in follows and the question is sent again.
    Api.Tokens.clear();
    AskCoins();
    EXPECT_THAT(Asked(), ElementsAre("GET /Coins", "POST /Login/Token", "GET /Coins"));
    // Now even a fresh token is refused. The client must pass on the 401 after one sign-in, or it
    // would go round for ever.
    Api.Route("GET", "/api/Coins", [](const auto&) { return StandInApi::Reply{"", 401}; });
    AskCoins();
    EXPECT_THAT(Asked(), ElementsAre("GET /Coins", "POST /Login/Token", "GET /Coins"));
    EXPECT_THAT(Heard, ElementsAre(200, 401));
}

TEST_F(ApiClient, OnlyRefusedKeysLeadToANewAccountAndTheyAreKept) {
    HaveAnAccount();
    // Refusals that say nothing against the keys themselves. Both questions wait for the same
    // sign-in and hear its status, and no registration follows.
    for (const auto& reply : {Api.Refusal(ErrorCode::UserWasBanned), Api.Refusal(ErrorCode::InvalidVersion),
                              StandInApi::Reply{"", 500}, StandInApi::Reply{"<h1>Bad gateway day</h1>", 400}}) {
        Api.Route("POST", "/api/Login/Token", [=](const auto&) { return reply; });
        AskCoins();
        AskCoins();
        EXPECT_THAT(Asked(), ElementsAre("POST /Login/Token"));
        EXPECT_THAT(std::exchange(Heard, {}), ElementsAre(reply.Status, reply.Status));
    }
    // An unknown user is the one refusal that leads to a new account. The old keys are written to
    // the preferences before they could be lost for good.
    Api.Route("POST", "/api/Login/Token", [](const auto&) { return StandInApi::Refusal(ErrorCode::UserNotFound); });
    AskCoins();
    EXPECT_THAT(Asked(), ElementsAre("POST /Login/Token", "POST /Login/Register", "GET /Coins"));
    EXPECT_NE(User.PlayerPublicKey(), "oldhand");
    EXPECT_EQ(Engine::Preferences::GetText("FormerKeys"), "oldhand open sesame\n");
    ExpectErrors(1);  // of that page
}

TEST_F(ApiClient, CancellingTheRequestThatSignsInEndsThoseThatWaitButNoLaterOne) {
    HaveAnAccount();
    // Holds back the first request, which is the sign-in, so that all three questions depend on it
    // when the cancelling begins.
    Api.Spoil(1, Mishap::Stall);
    const ApiRequest first = AskCoins(), second = AskCoins(), third = AskCoins();
    Engine::Settle();
    third->Cancel();
    first->Cancel();
    // Asked after the cancelling, this one must start a sign-in of its own, hence the second Token
    // request and the 200 at the end.
    AskCoins();
    EXPECT_THAT(Asked(), ElementsAre("POST /Login/Token", "POST /Login/Token", "GET /Coins"));
    EXPECT_THAT(Heard, ElementsAre(777, 777, 200));
}

TEST_F(ApiClient, OnlyAQuestionOnItsWayMayBeRepeated) {
    SignIn();
    // With both requests held back, the question may be repeated, but the purchase may not: sent
    // twice, it could be paid twice.
    Api.SpoilAll("", Mishap::Stall);
    const ApiRequest question = AskCoins(), purchase = Client.BuyItem({1}, Note(), Note());
    Engine::Settle();
    EXPECT_TRUE(question->CanRepeat());
    EXPECT_FALSE(purchase->CanRepeat());
    question->Cancel();
    Engine::Settle();
    EXPECT_THAT(Heard, ElementsAre(777));
    Api.Mend();
    Client.ProcessRequest(question->Clone());
    Engine::Settle();
    // The clone kept the callbacks of the cancelled question and brings the 200; the 400 is the
    // purchase's. Which of them comes first is not fixed, so the order is left open.
    EXPECT_THAT(Heard, testing::UnorderedElementsAre(777, 200, 400));
}

TEST_F(ApiClient, NothingIsSentToAStrangerOrInTheClear) {
    HaveAnAccount();
    // One flipped bit makes the expected key differ from the server's, so the client must give up
    // before it sends anything.
    ServerAddresses::Edit().ApiKey[100] ^= 1;
    AskCoins();
    Engine::Settle();
    // This name merely begins like the local address. A check of the beginning alone would take it
    // for this machine and allow it without encryption.
    Connect("http://127.0.0.1.example.invalid");
    AskCoins();
    EXPECT_THAT(Asked(), ElementsAre());
    EXPECT_THAT(Heard, ElementsAre(666, 666));
    EXPECT_THAT(errors.at(1), HasSubstr("not encrypted"));
    ExpectErrors(2);

    ServerAddresses::Edit().ApiKey = Api.Key();
    Connect(Api.SecureUrl());
    // Status 307 asks for the same method and body at the new place, so following it would send
    // the keys in the clear. The single request shows that it isn't followed.
    Api.Route("POST", "/api/Login/Token", [&](const auto&) {
        return StandInApi::Reply{"", 307, "Location: " + Api.Url() + "/api/elsewhere\r\n"};
    });
    AskCoins();
    EXPECT_THAT(Asked(), ElementsAre("POST /Login/Token"));
}

TEST_F(ApiClient, AHostileAccountIsRefusedAndNeverLogged) {
    // A token with a line break in it, an account without a password, JSON that is cut short, and
    // no text at all. None is accepted, so each round has to register anew, and "hush" marks what
    // must stay out of the log.
    for (const char* answer : {R"({"Token": "hush\r\nX: y", "Login": "a", "Password": "hush"})",
                               R"({"Token": "hush", "Login": "a"})", R"({"Token": "hush", "Password": "hush)", ""}) {
        Api.Route("POST", "/api/Login/Register", [=](const auto&) { return StandInApi::Reply{answer}; });
        AskCoins();
        EXPECT_THAT(Asked(), ElementsAre("POST /Login/Register"));
    }
    EXPECT_THAT(Heard, ElementsAre(666, 666, 666, 666));
    EXPECT_FALSE(User.PlayerRegistered());
    EXPECT_THAT(errors, testing::Each(testing::Not(HasSubstr("hush"))));
    ExpectErrors(4);
}

TEST_F(ApiClient, AnEmptyAnswerIsNoEmptyPurse) {
    SignIn();
    // A success without content holds no number of coins; it has to be reported as a failure, not
    // as a balance of zero.
    Api.Endpoint("GET", "/Coins", [](const auto&) { return StandInApi::Reply{"", 204}; });
    AskCoins();
    Engine::Settle();
    EXPECT_THAT(Heard, ElementsAre(666));
    ExpectErrors(1);
}

TEST_F(ApiClient, AnswersAreKeptUntilAFreshOneIsWanted) {
    SignIn();
    Client.RequestNews(3, Note(), Note(), false);
    Engine::Settle();
    // The answer for 3 also serves 5, with status 304 and nothing sent.
    EXPECT_TRUE(Client.RequestNews(5, Note(), Note(), false)->Cached());
    // A fresh answer is demanded for 6 and fails, yet the kept one survives and serves 7. After
    // InvalidateCache, 8 has to be sent.
    Api.Spoil(1, Mishap::Error);
    Client.RequestNews(6, Note(), Note(), true);
    Engine::Settle();
    Client.RequestNews(7, Note(), Note(), false);
    Client.InvalidateCache();
    Client.RequestNews(8, Note(), Note(), false);
    EXPECT_THAT(Asked(), ElementsAre("GET /news/3", "GET /news/6", "GET /news/8"));
    EXPECT_THAT(Heard, ElementsAre(204, 304, 500, 304, 204));
}

TEST_F(ApiClient, SearchesChangingCategoriesAndEmptyPagesAreNotKept) {
    SignIn();
    Api.Endpoint("GET", "/SharedWorlds", [](const auto& request) {
        const bool isEmpty = request.Query.at("category") == "EggWars";
        return StandInApi::Json(isEmpty ? SharedWorldsViewModel{} : SharedWorldsViewModel{{{{"7x"}}}});
    });
    // Each page is asked for twice, and the last column tells how many of the two reach the
    // server: 1 means that the answer was kept. In the search text "&" becomes %26, the space %20
    // and "ü" its two UTF-8 bytes.
    const std::tuple<SharedEditModel, std::string, size_t> Cases[] = {
        {{"TopLikes", "", 0, 19}, "TopLikes&pageStartIndex=0&pageEndIndex=19", 1},
        {{"TopLikes", "a&b ü", 0, 19}, "TopLikes&pageStartIndex=0&pageEndIndex=19&searchString=a%26b%20%C3%BC", 2},
        {{"New", "", 0, 19}, "New&pageStartIndex=0&pageEndIndex=19&searchString=", 2},
        {{"EggWars", "", 1, 30}, "EggWars&pageStartIndex=1&pageEndIndex=30", 2}};
    for (const auto& [page, query, transfers] : Cases) {
        for (int i = 0; i < 2; i++) {
            Client.RequestWorlds(page, nullptr, nullptr, false);
            Engine::Settle();
        }
        EXPECT_EQ(Asked(), std::vector(transfers, "GET /SharedWorlds?category=" + query));
    }
}

TEST_F(ApiClient, PurchasesAndNewIconsShowInWhatIsKept) {
    SignIn();
    Api.Skins = {{.Gender = 0, .SkinIndex = 2}, {.Gender = 1, .SkinIndex = 2}};
    // The answers for blueprints and worlds are fixed, so what changes in the second look comes
    // from the client's kept copies.
    SharedBlueprintsViewModel blueprints{{{{"1"}}, {{"2"}}, {{"3"}}}};
    Api.Answer("GET", "/SharedBlueprints", blueprints);
    Api.Answer("GET", "/SharedWorlds", SharedWorldsViewModel{{{{"7x"}}}});
    Api.Answer("POST", "/SharedBlueprints/Buy", CoinsViewModel{});
    Api.Answer("POST", "/SharedBlueprints/Huts/Unlock", UnlockBlueprintViewModel{blueprints.Infos[2]});
    std::string marks;
    auto mark = [&](const auto& list) {
        for (const auto& entry : list) marks += entry.IsPurchased ? '+' : '-';
    };
    // Gives one sign for each of two skins and three blueprints, then the world's icon digest,
    // which is empty at first: "-----".
    auto look = [&] {
        Client.RequestSkins([&](int, const auto& all) { mark(all.Skins); }, nullptr, false);
        Client.RequestBlueprints(
            {"Huts"}, [&](int, const auto& page) { mark(page.Infos); }, nullptr, false);
        Client.RequestWorlds(
            {"TopLikes"}, [&](int, const auto& page) { marks += page.Infos[0].ServerIconDigest; }, nullptr, false);
        Engine::Settle();
        return std::exchange(marks, "");
    };
    EXPECT_EQ(look(), "-----");
    Client.UpdateWordIconDigest("TopLikes", "7x", "new");
    Engine::Settle();
    EXPECT_EQ(Api.Requests.back().Body, R"({"Category":"TopLikes","WorldId":0,"IconDigest":"new"})");
    Client.BuySkin({Api.Skins[1]}, nullptr, nullptr);
    Client.BuyBlueprint({{1}}, nullptr, nullptr);
    Client.UnlockBlueprint("Huts", nullptr, nullptr);
    Engine::Settle();
    // Skins "-+", as the second was bought; blueprints "+-+", as the first was bought and the
    // third unlocked; then the new digest.
    EXPECT_EQ(look(), "-++-+new");
}

TEST_F(ApiClient, ValuesInAPathStayValues) {
    SignIn();
    // Unescaped, the dots and slashes would lead to another endpoint and the "?" would begin a
    // query.
    Client.WorldLiked("../../Coins?", nullptr);
    EXPECT_THAT(Asked(), ElementsAre("POST /Ratesharedworld/..%2F..%2FCoins%3F/Like"));
    Client.RequestHost({MultiplayerType::EggWars, 7}, nullptr, nullptr);
    EXPECT_THAT(Asked(), ElementsAre("GET /MultiplayerSettings/GetHost?multiplayerType=EggWars&worldId=7"));
}

}  // namespace Vantor::Cubora
