#include <gmock/gmock.h>

#include <fstream>
#include <random>

#include "engine/core/Scenes.h"
#include "network/PlayerCodes.h"
#include "network/transport/RelayConnection.h"
#include "network/transport/RelayPeer.h"
#include "network/transport/relay/Host.h"
#include "network/transport/relay/TcpLogger.h"
#include "shared/net/TcpConnection.h"
#include "shared/net/TcpServerAsync.h"
#include "support/EngineTest.h"
#include "support/Environment.h"
#include "transport/RelayTester.h"
#include "transport/Samples.h"

using namespace Vantor::Cubora;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::UnorderedElementsAre;

namespace {

constexpr uint8_t RoomNumber = 1;
const Guid SharedWorld(Bytes(16, RoomNumber));

struct Heard {
    int64_t From;
    Bytes Payload;
    bool operator==(const Heard&) const = default;
};

// A player's entity on one of the devices.
struct Avatar : EntityEventListener {
    int Home = -1;  // the device
    std::string Name;
    int Food = -1;

    void Fields(Engine::FieldList& fields) override { fields("home", Home); }
    void Attached() override {
        State().Nickname.OnValueUpdated.Add(this, [this](const std::string& name) { Name = name; });
        State().PlayerData.FoodLevel.OnValueUpdated.Add(this, [this](int32_t food) { Food = food; });
    }
};

REGISTER_COMPONENT(Avatar);

// One of the devices that share a world. Its session does no more than the transport needs.
struct Device {
    Device(int number, std::string id) : Number(number), Id(std::move(id)) {
        Template = Engine::SceneObject::Create("Template")->AddComponent<Avatar>();
        Template->Home = number;
    }
    bool Hosts() const { return Number == 0; }
    int64_t ConnectionId() const {
        int64_t number;
        Helper::CodePlayerId(Id, number);
        return number;
    }

    void Start();
    std::vector<Engine::Ref<Avatar>> Avatars() const {
        auto avatars = Engine::Scenes::FindAll<Avatar>();
        std::erase_if(avatars, [&](const auto& avatar) { return avatar->Home != Number || !avatar->IsAttached(); });
        return avatars;
    }
    std::multiset<std::string> Players() const {
        std::multiset<std::string> ids;
        for (const auto& avatar : Avatars()) ids.insert(avatar->Settings().PlayerId);
        return ids;
    }
    Engine::Ref<Avatar> AvatarOf(const Device& other) const {
        for (const auto& avatar : Avatars())
            if (avatar->Settings().PlayerId == other.Id) return avatar;
        return nullptr;
    }

