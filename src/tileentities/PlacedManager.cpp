/*
 * Hooks handlers to the world's ticks and cell changes in two steps: first it waits for the game
 * to be injected, then it subscribes to the engine or the world. Both steps subscribe under the
 * watch itself, so DropSubscriptions ends them together.
 */
#include "tileentities/PlacedManager.h"

#include "frame/events/IEngineEvents.h"
#include "frame/events/Signal.h"
#include "frame/services/IServiceLocator.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

bool WorldWatch::IsInGame(const IServiceLocator* container) {
    return !container->TestBlockHelper();
}

void WorldWatch::FollowTicks(IServiceLocator* container, std::function<void(int64_t)> handler) {
    if (!IsInGame(container)) return;
    container->InjectedGame().Subscribe(
        this, [this, container, handler] { container->EngineEvents()->OnTick().Subscribe(this, handler); });
}

void WorldWatch::FollowCells(IServiceLocator* container, CellHandler handler) {
    if (!IsInGame(container)) return;
    const auto onChange = [handler](Chunk* chunk, const std::vector<Vector3i>& positions,
                                    const std::vector<BlockData>& before, const std::vector<BlockData>& now) {
        // Entries equal before and after are left out. A position without a former block counts as
        // changed, one without a present block is skipped.
        for (size_t i = 0; i < positions.size() && i < now.size(); i++)
            if (i >= before.size() || before[i] != now[i]) handler({positions[i], chunk->WorldPos().Dimension}, now[i]);
    };
    container->InjectedGame().Subscribe(this, [this, container, onChange] {
        container->World()->BlockChanged.Subscribe(this, onChange);
        container->World()->LiquidBlockChanged.Subscribe(this, onChange);
    });
}

}  // namespace Vantor::Cubora
