#pragma once

#include <cstdint>
#include <map>
#include <vector>

namespace Vantor::Cubora {

class RedstoneComponent;

// What components want done in a later signal tick. Only used inside signal ticks.
class RedstoneScheduler {
public:
    // A plain function, so that two actions can be compared.
    using Action = void (*)(RedstoneComponent& receiver);

    // The actions of one tick run in the order of their booking.
    void TellOnce(RedstoneComponent& receiver, int64_t redstoneTick, Action action);
    void CancelAction(const RedstoneComponent& receiver, int64_t redstoneTick, Action action);  // spare
    void CancelAll(const RedstoneComponent& receiver);
    // Runs what is due and marks its receivers as updated. What was booked for a past tick never runs.
    void RunJobs(int64_t redstoneTick);
    // The clock jumped by so many ticks: all bookings go along.
    void Shift(int64_t ticks);

private:
    struct RedstoneScheduledAction {
        RedstoneComponent* Receiver;
        Action Run;
    };

    std::multimap<int64_t, RedstoneScheduledAction> _schedulers;
};

}  // namespace Vantor::Cubora
