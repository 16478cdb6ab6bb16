/*
 * Prepares every test in the constructor: the preferences are written and logging is opened fully,
 * then the task processor gets its time budget and the seed from LUCK, both before its pool
 * starts. Processor refers to the shared instance, so settings made through it reach whatever else
 * uses that instance. Frames then advances the engine by equal steps, independent of real time.
 */
#pragma once
#include "engine/platform/Preferences.h"
#include "frame/DebugVantor.h"
#include "frame/tasks/ThreadProcessor.h"
#include "support/EngineTest.h"
#include "support/Environment.h"

// The engine with the game's workers running, everything logged, and the device's class settled as Medium.
// LUCK chooses other dice.
class GameTest : public EngineTest {
protected:
    explicit GameTest(Engine::Options options = {}) : EngineTest(std::move(options)) {
        Engine::Preferences::SetInt("PerformanceAfterTests", 1);
        Engine::Preferences::SetInt("DeviceTotalPerformance", 1);
        Engine::Preferences::SetInt("TutorialBasicSurvivalPassed", 1);
        Engine::Preferences::SetInt("TutorialBasicCreativePassed", 1);
        Vantor::Cubora::DebugVantor::Level = Vantor::Cubora::DebugVantor::LogLevel::All;
        Processor.SetMainThreadTasksTimeBudget(1000);
        Processor.SetRunSeed(Luck());
        Processor.StarPool();
    }

    static int Luck() { return FromEnvironment("LUCK", 1); }

    static void Frames(int count, float seconds = 0.02f) {
        for (int i = 0; i < count; i++) Engine::Step(seconds);
    }

    Vantor::Cubora::ThreadProcessor& Processor = Vantor::Cubora::ThreadProcessor::Instance();
};
