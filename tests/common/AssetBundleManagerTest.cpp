/*
 * Checks how asset bundles are found on disk, on a content server or in a cache, and how assets
 * are fetched from them. Requests wait in the queue of one AssetBundleManager and move on only
 * while the engine steps, so a test first asks, then steps through Run or StepUntil, and then
 * reads results. The manifest, reported under the root key, is loaded before the first bundle and
 * says which bundles exist in which version. Firing ApplicationClosed disposes of the manager, and
 * the next Instance() gives a fresh one; the fixtures rely on this to keep tests apart.
 */
#include "common/bundles/AssetBundleManager.h"

#include <gmock/gmock.h>

#include <set>

#include "common/spare/AssetBundlesData.h"
#include "engine/animation/Animator.h"
#include "frame/DebugVantor.h"
#include "frame/records/Constants.h"
#include "frame/tasks/Task.h"
#include "network/webapi/ServerAddresses.h"
#include "player/avatar/SkinPackMap.h"
#include "shared/util/Errors.h"
#include "support/OwnAssetsTest.h"
#include "support/StandInServer.h"
#include "support/TestLocator.h"

using namespace Vantor::Cubora;
using Engine::FileAsset;
using Engine::Sprite;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;
using State = AssetBundleManager::StateType;
using enum AssetBundleType;

namespace {

// Stands for the manifest itself in the reports of ended loads.
const BundleKey& RootKey = AssetBundleVariantType::Root;

BundleKey Textures(const char* variant) {
    // Keys are shared pointers and compare by address, so a test has to keep the key it used in
    // order to find it again in the reports.
    return std::make_shared<AssetBundleVariantType>(BlockTextures, variant);
}

class AssetBundles : public OwnAssetsTest {
protected:
    // Members outlive the body of a destructor, so the locator can still pass on the event that
    // ends the manager.
    ~AssetBundles() override { locator.ApplicationClosed().Fire(); }

    static AssetBundleManager& Bundles() { return AssetBundleManager::Instance(); }
    static void ShipManifest(const std::string& json) { Ship("AssetBundles/assetbundlemanifest.json", json); }
    // With load false it finds just what is loaded already; a missing asset gives the word nothing
    // instead of a null reference.
    template <class Key>
    static std::string Text(const Key& bundle, const char* name, bool load = true) {
        auto file = Bundles().GetAssetFromBundle<FileAsset>(bundle, name, load);
        return file ? file->Text() : "nothing";
    }
    // Works off the queue, and tells which requests ended how.
    static std::vector<std::pair<BundleKey, bool>> Run() {
        std::vector<std::pair<BundleKey, bool>> ended;
        auto& event = Bundles().BundleLoadingFinished;
        const auto token = event.Add([&](const BundleKey& key, bool success) { ended.emplace_back(key, success); });
        // Ready is the normal end. NotInited is where a failed manifest leaves the manager, and
        // without it this would go on waiting.
        StepUntil([] { return Bundles().State() == State::Ready || Bundles().State() == State::NotInited; });
        // The handler refers to a local vector, so it has to be removed before that goes away.
        event.Remove(token);
        return ended;
    }
    static bool Load(AssetBundleType type) {
        Bundles().LoadBundle(type);
        // On a first load the manifest is reported before the bundle, as in (root, true), (skins,
        // true), so the last entry is the one asked for.
        return Run().back().second;
    }

    struct Locator : TestLocator {
        bool MenuInjected() const override { return inMenu; }
        bool inMenu = false;
    } locator;
};

// With a bundle of skins that is loaded.
class BundleAssetsTest : public AssetBundles {
protected:
    BundleAssetsTest() {
        ShipManifest(R"({"skins": "1"})");
        Ship("skins/Skins/Boy.txt", "boy");
        // Its name ends with that of Boy.txt, which the test of short names needs.
        Ship("skins/Skins/SmallBoy.txt", "small boy");
        Ship("skins/Faces.png", Picture());
        Ship("skins/Faces.json", AtlasOf("Faces.png", {"Smile", "Frown"}));
        Ship("skins/SkinPackMap.json", R"({"components": [{"type": "SkinPackMap", "Datas": [
            {"Name": "Miner", "Id": 3, "Gender": 1, "HairColor": "#102030", "TexturePath": "Skins/Boy"}]}]})");
        // Fatal assertions return from a function and cannot be used in a constructor, hence
        // EXPECT here.
        EXPECT_TRUE(Load(Skins));
    }
    template <class T, class Key>
    static std::vector<Engine::Ref<T>> Request(const Key& bundle, const char* name, bool load, bool withSubAssets) {
        // The request fills this list while the engine steps, so both sides share it. A request
        // that finds nothing ends with the list empty.
        auto list = std::make_shared<std::vector<Engine::Ref<T>>>();
        Task task(Bundles().GetAssetFromBundleAsync(bundle, name, list, load, withSubAssets));
        StepUntil([&] { return !task.Running(); });
        return *list;
    }
};

