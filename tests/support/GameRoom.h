#pragma once
#include <deque>
#include <functional>
#include <memory>
#include <set>
#include <unordered_set>

#include "shared/messages/ItemMessages.h"
#include "shared/messages/MinigameMessages.h"
#include "shared/messages/PlayerMessages.h"
#include "shared/messages/SessionMessages.h"
#include "shared/types/WorldState.h"
#include "support/GameRules.h"

namespace Vantor::Cubora {

using namespace Orbweave;

constexpr uint8_t GameServerProtocol = 4;

// What the first player of a room tells of its map, and the server of the numbers.
struct GameMap {
    std::vector<DistributorData> Distributors;
    std::vector<DropPointData> DropPoints;
    std::map<Team, Vector3i> Eggs, SpawnPoints;
};

// The players of one game, or the visitors of one world, and what became of the land. It knows no sockets, and has its
// time from the server.
class GameRoom {
public:
    // Takes a packed message to a client.
    using Send = std::function<void(const MessageBytes&)>;

    struct Player {
        HelloMessage Hello;  // as the others are told of him
        Send Line;           // none while his connection is lost
        bool Watches = false;
        bool IsOut = false;  // beaten for good, or gone
        float Health = 0;
        bool WantsToReturn = false;
        double DiedAt = 0, LostAt = 0;
        std::optional<PlayerDataMessage> Place;
        std::map<ArmorType, MinigameItem> Worn;  // and what is in the hand
        std::vector<MinigameItem> Things;        // the rest
        std::unordered_set<ComplexFilter> Columns;

        bool IsAlive() const { return Health > 0; }
        int Count(ItemId item) const;
    };

    GameRoom(int64_t worldId, MultiplayerType type, GameMap map, const GameRules& rules);

    const int64_t WorldId;
    const MultiplayerType Type;
    const Guid Id = Guid::NewGuid();
    // Hears the results before the players do.
    std::function<void(const EndGameMessage&)> Ended;

    // Whether who says this belongs here: he was here before, there is a place, or he comes to watch.
    bool Takes(const HelloMessage& hello) const;
    void Enter(HelloMessage hello, Send line);
    void Hear(int64_t user, MessageSource message);
    // The connection ended; his place is kept for a while.
    void Lose(int64_t user);
    void Leave(int64_t user);
    void Pass(double now);

    WorldState State() const { return _state; }
    bool IsEmpty() const { return _players.empty(); }
    const std::map<int64_t, Player>& Players() const { return _players; }
    const GameMap& Map() const { return _map; }
    // Whose egg is gone, and who broke it.
    const std::map<Team, Team>& BrokenEggs() const { return _brokenEggs; }
    size_t ItemsLying() const { return _lying.size(); }
    // Null for a cell that is as on the map.
    const BlockState* Changed(Vector3i position, DimensionType dimension = DimensionType::Upper) const;
    // The teams that can still win.
    std::set<Team> Standing() const;

    // At once, with whoever is there.
    void Start();

private:
    struct Line {
        int64_t UserId = 0;
        std::string NickName, Text;
    };

    // --- What players say
    void On(Player& sender, HelloMessage message);
    void On(Player& sender, const RequestHelloMessage& message);
    void On(Player& sender, PlayerDataMessage message);
    void On(Player& sender, ChatMessage message);
    void On(Player& sender, const ChatRequestMessage& message);
    void On(Player& sender, const SubscribeMessage& message);
    void On(Player& sender, const UnsubscribeMessage& message);
    void On(Player& sender, UpdateNicknameMessage message);
    void On(Player& sender, UpdateEquipmentMessage message);
    void On(Player& sender, PlayAnimationMessage message);
    void On(Player& sender, SetBlockMessage message);
    void On(Player& sender, DropItemMessage message);
    void On(Player& sender, const CollectItemMessage& message);
    void On(Player& sender, const ReceiveItemMessage& message);
    void On(Player& sender, const RemoveFromInventory& message);
    void On(Player& sender, const UseItemMessage& message);
    void On(Player& sender, ShootMessage message);
    void On(Player& sender, HitMessage message);
    void On(Player& sender, const UpdateHealthMessage& message);
    void On(Player& sender, const ResurrectMessage& message);
    void On(Player& sender, const UpgradeDistributorMessage& message);

    // --- Telling
    template <class M>
    static void Tell(const Player& player, const M& message) {
        if (player.Line) player.Line(message.Serialize(GameServerProtocol));
    }
    template <class M>
    void TellAll(const M& message, const Player* butFor = nullptr) const {
        const MessageBytes bytes = message.Serialize(GameServerProtocol);
        for (const auto& [id, player] : _players)
            if (player.Line && &player != butFor) player.Line(bytes);
    }
    template <class M>
    void TellWatchers(const M& message) const {
        for (const auto& [id, player] : _players)
            if (player.Watches) Tell(player, message);
    }
    void TellRules(const Player& player) const;
    void TellWhatHappened(const Player& player) const;
    void Introduce(const Player& player, const Player& to) const;
    bool IsShown(const Player& player) const;

    // --- The land
    ComplexFilter ColumnOf(Vector3i position, DimensionType dimension) const;
    bool MayChange(const Player& player, const SetBlockMessage& message) const;
    void Refuse(const Player& player, const SetBlockMessage& message);
    // Returns the item's new id.
    Guid Drop(const MinigameItem& item, Vector3i position, DimensionType dimension = DimensionType::Upper);

    // --- The game
    bool IsGame() const { return Type != MultiplayerType::Spectator; }
    bool IsReady() const;
    Team SmallestTeam() const;
    int SizeOf(Team team) const;
    int TeamSize() const;
    void Hurt(Player& player, float damage);
    void SetHealth(Player& player, float health);
    void Return(Player& player);
    void BreakEgg(Team team, Team by);
    void EndIfDecided();
    void RunDistributors();
    void RunDropPoints();

    const GameRules _rules;
    GameMap _map;
    WorldState _state = WorldState::Pending;
    double _now = 0, _opened = 0;
    std::map<int64_t, Player> _players;
    std::map<Team, Team> _brokenEggs;
    std::unordered_map<ComplexFilter, WorldChagesData> _columns;
    std::unordered_map<Guid, ComplexFilter> _lying;
    std::vector<double> _nextDrops;  // of the distributors, then of the drop points
    std::deque<Line> _chat;
};

}  // namespace Vantor::Cubora
