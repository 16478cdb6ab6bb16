#pragma once
#include <cstdlib>
#include <string>

#include "engine/core/Engine.h"
#include "engine/graphics/Graphics.h"

// For tests that draw. With PICTURES set to a folder, their pictures are large and stay there to be looked at.
namespace Pictures {

inline const char* Folder() {
    return std::getenv("PICTURES");
}

// The graphics driver leaks and races by itself, so sanitizers run without. A test that compares pictures says:
//     if (!Engine::Graphics::Active()) GTEST_SKIP() << "needs pictures";
#ifdef SANITIZED
constexpr Engine::RunMode Mode = Engine::RunMode::Headless;
#else
constexpr Engine::RunMode Mode = Engine::RunMode::Offscreen;
#endif

// Of this size when they are kept, else a quarter of it.
inline Engine::Options Options(int width, int height) {
    Engine::Options options;
    options.mode = Mode;
    options.width = Folder() ? width : width / 4;
    options.height = Folder() ? height : height / 4;
    return options;
}

// Draws a frame in which no time passes.
inline Engine::Picture Take(const std::string& name) {
    Engine::Step(0);
    if (Folder() && !name.empty()) Engine::SaveScreenshot(std::string(Folder()) + "/" + name + ".png");
    return Engine::ReadFrame();
}

inline int Differences(const Engine::Picture& a, const Engine::Picture& b) {
    int count = 0;
    for (size_t i = 0; i < a.pixels.size(); i++) count += !(a.pixels[i] == b.pixels[i]);
    return count;
}

// Of the lower half, where the ground is; 0 to 255.
inline double Brightness(const Engine::Picture& picture) {
    const size_t half = picture.pixels.size() / 2;
    int64_t sum = 0;
    for (size_t i = 0; i < half; i++) sum += picture.pixels[i].r + picture.pixels[i].g + picture.pixels[i].b;
    return double(sum) / double(half) / 3;
}

}  // namespace Pictures
