/*
 * Loads blueprints by name, file or folder, saves them, and deletes their folders. The constructor
 * runs the whole chain: Deserialize picks a loader, a missing id or name is filled in, and unless
 * the caller declines, the result is saved in the current format. If it came from an older file,
 * the rest of that folder then follows it. Where both formats are present, the current one is
 * tried first. Loading and saving take SerializationLock again inside the constructor, so it has
 * to be recursive.
 */
#include <fmt/format.h>

#include <algorithm>
#include <filesystem>

#include "blueprints/Blueprint.h"
#include "blueprints/files/BlueprintFile.h"
#include "blueprints/files/LegacyBlueprintFile.h"
#include "common/PathHelper.h"
#include "engine/platform/Folders.h"
#include "frame/DebugVantor.h"
#include "frame/tasks/TaskErrors.h"
#include "shared/types/Guid.h"
#include "world/persistence/SafeFile.h"
#include "world/persistence/SharedInfoSerializationExtensions.h"

namespace Vantor::Cubora {

namespace {

namespace fs = std::filesystem;

constexpr size_t LongestBlueprintFile = 64 << 20;
constexpr const char *CurrentExtension = PathHelper::BlueprintExtension,
                     *OlderExtension = PathHelper::LegacyBlueprintExtension;

// Failures are ignored, since a leftover older file is passed over as long as a readable current
// one stands beside it.
void RemoveOlderFiles(const fs::path& folder) {
    std::error_code ignored;
    for (const std::string& name : Engine::Folders::List(folder))
        if (name.ends_with(OlderExtension)) fs::remove(folder / name, ignored);
}

BpDeserializationResult LoadFile(Blueprint& blueprint, const fs::path& file) {
    const bool isLegacy = file.extension() == OlderExtension;
    // Any other extension gives an unsuccessful result without touching the blueprint or throwing.
    if (!isLegacy && file.extension() != CurrentExtension) return {};
    try {
        const std::vector<uint8_t> bytes = SafeFile::Read(file, LongestBlueprintFile);
        isLegacy ? LegacyBlueprintFile::LoadLegacy(bytes, blueprint) : BlueprintFile::Read(bytes, blueprint);
        // The id of a shared blueprint becomes part of a path, so one that can't be a plain folder
        // name is refused while loading.
        if (blueprint.SharedInfo.IsShared() && !BlueprintFile::IsSafeId(blueprint.Uid()))
            throw BlueprintSerializeException("Its id can't name a folder");
    } catch (const std::exception& error) {
        DebugVantor::LogWarning(fmt::format("Deserialization at {} failed with error {}", file.string(), error.what()));
        // Errors of the system keep their type. LoadByName falls back to the older file only on
        // BlueprintSerializeException, so a file that merely couldn't be opened isn't treated as
        // damaged and set aside.
        if (SafeFile::IsErrorOfSystem(error)) throw;
        throw BlueprintSerializeException(error.what());
    }
    // Reached only once the current file has been read in full, so the older copy stays available
    // until then.
    if (!isLegacy) RemoveOlderFiles(file.parent_path());
    return {true, isLegacy, file.parent_path()};
}

BpDeserializationResult LoadByName(Blueprint& blueprint, const std::string& name, bool caching) {
    const std::string stem = PathHelper::BlueprintFilePath(PathHelper::GetPureName(name), name, caching);
    const std::string current = stem + CurrentExtension;
    try {
        if (fs::exists(current)) return LoadFile(blueprint, current);
    } catch (const BlueprintSerializeException&) {
        // The failed read may have filled some fields already, and they must not mix with those of
        // the older file.
        blueprint = Blueprint();
    }
    if (!fs::exists(stem + OlderExtension)) throw BlueprintSerializeException("No readable blueprint at " + current);
    // Loaded before the rename below: if this one fails too, the exception leaves the unreadable
    // file where it was.
    BpDeserializationResult result = LoadFile(blueprint, stem + OlderExtension);
    // The one that couldn't be read is about to be replaced.
    if (fs::exists(current)) fs::rename(current, SafeFile::AsidePath(current));
    return result;
}

BpDeserializationResult LoadFolder(Blueprint& blueprint, fs::path folder) {
    // A path such as "a/b/" has an empty last piece, so its parent "a/b" is taken to get the
    // folder's name.
    if (!folder.has_filename()) folder = folder.parent_path();
    std::string file;
    for (const char* extension : {CurrentExtension, OlderExtension}) {
        // The file is expected to carry the name of its folder. After the loop, the variable still
        // holds the last path tried, which the error reports.
        file = folder / (PathHelper::GetPureName(folder.filename()) + extension);
        PathHelper::GetOrCreateBlueprintFilePath(fs::path(file), true);
        if (fs::exists(file)) return LoadFile(blueprint, file);
    }
    throw BlueprintSerializeException("blueprint doesn't exists at path " + file);
}

// "a/house//" gives "house", and text made of separators alone gives an empty string.
std::string LastPieceOf(std::string path) {
    path.erase(path.find_last_not_of("/\\") + 1);
    return path.substr(path.find_last_of("/\\") + 1);
}

// A file without an id in a folder that is named by one would otherwise be copied anew at each reading.
std::string LocalIdFor(const std::string& folder) {
    try {
        return Guid(LastPieceOf(folder)).ToString();
    } catch (const std::exception&) {
        return Guid::NewGuid().ToString();
    }
}

// Pictures follow a converted blueprint into its new folder. Only a folder of its own is emptied, never a root.
void MoveBelongings(const fs::path& from, const fs::path& to) {
    // Nothing moves unless both are different folders beside each other. For a file lying directly
    // in "root" and saved to "root/x", the parents differ, so "root" is left alone.
    if (fs::equivalent(from, to) || !fs::equivalent(from.parent_path(), to.parent_path())) return;
    for (const std::string& name : Engine::Folders::List(from)) {
        if (name.ends_with(OlderExtension)) continue;
        const std::string target = to / name;
        // On a clash the file already in the new folder keeps its name, and the one moving in gets
        // the aside path.
        fs::rename(from / name, fs::exists(target) ? SafeFile::AsidePath(target) : target);
    }
    // Comes last, because a rename that throws must leave the remaining files in place. The older
    // blueprint files skipped above go with the folder.
    fs::remove_all(from);
}

bool HoldsExactly(const std::string& path, const std::vector<uint8_t>& bytes) {
    // With an error code, file_size returns the largest value for a missing file instead of
    // throwing, which equals no real length. Comparing sizes first also spares reading a file that
    // differs anyway.
    std::error_code missing;
    return fs::file_size(path, missing) == bytes.size() && SafeFile::Read(path) == bytes;
}

std::string QuotedFolder(const std::string& path) {
    return "'" + (path.empty() ? "null" : path) + "'";
}

}  // namespace

std::string BpSerializationResult::ToString() const {
    return fmt::format("Success: {}, Path: {}", Success ? "True" : "False", QuotedFolder(Path));
}

std::string BpDeserializationResult::ToString() const {
    return fmt::format("Success: {}, Legacy: {}, Path: {}", Success ? "True" : "False", Legacy ? "True" : "False",
                       QuotedFolder(Path));
}

Blueprint::Blueprint(const std::string& pathOrName, Reading reading) {
    std::lock_guard lock(SerializationLock);
    const BpDeserializationResult read = Deserialize(pathOrName, reading);
    // Done before saving, since older files bring neither a local id nor a name.
    if (!BlueprintFile::IsSafeId(LocalId)) LocalId = LocalIdFor(read.Path);
    if (_name.empty()) SetName(PathHelper::GetPureName(LastPieceOf(pathOrName)));
    if (!read.Success || reading.skipSavingToDisk) return;
    const BpSerializationResult written = Serialize(reading.caching);
    // The belongings move only once the new file is written. A failed move is logged and doesn't
    // undo the construction.
    if (read.Legacy && written.Success) LogErrorsOf([&] { MoveBelongings(read.Path, written.Path); });
}

// A path that leads nowhere is logged and gives an unsuccessful result, whereas a file that can't
// be read throws.
BpDeserializationResult Blueprint::Deserialize(const std::string& pathOrName, Reading reading) {
    std::lock_guard lock(SerializationLock);
    if (reading.useName) return LoadByName(*this, pathOrName, reading.caching);
    if (fs::is_regular_file(pathOrName)) return LoadFile(*this, pathOrName);
    if (fs::is_directory(pathOrName)) return LoadFolder(*this, pathOrName);
    DebugVantor::LogError(fmt::format("Can't find blueprint at path: '{}'", pathOrName));
    return {};
}

BpSerializationResult Blueprint::Serialize(const std::string& name, bool caching) {
    std::lock_guard lock(SerializationLock);
    // This changes the blueprint itself, so its category in memory is replaced even if saving
    // fails afterwards.
    SharedInfo.Category = SharedInfoSerializationExtensions::PlainCategory(SharedInfo.Category);
    BpSerializationResult result;
    LogErrorsOf([&] {
        if (name.empty()) throw BlueprintSerializeException("A blueprint without an id can't be saved");
        const std::vector<uint8_t> bytes = BlueprintFile::Write(*this);
        const std::string path = PathHelper::GetOrCreateBlueprintFilePath(name, false, caching).value();
        // Equal content isn't written again, so loading a current file and saving it straight back
        // can leave the disk untouched.
        if (!HoldsExactly(path, bytes)) SafeFile::Write(path, bytes);
        result = {true, fs::path(path).parent_path()};
    });
    return result;
}

void Blueprint::Delete(bool caching) const {
    // An empty id or one with separators could lead to a folder above or beside the intended one,
    // and remove_all would take everything in it.
    if (BlueprintFile::IsSafeId(Uid())) fs::remove_all(PathHelper::BlueprintPath(Uid(), caching));
}

}  // namespace Vantor::Cubora
