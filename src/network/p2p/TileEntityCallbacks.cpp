#include "network/p2p/TileEntityCallbacks.h"

#include "common/Utils.h"
#include "entities/ai/IDropManager.h"
#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/ThreadProcessor.h"
#include "items/Item.h"
#include "network/PlayerCodes.h"
#include "network/p2p/Belongings.h"
#include "network/p2p/ChangeOutbox.h"
#include "network/p2p/ClientCallbacks.h"
#include "network/p2p/FromOthers.h"
#include "network/p2p/GuestRecords.h"
#include "network/p2p/NetworkPlayerProxy.h"
#include "network/p2p/Peer2PeerHelper.h"
#include "network/p2p/Peer2PeerManager.h"
#include "network/p2p/controllers/TileEventController.h"
#include "network/transport/RelayNetwork.h"
#include "player/IClientPlayerController.h"
#include "player/ItemHandling.h"
#include "shared/coding/ByteReader.h"
#include "tileentities/BrewingStand.h"
#include "tileentities/Campfire.h"
#include "tileentities/ContentsLock.h"
#include "tileentities/IBaseTileEntityManager.h"
#include "tileentities/ITileEntityManager.h"
#include "tileentities/ItemContainer.h"
#include "tileentities/Stacks.h"
#include "tileentities/TileKinds.h"
#include "world/blocks/BlockHelper.h"
#include "world/storage/DiffController.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

using SharedTiles::PlaceOf;

// Steps that a player goes for the meal that he laid on a fire.
constexpr float MostStepsToAMeal = 32;
constexpr int64_t TicksUntilAMealIsTheHosts = 100;
constexpr size_t MostNotedAsFilled = 16;

// What the host is sending to this guest may be older than the change.
void NoteForColumns(const UpdateTileEntityEvent& event) {
    if (event.Dimension == DimensionType::Upper && Rules::IsGuest(*IServiceLocator::Current().GameData()))
        Peer2PeerManager::Current().ClientRpc().TileEventController().NoteChange(event.WorldPos,
                                                                                 SharedTiles::BlockOf(event));
}

SharedContents::Settles OwnSettles() {
    using enum SharedContents::Settles;
    return Rules::IsHost(*IServiceLocator::Current().GameData()) ? AtOnce : WhenHeard;
}

// Of a guest, on the host.
void KeepMoved(const std::string& guest, const SharedContents::Stacks& gave, const SharedContents::Stacks& got) {
    GuestRecords::Move(IServiceLocator::Current().GameData()->GetPlayerData(guest)->InventoryItems, gave, got);
    if (const auto player = Peer2PeerManager::Current().Find(guest)) player->IsNewcomer = false;
}

}  // namespace

void TileEntityCallbacks::Listen() {
    _contents.Clear();
    _machines.Clear();
    _filled.clear();
    RelayNetwork::RegisterEventListener<UpdateTileEntityEvent>(
        Engine::Ref<IRelayMessageListener<UpdateTileEntityEvent>>(this));
}

// What it holds may be on its way to the ground, and the block gone.
SharedTile TileEntityCallbacks::Find(const UpdateTileEntityEvent& event) const {
    const std::shared_ptr<ITileEntity> broken = _contents.Broken(PlaceOf(event));
    if (!broken) return SharedTiles::Find(event);
    const SharedTileKind* kind = SharedTiles::KindOf(*broken);
    return kind->ToldAs == TileEntityType(event.TileEntityType) ? SharedTile{kind, broken} : SharedTile{};
}

SharedContents::Stacks TileEntityCallbacks::Repeat(const UpdateTileEntityEvent& event) const {
    const SharedTile tile = Find(event);
    if (!tile) return SharedTiles::AddedBy(event);  // another kind of container
    if (!SharedTiles::IsName(event)) return tile.Kind->Repeat(*tile.Entity, event);
    tile.Entity->SetTileName(event.ItemName);
    return {};
}

// --- Sending

