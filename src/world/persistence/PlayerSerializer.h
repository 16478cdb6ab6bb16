#pragma once
#include <memory>

namespace Vantor::Orbweave {
class ByteReader;
class ByteWriter;
class PlayerData;
}  // namespace Vantor::Orbweave

namespace Vantor::Cubora {
using namespace Orbweave;

struct GameData;
class IServiceLocator;
class NbtCompound;

// A player in the world's record. The record doesn't tell its length.
class PlayerSerializer {
public:
    explicit PlayerSerializer(IServiceLocator& container) {}

    void Serialize(const PlayerData& player, ByteWriter& writer);
    std::shared_ptr<PlayerData> Deserialize(ByteReader& reader);
    std::shared_ptr<PlayerData> Deserialize(GameData& gameData, const NbtCompound& playerData);
};

}  // namespace Vantor::Cubora
