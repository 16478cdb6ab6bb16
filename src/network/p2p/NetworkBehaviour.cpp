/*
 * Ties the shared state of one player to his proxy in the session, in a different way on each
 * device. The owner's device writes into the state what the player has and wears, with the
 * belongings packed into a list of fixed length and, on a guest, a rest beside it. The host copies
 * what a guest tells into the world's record, and OnState then lets GuestRecords correct it. Every
 * device but the owner's shows the state on an avatar through the handlers of FollowState.
 * Attached has to find or create the proxy first, since Player and Avatar go through it.
 */
#include "network/p2p/NetworkBehaviour.h"

#include <ranges>

#include "frame/DebugVantor.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/TaskErrors.h"
#include "network/PlayerCodes.h"
#include "network/minigames/DataMapper.h"
#include "network/p2p/ChangeOutbox.h"
#include "network/p2p/GuestRecords.h"
#include "network/p2p/NetworkPlayerProxy.h"
#include "network/p2p/Peer2PeerManager.h"
#include "network/p2p/RestOfRecord.h"
#include "network/p2p/ServerCallbacks.h"
#include "network/p2p/TileEntityCallbacks.h"
#include "network/p2p/controllers/ChunkEventController.h"
#include "network/transport/RelayEvents.h"
#include "network/transport/RelayNetwork.h"
#include "player/Backpack.h"
#include "player/IArmor.h"
#include "player/IClientPlayerController.h"
#include "player/avatar/CameraController.h"
#include "player/avatar/remote/DummyPlayerController.h"
#include "shared/types/ArmorSlots.h"
#include "shared/types/PlayerData.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(NetworkBehaviour);

// Four pieces of armour travel by themselves. The shield on the arm goes first in the inventory, with this in place of
// a slot of the backpack.
constexpr int32_t OnTheArm = -2;

// Behind all belongings: how many of his deeds the player hasn't heard again, as the count of an empty stack with this
// in place of its slot. Until then another may have been first, and he have less or more.
constexpr int32_t OnTheWay = -4;
// This place is kept free for the OnTheWay mark, so a list that needs it has room for one stack
// less than its length.
constexpr size_t LastItem = decltype(RelayPlayerData::InventoryItems)::Length - 1;

INetworkPlayer* NetworkBehaviour::Player() const {
    const auto proxy = _proxy.lock();
    return proxy ? proxy->Player() : nullptr;
}
// Null without a proxy or a player, and also where the player is of another type, as the owner's
// own is; callers have to test it.
DummyPlayerController* NetworkBehaviour::Avatar() const {
    return dynamic_cast<DummyPlayerController*>(Player());
}

// --- Coming and going

void NetworkBehaviour::Attached() {
    const PlayerInitialSetting& settings = Settings();
    if (settings.PlayerId.empty()) return DebugVantor::LogError("settings.PlayerId is null or empty!");
    State().PlayerTransform.SetTransform(&GetTransform(), IsOwner());

    // On a guest the proxy of another player is created here. On the host it is normally there
    // already, and HasStayed covers the exception. The order of the two tests matters, as
    // HasStayed also notes the connection and so must not run on a guest.
    const bool isNewHere = !IsOwner() && (RelayNetwork::HasToBeClient() || HasStayed());
    Peer2PeerManager& session = Peer2PeerManager::Current();
    const auto proxy = isNewHere ? session.CreateClientPlayer(settings.PlayerId) : session.Find(settings.PlayerId);
    if (!proxy) return DebugVantor::LogError("_proxy is null!");
    _proxy = proxy;
    proxy->SetInitialSettigns(settings, IsOwner());
    proxy->AttachEntity(*this);

    // The owner only tells and adds no handlers, or he would follow his own values. The host keeps
    // a guest's record and also shows him, so it goes through both of the next calls.
    if (IsOwner()) return ShareOwnPlayer();
    if (RelayNetwork::HasToBeServer()) KeepRecord();
    FollowState();
    session.InitializeDummyPlayer(proxy, settings);
}

