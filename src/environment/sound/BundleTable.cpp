/*
 * Turns a request for a table into a bundle load, if one is needed, and then into a build. Load
 * collects callers while the table is missing; Build settles the state and wakes them. A build
 * that throws leaves the table Unusable, and its callers are dropped without a call.
 */
#include "environment/sound/BundleTable.h"

#include "common/bundles/AssetBundleManager.h"
#include "frame/DebugVantor.h"

namespace Vantor::Cubora {

BundleTable::BundleTable(AssetBundleType bundle, std::string templateName,
                         std::function<void(const Engine::SceneObject&)> build)
    : _bundle(bundle), _templateName(std::move(templateName)), _build(std::move(build)) {}

void BundleTable::Load(std::function<void()> resume) {
    if (_state != State::Missing) return;
    if (resume) _waiting.push_back(std::move(resume));
    _wasRequested = true;

    auto& bundles = AssetBundleManager::Instance();
    if (bundles.IsBundleLoaded(_bundle)) return Build();
    // Taken off first, so that several calls of Load during one wait leave one subscription.
    bundles.BundleLoadingFinished.Remove(this, &BundleTable::OnBundleFinished);
    bundles.BundleLoadingFinished.Add(this, &BundleTable::OnBundleFinished);
    bundles.LoadBundle(_bundle);
}

void BundleTable::OnBundleFinished(const BundleKey& bundle, bool success) {
    if (success && bundle->AssetBundleType == _bundle) Build();
}

void BundleTable::Build() {
    DropSubscriptions();
    // Emptied before the calls, so a callback that invalidates the table and calls Load adds to a
    // fresh list, not to the one being walked.
    const auto waiting = std::exchange(_waiting, {});
    try {
        _build(*AssetBundleManager::Instance().GetAssetFromBundle<Engine::SceneObject>(_bundle, _templateName));
    } catch (const std::exception& error) {
        _state = State::Unusable;
        return DebugVantor::LogError(_templateName + " can't be read: " + error.what());
    }
    _state = State::Loaded;
    for (const auto& resume : waiting) resume();
}

void BundleTable::Invalidate() {
    if (IsLoaded()) _state = State::Missing;
}

void BundleTable::Dispose() {
    DropSubscriptions();
    _waiting.clear();
    _state = State::Unusable;
    if (_wasRequested) AssetBundleManager::Instance().UnloadAllAssets(_bundle);
}

}  // namespace Vantor::Cubora
