/*
 * Tests how item icons and creature settings are looked up, first against a small set of made-up
 * assets whose right answers can be read off the fixture, then against the game's real data. The
 * made-up set pins down which atlas or edition wins; the real set is walked item by item and
 * entity by entity to find gaps. The last test feeds the settings reader JSON directly and needs
 * no resources.
 */
#include "common/ResourceManager.h"

#include "items/Item.h"
#include "items/ItemSet.h"
#include "shared/util/EnumNames.h"
#include "support/OwnAssetsTest.h"

using namespace Vantor::Cubora;

namespace {

struct ResourceManagerTest : EngineTest {
    ResourceManager resources;
};

struct OwnResources : OwnAssetsTest {
    OwnResources()
        : OwnAssetsTest({{"Art/Atlases/A.png", Picture()},
                         {"Art/Atlases/B.png", Picture()},
                         {"Art/Atlases/C.png", Picture()},
                         {"Art/Atlases/ItemsAtlas2.json", AtlasOf("A.png", {"1", "6_0"})},
                         {"Art/Atlases/ItemsAtlas.json", AtlasOf("B.png", {"1", "2", "3_0", "4_0", "5_3_0"})},
                         {"Art/Atlases/ItemsAtlas3.json", AtlasOf("C.png", {"1", "2", "3"})},
                         {"EntitySettings/pig.json", R"({"Stoneholm": {"Armor": 1}, "Ironholm": {"Armor": 2}})"},
                         {"EntitySettings/Cow.json", R"({"Stoneholm": {"Armor": 3}})"},
                         {"EntitySettings/Wolf.json", R"({"Mossholm": {"Armor": 4}})"}}) {}
    // Declared in the derived fixture, so it is built after the base has received the made-up
    // assets.
    ResourceManager resources;
};

}  // namespace

TEST_F(OwnResources, TheAtlasesAreSearchedInTheirOrder) {
    struct Case {
        int item, decor;
        const char* picture;
    };
    // Expected search: the bare number goes through ItemsAtlas2 (A), ItemsAtlas (B) and
    // ItemsAtlas3 (C) first, so item 3 comes from C although B has "3_0". Item 4 has no bare entry
    // and falls back to B's "4_0". Item 6 stays without an icon because its "6_0" is in A, where
    // that fallback does not look.
    for (Case c : {Case{1, 0, "A"}, {2, 0, "B"}, {3, 0, "C"}, {4, 0, "B"}, {5, 3, "none"}, {6, 0, "none"}}) {
        const auto icon = resources.GetItemIcon(ItemId(c.item), uint8_t(c.decor));
        EXPECT_EQ(icon ? icon->GetTexture()->name : "none", c.picture) << c.item;
    }
    EXPECT_FALSE(resources.GetCloudSprite(1)) << "an atlas may be missing";
}

TEST_F(OwnResources, SettingsAreThisEditionsOrTheFirstOnes) {
    // Pig lists both editions and the Ironholm value 2 wins; Cow has just Stoneholm, so its 3 is
    // used; Wolf has neither, which throws.
    EXPECT_EQ(resources.GetInfo(EntityId::Pig).Armor, 2);
    EXPECT_EQ(resources.GetInfo(EntityId::Cow).Armor, 3);
    EXPECT_THROW(resources.GetInfo(EntityId::Wolf), std::out_of_range);
}

TEST_F(ResourceManagerTest, EveryItemHasItsIcon) {
    for (const auto* list : {&ItemSet::GetFoodItems(), &ItemSet::GetEquipmentItems(), &ItemSet::GetDecorationItems(),
                             &ItemSet::GetBlocksItems(), &ItemSet::GetOtherItems(), &ItemSet::GetMechanismsItems()}) {
        for (const auto& item : *list)
            EXPECT_TRUE(resources.GetItemIcon(item->ItemId, item->DecorId))
                << ToString(item->ItemId) << " " << int(item->DecorId);
    }
    // Decor 17 of the rocket shares the icon of decor 0, while an unknown decor of stone gives
    // null and no substitute.
    EXPECT_EQ(resources.GetItemIcon(ItemId::Rocket, 17), resources.GetItemIcon(ItemId::Rocket, 0));
    EXPECT_FALSE(resources.GetItemIcon(ItemId::Stone, 200));
    EXPECT_TRUE(resources.GetCloudSprite(1));
    EXPECT_FALSE(resources.GetCloudSprite(-1));
}

TEST_F(ResourceManagerTest, EveryKindOfEntityHasItsSettings) {
    for (EntityId id : ValuesOf<EntityId>()) {
        if (id == EntityId::NotSet) continue;
        const CreatureInfo& info = resources.GetInfo(id);
        EXPECT_GT(info.MaxHealth, 0) << ToString(id);
        EXPECT_GT(info.BoundBox.Size().y, 0) << ToString(id);
        EXPECT_FALSE(info.OccupiedBlocks.empty()) << ToString(id);
    }
    EXPECT_THROW(resources.GetInfo(EntityId::NotSet), std::out_of_range);
}

TEST(CreatureInfoTest, WhatIsLeftOutKeepsItsDefault) {
    auto editions = CreatureInfo::ReadEditions(R"({
        "Stoneholm": {"MaxHealth": 7},
        "Ironholm": {"AttackDamage": [1, 2, 3, 4], "Immunity": ["Poison", 5], "ExperienceRange": {"x": 2, "z": 4},
                     "BoundBox": {"extents": {"x": 1, "y": 2, "z": 3}}, "MovementData": {"WalkSpeed": 1.5}}})");
    // Both references point into the map, so it has to outlive them.
    const CreatureInfo &plain = editions.at(CloneId::Stoneholm), &own = editions.at(CloneId::Ironholm);
    EXPECT_EQ(plain.MaxHealth, 7);
    EXPECT_EQ(plain.MaxChaseDistance, 9);
    EXPECT_EQ(plain.AttackDamageIn(LevelDifficulty::Hard), 3);
    EXPECT_EQ(plain.AttackDamageIn(LevelDifficulty::Peaceful), 0);
    // Peaceful reads the last of the four damages.
    EXPECT_EQ(own.AttackDamageIn(LevelDifficulty::Peaceful), 4);
    // Immunities may be given by name or by number; 5 is Regeneration here.
    EXPECT_EQ(own.Immunity, (std::vector{PotionType::Poison, PotionType::Regeneration}));
    EXPECT_EQ(own.ExperienceRange, Vector2i(2, 4));
    // Extents are half sizes, so 1, 2, 3 give a box of 2, 4, 6.
    EXPECT_EQ(own.BoundBox.Size(), Engine::Vector3(2, 4, 6));
    EXPECT_EQ(own.MovementData.WalkSpeed, 1.5f);

    for (const char* wrong : {"", "[]", R"({"Nowhere": {}})", R"({"Ironholm": {"Health": 1}})",
                              R"({"Ironholm": {"MaxHealth": "many"}})", R"({"Ironholm": {"Immunity": ["Cold"]}})"})
        EXPECT_THROW(CreatureInfo::ReadEditions(wrong), std::runtime_error) << wrong;
}
