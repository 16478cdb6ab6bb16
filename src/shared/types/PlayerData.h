#pragma once

#include "shared/types/DeathData.h"
#include "shared/types/EnchantmentTableRecords.h"
#include "shared/types/EntityDataBuf.h"
#include "shared/types/ItemData.h"
#include "shared/types/QuestData.h"
#include "shared/types/Vector3f.h"
#include "shared/util/Relaxed.h"

namespace Vantor::Orbweave {

// One stored player. The whole numbers that answer a question are 0 for no.
class PlayerData {
public:
    explicit PlayerData(int32_t armorCount);

    std::string PlayerId;
    Vector3i SpawnPosition;
    Vector3i RespawnPosition;
    int32_t HasSlept = 0;
    Vector3i PreviousSpawnPosition;
    Vector3i PreviousPlayerSafePosition;
    Vector3f PlayerRotation;
    std::vector<ItemData> InventoryItems;
    std::vector<int32_t> HotbarIds;  // backpack slots shown on the hotbar
    int32_t SelectedId = 0;
    std::vector<ItemData> ArmorItems;  // boots, leggings, chestplate, helmet, …
    int32_t FoodLevel = 0;
    float SaturationLevel = 0;
    float ExhaustionLevel = 0;
    float HealthLevel = 0;
    int32_t ArmorLevel = 0;
    int32_t OxygenLevel = 0;
    float Absorption = 0;
    float TotalExperience = 0;
    int32_t IsFlying = 0;
    Relaxed<Orbweave::DimensionType> DimensionType = Orbweave::DimensionType::Upper;
    Vector3i PortalPosition;
    int32_t TeleportationIsInProgress = 0;
    std::vector<EnchantmentTableRecords> EnchantmentTables;
    std::vector<int32_t> CompletedQuests;
    std::vector<QuestData> ActiveQuests;
    std::vector<int32_t> UncollectedQuestsGold;
    std::vector<PotionData> Effects;
    int32_t FireDuration = 0;
    std::vector<EntityDataBuf> PlayerMobs;
    DeathData LastDeathData;

    // Puts the item into the slot of its type; types that aren't worn change nothing.
    void AddArmor(const ItemData& item, ArmorType type);
};

}  // namespace Vantor::Orbweave
