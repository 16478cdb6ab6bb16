/*
 * Exports a skin map as a null sprite reference after calling Pending.
 */
#include "player/avatar/SkinMapValue.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

Engine::Ref<Engine::Sprite> SkinMapValue::Export() const {
    Pending("SkinMapValue::Export");
    return nullptr;
}

}  // namespace Vantor::Cubora
