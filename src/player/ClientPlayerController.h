#pragma once

#include <atomic>
#include <mutex>
#include <optional>

#include "engine/core/Component.h"
#include "engine/core/Routine.h"
#include "player/IArmor.h"
#include "player/IClientPlayerController.h"
#include "shared/types/Chunk2i.h"
#include "shared/types/DimensionType.h"
#include "shared/types/SeasonEventType.h"
#include "shared/types/WorldState.h"
#include "world/persistence/ISerializeWorldHandler.h"
#include "world/processes/PortalData.h"

namespace Vantor::Cubora {

enum class UIElement : int32_t;
class Bobber;
class Chunk;
class DropableItem;
class IControllable;
class NetworkBehaviourProxy;
class NickNameViewer;
class PlayerAnimationController;
class PlayerShootingController;
class PlayerTeleportationController;
struct PortalResult;
class Quest;
enum class ShieldType : int32_t;
class WeatherViewController;

// What a hit test looks for. By itself: all entities around, along a plain ray, within the reach of a blow.
struct HitQuery {
    // Above 0, a cone of so many degrees.
    float angle = -1;
    Entity* targEntity = nullptr;
    float maxDist = -1;
    bool onlyHead = false;
    // Entities for which the action button has something to do.
    bool onlyOfUse = false;
};

// The player of this device. It owns body, stats, inventory, camera, input and hands, and is the way to them for
// everybody else. Main thread, but for where it is.
class ClientPlayerController : public Engine::Component, public IClientPlayerController, public ISerializeWorldHandler {
public:
    enum class SyncDirType { PlayerMobDirToCameraDir = 0, CameraDirToPlayerMobDir = 1 };

    ClientPlayerController();
    ~ClientPlayerController() override;

    void Fields(Engine::FieldList& fields) override;
    void Init(IServiceLocator* container, const std::string& id, const std::string& nickName, int gender,
              bool canWrite) override;
    void SavePlayer() override;
    void TakeBack(const Orbweave::PlayerData& record) override;
    void SetupSerializer();

    // --- Who it is
    std::string PlayerId() const override { return _playerId; }
    std::string PlayerOfflineId() const override { return _playerOfflineId; }
    std::string Nickname() const override { return _nickname; }
    void SetNickname(const std::string& value) override;
    Orbweave::PlayerData* PlayerData() const override { return _playerData.get(); }

    // --- What it has
    Cubora::PlayerMob& PlayerMob() const override;
    IPlayerStats* PlayerStats() const override;
    Cubora::Backpack& Backpack() const override;
    Cubora::Hotbar& Hotbar() const override;
    IArmor& Armor() const override;
    Cubora::QuestsJournal& QuestsJournal() const override;
    CameraController* Camera() const override;
    IInputController* InputController() const override;
    Cubora::EnvironmentManager* EnvironmentManager() const override;
    Cubora::HandsController* HandsController() const override;
    BaseHandController* Hand() const override;
    Cubora::BuildManager* BuildManager() const override;
    Cubora::CreativeBackpack* CreativeBackpack() const override;
    const Cubora::CreativeBackpackFiller& CreativeBackpackFiller() const override;
    PlayerLeashController& Leash() const override;
    PlayerTeleportationController& Teleportation() const;
    PlayerShootingController& Shooting() const;
    PlayerAnimationController& Animator() const;
    WeatherViewController* WeatherView() const;

    // --- Where it is
    Vector3i CurrentPosWorld() const override;
    Vector3i CurrentPosChunk() const override;
    void UpdateCurrentPosition() override;
    Engine::Vector3 TrPosition() const override;
    Engine::Quat TrRotation() const override;
    Engine::Vector3 TrForward() const override { return TrRotation() * Engine::Vector3::Forward; }
    Engine::Transform* Head() const override;
    int WorldSize() const override { return _worldSize.load(std::memory_order_relaxed); }
    int SideSize() const override;

    // --- How it moves
    void EnableFly(bool enable);
    // The body took off or landed by itself.
    void TriggerEnableFlyEvent(bool enable) { FlyActivated.Raise(enable); }
    // Allows flying and takes off, or lands and forbids it.
    void ReanimateFlying();  // spare
    void EnableSneaking(bool enable);
    void EnableRun(bool enable);
    // The body got on or off.
    void VehicleChanged();
    bool CanDriveBoatVehicle = true;

