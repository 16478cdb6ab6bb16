/*
 * Checks that a save, made of two columns and the world's record, comes back whole after
 * exceptions, killed processes, a full disk and damaged files. The fixture stamps one number into
 * all three parts when it saves and compares them when it loads, so a mix of two saves shows up as
 * -1. Faults come in through SafeFile::BeforeStep, which a test sets around the work it wants to
 * disturb. Reading through the fixture's own manager also finds what is still in memory, while a
 * fresh manager answers from the disk alone. The last tests cover the switches that stop writing
 * and the hand-over to a next task.
 */
#include <sys/wait.h>

#include <future>

#include "SavedGame.h"
#include "frame/tasks/ThreadTask.h"
#include "frame/texts/UIElement.h"
#include "support/TestPanels.h"
#include "ui/PopUpNotificationPanelOptions.h"
#include "world/persistence/ISerializeWorldHandler.h"

namespace Vantor::Cubora {

namespace fs = std::filesystem;
using testing::ElementsAre;

namespace {

class SaveTest : public SavedGameTest {
protected:
    SaveTest() { Record.WorldData.WorldId = 7; }

    // Two columns and the world's record, each telling the number of the save.
    void Save(int number) {
        for (const auto& column : Columns) {
            // Same doesn't compare WaterHeight, so the number can change from save to save while
            // the rest of the column stays equal; Found checks it separately.
            column->WaterHeight = number;
            Saver.SerializeChunk(*column, nullptr);
        }
        Record.WorldData.ChangedBlocksCount = number;
        Saver.SerializeWorld(Record);
    }
    // Which save the three come from; -1 when they don't belong together.
    int Found(ISaveManager& saver) {
        GameData record;
        saver.DeserializeWorld("", 7, record, false);
        const int number = int(record.WorldData.ChangedBlocksCount);
        for (const auto& column : Columns) {
            auto back = Empty(column->WorldPos());
            if (!saver.DeserializeChunk(*back) || !Same(*back, *column) || back->WaterHeight != number) return -1;
        }
        return number;
    }
    // By the next start of the program.
    int FoundOnDisk() {
        SaveManager fresh(&Game);
        return Found(fresh);
    }
    // Kills a child that does this, just before the step.
    static bool IsKilledBefore(int step, const std::function<void()>& work) {
        const pid_t child = fork();
        if (child == 0) {
            // The hook is set in the child's copy of the memory only. Step 0 kills before the
            // first step, step 2 lets two pass and kills before the third.
            SafeFile::BeforeStep = [&](const char*) {
                if (step-- == 0) raise(SIGKILL);
            };
            work();
            // Leaves without destructors or exit handlers, so the child neither tears down the
            // fixture nor reports as a second test run.
            _exit(0);
        }
        int status = 0;
        waitpid(child, &status, 0);
        // False once the work has ended before reaching the step, which is what ends the callers'
        // loops.
        return WIFSIGNALED(status) && WTERMSIG(status) == SIGKILL;
    }

