#pragma once
#include "common/pools/IPoolable.h"
#include "engine/core/Component.h"

namespace Vantor::Cubora {

// One player in the roster of a team.
class TeammateBanner : public Engine::Component, public Pool::IPoolable {
public:
    void OnGetFromPool() override;
    void OnPutToPool() override;
};

}  // namespace Vantor::Cubora
