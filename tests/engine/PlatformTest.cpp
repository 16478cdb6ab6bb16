/*
 * Tests claimed data folders, preferences, web requests and LAN broadcasts against real processes,
 * files and sockets. Helpers supply the other side: a loopback server on its own thread and a
 * forked child that holds a folder. What comes over the network is waited for by stepping frames
 * that pass no game time, because it is handed over while the engine steps. Preferences reach the
 * disk in a step too, so tests call Step before they look at files. One test swaps the thread's
 * network namespace and has to put it back before it ends.
 */
#include <arpa/inet.h>
#include <fcntl.h>
#include <sched.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

#include <fstream>
#include <set>
#include <thread>

#include "engine/platform/Folders.h"
#include "engine/platform/LanBroadcast.h"
#include "engine/platform/Preferences.h"
#include "engine/platform/Web.h"
#include "support/EngineTest.h"
#include "support/FreeUdpPort.h"

using namespace Engine;

namespace {

// Gives the same bytes to everybody who asks, on a free port of this machine.
class WebServer {
public:
    // Binding to port 0 lets the kernel choose a free port, and getsockname reads it back for Url.
    // The socket listens before the thread starts, so a client may connect as soon as the
    // constructor returns.
    explicit WebServer(std::string answer) {
        sockaddr_in address{AF_INET, 0, {htonl(INADDR_LOOPBACK)}, {}};
        socklen_t size = sizeof address;
        bind(_socket, reinterpret_cast<sockaddr*>(&address), size);
        getsockname(_socket, reinterpret_cast<sockaddr*>(&address), &size);
        Url = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port)) + "/";
        listen(_socket, 8);
        _thread = std::thread([this, answer] {
            char request[4096];
            // Serves one client after another until accept fails, which the destructor brings
            // about. MSG_NOSIGNAL matters when a client hangs up early, as after an abort or a
            // passed size limit: without it SIGPIPE would end the whole test program.
            for (int client; (client = accept(_socket, nullptr, nullptr)) >= 0; close(client))
                if (recv(client, request, sizeof request, 0) > 0)
                    send(client, answer.data(), answer.size(), MSG_NOSIGNAL);
        });
    }
    // The order counts: shutdown wakes the thread out of accept, join waits until it is done, and
    // only then is the descriptor closed. Without the shutdown, join would wait forever.
    ~WebServer() {
        shutdown(_socket, SHUT_RDWR);
        _thread.join();
        close(_socket);
    }

    std::string Url;

private:
    // Opened by its initializer, so the constructor's body can already bind it.
    const int _socket = socket(AF_INET, SOCK_STREAM, 0);
    std::thread _thread;
};

class Platform : public EngineTest {
protected:
    // Gives up silently after 5000 turns of at least 1 ms, so five seconds or more. Callers must
    // check afterwards that what they waited for has happened.
    static void StepUntil(const std::function<bool()>& done) {
        for (int i = 0; i < 5000 && !done(); i++) {
            Step(0);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
    }
    // Another program, which has taken the folder when this returns, and ends after that time.
    static pid_t ClaimElsewhere(const Options& options, const std::function<void()>& then,
                                std::chrono::milliseconds time) {
        // The child's byte through this pipe holds the parent back until the folder is taken;
        // otherwise both would race for it.
        int pipeEnds[2];
        EXPECT_EQ(pipe(pipeEnds), 0);
        const pid_t program = fork();
        if (program == 0) {
            // The result travels through the pipe, because a failed expectation in the child would
            // not reach the parent's test.
            const bool claimed = Folders::Claim(options, [] {});
            then();
            const bool told = write(pipeEnds[1], &claimed, 1) == 1;
            std::this_thread::sleep_for(time);
            // Leaves without running the exit handlers and static destructors copied from the
            // parent. The status is 0 if the byte was written, else 1.
            _exit(!told);
        }
        bool claimed = false;
        EXPECT_EQ(read(pipeEnds[0], &claimed, 1), 1);
        EXPECT_TRUE(claimed);
        for (int end : pipeEnds) close(end);
        return program;
    }
};

}  // namespace

