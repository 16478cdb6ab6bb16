#include "network/p2p/TileEntityCallbacks.h"

#include <algorithm>
#include <cmath>

#include "common/Utils.h"
#include "common/helpers/Helper.h"
#include "entities/ai/IDropManager.h"
#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "items/DropableItem.h"
#include "items/Item.h"
#include "network/minigames/DataMapper.h"
#include "network/p2p/Belongings.h"
#include "network/p2p/ChangeOutbox.h"
#include "network/p2p/ClientCallbacks.h"
#include "network/p2p/FromOthers.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/Peer2PeerHelper.h"
#include "network/p2p/Peer2PeerManager.h"
#include "network/p2p/controllers/TileEventController.h"
#include "network/transport/KnownValue.h"
#include "network/transport/RelayNetwork.h"
#include "player/IClientPlayerController.h"
#include "shared/types/PlayerData.h"
#include "tileentities/BrewingStand.h"
#include "tileentities/Cauldron.h"
#include "tileentities/Chest.h"
#include "tileentities/ContentsLock.h"
#include "tileentities/Furnace.h"
#include "tileentities/ITileEntityManager.h"
#include "tileentities/ItemFrame.h"
#include "tileentities/MobSpawner.h"
#include "tileentities/Sign.h"
#include "tileentities/SignManager.h"
#include "tileentities/Stacks.h"
#include "world/storage/DiffController.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

using Event = UpdateTileEntityEvent;
using Hands = SharedContents::Stacks;

constexpr size_t LongestSignText = 1024;

Vector3iD PlaceOf(const Event& event) {
    return {event.WorldPos, int16_t(event.Dimension)};
}

Event NewEvent(TileEntityType type, Vector3iD place, int32_t eventType) {
    auto event = Event::Create(GlobalTargets::Everyone);
    event.WorldPos = place.Pos;
    event.Dimension = DimensionType(place.Dim);
    event.TileEntityType = static_cast<int32_t>(type);
    event.EventType = eventType;
    return event;
}

// Of what only the player in whose dimension it stands can change.
Vector3iD NearPlayer(Vector3i worldPos) {
    return {worldPos, int16_t(IServiceLocator::Current().LocalPlayer()->PlayerData()->DimensionType)};
}

std::shared_ptr<Item> ItemOf(const Event& event) {
    std::shared_ptr<Item> item = DataMapper::Convert(event.Item);
    if (!item || event.Count < 1 || event.Count > item->MaxStackCount) throw FormatError("No stack of items");
    item->SetStackCount(event.Count);
    return item;
}

std::shared_ptr<Item> CopyOf(const std::shared_ptr<Item>& stack) {
    return stack ? stack->Clone() : nullptr;
}

void Hold(Hands& hands, const std::shared_ptr<Item>& stack) {
    if (stack && stack->StackCount() > 0) hands.push_back(stack->Clone());
}

// --- Chests

Hands Change(Chest& chest, const Event& event) {
    const auto item = ItemOf(event);
    switch (KnownValue<BackpackEventType>(event.EventType)) {
        case BackpackEventType::Remove: return Belongings::TakeFrom(chest, *item, false);
        case BackpackEventType::Update:
            chest.UpdateItem(*item);
            chest.InvokeOnChange();
            return {};
        case BackpackEventType::Add: break;
    }
    const int accepted = Helper::CanSwapCount(*item, chest);
    if (accepted > 0) chest.AddItem(Stacks::Copy(*item, accepted), {.sendToNetwork = false});
    if (accepted == item->StackCount()) return {};
    return {Stacks::Copy(*item, item->StackCount() - accepted)};
}

SharedContents::Past Remember(const std::shared_ptr<Chest>& chest) {
    Hands stacks;
    for (const auto& stack : chest->GetItems()) stacks.push_back(stack->Clone());
    return [weak = std::weak_ptr(chest), stacks] {
        const auto self = weak.lock();
        if (!self) return;
        for (const auto& stack : Hands(self->GetItems()))
            self->RemoveItem(*stack, stack->StackCount(), {.sendToNetwork = false});
        for (const auto& stack : stacks)
            self->AddItem(stack->Clone(), {.backpackId = stack->BackpackId, .sendToNetwork = false, .merge = false});
    };
}

