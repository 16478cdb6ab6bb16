#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include <optional>

#include "engine/core/Transform.h"

namespace Vantor::Cubora {

class IPlayerController;

// Tells when a player has moved enough for the others to hear of it, and takes a transform smoothly to where a player
// was last said to be.
class SyncTransform {
public:
    struct Place {
        Engine::Vector3 Position;
        float Rotation = 0;  // the yaw in degrees
    };

    SyncTransform(IPlayerController& player, Engine::Transform& transform) : _player(player), _transform(&transform) {}

    // None while little has changed since the last one that it gave.
    std::optional<Place> GetTransform();

    void SetPosition(Engine::Vector3 position);
    Engine::Vector3 NetPosition() const { return _netPosition; }
    // Each frame.
    void UpdateTransform();
    // The player stays where it is.
    void ResetSync();
    // Lays the body on its back.
    void PutDummyToBed();

private:
    IPlayerController& _player;
    Engine::Ref<Engine::Transform> _transform;
    Place _last;
    Engine::Vector3 _netPosition;
    bool _isPositionInterpolating = false;
};

}  // namespace Vantor::Cubora
