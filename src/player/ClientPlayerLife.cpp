// The local player's hurts, sleep, death and return, and the world that is built anew around it.
#include "common/Vector3Extension.h"
#include "engine/core/Engine.h"
#include "engine/core/Transform.h"
#include "entities/EntityData.h"
#include "entities/ai/IDropManager.h"
#include "entities/ai/SpawnManagerBase.h"
#include "entities/ai/spawning/FirstHerd.h"
#include "entities/effects/IEffectManager.h"
#include "entities/movement/MovementController.h"
#include "environment/DayNightTimeManager.h"
#include "environment/sky/CloudController.h"
#include "environment/sky/EnvironmentManager.h"
#include "environment/sky/FogController.h"
#include "frame/DebugVantor.h"
#include "frame/events/IEngineEvents.h"
#include "frame/records/Constants.h"
#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/ThreadProcessor.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "frame/texts/Localized.h"
#include "network/p2p/NetworkBehaviourProxy.h"
#include "player/CoinsController.h"
#include "player/avatar/CubeCursor.h"
#include "player/controllers/ClientPlayerParts.h"
#include "player/controllers/DestroyAllChunksTask.h"
#include "player/controllers/OpenGround.h"
#include "player/stats/DamageMeaning.h"
#include "services/GameAnalyticsController.h"
#include "shared/types/PlayerData.h"
#include "ui/LoadingScreenPanel.h"
#include "ui/UIManager.h"
#include "ui/hud/DeathPanelOptions.h"
#include "world/blocks/BlockHelper.h"
#include "world/generation/IGenerator.h"
#include "world/persistence/ISaveManager.h"
#include "world/storage/IWorld.h"
#include "world/storage/Standing.h"

