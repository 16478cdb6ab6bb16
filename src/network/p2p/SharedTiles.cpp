/*
 * Translates changes to tile entities into UpdateTileEntityEvents and back, by way of one table of
 * block kinds. On the telling side, Change, State and Name build a TileDeed: the event, together
 * with the items that it leaves in the hands of the doer. On the hearing side, Find uses the
 * event's type and place to pick a row and its entity, and the row's Repeat does the same here and
 * returns what was taken out or found no room. Change has to be called before the container is
 * altered, since it reads what is still in there, and State afterwards.
 */
#include "network/p2p/SharedTiles.h"

#include <algorithm>

#include "frame/services/IServiceLocator.h"
#include "items/Item.h"
#include "items/ItemSet.h"
#include "network/chat/ForeignText.h"
#include "network/minigames/DataMapper.h"
#include "network/p2p/Belongings.h"
#include "network/transport/KnownValue.h"
#include "network/transport/RelayNetwork.h"
#include "player/IClientPlayerController.h"
#include "player/ItemHandling.h"
#include "shared/types/PlayerData.h"
#include "tileentities/BrewingStand.h"
#include "tileentities/Campfire.h"
#include "tileentities/Cauldron.h"
#include "tileentities/Furnace.h"
#include "tileentities/ITileEntityManager.h"
#include "tileentities/ItemContainer.h"
#include "tileentities/ItemFrame.h"
#include "tileentities/MobSpawner.h"
#include "tileentities/Sign.h"
#include "tileentities/SignManager.h"
#include "tileentities/Stacks.h"
#include "tileentities/TileKinds.h"

