#include "common/bundles/AssetBundleManager.h"

#include <filesystem>
#include <nlohmann/json.hpp>

#include "common/PathHelper.h"
#include "engine/core/Engine.h"
#include "engine/platform/Device.h"
#include "engine/text/LowerCase.h"
#include "frame/DebugVantor.h"
#include "frame/events/Signal.h"
#include "frame/services/IServiceLocator.h"
#include "network/webapi/ServerAddresses.h"
#include "services/GameAnalyticsController.h"

namespace Vantor::Cubora {

using Engine::Routine;

namespace {

std::unique_ptr<AssetBundleManager> instance;
constexpr float FirstTimeout = 2, Timeout = 30;  // seconds
constexpr AssetBundleType Types[]{
    AssetBundleType::Root,   AssetBundleType::BiomeMusic,    AssetBundleType::Skins,          AssetBundleType::Entities,
    AssetBundleType::Sounds, AssetBundleType::BlockTextures, AssetBundleType::BackgroundMusic};
constexpr const char* TypeNames[]{"root",   "biomemusic",    "skins",          "entities",
                                  "sounds", "blocktextures", "backgroundmusic"};

}  // namespace

AssetBundleVariantType::AssetBundleVariantType(AssetBundleType type, std::string variant)
    : Type(type), Variant(std::move(variant)) {
    _fullName = TypeNames[static_cast<size_t>(type)];
    if (!Variant.empty()) _fullName += "." + Engine::LowerCase(Variant);
}

const BundleKey AssetBundleManager::Root = std::make_shared<AssetBundleVariantType>(AssetBundleType::Root);

AssetBundleManager& AssetBundleManager::Instance() {
    if (!instance) instance.reset(new AssetBundleManager);
    return *instance;
}

AssetBundleManager::AssetBundleManager() {
    _url =
        ServerAddresses::Get().content + "/ab/android/release/Ironholm/" + Engine::Device::ApplicationVersion() + "/";
    Engine::BundleCache::Current().folder = PathHelper::GetAssetBundlesCacheSavePath();
    if (IServiceLocator* locator = IServiceLocator::Instance())
        locator->ApplicationClosed().Subscribe(this, &AssetBundleManager::Dispose);
}

AssetBundleManager::~AssetBundleManager() = default;

void AssetBundleManager::Dispose() {
    if (IServiceLocator* locator = IServiceLocator::Instance())
        locator->ApplicationClosed().Unsubscribe(this, &AssetBundleManager::Dispose);
    _loading.Dispose();
    _queue.clear();
    for (auto& wrapper : _wrappers) wrapper.reset();
    _stateChanged.Clear();
    _state = StateType::Disposed;
    instance.reset();
}

void AssetBundleManager::SetState(StateType state) {
    if (_state == state || _state == StateType::Disposed) return;
    _stateChanged.Raise(std::exchange(_state, state), state);
}

void AssetBundleManager::SetSource(SourceType source, const AssetBundleVariantType& key) {
    _source = source;
    _arrived = nullptr;
    if (key.Type != AssetBundleType::Root)
        GameAnalyticsController::Instance().SendAssetBundleLoadingStarted(key, source);
}

std::string AssetBundleManager::BundleName(const AssetBundleVariantType& key) {
    return key.Type == AssetBundleType::Root ? RootAssetBundlesName : key.ToString();
}

std::string AssetBundleManager::LocalAddress(const AssetBundleVariantType& key) {
    return "file://" + PathHelper::StreamingAssetsPath() + "/" + BundleName(key);
}

void AssetBundleManager::Start(Routine routine) {
    _loading = Task(std::move(routine));
}

BundleKey AssetBundleManager::LoadBundle(AssetBundleType bundleType) {
    auto key = std::make_shared<const AssetBundleVariantType>(bundleType);
    LoadBundle(key);
    return key;
}

void AssetBundleManager::LoadBundle(BundleKey bundle) {
    if (_state == StateType::Disposed) return;
    _queue.push_back(std::move(bundle));
    if (_state == StateType::NotInited) {
        SetState(StateType::Initializing);
        Start(Initialize(this));
    } else if (_state == StateType::Ready) {
        SetState(StateType::Loading);
        Start(LoadQueued(this));
    }
}

bool AssetBundleManager::IsBundleLoaded(AssetBundleType bundleType) const {
    return _state != StateType::Disposed && Wrapper(bundleType) && Wrapper(bundleType)->IsLoaded();
}

bool AssetBundleManager::IsBundleLoaded(const AssetBundleVariantType& bundle) const {
    return IsBundleLoaded(bundle.Type) && Wrapper(bundle.Type)->IsVariantLoaded(bundle.Variant);
}

void AssetBundleManager::UnloadAllAssets(AssetBundleType bundleType) {
    if (!IsBundleLoaded(bundleType)) return;
    _wrappers.at(static_cast<size_t>(bundleType)).reset();
    if (bundleType == AssetBundleType::Root) {
        _hashes.clear();
        _variants.clear();
    }
}

Routine AssetBundleManager::Download(AssetBundleManager* self, BundleKey key, std::string address, std::string hash,
                                     float timeout) {
    std::weak_ptr<int> alive = self->_alive;
    const auto& wrapper = self->Wrapper(key->Type);
    if (wrapper && wrapper->VariantsAllowed()) self->UnloadAllAssets(key->Type);  // a new variant replaces the old ones
    Engine::BundleRequest request(address, hash, 0);
    request.Send();
    float end = Engine::Clock::Now() + timeout;
    while (!request.Done() && Engine::Clock::Now() <= end) co_yield Engine::NextFrame;
    if (alive.expired()) co_return;
    if (request.Done()) {
        self->_arrived = request.Result();
    } else {
        request.Abort();
    }
}

Routine AssetBundleManager::ReadCache(AssetBundleManager* self, BundleKey key, std::string hash) {
    std::filesystem::path file =
        std::filesystem::path(PathHelper::GetAssetBundlesCacheSavePath()) / BundleName(*key) / hash / CacheFileName;
    std::error_code error;
    if (std::filesystem::is_regular_file(file, error)) {
        Routine read = Download(self, key, "file://" + file.string(), "", Timeout);
        co_yield read;
    }
}

Routine AssetBundleManager::Initialize(AssetBundleManager* self) {
    std::weak_ptr<int> alive = self->_alive;
    self->SetSource(SourceType::Server, *Root);
    Routine attempt = Download(self, Root, self->_url + RootAssetBundlesName, "manifest", FirstTimeout);
    co_yield attempt;
    if (alive.expired()) co_return;
    if (!self->_arrived) {
        self->SetSource(SourceType::Cache, *Root);
        attempt = ReadCache(self, Root, "manifest");
        co_yield attempt;
        if (alive.expired()) co_return;
    }
    if (!self->_arrived) {
        self->SetSource(SourceType::Local, *Root);
        attempt = Download(self, Root, LocalAddress(*Root), "", FirstTimeout);
        co_yield attempt;
        if (alive.expired()) co_return;
    }
    bool success = static_cast<bool>(self->_arrived);
    if (success) {
        self->Keep(*Root);
        self->ReadManifest();
        self->Finish(Root, true);
        self->SetState(self->_queue.empty() ? StateType::Ready : StateType::Loading);
        attempt = LoadQueued(self);
        co_yield attempt;
        co_return;
    }
    // Nobody waits for ever: each request hears of its end.
    auto waiting = std::exchange(self->_queue, {});
    self->SetState(StateType::NotInited);
    self->Finish(Root, false);
    for (const BundleKey& key : waiting) self->Finish(key, false);
}

Routine AssetBundleManager::LoadQueued(AssetBundleManager* self) {
    std::weak_ptr<int> alive = self->_alive;
    while (!self->_queue.empty()) {
        BundleKey key = self->_queue.front();
        bool loaded = self->IsBundleLoaded(*key);
        auto known = self->_hashes.find(BundleName(*key));
        if (!loaded && known != self->_hashes.end()) {
            std::string hash = known->second;
            for (SourceType source : {SourceType::Cache, SourceType::Local, SourceType::Server}) {
                self->SetSource(source, *key);
                Routine attempt;
                if (source == SourceType::Cache) {
                    attempt = ReadCache(self, key, hash);
                } else {
                    std::string address =
                        source == SourceType::Local ? LocalAddress(*key) : self->_url + BundleName(*key);
                    attempt = Download(self, key, address, hash, Timeout);
                }
                co_yield attempt;
                if (alive.expired()) co_return;
                if (!self->_arrived) continue;
                GameAnalyticsController::Instance().SendAssetBundleLoadedSuccessfully(*key, source);
                self->Keep(*key);
                loaded = true;
                break;
            }
        }
        self->_queue.pop_front();
        self->Finish(key, loaded);
    }
    self->SetState(StateType::Ready);
}

void AssetBundleManager::Keep(const AssetBundleVariantType& key) {
    auto& wrapper = _wrappers.at(static_cast<size_t>(key.Type));
    auto bundle = std::exchange(_arrived, nullptr);
    if (key.Type == AssetBundleType::BlockTextures) {
        if (!wrapper) wrapper = std::make_unique<AssetBundleWrapper>(key.Type);
        wrapper->AddVariant(std::move(bundle), key.Variant);
    } else {
        wrapper = std::make_unique<AssetBundleWrapper>(key.Type, std::move(bundle));
    }
}

// {"skins": "<32 hexadecimal digits>", "blocktextures.winter": …}
void AssetBundleManager::ReadManifest() {
    _hashes.clear();
    _variants.clear();
    for (AssetBundleType type : Types) _variants[type];
    auto file = GetAssetFromBundle<Engine::FileAsset>(AssetBundleType::Root, "assetbundlemanifest");
    auto json = file ? nlohmann::json::parse(file->Text(), nullptr, false) : nlohmann::json();
    if (!json.is_object()) return DebugVantor::LogError("The list of asset bundles is damaged");
    for (const auto& [name, hash] : json.items()) {
        if (!hash.is_string()) continue;
        _hashes[name] = hash.get<std::string>();
        size_t dot = name.find('.');
        if (dot == std::string::npos || name.find('.', dot + 1) != std::string::npos) continue;
        for (AssetBundleType type : Types) {
            if (name.substr(0, dot) == TypeNames[static_cast<size_t>(type)])
                _variants[type].push_back(name.substr(dot + 1));
        }
    }
}

void AssetBundleManager::Finish(const BundleKey& key, bool success) {
    BundleLoadingFinished.RaiseGuarded([] { DebugVantor::LogException(); }, key, success);
}

}  // namespace Vantor::Cubora
