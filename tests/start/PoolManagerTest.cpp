/*
 * Tests how views, buffers and entities are taken from the pools, put back and dropped when a
 * menu, a world or the application ends. The fixture fills a locator with templates, starts the
 * menu's and the game's pools, and the tests then compare the objects handed out by identity. Two
 * tables describe the views, so one loop can check class, parent and capacity for each row.
 * Several tests put objects back from a worker; such a return may wait for the thread that took
 * the object, which is why they pass frames or settle the engine before looking at the result.
 */
#include "start/pools/PoolManager.h"

#include <cxxabi.h>

#include <future>
#include <set>

#include "common/pools/ByteArray.h"
#include "common/pools/ConditionalObjectPool.h"
#include "common/pools/PoolActions.h"
#include "common/pools/ThreadSafePut.h"
#include "engine/graphics/Material.h"
#include "engine/resources/Assets.h"
#include "entities/LivingCreature.h"
#include "entities/TemplateManager.h"
#include "entities/catalogue/EntityModels.h"
#include "entities/views/EntityGo.h"
#include "frame/records/GameData.h"
#include "shared/util/EnumNames.h"
#include "shared/util/Errors.h"
#include "start/pools/PooledViews.h"
#include "support/FixedSettings.h"
#include "support/GameTest.h"
#include "support/TestLocator.h"
#include "world/render/ArrayList.h"
#include "world/render/WorldObjects.h"

