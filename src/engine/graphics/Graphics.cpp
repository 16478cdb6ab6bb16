#include "engine/graphics/Graphics.h"

#include <SDL2/SDL.h>
#include <epoxy/gl.h>

#include <fstream>

#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/graphics/Scenery.h"
#include "engine/platform/Device.h"
#include "engine/platform/Preferences.h"

namespace Engine {

namespace {

struct Display {
    SDL_Window* window = nullptr;
    SDL_GLContext context = nullptr;
    std::unique_ptr<DrawDevice> device;
    int width = 0, height = 0;
    int interval = -2;          // frames of the display for each of ours, as last told
    bool wasMaximised = false;  // before it filled the screen
};
Display display;
int contexts = 0;
constexpr int HeightOfTitle = 60;  // of a window's, in points, at most

[[noreturn]] void Fail(const std::string& what) {
    throw std::runtime_error("There is no graphics: " + what + " (" + SDL_GetError() + ")");
}

void OpenWindow(const Options& options) {
    bool shown = options.mode == RunMode::Window;
    // Needs no display server.
    if (!shown) SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
    // Who plays in two windows means the click that brings one to the front.
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) Fail("no display");
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_DOUBLEBUFFER, 1);
    unsigned flags = SDL_WINDOW_OPENGL | (shown ? SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI : SDL_WINDOW_HIDDEN);
    int width = options.width, height = options.height;
    if (SDL_Rect room; shown && SDL_GetDisplayUsableBounds(0, &room) == 0) {
        // The system adds a frame, and alone knows how to fit both in.
        if (width > room.w || height + HeightOfTitle > room.h) flags |= SDL_WINDOW_MAXIMIZED;
        width = std::min(width, room.w);
        height = std::min(height, room.h);
    }
    display.window =
        SDL_CreateWindow(options.title.c_str(), SDL_WINDOWPOS_UNDEFINED, SDL_WINDOWPOS_UNDEFINED, width, height, flags);
    if (!display.window) Fail("no window");
    display.context = SDL_GL_CreateContext(display.window);
    if (!display.context) Fail("no OpenGL ES 3");
    contexts++;
}

void Resize(int width, int height) {
    display.width = width;
    display.height = height;
    Device::SetScreenSize(width, height);
    Scenery::Get().SetFrameSize(width, height);
}

void Open(const Options& options) {
    if (options.mode != RunMode::Headless) {
        OpenWindow(options);
        display.device = std::make_unique<DrawDevice>();
    }
    Scenery::Get().Open(display.device.get(), options.width, options.height);
    Resize(options.width, options.height);
}

void Close() {
    Scenery::Get().Close();
    display.device.reset();
    if (display.context) SDL_GL_DeleteContext(display.context);
    if (display.window) {
        SDL_DestroyWindow(display.window);
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
        SDL_ResetHint(SDL_HINT_VIDEODRIVER);
    }
    display = {};
}

bool Minimised() {
    return SDL_GetWindowFlags(display.window) & SDL_WINDOW_MINIMIZED;
}

void Render() {
    if (Mode() == RunMode::Window) {
        if (Minimised()) return;
        int width = 0, height = 0;
        SDL_GL_GetDrawableSize(display.window, &width, &height);
        if (width > 0 && height > 0 && (width != display.width || height != display.height)) Resize(width, height);
    }
    Scenery::Get().DrawFrame();
}

void Show() {
    if (Mode() != RunMode::Window || Minimised()) return;
    if (display.interval != Clock::VSyncCount()) {
        display.interval = Clock::VSyncCount();
        SDL_GL_SetSwapInterval(display.interval);
    }
    display.device->Copy(Scenery::Get().Frame(), 0, display.width, display.height);
    SDL_GL_SwapWindow(display.window);
}

constexpr const char* FullScreenKey = "FullScreen";

// SDL forgets it of a window that was minimised, which fills its screen all the same.
bool IsMaximised() {
    if (SDL_GetWindowFlags(display.window) & SDL_WINDOW_MAXIMIZED) return true;
    SDL_Rect room{};
    int width = 0, height = 0, top = 0, left = 0, bottom = 0, right = 0;
    SDL_GetWindowSize(display.window, &width, &height);
    SDL_GetWindowBordersSize(display.window, &top, &left, &bottom, &right);
    return SDL_GetDisplayUsableBounds(SDL_GetWindowDisplayIndex(display.window), &room) == 0 &&
           left + width + right >= room.w && top + height + bottom >= room.h;
}

// Some systems forget how large the window was.
bool FillScreen(bool full) {
    if (full) display.wasMaximised = IsMaximised();
    if (SDL_SetWindowFullscreen(display.window, full ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0) != 0) return false;
    if (!full && display.wasMaximised) SDL_MaximizeWindow(display.window);
    return true;
}

void RestoreFullScreen(const Options&) {
    if (display.window && Preferences::GetInt(FullScreenKey)) FillScreen(true);
}

constexpr int AfterLayout = 100, AfterPreferences = 101;
[[maybe_unused]] const bool GraphicsRegistered = RegisterSystem({Phase::Events, -200, Open, nullptr, Close}) &&
                                                 RegisterSystem({Phase::Render, AfterLayout, nullptr, Render}) &&
                                                 RegisterSystem({Phase::Show, 0, nullptr, Show}) &&
                                                 RegisterSystem({Phase::Show, AfterPreferences, RestoreFullScreen});

}  // namespace

int Gpu::Context() {
    return display.context ? contexts : 0;
}

bool Graphics::Active() {
    return display.context != nullptr;
}
int Graphics::Width() {
    return display.width;
}
int Graphics::Height() {
    return display.height;
}
void Graphics::Resize(int width, int height) {
    AssertMainThread();
    if (Mode() == RunMode::Window) SDL_SetWindowSize(display.window, width, height);
    Engine::Resize(width, height);
}
FogSettings& Graphics::Fog() {
    return Scenery::Get().fog;
}
DrawCounts Graphics::Drawn() {
    return Scenery::Get().drawn;
}
SDL_Window* Graphics::Window() {
    return display.window;
}

void Graphics::ToggleFullScreen() {
    if (!display.window) return;
    const bool full = !(SDL_GetWindowFlags(display.window) & SDL_WINDOW_FULLSCREEN);
    if (FillScreen(full)) Preferences::SetInt(FullScreenKey, full);
}

void Graphics::SetIcon(const Picture& picture) {
    if (!display.window) return;
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormat(0, picture.width, picture.height, 32, SDL_PIXELFORMAT_RGBA32);
    if (!surface) return;
    for (int y = 0; y < picture.height; y++)
        std::copy_n(&picture.pixels[size_t(picture.height - 1 - y) * picture.width], picture.width,
                    reinterpret_cast<Color32*>(static_cast<uint8_t*>(surface->pixels) + y * surface->pitch));
    SDL_SetWindowIcon(display.window, surface);
    SDL_FreeSurface(surface);
}

Picture ReadFrame() {
    AssertMainThread();
    return Scenery::Get().Frame().Read(0, 0, Graphics::Width(), Graphics::Height());
}

bool SaveScreenshot(const std::string& path) {
    auto png = EncodePng(ReadFrame());
    std::ofstream file(path, std::ios::binary);
    file.write(reinterpret_cast<const char*>(png.data()), static_cast<std::streamsize>(png.size()));
    file.close();
    if (!file) Log::Error("The picture " + path + " can't be written");
    return static_cast<bool>(file);
}

}  // namespace Engine
