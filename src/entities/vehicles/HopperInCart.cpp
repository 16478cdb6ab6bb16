/*
 * Keeps the hopper's block position in step with a moving cart and draws loose items into its
 * slots. Update stores the exact position that Suck measures from, so it has to run first whenever
 * the cart has moved.
 */
#include "entities/vehicles/HopperInCart.h"

#include "common/Vector3Extension.h"
#include "frame/services/IServiceLocator.h"
#include "frame/texts/UIElement.h"
#include "items/DropableItem.h"
#include "player/ItemHandling.h"
#include "tileentities/ContentsLock.h"
#include "world/storage/Chunk.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

HopperInCart::HopperInCart(IServiceLocator& container, Vector3i position, std::string blockName, Direction face)
    : Hopper(container, position, std::move(blockName), face), _locator(container) {
    _lastPullTick = _lastPushTick = -1;
}

UIElement HopperInCart::DefaultUIElement() const {
    return UIElement::CartHopperHeader;
}

void HopperInCart::Update(Engine::Vector3 realPos) {
    _realPos = realPos;
    Move(RoundToV3i(realPos));
    const Vector3i above = WorldPos() + Vector3i::Up;
    SetBackpackToPull(GetPipe(_locator.World()->GetBlockData(above).ItemId(), above));
}

void HopperInCart::Suck(DropableItem& item) {
    constexpr float SqrReach = 0.5f;
    // The reach is a squared distance, so 0.5 means about 0.7 blocks. An item in cell y 12 also
    // counts for a cart in cell y 10, as it lies on the block between them.
    const bool isNear = SquareDistanceTo(item.ItemPosition(), _realPos) <= SqrReach ||
                        RoundToV3i(item.ItemPosition()) == WorldPos() + Vector3i(0, 2, 0);
    if (!isNear || !item.IsInPlay() || !item.CanBeAddedToInventory() || item.ItemId == ItemId::XpOrb) return;
    {
        ContentsLock lock;
        // With 10 items lying there and room for 4, 4 go in and 6 stay.
        const int fitting = std::min(Helper::CanSwapCount(item, *this), item.StackCount());
        if (fitting < 1) return;
        const Stack taken = item.Clone();
        taken->SetStackCount(fitting);
        AddItem(taken);
        item.SetStackCount(item.StackCount() - fitting);
    }
    if (Chunk* chunk = item.Chunk) chunk->MarkAsChanged(true);
    if (item.StackCount() == 0) item.Dispose();
}

}  // namespace Vantor::Cubora
