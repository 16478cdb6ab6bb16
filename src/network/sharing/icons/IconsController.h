#pragma once
#include <functional>
#include <map>
#include <memory>
#include <vector>

#include "engine/core/Routine.h"
#include "frame/records/FixedConstants.h"
#include "network/sharing/IDataController.h"
#include "network/sharing/icons/IconsCache.h"
#include "network/sharing/packs/PackController.h"

namespace Vantor::Cubora {

class EnumeratorTask;

// The pictures of a catalogue's records: of the player's own the one stored with them, of shared ones the server's,
// which is fetched once and kept under its digest. Main thread.
template <class T>
class IconsControllerBase : public std::enable_shared_from_this<IconsControllerBase<T>> {
public:
    // The texture is null for a record without a picture, and stays the cache's.
    using IconLoaded = std::function<void(const std::shared_ptr<T>&, Engine::Ref<Engine::Texture>)>;
    static constexpr size_t MaxIconBytes = 8 << 20;
    float TimeoutSeconds = 30;

    virtual ~IconsControllerBase() = default;
    void Init(IDataController<T>* controller, std::shared_ptr<Cubora::PackController<T>> packController);
    void Dispose();

    // Calls back at once unless a download is needed; then the wait for it is returned. Whoever cancels that isn't
    // called back, and a download that nobody waits for ends.
    std::shared_ptr<EnumeratorTask> GetIconTexture(std::shared_ptr<T> data, IconLoaded onIconLoaded);
    void ClearIconCache() { _textureCache.Clear(); }

protected:
    // The server's names for the picture are tried in their order.
    IconsControllerBase(size_t iconCacheCapacity, std::vector<std::string> fileNames)
        : _textureCache(iconCacheCapacity), _fileNames(std::move(fileNames)) {}

    // What the stored picture is cached under; empty when the picture is the server's.
    virtual std::string StoredIconKey(const T& data) const = 0;
    // The server's picture has arrived with this digest.
    virtual void UpdateIconDigest(SharedWorldSortType sharingType, T& data, const std::string& digest) = 0;
    // Keeps a digest from being downloaded for half a minute or more.
    void SetIconDownloadPenalty(const std::string& digest);

private:
    struct Fetch;

    Engine::Ref<Engine::Texture> GetStoredIcon(const T& data, const std::string& key);
    Engine::Ref<Engine::Texture> GetCachedIcon(const std::string& digest);
    bool CheckIconDownloadPenalty(const std::string& digest);
    std::shared_ptr<EnumeratorTask> DownloadIcon(std::shared_ptr<T> data, IconLoaded onIconLoaded);
    static Engine::Routine WaitForIcon(std::shared_ptr<IconsControllerBase> self, std::shared_ptr<Fetch> fetch,
                                       IconLoaded onIconLoaded);
    bool StepFetch(Fetch& fetch);
    Engine::Ref<Engine::Texture> KeepIcon(T& data, const std::vector<uint8_t>& file);

    IDataController<T>* _controller = nullptr;  // null once disposed
    std::shared_ptr<Cubora::PackController<T>> _packController;
    IconsCache _textureCache;
    const std::vector<std::string> _fileNames;
    std::map<const T*, std::weak_ptr<Fetch>> _iconRequests;
    std::map<std::string, int64_t> _iconDownloadPenalty;  // its end, in UTC ticks
};

class IconsControllerWorlds : public IconsControllerBase<GameData> {
public:
    static constexpr size_t IconCacheCapacity = 50;
    IconsControllerWorlds()
        : IconsControllerBase(IconCacheCapacity, {Constants::PreviewIconName, Constants::PreviewIconNameJpg}) {}

private:
    std::string StoredIconKey(const GameData& data) const override;
    void UpdateIconDigest(SharedWorldSortType sharingType, GameData& data, const std::string& digest) override;
};

class IconsControllerBlueprints : public IconsControllerBase<Blueprint> {
public:
    static constexpr size_t IconCacheCapacity = 500;
    IconsControllerBlueprints() : IconsControllerBase(IconCacheCapacity, {Constants::PreviewIconNameJpg}) {}

private:
    std::string StoredIconKey(const Blueprint& data) const override;
    void UpdateIconDigest(SharedWorldSortType sharingType, Blueprint& data, const std::string& digest) override;
};

}  // namespace Vantor::Cubora
