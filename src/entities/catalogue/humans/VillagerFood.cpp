// How villagers grow and share their food, and what that leads to.
#include <algorithm>

#include "common/Vector3Extension.h"
#include "engine/core/Engine.h"
#include "entities/ai/IDropManager.h"
#include "entities/ai/SpawnManagerBase.h"
#include "entities/ai/actions/FleeActions.h"
#include "entities/ai/actions/FollowActions.h"
#include "entities/catalogue/humans/Villager.h"
#include "entities/movement/MovementController.h"
#include "frame/services/IServiceLocator.h"
#include "items/DropableItem.h"
#include "items/ItemSet.h"
#include "player/ItemHandling.h"
#include "tileentities/DoorManager.h"
#include "tileentities/ITileEntityManager.h"
#include "world/processes/evolution/Growing.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

// The produce is also the seed: the item gained by reaping is the one that TryPutCrop takes away.
struct Villager::Crop {
    ItemId Block, Produce;
    static const Crop All[3];
};

// In the order in which they are sown.
const Villager::Crop Villager::Crop::All[] = {
    {ItemId::Carrot_Block, ItemId::Carrot_Item},
    {ItemId::Potato_Block, ItemId::Potato_Item},
    {ItemId::Beetroot_Block, ItemId::Beetroot_item},
};

namespace {

struct VillagerFood {
    ItemId Id;
    // So many make it give some away, and fall in love; 0 for never.
    int Plenty, ForLove;
    // With fewer, a farmer and anybody else is given some.
    int FarmerNeeds, OtherNeeds;
    // Wheat passes between farmers alone: others may not give it, and their need of 0 is met even
    // with none.
    bool OnlyFarmersGive = false;
};
// The order is that of giving, as FoodForShare stops at the first food that fits.
constexpr VillagerFood VillagerFoods[] = {
    {ItemId::Bread, 6, 3, 15, 3},          {ItemId::Carrot_Item, 24, 12, 60, 12},
    {ItemId::Potato_Item, 24, 12, 60, 12}, {ItemId::Beetroot_item, 24, 0, 60, 12},
    {ItemId::Wheat, 18, 0, 45, 0, true},
};

// Holds back meeting, giving and picking up alike, so the giver doesn't gather its own gift at
// once.
constexpr float FoodCooldownSeconds = 3;
// Squares of distances: 2 blocks for handing over, about 1.7 for picking up.
constexpr float HandOverSqrDistance = 4, PickUpSqrDistance = 3;
constexpr float GiftHeight = 1.5f, GiftSpeed = 4;
constexpr int FreshDropTicks = 20;
// One villager needs three doors: 1 / 3 is below 0.35, 1 / 2 isn't.
constexpr float MostVillagersPerDoor = 0.35f;
constexpr int FullHarvest = 60, FieldReach = 16;

bool IsSowable(const VoxelPtr& cell) {
    return cell.BlockData().ItemId() == ItemId::Air && cell.GetDown().BlockData().ItemId() == ItemId::Farmland;
}

void Work(IWorld& world, const VoxelPtr& cell, const BlockData& block) {
    world.GetBlockDataPosition(cell.WorldPos(), false).SetBlock(block, {.Render = true, .Announce = true});
}

}  // namespace

// --- Sharing

void Villager::Meet(Villager& other) {
    // Love goes before food. Otherwise the giver remembers the other and walks to it, and
    // TryShareFood ends the errand once they are close enough.
    if (Doing<RunAwayCreatureAction>() || SqrDistanceTo(other.Body()) > SqrSightDistance) return;
    if (IsInLove() && other.IsInLove()) {
        TryBreed(other.Body());
    } else if (!_targetVillager && !IsFoodCooldown() && FoodForShare(other)) {
        _targetVillager = &other.Body();
        CreatureActions::PlayFollowOwner(*this, other.Body(), 1);
    }
}

bool Villager::IsFoodCooldown() const {
    return _lastFoodShareTime && Engine::Clock::Now() - *_lastFoodShareTime < FoodCooldownSeconds;
}

// Takes nothing from the backpack, so it also serves as the question whether there is anything to
// give. A villager with 8 loaves that meets one with 2 offers 4, or half a full stack if that is
// less. The other's need decides whether it gets food, not how much.
std::shared_ptr<Item> Villager::FoodForShare(const Villager& other) const {
    for (const VillagerFood& food : VillagerFoods) {
        const int needed = other.Id() == EntityId::Farmer ? food.FarmerNeeds : food.OtherNeeds;
        const bool gives = Carried(food.Id) >= food.Plenty && (!food.OnlyFarmersGive || Id() == EntityId::Farmer);
        if (!gives || other.Carried(food.Id) >= needed) continue;
        const int halfStack = ItemSet::GetItem(food.Id, 0)->MaxStackCount / 2;
        return ItemSet::GetItemClone(food.Id, 0, std::min(Carried(food.Id) / 2, halfStack));
    }
    return nullptr;
}

Villager* Villager::TargetVillager() const {
    return dynamic_cast<Villager*>(Of(_targetVillager.Get()));
}

void Villager::UpdateTargetVillager() {
    const Villager* target = TargetVillager();
    // The backpacks change on the way, so the gift is weighed anew in each tick, not just at the
    // meeting.
    if (target && (SqrDistanceTo(target->Body()) > SqrSightDistance || !FoodForShare(*target)))
        _targetVillager = nullptr;
}

