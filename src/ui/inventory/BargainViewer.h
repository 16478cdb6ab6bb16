#pragma once
#include "common/pools/IPoolable.h"
#include "engine/core/Component.h"

namespace Vantor::Cubora {

// One of a trader's offers, as a row of the list.
class BargainViewer : public Engine::Component, public Pool::IPoolable {
public:
    void OnGetFromPool() override;
    void OnPutToPool() override;
};

}  // namespace Vantor::Cubora
