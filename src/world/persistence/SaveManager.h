#pragma once
#include "world/persistence/ISaveManager.h"

namespace Vantor::Cubora {

class IServiceLocator;

// The game's own.
class SaveManager : public ISaveManager {
public:
    explicit SaveManager(IServiceLocator* container);
    void SetSaveSettings(bool savePlayer, bool saveWorld, bool saveChunks) override;
    bool SaveWorld() const override;
    void SerializeWorld(GameData& gameData) override;
    void SerializeMinigameWorld(GameData& gameData) override;
};

}  // namespace Vantor::Cubora
