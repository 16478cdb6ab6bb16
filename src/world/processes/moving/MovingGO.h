#pragma once

#include "common/pools/IPoolable.h"
#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "engine/maths/Maths.h"
#include "shared/types/BlockData.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

// What a block looks like while it falls or is pushed.
class IMovingGO {
public:
    virtual ~IMovingGO() = default;

    virtual void Init(Engine::Vector3 pos, Engine::Vector3 scale) = 0;
    virtual void SetMesh(Orbweave::Vector3i worldPos, const Orbweave::BlockData& block) = 0;
    // Takes the brightest light of the six cells around it.
    virtual void UpdateLight() = 0;
    virtual Engine::Vector3 Position() const = 0;
    virtual void SetPosition(Engine::Vector3 position) = 0;
    // Raised in every frame while it is out of its pool.
    virtual Engine::Event<>& Updated() = 0;
};

class MovingGO : public Engine::Component, public Pool::IPoolable, public IMovingGO {
public:
    void Init(Engine::Vector3 pos, Engine::Vector3 scale) override;
    void SetMesh(Orbweave::Vector3i worldPos, const Orbweave::BlockData& block) override;
    void UpdateLight() override;
    Engine::Vector3 Position() const override;
    void SetPosition(Engine::Vector3 position) override;
    Engine::Event<>& Updated() override { return _updated; }

    void OnUpdate() override { _updated.Raise(); }
    void OnGetFromPool() override;
    void OnPutToPool() override;

private:
    Engine::Event<> _updated;
};

}  // namespace Vantor::Cubora
