/*
 * Renders a camera into an off-screen target at the end of a frame, and hands the picture to
 * waiting callers or stores it as the JPEG preview of a world or blueprint. The routines hold the
 * component through a Ref and test it after waiting, as it may be gone by then. A picture taken by
 * TakeScreenshot stays in _textureCache, where later requests and SaveScreenshotWorld find it,
 * until Disable releases it. While _manual is set, automatic saving, capturing and disabling leave
 * the picture alone. Pixels and path are collected on the main thread, after which the storing can
 * run on any thread.
 */
#include "player/avatar/ScreenshotCamera.h"

#include <algorithm>
#include <filesystem>
#include <mutex>

#include "common/PathHelper.h"
#include "engine/core/Engine.h"
#include "engine/graphics/Material.h"
#include "engine/platform/Device.h"
#include "environment/DayNightTimeManager.h"
#include "frame/DebugVantor.h"
#include "frame/records/Constants.h"
#include "frame/records/GameData.h"
#include "frame/records/ShaderProperties.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "player/avatar/TextureScale.h"
#include "world/persistence/SafeFile.h"

namespace Vantor::Cubora {

using Engine::Ref;

REGISTER_COMPONENT(ScreenshotCamera);

void ScreenshotCamera::Fields(Engine::FieldList& fields) {
    fields("ScreenshotLayers", _screenshotLayers)("ScreenshotCamera", _screenshotCamera);
}

void ScreenshotCamera::OnDestroy() {
    if (_textureCache) _textureCache->Release();
}

ScreenshotCamera::Resolution ScreenshotCamera::GetResolution() {
    // A screen 1920 wide gives 1728, cut to 640, and so 640 x 400; one 500 wide gives 450 x 281.
    constexpr float PartOfScreen = 0.9f, Aspect = 1.6f;
    const float width =
        std::min(std::nearbyint(static_cast<float>(Engine::Device::ScreenWidth()) * PartOfScreen), 640.0f);
    return {static_cast<int>(width), static_cast<int>(std::nearbyint(width / Aspect))};
}

// --- Taking

static void ForceDaylight(bool day) {
    // Does nothing when the services or the day and night manager aren't there.
    const IServiceLocator* locator = IServiceLocator::Instance();
    if (locator && locator->DayNightTime()) locator->DayNightTime()->ChangeAlwaysDayTmp(day);
}

std::shared_ptr<ScreeshotDataHandler> ScreenshotCamera::TakeScreenshot(int width, int height, bool enableDay) {
    auto data =
        std::make_shared<ScreenshotData>(ScreenshotData{width, height, enableDay, _manual, _textureCache, true});
    // The cached picture keeps the size that it was taken in, whatever size is asked for now.
    if (_textureCache) return std::make_shared<ScreeshotDataHandler>(std::move(data));
    _hasTexture = true;
    auto handler = std::make_shared<ScreeshotDataHandler>();
    // Must come before the frame is drawn that GrabForWaiting captures. It lasts until Disable.
    if (enableDay) ForceDaylight(true);
    _waiting.push_back({handler, std::move(data)});
    // Only the first request starts a capture. Later ones join the queue and share its picture, in
    // the size that the first one asked for.
    if (_waiting.size() == 1) Task(GrabForWaiting(this, width, height));
    return handler;
}

std::shared_ptr<ScreeshotDataHandler> ScreenshotCamera::TakeManualScreenshot(bool enableDay) {
    // Set first, because TakeScreenshot copies it into the data.
    _manual = true;
    const auto [width, height] = GetResolution();
    return TakeScreenshot(width, height, enableDay);
}

Engine::Routine ScreenshotCamera::GrabForWaiting(Ref<ScreenshotCamera> self, int width, int height) {
    co_yield Engine::EndOfFrame;
    if (!self) co_return;
    const auto texture = self->Grab(width, height, nullptr);
    if (self->_hasTexture) self->_textureCache = texture;  // unless it was disabled meanwhile
    // The queue is emptied before the handlers run, so one that asks for another picture can't
    // change the list during the loop. It is emptied after a failure too; otherwise no later
    // request would start a capture, and AutoScreenshot would wait on.
    const auto waiting = std::exchange(self->_waiting, {});
    if (!texture) co_return;
    for (const Waiting& one : waiting) {
        one.data->Texture = texture;
        one.handler->Start(one.data);
    }
}

Ref<Engine::Texture> ScreenshotCamera::Grab(int width, int height, Engine::Camera* camera) {
    struct Restore {
        Engine::Camera& camera;
        Ref<Engine::RenderTarget> oldTarget = camera.Target(), target;
        uint32_t oldMask = camera.Mask();
        // Runs on return and on an exception alike. The camera gets its old target back before the
        // temporary one is released.
        ~Restore() {
            camera.SetMask(oldMask);
            camera.SetTarget(oldTarget);
            if (target) target->Release();
        }
    };
    try {
        Restore restore{camera ? *camera : Engine::Need(_screenshotCamera.Get())};
        // PlayerMob::SetLight puts 1 here under night vision; zero keeps that out of the picture.
        Engine::Shader::SetGlobalFloat(Constants::IlluminateBlockLightPropId, 0);
        restore.target = Engine::Make<Engine::RenderTarget>(width, height);
        restore.camera.SetTarget(restore.target);
        restore.camera.SetMask(_screenshotLayers);
        restore.camera.Render();
        auto texture = Engine::Make<Engine::Texture>(width, height, Engine::Texture::Format::Rgb);
        // Copies the pixels out while the target still exists, as Restore releases it on return.
        texture->ReadPixels({0, 0, static_cast<float>(width), static_cast<float>(height)}, restore.target.Get());
        return texture;
    } catch (const std::exception& error) {
        DebugVantor::Log(std::string("Screenshot grab failed:\n") + error.what());
        return nullptr;
    }
}

// --- Storing

constexpr int PictureWidth = Constants::WorldScreenshotWidth, PictureHeight = Constants::WorldScreenshotHeight;

// Any thread.
static void Save(const Engine::Picture& picture, const std::filesystem::path& file) {
    std::filesystem::create_directories(file.parent_path());
    SafeFile::Write(
        file, Engine::EncodeJpeg(TextureScale::Bilinear(picture, PictureWidth, PictureHeight, {.alpha01 = true})));
}

// Taken in a mine or in a hut without a light: a world can't be told by it.
static bool IsBlack(const Engine::Picture& picture) {
    // The mean of each pixel's brightest channel must reach 28. A picture filled with (10, 20, 27)
    // is black, one filled with (10, 20, 30) isn't. Without pixels 0 < 0 is false, so an empty
    // picture doesn't count as black.
    constexpr uint64_t Darkest = 28;
    uint64_t sum = 0;
    for (const Engine::Color32& pixel : picture.pixels) sum += std::max({pixel.r, pixel.g, pixel.b});
    return sum < Darkest * picture.pixels.size();
}

// The work of storing it, for any thread. A picture never replaces one that was taken after it.
static std::function<void()> StoringOfWorldPicture(const Engine::Texture& texture, bool isAutomatic = false) {
    static std::mutex writing;
    static uint64_t lastTaken = 0, lastStored = 0;
    const WorldData& world = IServiceLocator::Current().GameData()->WorldData;
    // The capture copies the pixels and works out the path now, so the texture may be released and
    // the world left before the work runs. The number is given here too, in the order of taking,
    // whatever order the work runs in.
    return [picture = texture.Pixels(), number = ++lastTaken, isAutomatic,
            file = PathHelper::WorldExtraFilePath(Constants::PreviewIconNameJpg, world.WorldName, world.WorldId,
                                                  PathType::Screenshot)] {
        std::lock_guard lock(writing);
        // If picture 2 is stored before picture 1, then 1 < 2 and the older one is dropped.
        if (number < lastStored) return;
        // A dark automatic picture is still better than none, so it is dropped only where a file
        // exists.
        if (isAutomatic && IsBlack(picture) && std::filesystem::exists(file)) return;
        Save(picture, file);
        // Comes after Save, so a write that throws doesn't count as stored.
        lastStored = number;
    };
}

Task ScreenshotCamera::SaveScreenshotWorld(bool manual) {
    if (!manual && _manual) return {};
    if (!_textureCache) return Task(GrabAndSaveWorld(this));
    StoringOfWorldPicture (*_textureCache)();
    return {};
}

Engine::Routine ScreenshotCamera::GrabAndSaveWorld(Ref<ScreenshotCamera> self) {
    co_yield Engine::EndOfFrame;
    const auto texture = self ? self->Grab(PictureWidth, PictureHeight, nullptr) : nullptr;
    if (!texture) co_return;
    StoringOfWorldPicture (*texture)();
}

Engine::Routine ScreenshotCamera::SaveScreenshotBlueprint(std::string bpName, Ref<Engine::Camera> camera) {
    return GrabAndSaveBlueprint(this, std::move(bpName), std::move(camera));
}

// A null camera makes Grab use the component's own.
Engine::Routine ScreenshotCamera::GrabAndSaveBlueprint(Ref<ScreenshotCamera> self, std::string bpName,
                                                       Ref<Engine::Camera> camera) {
    co_yield Engine::EndOfFrame;
    const auto texture = self ? self->Grab(PictureWidth, PictureHeight, camera.Get()) : nullptr;
    if (!texture) co_return;
    Save(texture->Pixels(),
         PathHelper::BlueprintExtraFilePath(Constants::PreviewIconNameJpg, bpName, PathType::Screenshot, false));
}

void ScreenshotCamera::Disable(bool manual) {
    if (!manual && _manual) return;
    if (_textureCache) _textureCache->Release();
    _textureCache = nullptr;
    ForceDaylight(false);
    // Tells a capture still under way not to fill the cache; its waiting callers get their picture
    // all the same.
    _hasTexture = false;
    _manual = false;
}

// --- The automatic picture

// However it ends: whoever leaves the world waits for it.
struct ScreenshotCamera::AutoEnd {
    using Callback = std::function<void(const ScreenshotData&)>;

