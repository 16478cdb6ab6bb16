/*
 * Moves the local player between standing and lying, keeping body, view, camera and hand in step.
 * SleepInBed is the way in: it leads to an explosion, a refusal or, once the bed manager and the
 * bed know of the sleeper, to the pose set by PutPlayerToBed. The rotations of body and camera are
 * saved on the way in, and CancelSleep puts them back through GetPlayerOutOfBed and the camera.
 */
#include "player/controllers/PlayerSleepingController.h"

#include "common/Utils.h"
#include "entities/IVehicle.h"
#include "environment/DayNightTimeManager.h"
#include "environment/sky/EnvironmentManager.h"
#include "frame/services/IServiceLocator.h"
#include "player/ClientPlayerController.h"
#include "player/avatar/CameraController.h"
#include "player/avatar/PlayerGo.h"
#include "player/avatar/PlayerMob.h"
#include "player/avatar/hands/FPHandController.h"
#include "player/avatar/hands/HandsController.h"
#include "shared/types/PlayerData.h"
#include "tileentities/BedManager.h"
#include "tileentities/ITileEntityManager.h"
#include "tileentities/parts/SleepManager.h"
#include "ui/UIManager.h"
#include "ui/menu/Menus.h"
#include "world/processes/ExplosionManager.h"

namespace Vantor::Cubora {

namespace {

constexpr float BedExplosionPower = 5, MattressHeight = 0.3f, OnTheBack = 270;

// A sleeper looks towards the foot.
float SleeperYaw(const Bed& bed) {
    // Indexed by the direction of the bed, so the order must follow that enum: direction 1 gives a
    // yaw of 270 degrees.
    constexpr float Yaws[] = {0, 270, 180, 90};
    return Yaws[static_cast<size_t>(bed.WorlDirection())];
}

}  // namespace

void PlayerSleepingController::SleepInBed(Vector3i bedPos, SleepingFail fail) {
    // Comes before the outcome is known, so a rider is off the vehicle even if the bed then
    // explodes or refuses.
    if (IVehicle* vehicle = _player.PlayerMob().Vehicle()) vehicle->RemoveCreature(_player.PlayerMob());
    if (_player.PlayerData()->DimensionType != DimensionType::Upper) return BlowUp(bedPos);

    const std::shared_ptr<Bed> bed = _container.TileEntityManager()->GetBed(bedPos);
    if (!bed) return;
    if (fail != SleepingFail::None) {
        Menus::ShowPopUp(SleepManager::GetTextForSleepFailReason(fail));
        return PutPlayerToBed(bedPos, fail);
    }
    // Going on while lying would save the sleeper's look as the one to return to.
    if (InBed) return;

    Beds().Sleep(_player);
    bed->PutPlayer(_player);
    UIManager::Instance().Show(PanelType::SleepPanel);
    PutPlayerToBed(bedPos, fail);
    // Must be read before SetLook turns the camera, or CancelSleep would restore the view from the
    // bed.
    _cameraBeforeBedRotation = _player.Camera()->GetTransform().LocalRotation();
    _player.Camera()->SetLook(SleeperYaw(*bed));
}

void PlayerSleepingController::BlowUp(Vector3i bedPos) {
    Beds().DestroyBed(bedPos);
    _container.ExplosionManager()->ActivateController().Explosion(Utils::ToV3(bedPos), BedExplosionPower,
                                                                  {.IsFlammable = true, .Causer = &_player});
}

void PlayerSleepingController::PutPlayerToBed(Vector3i bedPos, SleepingFail fail) {
    if (InBed) return ShowHand(false);
    const std::shared_ptr<Bed> bed = _container.TileEntityManager()->GetBed(bedPos);
    if (bed) _player.PlayerData()->RespawnPosition = bed->RespawnPosition();
    if (!bed || fail != SleepingFail::None) return ShowHand(true);

    InBed = true;
    PlayerMob& body = _player.PlayerMob();
    PlayerGo& view = *body.PlayerGo();
    const float yaw = SleeperYaw(*bed);
    _playerBeforeBedRotation = body.Rotation();
    view.ResetAnimations();
    body.SetPosition(Utils::ToV3(bed->WorldPos()) + Engine::Vector3::Up * MattressHeight);
    body.SetRotation(Engine::Quat::Euler(0, yaw, 0));
    view.GetTransform().SetPosition(body.Position());
    // Only the view is tipped onto its back; the body keeps a plain yaw.
    view.GetTransform().SetRotation(Engine::Quat::Euler(OnTheBack, yaw, 0));
    view.SetEnabled(false);
    ShowHand(false);
}

// The argument is ignored: waking takes the same steps whether the sleep succeeded or not.
void PlayerSleepingController::CancelSleep(bool) {
    _player.StopSleepRoutine();
    GetPlayerOutOfBed();
    if (const std::shared_ptr<Bed> bed = GetBed()) bed->GetUpPlayer();
    const Engine::Vector3 look = _cameraBeforeBedRotation.EulerAngles();
    _player.Camera()->SetLook(look.y, look.x);

    DayNightTimeManager& sky = *_container.DayNightTime();
    sky.CancelSleep();
    // Takes the state that the sky has after its own cancel, so the two calls can't be swapped.
    _player.EnvironmentManager()->CancelSleep(sky.State());
    _player.PlayerMob().SetLight(ModelLight::OfSky(sky.SkyLightLevelNormalized()));
}

void PlayerSleepingController::GetPlayerOutOfBed() {
    // Tests and clears the flag at once, so a second call can't lift the player by another block.
    if (std::exchange(InBed, false)) {
        PlayerMob& body = _player.PlayerMob();
        body.SetPosition(body.Position() + Engine::Vector3::Up);
        body.SetRotation(_playerBeforeBedRotation);
        body.PlayerGo()->SetEnabled(true);
    }
    ShowHand(true);
}

std::shared_ptr<Bed> PlayerSleepingController::GetBed() const {
    for (const std::shared_ptr<Bed>& bed : Beds().All())
        if (bed->InteractPlayerController() == &_player) return bed;
    return nullptr;
}

BedManager& PlayerSleepingController::Beds() const {
    return *_container.TileEntityManager()->BedManager();
}

void PlayerSleepingController::ShowHand(bool shown) const {
    _player.HandsController()->FpHand().SetIsEnable(shown);
}

}  // namespace Vantor::Cubora
