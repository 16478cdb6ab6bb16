/*
 * Checks which way blocks face, and which half of a cell they take, when they are built looking in
 * each of the four directions. OnTheFloor and OnAWall do the rounds: they aim, tap, hand the cell
 * to the test's check and then dig the block up again through ExpectBack. Each round must leave
 * its place empty, because the next item is built on the same cells. The last test uses Place
 * instead and sets up whole rows, for pictures if a folder is given.
 */
#include "building/BuildingPlay.h"
#include "common/DirectionExtension.h"
#include "common/Vector3iExtension.h"
#include "entities/movement/ColumnProbe.h"
#include "support/Pictures.h"
#include "support/Screen.h"
#include "ui/UIManager.h"
#include "world/blocks/Is.h"

namespace Vantor::Cubora {

// Builds with the mouse, as a player who stands three cells away and looks each way in turn.
struct Facing : BuildingPlay {
    using Check = std::function<void(Vector3i cell, Direction look)>;

    // A fixed size of 960 by 540 is used when pictures are wanted; otherwise the default options
    // do.
    Facing() : BuildingPlay(GameType::Survival, Pictures::Folder() ? Pictures::Options(960, 540) : Engine::Options{}) {}

    void SetUp() override {
        BuildingPlay::SetUp();
        // Clears 21 by 21 cells around the player. The upper layer goes first, so that nothing
        // loses its support before its own turn.
        for (int x = -10; x <= 10; x++)
            for (int z = -10; z <= 10; z++)
                for (int y : {1, 0})
                    if (IdAt(At(x, y, z)) != ItemId::Air) Set(At(x, y, z), ItemId::Air);
    }
    static Vector3i Ahead(Direction look, int cells, int height = 0) {
        return At(0, height) + Utils::ToV3i(look) * cells;
    }
    static void TapWith(ItemId id, Engine::Vector3 point) {
        HoldOnly(id);
        LookAt(point);
        Tap();
        Ticks(8);
        // A sign opens its panel as soon as it stands. The panel has to be filled in and closed
        // before the test can go on.
        if (UIManager::Instance().IsOpen(PanelType::SignPanel)) {
            ASSERT_TRUE(Screen::Type("Input", "Here"));
            ASSERT_TRUE(Screen::Tap("OkButton"));
        }
        EXPECT_TRUE(Carried().empty()) << "it is built and paid for";
    }
    // Digging the cell gives the one item back, and leaves nothing of it.
    static void ExpectBack(ItemId id, Vector3i dug, Vector3i cell) {
        // Empties the backpack too, so that Owned counts nothing but what this digging gives back.
        HoldOnly(ItemId::Diamon_Pickaxe);
        Dig(dug);
        Ticks(2);
        // The player may have picked the item up within the two ticks, so both places are added.
        EXPECT_EQ(Lying()[id] + Owned(id), 1);
        for (Vector3i step : Vector3i::Directions27) {
            // Looks at the cell's own layer and the one above, 18 cells in all, which also finds
            // the other half of a door or a bed. The layer below may be the floor and is left out.
            if (step.y >= 0) {
                EXPECT_EQ(ToString(IdAt(cell + step)), "Air");
            }
        }
        Drops().RemoveAllItems();
    }

