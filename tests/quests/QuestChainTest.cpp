/*
 * Plays the chain of quests by doing what they ask, with items handed to the player, and checks
 * progress, rewards and the saved record. DoAll repeats attempts until no quest is active: Tidy
 * resets the player and the place, WorkOn picks the helper for the current task, and Acknowledge
 * returns to the game view. Other tests jump to one quest and examine a special case. Most helpers
 * work on the cell from Ahead, so they rely on the player standing at the spawn point with that
 * cell free.
 */
#include <set>

#include "QuestTest.h"
#include "common/Utils.h"
#include "common/pools/Pooled.h"
#include "crafting/CraftManager.h"
#include "entities/EntityData.h"
#include "entities/ai/IDropManager.h"
#include "entities/ai/SpawnManagerBase.h"
#include "entities/catalogue/humans/Trader.h"
#include "items/DropableItem.h"
#include "player/PlayerTeleportationController.h"
#include "ui/inventory/slots/BaseItemViewer.h"
#include "ui/trade/BargainViewer.h"
#include "ui/trade/TradeBargainsPanel.h"
#include "ui/wiki/Wiki.h"

namespace Vantor::Cubora {

namespace {

using enum ItemId;

// Has to cover the smelting of one item, since Smelt taps the result straight after this wait.
constexpr int SmeltingTicks = 220;

// Does what each quest asks, by pointer and panels. Tools and ingredients are handed to the player.
class QuestChain : public QuestTest {
protected:
    // Follows the player, so a caller that moves in between must keep the value, as Dig does.
    static Vector3i Ahead() { return Player().CurrentPosWorld() + Vector3i(0, 0, 2); }
    // Needs an active quest, because the front of the list is read without asking whether there is
    // one.
    static int Progress() { return Journal().ActiveQuests().front()->CurrentProgress(); }
    static bool Congratulates() { return IsOpen(PanelType::QuestCompletedPanel); }

    static Engine::SceneObject& SlotOf(const std::string& list, const Item& item) {
        for (const auto& slot : Engine::Scenes::Find(list)->GetComponentsInChildren<BaseItemViewer>())
            if (slot->Item() && slot->Item()->IsSameItem(item)) return slot->GetObject();
        // Throwing names the missing item in the failure, and lets the callers tap the returned
        // object without a test for null.
        throw std::runtime_error(list + " shows no " + item.ToString());
    }
    static void UseAhead(ItemId block) {
        Put(Ahead(), BlockData(block));
        Ticks(2);
        LookAt(Ahead());
        Tap();
        Ticks(4);
    }
    // The first tap hits the ground below the cell ahead and puts the block on it; the second hits
    // the block itself and opens it. The pause between them lets the block appear.
    static void Build(ItemId block) {
        Give(block);
        LookAt(Ahead() + Vector3i::Down);
        Tap();
        Ticks(8);
        LookAt(Utils::ToV3(Ahead()));
        Tap();
        Ticks(4);
    }
    static void WalkOverWhatFell() {
        Ticks(20);
        // The places are copied before walking, because picking things up changes the list of
        // items being read.
        std::vector<Vector3i> places;
        for (const auto& item : Locator().DropManager()->Items()) places.push_back(Utils::ToV3i(item->ItemPosition()));
        for (Vector3i place : places) {
            StandAt({place.x, At().y, place.z});
            Ticks(12);
        }
    }
    // The cast to a reference throws if the spawned entity isn't a living creature. Aim is taken
    // after two ticks and from the creature's own position, since it may have moved from the cell
    // it was put in.
    static LivingCreature& Meet(EntityId id) {
        const EntityData record{.Id = id, .Pos = Ahead()};
        auto& creature =
            dynamic_cast<LivingCreature&>(*Locator().SpawnManager()->ObligateSpawn(World().GetChunk(Ahead()), record));
        Ticks(2);
        LookAt(creature.Position() + Engine::Vector3::Up * 0.3f);
        Ticks(3);
        return creature;
    }
    static void Dismiss(LivingCreature& creature) {
        Locator().SpawnManager()->DisposeEntity(creature.Chunk(), &creature);
    }

