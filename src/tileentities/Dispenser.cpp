/*
 * Carries out what a dispenser does with one item of a stack. Eject picks the stack, and Dispense
 * chooses the action by the kind of item and often by the cell in front. The actions work on that
 * cell or on who is in it, and then take one item from the stack or wear it down. Where an action
 * isn't possible, some kinds are dropped as plain items and others stay in their slot, so each
 * action decides for itself when the item is spent. Emptied or filled vessels come back through
 * GiveBack.
 */
#include "tileentities/Dispenser.h"

#include "common/DirectionExtension.h"
#include "common/Vector3iExtension.h"
#include "entities/EntityData.h"
#include "entities/LivingCreature.h"
#include "entities/SpawnEgg.h"
#include "entities/ai/IDropManager.h"
#include "entities/ai/SpawnManagerBase.h"
#include "entities/catalogue/Vehicles.h"
#include "entities/catalogue/animals/Sheep.h"
#include "environment/ISoundManager.h"
#include "frame/RandomManager.h"
#include "frame/events/EventManager.h"
#include "frame/services/IServiceLocator.h"
#include "frame/texts/UIElement.h"
#include "items/ItemSet.h"
#include "items/projectiles/ProjectileHelper.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/IPlayerManager.h"
#include "player/IArmor.h"
#include "player/IClientPlayerController.h"
#include "player/ItemHandling.h"
#include "shared/types/BlockDatas.h"
#include "shared/types/DimensionType.h"
#include "tileentities/ContentsLock.h"
#include "tileentities/Stacks.h"
#include "world/blocks/Block.h"
#include "world/blocks/BlockHelper.h"
#include "world/blocks/BlockSet.h"
#include "world/blocks/Is.h"
#include "world/blocks/kinds/RailBlocks.h"
#include "world/processes/FarmHelper.h"
#include "world/storage/BlockDataPosition.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {
constexpr float ShotSpeed = Dispenser::BowMaxDamage * 30, ThrownPotionSpeed = ShotSpeed / 5;
}  // namespace

UIElement Dispenser::DefaultUIElement() const {
    return UIElement::DispenserHeader;
}

void Dispenser::FillUp(const std::vector<Stack>& items) {
    // Adds clones, so the dispenser doesn't share its stacks with the list. Each entry has to hold
    // an item, as it is cloned without a check.
    for (const Stack& item : items) AddItem(item->Clone());
}

void Dispenser::Eject() {
    // Nothing is dispensed while a player is using the dispenser.
    if (InteractPlayerController()) return;
    if (const Stack stack = SelectItem()) Dispense(stack);
}

void Dispenser::Dispense(const Stack& stack) {
    const ItemId id = stack->ItemId, front = Front().ItemId();
    // Armour is recognised by its range of item numbers, so whatever is numbered between these two
    // is treated as armour.
    if (id >= ItemId::Leather_Cap && id <= ItemId::Golden_Boots) return Dress(stack);
    if (Cart::IsCart(id)) return BlockRail::IsRail(front) ? SetOut(stack, RecordInFront(id)) : DropOne(stack);
    switch (id) {
        case ItemId::Bucket:
        case ItemId::Glass_Bottle: return Scoop(stack);
        case ItemId::Water_Bucket:
        case ItemId::Lava_Bucket: return IsFrontOpen() ? Pour(stack) : DropOne(stack);
        case ItemId::Boat:
            // A boat is set out with water in front of the dispenser or right below that cell, so
            // it also works from a bank one block above the water.
            if (Is::OneOf(ItemId::Flowing_Water, front, CellOf(Down(FacePoint())).ItemId()))
                return SetOut(stack, RecordInFront(id));
            return DropOne(stack);
        case ItemId::Rocket: {
            EntityData rocket = RecordInFront(id);
            // The rocket takes its decor and the direction of flight along in its record. With the
            // front blocked it stays in its slot, where a boat or a cart without its place would
            // be dropped.
            rocket.AdditionalData = {stack->DecorId};
            rocket.vectorsData = {Utils::ToV3(FaceDirection())};
            if (IsFrontOpen()) SetOut(stack, rocket);
            return;
        }
        case ItemId::Arrow:
        case ItemId::Snowball:
        case ItemId::Egg:
        case ItemId::Splash_Potion:
        case ItemId::Trident: return ShootProjectile(stack);
        case ItemId::Dye: return Fertilise(stack);
        case ItemId::Flint_and_Steel: return Kindle(stack);
        case ItemId::TNT: return PrimeTNT(stack);
        case ItemId::Spawn_Egg: return Hatch(stack);
        case ItemId::Shears: return Shear(stack);
        default: return DropOne(stack);
    }
}

void Dispenser::DropOne(const Stack& stack) {
    // Covers both steps, so that a save can't catch the item between leaving the slot and being
    // ejected.
    ContentsLock lock;
    DecreaseItemCount(stack);
    EjectItem(*stack);
}

