#pragma once
#include "common/pools/IPoolable.h"
#include "engine/core/Component.h"

namespace Vantor::Cubora {

// What a block looks like while it falls or is pushed.
class IMovingGO {
public:
    virtual ~IMovingGO() = default;
};

class MovingGO : public Engine::Component, public Pool::IPoolable, public IMovingGO {
public:
    void OnGetFromPool() override;
    void OnPutToPool() override;
};

}  // namespace Vantor::Cubora
