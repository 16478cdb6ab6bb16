// What rests while a world is open, and goes on when it closes.
#include "common/Utils.h"
#include "player/building/IBuildManager.h"
#include "shared/types/BlockDatas.h"
#include "tileentities/Dropper.h"
#include "tileentities/ITileEntityManager.h"
#include "together/CutLine.h"
#include "together/HostedWorld.h"
#include "world/processes/PortalManager.h"
#include "world/storage/EvolvedBlocks.h"

namespace Vantor::Cubora {

struct Rest : HostedWorld {
    Rest() : HostedWorld(GameType::Creative) {}

    static constexpr int Away = 2000;

    static ItemId BlockAt(Vector3i cell) { return World().GetBlockData(cell).ItemId(); }
    static void Travel(Vector3i cell) {
        Place(Utils::ToV3(cell), 0);
        Until([] { return MissingChunks() == 0; });
        StandAt(cell);
    }
    static void Dig(Vector3i cell) { Locator().GeneralBuildManager()->Dig(cell, &Player(), false); }
};

TEST_F(Rest, WaterFlowsAfterwardsAlsoWhereTheHostWasFarAway) {
    Open();
    Companion& ann = InviteGuest("Ann");
    const Vector3i near = At(8, 0, 8), far = At(Away);
    for (Vector3i place : {near, far})
        ann.Do(
            [](Vector3i cell) {
                Travel(cell + Vector3i(-4, 0, 0));
                Put(cell, BlockData(ItemId::Flowing_Water));
                Ticks(10);
            },
            place);
    ann.Do([](Vector3i home) { Travel(home); }, At());
    Until([=] { return !World().GetChunk(far); });
    EXPECT_EQ(BlockAt(near + Vector3i::Right), ItemId::Air) << "it rests";

    Session().Stop();
    Ticks(60);
    EXPECT_EQ(BlockAt(near + Vector3i::Right * 3), ItemId::Flowing_Water);
    Travel(far + Vector3i(-4, 0, 0));
    Ticks(60);
    EXPECT_EQ(BlockAt(far + Vector3i::Right * 3), ItemId::Flowing_Water);
}

TEST_F(Rest, WhatFellOntoAHopperGoesInAfterwards) {
    const Vector3i hopper = At(3, 0, 3);
    Put(hopper, BlockData(ItemId::Hopper));
    Locator().TileEntityManager()->RegisterTileEntity(ItemId::Hopper, hopper, World().GetBlockData(hopper), "");
    Open();
    Locator().DropManager()->DropItem(hopper + Vector3i::Up, ItemSet::GetItemClone(ItemId::Diamond, 0, 3));
    Ticks(40);
    const auto held = [=] { return Locator().TileEntityManager()->GetHopper(hopper)->ItemAvailable(ItemId::Diamond); };
    EXPECT_EQ(held(), 0);
    Session().Stop();
    Ticks(10);
    EXPECT_EQ(held(), 3);
}

TEST_F(Rest, APortalThatAFriendBrokeIsForgotten) {
    const Vector3i corner = At(2, 0, 4);
    EvolvedBlocks frame;
    for (int x = 0; x < 4; x++)
        for (int y = 0; y < 5; y++)
            World().AddUpdatedBlock(frame, corner + Vector3i(x, y, 0),
                                    x % 3 && y % 4 ? BlockDatas::AirBlock : BlockDatas::ObsidianBlock);
    World().UpdateBlockWithRender(frame);
    ASSERT_TRUE(Locator().PortalManager()->ActivatePortal(corner + Vector3i(1, 1, 0)));
    Open();
    InviteGuest("Ann").Do([](Vector3i block) { Dig(block); }, corner + Vector3i(1, 0, 0));
    Ticks(10);
    EXPECT_EQ(BlockAt(corner + Vector3i(1, 1, 0)), ItemId::Air);
    EXPECT_TRUE(Locator().PortalManager()->Portals().empty());
}

// He is gone before it has landed.
TEST_F(Rest, SandThatAFriendSetLooseIsNeverLost) {
    const Vector3i ground = At(4, 0, 4), sand = ground + Vector3i::Up * 30;
    const auto count = [=] {
        int sands = 0;
        for (Vector3i cell = ground; cell.y <= sand.y; cell.y++) sands += BlockAt(cell) == ItemId::Sand;
        return sands;
    };
    Open();
    for (const bool isKilled : {false, true}) {
        SCOPED_TRACE(isKilled);
        Put(sand, BlockData(ItemId::Sand));
        Put(sand + Vector3i::Down, BlockData(ItemId::Stone));
        Companion& guest = InviteGuest(isKilled ? "Ben" : "Ann");
        guest.Do([](Vector3i stone) { Dig(stone); }, sand + Vector3i::Down);
        Until([=] { return BlockAt(sand + Vector3i::Down) == ItemId::Air; });
        isKilled ? void(guest.Kill()) : guest.Do([] { LeaveWorld(); });
        Until([] { return PlayersHere() == 1; });
        Until([=] { return BlockAt(ground + Vector3i::Up * isKilled) == ItemId::Sand; });
        EXPECT_EQ(count(), 1 + isKilled);
    }
}

// Her game and the host's both let it fall then.
TEST_F(Rest, SandFallsOnceWhereTheLineBreaks) {
    const Vector3i ground = At(4, 0, 4), stone = ground + Vector3i::Up * 20;
    Open();
    CutLine line(SharedTime::Ports().Relay);
    Companion& ann = InviteGuest("Ann", line.Port());
    for (int fallen = 0; fallen < 4; fallen++) {
        Put(stone + Vector3i::Up, BlockData(ItemId::Sand));
        Put(stone, BlockData(ItemId::Stone));
        ann.Do(
            [](Vector3i cell) {
                Until([=] { return BlockAt(cell) == ItemId::Stone; });
                Dig(cell);
            },
            stone);
        Until([=] { return BlockAt(stone) == ItemId::Air; });
        line.Cut();
        Until([] { return PlayersHere() == 1; });
        Ticks(fallen * 5);
        line.Mend();
        ann.Do([] { Until([] { return PlayersHere() == 2 && World().IsWorldBuilded(); }); });
        Ticks(60);
        for (Vector3i cell = ground; cell.y <= stone.y + 1; cell.y++)
            EXPECT_EQ(BlockAt(cell), cell.y <= ground.y + fallen ? ItemId::Sand : ItemId::Air) << cell.ToString();
    }
}

}  // namespace Vantor::Cubora
