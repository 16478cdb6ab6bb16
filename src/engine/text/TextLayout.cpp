/*
 * Lays out text in two stages. SetText shapes the letters with HarfBuzz at size 1 and notes where
 * lines may break; Arrange then scales these widths, chooses the breaks and places the glyphs, and
 * can be repeated for other sizes. Align moves finished lines sideways, and Shorten runs both
 * stages again on shorter texts. Characters are counted in UTF-16 units throughout, and carets are
 * found from the same sums and glyphs. Lines and glyphs belong to the former text until Arrange
 * follows SetText.
 */
#include "engine/text/TextLayout.h"

#include <hb.h>
#include <unicode/ubidi.h>
#include <unicode/ubrk.h>
#include <unicode/uchar.h>
#include <unicode/uscript.h>

#include <algorithm>

#include "engine/text/BrokenWords.h"

namespace Engine {

namespace {

// A fraction of the font size, like other advances: 25 units at size 20.
constexpr float PictureWidth = 1.25f;  // emoji stand a little out of the line
enum Break : uint8_t { None, May, Must };

// Opening one is slow; each kind is kept.
UBreakIterator* Breaks(UBreakIteratorType kind, const std::u16string& text) {
    static std::unique_ptr<UBreakIterator, void (*)(UBreakIterator*)> kept[UBRK_SENTENCE + 1]{
        {nullptr, ubrk_close}, {nullptr, ubrk_close}, {nullptr, ubrk_close}, {nullptr, ubrk_close}};
    UErrorCode status = U_ZERO_ERROR;
    auto& iterator = kept[kind];
    if (!iterator) {
        iterator.reset(ubrk_open(kind, "en", nullptr, 0, &status));
        if (U_FAILURE(status)) throw std::runtime_error("The data for line breaks is missing");
    }
    // The iterator keeps a pointer to the text, which must stay alive and unchanged while it is
    // used. It is shared by kind, so another call for the same kind takes it away from a walk
    // under way.
    ubrk_setText(iterator.get(), text.data(), static_cast<int32_t>(text.size()), &status);
    return iterator.get();
}

bool Blank(char16_t c) {
    return c == ' ' || c == '\t' || c == '\n' || c == '\r' || c == 0x200B || c == 0x3000;
}

// Joins two surrogates: D83D and DE00 give 0x10000 + 0xF400 + 0x200 = 0x1F600.
char32_t CharacterOf(const std::u16string& text, int at) {
    char32_t c = text[at];
    if (c >= 0xD800 && c < 0xDC00 && at + 1 < static_cast<int>(text.size()))
        c = 0x10000 + ((c - 0xD800) << 10) + (text[at + 1] - 0xDC00);
    return c;
}

// Korean has blanks between its words, and reads best when they stay whole.
bool InKoreanWord(const std::u16string& text, size_t at) {
    auto hangul = [](char16_t c) { return ublock_getCode(c) == UBLOCK_HANGUL_SYLLABLES; };
    // Looks at the character before, so `at` must not be 0. The end of the text is never inside a
    // word.
    return at < text.size() && hangul(text[at]) && !Blank(text[at - 1]);
}

}  // namespace

// Tells whether Arrange had to cut a word because it was wider than a line. A break after a blank
// or at a place ICU allows, such as behind a hyphen, doesn't count.
bool BreaksAWord(const TextLayout& layout) {
    const std::u16string& text = layout.Text().text;
    return std::ranges::any_of(layout.Lines(), [&](const TextLayout::Line& line) {
        if (line.start == 0 || Blank(text[line.start - 1])) return false;
        // Korean is asked first, because ICU allows a break between any two syllables.
        return InKoreanWord(text, line.start) || !ubrk_isBoundary(Breaks(UBRK_LINE, text), line.start);
    });
}

// The directions of a text, which they refer to.
struct TextLayout::Order {
    // A copy of its own, since ubidi_setPara keeps only a pointer and the layout's text can be
    // replaced. It is declared before `bidi` and so outlives it.
    const std::u16string text;
    UBiDi* const bidi = ubidi_open();
    explicit Order(const std::u16string& whole) : text(whole) {
        UErrorCode status = U_ZERO_ERROR;
        // The first letter with a direction decides that of the paragraph; without one it is left
        // to right.
        ubidi_setPara(bidi, text.data(), static_cast<int32_t>(text.size()), UBIDI_DEFAULT_LTR, nullptr, &status);
    }
    ~Order() { ubidi_close(bidi); }
};

void TextLayout::SetText(RichText text, const std::string& font) {
    _text = std::move(text);
    _font = &Engine::Font::Get(font);
    _size = 0;
    Shape();
    FindBreaks();
}

// Splits the text into runs that HarfBuzz can shape in one go, then adds up the widths. Nothing
// here depends on the font size, which is why Arrange needn't repeat it.
void TextLayout::Shape() {
    const std::u16string& text = _text.text;
    int length = static_cast<int>(text.size());
    _shaped.clear();
    _runs.clear();
    _order = nullptr;
    _rightToLeft = false;
    _advances.assign(length + 1, 0);
    if (!length) return;

    std::vector<UBiDiLevel> levels(length, 0);
    // Only text with such letters needs the rules of directions.
    bool mixed = std::any_of(text.begin(), text.end(), [](char16_t c) {
        // The last range holds the first halves of the characters U+10800 to U+10FFF.
        return (c >= 0x590 && c < 0x900) || (c >= 0xFB1D && c < 0xFF00 && c != PictureMark) ||
               (c >= 0xD802 && c < 0xD804);
    });
    if (mixed) {
        auto order = std::make_shared<Order>(text);
        UErrorCode status = U_ZERO_ERROR;
        const UBiDiLevel* found = ubidi_getLevels(order->bidi, &status);
        if (U_SUCCESS(status)) levels.assign(found, found + length);
        // Odd levels run from right to left.
        _rightToLeft = ubidi_getParaLevel(order->bidi) & 1;
        _order = order;
    }

    // Runs of one direction, face and script.
    int start = 0, runFace = -1;
    UScriptCode runScript = USCRIPT_COMMON;
    for (int i = 0; i < length;) {
        char32_t c = CharacterOf(text, i);
        int step = c > 0xFFFF ? 2 : 1;
        UErrorCode status = U_ZERO_ERROR;
        UScriptCode script = uscript_getScript(static_cast<UChar32>(c), &status);
        // Blanks, digits and punctuation belong to no script. They ask for the face of the run
        // they stand in, so that they don't split it without need.
        bool neutral = script == USCRIPT_COMMON || script == USCRIPT_INHERITED;
        int face = c == PictureMark ? Picture
                                    : _font->FaceFor(Blank(text[i]) ? U' ' : c, neutral && runFace >= 0 ? runFace : -1);
        bool sameScript = neutral || runScript == USCRIPT_COMMON || script == runScript;
        // Closes the run before this character if anything changes. A picture always starts a new
        // one, because ShapeRun makes a single glyph for a whole picture run.
        if (i > start && (face != runFace || !sameScript || levels[i] != levels[i - 1] || face == Picture)) {
            ShapeRun(start, i, runFace, runScript, levels[start] & 1);
            start = i;
            // Open again until a letter with a script comes, so a bracket or digit at the start
            // joins the run of the letters behind it.
            runScript = USCRIPT_COMMON;
        }
        runFace = face;
        if (!neutral) runScript = script;
        i += step;
    }
    ShapeRun(start, length, runFace, runScript, levels[start] & 1);

    // Two widths of 0.5 and 0.6 become the sums 0, 0.5 and 1.1, so the width of any stretch is one
    // subtraction. Where several characters share a glyph, the first has the whole width and the
    // others none.
    for (const Shaped& glyph : _shaped) _advances[glyph.character + 1] += glyph.advance;
    for (int i = 0; i < length; i++) _advances[i + 1] += _advances[i];
}

// Adds the glyphs of one run to `_shaped`. Without a face the run is still recorded, but empty, so
// the runs cover the text without gaps.
void TextLayout::ShapeRun(int start, int end, int faceIndex, uint32_t script, bool rightToLeft) {
    int first = static_cast<int>(_shaped.size());
    FontFace* face = _font->Face(faceIndex);
    if (faceIndex == Picture) {
        _shaped.push_back({Picture, 0, PictureWidth, {}, start});
    } else if (face) {
        static const std::unique_ptr<hb_buffer_t, void (*)(hb_buffer_t*)> buffer(hb_buffer_create(), hb_buffer_destroy);
        hb_buffer_t* b = buffer.get();
        hb_buffer_clear_contents(b);
        // Letters and their marks get one cluster, the index of their first character.
        hb_buffer_set_cluster_level(b, HB_BUFFER_CLUSTER_LEVEL_MONOTONE_GRAPHEMES);
        // HarfBuzz gets the whole text and a range in it. It can then join letters to neighbours
        // outside the run, and its clusters are indices in the whole text.
        hb_buffer_add_utf16(b, reinterpret_cast<const uint16_t*>(_text.text.data()),
                            static_cast<int>(_text.text.size()), start, end - start);
        hb_buffer_set_direction(b, rightToLeft ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
        const char* tag = uscript_getShortName(static_cast<UScriptCode>(script));
        hb_buffer_set_script(b, hb_script_from_string(tag, -1));
        hb_buffer_set_language(b, hb_language_from_string("en", -1));
        hb_shape(face->Shaper(), b, nullptr, 0);
        unsigned count = 0;
        const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(b, &count);
        const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(b, &count);
        float unit = 1 / face->UnitsPerEm();
        for (unsigned i = 0; i < count; i++) {
            int character = static_cast<int>(infos[i].cluster);
            char16_t c = _text.text[character];
            // Breaks take no room; tabs are as wide as some spaces.
            float advance = c == '\n' || c == '\r' ? 0 : static_cast<float>(places[i].x_advance) * unit;
            if (c == '\t') advance = 1.2f;
            // The id 0xFFFFFFFF stands for a glyph that takes room but isn't drawn, as for a tab.
            // AddLine leaves it out.
            _shaped.push_back(
                {faceIndex,
                 c < ' ' ? 0xFFFFFFFF : infos[i].codepoint,
                 advance,
                 {static_cast<float>(places[i].x_offset) * unit, static_cast<float>(places[i].y_offset) * unit},
                 character});
        }
    }
    _runs.push_back({start, end, first, static_cast<int>(_shaped.size()), rightToLeft});
}

void TextLayout::FindBreaks() {
    const std::u16string& text = _text.text;
    _breaks.assign(text.size() + 1, None);
    if (text.empty()) return;
    UBreakIterator* lines = Breaks(UBRK_LINE, text);
    for (int32_t at = ubrk_next(lines); at != UBRK_DONE; at = ubrk_next(lines)) {
        // ubrk_next starts behind the first character, so at - 1 is valid. Only a line feed forces
        // a break; other places ICU finds are offers.
        if (!InKoreanWord(text, at)) _breaks[at] = text[at - 1] == '\n' ? Must : May;
    }
    // Makes Arrange finish the last line within its loop.
    _breaks[text.size()] = Must;
}

// Blanks at the end don't count, so the space behind a word never pushes that word to the next
// line.
float TextLayout::WidthOf(int start, int end) const {
    while (end > start && Blank(_text.text[end - 1])) end--;
    return (_advances[end] - _advances[start]) * _size;
}

// Fills each line as far as it goes; `fits` is the last break that still had room, or -1. Take "aa
// bb cc" with letters and blanks 5 wide, and a width of 26: the break at 3 measures 10, the one at
// 6 measures 25, and the end at 8 measures 40. The line is cut at 6, and "cc" gets the next one.
void TextLayout::Arrange(float size, float width, float lineSpacing) {
    _size = size;
    _lineHeight = (_font->Ascent() + _font->Descent()) * size * lineSpacing;
    _glyphs.clear();
    _lines.clear();
    int length = static_cast<int>(_text.text.size());
    // A hair's breadth keeps a text on one line in a rectangle of just its own width.
    float room = width + 0.01f;
    int start = 0, fits = -1;
    for (int at = 1; at <= length; at++) {
        if (_breaks[at] == None) continue;
        if (width > 0 && WidthOf(start, at) > room) {
            if (fits < 0) {
                // A single word is too long: as many letters as fit, at least one.
                fits = Step(start, 1);
                for (int next = Step(fits, 1); next < at && WidthOf(start, next) <= room; next = Step(next, 1))
                    fits = next;
            }
            // Not so when that one letter reaches up to the break itself; then the break is used
            // as usual, though the line is too wide.
            if (fits < at) {
                AddLine(start, fits);
                start = fits;
                fits = -1;
                // Goes back to the cut, because the breaks behind it must be measured from the new
                // start.
                at = start;
                continue;
            }
        }
        fits = at;
        if (_breaks[at] == Must) {
            AddLine(start, at);
            start = at;
            fits = -1;
        }
    }
    // An empty text has a line, and so has the end after a last break.
    if (!length || _text.text[length - 1] == '\n') AddLine(length, length);

    _bounds = {0, static_cast<float>(_lines.size()) * _lineHeight};
    for (const Line& line : _lines) _bounds.x = std::max(_bounds.x, line.width);
}

// Places the glyphs of one line from left to right, starting at 0. It takes its height from the
// number of lines before it, so lines must be added in order.
void TextLayout::AddLine(int start, int end) {
    int stop = end;
    while (stop > start && Blank(_text.text[stop - 1])) stop--;
    // Extra line spacing is shared above and below. With ascent 0.8, descent 0.2, size 20 and
    // spacing 1.5, a line is 30 high, the lead is 5 and the first baseline is at 21.
    float lead = (_lineHeight - (_font->Ascent() + _font->Descent()) * _size) / 2;
    Line line{static_cast<int>(_glyphs.size()),
              0,
              start,
              stop,
              0,
              static_cast<float>(_lines.size()) * _lineHeight + lead + _font->Ascent() * _size};
    float x = 0;
    // A run may reach over several lines, so glyphs outside the range are skipped without moving
    // x. HarfBuzz counts offsets upwards, hence the minus for y.
    auto place = [&](const Run& run, int from, int to) {
        for (int i = run.first; i < run.last; i++) {
            const Shaped& glyph = _shaped[i];
            if (glyph.character < from || glyph.character >= to) continue;
            if (glyph.id != 0xFFFFFFFF) {
                _glyphs.push_back({glyph.face,
                                   glyph.id,
                                   {x + glyph.offset.x * _size, line.baseline - glyph.offset.y * _size},
                                   glyph.character});
            }
            x += glyph.advance * _size;
        }
    };
    // Glyphs within a run are already in the order seen, but the runs are in the order of the
    // text. In a stretch from right to left the first run stands rightmost, so they are reversed.
    auto placeCharacters = [&](int from, int to, bool rightToLeft) {
        auto run = std::find_if(_runs.begin(), _runs.end(), [&](const Run& r) { return r.end > from; });
        std::vector<const Run*> runs;
        for (; run != _runs.end() && run->start < to; ++run) runs.push_back(&*run);
        if (rightToLeft) std::reverse(runs.begin(), runs.end());
        for (const Run* r : runs) place(*r, from, to);
    };
    if (_order && stop > start) {
        UErrorCode status = U_ZERO_ERROR;
        std::unique_ptr<UBiDi, void (*)(UBiDi*)> order(ubidi_open(), ubidi_close);
        // Directions are ordered anew for each line, as a phrase may be split between two. ICU
        // wants a line that isn't empty, which the condition above ensures.
        ubidi_setLine(_order->bidi, start, stop, order.get(), &status);
        int count = ubidi_countRuns(order.get(), &status);
        for (int i = 0; i < count && U_SUCCESS(status); i++) {
            int32_t from = 0, length = 0;
            // Stretches come from left to right, with positions counted from the start of the
            // line.
            UBiDiDirection direction = ubidi_getVisualRun(order.get(), i, &from, &length);
            placeCharacters(start + from, start + from + length, direction == UBIDI_RTL);
        }
    } else {
        placeCharacters(start, stop, false);
    }
    line.width = x;
    line.end = static_cast<int>(_glyphs.size());
    _lines.push_back(line);
}

void TextLayout::Align(float width, std::optional<float> side) {
    float share = side.value_or(_rightToLeft ? 1 : 0);
    for (Line& line : _lines) {
        // Takes off the earlier shift, so repeated calls don't add up. A line of 60 in 100 at side
        // 0.5 moves by 20 the first time and by 0 the second.
        float shift = (width - line.width) * share - line.left;
        line.left += shift;
        for (int i = line.first; i < line.end; i++) _glyphs[i].place.x += shift;
    }
}

// Arrange must have run before, as size and spacing are read back from its results. Align must be
// called again afterwards, because the new lines start at 0.
void TextLayout::Shorten(float width, int lines) {
    lines = std::max(lines, 1);
    float size = _size, spacing = _lineHeight / ((_font->Ascent() + _font->Descent()) * size);
    int kept = static_cast<int>(_lines.size()) > lines ? _lines[lines - 1].stop : static_cast<int>(_text.text.size());
    const RichText whole = _text;
    // Not just a test: it replaces the text with the cut one and leaves it laid out.
    const auto fitsCutAt = [&](int stop) {
        RichText cut = whole;
        cut.text = whole.text.substr(0, size_t(stop));
        while (!cut.text.empty() && Blank(cut.text.back())) cut.text.pop_back();
        const int end = static_cast<int>(cut.text.size());
        cut.text += u'…';
        std::erase_if(cut.pictures, [&](const RichText::Picture& picture) { return picture.at >= end; });
        // A span that began before the cut keeps its end, which may then lie beyond the shortened
        // text.
        std::erase_if(cut.colors, [&](const RichText::Span& span) { return span.start >= end; });
        _text = std::move(cut);
        Shape();
        FindBreaks();
        Arrange(size, width, spacing);
        return static_cast<int>(_lines.size()) <= lines && (width <= 0 || _bounds.x <= width + 0.01f);
    };
    if (kept == 0) return;
    // Collected before the first try, since Arrange may call Step, which uses the same iterator.
    std::vector<int> stops;
    UBreakIterator* letters = Breaks(UBRK_CHARACTER, whole.text);
    for (int stop = ubrk_next(letters); stop != UBRK_DONE && stop < kept; stop = ubrk_next(letters))
        stops.push_back(stop);
    stops.push_back(kept);
    // Each look lays the text out anew, and strangers' texts may be long.
    const auto tooLong = std::ranges::partition_point(stops, fitsCutAt);
    // The search halves the stops, so a thousand take about ten tries. Its last try needn't be the
    // best one, so the longest cut that fits is laid out again; if none fits, the first is used.
    fitsCutAt(tooLong == stops.begin() ? stops.front() : tooLong[-1]);
}

int TextLayout::Step(int character, int direction) const {
    int length = static_cast<int>(_text.text.size());
    // At either end the caret stays where it is, and positions outside the text are brought back
    // into it.
    if (direction > 0 ? character >= length : character <= 0) return Clamp(character, 0, length);
    UBreakIterator* letters = Breaks(UBRK_CHARACTER, _text.text);
    int next = direction > 0 ? ubrk_following(letters, character) : ubrk_preceding(letters, character);
    return next == UBRK_DONE ? (direction > 0 ? length : 0) : next;
}

// A character where a line was wrapped belongs to the line it begins, not to the end of the one
// before.
Vector2 TextLayout::CaretAt(int character) const {
    if (_lines.empty()) return {};
    size_t index = 0;
    while (index + 1 < _lines.size() && _lines[index + 1].start <= character) index++;
    const Line& line = _lines[index];
    // From left to right the sums are enough, and they also give places behind blanks at the end
    // of a line, which have no glyphs.
    if (!_order)
        return {line.left + (_advances[std::max(character, line.start)] - _advances[line.start]) * _size,
                line.baseline};
    // Letters of the other direction start on their right.
    for (int i = line.first; i < line.end; i++) {
        if (_glyphs[i].character != character) continue;
        auto run = std::find_if(_runs.begin(), _runs.end(), [&](const Run& r) { return r.end > character; });
        // A glyph's place is its left edge. For a letter 10 wide at 30 that runs from right to
        // left, the caret stands at 40.
        float width = run->rightToLeft ? (_advances[character + 1] - _advances[character]) * _size : 0;
        return {_glyphs[i].place.x + width, line.baseline};
    }
    // No glyph begins with this character, as at the end of a line: the caret goes to where the
    // paragraph's direction ends.
    return {_rightToLeft ? line.left : line.left + line.width, line.baseline};
}

int TextLayout::CharacterAt(Vector2 place) const {
    if (_lines.empty()) return 0;
    size_t index = 0;
    while (index + 1 < _lines.size() && place.y > static_cast<float>(index + 1) * _lineHeight) index++;
    const Line& line = _lines[index];
    int best = line.start;
    float nearest = 1e30f;
    for (int at = line.start;; at = Step(at, 1)) {
        float distance = std::abs(CaretAt(at).x - place.x);
        if (distance < nearest) {
            nearest = distance;
            best = at;
        }
        // Tested only after measuring, so that the place behind the last letter can be chosen too.
        if (at >= line.stop) break;
    }
    return best;
}

}  // namespace Engine