namespace Vantor::Cubora {

using Engine::Component;
using Engine::Ref;
using Engine::SceneObject;

namespace {

// Gives the bare class name of the object's dynamic type: Vantor::Cubora::PigView becomes PigView.
// The class must lie in a namespace or another class, because the search for the last colon has to
// find one.
template <class T>
std::string ClassOf(const T& object) {
    // The demangled name is allocated with malloc, hence std::free as the deleter.
    std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(typeid(object).name(), 0, 0, 0), std::free);
    // Template arguments are cut off first, since they may contain colons themselves: for
    // A::B<C::D> the search below would otherwise end at D>.
    if (char* arguments = std::strchr(name.get(), '<')) *arguments = 0;
    return std::strrchr(name.get(), ':') + 1;
}

// Notes what it knew when the pool made it.
struct PigView : EntityGo {
    // Keeps the variant as it stood at this moment, so a test can tell that it was set before the
    // hook ran. The initial -1 would mean that the hook was never called.
    void OnPoolInitialize() override { firstVariant = TemplateVariant; }
    int firstVariant = -1;
};
REGISTER_COMPONENT(PigView);

// Pigs come in three looks; nothing else has a template.
struct PigTemplates : TemplateManager {
    explicit PigTemplates(TestLocator& locator) : TemplateManager(&locator, false) { locator.EjectedGame().Fire(); }
    const std::map<EntityId, Template>& EntityTemplates() const override { return views; }
    const std::vector<Template>& GetEntityTemplates(EntityId id) const override {
        // Static, because a reference to it is returned and has to outlive the call.
        static const std::vector<Template> none;
        return id == EntityId::Pig ? looks : none;
    }
    // The component is named by its type, which works because PigView is registered above.
    std::map<EntityId, Template> views{
        {EntityId::Pig, Engine::Assets::ParseTemplate(R"({"components": [{"type": "PigView", "Id": "Pig"}]})", "Pig")}};
    // Three looks give the variants 0, 1 and 2; variant 3 is the first without a pool.
    std::vector<Template> looks = std::vector<Template>(3);
};

// Serves the pools with objects that the tests can change directly. The members are mutable
// because the accessors are const but hand out pointers through which the services are modified.
struct PoolsLocator : TestLocator {
    struct Settings : FixedSettings {
        int RenderDistance() const override { return distance; }
        // A test changes this value and then calls Resize to see the capacities follow.
        int distance = 6;
    };
    ServicePtr<IGameSettings> GameSettings() const override { return &settings; }
    ServicePtr<Cubora::WorldObjects> WorldObjects() const override { return objects.Get(); }
    ServicePtr<Cubora::TemplateManager> TemplateManager() const override { return &templates; }
    ServicePtr<Cubora::GameData> GameData() const override { return &data; }
    mutable Settings settings;
    // Built while the locator itself is still under construction. The constructor takes it as a
    // TestLocator, and that base is complete by then.
    mutable PigTemplates templates{*this};
    mutable Cubora::GameData data;
    Ref<Cubora::WorldObjects> objects = SceneObject::Create("Objects")->AddComponent<Cubora::WorldObjects>();
};

// One row of the tables below. The string serves twice: as the class expected of the view and as
// the component type from which a bare template is made. The two member pointers name the template
// to copy and the parent under which the copies must hang.
struct ViewCase {
    const char* view;
    std::function<Ref<Component>(IPoolManager&)> get;
    WorldObjects::Object WorldObjects::*viewTemplate, WorldObjects::*container;
    int maxCapacity;
};

// Wraps a getter of the pool manager so that it returns a plain Component. The getters return
// different types of view, and this lets them share one std::function in the tables.
template <class T>
auto By(Ref<T> (IPoolManager::*get)()) {
    return [get](IPoolManager& pools) { return (pools.*get)().template As<Component>(); };
}

using W = WorldObjects;
using I = IPoolManager;
const ViewCase MenuViews[] = {
    {"LanguageBanner", By(&I::GetLanguageBanner), &W::LanguageBanner, &W::LanguageBannerContainer, 10},
    {"SkinBanner", By(&I::GetSkinBanner), &W::SkinBanner, &W::SkinBannersContainer, 20},
    {"FlyingSpriteView", By(&I::GetFlyingSpriteView), &W::FlyingSpriteView, &W::FlyingSpritesContainer, 100},
};
// The sections' views need a world around them; the tests of rendering use them.
const ViewCase GameViews[] = {
    {"ItemGO", By(&I::GetItemGO), &W::ItemGO, &W::DroppableItemsContainer, 512},
    {"MovingGO", By(&I::GetFallingGo), &W::MovingGo, &W::FallingItemsContainer, 10},
    {"SignGO", By(&I::GetSignGO), &W::SignGo, &W::SignsContainer, 512},
    {"MeshColliderGO", By(&I::GetMeshCollider), &W::MeshCollider, &W::MeshCollidersContainer, 200},
    {"ItemViewer", By(&I::GetItemViewer), &W::ItemViewer, &W::ItemViewersContainer, 200},
    {"CreativeItemViewer", By(&I::GetCreativeItemViewer), &W::CreativeItemViewer, &W::CreativeItemViewersContainer,
     200},
    {"SimpleItemViewer", By(&I::GetSimpleItemViewer), &W::SimpleItemViewer, &W::SimpleItemViewersContainer, 200},
    {"FoldedCreativeItemViewer", By(&I::GetNewCreativeItemViewer), &W::foldedCreativeItemViewer,
     &W::FoldedCreativeItemViewersContainer, 200},
    {"CreativeItemViewerContainer", By(&I::GetCreativeItemViewerContainer), &W::CreativeItemViewerContainer,
     &W::CreativeItemViewerContainersContainer, 75},
    {"NewSurvivalItemViewer", By(&I::GetNewSurvivalItemViewer), &W::NewSurvivalItemViewer,
     &W::NewSurvivalItemViewersContainer, 200},
    {"RecipeOutputItemViewer", By(&I::GetRecipeOutputItemViewer), &W::RecipeOutputItemViewer,
     &W::RecipeOutputItemViewersContainer, 200},
    {"NewShopItemViewer", By(&I::GetNewShopItemViewer), &W::NewShopItemViewer, &W::NewShopItemViewersContainer, 200},
    {"BargainViewer", By(&I::GetBargainViewer), &W::BargainViewer, &W::TradeBannersContainer, 50},
    {"BlueprintBanner", By(&I::GetBlueprintBanner), &W::BlueprintBanner, &W::BlueprintBannersContainer, 50},
    {"TeammateBanner", By(&I::GetTeammateBanner), &W::TeammateBanner, &W::TeammateBannersContainer, 50},
};

class PoolManagerTest : public GameTest {
protected:
    // The locator is a member and about to be destroyed, so the global pointer to it is cleared
    // first.
    ~PoolManagerTest() override { IServiceLocator::SetInstance(nullptr); }
    // The order matters: the locator is published, then the templates are set, and the pools are
    // started last, when each row of both tables has something to copy.
    PoolManagerTest() {
        IServiceLocator::SetInstance(&locator);
        locator.objects->MeshCollider = Engine::Assets::LoadTemplate("World/MeshCollider");
        locator.objects->ItemGO = Engine::Assets::LoadTemplate("World/ItemGO");
        locator.objects->SignGo = Engine::Assets::LoadTemplate("World/SignGo");
        locator.objects->MovingGo = Engine::Assets::LoadTemplate("World/MovingGO");
        locator.objects->BlueprintBanner = Engine::Assets::LoadTemplate("UI/Blueprints/BlueprintBanner");
        locator.objects->Shaders.MaskUIMaterial = Engine::Assets::Load<Engine::Material>("Materials/UI/MaskUIMaterial");
        for (const ViewCase& kind : MenuViews) MakeTemplate(kind);
        for (const ViewCase& kind : GameViews) MakeTemplate(kind);
        pools.InitializeMenu();
        pools.InitializeGame();
    }
    // A bare one, for the views that can do without their parts.
    void MakeTemplate(const ViewCase& kind) {
        // A template loaded by the constructor is kept; only the views still without one get a
        // bare object.
        if ((*locator.objects).*kind.viewTemplate) return;
        SceneObject* object = SceneObject::Create(kind.view);
        object->AddComponent(kind.view);
        (*locator.objects).*kind.viewTemplate = object;
    }
    // Without a frame in between.
    void OnWorker(std::function<void()> action, Priority priority = Priority::High) {
        // The promise is fulfilled by the completion callback, so this returns only after the
        // action has run. The calling thread is blocked meanwhile, and an action that waited for
        // that thread would never end. The wait also makes it fine for actions to capture the
        // test's locals by reference.
        std::promise<void> done;
        Processor.AddTask(
            std::move(action), [&] { done.set_value(); }, priority);
        done.get_future().wait();
    }

