/*
 * Checks how a single item behaves once it is made: how use and hits wear it, whom it tells, what
 * a clone keeps, what it stacks with, which block it places and how it describes itself. Wear runs
 * through Use, OnRecieveHit or ChangeDurability into the item's properties, and a Listener counts
 * the events that come back. The kind of world and the wear setting are read from the locator of
 * ItemWorld, which some tests change halfway.
 */
#include "items/Item.h"

#include "ItemWorld.h"
#include "shared/types/ItemMetaData.h"

namespace Vantor::Cubora {

namespace {

using enum ItemId;
using Type = EnchantmentType;
using Details = Item::CustomItemDescriptionType;

using ItemTest = ItemWorld;

// Counts what an item tells.
struct Listener {
    int Changes = 0, Breaks = 0;

    // The handlers hold the address of this object, so it must not be copied or moved, and it has
    // to live as long as the item may still raise events.
    explicit Listener(Item& item) {
        item.OnDurabilityChange.Add([this](Item&) { ++Changes; });
        item.OnItemBroken.Add([this](Item&) { ++Breaks; });
    }
};

}  // namespace

TEST_F(ItemTest, WearsByWhatItIsUsedFor) {
    using enum ItemAction;
    // Wear depends on the item, the action and the block. A sword loses 2 by breaking and 1 by
    // hitting, an axe 2 by hitting, and a flower costs nothing.
    const struct {
        ItemId Id;
        ItemAction Action;
        float Wear;
        ItemId On = Stone;
    } cases[] = {
        {Iron_Axe, Hitting, 2},
        {Iron_Axe, Tilling, 0},
        {Iron_Hoe, Tilling, 1},
        {Iron_Hoe, Hitting, 1},
        {Iron_Pickaxe, Breaking, 1},
        {Iron_Pickaxe, Breaking, 0, Flower},
        {Shears, Shearing, 1},
        {Shears, Hitting, 0},
        {Flint_and_Steel, Using, 1},
        {Flint_and_Steel, Breaking, 1},
        {Hammer, Breaking, 0},
        {Iron_Sword, Breaking, 2},
        {Iron_Sword, Breaking, 0, Flower},
        {Iron_Sword, Hitting, 1},
        {Trident, Hitting, 2},
        {Bow, Firing, 1},
        {Bow, Breaking, 0},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(ToString(c.Id) + " " + ToString(c.Action));
        // A fresh item for each row makes the difference from full durability the wear of this one
        // use.
        auto item = Make(c.Id);
        Listener heard(*item);
        item->Use(c.Action, BlockData(c.On), GameType::Survival);
        EXPECT_EQ(item->ItemProperties.MaxDurability() - item->ItemProperties.Durability(), c.Wear);
        EXPECT_EQ(heard.Changes, 1) << "also without wear";
    }
}

TEST_F(ItemTest, NothingWearsInCreativeWorldsAndMinigames) {
    auto pickaxe = Make(Iron_Pickaxe);
    pickaxe->Use(ItemAction::Breaking, BlockData(Stone), GameType::Creative);
    // The use below says Survival, so it is the BedWars world alone that spares the pickaxe.
    locator.Game.WorldData.MultiplayerType = MultiplayerType::BedWars;
    pickaxe->Use(ItemAction::Breaking, BlockData(Stone), GameType::Survival);
    EXPECT_EQ(pickaxe->ItemProperties.Durability(), 251);
}

TEST_F(ItemTest, UnbreakingSparesAWeaponTwice) {
    auto axe = Make(Diamon_Axe), bow = Make(Bow);
    // At a chance of one half, the axe loses about 500 in 1000 uses but the bow about 250, as if
    // it had to fail two throws: 1000 × 0.5 × 0.5. The bow's 385 leaves room, so it does not reach
    // 0 first.
    axe->ItemProperties.Tool.UnbreakingChance = bow->ItemProperties.Weapon.UnbreakingChance = 0.5f;
    for (int i = 0; i < 1000; ++i) {
        axe->Use(ItemAction::Breaking, BlockData(Stone), GameType::Survival);
        bow->Use(ItemAction::Firing, BlockData(), GameType::Survival);
    }
    EXPECT_NEAR(1562 - axe->ItemProperties.Durability(), 500, 60);
    EXPECT_NEAR(385 - bow->ItemProperties.Durability(), 250, 60);
}

TEST_F(ItemTest, ArmourWearsWhenItIsHit) {
    auto tunic = Make(Leather_Tunic), boots = Make(Iron_Boots, {{1, Type::FrostWalker}});
    Listener heard(*tunic);
    // Three anvil hits use the tunic up. Durability ends at exactly 0, and the break is told once.
    for (int i = 0; i < 3; ++i) tunic->OnRecieveHit(DamageType::Anvil);
    EXPECT_EQ(tunic->ItemProperties.Durability(), 0);
    EXPECT_EQ(heard.Breaks, 1);
    // With FrostWalker the magma hit leaves the boots at 196, while the potion hit after it takes
    // 1.
    boots->OnRecieveHit(DamageType::Magma);
    EXPECT_EQ(boots->ItemProperties.Durability(), 196);
    boots->OnRecieveHit(DamageType::Potion);
    EXPECT_EQ(boots->ItemProperties.Durability(), 195);
}

TEST_F(ItemTest, TellsOfEveryWriteOfItsDurability) {
    auto sword = Make(Iron_Sword), stick = Make(Stick);
    Listener ofSword(*sword), ofStick(*stick);
    sword->ItemProperties.SetDurability(3);
    EXPECT_EQ(ofSword.Changes, 1);
    // This takes the 3 to 0. Both the write and the call tell of it, so changes go from 1 to 3 and
    // breaks from 0 to 2.
    sword->ChangeDurability(-3);
    EXPECT_EQ(ofSword.Changes, 3) << "by the write, and by the call itself";
    EXPECT_EQ(ofSword.Breaks, 2);

    // A stick has no durability to write, so the write stays silent. ChangeDurability still tells
    // of a change, but not of a break.
    stick->ItemProperties.SetDurability(0);
    EXPECT_EQ(ofStick.Changes, 0);
    stick->ChangeDurability(-5);
    EXPECT_EQ(ofStick.Changes, 1);
    EXPECT_EQ(ofStick.Breaks, 0);

    ItemProperties loose = sword->ItemProperties;
    loose.SetDurability(7);
    EXPECT_EQ(ofSword.Changes, 3) << "a copy is nobody's";
    // Properties taken over from a copy report to the item that now holds them. Assignment and
    // write together raise one event on the stick and none on the sword.
    stick->ItemProperties = loose;
    stick->ItemProperties.SetDurability(8);
    EXPECT_EQ(ofStick.Changes, 2);
    EXPECT_EQ(ofSword.Changes, 3);
}

TEST_F(ItemTest, StaysWholeWhenWearIsOff) {
    auto sword = Make(Iron_Sword), helmet = Make(Iron_Helmet);
    // The wear is done while the setting is still on: 251 - 50 = 201 for the sword.
    sword->ChangeDurability(-50);
    helmet->ChangeDurability(-50);
    locator.Settings.IsWearOn = false;
    // Cloning keeps the worn value even with wear off; it is the next use that brings the sword
    // back to its full 251.
    EXPECT_EQ(sword->Clone()->ItemProperties.Durability(), 201);
    EXPECT_EQ(helmet->Clone()->ItemProperties.Durability(), 166);
    sword->Use(ItemAction::Hitting, BlockData(), GameType::Survival);
    EXPECT_EQ(sword->ItemProperties.Durability(), 251);
}

TEST_F(ItemTest, ACopyLivesOnItsOwn) {
    auto bow = Make(Crossbow, {{2, Type::Piercing}});
    bow->SetGuid(Guid::NewGuid());
    bow->BackpackId = 7;
    bow->MetaData = std::make_shared<CrossbowItemMetaData>();
    bow->ItemProperties.Weapon.UnbreakingChance = 0.5f;
    bow->ItemProperties.Enchantment.WorkPenalty = 3;
    Listener ofFirst(*bow);

    // The argument is the decor of the copy. Listeners are not carried over, so a write to the
    // copy is not heard by those of the first.
    auto copy = bow->Clone(1);
    Listener ofCopy(*copy);
    copy->ItemProperties.SetDurability(1);
    EXPECT_EQ(ofCopy.Changes, 1);
    EXPECT_EQ(ofFirst.Changes, 0);
    EXPECT_EQ(bow->ItemProperties.Durability(), 385);
    // The copy starts without a guid and without the unbreaking chance, but keeps the backpack id
    // and the work penalty.
    EXPECT_EQ(copy->Guid, Guid());
    EXPECT_EQ(copy->DecorId, 1);
    EXPECT_EQ(copy->BackpackId, 7);
    // The metadata is shared, not copied: both items point to the same object unless Clone is
    // given another, such as the null below.
    EXPECT_EQ(copy->MetaData, bow->MetaData);
    EXPECT_EQ(copy->ItemProperties.Weapon.UnbreakingChance, 0);
    EXPECT_EQ(copy->ItemProperties.Enchantment.WorkPenalty, 3);
    EXPECT_FALSE(bow->Clone(0, nullptr)->MetaData);
}

TEST_F(ItemTest, StacksWithItsLike) {
    auto sword = Make(Iron_Sword, {{1, Type::Sharpness}, {2, Type::Unbreaking}});
    // The order of enchantments, the name and the wear do not matter for stacking; the level of an
    // enchantment or of a potion does.
    auto other = Make(Iron_Sword, {{2, Type::Unbreaking}, {1, Type::Sharpness}});
    other->ItemName = "Biter";
    other->ChangeDurability(-9);
    EXPECT_TRUE(sword->IsSameItem(*other));
    EXPECT_FALSE(sword->IsSameItem(*Make(Iron_Sword, {{1, Type::Sharpness}, {3, Type::Unbreaking}})));
    EXPECT_FALSE(sword->IsSameItem(*Make(Iron_Sword)));
    EXPECT_FALSE(ItemSet::GetItem(Potion, 6, 1)->IsSameItem(*ItemSet::GetItem(Potion, 6, 2)));
}

TEST_F(ItemTest, PlacesACellOfItsSize) {
    // Fields left out keep the defaults of BlockData, so equality also proves that nothing else
    // was set.
    EXPECT_EQ(ItemSet::GetItem(Carpet, 3)->MakeBlockData(), BlockData({.ItemId = Carpet, .DecorId = 3, .Height = 1}));
    EXPECT_EQ(ItemSet::GetItem(Glass_Pane, 2)->MakeBlockData(),
              BlockData({.ItemId = Glass_Pane, .DecorId = 2, .AdditionalData = 5}));
    EXPECT_EQ(ItemSet::GetItem(Tripwire_Hook, 0)->MakeBlockData().OverlayDirection(), Direction::North)
        << "without a wall it can't be seen";
}

TEST_F(ItemTest, DescribesItself) {
    auto sword = Make(Iron_Sword, {{2, Type::Sharpness}, {1, Type::Looting}});
    EXPECT_EQ(sword->GetDescription(), "Iron_Sword\nSharpness 2\nLooting 1");
    EXPECT_EQ(sword->ToString(), "[Item: Iron_Sword, decor: 0, potion: None#0, enchant: Sharpness#2+Looting#1]");
    sword = Make(Iron_Sword, {{2, Type::Sharpness}, {1, Type::Looting}, {3, Type::Unbreaking}, {1, Type::Mending}});
    sword->ItemName = "Biter";
    EXPECT_EQ(sword->GetDescription(), "Biter\nSharpness 2, Looting 1, \nUnbreaking 3, Mending 1");
    EXPECT_EQ(sword->GetDescription(Details::OneEnchantsInDescription), "Biter\nSharpness 2");

    // The second argument asks for English; without it the texts of ItemWorld would give "Яблоко".
    EXPECT_EQ(ItemSet::GetItem(Apple, 0)->GetDescription(Details::None, true), "Apple");
    EXPECT_EQ(ItemSet::GetItem(SlopeWool, 3)->GetDescription(), "Wool (Slope)");
    EXPECT_EQ(ItemSet::GetItem(Rocket, 16)->GetDescription(), "Rocket LightWeight");
    // Decors 16 and 17 lie on either side of the step from light to medium.
    EXPECT_EQ(ItemSet::GetItem(Rocket, 17)->GetDescription(), "Rocket MediumWeight");
    EXPECT_EQ(ItemSet::GetItem(Rocket, 34)->GetDescription(), "Rocket HeavyWeight");
    EXPECT_EQ(Item(1, Furniture, 9, true).GetDescription(), "Furniture") << "a piece that is gone";

    EXPECT_EQ(ItemSet::GetItem(Potion, 0)->GetDescription(), "Potion");
    EXPECT_EQ(ItemSet::GetItem(Splash_Potion, 18)->GetDescription(), "Splash_Potion");
    // Built directly, because GetItem gives null for Potion 18. The text carries the level and a
    // note instead of an effect.
    Item luck(1, Potion, 18, false, PotionProperties{PotionType::Luck, 2});
    EXPECT_EQ(luck.GetDescription(), "Potion 2\n\nDoesn't present in potion set");
}

TEST_F(ItemTest, EveryEnchantmentHasATextOfItsName) {
    // Descriptions ask for texts by UIElement, so each enchantment needs a value of the same name
    // there.
    for (Type type : ValuesOf<Type>()) EXPECT_TRUE(ParseEnum<UIElement>(NameOf(type))) << NameOf(type);
}

}  // namespace Vantor::Cubora
