#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/maths/Maths.h"

namespace Engine {

// Plain pixels in memory; any thread may make, code and scale them. Row 0 is the bottom one.
struct Picture {
    int width = 0, height = 0;
    std::vector<Color32> pixels;

    Picture() = default;
    Picture(int width, int height, Color32 fill = {})
        : width(width), height(height), pixels(static_cast<size_t>(width) * height, fill) {}
    Color32& At(int x, int y) { return pixels.at(static_cast<size_t>(y) * width + x); }
    Color32 At(int x, int y) const { return pixels.at(static_cast<size_t>(y) * width + x); }
};

constexpr int MaxPictureSide = 8192;

// PNG or JPEG, told by the content. Nothing, and the reason in `problem`, for damaged or oversized ones.
std::optional<Picture> DecodePicture(const std::vector<uint8_t>& file, std::string* problem = nullptr);
// With alpha.
std::vector<uint8_t> EncodePng(const Picture& picture);
std::vector<uint8_t> EncodeJpeg(const Picture& picture, int quality = 100);
Picture ScaleBilinear(const Picture& picture, int width, int height);

}  // namespace Engine
