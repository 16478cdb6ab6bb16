#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include <compare>
#include <set>
#include <string>

#include "tools/spare/playtests/PlayTestContext.h"
#include "tools/spare/playtests/TestLogger.h"

namespace Vantor::Cubora::PlayTests {

struct ScheduledOnlyTestException : PlayTestFailure {
    explicit ScheduledOnlyTestException(const std::string& scenario)
        : PlayTestFailure("This test will run only on scheduled job. " + scenario) {}
};

// A suite of scenarios: scripted runs of the game itself. Each is a routine that begins with TestStarted, and is made
// known to the PlayTestRunner.
class PlayTestBase {
public:
    // Of the whole run.
    static inline int GlobalClassCounter = 0, TotalTestsStarted = 0;
    static inline bool IsScheduledJob = false;
    static void BeginRun(int suites, int scenarios);

    virtual ~PlayTestBase() = default;

    const std::string& Name() const { return _name; }
    void SetName(std::string name) { _name = std::move(name); }
    int CompareTo(const PlayTestBase& other) const { return _name.compare(other._name); }

    // Around the suite, and around each scenario. Overrides call these.
    virtual void OneTimeSetUp();
    virtual void OneTimeTearDown();
    void SetUp();
    void TearDown();

protected:
    // Throws for a scenario that runs only in scheduled jobs, outside of one.
    void TestStarted(const std::string& scenario);
    void RegisterScheduledTest(const std::string& scenario) { _scheduledOnlyTests.insert(scenario); }
    // Whether the scenario has to be left out.
    virtual bool CheckAttributes(const std::string& scenario) const;

private:
    static void Log(const std::string& line);
    std::string ScenarioHeading() const;

    static inline int _totalTestClasses = 0, _totalTests = 0;
    static inline TestLogger _testLogger;

    std::string _name, _currentTest;
    std::set<std::string> _scheduledOnlyTests;
    int _classCounter = 0, _testCounter = 0;
    double _startedAt = 0, _totalTime = 0;  // seconds
};

}  // namespace Vantor::Cubora::PlayTests
