/*
 * Loads asset bundles one at a time through a chain of coroutines. LoadBundle queues a key and,
 * when nothing runs yet, starts Initialize, which fetches the root bundle first because its
 * manifest supplies the names and hashes that LoadQueued needs. TrySources walks the sources and
 * Attempt makes one request, storing a good bundle through Keep. The routines hand their outcome
 * back in _result, and Finish tells the listeners. Disposal can happen between two frames, so the
 * routines hold the manager and check its state after waiting.
 */
#include "common/bundles/AssetBundleManager.h"

#include <fmt/format.h>

#include <filesystem>
#include <nlohmann/json.hpp>

#include "common/PathHelper.h"
#include "engine/core/Engine.h"
#include "frame/DebugVantor.h"
#include "frame/events/Signal.h"
#include "frame/records/Constants.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/Task.h"
#include "network/webapi/ServerAddresses.h"
#include "services/GameAnalyticsController.h"
#include "shared/util/EnumNames.h"
#include "shared/util/Errors.h"

namespace Vantor::Cubora {

using Engine::Routine;
using Orbweave::ValuesOf;

namespace {

std::shared_ptr<AssetBundleManager> instance;

// The limits hold per source, not per bundle: with three sources that all hang, the root gives up
// after about 6 seconds and another bundle after about 90.
constexpr float RootTimeout = 2, Timeout = 30;  // seconds
constexpr const char* RootHash = "00000000000000000000000000000000";
// The list of bundles should be the newest; for the bundles that it names, the nearest copy is as good as any.
using enum AssetBundleSource;
constexpr std::array RootSources{Server, Cache, Local}, BundleSources{Cache, Local, Server};

bool IsRoot(const AssetBundleVariantType& key) {
    return key.AssetBundleType == AssetBundleType::Root;
}

// The same name serves as the key in _hashes, the last part of the address and the folder in the
// cache, so these can't be changed separately.
std::string BundleName(const AssetBundleVariantType& key) {
    return IsRoot(key) ? AssetBundleManager::RootAssetBundlesName : key.ToString();
}

std::filesystem::path CacheFolder(const AssetBundleVariantType& key) {
    return std::filesystem::path(PathHelper::GetAssetBundlesCacheSavePath()) / BundleName(key);
}

// It names a folder of the cache.
bool IsHash(const std::string& text) {
    return !text.empty() && text.find_first_not_of("0123456789abcdefABCDEF") == std::string::npos;
}

}  // namespace

AssetBundleManager& AssetBundleManager::Instance() {
    if (!instance) instance.reset(new AssetBundleManager);
    return *instance;
}

AssetBundleManager::AssetBundleManager()
    : _url(fmt::format("{}/ab/android/release/{}/{}/", ServerAddresses::Get().content,
                       Orbweave::NameOf(Constants::CLONE), Constants::ProtocolVersion)) {
    // AddressOf looks for cached files under this same path. If the two differed, stored bundles
    // would not be found again.
    Engine::BundleCache::Current() = {PathHelper::GetAssetBundlesCacheSavePath()};
    if (IServiceLocator* locator = IServiceLocator::Instance())
        locator->ApplicationClosed().Subscribe(this, &AssetBundleManager::Dispose);
}

void AssetBundleManager::Dispose() {
    if (IServiceLocator* locator = IServiceLocator::Instance())
        locator->ApplicationClosed().Unsubscribe(this, &AssetBundleManager::Dispose);
    // This has to run before the state turns to Disposed and the instance is let go, as it still
    // works on the wrappers.
    for (AssetBundleType type : ValuesOf<AssetBundleType>()) UnloadAllAssets(type);
    _queue.clear();
    _stateChanged.Clear();
    _state = StateType::Disposed;
    // Drops the static reference, which may destroy this object, so nothing may follow. A routine
    // that is still waiting keeps the manager alive until it sees the Disposed state.
    instance.reset();
}

void AssetBundleManager::SetState(StateType state) {
    // Disposed is final: a routine that ends late can't bring the manager back to Ready.
    if (_state == state || IsDisposed()) return;
    // The new state is stored before the listeners run, so State() already agrees with the second
    // argument, and an exception from a listener is logged.
    _stateChanged.RaiseGuarded([] { DebugVantor::LogException(); }, std::exchange(_state, state), state);
}

// --- What is loaded

AssetBundleWrapper* AssetBundleManager::Wrapper(AssetBundleType type) const {
    // Null means a valid type that isn't loaded; a number without a name in the enum throws below.
    if (const auto found = _wrappers.find(type); found != _wrappers.end()) return found->second.get();
    if (!Orbweave::NameOf(type).empty()) return nullptr;
    throw Orbweave::NotImplementedError("BundleTypeToBundle() For type: " + Orbweave::ToString(type));
}

bool AssetBundleManager::IsBundleLoaded(AssetBundleType bundleType, bool withAssetsInside) const {
    const AssetBundleWrapper* wrapper = Wrapper(bundleType);
    return wrapper && wrapper->IsLoaded() && !withAssetsInside;
}

bool AssetBundleManager::IsBundleLoaded(const AssetBundleVariantType& bundle, bool withAssetsInside) const {
    // The first check also guarantees that the wrapper exists for the second. A type held as a
    // single bundle counts as loaded whatever variant the key names.
    return IsBundleLoaded(bundle.AssetBundleType, withAssetsInside) &&
           Wrapper(bundle.AssetBundleType)->IsVariantLoaded(bundle.Variant);
}

bool AssetBundleManager::GetAssetWithSubAssetsFromBundle(AssetBundleType bundleType, const std::string& assetName,
                                                         bool loadAssetsIfRequired) const {
    AssetBundleWrapper* wrapper = Wrapper(bundleType);
    return wrapper && wrapper->GetAssetWithSubAssets(assetName, loadAssetsIfRequired);
}

bool AssetBundleManager::GetAssetWithSubAssetsFromBundle(const AssetBundleVariantType& bundle,
                                                         const std::string& assetName,
                                                         bool loadAssetsIfRequired) const {
    AssetBundleWrapper* wrapper = Wrapper(bundle.AssetBundleType);
    return wrapper && wrapper->GetAssetWithSubAssets(bundle.Variant, assetName, loadAssetsIfRequired);
}

void AssetBundleManager::UnloadAllAssets(AssetBundleType bundleType) {
    if (!IsBundleLoaded(bundleType)) return;
    // The wrapper leaves the map before its bundles are cleared, so new lookups miss it. An asset
    // routine that still holds it finds it empty and ends.
    _wrappers.extract(bundleType).mapped()->Dispose();
    if (bundleType != AssetBundleType::Root) return;
    // Both lists came from the root's manifest. Without them GetVariants throws, and LoadQueued
    // fails a bundle that isn't loaded yet.
    _hashes.clear();
    _variants.clear();
}

// --- The queue

BundleKey AssetBundleManager::LoadBundle(AssetBundleType bundleType) {
    auto key = std::make_shared<const AssetBundleVariantType>(bundleType);
    LoadBundle(key);
    return key;
}

void AssetBundleManager::LoadBundle(BundleKey bundle) {
    if (IsDisposed()) return;
    // Queued before the state is looked at: while Initializing or Loading, the running routine
    // picks the entry up. A second routine would pop entries of the first.
    _queue.push_back(std::move(bundle));
    if (_state == StateType::NotInited) {
        Task(Initialize(shared_from_this()));
        SetState(StateType::Initializing);
    } else if (_state == StateType::Ready) {
        Task(LoadQueued(shared_from_this()));
        SetState(StateType::Loading);
    }
}

Routine AssetBundleManager::Initialize(Self self) {
    // From the menu on, a list from earlier runs no longer stands in for the server's.
    const IServiceLocator* locator = IServiceLocator::Instance();
    std::error_code ignored;
    if (!locator || locator->MenuInjected()) remove_all(CacheFolder(*AssetBundleVariantType::Root), ignored);

    Routine step = TrySources(self, AssetBundleVariantType::Root, RootHash);
    co_yield step;
    // Routines return no value, so the outcome is read from _result. After a disposal the code
    // below still runs, but SetState and Finish then do nothing.
    if (self->_result == OperationResultType::Success) {
        self->Finish(AssetBundleVariantType::Root, OperationResultType::Success);
        self->SetState(StateType::Loading);
        step = LoadQueued(self);
        co_yield step;
        co_return;
    }
    // Nobody waits for ever: each request hears of its end.
    auto waiting = std::exchange(self->_queue, {});
    // The queue is emptied and the state reset before anyone is told, so a listener that calls
    // LoadBundle again starts a new attempt. With sounds and skins waiting, the failures arrive as
    // root, sounds, skins.
    waiting.push_front(AssetBundleVariantType::Root);
    self->SetState(StateType::NotInited);
    for (const BundleKey& key : waiting) self->Finish(key, OperationResultType::Failure);
}

Routine AssetBundleManager::LoadQueued(Self self) {
    while (!self->_queue.empty()) {
        const BundleKey key = self->_queue.front();
        const auto listed = self->_hashes.find(BundleName(*key));
        // A bundle that is loaded already succeeds without a request, and one that the manifest
        // doesn't list fails without one.
        if (!self->IsBundleLoaded(*key) && listed != self->_hashes.end()) {
            Routine attempts = TrySources(self, key, listed->second);
            co_yield attempts;
            // Dispose has cleared the queue, and popping an empty deque is undefined behaviour.
            if (self->IsDisposed()) co_return;
        }
        // The entry stays in front while it loads and goes before its end is announced, so a
        // listener may queue the same key again.
        self->_queue.pop_front();
        self->Finish(key, self->IsBundleLoaded(*key) ? OperationResultType::Success : OperationResultType::Failure);
    }
    self->SetState(StateType::Ready);
}

void AssetBundleManager::Finish(const BundleKey& key, OperationResultType result) {
    if (IsDisposed()) return;
    _result = result;
    BundleLoadingFinished.RaiseGuarded([] { DebugVantor::LogException(); }, key,
                                       result == OperationResultType::Success);
}

// --- One bundle

Routine AssetBundleManager::TrySources(Self self, BundleKey key, std::string hash) {
    const bool root = IsRoot(*key);
    for (SourceType source : root ? RootSources : BundleSources) {
        if (self->IsDisposed()) co_return;
        self->_source = source;
        if (!root) GameAnalyticsController::Instance().SendAssetBundleLoadingStarted(*key, source);
        Routine attempt = Attempt(self, key, hash);
        co_yield attempt;
        // After a failure the next source gets its turn. When the last one fails too, _result
        // keeps that failure for the caller.
        if (self->_result != OperationResultType::Success) continue;
        if (!root) GameAnalyticsController::Instance().SendAssetBundleLoadedSuccessfully(*key, source);
        co_return;
    }
}

// Of the present source; empty when there is no copy in the cache.
std::string AssetBundleManager::AddressOf(const AssetBundleVariantType& key, const std::string& hash) const {
    if (_source == Server) return _url + BundleName(key);
    if (_source == Local) return "file://" + PathHelper::StreamingAssetsPath() + "/" + BundleName(key);
    // Gives <cache>/<name>/<hash>/__data. A changed hash leads to another folder, so an outdated
    // copy isn't picked up. The other two sources aren't checked here; a missing file there shows
    // when the request ends.
    const std::filesystem::path file = CacheFolder(key) / hash / CacheFileName;
    std::error_code error;
    return is_regular_file(file, error) ? "file://" + file.string() : "";
}

Routine AssetBundleManager::Attempt(Self self, BundleKey key, std::string hash) {
    const std::string address = self->AddressOf(*key, hash);
    // NotSet marks an attempt in progress. Without an address the attempt fails at once and
    // TrySources moves on.
    self->_result = address.empty() ? OperationResultType::Failure : OperationResultType::NotSet;
    if (address.empty()) co_return;
    if (IsRoot(*key) && self->_source == Local) DebugVantor::Log("trying local path = " + address);
    // A new variant takes the place of the old ones.
    if (key->AssetBundleType == AssetBundleType::BlockTextures) self->UnloadAllAssets(key->AssetBundleType);

    Engine::BundleRequest request(address, hash, 0);
    request.Send();
    const float end = Engine::Clock::Now() + (IsRoot(*key) ? RootTimeout : Timeout);
    while (!request.Done() && Engine::Clock::Now() <= end && !self->IsDisposed()) co_yield Engine::NextFrame;
    // Failure is assumed from here on, and Keep alone turns it into Success. A timeout, an empty
    // result and a damaged manifest thus need no handling of their own.
    self->_result = OperationResultType::Failure;
    // A disposed manager must not take in a bundle even when the download is complete.
    if (!request.Done() || self->IsDisposed()) {
        request.Abort();
    } else if (auto bundle = request.Result()) {
        self->Keep(*key, std::move(bundle));
    }
}

void AssetBundleManager::Keep(const AssetBundleVariantType& key, Engine::Ref<Engine::Bundle> bundle) {
    // The reference points into the map, so the assignments below replace an earlier wrapper of
    // this type. It must be stored before the manifest is read, because ReadManifest finds the
    // root bundle through the map.
    auto& wrapper = _wrappers[key.AssetBundleType];
    if (key.AssetBundleType == AssetBundleType::BlockTextures) {
        wrapper = std::make_shared<AssetBundleWrapper>(key.AssetBundleType);
        wrapper->AddVariant(std::move(bundle), key.Variant);
    } else {
        wrapper = std::make_shared<AssetBundleWrapper>(std::move(bundle), key.AssetBundleType);
    }
    // The next source may have a sound list.
    if (IsRoot(key) && !ReadManifest()) return UnloadAllAssets(AssetBundleType::Root);
    _result = OperationResultType::Success;
}

// {"skins": "<32 hexadecimal digits>", "blocktextures.winter": …}
bool AssetBundleManager::ReadManifest() {
    const auto file = GetAssetFromBundle<Engine::FileAsset>(AssetBundleType::Root, "assetbundlemanifest");
    // With exceptions turned off, a missing file or broken text gives a value that isn't an
    // object. The ordered type keeps the file's order, which GetVariants promises.
    const auto json = nlohmann::ordered_json::parse(file ? file->Text() : "", nullptr, false);
    if (!json.is_object()) {
        DebugVantor::LogError("The list of asset bundles is damaged");
        return false;
    }
    std::vector<std::string> names;
    for (const auto& [name, hash] : json.items()) {
        // The hash becomes part of a cache path in AddressOf, so text with slashes or dots is
        // refused. A skipped entry counts as not listed.
        if (!hash.is_string() || !IsHash(hash)) continue;
        _hashes[name] = hash;
        names.push_back(name);
    }
    for (AssetBundleType type : ValuesOf<AssetBundleType>()) {
        // For BlockTextures the prefix is "blocktextures.", so "blocktextures.winter" yields
        // "winter", while "blocktextures.winter.hd" has two dots and is passed over.
        const std::string prefix = AssetBundleVariantType(type).ToString() + ".";
        // Creates the entry even for a type without variants, so that GetVariants returns an empty
        // list instead of throwing.
        auto& variants = _variants[type];
        for (const std::string& name : names)
            if (name.starts_with(prefix) && std::ranges::count(name, '.') == 1)
                variants.push_back(name.substr(prefix.size()));
    }
    return true;
}

}  // namespace Vantor::Cubora
