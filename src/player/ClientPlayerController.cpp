// How the local player is put together and taken apart; the other ClientPlayer files tell what it does.
#include "player/ClientPlayerController.h"

#include <fmt/format.h>

#include "common/PathHelper.h"
#include "engine/animation/Animator.h"
#include "engine/core/Transform.h"
#include "engine/graphics/Collider.h"
#include "engine/resources/Assets.h"
#include "entities/IVehicle.h"
#include "entities/effects/IEffectManager.h"
#include "environment/sky/EnvironmentManager.h"
#include "frame/DebugVantor.h"
#include "frame/events/EventManager.h"
#include "frame/events/IEngineEvents.h"
#include "frame/records/Constants.h"
#include "frame/records/GameData.h"
#include "frame/records/ShaderProperties.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "network/p2p/NetworkBehaviourProxy.h"
#include "network/p2p/NetworkPlayerProxy.h"
#include "network/webapi/UserData.h"
#include "player/avatar/CubeCursor.h"
#include "player/avatar/IHeadController.h"
#include "player/avatar/PlayerGo.h"
#include "player/avatar/SkinId.h"
#include "player/avatar/input/MoveControlButtonsPlayer.h"
#include "player/controllers/ClientPlayerParts.h"
#include "player/controllers/PlayerRecordRepair.h"
#include "services/FirebaseAnalyticsController.h"
#include "services/season/SeasonEventsController.h"
#include "shared/util/EnumNames.h"
#include "shared/util/Utils.h"
#include "tileentities/BedManager.h"
#include "tileentities/ITileEntityManager.h"
#include "tools/PlayerEditorToolsController.h"
#include "ui/UIManager.h"
#include "ui/hud/ControlsPanel.h"
#include "ui/hud/NickNameViewer.h"
#include "ui/hud/PlayerHUDPanel.h"
#include "ui/hud/PlayerHUDPanelOptions.h"
#include "ui/tutorial/TutorialBasic.h"
#include "world/persistence/ISaveManager.h"
#include "world/persistence/SaveStore.h"
#include "world/persistence/WorldSerializer.h"
#include "world/processes/PortalManager.h"
#include "world/render/WorldObjects.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

// Builds the local player in Init and takes it apart in OnEjectedGame. Nearly everything the
// player has lives in one Parts object, which the accessors read. Init fills it in a fixed order:
// the saved record first, then body and camera, start position, inventory, hands, surroundings and
// HUD, since later steps use what earlier ones made. The record in _playerData is shared by these
// steps: it is repaired and corrected before the player is placed, and SavePlayer writes the live
// state back into it. On ejection the subscriptions go first and the container pointer last.
REGISTER_COMPONENT(ClientPlayerController);

namespace {

// In the camera's own space, so the arms stay half a unit below the view wherever it turns.
constexpr Engine::Vector3 HandBelowCamera{0, -0.5f, 0};
constexpr int WeatherColliderChunks = 2;  // to each side

// Returns the loaded template, not a copy in the scene. InitHands instantiates it itself, while
// InitBody passes it on to the body.
Engine::Ref<Engine::SceneObject> PlayerTemplate(const std::string& name) {
    return Engine::Assets::Load<Engine::SceneObject>("Player/" + name);
}

}  // namespace

// While this runs, the player's _parts is still unset, because Init assigns it after the
// construction. The constructors called here may therefore keep the player reference but must not
// use its accessors. Touch takes Shooting, Fishing and Eating, and Controls takes Touch; members
// are constructed in the order of their declaration in the struct, whatever the order of this
// list.
ClientPlayerController::Parts::Parts(IServiceLocator& container, ClientPlayerController& player)
    : Shooting(container, player),
      Fishing(container, player),
      Sleeping(container, player),
      Eating(container, player),
      Damage(container, player),
      Touch(container, player, Shooting, Fishing, Eating),
      Controls(container, player, Touch),
      BiomeMusic(&container, &player),
      BackgroundMusic(&container, &player),
      DataReader(container, player),
      GameAnalytics(container),
      RefreshMaterials(container),
      Teleportation(container, player),
      Animator(&container, &player) {}

// Constructor and destructor are defined here because the header only forward-declares Parts, and
// a unique_ptr needs the complete type to delete it.
ClientPlayerController::ClientPlayerController() = default;
ClientPlayerController::~ClientPlayerController() = default;