void TileEntityCallbacks::Send(TileDeed deed) {
    if (!RelayNetwork::IsConnected() || RelayNetwork::ConnectionId() == 0) return;
    Peer2PeerManager::Current().SendWithRecord();
    if (ChangeOutbox* blocks = ChangeOutbox::Current()) blocks->SendChanges();
    const UpdateTileEntityEvent& event = deed.Event;
    NoteForColumns(event);
    const auto remember = [&]() -> SharedContents::Past {
        if (deed.Before) return deed.Before;
        const SharedTile tile = SharedTiles::Find(event);
        return tile ? tile.Kind->Remember(tile.Entity) : [] {};
    };
    if (!deed.Redo) deed.Redo = [this, event] { return Repeat(event); };
    // Whatever a cauldron held, nobody else has it.
    const bool isCauldron = TileEntityType(event.TileEntityType) == TileEntityType::Cauldron;
    const auto inVain = [=, hands = deed.Hands] { return isCauldron ? hands : SharedTiles::AddedBy(event); };
    _contents.OnOwn(PlaceOf(event), std::move(deed.Redo), inVain, std::move(deed.Hands), remember);
    event.Send();
}

void TileEntityCallbacks::SendUpdateChest(ItemContainer& container, const Item& item, int count,
                                          BackpackEventType eventType) {
    if (eventType == BackpackEventType::Add) NoteFilled(container);
    if (!container.Place().DimIsSet) return;  // in a cart
    TileDeed deed = SharedTiles::Change(container, item, count, eventType);
    if (deed.Event.Count > 0) Send(std::move(deed));
}
void TileEntityCallbacks::SendUpdateFurnace(Furnace& furnace, const Item* item, int count, FurnaceEventType eventType) {
    Send(SharedTiles::Change(furnace, item, count, eventType));
}
void TileEntityCallbacks::SendUpdateBrewingStand(BrewingStand& stand, const Item* item, int count,
                                                 BrewingStandEventType eventType) {
    Send(SharedTiles::Change(stand, item, count, eventType));
}
void TileEntityCallbacks::SendFood(Campfire& campfire, const Item& food, BackpackEventType eventType) {
    Send(SharedTiles::Change(campfire, food, eventType));
}

void TileEntityCallbacks::SendSpilled(const std::shared_ptr<ITileEntity>& container, bool stays) {
    const SharedTileKind* kind = SharedTiles::KindOf(*container);
    if (!kind || !kind->Empty) return;
    const Vector3iD place = SharedTiles::PlaceOf(*container);
    if (!place.DimIsSet) return;  // in a cart
    {
        Spilled spilled{place, kind, container, kind->Remember(container), kind->Empty(*container), stays};
        std::lock_guard lock(_spilledLock);
        _spilled.push_back(std::move(spilled));
    }
    if (ThreadProcessor::IsInMainThread()) TellSpilled();
}

// A worker may have removed the block by now, or built another such block in its place.
static bool IsBlockGone(const ITileEntity& container, const SharedTileKind& kind, Vector3iD place) {
    IServiceLocator& locator = IServiceLocator::Current();
    const BlockDataPosition cell = locator.World() ? locator.World()->CellAt(place) : BlockDataPosition();
    if (!cell.Chunk) return true;
    const ItemId block = cell.BlockData().ItemId();
    const auto standing = locator.TileEntityManager()->GetTileEntity(block, place);
    return SharedTiles::NameOf(block) != kind.ToldAs || (standing && standing.get() != &container);
}

static SharedContents::Change TakeAll(const SharedTileKind* kind, const std::shared_ptr<ITileEntity>& container) {
    return [kind, container] {
        SharedContents::Stacks all;
        for (const TileDeed& deed : kind->Empty(*container))
            std::ranges::move(kind->Repeat(*container, deed.Event), std::back_inserter(all));
        return all;
    };
}

void TileEntityCallbacks::TellSpilled() {
    std::vector<Spilled> all;
    {
        std::lock_guard lock(_spilledLock);
        all.swap(_spilled);
    }
    if (!RelayNetwork::IsConnected()) return;
    for (auto& [place, kind, container, past, deeds, stays] : all) {
        for (TileDeed& deed : deeds) {
            deed.Before = past;
            Send(std::move(deed));
        }
        if (stays) continue;
        int64_t toldWith = 0;
        if (ChangeOutbox* blocks = ChangeOutbox::Current()) {
            const bool isGone = IsBlockGone(*container, *kind, place);
            if (isGone) blocks->SendChanges();
            toldWith = blocks->Blocks().Heard() + int64_t(blocks->Blocks().Unheard()) + (isGone ? 0 : 1);
        }
        _contents.OnBroken(
            place, container, TakeAll(kind, container), [past] { return past; }, toldWith);
    }
}

