/*
 * Keeps the table of blueprints under construction in step with the world, and tells listeners
 * about their progress and selection. Instances come from CreateBlueprintInstance or from the
 * world's record, and Remove takes them out of both the table and the record. Block changes arrive
 * in WorldOnBlockChanged, are copied over to the main thread, and CountChanges hands them to Use
 * or Revert. One recursive lock guards the table, the selection and the record's list, so methods
 * that hold it may call each other; creating, removing and selecting let it go before they raise
 * their events.
 */
#include "blueprints/BlueprintManager.h"

#include <algorithm>

#include "blueprints/Blueprint.h"
#include "blueprints/BlueprintData.h"
#include "blueprints/BlueprintEntity.h"
#include "blueprints/BlueprintWorldExtention.h"
#include "blueprints/camera/BlueprintFlight.h"
#include "engine/core/Engine.h"
#include "frame/DebugVantor.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/TaskErrors.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "player/IClientPlayerController.h"
#include "shared/types/BlockDatas.h"
#include "shared/types/PlayerData.h"
#include "world/blocks/Is.h"
#include "world/generation/IGenerator.h"
#include "world/storage/EvolvedBlocks.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

constexpr double SelectionReach = 25;

// Their decor tells a side, a half, a colour or an age.
bool IsCountedWithoutDecor(ItemId id) {
    using enum ItemId;
    return Is::OneOf(id, Bed, Shrub, Flower, Torch, Chest, Crops, Wooden_door, Iron_Door, Lever, Stone_Button,
                     Wooden_Button, Wooden_Trapdoor, Iron_Trapdoor, Flower_Pot_Block, Carpet, Sunflower) ||
           Is::OneOf(id, Oak_Wood_Stairs, Cobblestone_Stairs, Brick_Stairs, Stone_Brick_Stairs, Nether_Brick_Stairs,
                     Sandstone_Stairs, Spruce_Wood_Stairs, Birch_Wood_Stairs, Jungle_Wood_Stairs, Quartz_Stairs,
                     Acacia_Wood_Stairs, Dark_Oak_Wood_Stairs, Red_Sandstone_Stairs);
}

// Compares squares, which saves the root. The limit itself is still in reach: offsets of 15, 20
// and 0 give 625, which isn't more than 25 * 25, while 15, 20 and 1 give 626.
bool IsOutOfReach(Vector3i selected, Vector3i player) {
    const double x = selected.x - player.x, y = selected.y - player.y, z = selected.z - player.z;
    return x * x + y * y + z * z > SelectionReach * SelectionReach;
}

}  // namespace

// Only subscribes; whatever needs the world or the player waits for OnInjectedGame.
BlueprintManager::BlueprintManager(IServiceLocator* container)
    : _container(container), _flight(std::make_shared<BlueprintFlight>(container, *this)) {
    container->InjectedGame().Subscribe(this, &BlueprintManager::OnInjectedGame);
    container->EjectedGame().Subscribe(this, &BlueprintManager::Dispose);
}

BlueprintManager::~BlueprintManager() = default;

void BlueprintManager::OnInjectedGame() {
    // Unsubscribes first, so the setup runs once and the handlers below aren't added twice.
    _container->InjectedGame().Unsubscribe(this, &BlueprintManager::OnInjectedGame);
    _container->World()->BlockChanged.Subscribe(this, &BlueprintManager::WorldOnBlockChanged);
    if (const auto player = _container->LocalPlayer())
        player->OnPlayerWorldPosChange.Add(
            this, [this](INetworkPlayer*, Vector3i, Vector3i now) { BlueprintBlockSelected(now, true); });
    // The table is filled before columns are listened to, so the first one to awake already finds
    // its instances.
    LoadAllBlueprintInstances();
    _container->World()->ColumnAwoke.Add(this, &BlueprintManager::OnColumnAwoke);
}

void BlueprintManager::Dispose() {
    // Goes first, so that no event of the world comes in while the rest is taken apart.
    DropSubscriptions();
    // From here on the two flight methods at the end do nothing.
    _flight = nullptr;
    for (auto* event : {&BlueprintInstanceChanged, &BlueprintInstanceCreated, &BlueprintInstanceRemoved,
                        &BlueprintOnSightChanged, &RemovedFromWaitlist})
        event->Clear();
    // The instances stay whole: the world's record may still be written.
    std::lock_guard lock(_lock);
    // Empties only the table; the record's list still shares the instances and keeps them alive.
    _blueprintDatas.clear();
}

// --- Coming and going

