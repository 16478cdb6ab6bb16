#pragma once
#include <map>

#include "player/avatar/SkinMapValue.h"

namespace Vantor::Cubora {

class BufferedSignal;

// The skins of both bodies.
class SkinsManager {
public:
    SkinsManager();

    // The skins are there.
    BufferedSignal& Initialized();
    // Those of the body that the player chose, by their ids.
    const std::map<int, SkinMapValue>& CurSkinDatas() const;
};

}  // namespace Vantor::Cubora
