#pragma once
#include <array>
#include <deque>
#include <map>
#include <memory>

#include "common/bundles/AssetBundleWrapper.h"
#include "frame/tasks/Task.h"

namespace Vantor::Cubora {

// Fetches the bundles of creatures, skins, sounds, music and block textures, one after the other, from the download
// cache, the copy that came with the game or the content server, and hands out their assets. Main thread.
//
//     auto key = bundles.LoadBundle(AssetBundleType::Sounds);     // BundleLoadingFinished tells the end
//     auto pig = bundles.GetAssetFromBundle<SceneObject>(AssetBundleType::Entities, "Entities/Pig/SkarnPig");
class AssetBundleManager {
public:
    enum class StateType : int32_t { NotInited = 0, Initializing = 1, Loading = 2, Ready = 3, Disposed = 4 };
    using SourceType = AssetBundleSource;

    static constexpr const char* CacheFileName = "__data";
    static constexpr const char* RootAssetBundlesName = "AssetBundles";
    static const BundleKey Root;

    // Made on first use; a new one after the application closed.
    static AssetBundleManager& Instance();
    ~AssetBundleManager();

    StateType State() const { return _state; }
    SourceType Source() const { return _source; }
    const std::string& AssetBundlesUrl() const { return _url; }

    BundleKey LoadBundle(AssetBundleType bundleType);
    void LoadBundle(BundleKey bundle);
    bool IsBundleLoaded(AssetBundleType bundleType) const;
    bool IsBundleLoaded(const AssetBundleVariantType& bundle) const;
    void UnloadAllAssets(AssetBundleType bundleType);
    // As the manifest lists them; throws before it was read.
    const std::vector<std::string>& GetVariants(AssetBundleType bundleType) const { return _variants.at(bundleType); }

    // Null when the bundle isn't loaded or has no such asset.
    template <class T>
    Engine::Ref<T> GetAssetFromBundle(AssetBundleType bundleType, const std::string& assetName) const {
        const auto& wrapper = Wrapper(bundleType);
        return wrapper ? wrapper->GetAsset<T>(assetName) : nullptr;
    }
    template <class T>
    Engine::Ref<T> GetAssetFromBundle(const AssetBundleVariantType& bundle, const std::string& assetName) const {
        const auto& wrapper = Wrapper(bundle.Type);
        if (!wrapper || !wrapper->IsVariantLoaded(bundle.Variant)) return nullptr;
        return wrapper->GetAsset<T>(assetName,
                                    wrapper->VariantsAllowed() ? bundle.Variant : AssetBundleWrapper::MainKey);
    }

    // The same spread over frames, to be run as a task: appends the asset to the caller's list, nothing on failure.
    // With `withSubAssets` what belongs to it follows: the sprites of an atlas.
    template <class T>
    static Engine::Routine GetAssetFromBundleAsync(AssetBundleType bundleType, std::string assetName,
                                                   std::shared_ptr<std::vector<Engine::Ref<T>>> outAsset,
                                                   bool withSubAssets = false) {
        co_yield Engine::NextFrame;
        const auto& wrapper = Instance().Wrapper(bundleType);
        if (wrapper) wrapper->template GetAssets<T>(assetName, *outAsset, withSubAssets);
    }

    // The request that ended, and whether its bundle is there.
    Engine::Event<const BundleKey&, bool> BundleLoadingFinished;
    // A late subscriber hears of the state that is reached already: StateChanged(NotInited, now).
    template <class T, class Base, class R>
    void SubscribeStateChanged(T* object, R (Base::*function)(StateType, StateType)) {
        _stateChanged.Remove(object, function);
        if (_state != StateType::NotInited) (static_cast<Base*>(object)->*function)(StateType::NotInited, _state);
        _stateChanged.Add(object, function);
    }
    template <class T, class Base, class R>
    void UnsubscribeStateChanged(T* object, R (Base::*function)(StateType, StateType)) {
        _stateChanged.Remove(object, function);
        if (_state != StateType::Ready) (static_cast<Base*>(object)->*function)(_state, StateType::Ready);
    }

private:
    AssetBundleManager();
    // Each tries one source and leaves the bundle in `_arrived`, null on failure.
    static Engine::Routine Download(AssetBundleManager* self, BundleKey key, std::string address, std::string hash,
                                    float timeout);
    static Engine::Routine ReadCache(AssetBundleManager* self, BundleKey key, std::string hash);
    static Engine::Routine Initialize(AssetBundleManager* self);
    static Engine::Routine LoadQueued(AssetBundleManager* self);

    const std::unique_ptr<AssetBundleWrapper>& Wrapper(AssetBundleType type) const {
        return _wrappers.at(static_cast<size_t>(type));
    }
    void SetState(StateType state);
    void SetSource(SourceType source, const AssetBundleVariantType& key);
    void Keep(const AssetBundleVariantType& key);
    void ReadManifest();
    void Finish(const BundleKey& key, bool success);
    void Start(Engine::Routine routine);
    void Dispose();
    static std::string BundleName(const AssetBundleVariantType& key);
    static std::string LocalAddress(const AssetBundleVariantType& key);

    std::string _url;
    StateType _state = StateType::NotInited;
    SourceType _source = SourceType::None;
    Engine::Event<StateType, StateType> _stateChanged;
    std::array<std::unique_ptr<AssetBundleWrapper>, 7> _wrappers;
    std::map<std::string, std::string> _hashes;
    std::map<AssetBundleType, std::vector<std::string>> _variants;
    std::deque<BundleKey> _queue;  // the first is being loaded
    Engine::Ref<Engine::Bundle> _arrived;
    Task _loading;
    std::shared_ptr<int> _alive = std::make_shared<int>();  // routines that wait for a download outlive the manager
};

}  // namespace Vantor::Cubora
