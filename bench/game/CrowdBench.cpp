#include <optional>

#include "DrawnSession.h"
#include "common/Utils.h"
#include "entities/ai/SpawnManagerBase.h"
#include "entities/views/EntityGo.h"
#include "network/PlayerCodes.h"
#include "network/minigames/Spectator.h"
#include "network/webapi/records/SettingsRecords.h"
#include "player/avatar/PlayerMob.h"
#include "support/StandInApi.h"
#include "support/StandInGameServer.h"
#include "ui/LoadingScreenPanel.h"
#include "ui/UIManager.h"

namespace Vantor::Cubora {
namespace {

// A player in egg wars on ordinary land, with the others in armour close before him. The server has its turn between
// the frames, and costs them nothing.
class CrowdSession : public DrawnSession {
public:
    explicit CrowdSession(int others) : DrawnSession(UsualRenderDistance), _others(others) {
        Close();
        // The base has already started the program once by now. It is closed first, so that the
        // second start finds the API in place and learns from it the port of the server.
        _api.emplace();
        _api->Answer("GET", "/MultiplayerSettings/GetHost",
                     MultiplayerHostViewModel{"127.0.0.1", _server.Port(), MultiplayerType::EggWars});
        // The player takes a place in the room as well: 16 others need 17.
        _server.Rules.RoomSize = uint8_t(others + 1);
        StartAgain();
        Locator().GameSettings()->SetRenderDistance(UsualRenderDistance);
        Processor.SetMainThreadTasksTimeBudget(UsualBudget);
        EnterGame();
        // The others come after the player, because the room is looked up by his id. The round
        // starts when they are in.
        for (int i = 0; i < others; i++) Join(i);
        Room().Start();
        // These 150 frames are left out of the log, so that arrivals and the start of the round
        // don't count.
        for (int i = 0; i < SecondsToMeet * FramesPerSecond; i++) NextFrame();
    }

    FrameLog Watch(int seconds) {
        FrameLog log;
        for (int i = 0; i < seconds * FramesPerSecond; i++) log.Add(NextFrame());
        Picture("Crowd");
        return log;
    }
    static int Seen() {
        int count = 0;
        // The cast yields null for other kinds of entities, which ends the condition before their
        // view is asked for.
        for (Entity* entity : Locator().SpawnManager()->Entities())
            count += dynamic_cast<Spectator*>(entity) && entity->IsVisible() && entity->View()->IsVisible();
        return count;
    }

private:
    static constexpr int UsualRenderDistance = 17, UsualBudget = 15, FramesPerSecond = 30, SecondsToMeet = 5;
    static constexpr int64_t Land = 2, FirstId = 1000;

    // Finds the room through the player's own id, so it can be used once the server has let him in
    // and not before.
    GameRoom& Room() {
        int64_t me = 0;
        Helper::CodePlayerId(Player().PlayerId(), me);
        return *_server.RoomOf(me);
    }

    // The land is that of an ordinary world, which the game then finds on the disk.
    void EnterGame() {
        const int id = CreateWorld(Land, GameType::Survival);
        EnterWorld();
        Until([] { return MissingChunks() == 0 && World().IsWorldBuilded(); });
        LeaveWorld();
        // The world is opened again by its id, and its data is turned into that of a multiplayer
        // game before LoadGame reads on from there. The two teams start 40 blocks apart.
        OpenWorld(id);
        WorldData& world = Locator().GameData()->WorldData;
        const Vector3i start = world.WorldSpawnPosition;
        world.MultiplayerType = MultiplayerType::EggWars;
        world.SharedInfo.UniqeId = "7";
        world.TeamSpawnPoints = {{Team::Team_1, start}, {Team::Team_2, start + Vector3i(0, 0, 40)}};
        Locator().LoadGame();
        const auto isReady = [] {
            return Locator().GameInjected() && World().IsWorldBuilded() &&
                   !UIManager::Instance().LoadingScreenPanel().IsOpen();
        };
        // Waits by NextFrame, since the server gets its turn there and couldn't answer the game
        // otherwise. 3000 frames are 100 seconds at the usual pace; after that the session gives
        // up.
        for (int i = 0; i < 3000 && !isReady(); i++) NextFrame();
        if (!isReady()) throw std::logic_error("The server doesn't let the player in");
    }

