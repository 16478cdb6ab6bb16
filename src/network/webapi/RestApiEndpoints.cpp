// The client's operations: their paths, records and caches.
#include <fmt/format.h>

#include <charconv>

#include "network/webapi/RESTApiRequest.h"
#include "network/webapi/RestApiCaches.h"
#include "network/webapi/ServerAddresses.h"
#include "network/webapi/records/RecordJson.h"
#include "shared/util/EnumNames.h"

namespace Vantor::Cubora {

namespace {

// For a path or a query.
std::string Escaped(const std::string& text) {
    // Works byte by byte, so a UTF-8 character becomes several escapes: "a é" gives "a%20%C3%A9".
    // A slash is escaped as well, which keeps an id within one segment of a path.
    std::string escaped;
    for (uint8_t c : text) {
        // The byte is unsigned and below 0x80 before isalnum sees it, so the locale cannot let a
        // high byte through unescaped.
        const bool unreserved = (c < 0x80 && std::isalnum(c)) || c == '-' || c == '.' || c == '_' || c == '~';
        escaped += unreserved ? std::string(1, char(c)) : fmt::format("%{:02X}", c);
    }
    return escaped;
}

// For "/SharedWorlds", category "EggWars" and indices 0 and 20 this gives
// "/SharedWorlds?category=EggWars&pageStartIndex=0&pageEndIndex=20". With search, "&searchString="
// follows even if the search text is empty. The category and the search text are escaped, the
// catalogue is taken as it is.
std::string PagePath(const char* catalogue, const SharedEditModel& page, bool withSearch) {
    return fmt::format("{}?category={}&pageStartIndex={}&pageEndIndex={}{}", catalogue, Escaped(page.Category),
                       page.PageStartIndex, page.PageEndIndex,
                       withSearch ? "&searchString=" + Escaped(page.SearchString) : "");
}

// `before` sees the record first.
template <class T>
WebAnswer<std::string> Decoded(WebAnswer<T> onComplete,
                               std::type_identity_t<std::function<void(const T&)>> before = nullptr) {
    // T is deduced from onComplete alone; type_identity_t keeps `before` out of the deduction, so
    // a plain lambda can be passed for it. Both callbacks may be null, and `before` runs even when
    // nobody waits for the record.
    return [onComplete, before](int status, const std::string& text) {
        // Silence must not read as an empty purse.
        if (std::is_same_v<T, CoinsViewModel> && RecordJson::IsNone(text)) {
            // Thrown ahead of both callbacks, so a purchase whose answer has no balance neither
            // marks anything in the caches nor reaches onComplete.
            throw RecordJson::Unreadable("The answer lacks the balance");
        }
        const T record = RecordJson::Read<T>(text);
        // Runs ahead of onComplete, so a caller that asks for the cached record from its callback
        // already finds it changed.
        if (before) before(record);
        if (onComplete) onComplete(status, record);
    };
}

// Leaves out the text of an answer, or the reasons of a failure.
auto StatusOnly(std::function<void(int)> callback) {
    // The generic second parameter lets the same lambda serve as a WebAnswer, which gets text, and
    // as a WebRefusal, which gets an ErrorViewModel. A null callback still yields something that
    // can be called.
    return [callback](int status, const auto&) {
        if (callback) callback(status);
    };
}

// Of a catalogue, which may have filled the next time.
template <class T>
bool IsEmptyPage(const T& record) {
    // A record counts as a catalogue if it has a member Infos; the others are never taken for
    // empty. A new record type with that member gets this treatment without further code.
    if constexpr (requires { record.Infos; }) return record.Infos.empty();
    return false;
}

}  // namespace

// Either calls back at once from the slot or sends a GET whose answer fills the slot. The slot
// comes by reference and is written when the answer arrives, so it must stay at its address until
// then.
template <class T>
ApiRequest RestApiClient::GetCached(const std::string& path, std::shared_ptr<T>& slot, WebAnswer<T> onComplete,
                                    WebFailure onFail, bool updateCache) {
    // The copy keeps the record alive during the callback, even if that invalidates the cache or
    // the slot is filled anew.
    if (const auto kept = slot; kept && !updateCache) {
        if (onComplete) onComplete(HttpStatus::NotModified, *kept);
        // The default constructor makes a request that is done and reports Cached, so the caller
        // gets a handle here too.
        return std::make_shared<RESTApiRequest>();
    }
    auto answered = [&slot, onComplete](int status, const std::string& text) {
        const auto record = std::make_shared<T>(RecordJson::Read<T>(text));
        // A 204 has no text by its nature and counts as an answer. With another status, a text
        // that holds nothing does not, though onComplete still receives the record read from it.
        const bool isAnswer = status == HttpStatus::NoContent || !RecordJson::IsNone(text);
        // Null also drops an older record. A 200 with a filled page is kept; a 200 with an empty
        // Infos clears the slot, so the next call asks the server again.
        slot = isAnswer && !IsEmptyPage(*record) ? record : nullptr;
        if (onComplete) onComplete(status, *record);
    };
    // A failure does not touch the slot: after a failed refresh the earlier record is still there
    // for calls without updateCache.
    return Get(path, answered, StatusOnly(onFail));
}

// --- The account

ApiRequest RestApiClient::UpdateAuthorization(UpdateAuthorizationEditModel model, WebAnswer<LoginViewModel> onComplete,
                                              WebFailure onFail) {
    // The model is taken by value so that the client id can be filled in here; whatever the caller
    // put there is replaced.
    model.ClientId = ServerAddresses::Get().ClientId;
    // Replaces the token for requests built from now on. Unlike Login it raises no event and does
    // not run the queue, and since it goes through Post it waits for a sign-in itself if there is
    // no token.
    auto takeToken = [this](const LoginViewModel& account) { TakeToken(account.Token); };
    return Post("/Login/UpdateAuthorization", RecordJson::Write(model), Decoded(onComplete, takeToken),
                StatusOnly(onFail));
}

ApiRequest RestApiClient::UpdatePlayerName(const UserNameEditModel& model, WebSuccess onComplete, WebFailure onFail) {
    // The answer's text is dropped, so the caller learns the status and no more.
    return Post("/Userinfo/UpdateUsername", RecordJson::Write(model), StatusOnly(onComplete), StatusOnly(onFail));
}

ApiRequest RestApiClient::RequestNames(WebAnswer<NicknamesViewModel> onComplete, WebFailure onFail) {
    return Get("/Nicknames", Decoded(onComplete), StatusOnly(onFail));
}

// --- Coins, rewards and shops

ApiRequest RestApiClient::RequestCoins(WebAnswer<CoinsViewModel> onComplete, WebFailure onFail) {
    // Not cached, so each call asks the server. An answer without a balance is refused by Decoded
    // rather than reported as a record.
    return Get("/Coins", Decoded(onComplete), StatusOnly(onFail));
}

ApiRequest RestApiClient::RequestToAddCoins(const CoinsEditModel& model, WebAnswer<CoinsViewModel> onComplete,
                                            WebFailure onFail) {
    return Post("/Coins", RecordJson::Write(model), Decoded(onComplete), StatusOnly(onFail));
}

ApiRequest RestApiClient::RequestDailyReward(WebAnswer<DailyRewardViewModel> onComplete, WebFailure onFail) {
    return Get("/DailyReward", Decoded(onComplete), StatusOnly(onFail));
}

ApiRequest RestApiClient::ClaimDailyReward(WebAnswer<CoinsViewModel> onComplete, WebFailure onFail) {
    return Post("/DailyReward/Claim", "", Decoded(onComplete), StatusOnly(onFail));
}

ApiRequest RestApiClient::RequestCoinsForQuests(const QuestRewardsEditModel& model,
                                                WebAnswer<CoinsViewModel> onComplete, WebFailure onFail) {
    return Post("/QuestRewards", RecordJson::Write(model), Decoded(onComplete), StatusOnly(onFail));
}

ApiRequest RestApiClient::RequestShopItems(WebAnswer<ItemsShopViewModel> onComplete, WebFailure onFail,
                                           bool updateCache) {
    // The slot and the callback must agree on the record type, as GetCached deduces T from both.
    return GetCached("/ItemsShop", _caches->Of.ShopItems, onComplete, onFail, updateCache);
}

ApiRequest RestApiClient::BuyItem(const ItemsShopBuyEditModel& model, WebAnswer<CoinsViewModel> onComplete,
                                  WebRefusal onFail) {
    // The failure callback goes in whole, without StatusOnly, so the caller also gets the server's
    // reasons for refusing the purchase.
    return Post("/ItemsShop/Buy", RecordJson::Write(model), Decoded(onComplete), onFail);
}

ApiRequest RestApiClient::RequestSkins(WebAnswer<SkinsViewModel> onComplete, WebFailure onFail, bool updateCache) {
    return GetCached("/Skins", _caches->Of.Skins, onComplete, onFail, updateCache);
}

ApiRequest RestApiClient::BuySkin(const SkinsBuyEditModel& model, WebAnswer<CoinsViewModel> onComplete,
                                  WebRefusal onFail) {
    // The item is copied because the model is the caller's reference and may be gone when the
    // answer comes.
    auto markBought = [this, bought = model.Item](const CoinsViewModel&) {
        // The skins may not have been loaded yet, or may have been invalidated while the purchase
        // was under way. There is nothing to mark then.
        if (!_caches->Of.Skins) return;
        for (ShopSkin& skin : _caches->Of.Skins->Skins) {
            // Gender and index must both match; the same index under another gender is left alone.
            // The kept record is changed in place, so RequestSkins can show the purchase without
            // asking the server.
            if (skin.Gender == bought.Gender && skin.SkinIndex == bought.SkinIndex) skin.IsPurchased = true;
        }
    };
    return Post("/Skins/Buy", RecordJson::Write(model), Decoded(onComplete, markBought), onFail);
}

// --- Settings and news

ApiRequest RestApiClient::RequestSocialInfo(WebAnswer<SocialViewModel> onComplete, WebFailure onFail,
                                            bool updateCache) {
    return GetCached("/Social", _caches->Of.Social, onComplete, onFail, updateCache);
}

ApiRequest RestApiClient::RequestRateUs(WebAnswer<RateUsViewModel> onComplete, WebFailure onFail, bool updateCache) {
    return GetCached("/RateUs", _caches->Of.RateUs, onComplete, onFail, updateCache);
}

ApiRequest RestApiClient::RequestAdvertising(WebAnswer<AdvertisingViewModel> onComplete, WebFailure onFail,
                                             bool updateCache) {
    return GetCached("/Advertising", _caches->Of.Advertising, onComplete, onFail, updateCache);
}

ApiRequest RestApiClient::RequestSeasonEvents(WebAnswer<SeasonEventsViewModel> onComplete, WebFailure onFail,
                                              bool updateCache) {
    // This slot lies outside `Of`, so InvalidateCache leaves it filled. A new answer takes
    // updateCache, or a Reset, which replaces all caches.
    return GetCached("/SeasonEvents", _caches->SeasonEvents, onComplete, onFail, updateCache);
}

ApiRequest RestApiClient::RequestPromo(WebAnswer<PromoViewModel> onComplete, WebFailure onFail, bool updateCache) {
    return GetCached("/Promo", _caches->Of.Promo, onComplete, onFail, updateCache);
}

ApiRequest RestApiClient::RequestVersionState(WebAnswer<VersionStateViewModel> onComplete, WebFailure onFail,
                                              bool updateCache) {
    return GetCached("/VersionState", _caches->Of.Version, onComplete, onFail, updateCache);
}

ApiRequest RestApiClient::RequestNews(int newsId, WebAnswer<NewsViewModel> onComplete, WebFailure onFail,
                                      bool updateCache) {
    // The slot knows nothing of the id: with the answer for 5 kept, a call for 6 gets the record
    // of 5 unless updateCache is true.
    return GetCached(fmt::format("/news/{}", newsId), _caches->Of.News, onComplete, onFail, updateCache);
}

// --- Playing together

ApiRequest RestApiClient::RequestHost(const MultiplayerHostEditModel& model,
                                      WebAnswer<MultiplayerHostViewModel> onComplete, WebFailure onFail) {
    // The multiplayer type goes into the query as the text from ToString. The answer is not kept,
    // so each call asks anew.
    return Get(fmt::format("/MultiplayerSettings/GetHost?multiplayerType={}&worldId={}",
                           ToString(model.MultiplayerType), model.WorldId),
               Decoded(onComplete), StatusOnly(onFail));
}

ApiRequest RestApiClient::RequestMultiplayerVisibility(WebAnswer<MultiplayerVisibilityViewModel> onComplete,
                                                       WebFailure onFail, bool updateCache) {
    return GetCached("/MultiplayerSettings/GetVisibility", _caches->Of.MultiplayerVisibility, onComplete, onFail,
                     updateCache);
}

ApiRequest RestApiClient::RequestMultiplayerOnline(WebAnswer<MultiplayerOnlineViewModel> onComplete,
                                                   WebFailure onFail) {
    return Get("/MultiplayerOnline", Decoded(onComplete), StatusOnly(onFail));
}

// --- Shared worlds

ApiRequest RestApiClient::RequestWorlds(const SharedEditModel& page, WebAnswer<SharedWorldsViewModel> onComplete,
                                        WebFailure onFail, bool updateCache) {
    // Only the categories that Caches lists at the start are kept. `contains` is used because
    // operator[] would add an unknown category and so make it a kept one from the next call on.
    const bool kept = page.SearchString.empty() && _caches->Worlds.contains(page.Category);
    // A kept page has no search text, so the parameter is left out. A category that is not kept
    // sends it even when empty.
    const std::string path = PagePath("/SharedWorlds", page, !kept);
    if (!kept) return Get(path, Decoded(onComplete), StatusOnly(onFail));
    // Creates an empty slot the first time a page is asked for. Adding entries to a std::map does
    // not move the others, so references held by requests under way stay valid. The start index is
    // not part of the key: 0 to 20 and 10 to 20 share one slot.
    return GetCached(path, _caches->Worlds[page.Category][page.PageEndIndex], onComplete, onFail, updateCache);
}

ApiRequest RestApiClient::RequestBenchmark(WebAnswer<BenchmarkViewModel> onComplete, WebFailure onFail,
                                           bool updateCache) {
    return GetCached("/Benchmark", _caches->Of.Benchmark, onComplete, onFail, updateCache);
}

ApiRequest RestApiClient::WorldDownloaded(const std::string& worldId, WebSuccess onComplete) {
    // No failure callback is given, so a failure stays silent; Build copes with the null. The
    // request still waits for a sign-in like any other.
    return Post(fmt::format("/Ratesharedworld/{}/Download", Escaped(worldId)), "", StatusOnly(onComplete), nullptr);
}

ApiRequest RestApiClient::WorldLiked(const std::string& worldId, WebSuccess onComplete) {
    return Post(fmt::format("/Ratesharedworld/{}/Like", Escaped(worldId)), "", StatusOnly(onComplete), nullptr);
}

ApiRequest RestApiClient::UpdateWordIconDigest(const std::string& category, const std::string& worldId,
                                               const std::string& iconDigest) {
    // Uses find so that an unknown category is not added to the kept ones.
    if (const auto pages = _caches->Worlds.find(category); pages != _caches->Worlds.end()) {
        // The kept pages get the new digest at once, before the server has answered and whatever
        // it will say.
        for (auto& [end, page] : pages->second) {
            // A slot is null after InvalidateCache, after an answer that was not worth keeping, or
            // while its first answer is on its way.
            if (!page) continue;
            // Stops at the first match within a page but goes on to the other pages, since the
            // world may be listed in several of them.
            const auto world = std::ranges::find(page->Infos, worldId, &SharedWorldInfo::UniqeId);
            if (world != page->Infos.end()) world->ServerIconDigest = iconDigest;
        }
    }
    UpdateIconDigestEditModel model{.Category = category, .IconDigest = iconDigest};
    const char* idEnd = worldId.data() + worldId.size();
    // The whole text has to be a number: "123" gives 123, while "12ab" stops at the "a" after 12
    // was already written, so the id is set back to 0.
    if (std::from_chars(worldId.data(), idEnd, model.WorldId).ptr != idEnd) model.WorldId = 0;
    // Neither callback is given; the caller can follow the outcome only through the returned
    // request.
    return Post("/SharedWorlds/UpdateIconDigest", RecordJson::Write(model), nullptr, nullptr);
}

ApiRequest RestApiClient::UploadSharedWorldInitialize(const UploadSharedWorldInitializeEditModel& model,
                                                      WebAnswer<UploadSharedWorldInitializeViewModel> onComplete,
                                                      WebFailure onFail) {
    // The caller gets the decoded record here, while UploadSharedWorldComplete hands on just the
    // status.
    return Post("/UploadSharedWorld/Initialize", RecordJson::Write(model), Decoded(onComplete), StatusOnly(onFail));
}

ApiRequest RestApiClient::UploadSharedWorldComplete(const UploadSharedWorldCompleteEditModel& model,
                                                    WebSuccess onComplete, WebFailure onFail) {
    return Post("/UploadSharedWorld/Complete", RecordJson::Write(model), StatusOnly(onComplete), StatusOnly(onFail));
}

// --- Shared blueprints

ApiRequest RestApiClient::RequestBlueprints(const SharedEditModel& page,
                                            WebAnswer<SharedBlueprintsViewModel> onComplete, WebFailure onFail,
                                            bool updateCache) {
    // Unlike the worlds, blueprints have no fixed list of categories. Any page without a search
    // text is kept.
    const bool kept = page.SearchString.empty();
    const std::string path = PagePath("/SharedBlueprints", page, !kept);
    if (!kept) return Get(path, Decoded(onComplete), StatusOnly(onFail));
    // Both lookups create what is missing, first the category and then the slot for the page's
    // last index. As with the worlds, the map keeps existing slots in place.
    return GetCached(path, _caches->Blueprints[page.Category][page.PageEndIndex], onComplete, onFail, updateCache);
}

ApiRequest RestApiClient::RequestBlueprintsCategories(WebAnswer<BlueprintCategoriesViewModel> onComplete,
                                                      WebFailure onFail, bool updateCache) {
    return GetCached("/SharedBlueprints/Categories", _caches->Of.BlueprintsCategories, onComplete, onFail, updateCache);
}

ApiRequest RestApiClient::RequestAllBlueprintsIds(WebAnswer<AllBlueprintsIdsViewModel> onComplete, WebFailure onFail,
                                                  bool updateCache) {
    // Like the season's events this slot lies outside `Of` and survives InvalidateCache;
    // updateCache fetches the ids anew.
    return GetCached("/SharedBlueprints/AllIds", _caches->AllBlueprintsIds, onComplete, onFail, updateCache);
}

ApiRequest RestApiClient::RequestCacheInfo(WebAnswer<CacheInfoViewModel> onComplete, WebFailure onFail,
                                           bool updateCache) {
    return GetCached("/Cacheinfo/Blueprints", _caches->Of.CacheInfo, onComplete, onFail, updateCache);
}

ApiRequest RestApiClient::BlueprintDownloaded(const std::string& blueprintId, WebSuccess onComplete) {
    return Post(fmt::format("/Ratesharedblueprint/{}/Download", Escaped(blueprintId)), "", StatusOnly(onComplete),
                nullptr);
}

ApiRequest RestApiClient::BlueprintLiked(const std::string& blueprintId, WebSuccess onComplete) {
    return Post(fmt::format("/RateSharedBlueprint/{}/Like", Escaped(blueprintId)), "", StatusOnly(onComplete), nullptr);
}

ApiRequest RestApiClient::BuyBlueprint(const BuyBlueprintsEditModel& model, WebAnswer<CoinsViewModel> onComplete,
                                       WebRefusal onFail) {
    // The ids are copied, as the model may not outlive the call. They are numbers here but text in
    // the kept pages, so 42 is looked up as "42". Nothing is marked if the purchase fails or its
    // answer lacks the balance.
    auto markBought = [this, ids = model.Ids](const CoinsViewModel&) {
        for (int64_t id : ids) MarkBlueprintPurchased(std::to_string(id));
    };
    return Post("/SharedBlueprints/Buy", RecordJson::Write(model), Decoded(onComplete, markBought), onFail);
}

ApiRequest RestApiClient::BuyInstantBuildBlueprint(WebAnswer<CoinsViewModel> onComplete, WebRefusal onFail) {
    // No blueprint is named and no kept page changes; the caller just receives the balance.
    return Post("/SharedBlueprints/BuyInstantBuild", "", Decoded(onComplete), onFail);
}

ApiRequest RestApiClient::StoreBlueprints(const BuyBlueprintsEditModel& model, WebAnswer<CoinsViewModel> onComplete,
                                          WebRefusal onFail) {
    // It costs nothing, so the server may keep quiet about the balance.
    auto stored = [onComplete](int status, const std::string& text) {
        // Reads the text directly, because Decoded throws for a CoinsViewModel when the answer
        // holds nothing. A caller should therefore not take this record for a confirmed balance.
        if (onComplete) onComplete(status, RecordJson::Read<CoinsViewModel>(text));
    };
    return Post("/SharedBlueprints/Store", RecordJson::Write(model), stored, onFail);
}

ApiRequest RestApiClient::UnlockBlueprint(const std::string& category, WebAnswer<UnlockBlueprintViewModel> onComplete,
                                          WebFailure onFail) {
    // The request names only a category, so which blueprint was unlocked is known from the answer
    // alone. If the answer carries none, the pages stay as they are.
    auto markBought = [this](const UnlockBlueprintViewModel& unlocked) {
        if (unlocked.Blueprint) MarkBlueprintPurchased(unlocked.Blueprint->UniqeId);
    };
    return Post(fmt::format("/SharedBlueprints/{}/Unlock", Escaped(category)), "", Decoded(onComplete, markBought),
                StatusOnly(onFail));
}

// Goes through all kept pages of all categories, because one blueprint may be listed in several.
// It runs once per id, so a purchase of three ids makes three passes.
void RestApiClient::MarkBlueprintPurchased(const std::string& id) {
    for (auto& [category, pages] : _caches->Blueprints) {
        for (auto& [end, page] : pages) {
            if (!page) continue;
            // The |= keeps flags that are already set. With a plain assignment, marking "7" would
            // clear the flag of a "5" bought earlier.
            for (SharedBlueprintInfo& blueprint : page->Infos) blueprint.IsPurchased |= blueprint.UniqeId == id;
        }
    }
}

// --- Moderation

ApiRequest RestApiClient::BanUser(const std::string& worldId, WebSuccess onComplete, WebFailure onFail) {
    // The id is text here and has to be escaped. The moderation calls that take an int64_t put the
    // number into the path as it is.
    return Post(fmt::format("/ModerateSharedWorlds/{}/banuser", Escaped(worldId)), "", StatusOnly(onComplete),
                StatusOnly(onFail));
}

ApiRequest RestApiClient::BanWorld(const std::string& worldId, WebSuccess onComplete, WebFailure onFail) {
    return Post(fmt::format("/ModerateSharedWorlds/{}/banworld", Escaped(worldId)), "", StatusOnly(onComplete),
                StatusOnly(onFail));
}

ApiRequest RestApiClient::RequestSharedWorldInfo(int64_t worldId,
                                                 WebAnswer<SharedWorldModerationInfoViewModel> onComplete,
                                                 WebFailure onFail) {
    return Get(fmt::format("/SharedWorldsModeration/{}", worldId), Decoded(onComplete), StatusOnly(onFail));
}

ApiRequest RestApiClient::SharedWorldUpdateName(int64_t worldId, const std::string& name,
                                                WebAnswer<std::string> onComplete, WebFailure onFail) {
    // The name travels in the query and the body is empty, so escaping matters: "A&B" is sent as
    // "A%26B" and does not start another parameter. The answer's text goes to onComplete
    // undecoded.
    return Post(fmt::format("/SharedWorldsModeration/{}/UpdateName?name={}", worldId, Escaped(name)), "", onComplete,
                StatusOnly(onFail));
}

ApiRequest RestApiClient::SharedWorldUpdateScreenshot(const UpdateSharedWorldScreenshotEditModel& model,
                                                      WebAnswer<std::string> onComplete, WebFailure onFail) {
    // The answer is plain text for the caller, so onComplete is passed on without Decoded.
    return Post("/SharedWorldsModeration/UpdateScreenshot", RecordJson::Write(model), onComplete, StatusOnly(onFail));
}

ApiRequest RestApiClient::PublishSharedWorld(const PublishSharedWorldEditModel& model,
                                             WebAnswer<std::string> onComplete, WebFailure onFail) {
    return Post("/SharedWorldsModeration/Publish", RecordJson::Write(model), onComplete, StatusOnly(onFail));
}

ApiRequest RestApiClient::DisableSharedWorld(int64_t worldId, WebAnswer<std::string> onComplete, WebFailure onFail) {
    // The kept world pages are not touched by this; they list the world as before until they are
    // fetched again.
    return Post(fmt::format("/SharedWorldsModeration/{}/Disable", worldId), "", onComplete, StatusOnly(onFail));
}

ApiRequest RestApiClient::ForceUpdateSharedWorlds(WebAnswer<std::string> onComplete, WebFailure onFail) {
    return Post("/SharedWorldsModeration/ForceUpdate", "", onComplete, StatusOnly(onFail));
}

}  // namespace Vantor::Cubora
