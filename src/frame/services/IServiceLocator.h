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

class IBeaconContainer {
public:
    virtual ~IBeaconContainer() = default;
    // Null but in single-player worlds.
    virtual IBeaconManager* BeaconManager() const = 0;
};

class IServiceLocator : public IBeaconContainer {
public:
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
    virtual bool MenuInjected() const = 0;
    virtual bool GameInjected() const = 0;

    // --- From the start scene until the application closes.
    virtual INetworkContainer* Network() const = 0;
    virtual Cubora::CoinsController* CoinsController() const = 0;
    virtual IGameSettings* GameSettings() const = 0;
    virtual ISaveManager* SaveManager() const = 0;
    virtual Cubora::WorldObjects* WorldObjects() const = 0;
    virtual IPoolManager* PoolManager() const = 0;
    virtual ISoundManager* SoundsManager() const = 0;
    virtual ILocalizationController* LocalizationController() const = 0;
    virtual Cubora::DataCache* DataCache() const = 0;
    virtual Cubora::SkinsManager* SkinsManager() const = 0;
    virtual Cubora::UpgradeController* UpgradeController() const = 0;
    virtual Cubora::WorldsSizeCalc* WorldsSizeCalc() const = 0;
    virtual Cubora::ColoursDatabase* ColoursDatabase() const = 0;
    virtual Cubora::ResourceManager* ResourceManager() const = 0;

    // --- While the menu is open.
    virtual IPromoManager* PromoManager() const = 0;

    // --- The world being played: made in the menu, dropped with the game.
    virtual Cubora::GameData* GameData() const = 0;
    virtual void SetGameData(std::shared_ptr<Cubora::GameData> data) = 0;

    // --- While a world is loaded.
    virtual IEngineEvents* EngineEvents() const = 0;
    virtual Cubora::EventManager* EventManager() const = 0;
    virtual IParticleManager* ParticleManager() const = 0;
    virtual Cubora::PortalManager* PortalManager() const = 0;
    virtual IGenerator* Generator() const = 0;
    virtual IWorld* World() const = 0;
    virtual Cubora::WorldCuller* WorldCuller() const = 0;
    virtual Cubora::ItemMeshBuilder* ItemMeshBuilder() const = 0;
    virtual DayNightTimeManager* DayNightTime() const = 0;
    virtual ITileEntityManager* TileEntityManager() const = 0;
    virtual IDropManager* DropManager() const = 0;
    virtual Cubora::WeatherController* WeatherController() const = 0;
    virtual Cubora::FurnitureManager* FurnitureManager() const = 0;
    virtual Cubora::FurnitureManager* SharedFurnitureManager() const = 0;
    virtual Cubora::FurnitureManager* EditorsFurnitureManager() const = 0;
    virtual SeasonEventsController* SeasonEvents() const = 0;
    virtual IBlueprintCameraController* BlueprintCamera() const = 0;
    virtual SpawnManagerBase* SpawnManager() const = 0;
    virtual Cubora::TemplateManager* TemplateManager() const = 0;
    virtual FeatureGeneratorManager* FeatureGenManager() const = 0;
    virtual LightController* Light() const = 0;
    virtual Cubora::ExplosionManager* ExplosionManager() const = 0;
    virtual IRedstoneManager* RedstoneManager() const = 0;
    virtual Cubora::ObserverManager* ObserverManager() const = 0;
    virtual Cubora::TripwireHookManager* TripwireHookManager() const = 0;
    virtual Cubora::PressurePlateManager* PressurePlateManager() const = 0;
    virtual IBuildManager* GeneralBuildManager() const = 0;
    virtual IMovingManager* MovingManager() const = 0;
    virtual Cubora::BlueprintManager* BlueprintManager() const = 0;
    virtual IMeshBuilderUpdater* MeshUpdater() const = 0;
    virtual Cubora::BlueprintsProgressController* BlueprintsProgressController() const = 0;
    virtual Cubora::ConsoleController* ConsoleController() const = 0;

    // The chunks being written right now; the chunk serializer keeps it.
    virtual std::vector<Orbweave::Chunk2i>* ChunksInSavingProcess() = 0;
    // Whether the world being played is of any multiplayer kind.
    virtual bool InMultiplayerWorld() const = 0;
    // The local player's, or one that does nothing; never null in the game's own locator.
    virtual IInputController* InputController() const = 0;
    // The cells of the signal engine's stand-alone world; null in the game.
    virtual TestRedstoneBlockHelper* TestBlockHelper() const = 0;
    // Throws in the game.
    virtual void InitTestTools() = 0;

    // --- Scopes and scenes; main thread.
    virtual void RegisterCommonComponents() = 0;
    virtual void RegisterMenuComponents() = 0;
    virtual void RegisterGameComponents(const GameComponents& components) = 0;
    virtual void ResetGameSettings() = 0;
    // From the menu into the world that GameData tells of.
    virtual void LoadGame() = 0;
    // Back to the menu: the player's way, with review and screenshot, and the direct one.
    virtual void LeaveWorldRequest() = 0;
    virtual void LoadMenu() = 0;
    virtual void RaiseGameSceneLoadingCancelled() = 0;
};

}  // namespace Vantor::Cubora
