/*
 * Lets one test play with several games, each a program of its own. Invite starts this same
 * program again for the same test, and there SetUp finds a name in the environment and serves
 * calls instead of running the body. Calls go over a socket pair; each is answered by three
 * messages: the failures, a mark if they are fatal, and the result. All programs share one clock,
 * which both sides keep following while they wait on the line. Closing the line is what tells a
 * companion to finish.
 */
#include "support/TogetherTest.h"

#include <fcntl.h>
#include <fmt/format.h>
#include <netinet/in.h>
#include <poll.h>
#include <signal.h>
#include <sys/mman.h>
#include <sys/prctl.h>
#include <sys/socket.h>
#include <sys/un.h>
#include <sys/wait.h>

#include <algorithm>
#include <cstddef>

#include "network/p2p/lan/LanWorldsController.h"
#include "network/transport/RelayNetwork.h"
#include "network/webapi/UserData.h"
#include "support/SharedTime.h"

namespace Vantor::Cubora {

namespace {

// What a companion's program is started with.
constexpr const char* NameVariable = "COMPANION";
constexpr const char* NumberVariable = "COMPANION_NUMBER";
// Fixed numbers, since the started program has no other way to learn which descriptors it was
// given.
constexpr int ClockDescriptor = 100, LineDescriptor = 101;
constexpr int LongestAnswer = 200;  // real seconds

// --- Messages on the line: a length and so many bytes

// False at the end of the line.
bool Transfer(auto move, int line, auto* data, size_t size) {
    // A stream may move fewer bytes than asked, so this goes on until all are through. An
    // interrupted call is repeated, and a size of 0 succeeds without a call.
    while (size > 0) {
        const ssize_t moved = move(line, data, size);
        if (moved < 0 && errno == EINTR) continue;
        if (moved <= 0) return false;
        data += moved;
        size -= size_t(moved);
    }
    return true;
}

bool Say(int line, const std::string& message) {
    std::string framed;
    RemoteCall::Parcel<std::string>::Put(framed, message);
    // Without MSG_NOSIGNAL, writing to a companion that has died would end this program by a
    // signal instead of returning false.
    const auto send = [](int to, const char* data, size_t size) { return ::send(to, data, size, MSG_NOSIGNAL); };
    return Transfer(send, line, framed.data(), framed.size());
}

// Blocks until the whole message is there. The raw size_t is fine because both ends run the same
// program.
bool Hear(int line, std::string& message) {
    size_t size = 0;
    if (!Transfer(read, line, reinterpret_cast<char*>(&size), sizeof size)) return false;
    message.resize(size);
    return Transfer(read, line, message.data(), size);
}

// Returns at once. A closed line counts as news too, and the Hear that follows then tells the end.
bool HasNews(int line) {
    pollfd news{line, POLLIN, 0};
    return poll(&news, 1, 0) > 0;
}

// --- Ports that no other test takes meanwhile

bool IsFree(int port) {
    const int probe = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    sockaddr_in address{.sin_family = AF_INET, .sin_port = htons(uint16_t(port)), .sin_addr = {}, .sin_zero = {}};
    const bool isFree = bind(probe, reinterpret_cast<sockaddr*>(&address), sizeof address) == 0;
    close(probe);
    return isFree;
}

// By a name that the whole machine knows, whatever folder a test has for its files. It goes with the program.
bool Reserve(int port) {
    // The name is taken before the port is tried, so two programs never try the same port at once.
    // On success the socket stays open on purpose, because it holds the name.
    const int mark = socket(AF_UNIX, SOCK_DGRAM | SOCK_CLOEXEC, 0);
    sockaddr_un address{.sun_family = AF_UNIX, .sun_path = {}};
    const std::string name = fmt::format("ironholm-ports-{}", port);
    std::ranges::copy(name, address.sun_path + 1);  // after a zero: no file
    // The length is part of such a name, so the unused rest of the path must not be counted. For
    // port 20000 it is 2 + 1 + 20 = 23.
    const auto size = socklen_t(offsetof(sockaddr_un, sun_path) + 1 + name.size());
    if (bind(mark, reinterpret_cast<sockaddr*>(&address), size) == 0 && IsFree(port)) return true;
    close(mark);
    return false;
}

MeetingPorts TakeFreePorts() {
    constexpr int First = 20000, Last = 30000;  // the system gives out higher ones
    // Ports go in pairs from an even one, so the mark for 20000 keeps 20001 from other tests as
    // well.
    for (int port = First; port < Last; port += 2)
        if (Reserve(port)) return {port, port + 1};
    throw std::runtime_error("There are no free ports");
}

// Needs the shared ports, so SharedTime::Begin or Enter has to come first.
void UsePorts() {
    RelayPeer::LocalPort = SharedTime::Ports().Relay;
    RelayNetwork::Peer().SetLocalHost("127.0.0.1");
    LanWorldsController::MulticastWorldPort = SharedTime::Ports().Announcements;
}

// What failed since, as one text.
std::string FailuresSince(int& seen, bool& isFatal) {
    // The result gathers parts over the whole test. The caller keeps the count of those seen, so
    // each failure is told once, and isFatal is only ever raised here.
    const auto& result = *testing::UnitTest::GetInstance()->current_test_info()->result();
    std::string text;
    for (; seen < result.total_part_count(); seen++) {
        const auto& part = result.GetTestPartResult(seen);
        isFatal |= part.fatally_failed();
        if (part.failed())
            text += fmt::format("{}:{}: {}\n", part.file_name() ? part.file_name() : "", part.line_number(),
                                part.message());
    }
    return text;
}

}  // namespace

// --- The companion, as the test sees it

Companion::Companion(std::string name, int number) : _name(std::move(name)), _number(number) {
    Start(TogetherTest::_current->_clock);
}

void Companion::Start(int clock) {
    const auto& test = *testing::UnitTest::GetInstance()->current_test_info();
    std::string filter = fmt::format("--gtest_filter={}.{}", test.test_suite_name(), test.name());
    std::string brief = "--gtest_brief=1";
    std::string settings[] = {fmt::format("{}={}", NameVariable, _name), fmt::format("{}={}", NumberVariable, _number)};
    // The companion's own settings come first, ahead of those inherited. All strings and lists are
    // ready before the fork, which leaves the child only system calls up to execve.
    std::vector<char*> environment{settings[0].data(), settings[1].data()};
    for (char** inherited = environ; *inherited; inherited++) environment.push_back(*inherited);
    environment.push_back(nullptr);
    // The first argument stands for the program's name and isn't read as a flag, hence the filter
    // twice.
    char* arguments[] = {filter.data(), filter.data(), brief.data(), nullptr};

    int ends[2];
    // A file in memory, which can still be read after the companion has died and never fills up
    // like a pipe.
    _output = memfd_create("output", MFD_CLOEXEC);
    if (_output < 0 || socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0, ends) != 0)
        throw std::system_error(errno, std::generic_category(), "socketpair");
    _process = fork();
    if (_process == 0) {
        // The companion doesn't outlive the test, even one that crashes.
        prctl(PR_SET_PDEATHSIG, SIGKILL);
        dup2(_output, STDOUT_FILENO);
        // Any of them may have the other's number already.
        const int line = fcntl(ends[1], F_DUPFD_CLOEXEC, LineDescriptor + 1);
        // Both are first copied to numbers above 101, as a dup2 onto 100 would close the line if
        // it happened to be there. These copies vanish with execve; those made by dup2 stay open.
        dup2(fcntl(clock, F_DUPFD_CLOEXEC, LineDescriptor + 1), ClockDescriptor);
        dup2(line, LineDescriptor);
        execve("/proc/self/exe", arguments, environment.data());
        // Reached only when execve fails. It skips the exit handlers, which belong to the test's
        // program.
        _exit(EXIT_FAILURE);
    }
    // With this end left open here, the line would never seem closed when the companion ends.
    close(ends[1]);
    _line = ends[0];
}

