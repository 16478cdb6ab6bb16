#pragma once
#include <string>

#include "engine/graphics/Picture.h"

struct SDL_Window;

namespace Engine {

// How the fog's colour varies with the direction that one looks in. The shader "SkyDome" shows the same colours.
struct AirSettings {
    Color tint = Color::White;    // times the fog's colour, everywhere
    Color zenith = Color::White;  // and times this straight up
    float nadir = 1;              // and this straight down
    Color glow = Color::Clear;    // along the horizon, most towards the sun; alpha is its strength
    Vector3 sun{};                // a direction
    float halo = 0;               // light around the sun
    Color mood = Color::White;    // times what the sky lights
    float overcast = 0;           // 0 to 1: colours turn grey, and what stands in the sky fades
    bool shadesGloom = false;     // faces without a light of their own differ by the side that they look to
};

// Distances are squared: a surface's squared distance from the camera is compared with them.
struct FogSettings {
    bool enabled = false;
    Color color = Color::Grey;
    float start = 0, end = 300 * 300;
    AirSettings air{};
};

struct DrawCounts {
    int calls = 0, triangles = 0;
    void Add(int indices) {
        calls++;
        triangles += indices / 3;
    }
};

// The finished picture of the last frame, or of the running one once cameras have drawn. Black without graphics.
Picture ReadFrame();
// The same as a PNG file; false when it can't be written.
bool SaveScreenshot(const std::string& path);

namespace Graphics {
// False in headless mode.
bool Active();
// Of the frame, in pixels.
int Width();
int Height();
void Resize(int width, int height);  // for tests
FogSettings& Fog();
// Eyes get used to the dark: nights look brighter than their light is. Both from 0 to 1.
constexpr float SeenDaylight(float daylight) {
    return daylight * (1.6f - 0.6f * daylight);
}
// Of the last frame; nothing without graphics.
DrawCounts Drawn();  // for tests
// Null without a window.
SDL_Window* Window();
// The next start of the program remembers it.
void ToggleFullScreen();
void SetIcon(const Picture& picture);
}  // namespace Graphics
}  // namespace Engine
