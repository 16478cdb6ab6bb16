/*
 * Plays the way of a piece of furniture through the interface: blocks in the world are tapped with
 * a hammer, adjusted in the designer, built into a piece, and then placed, changed, removed or
 * copied between stores. The helpers of the first fixture do the tapping and placing, while the
 * tests look at the active panel, the items owned and the records of the world's own manager.
 * PlayAgain stands before those checks that must hold for a world entered anew. The second fixture
 * walks similar ways with pictures taken on the route.
 */
#include "common/PathHelper.h"
#include "engine/graphics/Sprite.h"
#include "engine/ui/TextField.h"
#include "frame/panels/ContainerPanelOptions.h"
#include "frame/texts/ILocalizationController.h"
#include "frame/texts/Localized.h"
#include "furniture/FurnitureInfo.h"
#include "furniture/FurnitureManager.h"
#include "support/Pictures.h"
#include "support/PlayTest.h"
#include "support/Screen.h"
#include "tileentities/ITileEntityManager.h"
#include "tileentities/ItemFrame.h"
#include "ui/Panel.h"
#include "ui/UIManager.h"
#include "ui/inventory/slots/BaseItemsPanel.h"
#include "world/persistence/SafeFile.h"
#include "world/render/ChunkletGO.h"
#include "world/render/ItemMeshBuilder.h"
#include "world/storage/Chunklet.h"

namespace Vantor::Cubora {

class FurnitureTest : public PlayTest {
protected:
    explicit FurnitureTest(Engine::Options options = {}) : PlayTest(GameType::Creative, std::move(options)) {}

