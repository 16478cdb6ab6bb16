// Components come, change and go with their cells and columns.
#include <algorithm>
#include "frame/services/IServiceLocator.h"
#include "redstone/RedstoneComponent.h"
#include "redstone/RedstoneManager.h"
#include "redstone/RedstoneSet.h"
#include "world/blocks/BlockHelper.h"
#include "world/blocks/Is.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

bool IsTurnedAlike(const BlockData& a, const BlockData& b) {
    return a.FaceDirection() == b.FaceDirection() && a.OverlayDirection() == b.OverlayDirection();
}

// Whether the cell lies in the column or right beside it.
bool TouchesColumn(Vector3i cell, Vector2i corner) {
    const Vector3i inColumn = cell - corner;
    return inColumn.x >= -1 && inColumn.x <= Chunk::SIZE_X && inColumn.z >= -1 && inColumn.z <= Chunk::SIZE_Z;
}

}  // namespace

// --- Columns

void RedstoneManager::TakeIn(std::vector<ColumnNews> news) {
    for (ColumnNews& column : news) {
        if (column.Chunk) {
            _comingColumns.push_back(std::move(column));
            continue;
        }
        std::erase_if(_comingColumns, [&](const ColumnNews& coming) { return coming.Address == column.Address; });
        const auto known = _dimensionOfColumn.find(column.Address.Pos);
        if (known != _dimensionOfColumn.end() && known->second == column.Address.Dimension)
            RemoveColumn(column.Address.Pos);
    }
    // A column tells of its cells a moment before the world lists it.
    std::erase_if(_comingColumns, [this](const ColumnNews& column) {
        const Chunk* listed = _container->World()->GetChunk(column.Address.Pos);
        if (!IsStable(listed) || listed->WorldPos() != column.Address) return false;
        Adopt(column);
        return true;
    });
}

void RedstoneManager::Adopt(const ColumnNews& column) {
    const Vector2i corner = column.Address.Pos;
    const auto known = _dimensionOfColumn.find(corner);
    if (known != _dimensionOfColumn.end() && known->second != column.Address.Dimension) RemoveColumn(corner);

    // Those at its borders found no solid blocks on this side when they came.
    if (_dimensionOfColumn.try_emplace(corner, column.Address.Dimension).second) {
        std::vector<RedstoneComponent*> beside;
        std::ranges::copy_if(_components.GetComponents(), std::back_inserter(beside),
                             [&](auto* component) { return TouchesColumn(component->WorldPos, corner); });
        for (RedstoneComponent* component : beside) AddOpaqueBlocksOf(*component);
    }
    for (Vector3i place : column.Places) {
        const BlockData cell = GetBlockData(place);
        RedstoneComponent* present = ComponentAt(place);
        if (present && present->Block().ItemId() == cell.ItemId()) {
            present->UpdateBlockData(cell);
        } else {
            RemoveRedstoneComponent(place);
            AddRedstoneComponent(place, cell);
        }
    }
}

void RedstoneManager::RemoveColumn(Vector2i corner) {
    Positions leaving;
    for (const RedstoneComponent* component : _components.GetComponents())
        if (BlockHelper::WorldToChunkPosition(component->WorldPos) == corner) leaving.push_back(component->WorldPos);
    for (Vector3i place : leaving) RemoveRedstoneComponent(place);
    _dimensionOfColumn.erase(corner);
}

// --- Cells

void RedstoneManager::Apply(const BlockChange& change) {
    const ItemId now = change.New.ItemId();
    if (RedstoneComponent* present = ComponentAt(change.WorldPos)) {
        const BlockData own = present->Block();
        const ItemId was = change.Old.ItemId();
        const bool isSameKind = was == now || (Is::PistonBase(was) && Is::PistonBase(now)) || IsOwnTorchSwitch(change);
        if (isSameKind && RedstoneBlockHelper::IsSameComponent(own.ItemId(), now) && IsTurnedAlike(own, change.New))
            return present->UpdateBlockData(change.New);
        RemoveRedstoneComponent(change.WorldPos);
    }
    if (IsRedstone(now) || CanBeOpaqueBlock(change.WorldPos, change.New))
        AddRedstoneComponent(change.WorldPos, change.New);
}

// The news of a torch's switching may come ticks later; building it anew from that would set it back.
bool RedstoneManager::IsOwnTorchSwitch(const BlockChange& change) const {
    if (!RedstoneBlockHelper::IsTorch(change.Old.ItemId()) || !RedstoneBlockHelper::IsTorch(change.New.ItemId()))
        return false;
    const bool isLit = GetBlockData(change.WorldPos).ItemId() == ItemId::Redstone_Torch_active;
    return ComponentAt(change.WorldPos)->ActivationData().IsActive() == isLit;
}

// A solid block joins when a part of a circuit is next to it, or next to a solid block next to it that has joined.
bool RedstoneManager::CanBeOpaqueBlock(Vector3i worldPos, const BlockData& cell) const {
    if (_components.Count() == 0 || !RedstoneSet::IsSuitableOpaqueBlock(cell)) return false;
    const auto isPart = [](const RedstoneComponent* component) { return component->Type() != RedstoneType::Opaque; };
    return std::ranges::any_of(GetRedstoneNeighbours(worldPos), [&](const RedstoneComponent* neighbour) {
        return isPart(neighbour) || std::ranges::any_of(GetRedstoneNeighbours(neighbour->WorldPos), isPart);
    });
}

RedstoneComponent* RedstoneManager::RegisterComponent(Vector3i worldPos, const BlockData& cell) {
    if (_components.ContainsKey(worldPos)) return nullptr;
    const auto component = RedstoneSet::GetRedstoneComponent({_container, this, worldPos, cell});
    if (!component) return nullptr;
    _components.Add(component);
    component->UpdateTileEntity();
    for (RedstoneComponent* neighbour : GetRedstoneNeighbours(worldPos)) {
        component->AddNeighbour(*neighbour);
        neighbour->AddNeighbour(*component);
        neighbour->UpdateTileEntity();
    }
    return component.get();
}

void RedstoneManager::AddRedstoneComponent(Vector3i worldPos, const BlockData& cell) {
    if (const RedstoneComponent* component = RegisterComponent(worldPos, cell)) AddOpaqueBlocksOf(*component);
}

void RedstoneManager::AddOpaqueBlocksOf(const RedstoneComponent& component) {
    for (Vector3i place : component.GetRedstoneOpaqueBlocks()) {
        const BlockData cell = GetBlockData(place);
        if (RedstoneSet::IsSuitableOpaqueBlock(cell)) RegisterComponent(place, cell);
    }
}

void RedstoneManager::RemoveRedstoneComponent(Vector3i worldPos) {
    RedstoneComponent* component = ComponentAt(worldPos);
    if (!component) return;
    for (RedstoneComponent* neighbour : GetRedstoneNeighbours(worldPos)) neighbour->RemoveNeighbour(*component);
    component->Dispose();
    _components.Remove(worldPos);
}

}  // namespace Vantor::Cubora
