/*
 * Carries one block downward cell by cell and tells listeners of each cell it enters and of its
 * landing. Init reserves the start cell and the one below. Fall then moves the drawn block and
 * catches up with the cells it has reached, asking IsDone about a cell before entering it.
 * OnFallFinished ends either way down, the stepwise one or the jump of SetFallingBlock, and gives
 * the reservation back.
 */
#include "world/processes/falling/FallingBlockController.h"

#include "common/Utils.h"
#include "entities/Entity.h"
#include "frame/records/Constants.h"
#include "frame/services/IServiceLocator.h"
#include "player/IArmor.h"
#include "player/IPlayerController.h"
#include "player/avatar/PlayerMob.h"
#include "world/blocks/BlockSet.h"
#include "world/processes/falling/FBI.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

constexpr int MostAnvilDamage = 40;

}  // namespace

bool FallingBlockController::Init(Vector3i worldPos, const BlockData& block, IServiceLocator& container,
                                  Direction direction) {
    _fallingDirection = direction;
    _fallSpeed = Constants::FALLING_VELOCITY;
    if (Reserve(container, worldPos) && MovingBlockController::Init(worldPos, block, container, direction)) return true;
    // The cells may be reserved already when the base refuses, and they would stay blocked if they
    // were not given back.
    Release(container);
    return false;
}

bool FallingBlockController::Reserve(IServiceLocator& container, Vector3i cell) {
    // The old pair goes first because the new one overlaps it: from y 10 to y 9 the cells 10 and 9
    // become 9 and 8. If registering fails, _reserved stays empty, which IsDone takes as the end
    // of the fall.
    Release(container);
    const std::array cells{cell, cell + Vector3i::Down};
    if (container.MovingManager()->RegisterPoints(cells, _fallingManagerId)) _reserved = cells;
    return _reserved.has_value();
}

void FallingBlockController::Release(IServiceLocator& container) {
    if (const auto cells = std::exchange(_reserved, std::nullopt))
        container.MovingManager()->UnRegisterPoints(*cells, _fallingManagerId);
}

void FallingBlockController::Fall() {
    Chunk* column = _container->World()->GetChunk(_currentWP);
    if (_isGrounded || !IsStable(column)) return;
    // The block is in no file until it has landed.
    column->StartDisposeProtectionTimer();
    Advance();
    _movingGo->SetPosition(DrawnPosition());
    // A fast block may reach several cells in one call. They are taken singly, so that none is
    // passed without a test.
    while (!_isGrounded && _currentWP != ReachedCell()) {
        const Vector3i next = _currentWP + Vector3i::Down;
        // Asked before the move, since OnChangeWP replaces the reservation that IsDone looks at.
        const bool lands = IsDone(next);
        OnChangeWP(next);
        if (lands) OnFallFinished();
    }
}

void FallingBlockController::OnUpdated() {
    if (_isGrounded) ReleaseView();
}

bool FallingBlockController::IsDone(Vector3i nextPosition) {
    IWorld& world = *_container->World();
    const BlockData next = world.GetBlockData(nextPosition);
    // Powder ends in the first water cell, although FBI would let it sink through liquid.
    if (!_reserved || (_block.ItemId() == ItemId::Concrete_Powder && next.ItemId() == ItemId::Flowing_Water))
        return true;
    return FBI::IsStopsFalling(_block, world.GetBlockData(nextPosition + Vector3i::Down), next);
}

void FallingBlockController::OnChangeWP(Vector3i nextWp) {
    const Vector3i previous = std::exchange(_currentWP, nextWp);
    MovingBlockController::OnChangeWP(nextWp);
    Reserve(*_container, nextWp);
    WorldPositionChanged.Raise(previous, nextWp, _block);
}

// Brings the block down at once, without the rules of FBI: it stops above a collider or a ladder,
// or at y 0. Listeners hear FallFinished but no WorldPositionChanged for the cells between.
void FallingBlockController::SetFallingBlock() {
    if (_isGrounded) return;
    auto carries = [&](Vector3i cell) {
        const BlockData block = _container->World()->GetBlockData(cell);
        return BlockOf(block).IsCollider() || block.ItemId() == ItemId::Ladder;
    };
    while (_currentWP.y > 0 && !carries(_currentWP + Vector3i::Down)) _currentWP.y--;
    OnFallFinished();
}

void FallingBlockController::OnFallFinished() {
    _isGrounded = true;
    _movingGo->SetPosition(Utils::ToV3(_currentWP));
    // Given back before the event, so that listeners find the cells free of this reservation.
    Release(*_container);
    FallFinished.Raise(_oldWp, _currentWP, _block);
}

void FallingBlockController::Interact(const std::vector<Entity*>& entities, Vector3i nextWp) {
    for (Entity* entity : entities) Hurt(*entity, nextWp, false);
}

void FallingBlockController::Interact(const std::vector<IPlayerController*>& players, Vector3i nextWp) {
    for (IPlayerController* player : players) Hurt(player->PlayerMob(), nextWp, player->Armor().Helmet() != nullptr);
}

void FallingBlockController::Hurt(Entity& victim, Vector3i cell, bool wearsHelmet) const {
    if (_block.ItemId() != ItemId::Anvil) return;
    // The first cell of the fall is free: 1 cell gives 0, 5 cells give 8, and from 21 cells on it
    // stays at 40. A helmet takes a quarter off in whole numbers, so 8 becomes 6 and 2 becomes 1.
    const int damage = std::clamp(2 * (_oldWp.y - cell.y) - 2, 0, MostAnvilDamage);
    victim.ProduceImpact(float(wearsHelmet ? damage * 3 / 4 : damage), Engine::Vector3::Down, nullptr,
                         DamageType::Anvil, nullptr);
}

}  // namespace Vantor::Cubora
