#pragma once
#include <memory>
#include <vector>

// Where services find each other. A service of a scope that doesn't exist is null.
//
//     IServiceLocator* locator = IServiceLocator::Instance();
//     locator->InjectedGame().Subscribe(this, &Redstone::OnInjectedGame);   // needs frame/events/Signal.h
//
// Whoever needs another service of its scope waits for the scope's injected signal instead of relying on the order of
// creation, and lets go on the ejected one. Service pointers are never kept beyond the scope.
namespace Vantor::Orbweave {
struct Chunk2i;
}

namespace Vantor::Cubora {

template <class... Args>
class Signal;
class BufferedSignal;

class BlueprintManager;
class BlueprintsProgressController;
class CoinsController;
class ColoursDatabase;
class ConsoleController;
class DataCache;
class DayNightTimeManager;
class EventManager;
class ExplosionManager;
class FeatureGeneratorManager;
class FurnitureManager;
struct GameComponents;
struct GameData;
class IBeaconManager;
class IBlueprintCameraController;
class IBuildManager;
class IDropManager;
class IEngineEvents;
class IGameSettings;
class IGenerator;
class IInputController;
class ILocalizationController;
class IMeshBuilderUpdater;
class IMovingManager;
class INetworkContainer;
class IParticleManager;
class IPoolManager;
class IPromoManager;
class IRedstoneManager;
class ISaveManager;
class ISoundManager;
class ITileEntityManager;
class IWorld;
class ItemMeshBuilder;
class LightController;
class ObserverManager;
class PortalManager;
class PressurePlateManager;
class ResourceManager;
class SeasonEventsController;
class SkinsManager;
class SpawnManagerBase;
class TemplateManager;
class TestRedstoneBlockHelper;
class TripwireHookManager;
class UpgradeController;
class WeatherController;
class WorldCuller;
class WorldObjects;
class WorldsSizeCalc;

class IServiceLocator {
public:
    virtual ~IServiceLocator() = default;

    // The process-wide locator; null until the start scene made it. Any thread.
    static IServiceLocator* Instance();
    // The same for who can't do without: throws while there is none.
    static IServiceLocator& Current();
    static void SetInstance(IServiceLocator* locator);

    // --- Scopes. The injected signals call a late subscriber at once.
    virtual BufferedSignal& InjectedMenu() = 0;
    virtual Signal<>& EjectedMenu() = 0;
    virtual BufferedSignal& InjectedGame() = 0;
    virtual Signal<>& EjectedGame() = 0;
    virtual Signal<>& ApplicationClosed() = 0;
    virtual bool MenuInjected() const { return false; }
    virtual bool GameInjected() const { return false; }

    // --- From the start scene until the application closes.
    virtual INetworkContainer* Network() const { return nullptr; }
    virtual Cubora::CoinsController* CoinsController() const { return nullptr; }
    virtual IGameSettings* GameSettings() const { return nullptr; }
    virtual ISaveManager* SaveManager() const { return nullptr; }
    virtual Cubora::WorldObjects* WorldObjects() const { return nullptr; }
    virtual IPoolManager* PoolManager() const { return nullptr; }
    virtual ISoundManager* SoundsManager() const { return nullptr; }
    virtual ILocalizationController* LocalizationController() const { return nullptr; }
    virtual Cubora::DataCache* DataCache() const { return nullptr; }
    virtual Cubora::SkinsManager* SkinsManager() const { return nullptr; }
    virtual Cubora::UpgradeController* UpgradeController() const { return nullptr; }
    virtual Cubora::WorldsSizeCalc* WorldsSizeCalc() const { return nullptr; }
    virtual Cubora::ColoursDatabase* ColoursDatabase() const { return nullptr; }
    virtual Cubora::ResourceManager* ResourceManager() const { return nullptr; }

    // --- While the menu is open.
    virtual IPromoManager* PromoManager() const { return nullptr; }

    // --- The world being played: made in the menu, dropped with the game.
    virtual Cubora::GameData* GameData() const { return nullptr; }
    virtual void SetGameData(std::shared_ptr<Cubora::GameData> data) {}

