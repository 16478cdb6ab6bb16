#pragma once
#include <memory>
#include <mutex>
#include <span>
#include <string>
#include <vector>

#include "world/persistence/SaveStore.h"

namespace Vantor::Orbweave {
struct WorldData;
}

namespace Vantor::Cubora {
using namespace Orbweave;

struct GameData;
class IServiceLocator;

// The world's record: "level" in its folder, and "level_buff", a second copy. Any thread; one operation at a time.
class WorldSerializer {
public:
    static constexpr const char *PRIMARY = "level", *SECONDARY = "level_buff";

    explicit WorldSerializer(IServiceLocator& container,
                             std::shared_ptr<SaveStore> files = std::make_shared<SaveStore>())
        : _container(container), _files(std::move(files)) {}

    // Writes both copies, with all that waits to be written of the world. Failures are logged; it throws only when the
    // world's folder can't be made.
    void Serialize(GameData& gameData);
    // The same in two steps: the record as it is now, which ends the moment, on the main thread; and the disk's work.
    void Keep(const GameData& gameData);
    void CommitKept(int worldId);
    // With what was written since then.
    void Commit(int worldId);

    // Fills a new game data from a world's folder, whichever version wrote it.
    void Deserialize(const std::string& worldName, int worldId, GameData& gameData, bool worldNameFromFS);
    // The newest copy that is whole and has no wrong check number counts, else the fields up to the damage; damaged
    // copies are kept aside. Throws when not even the seed is left, and when the system keeps a copy from being read.
    void DeserializeBinary(const std::string& worldName, int worldId, GameData& gameData, bool worldNameFromFS);
    // False unless the files are tag files, as older versions wrote them. A damaged copy is kept aside, also where only
    // some of it had to be left out.
    bool DeserializeNbt(const std::string& worldName, int worldId, GameData& gameData, bool worldNameFromFS);
    // A record that came from another device. Of a damaged one the fields up to the damage are filled; false when not
    // even the seed is among them.
    bool Deserialize(std::span<const uint8_t> data, GameData& gameData);
    // Of the copy that counts.
    std::vector<uint8_t> ReadBinaryGameData(const std::string& worldName, int worldId, bool worldNameFromFS);

    // Gives a world without furniture of its own a copy of what all worlds share.
    static void UpdateFurniture(const std::string& worldName, int worldId);

private:
    void Write(const WorldData& world, const std::function<SaveStore::Bytes()>& record);
    void InvalidateWorldList() const;

    IServiceLocator& _container;
    const std::shared_ptr<SaveStore> _files;
    std::mutex _lock;
};

}  // namespace Vantor::Cubora
