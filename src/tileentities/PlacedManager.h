#pragma once
#include <functional>

#include "tileentities/ContentsLock.h"
#include "tileentities/KindManager.h"

namespace Vantor::Cubora {

// Tells a manager of the world's ticks and changes, from the moment the world is there until it is disposed.
class WorldWatch : public Engine::Subscriber {
public:
    // Not in the stand-alone world of the circuits, where there is nothing to follow.
    static bool IsInGame(const IServiceLocator* container);
    // A cell and what stands there now. Any thread.
    using CellHandler = std::function<void(Vector3iD place, const BlockData& cell)>;

    void FollowTicks(IServiceLocator* container, std::function<void(int64_t tick)> handler);
    // Liquids too, but not the notices of tile entities, whose cells stay as they are.
    void FollowCells(IServiceLocator* container, CellHandler handler);
};

// The manager of a kind of PlacedTileEntity. It ticks them itself: a column may be unloaded on a worker at any time,
// and the manager's list keeps its entities alive until the tick is over.
template <class Kind>
class PlacedManager : public KindManager<Kind> {
public:
    using KindManager<Kind>::KindManager;
    using KindManager<Kind>::RegisterEntity;

    bool RegisterEntity(std::shared_ptr<ITileEntity> entity, Vector3iD worldPos,
                        const std::string& blockName) override {
        ContentsLock lock;
        return KindManager<Kind>::RegisterEntity(std::move(entity), worldPos, blockName);
    }
    std::shared_ptr<ITileEntity> UnregisterEntity(Vector3iD worldPos) override {
        ContentsLock lock;
        return KindManager<Kind>::UnregisterEntity(worldPos);
    }
    void UnregisterEntitiesOnChunk(Chunk2i chunkPos) override {
        ContentsLock lock;
        KindManager<Kind>::UnregisterEntitiesOnChunk(chunkPos);
    }
    void Dispose() override {
        Watch.DropSubscriptions();
        KindManager<Kind>::Dispose();
    }

protected:
    using List = std::vector<std::shared_ptr<Kind>>;

    void OnRegistered(Kind& entity, Vector3iD place) override {
        entity.OnPlaced(place.Dim);
        _listed = nullptr;
    }
    void OnUnregistered(Kind&, Vector3iD) override { _listed = nullptr; }

    // Like All, but made anew only when one came or went.
    std::shared_ptr<const List> Listed() {
        ContentsLock lock;
        if (!_listed) _listed = std::make_shared<const List>(this->All());
        return _listed;
    }
    // For kinds with an OnTick.
    void TickEach() {
        Watch.FollowTicks(this->Container, [this](int64_t tick) {
            const auto entities = Listed();
            for (const auto& entity : *entities) entity->OnTick(tick);
        });
    }

    WorldWatch Watch;

private:
    std::shared_ptr<const List> _listed;
};

}  // namespace Vantor::Cubora
