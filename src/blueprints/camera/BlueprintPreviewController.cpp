/*
 * Scales a blueprint's mesh to a fixed size, has a camera draw it into a render target, and turns
 * swipe gestures into turns, tilts, zoom and pan. Pointer events over the interactive object go to
 * the swipe controller and come back through the events that OnCreate subscribes to. The camera's
 * target doubles as the state: Show sets it, Hide clears it, and IsActive asks for it. Screenshots
 * read that same target, so they need a Show before them.
 */
#include "blueprints/camera/BlueprintPreviewController.h"

#include <fmt/format.h>

#include <cmath>
#include <filesystem>

#include "blueprints/Blueprint.h"
#include "blueprints/BlueprintHelper.h"
#include "common/PathHelper.h"
#include "common/Utils.h"
#include "engine/graphics/Material.h"
#include "frame/records/Constants.h"
#include "shared/util/Encryption.h"
#include "world/persistence/SafeFile.h"
#include "world/render/MeshBuilder.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(BlueprintPreviewController);

constexpr Vector3i PreviewFadeSize{0, 10, 0};
constexpr int PreviewIconWidth = 300, PreviewIconHeight = 188;

// Times a distance, this gives half the extent that a camera sees there: 60 degrees make about
// 0.577.
static float TanOfHalf(float degrees) {
    return std::tan(degrees / 2 * Engine::DegreesToRadians);
}

void BlueprintPreviewController::Fields(Engine::FieldList& fields) {
    fields("meshRenderer", _meshRenderer)("previewCamera", _previewCamera)("swipeData", _swipeData);
    fields("previewMeshRefSize", _previewMeshRefSize);
    fields("previewMeshAppearanceScaleFactor", _previewMeshAppearanceScaleFactor);
    fields("defaultMeshContainerRotation", _defaultMeshContainerRotation);
    fields("minimumZoom", _minimumZoom)("defaultZoom", _defaultZoom)("maximumZoom", _maximumZoom);
}

void BlueprintPreviewController::OnCreate() {
    _swipeController.ZoomChanged.Add(this, &BlueprintPreviewController::OnZoomChanged);
    _swipeController.PanChanged.Add(this, &BlueprintPreviewController::OnPanChanged);
    // Tilt goes to the parent and turn to the model itself, so neither gesture has to untangle the
    // other's angle from a shared rotation.
    _swipeController.VerticalRotationChanged.Add(this, [this](float tilt) { MeshContainer().Rotate({tilt, 0, 0}); });
    _swipeController.HorizontalRotationChanged.Add(this, [this](float turn) {
        _meshRenderer->GetTransform().Rotate({0, turn, 0});
    });
}

Engine::Ref<Engine::RenderTarget> BlueprintPreviewController::Show(const Blueprint& blueprint,
                                                                   Engine::Vector3 playerPos,
                                                                   Engine::SceneObject& interactiveObject) {
    // Ends an earlier showing first, since its target and its routines would otherwise outlive the
    // model they belong to.
    Hide();
    _interactiveObject = &interactiveObject;
    GetTransform().SetPosition(playerPos);
    MeshContainer().SetLocalEulerAngles({_defaultMeshContainerRotation, 0, 0});

    const Engine::Vector3 size = Utils::ToV3(blueprint.Size);
    // The offset brings the middle of the cells to the origin: 5 cells in a row, at 0 to 4, move
    // by -2. The scale gives each blueprint the same diagonal: 3x4x12 has one of 13, so with a
    // reference size of 5 it shrinks to 5/13.
    MeshBuilder::GetBlueprintMesh(blueprint.Items, blueprint.Size, *_meshRenderer, (Engine::Vector3::One - size) / 2,
                                  _previewMeshRefSize / size.Length());
    StartRoutine(BlueprintHelper::BlueprintAppearAnimCor(_meshRenderer->OwnMaterials(), PreviewFadeSize,
                                                         _previewMeshAppearanceScaleFactor));

    // With 5 and 60 degrees this is 5 / 0.577, about 8.66, before the DPI factor. OnPanChanged
    // uses the same formula backwards, so at the default zoom it finds exactly the reference size
    // in view.
    const float distance = _previewMeshRefSize / TanOfHalf(_defaultZoom) / _swipeData.DpiFactor;
    constexpr int Side = Constants::BlueprintPreviewTextureSize;
    _previewCamera->GetTransform().SetLocalPosition({0, 0, -distance});
    _previewCamera->SetFieldOfView(_defaultZoom);
    _previewCamera->SetTarget(Engine::Make<Engine::RenderTarget>(Side, Side));
    _previewCamera->SetEnabled(true);
    _swipeController.Enable();
    return _previewCamera->Target();
}

