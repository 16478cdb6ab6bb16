#include "engine/core/Object.h"

#include "engine/core/Engine.h"

namespace Engine {

void ThrowMissing() {
    throw MissingObject("the object is missing or was destroyed");
}

void ObjectHandle::Release() {
    // Only assets are freed by their holders; everything else may be gone by now.
    bool owned = ownedByHolders;
    int left = holders.fetch_sub(1, std::memory_order_acq_rel) - 1;
    if (left == 0) {
        delete this;
    } else if (left == 1 && owned) {
        object->OnUnreferenced();
    }
}

Object::Object(bool ownedByHolders) : _handle(new ObjectHandle) {
    _handle->object = this;
    _handle->ownedByHolders = ownedByHolders;
}

Object::~Object() {
    MarkDead();
    _handle->Release();
}

void Asset::Release() {
    if (!Alive()) return;
    MarkDead();
    OnRelease();
}

void Asset::OnUnreferenced() {
    // What an asset holds may belong to the graphics device.
    if (OnMainThread()) {
        Release();
        delete this;
    } else {
        RunOnMain([this] {
            Release();
            delete this;
        });
    }
}

}  // namespace Engine
