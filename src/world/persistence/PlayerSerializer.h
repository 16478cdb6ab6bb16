#pragma once
#include <memory>

#include "shared/util/Errors.h"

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

// A player's record breaks off among its lists.
class DamagedPlayerRecord : public FormatError {
public:
    DamagedPlayerRecord(const std::string& reason, std::shared_ptr<PlayerData> readable)
        : FormatError(reason), Readable(std::move(readable)) {}

    // All that came before the damage.
    std::shared_ptr<PlayerData> Readable;
};

// A player in the world's record. The record doesn't tell its length.
class PlayerSerializer {
public:
    explicit PlayerSerializer(IServiceLocator& container) : _container(container) {}

    void Serialize(const PlayerData& player, ByteWriter& writer);
    std::shared_ptr<PlayerData> Deserialize(ByteReader& reader);
    std::shared_ptr<PlayerData> Deserialize(GameData& gameData, const NbtCompound& playerData);

private:
    IServiceLocator& _container;
};

}  // namespace Vantor::Cubora