    // Different seeds and places, so that one column read in place of the other is noticed.
    std::shared_ptr<Chunk> Columns[2] = {Column(1), Column(2, {0, 0, 1})};
    GameData Record;
};

}  // namespace

// --- Nothing is lost

TEST_F(SaveTest, AFailureAtAnyStepLeavesAWholeSave) {
    Save(1);
    int number = 1;
    // First a single step fails and the later ones work, then the step and all that follow. The
    // failing step moves on by one until a save ends without an error, so the number of steps
    // needn't be known here.
    for (bool goesOnFailing : {false, true})
        for (int failing = 0, errorCount = 1; errorCount > 0; failing++) {
            SCOPED_TRACE(testing::Message() << "step " << failing << (goesOnFailing ? " and all after it" : ""));
            int step = 0;
            SafeFile::BeforeStep = [&](const char*) {
                if (goesOnFailing ? step++ >= failing : step++ == failing) throw std::runtime_error("Broken");
            };
            Save(++number);
            SafeFile::BeforeStep = nullptr;
            errorCount = int(TakeErrors().size());
            // The hook has thrown exactly when the count went past the failing step, and then one
            // error is logged however many steps threw. With failing at 5 and a save of 5 steps,
            // step ends at 5 and no error is due.
            EXPECT_EQ(errorCount, step > failing);
            EXPECT_THAT(FoundOnDisk(), testing::AnyOf(number - 1, number));
            EXPECT_EQ(Found(Saver), number) << "the rest is in memory";
            Saver.Files().Flush();
            EXPECT_EQ(FoundOnDisk(), number);
            ASSERT_THAT(TakeErrors(), testing::IsEmpty());
        }
}

TEST_F(SaveTest, AKillAtAnyStepLeavesAWholeSave) {
    Save(1);
    Save(2);  // from now on there are two copies of the record
    std::set<int> found;
    // The last pass, in which the child gets through alive, doesn't enter the body. So its save 3
    // stays on the disk for the check at the end.
    for (int step = 0; IsKilledBefore(step, [this] { Save(3); }); step++) {
        // The next start may be killed too.
        for (int later = 0; IsKilledBefore(later, [this] { FoundOnDisk(); }); later++) continue;
        found.insert(FoundOnDisk());
        // The child may have got save 3 onto the disk already; each step has to start from save 2
        // again.
        Save(2);
    }
    // Both must turn up, or the kills didn't fall on both sides of the moment when the new save
    // takes over.
    EXPECT_THAT(found, ElementsAre(2, 3));
    EXPECT_EQ(FoundOnDisk(), 3);
}

// A child saves over and over, and tells of each save that is complete, until it is killed somewhere.
TEST_F(SaveTest, AKillAtAnyMomentLeavesAWholeSave) {
    std::mt19937 random(std::random_device{}());
    int saved = 0;
    Save(saved);
    const char* rounds = std::getenv("SAVE_KILLS");
    for (int round = rounds ? std::atoi(rounds) : 10; round > 0; round--) {
        int news[2];
        ASSERT_EQ(pipe(news), 0);
        pid_t child = fork();
        ASSERT_GE(child, 0);
        if (child == 0)
            for (int number = saved + 1;; number++) {
                Save(number);
                // Told only after Save has returned, so the parent never hears of a save still
                // being written.
                if (write(news[1], &number, sizeof number) < 0) _exit(1);
            }
        // While the parent keeps its own writing end open, the reads below would wait for ever
        // instead of ending with the child.
        close(news[1]);
        auto hear = [&] { return read(news[0], &saved, sizeof saved) == sizeof saved; };
        ASSERT_TRUE(hear());
        // From one report to the next is about the time of one save. The wait is 0 to 1.99 times
        // that, so with 4 ms it is at most 7.96 ms.
        auto begun = std::chrono::steady_clock::now();
        ASSERT_TRUE(hear());
        // Anywhere in one of the next two saves, however slow the machine is.
        std::this_thread::sleep_for((std::chrono::steady_clock::now() - begun) * (random() % 200) / 100);
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);
        while (hear()) continue;
        close(news[0]);
        // The pipe was emptied after the child's death, so saved is the last number told. A kill
        // between the end of a save and its report leaves the next one on the disk: 41 told, 42
        // found.
        EXPECT_THAT(FoundOnDisk(), testing::AnyOf(saved, saved + 1));
    }
}

TEST_F(SaveTest, WhatAFullDiskRefusedIsWrittenWhenThereIsRoom) {
    TestPanels panels;
    Save(1);
    int room = 2;  // files
    SafeFile::BeforeStep = [&](std::string_view step) {
        // The room shrinks at writes only, as other steps stop at the first condition. Two files
        // get through, and the third write and all later ones are refused.
        if (step == "write" && room-- <= 0) throw std::system_error(ENOSPC, std::generic_category());
    };
    Save(2);
    EXPECT_THAT(TakeErrors(), ElementsAre(testing::StartsWith("Cant save primary")));
    EXPECT_THAT(Troubles, ElementsAre(SaveTrouble::DiskFull));
    EXPECT_EQ(FoundOnDisk(), 1);
    SafeFile::BeforeStep = nullptr;
    // Nobody saves again.
    for (int second = 0; second < 60 && Saver.Files().UnwrittenCount() > 0; second++) {
        // Four frames of 0.25 make one turn of the loop, and there are at most 60 turns for the
        // manager to write the rest by itself.
        Frames(4, 0.25f);
        Engine::Settle();
    }
    EXPECT_EQ(FoundOnDisk(), 2);
    // The player was told, once.
    auto notice = panels.Take<PopUpNotificationPanelOptions>(PanelType::PopUpNotificationPanel);
    ASSERT_TRUE(notice);
    EXPECT_EQ(notice->UIElement, UIElement::NotEnoughFreeSpace);
}

