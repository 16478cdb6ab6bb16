#pragma once
#include "common/pools/IPoolable.h"
#include "engine/core/Component.h"

namespace Vantor::Cubora {

// Shows the text of a sign.
class SignGO : public Engine::Component, public Pool::IPoolable {
public:
    void OnGetFromPool() override;
    void OnPutToPool() override;
};

}  // namespace Vantor::Cubora
