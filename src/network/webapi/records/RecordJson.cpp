/*
 * Turns records into JSON text and back from a single list of members per type. The RECORD,
 * DERIVED and LAYOUT lines at the end make Layout functions that hand the members, with their
 * names, to a coder: Write passes a Writer, which builds a JSON object, and Read a Reader, which
 * looks the names up in the parsed one. Both choose how to treat a member by its type at compile
 * time and call themselves for lists, optionals and nested records. A new record needs such a
 * line, and a new kind of member a branch in both coders.
 */
#include "network/webapi/records/RecordJson.h"

#include <strings.h>

#include <nlohmann/json.hpp>

#include "engine/resources/Json.h"
#include "network/p2p/lan/LanWorldData.h"
#include "network/webapi/records/AccountRecords.h"
#include "network/webapi/records/ContentRecords.h"
#include "network/webapi/records/ErrorRecords.h"
#include "network/webapi/records/SettingsRecords.h"
#include "network/webapi/records/WireText.h"
#include "player/Purchase.h"
#include "player/WorldLedger.h"

namespace Vantor::Cubora::RecordJson {

using namespace Orbweave;

namespace {

// Numbers that travel as text.
struct TimeSpanText {
    // Refers into the record, so that the temporary wrapper made in a Layout can still be written
    // through when reading.
    double& Seconds;
};
struct DateText {
    int64_t& Ticks;
};

// Holds for a vector of bytes as well, which is why both coders test for bytes before lists.
template <class T>
constexpr bool IsList = false;
template <class T>
constexpr bool IsList<std::vector<T>> = true;
template <class T>
constexpr bool IsOptional = false;
template <class T>
constexpr bool IsOptional<std::optional<T>> = true;

// A record's `Layout` hands each of its members, with the name, to one of these two.
struct Writer {
    // Keeps the members in the order of the Layout. Being an object from the start, it gives {}
    // and not null if nothing is added.
    nlohmann::ordered_json Object = nlohmann::ordered_json::object();

    void operator()(const char* name, const auto& member) { Object[name] = ToJson(member); }

    template <class T>
    static nlohmann::ordered_json ToJson(const T& value) {
        // Enums leave as their number, the form Reader expects.
        if constexpr (std::is_arithmetic_v<T> || std::is_enum_v<T> || std::is_same_v<T, std::string>) {
            return value;
        } else if constexpr (std::is_same_v<T, TimeSpanText>) {
            return WireText::FromSeconds(value.Seconds);
        } else if constexpr (std::is_same_v<T, DateText>) {
            return WireText::FromTicks(value.Ticks);
        } else if constexpr (std::is_same_v<T, Guid>) {
            return value.ToString();
        } else if constexpr (std::is_same_v<T, std::vector<uint8_t>>) {
            // No bytes give null, which Reader skips, so the vector stays empty on the way back.
            return value.empty() ? nlohmann::ordered_json() : ToJson(WireText::FromBytes(value));
        } else if constexpr (IsOptional<T>) {
            return value ? ToJson(*value) : nlohmann::ordered_json();
        } else if constexpr (IsList<T>) {
            auto list = nlohmann::ordered_json::array();
            for (const auto& element : value) list.push_back(ToJson(element));
            return list;
        } else {
            Writer writer;
            // Layout takes a plain reference because reading shares it; the call operator above
            // takes members as const, so the record isn't changed. Layouts are found although they
            // are declared further down, because the coder's type lies in the same unnamed
            // namespace.
            Layout(writer, const_cast<T&>(value));
            return std::move(writer.Object);
        }
    }
};

struct Reader {
    const nlohmann::json& Object;

    void operator()(const char* name, auto&& member) const {
        if (const nlohmann::json* found = Find(name)) FromJson(*found, member);
    }

