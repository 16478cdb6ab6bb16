#include "blueprints/Blueprint.h"
#include "frame/tasks/EnumeratorTask.h"
#include "player/avatar/TextureScale.h"
#include "sharing/SharingTest.h"

namespace Vantor::Cubora {

TEST(TextureScaling, CropsBothSidesAndHardensAlpha) {
    Engine::Picture picture(2, 4, {9, 9, 9, 3});
    for (int x : {0, 1}) picture.At(x, 0) = picture.At(x, 3) = {};
    // A crop of 1 takes off the top and the bottom row, which are the cleared ones, so one of them
    // blended in would spoil the even colour. The alpha of 3 comes out as 255.
    const Engine::Picture scaled = TextureScale::Bilinear(picture, 3, 5, {.cropX = -3, .cropY = 1, .alpha01 = true});
    EXPECT_TRUE(scaled.pixels == Engine::Picture(3, 5, {9, 9, 9, 255}).pixels);
}

class Icons : public SharingTest {
protected:
    std::shared_ptr<GameData> Listed(const std::string& digest = "") {
        const SharedWorldInfo info{{.UniqeId = "7", .Url = Api.UrlOf("7"), .ServerIconDigest = digest}};
        return PregeneratedWorldsController::ToData({info}, false, {"New"}).at(0);
    }
    // Notes the picture's width, 0 for none.
    auto Note() {
        return [this](const auto&, Engine::Ref<Engine::Texture> texture) {
            widths.push_back(texture ? texture->Width() : 0);
        };
    }
    void AwaitAnswers(size_t count) {
        ASSERT_TRUE(Await([&] { return widths.size() >= count; }));
    }

    std::vector<int> widths;
};

TEST_F(Icons, OneDownloadServesAllWhoStillWaitAndThenTheDisk) {
    Api.Folders["7"]["icon.jpg"] = Files::Picture(9);
    const auto world = Listed("../../no digest");
    // The cancelled request must not answer: of these three, only two widths arrive.
    Worlds().IconController().GetIconTexture(world, Note())->Cancel();
    Worlds().IconController().GetIconTexture(world, Note());
    Worlds().IconController().GetIconTexture(world, Note());
    AwaitAnswers(2);
    Screen::Wait(0.2f);
    EXPECT_EQ(world->WorldData.IconDigest, Encryption::GetDigestAsString(Files::Picture(9)));
    EXPECT_EQ(Api.Count("POST", "/api/SharedWorlds/UpdateIconDigest"), 1);

    Worlds().ClearIconCache();
    // No handle comes back because the file on disk answers at once, which makes the third 9.
    EXPECT_FALSE(Worlds().IconController().GetIconTexture(world, Note()));
    EXPECT_THAT(widths, ElementsAre(9, 9, 9));
    EXPECT_EQ(Api.Count("GET", "/content/7/*"), 2);
}

TEST_F(Icons, WhatIsNoPictureIsNeitherKeptNorReported) {
    const std::string digest = Encryption::GetDigestAsString("<html>");
    // The same text lies in the cache and on the server and its digest fits, so only the attempt
    // to read it as a picture can turn it down.
    Files::Put(PathHelper::CachedIconPath(digest).FilePath, Api.Folders["7"]["icon.png"] = "<html>");
    Worlds().IconController().GetIconTexture(Listed(digest), Note());
    AwaitAnswers(1);
    const auto nowhere = Listed();
    nowhere->WorldData.SharedInfo.Url = "";
    Worlds().IconController().GetIconTexture(nowhere, Note());
    EXPECT_THAT(widths, ElementsAre(0, 0));
    EXPECT_FALSE(PathHelper::CachedIconPath(digest).Exists());
    EXPECT_EQ(Api.Count("POST", "/api/SharedWorlds/UpdateIconDigest"), 0);
}

TEST_F(Icons, ABlueprintWhosePictureChangedIsLeftAloneForAWhile) {
    Api.Folders["7"]["icon.jpg"] = Files::Picture(5000);
    const auto blueprint = PregeneratedBlueprintsController::Convert({{.UniqeId = "7", .Url = Api.UrlOf("7")}}, "");
    Blueprints().IconController().GetIconTexture(blueprint, Note());
    AwaitAnswers(1);
    Blueprints().ClearIconCache();
    // The first download has set the blueprint's digest, which names the cached file. With that
    // file gone too, the second request answers 0 at once instead of loading again.
    ASSERT_TRUE(fs::remove(PathHelper::CachedIconPath(blueprint->IconDigest).FilePath));
    EXPECT_FALSE(Blueprints().IconController().GetIconTexture(blueprint, Note()));
    EXPECT_THAT(widths, ElementsAre(1024, 0));
}

TEST_F(Icons, OwnAndOldWorldsShowTheirStoredPicture) {
    const auto own = SaveWorld("Mine"), old = SaveWorld("Old"), bare = SaveWorld("Bare");
    old->WorldData.SharedInfo.UniqeId = "Legacy_3";
    fs::remove_all(FolderOf(*bare) / "screenshots");
    for (const auto& world : {own, old, bare}) Worlds().IconController().GetIconTexture(world, Note());
    EXPECT_THAT(widths, ElementsAre(6, 6, 0));
}

}  // namespace Vantor::Cubora
