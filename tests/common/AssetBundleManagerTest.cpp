#include "common/bundles/AssetBundleManager.h"

#include <fstream>
#include <set>

#include "common/PathHelper.h"
#include "engine/animation/Animator.h"
#include "support/EngineTest.h"
#include "support/TestLocator.h"

using namespace Vantor::Cubora;

namespace {

Engine::Options OwnAssets() {
    Engine::Options options;
    options.assets =
        (std::filesystem::temp_directory_path() / ("ironholm-bundles-" + std::to_string(getpid()))).string();
    return options;
}

class AssetBundles : public EngineTest {
protected:
    AssetBundles() : EngineTest(OwnAssets()) {
        PathHelper::InitFromMainThread();
        bundles = &AssetBundleManager::Instance();
        bundles->BundleLoadingFinished.Add(
            [this](const BundleKey& key, bool success) { ended.emplace_back(key, success); });
    }
    ~AssetBundles() override {
        bundles->BundleLoadingFinished.Clear();
        locator.ApplicationClosed().Fire();
        std::filesystem::remove_all(OwnAssets().assets);
    }
    static void Ship(const std::string& path, const std::string& content) {
        std::filesystem::path file = PathHelper::StreamingAssetsPath() + "/" + path;
        std::filesystem::create_directories(file.parent_path());
        std::ofstream(file) << content;
    }
    void Run(size_t ends) {
        for (int i = 0; i < 3000 && ended.size() < ends; i++) {
            Engine::Step(0);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        Engine::Step(0);
    }
    TestLocator locator;
    AssetBundleManager* bundles;
    std::vector<std::pair<BundleKey, bool>> ended;
};

}  // namespace

TEST_F(AssetBundles, LoadOneAfterTheOther) {
    // Nothing shipped: every request hears of its end.
    BundleKey skins = bundles->LoadBundle(AssetBundleType::Skins),
              sounds = bundles->LoadBundle(AssetBundleType::Sounds);
    Run(3);
    EXPECT_EQ(ended, (std::vector<std::pair<BundleKey, bool>>{
                         {AssetBundleManager::Root, false}, {skins, false}, {sounds, false}}));
    EXPECT_EQ(bundles->State(), AssetBundleManager::StateType::NotInited);

    Ship("AssetBundles/assetbundlemanifest.json",
         R"({"skins": "1", "sounds": "2", "blocktextures.a": "3", "blocktextures.B": "4", "a.b.c": "5"})");
    Ship("skins/Skins/Boy.txt", "boy");
    Ship("skins/Skins/SmallBoy.txt", "small boy");
    Ship("blocktextures.a/a.txt", "a");
    Ship("blocktextures.b/b.txt", "b");
    ended.clear();
    skins = bundles->LoadBundle(AssetBundleType::Skins);
    BundleKey again = bundles->LoadBundle(AssetBundleType::Skins);
    sounds = bundles->LoadBundle(AssetBundleType::Sounds);  // listed, but nowhere
    Run(4);
    EXPECT_EQ(ended, (std::vector<std::pair<BundleKey, bool>>{
                         {AssetBundleManager::Root, true}, {skins, true}, {again, true}, {sounds, false}}));
    EXPECT_EQ(bundles->State(), AssetBundleManager::StateType::Ready);
    EXPECT_EQ(bundles->GetVariants(AssetBundleType::BlockTextures), (std::vector<std::string>{"B", "a"}));
    auto boy = bundles->GetAssetFromBundle<Engine::FileAsset>(AssetBundleType::Skins, "x/BOY");
    ASSERT_TRUE(boy);
    EXPECT_EQ(boy->Text(), "boy");
    auto small = bundles->GetAssetFromBundle<Engine::FileAsset>(AssetBundleType::Skins, "Skins/SmallBoy");
    ASSERT_TRUE(small);
    EXPECT_EQ(small->Text(), "small boy") << "a whole path means no other file";
    auto list = std::make_shared<std::vector<Engine::Ref<Engine::FileAsset>>>();
    Task(AssetBundleManager::GetAssetFromBundleAsync(AssetBundleType::Skins, "Boy", list));
    Task(AssetBundleManager::GetAssetFromBundleAsync(AssetBundleType::Skins, "Girl", list));
    for (int i = 0; i < 4; i++) Engine::Step(0);
    ASSERT_EQ(list->size(), 1u);
    EXPECT_EQ(list->front(), boy);

    // A variant takes the place of the one before.
    ended.clear();
    auto a = std::make_shared<AssetBundleVariantType>(AssetBundleType::BlockTextures, "a");
    auto missing = std::make_shared<AssetBundleVariantType>(AssetBundleType::BlockTextures, "c");
    bundles->LoadBundle(a);
    bundles->LoadBundle(missing);
    Run(2);
    EXPECT_TRUE(bundles->IsBundleLoaded(*a));
    EXPECT_FALSE(ended[1].second) << "not listed";
    EXPECT_TRUE(bundles->GetAssetFromBundle<Engine::FileAsset>(*a, "a"));
    bundles->UnloadAllAssets(AssetBundleType::Skins);
    EXPECT_FALSE(boy) << "assets end with their bundle";
}

// The game as it is delivered, without a server.
TEST_F(EngineTest, EveryShippedBundleLoads) {
    PathHelper::InitFromMainThread();
    TestLocator locator;
    auto& bundles = AssetBundleManager::Instance();
    std::set<std::string> loaded;
    size_t ended = 0;
    bundles.BundleLoadingFinished.Add([&](const BundleKey& key, bool success) {
        ended++;
        if (success) loaded.insert(key->ToString());
    });
    constexpr AssetBundleType Types[]{AssetBundleType::BiomeMusic, AssetBundleType::Skins, AssetBundleType::Entities,
                                      AssetBundleType::Sounds, AssetBundleType::BackgroundMusic};
    for (AssetBundleType type : Types) bundles.LoadBundle(type);
    for (int i = 0; i < 3000 && ended <= std::size(Types); i++) {
        Engine::Step(0);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    EXPECT_EQ(loaded, (std::set<std::string>{"root", "biomemusic", "skins", "entities", "sounds", "backgroundmusic"}));
    auto pig = bundles.GetAssetFromBundle<Engine::SceneObject>(AssetBundleType::Entities, "Entities/Pig/SkarnPig");
    ASSERT_TRUE(pig);
    EXPECT_TRUE(pig->GetComponent<Engine::Animator>());
    locator.ApplicationClosed().Fire();
}
