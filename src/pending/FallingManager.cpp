/*
 * Covers falling-block handling with calls to Pending alone; the block test on FBI answers false
 * for any pair.
 */
#include "world/processes/FallingManager.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

bool FBI::DropsGroundedBlock(const BlockData&, const BlockData&) {
    Pending("FBI::DropsGroundedBlock");
    return {};
}
FallingManager::FallingManager(IServiceLocator*) {
    Pending("FallingManager::FallingManager");
}
void FallingManager::OnInjectedGame() {
    Pending("FallingManager::OnInjectedGame");
}
void FallingManager::Dispose() {
    Pending("FallingManager::Dispose");
}
// The two vectors are neither indexed nor compared in length, so empty or unequal ones are
// accepted here.
void FallingManager::ProcessFallingBlocks(const std::vector<BlockData>&, const std::vector<Vector3i>&) {
    Pending("FallingManager::ProcessFallingBlocks");
}

}  // namespace Vantor::Cubora