// --- Furnaces

// Of what goes on from a saved state, with these slots.
template <class Kind, class State, class... Slots>
SharedContents::Past KeepState(const std::shared_ptr<Kind>& target, const State& now, Slots... slots) {
    const auto copy = [=](State state) {
        ((state.*slots = CopyOf(state.*slots)), ...);
        return state;
    };
    return [weak = std::weak_ptr(target), state = copy(now), copy] {
        if (const auto self = weak.lock()) self->Init(copy(state));
    };
}

// What an event empties: the slot, and with fuel the second one.
FurnaceSlot SlotOf(FurnaceEventType taken) {
    return taken == FurnaceEventType::RemoveIngredient ? FurnaceSlot::Ingredient
           : taken == FurnaceEventType::RemoveFuel     ? FurnaceSlot::Fuel
                                                       : FurnaceSlot::Product;
}

Hands HeldBy(const Furnace& furnace, FurnaceSlot slot) {
    Hands held;
    Hold(held, furnace.At(slot));
    if (slot == FurnaceSlot::Fuel) Hold(held, furnace.AdditionalFuel());
    return held;
}

bool HasNoRoom(const std::shared_ptr<Item>& slot, const Item& item) {
    return slot && Stacks::AreAlike(*slot, item) && Stacks::Room(*slot) < item.StackCount();
}

Hands Change(Furnace& furnace, const Event& event) {
    const auto type = KnownValue<FurnaceEventType>(event.EventType);
    Hands hands;
    auto slot = FurnaceSlot::Fuel;
    switch (type) {
        case FurnaceEventType::AddIngredient: {
            const auto item = ItemOf(event);
            const auto& held = furnace.Ingredient();
            if (held && (!Stacks::AreAlike(*held, *item) || HasNoRoom(held, *item))) return {item};
            furnace.AddIngredientInternal(*item, event.Count, false);
            slot = FurnaceSlot::Ingredient;
            break;
        }
        case FurnaceEventType::AddFuel: {
            const auto item = ItemOf(event);
            if (HasNoRoom(furnace.Fuel(), *item) || HasNoRoom(furnace.AdditionalFuel(), *item)) return {item};
            furnace.AddFuelInternal(*item, event.Count, false);
            break;
        }
        case FurnaceEventType::RemoveIngredient:
        case FurnaceEventType::RemoveFuel:
        case FurnaceEventType::RemoveProduct:
            slot = SlotOf(type);
            hands = event.Count > 0 ? furnace.TakeAsElsewhere(slot, *ItemOf(event)) : furnace.TakeAll(slot);
            break;
        case FurnaceEventType::AddProduct: throw FormatError("No eventType of a player: AddProduct");
    }
    furnace.OnSlotChanged.Raise(nullptr, slot);
    return hands;
}

SharedContents::Past Remember(const std::shared_ptr<Furnace>& furnace) {
    using State = Furnace::State;
    return KeepState(furnace,
                     State{furnace->Ingredient(), furnace->Fuel(), furnace->AdditionalFuel(), furnace->Product(),
                           furnace->BurningTick(), furnace->CookingTick(), furnace->TotalTime()},
                     &State::Ingredient, &State::Fuel, &State::AdditionalFuel, &State::Product);
}

// --- Brewing stands

Hands Change(BrewingStand& stand, const Event& event) {
    const auto slot = static_cast<BrewingSlot>(KnownValue<BrewingStandEventType>(event.EventType));
    const std::shared_ptr<Item> before = CopyOf(stand.At(slot));
    if (event.Item.ItemId == ItemId::Void) {
        stand.Take(slot, nullptr, false);
        return before ? Hands{before} : Hands{};
    }
    const auto item = ItemOf(event);
    stand.Add(slot, nullptr, *item, event.Count, false);
    const int added = (stand.At(slot) ? stand.At(slot)->StackCount() : 0) - (before ? before->StackCount() : 0);
    return added < event.Count ? Hands{Stacks::Copy(*item, event.Count - added)} : Hands{};
}

