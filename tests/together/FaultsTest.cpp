// Killed games and broken lines: everybody lands in the game or in the menu with a reason, and no world is harmed.
#include <gmock/gmock.h>

#include "engine/core/LongWait.h"
#include "frame/texts/Localized.h"
#include "support/Steps.h"
#include "together/CutLine.h"
#include "together/HostedWorld.h"
#include "ui/LoadingScreenPanel.h"
#include "ui/UIManager.h"
#include "world/persistence/SafeFile.h"

namespace Vantor::Cubora {

// Kills games, cuts or silences lines and fills disks, then checks where everybody ends up and
// what the worlds hold. A broken line has two ends: AwaitReturn for a guest who is back in the
// game, ReasonInMenu for one who gave up and is told why. After a kill, TakeOver restarts this
// program on the folder left behind, so that the world can be opened and looked at. The full disk
// is a static flag read by a hook in SafeFile, so it holds for the game in which it is set.
struct Faults : HostedWorld {
    // The game begins later and ends before: workers write at any time.
    Faults() : HostedWorld(GameType::Creative) {
        SafeFile::BeforeStep = [](std::string_view step) {
            // Only the step named "write" fails. The error's text is the one that
            // ExpectErrorsOfTheDisk looks for.
            if (IsDiskFull && step == "write") throw std::system_error(ENOSPC, std::generic_category());
        };
    }
    ~Faults() override {
        // Hook and flag are static and would outlive this test, so both are put back for the next.
        SafeFile::BeforeStep = nullptr;
        IsDiskFull = false;
    }

    // However many.
    static void ExpectErrorsOfTheDisk() {
        // Guests call this from lambdas that have no fixture at hand, so it is static and takes
        // the current one. How many writes fail depends on timing, hence no fixed number.
        Faults& self = *static_cast<Faults*>(_current);
        for (const std::string& error : self.errors) EXPECT_THAT(error, testing::HasSubstr("No space left"));
        self.ExpectErrors(self.errors.size());
    }
    static ItemId BlockAt(Vector3i cell) { return World().GetBlockData(cell).ItemId(); }
    static std::string ReadDialog() {
        Steps::Within(60, "a word", [] { return UIManager::Instance().IsOpen(PanelType::DialogPanel); });
        Screen::Wait(0.5f);
        // The text is read before the button is pressed, as that closes the dialog.
        const std::string text = Screen::TextOf("Window/Message");
        Steps::Press({"Buttons/OkButton"});
        return text;
    }
    static std::string ReasonInMenu() {
        Until([] { return Locator().MenuInjected(); });
        return ReadDialog();
    }
    static void AwaitReturn() {
        Until([] { return !UIManager::Instance().LoadingScreenPanel().IsOpen() && RelayNetwork::ConnectionId() != 0; });
    }
    // The program ends here, and starts with what a killed one left. Returns the worlds in its list.
    std::vector<std::shared_ptr<GameData>> TakeOver(const std::string& data) {
        Close();
        Engine::Stop();
        // Noted before the engine starts on the folder, so that TearDown removes it even if
        // something fails from here on.
        _left = data;
        Engine::Start({.assets = SOURCE_ASSETS, .data = data});
        StartProgram(SmallRenderDistance);
        return WorldHelper::GetSavedWorldsFromFS(Locator());
    }
    void TearDown() override {
        HostedWorld::TearDown();
        // The engine stops before the folder is deleted, as it works in there. Without a takeover
        // _left is empty and nothing is removed; a failure to delete is ignored.
        Engine::Stop();
        std::error_code ignored;
        if (!_left.empty()) std::filesystem::remove_all(_left, ignored);
    }

