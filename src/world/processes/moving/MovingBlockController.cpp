/*
 * Moves a drawn block along a straight line from its start cell and finds the bodies it runs into.
 * Init borrows a view from the pool and subscribes to its updates, derived classes then call
 * Advance and read the drawn position and the reached cell from the distance covered, and
 * ReleaseView ends the subscription and gives the view back. OnChangeWP passes newly hit entities
 * and players to the Interact overrides, and two lists remember them for the rest of the move.
 */
#include "world/processes/moving/MovingBlockController.h"

#include <algorithm>
#include "common/Utils.h"
#include "engine/core/Engine.h"
#include "entities/Entity.h"
#include "frame/pools/IPoolManager.h"
#include "frame/records/Constants.h"
#include "frame/services/IServiceLocator.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/IPlayerManager.h"
#include "player/IPlayerController.h"
#include "player/avatar/PlayerMob.h"
#include "world/blocks/BlockSet.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

// A little larger than a cell, or it would flicker against its neighbours.
constexpr float MovingViewScale = 1.001f;
// Longer frames count as this many seconds: after a stall of 0.5 s, a block at 2 cells a second
// moves 0.2 cells instead of 1.
constexpr float LongestMovingFrame = 0.1f;
// Just under half a cell. Cells reach 0.5 to each side of their position, so a body at height 10
// has its feet at 9.51 and doesn't touch the cell below, which ends at 9.5.
constexpr float FeetBelowPosition = 0.49f;

bool BodyTouchesCell(Engine::Vector3 position, const Entity& body, Vector3i cell) {
    const Engine::Vector3 extents = body.BoundBox().extents;
    // Lifts the centre so that the underside lies FeetBelowPosition under the position, however
    // tall the body is.
    const Engine::Box box(position + Engine::Vector3::Up * (extents.y - FeetBelowPosition), extents);
    return box.Overlaps({Utils::ToV3(cell), Engine::Vector3::One * 0.5f});
}

}  // namespace

bool MovingBlockController::Init(Vector3i worldPos, const BlockData& block, IServiceLocator& container, Direction) {
    // Taken before any field is set, so a failed Init leaves no subscription behind.
    _movingGo = container.PoolManager()->GetFallingGo();
    if (!_movingGo) return false;
    _container = &container;
    _isGrounded = false;
    _currentWP = _oldWp = worldPos;
    _inCobweb = container.World()->GetBlockData(worldPos).ItemId() == ItemId::Cobweb;
    _block = block;

    _movingGo->Init(Utils::ToV3(worldPos), Engine::Vector3::One * MovingViewScale);
    // The mesh must come before the light, because UpdateLight colours the materials that SetMesh
    // makes.
    _movingGo->SetMesh(worldPos, block);
    _movingGo->UpdateLight();
    // The handler owns a reference to this object, and this object refers to the view. ReleaseView
    // must break that circle, or neither is let go.
    _updateHandler = _movingGo->Updated().Add([self = shared_from_this()] {
        // A view may outlast its world by some frames.
        if (self->_container->World())
            self->OnUpdated();
        else
            self->ReleaseView();
    });
    _damagedCreatures.clear();
    _damagedPlayers.clear();
    return true;
}

void MovingBlockController::ReleaseView() {
    // Removing the handler may drop the last other reference, and `_container` is still needed
    // after that.
    const auto self = shared_from_this();
    // Emptied first, so a second call finds no view and the pool doesn't get the same one twice.
    const Engine::Ref<IMovingGO> view = std::exchange(_movingGo, {});
    if (!view) return;
    view->Updated().Remove(_updateHandler);
    _container->PoolManager()->Put(view.Get());
}

void MovingBlockController::Advance() {
    const float speed = _inCobweb ? _fallSpeed / Constants::COBWEB_SLOW_DOWN_COEF : _fallSpeed;
    _distance += speed * std::min(Engine::Clock::Delta(), LongestMovingFrame);
}

Engine::Vector3 MovingBlockController::DrawnPosition() const {
    return Utils::ToV3(_oldWp) + Utils::ToV3(_fallingDirection) * _distance;
}

Vector3i MovingBlockController::ReachedCell() const {
    // The cast cuts off the fraction: at a distance of 0.9 it is still the start cell, and at 1.0
    // the next one.
    return _oldWp + Utils::ToV3i(_fallingDirection) * static_cast<int32_t>(_distance);
}

void MovingBlockController::OnChangeWP(Vector3i nextWp) {
    _movingGo->UpdateLight();
    _inCobweb = _container->World()->GetBlockData(nextWp).ItemId() == ItemId::Cobweb;
    // Blocks that aren't colliders pass through bodies without hitting them, but still take up
    // light and cobweb.
    if (!BlockOf(_block).IsCollider()) return;
    Interact(HitEntities(nextWp), nextWp);
    Interact(HitPlayers(nextWp), nextWp);
}

// Also records what it returns, so an entity is reported once in a move, even if it touches
// several cells on the way.
std::vector<Entity*> MovingBlockController::HitEntities(Vector3i cell) {
    std::vector<Entity*> hit;
    Chunk* chunk = _container->World()->GetChunk(cell);
    if (!chunk) return hit;
    for (Entity* entity : chunk->Entities().Items()) {
        const bool wasHit = std::ranges::any_of(_damagedCreatures, [&](auto& known) { return known.Get() == entity; });
        if (wasHit || !BodyTouchesCell(entity->Position(), *entity, cell)) continue;
        _damagedCreatures.emplace_back(entity);
        hit.push_back(entity);
    }
    return hit;
}

std::vector<IPlayerController*> MovingBlockController::HitPlayers(Vector3i cell) {
    std::vector<IPlayerController*> hit;
    const IPlayerManager* players = _container->Network()->PlayerManager();
    if (!players) return hit;
    for (INetworkPlayer* listed : players->GetPlayers()) {
        auto* player = dynamic_cast<IPlayerController*>(listed);
        // Listed players that aren't an IPlayerController can't be hit and are skipped.
        if (!player || std::ranges::count(_damagedPlayers, player)) continue;
        if (!BodyTouchesCell(player->TrPosition(), player->PlayerMob(), cell)) continue;
        _damagedPlayers.push_back(player);
        hit.push_back(player);
    }
    return hit;
}

}  // namespace Vantor::Cubora
