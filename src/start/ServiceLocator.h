/*
 * Declares the locator that owns the services of the common, menu and world scopes and steers the
 * change between scenes. Getters give out what the Register methods have stored, mostly under
 * interface types, so callers do not depend on the class chosen for a given world. Registration
 * goes common, menu, world, since each stage uses services or data of the one before. Two flags
 * and a set of signals tell the rest of the program when menu and world are ready or gone. The
 * private steps of the scene flow share these members and are chained so that running tasks finish
 * first.
 */
#pragma once
#include "engine/core/Object.h"
#include "frame/events/Signal.h"
#include "frame/services/IServiceLocator.h"
#include "frame/services/Service.h"

namespace Vantor::Cubora {

class ClientPlayerController;
class CactusManager;

// The game's own locator: makes the services of each scope in their order, and leads from scene to scene.
//
//     Start --> Menu --LoadGame--> Main --LoadMenu--> Menu ...      closing ends any of them
//
// No scene changes before the tasks of the one that ends are completed.
class ServiceLocator : public IServiceLocator, public Engine::Subscriber {
public:
    // Makes the one locator of this run and puts it into service.
    static ServiceLocator& Create();
    // Public although the constructor is private, because the unique_ptr that owns the locator has
    // to be able to delete it.
    ~ServiceLocator() override;

    // The injected signals are buffered ones, the ejected ones plain. Injected signals are fired
    // as the last act of the matching Register method, after its flag is raised.
    BufferedSignal& InjectedMenu() override { return _injectedMenu; }
    Signal<>& EjectedMenu() override { return _ejectedMenu; }
    BufferedSignal& InjectedGame() override { return _injectedGame; }
    Signal<>& EjectedGame() override { return _ejectedGame; }
    Signal<>& ApplicationClosed() override { return _applicationClosed; }
    bool MenuInjected() const override { return _isMenuComponentsRegistered; }
    // Stays false all through RegisterGameComponents, and after it too if a guest could not be
    // joined to its proxy. Single getters may already give a service while this is false.
    bool GameInjected() const override { return _isGameComponentsRegistered; }

    // Like the getters below, this gives whatever its slot holds at that moment; before the scope
    // has been registered there is nothing in it. Code that runs during registration can count
    // only on services made earlier.
    ServicePtr<INetworkContainer> Network() const override { return _network; }
    ServicePtr<Cubora::CoinsController> CoinsController() const override { return _coinsController; }
    ServicePtr<IGameSettings> GameSettings() const override { return _gameSettings; }
    ServicePtr<ISaveManager> SaveManager() const override { return _saveManager; }
    ServicePtr<Cubora::WorldObjects> WorldObjects() const override { return _worldObjects; }
    ServicePtr<IPoolManager> PoolManager() const override { return _poolManager; }
    ServicePtr<ISoundManager> SoundsManager() const override { return _soundsManager; }
    ServicePtr<ILocalizationController> LocalizationController() const override { return _localizationController; }
    ServicePtr<Cubora::DataCache> DataCache() const override { return _dataCache; }
    ServicePtr<Cubora::SkinsManager> SkinsManager() const override { return _skinsManager; }
    ServicePtr<Cubora::UpgradeController> UpgradeController() const override { return _upgradeController; }
    ServicePtr<Cubora::WorldsSizeCalc> WorldsSizeCalc() const override { return _worldsSizeCalc; }
    ServicePtr<Cubora::ColoursDatabase> ColoursDatabase() const override { return _coloursDatabase; }
    ServicePtr<Cubora::ResourceManager> ResourceManager() const override { return _resourceManager; }

    ServicePtr<IPromoManager> PromoManager() const override { return _promoManager; }

    // Filled from the menu on, earlier than the other services of the world scope.
    ServicePtr<Cubora::GameData> GameData() const override { return _gameData; }
    void SetGameData(std::shared_ptr<Cubora::GameData> data) override;

