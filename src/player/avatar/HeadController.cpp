/*
 * Aims the head at a point one step along the camera's direction, or against it in inverse mode,
 * and sends that point to the other players.
 */
#include "player/avatar/HeadController.h"

#include "network/p2p/NetworkBehaviourProxy.h"
#include "network/p2p/NetworkPlayerProxy.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(HeadController);
REGISTER_COMPONENT(HeadControllerDummy);

void HeadController::OnHeadPass() {
    if (!_camera) return;
    Engine::Vector3 way = _inverseMode ? -_camera->Forward() : _camera->Forward();
    // Without _resetHead the point stays level with the head, so it turns sideways only.
    if (!_resetHead) way.y = 0;
    _headPos = _animator->Head()->Position() + way;
    TurnHead();
    if (_networkPlayerProxy && _networkPlayerProxy->Entity())
        _networkPlayerProxy->Entity()->SendHeadRotation(*_headPos);
}

void HeadController::TurnHead() {
    if (!_headPos) return;
    _animator->SetLookAtWeight(Weight);
    _animator->SetLookAtPosition(*_headPos);
}

}  // namespace Vantor::Cubora