// Binds the template's named fields to members. The nickname viewer may be missing, which is why
// SetNickname tests it.
void ClientPlayerController::Fields(Engine::FieldList& fields) {
    fields("cameraController", _cameraTemplate)("environmentManager", _environmentTemplate);
    fields.Optional("nickNameViewer", _nickNameViewer);
}

// --- What it has

PlayerMob& ClientPlayerController::PlayerMob() const {
    // The body exists from InitBody on. Code that runs earlier in Init, such as listeners to the
    // first nickname change, cannot ask for it.
    return Engine::Need(_parts->Body.get());
}
// Null until LoadRecord has made the stats; callers get a plain pointer and no ownership.
IPlayerStats* ClientPlayerController::PlayerStats() const {
    return _parts->Stats.get();
}
Backpack& ClientPlayerController::Backpack() const {
    return _parts->Backpack;
}
Hotbar& ClientPlayerController::Hotbar() const {
    return Engine::Need(_parts->Hotbar.get());
}
IArmor& ClientPlayerController::Armor() const {
    return _parts->Armor;
}
QuestsJournal& ClientPlayerController::QuestsJournal() const {
    return Engine::Need(_parts->Journal.get());
}
CameraController* ClientPlayerController::Camera() const {
    return _parts->Camera.Get();
}
IInputController* ClientPlayerController::InputController() const {
    return _parts->Input.get();
}
EnvironmentManager* ClientPlayerController::EnvironmentManager() const {
    return _parts->Environment.Get();
}
HandsController* ClientPlayerController::HandsController() const {
    return _parts->Hands.get();
}
BaseHandController* ClientPlayerController::Hand() const {
    // CurrentHand() is reached through Hands, so the test keeps calls made before InitHands from
    // dereferencing null.
    return _parts->Hands ? &_parts->Hands->CurrentHand() : nullptr;
}
BuildManager* ClientPlayerController::BuildManager() const {
    return _parts->Builder.get();
}
CreativeBackpack* ClientPlayerController::CreativeBackpack() const {
    // Stays null outside creative worlds. In a creative one it is made late in Init, after
    // RaisePlayerRegistered, so listeners to that event cannot count on it.
    return _parts->CreativeBackpack.get();
}
const CreativeBackpackFiller& ClientPlayerController::CreativeBackpackFiller() const {
    return _parts->CreativeFiller;
}
PlayerLeashController& ClientPlayerController::Leash() const {
    return _parts->Leash;
}
PlayerTeleportationController& ClientPlayerController::Teleportation() const {
    return _parts->Teleportation;
}
PlayerShootingController& ClientPlayerController::Shooting() const {
    return _parts->Shooting;
}
PlayerAnimationController& ClientPlayerController::Animator() const {
    return _parts->Animator;
}
WeatherViewController* ClientPlayerController::WeatherView() const {
    return _parts->WeatherView.get();
}

NetworkBehaviourProxy* ClientPlayerController::Peers() const {
    // Two things can be absent: the proxy, until it is registered, and the proxy's entity. Callers
    // have to test the result either way.
    return _networkProxy ? _networkProxy->Entity() : nullptr;
}

void ClientPlayerController::SetNickname(const std::string& value) {
    _nickname = value;
    // The name is stored before the viewer and the event are served, so a listener that reads
    // Nickname() gets the new value.
    if (_nickNameViewer) _nickNameViewer->Init(value, Team::None);
    NicknameChanged.Raise(this);
}

// --- Playing with others

void ClientPlayerController::RegisterNetworkPlayerProxy(NetworkPlayerProxy* proxy) {
    _networkProxy = proxy;
    // Needs the body, so a proxy can be registered only after InitBody. A model without a head
    // controller is accepted.
    if (IHeadController* head = PlayerMob().PlayerGo()->HeadController()) head->SetProxy(proxy);
}

void ClientPlayerController::PrepareForPeer2Peer() {
    // The vehicle is asked to remove its rider, rather than the body's own link being cleared
    // here.
    if (IVehicle* vehicle = PlayerMob().Vehicle()) vehicle->RemoveCreature(PlayerMob());
    Leash().UnleashAll();
}

// --- Set-up

