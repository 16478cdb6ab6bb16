#include "engine/platform/Phone.h"
#include "frame/texts/Localized.h"
#include "player/CoinsController.h"
#include "scenarios/MenuScenario.h"
#include "ui/menu/settings/SettingsSubPanel.h"
#include "ui/menu/skins/SkinBanner.h"

namespace Vantor::Cubora {

using testing::ElementsAre;

// The panels of the menu and their controls.
class PlayTestsUI : public MenuScenario {
protected:
    // Takes the place of the phone's gallery. It reports success but stores no picture, only the
    // name, so a test can tell how often and under which name something was exported.
    struct Gallery : Engine::Phone::StandIn {
        bool HasGallery() override { return true; }
        Engine::Phone::GalleryResult SaveToGallery(const std::string& name, const std::vector<uint8_t>&) override {
            Saved.push_back(name);
            return {.saved = true, .path = "/pictures/" + name};
        }
        std::vector<std::string> Saved;
    };

    // The twelve fields share one address, so the address can't tell the links apart.
    // ExpectToVisit goes by the reported name instead.
    void StartWithLinks() {
        StartOnline([](auto& api) {
            const std::string page = "https://pages.example/";
            api.Answer("GET", "/Social",
                       SocialViewModel{page, page, page, page, page, page, page, page, page, page, page, page});
        });
    }
    // Expects exactly one report. ClickInfoButtons calls this nine times in a row, which works
    // only because Reports returns what came in since it was last read.
    void ExpectToVisit(const std::string& link) {
        // The joined string is a temporary that lives until the end of this statement, so the
        // pointer is valid for the whole call of Press.
        Press({("Links/" + link).c_str()});
        EXPECT_THAT(Recorded.Reports("Socials button"), ElementsAre("Socials button : " + link));
    }
    // Two clicks try the switch in both directions. Each is compared with the value just before
    // it, so the gender at the start doesn't matter.
    static void ClickGenderTwice() {
        for (int click = 0; click < 2; click++) {
            const int before = Settings().Gender();
            Press({"Window/Gender"});
            EXPECT_NE(Settings().Gender(), before);
        }
    }
    // Searches anew on each call and uses the window unchecked, so SkinsPanel has to be open.
    static std::vector<Engine::Ref<SkinBanner>> Skins() {
        return Engine::Scenes::Find("Window/Skins")->GetComponentsInChildren<SkinBanner>();
    }
};

TEST_F(PlayTestsUI, TestExample) {
    StartOnline();
    SaveWorld("Canvas", GameType::Creative);
    SaveWorld("Camp", GameType::Survival);
    PublishWorld("Commons");
    Press({"SingleplayerButton"});
    // Only the first entry spells out std::pair. The list takes its element type from it, and the
    // bare braces are converted to that type.
    for (auto [button, world] :
         {std::pair("CreativeButton", "Canvas"), {"SurvivalButton", "Camp"}, {"WorldsButton", "Commons"}}) {
        Press({button});
        BannerNamed(world);
        Press({"BackButton"});
        AwaitPanel(PanelType::SingleplayerModePanel);
    }
    // Goes only as far as the progress bar; the arrival in the world isn't awaited here.
    Press({"CreativeButton"});
    Insist(Screen::Tap(BannerNamed("Canvas")));
    Insist(Screen::Tap("PlayButton"));
    AwaitShown("Board/ProgressBar");
}

// --- Settings

TEST_F(PlayTestsUI, TestUI_Example) {
    StartGame();
    Press({"SkinsButton"});
    ClickGenderTwice();
    Press({"Window/CloseButton", "SettingsButton"});
    for (float volume : {0.3f, 0.6f, 0.9f}) {
        // The slider works in floats, hence the comparison with a margin of 0.01.
        SetSlider("SoundVolume/Slider", volume);
        EXPECT_NEAR(Settings().SoundVolume(), volume, 0.01f);
    }
    Press({"NetworkTab"});
    EXPECT_EQ(Screen::TextOf("PublicKey"), Localized(UIElement::NoAccountYet));
}

TEST_F(PlayTestsUI, TestClickToggle) {
    StartGame();
    Press({"SkinsButton"});
    ClickGenderTwice();
}

TEST_F(PlayTestsUI, TestUI_RenderDistance) {
    StartGame();
    Press({"SettingsButton", "GraphicsTab"});
    // Runs through the odd distances from 5 to 21. Only 5 is tried at low quality, the rest at
    // high. The quality is set before the distance, so a change that comes with it can't spoil the
    // value under test.
    for (int chunks = 5; chunks <= 21; chunks += 2) {
        SetSlider("Quality/Slider", float(chunks < 7 ? DevicePerformance::Low : DevicePerformance::High));
        SetSlider("RenderDistance/Slider", float(chunks));
        // The slider leaves out the chunks that aren't seen, while the setting includes them: 5 on
        // the slider is stored as 5 + UnseenChunks.
        EXPECT_EQ(Settings().RenderDistance(), chunks + UnseenChunks);
    }
}

// --- The wiki, on the web and in the game, and other links

TEST_F(PlayTestsUI, ClickWikiButton1) {
    StartWithLinks();
    PlayFlat();
    Press({"MenuButton", "InfoButton"});
    ExpectToVisit("Wiki");
}

TEST_F(PlayTestsUI, ClickWikiButton2) {
    StartWithLinks();
    Press({"InfoButton"});
    ExpectToVisit("Wiki");
}

// In a world, the wiki button opens a panel instead of a link. The way there passes through the
// settings, to show that closing them leads back to the game menu and from there to the HUD.
TEST_F(PlayTestsUI, ClickWikiButton3) {
    StartGame();
    PlayFlat();
    Press({"MenuButton"});
    Insist(Screen::Tap("OptionsButton"));
    EXPECT_EQ(Active(), PanelType::SettingsPanel);
    EXPECT_EQ(UIManager::Instance().ActivePanel()->BackgroundType(), BackgroundType::Transparent);
    Press({"Window/CloseButton", "BackToGameButton", "WikiButton"});
    EXPECT_EQ(Active(), PanelType::WikiPanel);
}

TEST_F(PlayTestsUI, ClickWikiButton4) {
    StartGame();
    PlayFlat();
    Press({"BackpackButton"});
    AwaitPanel(PanelType::InventoryPanel);
    Press({"Container/CloseButton", "WikiButton"});
    EXPECT_EQ(Active(), PanelType::WikiPanel);
}

TEST_F(PlayTestsUI, ClickInfoButtons) {
    StartWithLinks();
    Press({"InfoButton"});
    for (const char* link :
         {"Facebook", "Twitter", "Forum", "Youtube", "Vk", "Instagram", "Website", "Support", "Publisher"})
        ExpectToVisit(link);
}

// --- Skins

TEST_F(PlayTestsUI, ExportSkinTest) {
    // Exists before the program starts, so the skins panel finds a gallery from the beginning.
    Gallery gallery;
    StartGame();
    // Cancelling comes first. The later check for exactly one name then also proves that the
    // cancelled export wasn't saved belatedly.
    Press({"SkinsButton", "Export", "CancelButton"});
    AwaitPanel(PanelType::SkinsPanel);
    EXPECT_THAT(gallery.Saved, testing::IsEmpty());

    Press({"Export", "OkButton"});
    Within(5, "the offer to show it",
           [] { return Screen::TextOf("Window/Message") == Localized(UIElement::ShowInGallery); });
    EXPECT_THAT(gallery.Saved, ElementsAre(Settings().Gender() ? "M_0" : "W_0"));
    Press({"CancelButton", "Window/CloseButton"});
    AwaitPanel(PanelType::GameModePanel);
}

TEST_F(PlayTestsUI, ShowSkinsTest) {
    StartGame();
    Press({"SkinsButton"});
    EXPECT_FALSE(Skins().empty()) << "No skins in SkinsPanel!";
}

TEST_F(PlayTestsUI, BuySkinTest) {
    constexpr int Price = 60, Offered = 5;
    // Both skins have the same price and the same last number, so the expectations below hold
    // whichever of them gets bought.
    StartOnline([](auto& api) { api.Skins = {{"His", Price, 1, Offered}, {"Hers", Price, 0, Offered}}; });
    PublishWorld("Commons");
    PublishWorld("Harbour");
    OpenWorldsOfOthers();
    Insist(Screen::Tap(BannerNamed("Harbour")));
    Press({"PlayButton", "OkButton"});
    AwaitPanel(PanelType::SkinsPanel);
    Screen::Wait(0.5f);

    // Read just before buying, so the test doesn't depend on the balance at the start. From 100
    // coins, 40 would be left.
    const int coins = Api->Coins;
    // Taps one skin after another until one is for sale. From then on the rest are passed over,
    // because another tap would change the selection.
    for (const auto& skin : Skins())
        if (!Screen::Shows("BuySkinButton")) Insist(Screen::Tap(skin->GetObject()));
    Press({"BuySkinButton"});
    AwaitShown("Continue");
    EXPECT_FALSE(Screen::Shows("BuySkinButton")) << "Skin wasn't bought!";
    EXPECT_EQ(Settings().GetSavedSkinIdForCurGender(), Offered);
    EXPECT_EQ(Locator().CoinsController()->Coins(), coins - Price);
}

}  // namespace Vantor::Cubora
