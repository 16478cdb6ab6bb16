// OLD_WORLD_KILLS and MONKEY_SEED choose another run.
#include <thread>

#include "common/PathHelper.h"
#include "common/nbt/NbtFile.h"
#include "monkey/KilledGame.h"
#include "player/Backpack.h"
#include "world/persistence/SafeFile.h"

namespace Vantor::Cubora {

// The game is started for the first time on a device that has a world of an older version, and is killed anywhere on
// the way into it.
class OldWorld : public KilledGame {
protected:
    static constexpr int World = 7, Diamonds = 40;
    static constexpr unsigned MostSteps = 20;  // of writing; the first are those of the list

    static void WriteOldWorld(const std::string& data) {
        const auto stack = [](const char* id, uint8_t count) {
            return NbtCompound()
                .Add("Count", count)
                .Add("MaxCount", uint8_t{64})
                .Add("Slot", uint8_t{0})
                .Add("Id", id)
                .Add("BurningTick", int16_t{0})
                .Add("IsBlock", uint8_t{0})
                .Add("DecorId", uint8_t{0})
                .Add("Properties", NbtCompound().Add("ItemType", "None"));
        };
        // What the game no longer has makes it write the record anew when the world is listed.
        const auto backpack = NbtList().Add(stack("Moonstone", 1)).Add(stack("Diamond", Diamonds));
        const auto player = NbtCompound().Add("Id", "0").Add("Backpack", backpack);
        const auto world = NbtCompound()
                               .Add("WorldName", "Old")
                               .Add("WorldId", World)
                               .Add("WorldType", int32_t(WorldType::Flat))
                               .Add("Seed", int64_t{1})
                               .Add("SpawnPosY", 127)
                               .Add("Player", player);
        const std::string folder = data + "/$" + std::to_string(World);
        std::filesystem::create_directories(folder);
        SafeFile::Write(folder + "/level", NbtFile{"WorldData", world}.Save());
    }

    // --- The child

    void PlayUntilKilled(std::istringstream orders) {
        std::string data;
        int milliseconds = 0, fatalStep = 0;
        orders >> std::quoted(data) >> milliseconds >> fatalStep;
        DieInWrite(fatalStep);
        const std::jthread killer([milliseconds] {
            std::this_thread::sleep_for(std::chrono::milliseconds(milliseconds));
            raise(SIGKILL);
        });
        StartWith(data);
        Enter(World);
        Until([] { return false; });
    }
};

TEST_F(OldWorld, KeepsItsPlayersThingsWheneverItsFirstVisitIsKilled) {
    if (auto orders = Orders()) return PlayUntilKilled(std::move(*orders));
    _random.seed(unsigned(FromEnvironment("MONKEY_SEED", 1)));
    const int kills = FromEnvironment("OLD_WORLD_KILLS", 3);
    for (int kill = 1; kill <= kills && !HasFatalFailure(); kill++) {
        Engine::Stop();  // lets go of the data folder
        const std::string data = _data + "/device" + std::to_string(kill);
        WriteOldWorld(data);
        std::ostringstream orders;
        orders << std::quoted(data) << " " << _random() % 6000 << " "
               << (_random() % 4 ? 1 + _random() % MostSteps : 0);
        LetPlayAndKill<char>(orders.str(), 0, [](char) {});
        StartWith(data);
        Enter(World);
        EXPECT_EQ(Player().Backpack().ItemAvailable(ItemId::Diamond), Diamonds) << "after kill " << kill;
        std::cout << "Kill " << kill << " of " << kills << std::endl;
        errors.clear();  // they tell of what the game no longer has
        Close();
        std::filesystem::remove_all(data);
    }
}

}  // namespace Vantor::Cubora
