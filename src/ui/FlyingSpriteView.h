#pragma once
#include "common/pools/IPoolable.h"
#include "engine/core/Component.h"

namespace Vantor::Cubora {

// A coin or an icon on its flight across the screen.
class FlyingSpriteView : public Engine::Component, public Pool::IPoolable {
public:
    void OnGetFromPool() override;
    void OnPutToPool() override;
};

}  // namespace Vantor::Cubora
