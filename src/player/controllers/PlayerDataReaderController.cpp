/*
 * Carries the local player's state to and from his saved record. Writing gathers it from the live
 * parts; reading fills the backpack before the hotbar that refers to it, and restores effects
 * before stats. Stacks that find no slot wait in _rest, which is written along with the inventory
 * until HandOverRest passes it on. ReadBelongings takes a record over in the middle of play, and
 * clears what lies about first.
 */
#include "player/controllers/PlayerDataReaderController.h"

#include <algorithm>
#include <cmath>

#include "common/Utils.h"
#include "entities/EntityData.h"
#include "entities/ai/AwaitedEntities.h"
#include "entities/ai/AwayItems.h"
#include "entities/ai/IDropManager.h"
#include "entities/ai/SpawnManagerBase.h"
#include "entities/effects/IEffectManager.h"
#include "frame/DebugVantor.h"
#include "frame/records/Constants.h"
#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "items/DropableItem.h"
#include "items/PotionSet.h"
#include "items/potions/Potion.h"
#include "network/minigames/DataMapper.h"
#include "network/webapi/RestApiClient.h"
#include "player/ClientPlayerController.h"
#include "player/Hotbar.h"
#include "player/IPlayerStats.h"
#include "player/ItemHandling.h"
#include "player/PlayerTeleportationController.h"
#include "player/avatar/PlayerMob.h"
#include "player/controllers/PlayerShootingController.h"
#include "quests/QuestsJournal.h"
#include "shared/types/PlayerData.h"
#include "world/blocks/BlockSet.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

// Null for an empty slot; also, clearing `isKnown`, for what the catalogue lacks.
std::shared_ptr<Item> StoredItem(const ItemData& data, bool& isKnown) {
    // Void always stands for an empty slot, Air only if the data isn't a block's.
    if (data.ItemId == ItemId::Void || (data.ItemId == ItemId::Air && !data.IsBlock)) return nullptr;
    std::shared_ptr<Item> item = DataMapper::Convert(data);
    // Once false it stays false, so one flag can serve a whole list.
    isKnown = isKnown && item;
    return item;
}

}  // namespace

// --- Writing

void PlayerDataReaderController::WritePlayerData() {
    if (!_player.PlayerData()) return DebugVantor::LogError("PlayerData is null!");
    PlayerData& record = *_player.PlayerData();
    const PlayerMob& body = _player.PlayerMob();

    // On a journey it tells already where the player will arrive.
    if (!_player.IsEnteringPortal()) WritePlace(record);
    WriteInventory(record);
    WriteStats(record);
    record.IsFlying = body.InSoarState();

    WriteQuests(record);
    record.Effects.clear();
    for (const auto& potion : Engine::Need(body.Effects()).Potions()) record.Effects.push_back(potion->ToData());
    record.FireDuration = body.GetFireDuration();
    WriteCompanions(record);
}

void PlayerDataReaderController::WritePlace(PlayerData& record) const {
    const PlayerMob& body = _player.PlayerMob();
    const Engine::Vector3 angles = body.Rotation().EulerAngles();
    // A dead player is recorded at his respawn point and with a plain look, so that he doesn't
    // come back where he died.
    record.SpawnPosition = body.IsDead() ? record.RespawnPosition : StandingCell();
    // The turn about the vertical goes into x, where ReadPlayerData looks for it, and the tilt
    // into y.
    record.PlayerRotation = body.IsDead() ? Vector3f() : Vector3f(angles.y, angles.x, 0);
}

// The record knows only whole cells, and from the middle of an edge's one the player would fall.
Vector3i PlayerDataReaderController::StandingCell() const {
    const Vector3i cell = _player.CurrentPosWorld();
    auto carries = [&](Vector3i feet) {
        return BlockOf(_container.World()->GetBlockData(feet + Vector3i::Down)).IsCollider();
    };
    // Only a player who stands, yet has no collider under his own cell, is moved. In the air or on
    // firm ground the cell is right as it is.
    if (!_player.PlayerMob().IsGrounded() || carries(cell)) return cell;
    const Engine::Vector3 off = _player.TrPosition() - Utils::ToV3(cell);
    // The cells tried lie on the side he leans to: an offset of (0.3, 0, -0.2) tries (1, 0, 0),
    // then (0, 0, -1), then (1, 0, -1).
    const int x = off.x < 0 ? -1 : 1, z = off.z < 0 ? -1 : 1;
    for (Vector3i side : {Vector3i(x, 0, 0), Vector3i(0, 0, z), Vector3i(x, 0, z)})
        if (carries(cell + side) && _player.Teleportation().HasRoomForBody(cell + side)) return cell + side;
    return cell;
}

