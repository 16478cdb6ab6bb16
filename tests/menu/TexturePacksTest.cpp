/*
 * Runs the game on a copy of its assets with more texture packs and switches between them through
 * the strip of buttons and the list. After each switch the test lets some ticks pass and compares
 * the id of the pack in effect. The packs have to be on disk before the game is constructed, which
 * the order of the base classes takes care of.
 */
#include <fstream>
#include <nlohmann/json.hpp>

#include "engine/ui/DropDown.h"
#include "frame/settings/PrefsManager.h"
#include "support/Pictures.h"
#include "support/PlayTest.h"
#include "support/Screen.h"
#include "world/render/BlockTextureMaterials.h"
#include "world/render/WorldObjects.h"

namespace Vantor::Cubora {

namespace {

// The game's assets with three packs more: "lava" and "water" paint all blocks so, and "missing" isn't there.
struct AssetsWithPacks {
    AssetsWithPacks() {
        namespace fs = std::filesystem;
        fs::copy(SOURCE_ASSETS, Folder, fs::copy_options::recursive);
        const fs::path bundles = Folder / "StreamingAssets", list = bundles / "AssetBundles/assetbundlemanifest.json";
        // The ordered form keeps the manifest's entries in their sequence, and the new packs
        // follow at the end. The stream is closed again when the statement ends, before the file
        // is rewritten.
        auto manifest = nlohmann::ordered_json::parse(std::ifstream(list));
        for (const auto& [id, name] : {std::pair<std::string, std::string>{"lava", "Lava"}, {"water", "Water"}}) {
            const fs::path pack = bundles / ("blocktextures." + id);
            fs::create_directories(pack);
            fs::copy(Folder / "Art/Ironholm/MaterialTextures" / (name + ".png"), pack / "Paint.png");
            const nlohmann::json set{
                {"type", "BlockTextureMaterials"}, {"Id", id}, {"Name", name}, {"BlockTexture", "Paint"}};
            std::ofstream(pack / "BlockTextureMaterials.json") << nlohmann::json{{"components", {set}}};
            manifest["blocktextures." + id] = "1";
        }
        // Listed without a folder of its own, so choosing it makes the loading fail.
        manifest["blocktextures.missing"] = "1";
        std::ofstream(list) << manifest;
    }
    ~AssetsWithPacks() { std::filesystem::remove_all(Folder); }
    Engine::Options WithThem(Engine::Options options) const {
        options.assets = Folder;
        return options;
    }

    // The process id keeps test runs at the same time out of each other's folder.
    std::filesystem::path Folder =
        std::filesystem::temp_directory_path() / ("ironholm-packs-" + std::to_string(getpid()));
};

// The assets are the first base: they are complete when PlayTest receives the options, and are
// removed only after PlayTest has been destroyed.
class TexturePacksTest : AssetsWithPacks, public PlayTest {
protected:
    TexturePacksTest() : PlayTest(GameType::Creative, WithThem(Pictures::Options(1280, 720))) {}

    static Engine::DropDown& List() { return *Engine::Scenes::Find("Packs")->GetComponent<Engine::DropDown>(); }
    // The pack in effect once the loading is over.
    static std::string Loaded() {
        Ticks(12);
        return Locator().WorldObjects()->BlockTextureMaterialsCurrent()->Id;
    }
    static std::string After(const char* button) {
        EXPECT_TRUE(Screen::Tap(button));
        return Loaded();
    }
};

}  // namespace

TEST_F(TexturePacksTest, TheStripSwitchesBetweenPacks) {
    EXPECT_FALSE(Screen::Tap("NextPack")) << "It is for developers";
    PrefsManager::I().BlocksTexturePanelIsActive.Set(true);
    Ticks(1);
    EXPECT_EQ(After("NextPack"), "lava");
    Pictures::Take("TexturePack");
    EXPECT_EQ(After("NextPack"), "water");
    // SwitchPack goes back to the pack before: from water to lava, and with the next tap to water
    // again.
    EXPECT_EQ(After("SwitchPack"), "lava");
    EXPECT_EQ(After("SwitchPack"), "water");
    // The missing pack appears under its id, as its name would have come from its own file.
    EXPECT_EQ(List().Options(), (std::vector<std::string>{"Default", "Lava", "Water", "missing"}));

    EXPECT_EQ(After("NextPack"), "water") << "A pack that can't be loaded changes nothing";
    // The list returns to Water, index 2, along with the textures.
    EXPECT_EQ(List().Value(), 2);
    EXPECT_TRUE(Locator().WorldObjects()->BlockTextureMaterialsCurrent()->BlockTexture);
    // The failed load was intended, so its errors are discarded before the test goes on.
    errors.clear();

    EXPECT_EQ(After("DefaultPack"), "0");
    // The step back from Default lands on Water, not on the missing pack at the end of the list.
    EXPECT_EQ(After("PreviousPack"), "water");
    List().SetValue(1);
    // The second choice doesn't break off the first: lava still becomes the current pack, and only
    // the SwitchPack after it leads to the default.
    List().SetValue(0);  // while the other loads
    EXPECT_EQ(Loaded(), "lava");
    EXPECT_EQ(After("SwitchPack"), "0");
    EXPECT_EQ(List().Value(), 0);
}

}  // namespace Vantor::Cubora