void BlueprintManager::CreateBlueprintInstance(const BlueprintInfo& info, DimensionType dimension) {
    const auto instance = std::make_shared<BlueprintData>(_container, Guid::NewGuid(), info, dimension);
    // Done before the lock is taken, because it must not be held while the world is worked on.
    KeepLandOf(*instance);
    {
        // The table, the record and the selection change under one lock, so no other thread sees
        // the new instance in one of them but not in the others.
        std::lock_guard lock(_lock);
        LoadBlueprintInstance(instance);
        _container->GameData()->Blueprints.push_back(instance);
        _currentBlueprintGuid = instance->Guid;
        // With no planned cell to point at, the corner of the box stands in, so that the distance
        // check has something to measure from.
        _lastSelectedBlueprintBlockPos = info.Positions.empty() ? instance->Pos : info.Positions.front();
        NoteChange();
    }
    BlueprintInstanceCreated.Raise(instance->Dimensions());
}

void BlueprintManager::LoadAllBlueprintInstances() {
    // Held for the whole walk, as another thread could otherwise change the list in the middle of
    // it.
    std::lock_guard lock(_lock);
    for (const Instance& instance : _container->GameData()->Blueprints) LoadBlueprintInstance(instance);
}

// Has three outcomes by Guid: the same object is left alone, another object with a known id takes
// the old one's place, and an unknown one is appended.
void BlueprintManager::LoadBlueprintInstance(std::shared_ptr<BlueprintData> instance) {
    std::lock_guard lock(_lock);
    auto known = std::ranges::find(_blueprintDatas, instance->Guid, &BlueprintData::Guid);
    // Returning here also keeps the handler below from being added a second time to the same
    // instance.
    if (known != _blueprintDatas.end() && *known == instance) return;
    instance->RemovedFromWaitlist.Add(this, [this](BlueprintDimensions which) { RemovedFromWaitlist.Raise(which); });
    if (known == _blueprintDatas.end())
        _blueprintDatas.push_back(std::move(instance));
    else
        *known = std::move(instance);
}

// The reference must not point into the table itself, since erasing would move or destroy what it
// refers to. The callers pass a pointer of their own.
void BlueprintManager::Remove(const Instance& instance) {
    {
        std::lock_guard lock(_lock);
        // Nothing erased means that someone else removed it already, so the land is released and
        // the event raised just once.
        if (std::erase(_blueprintDatas, instance) == 0) return;
        DropFromRecord(instance->Guid);
    }
    if (!instance->KeptLand.empty()) _container->Generator()->ClearDontDestroyChunks(instance->KeptLand);
    instance->RemovedFromWaitlist.Clear();
    BlueprintInstanceRemoved.Raise(instance->Dimensions());
}

void BlueprintManager::RemoveBlueprintInstance(Guid id) {
    const Instance instance = TryGetBlueprintData(id);
    if (!instance) return DebugVantor::LogWarning("BlueprintData with requested id does not exist!");
    Remove(instance);
    IsDirty = true;
}

void BlueprintManager::RemoveBlueprintInstance(Vector3i position) {
    if (const Instance instance = First([&](const BlueprintData& each) { return each.Pos == position; }))
        Remove(instance);
}

void BlueprintManager::DropFromRecord(Guid id) {
    std::lock_guard lock(_lock);
    // Compares ids, not pointers, so a stored object goes even when the table held another one
    // with the same id.
    std::erase_if(_container->GameData()->Blueprints, [&](const Instance& stored) { return stored->Guid == id; });
}

void BlueprintManager::NoteChange() {
    std::lock_guard lock(_lock);
    _container->GameData()->BlueprintsLastUpdated = Engine::Clock::LocalTicks();
    IsDirty = true;
}

// --- Look-ups

BlueprintManager::Instance BlueprintManager::First(const std::function<bool(const BlueprintData&)>& matches) const {
    // The test runs under the lock, so it must stay short and keep away from the world. The result
    // is a shared pointer of its own, and stays valid when the instance is removed right
    // afterwards.
    std::lock_guard lock(_lock);
    const auto found = std::ranges::find_if(_blueprintDatas, [&](const Instance& each) { return matches(*each); });
    return found == _blueprintDatas.end() ? nullptr : *found;
}

std::shared_ptr<BlueprintData> BlueprintManager::TryGetBlueprintData(Guid id) const {
    return First([&](const BlueprintData& each) { return each.Guid == id; });
}

std::shared_ptr<BlueprintData> BlueprintManager::GetCurrentBlueprintData() const {
    // One lock spans both reads, so the id can't change between them. The id may outlive its
    // instance, as Remove doesn't reset it; the look-up then gives null.
    std::lock_guard lock(_lock);
    return _currentBlueprintGuid == Guid::Empty ? nullptr : TryGetBlueprintData(_currentBlueprintGuid);
}

std::shared_ptr<BlueprintData> BlueprintManager::GetBlueprintDataAt(Vector3i position, DimensionType dimension) const {
    return First([&](const BlueprintData& each) { return each.Pos == position && each.DimType == dimension; });
}