// Besides the backpack this gathers stacks that are out of it for the moment: on an open station,
// in flight, waiting in _rest and, for some, on the ground. Leave one source out and a save at
// that moment loses its stacks. Their slots may be taken by now; ReadBackpack finds them others.
void PlayerDataReaderController::WriteInventory(PlayerData& record) const {
    record.InventoryItems.clear();
    for (const auto& stack : _player.Backpack().GetItems())
        record.InventoryItems.push_back(DataMapper::Convert(stack.get()));
    if (_player.Station)
        for (const auto& stack : _player.Station->LaidStacks())
            record.InventoryItems.push_back(DataMapper::Convert(stack.get()));
    for (const auto& stack : _player.Shooting().StacksInFlight())
        record.InventoryItems.push_back(DataMapper::Convert(stack.get()));
    for (const auto& item : _rest) record.InventoryItems.push_back(DataMapper::Convert(item.get()));
    const auto write = [&](const DropableItem& lying) {
        // Orbs are passed over here and also spared when ReadBelongings clears the ground, so the
        // two conditions belong together.
        if (lying.ItemId != ItemId::XpOrb && lying.CanBeAddedToInventory())
            record.InventoryItems.push_back(DataMapper::Convert(&lying));
    };
    // What a guest threw away or dug lies on no other device, and goes with his visit. And what anybody threw where no
    // column is yet is in no file.
    const bool isGuest = Rules::IsGuest(*_container.GameData());
    for (const auto& lying : _container.DropManager()->Items())
        if (lying->IsInPlay() && (isGuest || (lying->IsFromBackpack && !lying->Chunk))) write(*lying);
    if (isGuest)
        for (const auto& away : AwayItems::Current().All()) write(*away);

    // A ninth slot from the world's creative days stays in the record.
    const Hotbar& hotbar = _player.Hotbar();
    record.HotbarIds.resize(std::max(record.HotbarIds.size(), static_cast<size_t>(hotbar.SlotsCount())));
    for (int slot = 0; slot < hotbar.SlotsCount(); slot++)
        record.HotbarIds[static_cast<size_t>(slot)] = hotbar.GetSlotItem(slot);
    record.SelectedId = hotbar.SelectedSlot;

    record.ArmorItems.clear();
    for (const auto& piece : _player.Armor().ArmorItems())
        record.ArmorItems.push_back(DataMapper::Convert(piece.get()));
}

void PlayerDataReaderController::WriteStats(PlayerData& record) const {
    const IPlayerStats& stats = *_player.PlayerStats();
    record.ArmorLevel = stats.Armor();
    record.HealthLevel = stats.Health();
    record.FoodLevel = stats.Hunger();
    record.ExhaustionLevel = stats.Exhaustion();
    record.SaturationLevel = stats.Saturation();
    record.Absorption = stats.Absorption();
    record.OxygenLevel = stats.Oxygen();
    record.TotalExperience = static_cast<float>(stats.TotalExperience());
}

void PlayerDataReaderController::WriteQuests(PlayerData& record) const {
    record.ActiveQuests.clear();
    for (const auto& quest : _player.QuestsJournal().ActiveQuests()) {
        // The reference holds while the conditions are added, as nothing is appended to
        // ActiveQuests before the next quest.
        QuestData& data = record.ActiveQuests.emplace_back(QuestData{quest->Id, {}, quest->ActivationTick});
        for (const auto& condition : quest->QuestConditions) {
            data.ConditionDatas.push_back({condition->ConditionType, condition->CurrentProgress,
                                           condition->RequiredProgress, condition->FinishBlockPosition,
                                           condition->FinishChunkPosition});
        }
    }
}

// Call this while the companions are still there. Later writes then carry over those in the record
// that the spawner no longer has.
void PlayerDataReaderController::KeepCompanions() {
    WriteCompanions(Engine::Need(_player.PlayerData()));
    _keepsCompanions = true;
}

