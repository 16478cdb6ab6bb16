/*
 * Keeps one store's furniture in memory in step with its files. An id from the index becomes a
 * record, an item whose decor is that id and, with `_generateMesh`, an entry in MeshBuilder. Add
 * builds this set and Forget takes it apart, so `_infos` and `_items` stay paired by id, while
 * `_ids` can hold more. Changes are saved first, then made in the lists, and placed blocks are
 * redrawn last, when the mesh is up to date. FindItem may run on workers, so `_items` is changed
 * under a lock.
 */
#include "furniture/FurnitureManager.h"

#include <algorithm>
#include <mutex>

#include "engine/graphics/Material.h"
#include "engine/graphics/Mesh.h"
#include "engine/graphics/Sprite.h"
#include "frame/records/Constants.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/TaskErrors.h"
#include "furniture/FurnitureLookup.h"
#include "furniture/IFurnitureSerializer.h"
#include "items/Item.h"
#include "world/render/MeshBuilder.h"
#include "world/render/MeshData.h"
#include "world/render/WorldObjects.h"
#include "world/storage/EvolvedBlocks.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

// Of a world that is opened to friends. They wait for its furniture before they get in.
constexpr size_t MaxSharedSize = 400 << 10, FreeIdsWhenShared = 64;

// Workers look items up while the main thread changes the lists.
std::mutex FurnitureItemsLock;

// The caller gives it back with Dispose. Without an id the world library doesn't take it for one of the world's pieces.
MeshData* LooseMeshOf(FurnitureInfo info) {
    // The parameter is a copy, so clearing the id here leaves the caller's record alone.
    info.Id = FurnitureInfo::NoId;
    return MeshBuilder::CreateMesh(info.BlockDatas, info.Dimensions, &info);
}

bool HasId(const std::vector<uint8_t>& ids, int id) {
    return std::ranges::find(ids, id) != ids.end();
}

}  // namespace

FurnitureManager::FurnitureManager(std::shared_ptr<IFurnitureSerializer> serializer, bool generateMesh)
    : _generateMesh(generateMesh), _serializer(std::move(serializer)) {
    if (_serializer) LogErrorsOf([this] { LoadFurniture(); });
}

void FurnitureManager::LoadFurniture() {
    // Stays false when LoadIds throws, so CreateFurniture loads again before it picks an id. With
    // `_ids` still empty it would otherwise give out 0 and write over a stored piece.
    _isLoaded = false;
    _ids.clear();
    _infos.clear();
    {
        // The block ends the lock before the pieces are loaded: Add takes the same mutex, which
        // isn't recursive.
        const std::lock_guard lock(FurnitureItemsLock);
        _items.clear();
    }
    if (_generateMesh) MeshBuilder::UpdateAllFurniture({});
    // An id that stands twice in the index is loaded once. Errors are handled for each piece, so
    // one that fails doesn't keep the rest from loading.
    for (uint8_t id : _serializer->LoadIds())
        if (!HasId(_ids, id)) LogErrorsOf([&] { LoadPiece(id); });
    _isLoaded = true;
}

void FurnitureManager::LoadPiece(uint8_t id) {
    // Entered before the read on purpose. If LoadInfo throws, the id stays taken; if it returns
    // nothing, the id is dropped again and becomes free.
    _ids.push_back(id);
    std::optional<FurnitureInfo> info = _serializer->LoadInfo(id);
    if (!info) return _ids.pop_back();
    // The index decides the id, so that record, item and mesh agree.
    info->Id = id;
    Add(std::move(*info));
}

FurnitureManager::Piece FurnitureManager::Add(FurnitureInfo info) {
    auto item = std::make_shared<Item>(1, ItemId::Furniture, uint8_t(info.Id), true);
    item->ItemName = info.Name;
    // Must come before the next line, which moves the record away.
    if (_generateMesh) MeshBuilder::AddFurniture(info);
    _infos.push_back(std::make_shared<FurnitureInfo>(std::move(info)));
    // Only `_items` needs the lock, since FindItem reads nothing else. The returned copy is made
    // before the lock is released.
    const std::lock_guard lock(FurnitureItemsLock);
    return _items.emplace_back(std::move(item));
}

