/*
 * Keeps booked actions in a map sorted by due tick, and RunJobs takes them off its front until it
 * meets one for a later tick. A receiver is held as a bare pointer, so its bookings have to be
 * cancelled before it dies.
 */
#include "redstone/RedstoneScheduler.h"

#include "redstone/RedstoneComponent.h"

namespace Vantor::Cubora {

void RedstoneScheduler::TellOnce(RedstoneComponent& receiver, int64_t redstoneTick, Action action) {
    _schedulers.emplace(redstoneTick, RedstoneScheduledAction{&receiver, action});
}

void RedstoneScheduler::CancelAction(const RedstoneComponent& receiver, int64_t redstoneTick, Action action) {
    std::erase_if(_schedulers, [&](const auto& entry) {
        return entry.first == redstoneTick && entry.second.Receiver == &receiver && entry.second.Run == action;
    });
}

void RedstoneScheduler::CancelAll(const RedstoneComponent& receiver) {
    std::erase_if(_schedulers, [&](const auto& entry) { return entry.second.Receiver == &receiver; });
}

void RedstoneScheduler::RunJobs(int64_t redstoneTick) {
    while (!_schedulers.empty() && _schedulers.begin()->first <= redstoneTick) {
        // Copied and taken out before it runs, since the action may itself book or cancel and so
        // change the map.
        const auto [due, job] = *_schedulers.begin();
        _schedulers.erase(_schedulers.begin());
        if (due < redstoneTick) continue;
        job.Run(*job.Receiver);
        job.Receiver->IsUpdated = true;
    }
}

void RedstoneScheduler::Shift(int64_t ticks) {
    // Keys in a map can't be changed in place. Filling in order keeps the booking order within a
    // tick.
    std::multimap<int64_t, RedstoneScheduledAction> shifted;
    for (const auto& [due, job] : _schedulers) shifted.emplace(due + ticks, job);
    _schedulers.swap(shifted);
}

}  // namespace Vantor::Cubora