CountBlocksData BlueprintManager::CountBlocks(Guid id) const {
    const Instance instance = TryGetBlueprintData(id);
    return instance ? instance->CountBlocks() : CountBlocksData::Empty;
}

std::vector<Vector3i> BlueprintManager::GetAllPositions(Guid id) const {
    const Instance instance = TryGetBlueprintData(id);
    return instance ? instance->Positions() : std::vector<Vector3i>();
}

Guid BlueprintManager::GetId(Vector3i position, DimensionType dimension) const {
    const Instance instance =
        First([&](const BlueprintData& each) { return each.DimType == dimension && each.QueryPos(position); });
    return instance ? instance->Guid : Guid::Empty;
}

Guid BlueprintManager::GetFromLook(std::optional<Vector3i> position) const {
    std::lock_guard lock(_lock);
    if (!position) position = _lastSelectedBlueprintBlockPos;
    // The player is asked for only when there is a cell, and must exist then.
    return position ? GetId(*position, _container->LocalPlayer()->PlayerData()->DimensionType) : Guid::Empty;
}

// --- Selection

void BlueprintManager::BlueprintBlockSelected(Vector3i position, bool isPlayerPos) {
    // A step of the player can only end a selection; pointing at a planned cell can start or
    // switch one. Pointing at any other cell keeps the current one as long as a last cell is
    // known.
    std::unique_lock lock(_lock);
    Guid candidate = _currentBlueprintGuid;
    if (isPlayerPos) {
        // With the last cell at 0, 64, 0 a player at 25, 64, 0 keeps the selection, and one at 26,
        // 64, 0 loses it.
        if (!_lastSelectedBlueprintBlockPos || !IsOutOfReach(*_lastSelectedBlueprintBlockPos, position)) return;
        _lastSelectedBlueprintBlockPos.reset();
    } else if (const Instance pointedAt = First([&](const auto& each) { return each.HasPosition(position); })) {
        _lastSelectedBlueprintBlockPos = position;
        candidate = pointedAt->Guid;
    }
    if (!_lastSelectedBlueprintBlockPos) candidate = Guid::Empty;
    // Stores the new id and compares the old one in a single step; pointing at another cell of the
    // same blueprint raises nothing.
    if (std::exchange(_currentBlueprintGuid, candidate) == candidate) return;
    const Instance selected = GetCurrentBlueprintData();
    // Handlers may take locks of their own or call back, so the lock is let go; the selected
    // instance is held by its pointer.
    lock.unlock();
    BlueprintOnSightChanged.Raise(selected ? selected->Dimensions() : BlueprintDimensions{});
}

// Raises the event even when nothing was selected. The last cell is kept, so GetFromLook can still
// answer from it.
void BlueprintManager::ResetSelectedBlueprint() {
    {
        std::lock_guard lock(_lock);
        _currentBlueprintGuid = Guid::Empty;
    }
    BlueprintOnSightChanged.Raise({});
}

// --- Counting

void BlueprintManager::WorldOnBlockChanged(Chunk* chunk, const std::vector<Vector3i>& positions,
                                           const std::vector<BlockData>& oldBlocks,
                                           const std::vector<BlockData>& newBlocks) {
    const auto dimension = static_cast<DimensionType>(chunk->WorldPos().Dimension);
    // Spares the copies below when no instance is left that still counts.
    if (!First([](const BlueprintData& each) { return !each.Removing; })) return;
    // The lists are copied, as the references need not outlast the event. The manager is held
    // weakly: when it is gone by the time the task runs, the change is dropped.
    ScheduleToMainThread([self = std::weak_ptr(_self), dimension, positions, oldBlocks, newBlocks] {
        if (const auto manager = self.lock()) (*manager)->CountChanges(dimension, positions, oldBlocks, newBlocks);
    });
}

void BlueprintManager::CountChanges(DimensionType dimension, const std::vector<Vector3i>& positions,
                                    const std::vector<BlockData>& oldBlocks, const std::vector<BlockData>& newBlocks) {
    EvolvedBlocks updated;
    // Each change is wrapped by itself, as at() throws when one of the lists is shorter than
    // oldBlocks.
    for (size_t i = 0; i < oldBlocks.size(); i++)
        LogErrorsOf([&] {
            const BlockData &was = oldBlocks[i], &now = newBlocks.at(i);
            // Stone set into a planned cell goes to Use, and stone broken down to air goes to
            // Revert. An ordinary block replaced by another solid one touches neither.
            if (was.IsBlueprint() && now.ItemId() != ItemId::Air)
                Use(positions.at(i), now, dimension);
            else if (was.ItemId() != ItemId::Air && now.InnerItemId() == ItemId::Air)
                Revert(updated, positions.at(i), dimension);
        });
    // All reverted cells are announced together, as a single layer, and only when there were some.
    if (updated.Success) BlueprintWorldExtention::Announce(*_container->World(), {&updated, 1});
}