    static void Dig(ItemId block, ItemId tool) {
        const Vector3i place = Ahead();
        Put(place, BlockData(block));
        Give(tool);
        LookAt(Utils::ToV3(place));
        HoldUntil([=] { return World().GetBlockData(place).ItemId() == Air; });
        WalkOverWhatFell();
    }
    static void Hunt(EntityId kind) {
        constexpr int MostBlows = 10, TicksBetweenBlows = 12;
        Give(Diamond_Sword);
        // The creature can be gone before the loop looks again, so the handle is tested before the
        // creature is asked whether it is dead.
        const Pooled<LivingCreature> prey(&Meet(kind));
        for (int blow = 0; prey && !prey->IsDead(); blow++) {
            ASSERT_LT(blow, MostBlows);
            // The prey moves, so the player is put back two blocks short of it before each blow,
            // at spawn height.
            StandAt({Utils::ToV3i(prey->Position()).x, At().y, Utils::ToV3i(prey->Position()).z - 2});
            LookAt(prey->Position() + Engine::Vector3::Up * 0.3f);
            Tap();
            Ticks(TicksBetweenBlows);
        }
        WalkOverWhatFell();
    }
    static void Craft(const Item& wanted) {
        const auto recipe = Wiki::RecipesOf(wanted).at(0);
        // Empty places in the recipe are skipped and the others give one item each, so an
        // ingredient that fills three places is stowed three times.
        for (const auto& ingredient : recipe->GetInputItems())
            if (ingredient) Stow(ingredient->ItemId, 1, ingredient->DecorId);
        Build(Crafting_Table);
        ASSERT_TRUE(Screen::Tap(SlotOf("CraftPage/Areas/Recipes/List", wanted)));
        ASSERT_TRUE(Screen::Tap("CraftButton"));
    }
    static void Smelt(ItemId raw) {
        Stow(raw);
        Stow(Wooden_Planks);
        Build(ItemId::Furnace);
        ASSERT_TRUE(Screen::Tap(SlotOf("Backpack", *ItemSet::GetItem(raw, 0))));
        // The raw item goes in without choosing a slot; the fuel slot has to be selected before
        // the planks are tapped.
        ASSERT_TRUE(Screen::Tap("Slots/Fuel"));
        ASSERT_TRUE(Screen::Tap(SlotOf("Backpack", *ItemSet::GetItem(Wooden_Planks, 0))));
        Ticks(SmeltingTicks);
        ASSERT_TRUE(Screen::Tap("Slots/Result"));
    }
    static void Eat() {
        // Hunger is lowered first so that there is room to eat, and the look goes up and ahead,
        // away from the ground. The button is held until the quest reports itself done.
        Stats().SetHunger(4);
        Give(Cooked_Porkchop);
        LookAt(Player().TrPosition() + Engine::Vector3(0, 9, 9));
        HoldUntil(Congratulates);
    }
    static void Shear() {
        Give(Shears);
        LivingCreature& sheep = Meet(EntityId::Sheep);
        ASSERT_TRUE(Screen::Tap("ActionButton"));
        Dismiss(sheep);
    }
    static void Trade() {
        LivingCreature& farmer = Meet(EntityId::Farmer);
        ASSERT_TRUE(Screen::Tap("ActionButton"));
        Ticks(2);
        // The offer selected on opening decides what to hand over. Its items are cloned, so the
        // backpack doesn't share objects with the trader's bargain.
        const int offer = Engine::Scenes::FindFirst<TradeBargainsPanel>()->SelectedBargain()->Id();
        for (const auto& asked : dynamic_cast<Trader&>(*farmer.Controller()).GetBargain(offer)->GeneratedContribute())
            Player().Backpack().AddItem(asked->Clone());
        ASSERT_TRUE(Screen::Tap("TradeButton"));
        // The panels are closed while the farmer still exists; he is removed after that.
        Acknowledge();
        Dismiss(farmer);
    }
    void Travel(Vector2i chunk) {
        Picture("compass-to-village");
        // The goal is given in blocks, not in chunk numbers. For (160, 320) the player lands at x
        // 168, the middle of the side, and z 318, two blocks outside. The quest must still be open
        // there and be completed by walking in.
        GoTo({chunk.x + 8, 60, chunk.z - 2});
        ASSERT_FALSE(Congratulates());
        HoldKeys({'w', Engine::Key::Space}, 40);
        ASSERT_TRUE(Congratulates());
        Acknowledge();
        GoTo(At());
    }
    // The height of place serves for the teleport alone. The ground can be measured once the
    // chunks are there, and the player is then set one block above it. Masking with 15 gives the
    // column within the chunk, also for negative values: -2 becomes 14.
    void GoTo(Vector3i place) {
        Player().Teleportation().TeleportTo(place, {});
        Ticks(2);
        Until([] { return MissingChunks() == 0 && World().IsWorldBuilded(); });
        // Clears what the player fell while the land was loading, so that landing doesn't hurt.
        Body().ResetDamageFromFalling();
        StandAt({place.x, World().GetChunk(place)->GetHeight(place.x & 15, place.z & 15) + 1, place.z});
        Ticks(40);
    }