    // Declared before the pools, which keep its address; members are destroyed in reverse order,
    // so the pools go first.
    PoolsLocator locator;
    PoolManager pools{&locator};
};

}  // namespace

// --- Scene objects

TEST_F(PoolManagerTest, EveryClassOfViewsHasItsOwnPool) {
    std::vector<ViewCase> kinds(std::begin(MenuViews), std::end(MenuViews));
    kinds.insert(kinds.end(), std::begin(GameViews), std::end(GameViews));
    std::vector<Ref<Component>> views;
    for (const ViewCase& kind : kinds) {
        // Each view is held until all have been taken, so every pool has exactly one view out when
        // the returns begin.
        const auto view = views.emplace_back(kind.get(pools));
        EXPECT_EQ(ClassOf(*view), kind.view);
        EXPECT_EQ(view->GetObject().ParentObject(), ((*locator.objects).*kind.container).Get()) << kind.view;
        EXPECT_EQ(pools.ViewPool(typeid(*view))->MaxCapacity(), kind.maxCapacity) << kind.view;
    }
    for (const auto& view : views) pools.Put(view.Get());
    // Getting the same view from the same getter shows that no return went to another class's
    // pool. Afterwards all of them are out again.
    for (size_t i = 0; i < kinds.size(); i++) EXPECT_EQ(kinds[i].get(pools), views[i]) << kinds[i].view;

    // No falling view is idle at this point, so this one is new, and putting it back leaves a
    // count of exactly one.
    pools.Put(pools.GetFallingGo().Get());
    EXPECT_EQ(pools.FallingGOs()->Count(), 1);
    // WorldObjects is a component too, but has no pool; it is refused with an exception.
    EXPECT_THROW(pools.Put(locator.objects.Get()), ArgumentError);
}