// Whose line stood while the host's was broken need not shake hands again. The world's record knows him.
bool NetworkBehaviour::HasStayed() const {
    // A player who already has a proxy came the usual way, and one without a record has to shake
    // hands first. Both leave before the connection is noted.
    const std::string& id = Settings().PlayerId;
    int64_t connection = 0;
    if (Peer2PeerManager::Current().Find(id) || !IServiceLocator::Current().GameData()->HasPlayerData(id)) return false;
    if (Helper::CodePlayerId(id, connection)) Peer2PeerManager::Current().ServerRpc().Chunk().NoteStayed(connection);
    return true;
}

void NetworkBehaviour::Detached() {
    if (const auto proxy = _proxy.lock()) proxy->DetachEntity(*this);
}

void NetworkBehaviour::OnState() {
    // A stranger's record may follow later than his state. Until then the host's stands.
    if (!RelayNetwork::HasToBeServer() || !(std::exchange(_hasToldStacks, false) || TellsRestOfRecord())) return;
    // Gets here only on the host, after the stacks were told or when the rest of the record comes
    // along. The exchange resets the flag, so that one telling of the stacks is worked through
    // once.
    const std::string& id = Settings().PlayerId;
    GameData& game = *IServiceLocator::Current().GameData();
    if (!game.HasPlayerData(id)) return;  // he never shook hands
    const auto record = game.GetPlayerData(id);
    // OnRecord has already moved stacks in this record for earlier states. The inventory is
    // therefore built again from what he told; otherwise the same open deeds would be applied
    // twice and their items doubled.
    if (Peer2PeerManager::Current().Records().HasDeeds(id)) KeepInventory(*record);
    const ItemData& last = Stack(StacksCount() - 1);
    std::optional<size_t> unsettled;
    // With a mark whose count is 3, his last three deeds are still open; without a mark, all are
    // settled. If he doesn't tell the rest, the number stays unset and OnRecord goes by the deeds
    // since the last record.
    if (TellsRestOfRecord()) unsettled = last.BackpackId == OnTheWay ? size_t(last.StackCount) : 0;
    Peer2PeerManager::Current().Records().OnRecord(id, *record, unsettled);
}

// --- The player's own device tells

void NetworkBehaviour::ShareOwnPlayer() {
    auto* player = dynamic_cast<IClientPlayerController*>(Player());
    if (!player) return;
    if (CameraController* camera = player->Camera())
        State().CameraTransform.SetTransform(&camera->GetTransform(), true);
    player->SavePlayer();
    UpdateStatePlayerData(*player->PlayerData());
    UpdateItemInHand(player->ItemInHand().get());
    UpdateArmors();
    UpdateNickname(player->Nickname());
}

// Places beyond the end of a list hold `none`.
template <class Tracked, class List, class T>
static void ShareList(Tracked& tracked, const List& list, const T& none) {
    // Each place is written, so nothing is left over from a longer list before. With a length of
    // 4, a list of two fills places 2 and 3 with none, and of a list of six the last two are left
    // out.
    for (int i = 0; i < Tracked::Length; ++i)
        tracked.SetValue(i, static_cast<size_t>(i) < list.size() ? list[static_cast<size_t>(i)] : none);
}

// A stranger's host hears of no more stacks. What lies around the player stands last among them, often in single
// pieces.
static void Merge(std::vector<ItemData>& stacks) {
    std::vector<std::shared_ptr<Item>> items;
    for (const ItemData& stack : stacks) items.push_back(DataMapper::Convert(stack));
    // Works from the back, pouring each stack into those before it: with a maximum of 64, stacks
    // of 60 and 10 become 64 and 6. Place 0 has nothing before it and isn't poured out, so a
    // shield put there stays where TakeShield looks for it.
    for (size_t i = stacks.size(); i-- > 0;)
        for (size_t into = 0; items[i] && into < i; into++) {
            if (!items[into] || !Backpack::CanMerge(*items[into], *items[i])) continue;
            // A stack may already hold more than its maximum. Without the lower bound the room
            // would be negative, and items would move the wrong way.
            const int room = std::max(items[into]->MaxStackCount - stacks[into].StackCount, 0);
            const int moved = std::min(room, stacks[i].StackCount);
            stacks[into].StackCount += moved;
            stacks[i].StackCount -= moved;
        }
    // Empty places of the kind Void are kept; only real items whose count has run out are removed.
    std::erase_if(stacks, [](const ItemData& stack) { return stack.ItemId != ItemId::Void && stack.StackCount < 1; });
}

