#include <csetjmp>
#include <cstdio>
#include <stdexcept>

// It needs the standard headers above.
#include <jerror.h>
#include <jpeglib.h>

#include "engine/graphics/PictureFormats.h"

namespace Engine {

namespace {

struct JpegErrors : jpeg_error_mgr {
    std::jmp_buf caller;
    char problem[JMSG_LENGTH_MAX] = {};

    JpegErrors() : jpeg_error_mgr{} {
        jpeg_std_error(this);
        error_exit = Fail;
        emit_message = Warn;
    }

private:
    static void Fail(j_common_ptr jpeg) {
        auto& self = static_cast<JpegErrors&>(*jpeg->err);
        self.format_message(jpeg, self.problem);
        std::longjmp(self.caller, 1);
    }
    // The library would fill what is missing with grey. Other warnings are about details that show nowhere.
    static void Warn(j_common_ptr jpeg, int) {
        const int code = jpeg->err->msg_code;
        if (code == JWRN_JPEG_EOF || code == JWRN_HIT_MARKER || code == JWRN_HUFF_BAD_CODE) Fail(jpeg);
    }
};

class JpegReader {
public:
    explicit JpegReader(const std::vector<uint8_t>& file) : _file(file) { _jpeg.err = &_errors; }
    ~JpegReader() { jpeg_destroy_decompress(&_jpeg); }
    JpegReader(const JpegReader&) = delete;
    JpegReader& operator=(const JpegReader&) = delete;

    Picture Read() {
        if (!ReadHead()) throw std::runtime_error(_errors.problem);
        PictureFormats::CheckSize(_jpeg.image_width, _jpeg.image_height);
        Picture picture(static_cast<int>(_jpeg.image_width), static_cast<int>(_jpeg.image_height));
        if (!ReadRows(picture)) throw std::runtime_error(_errors.problem);
        return picture;
    }

private:
    // A progressive picture comes in about ten scans. Each goes through all of it, however few bytes it has.
    static constexpr int MostScans = 50;

    bool ReadHead() {
        if (setjmp(_errors.caller)) return false;
        jpeg_create_decompress(&_jpeg);
        jpeg_mem_src(&_jpeg, _file.data(), _file.size());
        jpeg_read_header(&_jpeg, TRUE);
        return true;
    }
    bool ReadRows(Picture& picture) {
        if (setjmp(_errors.caller)) return false;
        // A progressive picture is kept whole: two bytes for each of three colours, and its edges.
        _jpeg.mem->max_memory_to_use = 8L * picture.width * picture.height + (4 << 20);
        _jpeg.progress = &_progress;
        _progress.progress_monitor = [](j_common_ptr jpeg) {
            if (reinterpret_cast<j_decompress_ptr>(jpeg)->input_scan_number > MostScans)
                ERREXIT(jpeg, JERR_BAD_PROGRESSION);
        };
        _jpeg.out_color_space = JCS_EXT_RGBA;
        jpeg_start_decompress(&_jpeg);
        while (_jpeg.output_scanline < _jpeg.output_height) {
            const int y = picture.height - 1 - static_cast<int>(_jpeg.output_scanline);
            auto* row = reinterpret_cast<JSAMPROW>(&picture.At(0, y));
            jpeg_read_scanlines(&_jpeg, &row, 1);
        }
        jpeg_finish_decompress(&_jpeg);
        return true;
    }

    const std::vector<uint8_t>& _file;
    JpegErrors _errors;
    jpeg_progress_mgr _progress{};
    jpeg_decompress_struct _jpeg{};
};

class JpegWriter {
public:
    JpegWriter() { _jpeg.err = &_errors; }
    ~JpegWriter() { jpeg_destroy_compress(&_jpeg); }
    JpegWriter(const JpegWriter&) = delete;
    JpegWriter& operator=(const JpegWriter&) = delete;

    std::vector<uint8_t> Write(const Picture& picture, int quality) {
        // Room for the worst case, so that the library never looks for more.
        const auto whole = [](int side) { return (static_cast<size_t>(side) + 7) / 8 * 8; };
        std::vector<uint8_t> file(6 * whole(picture.width) * whole(picture.height) + 2048);
        _to = file.data();
        _size = file.size();
        if (!WriteRows(picture, quality))
            throw std::runtime_error(std::string("A picture can't be written: ") + _errors.problem);
        return {_to, _to + _size};
    }

private:
    bool WriteRows(const Picture& picture, int quality) {
        if (setjmp(_errors.caller)) return false;
        jpeg_create_compress(&_jpeg);
        jpeg_mem_dest(&_jpeg, &_to, &_size);
        _jpeg.image_width = static_cast<JDIMENSION>(picture.width);
        _jpeg.image_height = static_cast<JDIMENSION>(picture.height);
        _jpeg.input_components = 4;
        _jpeg.in_color_space = JCS_EXT_RGBA;
        jpeg_set_defaults(&_jpeg);
        jpeg_set_quality(&_jpeg, quality, TRUE);
        // Colours are as sharp as brightness.
        _jpeg.comp_info[0].h_samp_factor = _jpeg.comp_info[0].v_samp_factor = 1;
        jpeg_start_compress(&_jpeg, TRUE);
        for (int y = picture.height - 1; y >= 0; y--) {
            const size_t first = static_cast<size_t>(y) * static_cast<size_t>(picture.width);
            auto* row = reinterpret_cast<JSAMPROW>(const_cast<Color32*>(&picture.pixels[first]));
            jpeg_write_scanlines(&_jpeg, &row, 1);
        }
        jpeg_finish_compress(&_jpeg);
        return true;
    }

    JpegErrors _errors;
    jpeg_compress_struct _jpeg{};
    unsigned char* _to = nullptr;
    unsigned long _size = 0;
};

}  // namespace

Picture PictureFormats::ReadJpeg(const std::vector<uint8_t>& file) {
    return JpegReader(file).Read();
}

std::vector<uint8_t> EncodeJpeg(const Picture& picture, int quality) {
    return JpegWriter().Write(picture, quality);
}

}  // namespace Engine