namespace Vantor::Cubora {

namespace {

using Event = UpdateTileEntityEvent;
using Hands = SharedContents::Stacks;
using Past = SharedContents::Past;
using Deeds = std::vector<TileDeed>;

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
    // Callers get a stack of 1 to MaxStackCount or an exception, so they needn't check the count
    // again. With a maximum of 64, counts of 0 and 65 both throw.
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

// --- What has slots: chests, droppers, dispensers and hoppers

Hands RepeatInSlots(ItemContainer& container, const Event& event) {
    const auto item = ItemOf(event);
    switch (KnownValue<BackpackEventType>(event.EventType)) {
        case BackpackEventType::Remove: return Belongings::TakeFrom(container, *item, false);
        case BackpackEventType::Update:
            container.UpdateItem(*item);
            container.InvokeOnChange();
            return {};
        case BackpackEventType::Add: break;
    }
    // Only what fits goes in, and the rest goes back to the hands. Of a stack of 10 with 6
    // accepted, 6 are added and 4 returned; with none accepted, AddItem is skipped and all 10 come
    // back.
    const int accepted = Helper::CanSwapCount(*item, container);
    if (accepted > 0) container.AddItem(Stacks::Copy(*item, accepted), {.sendToNetwork = false});
    if (accepted == item->StackCount()) return {};
    return {Stacks::Copy(*item, item->StackCount() - accepted)};
}

// Clones the stacks now, and restores by emptying the container and filling it anew. They are
// cloned again on the way in, so the saved ones stay as they were. A container that is gone by
// then is left alone.
Past RememberSlots(const std::shared_ptr<ItemContainer>& container) {
    Hands stacks;
    for (const auto& stack : container->GetItems()) stacks.push_back(stack->Clone());
    return [weak = std::weak_ptr(container), stacks] {
        const auto self = weak.lock();
        if (!self) return;
        // Walks a copy of the list, because RemoveItem alters the container that the list belongs
        // to.
        for (const auto& stack : Hands(self->GetItems()))
            self->RemoveItem(*stack, stack->StackCount(), {.sendToNetwork = false});
        for (const auto& stack : stacks)
            self->AddItem(stack->Clone(), {.backpackId = stack->BackpackId, .sendToNetwork = false, .merge = false});
    };
}

Deeds EmptySlots(ItemContainer& container) {
    Deeds deeds;
    // A container without a dimension gives no deeds. The deeds only describe the removal; the
    // stacks are still in the container afterwards.
    if (container.Place().DimIsSet)
        for (const auto& stack : container.GetItems())
            deeds.push_back(SharedTiles::Change(container, *stack, stack->StackCount(), BackpackEventType::Remove));
    return deeds;
}

// --- Furnaces

// Of what goes on from a saved state, with these slots.
template <class Kind, class State, class... Slots>
Past KeepState(const std::shared_ptr<Kind>& target, const State& now, Slots... slots) {
    // Swaps each listed member for a clone of its stack and copies the others, such as the ticks,
    // by value. A new item slot in a State has to be listed by the caller too, or the saved state
    // would share the live stack.
    const auto copy = [=](State state) {
        ((state.*slots = CopyOf(state.*slots)), ...);
        return state;
    };
    // Copied now, to keep later work on the items out of the saved state, and again at each run,
    // so that Init gets stacks of its own.
    return [weak = std::weak_ptr(target), state = copy(now), copy] {
        if (const auto self = weak.lock()) self->Init(copy(state));
    };
}

// What an event empties: the slot, and with fuel the second one.
FurnaceSlot SlotOf(FurnaceEventType taken) {
    // Meant for the Remove types: whatever isn't one of the first two comes out as Product, even
    // AddFuel.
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
    // True only where the same kind lies there with too little room, such as 5 items against room
    // for 3. An empty slot or another kind gives false, so false alone doesn't mean that the item
    // fits.
    return slot && Stacks::AreAlike(*slot, item) && Stacks::Room(*slot) < item.StackCount();
}

// Adding is all or nothing here, unlike in a chest: a refused stack goes back whole, without
// OnSlotChanged being raised. Removing returns what the furnace gave out.
Hands RepeatInFurnace(Furnace& furnace, const Event& event) {
    const auto type = KnownValue<FurnaceEventType>(event.EventType);
    Hands hands;
    auto slot = FurnaceSlot::Fuel;
    switch (type) {
        case FurnaceEventType::AddIngredient: {
            const auto item = ItemOf(event);
            const auto& held = furnace.Ingredient();
            if (held ? !Stacks::AreAlike(*held, *item) || HasNoRoom(held, *item) : !furnace.IsSameProduct(*item))
                return {item};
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
            // A slot that the sender found empty is told with a count of 0, for which ItemOf would
            // throw, so that case takes out whatever lies there now.
            hands = event.Count > 0 ? furnace.TakeAsElsewhere(slot, *ItemOf(event)) : furnace.TakeAll(slot);
            break;
        case FurnaceEventType::AddProduct: throw FormatError("No eventType of a player: AddProduct");
    }
    furnace.OnSlotChanged.Raise(nullptr, slot);
    return hands;
}

Past RememberFurnace(const std::shared_ptr<Furnace>& furnace) {
    using State = Furnace::State;
    return KeepState(furnace,
                     State{furnace->Ingredient(), furnace->Fuel(), furnace->AdditionalFuel(), furnace->Product(),
                           furnace->BurningTick(), furnace->CookingTick(), furnace->TotalTime()},
                     &State::Ingredient, &State::Fuel, &State::AdditionalFuel, &State::Product);
}

// Three deeds cover four slots, as the hands of RemoveFuel hold the second fuel as well. The null
// item makes Change read each slot itself, and an empty slot still gets its deed, with a count of
// 0.
Deeds EmptyFurnace(Furnace& furnace) {
    Deeds deeds;
    for (const auto type :
         {FurnaceEventType::RemoveIngredient, FurnaceEventType::RemoveFuel, FurnaceEventType::RemoveProduct})
        deeds.push_back(SharedTiles::Change(furnace, nullptr, 0, type));
    return deeds;
}

// --- Brewing stands

// That a slot is emptied is told by no item. Its record says all the same what was taken, with the kind as the count.
void NoteEmptied(Event& event, const Item& taken) {
    event.Item = DataMapper::Convert(&taken);
    // exchange blanks the id and returns the old one in one step. A taken item whose id has the
    // number 50 leaves an event with Void as its item and 50 as its count, while the rest of the
    // converted data stays for FromEmptiedSlot.
    event.Count = static_cast<int32_t>(std::exchange(event.Item.ItemId, ItemId::Void));
}

Hands FromEmptiedSlot(const Event& event) {
    // A count of 0 means that nothing was noted as taken. Otherwise the count is turned back into
    // the id: 50 becomes the item numbered 50 again.
    if (event.Item.ItemId != ItemId::Void || event.Count == 0) return {};
    ItemData taken = event.Item;
    taken.ItemId = KnownValue<ItemId>(event.Count);
    const std::shared_ptr<Item> item = DataMapper::Convert(taken);
    return item ? Hands{item} : Hands{};
}

Hands RepeatInStand(BrewingStand& stand, const Event& event) {
    // The event types and BrewingSlot have to share their numbers, because one is cast to the
    // other here and in Change.
    const auto slot = static_cast<BrewingSlot>(KnownValue<BrewingStandEventType>(event.EventType));
    const std::shared_ptr<Item> before = CopyOf(stand.At(slot));
    if (event.Item.ItemId == ItemId::Void) {
        stand.Take(slot, nullptr, false);
        return before ? Hands{before} : Hands{};
    }
    const auto item = ItemOf(event);
    stand.Add(slot, nullptr, *item, event.Count, false);
    // Finds what really went in by comparing the slot before and after. With 2 there before, 4
    // after and 3 told, 2 were added and 1 goes back to the hands.
    const int added = (stand.At(slot) ? stand.At(slot)->StackCount() : 0) - (before ? before->StackCount() : 0);
    return added < event.Count ? Hands{Stacks::Copy(*item, event.Count - added)} : Hands{};
}

Past RememberStand(const std::shared_ptr<BrewingStand>& stand) {
    using State = BrewingStand::State;
    return KeepState(stand,
                     State{stand->Ingredient(), stand->LeftBottle(), stand->MiddleBottle(), stand->RightBottle(),
                           stand->BrewingTick(), stand->TotalTime()},
                     &State::Ingredient, &State::LeftBottle, &State::MiddleBottle, &State::RightBottle);
}

Deeds EmptyStand(BrewingStand& stand) {
    Deeds deeds;
    for (const auto slot : {BrewingStandEventType::LeftBottle, BrewingStandEventType::MiddleBottle,
                            BrewingStandEventType::RightBottle, BrewingStandEventType::Ingredient})
        deeds.push_back(SharedTiles::Change(stand, nullptr, 0, slot));
    return deeds;
}

// --- Campfires: their food is told like what lies in a chest

Hands RepeatOnCampfire(Campfire& campfire, const Event& event) {
    const auto food = ItemOf(event);
    const int64_t cook = event.RaisedBy == 0 ? RelayNetwork::ConnectionId() : event.RaisedBy;
    const bool isAdded = KnownValue<BackpackEventType>(event.EventType) == BackpackEventType::Add;
    // Who took the fire for a chest, which was dug or never there, moves a whole stack.
    int moved = 0;
    while (moved < food->StackCount() &&
           (isAdded ? campfire.LayOn(food->ItemId, cook) : campfire.TakeOff(food->ItemId, food->BackpackId)))
        moved++;
    // When adding, what found no place stays in hand; when removing, what came off does. Of 5
    // pieces with 4 laid on, 1 is returned; of 5 with 2 taken off, 2 are.
    const int inHand = isAdded ? food->StackCount() - moved : moved;
    return inHand > 0 ? Hands{Stacks::Copy(*food, inHand)} : Hands{};
}

Past RememberCampfire(const std::shared_ptr<Campfire>& campfire) {
    return [weak = std::weak_ptr(campfire), slots = campfire->CookingItems()] {
        if (const auto self = weak.lock()) self->Restore(slots);
    };
}

Deeds EmptyCampfire(Campfire& campfire) {
    Deeds deeds;
    for (const auto& food : campfire.Contents())
        deeds.push_back(SharedTiles::Change(campfire, *food, BackpackEventType::Remove));
    return deeds;
}

// --- Frames. Who hangs something over another's piece gets that one

Hands RepeatInFrame(ItemFrame& frame, const Event& event) {
    // The event type is the new rotation, hence the range check before it is narrowed to uint8_t.
    if (event.EventType < 0 || event.EventType >= ItemFrame::RotationSteps)
        throw FormatError("No eventType of a frame");
    const std::shared_ptr<Item> item = DataMapper::Convert(event.Item), held = frame.Item();
    // Compares ids only, with nothing counting as Void, so taking the item down is a change to
    // another one as well.
    const bool isOther = (item ? item->ItemId : ItemId::Void) != (held ? held->ItemId : ItemId::Void);
    const auto deed = FrameDeed(event.Count);
    if (isOther && deed == FrameDeed::Turned) return {};  // somebody has hung up another
    const bool isTurned = event.EventType == (frame.ItemRotation() + 1) % ItemFrame::RotationSteps;
    // Decides whether the old piece comes off. A Hung deed counts even when both pieces are of one
    // kind, and an Unknown one only if it tells 0 where a turn wouldn't lead. With 8 steps and a
    // rotation of 3, an event of 4 is a turn and 0 a hanging; at rotation 7, 0 is a turn.
    const bool isHung =
        isOther || deed == FrameDeed::Hung || (deed == FrameDeed::Unknown && event.EventType == 0 && !isTurned);
    if (isHung) frame.SetItem(item.get());
    frame.SetItemRotation(uint8_t(event.EventType), true);
    return held && isHung ? Hands{held} : Hands{};
}

Past RememberFrame(const std::shared_ptr<ItemFrame>& frame) {
    return [weak = std::weak_ptr(frame), item = frame->Item(), rotation = frame->ItemRotation()] {
        const auto self = weak.lock();
        if (!self) return;
        self->SetItem(item.get());
        self->SetItemRotation(rotation, false);
    };
}

Deeds EmptyFrame(ItemFrame& frame) {
    if (!frame.Item()) return {};
    TileDeed deed{NewEvent(TileEntityType::ItemFrame, NearPlayer(frame.WorldPos()), 0), {frame.Item()}};
    deed.Event.Item = DataMapper::Convert(nullptr);
    return {deed};
}

// --- What an event tells as a whole: the last one holds

Hands RepeatOnSign(Sign&, const Event& event) {
    IServiceLocator::Current().TileEntityManager()->SignManager()->UpdateSignText(SharedTiles::PlaceOf(event),
                                                                                  event.ItemName);
    return {};
}

Hands RepeatInCauldron(Cauldron& cauldron, const Event& event) {
    const bool isFilled = DataMapper::Convert(event.Item) != nullptr;
    // The level is clamped before it is narrowed: 300 becomes 255, where a plain cast would make
    // it 44. Without an item the potion is Nothing and its level 0, whatever those fields of the
    // event say.
    const CauldronContent content{.Level = uint8_t(std::clamp(event.Count, 0, int32_t{UINT8_MAX})),
                                  .CustomColor = uint8_t(event.EventType),
                                  .PotionId = isFilled ? event.Item.DecorId : CauldronContent::Nothing,
                                  .PotionLevel = uint8_t(isFilled ? event.Item.PotionLvl : 0),
                                  .IsSplash = event.Item.ItemId == ItemId::Splash_Potion,
                                  .IsLingering = event.Item.ItemId == ItemId::Lingering_Potion};
    // Checked before SetContent, so an event that makes no sense leaves the cauldron as it was.
    if (!content.IsPossible()) throw FormatError("No content of a cauldron");
    cauldron.SetContent(content);
    return {};
}

Hands RepeatInSpawner(MobSpawner& spawner, const Event& event) {
    spawner.ReplaceMob(KnownValue<EntityId>(event.EventType), false);
    return {};
}

// For kinds whose events replace the whole state, so that no earlier one has to be restored.
template <class Kind>
Past RememberNothing(const std::shared_ptr<Kind>&) {
    return [] {};
}

// --- The table

template <class Kind>
SharedTileKind Told(ItemId block, TileEntityType as, Hands (*repeat)(Kind&, const Event&),
                    Past (*remember)(const std::shared_ptr<Kind>&), Deeds (*empty)(Kind&) = nullptr,
                    Decider decidedBy = Decider::Order) {
    // Repeat, Remember and Empty rely on the entity being a Kind: the reference casts throw
    // bad_cast otherwise, and the pointer cast hands remember a null pointer. Is tests this
    // without throwing.
    SharedTileKind kind{.Block = block, .ToldAs = as, .DecidedBy = decidedBy};
    kind.Is = [](const ITileEntity& entity) { return dynamic_cast<const Kind*>(&entity) != nullptr; };
    kind.Repeat = [=](ITileEntity& entity, const Event& event) { return repeat(dynamic_cast<Kind&>(entity), event); };
    kind.Remember = [=](const std::shared_ptr<ITileEntity>& entity) {
        return remember(std::dynamic_pointer_cast<Kind>(entity));
    };
    // Stays unset without an emptying function, so callers have to test Empty before they call it.
    if (empty) kind.Empty = [=](ITileEntity& entity) { return empty(dynamic_cast<Kind&>(entity)); };
    return kind;
}

}  // namespace

// The order of the rows matters, because the searches below take the first match. Chest leads the
// rows told as Chest, so BlockOf gives Chest for all their events. Chest, dropper, dispenser and
// hopper all test for ItemContainer, so KindOf finds the Chest row for each of them; a function
// changed in only one of the other three rows wouldn't be seen through it.
std::span<const SharedTileKind> SharedTileKinds() {
    using enum ItemId;
    using As = TileEntityType;
    // clang-format off
    static const SharedTileKind kinds[] = {
        Told(Chest,           As::Chest,        RepeatInSlots,    RememberSlots,               EmptySlots),
        Told(Dropper,         As::Chest,        RepeatInSlots,    RememberSlots,               EmptySlots),
        Told(Dispenser,       As::Chest,        RepeatInSlots,    RememberSlots,               EmptySlots),
        Told(Hopper,          As::Chest,        RepeatInSlots,    RememberSlots,               EmptySlots),
        Told(Campfire,        As::Chest,        RepeatOnCampfire, RememberCampfire,            EmptyCampfire, Decider::Host),
        Told(Furnace,         As::Furnace,      RepeatInFurnace,  RememberFurnace,             EmptyFurnace,  Decider::Host),
        Told(Brewing_stand,   As::BrewingStand, RepeatInStand,    RememberStand,               EmptyStand,    Decider::Host),
        Told(Item_Frame,      As::ItemFrame,    RepeatInFrame,    RememberFrame,               EmptyFrame),
        Told(Wall_Sign,       As::Sign,         RepeatOnSign,     RememberNothing<Sign>),
        Told(Cauldron,        As::Cauldron,     RepeatInCauldron, RememberNothing<Cubora::Cauldron>),
        Told(Monster_Spawner, As::MobSpawner,   RepeatInSpawner,  RememberNothing<MobSpawner>),
        // Their cells tell all.
        {Wooden_door}, {Bed}, {Piston}, {Torch},
        // What lies on them is the user's own until he is done.
        {Enchantment_Table}, {Anvil}, {Crafting_Table},
    };
    // clang-format on
    return kinds;
}

// --- Finding

Vector3iD SharedTiles::PlaceOf(const Event& event) {
    return {event.WorldPos, int16_t(event.Dimension)};
}

Vector3iD SharedTiles::PlaceOf(const ITileEntity& entity) {
    const auto* placed = dynamic_cast<const PlacedTileEntity*>(&entity);
    return placed ? placed->Place() : NearPlayer(entity.WorldPos());
}

std::optional<TileEntityType> SharedTiles::NameOf(ItemId block) {
    const TileKind* sort = TileKindOf(block);
    // Blocks are compared by their TileKind. The test of sort keeps a block without a kind from
    // matching a row by two null pointers.
    for (const SharedTileKind& kind : SharedTileKinds())
        if (sort && TileKindOf(kind.Block) == sort) return kind.ToldAs;
    return {};
}

ItemId SharedTiles::BlockOf(const Event& event) {
    const auto type = KnownValue<TileEntityType>(event.TileEntityType);
    // Each value of TileEntityType needs a row, for the result of find is used as it is. Signs
    // name their exact block in the event type, which has to be of the same TileKind as the row's.
    const auto kind = std::ranges::find(SharedTileKinds(), std::optional(type), &SharedTileKind::ToldAs);
    if (type != TileEntityType::Sign) return kind->Block;
    const auto block = KnownValue<ItemId>(event.EventType);
    if (TileKindOf(block) != TileKindOf(kind->Block)) throw FormatError("No sign");
    return block;
}

bool SharedTiles::IsName(const Event& event) {
    // A sign's ItemName is its text, so signs are left out before the length is looked at.
    if (event.ItemName.empty() || TileEntityType(event.TileEntityType) == TileEntityType::Sign) return false;
    if (event.ItemName.size() > LongestTileText) throw FormatError("Too long for a name");
    return true;
}

SharedContents::Stacks SharedTiles::TakenBy(const Event& event) {
    const auto type = TileEntityType(event.TileEntityType);
    // Comes first, because the count of an emptied stand slot is an id and not a number of items.
    if (type == TileEntityType::BrewingStand) return FromEmptiedSlot(event);
    const bool isTaken = type == TileEntityType::Chest ? event.EventType == int32_t(BackpackEventType::Remove)
                         : type == TileEntityType::Furnace
                             ? event.EventType != int32_t(FurnaceEventType::AddFuel) &&
                                   event.EventType != int32_t(FurnaceEventType::AddIngredient)
                             : false;
    return isTaken && event.Count > 0 ? Hands{ItemOf(event)} : Hands{};
}

SharedContents::Stacks SharedTiles::AddedBy(const Event& event) {
    const auto isAdded = [&event] {
        switch (TileEntityType(event.TileEntityType)) {
            case TileEntityType::Chest: return event.EventType == int32_t(BackpackEventType::Add);
            case TileEntityType::Furnace:
                return event.EventType == int32_t(FurnaceEventType::AddFuel) ||
                       event.EventType == int32_t(FurnaceEventType::AddIngredient);
            case TileEntityType::BrewingStand: return event.Item.ItemId != ItemId::Void;
            case TileEntityType::ItemFrame:
                // A turn carries the item too but adds nothing. Hung has the value 1, so ItemOf
                // below reads the same count as a stack of one.
                return event.Item.ItemId != ItemId::Void && event.Count == int32_t(FrameDeed::Hung);
            default: return false;
        }
    };
    return isAdded() ? Hands{ItemOf(event)} : Hands{};
}

SharedTile SharedTiles::Find(const Event& event) {
    const ItemId named = BlockOf(event);
    ITileEntityManager& tiles = *IServiceLocator::Current().TileEntityManager();
    // An event told as Chest may mean one of several blocks, so the rows of that name are tried in
    // turn until an entity is found at the place: Chest, Dropper, Dispenser, Hopper, Campfire.
    for (const SharedTileKind& kind : SharedTileKinds()) {
        if (kind.ToldAs != TileEntityType(event.TileEntityType)) continue;
        // The named block is kept where it belongs to the row's kind, which matters for signs,
        // whose event says exactly which block it is.
        const ItemId block = TileKindOf(named) == TileKindOf(kind.Block) ? named : kind.Block;
        if (auto entity = tiles.GetTileEntity(block, PlaceOf(event))) return {&kind, std::move(entity)};
    }
    return {};
}

const SharedTileKind* SharedTiles::KindOf(const ITileEntity& entity) {
    // Rows without Is, like those for doors and beds, are passed over; calling an empty
    // std::function would throw.
    const auto kind =
        std::ranges::find_if(SharedTileKinds(), [&](const SharedTileKind& row) { return row.Is && row.Is(entity); });
    return kind == SharedTileKinds().end() ? nullptr : &*kind;
}

// --- Telling

TileDeed SharedTiles::Change(ItemContainer& container, const Item& item, int count, BackpackEventType type) {
    TileDeed deed{NewEvent(TileEntityType::Chest, container.Place(), static_cast<int32_t>(type)), {}};
    if (type == BackpackEventType::Remove) {
        const auto held = container.ContainsItem(&item);
        // Takes out no more than is there: 10 asked of a stack of 4 gives 4, and 0 if there is
        // none.
        count = std::min(count, held ? held->StackCount() : 0);
        if (count > 0) deed.Hands.push_back(Stacks::Copy(*held, count));
    }
    deed.Event.Item = DataMapper::Convert(deed.Hands.empty() ? &item : deed.Hands[0].get());
    deed.Event.Count = count;
    return deed;
}

TileDeed SharedTiles::Change(Furnace& furnace, const Item* item, int count, FurnaceEventType type) {
    TileDeed deed{NewEvent(TileEntityType::Furnace, furnace.Place(), static_cast<int32_t>(type)), {}};
    // Without an item the whole slot is meant, and the given count is ignored. Only then are the
    // hands filled.
    if (!item) {
        deed.Hands = HeldBy(furnace, SlotOf(type));
        item = furnace.At(SlotOf(type)).get();
        count = item ? item->StackCount() : 0;
    }
    deed.Event.Item = DataMapper::Convert(item);
    deed.Event.Count = count;
    return deed;
}

TileDeed SharedTiles::Change(BrewingStand& stand, const Item* item, int count, BrewingStandEventType type) {
    TileDeed deed{NewEvent(TileEntityType::BrewingStand, stand.Place(), static_cast<int32_t>(type)), {}};
    deed.Event.Item = DataMapper::Convert(item);
    deed.Event.Count = count;
    // With an item this is an adding, which leaves the hands empty. Otherwise the slot is read
    // while its content is still there, and an empty slot keeps the plain event.
    if (item) return deed;
    Hold(deed.Hands, stand.At(static_cast<BrewingSlot>(type)));
    if (!deed.Hands.empty()) NoteEmptied(deed.Event, *deed.Hands[0]);
    return deed;
}

TileDeed SharedTiles::Change(Campfire& campfire, const Item& food, BackpackEventType type) {
    TileDeed deed{NewEvent(TileEntityType::Chest, campfire.Place(), static_cast<int32_t>(type)), {}};
    // One piece, whatever the size of food, so a caller needs a deed for each piece.
    const auto piece = Stacks::Copy(food, 1);
    deed.Event.Item = DataMapper::Convert(piece.get());
    deed.Event.Count = 1;
    if (type == BackpackEventType::Remove) deed.Hands.push_back(piece);
    return deed;
}

TileDeed SharedTiles::State(const std::shared_ptr<ItemFrame>& frame, FrameDeed deed) {
    const uint8_t rotation = frame->ItemRotation();
    TileDeed told{NewEvent(TileEntityType::ItemFrame, NearPlayer(frame->WorldPos()), rotation), {}};
    told.Event.Item = DataMapper::Convert(frame->Item().get());
    told.Event.Count = int32_t(deed);
    // The frame has changed already, so its earlier state is worked out: empty for Hung, otherwise
    // the same item one step back. Adding RotationSteps first keeps the sum from going below 0:
    // with 8 steps, a rotation of 0 gives (0 + 8 - 1) % 8 = 7.
    told.Before = [weak = std::weak_ptr(frame), item = deed == FrameDeed::Hung ? nullptr : frame->Item(), rotation] {
        const auto self = weak.lock();
        if (!self) return;
        self->SetItem(item.get());
        if (item)
            self->SetItemRotation(uint8_t((rotation + ItemFrame::RotationSteps - 1) % ItemFrame::RotationSteps), false);
    };
    return told;
}

TileDeed SharedTiles::State(Sign& sign) {
    TileDeed deed{NewEvent(TileEntityType::Sign, NearPlayer(sign.WorldPos()), static_cast<int32_t>(sign.Id())), {}};
    deed.Event.ItemName = sign.Text();
    return deed;
}

TileDeed SharedTiles::State(Cauldron& cauldron, const Hands& got, const Hands& paid) {
    const CauldronContent content = cauldron.Content();
    TileDeed deed{NewEvent(TileEntityType::Cauldron, cauldron.Place(), content.CustomColor), {}};
    ItemData& potion = deed.Event.Item = ItemData::Undefined;
    if (content.PotionId != CauldronContent::Nothing) {
        potion.ItemId = content.IsSplash      ? ItemId::Splash_Potion
                        : content.IsLingering ? ItemId::Lingering_Potion
                                              : ItemId::Potion;
        potion.DecorId = uint8_t(content.PotionId);
        potion.StackCount = 1;
        potion.PotionLvl = content.PotionLevel;
    }
    deed.Event.Count = content.Level;
    deed.Hands = got;
    deed.Redo = [weak = cauldron.weak_from_this(), content, got, paid] {
        const auto self = weak.lock();
        if (!self) return got;
        // Compared before SetContent, which would make both alike. If somebody has already filled
        // the cauldron to level 3 and this deed does the very same, it changed nothing and paid is
        // returned; on any other content it counts, and got is returned.
        const bool isInVain = self->Content() == content;
        self->SetContent(content);
        return isInVain ? paid : got;
    };
    return deed;
}

TileDeed SharedTiles::State(MobSpawner& spawner) {
    return {
        NewEvent(TileEntityType::MobSpawner, NearPlayer(spawner.WorldPos()), static_cast<int32_t>(spawner.EntityId())),
        {}};
}

TileDeed SharedTiles::Name(ITileEntity& container) {
    const TileEntityType type = Engine::Need(KindOf(container)).ToldAs.value();
    TileDeed deed{NewEvent(type, NearPlayer(container.WorldPos()), 1), {}};  // an emptying, of whatever kind
    // Only a Chest event names an item here; the emptying of a furnace or a stand can be told
    // without one.
    const auto absent = type == TileEntityType::Chest ? ItemSet::GetItemClone(ItemId::Chest, 0, 1) : nullptr;
    deed.Event.Item = DataMapper::Convert(absent.get());
    // The name is what marks the event: with an empty one, IsName wouldn't take it for a naming.
    deed.Event.ItemName = container.TileName();
    return deed;
}

}  // namespace Vantor::Cubora
