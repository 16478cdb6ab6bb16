/*
 * Moves stacks between the backpack and the world, reads what a player holds, and checks a
 * building place against the other players. Taking an item first counts the room with
 * CanSwapCount, puts a copy of that many into the backpack and hands the rest to ThrowItem, which
 * gives another copy to the drop manager. Nothing is remembered between calls.
 */
#include "common/helpers/Helper.h"
#include "engine/core/Transform.h"
#include "entities/ai/IDropManager.h"
#include "frame/DebugVantor.h"
#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/NetworkPlayerProxy.h"
#include "network/p2p/Peer2PeerManager.h"
#include "player/Backpack.h"
#include "player/ClientPlayerController.h"
#include "shared/util/Utils.h"

namespace Vantor::Cubora {

// Properties other than the potion are not compared here. CanSwapCount does not use this test but
// that of the backpack.
static bool CanBeOneStack(const Item& a, const Item& b) {
    return a.ItemId == b.ItemId && a.DecorId == b.DecorId && a.ItemName == b.ItemName &&
           a.ItemProperties.Potion == b.ItemProperties.Potion;
}

// Room is a full stack for each empty slot plus what is missing in stacks that can merge. With one
// empty slot, a limit of 64 and a matching stack of 60 there is room for 64 + 4 = 68.
int Helper::CanSwapCount(const Item& item, const Backpack& reciever) {
    const auto& stacks = reciever.GetItems();
    int room = item.MaxStackCount * (reciever.Size() - static_cast<int>(stacks.size()));
    for (const auto& stack : stacks) {
        // A stack above its limit counts as 0, or it would eat up room found elsewhere.
        if (Backpack::CanMerge(*stack, item)) room += std::max(stack->MaxStackCount - stack->StackCount(), 0);
    }
    return std::min(room, item.StackCount());
}

int Helper::CanStackCount(const Item& item1, const Item& item2) {
    return CanBeOneStack(item1, item2) ? std::min(item2.MaxStackCount - item2.StackCount(), item1.StackCount()) : 0;
}

// Of 10 items with room for 4, a copy of 4 goes into the backpack and `item` itself is cut to 6
// and thrown. When all fit, `item` keeps its full count, so the caller must not read it as what is
// left.
void Helper::TakeItemToBackpack(IPlayerController& player, const std::shared_ptr<Item>& item,
                                IServiceLocator& container) {
    if (!item) return;
    // Both numbers are taken before AddItem changes the backpack.
    const int taken = CanSwapCount(*item, player.Backpack()), rest = item->StackCount() - taken;
    if (taken < 1) return ThrowItem(player, *item, container, 0, false);
    auto copy = item->Clone();
    copy->SetStackCount(taken);
    player.Backpack().AddItem(std::move(copy));
    if (rest < 1) return;
    item->SetStackCount(rest);
    ThrowItem(player, *item, container, 0, false);
}

// `dropItem` keeps its count; whoever owns the stack has to take the thrown items off it.
void Helper::ThrowItem(IPlayerController& player, const Item& dropItem, IServiceLocator& container, int count,
                       bool fromBackpack) {
    constexpr float AtHead = 0.2f, MinigameDistance = 3;
    auto thrown = dropItem.Clone();
    if (count != 0) thrown->SetStackCount(count);

    const auto* local = dynamic_cast<ClientPlayerController*>(&player);
    // The camera gives the direction for the local player; without one the direction of the body
    // serves.
    const Engine::Transform* eyes = local ? local->CameraTr() : nullptr;
    const Engine::Vector3 forward = eyes ? eyes->Forward() : player.TrForward();
    Engine::Vector3 offset = (Engine::Vector3::Up - forward) * AtHead;
    const GameData* game = container.GameData();
    // The view is flattened before its length is set, so looking downwards does not shorten the
    // throw: (0.6, −0.8, 0) gives 3 along x.
    if (game && Orbweave::Utils::IsMinigameWorld(game->WorldData.MultiplayerType))
        offset = Engine::Vector3(forward.x, 0, forward.z).Normalised() * MinigameDistance;
    container.DropManager()->Drop(Engine::Need(player.Head()).Position() + offset, std::move(thrown), DropType::Throw,
                                  {}, fromBackpack, forward);
}

// An empty hand yields default properties, from which the three getters below take their answer
// without a test of their own.
static ItemProperties PropertiesInHand(const IPlayerController* player) {
    const auto item = player ? player->ItemInHand() : nullptr;
    return item ? item->ItemProperties : ItemProperties();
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

// Without game data or outside a shared world the answer is false at once. A proxy without a
// player is logged and skipped, so the others are still checked.
bool Helper::IsBuildingOnPlayer(IServiceLocator& container, Vector3i buildPosition) {
    if (!container.GameData() || !Rules::IsShared(*container.GameData())) return false;
    for (const NetworkPlayerProxy* proxy : Engine::Need(container.Network()->Peer2PeerManager()).GetPlayers()) {
        const INetworkPlayer* player = proxy->Player();
        if (!player) {
            DebugVantor::LogError("Network player null");
        } else if (IsBuildingOnPlayer(player->TrPosition(), buildPosition)) {
            return true;
        }
    }
    return false;
}

}  // namespace Vantor::Cubora
