/*
 * Watches the straight lane between two hooks and powers both while something is on a complete
 * wire. The constructor works out the cells of the lane, their columns and a box around the line
 * once; later calls only read them. Block changes and cuts set _isConnected, and OnTick combines
 * it with IsTripped into _activated, telling the redstone manager when that differs or when the
 * hooks have to be told anew. UpdateBlockState then turns the two flags into the look of the
 * hooks. A new pair needs CheckConnection or a tick before it counts as connected.
 */
#include "redstone/TripwireHookPair.h"

#include <algorithm>
#include "common/Utils.h"
#include "entities/Entity.h"
#include "environment/ISoundManager.h"
#include "frame/events/IEngineEvents.h"
#include "frame/services/IServiceLocator.h"
#include "items/DropableItem.h"
#include "items/projectiles/Bobber.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/IPlayerManager.h"
#include "player/ClientPlayerController.h"
#include "player/avatar/PlayerMob.h"
#include "redstone/IRedstoneManager.h"
#include "redstone/RedstoneBlockHelper.h"
#include "world/blocks/BlockHelper.h"
#include "world/processes/moving/IMovingManager.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

// The additional data of a hook's cell.
enum HookLook : uint8_t { LooseHook = 0, ConnectedHook = 1, TrippedHook = 2 };

// Takes the size from the entity but the position from the caller, since a player's is read from
// its controller.
Engine::Box BodyAt(const Entity& body, Engine::Vector3 position) {
    return {position, body.BoundBox().extents};
}

}  // namespace

TripwireHookPair::TripwireHookPair(TripwireHook first, TripwireHook second, IServiceLocator* container,
                                   bool testModeEnabled)
    : _hooks{first.WorldPos, second.WorldPos}, _container(container), _testModeEnabled(testModeEnabled) {
    const Vector3i step = -Utils::ToV3i(first.OverlayDirection);
    const int distance = (second.WorldPos - first.WorldPos).manhattan();
    // Leaves both hooks out: a distance of 5 gives four cells, and hooks side by side give an
    // empty lane.
    for (int i = 1; i < distance; i++) {
        _trapLane.push_back(first.WorldPos + step * i);
        const Vector2i column = BlockHelper::WorldToChunkPosition(_trapLane.back());
        // Each column is kept once, so a lane within one chunk asks for a single one.
        if (std::ranges::count(_chunkPositions, column) == 0) _chunkPositions.push_back(column);
    }
    // One less than the number of cells, so that the box ends short of the hooks. Hooks at x 0 and
    // 5 give a length of 3 around 2.5, from 1 to 4. The added Down, halved, lowers the box by half
    // a block, so with its height of 1 its top is level with the hook position.
    const auto length = static_cast<float>(distance - 2);
    const Engine::Vector3 size = step.x != 0 ? Engine::Vector3(length, 1, 1) : Engine::Vector3(1, 1, length);
    _lineBounds = {(Utils::ToV3(first.WorldPos) + Utils::ToV3(second.WorldPos) + Engine::Vector3::Down) * 0.5f,
                   size * 0.5f};
}

void TripwireHookPair::Dispose() {
    // Both flags have to be cleared before UpdateBlockState, which reads them to choose the loose
    // look.
    _activated = _isConnected = false;
    _container->RedstoneManager()->Activate(_hooks, 0);
    UpdateBlockState();
}

bool TripwireHookPair::IsInLane(Vector3i worldPos) const {
    return std::ranges::count(_trapLane, worldPos) > 0;
}

// --- The wire

void TripwireHookPair::SetConnected(bool isConnected) {
    _isConnected = isConnected;
    UpdateBlockState();
}

void TripwireHookPair::CheckConnection() {
    // An empty lane has to be refused explicitly, as all_of is true for no cells at all.
    SetConnected(!_trapLane.empty() && std::ranges::all_of(_trapLane, [this](Vector3i place) {
        const BlockData cell = _testModeEnabled ? _container->TestBlockHelper()->GetBlockData(place)
                                                : _container->World()->GetBlockData(place);
        return cell.ItemId() == ItemId::Tripwire;
    }));
}