// Drops the piece from memory only; `_ids` and the files are left to the caller. For an id without
// a piece the lists stay as they are.
void FurnitureManager::Forget(uint8_t id) {
    std::erase_if(_infos, [id](const auto& info) { return info->Id == id; });
    if (_generateMesh) MeshBuilder::RemoveFurniture(id);
    const std::lock_guard lock(FurnitureItemsLock);
    std::erase_if(_items, [id](const Piece& item) { return item->DecorId == id; });
}

void FurnitureManager::RedrawPlacedBlocks(uint8_t id) const {
    if (!_generateMesh) return;
    const BlockData piece(ItemId::Furniture, id);
    for (Chunk* chunk : IServiceLocator::Current().World()->GetAllChunks()) {
        if (!chunk->IsStable()) continue;
        UpdatedBlocks placed;
        for (int column = 0; column < Chunk::COLUMNS_COUNT; column++) {
            // One counter runs over both horizontal axes: if SIZE_Z were 16, column 35 would be x
            // = 2, z = 3. Each column is then searched from its height down to 0.
            Vector3i at(column / Chunk::SIZE_Z, 0, column % Chunk::SIZE_Z);
            for (at.y = chunk->GetHeight(at.x, at.z); at.y >= 0; at.y--)
                if (chunk->GetBlock(at).EqualBlockWithDecor(piece))
                    placed.Add(at + chunk->WorldPos().Pos, piece, piece);
        }
        chunk->SetAllAsDirty(placed);
    }
}

// --- Questions

FurnitureManager::Piece FurnitureManager::FindItem(uint8_t id) const {
    const std::lock_guard lock(FurnitureItemsLock);
    const auto found = std::ranges::find(_items, id, &Item::DecorId);
    return found == _items.end() ? nullptr : (*found)->Clone();
}

std::vector<FurnitureManager::Piece> FurnitureManager::ShownItems() const {
    std::vector<Piece> shown = _items;
    // Every item has a record here, because Add and Forget treat both lists alike, so the lookup
    // isn't checked for null.
    std::erase_if(shown, [this](const Piece& item) { return !GetFurnitureInfo(*item)->ShowInBackpack; });
    return shown;
}

// Records in the list are replaced and not edited, so a caller can keep the returned one through a
// later update and still see the old design.
std::shared_ptr<const FurnitureInfo> FurnitureManager::GetFurnitureInfo(const Item& item) const {
    const auto found = std::ranges::find(_infos, int(item.DecorId), &FurnitureInfo::Id);
    return found == _infos.end() ? nullptr : *found;
}

Engine::Ref<Engine::Sprite> FurnitureManager::GetFurnitureSprite(const Item& item) const {
    Engine::Ref<Engine::Texture> icon;
    if (_serializer) LogErrorsOf([&] { icon = _serializer->LoadIcon(item.DecorId); });
    if (!icon) return nullptr;
    const Engine::Vector2 size = icon->Size(), middle{0.5f, 0.5f};
    return Engine::Make<Engine::Sprite>(icon, Engine::Rect{0, 0, size.x, size.y}, middle, size.x);
}

void FurnitureManager::GetFurnitureItemMesh(const Item& item, Engine::Ref<Engine::Mesh>& mesh,
                                            Materials& materials) const {
    const auto info = GetFurnitureInfo(item);
    MeshData* data = info ? LooseMeshOf(*info) : nullptr;
    if (!data) return;
    mesh = data->ToMesh();
    materials.clear();
    const WorldObjects& objects = *IServiceLocator::Current().WorldObjects();
    // The layers are read from `data`, so Dispose has to wait until the materials are collected.
    ForEachLayer(data->Layers(), [&](int layer, int) { materials.push_back(objects.ChunkletMaterial(layer, true)); });
    data->Dispose();
}