    // --- Where it looks
    // The eyes that the player looks through: the body's, or a blueprint's camera.
    virtual Engine::Transform* CameraTr() const;
    // Where every aiming ray starts.
    Engine::Vector3 CameraStart() const;
    float FieldOfView() const override { return _fieldOfView.load(std::memory_order_relaxed); }
    // By a drag of so many pixels.
    void Look(Engine::Vector2 delta);
    void LookAtTarget(Engine::Vector3 position) override;
    void SyncFaceDirectionOfPlayerMobAndCamera(SyncDirType syncType);
    void StartForcedLookingAtPos(Vector3i target);
    void StopForcedLookingAtPos();
    void UpdateRotationIndex(bool update);  // spare
    // Input and view go over to a blueprint's camera, and back.
    void AttachBlueprintCamera(IControllable& controls, Engine::Transform& blueprintCameraTransform);
    void DettachBlueprintCamera();
    // The head looks the other way, for the view from the front.
    void SetCameraInverseMode(bool value);
    void SetGoShadowVisibility();
    Engine::Color SkyColor() const;
    // Any thread.
    void SetSkyColor(Engine::Color value);
    // The game is ending: focus no longer matters.
    void ReleaseControll() { _gameToEnd = true; }
    void OnFocus(bool focused) override;

    // --- The hand
    std::shared_ptr<Item> ItemInHand() const override;
    void TakeItemInHand(std::shared_ptr<Item> item) override;
    void UseItemInHand(bool build, ItemAction itemAction, const BlockData& onWhichUsed) override;
    void SelectItemInCreativeBackpack(const Item* item) override;
    // Whether what is used gets used up.
    bool SpendResources() const;
    bool EnableCrosshair() const override { return _enableCrosshair; }
    void SetEnableCrosshair(bool value);

    // --- The action button
    std::shared_ptr<Cubora::ActionButtonPanelOptions> ActionButtonPanelOptions() const override {
        return _actionButtonPanelOptions;
    }
    // Options with the present label change nothing.
    void SetActionButtonPanelOptions(std::shared_ptr<Cubora::ActionButtonPanelOptions> options);
    void UpdateActionButton();
    // What the button acts on; may be null.
    Entity* EntitySelected() const;
    void SetEntitySelected(Entity* entity);
    void UseEntity() override;
    // The nearest entity under a point of the screen, or null.
    Entity* CheckHitTarget(Engine::Vector3 screenPos, float& distance, HitQuery query = {}) const;

    // --- Shooting and fishing
    bool IsShootFromBowBlockedByUi = false;
    void StopShooting();
    // One piece of ammunition of either kind, as a copy; null without any.
    std::shared_ptr<Item> GetShootingItem(ItemId projectileId1, ItemId projectileId2) const;
    void RaiseShooted(const std::shared_ptr<Item>& item, Engine::Vector3 shootPos, Engine::Vector3 angle,
                      Engine::Vector3 direction) {
        Shooted.Raise(item, shootPos, angle, direction);
    }
    void RaiseAnimationChanged(AnimantionType type, bool active) { AnimationChanged.Raise(type, active); }
    void UseFishingRod() override;
    void DrawFishingLine();
    // Null unless it is out.
    Cubora::Bobber* Bobber() const;

    // --- Taking and leaving things
    // As much of it as fits.
    void PickUp(DropableItem& item, const std::string& playerId);
    void RaisePickUp(const DropableItem& item, const std::string& playerId);
    // The longer a slot was held, in seconds, the more of its stack is dropped.
    void RequestDropOnHotbarViewerHold(const std::shared_ptr<Item>& item, float holdTime);
    void ThrowItems(std::vector<std::shared_ptr<Item>> items) override;
    void ClearInventory() override;
    // What was set aside at death comes back, or is scattered.
    void KeepItems(bool keep);  // spare
    bool HasDeadItems() const;  // spare

    // --- Life and death
    void Propel(Engine::Vector3 direction, float force) override;
    void ProduceImpactInternal(float value, Engine::Vector3 dir, const std::shared_ptr<Item>& item,
                               DamageType damageType, Entity* entityAttacker) override;
    void IncreaseExhaustionInternal(ExhaustionType exType) override;
    DamageType LastDamageType() const override;
    void OnDeath(DamageType causeOfDeath) override;
    void OnWorldSerializationCompleted(std::shared_ptr<ThreadTask> nextTask) override;
    void Resurrect() override;
    bool Deceased() const override { return _deceased; }
    void SetDeceased(bool value) override;

    // --- Beds
    bool InBed() const override;
    void SleepInBed(Vector3i bedPosition, SleepingFail fail) override;
    void PutPlayerToBed(Vector3i bedPosition, SleepingFail fail) override;
    void CancelSleep(bool success) override;
    void GetPlayerOutOfBed() override;
    void StopSleepRoutine();

    // --- The world around it
    // Saves the world, drops the chunks far from `respawnPos` and asks for those around the spawn position; then
    // `onComplete` runs, long before they are there.
    void DestroyWorld(Chunk2i respawnPos, std::function<void()> onComplete);
    void Rebuild(DimensionType dimType);
    bool IsEnteringPortal() const override { return _isEnteringPortal.load(std::memory_order_relaxed); }
    void SetIsEnteringPortal(bool value);
    void TeleportToAnotherDimension(DimensionType dimension);  // spare

