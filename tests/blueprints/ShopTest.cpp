/*
 * Plays the shop, the buying of blueprints and the paid building against a server inside the test,
 * Api, which keeps coins, offers and files. Requests can be stalled, cut off or refused and later
 * mended, so that the player can act while an answer is outstanding. Coins exist twice, in Api and
 * in CoinsController, and the tests check that something paid for is charged once and delivered.
 * Restarts and kills in the middle show what survives through the saved world and the cashier.
 */
#include "PanelsTest.h"
#include "engine/ui/ScrollView.h"
#include "entities/ai/IDropManager.h"
#include "frame/records/GameData.h"
#include "network/sharing/BlueprintsProgressController.h"
#include "network/webapi/records/ContentRecords.h"
#include "player/Cashier.h"
#include "player/CoinsController.h"
#include "shared/util/Encryption.h"
#include "support/StandInContent.h"
#include "ui/LoadingScreenPanel.h"
#include "ui/blueprints/BlueprintTab.h"
#include "world/persistence/SafeFile.h"

namespace Vantor::Cubora {
namespace {

// Given to Api without the "/api" in front; Posted adds that when it counts.
constexpr const char* InstantBuild = "/SharedBlueprints/BuyInstantBuild";

class BlueprintShopping : public PanelsTest {
protected:
    static constexpr int Price = 70;

    void SetUp() override {
        PanelsTest::SetUp();
        // The server and the program start from the same 200, or their balances could not be
        // compared later.
        Locator().CoinsController()->SetCoins(Api.Coins = 200);
        StandAt(At());
        for (const char* name : {"Boathouse", "Windmill"}) Api.Publish(*SaveWall(name), "houses", Price);
    }

    void PlaceOwnWall() {
        SaveWall("Wall");
        TapAll({"BlueprintButton"});
        Ticks(4);
        // With a server the panel does not open on the player's own blueprints, so the tab is
        // chosen first. StartPlacing has no such step.
        TapAll({"LocalTab", "BlueprintBanner(Clone)", "GoButton"});
        Ticks(10);
    }

    int Posted(const std::string& path) const { return Api.Count("POST", "/api" + path); }

