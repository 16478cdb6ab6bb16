/*
 * Takes save settings and save requests without writing a world; both serialize methods leave the
 * caller's GameData as it was.
 */
#include "world/persistence/SaveManager.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

SaveManager::SaveManager(IServiceLocator*) {
    Pending("SaveManager::SaveManager");
}
void SaveManager::SetSaveSettings(bool, bool, bool) {
    Pending("SaveManager::SetSaveSettings");
}
// Empty braces value-initialize the bool, so the result is false.
bool SaveManager::SaveWorld() const {
    Pending("SaveManager::SaveWorld");
    return {};
}
void SaveManager::SerializeWorld(GameData&) {
    Pending("SaveManager::SerializeWorld");
}
void SaveManager::SerializeMinigameWorld(GameData&) {
    Pending("SaveManager::SerializeMinigameWorld");
}

}  // namespace Vantor::Cubora