TEST_F(PoolManagerTest, AWorldsViewsGoWithIt) {
    for (const ViewCase& kind : GameViews) {
        // Needed in each round, because the cleaning at the end of the round before took away the
        // pools of all the game's views.
        pools.InitializeGame();
        // Two views are out at once: one goes back before the cleaning and one after it. Both must
        // be destroyed, the second although its pool is already gone.
        const auto idle = kind.get(pools), late = kind.get(pools);
        pools.Put(idle.Get());
        pools.CleanGameElements();
        pools.Put(late.Get());
        Frames(1);
        // A Ref tests false once its object has been destroyed, so this asks for the end of both
        // views.
        EXPECT_FALSE(idle || late) << kind.view;
        EXPECT_THROW(kind.get(pools), Engine::MissingObject) << kind.view;
    }
}

TEST_F(PoolManagerTest, OnlyTheCoinsOutlastTheMenu) {
    const auto skin = pools.GetSkinBanner();
    const auto language = pools.GetLanguageBanner();
    const auto coin = pools.GetFlyingSpriteView();
    for (Component* view : std::array<Component*, 3>{skin.Get(), language.Get(), coin.Get()}) pools.Put(view);
    pools.CleanMenuElements();
    pools.CleanGameElements();
    Frames(1);
    // Skins and languages lose their views, and the pool of skins is gone as well. The flying
    // sprite survives both cleanings and is handed out again below.
    EXPECT_FALSE(skin || language || pools.SkinBanners());
    EXPECT_EQ(pools.GetFlyingSpriteView(), coin);

    // Put back first, so that the sprite is idle when the next menu starts its pools and destroys
    // it.
    pools.Put(coin.Get());
    pools.InitializeMenu();
    Frames(1);
    EXPECT_FALSE(coin) << "the next menu leaves nothing behind in the container";
}

TEST_F(PoolManagerTest, AViewFromAWorkerIsPutBackOnTheMainThread) {
    const auto sign = pools.GetSignGO(), destroyed = pools.GetSignGO();
    // Both returns come from a worker and are only queued, since the views were taken on the main
    // thread.
    OnWorker([&] {
        pools.Put(sign.Get());
        pools.Put(destroyed.Get());
    });
    // One view ends while its return is still queued. The count stays 0 until the queue is worked
    // off and then reaches 1, not 2, because the destroyed view is passed over.
    Engine::DestroyNow(&destroyed->GetObject());
    EXPECT_EQ(pools.ViewPool(typeid(SignGO))->Count(), 0);
    Engine::Settle();
    EXPECT_EQ(pools.ViewPool(typeid(SignGO))->Count(), 1);
}

TEST_F(PoolManagerTest, AnIdleViewMayEndWithItsPanel) {
    const auto stays = pools.GetItemViewer(), goes = pools.GetItemViewer();
    pools.Put(stays.Get());
    pools.Put(goes.Get());
    // The view is destroyed while the pool still lists it. Whichever of the two would come first,
    // the next request must skip the dead one and return the other.
    Engine::Destroy(&goes->GetObject());
    Frames(2);
    EXPECT_EQ(pools.GetItemViewer(), stays);
}

TEST_F(PoolManagerTest, AWrongTemplateLeavesNoCopy) {
    // The signs now copy an object without a SignGO, and the items have no template at all. The
    // pools are started again to pick this up, and the two mistakes lead to different exceptions.
    locator.objects->SignGo = locator.objects->ItemGO;
    locator.objects->ItemGO = nullptr;
    pools.InitializeGame();
    EXPECT_THROW(pools.GetSignGO(), InvalidOperationError);
    EXPECT_THROW(pools.GetItemGO(), Engine::MissingObject);
    // The failed request did make a copy to look for the component; finding no ItemGO under the
    // container shows that the copy was removed again.
    EXPECT_FALSE(locator.objects->SignsContainer->GetComponentInChildren<ItemGO>());
}

// --- Plain objects

TEST_F(PoolManagerTest, TheRoomForChunksFollowsTheRenderDistance) {
    // The numbers fit twice the square of the distance, with four chunklets to a chunk: 2 * 6 * 6
    // = 72 and 72 * 4 = 288, then 2 * 8 * 8 = 128 and 128 * 4 = 512.
    auto room = [&] { return std::pair(pools.Chunks()->MaxCapacity(), pools.ChunkletGOs()->MaxCapacity()); };
    EXPECT_EQ(room(), std::pair(72, 288));
    locator.settings.distance = 8;
    pools.Resize();
    EXPECT_EQ(room(), std::pair(128, 512));
}