void Dispenser::Dress(const Stack& piece) {
    for (INetworkPlayer* anybody : Container->Network()->PlayerManager()->GetPlayers()) {
        auto* player = dynamic_cast<IPlayerController*>(anybody);
        // Only a player whose own cell is the one in front gets the piece.
        if (!player || player->CurrentPosWorld() != FacePoint()) continue;
        const Stack copy = Stacks::Copy(*piece, 1);
        copy->BackpackId = AddOptions::AnySlot;  // it comes from no slot of the player's
        IArmor& armor = player->Armor();
        // A free armour slot comes first, then room in the backpack. If the first player found
        // there has neither, no other is tried and the piece is dropped.
        if (!armor.ArmorItems().at(size_t(armor.GetSlotByType(*copy))))
            armor.EquipArmor(copy.get(), {.send = true});
        else if (Helper::CanSwapCount(*copy, player->Backpack()) > 0)
            player->Backpack().AddItem(copy);
        else
            break;
        return DecreaseItemCount(piece);
    }
    DropOne(piece);
}

// A bucket takes the liquid away, a bottle leaves it.
void Dispenser::Scoop(const Stack& vessel) {
    const bool isBucket = vessel->ItemId == ItemId::Bucket;
    const ItemId liquid = Front().ItemId();
    const bool isWater = liquid == ItemId::Flowing_Water;
    // A bucket takes water or lava, a bottle water alone. A bottle held to lava is dropped like
    // any other item.
    if (!isWater && !(isBucket && liquid == ItemId::Flowing_Lava)) return DropOne(vessel);
    // Comes before GiveBack, so that the slot of a last vessel can be free for the filled one.
    DecreaseItemCount(vessel);
    if (isBucket) SetFront(BlockDatas::AirBlock);
    Container->SoundsManager()->PlayScoopWater(Utils::ToV3(FacePoint()), liquid);
    GiveBack(!isBucket ? ItemId::Potion : isWater ? ItemId::Water_Bucket : ItemId::Lava_Bucket);
}

void Dispenser::Pour(const Stack& bucket) {
    const bool isWater = bucket->ItemId == ItemId::Water_Bucket;
    const Engine::Vector3 spout = Utils::ToV3(FacePoint());
    DecreaseItemCount(bucket);
    GiveBack(ItemId::Bucket);
    // Water comes to nothing in the Nether: the bucket has been emptied, but the cell in front
    // stays as it was.
    if (isWater && Place().Dim == static_cast<int16_t>(DimensionType::Nether))
        return Container->SoundsManager()->PlayExtinguish(spout);

    // Kept because the next step overwrites it, and the event has to tell which block the liquid
    // washed away. Air and liquids raise no event.
    const BlockData old = Front();
    SetFront(BlockData({.ItemId = isWater ? ItemId::Flowing_Water : ItemId::Flowing_Lava,
                        .Face = Orbweave::Utils::ToOpposite(FaceDirection())}));
    if (!Is::OneOf(old.ItemId(), ItemId::Flowing_Water, ItemId::Flowing_Lava, ItemId::Air))
        Container->EventManager()->RaiseNonSolidBlockDestroyedByWater(FacePoint(), old, false);
    Container->SoundsManager()->PlayPoorWater(spout, bucket->ItemId);
}

EntityData Dispenser::RecordInFront(ItemId item) const {
    EntityData record;
    // Whatever is neither a boat nor a rocket is looked up as a cart, so callers must not pass
    // other items.
    record.Id = item == ItemId::Boat     ? EntityId::Boat
                : item == ItemId::Rocket ? EntityId::Rocket
                                         : Cart::ItemId2EntityId(item);
    record.Pos = FacePoint();
    return record;
}

void Dispenser::SetOut(const Stack& stack, const EntityData& record) {
    DecreaseItemCount(stack);
    Container->SpawnManager()->ObligateSpawn(ColumnOf(FacePoint()), record);
}

void Dispenser::ShootProjectile(const Stack& stack) {
    // With the front blocked nothing is shot and the item stays in its slot.
    if (!IsFrontOpen()) return;
    int damage = 0;
    if (stack->ItemId == ItemId::Arrow)
        damage = RandomManager::Next(100) > BowCritDamage ? BowMaxDamage : BowCritDamage;
    // A separate item of count one, so taking from the stack below doesn't alter what is in
    // flight. It also stands in as its own weapon, there being no bow.
    const Stack projectile = Stacks::Copy(*stack, 1);
    const Engine::Vector3 direction = Utils::ToV3(FaceDirection());
    ProjectileHelper::ShootProjectile(*Container,
                                      {.item = projectile,
                                       .weapon = projectile,
                                       .damageType = DamageType::PlayerProjectile,
                                       .shootPos = Utils::ToV3(FacePoint()),
                                       .speed = stack->ItemId == ItemId::Splash_Potion ? ThrownPotionSpeed : ShotSpeed,
                                       .angle = GetRotation(),
                                       .damage = damage,
                                       .shootDirection = direction,
                                       .damageDirection = direction});
    DecreaseItemCount(stack);
}