void ClientPlayerController::Init(IServiceLocator* container, const std::string& id, const std::string& nickName,
                                  int gender, bool canWrite) {
    _container = container;
    // Has to come before everything below, since the accessors and the set-up steps dereference
    // _parts.
    _parts = std::make_unique<Parts>(*container, *this);
    _worldSize = container->GameSettings()->RenderDistance();
    _fieldOfView = container->GameSettings()->FieldOfView();
    SubscribeToGame();
    _playerId = id;
    _playerOfflineId = UserData::Instance().DeviceId();
    SetNickname(nickName);
    IsCanWrite = canWrite;
    Gender = static_cast<uint8_t>(gender);

    // The result is held until the items have been read too, because either kind of damage calls
    // for a copy of the file.
    const bool isRecordSound = LoadRecord();
    InitBody();
    AddComponent<PlayerEditorToolsController>()->Init(container, this);
    // Corrects the record's spawn position, which PlaceAtStart then teleports to. Swapped, the
    // player would be placed at the uncorrected one.
    UpdateSpawnPosition();
    PlaceAtStart();
    InitInventory();
    InitHands();
    InitSurroundings();
    ShowHud();

    Camera()->SetLook(_playerData->PlayerRotation.x);
    // Reads into the hotbar, armor and journal, so it follows InitInventory. A false result means
    // that some items were not recognised.
    const bool areItemsKnown = _parts->DataReader.ReadPlayerData();
    if (!isRecordSound || !areItemsKnown) KeepDamagedRecordAside();
    container->EventManager()->RaisePlayerRegistered(this);

    const WorldData& world = container->GameData()->WorldData;
    // Flying is disabled only when both hold: a single-player world and survival. A creative
    // world, or survival played with others, leaves the flag false.
    _isFlyingDisabled = world.MultiplayerType == MultiplayerType::None && world.GameType == GameType::Survival;
    if (world.GameType == GameType::Creative) _parts->CreativeBackpack = std::make_unique<Cubora::CreativeBackpack>();
    SetupSerializer();
    if (Orbweave::Utils::IsMinigameWorld(world.MultiplayerType)) _parts->BackgroundMusic.Play();
    OnPlayerInited.Raise(this);
}

// The handlers stay attached until OnEjectedGame drops them. Init reads render distance and field
// of view just before this, and later changes arrive through the settings events.
void ClientPlayerController::SubscribeToGame() {
    using Self = ClientPlayerController;
    IWorld& world = *_container->World();
    IGameSettings& settings = *_container->GameSettings();
    _container->EjectedGame().Subscribe(this, &Self::OnEjectedGame);
    _container->EngineEvents()->OnStopEvents().Add(this, &Self::ReleaseControll);
    world.WorldBuilded.Subscribe(this, &Self::OnWorldBuilded);
    world.WorldDestroyed.Subscribe(this, &Self::OnWorldDestroyed);
    world.OnChunkRenderer.Add(this, &Self::WorldOnOnChunkRenderer);
    settings.OnFieldOfViewChange.Add(this, &Self::OnFieldOfViewChange);
    settings.OnRenderDistanceChange.Add(this, &Self::OnRenderDistanceChanged);
    settings.OnCamTypeChange.Add(this, &Self::OnCamTypeChanged);
    UserData::Instance().OnNickNameChange.Add(this, &Self::OnNickNameChanged);
    _container->TileEntityManager()->BedManager()->OnSleepStart.Add(this, &Self::OnSleepStart);
    _container->SeasonEvents()->Initialized.Add(this, &Self::OnSeasonEventsInit);
}

// False when the record had to be repaired.
bool ClientPlayerController::LoadRecord() {
    GameData& game = *_container->GameData();
    bool isNew;
    _playerData = game.GetOwnPlayerData(isNew);

    Orbweave::PlayerData& record = *_playerData;
    // RepairPlayerRecord returns true when it changed something, hence the negation. It runs
    // before the stats are made, so they start from repaired values.
    const bool isSound = !RepairPlayerRecord(record, game.WorldData.WorldSpawnPosition);
    // The dead are stored at their respawn position, which lies in the upper world.
    if (record.HealthLevel <= 0) record.DimensionType = DimensionType::Upper;

    // The stats begin with the vitals of the record. From then on they live apart from it, until
    // SavePlayer has WritePlayerData bring the record up to date.
    _parts->Stats = std::make_unique<Cubora::PlayerStats>(
        *_container, *this, game.WorldData.GameType == GameType::Creative,
        Vitals{record.HealthLevel, record.FoodLevel, record.SaturationLevel, record.ExhaustionLevel, record.ArmorLevel,
               record.OxygenLevel, record.Absorption});
    _parts->Stats->PlayerDied.Add(this, &ClientPlayerController::OnDeath);
    _parts->Stats->OnReceiveDamage.Add(this, &ClientPlayerController::OnReceiveDamage);
    return isSound;
}