void NetworkBehaviour::UpdateStatePlayerData(const Orbweave::PlayerData& record) {
    // Held to the end, so that whoever takes the same lock finds values, lists and rest of one
    // record and not a mixture of two.
    const std::lock_guard whole(State().Whole);
    RelayPlayerData& shared = State().PlayerData;
    ForEachToldValue([&](auto value, auto told) { (shared.*told).SetValue(record.*value); });
    // Only x is told; KeepRecord fills the other two with zero on the host.
    shared.PlayerRotation.SetValue(record.PlayerRotation.x);
    // A copy, since the shield, the undone changes and the mark below are meant for telling and
    // must not get into the player's own record.
    std::vector<ItemData> belongings = record.InventoryItems;
    if (record.ArmorItems.size() > ShieldSlot && record.ArmorItems[ShieldSlot].ItemId == ItemId::Shield)
        belongings.insert(belongings.begin(), record.ArmorItems[ShieldSlot])->BackpackId = OnTheArm;
    size_t deeds = Peer2PeerManager::Current().TileEntityRpc().UnsettledDeeds();
    if (ChangeOutbox* shared = ChangeOutbox::Current()) {
        deeds += shared->Blocks().Unheard();
        // Changes not yet told are taken back, the latest first: what they yielded is removed and
        // what they cost is returned. If one stone was placed and that is still untold, the stone
        // is told as still his, so that it isn't missing both from his record and from the world.
        for (const SharedBlocks::Stake& untold : shared->Blocks().Untold() | std::views::reverse)
            GuestRecords::Move(belongings, untold.Got, untold.Paid);
    }
    // Merges already when the last place would be taken, not only when the list overflows. With a
    // length of 40, that is from 40 stacks on.
    if (belongings.size() > LastItem) Merge(belongings);
    if (deeds > 0) {
        // Never shortens the list. With a length of 40, twelve stacks are padded to 39 and the
        // mark lands on index 39; a list of 45 stacks gets it at index 45, which only the rest can
        // carry. Either way it is the last stack, where OnState looks.
        belongings.resize(std::max(belongings.size(), LastItem), ItemData::Undefined);
        ItemData& last = belongings.emplace_back(ItemData::Undefined);
        last.BackpackId = OnTheWay;
        last.StackCount = int32_t(deeds);
    }
    ShareList(shared.InventoryItems, belongings, ItemData::Undefined);
    ShareList(shared.HotbarIds, record.HotbarIds, -1);
    ShareList(shared.ArmorItems, record.ArmorItems, ItemData::Undefined);
    // Has to stay behind ShareList, because belongings is moved away here.
    if (RelayNetwork::HasToBeClient()) State().Rest.SetValue(RestOfRecord::Write(record, std::move(belongings)));
}

void NetworkBehaviour::UpdateItemInHand(const Item* item) {
    State().ItemInHand.SetValue(DataMapper::Convert(item));
}

void NetworkBehaviour::UpdateArmors() {
    const auto* player = dynamic_cast<IPlayerController*>(Player());
    if (!player) return;
    const IArmor::Slots& worn = player->Armor().ArmorItems();
    for (int i = 0; i < decltype(State().Armors)::Length; ++i)
        State().Armors.SetValue(i, DataMapper::Convert(worn[static_cast<size_t>(i)].get()));
}

// The two values are told separately. On the other devices a change of either calls ShowBow, which
// reads both.
void NetworkBehaviour::SendBowChanged(bool isShooting, float charge) {
    State().BowIsShooting.SetValue(isShooting);
    State().BowCharge.SetValue(charge);
}

