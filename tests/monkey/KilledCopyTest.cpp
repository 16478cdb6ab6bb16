/*
 * Kills a child in the middle of copying or deleting a world, then starts the game again and
 * checks that each listed world still has its files. The parent fills a world with 400 small files
 * and passes the child the world's id, the kind of work and a number of files. In the child a
 * second thread counts the files in the work folder and raises SIGKILL once that number is
 * reached. Copying is tried twice before the one deletion, which takes the world away for good.
 */
#include <fstream>
#include <thread>

#include "common/PathHelper.h"
#include "monkey/KilledGame.h"
#include "ui/menu/worlds/WorldLauncher.h"

namespace Vantor::Cubora {

namespace fs = std::filesystem;

// The program is killed while it copies or deletes a world. Whatever is listed then is whole.
class KilledCopy : public KilledGame {
protected:
    static constexpr int Columns = 400;

    static fs::path FolderOf(int world) { return PathHelper::WorldPath("", world); }
    static std::vector<std::shared_ptr<GameData>> Listed() { return WorldHelper::GetSavedWorldsFromFS(Locator()); }
    static int FilesIn(const fs::path& folder) { return int(Engine::Folders::List(folder).size()); }

    // --- The child

    // Beside the list, where worlds are made and unmade.
    int FilesAtWork() const {
        int files = 0;
        const fs::path work = _started / "_Work";
        for (const std::string& name : Engine::Folders::List(work)) files += FilesIn(work / name);
        return files;
    }
    void CopyOrDeleteUntilKilled(std::istringstream orders) {
        std::string data;
        bool deletes = false;
        int id = 0, fatal = 0;
        orders >> std::quoted(data) >> id >> deletes >> fatal;
        _started = data;
        StartWith(data);
        std::jthread killer([this, deletes, fatal](const std::stop_token& end) {
            for (bool began = false; !end.stop_requested();) {
                const int files = FilesAtWork();
                // Before the work begins the folder is empty too. Without this a deletion, which
                // waits for few files, would be killed before it had started.
                began = began || files > 0;
                // With fatal at 200, a copy dies at 200 files or more, and a deletion once 400 -
                // 200 = 200 or fewer are left. A copy that slips past between two looks is caught
                // when the folder is empty again.
                if (began && (deletes ? files <= Columns - fatal : files >= fatal || files == 0)) raise(SIGKILL);
            }
        });
        const auto worlds = Listed();
        const auto world = *std::ranges::find(worlds, id, [](const auto& listed) { return listed->WorldData.WorldId; });
        deletes ? WorldHelper::DeleteData(*world, {}) : WorldLauncher::CopySingleplayerWorld(*world, world);
        // Waits for the killer, as a child that returned would end by itself.
        Until([] { return false; });
    }

    // --- The test

    void ExpectWholeWorlds() {
        StartWith(_data);
        for (const auto& world : Listed()) EXPECT_GE(FilesIn(FolderOf(world->WorldData.WorldId)), Columns);
        Engine::Settle();
        EXPECT_TRUE(Engine::Folders::List(_data + "/_Work").empty())
            << "what was left half-way goes with the next start";
    }

    fs::path _started;
};

TEST_F(KilledCopy, LeavesNoHalfWorldInTheList) {
    if (auto orders = Orders()) return CopyOrDeleteUntilKilled(std::move(*orders));
    StartProgram(NearSight);
    const int world = CreateWorld(1, GameType::Survival, WorldType::Flat);
    for (int i = 0; i < Columns; i++) std::ofstream(FolderOf(world) / std::to_string(i)) << "column";
    const auto killAfter = [this, world](int files, bool deletes) {
        Close();
        Engine::Stop();  // lets go of the data folder
        std::ostringstream orders;
        // The same order as in CopyOrDeleteUntilKilled; the bool travels as 0 or 1.
        orders << std::quoted(_data) << " " << world << " " << deletes << " " << files;
        LetPlayAndKill<char>(orders.str(), 0, [](char) {});
    };
    for (int files : {1, Columns / 2}) {
        killAfter(files, false);
        ExpectWholeWorlds();
        EXPECT_TRUE(fs::exists(FolderOf(world)));
    }
    killAfter(Columns / 2, true);
    ExpectWholeWorlds();
    EXPECT_FALSE(fs::exists(FolderOf(world)));
    Close();
}

}  // namespace Vantor::Cubora
