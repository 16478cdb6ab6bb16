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

// Reads one player's tags under two regimes: Int, Float and both place readers go straight to At,
// while the optional readers ask Has first and fall back to zero or an empty list.
class PlayerTags {
public:
    explicit PlayerTags(const NbtCompound& tags) : _tags(tags) {}

    // These throw for what is missing.
    int32_t Int(const std::string& name) const { return _tags.At(name).IntValue(); }
    float Float(const char* name) const { return _tags.At(name).FloatValue(); }
    // Of the older keys only the X is a capital.
    Vector3i Place(const std::string& name) const { return {Int(name + "X"), Int(name + "y"), Int(name + "z")}; }
    // CapitalPlace("DeathWPos") reads DeathWPosX, DeathWPosY and DeathWPosZ, where Place would
    // look for DeathWPosy and DeathWPosz.
    Vector3i CapitalPlace(const std::string& name) const { return {Int(name + "X"), Int(name + "Y"), Int(name + "Z")}; }

    // These take what is missing as nothing.
    bool Has(const char* name) const { return _tags.Contains(name); }
    // A stored 0 and a missing tag look the same here, so a caller who has to tell them apart must
    // ask Has itself.
    int32_t OptionalInt(const char* name) const { return Has(name) ? Int(name) : 0; }
    float OptionalFloat(const char* name) const { return Has(name) ? Float(name) : 0; }
    std::vector<int32_t> Ints(const char* name) const {
        return Has(name) ? _tags.At(name).IntArrayValue() : std::vector<int32_t>();
    }
    std::vector<PotionData> Effects(const char* name) const { return EffectsOfTags(_tags, name); }
    void Each(const char* name, auto read) const { ForEachCompound(_tags, name, read); }

private:
    // Borrowed, so the compound has to outlive this object.
    const NbtCompound& _tags;
};

// Only Spawn and Respawn are required; without either, the exception leaves Deserialize and no
// player is returned.
void ReadTaggedPlaces(const PlayerTags& tags, PlayerData& player) {
    player.SpawnPosition = tags.Place("Spawn");
    // The X key answers for the whole place: once it is there, the y and z keys must be too, or
    // Place throws.
    if (tags.Has("PrevSpawnX")) player.PreviousSpawnPosition = tags.Place("PrevSpawn");
    if (tags.Has("PrevSafePosX")) player.PreviousPlayerSafePosition = tags.Place("PrevSafePos");
    player.RespawnPosition = tags.Place("Respawn");
    // All three keys are tested here, so a portal with a missing coordinate is passed over instead
    // of ending the read.
    if (tags.Has("PortalX") && tags.Has("PortalY") && tags.Has("PortalZ"))
        player.PortalPosition = tags.CapitalPlace("Portal");
    if (tags.Has("RotX") && tags.Has("RotY")) player.PlayerRotation = {tags.Float("RotX"), tags.Float("RotY"), 0};
    player.DimensionType = static_cast<DimensionType>(tags.OptionalInt("DimType"));
    // Tags are found by exact spelling, so correcting this key would make the lookup miss in files
    // that carry it and the flag would read as 0.
    player.TeleportationIsInProgress = tags.OptionalInt("IsTeleportiong");
}

// Health, food, armor and oxygen must be present, and the other plain values fall back to 0.
void ReadTaggedCondition(const PlayerTags& tags, PlayerData& player) {
    player.HealthLevel = tags.Float("HealthLevel");
    player.FoodLevel = tags.Int("FoodLevel");
    player.SaturationLevel = tags.OptionalFloat("Saturation");
    player.ExhaustionLevel = tags.OptionalFloat("Exhaustion");
    player.Absorption = tags.OptionalFloat("Absorption");
    player.ArmorLevel = tags.Int("ArmorLevel");
    player.OxygenLevel = tags.Int("OxygenLevel");
    player.TotalExperience = tags.OptionalFloat("TotalExperience");
    player.IsFlying = tags.OptionalInt("IsFlying");
    player.FireDuration = tags.OptionalInt("FireDuration");
    // One key decides for the whole death record. When it is there, the eight others read below
    // are required as well.
    if (tags.Has("DeathWPosX")) {
        player.LastDeathData = {tags.CapitalPlace("DeathWPos"), tags.CapitalPlace("DeathChPos"),
                                static_cast<DimensionType>(tags.Int("DeathDimType")),
                                static_cast<DamageType>(tags.Int("DeathDamType")), tags.Int("DeathCount")};
    }
    player.Effects = tags.Effects("Effects");
}

// Stacks and armor pieces for which DeserializeItem gives nothing are skipped, so the player's
// lists can be shorter than the tagged ones.
void ReadTaggedBelongings(const PlayerTags& tags, PlayerData& player, ISaveManager& saver) {
    tags.Each("Backpack", [&](const NbtCompound& stack) {
        if (const auto item = saver.DeserializeItem(stack))
            player.InventoryItems.push_back(DataMapper::Convert(item.get()));
    });
    player.HotbarIds = tags.Ints("Hotbar");
    // The kind of armor comes from the item itself, not from the piece's place in the list.
    tags.Each("Armor", [&](const NbtCompound& piece) {
        if (const auto item = saver.DeserializeItem(piece))
            player.AddArmor(DataMapper::Convert(item.get()), item->ItemProperties.Armor.ArmorType);
    });
    player.SelectedId = tags.OptionalInt("OnSelect");
    tags.Each("Enchantments", [&](const NbtCompound& table) {
        player.EnchantmentTables.push_back(saver.DeserializeEnchantmentTableRecords(table));
    });
    player.CompletedQuests = tags.Ints("CompletedQuests");
    tags.Each("ActiveQuests",
              [&](const NbtCompound& quest) { player.ActiveQuests.push_back(saver.DeserializeQuest(quest)); });
    player.UncollectedQuestsGold = tags.Ints("UncollectedQuestsGold");

    std::vector<EntityData> creatures;
    std::vector<std::shared_ptr<DropableItem>> leftBehind;
    tags.Each("PlayerMobs", [&](const NbtCompound& creature) {
        saver.LegacyChunkSerializer().DeserializeEntity(creature, leftBehind, creatures);
    });
    // CompleteNumbers alters the records in place, so it must run before ToBuf turns them into the
    // player's own form.
    std::ranges::for_each(creatures, LegacyEntityBodies::CompleteNumbers);
    for (const EntityData& creature : creatures)
        if (!creature.IsEmpty()) player.PlayerMobs.push_back(creature.ToBuf());
}

}  // namespace

std::shared_ptr<PlayerData> PlayerSerializer::Deserialize(GameData& gameData, const NbtCompound& playerData) {
    auto player = std::make_shared<PlayerData>(Constants::ArmorCount);
    // Any other id stays empty, and the game's data gives the record to the local user all the same.
    const NbtTag* id = playerData.Find("Id");
    // A record without the tag skips both string tests. An id of "0" becomes the local user's id,
    // while "17" leaves PlayerId as it was constructed.
    if (id && (id->StringValue().empty() || id->StringValue() == "0"))
        player->PlayerId = UserData::Instance().PlayerId();

    const PlayerTags tags(playerData);
    ReadTaggedPlaces(tags, *player);
    // Must follow ReadTaggedPlaces, which fills in SpawnPosition. The world takes its spawn from
    // this player's record.
    gameData.WorldData.WorldSpawnPosition = player->SpawnPosition;
    ReadTaggedCondition(tags, *player);
    ReadTaggedBelongings(tags, *player, *_container.SaveManager());
    return player;
}

}  // namespace Vantor::Cubora
