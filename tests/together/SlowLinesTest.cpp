// What one does takes a moment to reach the others, who act in that moment too. Then each thing is there once.
#include "items/ItemSet.h"
#include "network/p2p/Belongings.h"
#include "network/p2p/GuestRecords.h"
#include "player/Hotbar.h"
#include "shared/types/PlayerData.h"
#include "tileentities/Chest.h"
#include "together/Agreement.h"
#include "transport/RelayProgram.h"
#include "world/blocks/kinds/RailBlocks.h"

namespace Vantor::Cubora {

class SlowLines : public Agreement {
protected:
    static constexpr double Delay = 0.08;  // either way, in seconds

    SlowLines() : Agreement(GameType::Survival) {}
    // Friends at their own pace, who have come over such lines. Or only the host's is one: then he is often second.
    void OpenAndInvite(std::initializer_list<const char*> names) {
        if (_isHostFar) {
            _relay = std::make_unique<RelayProgram>();
            OpenThrough(AddLine(Delay, _relay->Port).Port());
        } else {
            Open();
        }
        for (const char* name : names)
            _guests.push_back(&InviteGuest(name, _isHostFar ? _relay->Port : AddLine(Delay).Port()));
        AwaitEachOther();
        for (Companion* guest : _guests) guest->Do([] { Give(ItemId::Iron_Pickaxe); });
        Give(ItemId::Iron_Pickaxe);
        SharedTime::SetPace(1);
    }

    // In all games side by side. One that only follows the others makes them slower.
    void Pass(int ticks) {
        for (Companion* guest : _guests) guest->Begin([](int count) { Ticks(count); }, ticks);
        Ticks(ticks);
        for (Companion* guest : _guests) guest->Finish();
    }

    // --- How much there is

    // Of this game's guests.
    static int CountInRecords(ItemId id) {
        int count = 0;
        for (const auto& record : Locator().GameData()->GetPlayers())
            for (const ItemData& item : record->InventoryItems)
                if (item.ItemId == id && record->PlayerId != Player().PlayerId()) count += item.StackCount;
        return count;
    }

    static int CountStored(ItemId id) {
        int count = 0;
        for (const TileKind& kind : TileKinds())
            for (const auto& entity : EntitiesOf(kind))
                for (const auto& stack : entity->Contents())
                    if (stack && stack->ItemId == id) count += stack->StackCount();
        return count;
    }
    // Each layer of snow counts.
    static int CountBlocks(ItemId id, Vector3i foot) {
        int count = 0;
        for (int x = -1; x <= 1; x++)
            for (int z = -1; z <= 1; z++)
                for (int y = -1; y < 5; y++) {
                    const Vector3i cell = foot + Vector3i(x, y, z);
                    if (KindAt(cell) == id)
                        count += id == ItemId::Snow ? World().GetBlockData(cell).AdditionalData() : 1;
                }
        return count;
    }
    static void Light(Vector3i cell) {
        Give(ItemId::Flint_and_Steel);
        Use(cell);
    }
    // TNT that burns down.
    static int CountLit() {
        return int(
            std::ranges::count(Locator().SpawnManager()->Entities().WithNewcomers(), EntityId::PrimedTNT, &Entity::Id));
    }
    int CountEverywhere(ItemId id, const std::vector<Vector3i>& feet) {
        int count = CountOf(id) + CountStored(id) + (id == ItemId::TNT ? CountLit() : 0);
        for (Companion* guest : _guests) count += guest->Do([](ItemId wanted) { return CountOf(wanted); }, id);
        for (const Vector3i foot : feet) count += CountBlocks(id, foot);
        return count;
    }

    // --- Two build at one place, and the first one's stands: a chest, in which he puts diamonds

    static constexpr int Diamonds = 5;
    static void FillANewChest(Vector3i place, double start) {
        while (SharedTime::Now() < start) Ticks(1);
        Build(Give(ItemId::Chest), place + Vector3i::Down);
        Locator().TileEntityManager()->GetChest(place)->PutToChest(Player(), *Give(ItemId::Diamond, Diamonds),
                                                                   Diamonds);
    }
    static void DigAChestAtOnce(Vector3i place, double start) {
        while (SharedTime::Now() < start) Ticks(1);
        Build(Give(ItemId::Stone), place + Vector3i::Down);
        Until([place] { return BlockAt(place) == ItemId::Chest; });
        Dig(place);
    }
    void ExpectTheFilledChestOnce() {
        _guests[0]->Finish();
        Pass(30);
        EXPECT_EQ(CountEverywhere(ItemId::Diamond, {}), Diamonds);
        EXPECT_EQ(CountEverywhere(ItemId::Chest, {}), 1);
        EXPECT_EQ(CountEverywhere(ItemId::Stone, {}), 1);
    }

