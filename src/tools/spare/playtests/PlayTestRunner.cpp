/*
 * Plays the registered scenarios one after another, drives their routines frame by frame and
 * gathers a result for each. Run makes a fresh object per suite, which its scenarios share, so
 * what one leaves in the fields is there for the next. Play keeps the running routines on a stack
 * with the innermost last, and a failure in a nested one ends the whole scenario.
 */
#include "tools/spare/playtests/PlayTestRunner.h"

#include "engine/core/Engine.h"

namespace Vantor::Cubora::PlayTests {

static std::string WithCauses(const std::exception& failure) {
    try {
        std::rethrow_if_nested(failure);
    } catch (const std::exception& cause) {
        return failure.what() + ("\ncaused by: " + WithCauses(cause));
    }
    return failure.what();
}

// A nested routine begins, and its caller goes on, within the frame.
static void Play(Engine::Routine scenario, int timeout, const std::function<void()>& nextFrame) {
    const float end = Engine::Clock::RealNow() + float(timeout) / 1000;
    for (std::vector<Engine::Routine> calls{std::move(scenario)}; !calls.empty();) {
        if (!calls.back().Step()) {
            calls.pop_back();
        } else if (auto* nested = std::any_cast<Engine::Routine>(&calls.back().Current())) {
            // A copy, made before the stack grows, since the pointer leads into a routine that
            // push_back may move.
            calls.push_back(Engine::Routine(*nested));
        } else {
            nextFrame();
            // Checked only after a frame, so a scenario has to yield frames for the time-out to
            // apply.
            if (Engine::Clock::RealNow() > end)
                throw PlayTestFailure("Timeout of " + std::to_string(timeout) + " ms exceeded");
        }
    }
}

std::vector<PlayTestRunner::Result> PlayTestRunner::Run(const std::function<void()>& nextFrame) const {
    size_t total = 0;
    for (const auto& [name, suite] : _suites) total += suite.Scenarios.size();
    PlayTestBase::BeginRun(int(_suites.size()), int(total));

    std::vector<Result> results;
    for (const auto& [name, suite] : _suites) {
        std::unique_ptr<PlayTestBase> own = suite.Make();
        own->SetName(name);
        own->OneTimeSetUp();
        for (const Scenario& scenario : suite.Scenarios) {
            Result result{.Suite = name, .Scenario = scenario.Name};
            own->SetUp();
            // Only the scenario is guarded: an exception from the suite's set-up or tear-down ends
            // the whole run.
            try {
                Play(scenario.Begin(*own), scenario.Timeout, nextFrame);
                result.Passed = true;
            } catch (const std::exception& failure) {
                result.Failure = WithCauses(failure);
            }
            own->TearDown();
            results.push_back(std::move(result));
        }
        own->OneTimeTearDown();
    }
    return results;
}

}  // namespace Vantor::Cubora::PlayTests
