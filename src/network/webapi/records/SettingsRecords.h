#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "network/webapi/records/LocalizedString.h"
#include "shared/types/DevicePerformance.h"
#include "shared/types/MultiplayerType.h"
#include "shared/types/SeasonEventType.h"
#include "shared/types/VersionState.h"

// What the web API tells of its services: multiplayer, advertising, events, links and news.
namespace Vantor::Cubora {

struct MultiplayerHostEditModel {
    Orbweave::MultiplayerType MultiplayerType{};
    int64_t WorldId = 0;  // that of the shared world
};

// A game server.
struct MultiplayerHostViewModel {
    std::string Host;
    int32_t Port = 0;
    Orbweave::MultiplayerType MultiplayerType{};
};

// The ways of playing together that the server offers.
struct MultiplayerVisibilityViewModel {
    bool SpectatorEnabled = false, SnowballFightEnabled = false, EggWarsEnabled = false, BedWarsEnabled = false,
         Peer2PeerEnabled = false;
};

struct WorldOnline {
    int64_t WorldId = 0;
    int32_t Online = 0;  // players
};

struct MultiplayerOnlineViewModel {
    std::vector<WorldOnline> Onlines;
};

NAMED_ENUM(AdvertisingType, int32_t, AdMob = 0, Appodeal = 1, Editor = 2, Yandex = 3, Fyber = 4)

struct AdvertisingEditModel {
    Orbweave::DevicePerformance Performance{};
};

struct AdvertisingViewModel {
    Cubora::AdvertisingType AdvertisingType{};
    bool BannerEnabled = false, InterstitialEnabled = false, RewardedVideoEnabled = false, YandexEnabled = false;
    int32_t Reward = 0;  // coins for a video
    int32_t Peer2PeerAdsTimeoutInSeconds = 0;
};

struct SeasonEventsViewModel {
    Orbweave::SeasonEventType EventType{};
    int64_t EventEndDate = 0;  // ticks, UTC
};

struct Promo {
    std::string Name, ImageUri, IconUri, ShopUri;
};

struct PromoViewModel {
    std::vector<Promo> PromoDatas;
};

// The game's pages on the web. Each may be empty.
struct SocialViewModel {
    std::string FacebookUri, TwitterUri, InstagramUri, RedditUri, QuoraUri, YoutubeUri, VkUri, ForumUri, WikiUri,
        WebsiteUri, SupportUri, PublisherUri;
};

struct RateUsViewModel {
    std::vector<LocalizedString> RateUsUrls;
};

struct NewsViewModel {
    int32_t Id = 0;  // greater for newer ones
    std::string ImageUri;
    std::vector<LocalizedString> Subject, Content, NewsUri;
    std::vector<uint8_t> Image;  // the picture's file, once it is downloaded
};

struct VersionStateViewModel {
    Orbweave::VersionState VersionState{};
};

struct AssetBundlesViewModel {
    std::string Url, Hash;
    uint32_t Crc = 0;
    int64_t MaxCacheSize = 0;
};

}  // namespace Vantor::Cubora
