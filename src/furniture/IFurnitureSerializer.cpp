/*
 * Converts the index and the icons between bytes and objects, for any store that derives from the
 * interface. The index is a count byte followed by one byte for each id.
 */
#include "furniture/IFurnitureSerializer.h"

#include "engine/graphics/Texture.h"
#include "shared/coding/ByteReader.h"
#include "shared/coding/ByteWriter.h"

namespace Vantor::Cubora {

std::vector<uint8_t> IFurnitureSerializer::EncodeIds(const Ids& ids) {
    // A larger count wouldn't fit its byte: 256 would be written as 0.
    if (ids.size() > MaxPieces) throw std::length_error("Too many pieces of furniture for their index.");
    // Ids 7, 2 and 9 become the bytes 3, 7, 2, 9; DecodeIds reads the 3 and then takes that many.
    return ByteWriter().Byte(ids.size()).Bytes(ids).Take();
}

IFurnitureSerializer::Ids IFurnitureSerializer::DecodeIds(std::span<const uint8_t> bytes) {
    ByteReader reader(bytes);
    return reader.Bytes(reader.Byte());
}

Engine::Ref<Engine::Texture> IFurnitureSerializer::DecodeIcon(const std::vector<uint8_t>& bytes) {
    std::optional<Engine::Picture> picture = Engine::DecodePicture(bytes);
    if (!picture) return nullptr;
    const auto icon = Engine::Make<Engine::Texture>(std::move(*picture));
    icon->SetFilterMode(Engine::Texture::Filter::Bilinear);
    return icon;
}

}  // namespace Vantor::Cubora
