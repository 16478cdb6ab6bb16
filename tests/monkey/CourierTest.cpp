// COURIER_KILLS and MONKEY_SEED choose another run. With TMPDIR on a small file system, the disk that fills is a real
// one.
#include <sys/statvfs.h>

#include <fstream>

#include "entities/ai/IDropManager.h"
#include "entities/ai/SpawnManagerBase.h"
#include "frame/RandomManager.h"
#include "items/DropableItem.h"
#include "items/ItemSet.h"
#include "monkey/KilledGame.h"
#include "player/Backpack.h"
#include "player/PlayerTeleportationController.h"
#include "player/avatar/PlayerMob.h"
#include "tileentities/Chest.h"
#include "tileentities/ITileEntityManager.h"
#include "world/persistence/SafeFile.h"
#include "world/processes/PortalManager.h"

namespace Vantor::Cubora {

// A courier carries diamonds between two chests far apart, his hands and the ground, by every way that there is, and is
// killed on it. Wherever they are then, there are as many as before.
class Courier : public KilledGame {
protected:
    // The chests are 480 blocks apart, which is 30 columns of 16, so that the one he leaves can be
    // put away while he is at the other.
    static constexpr int Diamonds = 40, FarAway = 480;
    static constexpr float Frame = 0.05f;
    static constexpr int LongestWait = 500;  // milliseconds
    // Each frame has one chance in 60 to turn the disk from full to free or back, about every
    // three seconds of the game.
    static constexpr int FramesBetweenTides = 60;
    static constexpr uint64_t SmallDisk = 256 << 20, MostRoomOnAFullDisk = 512 << 10;  // bytes

    // --- The places

    Vector3i PlaceOf(int number) const { return _home + Vector3i(0, 0, number * FarAway); }
    // Beside the chest. Null while its column is away.
    std::shared_ptr<Chest> ChestAt(int place) const {
        // A column that is there but not yet stable counts as away.
        const Chunk* column = World().GetChunk(PlaceOf(place));
        return IsStable(column) ? Locator().TileEntityManager()->GetChest(PlaceOf(place)) : nullptr;
    }
    static int InHands() { return Player().Backpack().ItemAvailable(ItemId::Diamond); }
    static int Lying() {
        // Sums up the stacks by their size, and only of the items that are loaded where he is now.
        int count = 0;
        for (const auto& item : Locator().DropManager()->Items())
            if (item->ItemId == ItemId::Diamond) count += item->StackCount();
        return count;
    }
    static DimensionType Dimension() { return Player().PlayerData()->DimensionType; }
    void StandAt(int place, Vector3i off, TeleportOptions how = {.dontRebuild = true}) const {
        Player().Teleportation().TeleportTo(PlaceOf(place) + off, how);
        Player().PlayerMob().ResetDamageFromFalling();
    }

    // --- The disk

    std::string Ballast() const { return _data + "/ballast"; }
    uint64_t DiskSize() const {
        struct statvfs disk {};
        return statvfs(_data.c_str(), &disk) == 0 ? disk.f_blocks * disk.f_frsize : 0;
    }
    // A small one really fills, but for a little that some files find room in.
    void SetFull(bool full) {
        // Noted before the early return: on a large disk nothing is filled, and the hook from
        // LetDiskFill goes by this flag instead.
        _isFull = full;
        if (DiskSize() > SmallDisk) return;
        std::filesystem::remove(Ballast());
        if (!full) return;
        std::ofstream ballast(Ballast(), std::ios::binary);
        const std::string piece(64 << 10, 0);
        // Pieces of 64 KiB until one no longer fits. Without the flush a failure could hide in the
        // stream's buffer.
        while (ballast.write(piece.data(), std::streamsize(piece.size())).flush()) {
        }
        ballast.close();
        const uint64_t size = std::filesystem::file_size(Ballast());
        // Gives back a chance amount below 512 KiB. The min keeps the unsigned size from wrapping:
        // with a ballast of 100 KiB and a draw of 300 KiB it shrinks by 100, to nothing.
        std::filesystem::resize_file(Ballast(), size - std::min(size, _random() % MostRoomOnAFullDisk));
    }
    // Killed children leave their folders behind.
    void MakeRoom() const {
        std::filesystem::remove(Ballast());
        // The whole list is read before anything is removed, so the folder doesn't change under
        // the iterator.
        const std::vector<std::filesystem::directory_entry> left(std::filesystem::directory_iterator(_data), {});
        for (const auto& entry : left)
            if (entry.path().filename().string().starts_with("ironholm-test-")) std::filesystem::remove_all(entry);
    }
    void LetDiskFill() {
        // Wraps the hook that is already there and calls it first, so the fatal step of DieInWrite
        // still counts. It has to be set after DieInWrite, therefore. On a small disk it throws
        // nothing, as the writes fail by themselves.
        SafeFile::BeforeStep = [this, die = SafeFile::BeforeStep](const char* step) {
            if (die) die(step);
            if (_isFull && DiskSize() > SmallDisk && !std::strcmp(step, "write"))
                throw std::system_error(ENOSPC, std::generic_category());
        };
    }

