/*
 * Queues events until Init has run and from then on passes them to the mobile analytics service in
 * low-priority jobs. Send may run on several threads, so the queue and the switch from waiting to
 * sending share one lock. Init also subscribes to the locator's signals: entering a world starts
 * listening to ticks, leaving it stops, and the ticks drive the periodic report.
 */
#include "services/analytics/AnalyticsDispatcher.h"

#include "frame/events/IEngineEvents.h"
#include "frame/events/Signal.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/PrefsManager.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "services/analytics/AnalyticsCounters.h"
#include "services/outside/AnalyticsServices.h"

namespace Vantor::Cubora {

void AnalyticsDispatcher::Init() {
    std::unique_lock lock(_earlyLock);
    // The flag flips under the lock that Send tests it with, so no event can slip into the queue
    // after it was emptied. A second call returns here and doesn't subscribe twice.
    if (_inited.exchange(true)) return;
    auto waiting = std::exchange(_earlyEvents, {});
    // Send takes the same mutex, which isn't recursive, so the lock must be gone before the loop.
    lock.unlock();
    for (auto event = waiting.rbegin(); event != waiting.rend(); ++event) {
        Send(std::move(event->first), std::move(event->second));
    }

    IServiceLocator& locator = IServiceLocator::Current();
    locator.InjectedGame().Subscribe(this, &AnalyticsDispatcher::OnInjectedGame);
    locator.EjectedGame().Subscribe(this, &AnalyticsDispatcher::OnEjectedGame);
    locator.ApplicationClosed().Subscribe(this, &AnalyticsDispatcher::OnApplicationClosed);
}

void AnalyticsDispatcher::Send(std::string name, AnalyticsParameters parameters) {
    std::erase_if(parameters, [](const AnalyticsParameter& parameter) { return parameter.value.Absent(); });
    if (std::lock_guard lock(_earlyLock); !_inited) {
        if (_earlyEvents.size() < MaxEarlyEvents) _earlyEvents.emplace_back(std::move(name), std::move(parameters));
        return;
    }
    if (!MobileAnalyticsService::Exists()) return;
    // Added on sending and not on queueing, so an early event gets the session id that holds when
    // Init runs.
    parameters.push_back({"Session_Id", PrefsManager::I().SessionId.Get()});
    Schedule([name = std::move(name),
              parameters = std::move(parameters)] { MobileAnalyticsService::Get().LogEvent(name, parameters); },
             Priority::Low);
}

void AnalyticsDispatcher::OnInjectedGame() {
    // Makes the first tick of the new world the start of the interval.
    _lastReportTick.reset();
    IServiceLocator::Current().EngineEvents()->OnTick().Subscribe(this, &AnalyticsDispatcher::OnTick);
}

void AnalyticsDispatcher::OnEjectedGame() {
    if (auto events = IServiceLocator::Current().EngineEvents()) {
        events->OnTick().Unsubscribe(this, &AnalyticsDispatcher::OnTick);
    }
}

void AnalyticsDispatcher::OnApplicationClosed() {
    DropSubscriptions();
}

void AnalyticsDispatcher::OnTick(int64_t tick) {
    // The console can set the clock back.
    if (!_lastReportTick || tick < *_lastReportTick) _lastReportTick = tick;
    // With the last report at 5000, tick 6200 still returns and 6201 reports.
    if (tick - *_lastReportTick <= IntervalTicks) return;
    _lastReportTick = tick;
    SendPickedItems();
    SendAnalyticsEvent("Ping", "Game_Type World_Id");
}

void AnalyticsDispatcher::SendPickedItems() {
    // Returning before Take leaves the tallies untouched, so their counts can still be reported
    // later.
    if (!Reported::PlayedGame()) return;
    for (Reported::ItemSource source : Orbweave::ValuesOf<Reported::ItemSource>()) {
        for (const auto& [item, count] : _counters.pickedItems.at(size_t(source)).Take()) {
            SendAnalyticsEvent("Mining", "Game_Type World_Id Item_Name Item_Count Item_Source", {item, count, source});
        }
    }
}

}  // namespace Vantor::Cubora
