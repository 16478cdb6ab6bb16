/*
 * Builds the game's services and hands them out through one locator object. Creation goes by
 * scope: common services come first and last across scenes, the menu adds its own together with
 * fresh game data, and a world adds the largest group, chosen by that data. Later steps read what
 * earlier ones stored, either directly from the members or through the locator pointer that many
 * constructors receive, so the order of the assignments is part of the logic. A scope's flag is
 * raised and its signal fired once its services stand. Account events from the REST client are
 * written to the user data here too.
 */
#include "start/ServiceLocator.h"

#include <fmt/format.h>

#include "blueprints/BlueprintManager.h"
#include "blueprints/camera/BlueprintCameraController.h"
#include "common/PathHelper.h"
#include "common/ResourceManager.h"
#include "common/WorkFolder.h"
#include "console/ConsoleController.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/core/Scenes.h"
#include "engine/resources/Assets.h"
#include "entities/TemplateManager.h"
#include "entities/ai/DropManagerClient.h"
#include "entities/ai/SpawnManagerClient.h"
#include "environment/DayNightTimeManager.h"
#include "environment/WeatherController.h"
#include "environment/sound/SoundManager.h"
#include "frame/DebugVantor.h"
#include "frame/events/EngineEvents.h"
#include "frame/events/EventManager.h"
#include "frame/records/Constants.h"
#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/settings/GameSettings.h"
#include "frame/settings/PrefsManager.h"
#include "frame/tasks/ThreadProcessor.h"
#include "frame/texts/LocalizationController.h"
#include "furniture/EditorsFurnitureSerializer.h"
#include "furniture/FurnitureManager.h"
#include "furniture/FurnitureSerializer.h"
#include "items/ItemSet.h"
#include "network/minigames/BaseMultiplayerModeManager.h"
#include "network/p2p/IPlayerManager.h"
#include "network/p2p/NetworkContainer.h"
#include "network/p2p/NetworkPlayerProxy.h"
#include "network/p2p/Peer2PeerManager.h"
#include "network/sharing/BlueprintsProgressController.h"
#include "network/webapi/EneterRoot.h"
#include "network/webapi/EngineHttpClient.h"
#include "network/webapi/RestApiClient.h"
#include "network/webapi/UserData.h"
#include "player/ClientPlayerController.h"
#include "player/CoinsController.h"
#include "player/avatar/InputControllerStub.h"
#include "player/avatar/SkinsManager.h"
#include "player/building/BuildManagerBase.h"
#include "redstone/ObserverManager.h"
#include "redstone/PressurePlateManager.h"
#include "redstone/RedstoneManager.h"
#include "redstone/TripwireHookManager.h"
#include "services/liveops/PromoManager.h"
#include "services/season/SeasonEventsController.h"
#include "shared/util/EnumNames.h"
#include "shared/util/Errors.h"
#include "start/GameComponents.h"
#include "start/UpgradeController.h"
#include "start/pools/PoolManager.h"
#include "tileentities/TileEntityManager.h"
#include "ui/ColoursDatabase.h"
#include "world/generation/FeatureGeneratorManager.h"
#include "world/generation/GeneratorClientLocal.h"
#include "world/generation/GeneratorClientRemote.h"
#include "world/generation/GeneratorMinigame.h"
#include "world/generation/GeneratorWholeWorld.h"
#include "world/persistence/DataCache.h"
#include "world/persistence/SaveManager.h"
#include "world/persistence/WorldsSizeCalc.h"
#include "world/processes/BeaconManager.h"
#include "world/processes/CactusManager.h"
#include "world/processes/ExplosionManager.h"
#include "world/processes/PortalManager.h"
#include "world/processes/moving/MovingManager.h"
#include "world/render/IParticleManager.h"
#include "world/render/ItemMeshBuilder.h"
#include "world/render/MeshBuilderUpdateController.h"
#include "world/render/WorldCuller.h"
#include "world/render/WorldObjects.h"
#include "world/storage/LightController.h"
#include "world/storage/World.h"