// Health isn't touched here: the event goes to the connection contained in the player's id. With
// an id that contains none, nothing is sent.
void NetworkBehaviour::SendHit(float damage, Engine::Vector3 direction, Orbweave::DamageType damageType) {
    int64_t connection = 0;
    if (!Helper::CodePlayerId(Settings().PlayerId, connection)) return;
    auto hit = HitPlayerEvent::Create(connection);
    hit.Damage = damage;
    hit.Direction = DataMapper::Convert(direction);
    hit.DamageType = damageType;
    hit.Send();
}

// --- The host keeps the record of a guest

void NetworkBehaviour::KeepRecord() {
    RelayPlayerData& shared = State().PlayerData;
    const auto record = IServiceLocator::Current().GameData()->GetPlayerData(Settings().PlayerId);
    // These handlers run on updates only, so nothing is copied now and the saved record stands
    // until the guest tells something. Each holds its own copy of the pointer to the record.
    ForEachToldValue([&](auto value, auto told) {
        (shared.*told).OnValueUpdated.Add(this, [record, value](const auto& now) { (*record).*value = now; });
    });
    shared.PlayerRotation.OnValueUpdated.Add(this, [record](float now) { record->PlayerRotation = {now, 0, 0}; });
    // Takes over the stacks as told. The correction for open deeds waits for OnState, which the
    // flag lets through.
    shared.InventoryItems.OnValueUpdated.Add(this, [this, record](const std::vector<int>&) {
        KeepInventory(*record);
        _hasToldStacks = true;
    });
    shared.HotbarIds.OnValueUpdated.Add(this, [this, record](const std::vector<int>&) { KeepHotbar(*record); });
    State().Rest.OnValueUpdated.Add(this, [this, record](const auto&) { KeepRest(*record); });
    shared.ArmorItems.OnValueUpdated.Add(this, [this, record](const std::vector<int>& indexes) {
        for (int i : indexes)
            if (static_cast<size_t>(i) < record->ArmorItems.size())
                record->ArmorItems[static_cast<size_t>(i)] = State().PlayerData.ArmorItems.GetValue(i);
    });
}

void NetworkBehaviour::KeepRest(Orbweave::PlayerData& record) {
    // If reading fails, the list stays empty, and KeepInventory makes do with the shared one.
    _rest.clear();  // it would go with other values
    LogErrorsOf([&] { _rest = RestOfRecord::Read(State().Rest.Value(), record); });
    KeepInventory(record);
}

size_t NetworkBehaviour::StacksCount() const {
    // At least the length of the shared list, even when there is no rest; then the last index is
    // where the mark belongs.
    return std::max(_rest.size(), LastItem + 1);
}

const ItemData& NetworkBehaviour::Stack(size_t index) const {
    // The index must be below StacksCount, as beyond the shared list there is only the rest to
    // read from. Within it, a place that the rest lacks or holds as Void is taken from the shared
    // list.
    if (index > LastItem || (index < _rest.size() && _rest[index].ItemId != ItemId::Void)) return _rest[index];
    return State().PlayerData.InventoryItems.GetValue(int(index));
}

void NetworkBehaviour::KeepInventory(Orbweave::PlayerData& record) {
    // Everything is built anew, so corrections made earlier by GuestRecords are lost and OnState
    // has to repeat them. The shield's slot is emptied first: if no stack is marked OnTheArm, he
    // has put it down.
    record.InventoryItems.clear();
    record.ArmorItems.resize(ShieldSlot + 1, ItemData::Undefined);
    record.ArmorItems[ShieldSlot] = ItemData::Undefined;
    for (size_t i = 0; i < StacksCount(); i++) {
        const ItemData& item = Stack(i);
        // Skips the padding, and the OnTheWay mark with it, since that is an empty stack too.
        if (item.ItemId == ItemId::Void || item.ItemId == ItemId::Air) continue;
        if (item.BackpackId == OnTheArm)
            record.ArmorItems[ShieldSlot] = item;
        else
            record.InventoryItems.push_back(item);
    }
}

