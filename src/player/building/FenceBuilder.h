#pragma once

#include "shared/types/BlockData.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

struct BlockDataPosition;
struct EvolvedBlocks;
enum class FenceType : uint8_t;
class IServiceLocator;

// Writes fences, walls and gates, and joins them to what stands around. The caller announces the batch.
class FenceBuilder {
public:
    static bool Build(BlockData newBlock, Vector3i worldPos, FenceType fenceType, EvolvedBlocks& updated,
                      IServiceLocator& container, bool checkOnly);
    // Announces the changes itself.
    static bool Build(const BlockData& newBlock, Vector3i worldPos, IServiceLocator& container, bool checkOnly);
    static bool BuildGate(Vector3i worldBlockPos, const BlockData& fencegate, EvolvedBlocks& updated,
                          IServiceLocator& container, bool checkOnly);
    // The joints of a standing fence, or pane, to land that is away: that counts as it was.
    static uint8_t JointsWithAwayLand(const BlockDataPosition& position, const BlockData& newBlock);
    // Joins the fences around a gate anew, also after it went.
    static void CheckFenceNearFenceGate(const BlockDataPosition& gateData, EvolvedBlocks& updated,
                                        IServiceLocator& container, bool checkOnly);
};

}  // namespace Vantor::Cubora
