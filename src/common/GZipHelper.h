#pragma once
#include <cstdint>
#include <iosfwd>
#include <span>
#include <string>
#include <vector>

namespace Vantor::Cubora {

// gzip in memory. Any thread.
class GZipHelper {
public:
    static std::vector<uint8_t> Compress(std::span<const uint8_t> data);
    // Throws on damaged data, and when the result would be longer than `limit`.
    static std::vector<uint8_t> Decompress(std::span<const uint8_t> compressedData, size_t limit = 256u << 20);
    // The rest of the stream becomes the file, in place of an old one. Throws when it can't be written.
    static void CopyFile(std::istream& source, const std::string& pathTo);
};

}  // namespace Vantor::Cubora