// The next save writes over what was damaged.
void ClientPlayerController::KeepDamagedRecordAside() const {
    const WorldData& world = _container->GameData()->WorldData;
    const std::string path = PathHelper::WorldFilePath(WorldSerializer::PRIMARY, world.WorldName, world.WorldId);
    SaveStore& files = _container->SaveManager()->Files();
    // A failed copy is logged and the start goes on: being unable to keep the damaged file must
    // not stop the player from entering the world.
    try {
        files.CopyAside(path, files.Read(path));
    } catch (const std::exception&) {
        DebugVantor::LogException();
    }
}

void ClientPlayerController::InitBody() {
    _parts->Body = std::make_unique<Cubora::PlayerMob>(this, _container);
    _parts->Camera = Engine::Instantiate(*_cameraTemplate)->GetComponent<CameraController>();
    // Any gender value other than Boy gets the girl's model.
    PlayerMob().Init(PlayerTemplate(Gender == SkinId::Boy ? "PlayerBoy" : "PlayerGirl"));
    PlayerGo& view = *PlayerMob().PlayerGo();
    Engine::Need(view.Animator()).SetAlwaysAnimate(true);

    _parts->Camera->Init(this, _container);
    _parts->CameraTr = &Camera()->GetTransform();
    // The head needs the camera's transform, so the camera is instantiated and initialised before
    // this.
    if (IHeadController* head = view.HeadController()) head->SetCamera(CameraTr());
    PlayerMob().NetherPortalEntered.Add(this, &ClientPlayerController::OnNetherPortalEntered);
}

void ClientPlayerController::UpdateSpawnPosition() {
    const WorldData& world = _container->GameData()->WorldData;
    Orbweave::PlayerData& record = *_playerData;
    // Both positions at zero mean that the player was never placed. With a spawn of (0, 0, 0) but
    // a respawn of (5, 64, 5) the record counts as placed; in a world that is not new, the branch
    // below then lifts y from 0 to MAX_AVAILABLE_HEIGHT and leaves x and z alone.
    const bool hasNoPlace = record.SpawnPosition == Vector3i::Zero && record.RespawnPosition == Vector3i::Zero;
    // Spectators start at the world's spawn position each time, whatever their record says.
    if (hasNoPlace || world.MultiplayerType == MultiplayerType::Spectator) {
        record.RespawnPosition = record.SpawnPosition = world.WorldSpawnPosition;
        record.DimensionType = DimensionType::Upper;
    } else if (!world.IsNew && record.SpawnPosition.y <= 1 && !record.TeleportationIsInProgress) {
        // From there it is put on the ground once the world is built.
        record.SpawnPosition.y = Constants::MAX_AVAILABLE_HEIGHT;
    }
}

void ClientPlayerController::PlaceAtStart() {
    Orbweave::PlayerData& record = *_playerData;
    // The usual start. A rebuild is declined in both teleports because the world is not built yet
    // at this point.
    if (!record.TeleportationIsInProgress)
        return Teleportation().TeleportTo(record.SpawnPosition, {.dontRebuild = true});

    // Logged before the record is rolled back, while spawn position and dimension still name the
    // destination.
    DebugVantor::Log(
        fmt::format("Player.Init: Player shuted down while teleporting to {0} at {1}. Backup position is {2}",
                    record.SpawnPosition.ToString(), ToString(DimensionType(record.DimensionType)),
                    record.PreviousPlayerSafePosition.ToString()));
    record.SpawnPosition = record.PreviousSpawnPosition;
    // The record holds the dimension that the player was heading for, so the journey began in the
    // other one: a stored Nether becomes Upper, and a stored Upper becomes Nether.
    record.DimensionType = record.DimensionType == DimensionType::Upper ? DimensionType::Nether : DimensionType::Upper;
    // Left set, the next start would change the dimension once more.
    record.TeleportationIsInProgress = 0;
    // The player is put at the safe position from before the journey, which need not be the spawn
    // position restored above.
    Teleportation().TeleportTo(record.PreviousPlayerSafePosition, {.dontRebuild = true});
}

