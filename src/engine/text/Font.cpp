/*
 * Opens the theme's font files with FreeType and HarfBuzz, finds a face for a character and draws
 * single glyphs as coverage pictures. Font::Get makes a Font by name from the theme, and its files
 * are opened one by one as FaceFor has to look further for a character. Fonts holds the FreeType
 * library, the one stroker that the faces share and the Font objects, so references from Font::Get
 * end when it is reset.
 */
#include "engine/text/Font.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_OUTLINE_H
#include FT_STROKER_H
#include <hb-ot.h>
#include <hb.h>

#include "engine/core/Loop.h"
#include "engine/ui/Theme.h"

namespace Engine {

// What lives between Start and Stop.
struct Fonts {
    FT_Library library = nullptr;
    FT_Stroker stroker = nullptr;
    std::map<std::string, Font> byName;

    static inline std::unique_ptr<Fonts> all;
    static Fonts& Get() {
        if (!all) {
            all = std::make_unique<Fonts>();
            if (FT_Init_FreeType(&all->library) || FT_Stroker_New(all->library, &all->stroker)) {
                throw std::runtime_error("The font library can't start");
            }
        }
        return *all;
    }
    static Font Make(const Theme::Font* entry, int number) {
        Font font;
        font._number = number;
        if (!entry) return font;
        for (const std::string& file : entry->files) font._slots.push_back({file, nullptr, false});
        font._weight = entry->weight;
        return font;
    }
    ~Fonts() {
        // The faces must go while the library still runs; without this line the map would be
        // destroyed only after this body.
        byName.clear();
        if (stroker) FT_Stroker_Done(stroker);
        if (library) FT_Done_FreeType(library);
    }
};
[[maybe_unused]] static const bool FontRegistered =
    RegisterSystem({Phase::Render, -19, nullptr, nullptr, [] { Fonts::all.reset(); }});

std::unique_ptr<FontFace> FontFace::Open(const std::string& name, const std::vector<std::string>& folders) {
    size_t hash = name.find('#');
    std::string file = name.substr(0, hash);
    // What follows # picks a face within a collection file: "name#2" opens face 2, and no # means
    // 0.
    unsigned index =
        hash == std::string::npos ? 0 : static_cast<unsigned>(std::strtoul(name.c_str() + hash + 1, nullptr, 10));

    std::unique_ptr<FontFace> font(new FontFace);
    hb_blob_t* blob = nullptr;
    if (auto asset = Assets::Load<FileAsset>("Fonts/" + file)) {
        // The blob doesn't copy in this mode, so the face keeps the bytes for as long as it lives.
        font->_bytes = asset->bytes;
        blob = hb_blob_create(reinterpret_cast<const char*>(font->_bytes.data()),
                              static_cast<unsigned>(font->_bytes.size()), HB_MEMORY_MODE_READONLY, nullptr, nullptr);
    }
    // Large ones are mapped, not read.
    for (size_t i = 0; i < folders.size() && !blob; i++)
        blob = hb_blob_create_from_file_or_fail((folders[i] + "/" + file).c_str());
    if (!blob) {
        Log::Error("The font " + file + " is missing");
        return nullptr;
    }
    // Stored at once, so the destructor frees it on the early return below.
    font->_blob = blob;
    unsigned length = 0;
    const char* data = hb_blob_get_data(blob, &length);
    // FreeType goes on reading from this memory while the face exists. Bitmap-only fonts are
    // refused, as Draw needs outlines.
    if (FT_New_Memory_Face(Fonts::Get().library, reinterpret_cast<const FT_Byte*>(data), length, index, &font->_face) ||
        !FT_IS_SCALABLE(font->_face)) {
        Log::Error("The font " + name + " is damaged");
        return nullptr;
    }
    hb_face_t* face = hb_face_create(blob, index);
    font->_shaper = hb_font_create(face);
    hb_face_destroy(face);
    font->_unitsPerEm = std::max<float>(font->_face->units_per_EM, 1);
    font->_ascent = font->_face->ascender / font->_unitsPerEm;
    // FreeType gives a descender below the baseline as negative: -250 of 1000 units becomes 0.25.
    font->_descent = -font->_face->descender / font->_unitsPerEm;
    return font;
}

FontFace::~FontFace() {
    // Both users of the data go before the blob.
    if (_shaper) hb_font_destroy(_shaper);
    if (_face) FT_Done_Face(_face);
    if (_blob) hb_blob_destroy(static_cast<hb_blob_t*>(_blob));
}

uint32_t FontFace::GlyphOf(char32_t character) const {
    return FT_Get_Char_Index(_face, character);
}

FontFace::Drawn FontFace::Draw(uint32_t glyph, float pixels, float weight, float outline, float shift) const {
    Drawn drawn;
    // FreeType takes 64ths of a point, and at 72 dpi a point is a pixel: 20.25 pixels are 1296.
    FT_Set_Char_Size(_face, 0, static_cast<FT_F26Dot6>(pixels * 64), 72, 72);
    if (FT_Load_Glyph(_face, glyph, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP) ||
        _face->glyph->format != FT_GLYPH_FORMAT_OUTLINE) {
        return drawn;
    }
    FT_Glyph shape = nullptr;
    if (FT_Get_Glyph(_face->glyph, &shape)) return drawn;
    // Round joins soften the letters' corners, too.
    if (weight + outline > 0) {
        FT_Stroker stroker = Fonts::Get().stroker;
        FT_Stroker_Set(stroker, static_cast<FT_Fixed>((weight + outline) * 64), FT_STROKER_LINECAP_ROUND,
                       FT_STROKER_LINEJOIN_ROUND, 0);
        // Replaces the shape with its outer border, grown by the radius on each side.
        FT_Glyph_StrokeBorder(&shape, stroker, false, true);
    }
    FT_Vector origin{static_cast<FT_Pos>(shift * 64), 0};
    if (!FT_Glyph_To_Bitmap(&shape, FT_RENDER_MODE_NORMAL, &origin, true)) {
        auto* picture = reinterpret_cast<FT_BitmapGlyph>(shape);
        const FT_Bitmap& bitmap = picture->bitmap;
        drawn.width = static_cast<int>(bitmap.width);
        drawn.height = static_cast<int>(bitmap.rows);
        drawn.left = picture->left;
        // top is measured from the baseline up: a top of 12 with 15 rows gives -3, three pixels
        // below it.
        drawn.bottom = picture->top - drawn.height;
        // FreeType's rows come top first and are turned round here; pitch may be larger than the
        // width.
        for (int row = drawn.height - 1; row >= 0; row--) {
            const uint8_t* from = bitmap.buffer + static_cast<ptrdiff_t>(row) * bitmap.pitch;
            drawn.coverage.insert(drawn.coverage.end(), from, from + drawn.width);
        }
    }
    FT_Done_Glyph(shape);
    return drawn;
}

Font& Font::Get(const std::string& name) {
    auto& byName = Fonts::Get().byName;
    auto found = byName.find(name);
    if (found != byName.end()) return found->second;
    const Theme::Font* entry = nullptr;
    for (const Theme::Font& font : Theme::Get().Fonts()) {
        if (font.name == name) entry = &font;
    }
    if (!entry) Log::Error("The theme has no font \"" + name + "\"");
    // An unknown name is stored too, so its error is logged once. A std::map doesn't move its
    // entries, so the reference holds while others are added.
    return byName.emplace(name, Fonts::Make(entry, static_cast<int>(byName.size()))).first->second;
}

FontFace* Font::Face(int index) {
    if (index < 0 || index >= static_cast<int>(_slots.size())) return nullptr;
    Slot& slot = _slots[index];
    if (!slot.tried) {
        // Set before opening, so that a missing file is looked for and logged once.
        slot.tried = true;
        slot.face = FontFace::Open(slot.file, Theme::Get().FontFolders());
    }
    return slot.face.get();
}

int Font::FaceFor(char32_t character, int preferred) {
    // A preferred index must belong to a face that opened, such as an earlier result. This answer
    // isn't stored, as _known has to hold for any preferred.
    if (preferred >= 0 && Face(preferred)->GlyphOf(character)) return preferred;
    auto known = _known.find(character);
    if (known != _known.end()) return known->second;
    int first = -1;
    for (int i = 0; i < static_cast<int>(_slots.size()); i++) {
        if (!Face(i)) continue;
        if (first < 0) first = i;
        if (Face(i)->GlyphOf(character)) return _known[character] = i;
    }
    // No face has the character: the first that opened stands in, or -1 when none did.
    return _known[character] = first;
}

float Font::Ascent() {
    int face = FaceFor(U'x');
    return face < 0 ? 1 : Face(face)->Ascent();
}
float Font::Descent() {
    int face = FaceFor(U'x');
    return face < 0 ? 0.25f : Face(face)->Descent();
}

}  // namespace Engine
