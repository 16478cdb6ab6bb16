#pragma once
#include <cstdint>
#include <memory>
#include <mutex>
#include <optional>
#include <stdexcept>
#include <string>
#include <vector>

#include "blueprints/BlueprintRotation.h"
#include "engine/core/Object.h"
#include "network/webapi/SharedBlueprintInfo.h"
#include "shared/types/BlockData.h"
#include "shared/types/Vector2i.h"
#include "shared/types/Vector3i.h"

namespace Engine {
class Texture;
}

namespace Vantor::Cubora {
using namespace Orbweave;

struct BlueprintInfo;

struct BlueprintSerializeException : std::runtime_error {
    using runtime_error::runtime_error;
};

// What a file operation did, and in which folder.
struct BpSerializationResult {
    bool Success = false;
    std::string Path;
    std::string ToString() const;  // spare
};
struct BpDeserializationResult {
    bool Success = false;
    bool Legacy = false;
    std::string Path;
    std::string ToString() const;  // spare
};

// A stored structure: a box of cells with a name. Held by std::shared_ptr.
class Blueprint : public std::enable_shared_from_this<Blueprint> {
public:
    using Rotation = BlueprintRotation;
    static constexpr int32_t InstantPlacePrice = 50;  // coins

    struct Reading {
        bool useName = false, skipSavingToDisk = false, caching = false;
    };
    // Held by whoever loads or saves one.
    static inline std::recursive_mutex SerializationLock;

    Blueprint();
    Blueprint(std::vector<BlockData> items, std::vector<uint8_t> additionalData, Vector3i size);
    // From its file, its folder or its name; an older file is written anew. Throws BlueprintSerializeException for a
    // damaged one; an error of the system passes as it is. Without anything at the path it stays empty.
    Blueprint(const std::string& pathOrName, Reading reading);
    ~Blueprint();
    Blueprint(const Blueprint&) = default;
    Blueprint& operator=(const Blueprint&) = default;

    // --- What it is made of
    // In the order of CellBox; empty for an entry of the catalogue that isn't on the device.
    std::vector<BlockData> Items;
    Vector3i Size;
    // What its spawners, signs and item frames hold, in the order of their cells.
    std::vector<uint8_t> AdditionalData;
    // Stands in for the count while there are no cells.
    int32_t CachedBlocksCount = 0;
    int32_t GetSolidBlocksCount() const;
    // The top cell of each column, and the middle of those that aren't empty. Found once.
    const std::vector<BlockData>& BaseBlocks();
    Vector2i BasementCenter();
    Vector2i GetActualCenter2D() const { return {Size.x / 2, Size.z / 2}; }

    // --- What it is known by
    const std::string& Name() const { return _name; }
    // A shared one without a name gets that of the catalogue.
    void SetName(std::string name);
    std::string LocalId;
    // The server's id of a shared one, else the device's own.
    std::string Uid() const { return SharedInfo.IsShared() ? SharedInfo.UniqeId : LocalId; }
    Engine::Ref<Engine::Texture> Icon;
    std::string IconDigest;

    // --- In the catalogue
    ClientSharedBlueprintInfo SharedInfo;
    bool IsBought = false;
    bool AllowedToBuild = false;
    bool IsUser() const { return !SharedInfo.IsShared(); }
    int32_t Price() const;
    bool NeedToBuy() const;
    bool CheckIfLessThen(const Blueprint& other) const;  // spare

    // --- In the world
    // Copies the cells of a box that is turned about its corner `start`.
    void Take(Vector3i start, Vector3i size, Rotation rotation);
    // Puts it into the world, turned about `position`: as blocks, or as a plan. On a worker. Afterwards `Items` lie as
    // in the placed box, so build a Copy of one that is needed again.
    BlueprintInfo Build(Vector3i position, bool instant, Rotation rotation);
    static void RotateBlock(BlockData& block, Rotation rotation);

    // The lowest corner and the extent of the placed box.
    Vector3i EntityPos, EntitySize;
    struct Placement {
        Vector3i Pos, Size;
        std::vector<BlockData> Items;
    };
    struct Turning {
        // Each cell is turned too, not only moved.
        bool rotateBlocks = false;
        // Only the box is wanted.
        bool skipBlocks = false;
    };
    Placement CalcPlacement(Vector3i position, Rotation rotation, Turning turning) const;
    // The same into EntityPos, EntitySize and Items.
    void CalcEntityTransformData(Vector3i position, Rotation rotation, Turning turning);

    // --- Its folder, named by its Uid: among the player's own, or with `caching` among the downloaded ones.
    // Logs a failure, which leaves the old file.
    BpSerializationResult Serialize(bool caching) { return Serialize(Uid(), caching); }
    BpSerializationResult Serialize(const std::string& name, bool caching);
    BpDeserializationResult Deserialize(const std::string& pathOrName, Reading reading);
    void Delete(bool caching) const;
    // With what its file would hold, and no more.
    std::shared_ptr<Blueprint> Copy() const;

private:
    std::string _name;
    std::optional<std::vector<BlockData>> _baseBlocks;
    std::optional<Vector2i> _basementCenter;
};

// What Build has put into the world.
struct BlueprintInfo {
    std::shared_ptr<Cubora::Blueprint> Blueprint;
    // The planned cells, and the ground that was filled in under them.
    std::vector<Vector3i> Positions, BasementPositions;
    BlueprintRotation Direction = BlueprintRotation::Degree0;
};

}  // namespace Vantor::Cubora
