#include "network/transport/NetworkTransform.h"

#include "engine/core/Engine.h"

namespace Vantor::Cubora {

namespace {

constexpr float SmallestSqrStep = 0.0001f;
constexpr float SqrDistanceToJump = 25;
constexpr float MovesPerSecond = 8;
constexpr float TurnsPerSecond = 5;

}  // namespace

void NetworkTransform::SetTransform(Engine::Ref<Engine::Transform> transform, bool isOwner) {
    _transform = std::move(transform);
    _isOwner = isOwner;
}

void NetworkTransform::StoreData() {
    if (!_isOwner || !_transform) return;
    const Engine::Vector3 position = _transform->Position(), rotation = _transform->EulerAngles();
    std::lock_guard lock(_lock);
    _updated = _updated || (position - _position).SqrLength() >= SmallestSqrStep ||
               (rotation - _rotation).SqrLength() >= SmallestSqrStep;
    _position = position;
    _rotation = rotation;
}

void NetworkTransform::ExtractData() {
    if (_isOwner || !_transform) return;
    const Engine::Vector3 from = _transform->Position();
    const float seconds = Engine::Clock::Delta();
    const bool jumps = (from - _position).SqrLength() > SqrDistanceToJump;
    _transform->SetPosition(jumps ? _position : Lerp(from, _position, seconds * MovesPerSecond));
    _transform->SetRotation(
        Slerp(_transform->Rotation(), Engine::Quat::Euler(_rotation), std::min(seconds * TurnsPerSecond, 1.0f)));
}

void NetworkTransform::Serialize(UdpPacket& packet) {
    std::lock_guard lock(_lock);
    packet.Write(_updated);
    if (!_updated) return;
    packet.Write(_position);
    packet.Write(_rotation.y);
    _updated = false;
}

void NetworkTransform::Deserialize(ByteReader& reader) {
    if (!reader.Bool()) return;
    Read(reader, _position);
    float heading;
    Read(reader, heading);
    _rotation = {0, heading, 0};
}

void NetworkTransform::MarkDataAsDirty() {
    std::lock_guard lock(_lock);
    _updated = true;
}

}  // namespace Vantor::Cubora
