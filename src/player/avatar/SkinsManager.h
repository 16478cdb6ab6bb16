#pragma once
#include <map>
#include <memory>
#include <vector>
#include "common/bundles/AssetBundleType.h"
#include "frame/events/Signal.h"
#include "frame/tasks/Task.h"
#include "player/avatar/SkinMapValue.h"

namespace Vantor::Cubora {

// The skins of both bodies, from their bundle. Main thread.
class SkinsManager : public Engine::Subscriber {
public:
    using Table = std::map<int, std::shared_ptr<SkinMapValue>>;

    SkinsManager();
    virtual ~SkinsManager();

    // The skins are there; until then the tables are empty.
    virtual BufferedSignal& Initialized() { return _initialized; }
    const Table& SkinDatasBoy() const { return _boy; }
    const Table& SkinDatasGirl() const { return _girl; }
    // Those of the body that the player chose.
    virtual const Table& CurSkinDatas() const;
    // The gender's first skin for an unknown id; null without that one.
    std::shared_ptr<SkinMapValue> SkinOrDefault(int gender, int id) const;

private:
    const Table& TableOf(int gender) const { return gender == 1 ? _boy : _girl; }
    void InitSkinsFromBundle(const BundleKey& bundle, bool success);
    Engine::Routine InitSkins();
    void Add(const SkinPackMapData& record);
    void OnApplicationClosed();

    Table _boy, _girl;
    BufferedSignal _initialized;
    Task _loading;
};

}  // namespace Vantor::Cubora
