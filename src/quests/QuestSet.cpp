/*
 * Defines the chain of quests and hands out copies of them. The rows of Chain are turned once into
 * constant templates, with a condition, rewards and a dependency on the quest before. The lookups
 * search these templates in order and return clones, so progress made on one copy touches neither
 * the templates nor another copy. Adding a row in the middle shifts the id of each later quest and
 * its link to the rewards table.
 */
#include "quests/QuestSet.h"

#include <algorithm>

#include "engine/resources/Assets.h"
#include "items/ItemSet.h"
#include "quests/QuestRewardsData.h"
#include "shared/types/BlockDatas.h"

namespace Vantor::Cubora::QuestSet {

namespace {

using enum ItemId;
using Type = ConditionType;

constexpr int CatalogueCount = -1;

// Air as the item means that there is no gift, whatever the count.
struct Gift {
    ItemId Item = Air;
    int Count = 0;
};

struct Row {
    ConditionType Asks;
    ItemId Item;
    int Required;
    Gift Reward{};
    ItemId StartedBy = Air;
    uint8_t DecorId = 0;  // for its picture: any variant counts
};

// A quest's id is its place here, and each follows the one above. Saved games and the server rely on the ids.
// clang-format off
constexpr Row Chain[] = {
    {Type::Collect,         Wood,            10},
    {Type::Craft,           Crafting_Table,  1},
    {Type::Craft,           Stick,           1,  {Stick, 2}},
    {Type::Craft,           Wooden_Axe,      1},
    {Type::Craft,           Wooden_Pickaxe,  1},
    {Type::Collect,         Cobblestone,     14, {Leather_Boots, 1}},
    {Type::Craft,           Furnace,         1},
    {Type::Craft,           Stone_Sword,     1},
    {Type::Collect,         Raw_Porkchop,    2},
    {Type::Craft,           Cooked_Porkchop, 1},
    {Type::Eat,             Cooked_Porkchop, 1},
    {Type::Collect,         Leather,         9,  {Leather_Cap, CatalogueCount}},
    {Type::Craft,           Leather_Tunic,   1},
    {Type::Craft,           Stone_Pickaxe,   1},
    {Type::Collect,         Iron_Ore,        2},
    {Type::Craft,           Iron_Ingot,      2},
    {Type::Craft,           Shears,          1},
    {Type::UseItemOnEntity, Shears,          3},
    {Type::Craft,           Iron_Shovel,     1,  {Golden_Hoe, 1}, Flint},
    {Type::Collect,         Gravel,          10},
    {Type::Collect,         Flint,           1},
    {Type::Craft,           Flint_and_Steel, 1,  {}, Flint},
    {Type::Craft,           Bucket,          1},
    {Type::Craft,           Coal,            1,  {}, Air, 1},
    {Type::Craft,           Wooden_door,     1},
    {Type::Craft,           Iron_Door,       1},
    {Type::Craft,           Bed,             1},
    {Type::Craft,           Bow,             1},
    {Type::Craft,           Arrow,           8,  {Arrow, 20}},
    {Type::Craft,           Painting,        1},
    {Type::Craft,           Torch,           12, {Coal, 5}},
    {Type::GoToPosition,    Air,             0},
    {Type::BuyInVillage,    Air,             2},
    {Type::BuyInShop,       Air,             1},
    {Type::UseItemOnBlock,  Flint_and_Steel, 1,  {Diamond_Leggings, 1}},
};
// clang-format on
static_assert(Chain[VillageQuestId].Asks == Type::GoToPosition);

// Each quest has a single condition, so its ConditionId is 0. Collect and Craft make the same kind
// of condition and differ only in the ConditionType within the terms. The default serves both ways
// of buying; a new type that is not given a case would end up there too.
std::shared_ptr<QuestCondition> MakeCondition(int id, const Row& row) {
    const QuestCondition::Terms terms{row.Asks, id, 0, row.Required};
    // Rows without an item, such as the journey and the purchases, get null here; the conditions
    // made for them take no item.
    const ItemSet::Template item = row.Item == Air ? nullptr : ItemSet::GetItem(row.Item, row.DecorId);
    switch (row.Asks) {
        case Type::Collect:
        case Type::Craft: return std::make_shared<QuestCollectCondition>(terms, item, true);
        case Type::Eat: return std::make_shared<QuestEatCondition>(terms, item);
        case Type::UseItemOnEntity:
            return std::make_shared<QuestUseOnEntityCondition>(terms, item, EntityId::Sheep, ItemSet::GetItem(Wool, 0),
                                                               true);
        case Type::UseItemOnBlock:
            return std::make_shared<QuestUseOnBlockCondition>(
                terms, item, BlockDatas::ObsidianBlock,
                QuestUseOnBlockCondition::Leniency{.IgnoreItemDecorId = true, .IgnoreBlockDecorId = true});
        case Type::GoToPosition: return std::make_shared<QuestMoveCondition>(terms);
        default: return std::make_shared<QuestBuyCondition>(terms);
    }
}

// The id is the number of quests made so far, which equals the row's index. The third row, Stick,
// gets id 2, depends on quest 1 and gives two sticks after any experience and gold. If the rewards
// can't be read, the table is empty and the quests still carry their gifts.
std::vector<std::unique_ptr<const Quest>> MakeTemplates() {
    const auto rewards =
        QuestRewardsData::Parse(Engine::Assets::LoadText("Localization/questrewards.properties").value_or(""));
    std::vector<std::unique_ptr<const Quest>> quests;
    for (const Row& row : Chain) {
        const int id = int(quests.size());
        const auto gift =
            row.Reward.Item == Air ? nullptr : ItemSet::GetItemClone(row.Reward.Item, 0, row.Reward.Count);
        std::vector<Quest::Activator> activationSet;
        // A single item of that kind is enough to start the quest.
        if (row.StartedBy != Air) activationSet.push_back({row.StartedBy, 1});
        quests.push_back(std::make_unique<Quest>(id, id == 0 ? std::vector<int>() : std::vector{id - 1},
                                                 Quest::Conditions{MakeCondition(id, row)},
                                                 rewards.GetRewards(id, gift), std::move(activationSet)));
    }
    return quests;
}

// Built at the first call and kept until the program ends, so the assets and items have to be
// available by then. A change to the rewards text after that has no effect.
const std::vector<std::unique_ptr<const Quest>>& Templates() {
    static const auto quests = MakeTemplates();
    return quests;
}

// Searches in the order of the chain and gives null when nothing fits.
std::shared_ptr<Quest> CopyOfFirst(auto fits) {
    for (const auto& quest : Templates()) {
        if (fits(*quest)) return quest->Clone();
    }
    return nullptr;
}

}  // namespace

std::shared_ptr<Quest> GetFirstQuest() {
    return CopyOfFirst([](const Quest& quest) { return quest.DependsOnIds.empty(); });
}

std::shared_ptr<Quest> GetQuestById(int id) {
    return CopyOfFirst([id](const Quest& quest) { return quest.Id == id; });
}

// The lookup can't fail, as the static_assert above ties VillageQuestId to a row of the chain. The
// destination is written into the clone, so the template keeps its default one.
std::shared_ptr<Quest> GetVillageQuest(Vector3i finishBlockPos, Vector2i finishChunkPos) {
    auto quest = GetQuestById(VillageQuestId);
    quest->QuestConditions.front()->DeserializeProgress(finishBlockPos, finishChunkPos);
    return quest;
}

// Finishing quest 4 gives quest 5; finishing the last, 34, gives null. With one dependency,
// completedId alone decides and need not be in completedQuests. A quest with several would need
// all of them in that list, completedId included.
std::shared_ptr<Quest> GetAvailableQuest(int completedId, const std::vector<int32_t>& completedQuests) {
    const auto isCompleted = [&](int id) { return std::ranges::count(completedQuests, id) > 0; };
    return CopyOfFirst([&](const Quest& quest) {
        return std::ranges::count(quest.DependsOnIds, completedId) > 0 &&
               (quest.DependsOnIds.size() == 1 || std::ranges::all_of(quest.DependsOnIds, isCompleted));
    });
}

// The copies come in the order of the chain, so each one's index is its id.
std::vector<std::shared_ptr<Quest>> GetAllQuests() {
    std::vector<std::shared_ptr<Quest>> copies;
    for (const auto& quest : Templates()) copies.push_back(quest->Clone());
    return copies;
}

}  // namespace Vantor::Cubora::QuestSet
