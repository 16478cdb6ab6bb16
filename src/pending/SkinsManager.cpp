/*
 * Gives out references to an Initialized signal that is not raised here and to an empty skin map.
 */
#include "player/avatar/SkinsManager.h"

#include "frame/events/Signal.h"
#include "pending/Pending.h"

namespace Vantor::Cubora {

SkinsManager::SkinsManager() {
    Pending("SkinsManager::SkinsManager");
}
// Returning a reference needs an object that outlives the call, hence the static, shared by every
// SkinsManager.
BufferedSignal& SkinsManager::Initialized() {
    Pending("SkinsManager::Initialized");
    static BufferedSignal never;
    return never;
}
const std::map<int, std::shared_ptr<SkinMapValue>>& SkinsManager::CurSkinDatas() const {
    Pending("SkinsManager::CurSkinDatas");
    static const std::map<int, std::shared_ptr<SkinMapValue>> none;
    return none;
}

}  // namespace Vantor::Cubora
