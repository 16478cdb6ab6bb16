/*
 * Packs the files of a folder into numbered volumes and takes the entries out again. Packing
 * gathers whole files in memory and writes a volume's two files once the next file would reach the
 * limit. Reading cuts the same layout off the front of both buffers in step, so writer and reader
 * must change together.
 */
#include "network/sharing/packs/PackVolumes.h"

#include <algorithm>
#include <fstream>

#include "engine/platform/Folders.h"
#include "network/sharing/ContentHelper.h"
#include "shared/util/Encryption.h"
#include "world/persistence/SafeFile.h"

namespace Vantor::Cubora {

namespace fs = std::filesystem;

namespace {

constexpr size_t LengthBytes = 4;

struct Volume {
    std::vector<uint8_t> map{PackVolumes::VERSION}, pak;

    // The map stores no offsets, so entries and contents must be added in the same order.
    void UpdateMap(const std::string& name, const std::vector<uint8_t>& content) {
        map.push_back(uint8_t(name.size()));  // no file system has longer names
        map.insert(map.end(), name.begin(), name.end());
        for (size_t i = 0; i < LengthBytes; i++) map.push_back(uint8_t(content.size() >> (8 * i)));
        const std::vector<uint8_t> digest = Orbweave::Encryption::GetDigest(content);
        map.insert(map.end(), digest.begin(), digest.end());
        pak.insert(pak.end(), content.begin(), content.end());
    }
    void DumpPakToDisk(const std::string& path) const {
        PackVolumes::WriteFile(path + ".map", map);
        PackVolumes::WriteFile(path + ".pak", pak);
    }
};

std::span<const uint8_t> TakeFront(std::span<const uint8_t>& bytes, size_t count) {
    if (count > bytes.size()) throw std::runtime_error("An entry runs past the end of its volume");
    return std::exchange(bytes, bytes.subspan(count)).first(count);
}

}  // namespace

int64_t PackVolumes::PackFiles(const fs::path& dataPath, const std::function<std::string(int)>& pathGetter) {
    int64_t totalSize = 0;
    int number = 1;
    Volume volume;
    auto close = [&] {
        // A first file over the limit also gets here, with nothing held yet; without this check an
        // empty volume would take number 1.
        if (volume.pak.empty()) return;
        volume.DumpPakToDisk(pathGetter(number++));
        totalSize += int64_t(volume.pak.size());
        volume = {};
    };
    for (const std::string& name : Engine::Folders::List(dataPath)) {
        if (!fs::is_regular_file(dataPath / name) || SafeFile::IsLeftover(name)) continue;
        const std::vector<uint8_t> content = SafeFile::Read(dataPath / name);
        // Reaching the limit already closes: 200000 held bytes and a file of 62144 make 262144, so
        // that file begins the next volume, while one of 62143 still fits.
        if (volume.pak.size() + content.size() >= MAX_PAK_SIZE) close();
        volume.UpdateMap(name, content);
    }
    close();
    return totalSize;
}

bool PackVolumes::Entry::IsSound() const {
    return std::ranges::equal(Orbweave::Encryption::GetDigest(Content), Digest);
}

// Digests are not compared here, only by IsSound. Content and Digest are views into the caller's
// buffers, which must outlive the entries; names are copied.
std::vector<PackVolumes::Entry> PackVolumes::ReadEntries(std::span<const uint8_t> map, std::span<const uint8_t> pak) {
    std::vector<Entry> entries;
    TakeFront(map, sizeof VERSION);
    while (!map.empty()) {
        const auto name = TakeFront(map, TakeFront(map, 1)[0]), lengthBytes = TakeFront(map, LengthBytes);
        size_t length = 0;
        for (size_t i = 0; i < LengthBytes; i++) length |= size_t(lengthBytes[i]) << (8 * i);
        entries.push_back({{name.begin(), name.end()}, TakeFront(pak, length), TakeFront(map, DIGEST_LEN)});
        if (!ContentHelper::IsPlainName(entries.back().Name)) throw std::runtime_error("An entry has no plain name");
    }
    return entries;
}

void PackVolumes::WriteFile(const fs::path& path, std::span<const uint8_t> bytes) {
    std::ofstream file(path, std::ios::binary | std::ios::trunc);
    file.write(reinterpret_cast<const char*>(bytes.data()), std::streamsize(bytes.size()));
    // Closing flushes what is still buffered, so that a write failing this late shows in the check
    // below; the destructor would swallow it.
    file.close();
    if (!file) throw std::system_error(errno, std::generic_category(), path);
}

}  // namespace Vantor::Cubora
