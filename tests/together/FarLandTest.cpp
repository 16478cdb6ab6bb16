// Two thousand blocks from the host a guest's land is as real as the host's own.
#include "common/Utils.h"
#include "entities/Entity.h"
#include "entities/EntityData.h"
#include "entities/ai/SpawnManagerBase.h"
#include "network/p2p/TileEntityCallbacks.h"
#include "tileentities/Chest.h"
#include "tileentities/ITileEntityManager.h"
#include "tileentities/Sign.h"
#include "together/CutLine.h"
#include "together/HostedWorld.h"
#include "transport/RelayProgram.h"
#include "world/generation/GuestLand.h"
#include "world/render/ChunkletGO.h"
#include "world/storage/Chunklet.h"
#include "world/storage/DiffController.h"

namespace Vantor::Cubora {

// Sends guests to land 2000 blocks from the host and compares what the games hold there: chunks,
// blocks, chests, a sign, a sheep, dropped items. What stands in a test's own body runs in the
// host's game; a lambda given to a guest's Do or Begin runs in hers, so the same static helpers
// serve both sides. Those lambdas capture nothing and get cells and ids as arguments. The usual
// order is Open, invite, Travel and then AwaitLand, for the host may look into far chunks only
// once it holds them.
struct FarLand : HostedWorld {
    static constexpr int Away = 2000;

    FarLand() : HostedWorld(GameType::Creative) {}