    bool _isHostFar = false;
    std::unique_ptr<RelayProgram> _relay;  // for all
};

// A stone after the other, as fast as one digs. Below is a hole.
TEST_F(SlowLines, WhatAGuestUnderminesFallsForAll) {
    constexpr int Stones = 3, Hole = 6, TicksPerStone = 5;
    constexpr ItemId Kinds[] = {ItemId::Sand, ItemId::Concrete_Powder, ItemId::Anvil};
    std::vector<Vector3i> towers;
    for (const ItemId id : Kinds) {
        towers.push_back(At(4 * int(towers.size()), 0, 6));
        for (int y = 0; y < Stones; y++) Put(towers.back() + Vector3i(0, Hole + y, 0), BlockData(ItemId::Stone));
        Put(towers.back() + Vector3i(0, Hole + Stones, 0), BlockData(id));
    }
    OpenAndInvite({"Ann"});
    _guests[0]->Do(
        [](std::vector<Vector3i> feet) {
            for (int y = Stones - 1; y >= 0; y--) {
                for (const Vector3i foot : feet) Dig(foot + Vector3i(0, Hole + y, 0));
                Ticks(TicksPerStone);
            }
        },
        towers);
    Pass(20);
    for (size_t i = 0; i < towers.size(); i++) {
        EXPECT_EQ(BlockAt(towers[i]), Kinds[i]) << "for the host: " << ToString(Kinds[i]);
        EXPECT_EQ(_guests[0]->Do([](Vector3i foot) { return BlockAt(foot); }, towers[i]), Kinds[i])
            << "for the guest: " << ToString(Kinds[i]);
        _guests[0]->Do([](Vector3i foot) { Dig(foot); }, towers[i]);
    }
    Pass(20);
    for (size_t i = 0; i < towers.size(); i++)
        EXPECT_EQ(CountEverywhere(Kinds[i], {towers[i]}), 1) << ToString(Kinds[i]);
    ExpectTheSameEverywhere(towers[0]);
}

// On his device it hangs in the air, since it still falls on that of a guest.
TEST_F(SlowLines, AHostWhoLeavesKeepsWhatFalls) {
    constexpr int Height = 40;
    std::vector<Vector3i> stones;
    for (int i = 0; i < 5; i++) {
        stones.push_back(At(2 * i, Height, 6));
        Put(stones.back(), BlockData(ItemId::Stone));
        Put(stones.back() + Vector3i::Up, BlockData(ItemId::Sand));
    }
    OpenAndInvite({"Ann"});
    _guests[0]->Do(
        [](std::vector<Vector3i> all) {
            for (const Vector3i stone : all) Dig(stone);
        },
        stones);
    Until([&] { return std::ranges::all_of(stones, [](Vector3i stone) { return BlockAt(stone) == ItemId::Air; }); });
    SharedTime::SetPace(10);
    PlayAgain();
    Ticks(40);
    for (const Vector3i stone : stones) EXPECT_EQ(BlockAt(stone - Vector3i(0, Height, 0)), ItemId::Sand);
}

// The host may be killed at any moment, and she with him.
TEST_F(SlowLines, WhatFallsAsAGuestBuildsItIsInEverySave) {
    constexpr int Height = 40;
    const Vector3i foot = At(4, 0, 6), rail = foot + Vector3i(0, Height, 0);
    Put(rail, BlockData(ItemId::Rail));
    OpenAndInvite({"Ann"});
    const auto inSave = [foot] {
        int count = CountInRecords(ItemId::Anvil);
        for (int y = 0; y <= Height + 1; y++) count += BlockAt(foot + Vector3i(0, y, 0)) == ItemId::Anvil;
        return count;
    };
    _guests[0]->Do([] { Give(ItemId::Anvil); });
    Until([&] { return inSave() == 1; });
    _guests[0]->Begin(
        [](Vector3i ground) {
            const auto& stacks = Player().Backpack().GetItems();
            Build(*std::ranges::find(stacks, ItemId::Anvil, &Item::ItemId), ground);
            for (int i = 0; i < 60; i++) {
                Player().SavePlayer();
                Ticks(1);
            }
        },
        rail);
    Until([&] {
        if (!Session().AreGuestsAwaited()) {
            EXPECT_EQ(inSave(), 1);
        }
        return HasFailure() || BlockAt(foot) == ItemId::Anvil;
    });
    _guests[0]->Finish();
}

// The host has put something in, which falls out for her once she hears of it.
TEST_F(SlowLines, WhatFallsOutOfAChestLaterIsInEverySave) {
    constexpr int Diamonds = 5;
    const Vector3i cell = At(4, 0, 6);
    Put(cell, BlockData(ItemId::Chest));
    OpenAndInvite({"Ann"});
    const auto chest = Locator().TileEntityManager()->GetChest(cell);
    const double start = SharedTime::Now() + 0.2;
    _guests[0]->Begin(
        [](Vector3i place, double moment) {
            while (SharedTime::Now() < moment) Ticks(1);
            Dig(place);
            Ticks(60);
        },
        cell, start);
    while (SharedTime::Now() < start) Ticks(1);
    chest->PutToChest(Player(), *Give(ItemId::Diamond, Diamonds), Diamonds);
    for (int tick = 0; tick < 60; tick++) {
        const bool stands = BlockAt(cell) == ItemId::Chest;
        if (!Session().AreGuestsAwaited()) {
            EXPECT_EQ((stands ? chest->ItemAvailable(ItemId::Diamond) : 0) + CountInRecords(ItemId::Diamond), Diamonds)
                << "in tick " << tick;
        }
        Ticks(1);
    }
    Until([&] { return BlockAt(cell) != ItemId::Chest; });
    _guests[0]->Finish();
}

// Who was second built there at the same time, and digs the chest at once.
TEST_F(SlowLines, WhatAGuestCantKnowOfInAChestIsThereOnce) {
    OpenAndInvite({"Ann"});
    const double start = SharedTime::Now() + 0.2;
    _guests[0]->Begin([](Vector3i place, double moment) { DigAChestAtOnce(place, moment); }, At(4, 0, 6), start);
    FillANewChest(At(4, 0, 6), start);
    ExpectTheFilledChestOnce();
}

TEST_F(SlowLines, NorDoesAHostLoseWhatHeCantKnowOf) {
    const RelayProgram relay;
    OpenThrough(AddLine(Delay, relay.Port).Port());
    _guests.push_back(&InviteGuest("Ann", relay.Port));
    AwaitEachOther();
    SharedTime::SetPace(1);
    const double start = SharedTime::Now() + 0.2;
    _guests[0]->Begin([](Vector3i place, double moment) { FillANewChest(place, moment); }, At(4, 0, 6), start);
    DigAChestAtOnce(At(4, 0, 6), start);
    ExpectTheFilledChestOnce();
}

// He has built something else there, and hears of her chest and her end at the same time.
TEST_F(SlowLines, WhatAGuestPutIntoAChestBeforeSheWasKilledIsThereOnce) {
    const RelayProgram relay;
    OpenThrough(AddLine(3 * Delay, relay.Port).Port());
    _guests.push_back(&InviteGuest("Ann", relay.Port));
    SharedTime::SetPace(1);
    _guests[0]->Do([] { Ticks(60); });
    Build(Give(ItemId::Stone), At(4, -1, 6));
    Ticks(1);
    _guests[0]->Do(
        [](Vector3i place) {
            FillANewChest(place, 0);
            Ticks(2);
        },
        At(4, 0, 6));
    _guests[0]->Kill();
    Ticks(60);
    EXPECT_EQ(CountStored(ItemId::Diamond) + CountInRecords(ItemId::Diamond), Diamonds);
}

// Of what Ann put in, Ben has yet to hear as he digs the chest.
TEST_F(SlowLines, WhatFallsOutOfAChestLaterIsThereOnceThoughTheHostsLineBreaks) {
    const Vector3i cell = At(4, 0, 6);
    Put(cell, BlockData(ItemId::Chest));
    const RelayProgram relay;
    CutLine& hostsLine = AddLine(0, relay.Port);
    OpenThrough(hostsLine.Port());
    for (const char* name : {"Ann", "Ben"}) _guests.push_back(&InviteGuest(name, AddLine(0.15, relay.Port).Port()));
    SharedTime::SetPace(1);
    const double start = SharedTime::Now() + 0.2;
    _guests[0]->Begin(
        [](Vector3i place, double moment) {
            while (SharedTime::Now() < moment) Ticks(1);
            Locator().TileEntityManager()->GetChest(place)->PutToChest(Player(), *Give(ItemId::Diamond, Diamonds),
                                                                       Diamonds);
        },
        cell, start);
    _guests[1]->Begin(
        [](Vector3i place, double moment) {
            while (SharedTime::Now() < moment) Ticks(1);
            Dig(place);
        },
        cell, start + 0.1);
    Until([cell] { return BlockAt(cell) == ItemId::Air; });
    hostsLine.Cut();
    for (Companion* guest : _guests) guest->Finish();
    Ticks(20);
    hostsLine.Mend();
    Until([] { return PlayersHere() == 3; });
    for (Companion* guest : _guests) guest->Do([] { AwaitLand(); });
    Pass(30);
    EXPECT_EQ(CountEverywhere(ItemId::Diamond, {}), Diamonds);
    EXPECT_EQ(CountEverywhere(ItemId::Chest, {cell}), 1);
}

// His device stands still: what came before the end of his line is heard after it, his own among it.
TEST_F(SlowLines, WhatTheHostMovesAsHisLineBreaksIsThereOnce) {
    const auto standStill = [] { std::this_thread::sleep_for(std::chrono::milliseconds(500)); };
    const Vector3i before = At(4), after = At(8), dug = At(12);
    for (const Vector3i cell : {before, after, dug}) Build(Give(ItemId::Chest), cell + Vector3i::Down);
    const RelayProgram relay;
    CutLine& line = AddLine(0, relay.Port);
    OpenThrough(line.Port());
    _guests.push_back(&InviteGuest("Ann", relay.Port));
    AwaitEachOther();
    Tiles().GetChest(before)->PutToChest(Player(), *Give(ItemId::Diamond, 5), 5);
    _guests[0]->Do(
        [](Vector3i filled, Vector3i broken) {
            Tiles().GetChest(filled)->PutToChest(Player(), *Give(ItemId::Coal, 3), 3);
            Tiles().GetChest(broken)->PutToChest(Player(), *Give(ItemId::Flint, 3), 3);
            Ticks(1);
        },
        after, dug);
    standStill();
    line.Cut();
    standStill();
    Tiles().GetChest(after)->PutToChest(Player(), *Give(ItemId::Coal, 2), 2);
    Dig(dug);
    Until([] { return PlayersHere() == 1; });
    const auto inSave = [](ItemId id) { return CountOf(id) + CountStored(id) + CountInRecords(id); };
    EXPECT_EQ(inSave(ItemId::Diamond), 5);
    EXPECT_EQ(inSave(ItemId::Coal), 5);
    EXPECT_EQ(inSave(ItemId::Flint), 3);
}

// The host builds something else on each lantern, and digs that away.
TEST_F(SlowLines, AnAnvilThatMeetsWhatOthersBuiltIsThereOnce) {
    constexpr int Columns = 12;
    std::vector<Vector3i> feet;
    for (int i = 0; i < Columns; i++) {
        feet.push_back(At(2 * i - Columns, 0, 6));
        Put(feet.back(), BlockData(ItemId::Lantern));
    }
    OpenAndInvite({"Ann"});
    const double start = SharedTime::Now() + 0.2;
    _guests[0]->Begin(
        [](std::vector<Vector3i> all, double moment) {
            Give(ItemId::Anvil, int(all.size()));
            while (SharedTime::Now() < moment) Ticks(1);
            for (const Vector3i foot : all) {
                Build(*std::ranges::find(Player().Backpack().GetItems(), ItemId::Anvil, &Item::ItemId), foot);
                Ticks(1);
            }
        },
        feet, start);
    Give(ItemId::Concrete_Powder, Columns);
    Player().Hotbar().SetItem(*Give(ItemId::Iron_Pickaxe));  // her anvil may be there by then
    while (SharedTime::Now() < start + 0.2) Ticks(1);
    for (const Vector3i foot : feet)
        Build(*std::ranges::find(Player().Backpack().GetItems(), ItemId::Concrete_Powder, &Item::ItemId), foot);
    Ticks(4);
    for (const Vector3i foot : feet) Dig(foot);
    _guests[0]->Finish();
    Pass(30);
    for (const ItemId id : {ItemId::Anvil, ItemId::Concrete_Powder, ItemId::Lantern})
        EXPECT_EQ(CountEverywhere(id, feet), Columns) << ToString(id);
    ExpectTheSameEverywhere(feet[0]);
}

// The host lets it fall again, and she comes back in the meantime.
TEST_F(SlowLines, WhatFallsAsTheLineBreaksIsThereOnce) {
    constexpr int Height = 40;
    const Vector3i foot = At(4, 0, 6), stone = foot + Vector3i(0, Height, 0);
    Put(stone, BlockData(ItemId::Stone));
    Put(stone + Vector3i::Up, BlockData(ItemId::Sand));
    OpenAndInvite({"Ann"});
    _guests[0]->Do([](Vector3i cell) { Dig(cell); }, stone);
    Ticks(6);
    _lines[0]->Cut();
    _guests[0]->Do([] { Until([] { return UIManager::Instance().LoadingScreenPanel().IsOpen(); }); });
    Ticks(20);
    _lines[0]->Mend();
    _guests[0]->Do([] { AwaitLand(); });
    Until([=] { return BlockAt(foot) == ItemId::Sand; });
    ExpectTheSameEverywhere(foot);
    EXPECT_EQ(BlockAt(stone + Vector3i::Up), ItemId::Air);
}

// Ann builds with it before she hears that it wasn't hers.
TEST_F(SlowLines, WhatIsDugSecondAndBuiltElsewhereIsThereOnce) {
    const Vector3i bale = At(4, 0, 6);
    Put(bale, BlockData(ItemId::Hay_Bale));
    OpenAndInvite({"Ann"});
    _guests[0]->Begin(
        [](Vector3i cell, double start) {
            while (SharedTime::Now() < start) Ticks(1);
            Dig(cell);
            EXPECT_EQ(Belongings::TakeBack(*ItemSet::GetItemClone(ItemId::Hay_Bale, 0), cell), 0);
            Ticks(1);
            Build(Give(ItemId::Hay_Bale), cell + Vector3i(1, -1, 0));
        },
        bale, SharedTime::Now() + Delay / 2);
    Dig(bale);
    _guests[0]->Finish();
    ExpectTheSameEverywhere(bale);
    EXPECT_EQ(CountEverywhere(ItemId::Hay_Bale, {bale}), 1);
}

// It may still be falling as she hears so.
TEST_F(SlowLines, WhatIsDugSecondAndFallsElsewhereIsThereOnce) {
    static constexpr int Heights[] = {1, 40};
    std::vector<Vector3i> places;
    for (const int height : Heights) {
        places.push_back(At(4 * int(places.size()), 0, 6));
        Put(places.back(), BlockData(ItemId::Anvil));
        Put(places.back() + Vector3i(1, height, 0), BlockData(ItemId::Rail));
    }
    OpenAndInvite({"Ann"});
    _guests[0]->Begin(
        [](std::vector<Vector3i> all, double start) {
            while (SharedTime::Now() < start) Ticks(1);
            for (const Vector3i cell : all) {
                Dig(cell);
                EXPECT_EQ(Belongings::TakeBack(*ItemSet::GetItemClone(ItemId::Anvil, 0), cell), 0);
            }
            Ticks(1);
            for (size_t i = 0; i < all.size(); i++)
                EXPECT_TRUE(Build(Give(ItemId::Anvil), all[i] + Vector3i(1, Heights[i], 0)));
        },
        places, SharedTime::Now() + Delay / 2);
    for (const Vector3i place : places) Dig(place);
    _guests[0]->Finish();
    Pass(80);
    ExpectTheSameEverywhere(places[0]);
    EXPECT_EQ(CountEverywhere(ItemId::Anvil, places), int(places.size()));
}

// He plays through the relay for all, and hears of her digging before his own comes back.
struct AFarHost : SlowLines {
    static constexpr int Bales = 3;

