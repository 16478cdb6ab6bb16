#include "network/p2p/ChangeOutbox.h"

#include <algorithm>
#include <ranges>

#include "frame/DebugVantor.h"
#include "frame/events/IEngineEvents.h"
#include "frame/events/Signal.h"
#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/TaskErrors.h"
#include "items/Item.h"
#include "items/ItemSet.h"
#include "network/PlayerCodes.h"
#include "network/minigames/DataMapper.h"
#include "network/p2p/ClientCallbacks.h"
#include "network/p2p/FromOthers.h"
#include "network/p2p/GuestRecords.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/Peer2PeerManager.h"
#include "network/p2p/ServerCallbacks.h"
#include "network/p2p/SharedTiles.h"
#include "network/p2p/TileEntityCallbacks.h"
#include "network/p2p/controllers/ChunkEventController.h"
#include "network/p2p/controllers/TileEventController.h"
#include "network/transport/RelayEvents.h"
#include "network/transport/RelayNetwork.h"
#include "player/building/IBuildManager.h"
#include "shared/types/BlockDatas.h"
#include "shared/types/PlayerData.h"
#include "tileentities/Bed.h"
#include "tileentities/Door.h"
#include "tileentities/ITileEntityManager.h"
#include "tileentities/Stacks.h"
#include "tileentities/TileKinds.h"
#include "world/blocks/BlockActions.h"
#include "world/blocks/BlockHelper.h"
#include "world/blocks/BlockMeaning.h"
#include "world/blocks/DropSet.h"
#include "world/blocks/Is.h"
#include "world/storage/CellChanges.h"
#include "world/storage/EvolvedBlocks.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

constexpr size_t MostCellsOfAnEvent = 4096;
// What the host says may be older than what others do at that moment, which he repeats as soon as he hears it.
constexpr int64_t TicksUntilBelieved = 20;
// More than anybody gets in a moment by hand. What a blast throws out is in nobody's backpack yet.
constexpr size_t MostStacksOfAMoment = 64;

void ChangeOutbox::Open() {
    _container->EngineEvents()->OnTick().Subscribe(this, [this](int64_t tick) {
        _tick = tick;
        BelieveHost();
        SendChanges();
        SendRepetitions();
    });
    _current = this;
}

void ChangeOutbox::Close() {
    if (Current() != this) return;
    SettleOwn();
    _current = nullptr;
    DropSubscriptions();
    ForgetSent();
}

void ChangeOutbox::ForgetSent() {
    _blocks.Clear();
    _hostsWords.clear();
    _second.clear();
    std::lock_guard lock(_lock);
    _repeated.clear();
}

void ChangeOutbox::NoteGot(Vector3iD cell, const SharedBlocks::Stacks& loot) {
    if (ChangeOutbox* shared = Current()) shared->_blocks.OnGot(cell, loot);
}

void ChangeOutbox::NoteGot(Vector3iD cell, ItemId one) {
    if (Current()) NoteGot(cell, {ItemSet::GetItemClone(one, 0)});
}

void ChangeOutbox::NotePaid(const std::vector<Vector3iD>& cells, const Item* paid) {
    if (ChangeOutbox* shared = Current()) shared->_blocks.OnPaid(cells, paid ? Stacks::Copy(*paid, 1) : nullptr);
}

void ChangeOutbox::OnceItHolds(Vector3iD cell, std::function<void()> then) {
    ChangeOutbox* shared = Current();
    if (!shared || !shared->_blocks.IsAhead(cell)) return then();
    shared->_blocks.OnceItHolds(cell, std::move(then));
}

void ChangeOutbox::Note(Vector3iD cell, const BlockData& before) {
    if (Untold::Is(cell)) return;
    if (!FromOthers::Now()) return _blocks.OnChanged(cell, before);
    if (_container->GameData()->IsPeer2PeerServer) Repeat(cell);
}

void ChangeOutbox::Repeat(Vector3iD cell) {
    std::lock_guard lock(_lock);
    _repeated.insert(cell);
}

// --- What this device tells

static void Add(WorldChangeEvent& event, int32_t number, const SharedBlocks::Deed& deed, bool tellsStakes) {
    for (const auto& [place, before, after] : deed.Cells) {
        event.Data.push_back({place.Pos, after});
        event.Origins.push_back({*before, &place != &deed.Cells[0].Place});
    }
    if (!tellsStakes) return;
    for (const auto& stack : deed.Got) event.Stakes.push_back({number, false, DataMapper::Convert(stack.get())});
    for (const auto& stack : deed.Paid) event.Stakes.push_back({number, true, DataMapper::Convert(stack.get())});
}

