/*
 * Empties a scope, popping each entry before clearing it, so clearing may add entries.
 */
#include "frame/services/Service.h"

namespace Vantor::Cubora {

void ServiceScope::Clear() {
    while (!_made.empty()) {
        Entry last = _made.back();
        _made.pop_back();
        last.clear(last.service);
    }
}

}  // namespace Vantor::Cubora
