#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include "world/persistence/NativeSerializerLibraryWrapper.h"

namespace Vantor::Cubora {

// Leaves the bytes as they are.
class FakeNativeSerializerLibraryWrapper : public INativeSerializerLibraryWrapper {
public:
    size_t PackBlockData(Source source, Buffer destination, Buffer work) const override {
        return PackBytes(source, destination, work);
    }
    size_t PackBytes(Source source, Buffer destination, Buffer) const override;
    size_t UnpackBlockData(Source source, Buffer destination, Buffer work) const override {
        return UnpackBytes(source, destination, work);
    }
    size_t UnpackBytes(Source source, Buffer destination, Buffer work) const override {
        return source.size() == destination.size() ? PackBytes(source, destination, work) : 0;
    }
};

}  // namespace Vantor::Cubora
