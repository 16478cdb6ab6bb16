/*
 * Packs the folder of a world or blueprint into volumes with an icon and an info.json, unpacks
 * such volumes again, and decodes pictures for icons. Both Pack methods load the saved record,
 * replace its sharing data, let PackInternal rebuild the pack folder and write the info last, when
 * the sizes are known. Unpack goes through the .map files, each with its .pak, and asks its caller
 * where each file belongs. A stop request or Dispose is noticed between files, and errors leave
 * Unpack as FailedOperationException.
 */
#include "network/sharing/packs/PackController.h"

#include <fmt/format.h>
#include <algorithm>
#include <nlohmann/json.hpp>

#include "blueprints/Blueprint.h"
#include "common/PathHelper.h"
#include "engine/core/Engine.h"
#include "engine/platform/Folders.h"
#include "frame/DebugVantor.h"
#include "frame/records/FixedConstants.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/texts/HumanNumbers.h"
#include "frame/texts/Localized.h"
#include "network/sharing/ContentHelper.h"
#include "network/sharing/FailedOperationException.h"
#include "network/sharing/packs/PackVolumes.h"
#include "shared/util/Encryption.h"
#include "ui/LoadingScreenPanel.h"
#include "world/persistence/ISaveManager.h"
#include "world/persistence/SafeFile.h"

namespace Vantor::Cubora {

namespace fs = std::filesystem;

constexpr double SecondsBetweenUnpackReports = 0.5;
constexpr int MaxIconSide = 1024;  // larger pictures are scaled down: hundreds are kept
constexpr const char *PlaceholderWorldId = "3", *PlaceholderBlueprintId = "4";

void PackControllerBase::Dispose() {
    // Stays set, so an Unpack still under way throws at its next check.
    _disposed = true;
    PackFileLoaded.Clear();
    FileUnpacked.Clear();
}

// --- Packing

fs::path PackControllerBase::PakFolderOf(const fs::path& dataPath) {
    return dataPath / PathHelper::PackDirectoryPath;
}

static int64_t PackAsVolumes(const fs::path& folder, const fs::path& volumes) {
    // The number goes right behind the given path: "data" and 3 make "data3".
    return PackVolumes::PackFiles(folder, [&](int number) { return volumes.string() + std::to_string(number); });
}

InfoData PackControllerBase::PackInternal(const fs::path& dataPath) {
    const fs::path pakFolder = PakFolderOf(dataPath);
    // Volumes of an earlier, larger pack would otherwise stay among the new ones.
    fs::remove_all(pakFolder);
    // Makes one level only, so the data folder has to exist.
    fs::create_directory(pakFolder);

    InfoData info;
    // Whichever of the icon's names was found, it is packed under the one name. Without an icon
    // the digest stays unset and becomes null in info.json.
    if (const auto icon = ReadIcon(dataPath)) {
        PackVolumes::WriteFile(pakFolder / Constants::PreviewIconName, *icon);
        info.IconDigest = Encryption::GetDigestAsString(*icon);
    }
    info.Size = PackAsVolumes(dataPath, pakFolder / "data");
    return info;
}

void PackControllerBase::WriteInfo(const fs::path& dataPath, const InfoData& info) {
    using Json = nlohmann::ordered_json;
    const Json json = {{"WorldName", info.WorldName},
                       {"Size", info.Size},
                       {"BlocksCount", info.BlocksCount},
                       {"PregenId", info.PregenId},
                       {"IconDigest", info.IconDigest ? Json(*info.IconDigest) : Json()}};
    // Bytes of a name that aren't valid UTF-8 are replaced; by default dump would throw on them.
    const std::string text = json.dump(2, ' ', false, Json::error_handler_t::replace);
    PackVolumes::WriteFile(PakFolderOf(dataPath) / "info.json", std::vector<uint8_t>(text.begin(), text.end()));
}

// --- Unpacking

struct PackControllerBase::Unpacking {
    fs::path folder;
    bool caching;
    // A reference to the caller's function, good for the duration of Unpack.
    const FilePathGetter& getFilePath;
    std::vector<fs::path> maps;
    // The total adds up the .pak files, the current size the content written so far, and the
    // reported size what FileUnpacked has announced of it.
    int64_t totalSize = 0, currentSize = 0, reportedSize = 0;
    size_t files = 0;
    double reportedAt = Engine::Clock::Stopwatch();

