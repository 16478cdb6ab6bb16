/*
 * Plain records for accounts, advertising, shops, worlds and shared content, with hardly any
 * behaviour. Those built on BaseData carry its action, request id and error beside their own
 * fields; the others are parts held by them or mixed into them. Where the base's constructors are
 * inherited, a record can be given its action and id when made. Where they aren't and no
 * constructor is declared, it starts with Actions::None and an empty id until someone fills them
 * in.
 */
#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include "network/spare/ServerRecords.h"
#include "network/webapi/Transaction.h"
#include "network/webapi/records/SettingsRecords.h"
#include "shared/types/CloneId.h"
#include "shared/types/DataType.h"
#include "shared/types/FriendStatus.h"
#include "shared/types/ItemId.h"
#include "shared/types/MultiplayerStatus.h"
#include "shared/types/NotificationAction.h"
#include "shared/types/Provider.h"
#include "shared/types/SyncAction.h"
#include "shared/types/UploadSharedWorldPhase.h"

// The records of the balancer's protocol, which the web API has replaced.
namespace Vantor::Network {

using Cubora::Actions;
using Cubora::BaseData;
using Cubora::InitWorldData;
using Orbweave::CloneId;
using Orbweave::JavaPlayer;

// --- Accounts and settings

struct CloudData {
    std::string Name;
    int Coins = 0;
    // Empty stands apart from a world numbered 0. It is 64 bits wide, while WorldId in the world
    // records below is an int, so copying it there can lose bits.
    std::optional<int64_t> WorldId;
};

struct RateUsUrl {
    Orbweave::SystemLanguage Language{};
    std::string Url;
};

struct InfoPanelData {
    std::string Facebook, Twitter, Forum, Instagram, Reddit, Quora, Youtube, Vk, Wiki, RateUs;
    std::vector<RateUsUrl> RateUsList;
};

struct MultiplayerModesStatus {
    Orbweave::MultiplayerStatus Spectator{}, SnowballFight{}, EggWars{}, BedWars{}, Peer2Peer{};
};

// The log line comes from BaseData::ToString, which names this type but none of its own fields; an
// override that listed them all would put PrivateKey into the log.
struct AuthData : BaseData {
    using BaseData::BaseData;
    std::string PublicKey, Name, PrivateKey, Version, EggWarsTutorial;
    Orbweave::Provider Provider{};
    std::optional<CloneId> GameType;
    bool Forced = false, IsMultiplayerSpectatorEnabled = false;
    std::optional<Orbweave::SyncAction> SyncAction;
    // Network:: is needed because the member takes the type's own name, which within the class
    // then means the member.
    Network::CloudData CloudData;
    Orbweave::MultiplayerStatus MultiplayerSpectatorStatus{};
    Network::InfoPanelData InfoPanelData;
    MultiplayerModesStatus MultiplayerModesStatuses;
    Orbweave::SeasonEventType SeasonEventType{};
};

struct CloneData : BaseData {
    using BaseData::BaseData;
    std::optional<CloneId> GameType;
    int Performance = 0;
};

struct VersionStateData : BaseData {
    using BaseData::BaseData;
    Orbweave::VersionState VersionState{};
};

struct NickNameData : BaseData {
    std::vector<std::string> Names;
};

struct NewsData : BaseData {
    int64_t Key = 0;
    std::string Language, Info;
};

// --- Advertising and analytics

struct AdvertisingData : BaseData {
    using BaseData::BaseData;
    Cubora::AdvertisingType AdvertisingType{};
    bool EnableRewardedVideo = false, EnableBanner = false, InterstitialEnabled = false, SkipableVideoEnabled = false,
         IsYandexEnabled = false;
    int RewardCost = 0, Peer2PeerAdsTimeoutInSeconds = 0;
};

struct ClientPromoData {
    std::string Name, ImageUrl, ImageHDUrl, IconUrl, ShopUrl;
    int WindowVariant = 0;
};

struct NewPromoData : BaseData {
    int Version = 0, WindowVariant = 0;
    std::vector<ClientPromoData> PromoDatas;
};

// The values follow from the order, None being 0 and InterstitialShowed 7, so an action put in the
// middle renumbers those after it.
enum class AnalyticAction {
    None,
    SecondLaunching,
    ButtonClick,
    BuildBlock,
    DestroyBlock,
    UseBlock,
    PlayerMoved,
    InterstitialShowed
};

struct AnalyticData : BaseData {
    int64_t Tick = 0;
    Network::AnalyticAction AnalyticAction{};
    std::string AnalyticDescription;
};

struct CustomAnalyticsData : BaseData {
    bool Enabled = false;
};

// --- Coins and shops

struct CoinsData : BaseData {
    CoinsData(Actions action, std::string requestId, int coins)
        : BaseData(action, std::move(requestId)), CoinsCount(coins) {}
    // Hides BaseData::Create, which would return a bare BaseData, and calls it just for its fresh
    // request id.
    static CoinsData Create(Actions action, int coins) { return {action, BaseData::Create(action).RequestId, coins}; }
    int CoinsCount;
};

// Open is 0, so the State{} below starts there; another value put in front would change how new
// transactions begin.
enum class TransactionState { Open, Sent, Confirmed, Rejected };

// Has no virtual destructor, so a record must not be deleted through a pointer to this base.
struct ITransactionData {
    std::string TransactionId, Payload;
    Cubora::TransactionType Type{};
    TransactionState State{};
};

struct CoinsTransactionData : BaseData, ITransactionData {
    CoinsTransactionData(Actions action, std::string requestId) : BaseData(action, std::move(requestId)) {}
    static CoinsTransactionData Create(Actions action) { return {action, BaseData::Create(action).RequestId}; }
};

// Unlike CoinsTransactionData it declares no constructor, so its action and id can only be
// assigned after it is made.
struct MockTransactionData : BaseData, ITransactionData {};

enum class ProductType { Unknown, Skins, Coins, RandomCoins, Resource };

struct RewardData {
    int Value = 0;
    Network::ProductType ProductType{};
};

struct DailyRewardData : BaseData {
    using BaseData::BaseData;
    bool CanClaim = false;
    int CurrentDay = 0;
    int64_t TimeLeft = 0;
    std::vector<RewardData> Rewards, FutureRewards;
};

struct QuestsData : BaseData {
    std::vector<int> QuestIds;
};

struct ShopItemData {
    Orbweave::ItemId ItemId{}, CurrencyItemId{};
    // A byte each: 256 would wrap to 0.
    uint8_t DecorId = 0, PotionLvl = 0, CurrencyDecorId = 0;
    int Count = 0, Price = 0;
    bool TopSeller = false;
};

struct ShopSkinData {
    std::string ProductName;
    int Price = 0, SkinIndex = 0;
    CloneId GameType{};
    bool IsWoman = false;
};

struct AvailableProductData : BaseData {
    using BaseData::BaseData;
    std::vector<ShopItemData> ResourcesData;
    std::vector<ShopSkinData> SkinsData;
    std::optional<int> ShopVersion;
};

struct PurchaseData : BaseData {
    // Both, either or neither of these may be set, so a reader has to test each before using it.
    std::optional<Network::ShopItemData> ShopItemData;
    std::optional<Network::ShopSkinData> ShopSkinData;
};

struct PurchaseBlueprintData : BaseData {
    std::string BlueprintId;
};

// --- Worlds on game servers, and friends

struct OpenData : BaseData {
    int WorldId = 0;
};

struct DeleteWorldData : BaseData {
    int WorldId = 0;
    std::string WorldName, PublicKey;
};

struct FindWorldsData : BaseData {
    using BaseData::BaseData;
    std::vector<InitWorldData> WorldsData;
    int WorldId = 0;
    std::string WorldName;
};

struct PermissionsData : BaseData {
    using BaseData::BaseData;
    int WorldId = 0;
    JavaPlayer Player;
    Orbweave::AccessMode AccessMode{};
    // Has three states: true, false and not given. Testing the optional itself asks only whether
    // it was given.
    std::optional<bool> IsLocal;
};

// Being a BaseData itself, each friend in a FriendsData list has an action, id and error apart
// from those of the list.
struct FriendData : BaseData {
    JavaPlayer PlayerData;
    std::optional<Orbweave::FriendStatus> FriendStatus;
    bool IsOnline = false;
    int64_t LastOnline = 0;  // ticks
    std::optional<InitWorldData> OnlineWorld;
    std::vector<InitWorldData> WorldsData;
};

struct FriendsData : BaseData {
    std::vector<FriendData> Friends;
};

struct SearchData : BaseData {
    using BaseData::BaseData;
    std::string Entry;
    std::vector<JavaPlayer> Players;
};

struct NotificationData : BaseData {
    Orbweave::NotificationAction NotificationAction{};
    std::string WorldName, PlayerName, PlayerPublicKey;
    int WorldId = 0;
    Orbweave::AccessMode AccessMode{};
};

struct OnlineData : BaseData {
    uint32_t PlayersOnline = 0;
    std::vector<std::string> PublicKeys;
};

using WorldOnlineData = Cubora::WorldOnline;

struct OnlineSpectatorsData : BaseData {
    std::string ServerId;
    std::vector<WorldOnlineData> WorldOnlineDatas;
};

// --- Shared content

struct BanData : BaseData {
    // Throws for an action that is no ban.
    BanData(Actions action, std::string worldId);
    std::string Id;
};

struct CacheInfoData : BaseData {
    // Copies a base made by Create, so even a default-made record has a fresh id; the rating
    // records below pass an action alone and start with an empty RequestId.
    CacheInfoData() : BaseData(Create(Actions::CacheInfo)) {}
    Orbweave::DataType DataType{};
    int CacheVersion = 0;
    std::string CacheDigest, CacheUrl, DisabledCategoryTabs, EnabledCategoryTabs;

    std::string ToString() const override;
};

struct RateSharedDataBase : BaseData {
    using BaseData::BaseData;
    std::string Id;
    bool Download = false, Like = false;
};

struct RateSharedWorldData : RateSharedDataBase {
    RateSharedWorldData() : RateSharedDataBase(Actions::RateSharedWorld) {}
};

struct RateSharedBlueprintData : RateSharedDataBase {
    RateSharedBlueprintData() : RateSharedDataBase(Actions::RateSharedBlueprint) {}
};

struct UploadSharedWorld : BaseData {
    using BaseData::BaseData;
    std::string Id, Name, FolderName, ServerUrl;
    Orbweave::UploadSharedWorldPhase Phase{};
    // Kept apart from Data: filling the bytes doesn't change it.
    int Size = 0;
    int64_t ChangedBlocksCount = 0;
    std::vector<uint8_t> Data;
    bool Success = false;
};

}  // namespace Vantor::Network
