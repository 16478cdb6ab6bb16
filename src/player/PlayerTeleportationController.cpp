/*
 * Moves the local player to a place and decides whether the loaded world can stay. The Try
 * versions first look for two free cells for the body and may shift the target, then go through
 * the same TeleportTo as a direct call. TeleportTo leaves any seat, brings body, view and cached
 * position to the target together, and has the world rebuilt only after a long move.
 */
#include "player/PlayerTeleportationController.h"

#include "common/Vector3Extension.h"
#include "entities/IVehicle.h"
#include "entities/ai/SpawnManagerBase.h"
#include "entities/movement/MovementController.h"
#include "entities/views/EntityGo.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "player/ClientPlayerController.h"
#include "player/avatar/CameraController.h"
#include "player/avatar/PlayerMob.h"
#include "shared/types/PlayerData.h"
#include "world/blocks/BlockHelper.h"
#include "world/blocks/BlockSet.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

// Where room is looked for, in this order.
constexpr std::array TeleportDirections{Vector3i::Zero,        Vector3i::Up,           Vector3i::Forward,
                                        Vector3i::Back,        Vector3i::Left,         Vector3i::Right,
                                        Vector3i::ForwardLeft, Vector3i::ForwardRight, Vector3i::BackLeft,
                                        Vector3i::BackRight,   Vector3i::Down};
constexpr float NearShareOfRenderDistance = 0.3f;

}  // namespace

bool PlayerTeleportationController::HasRoomForBody(Vector3i feet) const {
    auto isFree = [&](Vector3i cell) { return !BlockOf(_container.World()->GetBlockData(cell)).IsCollider(); };
    return isFree(feet) && isFree(feet + Vector3i::Up);
}

bool PlayerTeleportationController::IsValidForTeleport(Engine::Vector3& position, bool tryFindValidPos) const {
    // `Zero` comes first, so without `tryFindValidPos` the target alone is tested. `position`
    // changes only on success.
    for (Vector3i direction : TeleportDirections) {
        const Engine::Vector3 candidate = position + Utils::ToV3(direction);
        if (HasRoomForBody(RoundToV3i(candidate))) {
            position = candidate;
            return true;
        }
        if (!tryFindValidPos) break;
    }
    return false;
}

bool PlayerTeleportationController::TryTeleportTo(Engine::Vector3 position, TeleportOptions options) {
    // `position` is this call's own copy; the search may shift it, and the shifted place is where
    // the player goes.
    if (!IsValidForTeleport(position, options.tryToFindValidPos)) return false;
    TeleportTo(position, options);
    return true;
}

bool PlayerTeleportationController::TryTeleportTo(Vector3i position, TeleportOptions options) {
    return TryTeleportTo(Utils::ToV3(position), options);
}

void PlayerTeleportationController::TeleportTo(Vector3i position, TeleportOptions options) {
    TeleportTo(Utils::ToV3(position), options);
}

void PlayerTeleportationController::TeleportTo(Engine::Vector3 position, TeleportOptions options) {
    // Read before the body moves, since IsNear later measures from here to the new place.
    const Vector3i before = _player.CurrentPosWorld();
    PlayerMob& body = _player.PlayerMob();
    if (IVehicle* seat = body.Vehicle()) seat->RemoveCreature(body);
    Engine::Need(_player.Camera()).InstantMove = true;
    body.SetPosition(position);
    Engine::Need(body.View()).JumpToPosition();
    _player.UpdateCurrentPosition();
    body.MovementController().UpdateInPlace();
    if (options.dontRebuild || _container.GameData()->WorldData.LoadWholeWorld || IsNear(before)) return;

    CanTeleport = false;
    const auto dimension = static_cast<int16_t>(_player.PlayerData()->DimensionType);
    // The callback holds the service locator's address rather than `this`, so it doesn't depend on
    // this controller still being there.
    _player.DestroyWorld(BlockHelper::WorldToChunk2iPosition(RoundToV3i(position), dimension),
                         [container = &_container] { container->SpawnManager()->Start(); });
}

bool PlayerTeleportationController::IsNear(Vector3i position) const {
    const auto loaded = static_cast<float>(_container.GameSettings()->RenderDistance() * Chunk::SIZE_X);
    // The limit is a share of the render distance in blocks: with 160 blocks loaded, a move of 40
    // keeps the world and one of 60 rebuilds it.
    return Engine::Distance(Utils::ToV3(position), Utils::ToV3(_player.PlayerMob().VoxelPosition())) <
           NearShareOfRenderDistance * loaded;
}

}  // namespace Vantor::Cubora