SharedContents::Past Remember(const std::shared_ptr<BrewingStand>& stand) {
    using State = BrewingStand::State;
    return KeepState(stand,
                     State{stand->Ingredient(), stand->LeftBottle(), stand->MiddleBottle(), stand->RightBottle(),
                           stand->BrewingTick(), stand->TotalTime()},
                     &State::Ingredient, &State::LeftBottle, &State::MiddleBottle, &State::RightBottle);
}

// --- What an event tells as a whole: the last one holds

Hands Change(Sign& sign, const Event& event) {
    if (event.ItemName.size() > LongestSignText) throw FormatError("Too long for a sign");
    IServiceLocator::Current().TileEntityManager()->SignManager()->UpdateSignText(PlaceOf(event), event.ItemName);
    return {};
}

Hands Change(ItemFrame& frame, const Event& event) {
    if (event.EventType < 0 || event.EventType >= ItemFrame::RotationSteps)
        throw FormatError("No eventType of a frame");
    const std::shared_ptr<Item> item = DataMapper::Convert(event.Item), held = frame.Item();
    if ((item ? item->ItemId : ItemId::Void) != (held ? held->ItemId : ItemId::Void)) frame.SetItem(item.get());
    frame.SetItemRotation(uint8_t(event.EventType), true);
    return !item && held ? Hands{held} : Hands{};
}

SharedContents::Past Remember(const std::shared_ptr<ItemFrame>& frame) {
    return [weak = std::weak_ptr(frame), item = frame->Item(), rotation = frame->ItemRotation()] {
        const auto self = weak.lock();
        if (!self) return;
        self->SetItem(item.get());
        self->SetItemRotation(rotation, false);
    };
}

Hands Change(Cauldron& cauldron, const Event& event) {
    const bool isFilled = DataMapper::Convert(event.Item) != nullptr;
    const CauldronContent content{.Level = uint8_t(std::clamp(event.Count, 0, int32_t{UINT8_MAX})),
                                  .CustomColor = uint8_t(event.EventType),
                                  .PotionId = isFilled ? event.Item.DecorId : CauldronContent::Nothing,
                                  .PotionLevel = uint8_t(isFilled ? event.Item.PotionLvl : 0),
                                  .IsSplash = event.Item.ItemId == ItemId::Splash_Potion,
                                  .IsLingering = event.Item.ItemId == ItemId::Lingering_Potion};
    if (!content.IsPossible()) throw FormatError("No content of a cauldron");
    cauldron.SetContent(content);
    return {};
}

Hands Change(MobSpawner& spawner, const Event& event) {
    spawner.ReplaceMob(KnownValue<EntityId>(event.EventType), false);
    return {};
}

template <class Kind>
SharedContents::Past Remember(const std::shared_ptr<Kind>&) {
    return [] {};
}

// --- All of them

bool IsMachine(const Event& event) {
    const auto type = TileEntityType(event.TileEntityType);
    return type == TileEntityType::Furnace || type == TileEntityType::BrewingStand;
}

ItemId BlockOf(const Event& event) {
    switch (KnownValue<TileEntityType>(event.TileEntityType)) {
        case TileEntityType::Chest: return ItemId::Chest;
        case TileEntityType::Furnace: return ItemId::Furnace;
        case TileEntityType::Sign: return KnownValue<ItemId>(event.EventType);
        case TileEntityType::ItemFrame: return ItemId::Item_Frame;
        case TileEntityType::BrewingStand: return ItemId::Brewing_stand;
        case TileEntityType::Cauldron: return ItemId::Cauldron;
        case TileEntityType::MobSpawner: return ItemId::Monster_Spawner;
    }
    return ItemId::Void;
}