void FurnitureManager::GetFurnitureMesh(const Item& item, Engine::Ref<Engine::Mesh>& mesh, Materials& materials) const {
    if (const auto info = GetFurnitureInfo(item)) GetFurnitureMesh(*info, mesh, materials);
}

void FurnitureManager::GetFurnitureMesh(const FurnitureInfo& info, Engine::Ref<Engine::Mesh>& mesh,
                                        Materials& materials) {
    MeshData* data = LooseMeshOf(info);
    if (!data) return;
    mesh = data->ToMesh();
    materials = Utils::GetFrunitureMaterials(*data, IServiceLocator::Current());
    data->Dispose();
}

// --- Changes

std::shared_ptr<FurnitureInfo> FurnitureManager::IsFurnitureCanBeBuilt(const std::vector<BlockDataPosition>& blocks) {
    if (blocks.empty() || std::ssize(blocks) > Constants::MaxFurnitureComplexity) return nullptr;
    Vector3i min = blocks.front().WorldPos, max = min;
    for (const BlockDataPosition& block : blocks) {
        const Vector3i at = block.WorldPos;
        min = {std::min(min.x, at.x), std::min(min.y, at.y), std::min(min.z, at.z)};
        max = {std::max(max.x, at.x), std::max(max.y, at.y), std::max(max.z, at.z)};
    }
    auto info = std::make_shared<FurnitureInfo>();
    // Both corners belong to the piece, hence the added one: cells at (2, 5, 1) and (4, 5, 1) give
    // dimensions of 3 × 1 × 1 and a box of 3.
    const Vector3i size = info->Dimensions = max - min + Vector3i(1, 1, 1);
    info->BoxSize = info->LargestDimension();
    // Checked before the cells are allocated, so that two blocks far apart can't ask for a huge
    // array.
    if (info->BoxSize > Constants::MaxFurnitureBoxSize) return nullptr;

    info->BlockDatas.resize(size_t(size.x * size.y * size.z));
    for (const BlockDataPosition& block : blocks) {
        const Vector3i at = block.WorldPos - min;
        // In the 3 × 1 × 1 example the second block lies at (2, 0, 0) and gets index 0 + 1 · (2 +
        // 3 · 0) = 2. Index 1 keeps the default BlockData, and of two blocks at one position the
        // later wins.
        info->BlockDatas[size_t(at.z + size.z * (at.x + size.x * at.y))] = block.BlockData();
    }
    return info;
}

bool FurnitureManager::HasFreeId() const {
    return _ids.size() < IFurnitureSerializer::MaxPieces;
}

uint8_t FurnitureManager::IdForNewPiece() const {
    // Takes the lowest gap: ids 0, 1 and 3 give 2. With fewer than 255 ids taken there is a gap
    // within 0–254, so the search ends before the byte could wrap.
    if (HasFreeId()) {
        uint8_t id = 0;
        while (HasId(_ids, id)) id++;
        return id;
    }
    const auto removed = std::ranges::find(_infos, false, &FurnitureInfo::ShowInBackpack);
    return removed != _infos.end() ? uint8_t((*removed)->Id) : std::ranges::max(_ids);
}

FurnitureManager::Piece FurnitureManager::CreateFurniture(const Engine::Texture& icon, const FurnitureInfo& info) {
    if (!_isLoaded) LoadFurniture();
    const uint8_t id = IdForNewPiece();
    FurnitureInfo piece = info;
    piece.Id = id;
    // Works on a copy, so `_ids` is unchanged if one of the saves throws.
    std::vector<uint8_t> ids = _ids;
    const bool replaces = std::erase(ids, id);
    ids.push_back(id);

    // The index comes last: it never names the leftovers of a removed piece.
    _serializer->Save(piece);
    _serializer->Save(id, icon);
    _serializer->Save(ids);
    _ids = std::move(ids);
    // Clears away the piece that is being replaced; without this, Add would leave two records and
    // two items with one id.
    Forget(id);
    const Piece item = Add(std::move(piece));
    if (replaces) RedrawPlacedBlocks(id);
    return item;
}

