#pragma once
#include <cstdint>
#include <mutex>
#include <span>
#include <string>
#include <vector>

namespace Vantor::Cubora {

struct GameData;
class IServiceLocator;

// The world's record: "level" in its folder, and "level_buff", a second copy. Any thread; one operation at a time.
class WorldSerializer {
public:
    static constexpr int32_t DATA_VERSION = 10;
    static constexpr const char *PRIMARY = "level", *SECONDARY = "level_buff";

    explicit WorldSerializer(IServiceLocator& container) : _container(container) {}

    // Writes both copies, one after the other: whatever happens, a complete one is there. False, and told in the log,
    // when the primary copy couldn't be written.
    bool Serialize(GameData& gameData);
    // Fills a new game data from the newest copy that is whole. Where both are damaged, the fields up to the damage
    // count and the copies are kept aside; throws when not even the seed is left.
    void Deserialize(const std::string& worldName, int worldId, GameData& gameData, bool worldNameFromFS);
    // A record that came from another device. False when it is damaged: then the fields up to the damage are filled.
    bool Deserialize(std::span<const uint8_t> data, GameData& gameData);
    std::vector<uint8_t> ReadBinaryGameData(const std::string& worldName, int worldId, bool worldNameFromFS);

    // Gives a world without furniture of its own a copy of what all worlds share.
    static void UpdateFurniture(const std::string& worldName, int worldId);

private:
    std::vector<uint8_t> Compose(GameData& gameData) const;
    void Parse(std::span<const uint8_t> data, GameData& gameData) const;
    void InvalidateWorldList() const;

    IServiceLocator& _container;
    std::mutex _lock;
};

}  // namespace Vantor::Cubora
