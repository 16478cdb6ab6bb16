#pragma once
#include <cstdint>
#include <filesystem>
#include <optional>
#include <string>
#include <vector>

#include "shared/types/Chunk2i.h"

namespace Vantor::Orbweave {
struct WorldData;
}

namespace Vantor::Cubora {

enum class PathType : int32_t { Pack = 0, Screenshot = 1, Furniture = 2 };

// One file's place.
struct FilePathInfo {
    std::string DirPath, FilePath, FileName;
    FilePathInfo() = default;
    FilePathInfo(std::string folder, std::string fileName);
    // Stays empty when the name holds anything but word characters and dots.
    explicit FilePathInfo(const std::string& fullPath);
    bool Exists() const;
};

// Names every place where the game keeps files. Names from outside that would lead elsewhere throw.
//
//     $4711/            a world: level, c.0.16.scs, pak/, screenshots/, furniture/
//     _Blueprints/Hut/  a blueprint: Hut.bp2, pak/, screenshots/
class PathHelper {
public:
    static constexpr char DirectorySeparator = '/';
    static constexpr const char *PackDirectoryPath = "pak", *ScreenshotDirectoryPath = "screenshots",
                                *FurnitureSavePath = "furniture", *AssetBundlesCacheSavePath = "AssetBundlesCache",
                                *NewsSavePath = "news", *EditorSavePath = "save", *BlueprintSavePath = "_Blueprints",
                                *BlueprintCachePath = "_BlueprintsCache", *VersionFileName = "dataver",
                                *TransactionsPath = "transactions.json", *BlueprintExtension = ".bp2",
                                *LegacyBlueprintExtension = ".bp";
    static const std::vector<std::string> IconsNames;  // tried in this order

    // Fixes the folders; before anything else, on the main thread. Everything after that is for any thread.
    static void InitFromMainThread();
    static const std::string& ApplicationPersistentDataPath();
    static const std::string& ApplicationTemporaryCachePath();  // spare
    static const std::string& StreamingAssetsPath();
    static const std::string& MobileSavePath() { return ApplicationPersistentDataPath(); }

    // --- Worlds. The id -1 means the world being played.
    static std::string WorldsSavePath() { return ApplicationPersistentDataPath(); }
    static std::string WorldPath(const std::string& worldName, int worldId, bool worldNameFromFS = false);
    static std::string WorldFilePath(const std::string& fileName, const std::string& worldName, int worldId,
                                     bool worldNameFromFS = false);
    static std::string WorldExtraDirectoryPath(const std::string& worldName, int id, PathType pathType);
    static std::string WorldExtraFilePath(const std::string& fileName, const std::string& worldName, int id,
                                          PathType pathType);
    static std::string GetFurnitureSavePath(const std::string& worldName, int worldId);
    static std::string GetFurniturePath(const std::string& directoryPath);
    // Makes the folder when it is missing.
    static bool WorldExists(const std::string& worldName, int worldId);
    static int GetIdFromWorldName(const std::string& worldName);  // -1 without one
    static std::string GetPureName(const std::string& name);      // "Castle$42" is "Castle"
    static std::string GetComplexDirName(const std::string& worldName, int worldId);
    static std::string GetComplexDirName(const std::string& worldName) { return GetPureName(worldName); }  // spare
    static std::string GetChunkName(const Orbweave::Chunk2i& worldPos);

    // --- What all worlds share.
    static std::string GetSharedFurnitureSavePath();
    static std::string GetNewsSavePath();
    static std::string GetAssetBundlesCacheSavePath();
    static std::string GetTransactionsPath();
    static std::string GetVersionFilePath(const std::string& dataPath);
    static std::string GetScreenShotPath() { return ScreenshotDirectoryPath; }  // spare
    static std::string GetDirectoryPath(PathType pathType);
    static FilePathInfo CachedIconPath(const std::string& id);
    static FilePathInfo LegacyPreviewIconPath(const std::string& id);
    static std::string GetPregeneratedWorldCachePath();
    static std::string GetPregeneratedBlueprintsCachePath();

    // --- Blueprints: the player's own, or with `caching` the downloaded ones.
    static std::string BlueprintsSavePath(bool caching);
    static std::string LegacyBlueprintPath(bool caching) { return BlueprintsSavePath(caching); }  // spare
    static std::string BlueprintPath(const std::string& name, bool caching);
    static std::string BlueprintFilePath(const std::string& fileName, const std::string& bpName, bool caching);
    static std::string BlueprintExtraDirectoryPath(const std::string& name, PathType pathType, bool caching);
    static std::string BlueprintExtraFilePath(const std::string& fileName, const std::string& name, PathType pathType,
                                              bool caching);
    static std::string BlueprintExtraFilePath(const std::string& fileName, const std::string& name, int id,  // spare
                                              PathType pathType, bool caching);
    // The data file; a file of another name in the folder is renamed. None when the folder is missing and `dontCreate`.
    static std::optional<std::string> GetOrCreateBlueprintFilePath(const std::string& bpName, bool dontCreate,
                                                                   bool caching);
    // The same for any file, by its own folder and extension.
    static std::optional<std::string> GetOrCreateBlueprintFilePath(const std::filesystem::path& bpFile,
                                                                   bool dontCreate);
    static bool BlueprintExists(const std::string& bpName);  // spare
    // Moves a blueprint of the older, flat layout into its folder, still as ".bp"; false when there is none. Throws
    // rather than replace a file.
    static bool ImportLegacyBlueprint(const std::string& bpName);

    // --- Archives of blueprints: "<prefix><digest>.zip".
    static std::string ArchiveSavePath() { return MobileSavePath(); }
    static std::string ArchiveFilePath(const std::string& prefix, const std::string& id, bool imbeded);
    static std::string DetectLocal(const std::string& prefix, std::string& digest);
    // 64 hexadecimal digits.
    static bool ValidateDigest(const std::string& digest);

    static void CopyDirectory(const std::string& sourceDirName, std::string destinationPath, bool contentOnly,
                              bool copySubDirs);
    static uint64_t GetFilesSize(const std::string& dirPath);
    static std::string CombineUri(const std::string& uri1, const std::string& uri2);
    // An absolute part starts anew. None without parts.
    static std::optional<std::string> CombinePath(const std::vector<std::string>& parts);  // spare
};

struct PureWorldNameHelper {
    static std::string GetPureWorldName(const Orbweave::WorldData& worldData);
};

}  // namespace Vantor::Cubora