// The bar of creative worlds has a slot more than these.
void NetworkBehaviour::KeepHotbar(Orbweave::PlayerData& record) {
    const auto& shared = State().PlayerData.HotbarIds;
    // Only grows. If nine places are shared and the record has ten, the tenth keeps its value.
    record.HotbarIds.resize(std::max(record.HotbarIds.size(), size_t(shared.Length)), -1);
    for (int i = 0; i < shared.Length; ++i) record.HotbarIds[size_t(i)] = shared.GetValue(i);
}

// --- Every other device shows

void NetworkBehaviour::FollowState() {
    PlayerState& state = State();
    state.ItemInHand.OnValueUpdated.Add(this, [this](const ItemData&) { TakeItemInHand(); });
    state.Armors.OnValueUpdated.Add(this, &NetworkBehaviour::TakeArmors);
    // The shield travels among the stacks and not with the armour, so a change of the inventory
    // may mean that it was raised or put away.
    state.PlayerData.InventoryItems.OnValueUpdated.Add(this, [this](const std::vector<int>&) { TakeShield(); });
    state.Nickname.OnValueUpdated.Add(this, [this](const std::string& name) {
        INetworkPlayer* player = Player();
        if (player && !name.empty()) player->SetNickname(name);
    });
    state.PlayerData.HealthLevel.OnValueUpdated.Add(this, [this](float value) {
        if (DummyPlayerController* avatar = Avatar()) avatar->PlayerData()->HealthLevel = value;
    });
    state.BowIsShooting.OnValueUpdated.Add(this, [this](bool) { ShowBow(); });
    state.BowCharge.OnValueUpdated.Add(this, [this](float) { ShowBow(); });
    state.CameraInverseMode.OnValueUpdated.Add(this, [this](bool value) {
        if (auto* avatar = Avatar()) avatar->SetCameraInverseMode(value);
    });
    // Makes a handler for one animation. The avatar is looked up at each event and not when the
    // handler is added, since it may come later or be gone by then.
    auto plays = [this](void (DummyPlayerController::*play)()) {
        return [this, play] {
            if (auto* avatar = Avatar()) (avatar->*play)();
        };
    };
    state.OnDig.OnRaised.Add(this, plays(&DummyPlayerController::PlayDigAnimation));
    state.OnAttack.OnRaised.Add(this, plays(&DummyPlayerController::PlayAttackAnimation));
    state.OnPutBlock.OnRaised.Add(this, plays(&DummyPlayerController::PlayPutAnimation));
}

// Handlers that ran before there was an avatar had nothing to show on. Camera, item in hand,
// armour and shield are therefore read from the state again here.
void NetworkBehaviour::InitializeDummyState() {
    DummyPlayerController* avatar = Avatar();
    if (!avatar) return;
    State().CameraTransform.SetTransform(&avatar->CameraTransform(), false);
    avatar->SetCameraInverseMode(State().CameraInverseMode.Value());
    TakeItemInHand();
    TakeArmors({0, 1, 2, 3});
    TakeShield();
}

void NetworkBehaviour::TakeItemInHand() {
    if (INetworkPlayer* player = Player()) player->TakeItemInHand(DataMapper::Convert(State().ItemInHand.Value()));
}

void NetworkBehaviour::TakeArmors(const std::vector<int>& indexes) {
    DummyPlayerController* avatar = Avatar();
    if (!avatar) return;
    // The converted item may live only until this call ends, as nothing here holds on to it.
    for (int i : indexes) avatar->UpdateArmor(i, DataMapper::Convert(State().Armors.GetValue(i)).get());
}

void NetworkBehaviour::TakeShield() {
    // UpdateStatePlayerData puts a worn shield in front of all other stacks, so place 0 is enough
    // to look at. Anything else there takes the shield off the avatar.
    const ItemData& first = State().PlayerData.InventoryItems.GetValue(0);
    if (DummyPlayerController* avatar = Avatar())
        avatar->UpdateShield(first.BackpackId == OnTheArm ? DataMapper::Convert(first) : nullptr);
}

void NetworkBehaviour::ShowBow() {
    if (auto* avatar = Avatar()) avatar->EnableBow(State().BowIsShooting.Value(), State().BowCharge.Value());
}

}  // namespace Vantor::Cubora
