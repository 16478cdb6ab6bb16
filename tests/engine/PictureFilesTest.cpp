/*
 * Feeds DecodePicture with files put together byte by byte and checks that it ends in a picture or
 * a reason, stays small in memory and keeps colours. The helpers at the top join bytes and wrap
 * them into PNG chunks with a matching checksum. PictureDice builds random JPEG and PNG files on
 * them, the same ones in every run because its seed is fixed. The other tests write exact
 * one-pixel files or send a picture through the encoders and back.
 */
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>
#include <zlib.h>

#include <random>

#include "engine/graphics/Picture.h"
#include "gtest/gtest.h"

namespace Engine {

namespace {

using Bytes = std::vector<uint8_t>;

Bytes operator+(Bytes left, const Bytes& right) {
    left.insert(left.end(), right.begin(), right.end());
    return left;
}

void operator+=(Bytes& left, const Bytes& right) {
    left.insert(left.end(), right.begin(), right.end());
}

// The highest byte comes first: 300 in four bytes becomes 0, 0, 1, 44. Bits above the given number
// of bytes are dropped.
Bytes BigEndian(size_t value, int bytes) {
    Bytes all;
    while (bytes-- > 0) all.push_back(uint8_t(value >> (8 * bytes)));
    return all;
}

const Bytes PngStart{0x89, 'P', 'N', 'G', '\r', '\n', 0x1A, '\n'};

Bytes Chunk(const char* kind, const Bytes& content) {
    // The checksum covers the kind and the content but not the length, as PNG has it.
    const Bytes checked = Bytes(kind, kind + 4) + content;
    return BigEndian(content.size(), 4) + checked + BigEndian(crc32(0, checked.data(), uInt(checked.size())), 4);
}

Bytes Packed(const Bytes& content) {
    // compress needs room for the worst case and writes the true size back, to which the buffer
    // then shrinks. Even empty content gives a few bytes, so the result is never empty.
    Bytes packed(compressBound(content.size()));
    uLongf size = packed.size();
    compress(packed.data(), &size, content.data(), content.size());
    packed.resize(size);
    return packed;
}

Bytes PngHead(size_t width, size_t height, uint8_t depth, uint8_t kind, uint8_t interlace = 0) {
    return Chunk("IHDR", BigEndian(width, 4) + BigEndian(height, 4) + Bytes{depth, kind, 0, 0, interlace});
}

// Makes files of whole tables and chunks, each well formed in itself, with contents that needn't fit together.
class PictureDice {
public:
    Bytes Jpeg() {
        // Most parts are those of a sound picture, so that the reader gets far.
        Bytes file{0xFF, 0xD8};
        // Values that are repeated in a list are more likely: here 0xC0 and 0xC2 each come up
        // twice in six.
        const uint8_t frame = OneOf({0xC0, 0xC0, 0xC1, 0xC2, 0xC2, 0xC9});
        const size_t colours = OneOf({1, 3, 3, 3, 3, 3, 3, 4, 5});
        // All four tables are written, so whichever number from 0 to 3 a colour picks below
        // exists.
        for (size_t i = 0; i < 4; i++) file += Quantities(i);
        if (Once(8)) file += Segment(0xDD, Any(2));
        Bytes shape{8};
        shape += BigEndian(1 + Below(40), 2) + BigEndian(1 + Below(40), 2) + Bytes{uint8_t(colours)};
        for (size_t i = 0; i < colours; i++) {
            const uint8_t across = OneOf({1, 1, 1, 1, 2, 4}), down = OneOf({1, 1, 1, 1, 2, 4});
            // Both sampling factors share a byte: 2 across and 1 down give 0x21.
            shape += Bytes{uint8_t(i + 1), uint8_t(across << 4 | down), uint8_t(Below(4))};
        }
        file += Segment(frame, shape);
        for (size_t scans = frame == 0xC2 ? 1 + Below(80) : 1; scans > 0; scans--) {
            for (size_t i = 0; i < 2; i++) file += Codes(i) + Codes(0x10 | i);
            // A progressive frame sends a part of the 64 coefficients in each scan. The last is
            // drawn from what remains after the first, so the range is never reversed: from 60 it
            // ends between 60 and 63.
            const size_t first = frame == 0xC2 ? Below(64) : 0, last = frame == 0xC2 ? first + Below(64 - first) : 63;
            // A scan that doesn't begin at coefficient 0 may hold one colour only.
            const size_t shown = first > 0 ? 1 : colours;
            Bytes scan{uint8_t(shown)};
            // This gives 0x00 or 0x11, so both halves name table 0 or 1, and those were written
            // just before.
            for (size_t i = 0; i < shown; i++) scan += Bytes{uint8_t(i + 1), uint8_t(Below(2) * 0x11)};
            file += Segment(0xDA, scan + Bytes{uint8_t(first), uint8_t(last), uint8_t(Once(4) ? Below(256) : 0)});
            // 0xFF would begin a marker and could end the scan early, so it is replaced.
            for (uint8_t byte : Any(Below(600))) file.push_back(byte == 0xFF ? 0xFE : byte);
        }
        return file + Bytes{0xFF, 0xD9};
    }
    Bytes Png() {
        // Kind and depth are rolled apart, so pairs that PNG doesn't allow, such as kind 2 with 4
        // bits, turn up as well.
        const uint8_t kind = OneOf({0, 2, 3, 4, 6}), depth = OneOf({1, 4, 8, 8, 8, 8, 8, 16});
        Bytes file = PngStart + PngHead(1 + Below(40), 1 + Below(40), depth, kind, uint8_t(Below(2)));
        for (size_t chunks = Below(4); chunks > 0; chunks--) file += Extra();
        // Kind 3 can't do without a palette. Up to 260 entries are written, more than the 256 that
        // a palette may have.
        if (kind == 3 || Once(4)) file += Chunk("PLTE", Any(3 * (1 + Below(260))));
        for (size_t chunks = Below(3); chunks > 0; chunks--) file += Extra();
        // Rows begin with one of five filters, so mostly they have small numbers only.
        Bytes rows = Any(Below(8'000));
        const int most = Once(4) ? 256 : 5;
        for (uint8_t& byte : rows) byte = uint8_t(byte % most);
        const Bytes data = Packed(rows);
        // The compressed stream is cut anywhere, even at its start, so the reader has to join the
        // two chunks before unpacking.
        const auto cut = data.begin() + ptrdiff_t(Below(data.size()));
        return file + Chunk("IDAT", {data.begin(), cut}) + Chunk("IDAT", {cut, data.end()}) + Chunk("IEND", {});
    }

private:
    // The limit must be above 0, as it divides.
    size_t Below(size_t limit) { return _random() % limit; }
    bool Once(size_t in) { return Below(in) == 0; }
    uint8_t OneOf(std::initializer_list<int> values) { return uint8_t(values.begin()[Below(values.size())]); }
    Bytes Any(size_t count) {
        Bytes bytes(count);
        for (uint8_t& byte : bytes) byte = uint8_t(_random() >> 8);
        return bytes;
    }
    static Bytes Segment(uint8_t kind, const Bytes& content) {
        // The length counts its own two bytes but not the marker: a table of 65 bytes says 67.
        return Bytes{0xFF, kind} + BigEndian(content.size() + 2, 2) + content;
    }
    Bytes Quantities(size_t table) {
        const bool wide = Once(4);
        return Segment(0xDB, Bytes{uint8_t((wide ? 0x10 : 0) | table)} + Any(wide ? 128 : 64));
    }
    // How many codes there are of each length, then what they mean. Now and then there are more than can be.
    Bytes Codes(size_t table) {
        Bytes counts(16), values;
        size_t all = 0;
        // The room is the number of codes still free at a length. It doubles with each further
        // bit: after one of the 2 codes of one bit is taken, 2 of two bits are left.
        for (size_t length = 0, room = 2; length < 16; length++, room *= 2) {
            const size_t count = Once(400) ? Below(256) : std::min<size_t>(Below(room), 40);
            counts[length] = uint8_t(count);
            // At least one code stays free, which also keeps the next roll from dividing by 0.
            room -= std::min(count, room - 1);
            all += count;
        }
        values = Any(all);
        if (table < 0x10) {
            for (uint8_t& value : values) value %= 12;
        }
        return Segment(0xC4, Bytes{uint8_t(table)} + counts + values);
    }
    Bytes Extra() {
        static constexpr const char* Kinds[] = {"tRNS", "gAMA", "cHRM", "sRGB", "iCCP", "sBIT", "bKGD", "hIST", "pHYs",
                                                "sPLT", "tIME", "tEXt", "zTXt", "iTXt", "eXIf", "oFFs", "abCd", "PLTE"};
        const Bytes name{'a', 0, 0};
        // Half of the chunks hold plain noise; the others have a name, a zero, a method byte and
        // packed data, as compressed text does. The kind is chosen regardless of the content.
        return Chunk(Kinds[Below(std::size(Kinds))], Once(2) ? Any(Below(300)) : name + Packed(Any(Below(300))));
    }

    std::minstd_rand _random{1};
};

// The memory of this process at its height, in MiB.
long MostMemory() {
    rusage usage{};
    getrusage(RUSAGE_SELF, &usage);
    // Linux counts this in KiB. The height never falls again, so only its growth tells what a step
    // needed.
    return usage.ru_maxrss / 1024;
}

}  // namespace

TEST(PictureFiles, TablesAndChunksOfAnyKindEndInAPictureOrAReason) {
    PictureDice dice;
    int pictures = 0, refused = 0;
    for (int round = 0; round < 5'000; round++) {
        std::string problem;
        const auto picture = DecodePicture(round % 2 ? dice.Png() : dice.Jpeg(), &problem);
        // Exactly one of the two must be there: a picture without a problem, or a problem without
        // a picture.
        ASSERT_NE(picture.has_value(), !problem.empty());
        (picture ? pictures : refused)++;
    }
    // Both lower limits make sure that the dice reach the decoder's successes as well as its
    // refusals.
    EXPECT_GT(pictures, 100);
    EXPECT_GT(refused, 100);
}

TEST(PictureFiles, TakeNoMoreMemoryThanTheirPixels) {
    // Zeros pack to almost nothing: the hundred texts would unfold to 700 MiB and the image data
    // to 64 MiB, while the single pixel needs a row of 5 bytes.
    const Bytes text = Chunk("zTXt", Bytes{'a', 0, 0} + Packed(Bytes(7 << 20)));
    Bytes file = PngStart + PngHead(1, 1, 8, 6);
    for (int i = 0; i < 100; i++) file += text;
    file += Chunk("IDAT", Packed(Bytes(64 << 20))) + Chunk("IEND", {});
    // A process of its own keeps the measurement apart from the memory that other tests use.
    const pid_t child = fork();
    if (child == 0) {
        const long before = MostMemory();
        const bool isRead = DecodePicture(file).has_value();
        // _exit ends the child at once, without the exit handlers it shares with the test program.
        // The surplus data must not lead to a refusal either, hence isRead.
        _exit(isRead && MostMemory() - before < 20 ? 0 : 1);
    }
    int status = 0;
    waitpid(child, &status, 0);
    EXPECT_EQ(status, 0);
}

TEST(PictureFiles, EveryKindOfPngBecomesTheSameColours) {
    const struct {
        uint8_t kind, depth;
        Bytes extra, row;
        Color32 colour;
    } Cases[] = {
        {0, 1, {}, {0x80}, {255, 255, 255}},
        {0, 16, {}, {0x12, 0xFF}, {0x12, 0x12, 0x12}},
        {2, 8, {}, {1, 2, 3}, {1, 2, 3}},
        {2, 8, Chunk("tRNS", {0, 1, 0, 2, 0, 3}), {1, 2, 3}, {1, 2, 3, 0}},
        {3, 4, Chunk("PLTE", {9, 9, 9, 4, 5, 6}) + Chunk("tRNS", {255, 70}), {0x10}, {4, 5, 6, 70}},
        {4, 8, {}, {7, 8}, {7, 7, 7, 8}},
        {6, 8, Chunk("gAMA", BigEndian(100'000, 4)), {1, 2, 3, 4}, {1, 2, 3, 4}},
    };
    // Each file is a single pixel. With 4 bits, 0x10 has index 1 in its upper half, which picks
    // the second palette entry, 4, 5, 6, with alpha 70. Of 16 bits the upper byte is kept, so
    // 0x12FF becomes 0x12.
    for (const auto& [kind, depth, extra, row, colour] : Cases) {
        // The leading 0 is the row's filter byte, which means that the bytes stand as they are.
        const Bytes data = Chunk("IDAT", Packed(Bytes{0} + row));
        const auto picture = DecodePicture(PngStart + PngHead(1, 1, depth, kind) + extra + data + Chunk("IEND", {}));
        ASSERT_TRUE(picture) << int(kind);
        EXPECT_EQ(picture->At(0, 0), colour) << int(kind);
    }
}

TEST(PictureFiles, BothFormatsKeepColoursAndPlaces) {
    // Neither side is a multiple of the 8 pixels of a JPEG block, so the blocks at the edges are
    // only partly used.
    Picture picture(11, 5, {200, 40, 90, 77});
    picture.At(10, 0) = {10, 240, 20, 255};
    EXPECT_EQ(DecodePicture(EncodePng(picture))->pixels, picture.pixels);
    const Bytes jpeg = EncodeJpeg(picture);
    const auto read = DecodePicture(jpeg);
    ASSERT_TRUE(read);
    for (int x = 0; x < 11; x++) {
        const Color32 was = picture.At(x, 0), is = read->At(x, 0);
        // PNG must match exactly, alpha included; JPEG may be off by 3. The sharp change between
        // columns 9 and 10 is held to that too, which leaves no room for colours averaged over
        // neighbours.
        EXPECT_NEAR(was.r, is.r, 3);
        EXPECT_NEAR(was.g, is.g, 3);
        EXPECT_NEAR(was.b, is.b, 3);
        EXPECT_EQ(is.a, 255);
    }
    EXPECT_FALSE(DecodePicture(Bytes(jpeg.begin(), jpeg.end() - 20))) << "cut off";
}

}  // namespace Engine
