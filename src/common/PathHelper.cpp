/*
 * Builds the paths of worlds, blueprints, archives and caches, and does a few file operations on
 * them. InitFromMainThread must run first, as it fills the three root folders that most paths
 * start from. Longer paths are put together from shorter ones through Join, which passes each
 * added name to Part; a name that would leave its folder throws there. Most methods only compute
 * text, but WorldExists, GetOrCreateBlueprintFilePath, ImportLegacyBlueprint and CopyDirectory
 * change the disk.
 */
#include "common/PathHelper.h"

#include <charconv>

#include "engine/core/Engine.h"
#include "engine/platform/Folders.h"
#include "frame/records/FixedConstants.h"
#include "frame/records/GameData.h"
#include "frame/records/WorldData.h"
#include "frame/services/IServiceLocator.h"
#include "native/NativePlugin.h"

namespace Vantor::Cubora {

namespace fs = std::filesystem;

namespace {

// Written by InitFromMainThread and read without a lock, so they mustn't change once other threads
// use them. Before that they are empty, and a world's path would come out as "/$42".
std::string persistent, temporary, readOnly;

// One part of a path. Blueprints, packs and downloads bring names of their own: they must not lead out of the folder.
const std::string& Part(const std::string& name) {
    // The explicit length 3 keeps the zero character in the set; without it the string would end
    // there. Dots inside a longer name are fine: only "." and ".." as a whole are refused.
    bool leads = name == "." || name == ".." || name.find_first_of(std::string("/\\\0", 3)) != std::string::npos;
    if (leads) throw std::invalid_argument("A name can't be used for a file: " + name);
    return name;
}

std::string Join(const std::string& folder, const std::string& name) {
    return folder + PathHelper::DirectorySeparator + Part(name);
}

bool IsHex(char c) {
    return (c >= '0' && c <= '9') || (c >= 'A' && c <= 'F') || (c >= 'a' && c <= 'f');
}

bool IsFileNameCharacter(char c) {
    // std::isalnum is undefined for negative values, which a plain char may hold for bytes from
    // 0x80 on.
    const auto byte = static_cast<unsigned char>(c);
    return byte >= 0x80 || std::isalnum(byte) || c == '_' || c == '.';  // letters of other scripts too
}

void MoveToNewPlace(const fs::path& from, const fs::path& to) {
    // A rename would silently replace an existing file, so that case is refused first.
    if (fs::exists(to))
        throw fs::filesystem_error("Can't move", from, to, std::make_error_code(std::errc::file_exists));
    fs::create_directories(to.parent_path());
    fs::rename(from, to);
}

}  // namespace

const std::vector<std::string> PathHelper::IconsNames{Constants::PreviewIconNameJpg, Constants::PreviewIconName};

// Relies on the members' order in the struct: DirPath is set first, FilePath then reads it along
// with `fileName`, and only the last one moves `fileName` away.
FilePathInfo::FilePathInfo(std::string folder, std::string fileName)
    : DirPath(std::move(folder)),
      FilePath(DirPath + PathHelper::DirectorySeparator + fileName),
      FileName(std::move(fileName)) {}

FilePathInfo::FilePathInfo(const std::string& fullPath) {
    // Both kinds of slash count. A path without one, or ending in one, leaves all three members
    // empty.
    size_t slash = fullPath.find_last_of("/\\");
    if (slash == std::string::npos || slash + 1 == fullPath.size()) return;
    std::string name = fullPath.substr(slash + 1);
    if (!std::all_of(name.begin(), name.end(), IsFileNameCharacter)) return;
    *this = FilePathInfo(fullPath.substr(0, slash), name);
}

bool FilePathInfo::Exists() const {
    std::error_code error;
    // With the error code, a path that can't be examined counts as missing instead of throwing.
    return !FilePath.empty() && fs::is_regular_file(FilePath, error);
}

void PathHelper::InitFromMainThread() {
    Engine::AssertMainThread();
    temporary = Engine::Folders::Cache();
    persistent = Engine::Folders::Persistent();
    readOnly = Engine::Folders::ReadOnly();
    NativePlugin::InitNativePathHelper(readOnly.c_str());
}

const std::string& PathHelper::ApplicationPersistentDataPath() {
    return persistent;
}
const std::string& PathHelper::ApplicationTemporaryCachePath() {
    return temporary;
}
const std::string& PathHelper::StreamingAssetsPath() {
    return readOnly;
}

// With `worldNameFromFS` the name is itself the folder's name, and the id isn't used. Otherwise
// only the id counts: 42 gives "$42", whatever the world is called. An id of -1 is replaced by
// that of the loaded game, and stays -1 when there is none.
std::string PathHelper::WorldPath(const std::string& worldName, int worldId, bool worldNameFromFS) {
    if (worldNameFromFS) return Join(persistent, worldName);
    if (worldId == -1) {
        IServiceLocator* locator = IServiceLocator::Instance();
        if (locator && locator->GameData()) worldId = locator->GameData()->WorldData.WorldId;
    }
    return persistent + "/$" + std::to_string(worldId);
}

std::string PathHelper::WorldFilePath(const std::string& fileName, const std::string& worldName, int worldId,
                                      bool worldNameFromFS) {
    return Join(WorldPath(worldName, worldId, worldNameFromFS), fileName);
}

std::string PathHelper::WorldExtraDirectoryPath(const std::string& worldName, int id, PathType pathType) {
    return Join(WorldPath(worldName, id), GetDirectoryPath(pathType));
}

std::string PathHelper::WorldExtraFilePath(const std::string& fileName, const std::string& worldName, int id,
                                           PathType pathType) {
    return Join(WorldExtraDirectoryPath(worldName, id, pathType), fileName);
}

std::string PathHelper::GetFurnitureSavePath(const std::string& worldName, int worldId) {
    return GetFurniturePath(WorldPath(worldName, worldId));
}

std::string PathHelper::GetFurniturePath(const std::string& directoryPath) {
    return Join(directoryPath, FurnitureSavePath);
}

bool PathHelper::WorldExists(const std::string& worldName, int worldId) {
    fs::create_directories(WorldPath(worldName, worldId));
    // A world counts as existing once its "level" file is there; the folder alone isn't enough.
    return fs::exists(WorldFilePath("level", worldName, worldId));
}

int PathHelper::GetIdFromWorldName(const std::string& worldName) {
    size_t dollar = worldName.find('$');
    if (dollar == std::string::npos) return -1;
    int id = -1;
    const char* end = worldName.data() + worldName.size();
    auto [rest, error] = std::from_chars(worldName.data() + dollar + 1, end, id);
    // The digits must reach the end of the name: "Castle$42" gives 42, while "Castle$42b" and
    // "Castle$" give -1.
    return error == std::errc() && rest == end ? id : -1;
}

std::string PathHelper::GetPureName(const std::string& name) {
    return name.substr(0, name.find('$'));
}

std::string PathHelper::GetComplexDirName(const std::string& worldName, int worldId) {
    // An id already in the name is dropped first: "Castle$42" with 7 gives "Castle$7".
    return GetPureName(worldName) + "$" + std::to_string(worldId);
}

// Dimension 0 at x 0, z 16 gives "c.0.16", dimension 1 "cn.0.16"; the different stems keep the two
// apart in one folder. The file's extension isn't included.
std::string PathHelper::GetChunkName(const Orbweave::Chunk2i& worldPos) {
    if (worldPos.Dimension != 0 && worldPos.Dimension != 1) throw std::invalid_argument("Unexpected dimType value");
    const char* stem = worldPos.Dimension == 0 ? "c." : "cn.";
    return stem + std::to_string(worldPos.Pos.x) + "." + std::to_string(worldPos.Pos.z);
}

std::string PathHelper::GetSharedFurnitureSavePath() {
    return Join(persistent, FurnitureSavePath);
}
std::string PathHelper::GetNewsSavePath() {
    return Join(persistent, NewsSavePath);
}
std::string PathHelper::GetAssetBundlesCacheSavePath() {
    return Join(persistent, AssetBundlesCacheSavePath);
}
std::string PathHelper::GetTransactionsPath() {
    // Asks the engine for the folder, so this path doesn't depend on InitFromMainThread having
    // run.
    return Join(Engine::Folders::Persistent(), TransactionsPath);
}
std::string PathHelper::GetVersionFilePath(const std::string& dataPath) {
    return Join(dataPath, VersionFileName);
}

std::string PathHelper::GetDirectoryPath(PathType pathType) {
    switch (pathType) {
        case PathType::Pack: return PackDirectoryPath;
        case PathType::Screenshot: return ScreenshotDirectoryPath;
        case PathType::Furniture: return FurnitureSavePath;
    }
    // Reached only by a number cast to PathType that names none of its values.
    throw std::out_of_range("pathType");
}

FilePathInfo PathHelper::CachedIconPath(const std::string& id) {
    // FilePathInfo joins folder and name unchecked, so the name built from the id goes through
    // Part here.
    return {temporary, Part("icon" + id + ".png")};
}
FilePathInfo PathHelper::LegacyPreviewIconPath(const std::string& id) {
    return {persistent, Part("icon" + id + ".png")};
}
std::string PathHelper::GetPregeneratedWorldCachePath() {
    return Join(temporary, "pregenworlds.dat");
}
std::string PathHelper::GetPregeneratedBlueprintsCachePath() {
    return Join(temporary, "pregenbps.dat");
}

std::string PathHelper::BlueprintsSavePath(bool caching) {
    return Join(persistent, caching ? BlueprintCachePath : BlueprintSavePath);
}

std::string PathHelper::BlueprintPath(const std::string& name, bool caching) {
    return Join(BlueprintsSavePath(caching), name);
}

std::string PathHelper::BlueprintFilePath(const std::string& fileName, const std::string& bpName, bool caching) {
    // Without a blueprint name the file lies directly in the blueprints folder, as in the flat
    // layout that ImportLegacyBlueprint reads.
    return Join(bpName.empty() ? BlueprintsSavePath(caching) : BlueprintPath(bpName, caching), fileName);
}

std::string PathHelper::BlueprintExtraDirectoryPath(const std::string& name, PathType pathType, bool caching) {
    return Join(BlueprintPath(name, caching), GetDirectoryPath(pathType));
}

std::string PathHelper::BlueprintExtraFilePath(const std::string& fileName, const std::string& name, PathType pathType,
                                               bool caching) {
    return Join(BlueprintExtraDirectoryPath(name, pathType, caching), fileName);
}

std::string PathHelper::BlueprintExtraFilePath(const std::string& fileName, const std::string& name, int,
                                               PathType pathType, bool caching) {
    return BlueprintExtraFilePath(fileName, name, pathType, caching);
}

std::optional<std::string> PathHelper::GetOrCreateBlueprintFilePath(const std::string& bpName, bool dontCreate,
                                                                    bool caching) {
    // The folder keeps the full name and the file takes the pure one: "Hut$5" gives
    // "Hut$5/Hut.bp2".
    return GetOrCreateBlueprintFilePath(BlueprintFilePath(GetPureName(bpName) + BlueprintExtension, bpName, caching),
                                        dontCreate);
}

// Creates at most the folder, never the file, so the returned path may name a file that has yet to
// be written. `dontCreate` matters only while the folder is missing; a rename happens either way.
std::optional<std::string> PathHelper::GetOrCreateBlueprintFilePath(const fs::path& file, bool dontCreate) {
    const fs::path folder = file.parent_path();
    if (!fs::exists(folder)) {
        if (dontCreate) return std::nullopt;
        fs::create_directories(folder);
    } else if (!fs::exists(file)) {
        for (const std::string& name : Engine::Folders::List(folder)) {
            // The first file with the wanted extension takes the expected name; the search must
            // stop there, or a second one would be renamed over it.
            if (fs::path(name).extension() != file.extension()) continue;
            fs::rename(folder / name, file);
            break;
        }
    }
    return file.string();
}

bool PathHelper::BlueprintExists(const std::string& bpName) {
    // True as soon as the folder exists, even without a data file in it. A file of another name
    // may be renamed on the way.
    return GetOrCreateBlueprintFilePath(bpName, true, false).has_value();
}

bool PathHelper::ImportLegacyBlueprint(const std::string& bpName) {
    // "Hut.bp" moves to "Hut/Hut.bp", and its picture "Hut.bp.png" to
    // "Hut/screenshots/icon_big.png".
    const std::string legacy = BlueprintFilePath(bpName + LegacyBlueprintExtension, "", false),
                      picture = legacy + ".png";
    if (!fs::exists(legacy)) return false;
    // The extension picks the reader.
    MoveToNewPlace(legacy, BlueprintFilePath(GetPureName(bpName) + LegacyBlueprintExtension, bpName, false));
    if (fs::exists(picture))
        MoveToNewPlace(picture, BlueprintExtraFilePath("icon_big.png", bpName, PathType::Screenshot, false));
    return true;
}

std::string PathHelper::ArchiveFilePath(const std::string& prefix, const std::string& id, bool imbeded) {
    return Join(imbeded ? readOnly : ArchiveSavePath(), prefix + id + ".zip");
}

// Returns the first archive in the listing that fits, and its digest through `digest`. Without a
// match both are empty.
std::string PathHelper::DetectLocal(const std::string& prefix, std::string& digest) {
    digest.clear();
    for (const std::string& name : Engine::Folders::List(ArchiveSavePath())) {
        if (!name.starts_with(prefix)) continue;
        std::string rest = fs::path(name.substr(prefix.size())).stem();
        fs::path path = Join(ArchiveSavePath(), name);
        std::error_code error;
        // What follows the prefix, less its extension, must be a full digest. This also skips
        // archives of a longer prefix that begins with this one, and empty files.
        if (!ValidateDigest(rest) || !fs::is_regular_file(path, error) || fs::file_size(path, error) == 0) continue;
        digest = rest;
        return path;
    }
    return {};
}

bool PathHelper::ValidateDigest(const std::string& digest) {
    return digest.size() == 64 && std::all_of(digest.begin(), digest.end(), IsHex);
}

void PathHelper::CopyDirectory(const std::string& sourceDirName, std::string destinationPath, bool contentOnly,
                               bool copySubDirs) {
    fs::path source = sourceDirName;
    // A trailing slash leaves the path without a last name: "a/b/" becomes "a/b", so that the copy
    // below lands in a folder called "b".
    if (!source.has_filename()) source = source.parent_path();
    if (!fs::is_directory(source)) {
        throw std::runtime_error("Source directory does not exist or could not be found: " + sourceDirName);
    }
    fs::path target = contentOnly ? fs::path(destinationPath) : destinationPath / source.filename();
    fs::create_directories(target);
    // Neither option allows replacing, so a file that already exists in the target makes the copy
    // throw. Without `recursive` only the files directly in the source are copied.
    auto options = copySubDirs ? fs::copy_options::recursive : fs::copy_options::none;
    fs::copy(source, target, options);
}

uint64_t PathHelper::GetFilesSize(const std::string& dirPath) {
    uint64_t total = 0;
    for (const auto& entry : fs::recursive_directory_iterator(dirPath)) {
        if (!entry.is_regular_file()) continue;
        int64_t size = NativePlugin::nGetFileSize(entry.path().c_str());
        // A negative size would turn into a huge number in the unsigned sum, so only positive ones
        // count.
        if (size > 0) total += static_cast<uint64_t>(size);
    }
    return total;
}

std::string PathHelper::CombineUri(const std::string& uri1, const std::string& uri2) {
    // Leaves exactly one slash at the seam: "a/b//" and "/c" give "a/b/c". An empty second part
    // still leaves the slash, as in "a/".
    size_t end = uri1.find_last_not_of('/'), start = uri2.find_first_not_of('/');
    std::string first = end == std::string::npos ? "" : uri1.substr(0, end + 1);
    return first + "/" + (start == std::string::npos ? "" : uri2.substr(start));
}

std::optional<std::string> PathHelper::CombinePath(const std::vector<std::string>& parts) {
    if (parts.empty()) return std::nullopt;
    fs::path path;
    for (const std::string& part : parts)
        if (!part.empty()) path /= part;
    return path.string();
}

std::string PureWorldNameHelper::GetPureWorldName(const Orbweave::WorldData& worldData) {
    return PathHelper::GetPureName(worldData.WorldName);
}

}  // namespace Vantor::Cubora