// Doesn't wait, so several companions can be told before the first answer is fetched. A failure to
// send shows only in AwaitAnswer.
void Companion::Tell(const std::string& call) {
    _wasTold = _process && Say(_line, call);
}

std::string Companion::AwaitAnswer() {
    std::string failures, fatal, answer;
    bool isAnswered = std::exchange(_wasTold, false);
    const double start = Engine::Clock::Stopwatch();
    while (isAnswered && !HasNews(_line)) {
        SharedTime::Follow();
        isAnswered = Engine::Clock::Stopwatch() - start < LongestAnswer;
    }
    // All three messages are read before anything is thrown, so the line stands at the start of
    // the next answer.
    isAnswered = isAnswered && Hear(_line, failures) && Hear(_line, fatal) && Hear(_line, answer);
    if (!isAnswered) throw std::runtime_error("The game of " + _name + " gives no answer");
    if (!failures.empty()) ADD_FAILURE() << "In the game of " << _name << ": " << failures;
    if (!fatal.empty()) throw std::runtime_error("There's no sense in going on");  // all would wait for it in vain
    return answer;
}

void Companion::ExpectErrors(size_t count) {
    Do([](size_t expected) { TogetherTest::_current->ExpectErrors(expected); }, count);
}

std::string Companion::Kill() {
    const std::string data = TogetherTest::FolderOf(_process);
    kill(_process, SIGKILL);
    // A process of 0 marks the companion as gone, and LookAfter and the destructor then leave it
    // alone.
    waitpid(std::exchange(_process, 0), nullptr, 0);
    SharedTime::Remove(_number);
    return data;
}