    ServicePtr<IEngineEvents> EngineEvents() const override { return _engineEvents; }
    ServicePtr<Cubora::EventManager> EventManager() const override { return _eventManager; }
    ServicePtr<IParticleManager> ParticleManager() const override { return _particleManager; }
    ServicePtr<Cubora::PortalManager> PortalManager() const override { return _portalManager; }
    ServicePtr<IGenerator> Generator() const override { return _generator; }
    // Gives the world even while its Init is still running, so having a pointer does not yet mean
    // that the world is ready; GameInjected() tells that.
    ServicePtr<IWorld> World() const override { return _world; }
    ServicePtr<Cubora::WorldCuller> WorldCuller() const override { return _worldCuller; }
    ServicePtr<Cubora::ItemMeshBuilder> ItemMeshBuilder() const override { return _itemMeshBuilder; }
    ServicePtr<DayNightTimeManager> DayNightTime() const override { return _dayNightTime; }
    ServicePtr<ITileEntityManager> TileEntityManager() const override { return _tileEntityManager; }
    ServicePtr<IDropManager> DropManager() const override { return _dropManager; }
    ServicePtr<Cubora::WeatherController> WeatherController() const override { return _weatherController; }
    // Furniture of the current world. The two getters below give separate managers, for the path
    // shared between worlds and for the editors' set.
    ServicePtr<Cubora::FurnitureManager> FurnitureManager() const override { return _furnitureManager; }
    ServicePtr<Cubora::FurnitureManager> SharedFurnitureManager() const override { return _sharedFurnitureManager; }
    ServicePtr<Cubora::FurnitureManager> EditorsFurnitureManager() const override { return _editorsFurnitureManager; }
    ServicePtr<SeasonEventsController> SeasonEvents() const override { return _seasonEvents; }
    // Filled while the player is being made, not in the main list of RegisterGameComponents.
    ServicePtr<IBlueprintCameraController> BlueprintCamera() const override { return _blueprintCamera; }
    ServicePtr<SpawnManagerBase> SpawnManager() const override { return _spawnManager; }
    ServicePtr<Cubora::TemplateManager> TemplateManager() const override { return _templateManager; }
    ServicePtr<FeatureGeneratorManager> FeatureGenManager() const override { return _featureGenManager; }
    ServicePtr<LightController> Light() const override { return _light; }
    ServicePtr<Cubora::ExplosionManager> ExplosionManager() const override { return _explosionManager; }
    ServicePtr<IRedstoneManager> RedstoneManager() const override { return _redstoneManager; }
    ServicePtr<Cubora::ObserverManager> ObserverManager() const override { return _observerManager; }
    ServicePtr<Cubora::TripwireHookManager> TripwireHookManager() const override { return _tripwireHookManager; }
    ServicePtr<Cubora::PressurePlateManager> PressurePlateManager() const override { return _pressurePlateManager; }
    ServicePtr<IBuildManager> GeneralBuildManager() const override { return _generalBuildManager; }
    ServicePtr<IMovingManager> MovingManager() const override { return _movingManager; }
    ServicePtr<Cubora::BlueprintManager> BlueprintManager() const override { return _blueprintManager; }
    ServicePtr<IMeshBuilderUpdater> MeshUpdater() const override { return _meshUpdater; }
    ServicePtr<Cubora::BlueprintsProgressController> BlueprintsProgressController() const override {
        return _blueprintsProgressController;
    }
    ServicePtr<Cubora::ConsoleController> ConsoleController() const override { return _consoleController; }
    // Filled only in a single player world.
    ServicePtr<IBeaconManager> BeaconManager() const override { return _beaconManager; }
    // Not part of the interface, so it can be reached only through this concrete class. Gives a
    // plain pointer that does not keep the manager alive, so it should not be stored beyond the
    // world.
    Cubora::CactusManager* CactusManager() const { return _cactusManager; }

