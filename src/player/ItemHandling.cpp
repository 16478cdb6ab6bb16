/*
 * Moves stacks between backpack, hand and world, and finds cells where dropped items can rest.
 * TakeItemToBackpack asks CanSwapCount how much fits, adds that part and passes the remainder to
 * ThrowItem, which hands a clone to the drop manager. The three type getters read the held item
 * through one helper. Both GetDropPosition searches test cells by whether their block is a
 * collider.
 */
#include "player/ItemHandling.h"

#include "common/Utils.h"
#include "engine/core/Transform.h"
#include "entities/ai/IDropManager.h"
#include "frame/records/FixedConstants.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "player/Backpack.h"
#include "player/ClientPlayerController.h"
#include "shared/util/Utils.h"
#include "world/blocks/Block.h"
#include "world/blocks/BlockSet.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

bool CanBeOneStack(const Item& a, const Item& b) {
    return a.ItemId == b.ItemId && a.DecorId == b.DecorId && a.ItemName == b.ItemName &&
           a.ItemProperties.Potion == b.ItemProperties.Potion;
}

// Returns a copy, so that a missing player or an empty hand can yield default properties.
ItemProperties PropertiesInHand(const IPlayerController* player) {
    const auto item = player ? player->ItemInHand() : nullptr;
    return item ? item->ItemProperties : ItemProperties();
}

bool Collides(IWorld& world, Vector3i cell) {
    BlockData data = world.GetBlockData(cell);
    return BlockSet::GetBlock(data.ItemId(), data.DecorId()).IsCollider();
}

bool IsCactus(IWorld& world, Vector3i cell) {
    return world.GetBlockData(cell).ItemId() == ItemId::Cactus;
}

}  // namespace

int Helper::CanSwapCount(const Item& item, const Backpack& reciever) {
    const auto& stacks = reciever.GetItems();
    // Each free slot counts as a full stack. With a maximum of 64, one free slot and a matching
    // stack of 60, the room is 64 + 4 = 68, and a stack of 10 gets the answer 10.
    int room = item.MaxStackCount * (reciever.Size() - static_cast<int>(stacks.size()));
    for (const auto& stack : stacks) {
        // The floor of 0 keeps an overfull stack from taking away room found elsewhere.
        if (Backpack::CanMerge(*stack, item)) room += std::max(stack->MaxStackCount - stack->StackCount(), 0);
    }
    return std::min(room, item.StackCount());
}

int Helper::CanStackCount(const Item& item1, const Item& item2) {
    return CanBeOneStack(item1, item2) ? std::min(item2.MaxStackCount - item2.StackCount(), item1.StackCount()) : 0;
}

// Of 50 items with room for 14, a clone of 14 goes into the backpack and the caller's own item is
// cut to 36 before it is thrown. When all or none fits, the caller's item keeps its count.
void Helper::TakeItemToBackpack(IPlayerController& player, const std::shared_ptr<Item>& item,
                                IServiceLocator& container) {
    if (!item) return;
    const int taken = CanSwapCount(*item, player.Backpack()), rest = item->StackCount() - taken;
    if (taken < 1) return ThrowItem(player, *item, container, 0, false);
    auto copy = item->Clone();
    copy->SetStackCount(taken);
    player.Backpack().AddItem(std::move(copy));
    if (rest < 1) return;
    item->SetStackCount(rest);
    ThrowItem(player, *item, container, 0, false);
}

void Helper::ThrowItem(IPlayerController& player, const Item& dropItem, IServiceLocator& container, int count,
                       bool fromBackpack) {
    constexpr float AtHead = 0.2f, MinigameDistance = 3;
    auto thrown = dropItem.Clone();
    if (count != 0) thrown->SetStackCount(count);

    const auto* local = dynamic_cast<ClientPlayerController*>(&player);
    const Engine::Transform* eyes = local ? local->CameraTr() : nullptr;
    const Engine::Vector3 forward = eyes ? eyes->Forward() : player.TrForward();
    // Slightly above and behind the head: looking level along z, the offset is (0, 0.2, -0.2).
    Engine::Vector3 offset = (Engine::Vector3::Up - forward) * AtHead;
    const GameData* game = container.GameData();
    // In minigames the drop starts 3 blocks ahead instead; leaving out y before normalising keeps
    // that distance the same when the player looks up or down.
    if (game && Orbweave::Utils::IsMinigameWorld(game->WorldData.MultiplayerType))
        offset = Engine::Vector3(forward.x, 0, forward.z).Normalised() * MinigameDistance;
    container.DropManager()->Drop(Engine::Need(player.Head()).Position() + offset, std::move(thrown), DropType::Throw,
                                  {}, fromBackpack, forward);
}

ToolType Helper::GetToolType(const IPlayerController* player) {
    return PropertiesInHand(player).Tool.ToolType;
}

WeaponType Helper::GetWeaponType(const IPlayerController* player) {
    return PropertiesInHand(player).Weapon.WeaponType;
}

ItemMaterial Helper::GetMaterialType(const IPlayerController* player) {
    return PropertiesInHand(player).ItemMaterial();
}

// Walks the line in steps of 0.3, remembering the last free cell. A collider or the end of the
// line ends the walk there, and the fall starts from that cell. The height limit or an absent
// chunk returns it at once.
Vector3i Helper::GetDropPosition(Engine::Vector3 start, Engine::Vector3 end, IServiceLocator& container) {
    constexpr float Step = 0.3f;
    IWorld& world = *container.World();
    Vector3i free = Utils::ToV3i(start);
    Engine::Vector3 point = start, step = (end - start).Normalised() * Step;
    float length = Distance(start, end);
    for (float walked = 0; walked < length; walked += Step) {
        Vector3i cell = Utils::ToV3i(point);
        point += step;
        if (cell.y == Constants::MaxWorldHeight || !world.GetChunk(cell)) return free;
        if (IsCactus(world, cell)) return Vector3i::Down;
        if (Collides(world, cell)) return free;
        free = cell;
    }
    while (!Collides(world, free + Vector3i::Down)) {
        free = free + Vector3i::Down;
        if (IsCactus(world, free + Vector3i::Down)) return Vector3i::Down;
    }
    return free;
}

Vector3i Helper::GetDropPosition(Vector3i position, IServiceLocator& container) {
    constexpr int Top = 127, Reach = 3;
    IWorld& world = *container.World();
    auto at = [&](int x, int y, int z) { return position + Vector3i(x, y, z); };
    // Sinks to the first cell that has a collider below, so level is 0 or negative when the climb
    // starts.
    int level = 0;
    while (!Collides(world, at(0, level - 1, 0))) level--;
    for (; position.y + level <= Top; level++) {
        // This column needs no test for ground: the descent ended on a collider, and level rises
        // only past a cell that collides.
        if (!Collides(world, at(0, level, 0))) return at(0, level, 0);
        for (int i = 1; i <= Reach; i++) {
            for (int j = -i; j <= i; j++) {
                for (int k = -i; k <= i; k++) {
                    // Keeps only cells exactly i steps away along the axes, so nearer ones are
                    // tried first: 4 cells for i = 1, 8 for i = 2.
                    if (std::abs(j) + std::abs(k) != i) continue;
                    if (!Collides(world, at(j, level, k)) && Collides(world, at(j, level - 1, k)))
                        return at(j, level, k);
                }
            }
        }
    }
    return position;
}

}  // namespace Vantor::Cubora