// Runs while the test waits. Any end is a failure here, even a clean one, because a companion
// should go only when its line is closed. The status is the raw one of waitpid: exit code 1 shows
// as 256.
void Companion::LookAfter() {
    int status = 0;
    if (!_process || waitpid(_process, &status, WNOHANG) == 0) return;
    _process = 0;
    SharedTime::Remove(_number);
    ADD_FAILURE() << "The game of " << _name << " ended by itself with " << status << ": " << Output();
}

Companion::~Companion() {
    // Ends the loop in Serve, after which the companion tears itself down.
    close(_line);
    int status = 0;
    // It may still have something to ask of a server here.
    while (_process && waitpid(_process, &status, WNOHANG) == 0) {
        Engine::Step(0.01f);
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
    }
    EXPECT_EQ(status, 0) << "The game of " << _name << " didn't end cleanly: " << Output();
    close(_output);
}

std::string Companion::Output() const {
    // The position is shared with the companion's standard output. Moving it to the end does no
    // harm there, and pread leaves it alone.
    std::string text(size_t(lseek(_output, 0, SEEK_END)), ' ');
    return pread(_output, text.data(), text.size(), 0) < 0 ? "" : text;
}

// --- The test

bool TogetherTest::IsCompanion() {
    return std::getenv(NameVariable);
}

void TogetherTest::SetUp() {
    _current = this;
    if (const char* name = std::getenv(NameVariable)) {
        SharedTime::Enter(ClockDescriptor, FromEnvironment(NumberVariable, 0));
        UsePorts();
        StartProgram(SmallRenderDistance);
        UserData::Instance().SetNickName(name);
        Serve();
        // The body is the test's own. Only one of the two keeps it from running.
        if (HasFailure()) FAIL() << "In the game of " << name;
        GTEST_SKIP();
    }
    // Before UsePorts, which reads the ports from it, and before any Invite, which hands the clock
    // on.
    _clock = SharedTime::Begin(TakeFreePorts());
    UsePorts();
    SharedTime::WhileWaiting = [] {
        for (const auto& companion : _current->_companions) companion->LookAfter();
    };
    PlayTest::SetUp();
    SharedTime::TakePart();
}

Companion& TogetherTest::Invite(const std::string& name) {
    if (_clock < 0) throw std::logic_error("A companion invites nobody");
    // Numbers start at 1 and aren't used again, as a killed companion keeps its place in the list.
    // With a maximum of 4 programs, three can be invited.
    const int number = int(_companions.size()) + 1;
    if (number >= SharedTime::MaxPrograms) throw std::length_error("There are too many games");
    return *_companions.emplace_back(std::make_unique<Companion>(name, number));
}

// Until the test closes the line.
void TogetherTest::Serve() {
    SharedTime::TakePart();
    int failuresSeen = 0;
    for (std::string call;;) {
        SharedTime::Follow();
        if (!HasNews(LineDescriptor)) continue;
        if (!Hear(LineDescriptor, call)) break;
        std::string answer;
        bool isFatal = false;
        try {
            // An exception becomes a fatal failure, and the three messages still go out, so the
            // test isn't left waiting.
            answer = RemoteCall::Answer(call);
        } catch (const std::exception& error) {
            ADD_FAILURE() << error.what();
            isFatal = true;
        }
        // Has to come first, because it may raise isFatal, which the next message reports.
        Say(LineDescriptor, FailuresSince(failuresSeen, isFatal));
        Say(LineDescriptor, isFatal ? "fatal" : "");
        Say(LineDescriptor, answer);
    }
    SharedTime::Leave();
}

void TogetherTest::TearDown() {
    SharedTime::Leave();
    // Waits for each companion to end, and steps the engine meanwhile, so it must come before
    // PlayTest::TearDown.
    _companions.clear();
    PlayTest::TearDown();
}

TogetherTest::~TogetherTest() {
    // The callback reaches into this object through _current, so it must not outlive it.
    SharedTime::WhileWaiting = nullptr;
}

}  // namespace Vantor::Cubora
