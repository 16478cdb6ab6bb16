/*
 * Fixes the byte layout and the text forms that the shared types use, and how the coding reacts to
 * bad input. Writer and converter are compared with bytes written out by hand, so a change made
 * alike in writing and reading is still noticed. A round trip then shows that the reader takes
 * back the same values in the same order. The remaining tests give wrong offsets, lengths and
 * texts, which must end in an exception or a harmless value, not in access outside the buffer.
 */
#include <gmock/gmock.h>

#include <sstream>

#include "shared/Hex.h"
#include "shared/coding/ByteReader.h"
#include "shared/coding/ByteWriter.h"
#include "shared/types/ColorId.h"
#include "shared/types/Guid.h"
#include "shared/types/Vector3i.h"
#include "shared/util/Errors.h"

using namespace Vantor::Orbweave;
using testing::ElementsAre;

TEST(Guid, KeepsItsBytesAndTexts) {
    Guid guid("00112233-4455-6677-8899-AABBCCDDEEFF");
    // The first three groups are stored low byte first, so 00112233 begins with 33; the last eight
    // bytes keep the order of the text.
    EXPECT_EQ(guid.ToByteArray(),
              (Bytes{0x33, 0x22, 0x11, 0x00, 0x55, 0x44, 0x77, 0x66, 0x88, 0x99, 0xAA, 0xBB, 0xCC, 0xDD, 0xEE, 0xFF}));
    EXPECT_EQ(Guid(guid.ToByteArray()), guid);
    EXPECT_EQ(guid.ToString("X"), "{0x00112233,0x4455,0x6677,{0x88,0x99,0xaa,0xbb,0xcc,0xdd,0xee,0xff}}");
    // Each form has to be read back, with blanks around it and with format letters of either case.
    // An empty format is allowed too.
    for (const char* format : {"D", "n", "B", "P", "x", ""}) EXPECT_EQ(Guid(" " + guid.ToString(format) + "\n"), guid);
    // In the hexadecimal form leading zeros may be left out and blanks may follow the commas.
    EXPECT_EQ(Guid("{0x112233, 0x4455, 0x6677, {0x88, 0x99, 0xAA, 0xBB, 0xCC, 0xDD, 0xEE, 0xFF}}"), guid);
    // The hash joins the first group, the next two groups as one number, and bytes 10 and 15, here
    // AA and FF, at the two ends of a third.
    EXPECT_EQ(guid.GetHashCode(), 0x00112233 ^ 0x44556677 ^ static_cast<int32_t>(0xAA0000FF));
    EXPECT_GT(Guid("80000000-0000-0000-0000-000000000000"), Guid("7fffffff-ffff-0000-0000-000000000000"));
}

TEST(Guid, RefusesWhatIsNone) {
    // The message is compared too, so the order of the parser's checks matters: mismatched
    // brackets, for example, are reported as a wrong length.
    for (auto [text, message] : {
             std::pair{"", "Format_GuidUnrecognized"},
             {"00112233-4455-6677-8899-AABBCCDDEEF", "Format_GuidInvLen"},
             {"{00112233-4455-6677-8899-AABBCCDDEEFF)", "Format_GuidInvLen"},
             {"001122334-455-6677-8899-AABBCCDDEEFF", "Format_GuidDashes"},
             {"0011223344556677889", "Format_GuidInvLen"},
             {"0011223344556677 899AABBCCDDEEFF", "Format_GuidInvalidChar"},
             {"{1}", "Format_GuidHexPrefix"},
             {"{0x1,0x1,0x1,{0x1,0x1,0x1,0x1,0x1,0x1,0x1,0x100}}", "Overflow_Byte"},
             {"{0x1,0x1,0x1,{0x1,0x1,0x1,0x1,0x1,0x1,0x1,0x1}}}", "Format_ExtraJunkAtEnd"},
         }) {
        try {
            Guid guid{std::string_view(text)};
            // Reached only if the text was accepted; without it a missing exception would go
            // unnoticed.
            ADD_FAILURE() << text;
        } catch (const FormatError& error) {
            EXPECT_STREQ(error.what(), message) << text;
        }
    }
    // A Guid takes exactly 16 bytes, and a format is at most one letter.
    EXPECT_THROW(Guid(Bytes(15)), ArgumentError);
    EXPECT_THROW(Guid().ToString("DD"), FormatError);
}

