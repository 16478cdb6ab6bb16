/*
 * Drives the map in a generated world by taps, fingers and wheel, and checks what is rendered, how
 * the camera stands and what closing restores. SetUp waits for the land and then opens the map, so
 * a test begins with it open; one that needs the game view has to close it first. Input is
 * followed by engine steps, because the camera is read after frames have dealt with it.
 */
#include "engine/graphics/Camera.h"
#include "engine/graphics/Graphics.h"
#include "engine/input/Input.h"
#include "engine/platform/Device.h"
#include "engine/ui/Selectable.h"
#include "player/PlayerTeleportationController.h"
#include "support/GameSession.h"
#include "support/Pictures.h"
#include "support/Screen.h"
#include "ui/LoadingScreenPanel.h"
#include "ui/UIManager.h"
#include "world/generation/IGenerator.h"
#include "world/render/ChunkletGO.h"
#include "world/render/WorldCuller.h"
#include "world/storage/Chunk.h"
#include "world/storage/Chunklet.h"

namespace Vantor::Cubora {

namespace {

// On generated land, which has something beneath its surface.
class Map : public GameSession {
protected:
    Map() : GameSession(Pictures::Folder() ? Pictures::Options(1280, 720) : Engine::Options{}) {}

    void SetUp() override {
        StartProgram(Pictures::Folder() ? 13 : 7);
        CreateWorld(3);
        EnterWorld();
        // Opening the map before the chunks are in and the loading screen is gone would mix the
        // start of the world into what the tests look at.
        Until([] { return MissingChunks() == 0 && !UIManager::Instance().LoadingScreenPanel().IsOpen(); });
        Locator().EngineEvents()->SetTime(18000);
        Screen::Wait(0.5f);
        ASSERT_TRUE(Screen::Tap("MapButton"));
        Screen::Wait(0.2f);
    }
    void TearDown() override { Close(); }