void TileEntityCallbacks::SendName(const std::shared_ptr<ITileEntity>& container) {
    const SharedTileKind* kind = container ? SharedTiles::KindOf(*container) : nullptr;
    const auto told = kind ? kind->ToldAs : std::nullopt;
    const bool holdsItems =
        told == TileEntityType::Chest || told == TileEntityType::Furnace || told == TileEntityType::BrewingStand;
    if (holdsItems && !container->TileName().empty()) Send(SharedTiles::Name(*container));
}

void TileEntityCallbacks::SendUpdateItemFrame(const std::shared_ptr<ItemFrame>& frame, FrameDeed deed) {
    Send(SharedTiles::State(frame, deed));
}
void TileEntityCallbacks::SendUpdateSign(Sign& sign) {
    Send(SharedTiles::State(sign));
}
void TileEntityCallbacks::SendUpdateCauldron(Cauldron& cauldron, const SharedContents::Stacks& got,
                                             const SharedContents::Stacks& paid) {
    Send(SharedTiles::State(cauldron, got, paid));
}
void TileEntityCallbacks::SendUpdateMobSpawner(MobSpawner& spawner) {
    Send(SharedTiles::State(spawner));
}

// --- Receiving

bool TileEntityCallbacks::IsGone(const UpdateTileEntityEvent& event) const {
    const Vector3iD place = PlaceOf(event);
    IWorld* world = IServiceLocator::Current().World();
    ChangeOutbox* changes = ChangeOutbox::Current();
    if (!changes || !world || !IsFilled(world->CellAt(place).Chunk)) return false;
    const auto known = changes->Blocks().Ordered(place);
    return known && SharedTiles::NameOf(known->ItemId()) != TileEntityType(event.TileEntityType);
}

void TileEntityCallbacks::DropLateRest() {
    ChangeOutbox* blocks = ChangeOutbox::Current();
    if (!blocks) return;
    for (auto& [place, rest] : _contents.ForgetBroken(blocks->Blocks().Heard()))
        Settle({{}, {}, {}, std::move(rest)}, place.Pos);
}

void TileEntityCallbacks::OnUpdate() {
    TellSpilled();
    _machines.Step();
    DropLateRest();
}

void TileEntityCallbacks::OnEvent(const UpdateTileEntityEvent& event) {
    TellSpilled();
    IServiceLocator& locator = IServiceLocator::Current();
    const SharedTile tile = locator.World() ? Find(event) : SharedTile();
    NoteForColumns(event);
    if (event.Dimension == DimensionType::Upper) NoteForMachines(event, tile);
    if (event.RaisedBy == RelayNetwork::ConnectionId()) return OnOwnHeard(event);
    if (!locator.World() || !locator.LocalPlayer()) return;
    OnOthers(event);
}

void TileEntityCallbacks::OnOthers(const UpdateTileEntityEvent& event) {
    const std::string player = Helper::DecodePlayerId(event.RaisedBy);
    const SharedTile tile = Find(event);
    const Vector3iD place = PlaceOf(event);
    const bool isGone = IsGone(event);
    ChangeOutbox* changes = ChangeOutbox::Current();
    SharedBlocks* blocks = changes ? &changes->Blocks() : nullptr;
    // This player may have built another container there, of which they don't know.
    const auto theirs = blocks ? blocks->MadeByOthers(place) : std::nullopt;
    const bool isHere = tile && (!theirs || TileKindOf(theirs->ItemId()) == TileKindOf(tile.Kind->Block));
    if (isHere && !isGone)
        Apply(event, player);
    else if (!isGone && blocks && blocks->OnceItStands(place, [this, event] { OnOthers(event); }))
        return;
    else if (Rules::IsHost(*IServiceLocator::Current().GameData()))
        OnOthersTooLate(event, player);
}

void TileEntityCallbacks::NoteForMachines(const UpdateTileEntityEvent& event, const SharedTile& tile) {
    const bool isGuest = Rules::IsGuest(*IServiceLocator::Current().GameData());
    if (isGuest || _machines.IsPending(event.WorldPos) || (tile && tile.Kind->DecidedBy == Decider::Host))
        _machines.OnChange(event.WorldPos, tile ? tile.Kind->Block : ItemId::Void);
}

