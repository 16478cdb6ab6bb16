// Several games on this computer, each a program of its own. Guests are this program again, told by VISIT what to do.
#include <fcntl.h>
#include <linux/tcp.h>
#include <malloc.h>
#include <netinet/in.h>
#include <poll.h>
#include <signal.h>
#include <sys/prctl.h>
#include <sys/socket.h>
#include <sys/wait.h>

#include <sstream>

#include "VillageSession.h"
#include "network/p2p/OpenWorlds.h"
#include "network/p2p/Peer2PeerManager.h"
#include "network/p2p/lan/LanWorldsController.h"
#include "network/transport/RelayNetwork.h"
#include "shared/net/TcpServerAsync.h"
#include "support/FreeUdpPort.h"
#include "support/Steps.h"

namespace Vantor::Cubora {
namespace {

constexpr int Line = 100;  // the descriptor that leads a guest to his host
// The order matters: the value travels to the guest as a number, and it also picks his side and
// his name in PlayWithThree.
enum Way { Stands, Strolls, Runs };

// What a guest is told. It goes through the environment as six numbers, so a new field must be
// written in the constructor of Program and read in OwnOrders at the same position.
struct Orders {
    Way How = Stands;
    int Relay = 0, Announcements = 0;
    Vector3i Village;
};
// Goes from guest to host as raw bytes. Both run the same executable and so agree on the layout,
// but the fields must stay plain numbers, without pointers.
struct Figures {
    double Joining = 0;                 // seconds from the choice of the world until the key has moved the player
    double Frame = 0, In = 0, Out = 0;  // milliseconds at the 99th percentile; bytes a second
    double Arriving = 0;                // bytes in, until all land around his place was there
};

// Port 0 lets the system choose. The probe is gone on return, which frees the port for the host to
// take.
int FreeTcpPort() {
    TcpServerAsync probe("localhost", 0);
    probe.StartListening();
    return probe.Port();
}

// A guest's process together with the host's end of the line to it. On that line the guest sends a
// bool when he has arrived, the host answers with one byte, and the guest ends with his Figures.
class Program {
public:
    Program(const std::string& benchmark, const Orders& orders) {
        std::ostringstream text;
        text << orders.How << ' ' << orders.Relay << ' ' << orders.Announcements << ' ' << orders.Village.x << ' '
             << orders.Village.y << ' ' << orders.Village.z;
        // The slash at the end makes the filter match a whole argument: the library adds
        // "/iterations:1" to the name, so "FourPlayersApart/0/" can't match the run with 2000.
        std::string settings = "VISIT=" + text.str(), filter = "--benchmark_filter=^" + benchmark + "/";
        // VISIT comes first, ahead of what is inherited. The pointers lead into the strings above,
        // which live until the program is replaced. All this is made before the fork, since a
        // child of a program with several threads should do little more than plain system calls.
        std::vector<char*> environment{settings.data()};
        for (char** inherited = environ; *inherited; inherited++) environment.push_back(*inherited);
        environment.push_back(nullptr);
        char* arguments[] = {filter.data(), filter.data(), nullptr};
        int ends[2];
        // Both ends close when another program takes over, so a later guest doesn't inherit the
        // lines of earlier ones. The copy made by dup2 lacks that flag and stays open for the
        // guest.
        if (socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0, ends) != 0) throw std::runtime_error("No socket pair");
        _process = fork();
        if (_process == 0) {
            // Kills the guest if the host dies first. The setting outlasts execve.
            prctl(PR_SET_PDEATHSIG, SIGKILL);
            dup2(ends[1], Line);
            // Keeps the guest's own benchmark report out of the host's output.
            dup2(open("/dev/null", O_WRONLY), STDOUT_FILENO);
            execve("/proc/self/exe", arguments, environment.data());
            // Reached only if execve fails. The line then closes, and Hear throws in the host.
            _exit(EXIT_FAILURE);
        }
        // Without this the host would hold the guest's end open himself, and a read would wait
        // forever after the guest had died.
        close(ends[1]);
        _line = ends[0];
    }
    ~Program() {
        // Closing comes before waiting: a guest who still waits for the go sees the line end and
        // can run to his own end.
        close(_line);
        waitpid(_process, nullptr, 0);
    }
    void Go() const { (void)!write(_line, "g", 1); }
    bool HasNews() const { return Program::HasNews(_line); }
    template <class T>
    T Hear() const {
        // Blocks until news comes. T must be the type that the guest sends at this point, as
        // nothing on the line tells the types apart.
        T news{};
        if (read(_line, &news, sizeof news) != sizeof news) throw std::runtime_error("A game has gone");
        return news;
    }
    static bool HasNews(int line) {
        pollfd news{line, POLLIN, 0};
        // Returns at once. A closed line counts as news too, and the read that follows then finds
        // it out.
        return poll(&news, 1, 0) > 0;
    }

private:
    int _process = 0, _line = 0;
};

std::optional<Orders> OwnOrders() {
    const char* text = std::getenv("VISIT");
    // VISIT is what tells a guest from the host, who has no orders.
    if (!text) return std::nullopt;
    Orders orders;
    int how = 0;
    std::istringstream(text) >> how >> orders.Relay >> orders.Announcements >> orders.Village.x >> orders.Village.y >>
        orders.Village.z;
    orders.How = Way(how);
    return orders;
}

class FriendSession : public VillageSession {
public:
    static Peer2PeerManager& Session() { return *Locator().Network()->Peer2PeerManager(); }
    // Host and guests must call this with the same numbers, before the world is opened or entered.
    static void UsePorts(const Orders& orders) {
        RelayPeer::LocalPort = orders.Relay;
        LanWorldsController::MulticastWorldPort = orders.Announcements;
        RelayNetwork::SetLocalHost("127.0.0.1");
    }
    // A fixed id that both sides know, so it needs no place in the orders.
    static const Guid& Room() {
        static const Guid room("5f0d6c1a-6a3e-4b53-9b0e-3f4f7a1c2d90");
        return room;
    }
    static void Open() {
        Locator().GameData()->Peer2PeerId = Room().ToString();
        if (!Session().StartServer(false)) throw std::logic_error("The port is taken");
        // The guests can't be started before the relay has given the host a connection.
        RunUntil([] { return RelayNetwork::ConnectionId() != 0; });
    }
    static Vector3i Here() { return Player().CurrentPosWorld(); }
    using VillageSession::World;
    static int Players() { return Locator().Network()->PlayerManager()->Count(); }

