#include "common/GZipHelper.h"

#include <zlib.h>

#include <fstream>

namespace Vantor::Cubora {

constexpr int GzipFormat = 16 + MAX_WBITS;
constexpr size_t Piece = 64 << 10;

std::vector<uint8_t> GZipHelper::Compress(std::span<const uint8_t> data) {
    z_stream stream{};
    if (deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, GzipFormat, 8, Z_DEFAULT_STRATEGY) != Z_OK)
        throw std::bad_alloc();
    std::vector<uint8_t> packed(deflateBound(&stream, data.size()));
    stream.next_in = const_cast<uint8_t*>(data.data());
    stream.avail_in = static_cast<uInt>(data.size());
    stream.next_out = packed.data();
    stream.avail_out = static_cast<uInt>(packed.size());
    deflate(&stream, Z_FINISH);
    packed.resize(stream.total_out);
    deflateEnd(&stream);
    return packed;
}

std::vector<uint8_t> GZipHelper::Decompress(std::span<const uint8_t> compressedData, size_t limit) {
    z_stream stream{};
    if (inflateInit2(&stream, GzipFormat) != Z_OK) throw std::bad_alloc();
    std::unique_ptr<z_stream, int (*)(z_stream*)> end(&stream, inflateEnd);
    stream.next_in = const_cast<uint8_t*>(compressedData.data());
    stream.avail_in = static_cast<uInt>(compressedData.size());
    std::vector<uint8_t> data;
    int status = Z_OK;
    while (status == Z_OK) {
        data.resize(stream.total_out + Piece);
        stream.next_out = data.data() + stream.total_out;
        stream.avail_out = Piece;
        status = inflate(&stream, Z_NO_FLUSH);
        if (stream.total_out > limit) throw std::runtime_error("The unpacked data is too long");
    }
    if (status != Z_STREAM_END) throw std::runtime_error("The packed data is damaged");
    data.resize(stream.total_out);
    return data;
}

void GZipHelper::CopyFile(std::istream& source, const std::string& pathTo) {
    std::ofstream file(pathTo, std::ios::binary);
    if (source.peek() != std::istream::traits_type::eof()) file << source.rdbuf();
    if (!file.flush()) throw std::runtime_error("Can't write " + pathTo);
}

}  // namespace Vantor::Cubora
