#pragma once

#include "shared/types/BlockData.h"
#include "shared/types/NetRecords.h"

namespace Vantor::Cubora {

using namespace Orbweave;

struct EvolvedBlocks;
class IPlayerController;
class IServiceLocator;

// Turns the planned blocks of blueprints into real ones.
struct BlueprintWorldExtention {
    struct BuildFlags {
        // By a player's tap, not as one of many.
        bool singleBuild = false;
        bool checkOnly = false;
    };
    static NetBuildResult BuildBlock(IPlayerController& playerController, Vector3i worldPos, const BlockData& planned,
                                     IServiceLocator& container, EvolvedBlocks& updated, BuildFlags flags);
};

}  // namespace Vantor::Cubora
