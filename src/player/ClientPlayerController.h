#pragma once
#include "engine/core/Component.h"
#include "player/IClientPlayerController.h"

namespace Vantor::Cubora {

class IServiceLocator;
class TextureAnimator;

// The player of this device.
class ClientPlayerController : public Engine::Component, public IClientPlayerController {
public:
    void Init(IServiceLocator* container, const std::string& id, const std::string& nickName, int gender,
              bool canWrite);

    std::string PlayerId() const override;
    void SavePlayer() override;
    Cubora::PlayerMob& PlayerMob() const override;
    Cubora::Backpack& Backpack() const override;
    std::shared_ptr<Item> ItemInHand() const override;
    void UseItemInHand(bool build, ItemAction itemAction, const BlockData& onWhichUsed) override;
    IPlayerStats* PlayerStats() const override;
    void SleepInBed(Vector3i bedPosition, SleepingFail fail) override;
    PlayerLeashController& Leash() const override;
    IInputController* InputController() const override;
    CameraController* Camera() const override;
    // The eyes that the player looks through: the body's, or a blueprint's camera.
    virtual Engine::Transform* CameraTr() const;

private:
    void InitBody(const std::string& nickName, int gender, bool canWrite);

    std::string _playerId;
    std::shared_ptr<TextureAnimator> _textureAnimator;
};

}  // namespace Vantor::Cubora
