// Friends do at random whatever an open world lets them do with every kind of block that keeps something, until one of
// them leaves in one way or another. Then everything is there once. LUCK chooses other runs.
//
// A new place or a new ending is a row of its table. So is a new kind of tile entity, without which a test fails.
#include <random>

#include "common/Utils.h"
#include "entities/EntityData.h"
#include "entities/LeadData.h"
#include "frame/events/IEngineEvents.h"
#include "frame/events/Signal.h"
#include "network/p2p/GuestRecords.h"
#include "network/p2p/SharedTiles.h"
#include "player/building/IBuildManager.h"
#include "quests/QuestConditions.h"
#include "quests/QuestsJournal.h"
#include "shared/types/PlayerData.h"
#include "together/Quarrels.h"
#include "transport/RelayProgram.h"
#include "ui/UIManager.h"
#include "world/blocks/Block.h"
#include "world/blocks/BlockSet.h"
#include "world/blocks/Is.h"
#include "world/blocks/kinds/RailBlocks.h"
#include "world/processes/moving/IMovingManager.h"

namespace Vantor::Cubora {

class Endings : public Quarrels {
protected:
    Endings() : Quarrels(GameType::Survival) {}

    void TearDown() override {
        Quarrels::TearDown();
        // Who comes back is known before he is seen, and somebody may build meanwhile.
        std::erase(errors, "Network player null");
    }

    // --- The yard: one block of each kind in a row, and a small lawn on which all build

    static Vector3i PlaceOf(Vector3i yard, size_t number) { return yard + Vector3i(int(number) * 2, 0, 0); }
    static Vector3i LawnOf(Vector3i yard) { return yard + Vector3i(0, 0, -10); }  // far from cows
    // Behind it a row of posts with a cow at each, and a boat beside it. Carts roll on rails behind them, and under a
    // chest.
    static constexpr int Posts = 3, BetweenPosts = 8;
    static Vector3i PostOf(Vector3i yard, int number) { return yard + Vector3i(number * BetweenPosts, 0, 13); }
    static Vector3i RailOf(Vector3i yard, int number) { return PostOf(yard, 0) + Vector3i(number, 0, 2); }
    static Vector3i ShelfOf(Vector3i yard) { return RailOf(yard, 10) + Vector3i::Up; }
    static Vector3i BeaconOf(Vector3i yard) { return yard + Vector3i(-8, 1, 0); }
    static std::shared_ptr<ITileEntity> EntityAt(Vector3i cell) {
        return Tiles().GetTileEntity(World().GetBlockDataPosition(cell, false));
    }

    // What one of them does, in his own game.
    class Pastimes {
    public:
        struct Row {
            ItemId Block;  // the first of its TileKind
            ItemId Item;   // that it is built with
            void (Pastimes::*Do)(Vector3i cell);
        };
        static std::span<const Row> Rows();

        Pastimes(Vector3i yard, unsigned seed) : _yard(yard), _quarreler(LawnOf(yard), seed), _random(seed) {}

        void Play(int ticks) {
            const double end = SharedTime::Now() + ticks * 0.05;
            while (SharedTime::Now() < end && !HasFailure() && IsVisiting()) {
                try {
                    if (UIManager::Instance().LoadingScreenPanel().IsOpen())
                        Ticks(1);  // the line broke
                    else
                        DoSomething();
                } catch (const std::exception&) {
                    if (IsVisiting()) throw;  // else the world has gone meanwhile
                }
            }
        }

    private:
        static bool IsVisiting() { return Session().IsRunning() && Locator().GameInjected(); }
        int Below(size_t count) { return int(_random() % count); }
        std::shared_ptr<Item> Some(const std::vector<std::shared_ptr<Item>>& stacks) {
            return stacks.empty() ? nullptr : stacks[size_t(Below(stacks.size()))];
        }
        static std::shared_ptr<Item> Own(ItemId id) {
            const auto& stacks = Player().Backpack().GetItems();
            const auto found = std::ranges::find(stacks, id, &Item::ItemId);
            return found == stacks.end() ? nullptr : *found;
        }

