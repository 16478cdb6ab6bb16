/*
 * Loads entity views and their models from made-up assets and bundles and checks what the template
 * manager then holds. Loading is spread over frames, so Load steps the engine until the completion
 * signal has been raised. Pools are replaced by a recorder that fails for cows, which shows that
 * one broken kind does not stop the others. Leaving the world must reset the signal, or end a load
 * that is still under way.
 */
#include "entities/TemplateManager.h"

#include "common/bundles/AssetBundleManager.h"
#include "frame/DebugVantor.h"
#include "support/NoPools.h"
#include "support/OwnAssetsTest.h"
#include "support/TestLocator.h"

using namespace Vantor::Cubora;

namespace {

struct Pools : NoPools {
    void InitEntityCache(EntityId id, bool) override {
        if (id == EntityId::Cow) throw std::runtime_error("no cows");
        made.push_back(id);
    }
    std::vector<EntityId> made;
};

struct Locator : TestLocator {
    ServicePtr<IPoolManager> PoolManager() const override { return &pools; }
    mutable Pools pools;
};

struct TemplateManagerTest : OwnAssetsTest {
    TemplateManagerTest()
        : OwnAssetsTest({{"Mobs/Pig.json", ViewOf("Pig")},
                         {"Mobs/Cow.json", ViewOf("Cow")},
                         {"Mobs/Zombie.json", ViewOf("Zombie")}}) {}
    // The manager is local to each test and already gone here, while the locator is still alive.
    ~TemplateManagerTest() override { locator.ApplicationClosed().Fire(); }
    static std::string ViewOf(const std::string& kind) {
        return R"({"components": [{"type": "EntityGo", "Id": ")" + kind + "\"}]}";
    }
    static void Load(TemplateManager& templates) {
        StepUntil([&] { return templates.LoadCompleted.WasCalled(); });
    }
    Locator locator;
};

}  // namespace

TEST_F(TemplateManagerTest, EveryKindGetsItsPoolsAndModels) {
    DebugVantor::Level = DebugVantor::LogLevel::All;
    ExpectErrors(2);  // of the cow
    Ship("AssetBundles/assetbundlemanifest.json", R"({"entities": "1"})");
    Ship("entities/Entities/Pig/Pig.txt", "its name ends the model's");
    Ship("entities/Entities/Pig/SkarnPig.json", R"({"name": "Common"})");
    Ship("entities/Entities/Zombie/SkarnZombie.json", R"({"name": "Common"})");
    Ship("entities/Entities/Zombie/IronholmZombie.json", R"({"name": "Own"})");
    TemplateManager templates(&locator, false);
    // An empty answer given before loading must not be cached, or the pig would have no model
    // later on.
    EXPECT_TRUE(templates.GetEntityTemplates(EntityId::Pig).empty()) << "not there yet, and not remembered as missing";
    Load(templates);
    EXPECT_EQ(locator.pools.made, (std::vector{EntityId::Pig, EntityId::Zombie}));
    // The cow keeps its view although its pool could not be made.
    EXPECT_EQ(templates.EntityTemplates().size(), 3u);
    ASSERT_EQ(templates.GetEntityTemplates(EntityId::Pig).size(), 1u);
    ASSERT_EQ(templates.GetEntityTemplates(EntityId::Zombie).size(), 1u);
    EXPECT_EQ(templates.GetEntityTemplates(EntityId::Pig)[0]->Name(), "Common");
    // The zombie has both models and Ironholm's wins; the pig has just the Skarn one and falls
    // back to it.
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
    EXPECT_EQ(locator.pools.made, (std::vector{EntityId::Pig, EntityId::Zombie}));
}

TEST_F(TemplateManagerTest, LeavingTheWorldEndsTheLoading) {
    TemplateManager templates(&locator, false);
    // Two frames begin the loading without letting it finish.
    for (int i = 0; i < 2; i++) Engine::Step(0);
    locator.EjectedGame().Fire();
    StepUntil([] { return AssetBundleManager::Instance().State() == AssetBundleManager::StateType::NotInited; });
    // Further frames give a leftover step the chance to show itself; none may make a pool or
    // report completion.
    for (int i = 0; i < 20; i++) Engine::Step(0);
    EXPECT_TRUE(locator.pools.made.empty());
    EXPECT_FALSE(templates.LoadCompleted.WasCalled());
}