    const int Number;
    const std::string Id;
    RelayPeer Peer;
    Engine::Ref<Avatar> Template;
    Engine::Ref<Engine::SceneObject> Callbacks;
    std::vector<Heard> Events;
    std::vector<std::string> Notes;
    int64_t Stranger = 0;  // who hasn't shaken hands with it
    int Lines = 0;         // so many times started
    bool IsLost = false;
    int32_t Told = 0;
    std::map<int64_t, std::pair<int32_t, int32_t>> LastHeard;
};

struct Session : GlobalEventListener {
    Device* Home = nullptr;
    void Connected(int64_t connectionId) override {
        EXPECT_EQ(connectionId, Home->ConnectionId());
        const auto own = Home->Peer.Instantiate(Home->Template->GetObject(), {.PlayerId = Home->Id}, {},
                                                Engine::Quat::Identity, Guid::NewGuid(), true);
        own->State().Nickname.SetValue("Player " + std::to_string(Home->Number));
        own->State().PlayerData.FoodLevel.SetValue(Home->Number);
    }
    void ConnectionLost() override { Home->IsLost = true; }
    void PlaceTaken() override { Home->Notes.push_back("replaced"); }
    void PlayerLeft(int64_t id) override { Home->Notes.push_back("left by " + Helper::DecodePlayerId(id)); }
    void HostCame() override { Home->Notes.push_back("host"); }
    void WorldClosed() override { Home->Notes.push_back("closed"); }
    bool IsPlayer(int64_t id) const override { return id != Home->Stranger; }
    const Engine::SceneObject* PlayerTemplate() override { return &Home->Template->GetObject(); }
};

template <class E>
struct Ear : Engine::Component, IRelayMessageListener<E> {
    Device* Home = nullptr;
    void OnEvent(const E& event) override {
        EXPECT_EQ(Home->Peer.ConnectionId(), Home->ConnectionId()) << "it came before the line broke";
        Home->Events.push_back({event.RaisedBy, event.Serialize()});
    }
};

template <class... E>
void ListenToAll(Device& device) {
    const auto listen = [&]<class Kind>(Ear<Kind>*) {
        const auto ear = device.Callbacks->AddComponent<Ear<Kind>>();
        ear->Home = &device;
        device.Peer.RegisterEventListener<Kind>(ear);
    };
    (listen(static_cast<Ear<E>*>(nullptr)), ...);
}

// Again after a loss, too: with new callbacks, and all else as it was.
void Device::Start() {
    if (Callbacks) Engine::Destroy(Callbacks);
    Callbacks = Engine::SceneObject::Create("Callbacks");
    const auto session = Callbacks->AddComponent<Session>();
    session->Home = this;
    Peer.RegisterGlobalEventListener(session);
    ListenToAll<ChatMessageEvent, ChunkDataEvent, DeathEntityEvent, DisposeEntityEvent, GameDataEvent,
                GameSettingsChangeEvent, HandshakeEvent, HitEntityEvent, HitPlayerEvent, MoveCreatureEvent,
                RequestChunkEvent, ResponseChunkEvent, ShootEvent, ShowAdEvent, SpawnEntityEvent, SyncTimeEvent,
                UpdatePositionEvent, UpdateTileEntityEvent, WorldChangeEvent, RequestTileEvent, ResponseTileEvent>(
        *this);
    IsLost = false;
    ++Lines;
    Hosts() ? Peer.StartServer(Id, SharedWorld, false) : Peer.StartClient(Id, SharedWorld, false);
}

struct Peers : EngineTest {
    Peers() {
        EXPECT_TRUE(Relay.Start("127.0.0.1", 0));
        for (const char* id : {"hostab", "annabc", "bobabc", "cidabc"}) {
            Devices.push_back(std::make_unique<Device>(static_cast<int>(Devices.size()), id));
            Devices.back()->Peer.SetLocalHost("127.0.0.1", Relay.Port());
        }
    }
    ~Peers() override { Devices.clear(); }

