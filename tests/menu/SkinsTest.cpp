#include "engine/graphics/Renderer.h"
#include "frame/settings/PrefsManager.h"
#include "frame/texts/ILocalizationController.h"
#include "frame/texts/Localized.h"
#include "menu/MenuTest.h"
#include "network/webapi/UserData.h"
#include "player/CoinsController.h"
#include "player/avatar/PlayerGo.h"
#include "player/avatar/PlayerMob.h"
#include "player/avatar/SkinsManager.h"
#include "support/Pictures.h"
#include "support/StandInApi.h"
#include "ui/menu/SkinsPanelOptions.h"
#include "ui/menu/language/LanguageBanner.h"
#include "ui/menu/skins/SkinBanner.h"
#include "ui/menu/skins/SkinDragHandler.h"

namespace Vantor::Cubora {

class SkinsTest : public MenuTest {
protected:
    SkinsTest() : MenuTest(Pictures::Options(1280, 720)) {}

    static void OpenSkins() {
        ASSERT_TRUE(Go({"SkinsButton"}));
        Screen::Wait(0.2f);
    }
    static std::vector<Engine::Ref<SkinBanner>> Banners() {
        return Engine::Scenes::Find("Window/Skins")->GetComponentsInChildren<SkinBanner>();
    }
    // Writes the indices of the banners in a row, as in "012345". One character per skin holds
    // only for indices 0 to 9.
    static std::string Order() {
        std::string indices;
        for (const auto& banner : Banners()) indices += std::to_string(banner->Skin().SkinIndex);
        return indices;
    }
    static void Choose(int index) {
        // The position of the digit is the position of the banner: in "042153" skin 5 is found at
        // 4. An index that isn't shown makes at() throw.
        ASSERT_TRUE(Screen::Tap(Banners().at(Order().find(char('0' + index)))->GetObject()));
    }
    static int Worn() { return Locator().GameSettings()->GetSavedSkinIdForCurGender(); }
};

TEST_F(SkinsTest, TheChosenSkinShowsOnThePlayer) {
    OpenSkins();
    ASSERT_TRUE(Go({"Window/Boy"}));
    EXPECT_EQ(Order(), "012345");
    EXPECT_FALSE(Screen::Shows("LoadSkins") || Screen::Shows("SpinnerPanel(Clone)"));
    Pictures::Take("SkinsBoy");
    Choose(2);
    ASSERT_TRUE(Go({"Window/Girl"}));
    // Each gender keeps its own choice, so skin 2 of the boys leaves the girls at 0.
    EXPECT_EQ(Worn(), 0);
    Choose(4);
    Pictures::Take("SkinsGirl");
    ASSERT_TRUE(Go({"Window/Boy"}));
    EXPECT_EQ(Worn(), 2);
    // Ends on the girls' page, since the player is compared with a girls' texture below.
    ASSERT_TRUE(Go({"Window/Girl", "Window/CloseButton"}));

    CreateWorld(1, GameType::Creative, WorldType::Flat);
    EnterWorld();
    Until([] { return World().IsWorldBuilded(); });
    const auto texture = Locator().SkinsManager()->SkinDatasGirl().at(4)->Texture();
    // Includes inactive parts, and some parts may have no material, hence the check before the
    // texture is compared.
    const auto parts = Player().PlayerMob().PlayerGo()->GetObject().GetComponentsInChildren<Engine::Renderer>(true);
    EXPECT_TRUE(std::ranges::any_of(parts, [&](const auto& part) {
        return part->SharedMaterial() && part->SharedMaterial()->MainTexture() == texture;
    }));
}

TEST_F(SkinsTest, TheFigureTurnsWithTheFingerAndNothingIsOfferedInVain) {
    OpenSkins();
    const auto area = Engine::Scenes::Find("Figure");
    const Engine::Transform& figure = area->GetComponent<SkinDragHandler>()->RotatetGO->GetTransform();
    const Engine::Vector3 before = figure.Forward();
    Drag(*area, {60, 0});
    // The dot product of two directions falls below 0.9 when they are more than about 26 degrees
    // apart.
    EXPECT_LT(Engine::Dot(before, figure.Forward()), 0.9f);
    Pictures::Take("SkinsTurned");

    EXPECT_FALSE(Screen::Shows("Export"));
}

TEST_F(SkinsTest, WithoutAServerTheDeviceKeepsTheNickname) {
    const std::string given = UserData::Instance().NickName();
    EXPECT_NE(given, "");
    OpenSkins();
    EXPECT_EQ(Engine::Scenes::Find("NickName")->GetComponent<Engine::TextField>()->GetText(), given);
    ASSERT_TRUE(Screen::Type("NickName", "Ann"));
    // Return finishes the input; the name must then survive the restart.
    Screen::PressKey(Engine::Key::Return);
    Pictures::Take("SkinsNickname");
    Close();
    StartAgain();
    EXPECT_EQ(UserData::Instance().NickName(), "Ann");
}

TEST_F(SkinsTest, BeforeTheFirstGameWithOthersItLeadsOn) {
    int calls = 0;
    auto options = std::make_shared<SkinsPanelOptions>();
    // With this action in the options the panel shows a Continue button, which must call it once
    // and note that the step has been taken.
    options->ContinueButtonAction = [&] { calls++; };
    UIManager::Instance().Show(PanelType::SkinsPanel, options);
    Until([] { return Screen::Shows("Continue"); });
    EXPECT_FALSE(Screen::Shows("Export"));
    ASSERT_TRUE(Go({"Continue"}));
    EXPECT_EQ(calls, 1);
    EXPECT_TRUE(PrefsManager::I().MultiplayerLaunchBeforeKey.Get());
}

class SkinShopTest : public SkinsTest {
protected:
    void SetUp() override {
        // Filled before the program starts, so that even its first request finds these skins. Each
        // entry gives name, price, gender and index, and whether it is bought already.
        Api.Skins = {{"Cheap", 60, 1, 3},     {"Dear", 500, 1, 5},   {"Free", 0, 1, 1},
                     {"Mine", 9, 1, 2, true}, {"Unknown", 0, 1, 77}, {"Hers", 5, 0, 0}};
        SkinsTest::SetUp();
        Locator().GameSettings()->SetGender(1);
    }

