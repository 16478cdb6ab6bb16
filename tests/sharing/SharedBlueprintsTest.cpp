#include "blueprints/Blueprint.h"
#include "blueprints/camera/IBlueprintCameraController.h"
#include "blueprints/camera/IBlueprintMarker.h"
#include "player/CoinsController.h"
#include "shared/types/Guid.h"
#include "sharing/SharingTest.h"

namespace Vantor::Cubora {

class SharedBlueprints : public SharingTest {
protected:
    using Result = Catalogue::DownloadResult;
    static constexpr int Price = 30;

    SharedBlueprintInfo& PublishWall(int price = Price) {
        Blueprint wall(std::vector(8, BlockData(ItemId::Wooden_Planks)), {}, {4, 2, 1});
        wall.SetName("Mäuerchen");
        wall.LocalId = Guid::NewGuid().ToString();
        wall.Serialize(false);
        Files::Put(Data() / "_Blueprints" / wall.LocalId / "screenshots/icon.jpg", Files::Picture(6));
        return Api.Publish(wall, "Walls", price);
    }
    Result Download(const SharedBlueprintInfo& info, bool caching) {
        // None means that the download is still running. The callback refers to this local, so the
        // function waits for the end before it returns.
        Result result = Result::None;
        auto onComplete = [&](Result ended, std::shared_ptr<Blueprint> blueprint) {
            result = ended, downloaded = blueprint;
        };
        Blueprints().Download(Locator(), PregeneratedBlueprintsController::Convert(info, "Walls"), info, onComplete,
                              caching, DownloadPriority::None);
        EXPECT_TRUE(Await([&] { return result != Result::None; }));
        return result;
    }

