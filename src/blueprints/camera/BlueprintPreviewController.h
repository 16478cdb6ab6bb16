#pragma once
#include "engine/graphics/Camera.h"
#include "engine/graphics/Renderer.h"
#include "engine/ui/Pointer.h"
#include "player/avatar/input/SwipeController.h"

namespace Vantor::Cubora {

class Blueprint;

// Draws a turning model of a blueprint into a picture, on a layer that only its own camera sees. Drags turn the model,
// pinches and the wheel zoom.
class BlueprintPreviewController : public Engine::Component {
public:
    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;

    // The picture lasts until the model is hidden. Gestures count on `interactiveObject` alone.
    Engine::Ref<Engine::RenderTarget> Show(const Blueprint& blueprint, Engine::Vector3 playerPos,
                                           Engine::SceneObject& interactiveObject);
    void Hide();
    // Hides, and forgets the gesture.
    void Reset();
    bool IsActive() const { return bool(_previewCamera->Target()); }

    void OnPointerDown(const Engine::PointerEvent& event);
    void OnDrag(const Engine::PointerEvent& event);

    // Writes the middle of the picture to "screenshots/NAME_DIGEST.png", at the frame's end. The format makes NAME from
    // the word "icon".
    void MakeScreenshot(const std::string& format);  // spare

private:
    Engine::Transform& MeshContainer() const { return *_meshRenderer->GetTransform().Parent(); }
    bool IsOverPicture(const Engine::PointerEvent& event) const;
    void OnZoomChanged(float degrees);
    void OnPanChanged(Engine::Vector3 delta);
    Engine::Routine SaveScreenshot(std::string name);  // spare

    Engine::Ref<Engine::MeshRenderer> _meshRenderer;
    Engine::Ref<Engine::Camera> _previewCamera;
    SwipeData _swipeData;
    float _previewMeshRefSize = 5;  // every model's diagonal
    float _previewMeshAppearanceScaleFactor = 0.5f;
    float _defaultMeshContainerRotation = -15;
    float _minimumZoom = 10, _defaultZoom = 60, _maximumZoom = 150;  // fields of view

    SwipeController _swipeController{_swipeData};
    Engine::Ref<Engine::SceneObject> _interactiveObject;
};

}  // namespace Vantor::Cubora