// With a content server.
class ServedBundles : public AssetBundles {
protected:
    ServedBundles() { Address() = server.Url(); }
    // The address belongs to the whole process, so it is emptied again before later tests could
    // ask a server that is gone.
    ~ServedBundles() override { Address() = ""; }
    static std::string& Address() { return ServerAddresses::Edit().content; }

    // A packed bundle of one small file.
    void Serve(const std::string& bundle, const std::string& file, const std::string& content) {
        std::string pack = "IRONPACK";
        // Three numbers follow the mark: one file, the length of its name and the length of its
        // content, as four bytes each with the lowest first. Boy.txt with the text served gives 1,
        // 7 and 6. Only the lowest byte is filled, so name and content must each stay below 256
        // characters.
        for (size_t number : {size_t{1}, file.size(), content.size()}) pack += {char(number), 0, 0, 0};
        const std::string path =
            std::string("/ab/android/release/Ironholm/") + Constants::ProtocolVersion + "/" + bundle;
        // The reply is captured by value, as it is sent long after this call. Serving the same
        // path again replaces the reply, which is how a test brings out a new version.
        server.Route("GET", path, [=](const auto&) { return StandInServer::Reply{pack + file + content}; });
    }
    // Ends the manager but leaves shipped files, served bundles and the cache as they are, like a
    // second start of the game.
    void Restart() { locator.ApplicationClosed().Fire(); }

    StandInServer server;
};

}  // namespace

TEST_F(AssetBundles, WithoutAManifestEveryRequestHearsOfItsEnd) {
    BundleKey skins = Bundles().LoadBundle(Skins), sounds = Bundles().LoadBundle(Sounds);
    // A failed manifest must not swallow the requests behind it: both are told of their failure,
    // in the order in which they were made.
    EXPECT_THAT(Run(), ElementsAre(Pair(RootKey, false), Pair(skins, false), Pair(sounds, false)));
    EXPECT_EQ(Bundles().State(), State::NotInited);
    EXPECT_THROW(Bundles().GetVariants(BlockTextures), std::out_of_range);

    ShipManifest(R"({"skins": "1"})");
    Ship("skins/Boy.txt", "boy");
    EXPECT_TRUE(Load(Skins)) << "the next request begins anew";
}

TEST_F(AssetBundles, LoadOneAfterTheOther) {
    // Sounds are listed but not shipped, while entities are shipped with a version that is not
    // accepted as a hash. Both have to fail, each for its own reason.
    ShipManifest(R"({"skins": "1", "sounds": "2", "entities": "../1"})");
    Ship("skins/Boy.txt", "boy");
    Ship("entities/Pig.txt", "its hash is none");
    struct Watcher {
        void Changed(State, State now) { states.push_back(now); }
        std::vector<State> states;
    } early, late;
    Bundles().SubscribeStateChanged(&early, &Watcher::Changed);
    // It throws for each of the five ended requests, and still the queue goes on and the handler
    // that Run adds after it is told.
    Bundles().BundleLoadingFinished.Add([](const BundleKey&, bool) { throw std::runtime_error("stops nothing"); });
    DebugVantor::Level = DebugVantor::LogLevel::All;
    ExpectErrors(5);

    BundleKey skins = Bundles().LoadBundle(Skins), again = Bundles().LoadBundle(Skins);
    BundleKey nowhere = Bundles().LoadBundle(Sounds), unlisted = Bundles().LoadBundle(Entities);
    // The second request for skins gets its own report, although the bundle is loaded by then.
    EXPECT_THAT(Run(), ElementsAre(Pair(RootKey, true), Pair(skins, true), Pair(again, true), Pair(nowhere, false),
                                   Pair(unlisted, false)));
    // The result is that of the last request, so the earlier successes do not show in it.
    EXPECT_EQ(Bundles().OperationResult(), AssetBundleManager::OperationResultType::Failure);
    EXPECT_TRUE(Bundles().IsBundleLoaded(Skins, false));
    EXPECT_FALSE(Bundles().IsBundleLoaded(Skins, true));
    Bundles().SubscribeStateChanged(&late, &Watcher::Changed);
    // The watcher hears changes of state and not single bundles, so Loading comes once for all of
    // them.
    EXPECT_THAT(early.states, ElementsAre(State::Initializing, State::Loading, State::Ready));
    // Whoever subscribes late is told the present state at once.
    EXPECT_THAT(late.states, ElementsAre(State::Ready));

    EXPECT_THROW(Bundles().LoadBundle(AssetBundleType(7)), std::out_of_range);
    EXPECT_THROW(Bundles().IsBundleLoaded(AssetBundleType(7)), Vantor::Orbweave::NotImplementedError);
}