void TripwireHookPair::OnBlockChanged(Vector3i worldPos, const BlockData& newData) {
    const bool isWire = newData.ItemId() == ItemId::Tripwire;
    // Nothing to do when the change agrees with what is known: more wire in a connected lane, or
    // another gap in a broken one.
    if (isWire == _isConnected || !IsInLane(worldPos)) return;
    // The new wire may have closed only one of several gaps, so the whole lane is read again.
    if (isWire) return CheckConnection();
    for (Vector3i hook : _hooks) _container->RedstoneManager()->BreakCircuit(hook);
    // _activated is left alone here. If it was set, the next tick finds the pair no longer tripped
    // and switches the hooks off.
    SetConnected(false);
}

void TripwireHookPair::CutWire(Vector3i worldPos) {
    // When the cell loses its wire afterwards, OnBlockChanged finds the pair unconnected already
    // and returns before BreakCircuit. That is why a cut gives no pulse.
    if (IsInLane(worldPos)) SetConnected(false);
}

void TripwireHookPair::UpdateBlockState() const {
    if (_testModeEnabled) return;
    // Tripped goes before connected, so a pair that is both shows the tripped look.
    const HookLook look = _activated ? TrippedHook : _isConnected ? ConnectedHook : LooseHook;
    for (Vector3i hook : _hooks) {
        const BlockDataPosition place = _container->World()->GetBlockDataPosition(hook, false);
        BlockData cell = place.BlockData();
        // The hook may have been replaced meanwhile, and its cell must not be overwritten then. An
        // unchanged look is skipped too, which saves the announcement and the sound.
        if (cell.ItemId() != ItemId::Tripwire_Hook || cell.AdditionalData() == look) continue;
        cell.SetAdditionalData(look);
        place.SetBlock(cell, {.Render = true, .Announce = true});
        _container->SoundsManager()->PlayRedstoneMechanismSound(ItemId::Tripwire_Hook, Utils::ToV3(hook), _activated);
    }
}

// --- What is on it

bool TripwireHookPair::IsLandThere() const {
    // One column that isn't stable holds the whole tick back, and the pair keeps its last state
    // until then.
    return std::ranges::all_of(_chunkPositions,
                               [this](Vector2i column) { return IsStable(_container->World()->GetChunk(column)); });
}

void TripwireHookPair::OnTick(int64_t tick) {
    if (!IsLandThere()) return;
    // A column of the lane may have come after those of the hooks.
    if (!_isConnected && (!_isTold || tick % IEngineEvents::TicksInSeconds == 0)) CheckConnection();
    const bool isTripped = _isConnected && IsTripped();
    // The exchange stands first so that it happens in every case. After TellAnew it gives false,
    // and the power is sent even if it is the same as before.
    if (std::exchange(_isTold, true) && _activated == isTripped) return;
    _activated = isTripped;
    _container->RedstoneManager()->Activate(_hooks, RedstoneActivationData::ActivationPower(isTripped));
    UpdateBlockState();
}

bool TripwireHookPair::IsTripped() const {
    for (Vector2i column : _chunkPositions) {
        Chunk* chunk = _container->World()->GetChunk(column);
        if (chunk && (IsTrippedByPlayer() || IsTrippedIn(*chunk))) return true;
    }
    // Moving blocks are asked about by cell, after bodies and items.
    return std::ranges::any_of(_trapLane,
                               [this](Vector3i place) { return _container->MovingManager()->Blocked(place); });
}

bool TripwireHookPair::IsTrippedByPlayer() const {
    for (INetworkPlayer* listed : Engine::Need(_container->Network()->PlayerManager()).GetPlayers()) {
        const auto* player = dynamic_cast<ClientPlayerController*>(listed);
        if (!player) continue;
        // A player trips the wire with the body's box, but the bobber only by the cell that it is
        // in.
        if (BodyAt(player->PlayerMob(), player->TrPosition()).Overlaps(_lineBounds)) return true;
        const Bobber* bobber = player->Bobber();
        if (bobber && std::ranges::count(_trapLane, Utils::ToV3i(bobber->ItemPosition()))) return true;
    }
    return false;
}

// Entities count when their box touches the line, dropped items when their cell is one of the
// lane's.
bool TripwireHookPair::IsTrippedIn(Chunk& chunk) const {
    const auto crosses = [this](const Entity* entity) {
        return BodyAt(*entity, entity->Position()).Overlaps(_lineBounds);
    };
    const auto lies = [this](const auto& item) { return IsInLane(Utils::ToV3i(item->ItemPosition())); };
    return std::ranges::any_of(chunk.Entities().Items(), crosses) ||
           std::ranges::any_of(chunk.ChunkItems().Items(), lies);
}

}  // namespace Vantor::Cubora
