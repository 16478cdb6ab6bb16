#pragma once
#include "blueprints/camera/IBlueprintMarker.h"
#include "engine/core/Component.h"
#include "engine/graphics/Renderer.h"
#include "shared/types/BlockData.h"

namespace Vantor::Cubora {

class IServiceLocator;

// A grid box, with the top view of a blueprint that is being placed on its floor; red where it may not be, orange where
// it would replace a building. Its edges show faintly through what hides them.
class BlueprintMarker : public Engine::Component, public IBlueprintMarker {
public:
    void Fields(Engine::FieldList& fields) override;

    // The pivot of the camera, whose yaw tells depth from width.
    void SetCamera(Engine::Transform& pivot) { _camera = &pivot; }
    // To place the blueprint; without one, to make one.
    void Init(Engine::Vector3 position, IServiceLocator& container, Blueprint* blueprint);
    // With its bottom row at this cell, which lies on the `surface` block.
    void Place(Vector3i cell, const BlockData& surface);
    int MaxSize() const { return std::max({_size.x, _size.y, _size.z}); }
    float HalfHeight() const { return float(_size.y) / 2; }

    Engine::Vector3 Position() const override { return GetTransform().Position(); }
    Vector3i Size() const override { return _size; }
    Vector3i SizeInView() const override;
    Blueprint::Rotation Rotation() const override { return _rotation; }
    Vector3i Origin() const override;
    bool Valid() const override { return _valid; }
    bool CoversBuildings() const override { return _coversBuildings; }
    void SetActive(bool active) override { GetObject().SetActive(active); }
    void Rotate() override;
    void SizeXZ(int delta, bool horizontal) override;
    void SizeY(int delta) override;
    std::shared_ptr<Blueprint> CaptureBlueprint() const override;

private:
    bool IsCrosswise() const;
    bool IsWidthAlongX() const;
    Vector3i Turned(Vector3i offset) const;
    void SetRotation(Blueprint::Rotation rotation);
    void Resize(Vector3i size);
    void ShowTopView(Blueprint& blueprint);
    void AdjustPosition();
    void CheckVolume();
    bool CheckSelectionValidPlace();
    bool IsColumnFree(Vector3i bottom, const std::vector<Vector3i>& playerCells);
    bool CheckSelectionInRange() const;
    void SetValid(bool valid);

    Engine::Ref<Engine::MeshRenderer> _box, _topView;

    IServiceLocator* _container = nullptr;
    Engine::Ref<Engine::Transform> _camera;
    Vector3i _storedCenter, _size;
    Blueprint::Rotation _rotation = Blueprint::Rotation::Degree0;
    bool _isPlaceMode = false, _valid = false, _coversBuildings = false;
    float _lastPlaceTime = 0;
};

}  // namespace Vantor::Cubora
