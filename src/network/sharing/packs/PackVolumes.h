#pragma once
#include <cstdint>
#include <filesystem>
#include <functional>
#include <span>
#include <string>
#include <vector>

namespace Vantor::Cubora {

// How files travel to and from the content server. A volume is two files: the ".pak" holds files whole, one after
// another, and the ".map" a version byte and then for each of them
//
//     1 byte: length of the name | the name | 4 bytes: length of the file, low byte first | 32 bytes: its SHA-256
namespace PackVolumes {

// A volume stays below it, unless it holds a single larger file.
constexpr size_t MAX_PAK_SIZE = 262144;
constexpr uint8_t VERSION = 1;
constexpr size_t DIGEST_LEN = 32;

struct Entry {
    std::string Name;
    std::span<const uint8_t> Content, Digest;

    bool IsSound() const;
};

// Packs the files directly in a folder into volumes from 1 on; `pathGetter` names one, without an extension. Returns
// the bytes of all ".pak" files.
int64_t PackFiles(const std::filesystem::path& dataPath, const std::function<std::string(int number)>& pathGetter);
// Whatever the version. Throws for an entry that runs past an end, or whose name would lead out of a folder.
std::vector<Entry> ReadEntries(std::span<const uint8_t> map, std::span<const uint8_t> pak);
// Plainly: for files in folders that count only once they are complete.
void WriteFile(const std::filesystem::path& path, std::span<const uint8_t> bytes);

}  // namespace PackVolumes

}  // namespace Vantor::Cubora
