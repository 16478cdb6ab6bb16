#pragma once
#include <optional>
#include <span>
#include <vector>

#include "engine/core/Object.h"
#include "furniture/FurnitureInfo.h"

namespace Engine {
class Texture;
}

namespace Vantor::Cubora {

// A store of furniture: an index of ids, and for each id a record and an icon.
class IFurnitureSerializer {
public:
    using Ids = std::vector<uint8_t>;
    // The index counts its ids in one byte.
    static constexpr size_t MaxPieces = 255;

    virtual ~IFurnitureSerializer() = default;

    virtual void Save(const Ids& ids) = 0;
    virtual void Save(const FurnitureInfo& info) = 0;
    virtual void Save(int id, const Engine::Texture& icon) = 0;
    // What is missing or damaged is empty. An error of the system throws.
    virtual Ids LoadIds() = 0;
    virtual std::optional<FurnitureInfo> LoadInfo(int id) = 0;
    virtual Engine::Ref<Engine::Texture> LoadIcon(int id) = 0;
    // The bytes of a piece's files.
    virtual size_t SizeOf(int id) const = 0;

    // Null for what is no picture.
    static Engine::Ref<Engine::Texture> DecodeIcon(const std::vector<uint8_t>& bytes);

protected:
    static std::vector<uint8_t> EncodeIds(const Ids& ids);
    // Throws for an index that is cut short.
    static Ids DecodeIds(std::span<const uint8_t> bytes);
};

}  // namespace Vantor::Cubora
