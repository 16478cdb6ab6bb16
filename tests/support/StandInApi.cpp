/*
 * Answers the game's web requests from an account kept in memory. The constructor points the
 * program's server addresses here and adds the routes; their handlers read the JSON body, change
 * state such as Coins, Skins and Daily, and reply with view models. Routes added through Endpoint
 * need a token that NewSession gave out, while registering and logging in by password do not.
 * Name, coins and role are kept once for the whole server, so all logins share them.
 */
#include "support/StandInApi.h"

#include "network/webapi/EngineHttpClient.h"
#include "network/webapi/ServerAddresses.h"

namespace Vantor::Cubora {

StandInApi::StandInApi() {
    ServerAddresses& addresses = ServerAddresses::Edit();
    // Both addresses lead here, so it doesn't matter which of them the program picks.
    addresses.DefaultProductionServerUrl = addresses.DefaultDevelopServerUrl = SecureUrl();
    addresses.ApiKey = Key();
    EngineHttpClient::TransferTimeout = 200;  // it answers in frames, and a busy machine has long ones
    AddAccounts();
    AddCoins();
    AddShops();
    Endpoint("GET", "/news/*", [this](const Request& request) {
        // The path ends with a number to compare with: if News.Id is 3, /news/2 gets the news, and
        // /news/3 gets an empty reply.
        return News.Id > std::stoi(request.Rest) ? Json(News) : Reply{"", HttpStatus::NoContent};
    });
}

StandInApi::~StandInApi() {
    ServerAddresses& addresses = ServerAddresses::Edit();
    addresses.DefaultProductionServerUrl = addresses.DefaultDevelopServerUrl = addresses.ApiKey = "";
}

// Puts "/api" before the path and the token check before the handler. Tokens is read anew at each
// request, so taking a token out ends that session with Unauthorized. A new session leaves the
// older tokens valid.
void StandInApi::Endpoint(const std::string& method, const std::string& path, Handler handler) {
    Route(method, "/api" + path, [this, handler](const Request& request) {
        auto opens = [&](const std::string& token) { return request.Headers.at("authorization") == "Bearer " + token; };
        return std::ranges::any_of(Tokens, opens) ? handler(request) : Reply{"", HttpStatus::Unauthorized};
    });
}

StandInServer::Reply StandInApi::Refusal(ErrorCode code) {
    return {RecordJson::Write(ErrorViewModel{{{code, ""}}}), HttpStatus::BadRequest};
}

// Takes the price and answers with what is left, or refuses and takes nothing. With 100 coins, a
// price of 100 leaves 0, and 101 is refused.
StandInServer::Reply StandInApi::Charge(int price) {
    return price > Coins ? Refusal(ErrorCode::NotEnoughCoins) : Json(CoinsViewModel{Coins -= price});
}

LoginViewModel StandInApi::NewSession() {
    return {*Tokens.insert("token" + std::to_string(++_sessions)).first, UserName, {Coins}, Role};
}

void StandInApi::AddAccounts() {
    Route("POST", "/api/Login/Register", [this](const Request&) {
        // Queued names are used up one by one; once the queue is empty, the last name stays.
        if (!Names.empty()) UserName = Names.front(), Names.pop_front();
        // Has to come before the login is put together: it raises _sessions, whose number sets
        // this login and password apart from the earlier ones.
        const LoginViewModel session = NewSession();
        const std::string login = LoginStart + std::to_string(_sessions);
        // The assignment stores the password for later logins and also yields it for the reply.
        return Json(RegisterViewModel{session, login, Accounts[login] = "secret" + std::to_string(_sessions)});
    });
    Route("POST", "/api/Login/Token", [this](const Request& request) {
        const auto keys = RecordJson::Read<LoginEditModel>(request.Body);
        // Without the question to contains, the brackets would add an unknown login with an empty
        // password, and an empty password would then match it.
        const bool known = Accounts.contains(keys.Login) && Accounts[keys.Login] == keys.Password;
        return known ? Json(NewSession()) : Refusal(ErrorCode::InvalidUsernameOrPassword);
    });
    Endpoint("POST", "/Login/UpdateAuthorization", [this](const Request&) { return Json(NewSession()); });
    Endpoint("POST", "/Userinfo/UpdateUsername", [this](const Request& request) {
        UserName = RecordJson::Read<UserNameEditModel>(request.Body).UserName;
        return Reply{};
    });
}

void StandInApi::AddCoins() {
    Endpoint("GET", "/Coins", [this](const Request&) { return Json(CoinsViewModel{Coins}); });
    Endpoint("POST", "/Coins", [this](const Request& request) {
        const auto asked = RecordJson::Read<CoinsEditModel>(request.Body);
        // The insertion fails for an id that was there before, so a request sent twice is paid
        // once.
        if (!_transactions.insert(asked.TransactionId).second) {
            return Refusal(ErrorCode::TransactionHasBeenAlreadyCompleted);
        }
        // A request for coins gets the amount it names; other types get VideoReward, whatever
        // amount they name.
        return Json(CoinsViewModel{Coins += asked.Type == TransactionType::RequestCoins ? asked.Coins : VideoReward});
    });
    Endpoint("POST", "/QuestRewards", [this](const Request& request) {
        const auto quests = RecordJson::Read<QuestRewardsEditModel>(request.Body).QuestIds;
        // Pays for each id in the list: with a QuestReward of 10, three ids bring 30.
        return Json(CoinsViewModel{Coins += QuestReward * int(quests.size())});
    });
    Endpoint("GET", "/DailyReward", [this](const Request&) { return Json(Daily); });
    Endpoint("POST", "/DailyReward/Claim", [this](const Request&) {
        // Reads the flag and clears it in one step, so a second claim is refused until the flag is
        // set again.
        if (!std::exchange(Daily.CanClaim, false)) return Refusal(ErrorCode::DailyRewardWasAlreadyTaken);
        // Days count from 1 and the rewards start over after the last: of 7 rewards, day 7 takes
        // index 6 and day 8 index 0. The list mustn't be empty.
        return Json(CoinsViewModel{Coins += Daily.Rewards[(Daily.CurrentDay - 1) % Daily.Rewards.size()]});
    });
}

void StandInApi::AddShops() {
    Endpoint("GET", "/ItemsShop", [this](const Request&) { return Json(ItemsShopViewModel{Offers}); });
    Endpoint("POST", "/ItemsShop/Buy", [this](const Request& request) {
        const auto offer =
            std::ranges::find(Offers, RecordJson::Read<ItemsShopBuyEditModel>(request.Body).Id, &ShopItem::Id);
        // The price comes from the offer kept here, not from the request. The offer stays in the
        // list and can be bought again.
        return offer == Offers.end() ? Refusal(ErrorCode::NotFound) : Charge(offer->Price);
    });
    Endpoint("GET", "/Skins", [this](const Request&) { return Json(SkinsViewModel{Skins}); });
    Endpoint("POST", "/Skins/Buy", [this](const Request& request) {
        const ShopSkin wanted = RecordJson::Read<SkinsBuyEditModel>(request.Body).Item;
        for (ShopSkin& skin : Skins) {
            // Gender and index together name a skin; the same index may stand for another skin
            // under the other gender.
            if (skin.Gender != wanted.Gender || skin.SkinIndex != wanted.SkinIndex) continue;
            if (skin.IsPurchased) return Refusal(ErrorCode::AlreadyBought);
            // Decided before Charge lowers the coins: with 100 coins and a price of 60, 40 are
            // left, and the same comparison would then fail. It is the exact opposite of the test
            // in Charge, so a skin is marked just when it is paid for.
            skin.IsPurchased = skin.Price <= Coins;
            return Charge(skin.Price);
        }
        return Refusal(ErrorCode::NotFound);
    });
}

}  // namespace Vantor::Cubora