// Leaves in `a` and `b` what only one of them has.
void Cancel(Hands& a, Hands& b) {
    for (Hands* side : {&a, &b})
        for (auto& stack : *side) stack = stack->Clone();
    for (const auto& one : a)
        for (const auto& other : b) {
            if (!Backpack::CanMerge(*one, *other)) continue;
            const int common = std::min(one->StackCount(), other->StackCount());
            one->SetStackCount(one->StackCount() - common);
            other->SetStackCount(other->StackCount() - common);
        }
}

void Settle(SharedContents::Settlement settlement, const Event& event) {
    IServiceLocator& locator = IServiceLocator::Current();
    IPlayerController& player = *locator.LocalPlayer();
    auto& [had, gets] = settlement;
    Cancel(had, gets);
    for (const auto& stack : had) {
        const int missing = Belongings::TakeBack(*stack, event.WorldPos);
        // He has put it back already.
        const auto chest = missing > 0 ? locator.TileEntityManager()->GetChest(PlaceOf(event)) : nullptr;
        if (chest) Belongings::TakeFrom(*chest, *Stacks::Copy(*stack, missing), true);
    }
    for (const auto& stack : gets)
        if (stack->StackCount() > 0) Helper::TakeItemToBackpack(player, stack, locator);
}

}  // namespace

void TileEntityCallbacks::Listen() {
    _contents.Clear();
    _machines.Clear();
    _spilled.clear();
    RelayNetwork::RegisterEventListener<UpdateTileEntityEvent>(
        Engine::Ref<IRelayMessageListener<UpdateTileEntityEvent>>(this));
}

// Calls `use` with the tile entity that the event is about. False when there is none here.
template <class Use>
bool TileEntityCallbacks::WithTarget(const Event& event, Use use) {
    ITileEntityManager& tiles = *IServiceLocator::Current().TileEntityManager();
    const Vector3iD place = PlaceOf(event);
    const auto spilled = _spilled.find(place);
    const auto with = [&]<class Kind>(std::shared_ptr<Kind> target) {
        if (spilled != _spilled.end()) target = std::dynamic_pointer_cast<Kind>(spilled->second);
        if (target) use(target);
        return target != nullptr;
    };
    switch (KnownValue<TileEntityType>(event.TileEntityType)) {
        case TileEntityType::Chest: return with(tiles.GetChest(place));
        case TileEntityType::Furnace: return with(tiles.GetFurnace(place));
        case TileEntityType::Sign: return with(tiles.GetSign(place, ItemId(event.EventType)));
        case TileEntityType::ItemFrame: return with(tiles.GetItemFrame(place));
        case TileEntityType::BrewingStand: return with(tiles.GetBrewingStand(place));
        case TileEntityType::Cauldron: return with(tiles.GetCauldron(place));
        case TileEntityType::MobSpawner: return with(tiles.GetMobSpawner(place));
    }
    return false;
}

SharedContents::Stacks TileEntityCallbacks::Repeat(const Event& event) {
    Hands hands;
    WithTarget(event, [&](const auto& target) { hands = Change(*target, event); });
    return hands;
}

// --- Sending

void TileEntityCallbacks::Send(UpdateTileEntityEvent event, SharedContents::Stacks hands) {
    if (!RelayNetwork::IsConnected()) return;
    if (ChangeOutbox* blocks = ChangeOutbox::Current()) blocks->SendChanges();
    const auto remember = [&] {
        SharedContents::Past past = [] {};
        WithTarget(event, [&](const auto& target) { past = Remember(target); });
        return past;
    };
    _contents.OnOwn(
        PlaceOf(event), [this, event] { return Repeat(event); }, std::move(hands), remember);
    event.Send();
}

