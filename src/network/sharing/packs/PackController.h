#pragma once
#include <atomic>
#include <filesystem>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "engine/graphics/Texture.h"

namespace Vantor::Cubora {

enum class CancelStrategy;
struct FilePathInfo;
class IServiceLocator;

// A pack's description, its "info.json".
struct InfoData {
    std::string WorldName;
    int64_t Size = 0;         // of all ".pak" files
    int32_t BlocksCount = 0;  // of a blueprint
    std::string PregenId;
    std::optional<std::string> IconDigest;
};

// Makes and unpacks packs, whatever they hold. A pack is a folder of volumes, with an icon and a description. Any
// thread, but for textures.
class PackControllerBase {
public:
    // Where a file of a volume belongs.
    using FilePathGetter = std::function<std::string(const std::string& pakFileName, const std::string& fileName)>;
    static constexpr size_t MaxFiles = 200'000;  // in a stranger's pack

    // The volume's index, the number of volumes, its bytes, and those of all.
    Engine::Event<int, int, int64_t, int64_t> PackFileLoaded;
    // Twice a second: the last file, the bytes written since the last time, and those of all volumes.
    Engine::Event<const std::string&, int64_t, int64_t> FileUnpacked;

    virtual ~PackControllerBase() = default;
    void Init(IServiceLocator* container) { Container = container; }
    void Dispose();

    // On the loading screen unless `caching`. Throws FailedOperationException, and leaves what it has written.
    void Unpack(const std::filesystem::path& pakFolder, bool caching, const FilePathGetter& getFilePath);
    // Of the unpacking that the player sees. False the second time.
    bool StopUnpacking() { return !_unpackAbortRequested.exchange(true); }

    // Both are null for what isn't a picture.
    static Engine::Ref<Engine::Texture> LoadTexture(const FilePathInfo& pathInfo);
    static Engine::Ref<Engine::Texture> LoadTexture(const std::vector<uint8_t>& file);

protected:
    explicit PackControllerBase(CancelStrategy stopUnpackingStrategy) : StopUnpackingStrategy(stopUnpackingStrategy) {}

    // Makes the pack of a world's or blueprint's folder anew; tells size and icon.
    static InfoData PackInternal(const std::filesystem::path& dataPath);
    static void WriteInfo(const std::filesystem::path& dataPath, const InfoData& info);
    static std::optional<std::vector<uint8_t>> ReadScreenshot(const std::filesystem::path& dataPath,
                                                              const std::string& fileName);
    static std::optional<std::vector<uint8_t>> ReadIcon(const std::filesystem::path& dataPath);
    static std::filesystem::path PakFolderOf(const std::filesystem::path& dataPath);

    IServiceLocator* Container = nullptr;

private:
    struct Unpacking;
    void UnpackVolume(Unpacking& run, int index);
    void ThrowIfStopped(const Unpacking& run) const;

    const CancelStrategy StopUnpackingStrategy;
    std::atomic<bool> _unpackAbortRequested{false}, _disposed{false};
};

// The packs and stored pictures of one kind of record. `caching` means a blueprint's copy in the cache.
template <class T>
class PackController : public PackControllerBase {
public:
    // Of the record as it is saved. `forEditor` first saves it with a placeholder as its shared id.
    virtual InfoData Pack(const T& data, bool forEditor, bool caching) = 0;
    virtual std::string GetDataPath(const T& data, bool caching) const = 0;

    using PackControllerBase::Unpack;
    void Unpack(const T& data, bool caching, const FilePathGetter& getFilePath) {
        Unpack(PakFolderOf(GetDataPath(data, caching)), caching, getFilePath);
    }
    std::string GetPakDirectoryPath(const T& data, bool caching) const {
        return PakFolderOf(GetDataPath(data, caching));
    }
    std::string GetPakFilePath(const std::string& fileName, const T& data, bool caching) const {  // spare
        return GetPakDirectoryPath(data, caching) + "/" + fileName;
    }

    std::optional<std::vector<uint8_t>> GetScreenshot(const T& data, const std::string& fileName, bool caching) const {
        return ReadScreenshot(GetDataPath(data, caching), fileName);
    }
    bool HasScreenshot(const T& data, bool caching) const {  // spare
        return ReadIcon(GetDataPath(data, caching)).has_value();
    }
    // Null without one.
    Engine::Ref<Engine::Texture> LoadScreenshot(const T& data, bool caching) const {
        const auto file = ReadIcon(GetDataPath(data, caching));
        return file ? LoadTexture(*file) : nullptr;
    }

protected:
    using PackControllerBase::PackControllerBase;
};

class Blueprint;
struct GameData;

class PackControllerWorld : public PackController<GameData> {
public:
    // The names of the volumes that hold a world's furniture begin like this.
    static constexpr const char* FurnitureVolume = "dataf";

    PackControllerWorld();
    InfoData Pack(const GameData& data, bool forEditor, bool caching) override;
    std::string GetDataPath(const GameData& data, bool caching) const override;
};

class PackControllerBlueprint : public PackController<Blueprint> {
public:
    PackControllerBlueprint();
    InfoData Pack(const Blueprint& data, bool forEditor, bool caching) override;
    // Throws for an id that is no plain name.
    std::string GetDataPath(const Blueprint& data, bool caching) const override;
};

}  // namespace Vantor::Cubora
