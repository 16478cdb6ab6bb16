/*
 * Turns PNG files in memory into pictures and back, through libpng. Reading has two stages, the
 * head and the rows, and between them Read checks the size and makes the picture. An error inside
 * libpng ends in Fail, which stores the text in the reader and jumps back to the stage that is
 * running. That stage returns false, and only then does Read throw.
 */
#include <png.h>

#include <csetjmp>
#include <cstring>
#include <stdexcept>

#include "engine/graphics/PictureFormats.h"

namespace Engine {

namespace {

// Good for one Read, since _next and _left move on through the file. The file's bytes are not
// copied and have to outlive the reader.
class PngReader {
public:
    explicit PngReader(const std::vector<uint8_t>& file)
        : _next(file.data()),
          _left(file.size()),
          _png(png_create_read_struct(PNG_LIBPNG_VER_STRING, this, Fail, Ignore)) {
        if (_png) _info = png_create_info_struct(_png);
        // Without _png, _info is still null, so this one test covers both.
        if (!_info) throw std::bad_alloc();
    }
    ~PngReader() { png_destroy_read_struct(&_png, &_info, nullptr); }
    PngReader(const PngReader&) = delete;
    PngReader& operator=(const PngReader&) = delete;

    Picture Read() {
        if (!ReadHead()) throw std::runtime_error(_problem);
        const uint32_t width = png_get_image_width(_png, _info), height = png_get_image_height(_png, _info);
        PictureFormats::CheckSize(width, height);
        // After the check both sides fit an int and are at least 1, so At(0, y) exists for each
        // row.
        Picture picture(static_cast<int>(width), static_cast<int>(height));
        // Files start with the top row.
        for (int y = picture.height - 1; y >= 0; y--) _rows.push_back(reinterpret_cast<png_bytep>(&picture.At(0, y)));
        if (!ReadRows()) throw std::runtime_error(_problem);
        return picture;
    }

private:
    bool ReadHead() {
        // Returns 0 at first, and 1 when Fail jumps here. The jump may only lead into a function
        // that is still running, so each stage sets its own.
        if (setjmp(png_jmpbuf(_png))) return false;
        png_set_read_fn(_png, this, Take);
        // A few bytes of text or of a colour profile unpack to any size.
        png_set_keep_unknown_chunks(_png, PNG_HANDLE_CHUNK_NEVER, nullptr, -1);
        png_read_info(_png, _info);
        return true;
    }
    // As four bytes a pixel, whatever the file has.
    bool ReadRows() {
        if (setjmp(png_jmpbuf(_png))) return false;
        // Palettes, grey and 16 bits a channel all become 8-bit RGB. Files without alpha get 255,
        // which is opaque.
        png_set_expand(_png);
        png_set_strip_16(_png);
        png_set_gray_to_rgb(_png);
        png_set_add_alpha(_png, 255, PNG_FILLER_AFTER);
        png_set_interlace_handling(_png);
        png_read_update_info(_png, _info);
        // The row pointers lie 4 bytes a pixel apart in the picture, so longer rows would be
        // written over their neighbours. The length is only right after png_read_update_info.
        if (png_get_rowbytes(_png, _info) != png_get_image_width(_png, _info) * sizeof(Color32))
            png_error(_png, "unexpected pixels");
        png_read_image(_png, _rows.data());
        // Reads on to the closing chunk, so a file cut off after its last row fails too.
        png_read_end(_png, nullptr);
        return true;
    }
    static void Take(png_structp png, png_bytep to, size_t size) {
        auto& self = *static_cast<PngReader*>(png_get_io_ptr(png));
        // Compared before subtracting, as _left is unsigned and would wrap.
        if (size > self._left) png_error(png, "cut off");
        std::memcpy(to, self._next, size);
        self._next += size;
        self._left -= size;
    }
    static void Fail(png_structp png, png_const_charp why) {
        auto& self = *static_cast<PngReader*>(png_get_error_ptr(png));
        // The array starts as zeros and its last byte is never written, so a text cut at 127
        // characters still ends properly.
        std::strncpy(self._problem, why, sizeof(self._problem) - 1);
        png_longjmp(png, 1);
    }
    static void Ignore(png_structp, png_const_charp) {}

    const uint8_t* _next;
    size_t _left;
    char _problem[128] = {};
    png_structp _png;
    png_infop _info = nullptr;
    std::vector<png_bytep> _rows;
};

}  // namespace

Picture PictureFormats::ReadPng(const std::vector<uint8_t>& file) {
    return PngReader(file).Read();
}

std::vector<uint8_t> EncodePng(const Picture& picture) {
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = static_cast<uint32_t>(picture.width);
    image.height = static_cast<uint32_t>(picture.height);
    image.format = PNG_FORMAT_RGBA;
    size_t size = PNG_IMAGE_PNG_SIZE_MAX(image);
    std::vector<uint8_t> file(size);
    // A negative stride tells libpng that the bottom row comes first in memory. For a width of 100
    // it is -400.
    const int fromTheBottom = -4 * picture.width;
    if (!png_image_write_to_memory(&image, file.data(), &size, 0, picture.pixels.data(), fromTheBottom, nullptr))
        throw std::runtime_error(std::string("A picture can't be written: ") + image.message);
    // The buffer had the largest possible size; by now `size` is what was really written.
    file.resize(size);
    return file;
}

}  // namespace Engine
