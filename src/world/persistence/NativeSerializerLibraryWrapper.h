#pragma once
#include <cstdint>
#include <span>

namespace Vantor::Cubora {

// Packs cells (8 bytes each) or plain bytes. Any thread, each call with a work buffer of its own.
class INativeSerializerLibraryWrapper {
public:
    static constexpr size_t WorkBufferSize = 256 << 10;
    using Source = std::span<const uint8_t>;
    using Buffer = std::span<uint8_t>;

    virtual ~INativeSerializerLibraryWrapper() = default;

    // The packed length. They throw when the destination might be too short.
    virtual size_t PackBlockData(Source source, Buffer destination, Buffer nativeWorkBuffer) const = 0;
    virtual size_t PackBytes(Source source, Buffer destination, Buffer nativeWorkBuffer) const = 0;
    // The unpacked length: that of the destination, or 0 for bytes that are damaged or unpack to another length.
    virtual size_t UnpackBlockData(Source source, Buffer destination, Buffer nativeWorkBuffer) const = 0;
    virtual size_t UnpackBytes(Source source, Buffer destination, Buffer nativeWorkBuffer) const = 0;
};

// The world library's packer.
class NativeSerializerLibraryWrapper : public INativeSerializerLibraryWrapper {
public:
    size_t PackBlockData(Source source, Buffer destination, Buffer nativeWorkBuffer) const override;
    size_t PackBytes(Source source, Buffer destination, Buffer nativeWorkBuffer) const override;
    size_t UnpackBlockData(Source source, Buffer destination, Buffer nativeWorkBuffer) const override;
    size_t UnpackBytes(Source source, Buffer destination, Buffer nativeWorkBuffer) const override;
};

}  // namespace Vantor::Cubora