TEST_F(PoolManagerTest, BuffersOfAllSizesShareOnePool) {
    using enum ByteArraySize;
    // The lengths expected below stand in this order, for example 400 * 1024 = 409600 for the
    // first.
    std::vector<ByteArray*> taken{pools.GetByteArray(S400K), pools.GetByteArray(SBlocks), pools.GetByteArray(S32K),
                                  pools.GetByteArray(S256K), pools.GetLargeByteArray(),   pools.GetSmallByteArray()};
    std::vector<size_t> lengths;
    for (ByteArray* array : taken) lengths.push_back(array->Length());
    EXPECT_EQ(lengths, (std::vector<size_t>{409600, 262144, 32768, 262144, 131072, 4096}));
    EXPECT_THROW(pools.GetByteArray(ByteArraySize(4)), std::out_of_range);

    // The array of 409600 bytes is given back as if it were S32K, and yet it answers the next
    // request for a large one of 131072. The size named on return therefore does not decide who
    // may get it. As it is out again afterwards, the last loop returns each array once.
    OnWorker([&] { pools.PutByteArray(S32K, taken[0]); });
    EXPECT_EQ(pools.GetLargeByteArray(), taken[0]);
    for (ByteArray* array : taken) pools.PutByteArray(array);
}

TEST_F(PoolManagerTest, ClosingTheApplicationEmptiesThePools) {
    auto* numbers = pools.GetIntArrayList(1);
    auto* positions = pools.GetVector3ArrayList(1);
    EXPECT_EQ(std::pair(numbers->Capacity(), positions->Capacity()), std::pair(2000, 1000));
    // One list goes back before the application closes and the other after it. The first must be
    // dropped from its pool and the second must not be kept, so both totals add up to 0.
    pools.Put(numbers);
    EXPECT_EQ(pools.IntArrayList()->TotalCount(), 1);
    locator.ApplicationClosed().Fire();
    pools.Put(positions);
    EXPECT_EQ(pools.IntArrayList()->TotalCount() + pools.Vector3ArrayList()->TotalCount(), 0);
    // After closing, a request gets nothing instead of a new object.
    EXPECT_FALSE(pools.GetMeshData(1));
}

TEST_F(PoolManagerTest, ObjectsGoBackUnderThePriorityThatTookThem) {
    struct Thing : Pool::IPoolable {
        void OnPutToPool() override { putUnder = ThreadProcessor::CurrentThreadPriority(); }
        // Atomic, because a worker may write it while the main thread reads it.
        std::atomic<Priority> putUnder = Priority::Undefined;
    };
    auto pool = std::make_shared<Pool::ObjectPool<Thing>>(0, 0, std::make_unique<NonGOActions<Thing>>(), true);
    Thing* thing = nullptr;
    OnWorker(
        [&] {
            // Taken and returned on the same thread, so nothing is queued and the count is 1 at
            // once. The object is then taken a second time, still under Spawn, for the return from
            // the main thread below.
            Pool::ThreadSafePut(pool, *pool->Get(), false);
            EXPECT_EQ(pool->Count(), 1) << "at once on the thread that took it";
            thing = pool->Get();
        },
        Priority::Spawn);
    // The first return already noted Spawn. Without this reset the check below would pass even if
    // the second return never happened.
    thing->putUnder = Priority::Undefined;
    Pool::ThreadSafePut(pool, *thing, false);
    Engine::Settle();
    EXPECT_EQ(thing->putUnder, Priority::Spawn);

    // Now the main thread is the taker, so a return from a worker has to wait for the main thread,
    // which Settle provides.
    ASSERT_EQ(pool->Get(), thing);
    OnWorker([&] { Pool::ThreadSafePut(pool, *thing, false); });
    Engine::Settle();
    EXPECT_EQ(thing->putUnder, Priority::MainThread);
}

// --- Entities