    // The kind of condition decides first; the rest is about obtaining an item, and the item shown
    // decides how. What has no case of its own is crafted. One call is one attempt, which needn't
    // finish the task.
    void WorkOn(const QuestCondition& task) {
        const auto item = task.ShownItem();
        switch (task.ConditionType) {
            case ConditionType::Eat: return Eat();
            case ConditionType::UseItemOnEntity: return Shear();
            case ConditionType::GoToPosition: return Travel(task.FinishChunkPosition);
            case ConditionType::BuyInVillage: return Trade();
            case ConditionType::UseItemOnBlock: Give(Flint_and_Steel); return UseAhead(Obsidian);
            default: break;
        }
        switch (item->ItemId) {
            case Wood: return Dig(Wood, Iron_Axe);
            case Cobblestone: return Dig(Stone, Iron_Pickaxe);
            case Iron_Ore: return Dig(Iron_Ore, Iron_Pickaxe);
            case Gravel:
            // Gravel serves both. If no flint falls, the loop in DoAll simply tries again.
            case Flint: return Dig(Gravel, Iron_Shovel);
            case Raw_Porkchop: return Hunt(EntityId::Pig);
            case Leather: return Hunt(EntityId::Cow);
            case Cooked_Porkchop: return Smelt(Raw_Porkchop);
            case Iron_Ingot: return Smelt(Iron_Ore);
            case Coal: return Smelt(Wood);
            default: return Craft(*item);
        }
    }

    // Back to the game, through whatever congratulates and whatever it had covered.
    static void Acknowledge() {
        while (Congratulates()) ASSERT_TRUE(Screen::Tap("OktButton"));
        // A crafting table, furnace or trade panel can still be open beneath the congratulations.
        // One Escape has to be enough to reach the game view.
        if (!IsOpen(PanelType::PlayerHUDPanel)) Screen::Escape();
        ASSERT_TRUE(IsOpen(PanelType::PlayerHUDPanel));
        UIManager::Instance().GetPanel(PanelType::PopUpNotificationPanel)->Close(false);
    }
    static void Tidy() {
        // Walks over a copy, because removing items changes the backpack's own list.
        for (const auto& stack : std::vector(Player().Backpack().GetItems()))
            Player().Backpack().RemoveItem(*stack, stack->StackCount());
        // Standing at the spawn point comes first, since Ahead in the next line depends on it;
        // otherwise the table or furnace of the last attempt would stay.
        StandAt(At());
        Put(Ahead(), BlockData(Air));
        Stats().SetHealth(20);
        Ticks(4);
    }

