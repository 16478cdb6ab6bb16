/*
 * Takes a picture of each inventory page at two screen shapes and checks that neighbouring
 * pictures differ. Each test builds up its goods and armour as it goes, so the order of the steps
 * decides what a picture shows. The creative catalogue uses the same fixture with another game
 * type.
 */
#include "InventoryTest.h"
#include "engine/platform/Device.h"
#include "player/IArmor.h"
#include "support/Pictures.h"

namespace Vantor::Cubora {

namespace {

// Name ends up in picture and test names; Width is combined with a fixed height of 720.
struct Shape {
    const char* Name;
    int Width;
};

class InventoryPictures : public InventoryTest, public testing::WithParamInterface<Shape> {
protected:
    // GetParam can be used this early because GoogleTest sets the parameter before it constructs
    // the fixture.
    explicit InventoryPictures(GameType type = GameType::Survival)
        : InventoryTest(type, Pictures::Options(GetParam().Width, 720)) {}

    // Every page looks different from the one before.
    void Look(const std::string& page) {
        Engine::Picture picture = Pictures::Take("inventory-" + page + "-" + GetParam().Name);
        // The first picture has nothing to be compared with, and without graphics there is nothing
        // to compare at all.
        if (Engine::Graphics::Active() && !_last.pixels.empty()) {
            EXPECT_GT(Pictures::Differences(picture, _last), 100) << page;
        }
        _last = std::move(picture);
    }

private:
    // GoogleTest makes a new fixture for each test, so no picture carries over from one test or
    // shape to the next.
    Engine::Picture _last;
};

class CataloguePictures : public InventoryPictures {
protected:
    CataloguePictures() : InventoryPictures(GameType::Creative) {}
};

TEST_P(InventoryPictures, EveryPageOfSurvival) {
    OpenInventory("CraftTab");
    Look("nothing-to-craft");
    ASSERT_TRUE(Screen::Tap("BackpackTab"));
    const std::pair<ItemId, int> goods[] = {{ItemId::Wood, 9},   {ItemId::Wooden_Planks, 23}, {ItemId::Cobblestone, 64},
                                            {ItemId::Stick, 1},  {ItemId::Coal, 7},           {ItemId::Apple, 3},
                                            {ItemId::Torch, 16}, {ItemId::Golden_Boots, 1},   {ItemId::Leather_Cap, 1}};
    // Stow keeps a stack off the hotbar, so it is added there in a second step. The two worn tools
    // below stay in the backpack alone.
    for (auto [id, count] : goods) Player().Hotbar().AddItem(*Stow(id, count));
    Stow(ItemId::Stone_Pickaxe)->ChangeDurability(-90);
    Stow(ItemId::Iron_Sword)->ChangeDurability(-30);
    Look("backpack");
    for (ItemId id : {ItemId::Iron_Helmet, ItemId::Diamond_Chestplate, ItemId::Shield})
        Player().Armor().EquipArmor(Stow(id).get());
    ASSERT_TRUE(Screen::Tap("ArmorTab"));
    Look("armour");
    ASSERT_TRUE(Screen::Tap("CraftTab"));
    Look("by-hand");
    // The page by hand must be closed before the table is opened, since both use the same
    // inventory panel.
    Screen::Escape();
    OpenCraftingTable();
    ASSERT_TRUE(Screen::Tap("Visibility/Switch"));
    ASSERT_TRUE(Screen::Type("RecipeSearch", "stone"));
    ASSERT_TRUE(TapSlot(SlotOf("Recipes/List", ItemId::Stone_Pickaxe)));
    Look("at-table");
}

TEST_P(CataloguePictures, EveryPageOfTheCatalogue) {
    OpenInventory("BlocksTab");
    ASSERT_TRUE(TapSlot(SlotOf("CataloguePage/List", ItemId::Wooden_Planks)));
    Look("catalogue");
    ASSERT_TRUE(Screen::Tap("SearchTab"));
    ASSERT_TRUE(Screen::Type("ItemSearch", "o"));
    Look("search");
    ASSERT_TRUE(Screen::Tap("CraftTab"));
    Look("creative-craft");
    ASSERT_TRUE(Screen::Tap("ArmorTab"));
    Look("creative-armour");
}

// With the height of 720 these give 960 / 720 = 4:3 and 1680 / 720 = 21:9.
const auto Shapes = testing::Values(Shape{"4x3", 960}, Shape{"21x9", 1680});
const auto ShapeName = [](const auto& info) { return std::string(info.param.Name); };
INSTANTIATE_TEST_SUITE_P(At, InventoryPictures, Shapes, ShapeName);
// A derived fixture is a suite of its own and does not inherit the instantiation above.
INSTANTIATE_TEST_SUITE_P(At, CataloguePictures, Shapes, ShapeName);

}  // namespace

}  // namespace Vantor::Cubora
