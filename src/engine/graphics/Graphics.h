#pragma once
#include <string>

#include "engine/graphics/Picture.h"

struct SDL_Window;

namespace Engine {

// Distances are squared: a surface's squared distance from the camera is compared with them.
struct FogSettings {
    bool enabled = false;
    Color color = Color::Grey;
    float start = 0, end = 300 * 300;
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
void Resize(int width, int height);
FogSettings& Fog();
// Of the last frame; nothing without graphics.
DrawCounts Drawn();
// Null without a window.
SDL_Window* Window();
}  // namespace Graphics
}  // namespace Engine
