#pragma once
#include <string_view>

#include "common/pools/PoolBase.h"
#include "environment/sound/AudioSourceData.h"

namespace Vantor::Cubora {

// Sources of sound; each stays with the sound that it played first.
class AudioSourceDataPool : public Pool::PoolBase {
public:
    using PoolBase::PoolBase;

    // The oldest idle source of that sound, else a new one.
    AudioSourceData* Get(std::string_view name) {
        auto fits = [name](const Pool::IPoolable& idle) {
            return static_cast<const AudioSourceData&>(idle).Id() == name;
        };
        return static_cast<AudioSourceData*>(GetFirst(fits, Pool::ObjectPoolActions::DefaultLength));
    }
};

}  // namespace Vantor::Cubora