void ChangeOutbox::SendChanges() {
    const bool comesBack = RelayNetwork::ConnectionId() != 0;
    std::vector<SharedBlocks::Deed> news = _blocks.TakeNews(comesBack);
    if (!news.empty()) _container->Network()->Peer2PeerManager()->SendWithRecord();
    Tell(std::move(news), GlobalTargets::Everyone, comesBack);
}

void ChangeOutbox::SendRepetitions() {
    std::unordered_set<Vector3iD> cells;
    {
        std::lock_guard lock(_lock);
        cells.swap(_repeated);
    }
    std::vector<SharedBlocks::Deed> standing;
    for (const Vector3iD& cell : cells) {
        const BlockDataPosition now = _container->World()->CellAt(cell);
        if (!now.Chunk) continue;  // whoever needs the column asks for it
        standing.push_back({.Cells = {{cell, now.BlockData(), now.BlockData()}}});
    }
    Tell(std::move(standing), GlobalTargets::AllClients, false);
}

static void FollowUp(const std::vector<SharedBlocks::Deed>& made) {
    for (const SharedBlocks::Deed& deed : made)
        for (const auto& then : deed.Then) LogErrorsOf(then);
}

void ChangeOutbox::Tell(std::vector<SharedBlocks::Deed> news, GlobalTargets targets, bool comesBack) {
    const auto dimensionOf = [](const SharedBlocks::Deed& deed) { return deed.Cells[0].Place.Dim; };
    std::ranges::sort(news, {}, dimensionOf);
    while (!news.empty()) {
        auto event = WorldChangeEvent::Create(targets);
        const int16_t dimension = dimensionOf(news.back());
        event.Dimension = DimensionType(dimension);
        std::vector<SharedBlocks::Deed> told;
        while (!news.empty() && dimensionOf(news.back()) == dimension && event.Data.size() < MostCellsOfAnEvent) {
            Add(event, int32_t(told.size()), news.back(), Rules::IsGuest(*_container->GameData()));
            told.push_back(std::move(news.back()));
            news.pop_back();
        }
        if (comesBack)
            _blocks.OnSent(std::move(told));
        else
            FollowUp(told);
        event.Send();
    }
}

// --- What is heard

static std::vector<SharedBlocks::Deed> DeedsOf(const WorldChangeEvent& event) {
    std::vector<SharedBlocks::Deed> deeds;
    for (size_t i = 0; i < event.Data.size(); i++) {
        SharedBlocks::Cell cell{{event.Data[i].WorldPos, int16_t(event.Dimension)}, {}, event.Data[i].Block};
        if (!event.Origins.empty()) cell.Before = event.Origins[i].Found;
        if (deeds.empty() || event.Origins.empty() || !event.Origins[i].IsWithFormer) deeds.emplace_back();
        deeds.back().Cells.push_back(cell);
    }
    for (const auto& [number, isPaid, item] : event.Stakes | std::views::take(MostStacksOfAMoment)) {
        SharedBlocks::Deed& deed = deeds.at(size_t(number));
        if (auto stack = DataMapper::Convert(item)) (isPaid ? deed.Paid : deed.Got).push_back(std::move(stack));
    }
    return deeds;
}

// A guest changes what he was given; elsewhere the host's cell stands, and everybody is told so.
static bool MayChange(const GameData& game, int64_t guest, const SharedBlocks::Deed& deed) {
    if (!game.IsPeer2PeerServer) return true;
    const ChunkEventController& land = Peer2PeerManager::Current().ServerRpc().Chunk();
    return std::ranges::all_of(deed.Cells, [&](const SharedBlocks::Cell& cell) {
        return land.WasSent(guest, BlockHelper::WorldToChunk2iPosition(cell.Place.Pos, cell.Place.Dim));
    });
}

// What falls out of a block, which is mostly what it costs. Of several cells, one stands for all. Out of a liquid
// nothing does.
static GuestRecords::Stacks WorthOf(const BlockData& block, DropSet& drops) {
    const ItemId id = block.ItemId();
    if (Is::Liquid(id) || (id == ItemId::Painting && block.AdditionalData() > 0)) return {};
    if (Is::DoorType(id) ? block.DecorId() & Door::UpperHalf : id == ItemId::Bed && block.DecorId() != Bed::Foot)
        return {};
    auto stacks = drops.GetDrop(id, block.DecorId(), BlockOf(block).SilkTouch(), nullptr, block.AdditionalData());
    std::erase(stacks, nullptr);
    return stacks;
}