// The child calls BeginToLeave after its claim, so the claim here waits for it instead of being
// refused. It calls back to tell of the wait and succeeds once the child ends after 5.5 seconds.
TEST_F(Platform, ASecondStartWaitsForTheGameThatIsStillSaving) {
    const Options options{.data = Folders::Persistent() + "/claimed"};
    // Longer than a game that is played is waited for.
    const pid_t first = ClaimElsewhere(options, Folders::BeginToLeave, std::chrono::milliseconds(5500));
    bool told = false;
    EXPECT_TRUE(Folders::Claim(options, [&] { told = true; }));
    EXPECT_TRUE(told);
    waitpid(first, nullptr, 0);
}

TEST_F(Platform, AnotherPlayerHasAFolderOfHisOwnWhileTheGameIsPlayed) {
    const Options options{.data = Folders::Persistent() + "/claimed"};
    // This child never begins to leave, so a claim on its folder is refused. The minute is only an
    // upper bound, as the child is killed below.
    const pid_t first = ClaimElsewhere(
        options, [] {}, std::chrono::minutes(1));
    EXPECT_FALSE(Folders::Claim(options, [] {}));
    EXPECT_TRUE(Folders::Claim({.data = Folders::OfPlayer(2, options)}, [] {}));
    // SIGKILL leaves the child no chance to clean up, so the last claim shows that a hold ends
    // with its process. waitpid makes sure that the process is gone before that claim.
    kill(first, SIGKILL);
    waitpid(first, nullptr, 0);
    EXPECT_TRUE(Folders::Claim(options, [] {})) << "it is free again";
}

TEST_F(Platform, PreferencesOutliveDamage) {
    std::string file = Folders::Persistent() + "/preferences.json";
    // Each Step writes what was set before it, so "a" has been through two writes when the file is
    // damaged.
    Preferences::SetInt("a", 1);
    Step(0);
    Preferences::SetFloat("b", 0.5f);
    Step(0);
    EXPECT_TRUE(Preferences::Has("a"));
    EXPECT_EQ(Preferences::GetText("a", "text"), "text") << "of another kind";
    std::ofstream(file) << "{\"a\": ";
    Options options;
    options.assets = SOURCE_ASSETS;
    options.data = Folders::Persistent();
    Stop();
    // Written while the engine is stopped, so that the next Start surely meets broken JSON. The
    // value 1 must then come from another copy, and the broken file is kept under a new name.
    std::ofstream(file) << "{\"a\": ";
    Start(options);
    EXPECT_EQ(Preferences::GetInt("a"), 1);
    EXPECT_TRUE(std::filesystem::exists(file + ".damaged1"));
    ExpectErrors(1);
}

TEST_F(Platform, PreferencesThatTheDiskRefusesAreToldOnceAndKept) {
    const std::string file = Folders::Persistent() + "/preferences.json", obstacle = file + ".new";
    // A directory under this name can't be opened as a file for writing, so the save fails in all
    // five frames, yet one error is expected.
    std::filesystem::create_directory(obstacle);
    for (int value = 1; value <= 5; value++) {
        Preferences::SetInt("a", value);
        Step(0);
    }
    ExpectErrors(1);
    // With the obstacle gone, an explicit Save writes 5, the last value set: the failed attempts
    // have not dropped it.
    std::filesystem::remove(obstacle);
    Preferences::Save();
    std::ifstream written(file);
    EXPECT_NE(std::string(std::istreambuf_iterator(written), {}).find("\"a\": 5"), std::string::npos);
}

TEST_F(Platform, SecretsLieApart) {
    Preferences::SetText("PrivateKey", "secret");
    // Comes before the first Step, thus before the value could be written to the plain file.
    Preferences::Protect("PrivateKey");
    Step(0);
    EXPECT_EQ(Preferences::GetText("PrivateKey"), "secret");
    std::ifstream plain(Folders::Persistent() + "/preferences.json");
    std::string text{std::istreambuf_iterator(plain), {}};
    EXPECT_EQ(text.find("secret"), std::string::npos);
    auto rights = std::filesystem::status(Folders::Persistent() + "/credentials.json").permissions();
    // Compares for equality, so a single right for the group or for others fails the test.
    EXPECT_EQ(rights, std::filesystem::perms::owner_read | std::filesystem::perms::owner_write);
}

TEST_F(Platform, WebAnswersComeInALaterFrame) {
    WebServer server("HTTP/1.1 404 Not Found\r\nContent-Length: 5\r\n\r\nhello");
    auto request = WebRequest::Get(server.Url);
    int calls = 0;
    request->completed = [&](const WebResult& result) {
        calls++;
        EXPECT_EQ(result.status, 404);
        EXPECT_EQ(result.Text(), "hello");
        // A 404 is still a complete answer: it sets httpError and keeps the body, while
        // networkError stays false.
        EXPECT_TRUE(result.httpError);
        EXPECT_FALSE(result.networkError);
    };
    request->Send();
    // Holds however fast the server is, because completion waits for a later Step.
    EXPECT_FALSE(request->Done());
    StepUntil([&] { return request->Done(); });
    EXPECT_EQ(calls, 1);
}