    // To the end. After the first step of some the player leaves: half done, or with the next one just begun.
    void DoAll(std::set<int> breaks) {
        constexpr int MostAttempts = 200;
        while (ActiveId() >= 0) {
            const auto quest = Journal().ActiveQuests().front();
            const int id = quest->Id;
            SCOPED_TRACE(quest->QuestName());
            EXPECT_FALSE(quest->Description().empty() || quest->QuestConditions[0]->Description().empty());
            // The task is fetched anew on each attempt, because PlayAgain may have replaced the
            // quest objects. The limit turns a quest that makes no headway into a failure.
            for (int attempt = 0; ActiveId() == id; attempt++) {
                ASSERT_LT(attempt, MostAttempts);
                const auto task = Journal().ActiveQuests().front()->QuestConditions.front();
                // An ASSERT in a helper leaves just that helper, so the wrapper is needed to stop
                // the whole run here.
                ASSERT_NO_FATAL_FAILURE(Tidy());
                ASSERT_NO_FATAL_FAILURE(WorkOn(*task));
                ASSERT_NO_FATAL_FAILURE(Acknowledge());
                // Erasing succeeds once for an id, so the game is left a single time per listed
                // quest, after its first attempt.
                if (!breaks.erase(id)) continue;
                // If that attempt completed the quest, this is already the next one with its
                // progress. There must be one, as Progress reads the front of the list.
                const std::pair before(ActiveId(), Progress());
                PlayAgain();
                ASSERT_EQ(std::pair(ActiveId(), Progress()), before);
            }
            for (const QuestReward& reward : quest->QuestRewards)
                if (reward.RewardItem) {
                    // Checked before the next Tidy empties the backpack. More than the reward is
                    // fine, as the work itself may have yielded the same item.
                    EXPECT_GE(Owned(reward.RewardItem->ItemId), reward.Count);
                }
        }
    }
    // The ids come out ascending, and the tests compare them in order, so quests must also be
    // recorded as completed in that order.
    static std::vector<int32_t> AllBut(std::set<int> passedOver) {
        constexpr int QuestCount = 35;
        std::vector<int32_t> ids;
        for (int id = 0; id < QuestCount; id++)
            if (!passedOver.contains(id)) ids.push_back(id);
        return ids;
    }
};

TEST_F(QuestChain, EveryQuestThatNeedsNeitherServerNorVillageIsDoneByDoingWhatItAsks) {
    ASSERT_NO_FATAL_FAILURE(DoAll({0, 9, 17, 30}));
    // Returning once more before the comparison means the record has to survive leaving the game.
    PlayAgain();
    EXPECT_EQ(Record().CompletedQuests, AllBut({31, 32, 33}));
    EXPECT_GT(Stats().TotalExperience(), 500);
    ASSERT_TRUE(Screen::Tap("QuestsButton"));
    EXPECT_TRUE(Screen::Shows("AllDone"));
    Picture("journal-all-done");
}

TEST_F(QuestChain, WhereThereAreVillagesOneIsVisitedForItsTraders) {
    ReturnWith([](PlayerData& record) {
        WorldData& world = Locator().GameData()->WorldData;
        world.GeneratorData.UseVillages = true;
        // The generator has to be prepared after villages are switched on, so that it works with
        // that setting.
        WorldHelper::PrepareGenerator(world);
        // Leaves the chain to run from 30 on. With villages 31 and 32 are played too, and 33 alone
        // stays out at the end.
        record.CompletedQuests = AllBut({30, 31, 32, 33, 34});
        record.ActiveQuests = {{30, {{ConditionType::Craft, 0, 12}}, 1}};
    });
    ASSERT_NO_FATAL_FAILURE(DoAll({30, 32}));
    EXPECT_EQ(Record().CompletedQuests, AllBut({33}));
}

TEST_F(QuestChain, WhoWasSentToTradersWhereThereAreNoneGoesOn) {
    SkipTo(32, {ConditionType::BuyInVillage, 0, 2});
    // This world has no villages, so 32 is passed over although it was active, and 33 with it.
    EXPECT_EQ(ActiveId(), 34);
}

TEST_F(QuestChain, TheSameOfferStaysSelectedWhenATradeCompletesOne) {
    // Without villages quest 32 would be skipped, as in the test above. It starts at one trade of
    // two, so a single trade completes it.
    Locator().GameData()->WorldData.GeneratorData.UseVillages = true;
    SkipTo(32, {ConditionType::BuyInVillage, 1, 2});
    LivingCreature& farmer = Meet(EntityId::Farmer);
    ASSERT_TRUE(Screen::Tap("ActionButton"));
    Ticks(2);
    const auto& offers = *Engine::Scenes::FindFirst<TradeBargainsPanel>();
    // The second row is chosen because a panel that fell back to its first offer would otherwise
    // go unnoticed.
    ASSERT_TRUE(Screen::Tap(offers.Rows().at(1)->GetObject()));
    const int chosen = offers.SelectedBargain()->Id();
    for (const auto& asked : dynamic_cast<Trader&>(*farmer.Controller()).GetBargain(chosen)->GeneratedContribute())
        Player().Backpack().AddItem(asked->Clone());
    ASSERT_TRUE(Screen::Tap("TradeButton") && Screen::Tap("OktButton"));
    EXPECT_EQ(offers.SelectedBargain()->Id(), chosen);
}

TEST_F(QuestChain, TheUseThatBreaksAToolCounts) {
    SkipTo(34, {ConditionType::UseItemOnBlock, 0, 1});
    const auto striker = Give(Flint_and_Steel);
    // Leaves exactly one use: a durability of 64 is changed by -63. The next use both breaks the
    // tool and has to count for the quest.
    striker->ChangeDurability(1 - int(striker->ItemProperties.Tool.Durability()));
    UseAhead(Obsidian);
    EXPECT_EQ(Owned(Flint_and_Steel), 0);
    EXPECT_TRUE(Congratulates());
}

}  // namespace

}  // namespace Vantor::Cubora
