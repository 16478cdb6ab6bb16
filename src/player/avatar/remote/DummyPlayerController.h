#pragma once

#include <mutex>

#include "engine/core/Component.h"
#include "player/INetworkPlayer.h"

namespace Vantor::Cubora {

class NetworkBehaviourProxy;
class NetworkPlayerProxy;
class RemotePlayerMob;
class SpectatorGO;

// A player on another device, as this one shows it: its body goes where the network says, and does what is told here.
// Made from the template WorldObjects::DummyPlayer. Main thread.
class DummyPlayerController : public Engine::Component, public virtual INetworkPlayer {
public:
    DummyPlayerController();
    ~DummyPlayerController() override;

    // The player in the session. Set it before Init.
    NetworkPlayerProxy* Proxy = nullptr;
    // The player's voice in the network; null while there is none.
    NetworkBehaviourProxy* Peers() const;

    void Init(const std::string& id, const std::string& nickName, int gender, int skin);
    void OnDestroy() override;
    // It has arrived at its place in the world.
    bool IsReady() const { return _isReady; }
    // For the session, which moves it as that player's camera moves.
    Engine::Transform& CameraTransform() const { return *_cameraTransform; }
    SpectatorGO& Body() const { return *_body; }

    // --- What the player does
    // Until half a second after the last call, since nobody tells when a dig ends.
    void PlayDigAnimation();
    void PlayAttackAnimation();
    void PlayPutAnimation();
    void EnableBow(bool isShooting, float charge);
    void ShowMessage(const std::string& message);
    void SetCameraInverseMode(bool value);

    // --- What the player wears; null takes off
    // From 0, the boots, to 3, the helmet. Others aren't shown.
    void UpdateArmor(int index, const Item* item);
    void UpdateShield(std::shared_ptr<Item> item);
    void TakeItemInHand(std::shared_ptr<Item> item) override;
    void EnableQuiver(bool enable);  // spare

    // --- INetworkPlayer
    std::string PlayerId() const override { return _playerId; }
    std::string Nickname() const override { return _nickname; }
    void SetNickname(const std::string& value) override;
    Vector3i CurrentPosWorld() const override;
    Vector3i CurrentPosChunk() const override;
    void UpdateCurrentPosition();
    int WorldSize() const override { return 5; }
    Engine::Vector3 TrPosition() const override;
    Engine::Quat TrRotation() const override;
    LivingCreature* Creature() const override;
    Orbweave::PlayerData* PlayerData() const override { return _playerData.get(); }
    // The player's own device does.
    void SavePlayer() override {}

private:
    void MakeBody();
    void MakeCreature();
    void OnEjectedGame();
    bool IsInThisDimension() const;
    bool IsDead() const;
    bool IsAroundCamera() const;
    void DressBody();
    void AttachWorldEvents();
    void DetachWorldEvents();
    void OnTick(int64_t) { UpdateCurrentPosition(); }
    void OnLateFrame();
    void FollowEntity(const NetworkBehaviourProxy& entity);
    void Arrive();
    void SetPosition(Vector3i& stored, Vector3i value, Engine::Event<INetworkPlayer*, Vector3i, Vector3i>& changed);

    std::string _playerId, _nickname;
    int _skin = 0;
    std::shared_ptr<Orbweave::PlayerData> _playerData;
    Engine::Ref<SpectatorGO> _body;
    std::unique_ptr<RemotePlayerMob> _creature;
    Engine::Ref<Engine::Transform> _cameraTransform;
    mutable std::mutex _positionLock;
    Vector3i _currentWorldPos, _currentChunkPos;
    Engine::Vector3 _prevPosition;
    float _digsUntil = 0;
    bool _isReady = false;
};

}  // namespace Vantor::Cubora