        void DoSomething() {
            Stats().SetHunger(20);
            if (Below(12) == 0) return ChooseEffect(BeaconOf(_yard), BeaconEffectType(Below(2)));
            if (Below(8) == 0) return LoadCrossbow();
            if (Below(8) == 0) return Learn();
            if (Below(3) == 0) return _quarreler.DoSomething();
            if (Below(4) == 0) return Herd(PostOf(_yard, Below(Posts)));
            if (Below(12) == 0 && EntityAt(ShelfOf(_yard))) return Trade(ShelfOf(_yard));
            const size_t number = size_t(Below(Rows().size()));
            const Vector3i cell = PlaceOf(_yard, number);
            if (EntityAt(cell)) (this->*Rows()[number].Do)(cell);
            UIManager::Instance().ReturnToMainPanel();
            Ticks(1 + Below(3));
        }

        // What the quest of the day asks for.
        void Learn() {
            QuestsJournal& journal = Player().QuestsJournal();
            if (journal.ActiveQuests().empty()) return;
            const auto quest = journal.ActiveQuests()[0];
            const auto* asked = dynamic_cast<const QuestCollectCondition*>(quest->QuestConditions.at(0).get());
            if (!asked) return;
            if (asked->ConditionType == ConditionType::Craft)
                journal.ProcessCraft(*asked->RequiredItem, 1);
            else
                journal.ProcessCollect(*asked->RequiredItem, 1);
            UIManager::Instance().ReturnToMainPanel();
        }
        // As the panels of containers do it.
        void Trade(Vector3i cell) {
            auto& container = dynamic_cast<ItemContainer&>(*EntityAt(cell));
            Backpack &bag = Player().Backpack(), &box = container;
            const bool puts = Below(2) || int(bag.GetItems().size()) == bag.Size();
            if (const auto stack = Some((puts ? bag : box).GetItems()))
                container.SwapItem(*stack, puts ? bag : box, puts ? box : bag, 1 + Below(size_t(stack->StackCount())));
        }
        void Smelt(Vector3i cell) {
            const auto furnace = Tiles().GetFurnace(cell);
            const auto ware = Own(Below(2) ? ItemId::Potato_Item : ItemId::Iron_Ore), coal = Own(ItemId::Coal);
            switch (Below(5)) {
                case 0: return furnace->TakeProduct(Player());
                case 1: return furnace->TakeIngredient(Player());
                case 2: return coal ? furnace->AddFuel(Player(), *coal, 1) : void();
                default:
                    return ware && furnace->IsSameProduct(*ware) ? furnace->AddIngredient(Player(), *ware, 1) : void();
            }
        }
        void Brew(Vector3i cell) {
            const auto stand = Tiles().GetBrewingStand(cell);
            const auto slot = BrewingSlot(Below(4));
            const auto ware = Own(slot == BrewingSlot::Ingredient ? ItemId::Nether_Wart_Item : ItemId::Potion);
            if (Below(2))
                stand->Take(slot, &Player());
            else if (ware)
                stand->Add(slot, &Player(), *ware, 1);
        }
        // With whatever is in the hand.
        void Use(Vector3i cell) {
            if (const auto stack = Some(Player().Backpack().GetItems())) Player().Hotbar().SetItem(*stack);
            BlockOf(World().GetBlockData(cell)).Use(&Player(), cell, Engine::Vector3::Up, Locator());
            Ticks(Below(3));
        }
        void Cook(Vector3i cell) {
            constexpr ItemId Useful[] = {ItemId::Potato_Item, ItemId::Potato_Item, ItemId::Potato_Item,
                                         ItemId::Iron_Shovel, ItemId::Flint_and_Steel};
            if (const auto stack = Own(Useful[Below(std::size(Useful))])) Player().Hotbar().SetItem(*stack);
            BlockOf(World().GetBlockData(cell)).Use(&Player(), cell, Engine::Vector3::Up, Locator());
        }

