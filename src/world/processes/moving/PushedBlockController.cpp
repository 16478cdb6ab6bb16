/*
 * Slides a block one cell in the direction of the push and shoves the bodies it meets there. Init
 * sets the destination and speed, and OnUpdated moves the view each frame until IsDone accepts the
 * reached cell. It then hits what is in the destination and calls SetFallingBlock, which marks the
 * arrival. The view stays in place until the next update, which gives it back.
 */
#include "world/processes/moving/PushedBlockController.h"

#include "common/Utils.h"
#include "entities/IPushable.h"
#include "frame/records/Constants.h"
#include "player/IPlayerController.h"
#include "player/avatar/PlayerMob.h"

namespace Vantor::Cubora {

namespace {

constexpr float PushStrength = 1;

// Creatures have a push of their own.
void Shove(Entity& entity, Direction direction) {
    // Asked first, so a creature that is also an IPushable is pushed only once. Entities that are
    // neither stay where they are.
    if (auto* creature = dynamic_cast<LivingCreature*>(&entity))
        creature->Push(PushStrength, Utils::ToV3(direction));
    else if (auto* pushable = dynamic_cast<IPushable*>(&entity))
        pushable->Push(PushStrength, Utils::ToV3(direction));
}

}  // namespace

PushedBlockControllerFactory::Creator PushedBlockControllerFactory::_creator = [] {
    // It has to be make_shared, because Init calls shared_from_this.
    return std::make_shared<PushedBlockController>();
};

bool PushedBlockController::Init(Vector3i worldPos, const BlockData& block, IServiceLocator& container,
                                 Direction direction) {
    if (!MovingBlockController::Init(worldPos, block, container, direction)) return false;
    _fallingDirection = direction;
    _destination = worldPos + Utils::ToV3i(direction);
    _fallSpeed = Constants::PISTON_VELOCITY;
    return true;
}

void PushedBlockController::OnUpdated() {
    // Once it is released there is no view left, so nothing below may run.
    if (_isGrounded) return ReleaseView();
    Advance();
    _movingGo->SetPosition(DrawnPosition());
    if (!IsDone(ReachedCell())) return;
    // The hits come before the arrival, so OnFallFinished runs after the bodies have been shoved.
    OnChangeWP(_destination);
    SetFallingBlock();
}

void PushedBlockController::SetFallingBlock() {
    // Only the first call has an effect, so OnFallFinished runs once. A call from outside, ahead
    // of the normal arrival, skips the hits.
    if (std::exchange(_isGrounded, true)) return;
    _currentWP = _destination;
    // Puts the view exactly on the cell, as the last frame may have carried it past, say to 1.07
    // cells.
    if (_movingGo) _movingGo->SetPosition(Utils::ToV3(_destination));
    OnFallFinished();
}

void PushedBlockController::Interact(const std::vector<Entity*>& entities, Vector3i) {
    for (Entity* entity : entities) Shove(*entity, _fallingDirection);
}

void PushedBlockController::Interact(const std::vector<IPlayerController*>& players, Vector3i) {
    for (IPlayerController* player : players) Shove(player->PlayerMob(), _fallingDirection);
}

}  // namespace Vantor::Cubora
