/*
 * Renders real frames offscreen and checks what the screenshot component stores for a world or a
 * blueprint. A request only starts a capture: frames must pass before its callback runs, and the
 * automatic picture is then written by a worker, so the tests call Run before they look at the
 * file. Pictures are told apart by the camera's background colour, read from the middle pixel.
 * Other tests cover how automatic and manual captures interfere, and captures cut short by
 * destroying or disabling the component.
 */
#include "player/avatar/ScreenshotCamera.h"

#include <fstream>
#include <future>

#include "common/PathHelper.h"
#include "engine/graphics/Renderer.h"
#include "engine/platform/Device.h"
#include "engine/resources/Assets.h"
#include "frame/records/GameData.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "support/GameTest.h"
#include "support/TestLocator.h"

namespace Vantor::Cubora {

namespace {

struct Locator : TestLocator {
    // The return type is qualified because the method's own name hides the type inside this
    // struct. The field is mutable so that a const method can hand out a pointer through which it
    // can be changed.
    ServicePtr<Cubora::GameData> GameData() const override { return &game; }
    mutable Cubora::GameData game;
};

struct ScreenshotCameraTest : GameTest {
    ScreenshotCameraTest() : GameTest({.mode = Engine::RunMode::Offscreen, .width = 320, .height = 240}) {
        PathHelper::InitFromMainThread();
        // Stored looks for the picture of this same world number.
        locator.game.WorldData.WorldId = 7;
        auto root = Engine::Assets::ParseTemplate(
            R"({"components": [{"type": "Camera", "main": true, "background": "#FF0000"},
                               {"type": "ScreenshotCamera", "ScreenshotLayers": ["Default"], "ScreenshotCamera": "."}]})",
            "Rig");
        rig = Engine::Instantiate(*root);
        shots = rig->GetComponent<ScreenshotCamera>();
        camera = rig->GetComponent<Engine::Camera>();
        // A mask unlike that of the screenshot layers, so a test can tell whether the capture put
        // it back.
        camera->SetMask(12);
    }
    // Reads the file anew at each call and gives an empty optional when it cannot be opened.
    std::optional<Engine::Picture> Stored() const {
        std::ifstream file(PathHelper::WorldExtraFilePath("icon.jpg", "", 7, PathType::Screenshot), std::ios::binary);
        if (!file) return {};
        return Engine::DecodePicture(std::vector<uint8_t>(std::istreambuf_iterator<char>(file), {}));
    }
    void Run() {
        for (int i = 0; i < 8; i++) Engine::Step(0);
        Engine::Settle();
    }
    Locator locator;
    Engine::Ref<Engine::SceneObject> rig;
    Engine::Ref<ScreenshotCamera> shots;
    Engine::Ref<Engine::Camera> camera;
};

}  // namespace

TEST_F(ScreenshotCameraTest, TheWorldGetsItsPicture) {
    int completed = 0;
    shots->TakeAutoScreenshot([&](const ScreenshotData& shot) { completed += shot.HasTexture; });
    // The callback must not run inside the request itself, before a frame is drawn.
    EXPECT_EQ(completed, 0);
    Run();
    EXPECT_EQ(completed, 1);
    auto picture = Stored();
    ASSERT_TRUE(picture);
    // Twice the 320 by 240 screen in each direction, which makes (320, 240) the middle pixel.
    EXPECT_EQ(Engine::Vector2(static_cast<float>(picture->width), static_cast<float>(picture->height)),
              Engine::Vector2(640, 480));
    // JPEG is lossy, so pure red is checked with a small tolerance.
    EXPECT_GT(picture->At(320, 240).r, 250);
    EXPECT_LT(picture->At(320, 240).g, 5);
    EXPECT_EQ(camera->Mask(), 12u) << "as it was before";
    EXPECT_FALSE(camera->Target());
}