        void Herd(Vector3i post) {
            const auto vehicle = Own(Vehicles[Below(std::size(Vehicles))]), shovel = Own(ItemId::Iron_Shovel);
            Entity* target = SomebodyAt(post);
            const int what = Below(8);
            if (what == 0 && Is::FenceWall(World().GetBlockData(post).ItemId())) {
                Locator().GeneralBuildManager()->Dig(post, &Player(), false);
            } else if (what < 4 && vehicle) {
                const Vector3i place = post + Vector3i(3 + Below(3), 0, Cart::IsCart(vehicle->ItemId) ? 2 : 1);
                Player().Hotbar().SetItem(*vehicle);
                StandAt(place + Vector3i(0, 0, -2));
                LookAt(Utils::ToV3(place) + Engine::Vector3::Down * 0.45f);
                Tap();
            } else if (shovel && target) {
                Player().Hotbar().SetItem(*shovel);
                Meet(target, Below(8));
            }
            Ticks(1 + Below(10));
        }
        Entity* SomebodyAt(Vector3i post) {
            std::vector<Entity*> near = Locator().SpawnManager()->GetNearbyEntities(post);
            std::erase_if(near,
                          [&](const Entity* entity) { return Distance(entity->Position(), Utils::ToV3(post)) > 6; });
            return near.empty() ? nullptr : near[size_t(Below(near.size()))];
        }

        const Vector3i _yard;
        Quarreler _quarreler;
        std::mt19937 _random;
    };

    static void Settle(EntityData record) {
        Locator().SpawnManager()->SpawnEntity(World().GetChunk(record.Pos), record, {.stored = true});
    }
    static void Build(ItemId item, Vector3i cell) {
        const bool hangs = item == ItemId::Item_Frame;
        if (hangs) Put(cell + Vector3i::Forward, BlockData(ItemId::Stone));
        Give(item);
        StandAt(cell + Vector3i(0, 0, -2));
        LookAt(cell + (hangs ? Vector3i::Forward : Vector3i::Down), hangs ? Vector3i::Back : Vector3i::Up);
        Tap();
        UIManager::Instance().ReturnToMainPanel();
    }
    static void Furnish(Vector3i yard) {
        BuildBeacon(BeaconOf(yard));
        for (size_t i = 0; i < Pastimes::Rows().size(); i++) {
            const auto& [block, item, pastime] = Pastimes::Rows()[i];
            Build(item, PlaceOf(yard, i));
            const auto entity = EntityAt(PlaceOf(yard, i));
            ASSERT_TRUE(entity) << ToString(block);
            if (const auto container = std::dynamic_pointer_cast<ItemContainer>(entity))
                for (const ItemId id : {ItemId::Diamond, ItemId::Gold_Ingot, ItemId::Iron_Ingot})
                    container->AddItem(ItemSet::GetItemClone(id, 0, 20));
        }
        Plant(LawnOf(yard));
        for (int i = 0; i < Posts; i++) {
            const Vector3i post = PostOf(yard, i);
            Put(post, BlockData(ItemId::Oak_Fence));
            const auto lead = std::make_shared<LeadData>(LeadData{.FencePos = Utils::ToV3(post)});
            Settle({.Id = EntityId::Cow, .Pos = post + Vector3i(1, 0, 1), .LeadKnot = lead});
            Settle({.Id = EntityId::Boat, .Pos = post + Vector3i(4, 0, 0)});
        }
        const BlockData rail({.ItemId = ItemId::Rail, .Height = 1, .AdditionalData = BlockRail::EAST_WEST});
        for (int i = 0; i < Posts * BetweenPosts; i++) Put(RailOf(yard, i), rail);
        const auto load = std::make_shared<Backpack>();
        load->AddItem(ItemSet::GetItemClone(ItemId::Diamond, 0, 20));
        for (int i = 0; const ItemId vehicle : Vehicles)
            if (Cart::IsCart(vehicle)) Settle({.Id = KindOf(vehicle), .Pos = RailOf(yard, i += 5), .backpack = load});
        Put(ShelfOf(yard), BlockData(ItemId::Chest));
        Tiles().GetChest(ShelfOf(yard))->AddItem(ItemSet::GetItemClone(ItemId::Gold_Ingot, 0, 60));
    }
    // Every other one has a full backpack.
    static void Equip(int player) {
        for (const ItemId id : {ItemId::Diamond, ItemId::Gold_Ingot, ItemId::Iron_Ore, ItemId::Potato_Item,
                                ItemId::Coal, ItemId::Nether_Wart_Item, ItemId::Arrow})
            Give(id, 16);
        for (const ItemId id : {ItemId::Potion, ItemId::Water_Bucket, ItemId::Iron_Shovel, ItemId::Flint_and_Steel,
                                ItemId::Crossbow, ItemId::Crossbow})
            Give(id);
        for (const ItemId id : Vehicles) Give(id);
        EquipForQuarrels(12);  // there is no room for more
        if (player % 2) FillBackpack();
    }

