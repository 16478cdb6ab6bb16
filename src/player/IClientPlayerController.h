#pragma once

#include <vector>

#include "engine/core/Object.h"
#include "player/IPlayerController.h"
#include "player/IStation.h"
#include "shared/types/Team.h"

namespace Vantor::Cubora {

struct ActionButtonPanelOptions;
class BuildManager;
class CameraController;
class CreativeBackpack;
class CreativeBackpackFiller;
class EnvironmentManager;
class HandsController;
class IInputController;
class PlayerLeashController;

// What only the player of this device has.
class IClientPlayerController : public virtual IPlayerController {
public:
    ~IClientPlayerController() override = default;

    // Each is null until the player's Init has made it.
    virtual CameraController* Camera() const = 0;
    virtual IInputController* InputController() const = 0;
    virtual Cubora::EnvironmentManager* EnvironmentManager() const = 0;
    virtual Cubora::HandsController* HandsController() const = 0;
    virtual Cubora::BuildManager* BuildManager() const = 0;
    // Null but in creative worlds.
    virtual Cubora::CreativeBackpack* CreativeBackpack() const = 0;
    virtual const Cubora::CreativeBackpackFiller& CreativeBackpackFiller() const = 0;  // spare
    virtual PlayerLeashController& Leash() const = 0;

    // Turns body and camera.
    virtual void LookAtTarget(Engine::Vector3 position) = 0;

    // What the action button offers; null until the first tick.
    virtual std::shared_ptr<Cubora::ActionButtonPanelOptions> ActionButtonPanelOptions() const = 0;
    virtual bool EnableCrosshair() const = 0;
    virtual void UseFishingRod() = 0;
    // Does what the creature or vehicle in view offers.
    virtual void UseEntity() = 0;

    // The one that the player used last; nothing lies on it once its panel is closed.
    Engine::Ref<IStation> Station;

    // Backpack and armour.
    virtual void ClearInventory() = 0;
    // A guest has the things of this record, and nothing else: what he did since it was written is lost.
    virtual void TakeBack(const Orbweave::PlayerData& record) = 0;
    // Takes the stacks out of the backpack and scatters them around the player.
    virtual void ThrowItems(std::vector<std::shared_ptr<Item>> items) = 0;

    // --- Minigames
    Orbweave::Team Team = Orbweave::Team::None;
    virtual DamageType LastDamageType() const = 0;
    virtual void PrepareForMultiplayerMiniGame() = 0;
    virtual void EnterMinigameAfterDeathMode(bool activate) = 0;

    Engine::Event<bool> FlyActivated;
    Engine::Event<bool> SneakActivated;
    Engine::Event<const std::shared_ptr<Cubora::ActionButtonPanelOptions>&> ActionButtonStateChanged;
    Engine::Event<bool> CrosshairEnabled;
};

}  // namespace Vantor::Cubora
