/*
 * Gives the avatar tests a player in a running world, with short names for its parts and for the
 * usual steps: press a key, choose a camera, take an item. Time passes only through the frame
 * helper, so a test sets something, lets frames go by and then looks.
 */
#pragma once
#include "engine/graphics/Camera.h"
#include "engine/graphics/Graphics.h"
#include "engine/input/Input.h"
#include "frame/settings/IGameSettings.h"
#include "items/Item.h"
#include "items/ItemSet.h"
#include "player/ClientPlayerController.h"
#include "player/avatar/CameraController.h"
#include "player/avatar/PlayerGo.h"
#include "player/avatar/PlayerMob.h"
#include "player/avatar/hands/HandsController.h"
#include "support/PlayTest.h"

namespace Vantor::Cubora {

// The real player, steered by keys and mouse at 30 frames a second.
class AvatarTest : public PlayTest {
protected:
    using Vector2 = Engine::Vector2;
    using Vector3 = Engine::Vector3;
    static constexpr float Frame = 1.0f / 30;

    explicit AvatarTest(GameType type = GameType::Creative, Engine::Options options = {})
        : PlayTest(type, std::move(options)) {}
    // The base starts the game and so must come first; the twenty frames let the player and the
    // camera come to rest.
    void SetUp() override {
        PlayTest::SetUp();
        StandAt(At());
        Frames(20);
    }

    // Looked up at each call, so these stay right after a restart has replaced the player.
    static PlayerGo& View() { return *Body().PlayerGo(); }
    static CameraController& Rig() { return *Player().Camera(); }
    static Engine::Transform& Eye() { return Rig().GetTransform(); }
    static HandsController& Hands() { return *Player().HandsController(); }
    static IGameSettings& Settings() { return *Locator().GameSettings(); }
    static Vector2 Middle() { return Vector2(float(Engine::Graphics::Width()), float(Engine::Graphics::Height())) / 2; }

    static void Frames(int count) {
        for (int i = 0; i < count; i++) {
            // Settles after each step, so that work begun in one frame is done before the next.
            Engine::Step(Frame);
            Engine::Settle();
        }
    }
    // Holds the key for the given frames, then gives the release a frame of its own to be noticed.
    static void Press(int key, int frames = 1) {
        Engine::Input::PressKey(key);
        Frames(frames);
        Engine::Input::ReleaseKey(key);
        Frames(1);
    }
    static void Choose(CamType type) {
        Settings().SetCamType(int(type));
        // Two thirds of a second for the camera to reach its new place.
        Frames(20);
    }
    static std::shared_ptr<Item> Take(ItemId id, uint8_t decor = 0) {
        const auto item = ItemSet::GetItemClone(id, decor, 1);
        Player().TakeItemInHand(item);
        return item;
    }
};

}  // namespace Vantor::Cubora
