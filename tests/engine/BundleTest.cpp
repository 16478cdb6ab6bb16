/*
 * Packs small bundles in memory and checks loading by name, the refusal of damaged data and
 * requests from disk. The tests begin with the same three files in bytes: one template that refers
 * to another, and a text.
 */
#include "engine/resources/Bundle.h"

#include <fstream>

#include "engine/platform/Folders.h"
#include "support/EngineTest.h"

using namespace Engine;

namespace {

class Bundles : public EngineTest {
protected:
    // Writes the eight-character mark, the number of files, a name length and a content length per
    // file, then all names and after them all contents. Numbers take four bytes, lowest first: 258
    // becomes 2, 1, 0, 0.
    static Bytes Pack(const std::vector<std::pair<std::string, std::string>>& files) {
        std::string packed = "IRONPACK", names, contents;
        auto number = [&](size_t value) {
            for (int i = 0; i < 4; i++) packed += static_cast<char>(value >> (8 * i));
        };
        number(files.size());
        for (auto& [name, content] : files) {
            number(name.size());
            number(content.size());
            names += name;
            contents += content;
        }
        packed += names + contents;
        return {packed.begin(), packed.end()};
    }
    Bytes bytes = Pack({{"Mobs/Pig.json", R"({"children": [{"template": "Mobs/Ear"}]})"},
                        {"Mobs/Ear.json", R"({"name": "Ear"})"},
                        {"Notes.txt", "hello"}});
};

}  // namespace

TEST_F(Bundles, AssetsFindEachOtherAndEndWithTheBundle) {
    auto bundle = Bundle::FromBytes(bytes);
    ASSERT_TRUE(bundle);
    // Names are kept in lower case, and the template's "Mobs/Ear" still finds its file without the
    // ending.
    EXPECT_EQ(bundle->AssetNames()[0], "mobs/pig.json");
    auto pig = bundle->Load<SceneObject>("mobs/pig.json");
    ASSERT_TRUE(pig);
    EXPECT_TRUE(pig->GetTransform().Find("Ear"));
    auto notes = bundle->Load<FileAsset>("notes.txt");
    EXPECT_EQ(notes->Text(), "hello");
    EXPECT_FALSE(bundle->Load<FileAsset>("missing"));
    // Releasing the bundle ends its assets too; a Ref doesn't keep them alive but turns false.
    bundle->Release();
    EXPECT_FALSE(pig);
    EXPECT_FALSE(notes);
}

TEST_F(Bundles, DamagedOnesAreRefused) {
    for (size_t size = 0; size < bytes.size(); size++) {
        EXPECT_FALSE(Bundle::FromBytes(Bytes(bytes.begin(), bytes.begin() + static_cast<ptrdiff_t>(size))));
    }
    // The mark, count and lengths take 8 + 4 + 3 * 8 = 36 bytes, so 60 covers all of them and part
    // of the names. A 255 in the top byte of a length claims about 4 GB.
    for (size_t i = 0; i < 60; i++) {
        Bytes wild = bytes;
        wild[i] = 255;
        Bundle::FromBytes(wild);  // whatever comes, no crash
    }
    ExpectErrors(errors.size());
}

TEST_F(Bundles, RequestsServeFoldersAndFiles) {
    std::string folder = Folders::Persistent() + "/pack";
    std::filesystem::create_directories(folder);
    std::ofstream(folder + "/a.txt") << "a";
    std::ofstream(folder + ".bin")
        .write(reinterpret_cast<char*>(bytes.data()), static_cast<std::streamsize>(bytes.size()));
    for (std::string address : {"file://" + folder, "file://" + folder + ".bin"}) {
        BundleRequest request(address, "", 0);
        request.Send();
        // The request finishes over several frames, so it is polled, with a limit in case it never
        // does.
        for (int i = 0; i < 1000 && !request.Done(); i++) {
            Step(0);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        EXPECT_TRUE(request.Result()) << address;
    }
    // The last argument is the checksum. The 0 above is accepted for folder and file alike, while
    // 1 doesn't match and must give no bundle and one error.
    BundleRequest damaged("file://" + folder + ".bin", "", 1);
    damaged.Send();
    for (int i = 0; i < 1000 && !damaged.Done(); i++) {
        Step(0);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    EXPECT_FALSE(damaged.Result()) << "the checksum differs";
    ExpectErrors(1);
}