TEST_F(ScreenshotCameraTest, TheAutomaticOneIsStoredByAWorkerAndNeverOverALaterOne) {
    std::promise<void> goOn;
    // Keeps a low-priority job waiting so that the automatic picture cannot be stored yet. The
    // shared future keeps the lambda copyable.
    Schedule([held = goOn.get_future().share()] { held.wait(); }, Priority::Low);
    shots->TakeAutoScreenshot({});
    Frames(8);
    EXPECT_FALSE(Stored());

    camera->SetBackground(Engine::Color::White);
    shots->SaveScreenshotWorld(true);
    Frames(2);
    // Releases the worker after the white picture was requested. A green value above 250 proves
    // that white was kept, as the earlier red one has almost no green.
    goOn.set_value();
    Run();
    EXPECT_GT(Stored().value().At(320, 240).g, 250);
}

TEST_F(ScreenshotCameraTest, ABlackOneDoesNotReplaceAnother) {
    shots->TakeAutoScreenshot({});
    Run();
    camera->SetBackground(Engine::Color::Black);
    shots->TakeAutoScreenshot({});
    Run();
    ASSERT_TRUE(Stored());
    // Still red: the black capture left the stored file alone.
    EXPECT_GT(Stored()->At(320, 240).r, 250);
}

TEST_F(ScreenshotCameraTest, AutomaticPicturesStayAwayFromManualOnes) {
    int completed = 0, shown = 0;
    shots->TakeAutoScreenshot([&](const ScreenshotData&) { completed++; });
    auto manual = shots->TakeManualScreenshot(true);
    manual->Execute([&](ScreenshotData& shot) { shown += shot.Manual && shot.Texture; });
    shots->TakeAutoScreenshot([&](const ScreenshotData&) { completed++; });
    Run();
    // Both automatic requests finish through their callbacks, yet no file appears while the manual
    // picture is in progress.
    EXPECT_EQ(completed, 2) << "whoever leaves the world goes on";
    EXPECT_EQ(shown, 1);
    EXPECT_FALSE(Stored());
    EXPECT_FALSE(shots->SaveScreenshotWorld(false));
    EXPECT_FALSE(shots->SaveScreenshotWorld(true)) << "from the picture that is there";
    EXPECT_TRUE(Stored());
    shots->Disable(true);
}

TEST_F(ScreenshotCameraTest, LeavingGoesOnWithoutAPicture) {
    int completed = 0;
    shots->TakeAutoScreenshot([&](const ScreenshotData&) { completed++; });
    // Destroyed before a frame has passed, so the callback has to come from the teardown and
    // exactly once.
    Engine::DestroyNow(rig.Get());
    Run();
    EXPECT_EQ(completed, 1);
}

TEST_F(ScreenshotCameraTest, APictureThatComesAfterItsCaptureEndedIsNotKept) {
    shots->TakeManualScreenshot(false);
    shots->Disable(true);
    Run();
    EXPECT_TRUE(shots->SaveScreenshotWorld(false)) << "a new one is taken";
    Run();
    EXPECT_TRUE(Stored());
}

TEST_F(ScreenshotCameraTest, BlueprintsGetTheirPicture) {
    Task(shots->SaveScreenshotBlueprint("Hut", camera));
    Run();
    EXPECT_TRUE(std::filesystem::exists(PathHelper::BlueprintPath("Hut", false) + "/screenshots/icon.jpg"));
}

TEST(ScreenshotCamera, PreviewsFitTheScreen) {
    Engine::Device::SetScreenSize(1920, 1080);
    EXPECT_EQ(ScreenshotCamera::GetResolution().Width, 640);
    EXPECT_EQ(ScreenshotCamera::GetResolution().Height, 400);
    Engine::Device::SetScreenSize(500, 900);
    EXPECT_EQ(ScreenshotCamera::GetResolution().Width, 450);
    // The shape of 640 by 400 is kept: 450 * 400 / 640 = 281.25, cut to 281.
    EXPECT_EQ(ScreenshotCamera::GetResolution().Height, 281);
}

}  // namespace Vantor::Cubora
