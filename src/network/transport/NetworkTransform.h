#pragma once
#include <mutex>

#include "engine/core/Transform.h"
#include "network/transport/UdpPacket.h"

namespace Vantor::Cubora {

// Carries the pose of a scene object from the owner's device to the others, where it moves another one. Only the
// heading of the rotation travels.
class NetworkTransform {
public:
    // What is copied, or moved. Null is fine.
    void SetTransform(Engine::Ref<Engine::Transform> transform, bool isOwner);

    Engine::Vector3 Position() const { return _position; }
    Engine::Vector3 Rotation() const { return _rotation; }

    // Every frame: the owner's pose is taken over, or the object moves on towards the received one.
    void StoreData();
    void ExtractData();

    void Serialize(UdpPacket& packet);
    void Deserialize(ByteReader& reader);
    void Notify() {}  // nobody waits for it: see ExtractData
    void MarkDataAsDirty();

private:
    std::mutex _lock;
    Engine::Ref<Engine::Transform> _transform;
    bool _isOwner = false;
    Engine::Vector3 _position;
    Engine::Vector3 _rotation;  // angles
    bool _updated = false;
};

}  // namespace Vantor::Cubora