    // Atomic because workers read it in the hook while the test sets it.
    static inline std::atomic<bool> IsDiskFull = false;
    std::string _left;
};

TEST_F(Faults, AKilledGuestIsGoneAndHisOwnWorldIsUntouched) {
    Companion& ann = Invite("Ann");
    const Vector3i built = ann.Do([] {
        PlayNewWorld(GameType::Creative);
        Put(At(2), BlockData(ItemId::Glass));
        LeaveWorld();
        return At(2);
    });
    Open();
    ann.Do([](std::string room) { Enter(room, SharedTime::Ports().Relay); }, Session().RoomId());
    Until([] { return PlayersHere() == 2; });
    // The same cell as in Ann's own world, but dirt instead of glass: if the host's world got into
    // hers, the last line would find dirt.
    ann.Do([](Vector3i cell) { Put(cell, BlockData(ItemId::Dirt)); }, built);
    Until([&] { return BlockAt(built) == ItemId::Dirt; });
    const std::string data = ann.Kill();
    Until([] { return PlayersHere() == 1; });

    const auto worlds = TakeOver(data);
    // The world she visited must not be in her list. The ASSERT also guards worlds[0] below.
    ASSERT_EQ(worlds.size(), 1u);
    OpenWorld(worlds[0]->WorldData.WorldId);
    EnterWorld();
    AwaitLand();
    EXPECT_EQ(BlockAt(built), ItemId::Glass);
}

TEST_F(Faults, AKilledHostsWorldOpensAsItWasSaved) {
    Companion& ann = Invite("Ann");
    // The roles are swapped here: Ann hosts, and this game joins her as the guest, so that it is
    // the host who can be killed.
    LeaveWorld();
    const std::string room = ann.Do([] {
        PlayNewWorld(GameType::Creative);
        Open();
        return Session().RoomId();
    });
    Enter(room, SharedTime::Ports().Relay);
    const Vector3i place = Player().CurrentPosWorld() + Vector3i(3, 0, 0);
    Put(place, BlockData(ItemId::Glass));
    Ticks(400);  // the host saves every ten seconds
    const std::string data = ann.Kill();
    Until([] { return UIManager::Instance().LoadingScreenPanel().IsOpen(); });
    // A guest gives up after two minutes, and 130 seconds are just past that. The loading screen
    // has to be up first, so that the waiting has begun when the clock jumps.
    Engine::Clock::SkipAhead(130);
    EXPECT_EQ(ReasonInMenu(), Localized(UIElement::ConnectionLost));
    EXPECT_EQ(WorldHelper::GetSavedWorldsFromFS(Locator()).size(), 1u) << "the own one";

    const auto worlds = TakeOver(data);
    ASSERT_EQ(worlds.size(), 1u);
    OpenWorld(worlds[0]->WorldData.WorldId);
    EnterWorld();
    AwaitLand();
    EXPECT_EQ(BlockAt(place), ItemId::Glass);
}

TEST_F(Faults, AGuestIsBackAfterTenSecondsWithoutALine) {
    Open();
    CutLine line(SharedTime::Ports().Relay);
    Companion& ann = InviteGuest("Ann", line.Port());
    Until([] { return PlayersHere() == 2; });
    line.Cut();
    Until([] { return PlayersHere() == 1; });
    // Placed only when the host counts itself alone, so Ann can't have heard of it before the cut.
    // Her seeing it later proves that she is given what she missed, and her dirt that the other
    // direction works too.
    Put(At(3), BlockData(ItemId::Glass));
    ann.Do([] {
        Until([] { return UIManager::Instance().LoadingScreenPanel().IsOpen(); });
        Engine::Clock::SkipAhead(10);
        Ticks(20);
    });
    line.Mend();
    ann.Do(
        [](Vector3i cell) {
            AwaitReturn();
            Until([=] { return BlockAt(cell) == ItemId::Glass; });
            Put(cell, BlockData(ItemId::Dirt));
        },
        At(3));
    Until([] { return PlayersHere() == 2 && BlockAt(At(3)) == ItemId::Dirt; });
}

TEST_F(Faults, AGuestIsInTheMenuAfterTwoMinutesWithoutALine) {
    Open();
    CutLine line(SharedTime::Ports().Relay);
    Companion& ann = InviteGuest("Ann", line.Port());
    line.Cut();
    EXPECT_EQ(ann.Do([] {
        Until([] { return UIManager::Instance().LoadingScreenPanel().IsOpen(); });
        Engine::Clock::SkipAhead(130);
        return ReasonInMenu();
    }),
              Localized(UIElement::ConnectionLost));
}

// He may not find himself in a world where nothing happens.
TEST_F(Faults, ALineThatBreaksBehindTheLoadingScreenIsNoticed) {
    Open();
    CutLine line(SharedTime::Ports().Relay);
    Companion& ann = Invite("Ann");
    ann.Do(
        [](std::string room, int port) {
            RelayNetwork::Peer().SetLocalHost("127.0.0.1", port);
            // The steps of joining are taken singly, to stop at the moment when the world is built
            // but the loading screen still covers it.
            Session().StartClient(room, false);
            Until([] { return Locator().GameInjected() && World().IsWorldBuilded(); });
            EXPECT_TRUE(UIManager::Instance().LoadingScreenPanel().IsOpen());
        },
        Session().RoomId(), line.Port());
    line.Cut();
    ann.Do([] {
        // Without a line she must not be let into the finished world, so the screen has to stay
        // until she gives up.
        Ticks(200);
        EXPECT_TRUE(UIManager::Instance().LoadingScreenPanel().IsOpen());
        Engine::Clock::SkipAhead(130);
        EXPECT_EQ(ReasonInMenu(), Localized(UIElement::ConnectionLost));
    });
}

TEST_F(Faults, AGuestIsBackAfterTheLineFellSilent) {
    Open();
    CutLine line(SharedTime::Ports().Relay);
    Companion& ann = InviteGuest("Ann", line.Port());
    Until([] { return PlayersHere() == 2; });
    Ticks(40);
    // Nothing is cut yet when the loading screen appears: she has to notice by the silence alone.
    // The cut and the mending come after that, to give her a line for the way back.
    line.Hush();
    ann.Do([] { Until([] { return UIManager::Instance().LoadingScreenPanel().IsOpen(); }); });
    line.Cut();
    line.Mend();
    ann.Do([] { AwaitReturn(); });
    Until([] { return PlayersHere() == 2; });
}

TEST_F(Faults, AFullDiskOfTheHostCostsNobodyAnything) {
    Open();
    // Set before the block is placed, so neither the glass nor Ann's dirt can be written while she
    // plays. The disk has room again before the host leaves, and both must then reach it.
    IsDiskFull = true;
    Put(At(3), BlockData(ItemId::Glass));
    Companion& ann = InviteGuest("Ann");
    ann.Do(
        [](Vector3i cell) {
            EXPECT_EQ(BlockAt(cell), ItemId::Glass);
            Put(cell + Vector3i::Up, BlockData(ItemId::Dirt));
        },
        At(3));
    Ticks(400);
    IsDiskFull = false;
    ann.Do([] { LeaveWorld(); });
    PlayAgain();
    EXPECT_EQ(BlockAt(At(3)), ItemId::Glass);
    EXPECT_EQ(BlockAt(At(3, 1)), ItemId::Dirt);
    ExpectErrorsOfTheDisk();
}

TEST_F(Faults, AGuestWithAFullDiskPlaysOn) {
    Put(At(3), BlockData(ItemId::Glass));
    Open();
    Companion& ann = Invite("Ann");
    ann.Do(
        [](std::string room, int relay, Vector3i cell) {
            // This sets the flag in Ann's game, not in the host's. So it is cleared there, and the
            // errors are accounted for there as well.
            IsDiskFull = true;
            Enter(room, relay);
            EXPECT_EQ(BlockAt(cell), ItemId::Glass);
            LeaveWorld();
            IsDiskFull = false;
            ExpectErrorsOfTheDisk();
        },
        Session().RoomId(), SharedTime::Ports().Relay, At(3));
}

TEST_F(Faults, OneComesWhileAnotherLeaves) {
    Companion& ben = Invite("Ben");
    Open();
    Companion& ann = InviteGuest("Ann");
    // Begin doesn't wait, so Ben's coming and Ann's leaving overlap. Ben was invited early, so
    // that the start of his game doesn't pull the two apart.
    ben.Begin([](std::string room) { Enter(room, SharedTime::Ports().Relay); }, Session().RoomId());
    ann.Begin([] { LeaveWorld(); });
    ben.Finish();
    ann.Finish();
    // The count is two before as well as after, first with Ann and then with Ben. It means
    // something only because both have finished.
    Until([] { return PlayersHere() == 2; });
    ben.Do([] { Until([] { return PlayersHere() == 2; }); });
    EXPECT_TRUE(ann.Do([] { return Locator().MenuInjected(); }));
}

}  // namespace Vantor::Cubora
