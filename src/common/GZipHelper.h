#pragma once
#include <cstdint>
#include <iosfwd>
#include <nlohmann/json_fwd.hpp>
#include <span>
#include <string>
#include <vector>

namespace Vantor::Cubora {

struct NbtFile;

// gzip of bytes, files and documents. Any thread. Everything throws on damaged data and on files that can't be read or
// written; a file that is written takes the place of an old one.
class GZipHelper {
public:
    // The most that is unpacked, unless the caller says otherwise.
    static constexpr size_t DefaultLimit = 256u << 20;

    static std::vector<uint8_t> Compress(std::span<const uint8_t> data);  // spare
    static std::vector<uint8_t> Decompress(std::span<const uint8_t> compressedData, size_t limit = DefaultLimit);
    // The same packing behind zlib's shorter header.
    static std::vector<uint8_t> DecompressZlib(std::span<const uint8_t> compressedData, size_t limit = DefaultLimit);

    static std::vector<uint8_t> ReadFile(const std::string& path);  // spare
    // The rest of the stream becomes the file.
    static void CopyFile(std::istream& source, const std::string& pathTo);  // spare
    // These two write "<name>.gz".
    static void CompressFile(const std::string& fileName);                  // spare
    static void CompressFile(std::istream& file, const std::string& path);  // spare
    // Writes the name without its ".gz"; another ending throws.
    static void DecompressFile(const std::string& fileName);                  // spare
    static void DecompressFile(std::istream& file, const std::string& path);  // spare
    static std::vector<uint8_t> CompressLcfFile(const std::string& path);     // spare

    static void CompressNbt(const NbtFile& nbtFile, const std::string& fileName);                         // spare
    static std::vector<uint8_t> CompressNbt(const NbtFile& nbtFile, bool save, const std::string& path);  // spare
    static NbtFile DecompressNbt(const std::string& fileName);                                            // spare
    static NbtFile DecompressNbt(std::span<const uint8_t> compressedData);                                // spare

    static std::vector<uint8_t> CompressGzipJObject(const nlohmann::json& jobject);  // spare
    // Throws when the value is no object.
    static nlohmann::json DecompressGzipJObject(std::span<const uint8_t> bytes);  // spare
};

}  // namespace Vantor::Cubora