TEST(Guid, IsOrderedByUnsignedGroups) {
    // As signed numbers the group 80000000 would be negative and sort first.
    const Guid low("7fffffff-ffff-0000-0000-000000000000"), high("80000000-0000-0000-0000-000000000000");
    EXPECT_EQ(low.CompareTo(high), -1);
    EXPECT_EQ(high.CompareTo(low), 1);
    EXPECT_EQ(low.CompareTo(low), 0);
}

TEST(Guid, NewOnesDiffer) {
    std::unordered_set<Guid> guids;
    for (int i = 0; i < 1000; ++i) guids.insert(Guid::NewGuid());
    // A set drops duplicates, so the full size means that no two were equal.
    EXPECT_EQ(guids.size(), 1000u);
}

TEST(ByteCoding, WritesTheExactBytes) {
    // Each value gets a writer of its own, so the result holds the bytes of that one call.
    auto written = [](auto write) {
        ByteWriter writer;
        write(writer);
        return writer.Take();
    };
    EXPECT_THAT(written([](auto& w) { w.Int32(1); }), ElementsAre(0, 0, 0, 1));
    EXPECT_THAT(written([](auto& w) { w.Int64(-2); }), ElementsAre(255, 255, 255, 255, 255, 255, 255, 254));
    // Whole numbers go high byte first: 258 is 1 * 256 + 2.
    EXPECT_THAT(written([](auto& w) { w.Int16(258); }), ElementsAre(1, 2));
    EXPECT_THAT(written([](auto& w) { w.Int16(ColorId::None); }), ElementsAre(255, 255));
    // Unlike whole numbers, floating ones go low byte first: 1.0f is 3F800000 and ends with 3F.
    EXPECT_THAT(written([](auto& w) { w.Float(1); }), ElementsAre(0, 0, 0x80, 0x3F));
    EXPECT_THAT(written([](auto& w) { w.Double(1); }), ElementsAre(0, 0, 0, 0, 0, 0, 0xF0, 0x3F));
    // Four bytes of length come before the text, and no zero ends it.
    EXPECT_THAT(written([](auto& w) { w.Text("abc"); }), ElementsAre(0, 0, 0, 3, 'a', 'b', 'c'));
    EXPECT_THAT(written([](auto& w) { w.Position(Vector3i(1, -1, 256)); }),
                ElementsAre(0, 0, 0, 1, 255, 255, 255, 255, 0, 0, 1, 0));
    EXPECT_THAT(written([](auto& w) { w.Int32LowFirst(258); }), ElementsAre(2, 1, 0, 0));
}

TEST(ByteCoding, WritesOntoStreams) {
    std::stringstream stream;
    // Each call returns the number of bytes written; their sum is compared with the length of the
    // stream at the end.
    int32_t size = ByteConverter::ToByteArray(true, stream);
    size += ByteConverter::ToByteArray(int64_t{-2}, stream);
    size += ByteConverter::ToByteArray(1.0, stream);
    size += ByteConverter::ToByteArray(Vector3i(1, -1, 256), stream);
    size += ByteConverter::ToByteArrayWithSize("abc", stream);
    size += ByteConverter::ToByteArrayWithSize("", stream);
    // Start 1 and length 2 take the 8 and the 9. The next call would need a fourth byte; it
    // throws, and the expected bytes show that it leaves nothing in the stream.
    size += ByteConverter::ToByteArray(Bytes{7, 8, 9}, 1, 2, stream);
    EXPECT_THROW(ByteConverter::ToByteArray(Bytes{7, 8, 9}, 2, 2, stream), std::out_of_range);

    std::ostringstream copy;
    // Smaller than the 42 bytes to copy, so the copy needs eight full rounds and one of two bytes.
    Bytes buffer(5);
    ByteConverter::CopyStream(stream, copy, buffer);
    const Bytes expected = FromHex("01 FFx7 FE 00x6 F0 3F 00x3 01 FFx4 00 00 01 00 00x3 03 'abc' 00x4 08 09");
    EXPECT_EQ(copy.str(), std::string(expected.begin(), expected.end()));
    EXPECT_EQ(size, std::ssize(expected));

    std::istringstream source("more");
    // A stream without a buffer is in a failed state from the start, so a write to it must be
    // reported by an exception.
    std::ostream failing(nullptr);
    EXPECT_THROW(ByteConverter::CopyStream(source, failing, buffer), std::runtime_error);
}

