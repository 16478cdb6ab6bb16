#include "world/render/EntityCuller.h"

#include "StorageGame.h"
#include "blueprints/camera/IBlueprintCameraController.h"
#include "engine/graphics/Camera.h"
#include "engine/resources/Assets.h"
#include "player/ClientPlayerController.h"
#include "player/avatar/CameraController.h"

namespace Vantor::Cubora {

namespace {

// At the origin, looking along z; entities are shown up to 72 blocks away.
struct Onlooker : ClientPlayerController {
    Engine::Ref<CameraController> Rig = Engine::Instantiate(Engine::Assets::Load<CameraController>("Player/Camera"));
    Engine::Transform* CameraTr() const override { return &GetTransform(); }
    CameraController* Camera() const override { return Rig.Get(); }
    int SideSize() const override { return 6; }
};

// At the origin, looking the other way.
struct BackCamera : IBlueprintCameraController {
    // The lens sits on a scene object of its own, and the constructor turns it by 180 degrees to
    // face along negative z.
    Engine::Ref<Engine::Camera> Lens = Engine::SceneObject::Create("Blueprint")->AddComponent<Engine::Camera>();
    BackCamera() { Lens->GetTransform().SetEulerAngles({0, 180, 0}); }
    // Stays false even while the test plays an active blueprint camera, so the active state
    // reaches the culler through ActiveStateChanged.
    bool Enabled() const override { return false; }
    Engine::Camera* Camera() const override { return Lens.Get(); }
    IBlueprintMarker* Marker() const override { return nullptr; }
    BlueprintAnimation* Animation() const override { return nullptr; }
    IControllable& Controls() override { throw std::logic_error("It stands still"); }
    void StartMake() override {}
    void StartPlace(Blueprint&) override {}
    void FinishPlace(std::shared_ptr<Blueprint>, bool) override {}
    Engine::Ref<Engine::RenderTarget> EnableSnapshotCamera() override { return nullptr; }
    void Disable() override {}
    void VerticalMove(int) override {}
    void Zoom(int) override {}
};

struct GameWithBlueprints : StorageGame {
    // Mutable because the const getter below hands out a pointer through which the camera can be
    // changed.
    mutable BackCamera Blueprint;
    ServicePtr<IBlueprintCameraController> BlueprintCamera() const override { return &Blueprint; }
};

struct Creature : TestPlayer {
    Engine::Vector3 Place;
    Cubora::Chunk* Column = nullptr;
    // Visible changes only in the two callbacks below, so it records what the culler last
    // announced.
    bool Visible = false, Always = false;
    Engine::Vector3 Position() const override { return Place; }
    Cubora::Chunk* Chunk() const override { return Column; }
    bool IsVisible() const override { return Visible; }
    bool IsAlwaysVisible() const override { return Always; }
    void OnBecameVisible() override { Visible = true; }
    void OnBecameInvisible() override { Visible = false; }
};

}  // namespace

class EntityCullerTest : public GameTest {
protected:
    EntityCullerTest() {
        Player->Rig->MainCamera()->SetFieldOfView(60);
        Pig.Column = &Game.Load(0, 0);
    }
    bool IsSeenAt(Engine::Vector3 place) {
        Pig.Place = place;
        Culler.CheckVisibility();
        return Pig.Visible;
    }

    GameWithBlueprints Game;
    Engine::Ref<Onlooker> Player = Engine::SceneObject::Create("Player")->AddComponent<Onlooker>();
    Creature Pig;
    // Declared last: it is built from the three members above and is destroyed before them.
    EntityCuller Culler{&Game, Player.Get(), Pig};
};

TEST_F(EntityCullerTest, WhatIsNearOrInThePictureIsShown) {
    struct Case {
        Engine::Vector3 Place;
        bool IsSeen, IsClose, IsTooFar;
    };
    // Closeness ends between 19 and 21 blocks, and within it even a creature behind the camera is
    // shown. At {30, 0, 30} it is 45 degrees to the side and still in the picture, at {45, 0, 30}
    // about 56 degrees and out of it. {0, 50, 5} is steeply overhead, yet expected to be seen.
    const Case cases[] = {
        {{0, 0, 71}, true, false, false},   {{0, 0, 73}, false, false, true},  {{0, 0, -19}, true, true, false},
        {{0, 0, -21}, false, false, false}, {{30, 0, 30}, true, false, false}, {{45, 0, 30}, false, false, false},
        {{0, 50, 5}, true, false, false},
    };
    for (const Case& testCase : cases) {
        SCOPED_TRACE(&testCase - cases);
        EXPECT_EQ(IsSeenAt(testCase.Place), testCase.IsSeen);
        EXPECT_EQ(Pig.IsCloseToCamera, testCase.IsClose);
        EXPECT_EQ(Pig.IsTooFarFromCamera, testCase.IsTooFar);
    }
    // Without a chunk even a spot straight ahead is hidden, while IsAlwaysVisible outweighs both
    // the missing chunk and the distance.
    Pig.Column = nullptr;
    EXPECT_FALSE(IsSeenAt({0, 0, 30}));
    Pig.Always = true;
    EXPECT_TRUE(IsSeenAt({0, 0, -500}));
}

TEST_F(EntityCullerTest, TheBlueprintCameraCountsWhileItIsActive) {
    for (bool active : {true, false}) {
        Game.Blueprint.ActiveStateChanged.Raise(active);
        // 40 blocks is beyond the close range, so only the direction of the view decides here.
        EXPECT_EQ(IsSeenAt({0, 0, -40}), active);
        EXPECT_EQ(IsSeenAt({0, 0, 40}), !active);
    }
    Culler.Dispose();
    // The last pass of the loop left the creature visible. After Dispose a check no longer hides
    // it, though it now stands behind the player's camera.
    EXPECT_TRUE(IsSeenAt({0, 0, -40})) << "it stays as it was";
}

}  // namespace Vantor::Cubora
