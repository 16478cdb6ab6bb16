/*
 * Shows a piece through two orthographic cameras: one draws a live picture from a chosen side, the
 * other takes a still icon. SetMesh puts the piece on the stage and has to come before CreateIcon,
 * which frames the mesh it finds there. The grids around the piece belong to the picture only.
 */
#include "ui/inventory/furniture/FurniturePreview.h"

#include "engine/core/SceneObject.h"

namespace Vantor::Cubora {

namespace {

constexpr Engine::Vector3 MiddleOfCube{0.5f, 0.5f, 0.5f};
// With an orthographic camera the distance does not change the size; it only has to keep the
// camera outside the cube.
constexpr float CameraDistance = 10;
// The cube's front is its side towards +x; from above, that lies at the bottom of the picture.
constexpr Engine::Vector3 AwayFromFront{-1, 0, 0};
// Half the picture's height, in edges of the cube: it needs more room when it is seen across a corner.
constexpr float StraightView = 0.58f, CornerView = 0.88f;
constexpr float IconMargin = 1.06f;

}  // namespace

REGISTER_COMPONENT(FurniturePreview);

void FurniturePreview::Fields(Engine::FieldList& fields) {
    fields("meshRenderer", _meshRenderer)("camera2D", _camera2D)("iconCamera", _iconCamera);
    fields("sides", _sides)("iconSize", _iconSize);
}

void FurniturePreview::SetMesh(Engine::Ref<Engine::Mesh> mesh, std::vector<Engine::Ref<Engine::Material>> materials,
                               int size) {
    _meshRenderer->SetMesh(std::move(mesh));
    _meshRenderer->SetMaterials(std::move(materials));
    for (const auto& side : _sides) side->SetCellCount(size);
}

void FurniturePreview::SetViewDirection(Engine::Vector3 direction) {
    direction = direction.Normalised();
    // A vertical view is parallel to Up, which then cannot tell where the top of the picture is.
    const bool looksDown = direction.x == 0 && direction.z == 0;
    const bool isStraight = looksDown || direction.y == 0;
    Engine::Transform& eye = _camera2D->GetTransform();
    // Looking straight down, (0, -1, 0), puts the camera at (0.5, 10.5, 0.5).
    eye.SetLocalPosition(MiddleOfCube - direction * CameraDistance);
    eye.SetLocalRotation(Engine::Quat::LookRotation(direction, looksDown ? AwayFromFront : Engine::Vector3::Up));
    // The size counts in world units, so it has to follow the stage's scale.
    _camera2D->SetOrthographicSize((isStraight ? StraightView : CornerView) * GetTransform().LocalScale().y);
}

Engine::Ref<Engine::Texture> FurniturePreview::CreatePicture(int side) {
    const auto target = Engine::Make<Engine::RenderTarget>(side, side);
    target->SetFilterMode(Engine::Texture::Filter::Bilinear);
    _camera2D->SetTarget(target);
    return target;
}

void FurniturePreview::AimIconCamera() {
    if (!_meshRenderer->GetMesh()) return;
    const Engine::Box piece = _meshRenderer->Bounds();
    Engine::Transform& eye = _iconCamera->GetTransform();
    eye.SetPosition(piece.centre - eye.Forward() * CameraDistance * GetTransform().LocalScale().y);
    // Half the box's length as measured along the axis: extents (0.5, 0.25, 0.5) and the axis
    // (0.71, 0, -0.71) give 0.71, and with the margin a size of 0.75.
    const auto reach = [&](Engine::Vector3 axis) { return Engine::Dot(Engine::Max(axis, -axis), piece.extents); };
    _iconCamera->SetOrthographicSize(std::max(reach(eye.Right()), reach(eye.Up())) * IconMargin);
}

Engine::Ref<Engine::Texture> FurniturePreview::CreateIcon() {
    // The grids would show in the icon, so they are hidden for this one render.
    for (const auto& side : _sides) side->GetObject().SetActive(false);
    AimIconCamera();
    const auto target = Engine::Make<Engine::RenderTarget>(_iconSize, _iconSize);
    _iconCamera->SetTarget(target);
    _iconCamera->Render();
    // The pixels are copied into a texture of their own before the target is released.
    const auto icon = Engine::Make<Engine::Texture>(_iconSize, _iconSize);
    icon->ReadPixels({0, 0, float(_iconSize), float(_iconSize)}, target.Get());
    _iconCamera->SetTarget(nullptr);
    target->Release();
    for (const auto& side : _sides) side->GetObject().SetActive(true);
    return icon;
}

}  // namespace Vantor::Cubora
