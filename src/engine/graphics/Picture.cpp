/*
 * Picks a PNG or JPEG reader by a file's first bytes and scales the pixels that come out. A reader
 * reports damage by throwing, and DecodePicture turns that into an empty result with a reason. The
 * size limit is here as well, for readers to apply before they take memory for pixels.
 */
#include "engine/graphics/Picture.h"

#include <algorithm>
#include <array>
#include <stdexcept>

#include "engine/graphics/PictureFormats.h"

namespace Engine {

static_assert(sizeof(Color32) == 4);

void PictureFormats::CheckSize(uint32_t width, uint32_t height) {
    constexpr uint32_t MostPixels = 4096 * 4096;
    // The sides are tested before the product: with both at most 8192 it stays within 2^26, so 32
    // bits can't overflow. 8192 x 2048 is just allowed, 8192 x 2049 is not.
    if (width < 1 || height < 1 || width > MaxPictureSide || height > MaxPictureSide || width * height > MostPixels) {
        throw std::runtime_error(std::to_string(width) + " x " + std::to_string(height) + " pixels are too many");
    }
}

std::optional<Picture> DecodePicture(const std::vector<uint8_t>& file, std::string* problem) {
    constexpr std::array<uint8_t, 4> PngStart{0x89, 'P', 'N', 'G'};
    constexpr std::array<uint8_t, 3> JpegStart{0xFF, 0xD8, 0xFF};
    auto startsWith = [&](const auto& bytes) {
        return file.size() > bytes.size() && std::equal(bytes.begin(), bytes.end(), file.begin());
    };
    try {
        if (startsWith(PngStart)) return PictureFormats::ReadPng(file);
        if (startsWith(JpegStart)) return PictureFormats::ReadJpeg(file);
        if (problem) *problem = "neither a PNG nor a JPEG picture";
    } catch (const std::runtime_error& error) {
        // Only runtime errors become a reason. A std::bad_alloc goes on to the caller.
        if (problem) *problem = std::string("a damaged picture: ") + error.what();
    }
    return std::nullopt;
}

Picture ScaleBilinear(const Picture& from, int width, int height) {
    if (from.pixels.empty() || width < 1 || height < 1) return {};
    Picture result(width, height);
    float stepX = static_cast<float>(from.width) / static_cast<float>(width);
    float stepY = static_cast<float>(from.height) / static_cast<float>(height);
    for (int y = 0; y < height; y++) {
        // Pixel centres are matched, hence the halves. From 4 rows to 2 the step is 2, and row 0
        // reads from 0.5, midway between rows 0 and 1. From 2 to 4, row 0 would read from -0.25,
        // which is clamped to 0.
        float fromY = Clamp((static_cast<float>(y) + 0.5f) * stepY - 0.5f, 0.0f, static_cast<float>(from.height - 1));
        int low = static_cast<int>(fromY), high = std::min(low + 1, from.height - 1);
        float up = fromY - static_cast<float>(low);
        for (int x = 0; x < width; x++) {
            float fromX =
                Clamp((static_cast<float>(x) + 0.5f) * stepX - 0.5f, 0.0f, static_cast<float>(from.width - 1));
            int left = static_cast<int>(fromX), right = std::min(left + 1, from.width - 1);
            float along = fromX - static_cast<float>(left);
            auto row = [&](int at) { return Lerp(Color(from.At(left, at)), Color(from.At(right, at)), along); };
            result.At(x, y) = Lerp(row(low), row(high), up);
        }
    }
    return result;
}

}  // namespace Engine
