#pragma once
#include <memory>
#include <optional>
#include <string>
#include <vector>
#include "services/MenuReports.h"
#include "shared/types/DamageType.h"
#include "shared/types/DimensionType.h"
#include "shared/types/MultiplayerType.h"

#include "services/LoadingStage.h"
#include "shared/types/EntityId.h"
#include "shared/types/ItemId.h"

namespace Vantor::Cubora {

class IArmor;
enum class TransportType { Controlled = 0, Uncontrolled = 1 };
enum class ResultType { Success = 0, Fail = 1, Cancel = 2 };
enum class FishingLootType : int32_t;
enum class RewardSource { DailyBonus, RewardedVideo, Quest };
class Item;
struct GameData;
class Item;

enum class CraftType { Stock = 0, Crafting_Table = 1, Furnace = 2, Brewing_Stand = 3 };

// Reports what happens in the game to the mobile analytics service. Any thread.
class FirebaseAnalyticsController {
public:
    static FirebaseAnalyticsController& Instance();

    void SendLoadingStageLoading(LoadingType type, LoadingStepName step);
    void SendCraft(const Item* item, CraftType type, int experience, std::optional<Orbweave::ItemId> fuel,
                   const std::string& result);
    void SendSkinExport(int skinId, bool isGirl, bool result);
    void SendPortalEnter(Orbweave::DimensionType dimension);
    void SendDeviceMemory(int megabytes);
    // Loading a world begins, unless it began already.
    void SetWorldLoadedStartTime();
    void SendWorldDeleted(const GameData& world);
    void SendWorldLoaded(int chunksCount, const std::string& result);
    void SendWindowOpened(const std::string& windowName);
    void SendFurnitureUse(const Item& item);
    void SendMobKill(const std::string& mobName, const std::string& weapon);
    void UpdateSpawnCounter(Orbweave::EntityId id);
    void ResetSpawnCounters();
    // --- The player
    void SendPlayerDeath(Orbweave::DamageType damageType, const std::string& actualReason, const IArmor* armor);
    void UpdatePickItemCounter(const Item* item);
    void ResetPickItemCounters();
    void SendMobBreeding(Orbweave::EntityId id);
    // The item may be missing.
    void SendMobTame(Orbweave::EntityId id, const Item* item, bool success);
    void ResetMobTameCounter();
    void SendEyedropperUse(Orbweave::ItemId itemId);
    void SendFishing(const Item* loot, ResultType result, int experience, FishingLootType lootType);
    void ResetFishingCounter();
    void SendUserFlyStart(int count, const std::string& mode);
    void SendTransport(Orbweave::EntityId entityId, TransportType transportType);
    void SendRewardCollect(const std::string& rewardType, RewardSource source, int amount);

    // --- Trading
    void SendTradeSell(Orbweave::EntityId traderType, const Item& contributedItem, const Item& obtainedItem,
                       int availableTrades);
    void SendTradeBuy(Orbweave::EntityId traderType, const std::vector<std::shared_ptr<const Item>>& contributedItems,
                      const Item& obtainedItem, int availableTrades);
    void SendEventItemSpent(int amount, const Item& item);

    // --- The menu
    void SendButtonType(MainButtons button);
    void SendWorldCreated(const GameData& world, CreateWorldSource source);
    void SendWorldDownload(const GameData& world, const std::string& category, int sizeBytes, float timeSpent,
                           const std::string& result, int onlinePlayers);
    void SendWorldTypeChanged(const std::string& category, const std::string& preValue, const std::string& postValue,
                              int itemsCount);
    void SendSettingsChange(const std::string& name, int oldValue, int newValue, const std::string& section);
    void SendWarsQuit(WarsQuitStatus status, int64_t seconds, Orbweave::MultiplayerType type);
};

}  // namespace Vantor::Cubora
