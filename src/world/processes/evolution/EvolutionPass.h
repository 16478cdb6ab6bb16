#pragma once

#include <vector>

#include "shared/types/Vector2i.h"
#include "world/processes/evolution/Burning.h"
#include "world/processes/evolution/Decay.h"
#include "world/processes/evolution/Growing.h"
#include "world/processes/evolution/LavaController.h"
#include "world/processes/evolution/SnowAndIce.h"
#include "world/processes/evolution/Soil.h"
#include "world/processes/evolution/SpawnRouter.h"

namespace Vantor::Cubora {

// What a pass needs to know of the main thread's world.
struct EvolutionScene {
    struct Watcher {
        Vector2i ChunkPos;
        int WorldSize = 0;
    };
    int64_t Time = 0;
    bool IsSnowing = false;
    std::vector<Watcher> Players;
};

// One round of random ticks over the chunks near the players. One thread at a time.
class EvolutionPass {
public:
    static constexpr int BlockTickCount = 3;  // cells drawn in a section

    explicit EvolutionPass(IServiceLocator& container);

    void Run(const EvolutionScene& scene);
    // The rules of one drawn cell.
    void ProcessBlock(EvolvedBlocks& evolved, const BlockDataPosition& place, const EvolutionScene& scene);

    // How likely the chunk is to have its turn in a pass.
    static float ChanceOf(Vector2i chunkPos, const std::vector<EvolutionScene::Watcher>& players);

private:
    void ProcessChunk(EvolvedBlocks& evolved, Chunk& chunk, const EvolutionScene& scene);
    bool Freezes(const BlockDataPosition& place, const BlockData& block) const;

    IServiceLocator& _container;
    const bool _low, _high;  // the device
    Growing _growing{_container};
    Melting _melting{_container};
    Freezing _freezing{_container};
    Decay _decay{_container};
    FarmlandUpdating _farmland{_container};
    Burning _burning{_container};
    LavaController _spreadFireFromLava{_container};
    MushroomFarm _mushroomFarm{_container};
    TurnToDirt _turnToDirt{_container};
    SpawnRouter _spawn;
};

}  // namespace Vantor::Cubora
