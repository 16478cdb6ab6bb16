/*
 * Packs and unpacks gzip data in memory, and wraps that for files, streams, NBT and JSON. Packing
 * goes through Compress and unpacking through Inflate, which differs between gzip and zlib only in
 * the format number. Whole contents are held in memory, and apart from CopyFile the results are
 * written with SafeFile. Nothing is shared between calls.
 */
#include "common/GZipHelper.h"

#include <zlib.h>

#include <fstream>
#include <nlohmann/json.hpp>
#include <sstream>

#include "common/nbt/NbtFile.h"
#include "shared/coding/ByteConverter.h"
#include "shared/util/Errors.h"
#include "shared/util/Utils.h"
#include "world/persistence/SafeFile.h"

namespace Vantor::Cubora {

using Orbweave::Utils::BytesOf;

namespace {

// Adding 16 to the window bits is how zlib is told to use a gzip header and trailer instead of its
// own.
constexpr int ZlibFormat = MAX_WBITS, GzipFormat = 16 + MAX_WBITS;
constexpr size_t Piece = 64 << 10;
constexpr std::string_view Extension = ".gz";

// Grows the output by one piece per round until the stream ends. Empty or cut-off input makes
// inflate report that it can't go on, which ends the loop and throws as damaged.
std::vector<uint8_t> Inflate(std::span<const uint8_t> compressedData, int format, size_t limit) {
    z_stream stream{};
    if (inflateInit2(&stream, format) != Z_OK) throw std::bad_alloc();
    // Frees zlib's state on the throwing paths too.
    std::unique_ptr<z_stream, int (*)(z_stream*)> end(&stream, inflateEnd);
    // The cast is needed for zlib's interface only; inflate doesn't write to its input.
    stream.next_in = const_cast<uint8_t*>(compressedData.data());
    stream.avail_in = static_cast<uInt>(compressedData.size());
    std::vector<uint8_t> data;
    int status = Z_OK;
    while (status == Z_OK) {
        data.resize(stream.total_out + Piece);
        // Set anew in each round, since resize may have moved the buffer.
        stream.next_out = data.data() + stream.total_out;
        stream.avail_out = Piece;
        status = inflate(&stream, Z_NO_FLUSH);
        // Tested after each piece, so a small input that unpacks to a huge output is stopped at
        // most one piece past the limit. Exactly the limit is still accepted.
        if (stream.total_out > limit) throw std::runtime_error("The unpacked data is too long");
    }
    if (status != Z_STREAM_END) throw std::runtime_error("The packed data is damaged");
    data.resize(stream.total_out);
    return data;
}

void Copy(std::istream& source, std::ostream& target) {
    uint8_t buffer[4096];
    Orbweave::ByteConverter::CopyStream(source, target, buffer);
}

// Reads from the stream's current position, not from its start.
std::string Rest(std::istream& source) {
    std::ostringstream rest;
    Copy(source, rest);
    return std::move(rest).str();
}

}  // namespace

std::vector<uint8_t> GZipHelper::Compress(std::span<const uint8_t> data) {
    z_stream stream{};
    if (deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, GzipFormat, 8, Z_DEFAULT_STRATEGY) != Z_OK)
        throw std::bad_alloc();
    // deflateBound gives the largest size the packed data can have, so a single deflate call with
    // Z_FINISH is enough and no loop is needed.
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
    return Inflate(compressedData, GzipFormat, limit);
}

std::vector<uint8_t> GZipHelper::DecompressZlib(std::span<const uint8_t> compressedData, size_t limit) {
    return Inflate(compressedData, ZlibFormat, limit);
}

std::vector<uint8_t> GZipHelper::ReadFile(const std::string& path) {
    return SafeFile::Read(path);
}

// Writes straight to the target instead of through SafeFile. The flush brings out buffered write
// errors, and it also fails when the file couldn't be opened.
void GZipHelper::CopyFile(std::istream& source, const std::string& pathTo) {
    std::ofstream file(pathTo, std::ios::binary);
    Copy(source, file);
    if (!file.flush()) throw std::runtime_error("Can't write " + pathTo);
}

void GZipHelper::CompressFile(const std::string& fileName) {
    SafeFile::Write(fileName + std::string(Extension), CompressLcfFile(fileName));
}

// The string from Rest is a temporary that lives until the statement ends, long enough for
// Compress to read its bytes.
void GZipHelper::CompressFile(std::istream& file, const std::string& path) {
    SafeFile::Write(path + std::string(Extension), Compress(BytesOf(Rest(file))));
}

void GZipHelper::DecompressFile(const std::string& fileName) {
    if (!fileName.ends_with(Extension)) throw Orbweave::ArgumentError("Not the name of a gzip file: " + fileName);
    // The data is unpacked before SafeFile is called, so damaged input throws with the target
    // untouched. "a.dat.gz" becomes "a.dat".
    SafeFile::Write(fileName.substr(0, fileName.size() - Extension.size()), Decompress(ReadFile(fileName)));
}

// Here the path is used as given, without looking at its ending.
void GZipHelper::DecompressFile(std::istream& file, const std::string& path) {
    SafeFile::Write(path, Decompress(BytesOf(Rest(file))));
}

std::vector<uint8_t> GZipHelper::CompressLcfFile(const std::string& path) {
    return Compress(ReadFile(path));
}

void GZipHelper::CompressNbt(const NbtFile& nbtFile, const std::string& fileName) {
    CompressNbt(nbtFile, true, fileName);
}

// The bytes are returned in both cases; path is ignored when save is false.
std::vector<uint8_t> GZipHelper::CompressNbt(const NbtFile& nbtFile, bool save, const std::string& path) {
    std::vector<uint8_t> packed = Compress(nbtFile.Save());
    if (save) SafeFile::Write(path, packed);
    return packed;
}

NbtFile GZipHelper::DecompressNbt(const std::string& fileName) {
    return DecompressNbt(ReadFile(fileName));
}

NbtFile GZipHelper::DecompressNbt(std::span<const uint8_t> compressedData) {
    // Uses the limit of NBT files in place of the default one.
    return NbtFile::Load(Decompress(compressedData, NbtFile::MaxBytes));
}

std::vector<uint8_t> GZipHelper::CompressGzipJObject(const nlohmann::json& jobject) {
    // dump throws on strings that aren't valid UTF-8.
    return Compress(BytesOf(jobject.dump()));
}

nlohmann::json GZipHelper::DecompressGzipJObject(std::span<const uint8_t> bytes) {
    nlohmann::json value = nlohmann::json::parse(Decompress(bytes));
    // Text such as "[1]" is valid JSON and passes the parser, so the type needs its own test.
    if (!value.is_object()) throw Orbweave::FormatError("The JSON value is no object");
    return value;
}

}  // namespace Vantor::Cubora
