/*
 * Puts other players into the world as Friend objects and checks how their avatars follow them.
 * Stand and Entity->Put feed in a position, yaw and look target; frames or ticks must then pass
 * before the avatar, its head, its shadow or the cells around it reflect them. The tests cover
 * movement, arrival inside blocks, armour, digging and hiding. The last fixture takes pictures of
 * the same avatars for a person to look at.
 */
#include "avatar/AvatarTest.h"
#include "entities/TemplateManager.h"
#include "entities/views/Shadow.h"
#include "player/avatar/HeadController.h"
#include "player/avatar/SkinsManager.h"
#include "player/avatar/remote/SpectatorGO.h"
#include "player/spare/SyncTransform.h"
#include "shared/types/BlockDatas.h"
#include "support/Friend.h"
#include "support/Pictures.h"
#include "support/Screen.h"
#include "tileentities/Door.h"

namespace Vantor::Cubora {

class Others : public AvatarTest {
protected:
    Others() : AvatarTest(GameType::Creative, Pictures::Options(1280, 720)) {}
    void SetUp() override {
        // Both waits come after the base setup, which provides the Locator's services. The tests
        // compare skin textures and make friends at once, so templates and skins have to be there
        // first.
        AvatarTest::SetUp();
        Until([] { return Locator().TemplateManager()->LoadCompleted.WasCalled(); });
        Until([] { return Locator().SkinsManager()->Initialized().WasCalled(); });
    }
    static void Shot(const std::string& name, int frames = 5) {
        // The frames run before the picture, so that poses and the camera can settle. Zero takes
        // the scene exactly as it stands.
        Frames(frames);
        Pictures::Take("others-" + name);
    }
};

TEST_F(Others, AFriendGoesWhereTheNetworkSaysAndIsReportedThere) {
    // Skin 99 is unknown, so the first of the girls' skins is expected.
    Friend ann("abcdefg", "Ann", 0, 99);
    EXPECT_EQ(ann.Avatar->Body().Allbody()->SharedMaterial()->MainTexture(),
              Locator().SkinsManager()->SkinDatasGirl().at(0)->Texture());
    std::vector<Vector3i> cells, chunks;
    ann.Avatar->OnPlayerWorldPosChange.Add([&](auto*, Vector3i, Vector3i now) { cells.push_back(now); });
    ann.Avatar->OnPlayerChunkPosChange.Add([&](auto*, Vector3i, Vector3i now) { chunks.push_back(now); });
    // Chunk corners are multiples of 16, rounded down. -7 belongs to -16, -17 to -32 and -20 to
    // -32, so the step from -7 to -17 crosses a chunk border. Truncating toward zero would give
    // the wrong corners.
    const Vector3i west{-7, At().y, -20}, further{-17, At().y, -20};
    ann.Stand(west, 0);
    Ticks(2);
    ann.Stand(further, 0);
    Ticks(2);
    EXPECT_EQ(cells, (std::vector{west, further}));
    EXPECT_EQ(chunks, (std::vector{Vector3i(-16, 0, -32), Vector3i(-32, 0, -32)}));

    const auto stateAfter = [&](float step) {
        // The step is added to where the avatar is now, not to the last target, so each call moves
        // it by exactly that much in one frame. The border between idle and walking lies between
        // 0.003 and 0.004.
        ann.Entity->Put(ann.Avatar->TrPosition() + Vector3{step, 0, 0}, 0, {});
        Engine::Step(Frame);
        return ann.Avatar->Body().MoveState();
    };
    EXPECT_EQ(stateAfter(0.004f), MoveAnimState::Walk);
    EXPECT_EQ(stateAfter(0.003f), MoveAnimState::Idle);

    // The two small steps add up to 0.007, which must not change the cell.
    EXPECT_EQ(ann.Avatar->Creature()->VoxelPosition(), further);
    ann.Avatar->PlayerData()->DimensionType = DimensionType::Nether;
    Frames(1);
    EXPECT_FALSE(ann.Avatar->Body().GetObject().ActiveInHierarchy());
}

TEST_F(Others, AFriendsHeadTurnsGentlyUnlessItIsFarBehind) {
    Friend ben("hijklmn", "Ben", 1, 0);
    const Vector3 place = Utils::ToV3(At(0, 0, 3));
    const auto looksAt = [&](Vector3 point) {
        ben.Entity->Put(place, 0, point);
        Frames(1);
        return ben.Avatar->Body().HeadController()->LookAtPosition();
    };
    // The first target is taken over exactly and becomes the start for the next one. The second,
    // 4.5 nearer, is reached gradually, so after one frame the look point lies strictly between
    // the two. The third is further from there than 4.5, and the head jumps to it.
    EXPECT_EQ(looksAt(place + Vector3{0, 1, 6}), place + Vector3(0, 1, 6));
    const Vector3 between = looksAt(place + Vector3{0, 1, 1.5f});
    EXPECT_TRUE(between.z < place.z + 6 && between.z > place.z + 1.5f);
    EXPECT_EQ(looksAt(place + Vector3{0, 1, -3}), place + Vector3(0, 1, -3));
}

TEST_F(Others, AFriendIsntBuriedWhereHeArrives) {
    const Vector3i home = At(2, 0, 2);
    // The saved spawn position puts him inside the stone from the start. Nothing may be cleared
    // until the network has told where he stands, which is what IsReady reports.
    Locator().GameData()->GetPlayerData("abcdefg")->SpawnPosition = home;
    // Three stones: one at the feet, one at the head and one above. A body fills two cells, so the
    // third has to survive.
    for (const int height : {0, 1, 2}) Put(home + Vector3i(0, height, 0), BlockData(ItemId::Stone));
    Friend ann("abcdefg", "Ann", 0, 0);
    Frames(2);
    EXPECT_FALSE(ann.Avatar->IsReady());
    ann.Stand(home, 0);
    Frames(2);
    EXPECT_TRUE(ann.Avatar->IsReady());
    EXPECT_EQ(World().GetBlock(home).ItemId(), ItemId::Air);
    EXPECT_EQ(World().GetBlock(home + Vector3i(0, 1, 0)).ItemId(), ItemId::Air);
    EXPECT_EQ(World().GetBlock(home + Vector3i(0, 2, 0)).ItemId(), ItemId::Stone);
    // Clearing happens once, on arrival. A block put at his feet later stays.
    Put(home, BlockData(ItemId::Stone));
    Frames(2);
    EXPECT_EQ(World().GetBlock(home).ItemId(), ItemId::Stone);
}

TEST_F(Others, AFriendLeavesWhatDoesNotBuryHimWhereHeArrives) {
    const Vector3i home = At(2, 0, 2);
    // A block buries him if it fills the feet or the head cell. A door open or shut, a carpet, a
    // pressure plate and a slab of height 7 leave room and must stay as they were. In both buried
    // cases the other cell is air already, so air is expected in the two cells alike.
    const struct {
        BlockData Feet, Head;
        bool IsBuried;
    } cases[] = {
        {Door::MakeCell(ItemId::Wooden_door, Direction::North, 0),
         Door::MakeCell(ItemId::Wooden_door, Direction::North, Door::UpperHalf), false},
        {Door::MakeCell(ItemId::Wooden_door, Direction::East, Door::Open),
         Door::MakeCell(ItemId::Wooden_door, Direction::East, Door::Open | Door::UpperHalf), false},
        {BlockData({.ItemId = ItemId::Carpet, .Height = 1}), BlockDatas::AirBlock, false},
        {BlockData({.ItemId = ItemId::Stone_Pressure_Plate, .Height = 2, .Face = Direction::Down}),
         BlockDatas::AirBlock, false},
        {BlockData({.ItemId = ItemId::Stone_Slab, .Height = 7}), BlockDatas::AirBlock, false},
        {BlockData(ItemId::Stone), BlockDatas::AirBlock, true},
        {BlockDatas::AirBlock, BlockData(ItemId::Glass), true},
    };
    // The blocks and the spawn position are set before the friend is made, as arrival is what is
    // tested. He goes out of scope at the end of each pass, so the next one is a new arrival under
    // the same id.
    for (const auto& [feet, head, isBuried] : cases) {
        Put(home, feet);
        Put(home + Vector3i::Up, head);
        Locator().GameData()->GetPlayerData("abcdefg")->SpawnPosition = home;
        Friend ann("abcdefg", "Ann", 0, 0);
        ann.Stand(home, 0);
        Frames(2);
        EXPECT_TRUE(ann.Avatar->IsReady());
        const auto at = [](Vector3i cell) {
            BlockData block = World().GetBlock(cell);
            block.SetExtraData(0);  // in which circuits note that a door is open
            return block;
        };
        EXPECT_EQ(at(home), isBuried ? BlockDatas::AirBlock : feet) << feet.ToString();
        EXPECT_EQ(at(home + Vector3i::Up), isBuried ? BlockDatas::AirBlock : head) << head.ToString();
    }
}

TEST_F(Others, AFlyingFriendHasNoShadowAtHisFeet) {
    Friend ann("abcdefg", "Ann", 0, 0);
    const auto hasShadow = [&](int height) {
        ann.Stand(At(0, height, 3), 0);
        Frames(2);
        return ann.Avatar->Body().GetObject().GetComponentInChildren<Shadow>() != nullptr;
    };
    // The third call returns to the ground, to show that the shadow comes back after a flight.
    EXPECT_TRUE(hasShadow(0));
    EXPECT_FALSE(hasShadow(3));
    EXPECT_TRUE(hasShadow(0));
}

TEST_F(Others, AFriendWearsFourPiecesAndEndsEveryDig) {
    Friend ben("hijklmn", "Ben", 1, 0);
    const auto helmet = ItemSet::GetItemClone(ItemId::Iron_Helmet, 0);
    SpectatorGO& body = ben.Avatar->Body();
    // Valid indices run from 0 to 3, with the boots at 0 and the helmet at 3. One step outside on
    // either side must change nothing.
    for (const int index : {-1, 4}) ben.Avatar->UpdateArmor(index, helmet.get());
    EXPECT_FALSE(body.Helmet()->Enabled() || body.Boots()->Enabled());
    ben.Avatar->UpdateArmor(3, helmet.get());
    EXPECT_TRUE(body.Helmet()->Enabled() && !body.Boots()->Enabled());
    ben.Avatar->UpdateArmor(3, nullptr);
    EXPECT_FALSE(body.Helmet()->Enabled());

    ben.Avatar->PlayDigAnimation();
    // Nobody ends the dig by a call. It is still running after 10 frames and has to be over by
    // itself after 20.
    Frames(10);
    EXPECT_TRUE(body.Animator()->GetBool("Dig"));
    Frames(10);
    EXPECT_FALSE(body.Animator()->GetBool("Dig"));
}

TEST_F(Others, ABodyGlidesToANearPlaceAndJumpsToAFarOne) {
    const Engine::Ref<Engine::SceneObject> body = Engine::SceneObject::Create("Body");
    SyncTransform sync(Player(), body->GetTransform());
    const auto secondsTo = [&](Vector3 place) {
        sync.SetPosition(place);
        int frames = 0;
        // The loop ends on exact equality, so the glide must land on its target and not merely
        // come close. Otherwise this would run forever.
        for (; body->GetTransform().Position() != place; frames++) {
            Engine::Step(Frame);
            sync.UpdateTransform();
        }
        return float(frames) * Frame;
    };
    // The first way is 2 long and takes about 0.4 seconds. The second, from z 2 to z 8, is 6 long
    // and is covered in a single frame.
    EXPECT_NEAR(secondsTo({0, 0, 2}), 0.4f, 2 * Frame);
    EXPECT_FLOAT_EQ(secondsTo({0, 0, 8}), Frame);

    StandAt(At(), 359);
    // GetTransform tells whether the player has changed since the last call, so asking twice
    // without a move gives true and then false. Turning from 359 to 1 degree crosses the wrap and
    // still counts as a change.
    EXPECT_TRUE(sync.GetTransform());
    EXPECT_FALSE(sync.GetTransform());
    StandAt(At(), 1);
    EXPECT_TRUE(sync.GetTransform());
}

// Two who come into a world stand in one place, and neither shall see the other from within.
TEST_F(Others, WhoeverStandsAroundTheCameraIsntDrawn) {
    Friend ben("hijklmn", "Ben", 1, 0);
    StandAt(At());
    // In the same cell the friend would surround the camera and is hidden. One cell further on he
    // is drawn.
    for (const int distance : {0, 1}) {
        ben.Stand(At(0, 0, distance), 0);
        Frames(2);
        EXPECT_EQ(ben.Avatar->Body().GetObject().ActiveInHierarchy(), distance > 0);
    }
}

class OthersPictures : public Others {
protected:
    void SetUp() override {
        if (!Pictures::Folder()) GTEST_SKIP() << "needs PICTURES";
        Others::SetUp();
    }
    // GoogleTest runs TearDown even when SetUp has skipped the test. Without this check the base
    // would take down a world that was not set up.
    void TearDown() override {
        if (Pictures::Folder()) Others::TearDown();
    }
};

// Everything that is seen of other players, to be looked at.
TEST_F(OthersPictures, FromAllSidesInAllTheyDo) {
    Friend ann("abcdefg", "Ann", 0, 0), ben("hijklmn", "Ben the Builder", 1, 3);
    const std::array both{&ann, &ben};
    // Both in view, at a distance; they turn as far from their camera.
    const auto place = [&](int distance, float yaw, float pitch = 0) {
        // The camera looks toward growing z, so yaw 180 shows their faces and yaw 0 their backs.
        ann.Stand(At(-1, 0, distance), yaw, pitch);
        ben.Stand(At(1, 0, distance), yaw, pitch);
        LookAt(Utils::ToV3(At(0, 0, distance)) + Vector3{0, 0.7f, 0});
    };
    place(3, 180);
    Shot("front", 20);
    place(3, 90);
    Shot("side");
    place(3, 0, -40);
    Shot("back", 20);
    place(12, 180);
    Shot("far-12");
    // The second tap, after the distant picture, undoes this one for those that follow.
    Screen::Tap("CompassToggle");
    place(40, 180);
    Shot("far-40", 40);
    Screen::Tap("CompassToggle");

    place(3, 180);
    ann.Avatar->ShowMessage("Hello :)");
    ben.Avatar->ShowMessage("<color=red>Look what I have built over there!");
    const auto sword = ItemSet::GetItemClone(ItemId::Diamond_Sword, 0);
    ann.Avatar->TakeItemInHand(ItemSet::GetItemClone(ItemId::Crafting_Table, 0));
    ben.Avatar->TakeItemInHand(sword);
    Shot("speech");
    // The index counts from the boots up to the helmet, so both tables must keep that order. The
    // gold pieces are enchanted on a clone, for the picture to show both plain and enchanted
    // armour.
    for (int i = 0; i < 4; i++) {
        constexpr ItemId iron[]{ItemId::Iron_Boots, ItemId::Iron_Leggings, ItemId::Iron_Chestplate,
                                ItemId::Iron_Helmet};
        constexpr ItemId gold[]{ItemId::Golden_Boots, ItemId::Golden_Leggings, ItemId::Golden_Chestplate,
                                ItemId::Golden_Helmet};
        const auto glinting = ItemSet::GetItemClone(gold[i], 0);
        glinting->ItemProperties.Enchantment.Enchantments.push_back({1, EnchantmentType::Protection});
        ann.Avatar->UpdateArmor(i, ItemSet::GetItemClone(iron[i], 0).get());
        ben.Avatar->UpdateArmor(i, glinting.get());
    }
    Shot("armour", 130);
    for (const auto& other : both) other->Avatar->PlayDigAnimation();
    // Eight frames catch the dig in the middle, since it ends between 10 and 20. The 30 frames
    // after it let the avatars come to rest before the next gesture.
    Shot("dig", 8);
    Frames(30);
    for (const auto& other : both) other->Avatar->PlayAttackAnimation();
    Shot("strike", 4);
    Frames(30);
    for (const auto& other : both) other->Avatar->PlayPutAnimation();
    Shot("put", 4);
    for (const auto& other : both) {
        other->Avatar->TakeItemInHand(ItemSet::GetItemClone(ItemId::Bow, 0));
        other->Avatar->EnableBow(true, 1);
    }
    place(3, 120);
    Shot("bow", 20);
    for (const auto& other : both) other->Avatar->EnableBow(false, 0);
    place(3, 30);
    Shot("quiver", 20);
    for (int step = 0; step < 30; step++) {
        // Each frame moves them 0.12 toward each other along two neighbouring lanes. At step 12
        // each has gone 1.44 and at step 18 2.16. They start 4 apart and meet after 2, so one
        // picture shows them before they pass and the other after.
        const float way = float(step) * 0.12f;
        ann.Entity->Put(Utils::ToV3(At(-2, 0, 3)) + Vector3{way, 0, 0}, 90, Utils::ToV3(At(9, 1, 3)));
        ben.Entity->Put(Utils::ToV3(At(2, 0, 4)) - Vector3{way, 0, 0}, 270, Utils::ToV3(At(-9, 1, 4)));
        Frames(1);
        // No further frames here, for without new positions the walk would stop before the
        // picture.
        if (step == 12 || step == 18) Shot("walk-" + std::to_string(step), 0);
    }
    Settings().SetAlwaysNight(true);
    ann.Avatar->TakeItemInHand(ItemSet::GetItemClone(ItemId::Torch, 0));
    ben.Avatar->TakeItemInHand(nullptr);
    place(3, 180);
    Shot("night", 60);
    // Night is switched off before day is switched on, so that the two settings are not on
    // together.
    Settings().SetAlwaysNight(false);
    Settings().SetAlwaysDay(true);
    // 63 cells make a pool 9 wide and 7 deep, x from -4 to 4 and z from 2 to 8, around the friends
    // at distance 4.
    for (int i = 0; i < 63; i++) Put(At(i % 9 - 4, 0, i / 9 + 2), BlockData(ItemId::Flowing_Water));
    place(4, 180);
    Shot("water", 60);
    Settings().SetCamType(int(CamType::TPC));
    Shot("third-person", 30);
}

}  // namespace Vantor::Cubora