void TileEntityCallbacks::SendUpdateChest(Chest& chest, const Item& item, int count, BackpackEventType eventType) {
    if (!chest.Place().DimIsSet) return;  // in a cart
    auto event = NewEvent(TileEntityType::Chest, chest.Place(), static_cast<int32_t>(eventType));
    Hands hands;
    if (eventType == BackpackEventType::Remove) {
        const auto held = chest.ContainsItem(&item);
        count = std::min(count, held ? held->StackCount() : 0);
        if (count > 0) hands.push_back(Stacks::Copy(*held, count));
    }
    if (count < 1) return;
    event.Item = DataMapper::Convert(hands.empty() ? &item : hands[0].get());
    event.Count = count;
    Send(std::move(event), std::move(hands));
}

void TileEntityCallbacks::SendUpdateFurnace(Furnace& furnace, const Item* item, int count, FurnaceEventType eventType) {
    auto event = NewEvent(TileEntityType::Furnace, furnace.Place(), static_cast<int32_t>(eventType));
    Hands hands;
    if (!item) {
        hands = HeldBy(furnace, SlotOf(eventType));
        item = furnace.At(SlotOf(eventType)).get();
        count = item ? item->StackCount() : 0;
    }
    event.Item = DataMapper::Convert(item);
    event.Count = count;
    Send(std::move(event), std::move(hands));
}

void TileEntityCallbacks::SendUpdateBrewingStand(BrewingStand& stand, const Item* item, int count,
                                                 BrewingStandEventType eventType) {
    auto event = NewEvent(TileEntityType::BrewingStand, stand.Place(), static_cast<int32_t>(eventType));
    event.Item = DataMapper::Convert(item);
    event.Count = count;
    Hands hands;
    if (!item) Hold(hands, stand.At(static_cast<BrewingSlot>(eventType)));
    Send(std::move(event), std::move(hands));
}

void TileEntityCallbacks::SendSpilled(const std::shared_ptr<ITileEntity>& container) {
    InvokeInMainThread([this, container] {
        if (!RelayNetwork::IsConnected()) return;
        if (auto* chest = dynamic_cast<Chest*>(container.get())) {
            if (chest->IsEmpty() || !chest->Place().DimIsSet) return;
            _spilled[chest->Place()] = container;
            for (const auto& stack : chest->GetItems())
                SendUpdateChest(*chest, *stack, stack->StackCount(), BackpackEventType::Remove);
        } else if (auto* furnace = dynamic_cast<Furnace*>(container.get())) {
            _spilled[furnace->Place()] = container;
            for (const auto type :
                 {FurnaceEventType::RemoveIngredient, FurnaceEventType::RemoveFuel, FurnaceEventType::RemoveProduct})
                SendUpdateFurnace(*furnace, nullptr, 0, type);
        } else if (auto* stand = dynamic_cast<BrewingStand*>(container.get())) {
            _spilled[stand->Place()] = container;
            for (const auto slot : {BrewingStandEventType::LeftBottle, BrewingStandEventType::MiddleBottle,
                                    BrewingStandEventType::RightBottle, BrewingStandEventType::Ingredient})
                SendUpdateBrewingStand(*stand, nullptr, 0, slot);
        } else if (auto* frame = dynamic_cast<ItemFrame*>(container.get()); frame && frame->Item()) {
            auto event = NewEvent(TileEntityType::ItemFrame, NearPlayer(frame->WorldPos()), 0);
            event.Item = DataMapper::Convert(nullptr);
            _spilled[PlaceOf(event)] = container;
            Send(std::move(event), {frame->Item()});
        }
    });
}

void TileEntityCallbacks::SendUpdateItemFrame(ItemFrame& frame) {
    auto event = NewEvent(TileEntityType::ItemFrame, NearPlayer(frame.WorldPos()), frame.ItemRotation());
    event.Item = DataMapper::Convert(frame.Item().get());
    Send(std::move(event));
}

void TileEntityCallbacks::SendUpdateSign(Sign& sign) {
    auto event = NewEvent(TileEntityType::Sign, NearPlayer(sign.WorldPos()), static_cast<int32_t>(sign.Id()));
    event.ItemName = sign.Text();
    Send(std::move(event));
}

