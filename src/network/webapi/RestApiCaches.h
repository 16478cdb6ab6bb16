#pragma once
#include <map>

#include "network/webapi/RestApiClient.h"

namespace Vantor::Cubora {

// The answers that the client keeps. Slots never move: requests under way point at theirs.
struct RestApiClient::Caches {
    template <class T>
    using Slot = std::shared_ptr<T>;
    // By category, then by the page's last index.
    template <class T>
    using Pages = std::map<std::string, std::map<int, Slot<T>>>;

    struct {
        Slot<SocialViewModel> Social;
        Slot<MultiplayerVisibilityViewModel> MultiplayerVisibility;
        Slot<AdvertisingViewModel> Advertising;
        Slot<PromoViewModel> Promo;
        Slot<SkinsViewModel> Skins;
        Slot<ItemsShopViewModel> ShopItems;
        Slot<VersionStateViewModel> Version;
        Slot<BenchmarkViewModel> Benchmark;
        Slot<CacheInfoViewModel> CacheInfo;
        Slot<NewsViewModel> News;
        Slot<RateUsViewModel> RateUs;
        Slot<BlueprintCategoriesViewModel> BlueprintsCategories;
    } Of;
    // These two outlast InvalidateCache.
    Slot<SeasonEventsViewModel> SeasonEvents;
    Slot<AllBlueprintsIdsViewModel> AllBlueprintsIds;

    Pages<SharedWorldsViewModel> Worlds{
        {"EditorsChoice", {}}, {"TopDownloads", {}}, {"TopLikes", {}}, {"TopLikesLast30Days", {}},
        {"SnowballFight", {}}, {"EggWars", {}},      {"BedWars", {}}};
    Pages<SharedBlueprintsViewModel> Blueprints;
};

}  // namespace Vantor::Cubora
