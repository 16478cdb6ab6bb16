#include <zlib.h>

#include <fstream>

#include "engine/core/SceneObject.h"
#include "engine/graphics/Picture.h"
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

// Of one pixel, but with so many bytes in its data.
std::vector<uint8_t> SwollenPicture(size_t bytes) {
    std::vector<uint8_t> file = EncodePng(Picture(1, 1)), zeros(bytes), packed(compressBound(bytes));
    uLongf size = packed.size();
    compress(packed.data(), &size, zeros.data(), zeros.size());
    constexpr size_t HeadBytes = 33, EndBytes = 12;
    std::vector<uint8_t> data{
        uint8_t(size >> 24), uint8_t(size >> 16), uint8_t(size >> 8), uint8_t(size), 'I', 'D', 'A', 'T'};
    data.insert(data.end(), packed.begin(), packed.begin() + ptrdiff_t(size));
    data.resize(data.size() + 4);
    file.erase(file.begin() + HeadBytes, file.end() - EndBytes);
    file.insert(file.begin() + HeadBytes, data.begin(), data.end());
    return file;
}

}  // namespace

TEST_F(BadInput, APictureHoldsNoMoreThanItAnnounces) {
    EXPECT_TRUE(DecodePicture(SwollenPicture(5)));
    EXPECT_FALSE(DecodePicture(SwollenPicture(4 << 20)));
}

TEST_F(BadInput, ABadTemplateCostsOnlyItself) {
    const std::string folder = Folders::Persistent() + "/bundle";
    std::filesystem::create_directories(folder);
    std::ofstream(folder + "/deep.json") << Repeated(R"({"children":[)", 20'000) << Repeated("]}", 20'000);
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
