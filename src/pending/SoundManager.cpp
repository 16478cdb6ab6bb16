/*
 * Takes positional sound requests for tools, doors, water, blocks and redstone mechanisms. Each
 * Play method calls Pending with its own name, starts no audio itself and returns void, so callers
 * get no sign of whether a sound was heard. GetClip is the lookup by sound type and yields an
 * empty reference.
 */
#include "environment/SoundManager.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

SoundManager::SoundManager() {
    Pending("SoundManager::SoundManager");
}
void SoundManager::PlayFlintAndSteel(Engine::Vector3) {
    Pending("SoundManager::PlayFlintAndSteel");
}
void SoundManager::PlayFarmSound(Engine::Vector3) {
    Pending("SoundManager::PlayFarmSound");
}
void SoundManager::PlayTrowelUse(Engine::Vector3) {
    Pending("SoundManager::PlayTrowelUse");
}
void SoundManager::PlayLeash(Engine::Vector3) {
    Pending("SoundManager::PlayLeash");
}
void SoundManager::PlayUnleash(Engine::Vector3) {
    Pending("SoundManager::PlayUnleash");
}
void SoundManager::PlayExtinguish(Engine::Vector3) {
    Pending("SoundManager::PlayExtinguish");
}
void SoundManager::PlayDoorOpen(Engine::Vector3) {
    Pending("SoundManager::PlayDoorOpen");
}
void SoundManager::PlayDoorClose(Engine::Vector3) {
    Pending("SoundManager::PlayDoorClose");
}
void SoundManager::PlayPoorWater(Engine::Vector3, ItemId) {
    Pending("SoundManager::PlayPoorWater");
}
void SoundManager::PlayScoopWater(Engine::Vector3, ItemId) {
    Pending("SoundManager::PlayScoopWater");
}
void SoundManager::PlayBlockBuilt(Engine::Vector3, ItemId, uint8_t) {
    Pending("SoundManager::PlayBlockBuilt");
}
// The item comes first here and the position second, the reverse of PlayPoorWater and
// PlayBlockBuilt.
void SoundManager::PlayRedstoneMechanismSound(ItemId, Engine::Vector3, bool) {
    Pending("SoundManager::PlayRedstoneMechanismSound");
}
Engine::Ref<Engine::AudioClip> SoundManager::GetClip(SoundEntityType) {
    Pending("SoundManager::GetClip");
    return {};
}

}  // namespace Vantor::Cubora
