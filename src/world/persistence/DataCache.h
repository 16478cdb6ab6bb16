#pragma once
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <set>
#include <string>
#include <vector>

namespace Vantor::Cubora {

class Blueprint;
struct GameData;
class IServiceLocator;

// The worlds on this device, read again only after somebody called them stale; and the blueprints, read each time.
// Any thread.
class DataCache {
public:
    using Worlds = std::vector<std::shared_ptr<GameData>>;
    // Minigames and the benchmark are of none of these kinds.
    struct WorldKinds {
        bool survival = false, creative = false;
        bool pregenerated = false;  // those from the catalogue in place of the player's own
    };

    explicit DataCache(IServiceLocator* container) : _container(container) {}

    // The cached records themselves, without those of worlds that others host.
    Worlds GetGameDatas();
    Worlds GetGameDatas(const std::function<bool(const GameData&)>& filter);
    Worlds GetGameDatas(WorldKinds kinds);
    // Whether there is an unreadable world that no earlier call knew of.
    bool FindNewlyDamagedWorlds();
    // The next request reads the worlds again.
    void InvalidateAllCache();
    // Keeps workers from reading the worlds, which renames a folder whose record has another id.
    [[nodiscard]] std::unique_lock<std::recursive_mutex> HoldListing() { return std::unique_lock(_lockGameData); }

    // By their folders' names: the player's own, or the downloaded ones. Those that can't be read are added by their
    // paths.
    static std::map<std::string, std::shared_ptr<Blueprint>> GetBlueprints(
        bool local, std::vector<std::string>* unreadable = nullptr);
    // Both are null without one.
    static std::shared_ptr<Blueprint> GetLocalBlueprintById(const std::string& id);  // spare
    static std::shared_ptr<Blueprint> GetCachedBlueprintById(const std::string& id);

private:
    const Worlds& GameDatas();

    IServiceLocator* _container;
    std::recursive_mutex _lockGameData;  // reading a world calls the list stale
    Worlds _gameDatas;
    bool _invalidGameDataCache = true;
    std::vector<std::string> _damaged;  // folders
    std::set<std::string> _knownDamaged;
};

}  // namespace Vantor::Cubora
