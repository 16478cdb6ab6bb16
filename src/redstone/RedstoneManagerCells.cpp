// Components come, change and go with their cells and columns.
#include <algorithm>
#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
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
    // A place of -1 or of exactly the column's size is the first cell of the column beside it. The
    // height plays no part.
    const Vector3i inColumn = cell - corner;
    return inColumn.x >= -1 && inColumn.x <= Chunk::SIZE_X && inColumn.z >= -1 && inColumn.z <= Chunk::SIZE_Z;
}

// Follows the links for as long as a signal lasts.
void Flood(std::vector<RedstoneComponent*> reached, bool RedstoneIO::*way, uint8_t RedstoneComponent::*strength) {
    // Goes by index because the list grows while it is walked, which would invalidate iterators.
    for (size_t i = 0; i < reached.size(); i++)
        for (const RedstoneIO& link : reached[i]->InOut.GetAllIOs()) {
            // The member pointer picks the direction: IsOutput follows the power onwards, IsInput
            // goes back to where it comes from.
            if (!(link.*way)) continue;
            const uint8_t left = link.Component->Pass(reached[i]->*strength);
            // Only a stronger signal goes on, so rings of links come to an end. A component that
            // holds 12 ignores an 11, but takes a 13 and is queued again to spread it.
            if (left <= link.Component->*strength) continue;
            link.Component->*strength = left;
            reached.push_back(link.Component);
        }
}

}  // namespace

// --- Columns

void RedstoneManager::TakeIn(std::vector<ColumnNews> news) {
    std::ranges::move(news, std::back_inserter(_comingColumns));
    // A column tells of its cells a moment before the world lists it.
    std::erase_if(_comingColumns, [this](const ColumnNews& column) {
        const Chunk* listed = _container->World()->GetChunk(column.Address.Pos);
        // The column stays in the list, and is tried again next tick, until the world lists a
        // stable chunk with the same address.
        if (!IsStable(listed) || listed->WorldPos() != column.Address) return false;
        // Runs inside erase_if, so nothing that Adopt calls may add to or remove from
        // _comingColumns.
        Adopt(column);
        return true;
    });
}

void RedstoneManager::Adopt(const ColumnNews& column) {
    const Vector2i corner = column.Address.Pos;
    const auto known = _dimensionOfColumn.find(corner);
    // The corner still holds another dimension's components, which have to go before the new ones
    // come.
    if (known != _dimensionOfColumn.end() && known->second != column.Address.Dimension) RemoveColumn(corner);

    // Those at its borders found no solid blocks on this side when they came.
    if (_dimensionOfColumn.try_emplace(corner, column.Address.Dimension).second) {
        _areBordersNew = true;
        // Copied out first, since AddOpaqueBlocksOf adds to the very list that is being searched.
        std::vector<RedstoneComponent*> beside;
        std::ranges::copy_if(_components.GetComponents(), std::back_inserter(beside),
                             [&](auto* component) { return TouchesColumn(component->WorldPos, corner); });
        for (RedstoneComponent* component : beside) AddOpaqueBlocksOf(*component);
    }
    for (Vector3i place : column.Places) {
        // The news holds positions only, so the cell is read as it is now, with whatever changed
        // since the column was scanned.
        const BlockData cell = GetBlockData(place);
        RedstoneComponent* present = ComponentAt(place);
        if (present && present->Block().ItemId() == cell.ItemId()) {
            // The same item keeps its component, and with it the links and state; anything else is
            // built anew.
            present->UpdateBlockData(cell);
        } else {
            RemoveRedstoneComponent(place);
            AddRedstoneComponent(place, cell);
        }
    }
}

void RedstoneManager::RemoveColumn(Vector2i corner) {
    // The positions are gathered first, because removing a component changes the list that is
    // walked here.
    Positions leaving;
    for (const RedstoneComponent* component : _components.GetComponents())
        if (BlockHelper::WorldToChunkPosition(component->WorldPos) == corner) leaving.push_back(component->WorldPos);
    for (Vector3i place : leaving) RemoveRedstoneComponent(place);
    _dimensionOfColumn.erase(corner);
    _areBordersNew = true;
}

// --- Land that is away

// What is away counts as it was.
void RedstoneManager::LookAtBorders() {
    // The exchange comes first, so the flag is used up even where land doesn't go on.
    if (!std::exchange(_areBordersNew, false) || !Rules::LandGoesOn(*_container->GameData())) return;
    std::vector<RedstoneComponent*> resting, atBorders;
    for (RedstoneComponent* component : _components.GetComponents()) {
        if (component->IsUpdated) component->UpdateShape();
        // Noted before the marks are renewed, so that the last loop can tell who rested until now.
        if (component->IsResting()) resting.push_back(component);
        // Both marks are set afresh for every component; otherwise a signal from land that has
        // since arrived would linger.
        component->FromAway = component->ToAway =
            IsAtAwayLand(component->WorldPos) ? RedstoneComponent::RenewedSignal : 0;
        // Asked again with the new marks: those that rest now are where both floods start.
        if (component->IsResting()) atBorders.push_back(component);
    }
    Flood(atBorders, &RedstoneIO::IsOutput, &RedstoneComponent::FromAway);
    Flood(atBorders, &RedstoneIO::IsInput, &RedstoneComponent::ToAway);
    // Whoever rested before and no longer does is flagged, so that RunPhases works it out again.
    for (RedstoneComponent* component : resting)
        if (!component->IsResting()) component->IsUpdated = true;
}