    // --- The child

    int Between(int low, int high) { return low + int(_random() % unsigned(high - low + 1)); }
    void Play(int frames) {
        for (; frames > 0; frames--) {
            if (_diskFills && Between(1, FramesBetweenTides) == 1) SetFull(!_isFull);
            Engine::Step(Frame);
            // One char for each frame is what LetPlayAndKill<char> hears in the parent, so frames
            // played while waiting for a world or for the menu count as well.
            Tell(char());
            // The check also keeps a pause of zero out of the modulo.
            if (_pause) std::this_thread::sleep_for(std::chrono::microseconds(_random() % unsigned(_pause)));
        }
    }
    template <class Condition>
    void PlayUntil(Condition reached) {
        // At most 5000 frames. The ASSERT ends only this method, and the loop in PlayUntilKilled
        // then stops at HasFailure.
        for (int frames = 0; !reached(); frames++) {
            ASSERT_LT(frames, 5000);
            Play(1);
        }
    }
    void Enter() {
        OpenWorld(_world);
        Locator().LoadGame();
        PlayUntil([] { return Locator().GameInjected() && World().IsWorldBuilded(); });
        // No creatures, so nothing but he and the kill moves the diamonds.
        Locator().SpawnManager()->DisableSpawn = true;
        // As on a busy device: a chest's column waits for its last save while the game goes on.
        Locator().EventManager()->ChunkDisposed.Add(&_listener, [this](const Chunk* chunk) {
            // Only the columns of the two chests are held up.
            if (chunk != World().GetChunk(PlaceOf(0)) && chunk != World().GetChunk(PlaceOf(1))) return;
            const std::chrono::milliseconds wait(RandomManager::Next(LongestWait));
            // Keeps a worker asleep for up to half a second, so that he may be back at the chest,
            // or killed, before its column is written.
            Processor.AddTask([wait] { std::this_thread::sleep_for(wait); }, Priority::High);
        });
    }
    void Leave() {
        Locator().LeaveWorldRequest();
        // Plays on frame by frame until the menu is there, so the kill can also strike in the
        // midst of leaving.
        PlayUntil([] { return Locator().MenuInjected(); });
    }
    // Through the portal here, and back.
    void VisitNether() {
        // First from above, then from below, so he ends in the dimension where he began. Each time
        // he is set into the portal's first corner and waits until the other side is built.
        for (const DimensionType from : {DimensionType::Upper, DimensionType::Nether}) {
            const auto portals = Locator().PortalManager()->Portals();
            const auto portal = std::ranges::find(portals, from, &PortalData::DimensionType);
            ASSERT_NE(portal, portals.end());
            Player().Teleportation().TeleportTo(portal->Corners.at(0), {.dontRebuild = true});
            PlayUntil(
                [from] { return Dimension() != from && !Player().IsEnteringPortal() && World().IsWorldBuilded(); });
            Play(Between(0, 40));
        }
    }
    void HandleDiamonds(int place) {
        const auto chest = ChestAt(place);
        // While the column is away he can't reach the chest, and the turn passes.
        if (!chest) return;
        const auto first = [](const Backpack& from) {
            const auto& stacks = from.GetItems();
            const auto found =
                std::ranges::find(stacks, ItemId::Diamond, [](const auto& stack) { return stack->ItemId; });
            return found == stacks.end() ? nullptr : *found;
        };
        // Either may be null, and a choice that needs the missing one does nothing.
        const auto inChest = first(*chest), inHands = first(Player().Backpack());
        switch (Between(0, 3)) {
            case 0:
                // Any part of the stack from a single diamond to all of them, so stacks are split
                // and joined again on the way.
                if (inChest) chest->CheckItem(Player(), *inChest, Between(1, inChest->StackCount()));
                break;
            case 1:
                if (inHands) chest->PutToChest(Player(), *inHands, Between(1, inHands->StackCount()));
                break;
            case 2:
                // A quarter, a half, three quarters or the whole stack falls to the ground.
                if (inHands) Player().RequestDropOnHotbarViewerHold(inHands, float(Between(1, 4)) / 4);
                break;
            case 3:
                // Goes to where the first item lies, from where it can get back into his hands.
                if (!Locator().DropManager()->Items().empty())
                    Player().Teleportation().TeleportTo(Locator().DropManager()->Items().front()->ItemPosition(),
                                                        {.dontRebuild = true});
        }
    }
    // Returns where he is then.
    int Travel(int place) {
        const int other = 1 - place;
        // The portal stands beside the first chest, so he takes it only from there, in three of
        // four cases.
        if (_takesPortals && place == 0 && Between(0, 3) > 0) {
            VisitNether();
            return place;
        }
        // Three of eight draws lead straight to the other chest, and one more does so with the
        // land rebuilt. The others bring him back, through the menu, through a pause, or leave him
        // where he is.
        switch (Between(0, 7)) {
            case 0:
            case 1:
            case 2: StandAt(other, {0, 0, 2}); break;
            case 3: StandAt(other, {0, 0, 2}, {}); break;
            case 4:  // there and back at once
                StandAt(other, {0, 0, 2});
                // Ten frames at most, so he may return while the column he left is still waiting
                // for its save.
                Play(Between(1, 10));
                StandAt(place, {0, 0, 2});
                return place;
            case 5:
                Leave();
                Enter();
                return place;
            case 6:
                Engine::SetPaused(true);
                Engine::SetPaused(false);
                return place;
            default: return place;
        }
        return other;
    }
    void PlayUntilKilled(std::istringstream orders) {
        std::string data;
        int seed = 0, fatalStep = 0;
        // The order has to match what PlayAndBeKilled writes. std::quoted keeps a path with spaces
        // in one piece.
        orders >> std::quoted(data) >> _world >> seed >> fatalStep >> _home.x >> _home.y >> _home.z >> _diskFills >>
            _takesPortals;
        _random.seed(unsigned(seed));
        // No pause, or one of up to 2000 or 4000 microseconds, for the whole life of this child.
        _pause = Between(0, 2) * 2000;
        StartWith(data);
        Enter();
        // Set after he has entered, so the saving steps of the start aren't counted.
        DieInWrite(fatalStep);
        if (_diskFills) LetDiskFill();
        // Ends by the kill, or else by a failure. Errors stop it as well, unless the disk fills,
        // when they are to be expected. Place 0 is where CountAndGather has left him.
        for (int place = 0; !HasFailure() && (errors.empty() || _diskFills);) {
            for (int left = Between(1, 4); left > 0; left--) {
                HandleDiamonds(place);
                Play(Between(0, 12));
            }
            place = Travel(place);
            Play(Between(0, 100));
        }
    }

