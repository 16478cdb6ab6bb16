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

}  // namespace Vantor::Cubora
