#pragma once
#include <map>
#include <memory>

#include "player/avatar/SkinMapValue.h"

namespace Vantor::Cubora {

class BufferedSignal;

// The skins of both bodies.
class SkinsManager {
public:
    SkinsManager();
    virtual ~SkinsManager() = default;

    // The skins are there.
    virtual BufferedSignal& Initialized();
    // Those of the body that the player chose, by their ids.
    virtual const std::map<int, std::shared_ptr<SkinMapValue>>& CurSkinDatas() const;
};

}  // namespace Vantor::Cubora
