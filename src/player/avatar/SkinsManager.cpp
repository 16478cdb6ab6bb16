/*
 * Fills one table of skins for each gender from the list in the Skins bundle, then fires the
 * signal that they are there. The constructor starts the task at once or waits for the bundle, and
 * both ways end in InitSkins.
 */
#include "player/avatar/SkinsManager.h"

#include <fmt/format.h>
#include "common/bundles/AssetBundleManager.h"
#include "frame/DebugVantor.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "player/avatar/SkinPackMap.h"

namespace Vantor::Cubora {

SkinsManager::SkinsManager() {
    IServiceLocator::Current().ApplicationClosed().Subscribe(this, &SkinsManager::OnApplicationClosed);
    AssetBundleManager& bundles = AssetBundleManager::Instance();
    if (bundles.IsBundleLoaded(AssetBundleType::Skins)) {
        _loading = Task(InitSkins());
        return;
    }
    // The handler goes in before the load is asked for, so even a load that ends at once is
    // noticed.
    bundles.BundleLoadingFinished.Add(this, &SkinsManager::InitSkinsFromBundle);
    bundles.LoadBundle(AssetBundleType::Skins);
}

SkinsManager::~SkinsManager() {
    if (_loading) _loading.Dispose();
}

const SkinsManager::Table& SkinsManager::CurSkinDatas() const {
    return TableOf(IServiceLocator::Current().GameSettings()->Gender());
}

std::shared_ptr<SkinMapValue> SkinsManager::SkinOrDefault(int gender, int id) const {
    const Table& skins = TableOf(gender);
    // If id 7 isn't in the table, the second round looks for 0.
    for (const int wanted : {id, 0})
        if (const auto skin = skins.find(wanted); skin != skins.end()) return skin->second;
    return nullptr;
}

void SkinsManager::InitSkinsFromBundle(const BundleKey& bundle, bool success) {
    // After a failure or for another bundle the handler stays subscribed, so a later success can
    // still start the task.
    if (!success || bundle->AssetBundleType != AssetBundleType::Skins || _loading) return;
    AssetBundleManager::Instance().BundleLoadingFinished.Remove(this, &SkinsManager::InitSkinsFromBundle);
    _loading = Task(InitSkins());
}

Engine::Routine SkinsManager::InitSkins() {
    const auto pack =
        AssetBundleManager::Instance().GetAssetFromBundle<Engine::SceneObject>(AssetBundleType::Skins, "SkinPackMap");
    if (const auto list = pack ? pack->GetComponent<SkinPackMap>() : nullptr)
        for (const SkinPackMapData& record : list->Datas) Add(record);
    // Id 0 is what SkinOrDefault falls back on. Its absence is logged, but the signal fires all
    // the same.
    if (!_boy.contains(0) || !_girl.contains(0)) DebugVantor::LogError("The skins lack the first one of a gender");
    _initialized.FireGuarded();
    co_return;
}

void SkinsManager::Add(const SkinPackMapData& record) {
    if (record.Gender != 0 && record.Gender != 1) return;
    // The first record of an id stays; emplace refuses a second one, which is only logged.
    if (!(record.Gender == 1 ? _boy : _girl).emplace(record.Id, std::make_shared<SkinMapValue>(record)).second)
        DebugVantor::LogError(fmt::format("Skin {} of gender {} is listed twice", record.Id, record.Gender));
}

void SkinsManager::OnApplicationClosed() {
    _boy.clear();
    _girl.clear();
    if (_loading) std::exchange(_loading, {}).Dispose();
    _initialized.Clear();
    DropSubscriptions();
    AssetBundleManager::Instance().UnloadAllAssets(AssetBundleType::Skins);
}

}  // namespace Vantor::Cubora