    // --- How much there is of each kind

    static Counts InYard(Vector3i yard) { return InLand(yard + Vector3i(-4, -2, -14), yard + Vector3i(28, 6, 16)); }
    // The host lets go of land where nobody is any more.
    static bool IsLandHere(Vector3i yard) {
        for (int x : {-4, 12, 27})
            for (int z : {-14, 0, 15})
                if (!IsStable(World().GetChunk(yard + Vector3i(x, 0, z)))) return false;
        return true;
    }
    enum class Guests { Away, All };
    static Counts InRecords(Guests whose) {
        Counts counts = None();
        for (const auto& record : Locator().GameData()->GetPlayers()) {
            if (record->PlayerId == Locator().Network()->UserId()) continue;
            if (whose == Guests::Away && Session().Find(record->PlayerId)) continue;
            for (const ItemData& item : record->InventoryItems) {
                Count(counts, item.ItemId, item.StackCount);
                Count(counts, ItemId::Arrow, item.MetaData != nullptr);
            }
        }
        return counts;
    }
    Owners All() {
        Owners all{{"the land", InYard(_yard)}, {"the host", Belongings()}, {"the records", InRecords(Guests::Away)}};
        for (Companion* guest : _guests) all.emplace_back(guest->Name(), guest->Do([] { return Belongings(); }));
        return all;
    }
    // What is on its way is there a moment later.
    void ExpectAll(const Counts& expected) {
        for (int tries = 0; tries < 100 && Sum(All()) != expected; tries++) Ticks(4);
        EXPECT_EQ(Compare(All(), expected), "");
    }
    static std::vector<int> QuestsIn(const Orbweave::PlayerData& record) {
        std::vector<int> quests = record.CompletedQuests;
        for (const QuestData& quest : record.ActiveQuests)
            for (const ConditionData& condition : quest.ConditionDatas)
                quests.insert(quests.end(), {quest.Id, condition.CurrentProgress});
        return quests;
    }
    // The host has them in his guests' records.
    void ExpectQuests() {
        for (Companion* guest : _guests) {
            const auto [id, quests] = guest->Do([] {
                Player().SavePlayer();
                return std::pair(Player().PlayerId(), QuestsIn(*Player().PlayerData()));
            });
            bool isNew = false;
            const auto record = Locator().GameData()->GetPlayerData(id, isNew);
            for (int tries = 0; tries < 100 && QuestsIn(*record) != quests; tries++) Ticks(4);
            EXPECT_EQ(QuestsIn(*record), quests) << guest->Name();
        }
    }
    // Anybody may be killed at any moment. So whenever the host could save his world, all is there once in what he
    // would write.
    void WatchSaves(const Counts& all) {
        Locator().EngineEvents()->OnTick().Subscribe([this, all](int64_t tick) {
            if (HasFailure() || !Session().IsRunning() || !IsLandHere(_yard)) return;
            if (Session().AreGuestsAwaited() || !Locator().MovingManager()->IsIdle()) return;
            const Owners now{
                {"the land", InYard(_yard)}, {"the host", Belongings()}, {"the records", InRecords(Guests::All)}};
            // It may have left meanwhile.
            if (IsLandHere(_yard)) {
                EXPECT_EQ(Compare(now, all), "") << "in tick " << tick << ", at " << SharedTime::Now();
            }
        });
    }

    // --- Endings, while all are in the midst of something

