#include <filesystem>

#include "blueprints/PanelsTest.h"
#include "common/PathHelper.h"
#include "engine/ui/ScrollView.h"
#include "frame/records/GameData.h"
#include "network/sharing/BlueprintsProgressController.h"
#include "network/sharing/PregeneratedBlueprintsController.h"
#include "network/webapi/records/ContentRecords.h"
#include "player/CoinsController.h"
#include "support/StandInApi.h"
#include "ui/LoadingScreenPanel.h"
#include "ui/blueprints/BlueprintShop.h"
#include "world/persistence/SafeFile.h"

namespace Vantor::Cubora {
namespace {

constexpr const char *InstantBuild = "/SharedBlueprints/BuyInstantBuild", *Unlocking = "/SharedBlueprints/Buy";

class BlueprintShopping : public PanelsTest {
protected:
    static constexpr int Price = 70;

    BlueprintShopping() {
        const auto named = [](const char* name) { return std::vector<LocalizedString>{{SystemLanguage::English, name}}; };
        Api.Answer("GET", "/SharedBlueprints/Categories",
                   BlueprintCategoriesViewModel{{{.Category = "ships", .Localization = named("Ships"), .SortingOrder = 2},
                                                 {"houses", named("Houses"), Api.Url() + "/tab.png", "../tab", 1}}});
        Api.Route("GET", "/tab.png", [](const auto&) {
            const auto file = Engine::EncodePng(Engine::Picture(8, 8, {240, 170, 40}));
            return StandInApi::Reply{{file.begin(), file.end()}};
        });
        Api.Endpoint("GET", "/SharedBlueprints", [this](const StandInApi::Request& request) {
            SharedBlueprintsViewModel page;
            const int last = std::min(std::stoi(request.Query.at("pageEndIndex")), Offered);
            for (int id = std::stoi(request.Query.at("pageStartIndex")); id <= last; id++) page.Infos.push_back(Entry(id));
            return StandInApi::Json(page);
        });
        Api.Route("GET", "/packs/*", [this](const StandInApi::Request& request) { return StandInApi::Reply{Pack[request.Rest]}; });
        Api.Endpoint("POST", InstantBuild, [this](const auto&) { return Api.Charge(Blueprint::InstantPlacePrice); });
        Api.Endpoint("POST", Unlocking, [this](const auto&) { return Api.Charge(Price); });
        Api.Endpoint("POST", "/Ratesharedblueprint/*/Download", [](const auto&) { return StandInApi::Reply{}; });
        Api.Answer("POST", "/SharedBlueprints/houses/Unlock", UnlockBlueprintViewModel{Entry(2)});
    }

    void SetUp() override {
        PanelsTest::SetUp();
        Locator().CoinsController()->SetCoins(Api.Coins = 200);
        StandAt(At());

        // Every entry is the same wall.
        const Blueprint wall = [] {
            Blueprint made(std::vector(8, BlockData(ItemId::Wooden_Plank)), {}, {4, 2, 1});
            made.SharedInfo.UniqeId = "1";
            return made;
        }();
        wall.Serialize(true);
        auto& packs = BlueprintShop::Catalogue().PackController();
        packs.Pack(wall, false, true);
        for (const auto& file : std::filesystem::directory_iterator(packs.GetPakDirectoryPath(wall, true))) {
            const auto bytes = SafeFile::Read(file.path());
            Pack[file.path().filename()] = {bytes.begin(), bytes.end()};
            Pack[""] += fmt::format("<a href=\"{}\">\n", file.path().filename().string());
        }
        wall.Delete(true);
    }

    SharedBlueprintInfo Entry(int id) const {
        return {{.UniqeId = std::to_string(id), .Name = fmt::format("House {}", id), .Url = Api.Url() + "/packs/",
                 .Size = 100, .Downloads = 1500 * id},
                "houses", fmt::format("{:03}", id), 8, 0, Price};
    }

    void PlaceOwnWall() {
        SaveWall("Wall");
        TapAll({"BlueprintButton"});
        Ticks(4);
        TapAll({"LocalTab", "BlueprintBanner(Clone)", "GoButton"});
        Ticks(10);
    }

    int Posted(const std::string& path) const { return Api.Count("POST", "/api" + path); }