    static void OnTheFloor(ItemId id, const Check& check) {
        for (Direction look : All4()) {
            SCOPED_TRACE(ToString(id) + " looking " + ToString(look));
            const Vector3i cell = Ahead(look, 3);
            // Half a cell below the middle of the empty cell is the top of the floor beneath it.
            TapWith(id, Utils::ToV3(cell) + Engine::Vector3::Down * 0.5f);
            check(cell, look);
            ExpectBack(id, cell, cell);
        }
    }
    // `height` above the middle of a block of stone.
    static void OnAWall(ItemId id, float height, bool comesOffWithIt, const Check& check) {
        for (Direction look : All4()) {
            SCOPED_TRACE(ToString(id) + " looking " + ToString(look));
            // The wall stands one cell farther along the look than the cell to be filled, so the
            // player sees the face that borders on that cell.
            const Vector3i cell = Ahead(look, 3, 1), wall = Shift(cell, look);
            Set(wall, ItemId::Stone);
            TapWith(id, Utils::ToV3(wall) - Utils::ToV3(look) * 0.5f + Engine::Vector3::Up * height);
            check(cell, look);
            // What doesn't hang on the wall is dug by itself. The stone has to go beforehand, or
            // ExpectBack would find it next to the cell.
            if (!comesOffWithIt) Set(wall, ItemId::Air);
            // For hanging things the wall is dug and not the thing, which proves that it comes off
            // by itself and still gives its item back.
            ExpectBack(id, comesOffWithIt ? wall : cell, cell);
        }
    }
    static void FacesThePlayer(Vector3i cell, Direction look) {
        EXPECT_EQ(ToString(CellAt(cell).FaceDirection()), ToString(Anti(look)));
    }
    // The look is turned round here and once more in FacesThePlayer, so the face is compared with
    // the look itself.
    static void FacesAway(Vector3i cell, Direction look) { FacesThePlayer(cell, Anti(look)); }
    static void HoldsOnAhead(Vector3i cell, Direction look) {
        EXPECT_EQ(ToString(CellAt(cell).OverlayDirection()), ToString(look));
    }
};

TEST_F(Facing, WhatHasAFrontTurnsItToThePlayer) {
    using enum ItemId;
    for (ItemId id : {Furnace, Chest, Pumpkin, Dispenser, Dropper, Piston, Sticky_Piston, Anvil, Oak_fence_gate,
                      Sign_item, Redstone_Repeater_inactive, Redstone_Comparator})
        OnTheFloor(id, FacesThePlayer);
    OnTheFloor(Observer, FacesAway);
}

TEST_F(Facing, StairsAndSlopesRiseAwayFromThePlayer) {
    for (ItemId id : {ItemId::Oak_Wood_Stairs, ItemId::SlopeConcrete}) {
        OnTheFloor(id, [](Vector3i cell, Direction look) {
            auto heightAt = [&](float ahead) {
                const Engine::Vector3 point = Utils::ToV3(cell) + Utils::ToV3(look) * ahead;
                return ColumnProbe::GetStairsLikeBlockHeight(CellAt(cell), cell, point);
            };
            // The near half is a step of 0.5 and the far half reaches 1, measured 0.3 before and
            // behind the middle.
            EXPECT_EQ(std::pair(heightAt(-0.3f), heightAt(0.3f)), std::pair(0.5f, 1.0f));
        });
    }
}

TEST_F(Facing, ADoorStandsAcrossTheWayAndABedLiesAlongIt) {
    for (ItemId id : {ItemId::Wooden_door, ItemId::Iron_Door}) {
        OnTheFloor(id, [id](Vector3i cell, Direction look) {
            // The upper half of a door is a block with the same id.
            EXPECT_EQ(IdAt(Up(cell)), id);
            HoldKeys({'w'}, 30);
            // The player walks against the closed door and is stopped about 0.8 before the cell's
            // middle, measured along the look. A door placed along the way would let him come
            // closer or pass.
            EXPECT_NEAR(Engine::Dot(Player().TrPosition() - Utils::ToV3(cell), Utils::ToV3(look)), -0.8f, 0.15f);
            // The next direction is aimed from the starting point, so he has to be back there.
            StandAt(At());
        });
    }
    OnTheFloor(ItemId::Bed, [](Vector3i cell, Direction look) {
        // The second half lies one cell farther along the look.
        EXPECT_EQ(std::pair(IdAt(cell), IdAt(Shift(cell, look))), std::pair(ItemId::Bed, ItemId::Bed));
    });
}

TEST_F(Facing, WhatHangsOnAWallComesOffWithIt) {
    using enum ItemId;
    // A lever or a button can lie on other faces too, so the side it holds on to is compared with
    // the wall that was tapped.
    for (ItemId id : {Sign_item, Item_Frame, Painting, Torch, Ladder, Lever, Wooden_Button, Tripwire_Hook})
        OnAWall(id, 0, true, HoldsOnAhead);
}

TEST_F(Facing, TheHalfOfTheWallThatIsTappedChoosesTheHalfOfTheCell) {
    for (bool upper : {false, true}) {
        // Measured from the middle of the wall's face, 0.3 up or down falls clearly into one half.
        const float height = upper ? 0.3f : -0.3f;
        OnAWall(ItemId::Wooden_Trapdoor, height, false, [=](Vector3i cell, Direction look) {
            HoldsOnAhead(cell, look);
            // The trapdoor keeps its half as a number: 0 for the upper one, 2 for the lower.
            EXPECT_EQ(CellAt(cell).AdditionalData(), upper ? 0 : 2);
        });
        OnAWall(ItemId::Stone_Slab, height, false,
                [=](Vector3i cell, Direction) { EXPECT_EQ(Is::SlabUpsideDown(CellAt(cell)), upper); });
        OnAWall(ItemId::Brick_Stairs, height, false, [=](Vector3i cell, Direction look) {
            // Tapping the upper half turns stairs upside down, but their front must still be
            // towards the player.
            FacesThePlayer(cell, look);
            EXPECT_EQ(Is::StairsLikeBlockUpsideDown(CellAt(cell)), upper);
        });
    }
    OnAWall(ItemId::Hopper, 0, false, FacesAway);
}

// One picture for each way; all four should be alike.
TEST_F(Facing, ARowOfEveryFamilyStandsWhicheverWayThePlayerLooks) {
    using enum ItemId;
    for (Direction look : All4()) {
        // At right angles to the look. Eleven blocks, starting 5 steps to one side, run from -5 to
        // 5 and so stand centred before the player.
        const Vector3i aside = Cross(Vector3i::Up, Utils::ToV3i(look)), start = Ahead(look, 9) - aside * 5;
        Vector3i cell = start;
        for (ItemId id : {Bed, Oak_Wood_Stairs, SlopeConcrete, Furnace, Chest, Piston, Observer, Oak_fence_gate,
                          Redstone_Repeater_inactive, Anvil, Wooden_door}) {
            // The row is 9 cells away from the middle, so it is built by Place, with the look
            // handed over instead of taken from the camera.
            EXPECT_TRUE(Place(id, Down(cell), Direction::Up, look).Success) << ToString(id);
            cell += aside;
        }
        cell = start + Vector3i::Up * 2;
        for (ItemId id : {Item_Frame, Painting, Torch, Ladder, Lever, Stone_Button, Tripwire_Hook, Wooden_Trapdoor,
                          Hopper, Vines}) {
            // Each hanging thing gets a stone of its own behind it, two cells above the first row.
            Set(Shift(cell, look), Stone);
            EXPECT_TRUE(Place(id, Shift(cell, look), Anti(look), look).Success) << ToString(id);
            cell += aside;
        }
        // Five cells before the row. The checks above run in any case; moving and looking matter
        // for the picture.
        StandAt(Ahead(look, 4));
        LookAt(Utils::ToV3(Ahead(look, 9, 1)));
        Ticks(10);
        if (Pictures::Folder()) Pictures::Take("Facing" + ToString(look));
    }
}

}  // namespace Vantor::Cubora
