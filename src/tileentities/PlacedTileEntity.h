#pragma once
#include <atomic>
#include <memory>

#include "shared/types/Vector3iD.h"
#include "tileentities/BaseTileEntity.h"

namespace Vantor::Cubora {

struct BlockDataPosition;
class Chunk;
class IComparatorInput;
class IServiceLocator;
class TileEntityCallbacks;

// A tile entity that works on the world around it, and so knows whether its column is there. Always held by a
// shared_ptr. Main thread, unless said.
class PlacedTileEntity : public BaseTileEntity, public std::enable_shared_from_this<PlacedTileEntity> {
public:
    // Part of no world.
    PlacedTileEntity() = default;
    PlacedTileEntity(IServiceLocator& container, Vector3i worldPos, std::string blockName)
        : BaseTileEntity(worldPos, std::move(blockName)), Container(&container) {}

    // Its manager keeps it from now on, also again after a piston's push. Any thread.
    virtual void OnPlaced(int16_t dimension);
    void Dispose() override;

    // False once it is disposed, and while its column is being loaded or unloaded: the file has its contents then, so
    // nothing may go in or out. What a cart carries has no column.
    bool IsInPlay() const override;
    // Without a dimension in a cart.
    Vector3iD Place() const { return PlaceOf(WorldPos()); }
    // Null unless it is stable.
    Chunk* Column() const { return ColumnOf(WorldPos()); }
    // Writes its own cell and announces it; nothing happens without a column or a change.
    void SetCell(const BlockData& cell) const;
    BlockData Cell() const { return CellOf(WorldPos()); }

protected:
    // --- In its own dimension
    Vector3iD PlaceOf(Vector3i worldPos) const;
    Chunk* ColumnOf(Vector3i worldPos) const;
    BlockData CellOf(Vector3i worldPos) const;

    // Has the column saved, and tells nobody.
    void MarkColumnChanged() const;
    // Null but in a hosted world.
    TileEntityCallbacks* Peers() const;

    template <class Self>
    static std::shared_ptr<Self> Shared(Self* self) {
        return std::static_pointer_cast<Self>(self->shared_from_this());
    }

    IServiceLocator* Container = nullptr;

private:
    std::atomic<int16_t> _dimension = Vector3iD::NoDimension;
    std::atomic<bool> _isDisposed = false;
};

}  // namespace Vantor::Cubora
