// A player in the tag files of older versions.
#include "entities/EntityData.h"
#include "frame/records/Constants.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "items/Item.h"
#include "network/minigames/DataMapper.h"
#include "network/webapi/UserData.h"
#include "shared/types/PlayerData.h"
#include "world/persistence/ISaveManager.h"
#include "world/persistence/PlayerSerializer.h"
#include "world/persistence/legacy/ChunkSerializer.h"
#include "world/persistence/legacy/LegacyEntityBodies.h"
#include "world/persistence/legacy/TagValues.h"

namespace Vantor::Cubora {

namespace {

// Most keys have a capital for the X alone.
void TakePlace(const NbtCompound& tags, const std::string& name, Vector3i& place, const char* axes = "Xyz") {
    if (tags.Contains(name + "X")) ReadAlone([&] { place = PlaceOfTags(tags, name, axes); });
}

void ReadTaggedPlaces(const NbtCompound& tags, PlayerData& player) {
    TakePlace(tags, "Spawn", player.SpawnPosition);
    TakePlace(tags, "PrevSpawn", player.PreviousSpawnPosition);
    TakePlace(tags, "PrevSafePos", player.PreviousPlayerSafePosition);
    TakePlace(tags, "Respawn", player.RespawnPosition);
    TakePlace(tags, "Portal", player.PortalPosition, "XYZ");
    Take(tags, "RotX", player.PlayerRotation.x);
    Take(tags, "RotY", player.PlayerRotation.y);
    DimensionType dimension{};
    Take(tags, "DimType", dimension);
    player.DimensionType = dimension;
    Take(tags, "IsTeleportiong", player.TeleportationIsInProgress);
}

void ReadTaggedCondition(const NbtCompound& tags, PlayerData& player) {
    Take(tags, "HealthLevel", player.HealthLevel);
    Take(tags, "FoodLevel", player.FoodLevel);
    Take(tags, "Saturation", player.SaturationLevel);
    Take(tags, "Exhaustion", player.ExhaustionLevel);
    Take(tags, "Absorption", player.Absorption);
    Take(tags, "ArmorLevel", player.ArmorLevel);
    Take(tags, "OxygenLevel", player.OxygenLevel);
    Take(tags, "TotalExperience", player.TotalExperience);
    Take(tags, "IsFlying", player.IsFlying);
    Take(tags, "FireDuration", player.FireDuration);
    if (tags.Contains("DeathWPosX")) {
        ReadAlone([&] {
            const auto number = [&](const char* name) { return tags.At(name).IntValue(); };
            player.LastDeathData = {PlaceOfTags(tags, "DeathWPos"), PlaceOfTags(tags, "DeathChPos"),
                                    DimensionType(number("DeathDimType")), DamageType(number("DeathDamType")),
                                    number("DeathCount")};
        });
    }
    player.Effects = EffectsOfTags(tags, "Effects");
}

void ReadTaggedBelongings(const NbtCompound& tags, PlayerData& player, ISaveManager& saver) {
    ForEachCompound(tags, "Backpack", [&](const NbtCompound& stack) {
        if (const auto item = saver.DeserializeItem(stack))
            player.InventoryItems.push_back(DataMapper::Convert(item.get()));
    });
    Take(tags, "Hotbar", player.HotbarIds);
    ForEachCompound(tags, "Armor", [&](const NbtCompound& piece) {
        if (const auto item = saver.DeserializeItem(piece))
            player.AddArmor(DataMapper::Convert(item.get()), item->ItemProperties.Armor.ArmorType);
    });
    Take(tags, "OnSelect", player.SelectedId);
    ForEachCompound(tags, "Enchantments", [&](const NbtCompound& table) {
        player.EnchantmentTables.push_back(saver.DeserializeEnchantmentTableRecords(table));
    });
    Take(tags, "CompletedQuests", player.CompletedQuests);
    ForEachCompound(tags, "ActiveQuests",
                    [&](const NbtCompound& quest) { player.ActiveQuests.push_back(saver.DeserializeQuest(quest)); });
    Take(tags, "UncollectedQuestsGold", player.UncollectedQuestsGold);

    std::vector<EntityData> creatures;
    std::vector<std::shared_ptr<DropableItem>> leftBehind;
    ForEachCompound(tags, "PlayerMobs", [&](const NbtCompound& creature) {
        saver.LegacyChunkSerializer().DeserializeEntity(creature, leftBehind, creatures);
    });
    std::ranges::for_each(creatures, LegacyEntityBodies::CompleteNumbers);
    for (const EntityData& creature : creatures)
        if (!creature.IsEmpty()) player.PlayerMobs.push_back(creature.ToBuf());
}

}  // namespace

std::shared_ptr<PlayerData> PlayerSerializer::Deserialize(GameData& gameData, const NbtCompound& playerData) {
    auto player = std::make_shared<PlayerData>(Constants::ArmorCount);
    // Any other id stays empty, and the game's data gives the record to the local user all the same.
    std::string id;
    Take(playerData, "Id", id);
    if (id.empty() || id == "0") player->PlayerId = UserData::Instance().PlayerId();

    player->SpawnPosition = player->RespawnPosition = gameData.WorldData.WorldSpawnPosition;
    ReadTaggedPlaces(playerData, *player);
    gameData.WorldData.WorldSpawnPosition = player->SpawnPosition;
    player->HealthLevel = Constants::MaxHealth;
    player->FoodLevel = Constants::MaxHunger;
    player->OxygenLevel = Constants::MaxOxygen;
    ReadTaggedCondition(playerData, *player);
    ReadTaggedBelongings(playerData, *player, *_container.SaveManager());
    return player;
}

}  // namespace Vantor::Cubora
