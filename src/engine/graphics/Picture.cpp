#include "engine/graphics/Picture.h"

#include <algorithm>
#include <cstdlib>
#include <cstring>
#include <memory>

// The decoder inflates whatever a file holds, however small a picture it announces.
static thread_local size_t MostDecoderBytes = SIZE_MAX;
#define STBI_MALLOC(size) std::malloc(size)
#define STBI_REALLOC(block, size) (size_t(size) <= MostDecoderBytes ? std::realloc(block, size) : nullptr)
#define STBI_FREE(block) std::free(block)
#define STB_IMAGE_IMPLEMENTATION
#define STB_IMAGE_STATIC
#define STBI_ONLY_PNG
#define STBI_ONLY_JPEG
#define STBI_NO_STDIO
#define STBI_FAILURE_USERMSG
#define STB_IMAGE_WRITE_IMPLEMENTATION
#define STB_IMAGE_WRITE_STATIC
#define STBI_WRITE_NO_STDIO
#pragma GCC diagnostic push
#pragma GCC diagnostic ignored "-Wunused-function"
#pragma GCC diagnostic ignored "-Wmissing-field-initializers"
#include <stb/stb_image.h>
#include <stb/stb_image_write.h>
#pragma GCC diagnostic pop

namespace Engine {

static_assert(sizeof(Color32) == 4);

// Files start with the top row.
static Picture Flipped(Picture picture) {
    auto row = [&](int y) { return picture.pixels.begin() + static_cast<ptrdiff_t>(y) * picture.width; };
    for (int y = 0; y < picture.height / 2; y++) std::swap_ranges(row(y), row(y + 1), row(picture.height - 1 - y));
    return picture;
}

std::optional<Picture> DecodePicture(const std::vector<uint8_t>& file, std::string* problem) {
    auto fail = [&](const std::string& why) {
        if (problem) *problem = why;
        return std::nullopt;
    };
    int size = static_cast<int>(std::min<size_t>(file.size(), INT32_MAX));
    constexpr int MostPixels = 4096 * 4096;
    int width = 0, height = 0, channels = 0;
    if (!stbi_info_from_memory(file.data(), size, &width, &height, &channels)) {
        return fail("neither a PNG nor a JPEG picture");
    }
    if (width < 1 || height < 1 || width > MaxPictureSide || height > MaxPictureSide || width * height > MostPixels) {
        return fail("a picture of " + std::to_string(width) + " x " + std::to_string(height) + " pixels is too large");
    }
    // Its buffers grow by doubling; a pixel takes eight bytes at most, and a row one more.
    MostDecoderBytes = 2 * (size_t(height) * (8 * size_t(width) + 8) + file.size()) + (64 << 10);
    std::unique_ptr<stbi_uc, void (*)(void*)> data(
        stbi_load_from_memory(file.data(), size, &width, &height, &channels, 4), stbi_image_free);
    if (!data) return fail(std::string("a damaged picture: ") + stbi_failure_reason());
    Picture picture(width, height);
    const size_t row = static_cast<size_t>(width) * sizeof(Color32);
    for (int y = 0; y < height; y++)
        std::memcpy(&picture.At(0, height - 1 - y), data.get() + static_cast<size_t>(y) * row, row);
    return picture;
}

static void Append(void* target, void* data, int size) {
    auto* bytes = static_cast<uint8_t*>(data);
    auto& file = *static_cast<std::vector<uint8_t>*>(target);
    file.insert(file.end(), bytes, bytes + size);
}

std::vector<uint8_t> EncodePng(const Picture& picture) {
    std::vector<uint8_t> file;
    stbi_write_png_to_func(Append, &file, picture.width, picture.height, 4, Flipped(picture).pixels.data(),
                           picture.width * 4);
    return file;
}

std::vector<uint8_t> EncodeJpeg(const Picture& picture, int quality) {
    std::vector<uint8_t> file;
    stbi_write_jpg_to_func(Append, &file, picture.width, picture.height, 4, Flipped(picture).pixels.data(), quality);
    return file;
}

Picture ScaleBilinear(const Picture& from, int width, int height) {
    if (from.pixels.empty() || width < 1 || height < 1) return {};
    Picture result(width, height);
    float stepX = static_cast<float>(from.width) / static_cast<float>(width);
    float stepY = static_cast<float>(from.height) / static_cast<float>(height);
    for (int y = 0; y < height; y++) {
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