void ClientPlayerController::InitInventory() {
    using Self = ClientPlayerController;
    Backpack().ItemRemoved.Add(this, &Self::OnItemRemoved);
    Backpack().ItemToHotbarAdded.Add(this, &Self::OnItemToHotbarAdded);

    _parts->Input = std::make_unique<CompositeInputController>();
    // Input of every kind ends up at Controls, which acts on the player.
    _parts->Input->SetControllee(&_parts->Controls);

    // Built from the backpack and the loaded record, so LoadRecord must have run.
    _parts->Hotbar =
        std::make_unique<Cubora::Hotbar>(Backpack(), *_playerData, _container->GameData()->WorldData.GameType);
    Hotbar().OnItemDrop.Add(this, &Self::OnItemDroped);
    Hotbar().ItemSelected.Add(this, &Self::OnItemSelected);
    Hotbar().OnItemRemove.Add(this, &Self::OnHotbarItemRemoved);
    Armor().OnArmorEquip.Add(this, &Self::OnArmorEquiped);

    _parts->Journal = std::make_unique<Cubora::QuestsJournal>(this, _container);
    QuestsJournal().QuestCompleted.Add(this, &Self::OnQuestCompleted);
    Engine::Need(PlayerMob().Effects()).Init();
}

void ClientPlayerController::InitHands() {
    const bool isBoy = _container->GameSettings()->Gender() == SkinId::Boy;
    // The camera's transform is the parent, so the arms move with the view; position and rotation
    // below are relative to it.
    const auto arms = Engine::Instantiate(*PlayerTemplate(isBoy ? "BoyHand" : "GirlHand"), CameraTr());
    arms->GetTransform().SetLocalPosition(HandBelowCamera);
    arms->GetTransform().SetLocalRotation(Engine::Quat::Identity);
    // One hand controller comes from the arms just made, the other is searched for in the body's
    // model. Both the camera and the body must therefore exist.
    _parts->Hands = std::make_unique<Cubora::HandsController>(
        arms->GetComponent<FPHandController>(),
        PlayerMob().PlayerGo()->GetObject().GetComponentInChildren<TPHandController>(), this, Camera());
    _parts->Hands->Init();
    _parts->Hands->ShieldController().ShieldBroke.Add(this, &ClientPlayerController::OnShieldBroken);

    const auto cursor = Engine::Instantiate(*_container->WorldObjects()->CubeCursor)->GetComponent<CubeCursor>();
    _parts->Builder = std::make_unique<Cubora::BuildManager>(*this, cursor, *_container);
}

void ClientPlayerController::InitSurroundings() {
    _parts->WeatherColliders =
        std::make_unique<WeatherColliderController>(WeatherColliderChunks, WeatherColliderChunks);
    _parts->WeatherView = std::make_unique<WeatherViewController>(this);
    _parts->WeatherView->WeatherChanged.Add(this, &ClientPlayerController::OnWeatherChanged);
    _parts->Environment = Engine::Instantiate(*_environmentTemplate)->GetComponent<Cubora::EnvironmentManager>();
    // Stored first and initialised second, so EnvironmentManager() already returns it during its
    // own Init.
    _parts->Environment->Init(this);
    _parts->Breath = std::make_unique<BreatheController>(*_container, *this);
    _parts->Textures = std::make_unique<TextureAnimator>(_container);
    // The roof collider starts switched off; a camera without one is accepted.
    if (auto* roof = Camera()->RoofCollider()) roof->SetEnabled(false);
}

void ClientPlayerController::ShowHud() {
    UIManager& panels = UIManager::Instance();
    panels.Show(PanelType::PlayerHUDPanel, std::make_shared<PlayerHUDPanelOptions>(this));
    auto* hud = panels.GetPanel<PlayerHUDPanel>(PanelType::PlayerHUDPanel);
    if (!hud) return;  // the game runs without a screen
    // Points into the HUD and owns nothing. Without a HUD it stays null, which OnEjectedGame
    // checks before it unsubscribes.
    _parts->MoveButtons = &hud->Controls().ControlButtons();
    _parts->Input->TouchInputController().Subscribe(*_parts->MoveButtons);
    Tutorial::TutorialBasic::OfferTo(*this);
}

