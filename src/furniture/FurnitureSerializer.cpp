/*
 * Stores furniture as files in one folder and reads them back, including the JSON files of an
 * older form. Loading goes through ReadOrMoveAside, which separates damaged content, moved out of
 * the way and treated as absent, from system errors, which reach the caller. LoadIds looks for a
 * legacy index first and converts it, while LoadInfo turns to a legacy record only where no
 * current one exists.
 */
#include "furniture/FurnitureSerializer.h"

#include <filesystem>
#include <nlohmann/json.hpp>

#include "engine/graphics/Texture.h"
#include "frame/DebugVantor.h"
#include "frame/services/IServiceLocator.h"
#include "world/persistence/ISaveManager.h"
#include "world/persistence/SafeFile.h"
#include "world/persistence/SaveStore.h"

namespace Vantor::Cubora {

namespace {

constexpr const char *IndexFile = "list.bin", *RecordExtension = ".fi", *IconExtension = ".png";
constexpr const char *LegacyIndexFile = "list.json", *LegacyRecordExtension = ".json";
constexpr size_t LargestFurnitureFile = 1 << 20;

}  // namespace

FurnitureSerializer::FurnitureSerializer(std::string savePath) : _savePath(std::move(savePath)) {
    // With an error code the call doesn't throw, so a store can be constructed even if its folder
    // can't be made.
    std::error_code toldByTheFirstSave;
    std::filesystem::create_directories(_savePath, toldByTheFirstSave);
}

void FurnitureSerializer::Save(const Ids& ids) {
    SafeFile::Write(PathOf(IndexFile), EncodeIds(ids));
}

void FurnitureSerializer::Save(const FurnitureInfo& info) {
    SafeFile::Write(PathOf(info.Id, RecordExtension), info.Serialize());
}

void FurnitureSerializer::Save(int id, const Engine::Texture& icon) {
    SafeFile::Write(PathOf(id, IconExtension), Engine::EncodePng(icon.Pixels()));
}

bool FurnitureSerializer::ReadOrMoveAside(const std::string& path, const Decoder& decode) {
    try {
        decode(SafeFile::Read(path, LargestFurnitureFile));
        return true;
    } catch (const std::exception& error) {
        // A system error says nothing about the content, so the file stays where it is and the
        // error goes on to the caller. Anything else, from a JSON parse error to a decoder's own
        // exception, counts as damage.
        if (SafeFile::IsErrorOfSystem(error)) throw;
        DebugVantor::LogWarning("Can't read " + path + ": " + error.what());
    }
    IServiceLocator::Current().SaveManager()->Files().MoveAside(path);
    return false;
}

IFurnitureSerializer::Ids FurnitureSerializer::LoadIds() {
    if (std::optional<Ids> converted = ConvertLegacyIds()) return *converted;
    Ids ids;
    const std::string path = PathOf(IndexFile);
    // No index means an empty store. Only a damaged one, which has just been moved aside, leads on
    // to the rebuild below.
    if (!std::filesystem::exists(path) || ReadOrMoveAside(path, [&](auto& bytes) { ids = DecodeIds(bytes); }))
        return ids;
    ids = IdsOfRecords();
    // Saved at once, since the next load would find no index and take the store for empty.
    Save(ids);
    return ids;
}

IFurnitureSerializer::Ids FurnitureSerializer::IdsOfRecords() const {
    Ids ids;
    for (size_t id = 0; id < MaxPieces; id++)
        if (std::filesystem::exists(PathOf(int(id), RecordExtension))) ids.push_back(uint8_t(id));
    return ids;
}

std::optional<FurnitureInfo> FurnitureSerializer::LoadInfo(int id) {
    const std::string path = PathOf(id, RecordExtension);
    // Only a missing record leads to the legacy file. A damaged one leaves `info` empty, because
    // the assignment is never reached when Deserialize throws.
    if (!std::filesystem::exists(path)) return ReadLegacyInfo(id);
    std::optional<FurnitureInfo> info;
    ReadOrMoveAside(path, [&](auto& bytes) { info = FurnitureInfo::Deserialize(bytes); });
    return info;
}

Engine::Ref<Engine::Texture> FurnitureSerializer::LoadIcon(int id) {
    const std::string path = PathOf(id, IconExtension);
    if (!std::filesystem::exists(path)) return nullptr;
    Engine::Ref<Engine::Texture> icon;
    ReadOrMoveAside(path, [&](auto& bytes) {
        icon = DecodeIcon(bytes);
        // DecodeIcon reports failure with null, which ReadOrMoveAside wouldn't notice; the
        // exception makes it treat the file as damaged.
        if (!icon) throw std::runtime_error("It is no picture.");
    });
    return icon;
}

// A missing file counts as nothing: a record of 300 bytes without an icon gives 300, and with an
// icon of 900 bytes 1,200.
size_t FurnitureSerializer::SizeOf(int id) const {
    size_t size = 0;
    for (const char* extension : {RecordExtension, IconExtension})
        if (const std::string path = PathOf(id, extension); std::filesystem::exists(path))
            size += std::filesystem::file_size(path);
    return size;
}

// --- The files of early versions

std::optional<IFurnitureSerializer::Ids> FurnitureSerializer::ConvertLegacyIds() {
    const std::string path = PathOf(LegacyIndexFile);
    Ids ids;
    const auto decode = [&](const std::vector<uint8_t>& bytes) { nlohmann::json::parse(bytes).get_to(ids); };
    if (!std::filesystem::exists(path) || !ReadOrMoveAside(path, decode)) return std::nullopt;
    // EncodeIds throws for more than MaxPieces ids, so a longer list is cut to its first 255.
    ids.resize(std::min(ids.size(), MaxPieces));
    // The new index is written before the old one is deleted. If the save throws, the legacy file
    // is still there and the next load converts it again.
    Save(ids);
    std::filesystem::remove(path);
    return ids;
}

// Their cells lie in a file of a form that the game can't read: the piece keeps its name and id, and both files stay.
std::optional<FurnitureInfo> FurnitureSerializer::ReadLegacyInfo(int id) const {
    const std::string path = PathOf(id, LegacyRecordExtension);
    if (!std::filesystem::exists(path)) return std::nullopt;
    std::optional<FurnitureInfo> info;
    ReadOrMoveAside(path, [&](const std::vector<uint8_t>& bytes) {
        const auto record = nlohmann::json::parse(bytes);
        const bool isNamed = record.contains("Name") && !record["Name"].is_null();
        // BlockDatas stays empty, which is how FurnitureManager recognises such a piece: it
        // neither saves its record nor copies it to another store. A missing or null name becomes
        // an empty one.
        info = {.Id = id,
                .Name = isNamed ? record["Name"].get<std::string>() : "",
                .ShowInBackpack = record.value("ShowInBackpack", true)};
        DebugVantor::LogWarning("Can't convert the cells of " + path);
    });
    return info;
}

}  // namespace Vantor::Cubora