    // As a member it exists before SetUp and is destroyed after TearDown, so it outlives the
    // running program.
    StandInApi Api;
};

TEST_F(SkinShopTest, ALockedSkinIsWornOnceItIsBought) {
    OpenSkins();
    // Skins 0 and 4 aren't on sale and 2 is bought, so these come first; 1, 5 and 3 still have to
    // be got. Index 77 fits no skin, and the entry of the other gender is left out.
    EXPECT_EQ(Order(), "042153");
    Choose(5);
    ASSERT_TRUE(Go({"BuySkinButton"}));
    Screen::Wait(0.6f);
    Pictures::Take("SkinsShop");
    EXPECT_EQ(Screen::TextOf("PopUpNotificationPanel(Clone)"), Localized(UIElement::BuyProductNotEnoughCoins));
    // Choosing a locked skin doesn't put it on: at a price of 500 the purchase fails and skin 0
    // stays.
    EXPECT_EQ(Worn(), 0);

    Choose(3);
    ASSERT_TRUE(Go({"BuySkinButton"}));
    Screen::Wait(0.2f);
    EXPECT_EQ(Worn(), 3);
    // The purse held 100, and skin 3 costs 60.
    EXPECT_EQ(Locator().CoinsController()->Coins(), 40);

    // The server now counts skin 5 as bought while the panel still shows it locked. Pressing the
    // button must put it on, although 40 coins would never pay for it.
    Api.Skins[1].IsPurchased = true;
    Choose(5);
    ASSERT_TRUE(Go({"BuySkinButton"}));
    Screen::Wait(0.2f);
    EXPECT_EQ(Worn(), 5);
    EXPECT_FALSE(Screen::Shows("Lock") || Screen::Shows("SpinnerPanel(Clone)"));
}

TEST_F(SkinShopTest, TheNicknameIsCutAndNeverBlank) {
    OpenSkins();
    for (const char* typed : {"😀abcdefghijklmnopqrstuvwxyz", "   "}) {
        ASSERT_TRUE(Screen::Type("NickName", typed));
        Screen::PressKey(Engine::Key::Return);
        Screen::Wait(0.2f);
        // The emoji is dropped and the 26 letters are cut to 25, so the z is missing. The blank
        // name of the second round is refused and the first one stays.
        EXPECT_EQ(UserData::Instance().NickName(), "abcdefghijklmnopqrstuvwxy");
    }
    ASSERT_TRUE(Go({"RandomName"}));
    Screen::Wait(0.2f);
    EXPECT_EQ(UserData::Instance().NickName(),
              Engine::Scenes::Find("NickName")->GetComponent<Engine::TextField>()->GetText());
}

TEST_F(SkinShopTest, WithoutAnAnswerTheOwnSkinsShowUntilOneComes) {
    Api.Endpoint("GET", "/Skins", [&](const auto&) {
        // The first request is refused and the second answered. Two requests and the shop's order,
        // not "012345", show that the panel asked again.
        return Api.Count("GET", "/api/Skins") < 2 ? StandInApi::Refusal(ErrorCode::NotFound)
                                                  : StandInApi::Json(SkinsViewModel{Api.Skins});
    });
    OpenSkins();
    EXPECT_EQ(Api.Count("GET", "/api/Skins"), 2);
    EXPECT_EQ(Order(), "042153");
    EXPECT_FALSE(Screen::Shows("LoadSkins") || Screen::Shows("SpinnerPanel(Clone)"));
}

using LanguageTest = SkinsTest;

TEST_F(LanguageTest, ATapChangesTheLanguageForGood) {
    // Looked up anew at each use, because the panel is closed and opened in between.
    const auto banners = [] { return Engine::Scenes::Find("Languages")->GetComponentsInChildren<LanguageBanner>(); };
    ASSERT_TRUE(Go({"LanguageButton", "Window/CloseButton", "LanguageButton"}));
    // Opening the panel a second time must not add the banners again.
    ASSERT_EQ(banners().size(), 15u);
    EXPECT_EQ(Locator().LocalizationController()->SystemLanguage(), SystemLanguage::English);
    ASSERT_TRUE(Screen::Tap(banners()[13]->GetObject()));
    Pictures::Take("Languages");
    ASSERT_TRUE(Go({"Window/CloseButton", "LanguageButton"}));
    Close();
    StartAgain();
    EXPECT_EQ(Locator().LocalizationController()->SystemLanguage(), SystemLanguage::Thai);
}

}  // namespace Vantor::Cubora