namespace Vantor::Cubora {

// Sole owner of the locator. SetInstance is given the bare pointer, so clearing this one ends the
// object's life.
static std::unique_ptr<ServiceLocator> Owner;

// The locator lives as long as the engine's run.
[[maybe_unused]] static const bool ServiceLocatorRegistered =
    Engine::RegisterSystem({Engine::Phase::Events, 1100, nullptr, nullptr, [] { Owner = nullptr; }});

ServiceLocator& ServiceLocator::Create() {
    // Plain new, because make_unique cannot reach the private constructor. On a repeated call
    // reset stores the new locator before it deletes the old one, whose destructor may set the
    // instance to null; SetInstance therefore has to come after this line, or the new locator
    // could be left unpublished.
    Owner.reset(new ServiceLocator);
    SetInstance(Owner.get());
    return *Owner;
}

// Both handlers are bound to this object from its construction on, so a low memory warning or a
// quit can arrive before any service has been registered.
ServiceLocator::ServiceLocator() {
    Engine::App().lowMemory.Add(this, &ServiceLocator::ReleaseMemoryOnOSWarning);
    Engine::App().quitting.Add(this, &ServiceLocator::OnApplicationClosed);
}

ServiceLocator::~ServiceLocator() {
    // Emptied in the reverse of the order in which the scopes are filled: world services are built
    // on common ones such as the network and the settings, so those have to go last.
    _game.Clear();
    _menu.Clear();
    _common.Clear();
    // If another locator has already been put into service, its pointer must stay, hence the
    // comparison.
    if (Instance() == this) SetInstance(nullptr);
}

// Replaces the data whole and takes a share in its ownership. RegisterGameComponents dereferences
// it without a check, so it must not be null when a world is registered.
void ServiceLocator::SetGameData(std::shared_ptr<Cubora::GameData> data) {
    _gameData = std::move(data);
}

bool ServiceLocator::InMultiplayerWorld() const {
    // The type is written with its namespace because inside this class the plain name GameData
    // means the getter. With no data set the answer is false, the same as for a single player
    // world.
    const Cubora::GameData* data = GameData();
    return data && data->WorldData.MultiplayerType != MultiplayerType::None;
}

// While a world is still being registered GameInjected() is false, so callers get the stub even
// after the local player has been added. The stub also answers when there is no local player,
// which spares callers a check for that case.
ServicePtr<IInputController> ServiceLocator::InputController() const {
    IClientPlayerController* player = GameInjected() ? LocalPlayer().Get() : nullptr;
    return player ? player->InputController() : &InputControllerStub::I();
}

void ServiceLocator::InitTestTools() {
    throw NotImplementedError("The game's locator has no test tools");
}

// --- From the start scene on

void ServiceLocator::RegisterCommonComponents() {
    ThreadProcessor::Instance().OnServiceLocatorCreated();
    ThreadProcessor::Instance().StarPool();
    PathHelper::InitFromMainThread();
    WorkFolder::RemoveLeftovers();

    // The scene may have no root. Then the REST client is not initialised here, the network
    // container receives a null root, and ChooseNickname finds a name locally if the client has no
    // host.
    auto root = Engine::Scenes::FindFirst<EneterRoot>();
    if (root) {
        // The network container below belongs to the common scope and is given a plain pointer to
        // this root, so the object has to outlast the scene it was found in.
        root->GetObject().KeepAcrossScenes();
        root->Init(this);
        Engine::Log::Info("Balancer Web API Uri = " + root->IP());
        InitRestApiClient(root->IP());
    }
    _network = std::make_shared<NetworkContainer>(this, root.Get());
    _coinsController = std::make_shared<Cubora::CoinsController>();
    _gameSettings = std::make_shared<Cubora::GameSettings>(this);
    _saveManager = std::make_shared<Cubora::SaveManager>(this);
    // The scene object is referred to by plain pointer, whereas the services around it are handed
    // over as shared_ptr.
    _worldObjects.Refer(Engine::Scenes::FindFirst<Cubora::WorldObjects>().Get());
    _poolManager = std::make_shared<Cubora::PoolManager>(this);
    _soundsManager = std::make_shared<SoundManager>(this);
    _localizationController = std::make_shared<Cubora::LocalizationController>();
    // Has to follow both the REST set-up, which decides whether there is a host, and the
    // localization controller, which supplies the random name.
    ChooseNickname();
    _dataCache = std::make_shared<Cubora::DataCache>(this);
    _skinsManager = std::make_shared<Cubora::SkinsManager>();
    _upgradeController = std::make_shared<Cubora::UpgradeController>(this);
    _worldsSizeCalc = std::make_shared<Cubora::WorldsSizeCalc>();
    // Reads the device performance from _gameSettings, so the settings must already exist.
    UpdateGeneratorParameters();
    // The asset's path carries the name of the CLONE constant, so a build with another value needs
    // a database under the matching name. The reference is stored in a member first, and the
    // service then points at what it holds.
    _colours = Engine::Assets::Load<Cubora::ColoursDatabase>(
        fmt::format("Colours/{}ColoursDatabase", NameOf(Constants::CLONE)));
    _coloursDatabase.Refer(_colours.Get());
    _resourceManager = std::make_shared<Cubora::ResourceManager>();
    ItemSet::Build();
}

void ServiceLocator::InitRestApiClient(const std::string& address) {
    auto& client = RestApiClient::Instance();
    auto& user = UserData::Instance();
    // The key pair comes from the user data, where OnRegistered puts the login and password that
    // the server hands out.
    client.Init(std::make_shared<EngineHttpClient>(), address, Constants::CLONE, Constants::PROVIDER,
                Constants::ProtocolVersion, user.PlayerPublicKey(), user.PlayerPrivateKey());
    client.Registered.Add(this, &ServiceLocator::OnRegistered);
    client.LoggedIn.Add(this, &ServiceLocator::OnLoggedIn);
    client.RegistrationFailed.Add(this, &ServiceLocator::OnRegistrationFailed);
    client.LoginFailed.Add(this, &ServiceLocator::OnLoginFailed);
}

// Where there is an API, its server names the player.
void ServiceLocator::ChooseNickname() {
    UserData& user = UserData::Instance();
    // A name that is already stored is kept, so a random one is drawn only for a player without
    // any.
    if (RestApiClient::Instance().HasHost() || !user.NickName().empty()) return;
    user.SetNickName(_localizationController->GetRandomNickName());
}

// Login and password are stored as the public and private key, the same two values
// InitRestApiClient passes to the client. Name and role come from the server as well and overwrite
// what was there.
void ServiceLocator::OnRegistered(const std::string& login, const std::string& password, const std::string& userName,
                                  const std::string& role) {
    auto& user = UserData::Instance();
    user.SetPlayerPublicKey(login);
    user.SetPlayerPrivateKey(password);
    user.SetNickName(userName);
    user.SetRole(role);
    DebugVantor::Log("Successfully registered", DebugVantor::LogCategory::RESTApi);
}

// A login refreshes the role alone; keys and nickname stay as they were stored.
void ServiceLocator::OnLoggedIn(const std::string& role) {
    DebugVantor::Log("Successfully logged in", DebugVantor::LogCategory::RESTApi);
    UserData::Instance().SetRole(role);
}

void ServiceLocator::OnRegistrationFailed() {
    DebugVantor::LogError("Failed to register", DebugVantor::LogCategory::RESTApi);
}
void ServiceLocator::OnLoginFailed() {
    DebugVantor::LogError("Failed to login", DebugVantor::LogCategory::RESTApi);
}

// How far chunks are made ahead of the player, and kept behind.
void ServiceLocator::UpdateGeneratorParameters() {
    struct Thresholds {
        float create, destroy;
    };
    using namespace Constants;
    // Creation and destruction multipliers are kept as pairs, so a performance level cannot end up
    // with one value from its own row and one from another.
    constexpr Thresholds Low{MaxCreateChunkTaskMulLow, MaxDestroyChunkTaskMulLow};
    constexpr Thresholds Medium{MaxCreateChunkTaskMulMedium, MaxDestroyChunkTaskMulMedium};
    constexpr Thresholds High{MaxCreateChunkTaskMulHigh, MaxDestroyChunkTaskMulHigh};
    DevicePerformance performance = _gameSettings->GetPerformance();
    // The comparison with Low is <=, so a value below Low also takes the Low pair. Medium has to
    // match exactly, and whatever is left gets High; a level added above Medium would land there
    // too.
    const Thresholds& thresholds = performance <= DevicePerformance::Low      ? Low
                                   : performance == DevicePerformance::Medium ? Medium
                                                                              : High;
    PrefsManager::I().CreateThresholdParameter.Set(thresholds.create);
    PrefsManager::I().DestroyThresholdParameter.Set(thresholds.destroy);
}

void ServiceLocator::ResetGameSettings() {
    _gameSettings->Reset();
    // Exchange puts the new object in place and gives back the old one, which is kept in the list.
    // A plain assignment could destroy settings that another thread is reading. The list grows by
    // one entry with each reset.
    _replacedSettings.push_back(_gameSettings.Exchange(std::make_shared<Cubora::GameSettings>(this)));
}

// --- In the menu

void ServiceLocator::RegisterMenuComponents() {
    // Belongs to the world scope but is made already in the menu, so that what is chosen there can
    // be read when the world is registered.
    _gameData = std::make_shared<Cubora::GameData>();
    _poolManager->InitializeMenu();
    _promoManager = std::make_shared<Cubora::PromoManager>();
    _saveManager->SetSaveSettings({.Player = true, .World = true, .Chunks = true});
    // Raised before the signal, so listeners that ask MenuInjected() are told true.
    _isMenuComponentsRegistered = true;
    _injectedMenu.FireGuarded();
}

// --- In a world. Some services use others while they are made, so the order counts.

void ServiceLocator::RegisterGameComponents(const GameComponents& components) {
    // This reference is used down to the end of the method, so the game data must be set before
    // the call and must not be replaced while it runs.
    const Cubora::GameData& data = *_gameData;
    const MultiplayerType multiplayerType = data.WorldData.MultiplayerType;

    _engineEvents = std::make_shared<Cubora::EngineEvents>(this);
    _eventManager = std::make_shared<Cubora::EventManager>();
    _particleManager.Refer(Engine::Scenes::FindFirst<IParticleManager>().Get());
    _poolManager->InitializeGame();
    _portalManager = std::make_shared<Cubora::PortalManager>(this);
    // The generator is chosen before the world is made, so World's constructor and Init can
    // already get it from the locator.
    RegisterGenerator(Rules::IsGuest(data));
    auto world = std::make_shared<Cubora::World>(this);
    // Published before Init, so code that runs inside Init and asks the locator for the world
    // finds it. The local pointer keeps the concrete type for that call.
    _world = world;
    world->Init();
    _worldCuller = std::make_shared<Cubora::WorldCuller>(this);
    _itemMeshBuilder = std::make_shared<Cubora::ItemMeshBuilder>();
    _dayNightTime = std::make_shared<DayNightTimeManager>(this);
    _tileEntityManager = std::make_shared<Cubora::TileEntityManager>(this);
    _worldObjects->LoadMaterials();
    _dropManager = std::make_shared<DropManagerClient>(this);
    // Must precede RegisterPlayer, which asks the network container for its managers.
    if (multiplayerType != MultiplayerType::None) {
        _network->RegisterMultiplayerComponents(multiplayerType, Rules::IsShared(data));
    }
    _weatherController = std::make_shared<Cubora::WeatherController>(this);
    RegisterFurniture();
    _seasonEvents = std::make_shared<SeasonEventsController>(this);
    ClientPlayerController* player = RegisterPlayer(components);
    // A guest's player needs its network proxy. Without one the method ends here: the services
    // below are not made, the flag stays false and _injectedGame does not fire, so whatever the
    // exit runs must cope with a world that is half registered.
    if (Rules::IsGuest(data) && !AttachPlayerToProxy(player)) return EmergencyPostPlayerExit();

    _spawnManager = std::make_shared<SpawnManagerClient>(this);
    _templateManager = std::make_shared<Cubora::TemplateManager>(this, Rules::IsGuest(data));
    _featureGenManager = std::make_shared<FeatureGeneratorManager>(this);
    // Listeners can rely on the services made above, including templates and feature generators,
    // but not on light, redstone and the others that follow.
    _eventManager->RaiseWorldPreGenerationFinished();
    _light = std::make_shared<LightController>(this);
    _explosionManager = std::make_shared<Cubora::ExplosionManager>(this);
    _redstoneManager = std::make_shared<Cubora::RedstoneManager>(this, nullptr);
    _observerManager = std::make_shared<Cubora::ObserverManager>(this);
    _cactusManager = std::make_shared<Cubora::CactusManager>(this);
    _tripwireHookManager = std::make_shared<Cubora::TripwireHookManager>(this, false);
    _pressurePlateManager = std::make_shared<Cubora::PressurePlateManager>(this);
    _generalBuildManager = std::make_shared<BuildManagerBase>(this);
    _movingManager = std::make_shared<Cubora::MovingManager>();
    _blueprintManager = std::make_shared<Cubora::BlueprintManager>(this);
    _meshUpdater = std::make_shared<MeshBuilderUpdateController>(this);
    _blueprintsProgressController = std::make_shared<Cubora::BlueprintsProgressController>();
    _consoleController = std::make_shared<Cubora::ConsoleController>(this, player);
    // In a multiplayer world this slot is not filled here, so users of BeaconManager() have to
    // expect it empty.
    if (multiplayerType == MultiplayerType::None) {
        _beaconManager = std::make_shared<Cubora::BeaconManager>(this);
    }
    // From here on InputController() gives the player's own controller instead of the stub. The
    // flag precedes the signal so that listeners already see the finished state.
    _isGameComponentsRegistered = true;
    _injectedGame.FireGuarded();
}

void ServiceLocator::RegisterGenerator(bool isPeer2PeerClient) {
    const WorldData& world = _gameData->WorldData;
    // The order of the tests matters. A guest in a world with LoadWholeWorld set gets
    // GeneratorWholeWorld, and one where the land does not go on gets GeneratorMinigame; being a
    // guest counts only when neither applies.
    if (world.LoadWholeWorld) {
        _generator = std::make_shared<GeneratorWholeWorld>(this);
    } else if (!Rules::LandGoesOn(*_gameData)) {
        _generator = std::make_shared<GeneratorMinigame>(this);
    } else if (isPeer2PeerClient) {
        _generator = std::make_shared<GeneratorClientRemote>(this);
    } else {
        _generator = std::make_shared<GeneratorClientLocal>(this);
    }
}

void ServiceLocator::RegisterFurniture() {
    const WorldData& world = _gameData->WorldData;
    auto over = [](const std::string& path) { return std::make_unique<FurnitureSerializer>(path); };
    using Manager = Cubora::FurnitureManager;
    // The first manager saves under a path made from the world's name and id, so its furniture
    // belongs to that world. The shared path has no world in it and is the same for every one, and
    // the editors' furniture uses a serializer of its own.
    _furnitureManager =
        std::make_shared<Manager>(over(PathHelper::GetFurnitureSavePath(world.WorldName, world.WorldId)), true);
    _sharedFurnitureManager = std::make_shared<Manager>(over(PathHelper::GetSharedFurnitureSavePath()), false);
    _editorsFurnitureManager = std::make_shared<Manager>(std::make_unique<EditorsFurnitureSerializer>(), false);
}

ClientPlayerController* ServiceLocator::RegisterPlayer(const GameComponents& components) {
    auto object = Engine::Instantiate(*components.ClientPlayerController);
    // Turns the component handle into a plain pointer. The player is an engine object, not a
    // service, and the pointer is passed on to the camera, the network and the console.
    auto* player = &*object->GetComponent<ClientPlayerController>();
    // Made before Init, so the camera can already be had from the locator while the player
    // initialises.
    _blueprintCamera = std::make_shared<BlueprintCameraController>(this, player);
    player->Init(this, _network->UserId(), UserData::Instance().NickName(), _gameSettings->Gender(), true);
    _network->PlayerManager()->AddLocalPlayer(player);
    if (InMultiplayerWorld()) {
        // The manager may be absent even in a multiplayer world, hence the check.
        if (auto* manager = _network->MultiplayerManager()) manager->Init(player);
    }
    return player;
}

bool ServiceLocator::AttachPlayerToProxy(ClientPlayerController* player) {
    // Looks the proxy up by player id, so the player must have been through Init, which receives
    // the network's user id.
    NetworkPlayerProxy* proxy = _network->Peer2PeerManager()->GetPlayer(player->PlayerId());
    if (!proxy) {
        DebugVantor::LogError("Unexpected proxy is null!");
        return false;
    }
    // The player is set before the entity is created, and the entity is attached to it only after
    // creation succeeded. On either failure false goes back to RegisterGameComponents, which then
    // leaves the world.
    proxy->SetPlayer(player);
    if (!proxy->TryCreateEntity(UserData::Instance().NickName(), _gameSettings->Gender(),
                                _gameSettings->GetSavedSkinIdForCurGender(), false)) {
        DebugVantor::LogError("Could not create proxy player!");
        return false;
    }
    proxy->ParentEntityToPlayer();
    return true;
}

}  // namespace Vantor::Cubora