    StandInContent Api;
};

TEST_F(BlueprintShopping, CategoriesComeInOrderAndAreListedPageByPage) {
    const auto named = [](const char* name) {
        return std::vector<LocalizedString>{{Orbweave::SystemLanguage::English, name}};
    };
    const BlueprintCategory ships{.Category = "ships", .Localization = named("Ships"), .SortingOrder = 2};
    const BlueprintCategory houses{"houses", named("Houses"), Api.UrlOf("tabs/houses.png"), "../no digest", 1};
    // Ships are answered first although their sorting order is the higher one, so the order on the
    // screen has to come from the sorting and not from the answer.
    Api.Answer("GET", "/SharedBlueprints/Categories", BlueprintCategoriesViewModel{{ships, houses}});
    const auto icon = Engine::EncodePng(Engine::Picture(8, 8, {240, 170, 40}));
    Api.Folders["tabs"]["houses.png"].assign(icon.begin(), icon.end());
    // Fills the shop up to 40 entries by copying the last one under new ids. That is a first page
    // of 35 and a second of 5.
    for (int id = 200; Api.Blueprints.size() < 40; id++)
        Api.Blueprints.emplace_back(Api.Blueprints.back()).UniqeId = std::to_string(id);

    TapAll({"BlueprintButton"});
    Ticks(10);
    EXPECT_EQ(Screen::TextOf("Tabs/Viewport/Content"), "Houses");
    EXPECT_TRUE(Screen::Shows("BlueprintTab(Clone)/Icon"));
    EXPECT_EQ(BannerNames().size(), 35u);
    Draw("Shop");
    for (int round = 0; round < 3; round++) {
        // Zero is the lower end of the list, which asks for more. Three rounds still make two
        // requests in all, since after the second page there is nothing left to fetch.
        Engine::Scenes::Find("Blueprints")->GetComponent<Engine::ScrollView>()->SetVerticalPosition(0);
        Ticks(6);
    }
    EXPECT_EQ(BannerNames().size(), 40u);
    EXPECT_EQ(Api.Count("GET", "/api/SharedBlueprints"), 2);
}

TEST_F(BlueprintShopping, ATabsIconIsAPictureFromTheWeb) {
    const auto icon = Engine::EncodePng(Engine::Picture(8, 8, {240, 170, 40}));
    const std::string digest = Encryption::GetDigestAsString(icon);
    const FilePathInfo kept = PathHelper::CachedIconPath(digest);
    std::filesystem::create_directories(kept.DirPath);
    SafeFile::Write(kept.FilePath, std::vector<uint8_t>(100, 'x'));  // what older versions kept of a failed answer
    Api.Folders["tabs"]["houses.png"].assign(icon.begin(), icon.end());
    Api.Folders["tabs"]["apology.png"] = "Come back later";
    const std::string onTheDevice = std::string(kept.DirPath) + "/own.png";
    SafeFile::Write(onTheDevice, icon);
    // A real picture, a text in place of one, and a picture that lies on the device instead of the
    // web. The first alone may be shown.
    Api.Answer("GET", "/SharedBlueprints/Categories",
               BlueprintCategoriesViewModel{
                   {{.Category = "houses", .IconUri = Api.UrlOf("tabs/houses.png"), .IconDigest = digest},
                    {.Category = "ships", .IconUri = Api.UrlOf("tabs/apology.png")},
                    {.Category = "planes", .IconUri = "file://" + onTheDevice}}});
    TapAll({"BlueprintButton"});
    Ticks(20);
    std::vector<std::string> shown;
    for (const auto& tab : Engine::Scenes::Find("Tabs")->GetComponentsInChildren<BlueprintTab>())
        if (tab->GetTransform().Find("Icon")->GetObject().ActiveSelf()) shown.push_back(tab->Category());
    EXPECT_EQ(shown, std::vector<std::string>{"houses"});
    // The useless file kept under this digest has been replaced by the picture, not taken for it.
    EXPECT_EQ(SafeFile::Read(kept.FilePath), icon);
    ExpectErrors(2);
}

TEST_F(BlueprintShopping, APageThatIsLateDoesNotLandAmongThePlayersOwn) {
    Api.Spoil(2, Mishap::Stall);
    TapAll({"BlueprintButton"});
    Ticks(4);
    ASSERT_TRUE(UIManager::Instance().IsOpen(PanelType::SpinnerPanel));
    // The tab is changed while the page is still outstanding. Its answer comes after Mend, when
    // the list belongs to the player's own, and must neither fill it nor leave the spinner.
    TapAll({"LocalTab"});
    Api.Mend();
    Ticks(10);
    EXPECT_TRUE(BannerNames().empty());
    EXPECT_FALSE(UIManager::Instance().IsOpen(PanelType::SpinnerPanel));
}

TEST_F(BlueprintShopping, OneIsUnlockedDownloadedAndBuiltAtOnceAndEarnsTheNext) {
    TapAll({"BlueprintButton"});
    Ticks(10);
    ASSERT_TRUE(Screen::Tap(Engine::Scenes::Find("Blueprints/Viewport/Content")->GetTransform().Child(1)->GetObject()));
    Until([] { return Engine::Scenes::Find("PreviewCamera")->GetComponent<Engine::Camera>()->Enabled(); });
    // A locked blueprint shows its price where an unlocked one offers to build.
    EXPECT_EQ(Screen::TextOf("GoButton"), std::to_string(Price));
    Ticks(45);
    Draw("Locked");
    TapAll({"GoButton"});
    Until([] {
        return Active() == PanelType::PlaceBlueprintPanel && !UIManager::Instance().LoadingScreenPanel().IsOpen();
    });
    EXPECT_EQ(Posted("/Ratesharedblueprint/101/Download"), 1);

    const Vector3i corner = Marker().Origin();
    TapAll({"InstantPlaceButton"});
    Until([] { return Active() == PanelType::BlueprintBuiltPanel; });
    // Escape does not skip the panel; it gives way to the reward by itself.
    Screen::Escape();
    EXPECT_EQ(Active(), PanelType::BlueprintBuiltPanel);
    Until([] { return Active() == PanelType::BlueprintPreviewUnlockedPanel; });
    EXPECT_EQ(World().GetBlockData(corner).ItemId(), ItemId::Wooden_Planks);
    // Two payments: 70 for the blueprint and the price of building it at once. The program's
    // balance has to agree with the server's.
    EXPECT_EQ(Api.Coins, 200 - Price - Blueprint::InstantPlacePrice);
    EXPECT_EQ(Locator().CoinsController()->Coins(), Api.Coins);

    Draw("Reward");
    Screen::Wait(2.85f);
    Draw("Unlocking");
    // The new blueprint is still marked as such late in the animation, and the mark goes within
    // the next second.
    EXPECT_TRUE(Locator().BlueprintsProgressController()->NewUnlockedBlueprint);
    Screen::Wait(1);
    EXPECT_FALSE(Locator().BlueprintsProgressController()->NewUnlockedBlueprint);
    EXPECT_EQ(Screen::TextOf("GoButton"), Localized(UIElement::BlueprintsItemBuild));
    Screen::Escape();
    EXPECT_EQ(Active(), PanelType::PlayerHUDPanel);
}

TEST_F(BlueprintShopping, ASlowServerIsPaidOnceForTheSpotThatWasChosen) {
    PlaceOwnWall();
    // Remembered before the tap, as the walk below tries to draw the marker away while the payment
    // hangs.
    const Vector3i corner = Marker().Origin();
    Api.SpoilAll(InstantBuild, Mishap::Stall);
    // While the first request is unanswered, a second tap, placing by hand and Escape all have to
    // be without effect.
    TapAll({"InstantPlaceButton", "InstantPlaceButton", "ManualPlaceButton"});
    Screen::Escape();
    ASSERT_EQ(Active(), PanelType::PlaceBlueprintPanel);
    HoldKeys({'w'}, 100);
    Api.Mend();
    Until([] { return Active() == PanelType::BlueprintBuiltPanel; });
    EXPECT_EQ(Posted(InstantBuild), 1);

    // Not even the end of the program costs what was paid for, were it before the flight's first frame.
    Close();
    StartAgain();
    OpenWorld(Locator().DataCache()->GetGameDatas().at(0)->WorldData.WorldId);
    EnterWorld();
    // Void is what a cell gives until its part of the world is there, so the check has to wait for
    // something else.
    Until([&] { return World().GetBlockData(corner).ItemId() != ItemId::Void; });
    EXPECT_EQ(World().GetBlockData(corner).ItemId(), ItemId::Wooden_Planks);
    // The building has come through the restart, so nothing is owed for the payment any more.
    EXPECT_FALSE(Locator().CoinsController()->Cashier().MayBeOwed("InstantBuild"));
}

TEST_F(BlueprintShopping, AnInstantBuildThatAKillTookIsFreeTheNextTimeAndNoLonger) {
    const auto buildAtOnce = [&] {
        PlaceOwnWall();
        TapAll({"InstantPlaceButton"});
        Until([] { return Active() == PanelType::BlueprintBuiltPanel; });
    };
    // The world is saved before the building and not after it, so the kill loses the wall but not
    // the payment.
    World().SaveNow(nullptr);
    buildAtOnce();
    PlayAgainAfterAKill();

    const int coins = Api.Coins;
    buildAtOnce();
    // The second build is covered by the first payment, and the server's coins stay as they were.
    EXPECT_EQ(Api.Coins, coins);
    Until([] { return Active() != PanelType::BlueprintBuiltPanel; });
    Ticks(20);
    // With the wall saved in the world, the claim ends; a later build would have to be paid for.
    World().SaveNow(nullptr);
    Ticks(5);
    EXPECT_FALSE(Locator().CoinsController()->Cashier().MayBeOwed("InstantBuild"));
}

TEST_F(BlueprintShopping, WhatAKillTookFromItsBuyerIsThereWhenHeComesBack) {
    const ShopItem arrows{.Id = 5, .ItemId = ItemId::Arrow, .Count = 16, .Price = 10};
    Api.Offers = {arrows};
    const int coins = Api.Coins;
    const auto buy = [&] { Locator().CoinsController()->BuyProduct(arrows, nullptr, nullptr); };
    buy();
    Until([&] { return Owned(ItemId::Arrow) == arrows.Count; });
    PlayAgainAfterAKill();
    EXPECT_EQ(Owned(ItemId::Arrow), arrows.Count);

    // Neither the purchase is answered, nor the question whether it was made.
    Api.Spoil(2, Mishap::CutOff);
    // The server takes the coins but its answer is lost, and the question that follows hangs. At
    // the kill, the program cannot know that it has bought anything.
    Api.Spoil(3, Mishap::Stall);
    buy();
    Until([&] { return Api.Coins == coins - 2 * arrows.Price; });
    ExpectErrors(1);
    PlayAgainAfterAKill();
    // Both purchases are there after the restart: 2 × 16 = 32 arrows for 2 × 10 coins.
    Until([&] { return Owned(ItemId::Arrow) == 2 * arrows.Count; });
    World().SaveNow(nullptr);
    // Killed once more after a save, with some frames to spare, to show that the arrows are not
    // handed out a third time.
    PlayAgainAfterAKill();
    Ticks(20);
    EXPECT_EQ(Owned(ItemId::Arrow), 2 * arrows.Count);
    EXPECT_EQ(Api.Coins, coins - 2 * arrows.Price);
}

TEST_F(BlueprintShopping, CoinsFromAWorldAreCreditedOnceThoughAKillFollows) {
    const int coins = Api.Coins;
    const auto found = ItemSet::GetItemClone(ItemId::Coin, 0, 5);
    Locator().DropManager()->Drop(Player().TrPosition(), found, DropType::InstantPlace);
    // Saved right after the drop and not by the test again, so the world that returns after the
    // kill may still hold the five coins. They must not be credited twice.
    World().SaveNow(nullptr);
    Until([&] { return Api.Coins == coins + 5; });
    PlayAgainAfterAKill();
    Ticks(60);
    EXPECT_EQ(Api.Coins, coins + 5);
    EXPECT_EQ(Locator().CoinsController()->Coins(), coins + 5);
}

TEST_F(BlueprintShopping, ABuildThatWasPaidForAfterThePlayerLeftIsFreeTheNextTime) {
    // Exactly enough for one build. A second charge could not be paid, so the later build succeeds
    // only if it is free.
    Locator().CoinsController()->SetCoins(Api.Coins = Blueprint::InstantPlacePrice);
    PlaceOwnWall();
    Api.SpoilAll(InstantBuild, Mishap::Stall);
    TapAll({"InstantPlaceButton"});
    // The request has to be on its way before the player leaves, or there would be nothing for the
    // server to charge.
    Until([&] { return Posted(InstantBuild) == 1; });
    UIManager::Instance().ReturnToMainPanel();
    Api.Mend();
    Until([] { return Locator().CoinsController()->Coins() == 0; });

    PlaceOwnWall();
    TapAll({"InstantPlaceButton"});
    Until([] { return Active() == PanelType::BlueprintBuiltPanel; });
    // Still the one request from before: the second build was settled without asking the server
    // for coins.
    EXPECT_EQ(Posted(InstantBuild), 1);
}

TEST_F(BlueprintShopping, NothingIsPaidOrBuiltWhereItCannotBe) {
    PlaceOwnWall();
    // Where the player may not write, he is told so before any request is made.
    Player().IsCanWrite = false;
    TapAll({"InstantPlaceButton"});
    EXPECT_TRUE(Says(UIElement::CannotBuildHere));
    EXPECT_EQ(Posted(InstantBuild), 0);

    Player().IsCanWrite = true;
    // A refusal by the server has a message of its own and is not taken for a lost connection.
    Api.Endpoint("POST", InstantBuild, [](const auto&) { return StandInApi::Refusal(ErrorCode::NotFound); });
    TapAll({"InstantPlaceButton"});
    Ticks(6);
    EXPECT_TRUE(Says(UIElement::BuyProductNoDataFound)) << "the connection is fine";
    Ticks(100);
    Api.Endpoint("POST", InstantBuild, [&](const auto&) { return Api.Charge(Blueprint::InstantPlacePrice); });
    // One coin short. The refusal must also take the spinner away, so that placing by hand still
    // works afterwards.
    Api.Coins = Blueprint::InstantPlacePrice - 1;
    TapAll({"InstantPlaceButton"});
    Ticks(6);
    EXPECT_TRUE(Says(UIElement::BuyProductNotEnoughCoins));
    EXPECT_FALSE(UIManager::Instance().IsOpen(PanelType::SpinnerPanel));
    TapAll({"ManualPlaceButton"});
    EXPECT_EQ(Active(), PanelType::PlayerHUDPanel);
}

TEST_F(BlueprintShopping, WhoseBuildingWouldBeReplacedIsAskedBeforeHePays) {
    PlaceOwnWall();
    const Vector3i corner = Marker().Origin();
    Put(corner, BlockData(ItemId::Bookshelf));
    Ticks(6);
    // The question comes before the payment: cancelling leaves the server without a request, and
    // OK sends the one.
    TapAll({"InstantPlaceButton", "CancelButton"});
    Ticks(6);
    EXPECT_EQ(Posted(InstantBuild), 0);
    TapAll({"InstantPlaceButton", "OkButton"});
    Until([] { return Active() == PanelType::BlueprintBuiltPanel; });
    EXPECT_EQ(Posted(InstantBuild), 1);
    Until([&] { return World().GetBlockData(corner).ItemId() == ItemId::Wooden_Planks; });
}

TEST_F(BlueprintShopping, APlanIsFinishedForCoinsOnceThePlayerIsOutOfIt) {
    PlaceOwnWall();
    const Vector3i corner = Marker().Origin();
    TapAll({"ManualPlaceButton"});
    // The player stands in a cell of the plan and would be walled in, so finishing is refused and
    // costs nothing.
    StandAt(corner);
    TapAll({"FinishAllButton"});
    EXPECT_TRUE(Says(UIElement::CanNotMurePlayer));
    EXPECT_EQ(Posted(InstantBuild), 0);

    StandAt(At());
    LookAt(corner, Vector3i::Back);
    TapAll({"FinishAllButton"});
    Until([] { return Active() == PanelType::BlueprintBuiltPanel; });
    Until([] { return Locator().GameData()->Blueprints.empty(); });
    // The upper far corner of the 4 × 2 wall, a cell well away from the one that was looked at.
    EXPECT_EQ(World().GetBlockData(corner + Vector3i(3, 1, 0)).ItemId(), ItemId::Wooden_Planks);
    EXPECT_EQ(Api.Coins, 200 - Blueprint::InstantPlacePrice);
    EXPECT_FALSE(Screen::Shows("Progressbar"));
}

TEST_F(BlueprintShopping, WhoLeavesWhileAPlanIsFinishedForCoinsIsNotAskedToPayAgain) {
    PlaceOwnWall();
    const Vector3i corner = Marker().Origin();
    TapAll({"ManualPlaceButton"});
    Ticks(4);
    TapAll({"FinishAllButton"});
    Until([] { return Active() == PanelType::BlueprintBuiltPanel; });
    Ticks(4);
    // The program ends a few frames after the payment. On return the wall must be whole and the
    // plan gone, or the player would be offered the finishing again.
    PlayAgain();
    EXPECT_EQ(World().GetBlockData(corner + Vector3i(3, 1, 0)).ItemId(), ItemId::Wooden_Planks);
    EXPECT_TRUE(Locator().GameData()->Blueprints.empty());
}

TEST_F(BlueprintShopping, APlanThatWasPaidForIsFinishedThoughAnotherTookTheShow) {
    PlaceAt(Blueprint({BlockData(ItemId::Stone)}, {}, {1, 1, 1}), {At(-3, 0, 3)}, false);
    // The second plan becomes the current one, so the tap on the button below pays for this one.
    PlaceAt(Blueprint({BlockData(ItemId::Stone)}, {}, {1, 1, 1}), {At(3, 0, 3)}, false);
    Api.SpoilAll(InstantBuild, Mishap::Stall);
    TapAll({"FinishAllButton"});
    // The first plan, a single block, is finished by hand while the payment hangs, and its panel
    // takes the screen. The answer still has to reach the plan that was paid for.
    TapOn(At(-3, 0, 3), Vector3i::Up);
    Ticks(4);
    ASSERT_EQ(Active(), PanelType::BlueprintBuiltPanel);
    Api.Mend();
    Until([] { return Locator().GameData()->Blueprints.empty(); });
    EXPECT_EQ(World().GetBlockData(At(3, 0, 3)).ItemId(), ItemId::Stone);
}

TEST_F(BlueprintShopping, OneThatTheServerKnowsAsBoughtIsFreeAndItsDownloadCanBeTriedAgain) {
    // Takes the files away from the server, so that the purchase goes through but the download
    // fails.
    auto files = std::exchange(Api.Folders, {});
    TapAll({"BlueprintButton"});
    Ticks(10);
    // Changed after the list was fetched: the program still takes the blueprint for unpaid and
    // asks to buy it, and the server answers without a charge.
    for (SharedBlueprintInfo& entry : Api.Blueprints) entry.IsPurchased = true;
    ASSERT_TRUE(Screen::Tap(Engine::Scenes::Find("Blueprints/Viewport/Content")->GetTransform().Child(1)->GetObject()));
    TapAll({"GoButton"});
    Until([] { return Says(UIElement::NotConnectedMessage) && !UIManager::Instance().LoadingScreenPanel().IsOpen(); });
    EXPECT_EQ(Active(), PanelType::BlueprintPreviewPanel);

    Api.Folders = std::move(files);
    TapAll({"GoButton"});
    Until([] { return Active() == PanelType::PlaceBlueprintPanel; });
    // The second tap repeats the download alone. There was one request to buy, and all 200 coins
    // are left.
    EXPECT_EQ(Posted("/SharedBlueprints/Buy"), 1);
    EXPECT_EQ(Api.Coins, 200);
}

}  // namespace
}  // namespace Vantor::Cubora
