/*
 * Splits entity traffic into incoming OnEvent overloads, which do nothing, and outgoing Send
 * methods, which name themselves to Pending. Neither side reads its arguments or changes an
 * entity. Listen likewise makes only the Pending call.
 */
#include "network/p2p/EntityCallbacks.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

void EntityCallbacks::Listen() {
    Pending("EntityCallbacks::Listen");
}
// The argument's static type picks the overload. These bodies are empty and skip Pending, so a
// received event leaves no trace there, unlike an outgoing one.
void EntityCallbacks::OnEvent(const SpawnEntityEvent&) {}
void EntityCallbacks::OnEvent(const DisposeEntityEvent&) {}
void EntityCallbacks::OnEvent(const UpdatePositionEvent&) {}
void EntityCallbacks::OnEvent(const MoveCreatureEvent&) {}
void EntityCallbacks::OnEvent(const HitEntityEvent&) {}
void EntityCallbacks::OnEvent(const ShootEvent&) {}
void EntityCallbacks::OnEvent(const DeathEntityEvent&) {}

void EntityCallbacks::SendMoveCreature(const LivingCreature&, Engine::Vector3, bool) {
    Pending("EntityCallbacks::SendMoveCreature");
}
// The chunk pointer is never dereferenced, so null is accepted here.
void EntityCallbacks::SendSpawnEntity(Chunk*, const EntityData&, bool) {
    Pending("EntityCallbacks::SendSpawnEntity");
}
void EntityCallbacks::SendUpdateEntityPosition(const Entity&) {
    Pending("EntityCallbacks::SendUpdateEntityPosition");
}
void EntityCallbacks::SendDeathEntity(const Entity&) {
    Pending("EntityCallbacks::SendDeathEntity");
}
void EntityCallbacks::SendDisposeEntity(const Entity&, bool) {
    Pending("EntityCallbacks::SendDisposeEntity");
}

void EntityCallbacks::SendHit(const Entity&, float, Engine::Vector3, const Item*, Orbweave::DamageType,
                              const std::string&) {
    Pending("EntityCallbacks::SendHit");
}

// The position and the last two vectors share one type, so swapping them at a call site still
// compiles.
void EntityCallbacks::SendShoot(Orbweave::ItemId, Engine::Vector3, float, Engine::Vector3, Engine::Vector3) {
    Pending("EntityCallbacks::SendShoot");
}

}  // namespace Vantor::Cubora