    void SetUp() override {
        SlowLines::SetUp();
        if (IsCompanion()) return;
        for (int i = 0; i < Bales; i++) _bales.push_back(At(i * 4, 0, 6));
        for (const Vector3i bale : _bales) Put(bale, BlockData(ItemId::Hay_Bale));
        _relay = std::make_unique<RelayProgram>();
        OpenThrough(AddLine(0.15, _relay->Port).Port());
        _guests.push_back(&InviteGuest("Ann", _relay->Port));
        AwaitEachOther();
        SharedTime::SetPace(1);
    }
    static void DigAll(const std::vector<Vector3i>& cells) {
        for (const Vector3i cell : cells) Dig(cell);
    }
    // Until he has heard that she has them.
    void DigSecond() {
        _guests[0]->Begin(
            [](std::vector<Vector3i> cells) {
                DigAll(cells);
                Until([end = SharedTime::Now() + 1] { return SharedTime::Now() > end; });
            },
            _bales);
        Ticks(2);
        DigAll(_bales);
        EXPECT_EQ(Belongings::TakeBack(*ItemSet::GetItemClone(ItemId::Hay_Bale, 0, Bales), At()), 0);
        Give(ItemId::Hay_Bale, Bales);
        Until([] { return CountInRecords(ItemId::Hay_Bale) > 0; });
    }
    void LightOne() {
        Put(At(0, 0, 12), BlockData(ItemId::TNT));
        Pass(20);
        Light(At(0, 0, 12));
    }
    // In what the host would save.
    int CountInSave() const {
        int count = CountOf(ItemId::Hay_Bale) + CountInRecords(ItemId::Hay_Bale);
        for (const Vector3i bale : _bales) count += BlockAt(bale) == ItemId::Hay_Bale;
        return count;
    }

