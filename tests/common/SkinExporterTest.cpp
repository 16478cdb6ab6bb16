#include "player/avatar/SkinExporter.h"

#include <gmock/gmock.h>

#include "engine/platform/Phone.h"
#include "player/avatar/SkinsManager.h"
#include "support/FixedSettings.h"
#include "support/GameTest.h"
#include "support/NoTexts.h"
#include "support/TestLocator.h"

namespace Vantor::Cubora {

using testing::ElementsAre;

namespace {

struct Phone : Engine::Phone::StandIn {
    bool HasPermission(const std::string&) override { return Allows; }
    Engine::Phone::GalleryResult SaveToGallery(const std::string& name, const std::vector<uint8_t>& picture) override {
        Saved = Engine::DecodePicture(picture);
        // The picture is recorded even when there is no room; a default result then stands for the
        // failure.
        return HasRoom ? Engine::Phone::GalleryResult{true, "/pictures/" + name} : Engine::Phone::GalleryResult{};
    }
    bool ShowAlert(const std::string& title, const std::string& text) override {
        Shown.push_back(title + ": " + text);
        return true;
    }
    void View(const std::string& address, const std::string& type) override { Shown.push_back(type + " " + address); }

    bool Allows = true, HasRoom = true;
    std::optional<Engine::Picture> Saved;
    std::vector<std::string> Shown;
};

// Hands back the sprite it was given, which may be null to act as a skin that cannot be exported.
struct Skin : SkinMapValue {
    explicit Skin(Engine::Ref<Engine::Sprite> sprite) : Sprite(sprite) {}
    Engine::Ref<Engine::Sprite> Export() const override { return Sprite; }
    Engine::Ref<Engine::Sprite> Sprite;
};

struct Skins : SkinsManager {
    const std::map<int, std::shared_ptr<SkinMapValue>>& CurSkinDatas() const override { return Datas; }
    std::map<int, std::shared_ptr<SkinMapValue>> Datas;
};

struct GirlInSkin7 : FixedSettings {
    int Gender() const override { return 0; }
    int GetSavedSkinId(int) const override { return 7; }
};

struct Texts : NoTexts {};

struct ExportLocator : TestLocator {
    ServicePtr<IGameSettings> GameSettings() const override { return &settings; }
    ServicePtr<Cubora::SkinsManager> SkinsManager() const override { return &skins; }
    ServicePtr<ILocalizationController> LocalizationController() const override { return &texts; }
    mutable GirlInSkin7 settings;
    mutable Skins skins;
    mutable Texts texts;
};

struct SkinExport : GameTest {
    SkinExport() {
        auto atlas = Engine::Make<Engine::Texture>(8, 8);
        atlas->SetPixel(5, 2, Mark);
        locator.skins.Datas[0] = std::make_shared<Skin>(Engine::Make<Engine::Sprite>(atlas));
        // The rectangle starts at (4, 2) and is 3 by 2, so the marked atlas pixel (5, 2) must turn
        // up at (1, 0) of the exported picture. Skin 0 uses the whole atlas.
        locator.skins.Datas[7] = std::make_shared<Skin>(Engine::Make<Engine::Sprite>(atlas, Engine::Rect{4, 2, 3, 2}));
    }
    // This body runs before the members are destroyed, so listeners hear of the closing while the
    // locator still exists.
    ~SkinExport() override { locator.ApplicationClosed().Fire(); }
    static void Export() {
        SkinExporter::Exporting();
        Frames(2);
    }
    static constexpr Engine::Color32 Mark{10, 20, 30};
    ExportLocator locator;
    Phone phone;
};

}  // namespace

TEST_F(SkinExport, SavesTheSkinsPartOfTheAtlas) {
    Export();
    ASSERT_TRUE(phone.Saved);
    EXPECT_EQ(std::pair(phone.Saved->width, phone.Saved->height), std::pair(3, 2));
    EXPECT_EQ(phone.Saved->At(1, 0), Mark);
    SkinExporter::OpenAndroidGallery("/pictures/W_7");
    // The scheme is added to a bare path but not doubled when the address already has it.
    SkinExporter::OpenAndroidGallery("file:///W_7");
    EXPECT_THAT(phone.Shown, ElementsAre("Saved: Image saved to gallery \nPath: /pictures/W_7",
                                         "image/* file:///pictures/W_7", "image/* file:///W_7"));
}

TEST_F(SkinExport, FallsBackToTheFirstSkin) {
    locator.skins.Datas[7] = std::make_shared<Skin>(nullptr);
    Export();
    // Skin 7 has no sprite, so skin 0 is exported and its number ends the name.
    EXPECT_THAT(phone.Shown, ElementsAre(testing::EndsWith("/W_0")));
    ExpectErrors(1);
    locator.skins.Datas.clear();
    Export();
    // With no skins left an error is logged and the player sees nothing new.
    EXPECT_EQ(phone.Shown.size(), 1u);
}

TEST_F(SkinExport, SaysWhyItFailed) {
    phone.Allows = false;
    // A refused permission ends the export before the gallery is reached, hence no saved picture.
    Export();
    EXPECT_FALSE(phone.Saved);
    phone.Allows = true;
    phone.HasRoom = false;
    Export();
    EXPECT_THAT(phone.Shown,
                ElementsAre("Failed: Couldn't resolve required permissions!", "Failed: Image save to gallery failed"));
}

}  // namespace Vantor::Cubora
