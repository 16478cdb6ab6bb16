#pragma once
#include <deque>
#include <map>
#include <memory>

#include "common/bundles/AssetBundleWrapper.h"

namespace Vantor::Cubora {

// Fetches the bundles of creatures, skins, sounds, music and block textures, one after the other, from the download
// cache, the copy that came with the game or the content server, and hands out their assets. Main thread.
//
//     auto key = bundles.LoadBundle(AssetBundleType::Sounds);     // BundleLoadingFinished tells the end
//     auto pig = bundles.GetAssetFromBundle<SceneObject>(AssetBundleType::Entities, "Entities/Pig/SkarnPig");
class AssetBundleManager : public std::enable_shared_from_this<AssetBundleManager> {
public:
    enum class StateType : int32_t { NotInited = 0, Initializing = 1, Loading = 2, Ready = 3, Disposed = 4 };
    enum class OperationResultType : int32_t { NotSet = 0, Success = 1, Failure = 2 };
    using SourceType = AssetBundleSource;

    static constexpr const char* CacheFileName = "__data";
    static constexpr const char* RootAssetBundlesName = "AssetBundles";

    // Made on first use; a new one after the application closed.
    static AssetBundleManager& Instance();

    StateType State() const { return _state; }
    // Of the attempt that runs, or ran last.
    SourceType Source() const { return _source; }
    OperationResultType OperationResult() const { return _result; }
    const std::string& AssetBundlesUrl() const { return _url; }

    BundleKey LoadBundle(AssetBundleType bundleType);
    void LoadBundle(BundleKey bundle);
    // The request that ended, and whether its bundle is there.
    Engine::Event<const BundleKey&, bool> BundleLoadingFinished;

    // Assets are only ever loaded one by one, so `withAssetsInside` never holds.
    bool IsBundleLoaded(AssetBundleType bundleType, bool withAssetsInside = false) const;
    bool IsBundleLoaded(const AssetBundleVariantType& bundle, bool withAssetsInside = false) const;
    void UnloadAllAssets(AssetBundleType bundleType);
    // In the order of the manifest; throws before it was read.
    std::vector<std::string> GetVariants(AssetBundleType bundleType) const { return _variants.at(bundleType); }

    // --- Assets, as AssetBundleWrapper finds them; nothing while the bundle isn't loaded. Keys are for variants.
    template <class T>
    Engine::Ref<T> GetAssetFromBundle(AssetBundleType bundleType, const std::string& assetName,
                                      bool loadAssetsIfRequired = true) const {
        AssetBundleWrapper* wrapper = Wrapper(bundleType);
        return wrapper ? wrapper->GetAsset<T>(assetName, loadAssetsIfRequired) : nullptr;
    }
    template <class T>
    Engine::Ref<T> GetAssetFromBundle(const AssetBundleVariantType& bundle, const std::string& assetName,
                                      bool loadAssetsIfRequired = true) const {
        AssetBundleWrapper* wrapper = Wrapper(bundle.AssetBundleType);
        return wrapper ? wrapper->GetAsset<T>(bundle.Variant, assetName, loadAssetsIfRequired) : nullptr;
    }
    bool GetAssetWithSubAssetsFromBundle(AssetBundleType bundleType, const std::string& assetName,
                                         bool loadAssetsIfRequired = true) const;
    bool GetAssetWithSubAssetsFromBundle(const AssetBundleVariantType& bundle, const std::string& assetName,  // spare
                                         bool loadAssetsIfRequired = true) const;
    // To be run as a task. `bundle` is a type or a key; it is looked for when the routine begins.
    template <class T, class TypeOrKey>
    Engine::Routine GetAssetFromBundleAsync(TypeOrKey bundle, std::string assetName, AssetList<T> outAsset,
                                            bool loadAssetsIfRequired, bool withSubAssets) const {
        return Request<T>(shared_from_this(), bundle, assetName, outAsset, loadAssetsIfRequired, withSubAssets);
    }

    // --- StateChanged(old, new). A late subscriber hears of the state that is reached already, and who leaves before
    // the end hears that it is ready.
    template <class T, class Base, class R>
    void SubscribeStateChanged(T* object, R (Base::*function)(StateType, StateType)) {
        _stateChanged.Remove(object, function);
        if (_state != StateType::NotInited) (static_cast<Base*>(object)->*function)(StateType::NotInited, _state);
        _stateChanged.Add(object, function);
    }
    template <class T, class Base, class R>
    void UnsubscribeStateChanged(T* object, R (Base::*function)(StateType, StateType)) {  // spare
        _stateChanged.Remove(object, function);
        if (_state != StateType::Ready) (static_cast<Base*>(object)->*function)(_state, StateType::Ready);
    }

private:
    // Routines keep the manager, and end when they find it disposed.
    using Self = std::shared_ptr<AssetBundleManager>;

    AssetBundleManager();
    static Engine::Routine Initialize(Self self);
    static Engine::Routine LoadQueued(Self self);
    static Engine::Routine TrySources(Self self, BundleKey key, std::string hash);
    static Engine::Routine Attempt(Self self, BundleKey key, std::string hash);

    template <class T, class TypeOrKey>
    static Engine::Routine Request(std::shared_ptr<const AssetBundleManager> self, TypeOrKey bundle,
                                   std::string assetName, AssetList<T> outAsset, bool load, bool withSubAssets) {
        Engine::Routine request;
        if constexpr (std::is_same_v<TypeOrKey, AssetBundleType>) {
            if (auto* wrapper = self->Wrapper(bundle))
                request = wrapper->GetAssetAsync(assetName, outAsset, load, withSubAssets);
        } else if (auto* wrapper = self->Wrapper(bundle.AssetBundleType)) {
            request = wrapper->GetAssetAsync(bundle.Variant, assetName, outAsset, load, withSubAssets);
        }
        if (request) co_yield request;
    }

    AssetBundleWrapper* Wrapper(AssetBundleType type) const;
    bool IsDisposed() const { return _state == StateType::Disposed; }
    void SetState(StateType state);
    std::string AddressOf(const AssetBundleVariantType& key, const std::string& hash) const;
    void Keep(const AssetBundleVariantType& key, Engine::Ref<Engine::Bundle> bundle);
    bool ReadManifest();
    void Finish(const BundleKey& key, OperationResultType result);
    void Dispose();

    std::string _url;
    StateType _state = StateType::NotInited;
    SourceType _source = SourceType::None;
    OperationResultType _result = OperationResultType::NotSet;
    Engine::Event<StateType, StateType> _stateChanged;
    std::map<AssetBundleType, std::shared_ptr<AssetBundleWrapper>> _wrappers;
    std::map<std::string, std::string> _hashes;  // by the bundle's name
    std::map<AssetBundleType, std::vector<std::string>> _variants;
    std::deque<BundleKey> _queue;  // the first is being loaded
};

}  // namespace Vantor::Cubora
