#pragma once
#include <memory>

#include "engine/ui/Graphic.h"

namespace Vantor::Cubora {

class Blueprint;
class EnumeratorTask;
class Spinner;
class UnlockOverlay;

// A blueprint's icon with its padlock, or the opening of that for a new reward. A sketch stands in until the icon is
// there, and without one.
class BlueprintPicture : public Engine::Component {
public:
    struct Showing {
        // Its download goes before the others.
        bool urgent = false;
        bool celebratesUnlock = false;
    };

    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void OnDestroy() override { CancelDownload(); }

    void Show(std::shared_ptr<Blueprint> blueprint, Showing how);
    void ShowLock(const Blueprint& blueprint);
    // Leaves padlock and overlay, for a picture that lies beneath.
    void HideIcon();
    // An unlock that is being shown counts as seen.
    void FinishUnlock();
    void Clear();

private:
    void OnIconLoaded(Engine::Ref<Engine::Texture> icon);
    void CancelDownload();

    Engine::Ref<Engine::RawImage> _image;
    Engine::Ref<Engine::Texture> _sketch;
    Engine::Ref<Spinner> _spinner;
    Engine::Ref<Engine::SceneObject> _lockContainer;
    Engine::Ref<UnlockOverlay> _unlockOverlay;

    std::shared_ptr<Blueprint> _blueprint;
    std::shared_ptr<EnumeratorTask> _downloadIconTask;
};

}  // namespace Vantor::Cubora