size_t FurnitureManager::SizeOfFiles() const {
    size_t size = 0;
    for (uint8_t id : _ids) size += _serializer->SizeOf(id);
    return size;
}

void FurnitureManager::CopyMissingFrom(const FurnitureManager& store) {
    size_t size = SizeOfFiles();
    for (const Piece& piece : store.ShownItems()) {
        const FurnitureInfo& record = *store.GetFurnitureInfo(*piece);
        const auto looksLikeIt = [&](const auto& own) { return own->LooksLike(record); };
        // `_infos` also holds the pieces hidden from the backpack, so a removed one counts as
        // present. Pieces without cells are passed over.
        if (record.BlockDatas.empty() || std::ranges::any_of(_infos, looksLikeIt)) continue;
        size += store._serializer->SizeOf(piece->DecorId);
        // `size` already includes the candidate, and the first one that doesn't fit ends the
        // copying. The limit is 400 · 1024 = 409,600 bytes. With 190 ids, 190 + 64 is below 255
        // and one more is taken; at 191 it stops, which leaves 64 ids free.
        if (size >= MaxSharedSize || _ids.size() + FreeIdsWhenShared >= IFurnitureSerializer::MaxPieces) return;
        const auto icon = store.GetFurnitureSprite(*piece);
        CreateFurniture(icon ? *icon->GetTexture() : *Engine::Make<Engine::Texture>(), record);
    }
}

void FurnitureManager::UpdateFurnitureInfo(const Item& item, const FurnitureInfo& info) {
    const auto known = GetFurnitureInfo(item);
    if (!known) return;
    // Compared before the record is swapped. If name and design are the same, as when only
    // ShowInBackpack changes, the record is saved and replaced but nothing is redrawn.
    const bool looksNew = !known->HasDesignOf(info);
    const auto changed = std::make_shared<FurnitureInfo>(info);
    changed->Id = item.DecorId;
    // A legacy piece without cells has no record that could be read again.
    if (!changed->BlockDatas.empty()) _serializer->Save(*changed);

    std::erase_if(_infos, [&](const auto& old) { return old->Id == changed->Id; });
    _infos.push_back(changed);
    if (!looksNew) return;
    {
        // FindItem may be cloning this item on a worker, so the name changes under the lock. The
        // item itself stays, and those who hold it see the new name.
        const std::lock_guard lock(FurnitureItemsLock);
        const auto own = std::ranges::find(_items, item.DecorId, &Item::DecorId);
        std::const_pointer_cast<Item>(*own)->ItemName = changed->Name;
    }
    if (_generateMesh) MeshBuilder::AddFurniture(*changed);
    RedrawPlacedBlocks(item.DecorId);
}

void FurnitureManager::UpdateIcon(const Item& item, const Engine::Texture& icon) {
    _serializer->Save(item.DecorId, icon);
}

void FurnitureManager::RemoveFurniture(uint8_t id) {
    // The shortened index is saved before memory changes, so a failed save leaves the piece in
    // place. An unknown id does nothing.
    std::vector<uint8_t> ids = _ids;
    if (!std::erase(ids, id)) return;
    _serializer->Save(ids);
    _ids = std::move(ids);
    Forget(id);
    RedrawPlacedBlocks(id);
}

void FurnitureManager::RemoveFurniture(const Item& item) {
    RemoveFurniture(item.DecorId);
}

void FurnitureManager::RemoveAllFurniture() {
    // Loops over a copy, because each call replaces `_ids`.
    for (uint8_t id : std::vector(_ids)) RemoveFurniture(id);
}

}  // namespace Vantor::Cubora