    void Join(int index) {
        HelloMessage hello;
        hello.UserId = FirstId + index;
        hello.WorldId = Room().WorldId;
        hello.NickName = "Player " + std::to_string(index);
        hello.Gender = uint8_t(index % 2);
        hello.MultiplayerType = MultiplayerType::EggWars;
        // There is no connection behind these players, so what the room sends them is dropped.
        Room().Enter(hello, [](const MessageBytes&) {});
        constexpr std::pair<ItemId, ArmorType> Things[] = {{ItemId::Iron_Sword, ArmorType::InHand},
                                                           {ItemId::Iron_Helmet, ArmorType::Helmet},
                                                           {ItemId::Iron_Chestplate, ArmorType::Chestplate},
                                                           {ItemId::Iron_Leggings, ArmorType::Leggings},
                                                           {ItemId::Iron_Boots, ArmorType::Boots}};
        // Each thing takes two messages, first that the player has received it and then that he
        // wears or holds it, with the same stack in both.
        for (const auto& [item, place] : Things) {
            ReceiveItemMessage bought;
            bought.Item = GameRules::Stack(item, 1);
            Say(index, bought);
            UpdateEquipmentMessage worn;
            worn.Item = bought.Item;
            worn.ArmorType = place;
            Say(index, worn);
        }
    }
    template <class Message>
    void Say(int index, Message message) {
        // The message is a copy of the caller's, so the sender can be filled in here. This must
        // come before Serialize, or the bytes would lack him.
        message.UserId = FirstId + index;
        Room().Hear(message.UserId, message.Serialize(GameServerProtocol));
    }

    // Each runs round a ring of his own, and strikes now and then.
    void Act(int index) {
        // Four degrees a frame make a round in 90 frames, or three seconds. With 16 others the
        // neighbours are 22.5 degrees apart.
        const float angle = float(_frame) * 4 + float(index) * 360 / float(_others);
        const Engine::Vector3 middle = Player().TrPosition() + Player().TrForward() * 9;
        // The radius is 2 to 5 blocks by index, round a point nine blocks ahead, so they stay
        // between 4 and 14 blocks from the player along the ground.
        const Engine::Vector3 place =
            middle + Engine::Quat::Euler(0, angle, 0) * Engine::Vector3::Forward * float(2 + index % 4);
        const Vector3i cell = Utils::ToV3i(place);
        const Chunk& chunk = Engine::Need(World().GetChunk(cell));
        PlayerDataMessage message;
        message.PosX = place.x;
        message.PosY = float(chunk.GetHeight(cell.x & 15, cell.z & 15) + 1);
        message.PosZ = place.z;
        // A quarter turn beyond the angle is the way the growing angle carries him, so he looks
        // where he runs.
        message.Yaw = angle + 90;
        message.Filter = ComplexFilter(place.x, place.z, 0).Filter;
        Say(index, message);
        // One blow in 30 frames. The index shifts the frame, so that up to 30 players strike on
        // different ones.
        if ((_frame + index) % FramesPerSecond != 0) return;
        PlayAnimationMessage blow;
        blow.AnimationType = AnimantionType::Attack;
        Say(index, blow);
    }

    double NextFrame() {
        _frame++;
        _server.Step(FrameTime);
        // Goes through a copy of the players, so that messages handled in Act can't disturb the
        // loop. The range of ids leaves out the player himself, whom the game moves.
        if (!_server.Rooms.empty())
            for (const auto& [id, player] : std::map(_server.Rooms[0]->Players()))
                if (id >= FirstId && id < FirstId + _others) Act(int(id - FirstId));
        return Frame();
    }

    const int _others;
    int _frame = 0;
    std::optional<StandInApi> _api;
    StandInGameServer _server;
};

void PlayersInView(benchmark::State& state) {
    for (auto _ : state) {
        CrowdSession session(int(state.range(0)));
        session.Watch(20).Report(state);
        state.counters["seen"] = session.Seen();
    }
}
// The run with 0 others gives the cost of the same scene without them.
BENCHMARK(PlayersInView)->ArgName("players")->Arg(0)->Arg(16)->Iterations(1)->Unit(benchmark::kSecond);

}  // namespace
}  // namespace Vantor::Cubora