TEST_F(SaveTest, ADamagedColumnIsKeptAsideEachTime) {
    const std::string path = PathOf("c.16.-32.scs");
    for (const char* aside : {".bak.error", ".bak.error1"}) {
        // The name serves as the content, so the two copies differ and the second can't pass for
        // the first.
        FileBytes damaged(aside, aside + std::strlen(aside));
        Put(path, damaged);
        EXPECT_FALSE(Saver.DeserializeChunk(*Empty()));
        EXPECT_EQ(TakeErrors().back(), "DeserializeChunk: result = Failed");
        EXPECT_EQ(SafeFile::Read(path + aside), damaged);
    }
    EXPECT_THAT(Troubles, ElementsAre(SaveTrouble::DamagedFile));
    // The damaged file was moved, not copied, so now there is nothing at its path.
    EXPECT_FALSE(Saver.DeserializeChunk(*Empty()));
    EXPECT_THAT(TakeErrors(), ElementsAre("DeserializeChunk: result = NotFound"));
}

TEST_F(StorageTest, AColumnIsNotReadAgainBeforeItsLastSave) {
    const Vector3i place(3, 100, 3);
    Game.Load(0, 0).SetBlock(place, BlockData(ItemId::Bricks));
    Engine::Settle();
    std::promise<void> hasLeft;
    Processor.AddTask([&] {
        // Waits until DestroyChunk has returned, so the column is asked for again right after it
        // left.
        hasLeft.get_future().wait();
        Game.Blocks.CreateChunk(Chunk2i(0, 0, 0), false);
    });
    Game.Blocks.DestroyChunk({0, 0, 0});
    hasLeft.set_value();
    Engine::Settle();
    EXPECT_EQ(Game.Load(0, 0).GetBlockId(place), ItemId::Bricks);
}

// --- Switches and tasks

TEST_F(SaveTest, TheSwitchesStopWriting) {
    std::vector<bool> answers;
    auto saveChunk = [&] { Saver.SerializeChunk(*Columns[0], [&](bool isWritten) { answers.push_back(isWritten); }); };
    Saver.SetSaveSettings({});
    saveChunk();
    Saver.SerializeWorld(Record);
    EXPECT_FALSE(fs::exists(PathHelper::WorldPath("", 7)));
    Record.GetPlayerData("someone");
    Saver.SerializeMinigameWorld(Record);
    EXPECT_TRUE(fs::exists(PathOf("level")) && Record.GetPlayers().empty());

    Saver.SetSaveSettings({.Player = true, .World = true, .Chunks = true});
    SaveManager::ChunkSerializationEnabled = false;
    saveChunk();
    // The switch is static and would stay off for the tests that follow.
    SaveManager::ChunkSerializationEnabled = true;
    Columns[0]->SyncSerialization = 1;
    saveChunk();
    EXPECT_THAT(TakeErrors(), ElementsAre("SCS: Serialize failed by lock"));
    Columns[0]->SyncSerialization = 0;
    saveChunk();
    // In order: refused by the settings, by the static switch and by the lock, then written. A
    // refused save must answer too.
    EXPECT_THAT(answers, ElementsAre(false, false, false, true));
}

TEST_F(SaveTest, ASaveAsATaskHandsOn) {
    // Task and handler in one, so a single text shows which way the manager took: it either runs
    // the task or gives it to the handler.
    struct Next : ThreadTask, ISerializeWorldHandler {
        std::string Heard;
        void Execute() override { Heard += "run"; }
        void OnWorldSerializationCompleted(std::shared_ptr<ThreadTask> nextTask) override {
            Heard += ThreadProcessor::IsInMainThread() && nextTask.get() == this ? "handler" : "wrong";
        }
    };
    struct Case {
        bool isOn, staysOn, hasHandler, mainThread;
        const char* heard;
    };
    for (Case c : {Case{true, true, true, false, "handler"}, Case{true, true, true, true, "handler"},
                   Case{true, true, false, false, "run"}, Case{false, false, true, false, "run"},
                   Case{true, false, false, true, "run"}}) {
        fs::remove_all(PathHelper::WorldPath("", 7));
        auto next = std::make_shared<Next>();
        Saver.SetSaveSettings({.Player = true, .World = c.isOn, .Chunks = true});
        Saver.SerializeWorld(Game, Record, c.hasHandler ? next.get() : nullptr, next, c.mainThread);
        // Changed after the request but before the work is settled. In the fifth case this keeps
        // the file from being written, yet the next task still runs.
        Saver.SetSaveSettings({.Player = true, .World = c.staysOn, .Chunks = true});
        Engine::Settle();
        EXPECT_EQ(next->Heard, c.heard);
        EXPECT_EQ(fs::exists(PathOf("level")), c.staysOn);
    }
}

}  // namespace Vantor::Cubora
