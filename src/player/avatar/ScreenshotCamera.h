#pragma once
#include <functional>

#include "common/DataHandler.h"
#include "engine/core/LayerMask.h"
#include "engine/graphics/Camera.h"

namespace Vantor::Cubora {

struct ScreenshotData {
    int Width = 0, Height = 0;
    bool EnableDay = false;
    bool Manual = false;
    Engine::Ref<Engine::Texture> Texture;
    bool HasTexture = false;
};
using ScreeshotDataHandler = DataHandler<ScreenshotData>;

// Takes the preview pictures of worlds and blueprints. A manual capture, for a player who publishes the world, lasts
// until it is disabled; automatic ones stay away meanwhile. Main thread.
//
//     camera.TakeManualScreenshot(true)->Execute([](ScreenshotData& shot) { Show(shot.Texture); });
//     camera.SaveScreenshotWorld(true);
//     camera.Disable(true);
class ScreenshotCamera : public Engine::Component {
public:
    struct Resolution {
        int Width, Height;
    };
    // For previews on this screen.
    static Resolution GetResolution();

    void Fields(Engine::FieldList& fields) override;
    void OnDestroy() override;

    // The cached picture when there is one. The handler's steps don't run when none could be taken.
    std::shared_ptr<ScreeshotDataHandler> TakeScreenshot(int width, int height, bool enableDay);
    std::shared_ptr<ScreeshotDataHandler> TakeManualScreenshot(bool enableDay);
    // Stores the world's picture. Calls back in a later frame, also when no picture was taken; its texture is gone by
    // then.
    void TakeAutoScreenshot(std::function<void(const ScreenshotData&)> onComplete);

    // Writes the cached picture at once; without one takes it first, and returns that task.
    Task SaveScreenshotWorld(bool manual);
    // To be run as a task. A picture that can't be written ends it with the error.
    Engine::Routine SaveScreenshotBlueprint(std::string bpName, Engine::Ref<Engine::Camera> camera);
    // Forgets the picture and ends the daylight that it was taken in.
    void Disable(bool manual);

private:
    struct AutoEnd;
    static Engine::Routine GrabForWaiting(Engine::Ref<ScreenshotCamera> self, int width, int height);
    static Engine::Routine AutoScreenshot(Engine::Ref<ScreenshotCamera> self, std::shared_ptr<AutoEnd> end);
    static Engine::Routine GrabAndSaveWorld(Engine::Ref<ScreenshotCamera> self);
    static Engine::Routine GrabAndSaveBlueprint(Engine::Ref<ScreenshotCamera> self, std::string bpName,
                                                Engine::Ref<Engine::Camera> camera);
    // Null, with a line in the log, when it fails.
    Engine::Ref<Engine::Texture> Grab(int width, int height, Engine::Camera* camera);

    Engine::LayerMask _screenshotLayers;
    Engine::Ref<Engine::Camera> _screenshotCamera;
    Engine::Ref<Engine::Texture> _textureCache;
    struct Waiting {
        std::shared_ptr<ScreeshotDataHandler> handler;
        std::shared_ptr<ScreenshotData> data;
    };
    std::vector<Waiting> _waiting;  // for the picture that is being taken
    bool _hasTexture = false;       // a picture is cached or wanted
    bool _manual = false;
};

}  // namespace Vantor::Cubora
