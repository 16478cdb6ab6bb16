#pragma once
#include <string_view>

#include "common/pools/IPoolable.h"

namespace Engine {
class Transform;
}

namespace Vantor::Cubora {

// One sound or tune that plays.
class AudioSourceData : public Pool::IPoolable {
public:
    explicit AudioSourceData(Engine::Transform* parent);

    // The name of its clip; empty until it has played one.
    virtual std::string_view Id() const;

    void OnGetFromPool() override;
    void OnPutToPool() override;
};

}  // namespace Vantor::Cubora