    // --- The test

    void BuildChests() {
        AwaitLand();
        // The middle of his column, and 8, 8 is also where its height is asked for. One above that
        // is the first free cell.
        _home = Player().CurrentPosChunk() + Vector3i(8, 0, 8);
        _home.y = Engine::Need(World().GetChunk(_home)).GetHeight(8, 8) + 1;
        // The far chest first, so that he ends beside the near one, where the portal is built.
        for (int place : {1, 0}) {
            StandAt(place, {0, 0, 2});
            AwaitLand();
            World().GetBlockDataPosition(PlaceOf(place), false).SetBlock(BlockData(ItemId::Chest), {.Announce = true});
        }
        if (_takesPortals) BuildPortal(_home + Vector3i(2, 0, 3));
    }
    static void BuildPortal(Vector3i corner) {
        // A frame 4 wide and 5 high: x % 3 is 0 at 0 and 3, y % 4 at 0 and 4. That makes 14 blocks
        // around an opening of 2 * 3, and the portal is lit in its lower corner at 1, 1.
        for (int x = 0; x < 4; x++)
            for (int y = 0; y < 5; y++)
                if (x % 3 == 0 || y % 4 == 0)
                    World()
                        .GetBlockDataPosition(corner + Vector3i(x, y, 0), false)
                        .SetBlock(BlockData(ItemId::Obsidian), {.Announce = true});
        ASSERT_TRUE(Locator().PortalManager()->ActivatePortal(corner + Vector3i(1, 1, 0)));
    }
    static void ReturnFromNether() {
        AwaitLand();
        if (Dimension() == DimensionType::Upper) return;
        // Serves as a sign here: it is put to false by hand, and the wait ends when the finished
        // teleport has made it true again.
        bool& isBack = Player().Teleportation().CanTeleport;
        isBack = false;
        Player().TeleportToAnotherDimension(DimensionType::Upper);
        Until([&] {
            Player().PlayerMob().ResetDamageFromFalling();  // without a portal it is a deep fall
            return isBack && World().IsWorldBuilded();
        });
    }
    // Those that lie about are gathered in the first chest, lest they vanish by age.
    int CountAndGather() {
        int found = 0;
        // Ends at the first chest, which is filled anew below.
        for (int place : {1, 0}) {
            StandAt(place, {0, 0, 12});
            AwaitLand();
            int frames = 40;
            // False forty times and true at the next call, so what lies about has forty frames to
            // appear.
            Until([&] { return frames-- <= 0; });
            const auto chest = ChestAt(place);
            found += Engine::Need(chest.get()).ItemAvailable(ItemId::Diamond) + Lying();
            // Removed as soon as it is counted, so it can neither be counted again at the other
            // place nor picked up.
            Locator().DropManager()->RemoveAllItems();
            while (!chest->GetItems().empty()) chest->RemoveItem(*chest->GetItems().front(), Diamonds);
        }
        // The hands come last, after both places, so they are counted once.
        found += InHands();
        while (InHands() > 0) Player().Backpack().RemoveItem(ItemId::Diamond, 0, InHands(), false);
        // A full 40 again, whatever was found, so each kill is judged by itself.
        ChestAt(0)->AddItem(ItemSet::GetItemClone(ItemId::Diamond, 0, Diamonds));
        StandAt(0, {0, 0, 2});
        return found;
    }
    void PlayAndBeKilled() {
        // Written in the order in which PlayUntilKilled reads. About half of the children get a
        // fatal step from 1 to 4000, the others 0. Since C++17 the chain draws its random numbers
        // from left to right, so the same MONKEY_SEED gives the same orders.
        std::ostringstream orders;
        orders << std::quoted(_data) << " " << _world << " " << _random() % 1'000'000 << " "
               << (_random() % 2 ? Between(1, 4000) : 0) << " " << _home.x << " " << _home.y << " " << _home.z << " "
               << _diskFills << " " << _takesPortals;
        LetPlayAndKill<char>(orders.str(), Between(20, 1200), [](char) {});
    }

