#include "player/ClientPlayerController.h"

#include "entities/movement/MovementController.h"
#include "pending/Pending.h"
#include "player/avatar/CameraController.h"
#include "player/avatar/InputControllerStub.h"
#include "player/avatar/PlayerMob.h"

namespace Vantor::Cubora {

namespace {
class PendingPlayerMob : public PlayerMob {
    Cubora::MovementController& MovementController() const override {
        Pending("PlayerMob::MovementController");
        static Cubora::MovementController controller;
        return controller;
    }
    bool IsSneaking() const override {
        Pending("PlayerMob::IsSneaking");
        return false;
    }
    IEffectManager* Effects() const override {
        Pending("PlayerMob::Effects");
        Engine::ThrowMissing();
    }
    bool IsDead() const override {
        Pending("PlayerMob::IsDead");
        return false;
    }
    void RemoveLeadLine(bool) override { Pending("PlayerMob::RemoveLeadLine"); }
};
}  // namespace

void ClientPlayerController::InitBody(const std::string&, int, bool) {
    Pending("ClientPlayerController::InitBody");
    _playerMob = std::make_shared<PendingPlayerMob>();
    _playerMob->PlayerController = this;
}
void ClientPlayerController::SavePlayer() {
    Pending("ClientPlayerController::SavePlayer");
}
PlayerMob& ClientPlayerController::PlayerMob() const {
    Pending("ClientPlayerController::PlayerMob");
    return Engine::Need(_playerMob.get());
}
Backpack& ClientPlayerController::Backpack() const {
    Pending("ClientPlayerController::Backpack");
    Engine::ThrowMissing();
}
std::shared_ptr<Item> ClientPlayerController::ItemInHand() const {
    Pending("ClientPlayerController::ItemInHand");
    return nullptr;
}
void ClientPlayerController::UseItemInHand(bool, ItemAction, const BlockData&) {
    Pending("ClientPlayerController::UseItemInHand");
}
IPlayerStats* ClientPlayerController::PlayerStats() const {
    Pending("ClientPlayerController::PlayerStats");
    Engine::ThrowMissing();
}
void ClientPlayerController::SleepInBed(Vector3i, SleepingFail) {
    Pending("ClientPlayerController::SleepInBed");
}
PlayerLeashController& ClientPlayerController::Leash() const {
    Pending("ClientPlayerController::Leash");
    Engine::ThrowMissing();
}
IInputController* ClientPlayerController::InputController() const {
    Pending("ClientPlayerController::InputController");
    return &InputControllerStub::I();
}
Engine::Transform* ClientPlayerController::CameraTr() const {
    Pending("ClientPlayerController::CameraTr");
    return nullptr;
}
CameraController* ClientPlayerController::Camera() const {
    Pending("ClientPlayerController::Camera");
    return GetObject().GetComponentInChildren<CameraController>().Get();
}

}  // namespace Vantor::Cubora
