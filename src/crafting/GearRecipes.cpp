/*
 * Builds the tools, weapons and armour from pairs of tables: shapes with their patterns, and
 * materials with the results they give in those shapes. Column s of a material's line belongs to
 * entry s of the shapes, so the two must keep the same order. MakeItems creates an item for every
 * pairing, and AddRecipes enters a recipe for every pairing, looking its result up through
 * ItemSet. The order of the lines is therefore also the order in which the recipes enter the craft
 * manager.
 */
#include "crafting/CraftManager.h"
#include "crafting/RecipeBooks.h"
#include "items/Item.h"

namespace Vantor::Cubora {

namespace {

using enum ItemId;
using Material = ItemMaterial;

constexpr int WoodBurningTicks = 200;

// A pattern has X for the material and # for a stick.
template <class Type>
struct Shape {
    // Its type selects the PropertiesOf overload.
    Type Kind;
    // Nine cells, row by row from the top. Adjacent literals join, so "XXX" " # " " # " is the
    // single string "XXX #  # ".
    const char* Pattern;
};

// One material in every shape of its family. Strength is the damage it does or the defence it gives.
template <size_t Shapes>
struct Line {
    // What X stands for in the pattern.
    ItemId Ingredient;
    // Spelled ItemMaterial because declaring a member called Material with the alias Material
    // would change the meaning of that name inside the class.
    ItemMaterial Material;
    ItemId Results[Shapes];
    int Durabilities[Shapes];
    int Strengths[Shapes];
};

// clang-format off
constexpr Shape<ToolType> ToolShapes[] = {
    {ToolType::Pickaxe, "XXX" " # " " # "},
    {ToolType::Shovel,  " X " " # " " # "},
    {ToolType::Axe,     "XX " "X# " " # "},
    {ToolType::Hoe,     "XX " " # " " # "},
};
// Read down a column for one shape: the third belongs to the axe, so iron gives Iron_Axe with
// durability 251 and damage 6. A line inserted in the middle shifts the ids of all recipes entered
// after it.
constexpr Line<4> Tools[] = {
    {Wooden_Planks, Material::Wooden, {Wooden_Pickaxe, Wooden_Shovel, Wooden_Axe, Wooden_Hoe},   {60, 60, 60, 60},         {3, 2, 4, 1}},
    {Cobblestone,   Material::Stone,  {Stone_Pickaxe, Stone_Shovel, Stone_Axe, Stone_Hoe},       {132, 132, 132, 132},     {4, 3, 5, 2}},
    {Iron_Ingot,    Material::Iron,   {Iron_Pickaxe, Iron_Shovel, Iron_Axe, Iron_Hoe},           {251, 251, 251, 251},     {5, 4, 6, 3}},
    {Gold_Ingot,    Material::Golden, {Golden_Pickaxe, Golden_Shovel, Golden_Axe, Golden_Hoe},   {33, 33, 33, 33},         {3, 2, 4, 1}},
    {Diamond,       Material::Dimond, {Diamon_Pickaxe, Diamond_Shovel, Diamon_Axe, Diamond_Hoe}, {1562, 1562, 1562, 1562}, {6, 5, 7, 4}},
};

constexpr Shape<WeaponType> WeaponShapes[] = {
    {WeaponType::Sword, " X " " X " " # "},
};
// Gold stands second here, unlike in Tools. Sorting the lines would change the order of entry and
// with it the ids.
constexpr Line<1> Weapons[] = {
    {Wooden_Planks, Material::Wooden, {Wooden_Sword},  {60},   {5}},
    {Gold_Ingot,    Material::Golden, {Golden_Sword},  {33},   {5}},
    {Cobblestone,   Material::Stone,  {Stone_Sword},   {132},  {6}},
    {Iron_Ingot,    Material::Iron,   {Iron_Sword},    {251},  {7}},
    {Diamond,       Material::Dimond, {Diamond_Sword}, {1562}, {8}},
};

// Helmet and boots fill only two rows; the blank top row keeps their patterns at nine cells.
constexpr Shape<ArmorType> ArmorShapes[] = {
    {ArmorType::Helmet,     "   " "XXX" "X X"},
    {ArmorType::Chestplate, "X X" "XXX" "XXX"},
    {ArmorType::Leggings,   "XXX" "X X" "X X"},
    {ArmorType::Boots,      "   " "X X" "X X"},
};
constexpr Line<4> Armor[] = {
    {Leather,    Material::Leather, {Leather_Cap, Leather_Tunic, Leather_Pants, Leather_Boots},            {56, 81, 76, 66},     {1, 3, 2, 1}},
    {Gold_Ingot, Material::Golden,  {Golden_Helmet, Golden_Chestplate, Golden_Leggings, Golden_Boots},     {78, 113, 106, 92},   {2, 5, 3, 1}},
    {Iron_Ingot, Material::Iron,    {Iron_Helmet, Iron_Chestplate, Iron_Leggings, Iron_Boots},             {166, 241, 226, 196}, {2, 6, 5, 2}},
    {Diamond,    Material::Dimond,  {Diamond_Helmet, Diamond_Chestplate, Diamond_Leggings, Diamond_Boots}, {364, 529, 496, 430}, {3, 8, 6, 3}},
};
// clang-format on

ItemProperties PropertiesOf(ToolType type, Material material, int durability, int damage) {
    // The tables hold one damage and one durability, so each fills two arguments.
    return ItemSet::GetTool(type, material, static_cast<float>(damage), static_cast<float>(damage), durability,
                            durability);
}
ItemProperties PropertiesOf(WeaponType type, Material material, int durability, int damage) {
    return ItemSet::GetWeapon(type, material, static_cast<float>(damage), static_cast<float>(damage), durability,
                              durability);
}
// Here the durabilities come before the strength, which stays a whole number.
ItemProperties PropertiesOf(ArmorType type, Material material, int durability, int defense) {
    return ItemSet::GetArmor(type, material, durability, durability, defense);
}

// The loops take their bound from the shapes alone, so a fifth tool shape also needs Line<5> and a
// fifth value in each list; otherwise they would read past the arrays. The arrays come by
// reference because std::size needs their length.
GearItems MakeItems(const auto& shapes, const auto& lines) {
    GearItems items;
    for (const auto& line : lines) {
        // Only wooden gear burns: Wooden_Sword gets 200 ticks, Stone_Sword 0.
        int burningTime = line.Material == Material::Wooden ? WoodBurningTicks : 0;
        for (size_t s = 0; s < std::size(shapes); ++s) {
            auto properties = PropertiesOf(shapes[s].Kind, line.Material, line.Durabilities[s], line.Strengths[s]);
            // Keyed by the result, so an id listed twice would keep only its last item.
            items[line.Results[s]] = std::make_shared<Item>(1, line.Results[s], 0, false, properties, burningTime, 1);
        }
    }
    return items;
}

// Goes through all shapes of one material before the next: Wooden_Pickaxe, Wooden_Shovel,
// Wooden_Axe, Wooden_Hoe, then Stone_Pickaxe. Swapping the loops would renumber the recipes.
void AddRecipes(CraftManager& manager, const auto& shapes, const auto& lines) {
    for (const auto& line : lines) {
        for (size_t s = 0; s < std::size(shapes); ++s)
            manager.AddRecipe(ItemSet::GetItem(line.Results[s], 0), shapes[s].Pattern,
                              {{'#', Stick}, {'X', line.Ingredient}}, false);
    }
}

}  // namespace

GearItems ToolsRecipe::GetItems() {
    return MakeItems(ToolShapes, Tools);
}
void ToolsRecipe::AddRecipe(CraftManager& manager) {
    AddRecipes(manager, ToolShapes, Tools);
}

GearItems WeaponRecipe::GetItems() {
    return MakeItems(WeaponShapes, Weapons);
}
void WeaponRecipe::AddRecipe(CraftManager& manager) {
    AddRecipes(manager, WeaponShapes, Weapons);
}

GearItems ArmorRecipe::GetItems() {
    return MakeItems(ArmorShapes, Armor);
}
// Four materials in four shapes give sixteen recipes, from Leather_Cap to Diamond_Boots.
void ArmorRecipe::AddRecipe(CraftManager& manager) {
    AddRecipes(manager, ArmorShapes, Armor);
}

}  // namespace Vantor::Cubora