// Until a guest hears that something never happened, he thinks that he has what fell out, and has paid for what he
// built. And he has yet to hear of what he gets besides.
static void NoteDeeds(const std::string& guest, const std::vector<SharedBlocks::Deed>& undone,
                      GuestRecords::Stacks gets, GameData& game) {
    const bool getsMore = !gets.empty();
    if (getsMore) GuestRecords::Move(game.GetPlayerData(guest)->InventoryItems, {}, gets);
    GuestRecords::Stacks had;
    if (!undone.empty() && game.WorldData.GameType == GameType::Survival) {
        DropSet drops(game);
        for (const SharedBlocks::Deed& deed : undone) {
            std::ranges::copy(deed.Got, std::back_inserter(had));
            std::ranges::copy(deed.Paid, std::back_inserter(gets));
            if (!deed.Got.empty() || !deed.Paid.empty()) continue;
            for (const auto& [place, before, after] : deed.Cells) {  // what fell out was told too late
                if (!before || Helper::IsSameKind(*before, after)) continue;
                if (had.size() + gets.size() > MostStacksOfAMoment) break;
                std::ranges::copy(WorthOf(*before, drops), std::back_inserter(had));
                std::ranges::copy(WorthOf(after, drops), std::back_inserter(gets));
            }
        }
    }
    Peer2PeerManager::Current().Records().OnDeed(guest, std::move(had), std::move(gets), getsMore);
}

// A hostile event may name a cell again and again.
using PlaceSet = std::unordered_set<Vector3iD>;

// Of containers that stand there by the common order.
static PlaceSet BrokenBy(const SharedBlocks::Deed& deed, const SharedBlocks& blocks) {
    PlaceSet places;
    for (const SharedBlocks::Cell& cell : deed.Cells) {
        const ItemId former = blocks.Ordered(cell.Place).value_or(BlockDatas::AirBlock).ItemId();
        if (SharedTiles::NameOf(former) && TileKindOf(former) != TileKindOf(cell.After.ItemId()))
            places.insert(cell.Place);
    }
    return places;
}

// Where a container stands that goes, or another one comes.
static PlaceSet ReplacedContainers(const std::vector<SharedBlocks::Cell>& writes, IWorld& world) {
    PlaceSet places;
    for (const SharedBlocks::Cell& write : writes) {
        const BlockDataPosition cell = world.CellAt(write.Place);
        const ItemId former = cell.BlockData().ItemId(), next = write.After.ItemId();
        if (cell.Chunk && TileKindOf(former) != TileKindOf(next) &&
            (SharedTiles::NameOf(former) || SharedTiles::NameOf(next)))
            places.insert(write.Place);
    }
    return places;
}

void ChangeOutbox::Write(const std::vector<SharedBlocks::Cell>& writes) {
    const PlaceSet replaced = ReplacedContainers(writes, *_container->World());
    CellChanges::Write(writes);
    for (const Vector3iD& place : replaced) Peer2PeerManager::Current().TileEntityRpc().OnReplaced(place);
}

void ChangeOutbox::OnOthers(const WorldChangeEvent& event) {
    std::vector<SharedBlocks::Cell> writes;
    std::vector<SharedBlocks::Deed> undone;
    GameData& game = *_container->GameData();
    const bool isHosts = RelayNetwork::IsHost(event.RaisedBy), isHost = Rules::IsHost(game);
    const std::string player = Helper::DecodePlayerId(event.RaisedBy);
    // Anybody in the room is heard, also who never shakes hands.
    Peer2PeerManager& session = Peer2PeerManager::Current();
    const bool isKnown = !isHost || session.Find(player);
    bool isRefused = false;
    PlaceSet broken;
    for (const SharedBlocks::Deed& deed : DeedsOf(event)) {
        for (const SharedBlocks::Cell& cell : deed.Cells) _hostsWords.erase(cell.Place);
        const bool isAllowed = isKnown && MayChange(game, event.RaisedBy, deed);
        isRefused |= !isAllowed;
        PlaceSet containers = BrokenBy(deed, _blocks);
        if (isAllowed && _blocks.OnOthers(deed, writes)) {
            broken.merge(containers);
            continue;
        }
        for (const auto& [place, before, after] : deed.Cells) {
            if (game.IsPeer2PeerServer) Repeat(place);
            if (isHosts) _hostsWords[place] = {after, _tick + TicksUntilBelieved};
        }
        if (isHost && isKnown) undone.push_back(deed);
    }
    if (isRefused) DebugVantor::LogWarning("A guest changed land that he hasn't seen");
    if (isHosts)  // what he says holds in land that is on its way, which he may have sent with it
        for (SharedBlocks::Cell& write : writes) write.Before.reset();
    GuestRecords::Stacks rest;
    for (const Vector3iD& place : broken)
        std::ranges::move(session.TileEntityRpc().OnBrokenByOthers(place), std::back_inserter(rest));
    Write(writes);
    if (!isHost || !isKnown) return;
    NoteDeeds(player, undone, std::move(rest), game);
    std::vector<Vector3iD>& second = _second[event.RaisedBy];
    second.clear();
    for (const SharedBlocks::Deed& deed : undone)
        for (const SharedBlocks::Cell& cell : deed.Cells)
            if (second.size() < MostCellsOfAnEvent) second.push_back(cell.Place);
}

