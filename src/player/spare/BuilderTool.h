#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.

#include <functional>
#include <vector>

#include "shared/types/BlockData.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

struct BlockDataPosition;
class Chunk;
class IServiceLocator;

enum class BuildResult : int32_t {
    ExeptionFromBuild = 0,
    PositionNotFound = 1,
    ExeptionFromPositionFinding = 2,
    GivenChunkIsNull = 3,
    GivenDataIsNull = 4,
    SuccessfulyBuilded = 5,
};

// Writes prepared structures straight into chunks: nothing is drawn anew or announced.
class BuilderTool {
public:
    // By x, y and z.
    using Template = std::vector<std::vector<std::vector<BlockData>>>;

    explicit BuilderTool(IServiceLocator& container) : _container(container) {}

    // Around the middle of the chunk, with its tile entities. The chunk may be missing, the callback empty.
    void ProccessBuilingBlocks(const Template& data, Chunk* chunk, int height,
                               const std::function<void(BuildResult)>& onComplete);

    // --- Places within the chunk

    // Ground up to the start height, air from there to below the end height.
    static void AlignArea(Chunk& chunk, int startHeight, int endHeight, const BlockData& groundBlock);
    // On all free cells from the least x and z to before the greatest.
    void BuildFence(Chunk& chunk, int y, int minX, int minZ, int maxX, int maxZ, bool withGates) const;
    // To the chunk's edge.
    static void BuildWay(Chunk& chunk, Vector3i startPosition, Direction dir, int width, const BlockData& wayBlock);

private:
    BuildResult ProccessBuilings(const Template& data, Vector3i startPos);
    void RegisterAndSet(const BlockData& block, const BlockDataPosition& position);
    void Register(const BlockData& block, Vector3i position);
    // Joins the fences around, and answers with a fence or a gate that joins them.
    BlockData Joined(Vector3i worldPos, bool isGate) const;

    IServiceLocator& _container;
};

}  // namespace Vantor::Cubora
