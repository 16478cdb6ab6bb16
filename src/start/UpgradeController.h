#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

namespace Vantor::Cubora {

struct GameData;
class ISaveManager;
class IServiceLocator;

// Brings what older versions of the game left on the device up to date. Each step runs once; one that fails runs again
// at the next start.
class UpgradeController {
public:
    explicit UpgradeController(IServiceLocator* container);

    // Reads every stored blueprint, which converts older ones.
    static void UpgradeBlueprints();
    // Older versions downloaded multiplayer worlds as a whole: those that were played become the player's own, the
    // others go. False when something must be tried again.
    static bool FixMultiplayerWorlds(const std::vector<std::shared_ptr<GameData>>& worlds, ISaveManager& saveManager);
    // Number by number: "4.10.0" is above "4.9".
    static bool IsBelow(const std::string& version, const std::string& other);

private:
    static void FixBlueprintPurchases();
    static void ImportPurchases(const std::vector<int64_t>& ids);
    static void DeleteCaches430();
    void FixMultiplayerWorlds();

    IServiceLocator* const _container;
};

}  // namespace Vantor::Cubora