    // --- While a world is loaded.
    virtual IEngineEvents* EngineEvents() const { return nullptr; }
    virtual Cubora::EventManager* EventManager() const { return nullptr; }
    virtual IParticleManager* ParticleManager() const { return nullptr; }
    virtual Cubora::PortalManager* PortalManager() const { return nullptr; }
    virtual IGenerator* Generator() const { return nullptr; }
    virtual IWorld* World() const { return nullptr; }
    virtual Cubora::WorldCuller* WorldCuller() const { return nullptr; }
    virtual Cubora::ItemMeshBuilder* ItemMeshBuilder() const { return nullptr; }
    virtual DayNightTimeManager* DayNightTime() const { return nullptr; }
    virtual ITileEntityManager* TileEntityManager() const { return nullptr; }
    virtual IDropManager* DropManager() const { return nullptr; }
    virtual Cubora::WeatherController* WeatherController() const { return nullptr; }
    virtual Cubora::FurnitureManager* FurnitureManager() const { return nullptr; }
    virtual Cubora::FurnitureManager* SharedFurnitureManager() const { return nullptr; }
    virtual Cubora::FurnitureManager* EditorsFurnitureManager() const { return nullptr; }
    virtual SeasonEventsController* SeasonEvents() const { return nullptr; }
    virtual IBlueprintCameraController* BlueprintCamera() const { return nullptr; }
    virtual SpawnManagerBase* SpawnManager() const { return nullptr; }
    virtual Cubora::TemplateManager* TemplateManager() const { return nullptr; }
    virtual FeatureGeneratorManager* FeatureGenManager() const { return nullptr; }
    virtual LightController* Light() const { return nullptr; }
    virtual Cubora::ExplosionManager* ExplosionManager() const { return nullptr; }
    virtual IRedstoneManager* RedstoneManager() const { return nullptr; }
    virtual Cubora::ObserverManager* ObserverManager() const { return nullptr; }
    virtual Cubora::TripwireHookManager* TripwireHookManager() const { return nullptr; }
    virtual Cubora::PressurePlateManager* PressurePlateManager() const { return nullptr; }
    virtual IBuildManager* GeneralBuildManager() const { return nullptr; }
    virtual IMovingManager* MovingManager() const { return nullptr; }
    virtual Cubora::BlueprintManager* BlueprintManager() const { return nullptr; }
    virtual IMeshBuilderUpdater* MeshUpdater() const { return nullptr; }
    virtual Cubora::BlueprintsProgressController* BlueprintsProgressController() const { return nullptr; }
    virtual Cubora::ConsoleController* ConsoleController() const { return nullptr; }
    virtual IBeaconManager* BeaconManager() const { return nullptr; }  // in single-player worlds

    // The chunks being written right now; the chunk serializer keeps it.
    virtual std::vector<Orbweave::Chunk2i>* ChunksInSavingProcess() { return nullptr; }
    // Whether the world being played is of any multiplayer kind.
    virtual bool InMultiplayerWorld() const { return false; }
    // The local player's, or one that does nothing; never null in the game's own locator.
    virtual IInputController* InputController() const { return nullptr; }
    // The cells of the signal engine's stand-alone world; null in the game.
    virtual TestRedstoneBlockHelper* TestBlockHelper() const { return nullptr; }
    virtual void InitTestTools();

    // --- Scopes and scenes; main thread.
    virtual void RegisterCommonComponents() {}
    virtual void RegisterMenuComponents() {}
    virtual void RegisterGameComponents(const GameComponents& components) {}
    virtual void ResetGameSettings() {}
    // From the menu into the world that GameData tells of.
    virtual void LoadGame() {}
    // Back to the menu: the player's way, with review and screenshot, and the direct one.
    virtual void LeaveWorldRequest() {}
    virtual void LoadMenu() {}
    virtual void RaiseGameSceneLoadingCancelled() {}
};

}  // namespace Vantor::Cubora