TEST_F(AssetBundles, AVariantTakesThePlaceOfTheOneBefore) {
    // A variant is written as the bundle, a dot and its name. The entry with two dots is no
    // variant, and GetVariants leaves it out.
    ShipManifest(R"({"blocktextures.winter": "1", "blocktextures.autumn": "2", "blocktextures.a.b": "3"})");
    Ship("blocktextures.winter/Grass.txt", "white");
    Ship("blocktextures.autumn/Grass.txt", "brown");
    // Winter is asked for with a capital and still matches the entry in small letters.
    const BundleKey winter = Textures("Winter"), autumn = Textures("autumn"), unlisted = Textures("spring");
    Bundles().LoadBundle(winter);
    Bundles().LoadBundle(unlisted);
    EXPECT_THAT(Run(), ElementsAre(Pair(RootKey, true), Pair(winter, true), Pair(unlisted, false)));
    EXPECT_THAT(Bundles().GetVariants(BlockTextures), ElementsAre("winter", "autumn"));
    // Also shows that the failed request for spring has not pushed winter out.
    const auto white = Bundles().GetAssetFromBundle<FileAsset>(*winter, "Grass");
    EXPECT_TRUE(white);

    Bundles().LoadBundle(autumn);
    Run();
    EXPECT_FALSE(Bundles().IsBundleLoaded(*winter));
    EXPECT_FALSE(white) << "assets end with their bundle";
    auto list = std::make_shared<std::vector<Engine::Ref<FileAsset>>>();
    // The Task is dropped at once, and the request has to finish nevertheless; its asset in the
    // list is the sign of that.
    Task(Bundles().GetAssetFromBundleAsync(*autumn, "Grass", list, true, false));
    StepUntil([&] { return !list->empty(); });
    EXPECT_EQ(Text(*autumn, "Grass", false), "brown");
}

TEST_F(ServedBundles, ComeFromTheNearestCopyThatTheManifestNames) {
    using enum AssetBundleSource;
    // A failed load counts as None, so one value tells both whether and from where a bundle came.
    auto sourceOf = [&](AssetBundleType type) { return Load(type) ? Bundles().Source() : None; };
    ShipManifest(R"({"skins": "1"})");
    Ship("skins/Boy.txt", "shipped");
    Serve("AssetBundles", "assetbundlemanifest.json", R"({"skins": "1", "sounds": "a1"})");
    Serve("skins", "Boy.txt", "served");
    Serve("sounds", "Moo.txt", "old");
    // The server offers skins too, but the shipped copy has the version that the manifest names,
    // so nothing is fetched.
    EXPECT_EQ(sourceOf(Skins), Local);
    EXPECT_EQ(sourceOf(Sounds), Server);

    Restart();
    Serve("AssetBundles", "assetbundlemanifest.json", R"({"skins": "1", "sounds": "a2"})");
    Serve("sounds", "Moo.txt", "new");
    EXPECT_EQ(sourceOf(Sounds), Server) << "the cache has another version";

    Restart();
    server.SpoilAll("", Mishap::HangUp);
    // With the server gone, both the manifest and the sounds have to come from the cache, and the
    // text shows that it kept version a2.
    EXPECT_EQ(sourceOf(Sounds), Cache);
    EXPECT_EQ(Text(Sounds, "Moo"), "new");

    Restart();
    // In the menu the cached manifest is not used either, and the shipped one does not name
    // sounds.
    locator.inMenu = true;
    EXPECT_EQ(sourceOf(Sounds), None) << "only the shipped manifest is left";
}