    std::shared_ptr<Blueprint> downloaded;
};

TEST_F(SharedBlueprints, TheCacheIsFilledOnceForEachVersion) {
    SharedBlueprintInfo& info = PublishWall();
    info.ServerVersion = 3;
    EXPECT_EQ(Download(info, true), Result::Succeeded);
    EXPECT_FALSE(IsLoading());
    // The cache already has version 3, so this ends as Failed without a second request for the
    // listing.
    EXPECT_EQ(Download(info, true), Result::Failed);
    EXPECT_EQ(Api.Count("GET", "/content/101"), 1);

    info.ServerVersion = 4;
    Api.SpoilAll("data1.pak", Mishap::Error);
    EXPECT_EQ(Download(info, true), Result::Failed);
    // The failed update has left the older copy in place and readable, with the 8 blocks of a 4 x
    // 2 x 1 wall.
    EXPECT_EQ(Engine::Need(DataCache::GetCachedBlueprintById("101").get()).GetSolidBlocksCount(), 8);
    Api.Mend();
    EXPECT_EQ(Download(info, true), Result::Succeeded);
    EXPECT_EQ(Files::Get(Data() / "_BlueprintsCache/101/dataver"), "\4");
    EXPECT_THAT(Engine::Folders::List(Data() / "_BlueprintsCache"), ElementsAre("101"));
}

TEST_F(SharedBlueprints, AnEarlierCopyGivesWayOnlyToASoundOne) {
    SharedBlueprintInfo& info = PublishWall();
    ASSERT_EQ(Download(info, false), Result::Succeeded);
    EXPECT_TRUE(downloaded->SharedInfo.IsDownloaded);
    EXPECT_EQ(downloaded->Name(), "Mäuerchen");
    ASSERT_EQ(Download(info, false), Result::Succeeded);
    const auto before = Files::In(Data() / "_Blueprints/101");

    // The id is also the name of the blueprint's folder, so one that points elsewhere must fail
    // and leave the list of folders as it was.
    for (const char* id : {"..", "../$1", "$"}) {
        SharedBlueprintInfo hostile = info;
        hostile.UniqeId = id;
        EXPECT_EQ(Download(hostile, false), Result::Failed);
    }
    for (const char* name : {"101.bp2", "other"}) {
        // MapEntry computes the right digest for the junk, so the pack itself is sound and the
        // failure has to come from the blueprint in it.
        Api.Folders["101"] = {{"data1.map", "\1" + Files::MapEntry(name, "junk")}, {"data1.pak", "junk"}};
        EXPECT_EQ(Download(info, false), Result::Failed);
    }
    // Each failure has handed over a null blueprint, replacing the one from the earlier success.
    EXPECT_FALSE(downloaded || IsLoading());
    EXPECT_THAT(Engine::Folders::List(Data() / "_Blueprints"), ElementsAre("101", "101 (2)"));
    EXPECT_EQ(Files::In(Data() / "_Blueprints/101"), before);
    ForgiveLoggedFailures();
}

TEST_F(SharedBlueprints, ThePlayerStopsHisDownloadButNotThatOfTheCache) {
    const SharedBlueprintInfo& info = PublishWall();
    Api.SpoilAll("data1.pak", Mishap::Stall);
    std::map<bool, Result> ended;
    for (const bool caching : {false, true}) {
        // The flag is captured by value, since the loop's variable is gone when the answer comes.
        Blueprints().Download(
            Locator(), PregeneratedBlueprintsController::Convert(info, ""), info,
            [&, caching](Result result, auto) { ended[caching] = result; }, caching, DownloadPriority::None);
    }
    // Both downloads must hang at their volume; otherwise the stop could come before one of them
    // has got that far.
    ASSERT_TRUE(Await([&] { return Api.Count("GET", "*/data1.pak") == 2; }));
    EXPECT_TRUE(Blueprints().StopDownloading());
    ASSERT_TRUE(Await([&] { return ended.contains(false); }));
    // The download for the cache is still under way, but it doesn't count as something to stop.
    EXPECT_FALSE(Blueprints().StopDownloading() || Blueprints().StopUnpacking());
    Api.Mend();
    ASSERT_TRUE(Await([&] { return ended.contains(true); }));
    EXPECT_EQ(ended, (std::map<bool, Result>{{false, Result::Aborted}, {true, Result::Succeeded}}));
}

// --- Through the panels

class SharedBlueprintsMishaps : public SharedBlueprints, public testing::WithParamInterface<Mishap> {
protected:
    static bool IsTold() { return Says(UIElement::NotConnectedMessage) || Says(UIElement::NoInternetConnection); }
    // Does it with a server that spoils one request, so that the player is told; then the server is sound again.
    void FailAt(const std::string& pathPart, const char* button) {
        SCOPED_TRACE(pathPart);
        // A message left from the step before would otherwise pass for the new one.
        ASSERT_TRUE(Await([] { return !IsTold(); }));
        Api.SpoilAll(pathPart, GetParam());
        ASSERT_TRUE(Go({button}));
        ASSERT_TRUE(Await([] { return IsTold(); }));
        EXPECT_FALSE(IsLoading() || UIManager::Instance().IsOpen(PanelType::SpinnerPanel));
        Api.Mend();
    }
    void OpenPreview() {
        ASSERT_TRUE(Go({"BlueprintButton"}));
        ASSERT_TRUE(Await([] { return Screen::Shows("BlueprintBanner(Clone)"); }));
        ASSERT_TRUE(Go({"BlueprintBanner(Clone)"}));
    }
};
INSTANTIATE_TEST_SUITE_P(, SharedBlueprintsMishaps, testing::ValuesIn(EveryMishap),
                         [](const auto& test) { return MishapName(test.param); });

TEST_P(SharedBlueprintsMishaps, ABlueprintIsPaidOnceAndBuiltInTheEnd) {
    PublishWall();
    CreateWorld(1, GameType::Creative, WorldType::Flat);
    EnterWorld();
    Until([] { return MissingChunks() == 0 && World().IsWorldBuilded() && !IsLoading(); });
    Locator().CoinsController()->SetCoins(Api.Coins = 200);

    // A failed ASSERT only leaves the helper, so the macro is needed to end the test as well.
    ASSERT_NO_FATAL_FAILURE(FailAt("/api/SharedBlueprints", "BlueprintButton"));
    Screen::Escape();
    Api.SpoilAll("/content/", GetParam());  // its picture, and its model for the preview
    ASSERT_NO_FATAL_FAILURE(OpenPreview());
    Screen::Wait(1);
    // The purchase, the listing and the map fail in turn, and each time GoButton is tapped anew.
    // The price must still be taken once: 200 - 30 leaves 170 after the fourth tap.
    for (const char* request : {"/Buy", "/content/101", "data1.map"})
        ASSERT_NO_FATAL_FAILURE(FailAt(request, "GoButton"));
    EXPECT_THAT(Engine::Folders::List(Data() / "_Blueprints"), IsEmpty());

    ASSERT_TRUE(Go({"GoButton"}));
    ASSERT_TRUE(Await([] { return Active() == PanelType::PlaceBlueprintPanel && !IsLoading(); }));
    EXPECT_EQ(Api.Coins, 200 - Price);

    // Read while the blueprint is still being placed; the block at this spot later shows that the
    // wall stands.
    const Vector3i corner = Locator().BlueprintCamera()->Marker()->Origin();
    ASSERT_NO_FATAL_FAILURE(FailAt("/api/Coins", "InstantPlaceButton"));
    // Relies on the order of the enum: from CutOff on, the server has done its part before the
    // answer is lost.
    if (GetParam() >= Mishap::CutOff) {
        Api.SpoilAll("BuyInstantBuild", GetParam());  // it is paid all the same, and so it is built
    } else {
        ASSERT_NO_FATAL_FAILURE(FailAt("BuyInstantBuild", "InstantPlaceButton"));
    }
    Api.SpoilAll("/Unlock", GetParam());
    ASSERT_TRUE(Go({"InstantPlaceButton"}));
    ASSERT_TRUE(Await([&] { return World().GetBlockData(corner).ItemId() == ItemId::Wooden_Planks; }));
    ASSERT_TRUE(Await([&] { return Active() == PanelType::PlayerHUDPanel && Api.Count("POST", "*/Unlock"); }));
    // The stalled request has to run out before the coins of both sides are compared.
    if (GetParam() == Mishap::Stall) Screen::Wait(StandInServer::StallSeconds + 1);
    EXPECT_EQ(Api.Coins, 200 - Price - Blueprint::InstantPlacePrice);
    EXPECT_EQ(Locator().CoinsController()->Coins(), Api.Coins);
    ForgiveLoggedFailures();
}

}  // namespace Vantor::Cubora
