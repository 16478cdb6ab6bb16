#pragma once
#include <memory>
#include <vector>

#include "frame/services/ServicePtr.h"

// Where services find each other. A service of a scope that doesn't exist is null, and following it throws.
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
class IClientPlayerController;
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
    virtual ServicePtr<IBeaconManager> BeaconManager() const = 0;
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
    virtual ServicePtr<INetworkContainer> Network() const = 0;
    virtual ServicePtr<Cubora::CoinsController> CoinsController() const = 0;
    virtual ServicePtr<IGameSettings> GameSettings() const = 0;
    virtual ServicePtr<ISaveManager> SaveManager() const = 0;
    virtual ServicePtr<Cubora::WorldObjects> WorldObjects() const = 0;
    virtual ServicePtr<IPoolManager> PoolManager() const = 0;
    virtual ServicePtr<ISoundManager> SoundsManager() const = 0;
    virtual ServicePtr<ILocalizationController> LocalizationController() const = 0;
    virtual ServicePtr<Cubora::DataCache> DataCache() const = 0;
    virtual ServicePtr<Cubora::SkinsManager> SkinsManager() const = 0;
    virtual ServicePtr<Cubora::UpgradeController> UpgradeController() const = 0;  // spare
    virtual ServicePtr<Cubora::WorldsSizeCalc> WorldsSizeCalc() const = 0;
    virtual ServicePtr<Cubora::ColoursDatabase> ColoursDatabase() const = 0;
    virtual ServicePtr<Cubora::ResourceManager> ResourceManager() const = 0;

    // --- While the menu is open.
    virtual ServicePtr<IPromoManager> PromoManager() const = 0;

    // --- The world being played: made in the menu, dropped with the game.
    virtual ServicePtr<Cubora::GameData> GameData() const = 0;
    virtual void SetGameData(std::shared_ptr<Cubora::GameData> data) = 0;

    // --- While a world is loaded.
    virtual ServicePtr<IEngineEvents> EngineEvents() const = 0;
    virtual ServicePtr<Cubora::EventManager> EventManager() const = 0;
    virtual ServicePtr<IParticleManager> ParticleManager() const = 0;
    virtual ServicePtr<Cubora::PortalManager> PortalManager() const = 0;
    virtual ServicePtr<IGenerator> Generator() const = 0;
    virtual ServicePtr<IWorld> World() const = 0;
    virtual ServicePtr<Cubora::WorldCuller> WorldCuller() const = 0;
    virtual ServicePtr<Cubora::ItemMeshBuilder> ItemMeshBuilder() const = 0;
    virtual ServicePtr<DayNightTimeManager> DayNightTime() const = 0;
    virtual ServicePtr<ITileEntityManager> TileEntityManager() const = 0;
    virtual ServicePtr<IDropManager> DropManager() const = 0;
    virtual ServicePtr<Cubora::WeatherController> WeatherController() const = 0;
    virtual ServicePtr<Cubora::FurnitureManager> FurnitureManager() const = 0;
    virtual ServicePtr<Cubora::FurnitureManager> SharedFurnitureManager() const = 0;
    virtual ServicePtr<Cubora::FurnitureManager> EditorsFurnitureManager() const = 0;
    virtual ServicePtr<SeasonEventsController> SeasonEvents() const = 0;
    virtual ServicePtr<IBlueprintCameraController> BlueprintCamera() const = 0;
    virtual ServicePtr<SpawnManagerBase> SpawnManager() const = 0;
    virtual ServicePtr<Cubora::TemplateManager> TemplateManager() const = 0;
    virtual ServicePtr<FeatureGeneratorManager> FeatureGenManager() const = 0;
    virtual ServicePtr<LightController> Light() const = 0;
    virtual ServicePtr<Cubora::ExplosionManager> ExplosionManager() const = 0;
    virtual ServicePtr<IRedstoneManager> RedstoneManager() const = 0;
    virtual ServicePtr<Cubora::ObserverManager> ObserverManager() const = 0;
    virtual ServicePtr<Cubora::TripwireHookManager> TripwireHookManager() const = 0;
    virtual ServicePtr<Cubora::PressurePlateManager> PressurePlateManager() const = 0;
    virtual ServicePtr<IBuildManager> GeneralBuildManager() const = 0;
    virtual ServicePtr<IMovingManager> MovingManager() const = 0;
    virtual ServicePtr<Cubora::BlueprintManager> BlueprintManager() const = 0;
    virtual ServicePtr<IMeshBuilderUpdater> MeshUpdater() const = 0;
    virtual ServicePtr<Cubora::BlueprintsProgressController> BlueprintsProgressController() const = 0;
    virtual ServicePtr<Cubora::ConsoleController> ConsoleController() const = 0;

    // The player of this device; null outside a world. Any thread.
    ServicePtr<IClientPlayerController> LocalPlayer() const;

    // The chunks being written right now; the chunk serializer keeps it.
    virtual std::vector<Orbweave::Chunk2i>* ChunksInSavingProcess() = 0;  // spare
    // Whether the world being played is of any multiplayer kind.
    virtual bool InMultiplayerWorld() const = 0;
    // The local player's, or one that does nothing; never null in the game's own locator.
    virtual ServicePtr<IInputController> InputController() const = 0;
    // The cells of the signal engine's stand-alone world; null in the game.
    virtual ServicePtr<TestRedstoneBlockHelper> TestBlockHelper() const = 0;
    // Throws in the game.
    virtual void InitTestTools() = 0;  // for tests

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
