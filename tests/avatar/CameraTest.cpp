/*
 * Checks where the camera stands, what it shows and when it gives way to first person. The tests
 * build walls around the player, turn or move it, let frames pass and then measure the camera
 * against the head. Two things are kept apart throughout: the view chosen in the settings, and the
 * one the camera really uses, which tight places can change for a while.
 */
#include "avatar/AvatarTest.h"
#include "common/Vector3Extension.h"
#include "player/avatar/IInputController.h"
#include "world/blocks/Block.h"
#include "world/blocks/BlockSet.h"

namespace Vantor::Cubora {

using CameraPlay = AvatarTest;

TEST_F(CameraPlay, PitchStopsAtItsLimits) {
    const struct {
        CamType type;
        bool inverted;
        float pitch;
    } cases[] = {{CamType::FPC, false, -80}, {CamType::FPC, true, 80}, {CamType::TPC, true, 75}};
    for (const auto& [type, inverted, pitch] : cases) {
        Settings().SetInversionY(inverted);
        Choose(type);
        // Five large pushes go far past the limit, so what remains is the limit itself.
        for (int i = 0; i < 5; i++) Rig().Look({0, 500});
        Frames(60);
        // Angles may come back as 280 instead of -80; the difference from 0 brings them to the
        // signed form.
        EXPECT_NEAR(Engine::DeltaAngle(0, Eye().EulerAngles().x), pitch, 0.5f);
    }
}

TEST_F(CameraPlay, WallsPullItInAndCornersMakeItFirstPersonForAWhile) {
    Choose(CamType::TPC);
    EXPECT_NEAR(Distance(Eye().Position(), Player().Head()->Position()), 5, 0.01f);
    for (int x = -2; x <= 2; x++)
        for (int y = 0; y < 4; y++) Put(At(x, y, -3), BlockData(ItemId::Stone));
    Frames(10);
    // The wall's near side is 2.5 behind the player, and the camera keeps half a block clear of
    // it: 2 instead of 5.
    EXPECT_NEAR(Distance(Eye().Position(), Player().Head()->Position()), 2, 0.1f);

    // Backing up to the wall leaves no room for the camera. It turns to first person with the
    // hands to match, but the player's choice in the settings stays, which is how it finds its way
    // back.
    Press('s', 30);
    EXPECT_EQ(Rig().CamType(), CamType::FPC);
    EXPECT_EQ(Settings().CamType(), int(CamType::TPC));
    EXPECT_EQ(&Hands().CurrentHand(), &Hands().FpHand());
    Press('w', 30);
    EXPECT_EQ(Rig().CamType(), CamType::TPC);
    EXPECT_NEAR(Engine::DeltaAngle(0, Eye().EulerAngles().y), 0, 1);
}

TEST_F(CameraPlay, AGapBehindItDoesNotDrawItOutOfTheHouse) {
    const auto distance = [] { return Distance(Eye().Position(), Player().Head()->Position()); };
    const auto build = [](ItemId block) {
        for (int x = -2; x <= 2; x++)
            for (int y = 0; y < 4; y++) Put(At(x, y, -3), BlockData(block));
    };
    Choose(CamType::TPC);
    build(ItemId::Stone);
    Frames(1);
    EXPECT_NEAR(distance(), 2, 0.1f) << "it draws near at once";
    build(ItemId::Air);
    Frames(4);
    // Coming in is immediate, going out is slow: after 4 frames the camera has covered less than
    // 0.6 of the 3 blocks back.
    EXPECT_LT(distance(), 2.6f);
    Frames(60);
    EXPECT_NEAR(distance(), 5, 0.01f);
}

static bool ShowsBody() {
    // The shift is done before the bit is picked, so this tests the one bit of the player's layer
    // in the camera's mask.
    return (CameraController::Instance()->MainCamera()->Mask() >> Engine::Layer::FromName("Player") & 1) != 0;
}

TEST_F(CameraPlay, PressedAgainstTheFaceItDoesNotShowTheBody) {
    Choose(CamType::SC);
    EXPECT_TRUE(ShowsBody());
    const Vector3i sides[]{Vector3i::Right, Vector3i::Left, Vector3i::Forward, Vector3i::Back};
    for (const ItemId block : {ItemId::Stone, ItemId::Air}) {
        // Blocks at head height on all four sides push the camera up against the face; the second
        // round takes them away and the body must show again.
        for (const Vector3i side : sides) Put(At(0, 1, 0) + side, BlockData(block));
        Frames(10);
        EXPECT_EQ(ShowsBody(), block == ItemId::Air);
    }
}

TEST_F(CameraPlay, OnlyInAShaftTheBodyIsLeftOutHoweverSteepTheView) {
    for (const ItemId walls : {ItemId::Air, ItemId::Stone}) {
        for (int x = -1; x <= 1; x++)
            for (int y = 0; y < 6; y++)
                for (int z = -1; z <= 1; z++)
                    if (x || z) Put(At(x, y, z), BlockData(walls));
        for (const float pitch : {-75.f, -65.f, -30.f, 30.f, 75.f}) {
            // Going through first person starts each pitch afresh, without anything left of the
            // one before.
            Choose(CamType::FPC);
            Choose(CamType::TPC);
            Rig().SetLook(0, pitch);
            Frames(60);
            EXPECT_EQ(ShowsBody(), walls == ItemId::Air) << pitch;
        }
    }
}

TEST_F(CameraPlay, ItNeverStandsInABlock) {
    // A fixed seed gives the same maze and the same looks on each run.
    Engine::Random::Seed(7);
    for (int i = 0; i < 260; i++) {
        const Vector3i cell =
            At(Engine::Random::Range(-7, 8), Engine::Random::Range(0, 4), Engine::Random::Range(-7, 8));
        // The player's own column stays free, or it would be buried at the start.
        if (cell.x != At().x || cell.z != At().z) Put(cell, BlockData(ItemId::Stone));
    }
    Engine::Input::PressKey('w');
    for (const CamType type : {CamType::TPC, CamType::SC}) {
        Settings().SetCamType(int(type));
        for (int frame = 0; frame < 900; frame++) {
            // A new random turn every 0.2 seconds, and every 5 seconds back to the start, so that
            // walking does not lead out of the maze.
            if (frame % 6 == 0) Rig().Look({Engine::Random::Range(-130.f, 130.f), Engine::Random::Range(-70.f, 70.f)});
            if (frame % 150 == 0) StandAt(At());
            Frames(1);
            // Stops at the first bad frame and names it. The eye's position is rounded to the cell
            // it is in.
            ASSERT_FALSE(BlockOf(World().GetBlockData(RoundToV3i(Eye().Position()))).IsCollider()) << frame;
        }
    }
}

TEST_F(CameraPlay, ASpiralEndsAndGivesViewAndInputBack) {
    bool done = false;
    // The callback refers to a local, so the test must not end before the spiral does.
    Rig().SpiralMoveAroundPoint(
        *Player().Head(),
        {.startSpeed = 5, .hideUI = true, .activateInputOnComplete = true, .onComplete = [&] { done = true; }});
    Frames(60);
    // Two seconds in, the camera is on its own way, still facing the head, and the keys do not
    // steer the player.
    EXPECT_TRUE(Rig().IsDetached());
    EXPECT_FALSE(Player().InputController()->InGameplay());
    EXPECT_LT(Angle(Eye().Forward(), Player().Head()->Position() - Eye().Position()), 10);
    Until([&] { return done; });
    Frames(2);
    EXPECT_EQ(Rig().CamType(), CamType::FPC);
    // Exactly at the head, with no smoothing left over from the flight.
    EXPECT_EQ(Eye().Position(), Player().Head()->Position());
    EXPECT_TRUE(Player().InputController()->InGameplay());
}

TEST_F(CameraPlay, AHeadInsideABlockForcesFirstPerson) {
    Choose(CamType::SC);
    // Puts stone into the head's own cell. The forced view lasts only as long as the block does.
    Put(At(0, 1, 0), BlockData(ItemId::Stone));
    Frames(5);
    EXPECT_EQ(Rig().CamType(), CamType::FPC);
    Put(At(0, 1, 0), BlockData(ItemId::Air));
    Frames(5);
    EXPECT_EQ(Rig().CamType(), CamType::SC);
}

}  // namespace Vantor::Cubora