    static ItemId BlockAt(Vector3i cell) { return World().GetBlockData(cell).ItemId(); }
    static std::shared_ptr<Chest> ChestAt(Vector3i cell) { return Locator().TileEntityManager()->GetChest(cell); }
    // The player is put there first, because it is his being there that brings the chunks in.
    // StandAt follows when none is missing, since before that there is no ground to stand on.
    static void Travel(Vector3i cell) {
        Place(Utils::ToV3(cell), 0);
        Until([] { return MissingChunks() == 0; });
        StandAt(cell);
    }
    // GetChunk gives null for land that isn't held, so that is asked before IsRendered.
    static bool IsLoaded(Vector3i cell) { return World().GetChunk(cell) && World().GetChunk(cell)->IsRendered(); }
    static void AwaitLand(Vector3i cell) {
        // Two chunks at the rim, one towards +x and one towards -z, stand for the whole area
        // around the cell. The ones between aren't looked at.
        const int reach = GuestLand::Reach * Chunk::SIZE_X;
        Until([=] { return IsLoaded(cell + Vector3i(reach, 0, 0)) && IsLoaded(cell - Vector3i(0, 0, reach)); });
    }
};

TEST_F(FarLand, StaysWhileAGuestIsThere) {
    const Vector3i there = At(Away);
    Open();
    Companion& ann = InviteGuest("Ann");
    ann.Do([](Vector3i place) { Travel(place); }, there);
    AwaitLand(there);
    // The host's own view grows by two and shrinks again, with forty ticks for each to take
    // effect. The guest's land has to outlast both.
    Locator().GameSettings()->SetRenderDistance(SmallRenderDistance + 2);
    Ticks(40);
    Locator().GameSettings()->SetRenderDistance(SmallRenderDistance);
    Ticks(40);
    EXPECT_TRUE(IsLoaded(there));
    EXPECT_FALSE(World().GetChunk(there)->GetChunklet(0).ChunkletGo()) << "nobody sees it here";

    // Now the host stands 32 blocks beside the place, so the same chunk, held until now as data
    // alone, must get its chunklet object.
    Travel(there + Vector3i(32, 0, 0));
    Until([=] { return World().GetChunk(there)->GetChunklet(0).ChunkletGo(); });
    // Both have to go home before the last wait can end: either of them would keep the chunk.
    Travel(At());
    ann.Do([](Vector3i home) { Travel(home); }, At());
    Until([=] { return !World().GetChunk(there); });
}

// Ben's line breaks with the host's, and takes longer.
TEST_F(FarLand, WaitsForItsGuestsWhileNobodyElsesDoes) {
    const Vector3i there = At(Away);
    const RelayProgram relay;
    // The host and Ben each reach the relay through a line of their own, so each can be cut alone.
    // Ann goes to the relay directly and is never cut.
    CutLine hosts(relay.Port), bens(relay.Port);
    OpenThrough(hosts.Port());
    Companion& ann = InviteGuest("Ann", relay.Port);
    InviteGuest("Ben", bens.Port()).Do([](Vector3i place) { Travel(place); }, there);
    AwaitLand(there);
    hosts.Cut();
    Until([] { return PlayersHere() == 1; });
    bens.Cut();
    // The host walks through -500 and on to -1000. The first place must be gone afterwards, which
    // shows that land is still let go while Ben's is kept.
    for (const int distance : {-500, -1000}) Travel(At(distance));
    Ticks(60);
    EXPECT_FALSE(World().GetChunk(At(-500))) << "nobody is there, and nobody was";
    hosts.Mend();
    // Ben's line stays cut to the end, so the two are the host and Ann. His land must be there
    // even so.
    Until([] { return PlayersHere() == 2; });
    ann.Do([] { Ticks(60); });
    EXPECT_TRUE(IsLoaded(there));
}

TEST_F(FarLand, WhatIsDoneThereIsDoneForAll) {
    const Vector3i there = At(Away), chest = there + Vector3i(3, 0, 0), bomb = there + Vector3i(0, 0, 8);
    Open();
    Companion &ann = InviteGuest("Ann"), &ben = InviteGuest("Ben");
    ann.Do(
        [](Vector3i place, Vector3i chest, Vector3i bomb) {
            Travel(place);
            Put(chest, BlockData(ItemId::Chest));
            ChestAt(chest)->PutToChest(Player(), *Give(ItemId::Diamond, 5), 5);
            Put(bomb, BlockData(ItemId::TNT));
            // The bomb is at z 8, so this is z 5, near enough to light it. Then the guest steps
            // back to z 0 before it goes off.
            StandAt(bomb + Vector3i(0, 0, -3));
            Give(ItemId::Flint_and_Steel);
            LookAt(bomb, Vector3i::Back);
            Tap();
            StandAt(place);
            // Nothing else here touches the cell below the bomb, so air in it means that the blast
            // has happened.
            Until([=] { return BlockAt(bomb + Vector3i::Down) == ItemId::Air; });
        },
        there, chest, bomb);
    EXPECT_EQ(BlockAt(bomb + Vector3i::Down), ItemId::Air);
    EXPECT_EQ(ChestAt(chest)->ItemAvailable(ItemId::Diamond), 5);

    // Emptied by one, it is empty for the next, also when nobody was there between them.
    ann.Do(
        [](Vector3i home, Vector3i chest) {
            // The diamonds are all that was put in, so they lie in slot 0. Three of the five are
            // taken, and the ten ticks let the host hear of it before the guest travels away.
            ChestAt(chest)->CheckItem(Player(), *ChestAt(chest)->GetItems()[0], 3);
            Ticks(10);
            Travel(home);
        },
        At(), chest);
    // Ben may start only when the host has dropped the chunk. Otherwise he could be served from
    // the one still in memory, and the test would say nothing about what was kept: 5 - 3 = 2.
    Until([=] { return !World().GetChunk(chest); });
    ben.Do(
        [](Vector3i place, Vector3i chest) {
            Travel(place);
            // A failed ASSERT returns from the lambda, so the next line never follows a null
            // chest.
            ASSERT_TRUE(ChestAt(chest));
            EXPECT_EQ(ChestAt(chest)->ItemAvailable(ItemId::Diamond), 2);
        },
        there, chest);
}

// Out of the host's sight, and far away.
TEST_F(FarLand, FriendsThereSeeTheSame) {
    Open();
    Companion &ann = InviteGuest("Ann"), &ben = InviteGuest("Ben");
    for (const int distance : {300, Away}) {
        SCOPED_TRACE(distance);
        const Vector3i there = At(distance), sign = there + Vector3i(3, 0, 0), chest = there + Vector3i(5, 0, 0);
        // Both are started before either is waited for, so they travel at the same time.
        for (Companion* guest : {&ann, &ben}) guest->Begin([](Vector3i place) { Travel(place); }, there);
        for (Companion* guest : {&ann, &ben}) guest->Finish();
        AwaitLand(there);

        ann.Do(
            [](Vector3i sign, Vector3i chest) {
                Put(sign, BlockData(ItemId::Standing_Sign));
                const auto post = Locator().TileEntityManager()->GetSign(sign, ItemId::Standing_Sign);
                post->ChangeText("Home");
                Session().TileEntityRpc().SendUpdateSign(*post);
                Put(chest, BlockData(ItemId::Chest));
                ChestAt(chest)->PutToChest(Player(), *Give(ItemId::Diamond, 5), 5);
                Ticks(10);
                // A second chest takes the cell of the first. If the others then saw diamonds
                // beside the two coals, the contents of the old one would have outlived it.
                Put(chest, BlockData(ItemId::Air));
                Ticks(10);
                Put(chest, BlockData(ItemId::Chest));
                ChestAt(chest)->PutToChest(Player(), *Give(ItemId::Coal, 2), 2);
            },
            sign, chest);
        // While the sign or the chest hasn't arrived, this is false instead of following a null
        // pointer, so Until can go on asking.
        const auto isSo = [](Vector3i signAt, Vector3i chestAt) {
            const auto read = Locator().TileEntityManager()->GetSign(signAt, ItemId::Standing_Sign);
            return read && read->Text() == "Home" && ChestAt(chestAt) &&
                   ChestAt(chestAt)->ItemAvailable(ItemId::Coal) == 2 &&
                   ChestAt(chestAt)->ItemAvailable(ItemId::Diamond) == 0;
        };
        Until([&] { return isSo(sign, chest); });
        // What is sent to Ben can't capture isSo. A lambda without captures can be made anew from
        // its type, and that is done on his side.
        ben.Do([](Vector3i signAt, Vector3i chestAt) { Until([&] { return decltype(isSo)()(signAt, chestAt); }); },
               sign, chest);

        EntityData sheep{.Id = EntityId::Sheep, .Pos = there + Vector3i(0, 0, -4)};
        // The id is chosen here, for it is by this id that every game finds the same sheep.
        sheep.Guid = Guid::NewGuid();
        Locator().SpawnManager()->SpawnEntity(World().GetChunk(sheep.Pos), sheep);
        const auto place = [](Guid id) { return Engine::Need(Locator().SpawnManager()->GetEntity(id)).Position(); };
        Ticks(40);
        float walked = 0;
        // Paths are added up round by round, so walking to and fro counts: 1.2, then 0, then 1.9
        // make 3.1 and end the loop. A sheep that stays put ends it after 120 rounds.
        for (int second = 0; second < 120 && walked < 3; second++) {
            const Engine::Vector3 before = place(sheep.Guid);
            Ticks(20);
            walked += (place(sheep.Guid) - before).Length();
            for (Companion* guest : {&ann, &ben}) {
                const auto distance = [&] { return (guest->Do(place, sheep.Guid) - place(sheep.Guid)).Length(); };
                // Both positions are asked anew at each try, as the sheep moves on meanwhile.
                // After 50 tries, 200 ticks, the guest has had her time.
                for (int tries = 0; tries < 50 && distance() >= 1; tries++) Ticks(4);  // the machine may be busy
                EXPECT_LT(distance(), 1);
            }
        }
        EXPECT_GE(walked, 3);
    }
}

// The host let that land go when they had left.
TEST_F(FarLand, WhatTwoTradeAsTheyComeBackIsThereOnce) {
    constexpr int Diamonds = 40;
    const Vector3i there = At(Away), chest = there + Vector3i(3, 0, 0);
    Open();
    // Both guests share one line, so a single cut takes both away and leaves the host connected.
    CutLine line(SharedTime::Ports().Relay);
    Companion &ann = InviteGuest("Ann", line.Port()), &ben = InviteGuest("Ben", line.Port());
    for (Companion* guest : {&ann, &ben}) guest->Begin([](Vector3i place) { Travel(place); }, there);
    for (Companion* guest : {&ann, &ben}) guest->Finish();
    AwaitLand(there);
    ann.Do(
        [](Vector3i cell) {
            Put(cell, BlockData(ItemId::Chest));
            ChestAt(cell)->PutToChest(Player(), *Give(ItemId::Diamond, Diamonds), Diamonds);
            Ticks(20);
        },
        chest);
    line.Cut();
    // The line is mended only when the host has let the chunk go, so the guests come back to a
    // chest that the host must first load again.
    Until([=] { return !World().GetChunk(chest); });
    line.Mend();
    const auto trade = [](Vector3i cell) {
        Until([] { return !UIManager::Instance().LoadingScreenPanel().IsOpen(); });
        // Two guests take one at a time, in turns of two ticks, from the same slot. Together that
        // is at most 16 of the 40, so slot 0 never runs empty.
        for (int deed = 0; deed < 8; deed++) {
            ChestAt(cell)->CheckItem(Player(), *ChestAt(cell)->GetItems()[0], 1);
            Ticks(2);
        }
        Ticks(100);
    };
    for (Companion* guest : {&ann, &ben}) guest->Begin(trade, chest);
    for (Companion* guest : {&ann, &ben}) guest->Finish();
    Until([=] { return IsLoaded(chest); });
    const auto count = [](Vector3i cell) { return ChestAt(cell)->ItemAvailable(ItemId::Diamond); };
    const int left = count(chest);
    int taken = 0;
    for (Companion* guest : {&ann, &ben}) {
        EXPECT_EQ(guest->Do(count, chest), left);
        taken += guest->Do([] { return Owned(ItemId::Diamond); });
    }
    EXPECT_GT(taken, 0);
    // A diamond given to both would make the sum larger than 40, a lost one smaller. With all 16
    // taken, 24 must be left.
    EXPECT_EQ(left + taken, Diamonds);
}

// What the host had once heard of a chest stands in its land, which isn't saved since.
TEST_F(FarLand, WhoComesLaterFindsChestsAsTheyAre) {
    const Vector3i chest = At(3);
    Put(chest, BlockData(ItemId::Chest));
    ChestAt(chest)->AddItem(ItemSet::GetItemClone(ItemId::Diamond, 0, 5));
    Companion& ann = Invite("Ann");
    ann.Do([] {});  // she is in her menu
    Open();
    // The record is made while five diamonds are in the chest. Once it has gone from Diffs all
    // five are taken out, so whatever is older than that would show Ann five instead of none.
    Locator().GameData()->Diffs->SetTile(chest, *DiffController::SerializeTile(ItemId::Chest, chest, Locator()));
    Until([=] { return !Locator().GameData()->Diffs->GetTile(chest); });
    ChestAt(chest)->CheckItem(Player(), *ChestAt(chest)->GetItems()[0], 5);
    ann.Do(
        [](std::string room, Vector3i cell) {
            Enter(room, SharedTime::Ports().Relay);
            EXPECT_EQ(ChestAt(cell)->ItemAvailable(ItemId::Diamond), 0);
        },
        Session().RoomId(), chest);
}

TEST_F(FarLand, WhatAGuestDropsWaitsForHim) {
    const Vector3i there = At(Away);
    Open();
    Companion& ann = InviteGuest("Ann");
    ann.Do(
        [](Vector3i place, Vector3i home) {
            Travel(place);
            // Eight blocks away, so that it stays on the ground and isn't picked up at once.
            Locator().DropManager()->Drop(Utils::ToV3(place + Vector3i(0, 0, 8)),
                                          ItemSet::GetItemClone(ItemId::Diamond, 0, 3), DropType::Fall, {}, true);
            Ticks(10);
            Travel(home);
            // The drop goes with its land when the guest leaves, and the three must lie there
            // again when he returns.
            Until([] { return CountOf(ItemId::Diamond) == 0; });
            Travel(place);
            EXPECT_EQ(CountOf(ItemId::Diamond), 3);
            Travel(home);
            LeaveWorld();
        },
        there, At());
    ann.Do([](std::string room) { Enter(room, SharedTime::Ports().Relay); }, Session().RoomId());
    EXPECT_EQ(ann.Do([] { return Owned(ItemId::Diamond); }), 3) << "it lay on his device alone, which he left";
}

// However long it takes, so that the guest grows impatient.
TEST_F(FarLand, ASlowLineCarriesEachColumnOnce) {
    constexpr int SecondsOfTheSlow = 12;
    Open();
    CutLine line(SharedTime::Ports().Relay);
    InviteGuest("Ann", line.Port());
    const size_t needed = line.Passed();
    // The width is what the first guest needed, spread over twelve seconds: for 1200 that is 100 a
    // second.
    line.SetWidth(int(needed) / SecondsOfTheSlow);
    SharedTime::SetPace(1);
    const size_t before = line.Passed();
    InviteGuest("Ben", line.Port());
    // Sending the columns twice would come to about double. With 1200 needed, anything below 1800
    // passes, which leaves room for Ann's own traffic on the same line.
    EXPECT_LT(line.Passed() - before, needed * 3 / 2);
}

}  // namespace Vantor::Cubora