void PlayerDataReaderController::WriteCompanions(PlayerData& record) const {
    std::vector<EntityDataBuf> expected;
    // Must be copied before the clear below, which would wipe out the kept ones.
    if (_keepsCompanions) expected = record.PlayerMobs;
    record.PlayerMobs.clear();
    SpawnManagerBase* spawner = _container.SpawnManager();
    if (!spawner) return;
    const LockedEntities entities = spawner->Entities();
    for (Entity* entity : entities.WithNewcomers()) {
        auto* creature = dynamic_cast<LivingCreature*>(entity);
        if (creature && creature->NeedSaveWithPlayer(_player.PlayerOfflineId()))
            record.PlayerMobs.push_back(creature->GetEntityData().ToBuf());
    }
    for (const EntityData& awaited : spawner->Awaited().Companions()) expected.push_back(awaited.ToBuf());
    // Living creatures are in the list already, so on an equal Guid their present state wins over
    // a kept or awaited copy. Of these two the kept one wins, as it comes first.
    for (const EntityDataBuf& creature : expected)
        if (std::ranges::count(record.PlayerMobs, creature.Guid, &EntityDataBuf::Guid) == 0)
            record.PlayerMobs.push_back(creature);
}

// --- Reading

bool PlayerDataReaderController::ReadPlayerData() {
    PlayerData& record = Engine::Need(_player.PlayerData());
    const WorldData& world = _container.GameData()->WorldData;
    PlayerMob& body = _player.PlayerMob();

    body.SetLook(record.PlayerRotation.x);
    // The flag counts in Creative alone, so a record from there doesn't start anyone in the air in
    // Survival. A spectator flies whatever it says.
    const bool wasFlying = world.GameType == GameType::Creative && record.IsFlying > 0;
    if (wasFlying || world.MultiplayerType == MultiplayerType::Spectator) _player.EnableFly(true);

    // Has to precede ReadHotbar, which looks its stacks up in the backpack by slot.
    const bool knowsStacks = ReadBackpack(record);
    ReadHotbar(record);
    const bool knowsArmor = ReadArmor(record);
    // First, since one of them gives hearts of which some may be gone.
    for (const PotionData& effect : record.Effects)
        if (auto potion = PotionSet::Restore(effect)) Engine::Need(body.Effects()).AddPotion(std::move(potion));
    ReadStats(record);
    // The remainder keeps the choice in range: a stored 8 with 8 slots selects 0.
    _player.Hotbar().SelectItem(record.SelectedId % _player.Hotbar().SlotsCount());
    ReportSharedWorld();
    // False means that some stack or armour piece couldn't be made from its data. Everything else
    // has been read all the same.
    return knowsStacks && knowsArmor;
}

// Waiting stacks, shots, drops and away items are cleared before anything is read, because
// WriteInventory may have put them into the record; left in place, they would exist twice.
void PlayerDataReaderController::ReadBelongings() {
    _rest.clear();
    _player.Shooting().EndShots();
    // Also in columns that are leaving.
    for (const auto& lying : IDropManager::ItemList(_container.DropManager()->Items()))
        if (lying->ItemId != ItemId::XpOrb) lying->Dispose();
    AwayItems::Current().Clear();
    PlayerData& record = Engine::Need(_player.PlayerData());
    ReadBackpack(record);
    ReadHotbar(record);
    ReadArmor(record);
    // The stats of a dead player are left alone, or the record's health could undo his death.
    if (!_player.PlayerMob().IsDead()) ReadStats(record);
    _player.Hotbar().SelectItem(record.SelectedId % _player.Hotbar().SlotsCount());
    // The player is in play already, so what found no slot is passed on now instead of waiting in
    // _rest.
    HandOverRest();
}

