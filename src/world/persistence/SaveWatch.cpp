/*
 * Turns reports of save trouble into pop-ups and retries. A report starts the retry routine unless
 * it is running, then shows a text unless the same kind was shown lately. The routine holds the
 * store weakly, so it ends once the store is gone or has nothing unwritten.
 */
#include "world/persistence/SaveWatch.h"

#include "engine/core/Engine.h"
#include "frame/panels/IPanels.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "frame/texts/UIElement.h"

namespace Vantor::Cubora {

namespace {

constexpr double SecondsBetweenNotices = 30;
constexpr Engine::Seconds BetweenTries{5};

UIElement TextOf(SaveTrouble trouble) {
    switch (trouble) {
        case SaveTrouble::DiskFull: return UIElement::NotEnoughFreeSpace;
        case SaveTrouble::WriteFailed: return UIElement::SaveFailed;
        default: return UIElement::SaveDamaged;
    }
}

bool HasUnwritten(const std::weak_ptr<SaveStore>& files) {
    auto store = files.lock();
    return store && store->UnwrittenCount() > 0;
}

}  // namespace

void SaveWatch::OnTrouble(SaveTrouble trouble) {
    if (!_retries || !_retries.Running()) _retries = Task(KeepTrying(_files));

    double now = Engine::Clock::Stopwatch();
    auto [last, isFirst] = _toldAt.try_emplace(trouble, now);
    // Shown at 100 s, a kind stays silent at 129 s and is shown again at 130 s. Silent reports
    // don't move the stamp, so steady trouble is still told.
    if (!isFirst && now - last->second < SecondsBetweenNotices) return;
    last->second = now;
    IPanels::Current().ShowPopUp(TextOf(trouble));
}

Engine::Routine SaveWatch::KeepTrying(std::weak_ptr<SaveStore> files) {
    auto flush = [files] {
        if (auto store = files.lock()) store->Flush();
    };
    while (HasUnwritten(files)) {
        co_yield BetweenTries;
        Schedule(flush, Priority::Caching);
    }
}

}  // namespace Vantor::Cubora