    std::string Text() const {
        return Localized(UIElement::ExtractingFiles, Helper::ToHumanReadable(currentSize, NumberSettings::SizeInBytes),
                         Helper::ToHumanReadable(totalSize, NumberSettings::SizeInBytes));
    }
};

void PackControllerBase::Unpack(const fs::path& pakFolder, bool caching, const FilePathGetter& getFilePath) try {
    // Forgets a stop request from an earlier run. A caching run leaves the flag alone, as it may
    // be meant for the player's unpacking.
    if (!caching) _unpackAbortRequested = false;
    Unpacking run{pakFolder, caching, getFilePath};
    for (const std::string& name : Engine::Folders::List(pakFolder)) {
        if (name.ends_with(".map")) run.maps.push_back(pakFolder / name);
        if (name.ends_with(".pak")) run.totalSize += int64_t(fs::file_size(pakFolder / name));
    }
    if (!caching) {
        // The count is the number of .map files, to match the one Advance after each volume below.
        const LoadingScreenPanelOptions work{.ScreenState = LoadingScreenState::Show,
                                             .ScreenType = LoadingScreenType::PackFile,
                                             .Count = int(run.maps.size()),
                                             .Text = run.Text(),
                                             .ShowHint = HintType::Any,
                                             .CancelStrategy = StopUnpackingStrategy};
        ContentHelper::WithLoadingScreen([work](LoadingScreenPanel& screen) { screen.Open(work); });
    }
    for (int index = 0; index < int(run.maps.size()); index++) {
        UnpackVolume(run, index);
        if (caching) continue;
        ContentHelper::WithLoadingScreen(
            [text = run.Text()](LoadingScreenPanel& screen) { screen.Advance(LoadingScreenType::PackFile, text); });
    }
} catch (const FailedOperationException&) {
    // Passed on unchanged, so that the Aborted flag reaches DownloadInternal. Other exceptions are
    // wrapped as plain failures.
    throw;
} catch (const std::exception& error) {
    throw FailedOperationException(fmt::format("Caught exception:\n{0}", error.what()));
}

void PackControllerBase::UnpackVolume(Unpacking& run, int index) {
    // "data3.map" belongs to "data3.pak".
    const fs::path mapPath = run.maps[size_t(index)], pakPath = fs::path(mapPath).replace_extension(".pak");
    const std::vector<uint8_t> map = SafeFile::Read(mapPath);
    // at throws on an empty file, which Unpack turns into a failure. After it, map[0] is there for
    // the message.
    if (map.at(0) != PackVolumes::VERSION) {
        throw FailedOperationException(
            fmt::format("Unexpected file version {0} (Packer version {1}) of file '{2}' for world '{3}'", map[0],
                        PackVolumes::VERSION, mapPath.filename().string(), run.folder.string()));
    }
    const std::vector<uint8_t> pak = SafeFile::Read(pakPath);
    PackFileLoaded.Raise(index, int(run.maps.size()), int64_t(pak.size()), run.totalSize);
    // Asked again after the event, before anything of this volume is written.
    ThrowIfStopped(run);

    const std::vector<PackVolumes::Entry> entries = PackVolumes::ReadEntries(map, pak);
    // Counts over all volumes of the pack, and before this volume's files are written.
    if ((run.files += entries.size()) > MaxFiles) throw std::runtime_error("The pack has too many files");
    for (const PackVolumes::Entry& entry : entries) {
        if (!entry.IsSound()) DebugVantor::LogError(fmt::format("File {0} is corrupted!", entry.Name));
        const fs::path target = run.getFilePath(pakPath.filename(), entry.Name);
        fs::create_directories(target.parent_path());
        PackVolumes::WriteFile(target, entry.Content);
        run.currentSize += int64_t(entry.Content.size());
        // A stop takes effect after the current file. What was written until then isn't removed
        // here.
        ThrowIfStopped(run);

        // Many small files would otherwise raise the event far too often.
        if (Engine::Clock::Stopwatch() - run.reportedAt <= SecondsBetweenUnpackReports) continue;
        run.reportedAt = Engine::Clock::Stopwatch();
        // Passes the growth since the last report: with 700 bytes written and 500 reported, it is
        // 200.
        FileUnpacked.Raise(entry.Name, run.currentSize - run.reportedSize, run.totalSize);
        run.reportedSize = run.currentSize;
    }
}

void PackControllerBase::ThrowIfStopped(const Unpacking& run) const {
    // Dispose ends each kind of run, a stop request just those that aren't for the cache.
    if (_disposed || (_unpackAbortRequested && !run.caching)) throw FailedOperationException("Unpack aborted", true);
}

// --- Pictures

std::optional<std::vector<uint8_t>> PackControllerBase::ReadScreenshot(const fs::path& dataPath,
                                                                       const std::string& fileName) {
    const fs::path path = dataPath / PathHelper::ScreenshotDirectoryPath / fileName;
    if (!fs::is_regular_file(path)) return std::nullopt;
    return SafeFile::Read(path);
}

std::optional<std::vector<uint8_t>> PackControllerBase::ReadIcon(const fs::path& dataPath) {
    // The first name in the list that has a file wins.
    for (const std::string& name : PathHelper::IconsNames)
        if (auto file = ReadScreenshot(dataPath, name)) return file;
    return std::nullopt;
}

Engine::Ref<Engine::Texture> PackControllerBase::LoadTexture(const FilePathInfo& pathInfo) try {
    return LoadTexture(SafeFile::Read(pathInfo.FilePath));
} catch (const std::exception&) {
    std::error_code unknown;
    // With the error code, file_size can't throw inside this handler; for a missing file the log
    // shows -1.
    const auto length = int64_t(fs::file_size(pathInfo.FilePath, unknown));
    DebugVantor::LogError(fmt::format("Error loading texture from file {0}:{1}", pathInfo.FilePath, length));
    DebugVantor::LogException();
    return nullptr;
}

Engine::Ref<Engine::Texture> PackControllerBase::LoadTexture(const std::vector<uint8_t>& file) {
    std::optional<Engine::Picture> picture = Engine::DecodePicture(file);
    if (!picture) return nullptr;
    if (const int side = std::max(picture->width, picture->height); side > MaxIconSide) {
        // A picture of 2048 by 1024 becomes 1024 by 512. One of 4000 by 2 would get a height of 0
        // from the integer division, hence the minimum of 1.
        picture = Engine::ScaleBilinear(*picture, std::max(1, picture->width * MaxIconSide / side),
                                        std::max(1, picture->height * MaxIconSide / side));
    }
    // Makes the picture fully opaque, whatever transparency the file had.
    for (Engine::Color32& pixel : picture->pixels) pixel.a = UINT8_MAX;
    auto texture = Engine::Make<Engine::Texture>(std::move(*picture));
    texture->SetFilterMode(Engine::Texture::Filter::Bilinear);
    return texture;
}

// --- Worlds

PackControllerWorld::PackControllerWorld() : PackController(CancelStrategy::StopUnpackingWorld) {}

// The caching flag makes no difference: a world has the same folder either way.
std::string PackControllerWorld::GetDataPath(const GameData& data, bool) const {
    return PathHelper::WorldPath(data.WorldData.WorldName, data.WorldData.WorldId);
}

InfoData PackControllerWorld::Pack(const GameData& data, bool forEditor, bool caching) {
    GameData saved;
    // Loaded afresh, so the caller's record gives just the name and the id, and its unsaved
    // changes aren't packed.
    Container->SaveManager()->DeserializeWorld(data.WorldData.WorldName, data.WorldData.WorldId, saved, false);
    saved.WorldData.SharedInfo = {};
    saved.WorldData.SharedInfo.UniqeId = PlaceholderWorldId;
    // Has to come before PackInternal, so that the packed files carry the placeholder id. Without
    // forEditor the files are packed as they lie in the folder.
    if (forEditor) Container->SaveManager()->SerializeWorld(saved);

    const std::string folder = GetDataPath(data, caching);
    InfoData info = PackInternal(folder);
    // After PackInternal, which empties the pack folder. The furniture lies outside the world's
    // own volumes, so its size is added.
    info.Size += PackAsVolumes(PathHelper::GetFurniturePath(folder), PakFolderOf(folder) / FurnitureVolume);
    info.WorldName = saved.WorldData.WorldName;
    info.PregenId = PlaceholderWorldId;
    WriteInfo(folder, info);
    return info;
}

// --- Blueprints

PackControllerBlueprint::PackControllerBlueprint() : PackController(CancelStrategy::StopUnpackingBlueprint) {}

std::string PackControllerBlueprint::GetDataPath(const Blueprint& data, bool caching) const {
    const std::string name = PathHelper::GetPureName(data.Uid());
    // The id becomes the name of a folder, so one that isn't a plain name is refused. During a
    // download this exception is logged and the result is Failed.
    if (!ContentHelper::IsPlainName(name)) throw std::invalid_argument("A blueprint's id can't name a folder: " + name);
    return PathHelper::BlueprintPath(name, caching);
}

InfoData PackControllerBlueprint::Pack(const Blueprint& data, bool forEditor, bool caching) {
    const fs::path folder = GetDataPath(data, caching);
    Blueprint saved(folder, {.caching = caching});
    saved.SharedInfo = {};
    saved.SharedInfo.UniqeId = PlaceholderBlueprintId;
    // As for worlds, the changed record is saved before the folder is packed.
    if (forEditor) saved.Serialize(folder.filename(), caching);

    InfoData info = PackInternal(folder);
    info.WorldName = PathHelper::GetPureName(saved.Name());
    info.PregenId = PlaceholderBlueprintId;
    // Counted on the loaded blueprint; worlds leave this field as it is.
    info.BlocksCount = saved.GetSolidBlocksCount();
    WriteInfo(folder, info);
    return info;
}

}  // namespace Vantor::Cubora
