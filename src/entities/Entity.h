#pragma once

#include "common/pools/IPoolable.h"
#include "engine/maths/Maths.h"
#include "shared/types/EntityId.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class Chunk;
class EntityGo;
struct EntityInfo;
class IServiceLocator;
class MovementController;

// Everything in the world that isn't a block.
class Entity : public Pool::IPoolable {
public:
    explicit Entity(IServiceLocator* container = nullptr, EntityId id = EntityId::NotSet);
    void OnPutToPool() override;

    IServiceLocator* const Container;

    virtual Cubora::MovementController& MovementController() const;
    virtual bool IsSneaking() const;

    virtual EntityId Id() const { return _id; }
    // The column that lists the entity.
    virtual Cubora::Chunk* Chunk() const;

    virtual Engine::Vector3 Position() const;
    // In the world; empty while the entity isn't on show.
    virtual Engine::Box RealBoundBox() const;
    virtual Engine::Box RealBoundBoxHead() const;

    // What its culler found, and what follows from it: the view is shown and hidden.
    bool IsTooFarFromCamera = false, IsCloseToCamera = false;
    virtual bool IsVisible() const;
    virtual bool IsAlwaysVisible() const { return false; }
    virtual void OnBecameVisible();
    virtual void OnBecameInvisible();

    // Null while it isn't shown.
    virtual EntityGo* View() const;
    // The numbers of its kind.
    const EntityInfo& Info() const;

private:
    EntityId _id;
};

}  // namespace Vantor::Cubora