    // Frames until it is so; the bound only ends a run that would hang.
    static bool Until(const std::function<bool()>& condition) {
        for (int i = 0; i < 30'000; ++i) {
            if (condition()) return true;
            Engine::Step(0.02f);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return false;
    }
    bool EverybodySeesAll() const {
        return std::ranges::all_of(Devices, [&](const auto& device) {
            const auto players = device->Players();
            return players.size() == Devices.size() &&
                   std::set(players.begin(), players.end()).size() == Devices.size();
        });
    }
    void StartAll() {
        for (const auto& device : Devices) device->Start();
        ASSERT_TRUE(Until([&] { return EverybodySeesAll(); }));
    }

    Relay::Host Relay{std::make_shared<Relay::TcpLogger>()};
    std::vector<std::unique_ptr<Device>> Devices;
};

// What only the host of a world tells.
const std::set<int64_t> FromHostOnly = {2, 3, 4, 5, 6, 10, 12, 14, 16, 17};
// What a host takes also from who hasn't shaken hands.
const std::set<int64_t> FromAnybody = {7, 11, 19};
// What changes the world: guests take it from each other only where the host hears it, too.
const std::set<int64_t> OnlyWithHost = {15, 18, 19};

struct Way {
    GlobalTargets Targets;
    int Receiver;  // a device, or -1
    std::function<bool(int from, int to)> Reaches;
};
const std::vector<Way> Ways = {
    {GlobalTargets::Everyone, -1, [](int, int) { return true; }},
    {GlobalTargets::OnlyServer, -1, [](int, int to) { return to == 0; }},
    {GlobalTargets::AllClients, -1, [](int, int to) { return to != 0; }},
    {GlobalTargets::Others, -1, [](int from, int to) { return from != to; }},
    {GlobalTargets::Everyone, 2, [](int, int to) { return to == 2; }},
};

}  // namespace

TEST_F(Peers, ExchangeEveryEventInOrder) {
    StartAll();
    Devices[0]->Stranger = Devices[3]->ConnectionId();
    std::vector<std::map<int64_t, std::vector<Bytes>>> expected(Devices.size());
    for (const EventSample& sample : EventSamples()) {
        for (const Way& way : Ways) {
            for (const auto& from : Devices) {
                sample.Event->Targets = way.Targets;
                sample.Event->Receiver =
                    way.Receiver < 0 ? 0 : Devices[static_cast<size_t>(way.Receiver)]->ConnectionId();
                from->Peer.Send(*sample.Event);
                if (!from->Hosts() && FromHostOnly.contains(sample.Event->EventTypeId)) continue;
                const bool isHidden =
                    !from->Hosts() && !way.Reaches(from->Number, 0) && OnlyWithHost.contains(sample.Event->EventTypeId);
                for (size_t to = 0; to < Devices.size(); ++to) {
                    const bool isHeard = from->ConnectionId() != Devices[to]->Stranger ||
                                         FromAnybody.contains(sample.Event->EventTypeId);
                    if (way.Reaches(from->Number, static_cast<int>(to)) && !isHidden && isHeard)
                        expected[to][from->ConnectionId()].push_back(sample.Payload);
                }
            }
        }
    }
    const auto heard = [&](size_t device) {
        std::map<int64_t, std::vector<Bytes>> events;
        for (const Heard& each : Devices[device]->Events) events[each.From].push_back(each.Payload);
        return events;
    };
    for (size_t i = 0; i < Devices.size(); ++i) EXPECT_TRUE(Until([&] { return heard(i) == expected[i]; })) << i;
}

TEST_F(Peers, RunTheRelayOfTheirOwnWorld) {
    const int32_t port = Relay.Port();
    RelayPeer &ours = Devices[0]->Peer, &another = Devices[1]->Peer;
    EXPECT_FALSE(ours.RestartLocalServer()) << "the port is taken";
    Relay.Stop();
    ours.SetLocalHost("240.0.0.1", port);  // it has visited a friend
    EXPECT_TRUE(ours.RestartLocalServer());
    StartAll();
    EXPECT_TRUE(ours.RestartLocalServer());
    Engine::Step(0.1f);
    EXPECT_TRUE(another.IsConnected()) << "one that runs goes on";
    ours.StopLocalServer();
    EXPECT_TRUE(Until([&] { return Devices[0]->IsLost && Devices[1]->IsLost && Devices[1]->Players().empty(); }));
    EXPECT_TRUE(Relay.Start("", port));
}

TEST_F(Peers, SeeEachOther) {
    Devices.back()->Start();  // waits for the host
    for (int i = 0; i < 3; ++i) Devices[static_cast<size_t>(i)]->Start();
    ASSERT_TRUE(Until([&] { return EverybodySeesAll(); }));
    for (const auto& device : Devices) {
        for (const auto& other : Devices) {
            const auto avatar = device->AvatarOf(*other);
            EXPECT_EQ(avatar->IsOwner(), device == other);
            EXPECT_EQ(avatar->Settings().IsWorldOwner, other->Hosts() && device != other);
            // Also what was set before anybody listened, and what is as in the beginning.
            if (device == other) continue;
            EXPECT_EQ(avatar->Name, "Player " + std::to_string(other->Number));
            EXPECT_EQ(avatar->Food, other->Number);
        }
    }
    Devices[1]->AvatarOf(*Devices[1])->State().PlayerData.FoodLevel.SetValue(17);
    for (int i : {0, 2, 3})
        EXPECT_TRUE(Until([&] { return Devices[static_cast<size_t>(i)]->AvatarOf(*Devices[1])->Food == 17; }));

    Devices[1]->Peer.Shutdown();
    EXPECT_TRUE(Until([&] { return Devices[0]->Players().size() == 3 && Devices[1]->Players().empty(); }));
    EXPECT_FALSE(Devices[1]->IsLost);
}

namespace {

// From somebody who speaks for himself.
void Tell(RelayTester& from, Peer2PeerMessageKind kind, const Bytes& payload) {
    Peer2PeerMessage message;
    message.UserId = from.Id;
    message.Peer2PeerMessageType = static_cast<uint8_t>(kind);
    message.RawMessage = payload;
    from.Send(message);
}

Bytes Joined(Bytes first, const Bytes& second) {
    first.insert(first.end(), second.begin(), second.end());
    return first;
}

}  // namespace

TEST_F(Peers, BelieveNobodyWhoSpeaksForOthers) {
    Devices[0]->Start();
    Devices[1]->Start();
    ASSERT_TRUE(Until([&] { return Devices[0]->Players().size() == 2 && Devices[1]->Players().size() == 2; }));
    RelayTester liar(Relay.Port(), 77, RelayTester::Role::Guest, RoomNumber);
    liar.SayHello();

    // As if he were the host.
    const Bytes id = Guid::NewGuid().ToByteArray();
    const PlayerInitialSetting settings{.PlayerId = "hostab", .PlayerName = "Liar", .IsWorldOwner = true};
    Tell(liar, Peer2PeerMessageKind::Settings, Joined(id, settings.Serialize()));
    Tell(liar, Peer2PeerMessageKind::Event, SyncTimeEvent().Serialize());
    // For the host's player, and for the one of this device.
    const auto avatars = Devices[1]->Avatars();
    for (const auto& avatar : avatars)
        Tell(liar, Peer2PeerMessageKind::State, Joined(avatar->NetworkId().ToByteArray(), FilledPlayerStateBytes()));
    // What nobody understands costs nothing but itself.
    for (const Bytes& nonsense : {Bytes(), Bytes(7), Bytes(8), FromHex("00x7 16"), FromHex("00x7 05 00 00 00 01 09"),
                                  FromHex("00x7 13 7F FF FF FF")})
        Tell(liar, Peer2PeerMessageKind::Event, nonsense);
    Tell(liar, Peer2PeerMessageKind::State, Bytes(3));
    Tell(liar, Peer2PeerMessageKind::State, Joined(id, FilledPlayerStateBytes()));
    Tell(liar, Peer2PeerMessageKind::Event, HandshakeEvent().Serialize());

    for (const auto& device : {Devices[0].get(), Devices[1].get()}) {
        EXPECT_TRUE(Until([&] { return device->Players().size() == 3 && !device->Events.empty(); }));
        EXPECT_THAT(device->Events, ElementsAre(Heard{77, HandshakeEvent().Serialize()}));
        for (const auto& avatar : device->Avatars()) {
            EXPECT_EQ(avatar->Settings().IsWorldOwner, avatar->Settings().PlayerId == "hostab" && device->Number == 1);
            EXPECT_EQ(avatar->Name == "Ann", avatar->Settings().PlayerName == "Liar");
        }
        EXPECT_TRUE(device->Players().contains(Helper::DecodePlayerId(77)));
    }
}

namespace {

// Between a device and the relay, so that it can be cut.
class Cable {
public:
    explicit Cable(int32_t relayPort) {
        _server.OnConnect.Add([this, relayPort](const std::shared_ptr<ITcpSessionAsync>& near) {
            const auto far =
                std::make_shared<TcpConnection>(Socket::Connect("127.0.0.1", relayPort, [] { return true; }));
            near->OnReceive.Add([far, isSilent = _isSilent](const Bytes& bytes) {
                if (!*isSilent) far->Send(bytes);
            });
            far->Receive(
                4096, "",
                [near, isSilent = _isSilent](std::span<const uint8_t> bytes) {
                    if (!*isSilent) near->Send(bytes);
                },
                [near](const std::exception&) { near->Close(); });
            near->StartListening();
            std::lock_guard lock(_lock);
            _ends.push_back({near, far});
        });
        _server.RegisterLogger(std::make_shared<Relay::TcpLogger>());
        _server.StartListening();
    }
    ~Cable() { Cut(true); }

