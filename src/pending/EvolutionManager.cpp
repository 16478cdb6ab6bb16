/*
 * Keeps evolution switched off from the caller's side: starting, stopping, the progress query and
 * the per-block test all return false. Since no method here stores anything, Start and Stop can
 * come in any order or repeat.
 */
#include "world/processes/EvolutionManager.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

EvolutionManager::EvolutionManager(IServiceLocator&) {
    Pending("EvolutionManager::EvolutionManager");
}
bool EvolutionManager::Start() {
    Pending("EvolutionManager::Start");
    return false;
}
bool EvolutionManager::Stop() {
    Pending("EvolutionManager::Stop");
    return false;
}
bool EvolutionManager::IsEvolutionInProgress() const {
    Pending("EvolutionManager::IsEvolutionInProgress");
    return false;
}
void EvolutionManager::Unsubscribe() {
    Pending("EvolutionManager::Unsubscribe");
}
// The chunk pointer isn't dereferenced, and the three ints aren't range-checked.
bool EvolutionManager::CanEvolve(const BlockData&, const Chunk*, int, int, int) {
    Pending("EvolutionManager::CanEvolve");
    return false;
}

}  // namespace Vantor::Cubora
