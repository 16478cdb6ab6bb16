#pragma once
#include <atomic>
#include <mutex>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "services/analytics/AnalyticsEvent.h"

namespace Vantor::Cubora {

struct AnalyticsCounters;

// Brings events to the mobile analytics service, on a worker; until the service is ready they wait. While a world is
// played it adds, once a minute, what was picked up and a sign of life.
class AnalyticsDispatcher : public Engine::Subscriber {
public:
    // Later ones are dropped.
    static constexpr size_t MaxEarlyEvents = 1000;
    static constexpr int64_t IntervalTicks = 1200;

    explicit AnalyticsDispatcher(AnalyticsCounters& counters) : _counters(counters) {}

    void Init();
    bool Inited() const { return _inited; }
    // Any thread.
    void Send(std::string name, AnalyticsParameters parameters);

private:
    void OnInjectedGame();
    void OnEjectedGame();
    void OnApplicationClosed();
    void OnTick(int64_t tick);
    void SendPickedItems();

    AnalyticsCounters& _counters;
    std::atomic<bool> _inited = false;
    std::mutex _earlyLock;
    std::vector<std::pair<std::string, AnalyticsParameters>> _earlyEvents;
    std::optional<int64_t> _lastReportTick;
};

}  // namespace Vantor::Cubora