    Ref<ScreenshotCamera> camera;
    Callback onComplete;
    std::shared_ptr<ScreenshotData> shot = std::make_shared<ScreenshotData>();

    AutoEnd(Ref<ScreenshotCamera> camera, Callback onComplete) : camera(camera), onComplete(std::move(onComplete)) {}
    AutoEnd(const AutoEnd&) = delete;
    ~AutoEnd() {
        // The camera is null when a manual capture was active at the start, and then nothing is
        // disabled. The callback is still queued, with an empty shot.
        if (camera) camera->Disable(false);
        if (onComplete) Engine::RunOnMain([callback = std::move(onComplete), shot = *shot] { callback(shot); });
    }
};

void ScreenshotCamera::TakeAutoScreenshot(AutoEnd::Callback onComplete) {
    auto end = std::make_shared<AutoEnd>(_manual ? nullptr : this, std::move(onComplete));
    if (!_manual) Task(AutoScreenshot(this, std::move(end)));
}

Engine::Routine ScreenshotCamera::AutoScreenshot(Ref<ScreenshotCamera> self, std::shared_ptr<AutoEnd> end) {
    const auto ended = std::move(end);  // goes with the routine's body, the parameters only with its last holder
    if (!self) co_return;
    const auto [width, height] = GetResolution();
    // The handler holds only the shot. If it held the end itself, the end would live as long as
    // the handler and come late.
    self->TakeScreenshot(width, height, false)->Execute([shot = ended->shot](ScreenshotData& taken) { *shot = taken; });
    while (self && !self->_waiting.empty()) co_yield Engine::NextFrame;
    co_yield Engine::NextFrame;
    // A manual capture may have begun during the wait, and the cache is empty when the capture
    // failed or was disabled.
    if (!self || self->_manual || !self->_textureCache) co_return;
    // Scaling and encoding take longer than a frame. Leaving the world waits for the task.
    Schedule(StoringOfWorldPicture(*self->_textureCache, true), Priority::Low);
    co_yield Engine::NextFrame;
}

}  // namespace Vantor::Cubora