    static FurnitureManager& Own() { return *Locator().FurnitureManager(); }
    // Returns a copy, so a record read earlier doesn't follow later changes. The id must belong to
    // a piece that exists, since the result is dereferenced unchecked.
    static FurnitureInfo RecordOf(int id) {
        return *Own().GetFurnitureInfo(*ItemSet::GetItem(ItemId::Furniture, uint8_t(id)));
    }
    static PanelType Active() { return UIManager::Instance().ActivePanel()->Type(); }
    // A failed assertion leaves just this helper; the calling test runs on and reports what
    // follows from it.
    static void Press(std::initializer_list<const char*> buttons) {
        for (const char* button : buttons) ASSERT_TRUE(Screen::Tap(button));
    }
    // The inventory is shown only if it isn't active already, so a test can change tabs in an open
    // panel.
    static void OpenTab(const char* tab) {
        auto options = std::make_shared<InventoryPanelOptions>();
        options->Player = &Player();
        if (Active() != PanelType::InventoryPanel) UIManager::Instance().Show(PanelType::InventoryPanel, options);
        Screen::Wait(0.1f);
        ASSERT_TRUE(Screen::Tap(tab));
    }
    static std::vector<BaseItemViewer*> Listed(const std::string& page) {
        return Engine::Scenes::Find(page + "/List")->GetComponent<BaseItemsPanel>()->Viewers();
    }
    // A seat with its back to the north, three cells wide, tapped with the hammer.
    static void DesignASeat() {
        // Nine planks form the back and three wool blocks the seat, twelve in all. The wool has
        // the decors 14, 13 and 12, so a check can tell its cells apart.
        for (int x = 0; x < 3; x++) {
            for (int y = 0; y < 3; y++) Put(At(x, y, 4), BlockData(ItemId::Wooden_Planks));
            Put(At(x, 0, 3), BlockData(ItemId::Wool, uint8_t(14 - x)));
        }
        Give(ItemId::Hammer);
        StandAt(At());
        LookAt(At(0, 0, 3));
        Tap();
        ASSERT_EQ(Active(), PanelType::FurniturePanel);
    }
    // The player stands two cells in front and looks at the floor block below the target, so the
    // tap puts the piece on top of it, at height 0.
    static void PlaceAt(int x, int z) {
        StandAt(At(x, 0, z - 2));
        LookAt(At(x, -1, z));
        Ticks(10);
        Tap();
    }
};

TEST_F(FurnitureTest, APieceIsDesignedPlacedAndFoundAgain) {
    DesignASeat();
    EXPECT_EQ(Screen::TextOf("Window/Size"), "3");
    // The size goes from 3 to 5 and back to 4. That leaves a seat three cells wide one cell of
    // play sideways, so the second MoveRight changes nothing and the offset ends one step off in
    // both directions.
    Press({"IncreaseSize", "IncreaseSize", "DecreaseSize", "MoveRight", "MoveRight", "MoveForward", "ChangeView"});
    ASSERT_TRUE(Screen::Type("ItemName", "Seat"));
    Press({"Build"});
    ASSERT_EQ(Active(), PanelType::InventoryPanel);
    EXPECT_EQ(Listed("FurniturePage").size(), 1u);
    EXPECT_EQ(Player().ItemInHand()->GetDescription(), "Seat");
    // A new piece comes as a full stack. The same number is expected after one was placed, because
    // a creative player doesn't use items up.
    EXPECT_EQ(Owned(ItemId::Furniture), 64);
    Screen::Escape();
    PlaceAt(-3, 3);

    PlayAgain();
    EXPECT_EQ(World().GetBlockData(At(-3, 0, 3)).ItemId(), ItemId::Furniture);
    const FurnitureInfo seat = RecordOf(0);
    EXPECT_EQ(seat.Name, "Seat");
    EXPECT_EQ(seat.BoxSize, 4);
    EXPECT_EQ(seat.Offset, Vector2i(-1, 1));
    EXPECT_EQ(seat.BlocksCount(), 12);
    EXPECT_EQ(seat.BlockDatas[2].DecorId(), 13);
    EXPECT_EQ(Owned(ItemId::Furniture), 64);
    // Building also put the piece into the shared store, apart from the world's own.
    EXPECT_EQ(Locator().SharedFurnitureManager()->FurnitureItems().size(), 1u);
}

TEST_F(FurnitureTest, ASaveThatFailsIsToldAndTheDesignStays) {
    DesignASeat();
    // The hook is static and would make later saves fail as well, so it is set just around the
    // press of Build.
    SafeFile::BeforeStep = [](const char*) { throw std::runtime_error("The disk is full"); };
    ExpectErrors(1);
    Press({"Build"});
    SafeFile::BeforeStep = nullptr;
    EXPECT_EQ(Screen::TextOf("PopUpNotificationPanel(Clone)"), Localized(UIElement::FurnitureSaveFailed));
    EXPECT_EQ(Active(), PanelType::FurniturePanel);
    // The item is handed out only once the record is saved.
    EXPECT_EQ(Owned(ItemId::Furniture), 0);
}

TEST_F(FurnitureTest, AChangedPieceIsANewOneAndARemovedOneCanBeBuiltBack) {
    DesignASeat();
    Press({"Build"});
    Screen::Wait(1.1f);
    ASSERT_TRUE(Screen::Hold(Listed("FurniturePage")[0]->GetObject(), 2));
    // Build isn't offered for a piece as it was saved; it takes the rotation and the flip to make
    // it appear.
    EXPECT_FALSE(Screen::Shows("Build"));
    Press({"Rotate", "Flip", "Build"});
    // The original keeps angle 3 under id 0. The changed piece gets id 1, and its quarter turn
    // wraps from 3 to 0.
    EXPECT_EQ(RecordOf(0).Angle, 3);
    EXPECT_EQ(RecordOf(1).Angle, 0);
    Screen::Escape();
    ASSERT_EQ(Active(), PanelType::PlayerHUDPanel);
    // The piece in hand is now the changed one, so this block refers to id 1, which is removed
    // next.
    PlaceAt(-3, 3);

    OpenTab("FurnitureTab");
    ASSERT_TRUE(Screen::Hold(Listed("FurniturePage")[1]->GetObject(), 2));
    Press({"Remove", "OkButton"});
    EXPECT_EQ(Listed("FurniturePage").size(), 1u);
    EXPECT_EQ(Player().Backpack().GetItemCount(ItemId::Furniture, 1, true), 0);
    Screen::Escape();

    // The placed block outlives the removal and still leads the hammer to its record. Building
    // from it shows id 1 again instead of adding a third record.
    Give(ItemId::Hammer);
    LookAt(At(-3, 0, 3));
    Tap();
    Press({"Build"});
    EXPECT_TRUE(RecordOf(1).ShowInBackpack);
    EXPECT_EQ(Own().FurnitureItems().size(), 2u);
}

TEST_F(FurnitureTest, ANewPieceFindsRoomInAFullBackpack) {
    DesignASeat();
    while (Player().Backpack().GetFreeId() >= 0) Player().Backpack().AddItem(ItemSet::GetItem(ItemId::Bow, 0)->Clone());
    const int last = Player().Hotbar().SlotsCount() - 1;
    Player().Hotbar().SelectItem(last);
    Press({"Build"});
    // The selection moves away from the last slot to the one before it, where the new piece went.
    EXPECT_EQ(Player().Hotbar().SelectedSlot, last - 1);
    EXPECT_EQ(Player().ItemInHand()->ItemId, ItemId::Furniture);
}

TEST_F(FurnitureTest, WhatANewPieceTakesOutOfTheBarStaysInTheBackpack) {
    DesignASeat();
    // Ten different tools fill the bar beside the hammer. As each kind occurs once, the displaced
    // one can be counted by its item id afterwards.
    for (ItemId tool : {ItemId::Iron_Axe, ItemId::Iron_Pickaxe, ItemId::Iron_Shovel, ItemId::Iron_Hoe, ItemId::Bow,
                        ItemId::Shears, ItemId::Iron_Sword, ItemId::Fishing_Rod, ItemId::Bucket, ItemId::Trident})
        Player().Backpack().AddItem(ItemSet::GetItemClone(tool, 0));
    // With a slot left empty the new piece would displace nothing, and the test would prove
    // nothing.
    ASSERT_EQ(Player().Hotbar().GetEmptySlot(), Hotbar::NoSlot);
    // Fetched before Build, because afterwards the slot holds something else; the bar is then
    // searched for this very item.
    const auto displaced = Player().Hotbar().GetItemInSlot(Player().Hotbar().SlotsCount() - 1);
    Press({"Build"});
    EXPECT_EQ(Player().ItemInHand()->ItemId, ItemId::Furniture);
    EXPECT_EQ(Player().Hotbar().GetSlot(&*displaced), Hotbar::NoSlot);
    EXPECT_EQ(Owned(displaced->ItemId), 1);
}

TEST_F(FurnitureTest, ASharedPieceIsCopiedOnceAndReplacesAnotherInAFullWorld) {
    OpenTab("SharedFurnitureTab");
    ASSERT_EQ(Listed("SharedFurniturePage").size(), 12u);
    // The second tap finds the copy made by the first, so the world's store keeps one piece.
    for (int i = 0; i < 2; i++) ASSERT_TRUE(Screen::Tap(Listed("SharedFurniturePage")[1]->GetObject()));
    EXPECT_EQ(Own().FurnitureItems().size(), 1u);
    EXPECT_EQ(Player().ItemInHand()->GetDescription(), "Dining Table");

    const FurnitureInfo pebble{.BoxSize = 1, .Dimensions = {1, 1, 1}, .BlockDatas = {BlockData(ItemId::Stone)}};
    while (Own().HasFreeId()) Own().CreateFurniture(*Engine::Make<Engine::Texture>(), pebble);
    // No id is free now, so the tap leads to a question. After OkButton the player picks the piece
    // to give up, here the one with id 2, and the sofa takes over its id.
    ASSERT_TRUE(Screen::Tap(Listed("SharedFurniturePage")[3]->GetObject()));
    Press({"OkButton"});
    ASSERT_TRUE(Screen::Tap(Listed("FurniturePage")[2]->GetObject()));
    EXPECT_EQ(Player().ItemInHand()->GetDescription(), "Sofa");
    PlayAgain();
    EXPECT_EQ(RecordOf(2).Name, "Sofa");
    // The pebbles were made with an empty texture, so a width of 128 shows that the picture was
    // replaced along with the record.
    EXPECT_EQ(Own().GetFurnitureSprite(*Own().FurnitureItems()[2])->Pixels().width, 128);
}

TEST_F(FurnitureTest, AWorldTakesInWhatItLacksWhileThereIsRoom) {
    OpenTab("SharedFurnitureTab");
    ASSERT_TRUE(Screen::Tap(Listed("SharedFurniturePage")[1]->GetObject()));
    FurnitureInfo table = RecordOf(0);
    // A hidden piece still counts as present. That is why copying brings the store to 12 pieces
    // but shows only 11, and why the second round adds none.
    table.ShowInBackpack = false;
    Own().UpdateFurnitureInfo(*Own().FurnitureItems()[0], table);

    const FurnitureManager& builtIn = *Locator().EditorsFurnitureManager();
    for (int i = 0; i < 2; i++) Own().CopyMissingFrom(builtIn);
    EXPECT_EQ(Own().FurnitureItems().size(), 12u);
    EXPECT_EQ(Own().ShownItems().size(), 11u) << "a removed piece came back";

    const auto create = [](FurnitureManager& store, int edge, ItemId block) {
        const std::vector cells(size_t(edge * edge * edge), BlockData(block));
        return store.CreateFurniture(*Engine::Make<Engine::Texture>(),
                                     {.BoxSize = edge, .Dimensions = {edge, edge, edge}, .BlockDatas = cells});
    };
    FurnitureManager& shared = *Locator().SharedFurnitureManager();
    // Each cube has 16 * 16 * 16 = 4,096 cells, and the ten together are more than the world takes
    // in. Some must be copied and some left out, so the count lies strictly between 12 and 12 +
    // 10.
    for (ItemId block : {ItemId::Stone, ItemId::Dirt, ItemId::Glass, ItemId::Wool, ItemId::Sand, ItemId::Gravel,
                         ItemId::Wooden_Planks, ItemId::Bricks, ItemId::Obsidian, ItemId::Bookshelf})
        create(shared, 16, block);
    Own().CopyMissingFrom(shared);
    EXPECT_TRUE(Own().FurnitureItems().size() > 12u && Own().FurnitureItems().size() < 22u) << "400 KB";
}

TEST_F(FurnitureTest, ABuiltInPieceIsKnownAgainInAnotherLanguage) {
    // The table is copied in English first. In German it must be recognised although its
    // description differs, or the world would get a second one.
    for (const SystemLanguage language : {SystemLanguage::English, SystemLanguage::German}) {
        Locator().LocalizationController()->ChangeLanguage(language);
        PlayAgain();
        OpenTab("SharedFurnitureTab");
        ASSERT_TRUE(Screen::Tap(Listed("SharedFurniturePage")[1]->GetObject()));
        EXPECT_EQ(Own().FurnitureItems().size(), 1u);
    }
    EXPECT_NE(Listed("SharedFurniturePage")[1]->Item()->GetDescription(), "Dining Table");
}

TEST_F(FurnitureTest, PlacedBlocksFollowTheirPiece) {
    // The ticks come before the count so that the chunklet can be meshed again after a change.
    const auto vertices = [] {
        Ticks(5);
        return World().GetChunk(At(0, 0, 3))->GetChunklet(At().y).ChunkletGo()->VertexCount();
    };
    const FurnitureInfo pebble{.BoxSize = 2, .Dimensions = {1, 1, 1}, .BlockDatas = {BlockData(ItemId::Stone)}};
    const auto piece = Own().CreateFurniture(*Engine::Make<Engine::Texture>(), pebble);
    // The block holds just the id of its piece. A change of the record therefore has to reach the
    // mesh without the block being set again.
    Put(At(0, 0, 3), BlockData(ItemId::Furniture, piece->DecorId));
    const int withPebble = vertices();
    const FurnitureManager& builtIn = *Locator().EditorsFurnitureManager();
    Own().UpdateFurnitureInfo(*piece, *builtIn.GetFurnitureInfo(*builtIn.FurnitureItems()[0]));
    EXPECT_GT(vertices(), withPebble);
    Own().RemoveFurniture(*piece);
    // Without its record the block draws less than the single pebble did.
    EXPECT_LT(vertices(), withPebble);
}

TEST_F(FurnitureTest, AWorldPlaysOnWithoutAPieceWhoseFileWasDamaged) {
    DesignASeat();
    Press({"Build"});
    Screen::Escape();
    PlaceAt(-3, 3);
    // Leaves the piece in the world in a second form, as a dropped item, beside the placed block
    // and the stack in the backpack.
    Player().Hotbar().DropItem(Player().ItemInHand(), 1);
    Ticks(20);
    const WorldData& world = Locator().GameData()->WorldData;
    std::filesystem::resize_file(PathHelper::GetFurnitureSavePath(world.WorldName, world.WorldId) + "/0.fi", 20);
    PlayAgain();
    Screen::Wait(1);
    EXPECT_TRUE(Own().FurnitureItems().empty());
    // From here to PlaceAt nothing is compared: opening the list and using an item without a
    // record merely have to go through.
    OpenTab("FurnitureTab");
    Screen::Escape();
    PlaceAt(-5, 3);

    StandAt(At(-3, 0, 1));
    Give(ItemId::Hammer);
    LookAt(At(-3, 0, 3));
    Ticks(10);
    Tap();
    // The hammer finds no record behind the block, so no designer opens. The block can still be
    // broken, as the next step shows.
    EXPECT_EQ(Active(), PanelType::PlayerHUDPanel);
    HoldUntil([] { return World().GetBlockData(At(-3, 0, 3)).ItemId() == ItemId::Air; });
}

class FurniturePictures : public FurnitureTest {
protected:
    FurniturePictures() : FurnitureTest(Pictures::Options(1280, 720)) {}
    // The short wait lets the last change reach the screen before the picture is taken.
    static Engine::Picture Take(const std::string& name) {
        Screen::Wait(0.1f);
        return Pictures::Take(name);
    }
};

TEST_F(FurniturePictures, TheDesignerAndItsIcon) {
    DesignASeat();
    Press({"IncreaseSize"});
    for (const char* view : {"Corner", "Front", "Side", "Top"}) {
        Take(std::string("Designer") + view);
        Press({"ChangeView"});
    }
    Press({"Build"});
    Screen::Wait(1);
    Take("FurnitureTab");
#ifndef SANITIZED
    // The piece covers the middle of its icon, and the corner stays transparent.
    const auto icon = Own().GetFurnitureSprite(*Own().FurnitureItems()[0])->GetTexture();
    EXPECT_EQ(icon->Pixel(64, 64).a, 255);
    EXPECT_EQ(icon->Pixel(0, 0).a, 0);
#endif
}

TEST_F(FurniturePictures, TheBuiltInPiecesInTheWorld) {
    for (int i = 0; i < 12; i++) {
        OpenTab("SharedFurnitureTab");
        ASSERT_TRUE(Screen::Tap(Listed("SharedFurniturePage")[size_t(i)]->GetObject()));
        if (i == 11) Take("SharedFurnitureTab");
        Screen::Escape();
        // Two rows of six, x from -3 to 2: piece 8 goes to x = 8 % 6 - 3 = -1 and z = 4. The far
        // row comes first, because the player stands at z = 4 to fill it, where the near row will
        // be.
        const Vector3i cell(i % 6 - 3, 0, i < 6 ? 6 : 4);
        PlaceAt(cell.x, cell.z);
        // The pieces are copied in the order of the list into an empty store, so piece i has the
        // id i.
        EXPECT_TRUE(
            World().GetBlockData(At(cell.x, 0, cell.z)).EqualBlockWithDecor(BlockData(ItemId::Furniture, uint8_t(i))));
    }
    // The stone carries the frame on its near side, which is why the frame is looked up one cell
    // closer, at z = 5.
    Put(At(3, 1, 6), BlockData(ItemId::Stone));
    StandAt(At(3, 0, 3));
    Give(ItemId::Item_Frame);
    LookAt(At(3, 1, 6), Vector3i::Back);
    Ticks(10);
    Tap();
    Player().SelectItemInCreativeBackpack(Own().FindItem(3).get());
    Ticks(10);
    Tap();
    Take("FramedFurniture");
    const auto frame = Locator().TileEntityManager()->GetItemFrame(At(3, 1, 5));
    EXPECT_TRUE(frame && frame->Item() && frame->Item()->ItemId == ItemId::Furniture);
    EXPECT_GT(
        Locator().ItemMeshBuilder()->GetMeshForItemFrame(Own().FindItem(3).get(), Direction::South).Mesh->VertexCount(),
        0);

    StandAt(At(-1, 0, 1));
    LookAt(At(0, -1, 5));
    Player().Hotbar().DropItem(Player().ItemInHand(), 1);
    Ticks(20);
    Take("BuiltInFurniture");
}

}  // namespace Vantor::Cubora