    std::vector<Vector3i> _bales;
};

TEST_F(AFarHost, SavesNothingThatHeDugSecond) {
    DigSecond();
    for (int tick = 0; tick < 20; tick++) {
        if (!Session().AreGuestsAwaited()) {
            EXPECT_EQ(CountInSave(), Bales) << "in tick " << tick;
        }
        Ticks(1);
    }
    _guests[0]->Finish();
}

TEST_F(AFarHost, LeavesWithNothingThatHeDugSecond) {
    DigSecond();
    LeaveWorld();
    SharedTime::SetPace(10);
    PlayAgain();
    EXPECT_EQ(CountInSave(), Bales);
    _guests[0]->Finish();
}

TEST_F(AFarHost, KeepsNothingThatHeDugSecondWhenHisLineBreaks) {
    DigSecond();
    _lines[0]->Cut();
    Until([] { return PlayersHere() == 1; });
    EXPECT_EQ(CountInSave(), Bales);
    _guests[0]->Finish();
}

TEST_F(AFarHost, LightsTNTAlsoAsHisLineBreaks) {
    LightOne();
    _lines[0]->Cut();
    Until([] { return RelayNetwork::ConnectionId() == 0; });
    Ticks(2);
    EXPECT_EQ(CountLit(), 1);
}

TEST_F(AFarHost, LightsTNTAlsoAsHeLeaves) {
    LightOne();
    SharedTime::SetPace(10);
    PlayAgain();
    EXPECT_EQ(CountLit(), 1);
}

// His own news comes back while the last save waits for a friend's record.
TEST_F(SlowLines, TNTThatTheHostLightsAsHeLeavesIsThereOnce) {
    Put(At(0, 0, 12), BlockData(ItemId::TNT));
    Open();
    Ticks(20);
    Light(At(0, 0, 12));
    Session().Records().OnChange("benjamin");
    Session().SayGoodbye();
    Ticks(2);
    EXPECT_EQ(CountLit(), 1);
}

// One leaves, one is killed, and one loses her line before they hear that it was theirs.
TEST_F(SlowLines, TNTThatGuestsLightAsTheyGoIsThereOnce) {
    std::vector<Vector3i> cells;
    for (int x = -20; x <= 20; x += 20) cells.push_back(At(x, 0, 6));
    for (const Vector3i cell : cells) Put(cell, BlockData(ItemId::TNT));
    OpenAndInvite({"Ann", "Ben", "Eve"});
    for (size_t i = 0; i < cells.size(); i++)
        _guests[i]->Begin(
            [](Vector3i cell, bool leaves) {
                Light(cell);
                if (leaves) LeaveWorld();
            },
            cells[i], i == 0);
    Until([&] { return BlockAt(cells[1]) == ItemId::Air; });
    std::filesystem::remove_all(_guests[1]->Kill());
    Until([&] { return BlockAt(cells[2]) == ItemId::Air; });
    _guests[2]->Finish();
    _lines[2]->Cut();
    Until([&] { return BlockAt(cells[0]) == ItemId::Air; });
    Ticks(4);
    EXPECT_EQ(CountLit(), 3);
    _guests[0]->Finish();
}

// Some of it breaks what it falls onto, and some breaks itself.
TEST_F(SlowLines, WhatAGuestLetsFallOntoSomethingIsThereOnce) {
    static constexpr ItemId Grounds[] = {
        ItemId::Torch, ItemId::Rail,           ItemId::Oak_Fence, ItemId::Wooden_door,
        ItemId::Bed,   ItemId::Oak_fence_gate, ItemId::Chest,     ItemId::Wooden_Trapdoor};
    static constexpr int Count = std::size(Grounds);
    static constexpr ItemId Kinds[] = {ItemId::Sand, ItemId::Anvil};
    std::vector<Vector3i> places;
    for (int z = 0; z < int(std::size(Kinds)); z++)
        for (int x = 0; x < Count; x++) {
            places.push_back(At(x * 4 - 16, 0, 6 + z * 4));
            Build(Give(Grounds[x]), places.back() + Vector3i::Down);
        }
    OpenAndInvite({"Ann"});
    _guests[0]->Do(
        [](std::vector<Vector3i> all) {
            for (size_t i = 0; i < all.size(); i++) {
                if (BlockAt(all[i]) == ItemId::Bed) all[i] += Vector3i::Forward;  // its other half
                while (BlockAt(all[i] + Vector3i::Up) != ItemId::Air) all[i] += Vector3i::Up;
                Build(Give(Kinds[i / Count]), all[i]);
            }
        },
        places);
    Pass(30);
    for (const ItemId kind : Kinds) EXPECT_EQ(CountEverywhere(kind, places), Count) << ToString(kind);
    for (const ItemId ground : Grounds)
        EXPECT_EQ(CountEverywhere(ground, places), int(std::size(Kinds))) << ToString(ground);
    ExpectTheSameEverywhere(places[0]);
}

// Ann digs chests before she hears what Ben has put into them. The host knows that, and reaches into them before he
// hears that they are gone.
struct ChestsThatAFriendDigs : SlowLines {
    static constexpr double Way = 0.25;
    static constexpr int Lying = 2, Bens = 3, Hosts = 4;
    using Deed = void (*)(Vector3i place, ItemId thing);
    struct Row {
        const char* Name;
        ItemId Thing;  // all that he and the others move there
        Deed Does;
    };
    static const Row Rows[];

    static std::shared_ptr<Chest> ChestAt(Vector3i place) { return Tiles().GetChest(place); }
    static void PutIn(Vector3i place, ItemId thing) {
        const auto& stacks = Player().Backpack().GetItems();
        const auto own = std::ranges::find(stacks, thing, &Item::ItemId);
        ChestAt(place)->PutToChest(Player(), **own, (*own)->StackCount());
    }
    static void TakeOut(Vector3i place, ItemId) {
        for (const auto& stack : std::vector(ChestAt(place)->GetItems()))
            ChestAt(place)->CheckItem(Player(), *stack, stack->StackCount());
    }
    static void DigIt(Vector3i place, ItemId) { Dig(place); }
    static void Pause(Vector3i, ItemId) { Ticks(1); }
    template <int X = 0>
    static void BuildOne(Vector3i place, ItemId) {
        Build(Give(ItemId::Chest), place + Vector3i(X, -1, 0));
    }
    template <Deed... Parts>
    static void All(Vector3i place, ItemId thing) {
        (Parts(place, thing), ...);
    }

    static void WaitUntil(double moment) {
        while (SharedTime::Now() < moment) Ticks(1);
    }
    // Until the host has just heard that she dug them.
    void DigAll();
    void ExpectAllInSave(const std::string& when) const {
        for (const auto& [name, thing, does] : std::span(Rows, _places.size()))
            EXPECT_EQ(CountOf(thing) + CountStored(thing) + CountInRecords(thing), Lying + Bens + Hosts)
                << "where he " << name << ", " << when;
    }