// Power reaches the second cell beyond a border through a solid block.
bool RedstoneManager::IsAtAwayLand(Vector3i worldPos) const {
    constexpr int Reach = 2;
    const Vector3i inColumn = worldPos - BlockHelper::WorldToChunkPosition(worldPos);
    const auto isInside = [](int place, int size) { return place >= Reach && place < size - Reach; };
    // Most of a column is answered here without a lookup. With a Reach of 2, places from 2 to the
    // size less 3 are inside.
    if (isInside(inColumn.x, Chunk::SIZE_X) && isInside(inColumn.z, Chunk::SIZE_Z)) return false;
    // Looks two cells away along both axes and the diagonals. At place 1 the step of -2 leads to
    // -1, in the column beside; if that one isn't recorded, the cell is at away land.
    for (int x : {-Reach, 0, Reach})
        for (int z : {-Reach, 0, Reach})
            if (!_dimensionOfColumn.contains(BlockHelper::WorldToChunkPosition(worldPos + Vector3i(x, 0, z))))
                return true;
    return false;
}

// --- Cells

void RedstoneManager::Apply(const BlockChange& change) {
    const ItemId now = change.New.ItemId();
    if (RedstoneComponent* present = ComponentAt(change.WorldPos)) {
        // The component's own block is compared too, since it may already differ from the old cell
        // that the news tells of.
        const BlockData own = present->Block();
        const ItemId was = change.Old.ItemId();
        // A piston's base may change its id and keep its component, and so may a torch that
        // switched itself.
        const bool isSameKind = was == now || (Is::PistonBase(was) && Is::PistonBase(now)) || IsOwnTorchSwitch(change);
        if (isSameKind && RedstoneBlockHelper::IsSameComponent(own.ItemId(), now) && IsTurnedAlike(own, change.New))
            return present->UpdateBlockData(change.New);
        // Another kind, or the same one turned, loses its component and links; what stands there
        // now is then registered from scratch, if it belongs to a circuit.
        RemoveRedstoneComponent(change.WorldPos);
    }
    if (IsRedstone(now) || CanBeOpaqueBlock(change.WorldPos, change.New))
        AddRedstoneComponent(change.WorldPos, change.New);
}

// The news of a torch's switching may come ticks later; building it anew from that would set it back.
bool RedstoneManager::IsOwnTorchSwitch(const BlockChange& change) const {
    if (!RedstoneBlockHelper::IsTorch(change.Old.ItemId()) || !RedstoneBlockHelper::IsTorch(change.New.ItemId()))
        return false;
    // Compares the world's present cell, not the news, with the component's state. If they agree,
    // the news is an echo of what the component did.
    const bool isLit = GetBlockData(change.WorldPos).ItemId() == ItemId::Redstone_Torch_active;
    // Apply asks this only after it has found a component there, so the pointer isn't checked.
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
    // One component per cell: a taken cell gives null, as does a block for which the set makes no
    // component.
    if (_components.ContainsKey(worldPos)) return nullptr;
    const auto component = RedstoneSet::GetRedstoneComponent({_container, this, worldPos, cell});
    if (!component) return nullptr;
    _components.Add(component);
    component->UpdateTileEntity();
    // The link is offered to both sides, because power only passes when each end lists the other.
    for (RedstoneComponent* neighbour : GetRedstoneNeighbours(worldPos)) {
        component->AddNeighbour(*neighbour);
        neighbour->AddNeighbour(*component);
        // A neighbour that carries a signal from away has to pass it on to the newcomer, so the
        // floods must run again.
        _areBordersNew |= neighbour->FromAway || neighbour->ToAway;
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
        const bool isAway = cell.ItemId() == ItemId::Void;  // Adopt looks again
        // Registers the block without looking for further blocks around it; otherwise solid ground
        // would join cell by cell without end.
        if (!isAway && RedstoneSet::IsSuitableOpaqueBlock(cell)) RegisterComponent(place, cell);
    }
}

void RedstoneManager::RemoveRedstoneComponent(Vector3i worldPos) {
    RedstoneComponent* component = ComponentAt(worldPos);
    if (!component) return;
    // The neighbours let go while the component still exists, since their links hold plain
    // pointers to it. Its marks are read before it is disposed, and the list drops it last.
    for (RedstoneComponent* neighbour : GetRedstoneNeighbours(worldPos)) neighbour->RemoveNeighbour(*component);
    _areBordersNew |= component->FromAway || component->ToAway;
    component->Dispose();
    _components.Remove(worldPos);
}

}  // namespace Vantor::Cubora