    // Goes through the members one by one, since a lookup by key would heed case. If two keys
    // differ only in case, the first in the sorted object wins: Coins before coins.
    const nlohmann::json* Find(const char* name) const {
        for (auto member = Object.begin(); member != Object.end(); ++member) {
            if (strcasecmp(member.key().c_str(), name) == 0) return &*member;
        }
        return nullptr;
    }
    // The message names the kind of value expected and leaves out the one found, as records with
    // passwords and tokens pass through here.
    static void Expect(bool holds, const char* what) {
        if (!holds) throw Unreadable(std::string("The JSON holds something else where ") + what + " should be");
    }
    // A whole number is taken as well: 42 gives the text "42".
    static std::string Text(const nlohmann::json& json) {
        Expect(json.is_string() || json.is_number_integer(), "a text");
        return json.is_string() ? json.get<std::string>() : json.dump();
    }
    template <class T>
    static T Number(const nlohmann::json& json) {
        Expect(json.is_number_integer(), "a whole number");
        // The parser holds numbers without a minus as unsigned, so the value has to be fetched in
        // its own type before the comparison. 3000000000 is refused for an int32_t but fits a
        // uint32_t.
        Expect(
            json.is_number_unsigned() ? std::in_range<T>(json.get<uint64_t>()) : std::in_range<T>(json.get<int64_t>()),
            "a smaller number");
        return json.get<T>();
    }
    template <class T>
    static T Parsed(std::optional<T> value, const char* what) {
        Expect(value.has_value(), what);
        return std::move(*value);
    }

