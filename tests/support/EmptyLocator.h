/*
 * Implements the service locator interface with answers that mean nothing is there: null for
 * services, false for states, no effect for commands. The exceptions are the five signals, real
 * members that code under test can subscribe to and a test can raise. Code that fetches a service
 * gets null until a subclass overrides that getter. A new pure virtual function in the interface
 * needs a stub here too, or subclasses that don't override it stay abstract.
 */
#pragma once
#include "frame/events/Signal.h"
#include "frame/services/IServiceLocator.h"

namespace Vantor::Cubora {

// A locator without services. Tests derive from it and override what they need.
class EmptyLocator : public IServiceLocator {
public:
    // Returned by reference, so unlike the services the signals can't be null and need a real
    // object behind them.
    BufferedSignal& InjectedMenu() override { return _injectedMenu; }
    Signal<>& EjectedMenu() override { return _ejectedMenu; }
    BufferedSignal& InjectedGame() override { return _injectedGame; }
    Signal<>& EjectedGame() override { return _ejectedGame; }
    Signal<>& ApplicationClosed() override { return _applicationClosed; }

    // Stays false even if a test raises InjectedMenu or InjectedGame, because nothing links the
    // signals to these flags.
    bool MenuInjected() const override { return false; }
    bool GameInjected() const override { return false; }
    INetworkContainer* Network() const override { return nullptr; }
    // The type needs its namespace because the function of the same name hides it inside the
    // class; Network above returns a type with a different name and does without.
    Cubora::CoinsController* CoinsController() const override { return nullptr; }
    IGameSettings* GameSettings() const override { return nullptr; }
    ISaveManager* SaveManager() const override { return nullptr; }
    Cubora::WorldObjects* WorldObjects() const override { return nullptr; }
    IPoolManager* PoolManager() const override { return nullptr; }
    ISoundManager* SoundsManager() const override { return nullptr; }
    ILocalizationController* LocalizationController() const override { return nullptr; }
    Cubora::DataCache* DataCache() const override { return nullptr; }
    Cubora::SkinsManager* SkinsManager() const override { return nullptr; }
    Cubora::UpgradeController* UpgradeController() const override { return nullptr; }
    Cubora::WorldsSizeCalc* WorldsSizeCalc() const override { return nullptr; }
    Cubora::ColoursDatabase* ColoursDatabase() const override { return nullptr; }
    Cubora::ResourceManager* ResourceManager() const override { return nullptr; }
    IPromoManager* PromoManager() const override { return nullptr; }
    Cubora::GameData* GameData() const override { return nullptr; }
    // Drops the pointer, so GameData still returns null afterwards. A test that needs the data to
    // come back has to override both.
    void SetGameData(std::shared_ptr<Cubora::GameData>) override {}
    IEngineEvents* EngineEvents() const override { return nullptr; }
    Cubora::EventManager* EventManager() const override { return nullptr; }
    IParticleManager* ParticleManager() const override { return nullptr; }
    Cubora::PortalManager* PortalManager() const override { return nullptr; }
    IGenerator* Generator() const override { return nullptr; }
    IWorld* World() const override { return nullptr; }
    Cubora::WorldCuller* WorldCuller() const override { return nullptr; }
    Cubora::ItemMeshBuilder* ItemMeshBuilder() const override { return nullptr; }
    DayNightTimeManager* DayNightTime() const override { return nullptr; }
    ITileEntityManager* TileEntityManager() const override { return nullptr; }
    IDropManager* DropManager() const override { return nullptr; }
    Cubora::WeatherController* WeatherController() const override { return nullptr; }
    // The three furniture getters are independent; overriding one leaves the other two null.
    Cubora::FurnitureManager* FurnitureManager() const override { return nullptr; }
    Cubora::FurnitureManager* SharedFurnitureManager() const override { return nullptr; }
    Cubora::FurnitureManager* EditorsFurnitureManager() const override { return nullptr; }
    SeasonEventsController* SeasonEvents() const override { return nullptr; }
    IBlueprintCameraController* BlueprintCamera() const override { return nullptr; }
    SpawnManagerBase* SpawnManager() const override { return nullptr; }
    Cubora::TemplateManager* TemplateManager() const override { return nullptr; }
    FeatureGeneratorManager* FeatureGenManager() const override { return nullptr; }
    LightController* Light() const override { return nullptr; }
    Cubora::ExplosionManager* ExplosionManager() const override { return nullptr; }
    IRedstoneManager* RedstoneManager() const override { return nullptr; }
    Cubora::ObserverManager* ObserverManager() const override { return nullptr; }
    Cubora::TripwireHookManager* TripwireHookManager() const override { return nullptr; }
    Cubora::PressurePlateManager* PressurePlateManager() const override { return nullptr; }
    IBuildManager* GeneralBuildManager() const override { return nullptr; }
    IMovingManager* MovingManager() const override { return nullptr; }
    Cubora::BlueprintManager* BlueprintManager() const override { return nullptr; }
    IMeshBuilderUpdater* MeshUpdater() const override { return nullptr; }
    Cubora::BlueprintsProgressController* BlueprintsProgressController() const override { return nullptr; }
    Cubora::ConsoleController* ConsoleController() const override { return nullptr; }
    IBeaconManager* BeaconManager() const override { return nullptr; }
    // Null, not an empty list: a caller has to test the pointer before looping over the chunks.
    std::vector<Orbweave::Chunk2i>* ChunksInSavingProcess() override { return nullptr; }
    bool InMultiplayerWorld() const override { return false; }
    IInputController* InputController() const override { return nullptr; }
    TestRedstoneBlockHelper* TestBlockHelper() const override { return nullptr; }
    // Registering creates nothing, so the getters return null after these calls just as before.
    void RegisterCommonComponents() override {}
    void RegisterMenuComponents() override {}
    void RegisterGameComponents(const GameComponents&) override {}
    void ResetGameSettings() override {}
    // Loading and leaving raise none of the signals; a test that expects one has to raise it
    // itself.
    void LoadGame() override {}
    void LeaveWorldRequest() override {}
    void LoadMenu() override {}
    void RaiseGameSceneLoadingCancelled() override {}
    void InitTestTools() override {}

private:
    // Each locator has its own signals, so subscribers of one test's locator hear nothing from
    // another's. The references handed out above are valid only while the locator lives.
    BufferedSignal _injectedMenu, _injectedGame;
    Signal<> _ejectedMenu, _ejectedGame, _applicationClosed;
};

}  // namespace Vantor::Cubora
