/*
 * Runs the item helpers against a fake player, backpack and drop service, which record what the
 * helpers hand over. The fixture fills the backpack with stacks of 64 stones, and a test then
 * opens just the room it needs. What fits ends in the bag's own list, and what doesn't ends in the
 * drop list, so the two counts show how a stack was split.
 */
#include "engine/core/Transform.h"
#include "frame/records/GameData.h"
#include "items/ItemSet.h"
#include "player/Backpack.h"
#include "player/ItemHandling.h"
#include "support/EngineTest.h"
#include "support/IdlePlayer.h"
#include "support/IdleServices.h"
#include "support/TestLocator.h"

namespace Vantor::Cubora {

namespace {

struct Bag : Backpack {
    // Only notes the item and leaves Items alone.
    void AddItem(std::shared_ptr<Item> item, AddOptions) override { added.push_back(std::move(item)); }
    std::vector<std::shared_ptr<Item>> added;
    using Backpack::Items;
};

struct Player : IdlePlayer {
    std::string PlayerId() const override { return "me"; }
    Cubora::Backpack& Backpack() const override { return bag; }
    std::shared_ptr<Item> ItemInHand() const override { return hand; }
    Engine::Transform* Head() const override { return &head->GetTransform(); }
    mutable Bag bag;
    std::shared_ptr<Item> hand;
    Engine::SceneObject* head = Engine::SceneObject::Create("Head");
};

struct Drops : IdleDrops {
    std::shared_ptr<DropableItem> Drop(Engine::Vector3 position, std::shared_ptr<Item> item, DropType type,
                                       const Orbweave::Guid&, bool, Engine::Vector3) override {
        // Checked here, so a drop of another type fails whichever test caused it.
        EXPECT_EQ(type, DropType::Throw);
        // Holds the place of the latest drop alone, while items keeps them all.
        place = position;
        items.push_back(std::move(item));
        return nullptr;
    }
    std::vector<std::shared_ptr<Item>> items;
    Engine::Vector3 place;
};

struct Locator : TestLocator {
    ServicePtr<IDropManager> DropManager() const override { return &drops; }
    ServicePtr<Cubora::GameData> GameData() const override { return &game; }
    mutable Drops drops;
    mutable Cubora::GameData game;
};

struct HelperItems : EngineTest {
    HelperItems() {
        for (int i = 0; i < Constants::BACKPACK_SIZE; i++)
            player.bag.Items.push_back(ItemSet::GetItemClone(ItemId::Stone, 0, 64));
        // The expected places below are offsets from this point, so moving it changes them too.
        player.head->GetTransform().SetPosition({1, 2, 3});
    }
    Locator locator;
    Player player;
};

}  // namespace

TEST_F(HelperItems, WhatDoesNotFitIsThrown) {
    // Room for 64 - 59 = 5 stones, so of the 8 taken 5 go to the bag and 3 are thrown.
    player.bag.Items[3]->SetStackCount(59);
    auto stones = ItemSet::GetItemClone(ItemId::Stone, 0, 8);
    Helper::TakeItemToBackpack(player, stones, locator);
    ASSERT_EQ(player.bag.added.size(), 1u);
    EXPECT_EQ(player.bag.added[0]->StackCount(), 5);
    ASSERT_EQ(locator.drops.items.size(), 1u);
    EXPECT_EQ(locator.drops.items[0]->StackCount(), 3);
    // From the head at {1, 2, 3} that is 0.2 up in y and 0.2 back in z; the tolerance takes up
    // float rounding.
    EXPECT_LT(Engine::Distance(locator.drops.place, {1, 2.2f, 2.8f}), 0.001f) << "a little above and behind the head";

    auto named = ItemSet::GetItemClone(ItemId::Stone, 0, 8);
    // The name sets these stones apart from the plain ones, so they can't join a stack and need a
    // free slot.
    named->ItemName = "Keepsake";
    EXPECT_EQ(Helper::CanSwapCount(*named, player.bag), 0);
    // One slot fewer than BACKPACK_SIZE counts as a free one, which takes the whole stack of 8.
    player.bag.Items.pop_back();
    EXPECT_EQ(Helper::CanSwapCount(*named, player.bag), 8);

    locator.game.WorldData.MultiplayerType = MultiplayerType::EggWars;
    Helper::ThrowItem(player, *named, locator, 2, true);
    EXPECT_EQ(locator.drops.items.back()->StackCount(), 2);
    // Three units from the head along z, and without the rise of 0.2 seen above.
    EXPECT_LT(Engine::Distance(locator.drops.place, {1, 2, 6}), 0.001f);
}

TEST_F(HelperItems, TheHandTellsItsTool) {
    EXPECT_EQ(Helper::GetToolType(nullptr), ToolType::None);
    // The player is there but the hand is null, which gives None just as a missing player does.
    EXPECT_EQ(Helper::GetMaterialType(&player), ItemMaterial::None);
    player.hand = ItemSet::GetItemClone(ItemId::Iron_Pickaxe, 0);
    EXPECT_EQ(Helper::GetToolType(&player), ToolType::Pickaxe);
    EXPECT_EQ(Helper::GetMaterialType(&player), ItemMaterial::Iron);
}

}  // namespace Vantor::Cubora