TEST_F(ServedBundles, ADamagedManifestGivesWayToTheShippedOne) {
    DebugVantor::Level = DebugVantor::LogLevel::All;
    ExpectErrors(2);  // as served, and as cached
    ShipManifest(R"({"skins": "1"})");
    Ship("skins/Boy.txt", "boy");
    // The download itself succeeds, but the text breaks off inside a name and cannot be parsed.
    Serve("AssetBundles", "assetbundlemanifest.json", "{\"sk");
    EXPECT_TRUE(Load(Skins));
}

TEST_F(ServedBundles, ASilentServerIsGivenTwoSeconds) {
    ShipManifest(R"({"skins": "1"})");
    Ship("skins/Boy.txt", "boy");
    server.SpoilAll("", Mishap::Stall);
    Bundles().LoadBundle(Skins);
    // 19 steps of 0.1 are 1.9 seconds, just before the limit, so the server is still being waited
    // for. Twenty more reach 3.9 seconds, which leaves time to fall back and load the shipped
    // bundle.
    for (int i = 0; i < 19; i++) Engine::Step(0.1f);
    EXPECT_EQ(Bundles().Source(), AssetBundleSource::Server);
    for (int i = 0; i < 20; i++) Engine::Step(0.1f);
    EXPECT_TRUE(Bundles().IsBundleLoaded(Skins));
}

TEST_F(ServedBundles, ClosingTheApplicationEndsADownload) {
    server.SpoilAll("", Mishap::Stall);
    // Keeps the old manager alive past the restart, so that its end can be looked at.
    const auto old = Bundles().shared_from_this();
    old->BundleLoadingFinished.Add([](const BundleKey&, bool) { ADD_FAILURE() << "nobody is left to tell"; });
    old->LoadBundle(Skins);
    for (int i = 0; i < 5; i++) Engine::Step(0);
    Restart();
    for (int i = 0; i < 5; i++) Engine::Step(0);
    // The pointer of this test is the last one, so no download still holds the old manager.
    EXPECT_EQ(old.use_count(), 1);
    EXPECT_EQ(old->State(), State::Disposed);
    EXPECT_EQ(Bundles().State(), State::NotInited);
}

TEST_F(BundleAssetsTest, AreFoundByShortNames) {
    // Has to come first, since the next line loads the file and from then on it is found without
    // loading.
    EXPECT_EQ(Text(Skins, "Boy", false), "nothing") << "not loaded yet";
    EXPECT_EQ(Text(Skins, "x/BOY"), "boy");
    EXPECT_EQ(Text(Skins, "skins/boy.txt", false), "boy");
    // The name asked for is compared with the short names of the files. SmallBoy ends with Boy,
    // and Boy.txt comes first; giving the folder picks the right file.
    EXPECT_EQ(Text(Skins, "SmallBoy"), "boy") << "the first that the name ends with";
    EXPECT_EQ(Text(Skins, "Skins/SmallBoy"), "small boy") << "a whole path means no other file";
    EXPECT_EQ(Text(Skins, "Girl"), "nothing");
    EXPECT_EQ(Text(AssetBundleVariantType(Skins, "x"), "Boy"), "nothing") << "there are no variants of skins";
    // The picture and the atlas are both called Faces, so the type asked for has to choose.
    EXPECT_TRUE(Bundles().GetAssetFromBundle<Engine::Texture>(Skins, "My/Faces")) << "the kind decides between files";

    const auto skins = Bundles().GetAssetFromBundle<SkinPackMap>(Skins, "SkinPackMap");
    ASSERT_EQ(skins->Datas.size(), 1u);
    EXPECT_EQ(skins->Datas[0].Id, 3);
    // The middle pair of the digits 102030 is green.
    EXPECT_EQ(skins->Datas[0].HairColor.g, 0x20);
}

