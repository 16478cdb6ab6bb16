/*
 * Checks blocks that show something of their own in the scene: signs their text, item frames their
 * piece, spawners the creature in their cage. The tests compare the block's state with the number
 * of views found in the scene, so a view left behind or made twice is noticed. Most run on the
 * shared station, while GeneratedSpawners enters a generated world and looks for a spawner there.
 */
#include "StationTest.h"
#include "engine/ui/Text.h"
#include "entities/ai/SpawnManagerBase.h"
#include "entities/views/EntityGo.h"
#include "items/ItemGO.h"
#include "tileentities/ItemFrame.h"
#include "tileentities/MobSpawner.h"
#include "tileentities/MobSpawnerManager.h"
#include "tileentities/SignGO.h"
#include "tileentities/SignManager.h"
#include "world/blocks/BlockHelper.h"

namespace Vantor::Cubora {

namespace {

using Signs = StationTest;
using ItemFrames = StationTest;
using Spawners = StationTest;
using GeneratedSpawners = GameSession;

// Reads the views in the scene and not the sign manager, so it tells what is on display. Callers
// compare the texts without regard to order.
std::vector<std::string> ShownSignTexts() {
    std::vector<std::string> texts;
    for (const auto& sign : Engine::Scenes::FindAll<SignGO>()) texts.push_back(sign->Text().GetText());
    return texts;
}

// Sees no further than GetNearbyEntities does, so a creature that has wandered out of that range
// is not counted.
int CountCreatures(EntityId kind, Vector3i around) {
    const auto nearby = IServiceLocator::Current().SpawnManager()->GetNearbyEntities(around);
    return static_cast<int>(std::ranges::count(nearby, kind, &Entity::Id));
}

}  // namespace

TEST(SignText, BreaksLongRuns) {
    // A run breaks after ten characters. A space starts a new run and counts as its first
    // character, so "a bcdefghijkl" breaks after the space and nine letters. Characters are
    // counted, not bytes: ten ä take 20 bytes in UTF-8 and still fit, and an emoji counts as one.
    const std::pair<const char*, const char*> rows[] = {
        {"ABCDEFGHIJKLMNOPQRSTUVWXY", "ABCDEFGHIJ\nKLMNOPQRST\nUVWXY"},
        {"abcdefghij abcdefghi ab", "abcdefghij abcdefghi ab"},
        {"a bcdefghijkl", "a bcdefghij\nkl"},
        {"ääääääääääö", "ääääääääää\nö"},
        {"abcdefghi😀x", "abcdefghi😀\nx"},
    };
    for (const auto& [text, lines] : rows) EXPECT_EQ(Sign::FormatText(text), lines);
}

TEST_F(Signs, AreWrittenOnceAndShownAsTyped) {
    const Vector3i post = At(-1, 0, 2), wall = At(1, 1, 3), hanging = At(1, 1, 2);
    StandAt(At());
    Build(ItemId::Sign_item, post);
    ASSERT_TRUE(Screen::Type("Input", "  To the old mine, and mind the gap 😀"));
    Picture("SignPanel");
    ASSERT_TRUE(Screen::Tap("OkButton"));
    // The sign already has its text, so this second one must be ignored.
    Tiles().SignManager()->ComplementText(post, "again");

    Put(wall, BlockData(ItemId::Stone));
    Give(ItemId::Sign_item);
    Use(wall, Vector3i::Back);
    // The panel must not open with the text of the previous sign.
    EXPECT_EQ(Screen::TextOf("Input/Area/Text"), "");
    // Tags are kept as typed, while the first sign lost its leading spaces and its emoji.
    ASSERT_TRUE(Screen::Type("Input", "<b>Home"));
    Screen::PressKey(Engine::Key::Return);
    Ticks(3);
    EXPECT_THAT(ShownSignTexts(), testing::UnorderedElementsAre("To the old mine, and mind the gap", "<b>Home"));
    LookAt(Utils::ToV3(At(0, 0, 3)) + Engine::Vector3::Up * 0.3f);
    Picture("Signs");

    // The hanging sign is flat against the stone behind it, so the dig aims near the far edge of
    // its cell.
    Dig(hanging, {0, 0, 0.45f});
    EXPECT_THAT(ShownSignTexts(), testing::SizeIs(1));
}

TEST_F(Signs, CloseTheirPanelWhenTheyAreGoneOrFar) {
    StandAt(At());
    Build(ItemId::Sign_item, At(0, 0, 2));
    // Takes the sign away while its panel is still open; within two ticks a dialog has to appear
    // instead.
    Tiles().UnregisterTileEntity(Cell(At(0, 0, 2)), At(0, 0, 2));
    Ticks(2);
    ASSERT_TRUE(IsOpen(PanelType::DialogPanel));
    ASSERT_TRUE(Screen::Tap("OkButton"));
    EXPECT_EQ(UIManager::Instance().ActivePanel()->Type(), PanelType::PlayerHUDPanel);

    Build(ItemId::Sign_item, At(1, 0, 2));
    ASSERT_TRUE(IsOpen(PanelType::SignPanel));
    // Eight cells away from the sign is too far to go on writing.
    StandAt(At(9, 0, 2));
    Ticks(2);
    EXPECT_FALSE(IsOpen(PanelType::SignPanel));
}

TEST_F(ItemFrames, HoldOnePieceTurnItAndGiveItBack) {
    const Vector3i place = At(0, 1, 2);
    // A point near the far edge of the cell, where the frame lies against its stone.
    const Engine::Vector3 middle = Utils::ToV3(place) + Engine::Vector3(0, 0, 0.45f);
    StandAt(At());
    Put(place + Vector3i::Forward, BlockData(ItemId::Stone));
    Give(ItemId::Item_Frame);
    Use(place + Vector3i::Forward, Vector3i::Back);
    const auto frame = Tiles().GetItemFrame(place);
    ASSERT_TRUE(frame);

    Give(ItemId::Stick, 20);
    TapPoint(middle);
    EXPECT_EQ(Owned(ItemId::Stick), 19);
    EXPECT_EQ(frame->Item()->StackCount(), 1);
    // Each round reads the level and then taps once more. The piece starts at 0, goes on to 2 and
    // up to 9, then returns to 2; level 1 never appears.
    for (int level : {0, 2, 3, 4, 5, 6, 7, 8, 9, 2}) {
        EXPECT_EQ(frame->Level(), level);
        TapPoint(middle);
    }
    EXPECT_EQ(Engine::Scenes::FindAll<ItemGO>().size(), 1u);

    // Holding takes out the piece but must leave the frame itself, with its level back at 0.
    HoldUntil([&] { return !frame->Item(); });
    EXPECT_EQ(Cell(place).ItemId(), ItemId::Item_Frame);
    EXPECT_EQ(frame->Level(), 0);
    // The player steps into the cell to collect the piece: 19 sticks and the returned one make 20
    // again.
    StandAt(At(0, 0, 2));
    Ticks(60);
    EXPECT_EQ(Owned(ItemId::Stick), 20);
    EXPECT_TRUE(Engine::Scenes::FindAll<ItemGO>().empty());
}

TEST_F(ItemFrames, ShowEveryShapeInThePlaneOfTheirWall) {
    using enum ItemId;
    const ItemId shown[] = {Apple, Iron_Sword, Cobblestone, Furnace, Oak_Fence, Stone_Slab, Bow, Wooden_Trapdoor};
    for (int i = 0; i < std::ssize(shown); i++) {
        // Lays the eight pieces out in two rows of four, columns -2 to 1 and heights 1 and 2.
        // Piece 5, for example, hangs in column -1 at height 2.
        const Vector3i place = At(i % 4 - 2, 1 + i / 4, 3);
        Put(place + Vector3i::Forward, BlockData(Stone));
        // Put bypasses normal placing, so width, face, overlay and the direction inside
        // AdditionalData are filled in by hand.
        Put(place, BlockData({.ItemId = Item_Frame,
                              .Width = 1,
                              .Face = Direction::South,
                              .Overlay = Direction::North,
                              .AdditionalData = BlockHelper::AddDirectionToByte(0, Direction::South)}));
        const auto item = ItemSet::GetItemClone(shown[i], 0, 1);
        Tiles().GetItemFrame(place)->SetItem(item.get());
        for (Direction face : {Direction::South, Direction::East, Direction::North, Direction::West}) {
            const auto turned = [&](uint8_t step) {
                const Engine::Vector3 angles = ItemFrame::GetRotation(*item, face, step);
                return Engine::Quat::Euler(angles.x, angles.y, angles.z);
            };
            const Engine::Vector3 normal = Utils::ToV3(face);
            // The inverse of step 0 takes the wall's normal into the item's own space and step 3
            // brings it back. It returns unchanged if the piece turns about that normal; any tilt
            // out of the wall's plane would move it.
            EXPECT_LT((turned(3) * (turned(0).Inverse() * normal) - normal).Length(), 0.01f) << ToString(shown[i]);
        }
    }
    StandAt(At());
    Ticks(5);
    LookAt(Utils::ToV3(At(0, 1, 3)) + Engine::Vector3(-0.5f, 0.5f, 0));
    Picture("Frames");
    EXPECT_EQ(Engine::Scenes::FindAll<ItemGO>().size(), std::size(shown));
}

TEST_F(Spawners, WorkForANearPlayerAndMonstersOnlyInTheDark) {
    const Vector3i place = At(0, 0, 3);
    // With this off, the zombies counted below must come from the spawner.
    Locator().SpawnManager()->DisableSpawn = true;
    SetTimeOfDay(6000);
    StandAt(At());
    Put(place, BlockData({.ItemId = ItemId::Monster_Spawner, .AdditionalData = uint8_t(EntityId::Zombie)}));
    const auto spawner = Tiles().GetMobSpawner(place);
    Ticks(40);
    LookAt(Utils::ToV3(place));
    Picture("Spawner");
    // The player is three blocks away, so daylight is what holds the zombies back. The wait stays
    // at 0, which means the spawner can act as soon as it is dark.
    EXPECT_EQ(CountCreatures(EntityId::Zombie, place), 0);
    EXPECT_EQ(spawner->TicksLeft(), 0);

    // Moves away before night falls, or the spawner could act while the player is still near. The
    // limit lies between 16 and 15 blocks.
    StandAt(At(16, 0, 3));
    Ticks(2);
    SetTimeOfDay(18'000);
    Ticks(20);
    EXPECT_EQ(spawner->TicksLeft(), 0) << "16 blocks are too far";
    StandAt(At(15, 0, 3));
    Ticks(10);
    EXPECT_THAT(CountCreatures(EntityId::Zombie, place), testing::AllOf(testing::Ge(1), testing::Le(4)));
    EXPECT_THAT(spawner->TicksLeft(), testing::AllOf(testing::Ge(190), testing::Le(798)));

    // Noon of the next day, 24'000 plus 6000: a pig must appear in the same light that stopped the
    // zombies.
    SetTimeOfDay(30'000);
    spawner->ReplaceMob(EntityId::Pig, true);
    for (int round = 0; round < 3; round++) {
        // Sets the wait back to 0, which could otherwise last for hundreds of ticks after a spawn.
        spawner->InitSpawner(EntityId::Pig, 0);
        Ticks(10);
    }
    EXPECT_GT(CountCreatures(EntityId::Pig, place), 0);
    const auto isCaged = [](const auto& view) { return view->GetObject().Name().ends_with("InSpawner"); };
    // Replacing the mob and three restarts must leave a single creature in the cage, and
    // unregistering the spawner must remove that one too.
    EXPECT_EQ(std::ranges::count_if(Engine::Scenes::FindAll<EntityGo>(), isCaged), 1);
    Tiles().UnregisterTileEntity(Cell(place), place);
    EXPECT_EQ(std::ranges::count_if(Engine::Scenes::FindAll<EntityGo>(), isCaged), 0);
}

TEST_F(GeneratedSpawners, FillTheirCaveWithMonsters) {
    StartProgram(13);
    CreateWorld(7, GameType::Creative);
    EnterWorld();
    Until([] { return World().IsWorldBuilded() && MissingChunks() == 0; });
    Locator().SpawnManager()->DisableSpawn = true;
    const MobSpawnerManager& manager = *Locator().TileEntityManager()->MobSpawnerManager();
    // Jumps 200 blocks at a time, to x 2000 at most, until the chunks loaded around the player
    // contain a spawner.
    for (int hop = 1; hop <= 10 && manager.All().empty(); hop++) {
        Place({200.0f * static_cast<float>(hop), 100, 0}, 0);
        // No chunks were missing before the jump, so the game needs a step to notice the new place
        // before the wait means anything.
        Engine::Step(0.05f);
        Until([] { return MissingChunks() == 0; });
    }
    const auto spawners = manager.All();
    ASSERT_FALSE(spawners.empty());
    const MobSpawner& spawner = *spawners.front();
    EXPECT_THAT(Locator().SpawnManager()->GetAgressiveNightMobs(), testing::Contains(spawner.EntityId()));
    // Creatures may already be there, so just an increase counts as the spawner's work.
    const int before = CountCreatures(spawner.EntityId(), spawner.WorldPos());
    Place(Utils::ToV3(spawner.WorldPos() + Vector3i::Up), 0);
    Until([&] { return CountCreatures(spawner.EntityId(), spawner.WorldPos()) > before; });
    Close();
}

}  // namespace Vantor::Cubora