int32_t BlueprintManager::Use(Vector3i position, BlockData block, DimensionType dimension) {
    // The block is brought to the form in which plans are counted: a burning furnace, for example,
    // counts as a plain one.
    block.SetIsBlueprint(false);
    if (CorrectBlockData(block)) return 1;
    const Instance instance = TryGetBlueprintData(GetId(position, dimension));
    if (!instance) return 1;
    const int32_t result = instance->Use(RichItemId(block), position);
    NoteChange();
    // Progress is reported only while blocks are left. With none left the guide at the corner is
    // asked to finish, and only if it doesn't is the instance finished here, so the two never both
    // do it.
    if (instance->TotalBlockCount != 0)
        BlueprintInstanceChanged.Raise(instance->Dimensions());
    else if (!BlueprintEntity::FinishAt(instance->Pos))  // the guide also joins rails, and reports
        Finish(instance);
    return result;
}

void BlueprintManager::Revert(EvolvedBlocks& updated, Vector3i position, DimensionType dimension) {
    // Searches by range and not with GetId, because a cell that was built no longer waits for a
    // block.
    const Instance instance = First(
        [&](const BlueprintData& each) { return each.DimType == dimension && each.QueryBlueprintInRange(position); });
    if (!instance || !instance->Revert(updated, position)) return;
    NoteChange();
    BlueprintInstanceChanged.Raise(instance->Dimensions());
}

void BlueprintManager::TryRemoveBlockAtPos(Vector3i position, DimensionType dimension) {
    std::unique_lock lock(_lock);
    // The test itself does the removing: the search stops at the first instance that gave up the
    // cell, so at most one is changed.
    const auto changed = std::ranges::find_if(_blueprintDatas, [&](const Instance& each) {
        return each->DimType == dimension && each->TryRemoveBlockAtPos(position);
    });
    if (changed == _blueprintDatas.end()) return;
    // Copied while locked, as the iterator means nothing once another thread can change the table.
    const BlueprintDimensions which = (*changed)->Dimensions();
    lock.unlock();
    BlueprintInstanceChanged.Raise(which);
}

std::vector<BlueprintBlockData> BlueprintManager::Convert(std::span<const BlockData> blocks) {
    std::vector<BlueprintBlockData> kinds;
    std::unordered_map<RichItemId, size_t> places;
    for (const BlockData& block : blocks) {
        if (block.ItemId() == ItemId::Air) continue;
        // Maps each kind to its index in the result. The size is taken before the push, so it is
        // the index of the entry about to be added. Two equal stones with air and a dirt between
        // them give stone 2, dirt 1.
        const auto [place, isNew] = places.try_emplace(RichItemId(block), kinds.size());
        if (isNew) kinds.push_back({place->first});
        kinds[place->second].Count++;
    }
    return kinds;
}

bool BlueprintManager::CorrectBlockData(BlockData& block) {
    using enum ItemId;
    // Runs before the switch, so a kind whose case below still reads its decor must not be in that
    // list.
    if (IsCountedWithoutDecor(block.InnerItemId())) block.SetDecorId(0);
    switch (block.InnerItemId()) {
        case Burning_Furnace: block.SetItemId(Furnace); break;
        case Redstone_Torch_active: block.SetItemId(Redstone_Torch_inactive); break;
        case Redstone_Repeater_active: block.SetItemId(Redstone_Repeater_inactive); break;
        case Active_Redstone_Lamp: block.SetItemId(Inactive_Redstone_Lamp); break;
        case Redstone_Comparator: block.SetAdditionalData(block.AdditionalData() & 1); break;
        // Decors 0, 1 and 2 stay apart, and higher ones count as 2: 4 becomes 2.
        case Block_of_Quartz: block.SetDecorId(std::min<uint8_t>(block.DecorId(), 2)); break;
        case Piston_Extension:
            // Decor 0 is a plain piston and 1 a sticky one; others aren't counted. The id is set
            // first, because clearing the decor would lose the difference.
            if (block.DecorId() > 1) return true;
            block.SetItemId(block.DecorId() == 1 ? Sticky_Piston : Piston);
            block.SetDecorId(0);
            break;
        // Not counted, but left as it is, unlike the portal below, which also turns to air.
        case Piston_Head: return true;
        case Portal: block = BlockDatas::AirBlock; return true;
        default: break;
    }
    return false;
}

// --- The flight

void BlueprintManager::StartFlyingAroundBlueprint(Guid id, Vector3i position, Vector3i size) {
    // Without a flight, as after Dispose, the request is ignored.
    if (_flight) _flight->Start(id, position, size);
}

void BlueprintManager::RaiseOnFlyingStatechanged(bool started) {
    if (_flight) _flight->SetFlying(started);
}

}  // namespace Vantor::Cubora