    void PlayOn() { PlayAsHost(20); }
    void HostCloses() {
        LeaveWorld();
        SharedTime::SetPace(10);
        PlayAgain();
        SendAllHome();
    }
    void HostIsKilled() {
        SharedTime::SetPace(10);
        PlayAgainAfterAKill();
        SendAllHome();
    }
    void SendAllHome() {
        for (Companion* guest : std::exchange(_guests, {})) guest->Finish();
    }
    void GuestIsKilled() {
        std::filesystem::remove_all(_guests[0]->Kill());
        _guests.erase(_guests.begin());
        PlayOn();
    }
    void GuestLeaves() {
        _guests[0]->Finish();
        _guests.erase(_guests.begin());
        PlayOn();
    }
    void LineBreaks() {
        _line->Cut();
        PlayOn();
        _line->Mend();
        PlayOn();
        Until([] { return PlayersHere() == 4; });
    }

public:
    struct Site {
        const char* Name;
        Vector3i Yard;            // from the spawn point
        bool IsHostThere = true;  // else he waits at the spawn point
    };
    struct Ending {
        const char* Name;
        void (Endings::*Happen)();
        bool IsNearInShortRuns;  // they play each once
        bool IsLeftByFirstGuest = false;
        bool IsHostsLine = false;  // that is cut, not the first guest's
    };

protected:
    void OpenAndInvite(bool cutsHost);
    // All play there until it ends so.
    void Play(const Site& site, const Ending& ending);
    // So many ticks, and up to twice as many.
    void PlayAsHost(int ticks) {
        ticks += int(++_luck * 37 % unsigned(ticks));
        _isHostThere ? Pastimes(_yard, _luck).Play(ticks) : Ticks(ticks);
    }
    static void Travel(Vector3i cell) {
        Place(Utils::ToV3(cell), 0);
        Until([] { return MissingChunks() == 0; });
        StandAt(cell);
    }