    std::vector<Vector3i> _places;
};

const ChestsThatAFriendDigs::Row ChestsThatAFriendDigs::Rows[] = {
    {"does nothing", ItemId::Coal, [](Vector3i, ItemId) {}},
    {"puts something in", ItemId::Diamond, PutIn},
    {"takes all out", ItemId::Gold_Ingot, TakeOut},
    {"puts something in and takes all out", ItemId::Iron_Ingot, All<PutIn, TakeOut>},
    {"takes all out and puts it in", ItemId::Apple, All<TakeOut, PutIn>},
    {"digs it", ItemId::Brick, DigIt},
    {"puts something in and digs it", ItemId::Bone, All<PutIn, DigIt>},
    {"fills another that he builds there", ItemId::Feather, All<DigIt, BuildOne<>, PutIn>},
    {"fills another that he builds there later", ItemId::Flint, All<DigIt, Pause, BuildOne<>, PutIn>},
    {"puts something in and builds its other half", ItemId::Leather, All<PutIn, BuildOne<1>>},
};

void ChestsThatAFriendDigs::DigAll() {
    for (const auto& [name, thing, does] : Rows) {
        _places.push_back(At(3 * int(_places.size()) - 12, 0, 6));
        BuildOne(_places.back(), thing);
        ChestAt(_places.back())->AddItem(ItemSet::GetItemClone(thing, 0, Lying));
        Give(thing, Hosts);
    }
    _relay = std::make_unique<RelayProgram>();
    OpenThrough(AddLine(Way, _relay->Port).Port());
    for (const char* name : {"Ann", "Ben"}) _guests.push_back(&InviteGuest(name, AddLine(Way, _relay->Port).Port()));
    AwaitEachOther();
    _guests[1]->Do([] {
        for (const Row& row : Rows) Give(row.Thing, Bens);
    });
    SharedTime::SetPace(1);
    Pass(40);
    const double start = SharedTime::Now() + 0.2;
    _guests[0]->Begin(
        [](std::vector<Vector3i> places, double moment) {
            WaitUntil(moment);
            for (const Vector3i place : places) Dig(place);
        },
        _places, start + 1.4 * Way);
    _guests[1]->Begin(
        [](std::vector<Vector3i> places, double moment) {
            WaitUntil(moment);
            for (size_t i = 0; i < places.size(); i++) PutIn(places[i], Rows[i].Thing);
        },
        _places, start);
    WaitUntil(start + 2.7 * Way);
    for (size_t i = 0; i < _places.size(); i++) {
        EXPECT_EQ(ChestAt(_places[i])->ItemAvailable(Rows[i].Thing), Lying + Bens);
        Rows[i].Does(_places[i], Rows[i].Thing);
    }
    Until([this] { return BlockAt(_places[0]) == ItemId::Air; });
    for (Companion* guest : _guests) guest->Finish();
}

TEST_F(ChestsThatAFriendDigs, HoldEachThingOnceInEverySave) {
    DigAll();
    for (int tick = 0; tick < 60 && !HasFailure(); tick++) {
        if (!Session().AreGuestsAwaited()) ExpectAllInSave("in tick " + std::to_string(tick));
        Ticks(1);
    }
    Pass(40);
    ExpectTheSameEverywhere(At());
    for (const auto& [name, thing, does] : Rows)
        EXPECT_EQ(CountEverywhere(thing, {}), Lying + Bens + Hosts) << "where he " << name;
}

TEST_F(ChestsThatAFriendDigs, HoldEachThingOnceThoughSheIsKilled) {
    DigAll();
    std::filesystem::remove_all(_guests[0]->Kill());
    _guests.erase(_guests.begin());
    Pass(80);
    ExpectAllInSave("after her end");
}

TEST_F(ChestsThatAFriendDigs, HoldEachThingOnceThoughTheHostsLineBreaks) {
    DigAll();
    _lines[0]->Cut();
    Until([] { return PlayersHere() == 1; });
    ExpectAllInSave("without a line");
}

TEST_F(ChestsThatAFriendDigs, HoldEachThingOnceThoughTheHostLeaves) {
    DigAll();
    LeaveWorld();
    SharedTime::SetPace(10);
    PlayAgain();
    ExpectAllInSave("back in his world");
}

// --- Two at the same block, up to a tenth of a second apart

class TwoAtOnce : public SlowLines {
protected:
    using Deed = void (*)(Vector3i cell);
    struct Meeting {
        const char* Name;
        ItemId Thing;  // of which there are so many
        int Count;
        Deed Prepare, One, Other;
        int Built = 0;        // of them by the other
        Deed Then = nullptr;  // the one again, after a moment
        int Moment = 3;       // in ticks
    };

    template <ItemId Id, int X = 0, int Z = 0>
    static void BuildAt(Vector3i cell) {
        Build(Give(Id), cell + Vector3i(X, -1, Z));
    }
    // Puts something in, also where the other one's stands.
    template <ItemId Box, ItemId Thing, int Count>
    static void BuildAndFill(Vector3i cell) {
        BuildAt<Box>(cell);
        const auto stack = Give(Thing, Count);
        const auto entity = Tiles().GetTileEntity(World().GetBlockDataPosition(cell, false));
        if (const auto box = std::dynamic_pointer_cast<ItemContainer>(entity))
            box->SwapItem(*stack, Player().Backpack(), *box, Count);
        else if (const auto stand = std::dynamic_pointer_cast<BrewingStand>(entity))
            stand->Add(BrewingSlot::LeftBottle, &Player(), *stack, Count);
        else if (entity)
            Use(cell);
    }
    static void FillCauldron(Vector3i cell) {
        BuildAt<ItemId::Cauldron>(cell);
        Give(ItemId::Lava_Bucket);
        Use(cell);
    }
    template <int X = 0, int Y = 0>
    static void DigAt(Vector3i cell) {
        Dig(cell + Vector3i(X, Y, 0));
    }
    template <Deed... Parts>
    static void All(Vector3i cell) {
        (Parts(cell), ...);
    }
    template <ItemId Id, int Y = 0>
    static void Lay(Vector3i cell) {
        Put(cell + Vector3i(0, Y, 0), BlockData(Id));
    }
    static void Scoop(Vector3i cell) {
        Give(ItemId::Bucket);
        Use(cell);
    }
    static void Cut(Vector3i cell) {
        Give(ItemId::Shears);
        Use(cell);
    }
    // Who hears of the other in time does neither of these.
    static void Fertilise(Vector3i cell) {
        Give(ItemId::Dye, 1, 15);
        if (World().GetBlockData(cell).DecorId() < 2) Use(cell);  // by itself it hardly grows so far
    }
    template <int X>
    static void ScoopAndPour(Vector3i cell) {
        const bool isThere = BlockAt(cell) == ItemId::Flowing_Lava;
        Scoop(cell);
        if (!isThere) return;
        const auto& stacks = Player().Backpack().GetItems();
        const std::shared_ptr<Item> full = *std::ranges::find(stacks, ItemId::Lava_Bucket, &Item::ItemId);
        Player().Hotbar().SetItem(*full);
        Build(full, cell + Vector3i(X, -1, 0));
    }
    static void PutDiamond(Vector3i cell) {
        const auto diamond = Give(ItemId::Diamond);
        if (const auto chest = Tiles().GetChest(cell)) chest->PutToChest(Player(), *diamond, 1);
    }
    static void Sow(Vector3i cell) {
        Put(cell + Vector3i::Down, BlockData(ItemId::Farmland, 6));  // it doesn't dry up meanwhile
        Put(cell, BlockData(ItemId::Crops));
    }
    static constexpr Deed Ground = &DigAt<0, -1>, Top = &DigAt<0, 1>, Beside = &DigAt<1>;
    template <ItemId Id>
    static void BuildOnTop(Vector3i cell) {
        Build(Give(Id), cell);
    }
    // Before a wall.
    template <int X>
    static void Hang(Vector3i cell) {
        Build(Give(ItemId::Painting), cell + Vector3i(X, 0, 0), Engine::Vector3::Forward, Engine::Vector3::Back);
    }
    static void Floor(Vector3i cell) { Put(cell, BlockData(ItemId::Stone)); }
    // With a stone below.
    template <ItemId Id, ItemId Floor = ItemId::Dirt>
    static void Raise(Vector3i cell) {
        Put(cell + Vector3i::Down, BlockData(Floor));
        Put(cell, BlockData(ItemId::Stone));
        Put(cell + Vector3i::Up, BlockData(Id));
    }
    static void Leave(Vector3i) {}
    static void TakePickaxe(Vector3i) { Give(ItemId::Iron_Pickaxe); }
    static const Meeting FallsAndIsDug[], IsTurnedAndDug[], JoinsAndIsDug[], IsCarriedOff[], LosesItsGround[],
        IsUsedUp[], IsJoined[], IsFilled[];