Engine::Vector3 Dispenser::GetRotation() const {
    // In degrees: the sides turn about y, while up and down tilt about x. North needs no turn and
    // falls to the default.
    switch (FaceDirection()) {
        case Direction::South: return {0, 180, 0};
        case Direction::East: return {0, 90, 0};
        case Direction::West: return {0, 270, 0};
        case Direction::Up: return {270.01f, 0, 0};
        case Direction::Down: return {89, 0, 0};
        default: return {};
    }
}

void Dispenser::Fertilise(const Stack& dye) {
    // The checks run in this order, so other dyes are never applied, and bone meal that has no
    // effect isn't spent.
    if (FarmHelper::IsBoneMeal(*dye) && FarmHelper::ApplyBoneMeal(FacePoint(), *Container)) DecreaseItemCount(dye);
}

void Dispenser::Kindle(const Stack& flint) {
    const Vector3i front = FacePoint();
    // TNT in front is lit itself. Into air, the flint tries the blocks around that cell instead,
    // and against anything else it does nothing and doesn't wear.
    if (Front().ItemId() == ItemId::TNT) {
        Block::IgniteTNT(front, *Container, nullptr);
    } else if (Front().ItemId() == ItemId::Air) {
        for (const BlockDataPosition& beside : BlockHelper::GetAdjacentBlocks(front, *Container)) {
            // The dispenser is one of the neighbours of the cell in front and must not set itself
            // alight.
            if (beside.WorldPos == WorldPos()) continue;
            const BlockData cell = beside.BlockData();
            // The direction points from the neighbour towards the cell in front: with the front at
            // x = 5 and the neighbour at x = 6 it is -1 in x.
            BlockOf(cell).Ignite(nullptr, cell, beside.WorldPos, Utils::ToV3(front - beside.WorldPos), *Container);
        }
    } else {
        return;
    }
    ContentsLock lock;
    // Each use costs one point, whether or not a neighbour caught fire. A flint with 1 left goes
    // to 0 and is taken from the stack below.
    flint->ItemProperties.SetDurability(flint->ItemProperties.Durability() - 1);
    MarkColumnChanged();
    if (flint->ItemProperties.Durability() <= 0) DecreaseItemCount(flint);
}

void Dispenser::PrimeTNT(const Stack& stack) {
    if (!IsFrontOpen()) return;
    DecreaseItemCount(stack);
    // Lighting works on a block in the world, so the TNT has to be placed before it is lit.
    SetFront(BlockData(ItemId::TNT));
    Block::IgniteTNT(FacePoint(), *Container, nullptr);
}

void Dispenser::Hatch(const Stack& egg) {
    // The egg is spent when the spawning calls back, not here, so an attempt that never does so
    // costs nothing. The dispenser is held weakly, as it may be gone by then.
    const auto useOne = [dispenser = std::weak_ptr(Shared(this)), egg] {
        if (const auto self = dispenser.lock()) self->DecreaseItemCount(egg);
    };
    SpawnEgg::EggSpawn(egg->DecorId, FacePoint(), RotationY(FaceDirection()) + 180, Utils::ToV3i(FaceDirection()),
                       useOne, *Container);
}

void Dispenser::Shear(const Stack& shears) {
    for (Entity* entity : SpawnManagerBase::GetChunkEntities(ColumnOf(FacePoint()))) {
        const Vector3i cell = Utils::ToV3i(entity->Position());
        // Reaches two cells: the one in front and the next one in the same direction.
        const bool isInReach = cell == FacePoint() || cell == Shift(FacePoint(), FaceDirection());
        auto* creature = isInReach ? dynamic_cast<LivingCreature*>(entity) : nullptr;
        auto* sheep = creature ? dynamic_cast<Sheep*>(creature->Controller()) : nullptr;
        // Passes over sheep that have no wool at the moment or whose AgeLove is below zero.
        if (!sheep || !sheep->Wool() || entity->GetEntityData().AgeLove < 0) continue;
        sheep->Shear(*shears, nullptr);
        MarkColumnChanged();
        // The shearing is handed the shears themselves, so their durability is looked at
        // afterwards. One sheep is shorn at a time; if none is found, the shears stay as they are.
        if (shears->ItemProperties.Durability() <= 0) DecreaseItemCount(shears);
        return;
    }
}

bool Dispenser::IsFrontOpen() const {
    // Void doesn't count as open, so nothing is poured, shot or placed there. Cells without a
    // collider do, which is why pouring can wash something away.
    return Front().ItemId() != ItemId::Void && !BlockOf(Front()).IsCollider();
}

void Dispenser::SetFront(const BlockData& cell) const {
    Container->World()->GetBlockDataPosition(FacePoint(), false).SetBlock(cell, {.Render = true, .Announce = true});
}

void Dispenser::GiveBack(ItemId id) {
    Stack item = ItemSet::GetItemClone(id, 0, 1);
    // Compares the number of stacks with the number of slots. When each slot is taken the item
    // drops in front, even if a stack of its kind had room left.
    if (std::ssize(Items) < Size()) return AddItem(std::move(item));
    Container->DropManager()->DropItem(FacePoint(), std::move(item));
}

}  // namespace Vantor::Cubora
