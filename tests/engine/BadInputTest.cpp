/*
 * Feeds damaged JSON to the template loader and to the preferences, and checks that the harm stays
 * with the bad file: an error is logged and the rest goes on working.
 */
#include <fstream>

#include "engine/core/SceneObject.h"
#include "engine/platform/Folders.h"
#include "engine/platform/Preferences.h"
#include "engine/resources/Assets.h"
#include "engine/resources/Bundle.h"
#include "support/EngineTest.h"

namespace Engine {

namespace {

using BadInput = EngineTest;

std::string Repeated(std::string_view text, int times) {
    std::string all;
    while (times-- > 0) all += text;
    return all;
}

}  // namespace

TEST_F(BadInput, ABadTemplateCostsOnlyItself) {
    const std::string folder = Folders::Persistent() + "/bundle";
    std::filesystem::create_directories(folder);
    // Valid JSON, but 20,000 levels deep, enough to exhaust the stack of a reader that recurses
    // without a limit.
    std::ofstream(folder + "/deep.json") << Repeated(R"({"children":[)", 20'000) << Repeated("]}", 20'000);
    // Here the depth is fine but the name has the wrong type. With the file above that makes the
    // two errors expected at the end.
    std::ofstream(folder + "/number.json") << R"({"children":[{"name":1}]})";
    std::ofstream(folder + "/sound.json") << R"({"name":"Sound"})";
    auto bundle = Bundle::Open(folder);
    EXPECT_FALSE(bundle->Load<SceneObject>("deep"));
    EXPECT_FALSE(bundle->Load<SceneObject>("number"));
    EXPECT_EQ(bundle->Load<SceneObject>("sound")->Name(), "Sound");
    ExpectErrors(2);
}

TEST_F(BadInput, PreferencesNestedWithoutEndAreDamaged) {
    const Options options{.assets = SOURCE_ASSETS, .data = Folders::Persistent()};
    // The engine is stopped while the file is written, so that the next Start() reads it.
    Stop();
    std::ofstream(options.data + "/preferences.json")
        << R"({"a":)" << Repeated("[", 200'000) << Repeated("]", 200'000) << "}";
    Start(options);
    Preferences::SetInt("b", 1);
    Preferences::Save();
    EXPECT_FALSE(Preferences::Has("a"));
    ExpectErrors(1);
}

}  // namespace Engine
