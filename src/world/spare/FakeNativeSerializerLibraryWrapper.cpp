/*
 * Copies bytes through unchanged where a packer is expected; unpacking gives 0 when the two sizes
 * differ.
 */
#include "world/spare/FakeNativeSerializerLibraryWrapper.h"

#include "world/persistence/UnsafeSerializerExtensions.h"

namespace Vantor::Cubora {

size_t FakeNativeSerializerLibraryWrapper::PackBytes(Source source, Buffer destination, Buffer) const {
    UnsafeSerializerExtensions::CopyFrom<uint8_t>(source, destination, 0);
    return source.size();
}

}  // namespace Vantor::Cubora