bool PlayerDataReaderController::ReadBackpack(PlayerData& record) {
    if (_container.GameData()->WorldData.GameType == GameType::Survival)
        std::erase_if(record.InventoryItems,
                      [](const ItemData& data) { return data.ItemId == ItemId::Monster_Spawner; });

    bool isKnown = true;
    Backpack& backpack = _player.Backpack();
    std::vector<std::shared_ptr<Item>> homeless;  // their slots don't exist, or are taken
    for (const ItemData& data : record.InventoryItems) {
        auto item = StoredItem(data, isKnown);
        if (!item) continue;
        // If two entries name slot 5, the first gets it and the second becomes homeless, as does
        // an entry with a slot outside the backpack.
        if (data.BackpackId < 0 || data.BackpackId >= backpack.Size() || backpack.GetItemInSlot(data.BackpackId)) {
            homeless.push_back(std::move(item));
        } else {
            // The stack has to land whole in its recorded slot, since the hotbar refers to it by
            // that number.
            backpack.AddItem(std::move(item), {.backpackId = data.BackpackId, .addToHotbar = false, .merge = false});
        }
    }
    // Done only after the whole list is through; placed at once, a homeless stack could take a
    // slot that a later entry names.
    for (auto& item : homeless) {
        // A stack goes in whole or not at all: if only 40 of 64 fit, all 64 wait in _rest.
        if (Helper::CanSwapCount(*item, backpack) < item->StackCount())
            _rest.push_back(std::move(item));
        else
            backpack.AddItem(std::move(item), {.addToHotbar = false});
    }
    return isKnown;
}

void PlayerDataReaderController::HandOverRest() {
    // The exchange empties _rest before the first stack is handed over, so a stack can't be both
    // in the backpack and on the waiting list, and the loop runs over a list of its own.
    for (const auto& item : std::exchange(_rest, {})) Helper::TakeItemToBackpack(_player, item, _container);
}

void PlayerDataReaderController::ReadHotbar(PlayerData& record) {
    std::vector<int32_t>& ids = record.HotbarIds;
    // A repeated id keeps its first place only: 3, 5, 3 becomes 3, 5, NoSlot. This changes the
    // record itself.
    for (auto id = ids.begin(); id != ids.end(); ++id)
        if (std::find(ids.begin(), id, *id) != id) *id = Hotbar::NoSlot;

    Hotbar& hotbar = _player.Hotbar();
    // The smaller count is the limit, so neither a short record nor one with more ids than slots
    // leads past an end.
    for (int slot = 0; slot < std::min(static_cast<int>(ids.size()), hotbar.SlotsCount()); slot++)
        if (auto stack = _player.Backpack().GetItemInSlot(ids[static_cast<size_t>(slot)])) hotbar.SetItem(*stack, slot);
}

bool PlayerDataReaderController::ReadArmor(const PlayerData& record) {
    bool isKnown = true;
    // EquipArmor is called for empty and unknown pieces too, and then gets null.
    for (const ItemData& data : record.ArmorItems)
        _player.Armor().EquipArmor(StoredItem(data, isKnown).get(), {.fromSave = true});
    return isKnown;
}

void PlayerDataReaderController::ReadStats(const PlayerData& record) {
    IPlayerStats& stats = *_player.PlayerStats();
    // Whoever was saved dead starts with full hunger and oxygen instead of the values he died
    // with. Exhaustion, saturation and absorption come from the record either way.
    const bool wasDead = Engine::Approximately(record.HealthLevel, 0);
    stats.SetArmor(record.ArmorLevel);
    stats.SetStoredHealth(record.HealthLevel);
    stats.SetHunger(wasDead ? Constants::MaxHunger : record.FoodLevel);
    stats.SetOxygen(wasDead ? Constants::MaxOxygen : record.OxygenLevel);
    stats.SetExhaustion(record.ExhaustionLevel);
    stats.SetSaturation(record.SaturationLevel);
    stats.SetAbsorption(record.Absorption);
    // The record holds a float, so it is rounded rather than cut: 99.99 gives 100, not 99.
    stats.SetTotalExperience(std::llrint(record.TotalExperience));
}

void PlayerDataReaderController::ReportSharedWorld() {
    ClientSharedWorldInfo& shared = _container.GameData()->WorldData.SharedInfo;
    // IsReviewed is set below, so later readings leave here and the download is reported once for
    // as long as the flag is kept.
    if (!shared.IsShared() || shared.IsBenchmark || shared.IsReviewed) return;
    RestApiClient::Instance().WorldDownloaded(shared.UniqeId, {});
    shared.IsReviewed = shared.NeedReview = true;
}

}  // namespace Vantor::Cubora
