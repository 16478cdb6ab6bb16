// What players meet in the moments in which they come, wait for their line, and go.
#include "frame/texts/UIElement.h"
#include "together/CutLine.h"
#include "together/HostedWorld.h"
#include "transport/RelayProgram.h"
#include "ui/hud/ActionButtonPanelOptions.h"

namespace Vantor::Cubora {

struct ComingAndGoing : HostedWorld {
    static bool IsCovered() { return UIManager::Instance().LoadingScreenPanel().IsOpen(); }

    // Its guests lose their host, and find him again.
    void Break(CutLine& line, std::vector<Companion*> guests, int ticks) {
        line.Cut();
        for (Companion* guest : guests) guest->Do([] { Until(IsCovered); });
        Ticks(ticks);
        line.Mend();
        for (Companion* guest : guests)
            guest->Do([] { Until([] { return !IsCovered() && PlayersHere() > 1 && MissingChunks() == 0; }); });
    }
};

TEST_F(ComingAndGoing, WhoArrivesAsTheWorldClosesIsInHisMenu) {
    Companion& ann = Invite("Ann");
    for (int ticks = 3; ticks < 18; ticks += 3) {
        Open();
        ann.Begin(
            [](std::string room, int port, int number) {
                RelayNetwork::Peer().SetLocalHost("127.0.0.1", port);
                Session().StartClient(room, false);
                Until([] { return !Session().IsRunning() && Locator().MenuInjected(); });
                Ticks(60);
                EXPECT_FALSE(IsCovered() || UIManager::Instance().IsOpen(PanelType::PlayerHUDPanel)) << number;
            },
            Session().RoomId(), SharedTime::Ports().Relay, ticks);
        Ticks(ticks);
        Session().Stop();
        ann.Finish();
    }
}

TEST_F(ComingAndGoing, WhoWasDeadWhenTheLineBrokeIsAskedAgain) {
    Open();
    CutLine line(SharedTime::Ports().Relay);
    Companion& ann = InviteGuest("Ann", line.Port());
    ann.Do([] {
        Body().ProduceImpact(100, {}, nullptr, DamageType::Blast, nullptr);
        ASSERT_TRUE(Stats().IsDead());
        Until([] { return UIManager::Instance().IsOpen(PanelType::DeathPanel); });
    });
    Break(line, {&ann}, 20);
    ann.Do([] {
        EXPECT_TRUE(UIManager::Instance().IsOpen(PanelType::DeathPanel));
        Screen::Wait(3);
        ASSERT_TRUE(Screen::Tap("OkButton"));
        Until([] { return !Stats().IsDead() && World().IsWorldBuilded(); });
    });
}

TEST_F(ComingAndGoing, NothingHappensToWhoWaitsForHisLine) {
    for (int x = -1; x <= 1; x++)
        for (int z = -1; z <= 1; z++)
            for (int y = 0; y < 6; y++) {
                const bool isWall = x || z;
                Put(At(6 + x, y, z), BlockData(isWall ? ItemId::Glass : ItemId::Flowing_Water));
            }
    Open();
    CutLine line(SharedTime::Ports().Relay);
    Companion& ann = InviteGuest("Ann", line.Port());
    ann.Do([](Vector3i well) { StandAt(well); }, At(6));
    line.Cut();
    const int oxygen = ann.Do([] {
        Until(IsCovered);
        return Stats().Oxygen();
    });
    Ticks(600);
    line.Mend();
    ann.Do(
        [](int before) {
            Until([] { return !IsCovered(); });
            EXPECT_FALSE(Stats().IsDead());
            EXPECT_GT(Stats().Oxygen(), before / 2);
        },
        oxygen);
}

// The host would hear of it, and never of what fell out.
TEST_F(ComingAndGoing, WhoWaitsForHisLineDigsNoFurther) {
    const Vector3i planks = At(6, 0, 2);
    Put(planks, BlockData(ItemId::Wooden_Planks));
    Open();
    CutLine line(SharedTime::Ports().Relay);
    Companion& ann = InviteGuest("Ann", line.Port());
    ann.Begin(
        [](Vector3i cell) {
            StandAt(cell + Vector3i(0, 0, -2));
            LookAt(cell, Vector3i::Back);
            HoldUntil(IsCovered);
            Ticks(100);
            EXPECT_EQ(BlockAt(cell), ItemId::Wooden_Planks);
        },
        planks);
    Ticks(40);
    line.Cut();
    ann.Finish();
}

// The relay takes the host's former line for sound, so nobody knew that he was away.
TEST_F(ComingAndGoing, WhatAGuestHasJustDoneAsTheHostReturnsIsThereOnce) {
    const Vector3i planks = At(6, 0, 2);
    Put(planks, BlockData(ItemId::Wooden_Planks));
    Open();
    InviteGuest("Ann").Do(
        [](Vector3i cell) {
            const auto dirt = Give(ItemId::Dirt);
            Session().SendWithRecord();
            Ticks(40);
            Dig(cell);
            ASSERT_TRUE(Build(dirt, cell + Vector3i(1, -1, 0)));
            Session().OnHostCame();
            Until([] { return World().IsWorldBuilded() && !IsCovered(); });
            Ticks(20);
            EXPECT_EQ(CountOf(ItemId::Wooden_Planks) + (BlockAt(cell) == ItemId::Wooden_Planks), 1);
            EXPECT_EQ(CountOf(ItemId::Dirt) + (BlockAt(cell + Vector3i::Right) == ItemId::Dirt), 1);
        },
        planks);
}

// It overtakes the land that the host sends, whose line is long.
TEST_F(ComingAndGoing, WhatAFriendDigsAsAnotherReturnsIsThereOnce) {
    constexpr int All = 60;
    const RelayProgram relay;
    OpenThrough(AddLine(0.15, relay.Port).Port());
    CutLine& line = AddLine(0, relay.Port);
    Companion &ann = InviteGuest("Ann", line.Port()), &eve = InviteGuest("Eve", relay.Port);
    line.Cut();
    ann.Do([] { Until(IsCovered); });
    const Vector3i first = At(2, 0, 2);
    for (int i = 0; i < All; i++) Put(first + Vector3i(i % 8, 0, i / 8), BlockData(ItemId::Wooden_Planks));
    Ticks(40);
    SharedTime::SetPace(1);
    const auto digAll = [](Vector3i corner, int pause) {
        Until([] { return World().IsWorldBuilded() && !IsCovered(); });
        for (int i = 0; i < All; i++) {
            const Vector3i cell = corner + Vector3i(i % 8, 0, i / 8);
            if (BlockAt(cell) == ItemId::Wooden_Planks) Dig(cell);
            Ticks(pause);
        }
        Ticks(20);
        return CountOf(ItemId::Wooden_Planks);
    };
    eve.Begin(digAll, first, 1);
    line.Mend();
    const int hers = ann.Do(digAll, first, 0);
    EXPECT_EQ(hers + eve.Finish<int>(), All);
    SharedTime::SetPace(10);
}

TEST_F(ComingAndGoing, WhoWaitsForHisLineNeitherFallsNorBurns) {
    const Vector3i place = At(6);
    Open();
    CutLine line(SharedTime::Ports().Relay);
    Companion& ann = InviteGuest("Ann", line.Port());
    ann.Do(
        [](Vector3i cell) {
            StandAt(cell);
            Ticks(10);
        },
        place + Vector3i::Up * 40);
    Break(line, {&ann}, 20);
    ann.Do(
        [](Vector3i ground) {
            Ticks(40);
            EXPECT_EQ(Player().CurrentPosWorld(), ground);
            EXPECT_FALSE(Stats().IsDead());
        },
        place);
    Put(place, BlockData(ItemId::Flowing_Lava));
    ann.Do([](Vector3i lava) { Until([=] { return World().GetBlockData(lava).ItemId() == ItemId::Flowing_Lava; }); },
           place);
    line.Cut();
    ann.Do([] {
        Until(IsCovered);
        const float health = Stats().Health();
        Ticks(200);
        EXPECT_EQ(Stats().Health(), health);
    });
}

TEST_F(ComingAndGoing, WhoComesBackToLostGroundStandsBelow) {
    constexpr int Height = 40;
    Put(At(5, Height - 1), BlockData(ItemId::Stone));
    Open();
    Companion& ann = InviteGuest("Ann");
    ann.Do(
        [](Vector3i tower) {
            StandAt(tower);
            Ticks(40);
            LeaveWorld();
        },
        At(5, Height));
    Put(At(5, Height - 1), BlockData(ItemId::Air));
    ann.Do(
        [](std::string room, int port, Vector3i below) {
            Enter(room, port);
            EXPECT_EQ(Player().CurrentPosWorld(), below);
            EXPECT_FALSE(Stats().IsDead());
        },
        Session().RoomId(), SharedTime::Ports().Relay, At(5));
}

TEST_F(ComingAndGoing, WhoHeldOnToALadderStillDoes) {
    constexpr int Height = 30;
    for (int y = 0; y < Height; y++) {
        Put(At(5, y, 6), BlockData(ItemId::Stone));
        Put(At(5, y, 5), BlockData({.ItemId = ItemId::Ladder, .Overlay = Direction::North}));
    }
    Open();
    Companion& ann = InviteGuest("Ann");
    ann.Do(
        [](Vector3i rung) {
            StandAt(rung);
            Ticks(2);
            LeaveWorld();
        },
        At(5, Height - 3, 5));
    ann.Do(
        [](std::string room, int port, int half) {
            Enter(room, port);
            EXPECT_GT(Player().CurrentPosWorld().y, half);
        },
        Session().RoomId(), SharedTime::Ports().Relay, At(0, Height / 2).y);
}

TEST_F(ComingAndGoing, AGuestsClockRunsAsFastAsTheHosts) {
    Open();
    Companion& ann = InviteGuest("Ann");
    ann.Do([] {
        const int64_t start = Locator().EngineEvents()->Time();
        Screen::Wait(2);
        EXPECT_GT(Locator().EngineEvents()->Time() - start, 30);
    });
}

TEST_F(ComingAndGoing, TheHostReturnsToWhereHeBegan) {
    Open();
    StandAt(At(9));
    Screen::Escape();
    ASSERT_TRUE(Screen::Tap("RespawnButton"));
    Until([] { return World().IsWorldBuilded() && !IsCovered(); });
    Ticks(20);
    EXPECT_EQ(Player().CurrentPosWorld(), At());
}

TEST_F(ComingAndGoing, TheActionButtonGoesAsTheWorldOpens) {
    const auto offered = [] {
        Ticks(2);
        return Player().ActionButtonPanelOptions()->UIElement;
    };
    Give(ItemId::Fishing_Rod);
    EXPECT_EQ(offered(), UIElement::FishButton);
    Open();
    EXPECT_EQ(offered(), UIElement::None);
    Session().Stop();
    EXPECT_EQ(offered(), UIElement::FishButton);
}

}  // namespace Vantor::Cubora
