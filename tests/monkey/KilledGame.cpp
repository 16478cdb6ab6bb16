/*
 * Runs the current test a second time in a child process, which plays until SIGKILL ends it, while
 * the parent listens and then looks at what is left. StartChild hands over the orders in an
 * environment variable, and their presence tells a process that it is the child. Reports come back
 * through a pipe that Tell writes and Hear reads. ExpectKilled has to come last, since it closes
 * the pipe and collects the dead process.
 */
#include "monkey/KilledGame.h"

#include <fcntl.h>
#include <fmt/format.h>
#include <signal.h>
#include <sys/prctl.h>
#include <sys/wait.h>

#include <thread>

#include "ui/LoadingScreenPanel.h"
#include "ui/UIManager.h"
#include "world/persistence/SafeFile.h"

namespace Vantor::Cubora {

static constexpr int ReportPipe = 100;

void KilledGame::AwaitLand() {
    Until([] { return MissingChunks() == 0 && !UIManager::Instance().LoadingScreenPanel().IsOpen(); });
}

void KilledGame::StartWith(const std::string& data) {
    Engine::Stop();
    Engine::Start({.assets = SOURCE_ASSETS, .data = data});
    StartProgram(NearSight);
}

// --- The child

std::optional<std::istringstream> KilledGame::Orders() {
    const char* orders = std::getenv("MONKEY_ORDERS");
    return orders ? std::optional(std::istringstream(orders)) : std::nullopt;
}

void KilledGame::DieInWrite(int step) {
    // With 3 the third step kills. With 0 the count goes straight to -1 and moves away from zero,
    // so no step does. It's atomic so that steps on different threads are each counted.
    SafeFile::BeforeStep = [left = std::make_shared<std::atomic<int>>(step)](const char*) {
        if (--*left == 0) raise(SIGKILL);
    };
}

void KilledGame::Tell(const void* report, size_t size) {
    ASSERT_EQ(write(ReportPipe, report, size), ssize_t(size));
}

// --- The test

KilledGame::Child KilledGame::StartChild(const std::string& orders) const {
    int ends[2];
    // Both ends close at execve; the copy that dup2 makes doesn't, so the child keeps only
    // ReportPipe.
    if (pipe2(ends, O_CLOEXEC) != 0) throw std::system_error(errno, std::generic_category());
    const auto& test = *testing::UnitTest::GetInstance()->current_test_info();
    std::string filter = fmt::format("--gtest_filter={}.{}", test.test_suite_name(), test.name());
    std::string settings[] = {"MONKEY_ORDERS=" + orders, "TMPDIR=" + _data};
    // Put together before the fork, as little may be called between fork and execve when other
    // threads exist.
    std::vector<char*> environment{settings[0].data(), settings[1].data()};
    for (char** inherited = environ; *inherited; inherited++) environment.push_back(*inherited);
    environment.push_back(nullptr);
    char name[] = "test_monkey", *arguments[] = {name, filter.data(), nullptr};
    const pid_t child = fork();
    if (child == 0) {
        prctl(PR_SET_PDEATHSIG, SIGKILL);
        dup2(ends[1], ReportPipe);
        execve("/proc/self/exe", arguments, environment.data());
        _exit(EXIT_FAILURE);
    }
    // While the parent held this end too, read would wait for ever after the child's death instead
    // of finding the end of the pipe.
    close(ends[1]);
    if (child < 0) throw std::system_error(errno, std::generic_category());
    return {child, ends[0]};
}

bool KilledGame::Hear(const Child& child, void* report, size_t size) {
    return read(child.Reports, report, size) == ssize_t(size);
}

void KilledGame::Kill(const Child& child) {
    // Up to 4999 microseconds, so that the kill can fall anywhere within a frame.
    std::this_thread::sleep_for(std::chrono::microseconds(_random() % 5000));
    kill(child.Process, SIGKILL);
}

void KilledGame::ExpectKilled(const Child& child) {
    close(child.Reports);
    int status = 0;
    waitpid(child.Process, &status, 0);
    ASSERT_TRUE(WIFSIGNALED(status) && WTERMSIG(status) == SIGKILL) << "it ended by itself: " << status;
}

}  // namespace Vantor::Cubora
