/*
 * Implements the whole locator interface with neutral answers: null services, false flags and
 * scene or scope calls that do nothing. Only the five signals are real objects, so code that
 * subscribes to them runs unchanged. A derived class replaces single answers, and the others stay
 * as they are here, since no method consults another. LocalPlayer is not virtual and goes through
 * Network(), so it gives null until Network() is overridden.
 */
#pragma once
#include "frame/events/Signal.h"
#include "frame/services/IServiceLocator.h"

namespace Vantor::Cubora {

// A locator without services. Whoever runs parts of the game alone derives from it and overrides what they need.
class EmptyLocator : public IServiceLocator {
public:
    // Subscribing works, but nothing in this class raises a signal. The members are private, so a
    // derived class that plays through a scope's start or end raises them through these accessors.
    BufferedSignal& InjectedMenu() override { return _injectedMenu; }
    Signal<>& EjectedMenu() override { return _ejectedMenu; }
    BufferedSignal& InjectedGame() override { return _injectedGame; }
    Signal<>& EjectedGame() override { return _ejectedGame; }
    Signal<>& ApplicationClosed() override { return _applicationClosed; }

    // Fixed answers that don't follow the signals: after a derived class raises InjectedGame,
    // GameInjected still says false unless it is overridden as well.
    bool MenuInjected() const override { return false; }
    bool GameInjected() const override { return false; }
    // Null becomes an empty ServicePtr, which tests false and throws when followed. Once it is
    // stored in a plain pointer, that check is gone and the caller has to test for null.
    ServicePtr<INetworkContainer> Network() const override { return nullptr; }
    // The Cubora:: before the type is needed, because inside this class the bare name
    // CoinsController means the method. The same goes for the other methods named like their type.
    ServicePtr<Cubora::CoinsController> CoinsController() const override { return nullptr; }
    ServicePtr<IGameSettings> GameSettings() const override { return nullptr; }
    ServicePtr<ISaveManager> SaveManager() const override { return nullptr; }
    ServicePtr<Cubora::WorldObjects> WorldObjects() const override { return nullptr; }
    ServicePtr<IPoolManager> PoolManager() const override { return nullptr; }
    ServicePtr<ISoundManager> SoundsManager() const override { return nullptr; }
    ServicePtr<ILocalizationController> LocalizationController() const override { return nullptr; }
    ServicePtr<Cubora::DataCache> DataCache() const override { return nullptr; }
    ServicePtr<Cubora::SkinsManager> SkinsManager() const override { return nullptr; }
    ServicePtr<Cubora::UpgradeController> UpgradeController() const override { return nullptr; }
    ServicePtr<Cubora::WorldsSizeCalc> WorldsSizeCalc() const override { return nullptr; }
    ServicePtr<Cubora::ColoursDatabase> ColoursDatabase() const override { return nullptr; }
    ServicePtr<Cubora::ResourceManager> ResourceManager() const override { return nullptr; }
    ServicePtr<IPromoManager> PromoManager() const override { return nullptr; }
    ServicePtr<Cubora::GameData> GameData() const override { return nullptr; }
    // Lets go of the record instead of keeping it: the caller's share ends with the call and
    // GameData() stays null. Who needs a world's record overrides both methods together.
    void SetGameData(std::shared_ptr<Cubora::GameData>) override {}
    ServicePtr<IEngineEvents> EngineEvents() const override { return nullptr; }
    ServicePtr<Cubora::EventManager> EventManager() const override { return nullptr; }
    ServicePtr<IParticleManager> ParticleManager() const override { return nullptr; }
    ServicePtr<Cubora::PortalManager> PortalManager() const override { return nullptr; }
    ServicePtr<IGenerator> Generator() const override { return nullptr; }
    ServicePtr<IWorld> World() const override { return nullptr; }
    ServicePtr<Cubora::WorldCuller> WorldCuller() const override { return nullptr; }
    ServicePtr<Cubora::ItemMeshBuilder> ItemMeshBuilder() const override { return nullptr; }
    ServicePtr<DayNightTimeManager> DayNightTime() const override { return nullptr; }
    ServicePtr<ITileEntityManager> TileEntityManager() const override { return nullptr; }
    ServicePtr<IDropManager> DropManager() const override { return nullptr; }
    ServicePtr<Cubora::WeatherController> WeatherController() const override { return nullptr; }
    // This and the next two share a type but not an answer, so overriding one leaves the other two
    // null.
    ServicePtr<Cubora::FurnitureManager> FurnitureManager() const override { return nullptr; }
    ServicePtr<Cubora::FurnitureManager> SharedFurnitureManager() const override { return nullptr; }
    ServicePtr<Cubora::FurnitureManager> EditorsFurnitureManager() const override { return nullptr; }
    ServicePtr<SeasonEventsController> SeasonEvents() const override { return nullptr; }
    ServicePtr<IBlueprintCameraController> BlueprintCamera() const override { return nullptr; }
    ServicePtr<SpawnManagerBase> SpawnManager() const override { return nullptr; }
    ServicePtr<Cubora::TemplateManager> TemplateManager() const override { return nullptr; }
    ServicePtr<FeatureGeneratorManager> FeatureGenManager() const override { return nullptr; }
    ServicePtr<LightController> Light() const override { return nullptr; }
    ServicePtr<Cubora::ExplosionManager> ExplosionManager() const override { return nullptr; }
    ServicePtr<IRedstoneManager> RedstoneManager() const override { return nullptr; }
    ServicePtr<Cubora::ObserverManager> ObserverManager() const override { return nullptr; }
    ServicePtr<Cubora::TripwireHookManager> TripwireHookManager() const override { return nullptr; }
    ServicePtr<Cubora::PressurePlateManager> PressurePlateManager() const override { return nullptr; }
    ServicePtr<IBuildManager> GeneralBuildManager() const override { return nullptr; }
    ServicePtr<IMovingManager> MovingManager() const override { return nullptr; }
    ServicePtr<Cubora::BlueprintManager> BlueprintManager() const override { return nullptr; }
    ServicePtr<IMeshBuilderUpdater> MeshUpdater() const override { return nullptr; }
    ServicePtr<Cubora::BlueprintsProgressController> BlueprintsProgressController() const override { return nullptr; }
    ServicePtr<Cubora::ConsoleController> ConsoleController() const override { return nullptr; }
    ServicePtr<IBeaconManager> BeaconManager() const override { return nullptr; }
    // A plain pointer, so following it gets no exception as with ServicePtr; test it first.
    std::vector<Orbweave::Chunk2i>* ChunksInSavingProcess() override { return nullptr; }
    bool InMultiplayerWorld() const override { return false; }
    // Null here, unlike in the game's own locator, so code that relies on always having an input
    // controller needs an override.
    ServicePtr<IInputController> InputController() const override { return nullptr; }
    ServicePtr<TestRedstoneBlockHelper> TestBlockHelper() const override { return nullptr; }
    void RegisterCommonComponents() override {}
    void RegisterMenuComponents() override {}
    // Registers nothing and raises no InjectedGame, so whoever waits for that signal goes on
    // waiting. It also reports no failure: the caller takes the game as registered.
    void RegisterGameComponents(const GameComponents&) override {}
    void ResetGameSettings() override {}
    void LoadGame() override {}
    void LeaveWorldRequest() override {}
    void LoadMenu() override {}
    void RaiseGameSceneLoadingCancelled() override {}
    // Does nothing where the game's locator throws, so tests can call it without an override.
    void InitTestTools() override {}

private:
    // They belong to the base class and so outlive the members of a derived one, which can still
    // reach them while being destroyed.
    BufferedSignal _injectedMenu, _injectedGame;
    Signal<> _ejectedMenu, _ejectedGame, _applicationClosed;
};

}  // namespace Vantor::Cubora