void TileEntityCallbacks::OnOwnHeard(const UpdateTileEntityEvent& event) {
    const Vector3iD place = PlaceOf(event);
    ChangeOutbox* changes = ChangeOutbox::Current();
    const auto theirs = changes ? changes->Blocks().MadeByOthers(place) : std::nullopt;
    const bool isGone = theirs && !SharedTiles::NameOf(theirs->ItemId());
    Settle(_contents.OnOwnHeard(place, isGone, OwnSettles()), event.WorldPos);
}

void TileEntityCallbacks::Apply(const UpdateTileEntityEvent& event, const std::string& player) {
    SharedContents::Settlement settlement;
    {
        const FromOthers scope;
        const ContentsLock lock;
        settlement = _contents.OnOthers(
            PlaceOf(event), [this, event] { return Repeat(event); }, OwnSettles());
    }
    if (Rules::IsHost(*IServiceLocator::Current().GameData())) {
        KeepMoved(player, SharedTiles::AddedBy(event), settlement.Others);
        SharedContents::Stacks taken = SharedTiles::TakenBy(event);
        const bool isKnown = !taken.empty() || event.Item.ItemId != ItemId::Void;  // else he took whatever he found
        Peer2PeerManager::Current().Records().OnDeed(player, std::move(taken),
                                                     isKnown ? settlement.Others : SharedContents::Stacks());
    }
    IWorld& world = *IServiceLocator::Current().World();
    if (Chunk* chunk = world.GetChunk(event.WorldPos, int16_t(event.Dimension))) chunk->MarkAsChanged(true);
    Settle(std::move(settlement), event.WorldPos);
}

// The host's land has no such container: it was broken, and whoever broke it has what it held. Or the land isn't
// loaded.
void TileEntityCallbacks::OnOthersTooLate(const UpdateTileEntityEvent& event, const std::string& player) const {
    Peer2PeerManager& session = Peer2PeerManager::Current();
    if (IsGone(event))
        return session.Records().OnDeed(player, SharedTiles::TakenBy(event), SharedTiles::AddedBy(event));
    KeepMoved(player, SharedTiles::AddedBy(event), SharedTiles::TakenBy(event));
    session.Records().OnDeed(player, {}, {});
    // Nobody else can tell the host later, who keeps the world.
    if (event.Dimension != DimensionType::Upper) return;
    session.Helper().SendTileEntityRequest(event.WorldPos, SharedTiles::BlockOf(event), event.RaisedBy);
}

void TileEntityCallbacks::NoteFilled(ItemContainer& container) {
    std::erase_if(_filled, [&](const auto& noted) { return noted.expired() || noted.lock().get() == &container; });
    if (_filled.size() == MostNotedAsFilled) _filled.erase(_filled.begin());
    _filled.push_back(std::static_pointer_cast<ItemContainer>(container.shared_from_this()));
}

SharedContents::Stacks TileEntityCallbacks::OnBrokenByOthers(Vector3iD place) {
    IServiceLocator& locator = IServiceLocator::Current();
    std::shared_ptr<ITileEntity> container = _contents.Broken(place);
    if (!container) container = locator.TileEntityManager()->GetTileEntity(locator.World()->CellAt(place));
    const SharedTileKind* kind = container ? SharedTiles::KindOf(*container) : nullptr;
    if (!kind || !kind->Empty) return {};
    SharedContents::Settlement settlement;
    {
        const FromOthers scope;
        const ContentsLock lock;
        settlement = _contents.OnOthers(place, TakeAll(kind, container), OwnSettles());
    }
    SharedContents::Stacks taken = std::exchange(settlement.Others, {});
    Settle(std::move(settlement), place.Pos);
    return taken;
}

void TileEntityCallbacks::OnReplaced(Vector3iD place) {
    IServiceLocator& locator = IServiceLocator::Current();
    const auto standing = locator.TileEntityManager()->GetTileEntity(locator.World()->CellAt(place));
    const SharedTileKind* kind = standing ? SharedTiles::KindOf(*standing) : nullptr;
    const auto remember = [&] { return kind && kind->Remember ? kind->Remember(standing) : SharedContents::Past(); };
    SharedContents::Settlement settlement;
    {
        const FromOthers scope;
        const ContentsLock lock;
        settlement = _contents.OnReplaced(place, remember, OwnSettles());
    }
    Settle(std::move(settlement), place.Pos);
}

void TileEntityCallbacks::GiveBack(const SharedBlocks::Deed& deed) {
    Settle({deed.Got, deed.Paid, {}, {}}, deed.Cells[0].Place.Pos);
}