// The target is cleared with the gift, so a further one takes a new meeting after the cooldown.
void Villager::TryShareFood() {
    const Villager* target = TargetVillager();
    if (!target || SqrDistanceTo(target->Body()) > HandOverSqrDistance || IsFoodCooldown()) return;
    if (const auto gift = FoodForShare(*target)) {
        _lastFoodShareTime = Engine::Clock::Now();
        // Removes exactly the count that was cloned, so that sharing neither makes nor loses food.
        Backpack.RemoveItem(gift->ItemId, 0, gift->StackCount(), false);
        const Vector3 hands = Position() + Vector3::Up * GiftHeight;
        if (const auto dropped = Container->DropManager()->Drop(hands, gift, DropType::InstantPlace))
            dropped->MoveTo(target->Position(), GiftSpeed);
        _targetVillager = nullptr;
    }
    // Reached with or without a gift; it replaces the walk behind the target, which has done its
    // work.
    PlanAction();
}

void Villager::TryPickUpItems() {
    if (IsFoodCooldown()) return;
    const IDropManager::ItemList& lying = Container->DropManager()->Items();
    // Runs backwards and checks the index again, because Dispose may shorten the list during the
    // loop.
    for (size_t i = lying.size(); i-- > 0;) {
        if (i >= lying.size() || SquareDistanceTo(lying[i]->ItemPosition(), Position()) > PickUpSqrDistance) continue;
        const auto item = lying[i];
        // Accepts food from the table that has lain for more than 20, is still in play and finds
        // room in the backpack.
        if (item->Age <= FreshDropTicks || !std::ranges::count(VillagerFoods, item->ItemId, &VillagerFood::Id) ||
            !item->IsInPlay() || Helper::CanSwapCount(*item, Backpack) < 1)
            continue;
        // The clone must be made while the item is whole, before Dispose.
        Backpack.AddItem(item->Clone());
        item->Dispose();
    }
}

// --- Love

bool Villager::DoorsCondition() const {
    const size_t doors = Container->TileEntityManager()->DoorManager()->Entities().size();
    // The check for doors also guards the division, so a place without any has no love at all.
    return doors > 0 && float(Container->SpawnManager()->TraderCounter()) / float(doors) < MostVillagersPerDoor;
}

void Villager::TryEnableLoveMode(bool force) {
    // A ForLove of 0 is skipped, or beetroot and wheat would be enough even with none carried. One
    // food has to suffice by itself: two loaves and eleven carrots don't add up.
    auto hasEnough = [this](const VillagerFood& food) { return food.ForLove > 0 && Carried(food.Id) >= food.ForLove; };
    if (CanLove() && (force || std::ranges::any_of(VillagerFoods, hasEnough)) && DoorsCondition()) EnableLoveMode();
}

// --- Farming

const Villager::Crop* Villager::RipeCrop(const BlockData& block) const {
    // A farmer with 60 of a produce no longer sees that crop as ripe, neither underfoot nor in the
    // search, and leaves it standing. The result points into the static table and stays valid when
    // the block changes.
    for (const Crop& crop : Crop::All)
        if (block.ItemId() == crop.Block && block.DecorId() >= Growing::RipeCrop && Carried(crop.Produce) < FullHarvest)
            return &crop;
    return nullptr;
}

const Villager::Crop* Villager::CropForPut() const {
    // Carrots are used up before potatoes, and those before beetroots.
    for (const Crop& crop : Crop::All)
        if (Carried(crop.Produce) > 0) return &crop;
    return nullptr;
}

void Villager::TryGetCrop() {
    const VoxelPtr feet = MovementController().FeetPtr();
    const Crop* crop = RipeCrop(feet.BlockData());
    if (!crop) return;
    // The block goes first, so the plant can't be reaped again in the next tick.
    Work(*Container->World(), feet, BlockData(ItemId::Air));
    Backpack.AddItem(ItemSet::GetItemClone(crop->Produce, 0, 1));
}

void Villager::TryPutCrop() {
    const VoxelPtr feet = MovementController().FeetPtr();
    const Crop* crop = IsSowable(feet) ? CropForPut() : nullptr;
    if (!crop) return;
    Work(*Container->World(), feet, BlockData(crop->Block));
    Backpack.RemoveItem(crop->Produce, 0, 1, false);
}

// Gives the first match in scan order, starting from the lowest x and z, not the nearest. Both
// axes run from -16 to 15, and every column is tried one below, level and one above, for fields on
// a slope.
std::optional<Vector3i> Villager::TryFindCropPos() const {
    // Asked once, as the backpack doesn't change during the scan. Without seed, bare farmland is
    // no goal.
    const bool hasSeed = CropForPut();
    for (int x = -FieldReach; x < FieldReach; x++) {
        VoxelPtr column(*Container, VoxelPosition() + Vector3i(x, 0, -FieldReach));
        for (int z = -FieldReach; z < FieldReach && column.HasValue(); z++, column.GoForward())
            for (const VoxelPtr& cell : {column.GetDown(), column, column.GetUp()})
                if (RipeCrop(cell.BlockData()) || (hasSeed && IsSowable(cell))) return cell.WorldPos();
    }
    return {};
}

}  // namespace Vantor::Cubora