    // Whether the two cells, side by side, are joined to what stands there, and not to air.
    static bool AreJoinedRightly(Vector3i cell) {
        const BlockData left = World().GetBlockData(cell), right = World().GetBlockData(cell + Vector3i::Right);
        if (BlockRail::IsRail(left.ItemId()) && BlockRail::IsRail(right.ItemId()))
            return BlockRail::IsConnect(cell, Vector3i::Right);
        constexpr uint8_t West = 1, East = 4;
        const auto isRight = [](const BlockData& fence, uint8_t side, const BlockData& other) {
            const ItemId id = fence.ItemId();
            if (!Is::FenceWall(id) && id != ItemId::Glass_Pane && id != ItemId::Iron_Bars) return true;
            return fence.AdditionalData() == (other.ItemId() == ItemId::Air ? 0 : side);
        };
        return isRight(left, East, right) && isRight(right, West, left);
    }

    static void WaitUntil(double moment) {
        while (SharedTime::Now() < moment) Ticks(1);
    }
    // One of them acts so many ticks after the other, who is the host in one half of the places.
    static constexpr int Lags[] = {-2, -1, 0, 1, 2}, MostLag = 2;
    static void Act(const Meeting& meeting, const std::vector<Vector3i>& places, bool isHost, double start) {
        WaitUntil(start);
        for (int tick = -MostLag; tick <= std::max(MostLag, meeting.Moment); tick++) {
            for (size_t i = 0; i < places.size(); i++) {
                const bool isFirst = isHost == (i < std::size(Lags));
                if (isFirst && tick == meeting.Moment && meeting.Then) meeting.Then(places[i]);
                if (tick == (isFirst ? 0 : Lags[i % std::size(Lags)]))
                    (isFirst ? meeting.One : meeting.Other)(places[i]);
            }
            Ticks(1);
        }
    }
    template <const Meeting* Table>
    void Play(int rows) {
        std::vector<std::vector<Vector3i>> places(static_cast<size_t>(rows));
        for (int row = 0; row < rows; row++)
            for (int i = 0; i < 2 * int(std::size(Lags)); i++) {
                places[size_t(row)].push_back(At(i * 5 - 25, 0, 5 + row * 5));
                Table[row].Prepare(places[size_t(row)].back());
            }
        Ticks(4);
        OpenAndInvite({"Ann", "Ben"});
        for (int row = 0; row < rows; row++) {
            const auto& [name, thing, count, prepare, one, other, built, then, moment] = Table[row];
            const int lying = CountEverywhere(thing, {}), before = CountEverywhere(thing, places[size_t(row)]);
            EXPECT_EQ(before - lying, count * int(places[size_t(row)].size())) << name;
            const double start = SharedTime::Now() + 0.2;
            _guests[0]->Begin(
                [](std::vector<Vector3i> all, int number, double at) { Act(Table[number], all, false, at); },
                places[size_t(row)], row, start);
            _guests[1]->Begin([](double end) { WaitUntil(end); }, start);  // he only hears of it
            Act(Table[row], places[size_t(row)], true, start);
            for (Companion* guest : _guests) guest->Finish();
            Pass(20);
            const int more = CountEverywhere(thing, places[size_t(row)]) - before;
            EXPECT_EQ(more, built * int(places[size_t(row)].size())) << name;
            EXPECT_EQ(std::ranges::count_if(places[size_t(row)], AreJoinedRightly), places[size_t(row)].size()) << name;
        }
        ExpectTheSameEverywhere(At());
    }
};

const TwoAtOnce::Meeting TwoAtOnce::FallsAndIsDug[] = {
    {"sand", ItemId::Sand, 1, Raise<ItemId::Sand>, Top, DigAt<>},
    {"powder", ItemId::Concrete_Powder, 1, Raise<ItemId::Concrete_Powder>, DigAt<>, Top},
    {"an anvil", ItemId::Anvil, 1, Raise<ItemId::Anvil>, Top, DigAt<>},
    {"sand that breaks on a slab", ItemId::Sand, 1, Raise<ItemId::Sand, ItemId::Stone_Slab>, DigAt<>, Top},
};
const TwoAtOnce::Meeting TwoAtOnce::IsTurnedAndDug[] = {
    {"a door", ItemId::Wooden_door, 1, BuildAt<ItemId::Wooden_door>, Use, DigAt<>},
    {"a door's ground", ItemId::Wooden_door, 1, BuildAt<ItemId::Wooden_door>, Ground, Use},
    {"a door that both dig", ItemId::Wooden_door, 1, BuildAt<ItemId::Wooden_door>, Use, DigAt<>, 0, DigAt<>},
    {"a gate", ItemId::Oak_fence_gate, 1, BuildAt<ItemId::Oak_fence_gate>, DigAt<>, Use},
};
const TwoAtOnce::Meeting TwoAtOnce::JoinsAndIsDug[] = {
    {"a fence beside a new stone", ItemId::Oak_Fence, 1, BuildAt<ItemId::Oak_Fence>, DigAt<>,
     BuildAt<ItemId::Stone, 1>},
    {"two fences", ItemId::Oak_Fence, 2, All<BuildAt<ItemId::Oak_Fence>, BuildAt<ItemId::Oak_Fence, 1>>, DigAt<>,
     Beside},
    {"two rails", ItemId::Rail, 1, BuildAt<ItemId::Rail>, DigAt<>, BuildAt<ItemId::Rail, 1>, 1},
    {"two chests", ItemId::Chest, 1, BuildAt<ItemId::Chest>, DigAt<>, BuildAt<ItemId::Chest, 1>, 1},
    {"a double chest", ItemId::Chest, 2, All<BuildAt<ItemId::Chest>, BuildAt<ItemId::Chest, 1>>, DigAt<>, Beside},
    {"a chest between two", ItemId::Chest, 1, BuildAt<ItemId::Chest, 1>, BuildAt<ItemId::Chest>,
     BuildAt<ItemId::Chest, -1>, 2},
    {"a chest beside one, and a stone there", ItemId::Chest, 1, BuildAt<ItemId::Chest>, BuildAt<ItemId::Stone, 1>,
     BuildAt<ItemId::Chest, 1>, 1},
};
const TwoAtOnce::Meeting TwoAtOnce::LosesItsGround[] = {
    {"a rail", ItemId::Rail, 0, Floor, DigAt<>, BuildOnTop<ItemId::Rail>, 1},
    {"a torch", ItemId::Torch, 0, Floor, DigAt<>, BuildOnTop<ItemId::Torch>, 1},
    {"a door", ItemId::Wooden_door, 0, Floor, DigAt<>, BuildOnTop<ItemId::Wooden_door>, 1},
    {"sand", ItemId::Sand, 0, Floor, DigAt<>, BuildOnTop<ItemId::Sand>, 1},
    {"a rail whose ground both dig", ItemId::Rail, 1, All<Floor, BuildOnTop<ItemId::Rail>>, DigAt<>, DigAt<>},
    {"a torch whose ground both dig", ItemId::Torch, 1, All<Floor, BuildOnTop<ItemId::Torch>>, DigAt<>, DigAt<>},
    {"a door whose ground both dig", ItemId::Wooden_door, 1, All<Floor, BuildOnTop<ItemId::Wooden_door>>, DigAt<>,
     DigAt<>},
    {"a torch that both build, and one digs", ItemId::Torch, 0, Floor, BuildOnTop<ItemId::Torch>,
     BuildOnTop<ItemId::Torch>, 2, Top},
};

const TwoAtOnce::Meeting TwoAtOnce::IsCarriedOff[] = {
    {"lava that both pour at once", ItemId::Flowing_Lava, 1, Lay<ItemId::Flowing_Lava>, ScoopAndPour<-1>,
     ScoopAndPour<1>},
    {"the buckets of lava that both pour at once", ItemId::Bucket, 0, Lay<ItemId::Flowing_Lava>, ScoopAndPour<-1>,
     ScoopAndPour<1>, 2},
    {"a lily pad on ice", ItemId::Lily_Pad, 1, All<Lay<ItemId::Ice>, Lay<ItemId::Lily_Pad, 1>>, DigAt<>, Top},
    {"a wire", ItemId::String, 0, Lay<ItemId::Tripwire>, Cut, Cut, 1},
    {"lava", ItemId::Lava_Bucket, 0, Lay<ItemId::Flowing_Lava>, Scoop, Scoop, 1},
    {"lava of a cauldron", ItemId::Lava_Bucket, 0, FillCauldron, Scoop, Scoop, 1},
    {"snow on snow", ItemId::Snow, 1, BuildAt<ItemId::Snow>, BuildAt<ItemId::Snow>, BuildAt<ItemId::Snow>, 2},
};
const TwoAtOnce::Meeting TwoAtOnce::IsUsedUp[] = {
    {"a crop's bone meal", ItemId::Dye, 0, Sow, Fertilise, Fertilise, 1},
    {"TNT that both light", ItemId::TNT, 1, BuildAt<ItemId::TNT>, Light, Light},
    {"TNT that one digs", ItemId::TNT, 1, BuildAt<ItemId::TNT>, Light, DigAt<>},
};

const TwoAtOnce::Meeting TwoAtOnce::IsJoined[] = {
    {"fences", ItemId::Oak_Fence, 0, Leave, BuildAt<ItemId::Oak_Fence>, BuildAt<ItemId::Oak_Fence, 1>, 2},
    {"walls", ItemId::Cobblestone_Wall, 0, Leave, BuildAt<ItemId::Cobblestone_Wall>,
     BuildAt<ItemId::Cobblestone_Wall, 1>, 2},
    {"panes", ItemId::Glass_Pane, 0, Leave, BuildAt<ItemId::Glass_Pane>, BuildAt<ItemId::Glass_Pane, 1>, 2},
    {"rails", ItemId::Rail, 0, Leave, BuildAt<ItemId::Rail>, BuildAt<ItemId::Rail, 1>, 2},
    {"rails at a corner", ItemId::Rail, 1, BuildAt<ItemId::Rail, 1>, BuildAt<ItemId::Rail, 1, 1>, BuildAt<ItemId::Rail>,
     2},
    {"a wall beside one that is dug", ItemId::Cobblestone_Wall, 1, BuildAt<ItemId::Cobblestone_Wall>,
     All<TakePickaxe, DigAt<>>, BuildAt<ItemId::Cobblestone_Wall, 1>, 1},
    {"bars beside those that are dug", ItemId::Iron_Bars, 1, BuildAt<ItemId::Iron_Bars>, All<TakePickaxe, DigAt<>>,
     BuildAt<ItemId::Iron_Bars, 1>, 1},
    {"bars between two that are dug", ItemId::Iron_Bars, 3,
     All<BuildAt<ItemId::Iron_Bars, -1>, BuildAt<ItemId::Iron_Bars>, BuildAt<ItemId::Iron_Bars, 1>>,
     All<TakePickaxe, DigAt<-1>>, All<TakePickaxe, Beside>},
};

// Two containers at one place.
const TwoAtOnce::Meeting TwoAtOnce::IsFilled[] = {
    {"a chest and a dropper", ItemId::Diamond, 0, Leave, BuildAndFill<ItemId::Chest, ItemId::Diamond, 5>,
     BuildAndFill<ItemId::Dropper, ItemId::Diamond, 5>, 10},
    {"a campfire and a chest", ItemId::Potato_Item, 0, Leave, BuildAndFill<ItemId::Campfire, ItemId::Potato_Item, 5>,
     BuildAndFill<ItemId::Chest, ItemId::Potato_Item, 5>, 10},
    {"a brewing stand and a stone", ItemId::Potion, 0, Leave, BuildAndFill<ItemId::Brewing_stand, ItemId::Potion, 1>,
     BuildAndFill<ItemId::Stone, ItemId::Potion, 1>, 2},
    {"a chest and one that is dug at once", ItemId::Diamond, 0, Leave, BuildAndFill<ItemId::Chest, ItemId::Diamond, 5>,
     All<BuildAndFill<ItemId::Chest, ItemId::Diamond, 5>, DigAt<>>, 10},
    {"a chest and a brewing stand", ItemId::Potion, 0, Leave, BuildAndFill<ItemId::Chest, ItemId::Potion, 1>,
     BuildAndFill<ItemId::Brewing_stand, ItemId::Potion, 1>, 2},
};

TEST_F(TwoAtOnce, WhatFallsAndIsDugIsThereOnce) {
    Play<FallsAndIsDug>(int(std::size(FallsAndIsDug)));
}

TEST_F(TwoAtOnce, WhatIsTurnedAndDugIsThereOnce) {
    Play<IsTurnedAndDug>(int(std::size(IsTurnedAndDug)));
}

TEST_F(TwoAtOnce, WhatJoinsAndIsDugIsThereOnce) {
    Play<JoinsAndIsDug>(int(std::size(JoinsAndIsDug)));
}

TEST_F(TwoAtOnce, WhatIsBuiltSideBySideIsJoined) {
    Play<IsJoined>(int(std::size(IsJoined)));
}

struct Paintings : TwoAtOnce {
    static constexpr int Width = 6, Height = 4, Count = 2 * int(std::size(Lags));