    StandInApi Api;
    int Offered = 2;
    std::map<std::string, std::string> Pack;
};

TEST_F(BlueprintShopping, CategoriesComeInOrderAndAreListedPageByPage) {
    Offered = 40;
    TapAll({"BlueprintButton"});
    Ticks(10);
    EXPECT_EQ(Screen::TextOf("Tabs/Viewport/Content"), "Houses");
    EXPECT_TRUE(Screen::Shows("BlueprintTab(Clone)/Icon"));
    EXPECT_EQ(BannerNames().size(), 35u);
    Draw("Shop");
    for (int round = 0; round < 3; round++) {
        Engine::Scenes::Find("Blueprints")->GetComponent<Engine::ScrollView>()->SetVerticalPosition(0);
        Ticks(6);
    }
    EXPECT_EQ(BannerNames().size(), 40u);
    EXPECT_EQ(Api.Count("GET", "/api/SharedBlueprints"), 2);
}

TEST_F(BlueprintShopping, APageThatIsLateDoesNotLandAmongThePlayersOwn) {
    Api.SpoilAll("/SharedBlueprints", Mishap::Stall);
    TapAll({"BlueprintButton", "LocalTab"});
    Api.Mend();
    Api.SpoilAll("pageStartIndex", Mishap::Stall);
    Ticks(4);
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
    EXPECT_EQ(Screen::TextOf("GoButton"), std::to_string(Price));
    Ticks(Pictures::Folder() ? 170 : 0);
    Draw("Locked");
    TapAll({"GoButton"});
    Until([] { return Active() == PanelType::PlaceBlueprintPanel && !UIManager::Instance().LoadingScreenPanel().IsOpen(); });
    EXPECT_EQ(Posted("/Ratesharedblueprint/1/Download"), 1);

    const Vector3i corner = Marker().Origin();
    TapAll({"InstantPlaceButton"});
    Until([] { return Active() == PanelType::BlueprintBuiltPanel; });
    Screen::Escape();
    EXPECT_EQ(Active(), PanelType::BlueprintBuiltPanel);
    Until([] { return Active() == PanelType::BlueprintPreviewUnlockedPanel; });
    EXPECT_EQ(World().GetBlockData(corner).ItemId(), ItemId::Wooden_Plank);
    EXPECT_EQ(Api.Coins, 200 - Price - Blueprint::InstantPlacePrice);
    EXPECT_EQ(Locator().CoinsController()->Coins(), Api.Coins);

    Draw("Reward");
    Screen::Wait(2.85f);
    Draw("Unlocking");
    EXPECT_TRUE(Locator().BlueprintsProgressController()->NewUnlockedBlueprint);
    Screen::Wait(1);
    EXPECT_FALSE(Locator().BlueprintsProgressController()->NewUnlockedBlueprint);
    EXPECT_EQ(Screen::TextOf("GoButton"), Localized(UIElement::BlueprintsItemBuild));
    Screen::Escape();
    EXPECT_EQ(Active(), PanelType::PlayerHUDPanel);
}

TEST_F(BlueprintShopping, ASlowServerIsPaidOnceForTheSpotThatWasChosen) {
    PlaceOwnWall();
    const Vector3i corner = Marker().Origin();
    Api.SpoilAll(InstantBuild, Mishap::Stall);
    TapAll({"InstantPlaceButton", "InstantPlaceButton", "ManualPlaceButton"});
    HoldKeys({'w'}, 100);
    Api.Mend();
    Until([] { return Active() == PanelType::BlueprintBuiltPanel; });
    EXPECT_EQ(Posted(InstantBuild), 1);

    // Not even the end of the program costs what was paid for.
    Ticks(10);
    Close();
    StartAgain();
    OpenWorld(Locator().DataCache()->GetGameDatas().at(0)->WorldData.WorldId);
    EnterWorld();
    Until([&] { return World().GetBlockData(corner).ItemId() != ItemId::Void; });
    EXPECT_EQ(World().GetBlockData(corner).ItemId(), ItemId::Wooden_Plank);
}

TEST_F(BlueprintShopping, NothingIsPaidOrBuiltWhereItCannotBe) {
    PlaceOwnWall();
    Player().IsCanWrite = false;
    TapAll({"InstantPlaceButton"});
    EXPECT_TRUE(Says(UIElement::CannotBuildHere));
    EXPECT_EQ(Posted(InstantBuild), 0);

    Player().IsCanWrite = true;
    Api.Coins = Blueprint::InstantPlacePrice - 1;
    TapAll({"InstantPlaceButton"});
    Ticks(6);
    EXPECT_TRUE(Says(UIElement::BuyProductNotEnoughCoins));
    EXPECT_FALSE(UIManager::Instance().IsOpen(PanelType::SpinnerPanel));
    TapAll({"ManualPlaceButton"});
    EXPECT_EQ(Active(), PanelType::PlayerHUDPanel);
}

TEST_F(BlueprintShopping, APlanIsFinishedForCoinsOnceThePlayerIsOutOfIt) {
    PlaceOwnWall();
    const Vector3i corner = Marker().Origin();
    TapAll({"ManualPlaceButton"});
    StandAt(corner);
    TapAll({"FinishAllButton"});
    EXPECT_TRUE(Says(UIElement::CanNotMurePlayer));
    EXPECT_EQ(Posted(InstantBuild), 0);

    StandAt(At());
    LookAt(corner, Vector3i::Back);
    TapAll({"FinishAllButton"});
    Until([] { return Active() == PanelType::BlueprintBuiltPanel; });
    Until([] { return Locator().GameData()->Blueprints.empty(); });
    EXPECT_EQ(World().GetBlockData(corner + Vector3i(3, 1, 0)).ItemId(), ItemId::Wooden_Plank);
    EXPECT_EQ(Api.Coins, 200 - Blueprint::InstantPlacePrice);
    EXPECT_FALSE(Screen::Shows("Progressbar"));
}

}  // namespace
}  // namespace Vantor::Cubora