    int32_t Port() const { return _server.Port(); }

    // It stands, but nothing comes through.
    void Hush() { *_isSilent = true; }
    // The relay may learn of it later.
    void Cut(bool atBothEnds) {
        std::lock_guard lock(_lock);
        for (const auto& [near, far] : _ends) {
            near->Close();
            if (atBothEnds) far->Close();
        }
        if (atBothEnds) _ends.clear();
    }

private:
    struct Ends {
        std::shared_ptr<ITcpSessionAsync> Near;
        std::shared_ptr<TcpConnection> Far;
    };
    const std::shared_ptr<std::atomic<bool>> _isSilent = std::make_shared<std::atomic<bool>>(false);
    std::mutex _lock;
    std::vector<Ends> _ends;
    TcpServerAsync _server{"localhost", 0};
};

}  // namespace

TEST_F(Peers, NoticeWhatBecomesOfTheOthers) {
    RelayTester host(Relay.Port(), 77, RelayTester::Role::Host, RoomNumber);
    host.SayHello();
    Device &guest = *Devices[1], &other = *Devices[2];
    guest.Peer.SetNetworkSettings({.SilenceTimeout = 0.4f});
    guest.Start();
    other.Start();
    ASSERT_TRUE(Until([&] { return guest.Players().size() == 2; }));
    EXPECT_EQ(guest.Peer.HostId(), 77);
    std::this_thread::sleep_for(std::chrono::milliseconds(600));
    Engine::Step(0.1f);
    EXPECT_FALSE(guest.IsLost) << "who wasn't heard yet isn't silent";
    Tell(host, Peer2PeerMessageKind::State, Joined(Guid::NewGuid().ToByteArray(), Bytes(29)));
    EXPECT_TRUE(Until([&] { return guest.IsLost; }));
    guest.Start();
    EXPECT_TRUE(Until([&] { return guest.Players().size() == 2; }));

    RelayTester impostor(Relay.Port(), other.ConnectionId(), RelayTester::Role::Guest, RoomNumber);
    impostor.SayHello();
    EXPECT_TRUE(Until([&] { return other.IsLost; }));
    EXPECT_EQ(other.Notes.back(), "replaced");
    Tell(impostor, Peer2PeerMessageKind::WorldClosed, {});
    Tell(host, Peer2PeerMessageKind::WorldClosed, {});
    host.Leave();
    EXPECT_TRUE(Until([&] { return guest.Notes.size() == 4; }));
    EXPECT_THAT(guest.Notes, ElementsAre("host", "host", "closed", "left by " + Helper::DecodePlayerId(77)));
}

TEST_F(Peers, TakeNobodyForAHostWhoIsAway) {
    Device &host = *Devices[0], &guest = *Devices[1];
    host.Start();
    Devices[2]->Start();  // keeps the room
    ASSERT_TRUE(Until([&] { return Devices[2]->Players().size() == 2; }));
    host.Peer.Shutdown();
    ASSERT_TRUE(Until([&] { return Devices[2]->Players().size() == 1; }));
    guest.Start();
    ASSERT_TRUE(Until([&] { return guest.Peer.ConnectionId() != 0; }));
    RelayTester nobody(Relay.Port(), 0, RelayTester::Role::Host, RoomNumber);
    nobody.SayHello();
    Tell(nobody, Peer2PeerMessageKind::Event, SyncTimeEvent().Serialize());
    Tell(nobody, Peer2PeerMessageKind::Event, HandshakeEvent().Serialize());
    EXPECT_TRUE(Until([&] { return !guest.Events.empty(); }));
    EXPECT_THAT(guest.Events, ElementsAre(Heard{0, HandshakeEvent().Serialize()}));
    host.Start();
    EXPECT_TRUE(Until([&] { return guest.Notes == std::vector<std::string>{"host"}; }));
    EXPECT_EQ(guest.Peer.HostId(), host.ConnectionId());
}

// Not even what he says himself comes back to him.
TEST_F(Peers, AHostWhoHearsNothingComesAnew) {
    Cable cable(Relay.Port());
    Device &host = *Devices[0], &guest = *Devices[1];
    host.Peer.SetLocalHost("127.0.0.1", cable.Port());
    host.Peer.SetNetworkSettings({.SilenceTimeout = 0.4f});
    host.Start();
    guest.Start();
    ASSERT_TRUE(Until([&] { return guest.Players().size() == 2; }));
    for (int i = 0; i < 1000; ++i) {
        Engine::Step(0.02f);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    EXPECT_FALSE(host.IsLost);
    cable.Hush();
    ASSERT_TRUE(Until([&] { return host.IsLost; }));
    host.Peer.SetLocalHost("127.0.0.1", Relay.Port());
    host.Start();
    EXPECT_TRUE(Until([&] { return guest.Players().size() == 2 && guest.Notes.size() == 2; }));
    EXPECT_THAT(guest.Notes, ElementsAre("host", "host"));
}

namespace {

int SendingThreads() {
    int count = 0;
    for (const auto& thread : std::filesystem::directory_iterator("/proc/self/task")) {
        std::ifstream file(thread.path() / "comm");
        std::string name;
        count += std::getline(file, name) && name == "PusherLoop";
    }
    return count;
}

}  // namespace

// Each device numbers what it tells, by its line and within it. Nobody hears an older event after a newer one, and a
// device itself hears nothing of an earlier line.
TEST_F(Peers, ComeBackAfterEveryCut) {
    constexpr int Cuts = 200;
    std::vector<std::unique_ptr<Cable>> cables;
    for (const auto& device : Devices) {
        cables.push_back(std::make_unique<Cable>(Relay.Port()));
        device->Peer.SetLocalHost("127.0.0.1", cables.back()->Port());
    }
    StartAll();

    std::minstd_rand random(static_cast<uint32_t>(FromEnvironment("LUCK", 1)));
    const auto pass = [&] {
        for (const auto& device : Devices) {
            if (device->IsLost && random() % 4 == 0) device->Start();
            RequestChunkEvent event = RequestChunkEvent::Create(GlobalTargets::Everyone);
            event.X = device->Lines;
            event.Z = ++device->Told;
            device->Peer.Send(event);
        }
        std::vector<size_t> heardBefore;
        for (const auto& device : Devices) heardBefore.push_back(device->Events.size());
        Engine::Step(0.02f);
        std::this_thread::sleep_for(std::chrono::milliseconds(random() % 10));
        for (const auto& device : Devices) {
            const auto players = device->Players();
            EXPECT_EQ(std::set(players.begin(), players.end()).size(), players.size()) << "somebody is there twice";
            for (size_t i = heardBefore[static_cast<size_t>(device->Number)]; i < device->Events.size(); ++i) {
                const Heard& heard = device->Events[i];
                ByteReader reader(heard.Payload, 8);
                const std::pair now{reader.Int32(), reader.Int32()};
                EXPECT_LT(std::exchange(device->LastHeard[heard.From], now), now);
                EXPECT_TRUE(heard.From != device->ConnectionId() || now.first == device->Lines);
            }
        }
    };
    for (int cuts = 0; cuts < Cuts && !HasFailure();) {
        const size_t which = random() % Devices.size();
        if (Devices[which]->Peer.IsConnected()) {
            cables[which]->Cut(random() % 2 == 0);
            ++cuts;
        }
        for (auto passes = random() % 8; passes > 0; --passes) pass();
    }
    ASSERT_TRUE(Until([&] {
        pass();
        return EverybodySeesAll();
    }));
    EXPECT_TRUE(Until([] { return SendingThreads() == 4; }));
    for (const auto& device : Devices) EXPECT_GT(device->Lines, Cuts / 8);

    // The host owns its room again.
    for (const auto& device : Devices) device->Events.clear();
    Devices[1]->Peer.Send(HandshakeEvent::Create(GlobalTargets::OnlyServer));
    Devices[0]->Peer.Send(SyncTimeEvent::Create(GlobalTargets::AllClients));
    const auto heard = [&](size_t device, int64_t kind) {
        return std::ranges::any_of(Devices[device]->Events, [&](const Heard& each) { return each.Payload[7] == kind; });
    };
    EXPECT_TRUE(Until([&] { return heard(0, 7) && heard(1, 16) && heard(2, 16) && heard(3, 16); }));
    EXPECT_FALSE(heard(0, 16) || heard(2, 7));
}
