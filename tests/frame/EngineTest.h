/*
 * Starts the engine and the workers before each test, stops the engine afterwards, and steps it by
 * frames of 0.02 s.
 */
#pragma once
#include <gtest/gtest.h>

#include <chrono>
#include <thread>

#include "engine/core/Engine.h"
#include "frame/tasks/ThreadProcessor.h"

// The engine without graphics, with the task processor's workers running.
class EngineTest : public testing::Test {
protected:
    void SetUp() override {
        Engine::Options options;
        options.assets = SOURCE_ASSETS;
        Engine::Start(options);
        Processor.SetMainThreadTasksTimeBudget(1000);
        Processor.StarPool();
    }
    void TearDown() override { Engine::Stop(); }

    static void Frames(int count) {
        for (int i = 0; i < count; i++) Engine::Step(0.02f);
    }

    // Bound while the fixture is constructed, before SetUp starts the engine, so the instance has
    // to be available by then.
    Vantor::Cubora::ThreadProcessor& Processor = Vantor::Cubora::ThreadProcessor::Instance();
};