    // Points at the member itself: callers change the locator's own list, and the pointer holds as
    // long as the locator does. No lock comes with it.
    std::vector<Orbweave::Chunk2i>* ChunksInSavingProcess() override { return &_chunksInSavingProcess; }
    bool InMultiplayerWorld() const override;
    ServicePtr<IInputController> InputController() const override;
    ServicePtr<TestRedstoneBlockHelper> TestBlockHelper() const override { return nullptr; }
    void InitTestTools() override;

    // To be called first: the menu's registration uses the pool and save managers made here, and
    // the world's uses the network and settings as well.
    void RegisterCommonComponents() override;
    void RegisterMenuComponents() override;
    // Needs the common services and non-null game data, from the menu's registration or from
    // SetGameData. It may return without the world being injected, so callers should wait for the
    // signal or check the flag.
    void RegisterGameComponents(const GameComponents& components) override;
    // Swaps in a new settings object. A pointer taken before the call goes on showing the old one,
    // so long-lived users should ask GameSettings() again.
    void ResetGameSettings() override;

    void LoadGame() override;
    void LeaveWorldRequest() override;
    void LoadMenu() override;
    void RaiseGameSceneLoadingCancelled() override;

private:
    // Private, so that Create, which also publishes the instance, is the way to make one.
    ServiceLocator();

    // --- Making the services (ServiceLocator.cpp)
    void InitRestApiClient(const std::string& address);
    void ChooseNickname();
    // This and the three handlers below are bound to the REST client's signals, so their
    // parameters have to match what those signals carry.
    void OnRegistered(const std::string& login, const std::string& password, const std::string& userName,
                      const std::string& role);
    void OnLoggedIn(const std::string& role);
    void OnRegistrationFailed();
    void OnLoginFailed();
    void UpdateGeneratorParameters();
    void RegisterGenerator(bool isPeer2PeerClient);
    void RegisterFurniture();
    ClientPlayerController* RegisterPlayer(const GameComponents& components);
    // False means that no proxy was found or that its entity could not be created; the caller must
    // then stop registering the world.
    bool AttachPlayerToProxy(ClientPlayerController* player);

    // --- From scene to scene (SceneFlow.cpp)
    void WorldReview();
    void OnLeaveWorld();
    void OnScreenshotTaken();
    // Entered from RegisterGameComponents when a guest has no usable proxy. At that point the
    // player exists, but the spawn manager and the services after it have not been made for this
    // world.
    void EmergencyPostPlayerExit();
    void FinishGameActivities();
    void RiseMenuEjected();
    void RiseGameEjected();
    void CleanGameLeftovers();
    void CleanAll();
    // Bound to the engine's quitting signal in the constructor, so it can be called in the menu,
    // in a world or before either.
    void OnApplicationClosed();
    void ReleaseMemoryOnOSWarning();
    // Static, so unlike its neighbours it cannot be handed to AfterTasks, which takes a pointer to
    // a non-static member without parameters.
    static void DeepCleaning();
    // The next step, once every task is completed.
    void AfterTasks(void (ServiceLocator::*next)());
    void DestroyChunks();
    void EjectGame();
    void FinishGame();
    void EnterGame();

    BufferedSignal _injectedMenu, _injectedGame;
    Signal<> _ejectedMenu, _ejectedGame, _applicationClosed;
    // Atomic, so other threads can ask MenuInjected() and GameInjected() while the Register
    // methods set them.
    std::atomic<bool> _isMenuComponentsRegistered{false}, _isGameComponentsRegistered{false};
    bool _leaving = false;  // the game; a second request changes nothing
    std::vector<Orbweave::Chunk2i> _chunksInSavingProcess;
    Engine::Ref<Cubora::ColoursDatabase> _colours;  // keeps the asset

    std::vector<std::shared_ptr<IGameSettings>> _replacedSettings;  // a worker may still be reading them

