#pragma once
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/maths/Maths.h"

struct FT_FaceRec_;
struct hb_font_t;

namespace Engine {

struct Picture;

// One font file. Lengths are fractions of the text's size.
class FontFace {
public:
    // Null, with an error in the log, for a missing or damaged file.
    static std::unique_ptr<FontFace> Open(const std::string& file, const std::vector<std::string>& folders);
    ~FontFace();

    uint32_t GlyphOf(char32_t character) const;  // 0: it has none
    hb_font_t* Shaper() const { return _shaper; }
    float UnitsPerEm() const { return _unitsPerEm; }
    float Ascent() const { return _ascent; }
    float Descent() const { return _descent; }

    struct Drawn {
        int left = 0, bottom = 0;  // from the glyph's origin, in pixels
        int width = 0, height = 0;
        std::vector<uint8_t> coverage;  // from the bottom row up
    };
    // `weight` and `outline` thicken the letters, in pixels; `shift` moves them right by a part of a pixel.
    Drawn Draw(uint32_t glyph, float pixels, float weight, float outline, float shift) const;

private:
    FontFace() = default;
    std::vector<uint8_t> _bytes;
    void* _blob = nullptr;
    FT_FaceRec_* _face = nullptr;
    hb_font_t* _shaper = nullptr;
    float _unitsPerEm = 1000, _ascent = 1, _descent = 0.25f;
};

// A font of the theme: faces for all scripts, opened when a character asks for them.
class Font {
public:
    // An empty font, and an error in the log, for an unknown name. Text in it takes room in height alone.
    static Font& Get(const std::string& name);

    // The first face that has the character; `preferred` when it has it. -1 without any face.
    int FaceFor(char32_t character, int preferred = -1);
    FontFace* Face(int index);
    int Number() const { return _number; }
    float Ascent();
    float Descent();
    float Weight() const { return _weight; }

private:
    friend struct Fonts;
    struct Slot {
        std::string file;
        std::unique_ptr<FontFace> face;
        bool tried = false;
    };
    std::vector<Slot> _slots;
    std::unordered_map<char32_t, int> _known;
    float _weight = 0;
    int _number = 0;
};

}  // namespace Engine
