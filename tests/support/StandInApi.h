#pragma once
#include <set>

#include "network/webapi/RestApiClient.h"
#include "network/webapi/records/RecordJson.h"
#include "support/StandInServer.h"

namespace Vantor::Cubora {

// The web API with accounts, coins, the daily reward, the shops and the news. While it lives it is the game's server:
// make it before StartProgram, as a member of the fixture. Tests set and read its fields at will.
//
//     Api.Answer("GET", "/SeasonEvents", SeasonEventsViewModel{…});
//     Api.Endpoint("POST", "/SharedBlueprints/Buy", [&](const auto&) { return Api.Charge(50); });
class StandInApi : public StandInServer {
public:
    StandInApi();
    ~StandInApi();

    // A route below "/api" that wants a valid token.
    void Endpoint(const std::string& method, const std::string& path, Handler handler);
    // One that always tells this record.
    template <class Record>
    void Answer(const std::string& method, const std::string& path, Record record) {
        Endpoint(method, path, [record](const Request&) { return Json(record); });
    }
    template <class Record>
    static Reply Json(const Record& record) {
        return {RecordJson::Write(record)};
    }
    static Reply Refusal(ErrorCode code);
    // The new balance, or NotEnoughCoins.
    Reply Charge(int price);

    std::map<std::string, std::string> Accounts;  // passwords by login
    std::set<std::string> Tokens;                 // clear them for a 401
    std::string Role = "User", UserName = "Wanderer";
    std::string LoginStart = "player";  // a number follows
    std::deque<std::string> Names;      // of new accounts, in turn; the last keeps for the others
    int Coins = 100;                    // one purse for all accounts
    int VideoReward = 25, QuestReward = 10;
    DailyRewardViewModel Daily{.CurrentDay = 3, .TimeLeft = 3600, .Rewards = {10, 20, 30, 40, 50, 60, 500}};
    std::vector<ShopItem> Offers;
    std::vector<ShopSkin> Skins;
    NewsViewModel News;  // told to those who know only older ones

private:
    void AddAccounts();
    void AddCoins();
    void AddShops();
    LoginViewModel NewSession();

    int _sessions = 0;
    std::set<std::string> _transactions;
};

}  // namespace Vantor::Cubora