TEST_F(PoolManagerTest, EveryKindHasItsModel) {
    using enum EntityId;
    // For a living creature the class of its controller is compared, for anything else the class
    // of the entity itself. The controller must also point back to its creature.
    auto classOf = [&](EntityId id, bool dummy) {
        const auto entity = CreateEntityModel(&locator, id, dummy);
        EXPECT_EQ(entity->Id(), id);
        const auto* creature = dynamic_cast<LivingCreature*>(entity.get());
        if (!creature) return ClassOf(*entity);
        EXPECT_EQ(creature->Controller()->Creature(), creature);
        return ClassOf(*creature->Controller());
    };
    // All others have the class of their name.
    std::map<EntityId, std::string> classes{{Blueprint, "BlueprintEntity"},    {SpectatorBoy, "Spectator"},
                                            {SpectatorGirl, "Spectator"},      {Trader, "Villager"},
                                            {TraderBaby, "Villager"},          {ZombieBaby, "Zombie"},
                                            {ZombieTraderBaby, "ZombieTrader"}};
    for (EntityId id : {NotSet, Player, DistributorIron, DistributorGold, DistributorDiamond, ShopkeeperEggWars,
                        SlimeTiny, SlimeBig, Camel, Turtle, EventTrader})
        classes[id] = "DummyBrains";
    // Relies on the trades standing next to each other in the enumeration, from Farmer to
    // Leatherworker.
    for (int trade = int(Farmer); trade <= int(Leatherworker); trade++) classes[EntityId(trade)] = "DummyBrains";
    for (EntityId id : {Lion, Scorpion, PolarBear, GrizzlyBear, BlackSkeleton}) classes[id] = "PlainFighter";
    classes[Mummy] = classes[Mantis] = "GolemFighter";
    // For these kinds the dummy has the same class as the full model.
    const std::set likeTheHosts{Blueprint, Boat,     Cart,   CartChest,     CartHopper,
                                CartTNT,   Fireball, Rocket, SpectatorGirl, SpectatorBoy};

    // Each kind is made twice. Cow is in neither list, so it must be Cow at first and DummyBrains
    // as a dummy; Blueprint is in both and must be BlueprintEntity each time.
    for (EntityId id : ValuesOf<EntityId>()) {
        const std::string own = classes.contains(id) ? classes[id] : ToString(id);
        EXPECT_EQ(classOf(id, false), own);
        EXPECT_EQ(classOf(id, true), id == PrimedTNT             ? "PrimedTNTDummy"
                                     : likeTheHosts.contains(id) ? own
                                                                 : "DummyBrains");
    }
}

TEST_F(PoolManagerTest, OnlyAllowedKindsGetPools) {
    // The elephant is refused without an exception, so only the pig adds a pool of entities and
    // one of views.
    pools.InitEntityCache(EntityId::Elephant, false);
    pools.InitEntityCache(EntityId::Pig, true);
    EXPECT_EQ(std::pair(pools.Entity().size(), pools.EntityGo().size()), std::pair(size_t{1}, size_t{1}));
    EXPECT_FALSE(pools.GetEntity(EntityId::Elephant));
    EXPECT_FALSE(pools.GetEntityGo(EntityId::Elephant, 0));

    Entity* pig = pools.GetEntity(EntityId::Pig);
    // The true passed for the pig above asks for dummies, which shows in the controller's class.
    EXPECT_EQ(ClassOf(*dynamic_cast<LivingCreature&>(*pig).Controller()), "DummyBrains");
    pools.Put(pig, EntityId::Pig);
    EXPECT_EQ(pools.GetEntity(EntityId::Pig), pig);
    // A return under a kind without a pool is logged, not thrown. It gives the second of the three
    // errors below; the request for an elephant's view gave the first.
    pools.Put(pig, EntityId::Elephant);

    const auto view = pools.GetEntityGo(EntityId::Pig, 0);
    // One past the last of the three looks, so the return finds no pool for it, throws and logs
    // the third error.
    view->TemplateVariant = 3;
    EXPECT_THROW(pools.Put(view.Get()), std::out_of_range);
    ExpectErrors(3);
    EXPECT_EQ(errors, (std::vector<std::string>{"GetEntityGo(): Entity with id Elephant isn't found in the pool",
                                                "EntityId 'Elephant' is not initalized in pool manager!", "Pig"}));
}

