/*
 * Writes the generator options as a fixed-size binary block, reads them back, and also renders
 * them as JSON text. Serialize and Deserialize must keep the same field order, since the bytes
 * carry no names.
 */
#include "frame/records/WorldData.h"

#include <nlohmann/json.hpp>

#include "shared/coding/ByteConverter.h"

namespace Vantor::Orbweave {

int32_t GeneratorData::Serialize(const GeneratorData& data, std::vector<uint8_t>& stream) {
    auto start = static_cast<int32_t>(stream.size());
    // Grown first, because the converter is given an offset into the stream; Version and the five
    // flags fill these 9 bytes.
    stream.resize(stream.size() + SerializationSize);
    int32_t offset = start + ByteConverter::ToByteArray(data.Version, stream, start);
    for (bool use : {data.UseDecorations, data.UseDungeons, data.UseWaterLakes, data.UseLavaLakes, data.UseVillages}) {
        offset += ByteConverter::ToByteArray(use, stream, offset);
    }
    return offset - start;
}

int32_t GeneratorData::Deserialize(std::span<const uint8_t> bytes, int32_t start, GeneratorData& data) {
    int32_t offset = start + ByteConverter::FromByteArray(bytes, start, data.Version);
    for (bool* use :
         {&data.UseDecorations, &data.UseDungeons, &data.UseWaterLakes, &data.UseLavaLakes, &data.UseVillages}) {
        offset += ByteConverter::FromByteArray(bytes, offset, *use);
    }
    return offset - start;
}

std::string GeneratorData::PackJson() const {
    // The ordered kind keeps the keys as inserted; the plain json type would sort them by name.
    nlohmann::ordered_json json;
    json["Version"] = Version;
    json["UseDecorations"] = UseDecorations;
    json["UseDungeons"] = UseDungeons;
    json["UseWaterLakes"] = UseWaterLakes;
    json["UseLavaLakes"] = UseLavaLakes;
    json["UseVillages"] = UseVillages;
    return json.dump();
}

}  // namespace Vantor::Orbweave
