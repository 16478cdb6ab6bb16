/*
 * Runs one room of a multiplayer game: who is in it, what they carry, which blocks changed and who
 * wins. Hear reads a player's message and hands it to the On for its type, which changes the state
 * and passes the news on through the players' lines. Pass sets the clock _now, with which the
 * deadlines are compared, and does what is due by then. Start takes the state from Pending to
 * InGame, and EndIfDecided from there to GameEnded, so whatever puts a player out or removes him
 * has to call EndIfDecided afterwards.
 */
#include "support/GameRoom.h"

#include <algorithm>
#include <utility>

#include "shared/util/Errors.h"
#include "shared/util/Utils.h"

namespace Vantor::Cubora {

namespace {

constexpr size_t KeptLines = 20;  // of the chat
// With a single team the game would be over at once, because EndIfDecided ends it when no more
// than one team stands.
constexpr int FewestTeams = 2;

// Leaves out StackCount, so stacks of different size count as the same kind and can be merged.
bool IsSameKind(const MinigameItem& a, const MinigameItem& b) {
    return a.ItemId == b.ItemId && a.DecorId == b.DecorId && a.PotionLvl == b.PotionLvl && a.Enchants == b.Enchants;
}

// Keeps one stack for each kind and sets no upper limit: 16 arrows added to 50 make a stack of 66.
// Air and empty stacks are passed over, so callers needn't check for them.
void Add(std::vector<MinigameItem>& things, const MinigameItem& item) {
    if (item.ItemId == ItemId::Air || item.StackCount <= 0) return;
    for (MinigameItem& stack : things)
        if (IsSameKind(stack, item)) return void(stack.StackCount += item.StackCount);
    things.push_back(item);
}

// Takes from the first stack of that kind. Taking 5 from a stack of 3 leaves -2, and the stack is
// then erased. If there is none of the kind, nothing happens and the caller isn't told.
void Remove(std::vector<MinigameItem>& things, const MinigameItem& item, int count) {
    for (MinigameItem& stack : things) {
        if (!IsSameKind(stack, item)) continue;
        stack.StackCount -= count;
        break;
    }
    // Done after the loop, because erasing inside it would break the iteration.
    std::erase_if(things, [](const MinigameItem& stack) { return stack.StackCount <= 0; });
}

// A block without BlockData isn't air: such a message changes only the tile entity.
bool IsAir(const MinigameBlock& block) {
    return block.BlockData && block.BlockData->ItemId == uint8_t(ItemId::Air);
}

}  // namespace

// Adds up several stacks, since things with the same id but another decor, potion level or
// enchantment lie in stacks of their own.
int GameRoom::Player::Count(ItemId item) const {
    int count = 0;
    for (const MinigameItem& stack : Things) count += stack.ItemId == item ? stack.StackCount : 0;
    return count;
}

GameRoom::GameRoom(int64_t worldId, MultiplayerType type, GameMap map, const GameRules& rules)
    : WorldId(worldId), Type(type), _rules(rules), _map(std::move(map)) {
    for (DistributorData& distributor : _map.Distributors) GameRules::SetTier(distributor, distributor.Tier);
    // One list of times serves both kinds of source, the distributors first and the drop points
    // behind them. With 4 distributors, drop point 1 has index 5.
    _nextDrops.resize(_map.Distributors.size() + _map.DropPoints.size());
}

// --- Coming and going

int GameRoom::SizeOf(Team team) const {
    // Counts also those whose line is lost or who are beaten, so the place of somebody who may
    // come back isn't given away.
    return int(std::ranges::count_if(
        _players, [&](const auto& entry) { return !entry.second.Watches && entry.second.Hello.Team == team; }));
}

int GameRoom::TeamSize() const {
    // A room for 8 on a map with 4 spawn points gives teams of 2. The inner max prevents a
    // division by zero on a map without spawn points, and the outer one keeps a team from having
    // no places at all.
    return std::max(1, _rules.RoomSize / std::max(int(_map.SpawnPoints.size()), 1));
}

// The comparison is strict, so among equal teams the first in the order of SpawnPoints wins.
// Without spawn points the result is None.
Team GameRoom::SmallestTeam() const {
    Team smallest = Team::None;
    for (const auto& [team, place] : _map.SpawnPoints)
        if (smallest == Team::None || SizeOf(team) < SizeOf(smallest)) smallest = team;
    return smallest;
}

// The order of the checks matters. Spectators get in before the type is compared, because theirs
// differs from the room's. Somebody known may come back even into a running game, but not as a
// player if he came to watch. New players get in only before the start, and only while the
// smallest team has a place, which means that some team has one.
bool GameRoom::Takes(const HelloMessage& hello) const {
    if (hello.WorldId != WorldId || _state == WorldState::GameEnded) return false;
    if (hello.MultiplayerType == MultiplayerType::Spectator) return true;
    if (hello.MultiplayerType != Type) return false;
    const auto known = _players.find(hello.UserId);
    if (known != _players.end()) return !known->second.Watches;
    return _state == WorldState::Pending && SizeOf(SmallestTeam()) < TeamSize();
}

void GameRoom::Enter(HelloMessage hello, Send line) {
    // For somebody who comes back, try_emplace finds his old entry, so he keeps his team, health
    // and things and only gets a new line.
    const auto [entry, isNew] = _players.try_emplace(hello.UserId);
    Player& player = entry->second;
    if (isNew) {
        player.Watches = IsGame() && hello.MultiplayerType == MultiplayerType::Spectator;
        player.Hello.Team = IsGame() && !player.Watches ? SmallestTeam() : Team::None;
        player.Health = _rules.Health;
        // Each new arrival restarts the wait, so LongestWait in IsReady counts from the last one
        // who came and not from the first.
        if (_state == WorldState::Pending) _opened = _now;
    }
    // Team and room are written over what the message says, so a player can't choose them himself.
    hello.Team = player.Hello.Team;
    hello.RoomId = Id;
    player.Hello = std::move(hello);
    player.Line = std::move(line);
    // A new connection has subscribed to nothing yet. He has to ask for his columns again, and
    // gets their changes with the answer.
    player.Columns.clear();

    // His own hello goes out first, as it carries the team he was given, then the rules, and then
    // the others.
    Tell(player, player.Hello);
    TellRules(player);
    for (const auto& [id, other] : _players) {
        if (&other == &player) continue;
        if (IsShown(other)) Introduce(other, player);
        if (IsShown(player)) Introduce(player, other);
    }
    // A new player has missed nothing. Spectators and those who come back may have.
    if (!isNew || player.Watches) TellWhatHappened(player);
}

// Those who are beaten, lost or only watch are no part of the picture.
bool GameRoom::IsShown(const Player& player) const {
    return player.Line && !player.Watches && player.IsAlive() && !player.IsOut;
}

// The hello comes before place and equipment, which refer to the player by his id. Place stays
// empty until his first PlayerData arrives.
void GameRoom::Introduce(const Player& player, const Player& to) const {
    Tell(to, player.Hello);
    if (player.Place) Tell(to, *player.Place);
    for (const auto& [slot, item] : player.Worn) {
        UpdateEquipmentMessage worn;
        worn.UserId = player.Hello.UserId;
        worn.ArmorType = slot;
        worn.Item = item;
        Tell(to, worn);
    }
}

void GameRoom::TellRules(const Player& player) const {
    // The messages for the three kinds of room share these fields, so one generic lambda fills
    // them and sends the result. RoomSize is worked out from the teams and may be less than the
    // rule says: 10 places over 4 teams make teams of 2, so 8 is told.
    const auto fill = [&](auto rules) {
        rules.ReconnectTimeoutInSec = _rules.Silence;
        rules.TeamsCount = uint8_t(_map.SpawnPoints.size());
        rules.RoomSize = uint8_t(TeamSize() * rules.TeamsCount);
        Tell(player, rules);
    };
    if (player.Watches || !IsGame()) return fill(InitSpectatorMessage());
    if (Type == MultiplayerType::SnowballFight) {
        InitSnowballFightMessage fight;
        fight.DropPoints = _map.DropPoints;
        fight.TeamSpawnPoints = _map.SpawnPoints;
        return fill(fight);
    }
    InitEggWarsMessage wars;
    wars.Distributors = _map.Distributors;
    wars.Eggs = _map.Eggs;
    wars.Goods = _rules.Goods;
    wars.TeamSpawnPoints = _map.SpawnPoints;
    wars.ResurectTimeout = _rules.Resurrection;
    wars.MultiplayerType = Type;
    fill(wars);
}

// To who comes into a game that runs.
void GameRoom::TellWhatHappened(const Player& player) const {
    if (_state != WorldState::InGame) return;
    Tell(player, StartGameMessage());
    for (const auto& [team, by] : _brokenEggs) {
        BrokenEggMessage broken;
        broken.KillingTeam = by;
        broken.LosingTeam = team;
        Tell(player, broken);
    }
    // Spectators have neither health nor things of their own, and the dead have lost theirs, so
    // each group stops at its own point.
    if (player.Watches) return;
    UpdateHealthMessage health;
    health.UserId = player.Hello.UserId;
    health.Health = player.Health;
    health.MaxHealth = _rules.Health;
    Tell(player, health);
    if (!player.IsAlive()) return;

    UpdateInventoryMessage things;
    things.UserId = player.Hello.UserId;
    things.Items = player.Things;
    // Uses find, because operator[] would add empty slots and can't be used on a const player. An
    // empty slot is told as a default item.
    const auto wornOn = [&](ArmorType slot) {
        const auto worn = player.Worn.find(slot);
        return worn == player.Worn.end() ? MinigameItem() : worn->second;
    };
    things.Helmet = wornOn(ArmorType::Helmet);
    things.Chestplate = wornOn(ArmorType::Chestplate);
    things.Leggings = wornOn(ArmorType::Leggings);
    things.Boots = wornOn(ArmorType::Boots);
    Tell(player, things);
}

// Within a game the entry is kept and only marked, so that Enter can give the place back. Pass
// removes it when KeptPlace is over. Spectators, rooms that are no game and games that have ended
// have nothing to keep, so there he leaves at once.
void GameRoom::Lose(int64_t user) {
    const auto entry = _players.find(user);
    if (entry == _players.end()) return;
    Player& player = entry->second;
    if (_state == WorldState::GameEnded || player.Watches || !IsGame()) return Leave(user);
    // The missing line is the mark: IsShown hides him by it, and Pass looks for it.
    player.Line = nullptr;
    player.LostAt = _now;
    DisconnectMessage gone;
    gone.UserId = user;
    TellAll(gone);
}

void GameRoom::Leave(int64_t user) {
    const auto entry = _players.find(user);
    if (entry == _players.end()) return;
    // Read before the erase, after which the entry is no longer valid. The erase in turn comes
    // before EndIfDecided, so the one who left no longer holds up his team.
    const bool played = !entry->second.Watches;
    _players.erase(entry);
    if (!played) return;
    DisconnectMessage gone;
    gone.UserId = user;
    TellAll(gone);
    EndIfDecided();
}

// --- What players say

void GameRoom::Hear(int64_t user, MessageSource message) {
    const auto entry = _players.find(user);
    if (entry == _players.end()) throw ArgumentError("He isn't in the room");
    // Checks that the sender speaks for himself and lets overloading pick the On for the message's
    // type. CollectItemMessage is left out of the check because it may also come from user 0; its
    // own On checks the sender.
    const auto take = [&]<class M>(M read) {
        if (read.UserId != user && !std::is_same_v<M, CollectItemMessage>) throw ArgumentError("He speaks for others");
        On(entry->second, std::move(read));
    };
    // The type stands in the second byte. Deserialize still gets the whole message.
    switch (MessageType(message[1])) {
        case MessageType::Hello: return take(HelloMessage::Deserialize(message));
        case MessageType::RequestHello: return take(RequestHelloMessage::Deserialize(message));
        case MessageType::PlayerData: return take(PlayerDataMessage::Deserialize(message));
        case MessageType::Chat: return take(ChatMessage::Deserialize(message));
        case MessageType::ChatRequest: return take(ChatRequestMessage::Deserialize(message));
        case MessageType::Subscribe: return take(SubscribeMessage::Deserialize(message));
        case MessageType::Unsubscribe: return take(UnsubscribeMessage::Deserialize(message));
        case MessageType::UpdateNickname: return take(UpdateNicknameMessage::Deserialize(message));
        case MessageType::UpdateEquipment: return take(UpdateEquipmentMessage::Deserialize(message));
        case MessageType::PlayAnimation: return take(PlayAnimationMessage::Deserialize(message));
        case MessageType::SetBlock: return take(SetBlockMessage::Deserialize(message));
        case MessageType::DropItem: return take(DropItemMessage::Deserialize(message));
        case MessageType::CollectItem: return take(CollectItemMessage::Deserialize(message));
        case MessageType::ReceiveItem: return take(ReceiveItemMessage::Deserialize(message));
        case MessageType::RemoveFromInventory: return take(RemoveFromInventory::Deserialize(message));
        case MessageType::UseItem: return take(UseItemMessage::Deserialize(message));
        case MessageType::Shoot: return take(ShootMessage::Deserialize(message));
        case MessageType::Hit: return take(HitMessage::Deserialize(message));
        case MessageType::UpdateHealth: return take(UpdateHealthMessage::Deserialize(message));
        case MessageType::Resurrect: return take(ResurrectMessage::Deserialize(message));
        case MessageType::UpgradeDistributor: return take(UpgradeDistributorMessage::Deserialize(message));
        default: throw ArgumentError("Players don't say that");
    }
}

// Replaces the whole hello, so team and room have to be carried over from the old one.
void GameRoom::On(Player& sender, HelloMessage message) {
    message.Team = sender.Hello.Team;
    message.RoomId = Id;
    sender.Hello = std::move(message);
    if (IsShown(sender)) TellAll(sender.Hello, &sender);
}

void GameRoom::On(Player& sender, const RequestHelloMessage& message) {
    const auto asked = _players.find(message.RequestId);
    if (asked != _players.end() && IsShown(asked->second)) Introduce(asked->second, sender);
}

void GameRoom::On(Player& sender, PlayerDataMessage message) {
    // Kept even while he isn't shown, so that Introduce has his latest place when he appears.
    sender.Place = message;
    if (IsShown(sender)) TellAll(message, &sender);
}

void GameRoom::On(Player& sender, ChatMessage message) {
    // A private message goes to the receiver and back to the sender, and stays out of the history
    // that others can ask for.
    if (message.IsPrivate) {
        const auto receiver = _players.find(message.ReceiverId);
        if (receiver == _players.end()) return;
        Tell(receiver->second, message);
        return Tell(sender, message);
    }
    _chat.push_back({sender.Hello.UserId, sender.Hello.NickName, message.Message});
    // The 21st line pushes out the first.
    if (_chat.size() > KeptLines) _chat.pop_front();
    TellAll(message);
}

void GameRoom::On(Player& sender, const ChatRequestMessage&) {
    for (const Line& line : _chat) {
        ChatResponseMessage said;
        said.UserId = line.UserId;
        said.WorldId = WorldId;
        said.NickName = line.NickName;
        said.Message = line.Text;
        Tell(sender, said);
    }
}

void GameRoom::On(Player& sender, UpdateNicknameMessage message) {
    sender.Hello.NickName = message.Nickname;
    // A spectator's new name is kept for his chat lines, but the others aren't told, as they don't
    // see him.
    if (!sender.Watches) TellAll(message, &sender);
}

void GameRoom::On(Player& sender, UpdateEquipmentMessage message) {
    if (message.ArmorType == ArmorType::None || message.ArmorType > ArmorType::InHand)
        throw ArgumentError("Nothing is worn there");
    MinigameItem& slot = sender.Worn[message.ArmorType];
    // What is in the hand stays among the things.
    if (message.ArmorType != ArmorType::InHand) {
        // The old piece goes back before the new one is taken. If he puts on the same kind again
        // with none in reserve, Add makes one and Remove takes it. The other way round, Remove
        // would find nothing and Add would leave him with a second one.
        Add(sender.Things, slot);
        Remove(sender.Things, message.Item, 1);
    }
    slot = message.Item;
    if (IsShown(sender)) TellAll(message, &sender);
}

void GameRoom::On(Player& sender, PlayAnimationMessage message) {
    if (IsShown(sender)) TellAll(message, &sender);
}

// --- The land

ComplexFilter GameRoom::ColumnOf(Vector3i position, DimensionType dimension) const {
    // The height is left out, so cells above one another fall into the same column.
    return {float(position.x), float(position.z), uint8_t(dimension)};
}

// Null means that the cell is as the map has it. The pointer leads into _columns, so it is good
// only until that entry is erased.
const BlockState* GameRoom::Changed(Vector3i position, DimensionType dimension) const {
    const auto column = _columns.find(ColumnOf(position, dimension));
    if (column == _columns.end()) return nullptr;
    const auto found = column->second.Blocks.find(position);
    return found == column->second.Blocks.end() ? nullptr : &found->second;
}

void GameRoom::On(Player& sender, const SubscribeMessage& message) {
    ComplexFilter column;
    column.Filter = message.Filter;
    column.Dimension = message.Dimension;
    // Remembered first, so changes that follow the answer reach him too. The answer is sent even
    // if nothing has changed, with empty lists.
    sender.Columns.insert(column);
    ChunkDiffMessage diff;
    diff.Filter = message.Filter;
    diff.Dimension = DimensionType(message.Dimension);
    if (const auto known = _columns.find(column); known != _columns.end()) {
        diff.Blocks = known->second.Blocks;
        diff.Items = known->second.Items;
    }
    Tell(sender, diff);
}

void GameRoom::On(Player& sender, const UnsubscribeMessage& message) {
    ComplexFilter column;
    column.Filter = message.Filter;
    column.Dimension = message.Dimension;
    sender.Columns.erase(column);
}

bool GameRoom::MayChange(const Player& player, const SetBlockMessage& message) const {
    if (_state != WorldState::InGame || !player.IsAlive() || player.Watches) return false;
    if (Type == MultiplayerType::SnowballFight) return false;
    // An unbroken egg can only be turned into air, and only by another team. Once it is broken,
    // its cell is like any other.
    for (const auto& [team, egg] : _map.Eggs)
        if (egg == message.WorldPos && !_brokenEggs.contains(team))
            return IsAir(message.CurrentBlock) && team != player.Hello.Team;
    return true;
}

// Tells the player what really stands there, so that he can undo his change. The room's own record
// goes before the reference block that he sent. User 0 marks the answer as the room's.
void GameRoom::Refuse(const Player& player, const SetBlockMessage& message) {
    SetBlockMessage answer = message;
    answer.UserId = 0;
    const auto column = _columns.find(ColumnOf(message.WorldPos, message.Dimension));
    if (column != _columns.end() && column->second.Blocks.contains(message.WorldPos))
        answer.CurrentBlock = column->second.Blocks.at(message.WorldPos).CurrentBlock;
    else if (message.ReferenceBlock)
        answer.CurrentBlock = *message.ReferenceBlock;
    answer.ReferenceBlock.reset();
    Tell(player, answer);
}

void GameRoom::On(Player& sender, SetBlockMessage message) {
    if (!MayChange(sender, message)) return Refuse(sender, message);
    const ComplexFilter column = ColumnOf(message.WorldPos, message.Dimension);
    auto& blocks = _columns[column].Blocks;
    // Only the first change of a cell stores the reference block. Later changes find the entry and
    // keep that reference, so it still shows what was there at the start.
    const auto [entry, isNew] =
        blocks.try_emplace(message.WorldPos, BlockState{message.ReferenceBlock, message.CurrentBlock});
    BlockState& state = entry->second;
    // A message can carry only tile data, and the block then stays. A new block replaces the tile
    // data even if it brings none, so a chest's contents don't outlive the chest.
    if (message.CurrentBlock.BlockData) state.CurrentBlock.BlockData = message.CurrentBlock.BlockData;
    if (message.CurrentBlock.TileEntityData || message.CurrentBlock.BlockData)
        state.CurrentBlock.TileEntityData = message.CurrentBlock.TileEntityData;
    // A cell that is back to its first state is no longer a change. The reference state is invalid
    // from here on, so the code below uses the message.
    if (state.ReferenceBlock && *state.ReferenceBlock == state.CurrentBlock) blocks.erase(entry);

    // Placing a block costs one from his things. Breaking one, or changing only tile data, costs
    // nothing.
    if (const auto& cell = message.CurrentBlock.BlockData; cell && !IsAir(message.CurrentBlock)) {
        MinigameItem placed;
        placed.ItemId = ItemId(cell->ItemId);
        placed.DecorId = cell->DecorId;
        Remove(sender.Things, placed, 1);
    }
    // Serialized once for all receivers. The sender gets it too, even without a subscription, as
    // the confirmation of his change.
    const MessageBytes bytes = message.Serialize(GameServerProtocol);
    for (const auto& [id, player] : _players)
        if (player.Line && (player.Columns.contains(column) || &player == &sender)) player.Line(bytes);
    // MayChange has already ruled out the own team and anything but air, so a change at an
    // unbroken egg can only mean that it broke.
    for (const auto& [team, egg] : _map.Eggs)
        if (egg == message.WorldPos && !_brokenEggs.contains(team)) return BreakEgg(team, sender.Hello.Team);
}

// --- Things

Guid GameRoom::Drop(const MinigameItem& item, Vector3i position, DimensionType dimension) {
    const ComplexFilter column = ColumnOf(position, dimension);
    DropItemMessage drop;
    drop.Dimension = dimension;
    drop.WorldPos = position;
    drop.Item = item;
    drop.Guid = Guid::NewGuid();
    // The item is entered twice: _lying finds the column by its id, and the column holds place and
    // item. Both entries have to be made and removed together.
    _lying[drop.Guid] = column;
    _columns[column].Items[drop.Guid] = {position, item};
    TellAll(drop);
    return drop.Guid;
}

// Who drops something places nothing himself: the item comes back with its id.
void GameRoom::On(Player& sender, DropItemMessage message) {
    if (message.Item.ItemId == ItemId::Air || message.Item.StackCount <= 0) return;
    // Something that didn't come from the backpack isn't among his things, so nothing is taken
    // off.
    if (message.FromBackpack) Remove(sender.Things, message.Item, message.Item.StackCount);
    Drop(message.Item, message.WorldPos, message.Dimension);
}

// User 0 tells that it vanished.
void GameRoom::On(Player& sender, const CollectItemMessage& message) {
    if (message.UserId != 0 && message.UserId != sender.Hello.UserId) throw ArgumentError("He speaks for others");
    CollectItemMessage taken;
    taken.Guid = message.Guid;
    const auto lying = _lying.find(message.Guid);
    // The answer without a user tells him that the item is gone, and nothing is added to his
    // things.
    if (lying == _lying.end()) return Tell(sender, taken);  // somebody was faster
    if (message.UserId != 0 && !sender.IsAlive()) return;
    auto& items = _columns[lying->second].Items;
    // The item has to be read before the erase on the next line destroys it.
    if (message.UserId != 0) Add(sender.Things, items.at(message.Guid).second);
    items.erase(message.Guid);
    _lying.erase(lying);
    // Frees a place at the distributor it came from, which stops dropping when MaxDropCount of its
    // items lie around.
    for (DistributorData& distributor : _map.Distributors) std::erase(distributor.Drop, message.Guid);
    taken.UserId = message.UserId;
    // If it vanished, the sender knows already. If he took it, he has to hear that he got it.
    TellAll(taken, message.UserId == 0 ? &sender : nullptr);
}

void GameRoom::On(Player& sender, const ReceiveItemMessage& message) {
    Add(sender.Things, message.Item);
}

void GameRoom::On(Player& sender, const RemoveFromInventory& message) {
    Remove(sender.Things, message.Item, message.Item.StackCount);
}

void GameRoom::On(Player& sender, const UseItemMessage& message) {
    Remove(sender.Things, message.Item, 1);
}

void GameRoom::On(Player& sender, ShootMessage message) {
    Remove(sender.Things, message.Item, 1);
    if (IsShown(sender)) TellAll(message, &sender);
}

// Compares the tier that the sender saw with the real one. If both are 1 of 3, he pays and it
// becomes 2. If he saw 1 and it is 2 by now, he gets the price for tier 1 sent back. A tier above
// the real one, or one that is already the last, is passed over.
void GameRoom::On(Player& sender, const UpgradeDistributorMessage& message) {
    for (DistributorData& distributor : _map.Distributors) {
        if (distributor.Position != message.Distributor.Position) continue;
        DistributorData paid = distributor;
        // Only position and tier are taken from the message. The cost comes from the room's own
        // copy.
        GameRules::SetTier(paid, message.Distributor.Tier);
        if (paid.Tier > distributor.Tier || paid.Tier >= paid.MaxTier) return;
        MinigameItem price = GameRules::Stack(paid.Item, paid.UpgradeCost);
        price.DecorId = paid.DecorId;
        if (paid.Tier < distributor.Tier) {  // a mate was faster: he gets it back
            ReceiveItemMessage back;
            back.UserId = sender.Hello.UserId;
            back.Item = price;
            return Tell(sender, back);
        }
        Remove(sender.Things, price, price.StackCount);
        GameRules::SetTier(distributor, distributor.Tier + 1);
        UpgradeDistributorMessage upgraded;
        upgraded.UserId = sender.Hello.UserId;
        upgraded.Distributor = distributor;
        return TellAll(upgraded);
    }
}

void GameRoom::RunDistributors() {
    for (size_t i = 0; i < _map.Distributors.size(); i++) {
        DistributorData& distributor = _map.Distributors[i];
        if (distributor.StackCount == 0 || _now < _nextDrops[i]) continue;
        // Set before the check for a full place, and counted from now. At 100 with an interval of
        // 15 the next try is at 115, even if somebody makes room at 101, and missed drops aren't
        // made up for.
        _nextDrops[i] = _now + distributor.DropInterval;
        if (distributor.Drop.size() >= distributor.MaxDropCount) continue;
        MinigameItem stack = GameRules::Stack(distributor.Item, distributor.StackCount);
        stack.DecorId = distributor.DecorId;
        distributor.Drop.push_back(Drop(stack, distributor.DropPosition));
    }
}

void GameRoom::RunDropPoints() {
    for (size_t i = 0; i < _map.DropPoints.size(); i++) {
        double& next = _nextDrops[_map.Distributors.size() + i];
        if (_now < next) continue;
        next = _now + _rules.SnowballInterval;
        const Vector3i place = _map.DropPoints[i].DropPosition;
        const auto& lying = _columns[ColumnOf(place, DimensionType::Upper)].Items;
        // An item counts as there only at exactly this place, and it may be of any kind. While one
        // lies there, this turn is skipped and the next comes after the whole interval.
        const auto isThere = [&](const auto& item) { return item.second.first == place; };
        if (!std::ranges::any_of(lying, isThere)) Drop(GameRules::Stack(ItemId::Snowball, 8), place);
    }
}

// --- Life and death

void GameRoom::On(Player& sender, HitMessage message) {
    // Written as a negation so that NaN is turned away too: it isn't below 0, but it isn't at
    // least 0 either.
    if (_state != WorldState::InGame || !sender.IsAlive() || sender.IsOut || !(message.Damage >= 0)) return;
    message.Damage = std::min(message.Damage, _rules.HardestHit);
    // Target 0 means that he harmed himself, so no other player is looked up.
    if (message.TargetId == 0) {
        TellAll(message);
        return Hurt(sender, message.Damage);
    }
    const auto target = _players.find(message.TargetId);
    if (target == _players.end() || !IsShown(target->second)) return;
    if (target->second.Hello.Team == sender.Hello.Team) return;
    const bool isFight = Type == MultiplayerType::SnowballFight;
    // A hit on another player that carries no damage gets it from the rules, by the type of the
    // game.
    if (message.Damage == 0) message.Damage = isFight ? _rules.SnowballDamage : _rules.WeakSnowballDamage;
    // The hit is told before its effect, so that receivers get it ahead of the new health and a
    // possible death.
    TellAll(message);
    Hurt(target->second, message.Damage);
}

// A potion heals.
void GameRoom::On(Player& sender, const UpdateHealthMessage& message) {
    constexpr float StrongestPotion = 8;
    if (!sender.IsAlive() || sender.Count(ItemId::Potion) == 0) return;
    // The gain is held between 0 and 8, so this message can't take health away, and SetHealth
    // keeps the sum within the limit.
    SetHealth(sender, sender.Health + std::clamp(message.ChangeHealth, 0.0f, StrongestPotion));
}

void GameRoom::Hurt(Player& player, float damage) {
    SetHealth(player, player.Health - damage);
}

void GameRoom::SetHealth(Player& player, float health) {
    UpdateHealthMessage told;
    told.UserId = player.Hello.UserId;
    told.MaxHealth = _rules.Health;
    told.Health = std::clamp(health, 0.0f, _rules.Health);
    // The change that really took place, not the one asked for: a hit of 5 at a health of 3 is
    // told as -3. It has to be worked out before the old health is overwritten.
    told.ChangeHealth = told.Health - player.Health;
    player.Health = told.Health;
    TellAll(told);
    if (player.IsAlive()) return;

    player.DiedAt = _now;
    player.WantsToReturn = false;
    player.Things.clear();
    // The exchange empties what he wears before the others are told, slot by slot, that he is
    // bare.
    for (const auto& [slot, item] : std::exchange(player.Worn, {})) {
        UpdateEquipmentMessage bare;
        bare.UserId = player.Hello.UserId;
        bare.ArmorType = slot;
        TellAll(bare, &player);
    }
    // For spectators he disappears, and Return introduces him to them again.
    DisconnectMessage gone;
    gone.UserId = player.Hello.UserId;
    TellWatchers(gone);
    // Has to be set before EndIfDecided, which no longer counts those who are out. In a snowball
    // fight one death is enough; otherwise it depends on whether his team's egg is broken.
    player.IsOut = Type == MultiplayerType::SnowballFight || _brokenEggs.contains(player.Hello.Team);
    EndIfDecided();
}

void GameRoom::On(Player& sender, const ResurrectMessage&) {
    if (sender.IsAlive() || sender.IsOut || _state != WorldState::InGame) return;
    // If he asks too early, the wish is kept and Pass fulfils it. Dead since 100 with a wait of
    // 10, he may ask at 104 and returns with the first Pass at 110 or later.
    sender.WantsToReturn = true;
    if (_now >= sender.DiedAt + _rules.Resurrection) Return(sender);
}

void GameRoom::Return(Player& player) {
    player.WantsToReturn = false;
    SetHealth(player, _rules.Health);
    for (const auto& [id, other] : _players)
        if (other.Watches) Introduce(player, other);
}

// --- The course of the game

void GameRoom::BreakEgg(Team team, Team by) {
    _brokenEggs[team] = by;
    BrokenEggMessage broken;
    broken.KillingTeam = by;
    broken.LosingTeam = team;
    TellAll(broken);
    // Puts out the whole team, the living too. Health is set directly instead of through
    // SetHealth, so no health messages go out, and the end is decided once, when the whole team is
    // out.
    for (auto& [id, player] : _players) {
        if (player.Watches || player.Hello.Team != team) continue;
        player.IsOut = true;
        player.DiedAt = _now;
        player.Health = 0;
        player.Things.clear();
        player.Worn.clear();
        DisconnectMessage gone;
        gone.UserId = id;
        TellWatchers(gone);
    }
    EndIfDecided();
}

// A team stands as long as one member isn't out. Those who wait to return or have lost their line
// still count.
std::set<Team> GameRoom::Standing() const {
    std::set<Team> teams;
    for (const auto& [id, player] : _players)
        if (!player.Watches && !player.IsOut) teams.insert(player.Hello.Team);
    return teams;
}

bool GameRoom::IsReady() const {
    size_t players = 0;
    std::set<Team> teams;
    for (const auto& [id, player] : _players) {
        if (!IsShown(player)) continue;
        players++;
        teams.insert(player.Hello.Team);
    }
    // A full room starts at once, one that isn't full only after the wait. With 4 teams of 2, the
    // 8th player starts the game, while 3 players in two teams have to wait.
    if (players == _map.SpawnPoints.size() * size_t(TeamSize())) return teams.size() >= FewestTeams;
    return teams.size() >= FewestTeams && _now > _opened + _rules.LongestWait;
}

void GameRoom::Start() {
    if (!IsGame() || _state != WorldState::Pending) return;
    _state = WorldState::InGame;
    // Makes the first drop of each source due now, so it falls in the same Pass that starts the
    // game.
    std::ranges::fill(_nextDrops, _now);
    TellAll(StartGameMessage());
    for (auto& [id, player] : _players) {
        if (player.Watches) continue;
        SetHealth(player, _rules.Health);
        if (Type != MultiplayerType::SnowballFight) continue;
        for (const MinigameItem& item : _rules.Snowballs) {
            // Entered in the room's list and told to the player, so that both sides agree on what
            // he has.
            Add(player.Things, item);
            ReceiveItemMessage given;
            given.UserId = id;
            given.Item = item;
            Tell(player, given);
        }
    }
}

// Can be called after any change, since it does nothing outside a running game. If the last two
// teams fall together, no team stands and nobody wins.
void GameRoom::EndIfDecided() {
    if (_state != WorldState::InGame) return;
    const std::set<Team> standing = Standing();
    if (standing.size() > 1) return;
    _state = WorldState::GameEnded;
    std::vector<const Player*> ranking;
    for (const auto& [id, player] : _players)
        if (!player.Watches) ranking.push_back(&player);
    // Who stood longer comes first.
    std::ranges::stable_sort(ranking, std::greater(),
                             [this](const Player* player) { return player->IsOut ? player->DiedAt : _now + 1; });
    EndGameMessage end;
    for (const Player* player : ranking) {
        PlayerResultData& result = end.Results.emplace_back();
        result.UserId = player->Hello.UserId;
        result.Team = player->Hello.Team;
        result.NickName = player->Hello.NickName;
        // The team decides: a beaten player wins too if his team still stands.
        result.IsWinner = standing.contains(result.Team);
        result.Reward = result.IsWinner ? _rules.WinnersReward : _rules.LosersReward;
    }
    // Ended may be unset. It hears the result before the players do.
    if (Ended) Ended(end);
    TellAll(end);
}

void GameRoom::Pass(double now) {
    // The clock comes first, since the steps below and the methods they call read _now.
    _now = now;
    if (!IsGame()) return;
    if (_state == WorldState::Pending && IsReady()) Start();
    if (_state == WorldState::InGame) {
        RunDistributors();
        RunDropPoints();
    }
    // Collected first and removed afterwards, because Leave erases from _players and would break
    // the loop.
    std::vector<int64_t> givenUp;
    for (auto& [id, player] : _players) {
        if (player.WantsToReturn && now >= player.DiedAt + _rules.Resurrection) Return(player);
        if (!player.Line && now > player.LostAt + _rules.KeptPlace) givenUp.push_back(id);
    }
    for (int64_t id : givenUp) Leave(id);
}

}  // namespace Vantor::Cubora
