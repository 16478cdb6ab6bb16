/*
 * Puts checked spans in front of the library's functions, which take bare pointers. Pack and
 * Unpack hold the shared steps, and the four methods only choose the function to run. Nothing is
 * kept between calls, so calls on several threads need only separate buffers.
 */
#include "world/persistence/NativeSerializerLibraryWrapper.h"

#include <fmt/format.h>

#include "frame/DebugVantor.h"
#include "native/NativePlugin.h"
#include "world/persistence/UnsafeSerializerExtensions.h"

namespace Vantor::Cubora {

namespace {

using Source = INativeSerializerLibraryWrapper::Source;
using Buffer = INativeSerializerLibraryWrapper::Buffer;

// The library gets no size for the work buffer, so its length is checked before the pointer is
// handed out.
uint8_t* Checked(Buffer work) {
    UnsafeSerializerExtensions::ValidateCopyFromArray(work, 0, INativeSerializerLibraryWrapper::WorkBufferSize);
    return work.data();
}

size_t Pack(auto pack, Source source, Buffer destination, Buffer work) {
    auto length = uint32_t(source.size());
    // The packer isn't told how long the destination is, so there has to be room for the full
    // capacity beforehand, even if the packed bytes turn out shorter.
    UnsafeSerializerExtensions::ValidateCopyFromArray(destination, 0, NativePlugin::PackedCapacity(length));
    return pack(source.data(), 0, destination.data(), 0, length, Checked(work));
}

// The library's check number covers the length, so what it accepts fills the destination exactly.
size_t Unpack(auto unpack, const char* name, Source source, Buffer destination, Buffer work) {
    int32_t result = unpack(source.data(), 0, uint32_t(source.size()), destination.data(), 0,
                            uint32_t(destination.size()), Checked(work));
    // The result serves only as a sign of success; negative values are errors. An empty
    // destination gives 0 on success too.
    if (result >= 0) return destination.size();
    DebugVantor::LogError(fmt::format("{0} failed with result {1}", name, result));
    return 0;
}

}  // namespace

size_t NativeSerializerLibraryWrapper::PackBlockData(Source source, Buffer destination, Buffer work) const {
    return Pack(NativePlugin::PackBlockData, source, destination, work);
}
size_t NativeSerializerLibraryWrapper::PackBytes(Source source, Buffer destination, Buffer work) const {
    return Pack(NativePlugin::PackBytes, source, destination, work);
}
size_t NativeSerializerLibraryWrapper::UnpackBlockData(Source source, Buffer destination, Buffer work) const {
    // The name is passed along for the log, since a function pointer doesn't carry one.
    return Unpack(NativePlugin::UnpackBlockData, "UnpackBlockData", source, destination, work);
}
size_t NativeSerializerLibraryWrapper::UnpackBytes(Source source, Buffer destination, Buffer work) const {
    return Unpack(NativePlugin::UnpackBytes, "UnpackBytes", source, destination, work);
}

}  // namespace Vantor::Cubora