    static Engine::Camera& Eye() {
        return *Engine::Scenes::Find("MinimapCamera(Clone)/Camera")->GetComponent<Engine::Camera>();
    }
    // Of the screen's width and height.
    static Engine::Vector2 Spot(float x, float y) {
        // Turns fractions into pixels, so gestures keep their proportions at any screen size:
        // (0.5, 0.5) on 1280 by 720 is (640, 360).
        return {x * float(Engine::Device::ScreenWidth()), y * float(Engine::Device::ScreenHeight())};
    }
    // The finger must already be down and stays down afterwards, which lets a test add a second
    // one. The way is cut into ten equal moves with a frame after each, so the map sees a drag and
    // not one jump.
    static void Slide(int finger, Engine::Vector2 from, Engine::Vector2 to) {
        for (int step = 1; step <= 10; step++) {
            Engine::Input::MoveFinger(finger, Engine::Lerp(from, to, float(step) / 10));
            Engine::Step(0.05f);
        }
    }
};

TEST_F(Map, ShowsTheSurfaceAloneAndGivesTheWorldBack) {
    const Vector3i feet = Player().CurrentPosWorld();
    const Chunk& chunk = *World().GetChunk(feet);
    // A chunklet is 16 blocks high, so the surface height divided by 16 is its index: height 67 is
    // in chunklet 4. Index 0 is the bottom of the chunk.
    const Chunklet &ground = *chunk.Chunklets()[size_t(chunk.MaximumHeightConsideringWaterLevel(0, 0) / 16)],
                   &depth = *chunk.Chunklets()[0];
    EXPECT_TRUE(ground.ChunkletGo()->RendererEnabled());
    // The depth may have no object to render at all, so the pointer is tested before the renderer
    // is asked. Its render state must also be locked, or something else could switch it on again.
    EXPECT_FALSE(depth.CanChangeRenderState || (depth.ChunkletGo() && depth.ChunkletGo()->RendererEnabled()));
    EXPECT_FALSE(Engine::Graphics::Fog().enabled || Locator().WorldCuller()->CullingIsOn());
    const Engine::Vector3 mark = Eye().WorldToViewport(Engine::Scenes::Find("PlayerMark")->GetTransform().Position());
    EXPECT_NEAR(mark.x, 0.5f, 0.01f);
    EXPECT_NEAR(mark.y, 0.5f, 0.01f);
    Pictures::Take("map");

    ASSERT_TRUE(Screen::Tap("Area/BackButton"));
    // What the map took away has to come back: fog, culling and the freedom of the deep chunklets
    // to change their render state.
    EXPECT_TRUE(Engine::Graphics::Fog().enabled && Locator().WorldCuller()->CullingIsOn() &&
                depth.CanChangeRenderState);
    EXPECT_FALSE(Screen::Shows("PlayerMark") || Screen::Shows("Area/BackButton"));
    Screen::Wait(0.2f);
    Pictures::Take("map-closed");
    ASSERT_TRUE(Screen::Tap("MapButton"));  // the game ends with it open
}

TEST_F(Map, WaitsForTheLandThatIsOnItsWay) {
    Screen::Escape();
    const auto button = Engine::Scenes::Find("MapButton")->GetComponent<Engine::Button>();
    // Goes 48 blocks, three chunks, away from where the player stood, so that land has to be made.
    Player().Teleportation().TeleportTo(Player().CurrentPosWorld() + Vector3i(48, 30, 0), {.dontRebuild = true});
    // Steps just until chunks are queued, at most 20 frames, so that the press falls while land is
    // still being made. Waiting longer could let the queue run empty again.
    for (int frame = 0; frame < 20 && Locator().Generator()->WaitingForCreateChunks() == 0; frame++)
        Engine::Step(0.05f);
    // Raised on the button itself, so no pointer movement or extra frame comes between the queue
    // filling and the press.
    button->clicked.Raise();
    Until([] { return !UIManager::Instance().IsOpen(PanelType::SpinnerPanel); });
    // The chunk that arrived late must be treated like the others, with its lowest chunklet
    // locked.
    EXPECT_FALSE(World().GetChunk(Player().CurrentPosWorld())->Chunklets()[0]->CanChangeRenderState);
    ASSERT_TRUE(Screen::Tap("Area/BackButton"));
}

TEST_F(Map, OneFingerTurnsItAndTwoOrTheWheelZoom) {
    const float widest = Eye().OrthographicSize();
    Engine::Input::PutFinger(0, Spot(0.4f, 0.7f));
    Slide(0, Spot(0.4f, 0.7f), Spot(0.65f, 0.3f));
    const Engine::Vector3 turned = Eye().GetTransform().EulerAngles();
    EXPECT_NEAR(turned.x, 60, 0.01f);
    EXPECT_NEAR(turned.y, 45, 10);

    Engine::Input::PutFinger(1, Spot(0.6f, 0.3f));
    // The second finger starts 0.05 of the width from the first and ends 0.45 away. Spreading them
    // zooms in, which is a smaller orthographic size.
    Slide(1, Spot(0.6f, 0.3f), Spot(0.2f, 0.3f));
    EXPECT_LT(Eye().OrthographicSize(), widest);
    Engine::Input::LiftFinger(1);
    // The finger left over from the pinch moves on, yet the angles must stay exactly as they were.
    Slide(0, Spot(0.65f, 0.3f), Spot(0.3f, 0.6f));
    Engine::Input::LiftFinger(0);
    EXPECT_EQ(Eye().GetTransform().EulerAngles(), turned);
    Pictures::Take("map-turned");

    Engine::Input::MoveMouse(Spot(0.5f, 0.5f));
    // 99 steps either way are meant to overshoot, so the size ends at its limits: the one the map
    // opened with, and 16.
    for (auto [steps, size] : {std::pair(-99.0f, widest), {99.0f, 16.0f}}) {
        Engine::Input::TurnWheel(steps);
        Engine::Step(0.05f);
        EXPECT_EQ(Eye().OrthographicSize(), size);
    }
    Pictures::Take("map-near");
}

}  // namespace

}  // namespace Vantor::Cubora