void ClientPlayerController::OnSeasonEventsInit(SeasonEventType) {
    // Season events get the player before they are started.
    _container->SeasonEvents()->Init(this);
    _container->SeasonEvents()->Start();
}

// --- Saving

void ClientPlayerController::SetupSerializer() {
    const MultiplayerType type = _container->GameData()->WorldData.MultiplayerType;
    // Leaves the save settings as they are for Peer2Peer worlds and for those that the rules do
    // not keep.
    if (type == MultiplayerType::Peer2Peer || !Rules::KeepsWorld(*_container->GameData())) return;
    const bool keepsRecords = !Orbweave::Utils::IsMinigameWorld(type);
    // Single player saves player, world and chunks. Minigames save none of the three. Other shared
    // worlds that get this far save player and world but no chunks.
    _container->SaveManager()->SetSaveSettings(
        {.Player = keepsRecords, .World = keepsRecords, .Chunks = type == MultiplayerType::None});
}

void ClientPlayerController::SavePlayer() {
    // OnEjectedGame clears the container, so a save requested after it ends here with a log entry.
    if (!_container) return DebugVantor::LogError("Container is null!");
    if (!_container->GameData()) return DebugVantor::LogError("Container.GameData is null!");
    // The live state goes into the record before the record is handed on; in the other order,
    // stale values would be stored and sent.
    _parts->DataReader.WritePlayerData();
    _container->GameData()->SetPlayerData(_playerData);
    // In a shared world the record also goes to the peers. When there is no entity to send
    // through, only a guest logs an error.
    if (Rules::IsShared(*_container->GameData()) && Peers()) return Peers()->UpdateStatePlayerData(*_playerData);
    if (Rules::IsGuest(*_container->GameData())) DebugVantor::LogError("NetworkProxy.Entity == null");
}

void ClientPlayerController::TakeBack(const Orbweave::PlayerData& record) {
    UIManager::Instance().ReturnToMainPanel();  // what lies on a station returns to the backpack
    // Runs after the panels are closed, so that items coming back from a station are cleared too
    // and do not mix with the received belongings.
    ClearInventory();
    const Vector3i place = CurrentPosWorld();
    // Exchanges the content and keeps the object, so pointers obtained from PlayerData() stay
    // valid. The old content is needed below for the quests.
    const Orbweave::PlayerData former = std::exchange(*_playerData, record);
    // The player stays where it stands; the position in the received record is not used.
    _playerData->SpawnPosition = place;
    _parts->DataReader.ReadBelongings();
    if (_causeOfDeath) AskToRise();
    // A record with any active or completed quest replaces the journal. One with neither, say 0
    // active and 0 completed against 12 completed here, leaves the journal unread and gets the
    // former 12 and their uncollected gold back.
    if (!record.ActiveQuests.empty() || !record.CompletedQuests.empty()) return QuestsJournal().ReadAgain();
    _playerData->CompletedQuests = former.CompletedQuests;  // a stranger's host keeps none
    _playerData->UncollectedQuestsGold = former.UncollectedQuestsGold;
}

// --- Teardown

void ClientPlayerController::OnEjectedGame() {
    // Comes first so that no event reaches a handler while the parts it uses are being shut down.
    DropSubscriptions();
    _parts->Eating.StopEating();
    _parts->Suffocation.HideBlock();  // or the view that it forced would stay the player's setting
    Camera()->Dispose();
    ClearMinigame();
    _parts->BackgroundMusic.Stop();
    // A global shader value outlives the player, so the light would otherwise carry over into what
    // is drawn next.
    Engine::Shader::SetGlobalFloat(Constants::IlluminateBlockLightPropId, 0);
    QuestsJournal().Dispose();
    FirebaseAnalyticsController::Instance().ResetPickItemCounters();
    _parts->Input->Dispose(_container);
    _parts->WeatherColliders->Deactivate();
    if (_parts->MoveButtons) _parts->Input->TouchInputController().Unsubscribe(*_parts->MoveButtons);
    // From here on, focus changes no longer matter to the player.
    _gameToEnd = true;
    // Last, because the steps above still use the container, Input's Dispose among them. _parts is
    // kept, so the accessors go on working after the ejection.
    _container = nullptr;
}

}  // namespace Vantor::Cubora
