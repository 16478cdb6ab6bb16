#include "tileentities/ItemFrame.h"

#include "common/Utils.h"
#include "frame/pools/IPoolManager.h"
#include "frame/services/IServiceLocator.h"
#include "items/Item.h"
#include "items/ItemGO.h"
#include "world/blocks/Is.h"
#include "world/render/ItemMeshBuilder.h"

namespace Vantor::Cubora {

namespace {

// From the middle of the cell.
constexpr float FramedItemDepth = 0.4375f;
// A piece may stand at the back of its cube, so all of the cube is in front of the frame.
constexpr float FramedFurnitureDepth = 0.3125f;

// Brings models that don't fill their cell to the middle of the frame.
Engine::Vector3 CentredInFrame(Engine::Vector3 meshPosition, const Item& item) {
    if (item.IsBlock && Is::TrapDoorType(item.MakeBlockData())) meshPosition.y = -0.1f;
    if (Is::OneOf(item.ItemId, ItemId::Snow, ItemId::Carpet)) meshPosition.y = 0.1f;
    if (Is::Slab(item.ItemId)) meshPosition.y = 0.05f;
    if (item.ItemId == ItemId::Tripwire_Hook) meshPosition = {0, 0.03f, -0.125f};
    return meshPosition;
}

bool ShowsItsFront(const Item& item) {
    using enum ItemId;
    return !ItemMeshBuilder::IsBlockMesh(item) || Is::FenceGate(item.ItemId) ||
           Is::OneOf(item.ItemId, Pumpkin, Furnace, Chest, Dropper, Dispenser, Anvil, Iron_Bars, Tripwire_Hook);
}

}  // namespace

ItemFrame::ItemFrame() = default;
ItemFrame::~ItemFrame() = default;

ItemFrame::ItemFrame(IServiceLocator& container, Vector3i worldPos, const BlockData& cell)
    : ShownTileEntity(container, worldPos, cell) {}

void ItemFrame::Init(uint8_t rotation, std::shared_ptr<Cubora::Item> item) {
    const bool isFilled = item != nullptr;
    Hold(std::move(item));
    if (isFilled) SetItemRotation(rotation % RotationSteps, false);
}

std::shared_ptr<Item> ItemFrame::Item() const {
    std::lock_guard lock(_itemLock);
    return _item;
}

void ItemFrame::SetItem(const Cubora::Item* item) {
    std::shared_ptr<Cubora::Item> piece = item ? item->Clone() : nullptr;
    if (piece) piece->SetStackCount(1);
    Hold(std::move(piece));
    RaiseOnChange();
}

void ItemFrame::Hold(std::shared_ptr<Cubora::Item> item) {
    {
        std::lock_guard lock(_itemLock);
        _item = item;
    }
    SetItemRotation(0, false);
    if (item) return Show(Priority::MainThread);
    Clear();
    _level = 0;
}

void ItemFrame::SetItemRotation(uint8_t rotation, bool updateChanges) {
    if (rotation == _itemRotation) return;
    _itemRotation = rotation % RotationSteps;
    _level = static_cast<uint8_t>(rotation + 1);
    if (Item()) Show(Priority::MainThread);
    if (updateChanges) RaiseOnChange();
}

Engine::Vector3 ItemFrame::GetRotation(const Cubora::Item& item, Direction face, uint8_t step) {
    const float turn = 360.0f / RotationSteps * step;
    const auto yaw = [face](std::array<float, 4> bySide) {
        return face <= Direction::West ? bySide[static_cast<size_t>(face)] : 0;
    };
    if (item.ItemId == ItemId::Observer) return {0, yaw({180, 90, 0, 270}), turn};
    if (item.ItemId == ItemId::Furniture) return {360 - turn, yaw({90, 0, 270, 180}), 0};
    if (Is::FenceWall(item.ItemId) || (item.IsBlock && item.BlockDataBlock().BlockType() == BlockType::Slope))
        return {turn, yaw({90, 0, 270, 180}), 0};
    if (ShowsItsFront(item)) return {0, yaw({0, 270, 180, 90}), 360 - turn};
    switch (face) {
        case Direction::South: return {0, 0, 360 - turn};
        case Direction::East: return {turn, 0, 0};
        case Direction::North: return {0, 0, turn};
        case Direction::West: return {360 - turn, 0, 0};
        default: return {};
    }
}

void ItemFrame::ShowView() {
    const std::shared_ptr<Cubora::Item> item = Item();
    if (!item) return;
    _itemGo = Container->PoolManager()->GetItemGO();
    _itemGo->MeshTr().SetLocalPosition(CentredInFrame(_itemGo->MeshTr().LocalPosition(), *item));
    const float depth = item->ItemId == ItemId::Furniture ? FramedFurnitureDepth : FramedItemDepth;
    const Engine::Vector3 position = Utils::ToV3(WorldPos()) - Utils::ToV3(Face) * depth;
    _itemGo->Init(*Container, position, *item, {.frameDirection = Face, .shadow = true});
    const Engine::Vector3 angles = GetRotation(*item, Face, _itemRotation);
    _itemGo->GetTransform().SetLocalRotation(Engine::Quat::Euler(angles.x, angles.y, angles.z));
}

void ItemFrame::HideView() {
    if (const auto view = std::exchange(_itemGo, nullptr)) Container->PoolManager()->Put(view.Get());
}

}  // namespace Vantor::Cubora