    template <class T>
    static void FromJson(const nlohmann::json& json, T& value) {
        // Comes before the type is looked at, so null fits any member: it keeps its default, and
        // an optional stays empty.
        if (json.is_null()) return;
        // Has to come before the integers, as is_integral holds for bool too.
        if constexpr (std::is_same_v<T, bool>) {
            Expect(json.is_boolean(), "true or false");
            value = json.get<bool>();
        } else if constexpr (std::is_integral_v<T>) {
            value = Number<T>(json);
        } else if constexpr (std::is_enum_v<T>) {
            // Only the range of the underlying type is checked. A number without a name in the
            // enum gets through, and code that switches on it must expect that.
            value = T(Number<std::underlying_type_t<T>>(json));
        } else if constexpr (std::is_same_v<T, std::string>) {
            value = Text(json);
        } else if constexpr (std::is_same_v<T, TimeSpanText>) {
            value.Seconds = Parsed(WireText::ToSeconds(Text(json)), "a time span");
        } else if constexpr (std::is_same_v<T, DateText>) {
            value.Ticks = Parsed(WireText::ToTicks(Text(json)), "a date");
        } else if constexpr (std::is_same_v<T, Guid>) {
            value = Guid(Text(json));
        } else if constexpr (std::is_same_v<T, std::vector<uint8_t>>) {
            value = Parsed(WireText::ToBytes(Text(json)), "Base64");
        } else if constexpr (IsOptional<T>) {
            FromJson(json, value.emplace());
        } else if constexpr (IsList<T>) {
            constexpr size_t LongestList = 100'000;
            // The length is checked before the first element is made.
            Expect(json.is_array() && json.size() <= LongestList, "a list");
            for (const nlohmann::json& element : json) {
                // Null elements are dropped, so [1,null,3] gives two entries and positions can
                // shift.
                if (!element.is_null()) FromJson(element, value.emplace_back());
            }
        } else {
            Expect(json.is_object(), "a record");
            Reader reader{json};
            Layout(reader, value);
        }
    }
};

}  // namespace

void SaveText(const std::string& path, const std::string& json) {
    SafeFile::Write(path, {reinterpret_cast<const uint8_t*>(json.data()), json.size()});
}

// Counts null only in small letters and with nothing but blanks around it. For " null" and a line
// feed, first is 1 and the last letter stands at 4, so four characters are compared.
bool IsNone(std::string_view json) {
    constexpr std::string_view Blanks = " \t\r\n";
    const size_t first = json.find_first_not_of(Blanks);
    return first == json.npos || json.substr(first, json.find_last_not_of(Blanks) - first + 1) == "null";
}

template <class Record>
std::string Write(const Record& record) {
    // One line, with letters beyond ASCII left as they are. Bytes that aren't valid UTF-8 become
    // replacement characters, where the default handler would throw.
    return Writer::ToJson(record).dump(-1, ' ', false, nlohmann::json::error_handler_t::replace);
}

template <class Record>
Record Read(std::string_view json) {
    Record record;
    // Has to come before parsing, because an empty text is no valid JSON and yet stands for a
    // record of defaults.
    if (IsNone(json)) return record;
    const nlohmann::json parsed = Engine::ParseJson(json);
    if (parsed.is_discarded()) throw Unreadable("The text is no JSON");
    Reader::FromJson(parsed, record);
    return record;
}

// clang-format off
#define MEMBER(name) coder(#name, record.name);
#define MEMBERS(...) NLOHMANN_JSON_EXPAND(NLOHMANN_JSON_PASTE(MEMBER, __VA_ARGS__))
// The bodies of Write and Read are visible only here, so they are instantiated for each type. A
// record without its line compiles elsewhere and then fails to link.
#define LAYOUT(Type, body)                                        \
    namespace { void Layout(auto& coder, Type& record) { body } } \
    template std::string Write(const Type&);                      \
    template Type Read(std::string_view);
#define RECORD(Type, ...) LAYOUT(Type, MEMBERS(__VA_ARGS__))
// The base's members go first and into the same object, without nesting: RegisterViewModel gives
// Token, UserName, Coins, Role, Login, Password.
#define DERIVED(Type, Base, ...) LAYOUT(Type, Layout(coder, static_cast<Base&>(record)); MEMBERS(__VA_ARGS__))

// The names are the JSON keys, and their order is that of the output. Once a field is renamed, a
// text with the old key still reads without an error, but the field keeps its default.
RECORD(LocalizedString, Language, Value)

RECORD(ApiError, ErrorCode, ExtraMessage)
RECORD(ErrorViewModel, Errors)

RECORD(ShopItem, Id, ItemId, DecorId, Count, Price, TopSeller, PotionLvl, CurrencyItemId, CurrencyDecorId)

RECORD(Transaction, TransactionId, Type, Amount)
template std::string Write(const std::vector<Transaction>&);
// A list needs no Layout, only these instantiations, and stands as an array at the top level of
// its text.
template std::vector<Transaction> Read(std::string_view);
RECORD(WorldLedger, Earned, Received)
RECORD(Purchase, Id, Goods, Offer, World, BalanceIfPaid, IsPaid)
template std::string Write(const std::vector<Purchase>&);
template std::vector<Purchase> Read(std::string_view);
RECORD(CoinsViewModel, Coins)
RECORD(CoinsEditModel, TransactionId, Type, Coins)
LAYOUT(DailyRewardViewModel,
       MEMBER(CanClaim) MEMBER(CurrentDay) coder("TimeLeft", TimeSpanText{record.TimeLeft}); MEMBER(Rewards))
RECORD(ClaimDailyRewardViewModel, Coins)
RECORD(QuestRewardsEditModel, QuestIds)
RECORD(QuestRewardsViewModel, Coins)
RECORD(QuestRewardRecord, QuestId, ExperienceAmount, GoldAmount)
RECORD(ItemsShopViewModel, Items)
RECORD(ItemsShopBuyEditModel, Id)
RECORD(ShopSkin, Name, Price, Gender, SkinIndex, IsPurchased)
RECORD(SkinsViewModel, Skins)
RECORD(SkinsBuyEditModel, Item)

RECORD(BaseAuthEditModel, ClientId, ProtocolVersion)
DERIVED(RegisterEditModel, BaseAuthEditModel, Clone, Provider)
DERIVED(LoginEditModel, BaseAuthEditModel, Login, Password)
DERIVED(UpdateAuthorizationEditModel, LoginEditModel, ProviderKey)
RECORD(LoginViewModel, Token, UserName, Coins, Role)
DERIVED(RegisterViewModel, LoginViewModel, Login, Password)
RECORD(UserNameEditModel, UserName)
RECORD(UserInfoViewModel, UserName)
RECORD(NicknamesViewModel, Nicknames)

RECORD(MultiplayerHostViewModel, Host, Port, MultiplayerType)
RECORD(MultiplayerVisibilityViewModel, SpectatorEnabled, SnowballFightEnabled, EggWarsEnabled, BedWarsEnabled,
       Peer2PeerEnabled)
RECORD(WorldOnline, WorldId, Online)
RECORD(MultiplayerOnlineViewModel, Onlines)
RECORD(AdvertisingEditModel, Performance)
RECORD(AdvertisingViewModel, AdvertisingType, BannerEnabled, InterstitialEnabled, RewardedVideoEnabled, YandexEnabled,
       Reward, Peer2PeerAdsTimeoutInSeconds)
LAYOUT(SeasonEventsViewModel,
       MEMBER(EventType) coder("EventEndDate", DateText{record.EventEndDate});)
RECORD(Promo, Name, ImageUri, IconUri, ShopUri)
RECORD(PromoViewModel, PromoDatas)
RECORD(SocialViewModel, FacebookUri, TwitterUri, InstagramUri, RedditUri, QuoraUri, YoutubeUri, VkUri, ForumUri,
       WikiUri, WebsiteUri, SupportUri, PublisherUri)
RECORD(RateUsViewModel, RateUsUrls)
RECORD(NewsViewModel, Id, ImageUri, Subject, Content, NewsUri, Image)
RECORD(VersionStateViewModel, VersionState)
RECORD(AssetBundlesViewModel, Url, Hash, Crc, MaxCacheSize)

RECORD(SharedInfo, UniqeId, Name, Url, Size, ServerIconDigest, Index, Likes, Downloads, ServerVersion)
DERIVED(SharedWorldInfo, SharedInfo, OwnerPublicKey, OwnerId)
DERIVED(ClientSharedWorldInfo, SharedWorldInfo, IsDownloaded, IsReviewed, NeedReview, IsBenchmark, Online, SharingType)

DERIVED(SharedBlueprintInfo, SharedInfo, Category, CategorySortingIndex, BlocksCount, Free, Price, IsPurchased)
DERIVED(ClientSharedBlueprintInfo, SharedBlueprintInfo, IsDownloaded, IsReviewed, SharingType)

RECORD(BenchmarkViewModel, Worlds)
RECORD(AllBlueprintsIdsViewModel, Ids)
RECORD(BuyBlueprintsEditModel, Ids)
RECORD(UnlockBlueprintViewModel, Blueprint)
RECORD(BlueprintCategory, Category, Localization, IconUri, IconDigest, SortingOrder)
RECORD(BlueprintCategoriesViewModel, Categories)
RECORD(CacheInfoViewModel, Version, Digest, Url, DisabledCategoryTabs, EnabledCategoryTabs)
RECORD(UploadSharedWorldInitializeEditModel, Name, Size, ChangedBlocksCount)
RECORD(UploadSharedWorldInitializeViewModel, Id, Name, FolderName, ServerUrl)
RECORD(UploadSharedWorldCompleteEditModel, Id, IconDigest)
RECORD(UpdateIconDigestEditModel, Category, WorldId, IconDigest)
RECORD(SharedWorldModerationInfo, Id, Name, Url, IconDigest, Minigame, ServerVersion, MinVersion, MaxVersion, ServerUrl)
RECORD(SharedWorldModerationInfoViewModel, Worlds)
RECORD(UpdateSharedWorldScreenshotEditModel, WorldId, Folder, FileName, ServerUrl, Version, IconDigest)
RECORD(PublishSharedWorldEditModel, WorldType, SourceWorldId, TargetWorldId, WorldName, MinVersion)

RECORD(JavaPlayer, Name, PublicKey)
RECORD(LanWorldData, WorldId, WorldName, GameType, WorldType, Owner, WorldStatus, Provider, ProtocolVersion, Host)

RECORD(SharedWorldsViewModel, Infos)
RECORD(SharedBlueprintsViewModel, Infos)

#undef DERIVED
#undef RECORD
#undef LAYOUT
#undef MEMBERS
#undef MEMBER
// clang-format on

}  // namespace Vantor::Cubora::RecordJson