    // Must stay above the services. Members are built in the order of declaration and each service
    // below takes one of these scopes in its initialiser; on destruction the services go first,
    // while their scopes still exist.
    ServiceScope _common, _menu, _game;

    // The scope in the braces decides how long a service stays: _common for the whole run, _menu
    // or _game until that scope is cleared. A new service needs the scope of its shortest-lived
    // dependency.
    Service<INetworkContainer> _network{_common};
    Service<Cubora::CoinsController> _coinsController{_common};
    Service<IGameSettings> _gameSettings{_common};
    Service<ISaveManager> _saveManager{_common};
    // Refers to an object found in the scene instead of one made here, as _particleManager does in
    // the world scope.
    Service<Cubora::WorldObjects> _worldObjects{_common};
    Service<IPoolManager> _poolManager{_common};
    Service<ISoundManager> _soundsManager{_common};
    Service<ILocalizationController> _localizationController{_common};
    Service<Cubora::DataCache> _dataCache{_common};
    Service<Cubora::SkinsManager> _skinsManager{_common};
    Service<Cubora::UpgradeController> _upgradeController{_common};
    Service<Cubora::WorldsSizeCalc> _worldsSizeCalc{_common};
    Service<Cubora::ColoursDatabase> _coloursDatabase{_common};
    Service<Cubora::ResourceManager> _resourceManager{_common};

    Service<IPromoManager> _promoManager{_menu};

    // Clearing the world scope takes the game data with it, and the next RegisterMenuComponents
    // makes new data.
    Service<Cubora::GameData> _gameData{_game};
    Service<IEngineEvents> _engineEvents{_game};
    Service<Cubora::EventManager> _eventManager{_game};
    Service<IParticleManager> _particleManager{_game};
    Service<Cubora::PortalManager> _portalManager{_game};
    // Holds one of four generator classes, picked by RegisterGenerator from the game data.
    Service<IGenerator> _generator{_game};
    Service<IWorld> _world{_game};
    Service<Cubora::WorldCuller> _worldCuller{_game};
    Service<Cubora::ItemMeshBuilder> _itemMeshBuilder{_game};
    Service<DayNightTimeManager> _dayNightTime{_game};
    Service<ITileEntityManager> _tileEntityManager{_game};
    Service<IDropManager> _dropManager{_game};
    Service<Cubora::WeatherController> _weatherController{_game};
    Service<Cubora::FurnitureManager> _furnitureManager{_game};
    Service<Cubora::FurnitureManager> _sharedFurnitureManager{_game};
    Service<Cubora::FurnitureManager> _editorsFurnitureManager{_game};
    Service<SeasonEventsController> _seasonEvents{_game};
    Service<IBlueprintCameraController> _blueprintCamera{_game};
    Service<SpawnManagerBase> _spawnManager{_game};
    Service<Cubora::TemplateManager> _templateManager{_game};
    Service<FeatureGeneratorManager> _featureGenManager{_game};
    Service<LightController> _light{_game};
    Service<Cubora::ExplosionManager> _explosionManager{_game};
    Service<IRedstoneManager> _redstoneManager{_game};
    Service<Cubora::ObserverManager> _observerManager{_game};
    Service<Cubora::CactusManager> _cactusManager{_game};
    Service<Cubora::TripwireHookManager> _tripwireHookManager{_game};
    Service<Cubora::PressurePlateManager> _pressurePlateManager{_game};
    Service<IBuildManager> _generalBuildManager{_game};
    Service<IMovingManager> _movingManager{_game};
    Service<Cubora::BlueprintManager> _blueprintManager{_game};
    Service<IMeshBuilderUpdater> _meshUpdater{_game};
    Service<Cubora::BlueprintsProgressController> _blueprintsProgressController{_game};
    Service<Cubora::ConsoleController> _consoleController{_game};
    Service<IBeaconManager> _beaconManager{_game};
};

}  // namespace Vantor::Cubora
