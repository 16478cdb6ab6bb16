/*
 * Runs the engine on a temporary folder that holds only what the test wrote. The files given to
 * the constructor are there before the engine starts, Ship can add more while it runs, and the
 * folder is deleted with the test.
 */
#pragma once
#include <fstream>
#include <map>
#include <thread>

#include "common/PathHelper.h"
#include "support/EngineTest.h"

// The engine with nothing but the assets that the test makes.
class OwnAssetsTest : public EngineTest {
protected:
    using Files = std::map<std::string, std::string>;

    // OptionsWith is evaluated before the base is constructed, which is why it and its helpers are
    // static: no object exists yet.
    explicit OwnAssetsTest(const Files& assets = {}) : EngineTest(OptionsWith(assets)) {
        Vantor::Cubora::PathHelper::InitFromMainThread();
    }
    ~OwnAssetsTest() override { std::filesystem::remove_all(Folder()); }

    // A file of the bundles that come with the game.
    static void Ship(const std::string& path, const std::string& content) { Write("StreamingAssets/" + path, content); }

    static std::string Picture() {
        std::ifstream file(SOURCE_ASSETS "/Art/Glint.png", std::ios::binary);
        return {std::istreambuf_iterator<char>(file), {}};
    }
    static std::string AtlasOf(const std::string& picture, const std::vector<std::string>& sprites) {
        std::string list;
        for (const std::string& name : sprites)
            list += (list.empty() ? "" : ",") + (R"({"x": 0, "y": 0, "w": 1, "h": 1, "name": ")" + name + "\"}");
        return R"({"texture": ")" + picture + R"(", "sprites": [)" + list + "]}";
    }

    // Frames without game time, while downloads go on.
    static void StepUntil(const std::function<bool()>& done) {
        // Sleeps at least a millisecond a round, so a condition that stays false fails after 30
        // seconds or more.
        for (int i = 0; i < 30'000 && !done(); i++) {
            Engine::Step(0);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        EXPECT_TRUE(done());
    }

private:
    static std::filesystem::path Folder() {
        // The process id keeps tests that run at the same time out of each other's folders.
        return std::filesystem::temp_directory_path() / ("ironholm-assets-" + std::to_string(getpid()));
    }
    static void Write(const std::string& path, const std::string& content) {
        std::filesystem::create_directories((Folder() / path).parent_path());
        std::ofstream(Folder() / path, std::ios::binary) << content;
    }
    static Engine::Options OptionsWith(const Files& assets) {
        for (const auto& [path, content] : assets) Write(path, content);
        Engine::Options options;
        options.assets = Folder().string();
        return options;
    }
};
