#pragma once

namespace Vantor::Cubora {

struct GameData;

// Saves and loads worlds.
class ISaveManager {
public:
    virtual ~ISaveManager() = default;
    virtual void SetSaveSettings(bool savePlayer, bool saveWorld, bool saveChunks) = 0;
    virtual bool SaveWorld() const = 0;
    // The world's record with its players; does nothing while saving is off.
    virtual void SerializeWorld(GameData& gameData) = 0;
    // The world's record without players, also while saving is off.
    virtual void SerializeMinigameWorld(GameData& gameData) = 0;
};

}  // namespace Vantor::Cubora
