#include "webapi/OnlineTest.h"

#include "shared/util/EnumNames.h"
#include "ui/Panel.h"
#include "ui/shop/NewShopItemViewer.h"

namespace Vantor::Cubora {

// The larger screen is set up just when pictures are wanted; otherwise the engine's default
// options do.
OnlineTest::OnlineTest()
    : PlayTest(GameType::Survival, Pictures::Folder() ? Pictures::Options(1280, 720) : Engine::Options{}) {
    Api.Daily.CanClaim = true;
    // The bow is priced far above the others so that a purchase can fail for want of coins, and
    // tests refer to offers by their place in this list: Offers[4] is the arrows, Offers[5] the
    // stone.
    Api.Offers = {{.Id = 1, .ItemId = ItemId::Stone_Sword, .Count = 1, .Price = 5, .TopSeller = true},
                  {.Id = 2, .ItemId = ItemId::Wooden_Sword, .Count = 1, .Price = 30, .TopSeller = true},
                  {.Id = 3, .ItemId = ItemId::Wooden_Axe, .Count = 1, .Price = 10, .TopSeller = true},
                  {.Id = 4, .ItemId = ItemId::Bow, .Count = 1, .Price = 1500},
                  {.Id = 5, .ItemId = ItemId::Arrow, .Count = 16, .Price = 40},
                  {.Id = 6, .ItemId = ItemId::Stone, .Count = 64, .Price = 20}};
}

void OnlineTest::Start() {
    StartProgram();
    Pass(0.5f);
}

void OnlineTest::Restart() {
    Close();
    StartAgain();
    Pass(0.5f);
}

void OnlineTest::Play() {
    CreateWorld(1, GameType::Survival, WorldType::Flat);
    Locator().GameSettings()->SetRenderDistance(3);
    EnterWorld();
    // The notice can be closed once loading is over and a second has passed; left open, it would
    // be what PopUp reads.
    Until([] { return !UIManager::Instance().LoadingScreenPanel().IsOpen(); });
    Pass(1);
    UIManager::Instance().GetPanel(PanelType::PopUpNotificationPanel)->Close(false);  // the first quest's notice
}

void OnlineTest::PublishNews(int id) {
    using Language = Orbweave::SystemLanguage;
    Api.News = {.Id = id,
                .ImageUri = Api.Url() + "/news.jpg",
                .Subject = {{Language::Russian, "Новости"}, {Language::English, "Issue " + std::to_string(id)}},
                .Content = {{Language::English,
                             "The castle contest begins today. Build the tallest tower that you can, "
                             "share your world, and see it on the front page next week."}},
                .NewsUri = {{Language::English, "https://example.invalid/contest"}}};
    Api.Route("GET", "/news.jpg",
              [](const auto&) { return StandInApi::Reply{SafeFile::ReadText(SOURCE_ASSETS "/UI/Menu/World.jpg")}; });
}

void OnlineTest::Pass(float seconds) {
    constexpr float Frame = 0.25f;
    // Settling before the first step delivers answers that are already due, even for zero seconds.
    // Time goes in whole quarters, rounded up: 0.5 makes two steps, and 0.6 makes three.
    for (Engine::Settle(); seconds > 0; seconds -= Frame) {
        Engine::Step(Frame);
        Engine::Settle();
    }
}

std::string OnlineTest::PopUp() {
    const std::string panel = "PopUpNotificationPanel(Clone)";
    return Screen::Shows(panel) ? Screen::TextOf(panel) : "";
}

static std::vector<NewShopItemViewer*> OffersOnShow() {
    std::vector<NewShopItemViewer*> shown;
    for (Engine::Transform* cell : Engine::Scenes::Find("Offers/Viewport/Content")->GetTransform().Children()) {
        // Inactive cells stay among the children, so they are left out here; otherwise Offered
        // would name offers that the player can't see.
        if (cell->GetObject().ActiveSelf()) shown.push_back(cell->GetObject().GetComponent<NewShopItemViewer>().Get());
    }
    return shown;
}

std::vector<std::string> OnlineTest::Offered() {
    std::vector<std::string> names;
    for (const NewShopItemViewer* viewer : OffersOnShow()) names.push_back(ToString(viewer->Data().ItemId));
    return names;
}

// Fails with a message instead of tapping when the offer isn't in the open tab, so it can be
// chained with other taps in one assertion.
testing::AssertionResult OnlineTest::Choose(ItemId offer) {
    for (const NewShopItemViewer* viewer : OffersOnShow()) {
        if (viewer->Data().ItemId == offer) return Screen::Tap(viewer->GetObject());
    }
    return testing::AssertionFailure() << "not on offer";
}

}  // namespace Vantor::Cubora
