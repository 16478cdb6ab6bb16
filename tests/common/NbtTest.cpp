/*
 * Checks that NBT documents are written byte for byte as expected, read back whether plain or
 * packed, and refused when false or damaged. One sample is described twice, as objects and as
 * bytes, so a change to one needs the same change in the other. The remaining tests build broken
 * or oversized input from hex text and expect an exception rather than a crash or a huge
 * allocation.
 */
#include <gtest/gtest.h>
#include <zlib.h>

#include "common/GZipHelper.h"
#include "common/nbt/NbtFile.h"
#include "shared/Damaged.h"
#include "shared/util/Errors.h"

using namespace Vantor::Cubora;
using Vantor::Orbweave::ArgumentError;
using Vantor::Orbweave::FormatError;

namespace {

// Entries must be added in the order of the bytes below, since the saved form is compared exactly.
// 200 shows that a byte has no sign, and 258 shows the byte order.
NbtFile EveryType() {
    NbtFile file{"Root"};
    file.Root.Add("b", uint8_t{200})
        .Add("s", int16_t{-2})
        .Add("i", 258)
        .Add("l", int64_t{-3})
        .Add("f", 1.5f)
        .Add("d", -2.0)
        .Add("B", Bytes{1, 2})
        .Add("t", "é")
        .Add("L", NbtList().Add(NbtCompound().Add("x", uint8_t{7})).Add(NbtCompound()))
        .Add("e", NbtList())
        .Add("I", std::vector<int32_t>{1, -1})
        .Add("W", std::vector<int64_t>{5});
    return file;
}

// Each entry is a type, a name length of two bytes, the name and the value, highest byte first:
// 258 is 00 00 01 02. A quoted part is text, and x7 repeats the byte before it. Compounds inside a
// list have no name and end with 00, so the empty one is that single byte.
const Bytes EveryTypeBytes = FromHex(
    "0A 00 04 'Root'"
    "01 00 01 'b' C8"
    "02 00 01 's' FF FE"
    "03 00 01 'i' 00 00 01 02"
    "04 00 01 'l' FFx7 FD"
    "05 00 01 'f' 3F C0 00 00"
    "06 00 01 'd' C0 00x7 "
    "07 00 01 'B' 00 00 00 02 01 02"
    "08 00 01 't' 00 02 C3 A9"
    "09 00 01 'L' 0A 00 00 00 02  01 00 01 'x' 07 00  00"
    "09 00 01 'e' 00 00 00 00 00"
    "0B 00 01 'I' 00 00 00 02 00 00 00 01 FFx4 "
    "0C 00 01 'W' 00 00 00 01 00x7 05"
    "00");

Bytes Zlib(const Bytes& bytes) {
    // First the upper bound for the buffer, then the length really written, to which the result is
    // cut.
    uLongf size = compressBound(bytes.size());
    Bytes packed(size);
    compress(packed.data(), &size, bytes.data(), bytes.size());
    packed.resize(size);
    return packed;
}

std::string Times(int count, const std::string& text) {
    std::string all;
    while (count-- > 0) all += text;
    return all;
}

}  // namespace

TEST(Nbt, WritesAndReadsEveryType) {
    EXPECT_EQ(ToHex(EveryType().Save()), ToHex(EveryTypeBytes));
    // Load isn't told how the bytes are packed and has to find out itself.
    for (const Bytes& bytes : {EveryTypeBytes, GZipHelper::Compress(EveryTypeBytes), Zlib(EveryTypeBytes)})
        EXPECT_EQ(NbtFile::Load(bytes), EveryType());
}