void BlueprintPreviewController::Hide() {
    if (!IsActive()) return;
    // Also ends a screenshot that still waits for the frame's end, which would find no target
    // after this.
    StopAllRoutines();
    _swipeController.Disable();
    _meshRenderer->GetTransform().SetLocalRotation(Engine::Quat::Identity);
    _meshRenderer->SetMesh(nullptr);
    _meshRenderer->SetMaterials({});
    _previewCamera->SetEnabled(false);
    // Release has to come before the target is cleared, as it is reached through the camera.
    // Clearing it comes last and makes a second Hide return at once.
    _previewCamera->Target()->Release();
    _previewCamera->SetTarget(nullptr);
}

void BlueprintPreviewController::Reset() {
    Hide();
    _swipeController.OnReset();
}

// --- Gestures

bool BlueprintPreviewController::IsOverPicture(const Engine::PointerEvent& event) const {
    return _interactiveObject && event.current == _interactiveObject;
}

void BlueprintPreviewController::OnPointerDown(const Engine::PointerEvent& event) {
    if (IsOverPicture(event)) _swipeController.OnPointerDown();
}

void BlueprintPreviewController::OnDrag(const Engine::PointerEvent& event) {
    if (IsOverPicture(event)) _swipeController.OnDrag(event.dragging, event.delta);
}

void BlueprintPreviewController::OnZoomChanged(float degrees) {
    _previewCamera->SetFieldOfView(Engine::Clamp(_previewCamera->FieldOfView() + degrees, _minimumZoom, _maximumZoom));
}

// The narrower the view, the further aside it may go.
void BlueprintPreviewController::OnPanChanged(Engine::Vector3 delta) {
    Engine::Vector3 place = _previewCamera->GetTransform().LocalPosition() + delta;
    // Half the extent in view at the model. From 8.66 away, 60 degrees show 5, which leaves no
    // room to pan; 10 degrees show about 0.76, so the camera may go about 4.24 aside.
    const float seen = -place.z * TanOfHalf(_previewCamera->FieldOfView()) * _swipeData.DpiFactor;
    const float across = std::max(_previewMeshRefSize - seen, 0.0f), up = across / _previewCamera->Aspect();
    place.x = Engine::Clamp(place.x, -across, across);
    place.y = Engine::Clamp(place.y, -up, up);
    _previewCamera->GetTransform().SetLocalPosition(place);
}

// --- Icons

void BlueprintPreviewController::MakeScreenshot(const std::string& format) {
    // The format is only known at run time, so fmt checks it here and throws if it is malformed.
    if (IsActive()) StartRoutine(SaveScreenshot(fmt::format(fmt::runtime(format), "icon")));
}

// Takes the name by value because the routine goes on after its caller's temporary string is gone.
Engine::Routine BlueprintPreviewController::SaveScreenshot(std::string name) {
    co_yield Engine::EndOfFrame;
    const Engine::RenderTarget& target = *_previewCamera->Target();
    // Multiplies before it divides, as 188 / 300 would be 0 in whole numbers. A target 600 wide
    // gives a band 376 high, which starts at row 112.
    const int height = target.Width() * PreviewIconHeight / PreviewIconWidth;
    const Engine::Picture band = target.Read(0, (target.Height() - height) / 2, target.Width(), height);
    const auto file = Engine::EncodePng(Engine::ScaleBilinear(band, PreviewIconWidth, PreviewIconHeight));

    const std::filesystem::path folder = PathHelper::GetScreenShotPath();
    std::filesystem::create_directories(folder);
    // The digest is that of the encoded file, so the same picture under the same name gets the
    // same path again.
    SafeFile::Write(folder / fmt::format("{}_{}.png", name, Encryption::GetDigestAsString(file)), file);
}

}  // namespace Vantor::Cubora
