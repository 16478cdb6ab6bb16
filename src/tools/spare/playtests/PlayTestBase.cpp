/*
 * Numbers and times the scenarios of a suite and logs their progress, both to the game's log and
 * to the run's own logger. BeginRun comes first and sets the totals that the suites share. Then
 * OneTimeSetUp opens a suite, SetUp, TestStarted and TearDown accompany each scenario, and
 * OneTimeTearDown reports the sums.
 */
#include "tools/spare/playtests/PlayTestBase.h"

#include <fmt/format.h>

#include "engine/core/Engine.h"
#include "frame/DebugVantor.h"

namespace Vantor::Cubora::PlayTests {

void PlayTestBase::BeginRun(int suites, int scenarios) {
    _testLogger = {};
    _totalTestClasses = suites;
    _totalTests = scenarios;
    GlobalClassCounter = TotalTestsStarted = 0;
    Log(fmt::format("Total: test classes: {}, tests {}", suites, scenarios));
    const char* scheduled = std::getenv("SCHEDULED_JOB");
    // A variable that is set but empty counts as unset.
    IsScheduledJob = scheduled && *scheduled;
}

void PlayTestBase::Log(const std::string& line) {
    DebugVantor::Log(line);
    _testLogger.Log(line);
}

void PlayTestBase::OneTimeSetUp() {
    _classCounter = ++GlobalClassCounter;
    Log(fmt::format(">>> [{:03}/{:03}/{:03}] {}: Tests(s) started. <<<", _classCounter, _totalTestClasses, _totalTests,
                    _name));
}

void PlayTestBase::OneTimeTearDown() {
    Log(fmt::format(">>> [{:03}/{:03}/{:03}] {}: Tests(s) finished, total {} in {:.1f} second(s). <<<", _classCounter,
                    _totalTestClasses, _totalTests, _name, _testCounter, _totalTime));
}

void PlayTestBase::SetUp() {
    _currentTest.clear();
    _startedAt = Engine::Clock::Stopwatch();
}

void PlayTestBase::TearDown() {
    // Empty when the scenario ended before TestStarted; its time is then left out of the total.
    if (_currentTest.empty()) return;
    const double seconds = Engine::Clock::Stopwatch() - _startedAt;
    _totalTime += seconds;
    Log(fmt::format(">>> {}: Test finished in {:.1f} second(s). <<<", ScenarioHeading(), seconds));
}

void PlayTestBase::TestStarted(const std::string& scenario) {
    PlayTestContext::DebugCounter = 0;
    _currentTest = scenario;
    _testCounter++;
    TotalTestsStarted++;
    Log(fmt::format(">>> {}: Test started. <<<", ScenarioHeading()));
    // Comes after the name and the counters are set, so a scenario left out still counts as
    // started and TearDown logs its end.
    if (CheckAttributes(scenario)) throw ScheduledOnlyTestException(scenario);
}

bool PlayTestBase::CheckAttributes(const std::string& scenario) const {
    return !IsScheduledJob && _scheduledOnlyTests.contains(scenario);
}

std::string PlayTestBase::ScenarioHeading() const {
    // The fifth of 12 tests, the first in the second of 3 classes, gets the heading [005/012
    // (002/003+001)].
    return fmt::format("[{:03}/{:03} ({:03}/{:03}+{:03})] {}::{}", TotalTestsStarted, _totalTests, _classCounter,
                       _totalTestClasses, _testCounter, _name, _currentTest);
}

}  // namespace Vantor::Cubora::PlayTests