TEST(Nbt, NumbersAreReadInAnyWidthThatHoldsThem) {
    // Kept by value, as the file it comes from is gone after this line.
    const NbtCompound root = EveryType().Root;
    EXPECT_EQ(root.At("b").LongValue(), 200);
    EXPECT_EQ(root.At("s").IntValue(), -2);
    EXPECT_EQ(root.At("i").FloatValue(), 258);
    EXPECT_EQ(root.At("f").DoubleValue(), 1.5);
    EXPECT_EQ(root.At("L").AsList().At(0).AsCompound().At("x").ByteValue(), 7);
    EXPECT_EQ(root.At("l").IntValue(), -3);
    // 258 needs more than a byte and throws, where a cast would give 2. The long -3 above fits an
    // int and is taken.
    EXPECT_THROW(root.At("i").ByteValue(), FormatError);
    // 1.5 is refused, not cut to 1.
    EXPECT_THROW(root.At("f").LongValue(), FormatError);
    EXPECT_THROW(root.At("t").DoubleValue(), FormatError);
    EXPECT_THROW(root.At("L").AsCompound(), FormatError);
    EXPECT_THROW(root.At("missing"), FormatError);
    EXPECT_FALSE(root.Contains("missing"));
}

TEST(Nbt, RefusesToWriteWhatCouldNotBeRead) {
    // A list holds a single type, and the second Add already throws.
    EXPECT_THROW(NbtList().Add(1).Add(1.f), ArgumentError);
    // The length of a name has two bytes, so 65535 is the longest; 65536 would be written as 0.
    EXPECT_THROW(NbtFile{std::string(65536, 'x')}.Save(), ArgumentError);
    NbtFile longest{std::string(65535, 'x')};
    EXPECT_EQ(NbtFile::Load(longest.Save()), longest);
}

TEST(Nbt, RefusesFalseAndCostlyDocuments) {
    // The false length claims 2147483647 numbers with a single byte left. The last case is well
    // formed: a list of 0x200000 = 2097152 empty compounds, one 00 each, and one more to end the
    // root. Its sheer number of tags is what gets it refused.
    const std::pair<const char*, std::string> cases[] = {
        {"a root that is no compound", "01 00 00 05"},
        {"an unknown type", "0A 00 00 0D 00 00 00 00"},
        {"a negative length", "0A 00 00 07 00 00 FFx4 00"},
        {"a false length", "0A 00 00 0C 00 00 7F FF FF FF 00"},
        {"elements without a type", "0A 00 00 09 00 00 00 00 00 00 01 00 00"},
        {"deep compounds", Times(100000, "0A 00 00 ") + "00x100000"},
        {"deep lists", "0A 00 00 09 00 00" + Times(NbtFile::MaxDepth, "09 00 00 00 01 ") + "00x6"},
        {"two million tags", "0A 00 00 09 00 00 0A 00 20 00 00 00x2097153"},
    };
    for (const auto& [what, hex] : cases) EXPECT_ANY_THROW(NbtFile::Load(FromHex(hex))) << what;
    // The limit itself is still allowed, with the root counted as the first level.
    EXPECT_NO_THROW(NbtFile::Load(FromHex(Times(NbtFile::MaxDepth, "0A 00 00 ") + Times(NbtFile::MaxDepth, "00"))));
}

TEST(Nbt, SurvivesMutatedAndCutOffBytes) {
    // A fixed seed, so a failing round can be repeated.
    std::minstd_rand random(1);
    for (const Bytes& sample : {EveryTypeBytes, GZipHelper::Compress(EveryTypeBytes), Zlib(EveryTypeBytes)}) {
        for (size_t round = 0; round < 4000; ++round) {
            Bytes saved;
            try {
                saved = NbtFile::Load(Damaged(sample, round, random)).Save();
            } catch (const std::bad_alloc&) {
                // Caught before std::exception, its base, or running out of memory would pass for
                // an ordinary refusal.
                FAIL() << "round " << round;
            } catch (const std::exception&) {
                continue;
            }
            // Rounds below the sample's size cut it off, and no such piece may load; later rounds
            // change bytes and may.
            ASSERT_GE(round, sample.size()) << "a cut-off document was taken";
            // Damage can still leave a valid document, so it isn't compared with the sample;
            // saving it once more must just give the same bytes.
            ASSERT_EQ(NbtFile::Load(saved).Save(), saved);
        }
    }
}