bool ChangeOutbox::WasSecond(int64_t guest, Vector3iD cell) const {
    const auto last = _second.find(guest);
    return last != _second.end() && std::ranges::count(last->second, cell) > 0;
}

void ChangeOutbox::BelieveHost() {
    std::vector<SharedBlocks::Cell> writes;
    std::erase_if(_hostsWords, [&](const auto& entry) {
        const auto& [place, word] = entry;
        if (_tick < word.Holds) return false;
        if (!_blocks.IsAhead(place)) writes.push_back({place, {}, word.Block});
        return true;
    });
    Write(writes);
}

std::optional<SharedBlocks::Deed> ChangeOutbox::Undo(const Item& wanted) {
    IWorld& world = *_container->World();
    world.SettleHook.Raise();  // it may be falling
    SendChanges();
    auto deed = _blocks.TakePaid(wanted);
    if (!deed) return deed;
    for (const auto& [place, before, after] : deed->Cells) {
        const BlockDataPosition cell = world.CellAt(place);
        if (Helper::IsSameKind(cell.BlockData(), *before)) continue;  // it went with its other half
        if (cell.BlockData().ItemId() != before->ItemId()) {
            EvolvedBlocks updated;
            _container->GeneralBuildManager()->Dig(updated, place.Pos, nullptr, {.drop = false});
            world.RaiseUpdatedBlockEvents(updated);
        }
        if (before->ItemId() == ItemId::Air) continue;
        const BlockData left = cell.SetBlock(*before, {.Render = true});
        BlockActions::Announce(cell, left, *before, *_container);
    }
    return deed;
}

void ChangeOutbox::SettleOwn() {
    if (!_container->World() || !Rules::IsHost(*_container->GameData())) return;
    _container->World()->SettleHook.Raise();
    SendChanges();
    while (_blocks.Unheard() > 0) SettleOldest();
}

void ChangeOutbox::SettleOldest() {
    std::vector<SharedBlocks::Cell> writes;
    const std::vector<SharedBlocks::Deed> undone = _blocks.OnOwnHeard(writes);
    Write(writes);
    Peer2PeerManager& session = *_container->Network()->Peer2PeerManager();
    FollowUp(_blocks.Made());
    for (const SharedBlocks::Deed& deed : undone) session.TileEntityRpc().GiveBack(deed);
    session.TileEntityRpc().DropLateRest();
    for (const auto& then : _blocks.TakeAwaited()) LogErrorsOf(then);
    if (Rules::IsGuest(*_container->GameData()))
        for (const SharedBlocks::Cell& write : writes)
            if (SharedTiles::NameOf(write.After.ItemId()))
                session.ClientRpc().TileEventController().Ask(write.Place.Pos, write.After.ItemId());
    if (!undone.empty()) session.SendWithRecord();
}

void ChangeOutbox::OnOwnHeard(const WorldChangeEvent& event) {
    SettleOldest();
    IBuildManager& builder = *_container->GeneralBuildManager();
    for (const auto& change : event.Data) {
        const Vector3iD place(change.WorldPos, int16_t(event.Dimension));
        _hostsWords.erase(place);
        // Meanwhile somebody may have taken the ground from under what was built, or have built where it was gone.
        for (Vector3i step : {Vector3i::Zero, Vector3i::Up}) builder.CheckFallingBlock(place.Pos + step, false);
    }
}

}  // namespace Vantor::Cubora