    void SetUp() override {
        TwoAtOnce::SetUp();
        if (IsCompanion()) return;
        for (int i = 0; i < Count; i++) _walls.push_back(At((i % 5) * 8 - 20, 0, 6 + i / 5 * 6));
        for (const Vector3i wall : _walls)
            for (int i = 0; i < Width * Height; i++) Put(wall + CellOf(i), BlockData(ItemId::Stone));
        OpenAndInvite({"Ann", "Ben"});
    }
    static Vector3i CellOf(int i) { return {i % Width, i / Width, 0}; }
    static void TakeDown(std::vector<Vector3i> walls) {
        for (const Vector3i wall : walls)
            for (int i = 0; i < Width * Height; i++)
                if (const Vector3i cell = wall + CellOf(i) + Vector3i::Back; BlockAt(cell) == ItemId::Painting)
                    Dig(cell);
    }
    // One before each wall.
    static void HangAll(std::vector<Vector3i> walls, int x, double start) {
        const auto stack = Player().Backpack().GetItems().back();
        WaitUntil(start);
        for (const Vector3i wall : walls)
            Build(stack, wall + Vector3i(x, 0, 0), Engine::Vector3::Forward, Engine::Vector3::Back);
    }
    // In what the host would save.
    int CountInSave() const {
        int count = CountOf(ItemId::Painting) + CountInRecords(ItemId::Painting);
        for (const Vector3i wall : _walls)
            for (int i = 0; i < Width * Height; i++)
                count += KindAt(wall + CellOf(i) + Vector3i::Back) == ItemId::Painting;
        return count;
    }

