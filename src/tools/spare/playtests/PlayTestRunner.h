#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Routine.h"
#include "frame/records/Constants.h"
#include "tools/spare/playtests/PlayTestBase.h"

namespace Vantor::Cubora::PlayTests {

// Runs scenarios a step a frame, suite by suite in order of their names, and goes on after a failure.
//
//     runner.Add("MenuTests", "OpensTheSettings", &MenuTests::OpensTheSettings);
//     for (const auto& result : runner.Run([] { Engine::Step(0.03f); })) …
class PlayTestRunner {
public:
    struct Result {
        std::string Suite, Scenario;
        bool Passed = false;
        std::string Failure;  // its message, then those of its causes
    };

    // The time-out counts milliseconds of the engine's real time.
    template <class Suite>
    void Add(const std::string& suite, const std::string& name, Engine::Routine (Suite::*scenario)(),
             int timeout = Constants::MAX_TEST_DURATION_INTEGR) {
        _suites[suite].Make = [] { return std::make_unique<Suite>(); };
        auto begin = [scenario](PlayTestBase& own) { return (static_cast<Suite&>(own).*scenario)(); };
        _suites[suite].Scenarios.push_back({name, begin, timeout});
    }

    // `nextFrame` lets the engine do one.
    std::vector<Result> Run(const std::function<void()>& nextFrame) const;

private:
    struct Scenario {
        std::string Name;
        std::function<Engine::Routine(PlayTestBase&)> Begin;
        int Timeout;
    };
    struct Suite {
        std::function<std::unique_ptr<PlayTestBase>()> Make;
        std::vector<Scenario> Scenarios;
    };

    std::map<std::string, Suite> _suites;
};

}  // namespace Vantor::Cubora::PlayTests