void TileEntityCallbacks::SendUpdateCauldron(Cauldron& cauldron) {
    const CauldronContent content = cauldron.Content();
    auto event = NewEvent(TileEntityType::Cauldron, cauldron.Place(), content.CustomColor);
    event.Item = ItemData::Undefined;
    if (content.PotionId != CauldronContent::Nothing) {
        event.Item.ItemId = content.IsSplash      ? ItemId::Splash_Potion
                            : content.IsLingering ? ItemId::Lingering_Potion
                                                  : ItemId::Potion;
        event.Item.DecorId = uint8_t(content.PotionId);
        event.Item.StackCount = 1;
        event.Item.PotionLvl = content.PotionLevel;
    }
    event.Count = content.Level;
    Send(std::move(event));
}

void TileEntityCallbacks::SendUpdateMobSpawner(MobSpawner& spawner) {
    Send(
        NewEvent(TileEntityType::MobSpawner, NearPlayer(spawner.WorldPos()), static_cast<int32_t>(spawner.EntityId())));
}

// --- Receiving

void TileEntityCallbacks::OnEvent(const UpdateTileEntityEvent& event) {
    IServiceLocator& locator = IServiceLocator::Current();
    Peer2PeerManager& session = Engine::Need(locator.Network()->Peer2PeerManager());
    if (locator.GameData()->IsPeer2PeerClient && event.Dimension == DimensionType::Upper)
        session.ClientRpc().TileEventController().NoteChange(event.WorldPos, BlockOf(event));
    if (IsMachine(event) && event.Dimension == DimensionType::Upper) _machines.OnChange(event.WorldPos, BlockOf(event));
    if (event.RaisedBy == RelayNetwork::ConnectionId()) {
        if (!_contents.OnOwnHeard(PlaceOf(event))) _spilled.erase(PlaceOf(event));
        return;
    }
    if (!locator.World() || !locator.LocalPlayer() || !session.Find(Helper::DecodePlayerId(event.RaisedBy))) return;
    if (!WithTarget(event, [](const auto&) {})) {
        // Nobody else can tell the host later, who keeps the world.
        if (locator.GameData()->IsPeer2PeerServer && event.Dimension == DimensionType::Upper)
            session.Helper().SendTileEntityRequest(event.WorldPos, BlockOf(event), event.RaisedBy);
        return;
    }
    SharedContents::Settlement settlement;
    {
        const FromOthers scope;
        const ContentsLock lock;
        settlement = _contents.OnOthers(PlaceOf(event), [this, event] { return Repeat(event); });
    }
    if (Chunk* chunk = locator.World()->GetChunk(event.WorldPos, int16_t(event.Dimension))) chunk->MarkAsChanged(true);
    Settle(std::move(settlement), event);
}

void TileEntityCallbacks::OnBrewed(const BrewingStand& stand) {
    if (Rules::IsHost(*IServiceLocator::Current().GameData()) && stand.Place().Dim == int16_t(DimensionType::Upper))
        _machines.OnChange(stand.WorldPos(), ItemId::Brewing_stand);
}

void TileEntityCallbacks::OnMachine(const ResponseTileEvent& event) {
    const Vector3iD place(Vector3i(event.X, event.Y, event.Z), int16_t(DimensionType::Upper));
    if (!_machines.OnRecord(place.Pos) || _contents.IsWaiting(place)) return;
    IServiceLocator& locator = IServiceLocator::Current();
    Chunk* chunk = locator.World() ? locator.World()->GetChunk(place.Pos, place.Dim) : nullptr;
    if (!IsStable(chunk)) return;
    {
        const FromOthers scope;
        const ContentsLock lock;
        DiffController::DeserializeTile(*chunk, locator, event.TileData);
    }
    if (const auto furnace = locator.TileEntityManager()->GetFurnace(place))
        furnace->OnSlotChanged.Raise(nullptr, FurnaceSlot::Fuel);
    if (const auto stand = locator.TileEntityManager()->GetBrewingStand(place)) stand->UpdateSlots.Raise();
}

}  // namespace Vantor::Cubora
