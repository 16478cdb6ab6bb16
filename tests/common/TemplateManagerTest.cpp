#include "common/TemplateManager.h"

#include <fstream>

#include "common/PathHelper.h"
#include "common/pools/PoolManager.h"
#include "entities/EntityGo.h"
#include "support/FixedSettings.h"
#include "support/GameTest.h"
#include "support/TestLocator.h"

using namespace Vantor::Cubora;

namespace {

std::string OwnAssets() {
    return (std::filesystem::temp_directory_path() / ("ironholm-templates-" + std::to_string(getpid()))).string();
}

struct Pools : PoolManager {
    using PoolManager::PoolManager;
    void InitEntityCache(EntityId id, bool) override {
        if (id == EntityId::Cow) throw std::runtime_error("no cows");
        made.push_back(id);
    }
    std::vector<EntityId> made;
};

struct Locator : TestLocator {
    IPoolManager* PoolManager() const override { return pools.get(); }
    IGameSettings* GameSettings() const override { return &settings; }
    mutable FixedSettings settings;
    std::unique_ptr<Pools> pools;
};

struct TemplateManagerTest : EngineTest {
    TemplateManagerTest()
        : EngineTest([] {
              Engine::Options options;
              options.assets = OwnAssets();
              for (const char* kind : {"Pig", "Cow", "Zombie"})
                  Ship(std::string("Mobs/") + kind + ".json",
                       std::string(R"({"components": [{"type": "EntityGo", "Id": ")") + kind + "\"}]}");
              return options;
          }()) {
        PathHelper::InitFromMainThread();
        locator.pools = std::make_unique<Pools>(&locator);
    }
    ~TemplateManagerTest() override {
        locator.ApplicationClosed().Fire();
        std::filesystem::remove_all(OwnAssets());
    }
    static void Ship(const std::string& path, const std::string& content) {
        const std::filesystem::path file = OwnAssets() + "/" + path;
        std::filesystem::create_directories(file.parent_path());
        std::ofstream(file) << content;
    }
    void Load(TemplateManager& templates) {
        for (int i = 0; i < 3000 && !templates.LoadCompleted.WasCalled(); i++) {
            Engine::Step(0);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        EXPECT_TRUE(templates.LoadCompleted.WasCalled());
    }
    Locator locator;
};

}  // namespace

TEST_F(TemplateManagerTest, EveryKindGetsItsPoolsAndModels) {
    DebugVantor::Level = DebugVantor::LogLevel::All;
    ExpectErrors(2);  // of the cow
    Ship("StreamingAssets/AssetBundles/assetbundlemanifest.json", R"({"entities": "1"})");
    Ship("StreamingAssets/entities/Entities/Pig/Pig.txt", "its name ends the model's");
    Ship("StreamingAssets/entities/Entities/Pig/SkarnPig.json", R"({"name": "Common"})");
    Ship("StreamingAssets/entities/Entities/Zombie/SkarnZombie.json", R"({"name": "Common"})");
    Ship("StreamingAssets/entities/Entities/Zombie/IronholmZombie.json", R"({"name": "Own"})");
    TemplateManager templates(&locator, false);
    EXPECT_TRUE(templates.GetEntityTemplates(EntityId::Pig).empty()) << "not there yet, and not remembered as missing";
    Load(templates);
    EXPECT_EQ(locator.pools->made, (std::vector{EntityId::Pig, EntityId::Zombie}));
    EXPECT_EQ(templates.EntityTemplates().size(), 3u);
    ASSERT_EQ(templates.GetEntityTemplates(EntityId::Pig).size(), 1u);
    ASSERT_EQ(templates.GetEntityTemplates(EntityId::Zombie).size(), 1u);
    EXPECT_EQ(templates.GetEntityTemplates(EntityId::Pig)[0]->Name(), "Common");
    EXPECT_EQ(templates.GetEntityTemplates(EntityId::Zombie)[0]->Name(), "Own");
    EXPECT_TRUE(templates.GetEntityTemplates(EntityId::Cow).empty());
    locator.EjectedGame().Fire();
    EXPECT_FALSE(templates.LoadCompleted.WasCalled());
}

TEST_F(TemplateManagerTest, WithoutModelsTheViewsRemain) {
    DebugVantor::Level = DebugVantor::LogLevel::All;
    ExpectErrors(3);
    TemplateManager templates(&locator, false);
    Load(templates);
    EXPECT_EQ(locator.pools->made, (std::vector{EntityId::Pig, EntityId::Zombie}));
}
