#pragma once
#include <functional>
#include <optional>
#include <span>

#include "network/p2p/SharedContents.h"
#include "network/transport/RelayEvents.h"
#include "shared/util/NamedEnum.h"

namespace Vantor::Cubora {

class BrewingStand;
class Campfire;
class Cauldron;
class Furnace;
class ITileEntity;
class ItemContainer;
class ItemFrame;
class MobSpawner;
class Sign;

NAMED_ENUM(TileEntityType, int32_t, Chest = 0, Furnace = 1, Sign = 2, ItemFrame = 3, BrewingStand = 4, Cauldron = 5,
           MobSpawner = 6)
NAMED_ENUM(BackpackEventType, int32_t, Add = 0, Remove = 1, Update = 2)
NAMED_ENUM(FurnaceEventType, int32_t, AddIngredient = 0, RemoveIngredient = 1, AddFuel = 2, RemoveFuel = 3,
           AddProduct = 4, RemoveProduct = 5)
NAMED_ENUM(BrewingStandEventType, int32_t, LeftBottle = 0, MiddleBottle = 1, RightBottle = 2, Ingredient = 3)

// What was done to a frame, as the event's count. Others leave that open.
enum class FrameDeed : int32_t { Unknown = 0, Hung = 1, Turned = 2 };

// Something that is done to a tile entity.
struct TileDeed {
    UpdateTileEntityEvent Event;   // how others are told
    SharedContents::Stacks Hands;  // what it leaves in the hands of who does it
    // Brings back what was there before, if it has been done already and that matters.
    SharedContents::Past Before = {};
    // Does it anew on what others left there, where that isn't what others do when they are told.
    SharedContents::Change Redo = {};
};

// Whose word counts in the end.
enum class Decider {
    Order,  // who was first
    Host,   // for what works on each device by itself: the host's state, a while after the last change
};

// How friends share one kind of tile entity. In columns, and where somebody asks for it as a whole, it is the record of
// its block.
struct SharedTileKind {
    Orbweave::ItemId Block;  // the first of its TileKind
    // What its changes are called. Nothing where the cell tells all, or where each player has his own.
    std::optional<TileEntityType> ToldAs = {};

    std::function<bool(const ITileEntity&)> Is = {};
    // Does here what was told. Returns what that leaves in the hands of who did it.
    std::function<SharedContents::Stacks(ITileEntity&, const UpdateTileEntityEvent&)> Repeat = {};
    // Brings back what it holds now.
    std::function<SharedContents::Past(const std::shared_ptr<ITileEntity>&)> Remember = {};
    // All that it holds is taken out. Nothing for what holds no items.
    std::function<std::vector<TileDeed>(ITileEntity&)> Empty = {};
    Decider DecidedBy = Decider::Order;
};

// One row a kind.
std::span<const SharedTileKind> SharedTileKinds();

struct SharedTile {
    const SharedTileKind* Kind = nullptr;
    std::shared_ptr<ITileEntity> Entity;
    explicit operator bool() const { return Entity != nullptr; }
};

namespace SharedTiles {

// What the event is about, as far as it is here. Throws for unknown kinds.
SharedTile Find(const UpdateTileEntityEvent& event);
// Null for what isn't told.
const SharedTileKind* KindOf(const ITileEntity& entity);
// What changes of such a block's tile entity are called; nothing where none are told.
std::optional<TileEntityType> NameOf(ItemId block);
// By the block that the event names, or may mean.
ItemId BlockOf(const UpdateTileEntityEvent& event);
Vector3iD PlaceOf(const UpdateTileEntityEvent& event);
// Without a dimension in a cart.
Vector3iD PlaceOf(const ITileEntity& entity);
// Whether it only tells what a new container is called.
bool IsName(const UpdateTileEntityEvent& event);
// What the sender thinks that he has taken out.
SharedContents::Stacks TakenBy(const UpdateTileEntityEvent& event);
// What he has put in.
SharedContents::Stacks AddedBy(const UpdateTileEntityEvent& event);

// --- Of what is about to change; without an item where a slot is emptied
TileDeed Change(ItemContainer& container, const Item& item, int count, BackpackEventType type);
TileDeed Change(Furnace& furnace, const Item* item, int count, FurnaceEventType type);
TileDeed Change(BrewingStand& stand, const Item* item, int count, BrewingStandEventType type);
TileDeed Change(Campfire& campfire, const Item& food, BackpackEventType type);
// --- Of what has changed
TileDeed State(const std::shared_ptr<ItemFrame>& frame, FrameDeed deed);
TileDeed State(Sign& sign);
// Who did the same second did nothing: he gets back what it cost.
TileDeed State(Cauldron& cauldron, const SharedContents::Stacks& got, const SharedContents::Stacks& paid);
TileDeed State(MobSpawner& spawner);
// Of a new container. Other games read it as taking nothing out of it.
TileDeed Name(ITileEntity& container);

}  // namespace SharedTiles

}  // namespace Vantor::Cubora
