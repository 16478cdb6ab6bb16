/*
 * Sets the default of one experiment, asks for an instance token and fetches the remote
 * configuration, logging how each request ended. LoadConfig logs the experiment's value before the
 * fetch and again after the activation, so the log shows whether the fetch changed it.
 */
#include "services/analytics/FirebaseExperimentsController.h"

#include <fmt/format.h>

#include "engine/core/Log.h"
#include "services/OncePerRun.h"
#include "services/outside/AnalyticsServices.h"

namespace Vantor::Cubora {

namespace {
using FetchOutcome = MobileAnalyticsService::Outcome;
constexpr const char* TestExperiment = "test_experiment";

void LogOutcome(const char* task, FetchOutcome outcome) {
    // IsCompleted is fixed text, since this is called with the outcome of a request that has
    // ended, in whatever way.
    Engine::Log::Info(fmt::format("{} task=> IsCanceled={}, IsFaulted={}, IsCompleted=true", task,
                                  outcome == FetchOutcome::Canceled, outcome == FetchOutcome::Faulted));
}

void LogExperiment() {
    Engine::Log::Info(fmt::format("{}={}", TestExperiment, MobileAnalyticsService::Get().GetValue(TestExperiment)));
}
}  // namespace

FirebaseExperimentsController& FirebaseExperimentsController::Instance() {
    return OncePerRun::Get<FirebaseExperimentsController>();
}

void FirebaseExperimentsController::Init() {
    // The flag is set even where no service exists, so a later call does nothing then either.
    if (std::exchange(_initialized, true) || !MobileAnalyticsService::Exists()) return;
    MobileAnalyticsService::Get().SetDefaults({{TestExperiment, false}});
    MobileAnalyticsService::Get().RequestInstanceToken(
        [](FetchOutcome outcome) { LogOutcome("Instance id", outcome); });
    LoadConfig();
}

void FirebaseExperimentsController::LoadConfig() {
    LogExperiment();
    MobileAnalyticsService::Get().Fetch([](FetchOutcome outcome) {
        LogOutcome("RemoteConfig", outcome);
        // A canceled or faulted fetch ends here, and nothing is activated.
        if (outcome != FetchOutcome::Completed) return;
        Engine::Log::Info(fmt::format("RemoteConfig fetched {}", MobileAnalyticsService::Get().ActivateFetched()));
        LogExperiment();
    });
}

}  // namespace Vantor::Cubora
