#include "network/transport/EntityEventListener.h"

namespace Vantor::Cubora {

void EntityEventListener::OnCreate() {
    GetObject().KeepAcrossScenes();
}

void EntityEventListener::OnUpdate() {
    _state->StoreData();
    _state->ExtractData();
}

void EntityEventListener::Attach() {
    if (_isAttached) return;
    _isAttached = true;
    Attached();
}

void EntityEventListener::Detach() {
    if (!_isAttached) return;
    _isAttached = false;
    Detached();
}

void EntityEventListener::Deserialize(ByteReader& reader) {
    _state->Read(reader);
    if (!_isAttached) {
        Attach();
        _state->Notify();
    }
    OnState();
}

}  // namespace Vantor::Cubora