namespace Vantor::Cubora {

namespace {

constexpr int ExperienceDroppedEachLevel = 7, MostExperienceDropped = 100;
constexpr float DeathCameraSpeed = 5;
constexpr float FallingAsleepTime = 3;  // seconds

// Also by a ladder, or by the edge of a block beside him.
bool IsCarried(const PlayerMob& body, Vector3i feet, IServiceLocator& container) {
    if (body.MovementController().State() == StateKind::Climb) return true;
    // The four corners of the body's radius are tried at the height below the feet. One solid
    // block under them is enough, so a player at an edge isn't taken for one in the air.
    const float reach = body.MovementController().Radius();
    for (const float x : {-reach, reach})
        for (const float z : {-reach, reach}) {
            const Vector3i column = RoundToV3i(body.Position() + Engine::Vector3(x, 0, z));
            if (VoxelPtr(container, {column.x, feet.y - 1, column.z}).IsCollider()) return true;
        }
    return false;
}

// While a guest was away, friends may have dug away what he stood on.
void ComeDown(ClientPlayerController& player, IServiceLocator& container) {
    const PlayerMob& body = player.PlayerMob();
    if (body.InSoarState() || body.Vehicle()) return;
    const Vector3i feet = player.CurrentPosWorld(), ground = Standing::Below(container, feet);
    if (ground == feet || IsCarried(body, feet, container)) return;
    player.Teleportation().TeleportTo(ground, {.dontRebuild = true});
    player.PlayerMob().ResetDamageFromFalling();  // he may have been on his way down
}

}  // namespace

// --- The world around it

void ClientPlayerController::DestroyWorld(Chunk2i respawnPos, std::function<void()> onComplete) {
    // The work waits for the main thread, and the world may have been left by then, which is why
    // self and its container are tested first.
    ScheduleToMainThread([self = Engine::Ref<ClientPlayerController>(this), respawnPos, onComplete] {
        if (!self || !self->_container) return;
        IServiceLocator& container = *self->_container;
        self->_parts->DataReader.KeepCompanions();
        container.GameData()->SetPlayerData(self->_playerData);
        // The task that destroys the chunks is passed to the save rather than started here, so
        // that the save has its chunks before they go. It carries onComplete with it.
        container.World()->SaveWorld(std::make_shared<DestroyAllChunksTask>(container, *self, respawnPos, onComplete));
    });
}

// Builds the world of a dimension around the spawn position in the record. The arrival ends in one
// of two places: here, when the world is still standing after BuildWorld, or in OnWorldBuilded,
// when that is called later.
void ClientPlayerController::Rebuild(DimensionType dimType) {
    _playerData->DimensionType = dimType;
    // Set before BuildWorld, so that OnWorldBuilded can tell an arrival from a mere change of
    // view.
    _parts->IsArriving = true;
    Teleportation().TeleportTo(_playerData->SpawnPosition, {.dontRebuild = true});
    _container->Generator()->DestroyLeftovers(*this);
    _container->Generator()->BuildWorld(*this);
    Teleportation().CanTeleport = true;
    // After a short way the world stays built, and nobody else would get the player out of a wall.
    if (!_container->World()->IsWorldBuilded() || IsEnteringPortal()) return;
    // The steps of an arrival are done here, so the flag is cleared, or OnWorldBuilded would do
    // them a second time.
    _parts->IsArriving = false;
    CorrectSpawnPosition();
    DriveOffMonsters();
    // Behind the columns that are leaving, since companions may leave with them.
    Schedule(
        [self = Engine::Ref<ClientPlayerController>(this)] {
            // The queued task only marks its turn; the creatures are spawned on the main thread,
            // with self tested there since time has passed.
            ScheduleToMainThread([self] {
                if (self && self->_container) self->SpawnCompanions();
            });
        },
        Priority::High);
}

void ClientPlayerController::OnWorldBuilded() {
    // A longer view builds the world anew too; then the record, as old as the last save, must not move anybody.
    const bool isArriving = std::exchange(_parts->IsArriving, false);
    Look({});
    InputController()->SetInGameplay(!PlayerStats()->IsDead() && UIManager::Instance().LetsPlayerMove());
    // When ContinuePortalTravel returns false, nothing below happens: the player isn't placed and
    // this call attaches no world events.
    if (IsEnteringPortal() && !ContinuePortalTravel()) return;
    PlayerMob().MovementController().UpdateInPlace();
    if (isArriving) {
        // The place comes first: the monsters, the companions and the first herd below are
        // reckoned from where the player stands.
        CorrectSpawnPosition();
        DriveOffMonsters();
        SpawnCompanions();
        const WorldData& world = _container->GameData()->WorldData;
        if (world.IsNew && world.GameType == GameType::Survival) SpawnFirstHerd(*_container, CurrentPosWorld());
        _parts->DataReader.HandOverRest();
        _container->CoinsController()->OnWorldEntered();
    }
    if (Rules::IsGuest(*_container->GameData())) ComeDown(*this, *_container);
    // Comes after the last step here that can move the player, so the camera starts where he ended
    // up.
    Engine::Need(CameraTr()).SetPosition(TrPosition());
    AttachWorldEvents();
}

void ClientPlayerController::OnWorldDestroyed() {
    InputController()->SetInGameplay(false);
    DetachWorldEvents();
}

// Down from the sky, or out of the ground.
void ClientPlayerController::CorrectSpawnPosition() {
    Orbweave::PlayerData& record = *_playerData;
    WorldData& world = _container->GameData()->WorldData;
    // A reference: what is assigned to spawn below changes the player's record, even where the
    // player himself isn't moved.
    Vector3i& spawn = record.SpawnPosition;
    // The world was creative when its player last left it.
    if (std::exchange(record.IsFlying, 0) && world.GameType == GameType::Survival)
        return Teleportation().TeleportTo(FindGroundBelow(*_container, spawn), {.dontRebuild = true});
    const Chunk* column = _container->World()->GetChunk(spawn);
    // A spawn at or above the limit gets its height from the column: a height of 70 gives 71, the
    // cell on top. A new world looks for open ground from there and keeps the cell if none is
    // found. Without a column the other branch is taken.
    if (spawn.y >= Constants::MAX_AVAILABLE_HEIGHT && column) {
        const Vector3i local = BlockHelper::WorldToBlockArrayPos(spawn);
        spawn.y = column->GetHeight(local.x, local.z) + 1;
        if (world.IsNew) spawn = FindOpenGround(*_container->World(), spawn).value_or(spawn);
        // The dead return in the upper world, where a height of the Nether means nothing.
        if (record.DimensionType == DimensionType::Upper) record.RespawnPosition = spawn;
    } else {
        // A blocked cell gives way to the nearest empty one in the record; the player himself is
        // moved only when he is on foot with no room where he stands now.
        if (!Teleportation().HasRoomForBody(spawn))
            spawn = BlockHelper::GetNearestEmptyBlock(spawn, false, true, *_container);
        if (PlayerMob().Vehicle() || Teleportation().HasRoomForBody(PlayerMob().VoxelPosition())) return;
    }
    const bool isSpectator = world.MultiplayerType == MultiplayerType::Spectator;
    // A spectator doesn't move the world's spawn; he is sent to it instead. Arrivals in other
    // dimensions leave it alone too.
    if (!isSpectator && record.DimensionType == DimensionType::Upper) world.WorldSpawnPosition = spawn;
    Teleportation().TeleportTo(isSpectator ? world.WorldSpawnPosition : spawn, {.dontRebuild = true});
    record.TeleportationIsInProgress = 0;
}

// Those that killed the player would do so again at once.
void ClientPlayerController::DriveOffMonsters() {
    // The exchange comes first, so the flag that Resurrect set is cleared in a shared world too,
    // where monsters are left alone.
    if (!std::exchange(_parts->IsRising, false) || Rules::IsShared(*_container->GameData())) return;
    _container->SpawnManager()->DisposeMonstersNear(CurrentPosWorld());
}

void ClientPlayerController::SpawnCompanions() {
    _parts->DataReader.ReleaseCompanions();
    const Vector3i cell = RoundToV3i(TrPosition());
    // A copy is walked, since spawning a companion may change the list in the record.
    for (const EntityDataBuf& stored : std::vector(_playerData->PlayerMobs)) {
        // Inside the loop, so a creature that fails is logged and the next ones still come.
        try {
            EntityData creature = EntityData::FromBuf(stored);
            // The world is also built anew around those who are still there.
            if (_container->SpawnManager()->GetEntity(creature.Guid)) continue;
            creature.Pos = cell;
            // Also while the spawn manager still rests, as after a death far away.
            _container->SpawnManager()->SpawnEntity(_container->World()->GetChunk(cell), creature,
                                                    {.stored = true, .companion = true});
        } catch (const std::exception&) {
            DebugVantor::LogException();
        }
    }
}

void ClientPlayerController::SetIsEnteringPortal(bool value) {
    _isEnteringPortal = value;
    // Kept in the record too, so a save during the journey knows of it; CorrectSpawnPosition
    // clears that copy once the player is placed.
    _playerData->TeleportationIsInProgress = value;
}

// --- Hurts

void ClientPlayerController::ProduceImpactInternal(float value, Engine::Vector3 dir, const Stack& item,
                                                   DamageType damageType, Entity* entityAttacker) {
    _parts->Damage.ProduceImpact({value, dir, item.get(), damageType, entityAttacker});
}

DamageType ClientPlayerController::LastDamageType() const {
    return _parts->Damage.LastDamageType();
}

void ClientPlayerController::Propel(Engine::Vector3 direction, float force) {
    PlayerMob().Propel(direction, force);
}

void ClientPlayerController::IncreaseExhaustionInternal(ExhaustionType exType) {
    if (!IsEnteringPortal()) PlayerStats()->IncreaseExhaustion(exType);
}

// What needs an answer closes the panels.
void ClientPlayerController::OnReceiveDamage(float, DamageType type) {
    // These kinds leave an open panel alone. The rest bring the living back to the main panel; the
    // dead are left to AskToRise, which closes the panels itself.
    const bool isCreeping = type == DamageType::None || type == DamageType::Hunger || type == DamageType::Suffocation ||
                            type == DamageType::AfterBurning;
    if (!isCreeping && !PlayerStats()->IsDead()) UIManager::Instance().ReturnToMainPanel();
}

// --- Death

void ClientPlayerController::OnDeath(DamageType causeOfDeath) {
    InputController()->SetInGameplay(false);
    Leash().UnleashAll();
    _parts->Eating.StopEating();
    BuildManager()->StopDig();
    HandsController()->SetItem(nullptr);
    HandsController()->ShieldController().DeactivateShield();
    HandsController()->ShowShieldLeft(false);
    PlayerMob().OnDeath();
    Camera()->OnBow(false, 1);
    UpdateActionButton();
    _parts->Suffocation.HideBlock();
    // Before SavePlayer below: the orb lies in the world, and the saved record must no longer hold
    // that experience.
    DropExperience();
    InputController()->ResetInput();
    PlayerMob().ResetFireState();
    PlayerMob().Effects()->ResetAllEffects();
    SavePlayer();

    // Runs when the camera's flight around the dead has ended, so the player or his container may
    // be gone and are tested.
    auto save = [self = Engine::Ref<ClientPlayerController>(this), causeOfDeath] {
        if (!self || !self->_container) return;
        self->_causeOfDeath = causeOfDeath;
        IServiceLocator& container = *self->_container;
        // The host keeps his record.
        if (Rules::IsGuest(*container.GameData())) return self->OnWorldSerializationCompleted(nullptr);
        self->SavePlayer();  // a purchase may have arrived since
        // A guest has left above, straight to OnWorldSerializationCompleted, which asks him to
        // rise; the others have the world written first.
        container.SaveManager()->SerializeWorld(container, *container.GameData(), self.Get(), nullptr, false);
    };
    Camera()->SpiralMoveAroundPoint(
        *Head(), {.startSpeed = DeathCameraSpeed, .slowMo = true, .hideUI = true, .onComplete = save});
}

void ClientPlayerController::DropExperience() {
    // Level 3 drops 21, level 14 drops 98, and from level 15 on (105) the cap of 100 holds. Level
    // 0 leaves no orb, but the experience is wiped all the same.
    const int experience = std::min(PlayerStats()->Level() * ExperienceDroppedEachLevel, MostExperienceDropped);
    if (experience > 0) _container->DropManager()->DropItem(CurrentPosWorld(), ItemSet::GetXpOrbItem(experience));
    PlayerStats()->WipeExperience();
}

// The dead player is saved: the death panel follows.
void ClientPlayerController::OnWorldSerializationCompleted(std::shared_ptr<ThreadTask> nextTask) {
    if (nextTask) ThreadProcessor::Instance().AddTask(std::move(nextTask));
    GameAnalyticsController::Instance().SetPlayerDeath(_container->EngineEvents()->Time());
    AskToRise();
}

void ClientPlayerController::AskToRise() {
    const Engine::Ref<ClientPlayerController> self(this);
    auto options = std::make_shared<DeathPanelOptions>();
    // The cause is set when the camera's flight ends and reset by Resurrect; without one the text
    // for None is shown.
    options->MessageText = Helper::GetCauseOfDeath(_causeOfDeath.value_or(DamageType::None), "");
    options->OkButtonText = Capitals(Localized(UIElement::RespawnButton));
    options->OkButtonAction = [self] { self->Respawn(); };
    options->CancelButtonText = Localized(UIElement::MainMenuButton);
    options->CancelButtonAction = [self] { self->LeaveAfterDeath(); };
    // Clears away open panels before the death panel is shown, not after, or that one would be
    // closed too.
    UIManager::Instance().ReturnToMainPanel();
    UIManager::Instance().Show(PanelType::DeathPanel, options);
}

void ClientPlayerController::Respawn() {
    UIManager::Instance().LoadingScreenPanel().OpenBlocker(Localized(UIElement::PleaseWait), CancelStrategy::None);
    GameAnalyticsController::Instance().SetPlayAfterDeath();
    UIManager::Instance().RaiseBackClicked(false);
    Resurrect();
}

void ClientPlayerController::LeaveAfterDeath() {
    PlayerMob().Effects()->ResetAllEffects();
    // Leaving without rising still sets the record to the respawn place in the upper world, so
    // that the record gives this, and not the place of death, as the spawn.
    _playerData->DimensionType = DimensionType::Upper;
    _playerData->SpawnPosition = _playerData->RespawnPosition;
    _container->LeaveWorldRequest();
}

void ClientPlayerController::Resurrect() {
    _causeOfDeath.reset();
    const WorldData& world = _container->GameData()->WorldData;
    const Vector3i respawn = _playerData->RespawnPosition;
    const bool isSpectator = world.MultiplayerType == MultiplayerType::Spectator;
    if (!isSpectator) _playerData->SpawnPosition = respawn;
    const Vector3i place = isSpectator ? world.WorldSpawnPosition : respawn;
    // The save on the way keeps where the living stand. The dead lie in their own dimension until it is gone.
    if (PlayerMob().IsDead())
        SetCurrentPosWorld(place);
    else
        Teleportation().TeleportTo(place, {.dontRebuild = true});
    HandsController()->ShowShieldLeft(true);
    // Read and cleared by DriveOffMonsters once the player has been placed again.
    _parts->IsRising = true;
    // The old world goes first: ResetStats is the onComplete of its destruction, so the player is
    // brought back to life only then. The chunk is named in the upper world, whatever dimension he
    // died in.
    DestroyWorld(BlockHelper::WorldToChunk2iPosition(respawn, static_cast<int16_t>(DimensionType::Upper)),
                 [self = Engine::Ref<ClientPlayerController>(this)] { self->ResetStats(); });
}

void ClientPlayerController::ResetStats() {
    PlayerMob().OnResurrect();
    // The flight around the dead left the view turned to the ground.
    SyncFaceDirectionOfPlayerMobAndCamera(SyncDirType::CameraDirToPlayerMobDir);
    // Must precede the copy of Health into HealthLevel below, or friends would be sent the health
    // of the dead.
    PlayerStats()->RestoreParametersAfterDeath();
    // While the land is still being built, whoever holds a key would walk away from here unseen.
    InputController()->SetInGameplay(_container->World()->IsWorldBuilded());
    // Friends see him rise.
    _playerData->HealthLevel = PlayerStats()->Health();
    if (Rules::IsShared(*_container->GameData()) && Peers()) Peers()->UpdateStatePlayerData(*_playerData);
}

void ClientPlayerController::SetDeceased(bool value) {
    if (std::exchange(_deceased, value) == value) return;
    if (value) {
        BuildManager()->CubeCursor->Hide();
        Hand()->SetItem(nullptr);
        BuildManager()->StopDig();
    }
    // Works both ways: the hand comes back when the value is cleared, but the item and cursor
    // taken away above are not restored here.
    HandsController()->FpHand().SetIsEnable(!value);
    DeceasedChanged.Raise(value);
}

// --- Beds

bool ClientPlayerController::InBed() const {
    return _parts->Sleeping.InBed;
}
void ClientPlayerController::SleepInBed(Vector3i bedPosition, SleepingFail fail) {
    _parts->Sleeping.SleepInBed(bedPosition, fail);
}
void ClientPlayerController::PutPlayerToBed(Vector3i bedPosition, SleepingFail fail) {
    _parts->Sleeping.PutPlayerToBed(bedPosition, fail);
}
void ClientPlayerController::CancelSleep(bool success) {
    _parts->Sleeping.CancelSleep(success);
}
void ClientPlayerController::GetPlayerOutOfBed() {
    _parts->Sleeping.GetPlayerOutOfBed();
}

void ClientPlayerController::OnSleepStart() {
    // A routine that is still running is kept, so that two of them don't darken the sky together.
    if (!_parts->SleepRoutine) _parts->SleepRoutine = StartRoutine(FallingAsleep());
}

void ClientPlayerController::StopSleepRoutine() {
    if (_parts->SleepRoutine) StopRoutine(std::exchange(_parts->SleepRoutine, {}));
}

Engine::Routine ClientPlayerController::FallingAsleep() {
    // Counts down frame by frame: with 0.5 s a frame, left runs 2.5, 2, 1.5, 1, 0.5 and stops at
    // 0, which makes five turns. It also stops once the container is gone.
    for (float left = FallingAsleepTime - Engine::Clock::Delta(); left > 0 && _container;
         left -= Engine::Clock::Delta()) {
        DayNightTimeManager& sky = *_container->DayNightTime();
        sky.FallAsleep();
        EnvironmentManager()->Clouds()->FallAsleep();
        EnvironmentManager()->FogController()->FallAsleep();
        Camera()->FallAsleep();
        PlayerMob().SetLight(ModelLight::OfSky(sky.SkyLightLevelNormalized()));
        co_yield Engine::NextFrame;
    }
    // Cleared at the natural end as well, or OnSleepStart would take the finished routine for a
    // running one.
    _parts->SleepRoutine = {};
}

}  // namespace Vantor::Cubora
