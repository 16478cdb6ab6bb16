/*
 * Checks the quest model without a world. Conditions receive events through Update, count those
 * that match up to their required progress and then turn Complete, and a quest raises
 * QuestCompleted when the last of its conditions does. The reward table is parsed from JSON and
 * looked up by quest id.
 */
#include <gmock/gmock.h>

#include "items/Item.h"
#include "items/ItemSet.h"
#include "quests/QuestRewardsData.h"
#include "quests/QuestSet.h"
#include "support/EngineTest.h"

namespace Vantor::Cubora {

namespace {

using QuestModel = EngineTest;
using enum ItemId;

ItemSet::Template Kind(ItemId id, uint8_t decor = 0) {
    return ItemSet::GetItem(id, decor);
}

TEST_F(QuestModel, ConditionsCountOnlyWhatMatches) {
    const QuestCondition::Terms five{.RequiredProgress = 5};
    // The last argument tells whether the decor is ignored. Birch wants decor 2 exactly, while the
    // other takes wood of any decor.
    QuestCollectCondition birch(five, Kind(Wood, 2), false), anyWood(five, Kind(Wood), true);
    for (auto* condition : {&birch, &anyWood}) {
        condition->Update(*Kind(Stone), 1);
        condition->Update(*Kind(Wood, 2), 1);
        // One log is counted already, so a plain addition of INT32_MAX would overflow. The count
        // has to stop at the required 5.
        condition->Update(*Kind(Wood, 1), INT32_MAX);
    }
    EXPECT_EQ(std::pair(birch.CurrentProgress, birch.Status), std::pair(1, Status::Inactive));
    EXPECT_EQ(std::pair(anyWood.CurrentProgress, anyWood.Status), std::pair(5, Status::Complete));

    // Void as the target stands for any block. Of the three uses of shears below, the first
    // condition counts the plain stone only, and the second counts all three. An empty hand,
    // passed as null, and a stick count for neither.
    QuestUseOnBlockCondition onStone(five, Kind(Shears), BlockData(Stone), {}),
        anywhere(five, Kind(Shears), BlockData(Void), {});
    for (auto* condition : {&onStone, &anywhere}) {
        condition->Update(nullptr, BlockData(Stone));
        condition->Update(Kind(Stick).get(), BlockData(Stone));
        for (BlockData block : {BlockData(Stone), BlockData(Stone, 1), BlockData(Dirt)})
            condition->Update(Kind(Shears).get(), block);
    }
    EXPECT_EQ(std::pair(onStone.CurrentProgress, anywhere.CurrentProgress), std::pair(1, 3));

    QuestUseOnEntityCondition shear(five, Kind(Shears), EntityId::Sheep, Kind(Wool), true);
    QuestKillCondition hunt(five, EntityId::Sheep);
    // Of the four pairs of tool and creature, only shears on a sheep count for shearing. The hunt
    // counts the sheep and not the cow.
    for (EntityId creature : {EntityId::Cow, EntityId::Sheep}) {
        shear.Update(*Kind(Shears), creature);
        shear.Update(*Kind(Stick), creature);
        hunt.Update(creature);
    }
    EXPECT_EQ(std::pair(shear.CurrentProgress, hunt.CurrentProgress), std::pair(1, 1));
}

TEST_F(QuestModel, AQuestCompletesOnceWithItsLastConditionAndItsCopyIsFresh) {
    const auto buy = std::make_shared<QuestBuyCondition>(QuestCondition::Terms{.RequiredProgress = 2});
    const auto go = std::make_shared<QuestMoveCondition>(QuestCondition::Terms{}, Vector3i(), Vector2i(16, -32));
    Quest quest(7, {}, {buy, go});
    int completions = 0;
    quest.QuestCompleted.Add([&](Quest&) { completions++; });

    buy->DeserializeProgress(9, 2);
    go->DeserializeProgress(0, 0);
    // The x fits and the z doesn't, so this chunk is not the goal.
    go->Update({16, -16});
    EXPECT_EQ(std::pair(buy->Status, go->Status), std::pair(Status::Inactive, Status::Inactive));
    buy->Update();
    // Progress stops at the required 2, and the quest stays open because the move is still
    // missing.
    EXPECT_EQ(std::pair(buy->CurrentProgress, completions), std::pair(2, 0));
    go->Update({16, -32});
    // Updates after the end must not raise the event again, or rewards could be given twice.
    go->Update({16, -32});
    buy->Update();
    EXPECT_EQ(completions, 1);

    const auto copy = quest.Clone();
    EXPECT_EQ(std::pair(copy->Status, copy->CurrentProgress()), std::pair(Status::Inactive, 0));
    // The copy starts without progress but keeps what its conditions ask for.
    EXPECT_EQ(copy->QuestConditions[1]->FinishChunkPosition, Vector2i(16, -32));
}

TEST_F(QuestModel, RewardsComeFromTheFirstRowAndEndWithTheItem) {
    const auto table = QuestRewardsData::Parse(R"({"QuestRewards": [
        {"QuestId": 1, "ExperienceAmount": 0, "GoldAmount": 25}, {"QuestId": 1, "ExperienceAmount": 9, "GoldAmount": 9},
        {"QuestId": 2, "ExperienceAmount": 3, "GoldAmount": 4}]})");
    const auto paid = [&](int id, ItemSet::Template item) {
        std::vector<std::pair<RewardType, int>> rewards;
        for (const QuestReward& reward : table.GetRewards(id, item))
            rewards.emplace_back(reward.RewardType, reward.Count);
        return rewards;
    };
    using enum RewardType;
    using testing::Pair;
    // Quest 1 has two rows and the first wins: its 25 gold are paid, its experience of 0 makes no
    // entry, and the 9 and 9 are ignored.
    EXPECT_THAT(paid(1, nullptr), testing::ElementsAre(Pair(Gold, 25)));
    EXPECT_THAT(paid(2, ItemSet::GetItemClone(Arrow, 0, 20)),
                testing::ElementsAre(Pair(Experience, 3), Pair(Gold, 4), Pair(Item, 20)));
    EXPECT_THAT(paid(3, nullptr), testing::IsEmpty());
}

}  // namespace

}  // namespace Vantor::Cubora