TEST_F(PoolManagerTest, EachLookHasItsOwnViews) {
    pools.InitEntityCache(EntityId::Pig, false);
    // Look 5 is asked for and there are only three, so the view gets variant 2. The same number in
    // firstVariant shows that it was set before the pool's hook ran.
    const auto view = pools.GetEntityGo(EntityId::Pig, 5).As<PigView>();
    EXPECT_EQ(view->firstVariant, 2);
    EXPECT_EQ(view->GetObject().ParentObject(), locator.objects->EntitiesContainer.Get());
    pools.Put(view.Get());
    // The idle view has look 2 and must not answer a request for look 1; the request for look 2
    // then gets it back.
    EXPECT_EQ(pools.GetEntityGo(EntityId::Pig, 1)->TemplateVariant, 1);
    EXPECT_EQ(pools.GetEntityGo(EntityId::Pig, 2), view.Get());

    locator.data.WorldData.MultiplayerType = MultiplayerType::EggWars;
    pools.InitEntityCache(EntityId::Pig, false);
    EXPECT_EQ(pools.GetEntityGo(EntityId::Pig, 2)->TemplateVariant, 0) << "in minigames all look alike";
}

TEST_F(PoolManagerTest, AKindWithoutATemplateGetsABareView) {
    pools.InitEntityCache(EntityId::Cow, false);
    // Neither of the two template lists knows the cow. The view is built without one and still
    // carries the right Id and a renderer; the requested look 4 does no harm.
    const auto view = pools.GetEntityGo(EntityId::Cow, 4);
    EXPECT_TRUE(view->GetObject().Name().starts_with("EntityGODummyCow"));
    EXPECT_EQ(view->Id, EntityId::Cow);
    EXPECT_TRUE(view->GetComponent<Engine::MeshRenderer>());
}

TEST_F(PoolManagerTest, EntitiesMayComeBackAfterTheirWorld) {
    pools.InitEntityCache(EntityId::Pig, false);
    Entity* pig = pools.GetEntity(EntityId::Pig);
    const auto idle = pools.GetEntityGo(EntityId::Pig, 0), late = pools.GetEntityGo(EntityId::Pig, 0);
    pools.Put(idle.Get());
    pools.CleanGameElements();
    // The entity taken earlier is still held by the test, but its pool is gone, so a new request
    // gets null.
    EXPECT_FALSE(pools.GetEntity(EntityId::Pig));
    // Both returns arrive after their pools have gone, and from a worker. They must be accepted
    // quietly, and the late view must be destroyed rather than kept.
    OnWorker([&] {
        pools.Put(pig, EntityId::Pig);
        pools.Put(late.Get());
    });
    Frames(2);
    EXPECT_FALSE(idle || late);
}

TEST_F(PoolManagerTest, WorkersSpawnWhileKindsAreAdded) {
    pools.InitEntityCache(EntityId::Pig, false);
    // Guards only the set. The pools are called outside the lock, so that the two workers really
    // meet there.
    std::mutex lock;
    std::set<Entity*> pigs;
    for (Priority priority : {Priority::Spawn, Priority::Low}) {
        Processor.AddTask(
            [&] {
                for (int i = 0; i < 2000; i++) {
                    Entity* pig = pools.GetEntity(EntityId::Pig);
                    pools.Put(pig, EntityId::Pig);
                    std::lock_guard guard(lock);
                    // The pig may already be in the other worker's hands here. Only its address is
                    // stored, as a key for counting distinct pigs, and it is not dereferenced.
                    pigs.insert(pig);
                }
            },
            priority);
    }
    // Runs on the main thread while the workers take and return pigs, so the table of pools grows
    // while it is being read.
    for (EntityId id : ValuesOf<EntityId>())
        if (id != EntityId::Pig) pools.InitEntityCache(id, false);
    // The tasks refer to the lock and the set, so they must be finished before the test returns.
    Engine::Settle();
    EXPECT_EQ(pools.Entity().size(), 55u);
    EXPECT_EQ(pools.Entity().at(EntityId::Pig)->Count(), int(pigs.size())) << "each came back, by the main thread";
}

}  // namespace Vantor::Cubora