TEST_F(BundleAssetsTest, AnAtlasBringsItsSprites) {
    // Without loading, the answer is merely that the asset exists, and its sprites stay unknown.
    // The same call with loading makes Frown available under its own name.
    EXPECT_TRUE(Bundles().GetAssetWithSubAssetsFromBundle(Skins, "Faces", false));
    EXPECT_FALSE(Bundles().GetAssetFromBundle<Sprite>(Skins, "Frown"));
    EXPECT_TRUE(Bundles().GetAssetWithSubAssetsFromBundle(Skins, "Faces"));
    EXPECT_EQ(Bundles().GetAssetFromBundle<Sprite>(Skins, "Export/Frown", false)->name, "Frown");
    EXPECT_TRUE(Bundles().GetAssetWithSubAssetsFromBundle(Skins, "SkinPackMap")) << "there, without any";
    EXPECT_FALSE(Bundles().GetAssetWithSubAssetsFromBundle(Skins, "Hats"));
    EXPECT_FALSE(Bundles().GetAssetWithSubAssetsFromBundle(Sounds, "Faces"));
}

TEST_F(BundleAssetsTest, RequestsLeaveTheirAssetsInTheList) {
    // The order of these three matters: not loaded gives nothing, the second request loads, and
    // the third then finds it without loading.
    EXPECT_THAT(Request<FileAsset>(Skins, "Boy", false, false), IsEmpty());
    EXPECT_EQ(Request<FileAsset>(Skins, "Boy", true, false).size(), 1u);
    EXPECT_EQ(Request<FileAsset>(Skins, "Boy", false, false).size(), 1u);
    EXPECT_EQ(Request<Engine::Atlas>(Skins, "Faces", true, false).size(), 1u);
    // Asked for under the name of the atlas, its parts Smile and Frown both arrive.
    EXPECT_EQ(Request<Sprite>(Skins, "Faces", true, true).size(), 2u);
    EXPECT_THAT(Request<FileAsset>(Skins, "Girl", true, false), IsEmpty());
    EXPECT_THAT(Request<FileAsset>(Sounds, "Boy", true, false), IsEmpty());
    EXPECT_THAT(Request<FileAsset>(AssetBundleVariantType(Skins, "x"), "Boy", true, false), IsEmpty());
}

TEST_F(BundleAssetsTest, ARequestOutlivesItsBundle) {
    auto list = std::make_shared<std::vector<Engine::Ref<FileAsset>>>();
    Task task(Bundles().GetAssetFromBundleAsync(Skins, "Boy", list, true, false));
    // One step sets the request going without finishing it, so the bundle is unloaded in the
    // middle. The request must still end, and must not hand out an asset that is gone.
    Engine::Step(0);
    Bundles().UnloadAllAssets(Skins);
    StepUntil([&] { return !task.Running(); });
    EXPECT_THAT(*list, IsEmpty());
}

TEST(AssetBundlesDataTest, TellsItsValues) {
    AssetBundlesData data;
    data.Hash = "a1";
    data.CRC = 7;
    // Compares just the end of the text, since the request id is new for each object.
    EXPECT_THAT(data.ToString(), testing::EndsWith(" BundleUrl=null BundleHash=a1 BundleCRC=7 MaxCacheSize=0"));
    EXPECT_NE(data.RequestId, AssetBundlesData().RequestId);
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
    // Five types and the manifest make six reports, so the loop runs until the sixth. Failed loads
    // count too, so a broken bundle shows up as missing from the set and not as a long wait; 3000
    // rounds are the limit.
    for (int i = 0; i < 3000 && ended <= std::size(Types); i++) {
        Engine::Step(0);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    EXPECT_EQ(loaded, (std::set<std::string>{"root", "biomemusic", "skins", "entities", "sounds", "backgroundmusic"}));
    auto pig = bundles.GetAssetFromBundle<Engine::SceneObject>(AssetBundleType::Entities, "Entities/Pig/SkarnPig");
    ASSERT_TRUE(pig);
    EXPECT_TRUE(pig->GetComponent<Engine::Animator>());
    // Ends the manager while the locals that its handler refers to still exist.
    locator.ApplicationClosed().Fire();
}
