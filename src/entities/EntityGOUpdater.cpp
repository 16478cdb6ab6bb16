/*
 * Each frame updates the views in ActiveItems, then drops outdated orphan counts and, at
 * intervals, disposes of views that stayed without an entity. The lock, if there is a spawner, is
 * held through all of these steps.
 */
#include "entities/EntityGOUpdater.h"

#include "entities/ai/SpawnManagerBase.h"
#include "entities/views/EntityGo.h"
#include "frame/events/IEngineEvents.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/TaskErrors.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(EntityGOUpdater);

namespace {

constexpr int TicksBetweenOrphanChecks = 21;
constexpr int ChecksUntilOrphanGoes = 7;

bool IsOrphan(const EntityGo& view) {
    return !view.Indestructible && !view.Entity();
}

}  // namespace

void EntityGOUpdater::OnUpdate() {
    const IServiceLocator* locator = IServiceLocator::Instance();
    // A view moves its body, which workers read as they save and unload columns.
    std::unique_lock<TimedLock> lock;
    if (const SpawnManagerBase* spawner = locator ? locator->SpawnManager().Get() : nullptr)
        lock = std::unique_lock(spawner->EntitiesLock);

    // An update may change ActiveItems, which would break a walk over the set itself. Hence the
    // copy, and the check that each view is still active.
    _walked.assign(ActiveItems.begin(), ActiveItems.end());
    for (EntityGo* view : _walked)
        if (ActiveItems.contains(view)) LogErrorsOf([view] { view->UpdateCore(); });
    // Membership is tested first, so a view that has left the set isn't dereferenced. One that has
    // an entity again starts from zero.
    std::erase_if(_blacklist,
                  [](const auto& entry) { return !ActiveItems.contains(entry.first) || !IsOrphan(*entry.first); });

    const IEngineEvents* events = locator ? locator->EngineEvents().Get() : nullptr;
    if (!events || events->Time() - _lastLog < TicksBetweenOrphanChecks) return;
    _lastLog = events->Time();
    CheckOrphans();
}

void EntityGOUpdater::CheckOrphans() {
    for (EntityGo* view : _walked) {
        // Only orphans reach the increment. The seventh check in a row disposes of the view, at
        // least 6 * 21 = 126 ticks after the first.
        if (!ActiveItems.contains(view) || !IsOrphan(*view) || ++_blacklist[view] < ChecksUntilOrphanGoes) continue;
        _blacklist.erase(view);
        view->Dispose();
    }
}

}  // namespace Vantor::Cubora