void TileEntityCallbacks::Settle(SharedContents::Settlement settlement, Vector3i place) {
    IServiceLocator& locator = IServiceLocator::Current();
    if (!locator.LocalPlayer()) return;
    auto& [had, gets, others, falls] = settlement;
    Belongings::Cancel(had, gets);
    Belongings::Cancel(had, falls);
    for (size_t i = 0; i < had.size(); i++) {
        const std::shared_ptr<Item> stack = had[i];
        int missing = Belongings::TakeBack(*stack, place);
        // He has put it away already, or built with it.
        for (auto filled = _filled.rbegin(); missing > 0 && filled != _filled.rend(); ++filled)
            if (const auto container = filled->lock(); container && container->IsInPlay())
                for (const auto& taken : Belongings::TakeFrom(*container, *Stacks::Copy(*stack, missing), true))
                    missing -= taken->StackCount();
        for (ChangeOutbox* blocks = ChangeOutbox::Current(); blocks && missing > 0; missing--) {
            auto undone = blocks->Undo(*stack);
            if (!undone) break;
            std::ranges::move(undone->Paid, std::back_inserter(gets));
            Belongings::Cancel(undone->Got, gets);
            std::ranges::move(undone->Got, std::back_inserter(had));
        }
    }
    for (const auto& stack : gets) Helper::TakeItemToBackpack(*locator.LocalPlayer(), stack, locator);
    for (const auto& stack : falls) locator.DropManager()->Drop(Utils::ToV3(place), stack, DropType::InstantPlace);
}

bool TileEntityCallbacks::GetsMeal(int64_t cook, int64_t ticksOfWaiting, Vector3i fire) const {
    IServiceLocator& locator = IServiceLocator::Current();
    const auto isNear = [&](const INetworkPlayer* player) {
        return player && (player->TrPosition() - Utils::ToV3(fire)).Length() <= MostStepsToAMeal;
    };
    const auto player = Peer2PeerManager::Current().Find(Helper::DecodePlayerId(cook));
    if (Rules::IsGuest(*locator.GameData()))  // who comes back isn't attached until he has his things from the host
        return player && player->IsOwner() && player->IsAttached() && isNear(locator.LocalPlayer().Get());
    return !player || player->IsOwner() || !isNear(player->Player()) || ticksOfWaiting > TicksUntilAMealIsTheHosts;
}

void TileEntityCallbacks::ForgetCook(const std::string& playerId) {
    const auto tiles = IServiceLocator::Current().TileEntityManager();
    int64_t cook = 0;
    if (!tiles || !Helper::CodePlayerId(playerId, cook)) return;
    const ContentsLock lock;
    for (const auto& entity : tiles->GetTileEntityManager(ItemId::Campfire)->Entities()) {
        auto& campfire = dynamic_cast<Campfire&>(*entity);
        Campfire::Slots slots = campfire.CookingItems();
        for (Campfire::Slot& slot : slots)
            if (slot.Cook == cook) slot.Cook = 0;
        if (slots != campfire.CookingItems()) campfire.Restore(slots);
    }
}

void TileEntityCallbacks::OnBrewed(const BrewingStand& stand) {
    if (Rules::IsHost(*IServiceLocator::Current().GameData()) && stand.Place().Dim == int16_t(DimensionType::Upper))
        _machines.OnChange(stand.WorldPos(), ItemId::Brewing_stand);
}

void TileEntityCallbacks::OnLearned(Vector3i place) {
    _machines.OnChange(place, ItemId::Void);
}

void TileEntityCallbacks::OnMachine(const ResponseTileEvent& event) {
    const Vector3iD place(Vector3i(event.X, event.Y, event.Z), int16_t(DimensionType::Upper));
    if (!_machines.OnRecord(place.Pos) || _contents.IsWaiting(place)) return;
    IServiceLocator& locator = IServiceLocator::Current();
    const BlockDataPosition cell = locator.World() ? locator.World()->CellAt(place) : BlockDataPosition();
    ByteReader record(event.TileData, sizeof(int32_t));  // behind the count
    if (!cell.Chunk || TileKindOf(ItemId(record.Int16())) != TileKindOf(cell.BlockData().InnerItemId()))
        return;  // it was dug meanwhile
    const FromOthers scope;
    const ContentsLock lock;
    DiffController::DeserializeTile(*cell.Chunk, locator, event.TileData);
}

}  // namespace Vantor::Cubora
