#pragma once

#include <functional>
#include <unordered_map>

#include "common/LockExtensions.h"
#include "engine/core/Event.h"
#include "tileentities/IBaseTileEntityManager.h"

namespace Vantor::Cubora {

class IServiceLocator;

// What the managers of all kinds of tile entities share. Kinds derive from KindManager, which knows their class.
class BaseTileEntityManager : public IBaseTileEntityManager {
public:
    explicit BaseTileEntityManager(IServiceLocator* container) : Container(container) {}
    ~BaseTileEntityManager() override;

    std::vector<std::shared_ptr<ITileEntity>> Entities() const final;
    std::vector<std::shared_ptr<ITileEntity>> GetTileEntitiesOnChunk(Chunk2i chunk) const final;
    std::shared_ptr<ITileEntity> GetEntity(Vector3iD worldPos) override;

    bool RegisterEntity(std::shared_ptr<ITileEntity> entity, Vector3iD worldPos, const std::string& blockName) override;
    bool RegisterEntity(Vector3iD worldPos, const std::string& blockName) override;
    bool RegisterFromSave(const Chunk& chunk, Vector3i worldPos, const std::string& blockName) override;
    std::shared_ptr<ITileEntity> Repair(Vector3iD worldPos) override;

    std::shared_ptr<ITileEntity> UnregisterEntity(Vector3iD worldPos) override;
    void UnregisterEntitiesOnChunk(Chunk2i chunkPos) override;
    void UnregisterAllEntity() final;

    void UpdateTileEntityData(Vector3iD worldPos, const BlockData& blockData) final;
    void Dispose() override;

    // What stands there; the void block without a column.
    BlockData CellAt(Vector3iD worldPos) const;

protected:
    // The cell that a tile entity is made for.
    struct NewEntity {
        Vector3iD Place;
        BlockData Cell;
        std::string Name;
        bool IsFromSave = false;
    };
    virtual bool RegisterCell(const NewEntity& wanted) = 0;
    // With the local player's dimension where it has none.
    Vector3iD Resolve(Vector3iD worldPos) const;

    // Null once the world is left.
    IServiceLocator* Container;

private:
    struct Entry {
        std::shared_ptr<ITileEntity> Entity;
        Engine::HandlerToken ChangeHandler = 0;  // rises with every registration
    };
    using Entries = std::vector<std::pair<Vector3iD, Entry>>;

    // In the order of their registration.
    Entries Where(const std::function<bool(const Vector3iD&)>& accepts) const;
    Entries InColumn(Chunk2i chunk) const;
    void OnChange(const std::vector<Vector3i>& positions, int16_t dimension);

    mutable TimedLock _lock;
    std::unordered_map<Vector3iD, Entry> _entities;
};

}  // namespace Vantor::Cubora