    // --- Playing with others
    // Null but in hosted worlds.
    NetworkPlayerProxy* NetworkProxy() const { return _networkProxy; }
    void RegisterNetworkPlayerProxy(NetworkPlayerProxy* proxy) override;
    void InitializeDistributorUpgrade(const DistributorData& data) override;
    void PrepareForPeer2Peer() override;
    void PrepareForMultiplayerMiniGame() override;
    void EnterMinigameAfterDeathMode(bool activate) override;
    // Items are used up although the minigame's world may be creative.
    bool CanSpendResources() const { return _canSpendResources; }

private:
    using Stack = std::shared_ptr<Item>;
    struct Parts;

    // Set-up and teardown
    void SubscribeToGame();
    bool LoadRecord();
    void InitBody();
    void UpdateSpawnPosition();
    void PlaceAtStart();
    void InitInventory();
    void InitHands();
    void InitSurroundings();
    void ShowHud();
    void KeepDamagedRecordAside() const;
    void OnSeasonEventsInit(SeasonEventType type);
    void OnEjectedGame();

    // Ticks, frames and settings
    void AttachWorldEvents();
    void DetachWorldEvents();
    void OnTick(int64_t tickCount);
    void OnUpdated();
    void SetCurrentPosWorld(Vector3i value);
    void SetCurrentPosChunk(Vector3i value);
    void UpdateFog() const;
    void WorldOnOnChunkRenderer(Chunk*) { UpdateFog(); }
    void OnFieldOfViewChange(float fov) { _fieldOfView = fov; }
    void OnNickNameChanged(const std::string& nickName);
    void OnRenderDistanceChanged(int prev, int curr);
    void OnCamTypeChanged(int);
    void OnWeatherChanged(bool active);
    // Null while there is nobody to tell.
    NetworkBehaviourProxy* Peers() const;

    // The world, death and beds
    void OnWorldBuilded();
    void OnWorldDestroyed();
    void CorrectSpawnPosition();
    void DriveOffMonsters();
    void SpawnCompanions();
    void OnReceiveDamage(float damage, DamageType damageType);
    void DropExperience();
    void Respawn();
    void LeaveAfterDeath();
    void AskToRise();
    void ResetStats();
    void OnSleepStart();
    Engine::Routine FallingAsleep();
    void OnNetherPortalEntered(const PortalResult& inPortal);
    // False while the portal on the other side is still to be made.
    bool ContinuePortalTravel();
    void PutEverythingDown();
    // `safePosition` is where the player is found again when the program ends on the way.
    void LeaveDimension(Vector3i safePosition, Vector3i landing, DimensionType dimension);
    void OnPortalEnteredPostEvent(const PortalData& inPortal, const PortalResult& outPortal);
    void PortalEnteredPostActions(const PortalData& inPortal, const PortalResult& outPortal);
    void OnMinigameStateChanged(WorldState state);
    void ClearMinigame();

    // Hand and inventory
    UIElement ChooseAction();
    void OnItemSelected(const Stack& item, int slot);
    void OnHotbarItemRemoved(int slot);
    void OnItemRemoved(const Stack& item);
    void OnItemBroken(Item& item);
    void OnShieldBroken(ShieldType type, Stack item);
    void OnItemDroped(const Stack& item, int count);
    void OnItemToHotbarAdded(const Stack& item);
    void OnArmorEquiped(const Stack& removed, const Stack& equipped, ArmorChange change);
    void UpdateBackpackOnEquipArmor(const Stack& removed, const Stack& equipped);
    void OnQuestCompleted(const std::shared_ptr<Quest>& quest);
    // Where the item of this number lands when a list is scattered; none when it is lost.
    std::optional<Vector3i> ScatterCell(const Item& item, int index) const;

    // Of the template.
    Engine::Ref<NickNameViewer> _nickNameViewer;
    Engine::Ref<Engine::SceneObject> _cameraTemplate, _environmentTemplate;

    IServiceLocator* _container = nullptr;
    std::shared_ptr<Orbweave::PlayerData> _playerData;
    std::unique_ptr<Parts> _parts;
    std::string _playerId, _playerOfflineId, _nickname;
    NetworkPlayerProxy* _networkProxy = nullptr;

    mutable std::mutex _positionLock;
    Vector3i _currentWorldPos, _currentChunkPos;
    int _rotationIndex = 0;  // the yaw in steps
    std::optional<int> _slotInHand;
    std::atomic<int> _worldSize{0};
    std::atomic<float> _fieldOfView{0};
    std::atomic<bool> _isEnteringPortal{false};

    bool _deceased = false, _canSpendResources = false, _isFlyingDisabled = false, _gameToEnd = false;
    int _activateFlyCounter = 0;
    std::optional<DamageType> _causeOfDeath;  // while the death panel asks
    bool _enableCrosshair = false;
    std::shared_ptr<Cubora::ActionButtonPanelOptions> _actionButtonPanelOptions;
};

}  // namespace Vantor::Cubora