    // --- A guest
    Figures Visit(const Orders& orders) {
        UsePorts(orders);
        // The clock starts before Enter, so the time to join covers the connection, the loading
        // and the first step.
        const double chosen = Engine::Clock::Stopwatch();
        OpenWorlds::Enter({.WorldId = Room().ToString(), .Host = "127.0.0.1"});
        AwaitWalking();
        const double joining = Engine::Clock::Stopwatch() - chosen;
        GoTo(orders.Village);
        // The counts begin with the sockets, so this is the whole traffic of joining and of the
        // land on the way.
        const double arriving = Traffic().first;
        Say(true);
        while (!Program::HasNews(Line)) Stroll(1);
        char go;
        (void)!read(Line, &go, 1);
        // Figures are taken from the host's go onward, when the other guests are there as well.
        const double start = Engine::Clock::Stopwatch();
        const auto [inBefore, outBefore] = Traffic();
        FrameLog frames;
        if (orders.How == Strolls) {
            frames = Stroll(Seconds);
        } else {
            // 450 frames at 30 a second. One who stands just lets them pass; one who runs is moved
            // before each.
            for (int frame = 0; float(frame) * FrameTime < Seconds; frame++) {
                if (orders.How == Runs) Run();
                frames.Add(Frame());
            }
        }
        const auto [inAfter, outAfter] = Traffic();
        const double seconds = Engine::Clock::Stopwatch() - start;
        // In the order of the fields of Figures. The traffic is divided by the real time that
        // passed, not by the nominal 15 seconds.
        return {joining, frames.Milliseconds(99), (inAfter - inBefore) / seconds, (outAfter - outBefore) / seconds,
                arriving};
    }
    template <class T>
    static void Say(const T& news) {
        (void)!write(Line, &news, sizeof news);
    }
    static constexpr int Seconds = 15;

private:
    static void Run() {
        constexpr float Speed = 5.6f;
        // 5.6 blocks a second are about 0.19 a frame, or 84 in the 15 seconds. Where the land
        // hasn't come yet, he keeps his height.
        Engine::Vector3 place = Player().TrPosition() + Engine::Vector3::Forward * (Speed * FrameTime);
        const Vector3i cell = RoundToV3i(place);
        if (const Chunk* chunk = World().GetChunk(cell))
            place.y = float(chunk->GetHeight(cell.x & 15, cell.z & 15) + 1);
        Place(place, 0);
        // Restored in each frame, so that harm on the way doesn't end the run.
        Player().PlayerStats()->SetHealth(20);
    }
    // Of all this program's lines.
    static std::pair<double, double> Traffic() {
        std::pair<double, double> bytes;
        // Asks every descriptor from 3 to 255. What isn't a TCP socket fails and is passed over,
        // and so is the line to the host. Bytes out count when the other side has acknowledged
        // them.
        for (int socket = 3; socket < 256; socket++) {
            tcp_info info{};
            socklen_t size = sizeof info;
            if (getsockopt(socket, IPPROTO_TCP, TCP_INFO, &info, &size) != 0) continue;
            bytes.first += double(info.tcpi_bytes_received);
            bytes.second += double(info.tcpi_bytes_acked);
        }
        return bytes;
    }
};

// What a host meets, first alone, then while his guests arrive, then with all of them around. The figures without a
// name are his.
void PlayWithThree(benchmark::State& state, const std::string& name, bool byAVillage, int blocksApart) {
    // A guest runs this same benchmark by his filter and turns off here; the rest is for the host.
    if (const auto orders = OwnOrders()) {
        FriendSession session;
        FriendSession::Say(session.Visit(*orders));
        return;
    }
    FriendSession session;
    session.AddWorld(LandWithAVillage);
    session.EnterFirstWorld();
    if (byAVillage)
        session.GoToAVillage();
    else
        session.GoTo(FriendSession::Here());
    Orders orders{.Relay = FreeTcpPort(), .Announcements = FreeUdpPort(), .Village = session.Village()};
    FriendSession::UsePorts(orders);
    FriendSession::Open();
    // The world is open by now but nobody has come, so the later difference is due to the guests
    // and not to the server.
    const FrameLog alone = session.Stroll(FriendSession::Seconds);
    state.counters["ms 99th percentile alone"] = alone.Milliseconds(99);
    state.counters["MB alone"] = FriendSession::ResidentMegabytes();

    std::vector<std::unique_ptr<Program>> guests;
    for (const Way how : {Stands, Strolls, Runs}) {
        orders.How = how;
        // The host and his guests stand on the corners of a square. With 2000 blocks the sides are
        // 2000 and the diagonals about 2828, so no two are nearer; with 0 they share one place.
        const Vector2i side = std::array{Vector2i(1, 0), Vector2i(0, 1), Vector2i(1, 1)}[size_t(how)];
        orders.Village = session.Village() + Vector3i(side.x, 0, side.z) * blocksApart;
        guests.push_back(std::make_unique<Program>(name, orders));
    }
    // The host plays on in pieces of a second while the guests load side by side. The worst piece
    // counts, since a mean would hide a short stall.
    double arriving = 0;
    for (const auto& guest : guests) {
        while (!guest->HasNews()) arriving = std::max(arriving, session.Stroll(1).Milliseconds(99));
        guest->Hear<bool>();
    }
    state.counters["players"] = FriendSession::Players();
    // The go is given when the last guest has arrived, so that all measure at about the same time
    // as the host.
    for (const auto& guest : guests) guest->Go();
    const FrameLog frames = session.Stroll(FriendSession::Seconds);
    frames.Report(state);
    session.ReportScene(state);
    state.counters["MB"] = FriendSession::ResidentMegabytes();
    // Hands free heap memory back to the system. The gap between the two figures is what the
    // allocator had kept.
    malloc_trim(0);
    state.counters["MB trimmed"] = FriendSession::ResidentMegabytes();
    state.counters["columns"] = FriendSession::World().GetAllChunksCount();
    state.counters["ms 99th percentile of the worst second of an arrival"] = arriving;
    // Three guests share the difference: medians of 5 and 8 ms would give 1 ms each.
    state.counters["ms that each guest costs"] = (frames.Median() - alone.Median()) / double(guests.size());
    const char* names[] = {"stands", "strolls", "runs"};
    for (size_t i = 0; i < guests.size(); i++) {
        while (!guests[i]->HasNews()) session.Stroll(1);
        // The second message of each guest. The host keeps playing until it comes, as the guest's
        // last frames still need him.
        const auto figures = guests[i]->Hear<Figures>();
        const std::string who = std::string("guest who ") + names[i];
        state.counters[who + ", s from the choice to walking"] = figures.Joining;
        state.counters[who + ", ms 99th percentile"] = figures.Frame;
        state.counters[who + ", bytes/s in"] = figures.In;
        state.counters[who + ", bytes/s out"] = figures.Out;
        state.counters[who + ", bytes in until he was there"] = figures.Arriving;
    }
}

// The host has the figures of the benchmark's own program. What a guest costs him is the difference of the medians.
void FourPlayersByAVillage(benchmark::State& state) {
    // The name must be the one the library gives this run, with its argument, or the guests'
    // filter would find nothing. That is why Arg(0) is there, though its value isn't used.
    for (auto _ : state) PlayWithThree(state, "FourPlayersByAVillage/0", true, 0);
}
BENCHMARK(FourPlayersByAVillage)->Arg(0)->Iterations(1)->Unit(benchmark::kSecond);

// The same in the open, together and with so many blocks between any two: the host plays the land around each.
void FourPlayersApart(benchmark::State& state) {
    const int blocks = int(state.range(0));
    for (auto _ : state) PlayWithThree(state, "FourPlayersApart/" + std::to_string(blocks), false, blocks);
}
BENCHMARK(FourPlayersApart)->Arg(0)->Arg(2000)->Iterations(1)->Unit(benchmark::kSecond);

}  // namespace
}  // namespace Vantor::Cubora