TEST_F(Platform, WebFailuresAreTold) {
    WebServer server("HTTP/1.1 200 OK\r\nContent-Length: 5000\r\n\r\n" + std::string(5000, 'x'));
    auto tooLarge = WebRequest::Get(server.Url);
    // The body of 5000 bytes passes this limit. That counts as a network error, and the first 1000
    // bytes are not handed out either.
    tooLarge->sizeLimit = 1000;
    EXPECT_TRUE(tooLarge->SendAndWait().networkError);
    EXPECT_TRUE(tooLarge->Result().body.empty());
    auto missing = WebRequest::Get("file:///no/such/file");
    EXPECT_TRUE(missing->SendAndWait().networkError);
    auto aborted = WebRequest::Get(server.Url);
    // An aborted request still becomes Done, but must not call back.
    aborted->completed = [](const WebResult&) { FAIL(); };
    aborted->Send();
    aborted->Abort();
    StepUntil([&] { return aborted->Done(); });
    EXPECT_TRUE(aborted->Done());
}

TEST_F(Platform, TextsArriveOverTheLocalNetwork) {
    for (const char* group : {"", "239.123.123.222"}) {
        const int port = FreeUdpPort();
        LanBroadcast client(port, group), server(port, group);
        std::string text(600, 'x'), heard;
        client.received.Add([&](const std::string&, const std::string& what) { heard = what; });
        // Asserts, since without both ends the wait below would only run out its time.
        ASSERT_TRUE(client.StartClient());
        ASSERT_TRUE(server.StartServer(text));
        StepUntil([&] { return !heard.empty(); });
        EXPECT_EQ(heard, text) << group;
    }
}

// A home without a router, and the idle bridge of a virtual machine, whose address looks more like a home's.
TEST_F(Platform, TextsGoToEachNetworkOfTheDevice) {
    // Keeps hold of the present network namespace, the way back for the tests that follow on this
    // thread.
    const int usualNetworks = open("/proc/self/ns/net", O_RDONLY | O_CLOEXEC);
    if (unshare(CLONE_NEWNET) != 0) GTEST_SKIP() << "Only an administrator can make up networks";
    const char* const setUp = R"(ip link set lo up && ip link add bridge type veth peer name home &&
        ip addr add 192.168.122.1/24 dev bridge && ip addr add 10.0.0.5/24 dev home &&
        ip link set bridge up && ip link set home up)";
    // The shell inherits the new namespace. Its commands are chained with &&, so 0 means that each
    // of them succeeded.
    const bool isSetUp = system(setUp) == 0;
    for (const char* group : {"", "239.123.123.222"}) {
        // Leaves the loop rather than the test, so that setns below is still reached. The
        // expectations in the loop don't return early for the same reason.
        if (!isSetUp) break;
        LanBroadcast client(LanBroadcast::Port, group), server(LanBroadcast::Port, group);
        std::set<std::string> senders;
        client.received.Add([&](const std::string& from, const std::string&) { senders.insert(from); });
        EXPECT_TRUE(client.StartClient());
        EXPECT_TRUE(server.StartServer("world"));
        StepUntil([&] { return senders.contains("10.0.0.5"); });
        EXPECT_TRUE(senders.contains("10.0.0.5")) << group;
    }
    EXPECT_EQ(setns(usualNetworks, CLONE_NEWNET), 0);
    close(usualNetworks);
    if (!isSetUp) GTEST_SKIP() << "This machine can't make up networks";
}

TEST(LanAddress, IsThatOfTheHomeNetwork) {
    using List = std::vector<std::string>;
    // The second entry wins, so the kind of address decides and not its place in the list.
    EXPECT_EQ(LanBroadcast::HomeAddress(List{"10.0.0.5", "192.168.1.7"}), "192.168.1.7");
    EXPECT_EQ(LanBroadcast::HomeAddress(List{"172.20.1.1", "10.1.2.3"}), "172.20.1.1");
    EXPECT_EQ(LanBroadcast::HomeAddress(List{}), "127.0.0.1");
}
