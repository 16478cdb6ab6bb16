// The distributors and shopkeepers of the egg wars.
#include "entities/LivingCreature.h"
#include "entities/ai/SpawnManagerBase.h"
#include "entities/catalogue/humans/StillHumans.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "network/minigames/EggWarsManager.h"
#include "network/minigames/Teams.h"
#include "services/FirebaseAnalyticsController.h"
#include "shared/messages/MinigameMessages.h"

namespace Vantor::Cubora {

// Each team's shopkeeper sells the same, but for what comes in the team's colour.
void EggWarsManager::PriceGoods(const std::vector<MinigameShopItem>& goods) {
    // The decor is passed apart from the item, so that one record can serve every team in its own
    // colour.
    const auto offer = [](const MinigameShopItem& item, uint8_t decorId) {
        return ShopItem{.ItemId = item.ItemId,
                        .DecorId = decorId,
                        .Count = item.StackCount,
                        .Price = item.Price,
                        .PotionLvl = item.PotionLvl,
                        .CurrencyItemId = item.CurrencyItemId,
                        .CurrencyDecorId = item.CurrencyDecorId};
    };
    // Only teams with a spawn point get a list; the shopkeeper of another team stays without
    // goods.
    for (const auto& [team, start] : Container->GameData()->WorldData.TeamSpawnPoints) {
        std::vector<ShopItem> list;
        // Two passes put the common goods first and the coloured ones last, each in the order
        // received: common A, coloured B, common C become A, C, B.
        for (const MinigameShopItem& item : goods)
            if (!item.DecorDependsOnTeam) list.push_back(offer(item, item.DecorId));
        for (const MinigameShopItem& item : goods)
            if (item.DecorDependsOnTeam) list.push_back(offer(item, static_cast<uint8_t>(Utils::ToDecorColor(team))));
        // A new list replaces the old one, so a shopkeeper that still holds the earlier pointer
        // keeps its list until it is configured again.
        _products[team] = std::make_shared<const std::vector<ShopItem>>(std::move(list));
    }
}

void EggWarsManager::ConfigureEntities() {
    // Goes through all entities, as OnEntityInited itself passes over those that are neither
    // distributor nor shopkeeper.
    for (Entity* entity : Container->SpawnManager()->Entities()) OnEntityInited(*entity);
}

void EggWarsManager::OnEntityInited(Entity& entity) {
    auto* creature = dynamic_cast<LivingCreature*>(&entity);
    if (!creature) return;
    const Vector3i position = entity.VoxelPosition();
    if (auto* distributor = dynamic_cast<Distributor*>(creature->Controller())) {
        // The cell is the only link between entity and record, so a distributor that stands at no
        // recorded position is left as it is.
        const auto record = _distributors.find(position);
        if (record != _distributors.end()) distributor->SetConfiguration(record->second);
    } else if (auto* shopkeeper = dynamic_cast<Shopkeeper*>(creature->Controller())) {
        const auto& traders = Container->GameData()->WorldData.Traders;
        const auto trader = std::ranges::find(traders, position, &TraderData::Position);
        // A shopkeeper's team is found by his cell among the map's traders. An unknown trader and
        // a team without a list both give end(), so one check below covers the two.
        const auto list = trader == traders.end() ? _products.end() : _products.find(trader->Team);
        if (list != _products.end()) shopkeeper->SetConfiguration(list->second);
    }
}

// Only sends the wish and reports it; the record stays unchanged until the server's
// UpgradeDistributor message arrives.
void EggWarsManager::OnUpgradeInitialized(const DistributorData& data) {
    UpgradeDistributorMessage message;
    message.UserId = UserId();
    message.Distributor = data;
    Send(message);
    FirebaseAnalyticsController::Instance().SendWarsTraderUpgrade(PlayersInTeam(), TeamName(), data.Item, data.Tier,
                                                                  data.UpgradeCost, MultiplayerType());
}

void EggWarsManager::OnUpgradeDistributor(const DistributorData& upgraded) {
    const auto found = _distributors.find(upgraded.Position);
    // An upgrade for an unknown position is dropped rather than added, as only InitEggWars brings
    // in distributors.
    if (found == _distributors.end()) return;
    DistributorData& record = found->second;
    // Only what an upgrade changes is taken over; the other fields stay as InitEggWars gave them.
    record.Tier = upgraded.Tier;
    record.StackCount = upgraded.StackCount;
    record.DropInterval = upgraded.DropInterval;
    record.UpgradeCost = upgraded.UpgradeCost;
    // Comes before the event, so that listeners meet distributors that already have the new
    // values.
    ConfigureEntities();
    DistributorUpgraded.Raise(record);
}

}  // namespace Vantor::Cubora
