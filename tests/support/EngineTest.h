#pragma once
#include <gtest/gtest.h>

#include <filesystem>

#include "engine/core/Engine.h"
#include "engine/core/Log.h"

// Runs the engine without graphics, with a data folder of its own. A logged error that the test didn't announce with
// ExpectErrors fails it.
class EngineTest : public testing::Test {
protected:
    EngineTest() : EngineTest(Engine::Options{}) {}
    explicit EngineTest(Engine::Options options) {
        if (options.assets.empty()) options.assets = SOURCE_ASSETS;
        _data = FolderOf(getpid());
        std::filesystem::remove_all(_data);  // of a killed test whose number came round again
        options.data = _data.string();
        _feed =
            Engine::Log::AnyThread().Add([this](Engine::LogType type, const std::string& message, const std::string&) {
                std::lock_guard lock(_mutex);
                if (type != Engine::LogType::Log && type != Engine::LogType::Warning) errors.push_back(message);
            });
        Engine::Start(options);
    }
    ~EngineTest() override {
        Engine::Stop();
        Engine::Log::AnyThread().Remove(_feed);
        std::error_code ignored;
        std::filesystem::remove_all(_data, ignored);
        EXPECT_EQ(errors.size(), _expected) << (errors.empty() ? "" : errors.front());
    }
    // That many errors and exceptions are logged in the whole test.
    void ExpectErrors(size_t count) { _expected = count; }

    // Of the data of the test that this program runs.
    static std::filesystem::path FolderOf(pid_t program) {
        return std::filesystem::temp_directory_path() / ("ironholm-test-" + std::to_string(program));
    }

    std::vector<std::string> errors;

private:
    std::mutex _mutex;
    std::filesystem::path _data;
    Engine::HandlerToken _feed = 0;
    size_t _expected = 0;
};