    std::vector<Vector3i> _walls;
};

// Each hangs as a whole, or not at all. Then both take down what hangs.
TEST_F(Paintings, OverEachOtherAreThereOnce) {
    static const Meeting meeting{.One = Hang<0>, .Other = Hang<1>};
    const double start = SharedTime::Now() + 0.2;
    _guests[0]->Begin([](std::vector<Vector3i> all, double at) { Act(meeting, all, false, at); }, _walls, start);
    _guests[1]->Begin([](double end) { WaitUntil(end); }, start);
    Act(meeting, _walls, true, start);
    for (Companion* guest : _guests) guest->Finish();
    Pass(20);
    ExpectTheSameEverywhere(At());
    _guests[0]->Begin([](std::vector<Vector3i> all) { TakeDown(all); }, _walls);
    TakeDown(_walls);
    _guests[0]->Finish();
    Pass(20);
    ExpectTheSameEverywhere(At());
    EXPECT_EQ(CountEverywhere(ItemId::Painting, _walls), 2 * Count);
}

// She may be killed before she hears that hers don't hang.
TEST_F(Paintings, OverEachOtherAreInEverySaveOnce) {
    _guests[0]->Do([] { Give(ItemId::Painting, Count); });
    Give(ItemId::Painting, Count);
    Until([this] { return CountInSave() == 2 * Count; });
    const double start = SharedTime::Now() + 0.2;
    _guests[0]->Begin([](std::vector<Vector3i> all, double at) { HangAll(all, 1, at); }, _walls, start);
    HangAll(_walls, 0, start);
    for (int tick = 0; tick < 20 && !HasFailure(); tick++) {
        Ticks(1);
        if (!Session().AreGuestsAwaited()) {
            EXPECT_EQ(CountInSave(), 2 * Count) << "in tick " << tick;
        }
    }
    _guests[0]->Finish();
}

// She is killed before she hears that she was second, so the host puts her record right.
TEST_F(TwoAtOnce, WhoIsKilledKeepsWhatIsHersAlone) {
    const Vector3i lava = At(4, 0, 6), crop = At(8, 0, 6), hole = At(12, 0, 6);
    Lay<ItemId::Flowing_Lava>(lava);
    Sow(crop);
    OpenAndInvite({"Ann"});
    _guests[0]->Begin(
        [](Vector3i scooped, Vector3i fed, Vector3i filled, double moment) {
            WaitUntil(moment);
            Scoop(scooped);
            Fertilise(fed);
            const auto full = Give(ItemId::Water_Bucket);
            Player().Hotbar().SetItem(*full);
            EXPECT_TRUE(Build(full, filled + Vector3i::Down));
            Give(ItemId::Diamond);
        },
        lava, crop, hole, SharedTime::Now() + Delay / 2);
    Scoop(lava);
    Fertilise(crop);
    BuildAt<ItemId::Stone>(hole);
    Until([] { return CountInRecords(ItemId::Diamond) == 1; });
    std::filesystem::remove_all(_guests[0]->Kill());
    Until([] { return PlayersHere() == 1; });
    EXPECT_EQ(BlockAt(hole), ItemId::Stone);
    EXPECT_EQ(CountOf(ItemId::Lava_Bucket), 1);
    EXPECT_EQ(CountInRecords(ItemId::Lava_Bucket), 0);
    EXPECT_EQ(CountInRecords(ItemId::Water_Bucket), 1) << "what she poured";
    EXPECT_EQ(CountInRecords(ItemId::Bucket), 1) << "what she scooped with";
    EXPECT_EQ(CountInRecords(ItemId::Dye), 1);
}

// Into the old one, of which he doesn't know yet that it is gone.
TEST_F(TwoAtOnce, WhatAFriendPutsIntoAChestThatIsReplacedIsThereOnce) {
    static const Meeting meeting{.One = DigAt<>, .Other = PutDiamond, .Then = BuildAt<ItemId::Chest>, .Moment = 1};
    std::vector<Vector3i> places;
    for (int i = 0; i < 2 * int(std::size(Lags)); i++) places.push_back(At(i * 4 - 20, 0, 6));
    for (const Vector3i place : places) BuildAt<ItemId::Chest>(place);
    OpenAndInvite({"Ann", "Ben"});
    const double start = SharedTime::Now() + 0.5;
    _guests[0]->Begin([](std::vector<Vector3i> all, double at) { Act(meeting, all, false, at); }, places, start);
    _guests[1]->Begin([](double end) { WaitUntil(end); }, start);
    Act(meeting, places, true, start);
    for (Companion* guest : _guests) guest->Finish();
    Pass(20);
    ExpectTheSameEverywhere(At());
    EXPECT_EQ(CountEverywhere(ItemId::Diamond, {}), int(places.size()));
}

// The host has heard that the old one is gone, and she neither that nor that there is a new one.
TEST_F(TwoAtOnce, WhatAFriendPutsIntoTheHostsFormerChestIsThereOnce) {
    const Vector3i place = At(4, 0, 6);
    BuildAt<ItemId::Chest>(place);
    _relay = std::make_unique<RelayProgram>();
    OpenThrough(AddLine(Delay, _relay->Port).Port());
    _guests.push_back(&InviteGuest("Ann", AddLine(Delay, _relay->Port).Port()));
    AwaitEachOther();
    SharedTime::SetPace(1);
    const double start = SharedTime::Now() + 0.2;
    _guests[0]->Begin(
        [](Vector3i cell, double moment) {
            WaitUntil(moment);
            PutDiamond(cell);
        },
        place, start + 0.1);
    WaitUntil(start);
    Dig(place);
    Ticks(5);
    BuildAt<ItemId::Chest>(place);
    _guests[0]->Finish();
    Pass(20);
    EXPECT_EQ(CountEverywhere(ItemId::Diamond, {}), 1);
}

TEST_F(TwoAtOnce, WhatIsCarriedOffIsThereOnce) {
    Play<IsCarriedOff>(int(std::size(IsCarriedOff)));
}

TEST_F(TwoAtOnce, WhatIsUsedUpIsUsedOnce) {
    Play<IsUsedUp>(int(std::size(IsUsedUp)));
}

TEST_F(TwoAtOnce, WhatIsPutIntoNewContainersIsThereOnce) {
    Play<IsFilled>(int(std::size(IsFilled)));
}

TEST_F(TwoAtOnce, WhatIsPutIntoNewContainersIsThereOnceAlsoWhereTheHostIsSecond) {
    _isHostFar = true;
    Play<IsFilled>(int(std::size(IsFilled)));
}

TEST_F(TwoAtOnce, WhatIsBuiltOnDugGroundIsThereOnce) {
    Play<LosesItsGround>(int(std::size(LosesItsGround)));
}

}  // namespace Vantor::Cubora