    void KillAgainAndAgain() {
        // The same test also runs in the child. There it finds orders and plays until it is
        // killed, and nothing below is reached.
        if (auto orders = Orders()) return PlayUntilKilled(std::move(*orders));
        _random.seed(unsigned(FromEnvironment("MONKEY_SEED", 1)));
        StartProgram(NearSight);
        Locator().GameSettings()->SetDifficulty(LevelDifficulty::Peaceful);
        _world = CreateWorld(1, GameType::Survival, WorldType::Flat);
        EnterWorld();
        BuildChests();
        // Called for what it does, not for its count: it lays the first 40 diamonds into the
        // chest.
        CountAndGather();
        int wrong = 0;
        const int kills = FromEnvironment("COURIER_KILLS", 2);
        for (int kill = 1; kill <= kills && !HasFatalFailure(); kill++) {
            // The parent has to be out of the world before the child opens the same folder.
            Close();
            Engine::Stop();  // lets go of the data folder
            PlayAndBeKilled();
            MakeRoom();
            StartWith(_data);
            // The base's Enter, by its full name, since the one here would bring the child's
            // slowed saving along.
            KilledGame::Enter(_world);
            // Both chests stand in the upper dimension, and he may have been killed in the other
            // one.
            ReturnFromNether();
            const int found = CountAndGather();
            // Adds one for a wrong count. The EXPECT lets the next kill go ahead, so the last line
            // tells how many of them went wrong.
            wrong += found != Diamonds;
            EXPECT_EQ(found, Diamonds) << "after kill " << kill;
            std::cout << "Kill " << kill << " of " << kills << ", " << wrong << " went wrong" << std::endl;
        }
        Close();
    }

    Engine::Subscriber _listener;
    bool _diskFills = false, _takesPortals = false;
    // Atomic, as a save in a worker may read it in the hook while Play turns the tide.
    std::atomic<bool> _isFull = false;
    int _world = 0, _pause = 0;  // the longest between two frames, in microseconds; the workers have more time then
    Vector3i _home;
};

TEST_F(Courier, AKillLosesAndDoublesNothing) {
    KillAgainAndAgain();
}

TEST_F(Courier, NorDoesAKillWhileTheDiskFillsAndHasRoomAgain) {
    // Set before the call, as PlayAndBeKilled hands it on to each child with its orders.
    _diskFills = true;
    KillAgainAndAgain();
}

TEST_F(Courier, NorDoesAKillOnTheWayThroughAPortal) {
    // BuildChests asks for it, too, and builds the portal only then.
    _takesPortals = true;
    KillAgainAndAgain();
}

}  // namespace Vantor::Cubora