TEST(ByteCoding, ReadsWhatItWrote) {
    Guid guid = Guid::NewGuid();
    // The values lie near limits or are negative, where a wrong width or a lost sign would show.
    // The bytes carry no type marks, so the reader has to ask in exactly this order.
    Bytes bytes = ByteWriter()
                      .Byte(200)
                      .Bool(true)
                      .Int16(-2)
                      .Int32(INT32_MIN)
                      .Int64(INT64_MIN + 1)
                      .Float(-1.5f)
                      .Double(1e300)
                      .Position(Vector3i(1, 2, 3))
                      .Position(Vector2i(4, 5))
                      .Id(guid)
                      .Text("\u00e9")
                      .Block(Bytes{7, 8})
                      .Int64LowFirst(-3)
                      .Take();
    ByteReader reader(bytes);
    EXPECT_EQ(reader.Byte(), 200);
    EXPECT_TRUE(reader.Bool());
    EXPECT_EQ(reader.Int16(), -2);
    EXPECT_EQ(reader.Int32(), INT32_MIN);
    EXPECT_EQ(reader.Int64(), INT64_MIN + 1);
    EXPECT_EQ(reader.Float(), -1.5f);
    EXPECT_EQ(reader.Double(), 1e300);
    EXPECT_EQ(reader.Position3(), Vector3i(1, 2, 3));
    EXPECT_EQ(reader.Position2(), Vector2i(4, 5));
    EXPECT_EQ(reader.Id(), guid);
    EXPECT_EQ(reader.Text(), "\u00e9");
    EXPECT_THAT(reader.Block(), ElementsAre(7, 8));
    EXPECT_EQ(reader.Int64LowFirst(), -3);
    // Shows that the reads together took as many bytes as the writes produced.
    EXPECT_TRUE(reader.AtEnd());
}

TEST(ByteCoding, NeverLeavesTheBuffer) {
    Bytes bytes(8);
    int32_t value;
    // Four bytes fit into eight up to offset 4, so 5 is the first that is too far. With INT32_MAX
    // a plain sum of offset and size would overflow and could pass for small.
    for (int32_t offset : {-1, 5, 8, 9, INT32_MAX, INT32_MIN}) {
        EXPECT_THROW(ByteConverter::FromByteArray(bytes, offset, value), std::out_of_range);
        EXPECT_THROW(ByteConverter::ToByteArray(1, bytes, offset), std::out_of_range);
    }
    // Nine characters for eight bytes.
    EXPECT_THROW(ByteConverter::ToByteArray(std::string_view("123456789"), bytes, 0), std::out_of_range);

    // Claims over two billion bytes but holds one. The length must be checked against what is left
    // before it is used.
    Bytes hugeText = ByteWriter().Int32(INT32_MAX).Byte(1).Take();
    EXPECT_THROW(ByteReader(hugeText).Text(), std::out_of_range);
    EXPECT_THROW(ByteReader(hugeText).Count(1), std::out_of_range);
    // A negative length must not turn into a huge unsigned one.
    Bytes negative = ByteWriter().Int32(-1).Byte(1).Take();
    EXPECT_THROW(ByteReader(negative).Block(), std::out_of_range);
    EXPECT_THROW(ByteReader(negative).Count(0), std::out_of_range);
}

TEST(ByteCoding, ForgivesBadBytes) {
    // The first byte is read as the Bool, the next four are the length 3, and the rest is the text
    // with one byte that is not valid UTF-8.
    Bytes bytes{2, 0, 0, 0, 3, 'a', 0xFF, 'b'};
    ByteReader reader(bytes);
    EXPECT_FALSE(reader.Bool());
    // The bad byte alone is replaced by U+FFFD; its neighbours stay.
    EXPECT_EQ(reader.Text(), "a\uFFFDb");
}
