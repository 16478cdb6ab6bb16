#pragma once
#include "blueprints/camera/CameraTerrain.h"
#include "blueprints/camera/IBlueprintCameraController.h"
#include "player/avatar/input/IControllable.h"
#include "shared/types/Vector2i.h"

namespace Engine {
class Transform;
}

namespace Vantor::Cubora {

class BlueprintCamera;
class BlueprintMarker;
class ClientPlayerController;

enum class CameraMode : int32_t { Make = 0, Place = 1, Snapshot = 2 };

// Moves a pivot over the terrain with the marker below it, and looks at it from as far as the blocks around allow.
class BlueprintCameraController : public IBlueprintCameraController, public Engine::Subscriber {
public:
    BlueprintCameraController(IServiceLocator* container, ClientPlayerController* player);
    ~BlueprintCameraController() override;

    // How many blocks the pivot may go from the player.
    static int GetMaxCameraOffset(int renderDistance);

    bool Enabled() const override { return _enabled; }
    Engine::Camera* Camera() const override;
    IBlueprintMarker* Marker() const override;
    BlueprintAnimation* Animation() const override { return _animation.get(); }
    IControllable& Controls() override { return _controls; }

    void StartMake() override;
    void StartPlace(Blueprint& blueprint) override;
    void FinishPlace(std::shared_ptr<Blueprint> blueprint, bool instant) override;
    Engine::Ref<Engine::RenderTarget> EnableSnapshotCamera() override;
    void Disable() override;
    void VerticalMove(int direction) override;
    void Zoom(int direction) override;

private:
    using Vector2 = Engine::Vector2;
    using Vector3 = Engine::Vector3;

    class CameraControls : public IControllable {
    public:
        explicit CameraControls(BlueprintCameraController& owner) : _owner(owner) {}

        void Look(Vector2 delta) override { _owner.Look(delta); }
        void Move(Vector2 dir) override;
        void MoveVertical(int dir, InputEventType inputEventType) override;

    private:
        BlueprintCameraController& _owner;
    };

    Engine::Transform& Pivot() const;
    Engine::Transform& Anchor() const;
    float MaxSize() const;
    float Distance() const;
    void SetDistance(float distance);

    void SetEnabled(bool enabled);
    void Enable(CameraMode mode, Vector3 offset);
    void OnEjectedGame();

    void OnUpdate();
    void OnLateUpdate();
    void StayInTheOpen();
    void MovePivot();
    bool AllowMoveCameraTowardsPlayer(Vector3 movement, Vector3 target) const;
    void MoveCamera();
    void ZoomCamera();
    void PlaceSelection();
    void Look(Vector2 delta);
    void Turn(float pitch, float yaw);
    CameraTerrain::DistanceRange RecomputeMaxY();
    void FixCameraPosition();
    void BringPlayerToMarker();

    IServiceLocator* _container;
    Engine::Ref<ClientPlayerController> _player;
    CameraTerrain _terrain;
    CameraControls _controls{*this};
    Engine::Ref<BlueprintCamera> _rig;
    Engine::Ref<BlueprintMarker> _marker;
    std::unique_ptr<BlueprintAnimation> _animation;

    bool _enabled = false;
    CameraMode _cameraMode = CameraMode::Make;
    Vector3 _playerPos;  // when it was enabled
    Vector2 _dir;        // this frame's input
    float _pitch = 0, _yaw = 0;
    Vector2i _markerOffset;
    // The pivot's height.
    float _targetY = 0, _velocityY = 0;
    bool _overrideMaxY = false;  // chosen by the player, not by the terrain
    // The anchor's distance; the desired one counts for the snapshot alone.
    float _targetCamY = 0, _desiredCamY = 0, _velocityCamY = 0;
    int _extraZoomDistance = 0;
    Vector3 _trPos;    // where the anchor should be
    Vector3 _openPos;  // where it was outside of blocks last
};

}  // namespace Vantor::Cubora