    static constexpr int TicksBetweenSaves = 220;
    const int _longestRun = std::getenv("LUCK") ? 600 : 300;
    std::unique_ptr<RelayProgram> _relay;  // for all, where the host's line is cut
    CutLine* _line = nullptr;
    Vector3i _yard;
    bool _isHostThere = true;
    unsigned _luck = 0;
};

std::span<const Endings::Pastimes::Row> Endings::Pastimes::Rows() {
    using enum ItemId;
    static constexpr Row rows[] = {
        {Chest, Chest, &Pastimes::Trade},
        {Dropper, Dropper, &Pastimes::Trade},
        {Dispenser, Dispenser, &Pastimes::Trade},
        {Hopper, Hopper, &Pastimes::Trade},
        {Furnace, Furnace, &Pastimes::Smelt},
        {Brewing_stand, Brewing_stand, &Pastimes::Brew},
        {Campfire, Campfire, &Pastimes::Cook},
        {Item_Frame, Item_Frame, &Pastimes::Use},
        {Cauldron, Cauldron, &Pastimes::Use},
        {Wall_Sign, Sign_item, &Pastimes::Use},
        {Wooden_door, Wooden_door, &Pastimes::Use},
        {Bed, Bed, &Pastimes::Use},
        {Piston, Piston, &Pastimes::Use},
        {Torch, Torch, &Pastimes::Use},
        {Enchantment_Table, Enchantment_Table, &Pastimes::Use},
        {Anvil, Anvil, &Pastimes::Use},
        {Crafting_Table, Crafting_Table, &Pastimes::Use},
        {Monster_Spawner, Monster_Spawner, &Pastimes::Use},  // last: its creatures would stand in the way
    };
    return rows;
}

void Endings::OpenAndInvite(bool cutsHost) {
    if (cutsHost) _relay = std::make_unique<RelayProgram>();
    const int relay = cutsHost ? _relay->Port : SharedTime::Ports().Relay;
    // Slow lines are for runs by hand, as most endings are.
    const auto addLine = [&]() -> CutLine& { return AddLine(std::getenv("LUCK") ? SomeDelay() : 0, relay); };
    _line = &addLine();
    cutsHost ? OpenThrough(_line->Port()) : Open();
    const int first = (cutsHost ? addLine() : *_line).Port();
    InviteAll({first, addLine().Port(), addLine().Port()});
}

void Endings::Play(const Site& site, const Ending& ending) {
    _luck = unsigned(Luck()) * 10'000;
    Quarreler::Notes.clear();
    _yard = At() + site.Yard;
    _isHostThere = site.IsHostThere;
    Travel(_yard);
    Furnish(_yard);
    Equip(0);
    if (!_isHostThere) Travel(At());
    OpenAndInvite(ending.IsHostsLine);
    for (int number = 1; Companion * guest : _guests)
        guest->Begin(
            [](Vector3i yard, int player) {
                Travel(yard);
                Equip(player);
            },
            _yard, number++);
    for (Companion* guest : _guests) guest->Finish();
    Until([this] { return IsLandHere(_yard); });  // the host holds it for them
    Ticks(TicksBetweenSaves);                     // or a killed host's world would know nothing of this
    const Counts all = Sum(All());
    WatchSaves(all);
    SharedTime::SetPace(1);

    for (Companion* guest : _guests) {
        const bool leaves = ending.IsLeftByFirstGuest && guest == _guests[0];
        guest->Begin(
            [](Vector3i yard, unsigned luck, int ticks, bool leavesThen) {
                Pastimes(yard, luck).Play(ticks);
                if (leavesThen) LeaveWorld();
            },
            _yard, ++_luck, leaves ? _longestRun / 4 : _longestRun, leaves);
    }
    const double end = SharedTime::Now() + _longestRun * 0.05;
    PlayAsHost(_longestRun / 4);
    (this->*ending.Happen)();
    if (!_guests.empty()) {
        while (SharedTime::Now() < end) Ticks(1);
        for (Companion* guest : _guests) guest->Finish();
        ExpectTheSameEverywhere(_yard);
        ExpectAll(all);
        ExpectQuests();
        if (HasFailure()) std::cout << Story();
        _guests.clear();
        PlayAgain();
    }
    Travel(_yard);
    ExpectAll(all);
    if (HasFailure()) std::cout << Story();
}

constexpr Endings::Site Sites[] = {{"Near", {-16, 0, 4}}, {"Far", {2000, 0, 4}, false}};

class EveryEnding : public Endings, public testing::WithParamInterface<std::tuple<Endings::Site, Endings::Ending>> {
public:
    static constexpr Ending All[] = {
        {"TheHostCloses", &EveryEnding::HostCloses, true},
        {"TheHostIsKilled", &EveryEnding::HostIsKilled, false},
        {"AGuestIsKilled", &EveryEnding::GuestIsKilled, true},
        {"AGuestLeaves", &EveryEnding::GuestLeaves, false, true},
        {"AGuestsLineBreaks", &EveryEnding::LineBreaks, true},
        {"TheHostsLineBreaks", &EveryEnding::LineBreaks, false, false, true},
    };
};

// All are run by hand, with many throws of the dice.
TEST_P(EveryEnding, LeavesEachThingOnce) {
    const auto& [site, ending] = GetParam();
    if (site.IsHostThere != ending.IsNearInShortRuns && !std::getenv("LUCK")) GTEST_SKIP() << "needs LUCK";
    Play(site, ending);
}

INSTANTIATE_TEST_SUITE_P(Friends, EveryEnding,
                         testing::Combine(testing::ValuesIn(Sites), testing::ValuesIn(EveryEnding::All)),
                         [](const auto& info) {
                             return std::string(std::get<0>(info.param).Name) + std::get<1>(info.param).Name;
                         });

TEST_F(Endings, EveryKindOfTileEntityIsSharedAndPlayedWith) {
    for (const TileKind& kind : TileKinds()) {
        const ItemId block = kind.Blocks.front();
        EXPECT_TRUE(std::ranges::count(SharedTileKinds(), block, &SharedTileKind::Block)) << ToString(block);
        EXPECT_TRUE(std::ranges::count(Pastimes::Rows(), block, &Pastimes::Row::Block)) << ToString(block);
    }
}

}  // namespace Vantor::Cubora
