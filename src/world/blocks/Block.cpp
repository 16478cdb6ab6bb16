#include "world/blocks/Block.h"

#include "common/DirectionExtension.h"
#include "common/Vector3Extension.h"
#include "world/storage/BoundBoxDefaults.h"

namespace Vantor::Cubora {

bool Block::IsCanDropByType(ToolType toolType, WeaponType weaponType) const {
    if (toolType != ToolType::None) return HarvestTools().Contains(toolType);
    if (weaponType != WeaponType::None) return HarvestWeapons().Contains(weaponType);
    return HarvestTools().Contains(ToolType::None) && HarvestWeapons().Contains(WeaponType::None);
}

bool Block::IsCanDropByMaterial(ItemMaterial itemMaterial) const {
    return HarvestMaterials().Contains(ItemMaterial::None) || HarvestMaterials().Contains(itemMaterial);
}

bool Block::CanDrop(ToolType toolType, WeaponType weaponType, ItemMaterial itemMaterial) const {
    if (HarvestTools().Contains(ToolType::None)) return true;
    bool fits =
        HarvestTools().Contains(toolType) || (weaponType != WeaponType::None && HarvestWeapons().Contains(weaponType));
    return fits && HarvestMaterials().Contains(itemMaterial);
}

bool Block::IsBreakingInstantly(IPlayerController* playerController, ToolType toolType, WeaponType weaponType,
                                ItemMaterial itemMaterial) const {
    return DiggingTime(playerController, toolType, weaponType, itemMaterial) > 30 * Hardness();
}

Engine::Box Block::GetBoundBox(const BlockData& data) const {
    if (data.Width() < 1 && !IsCube())
        return BoundBoxDefaults::NonCubeBounds(data.Width(), data.Height(), data.OverlayDirection());
    if (data.Height() < 1) {
        ItemId id = data.ItemId();
        Orbweave::SlabType half = SlabType();
        if (id == ItemId::Stone_Slab || id == ItemId::Wood_Slab || id == ItemId::Red_Sandstone_Slab)
            half = data.AdditionalData() == 0 ? Orbweave::SlabType::Down : Orbweave::SlabType::Up;
        return BoundBoxDefaults::SlabLikeBounds(half, data.Height(), data.AdditionalData());
    }
    return {Engine::Vector3::Zero, Engine::Vector3::One * 0.5f};
}

bool Block::Construct(const BlockPlacing& placing, BlockData& newBlock) const {
    return Construct(placing.LookDirection, placing.ItemId, placing.DecorId, newBlock);
}

bool Block::Construct(Engine::Vector3 lookDirection, ItemId itemId, uint8_t decorId, BlockData& newBlock) const {
    newBlock = BlockData({.ItemId = itemId, .DecorId = decorId, .Face = Anti(ToDirection4(lookDirection))});
    return true;
}

}  // namespace Vantor::Cubora
