/*
 * Compares the SHA-256 digest and the five byte TCP header with known bytes. The digest is
 * computed in one call, in two steps and through an output stream, and the results must agree. The
 * header tests cover both directions, writing it before a payload and reading it back with its
 * size limits.
 */
#include "shared/util/Encryption.h"

#include <gmock/gmock.h>

#include <sstream>

#include "shared/Hex.h"
#include "shared/net/TcpHeader.h"
#include "shared/util/Digests.h"
#include "shared/util/Errors.h"

using namespace Vantor::Orbweave;

TEST(Digest, MatchesThePublishedExamples) {
    EXPECT_EQ(Encryption::GetDigestAsString(""), "e3b0c44298fc1c149afbf4c8996fb92427ae41e4649b934ca495991b7852b855");
    EXPECT_EQ(Encryption::GetDigestAsString("abc"), "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad");
    EXPECT_EQ(Encryption::GetDigestAsString("abcdbcdecdefdefgefghfghighijhijkijkljklmklmnlmnomnopnopq"),
              "248d6a61d20638b8e5c026930c3e6039a33ce45964ff2167f6ecedd419db06c1");
    EXPECT_EQ(Encryption::GetDigestAsString(std::string(1'000'000, 'a')),
              "cdc76e5c9914fb9281a1c7e284d73e67f1809a48a497200e046d39ccc7112cd0");
}

TEST(Digest, DoesNotDependOnTheSteps) {
    Bytes bytes(300);
    for (size_t i = 0; i < bytes.size(); ++i) bytes[i] = static_cast<uint8_t>(i * 7);
    Sha256Digest digest;
    // Cuts 0 and 300 make one of the two updates empty.
    for (size_t cut = 0; cut <= bytes.size(); ++cut) {
        digest.BlockUpdate(std::span(bytes).first(cut));
        digest.BlockUpdate(std::span(bytes).subspan(cut));
        // The same digest serves all cuts, so DoFinal has to leave it ready for a new start.
        ASSERT_EQ(Digests::DoFinal(digest), Encryption::GetDigest(bytes)) << cut;
    }
}

TEST(Digest, IsFedByAStream) {
    Sha256Digest digest;
    DigestBucket bucket(digest);
    // As a signed char, FF equals the stream's end mark, -1, and still has to arrive as a byte.
    bucket.put('\xFF') << "abc" << 12 << std::flush;
    EXPECT_TRUE(bucket.good());
    EXPECT_EQ(Digests::DoFinal(digest), Encryption::GetDigest(FromHex("FF 'abc12'")));

    std::ostringstream digits;
    EXPECT_EQ(HexEncoder::Encode(FromHex("0A F1"), digits), 4);
    EXPECT_EQ(digits.str(), "0af1");
}

TEST(TcpHeader, WrapsPayloads) {
    EXPECT_EQ(TcpHeader::Handshake(false), FromHex("04 00 00 00 00"));
    EXPECT_EQ(TcpHeader::Handshake(true), FromHex("06 00 00 00 00"));
    // The length follows the first byte, lowest byte first.
    EXPECT_EQ(TcpHeader::WrapMessage("abc", false, ""), FromHex("00 03 00 00 00 'abc'"));
    EXPECT_EQ(TcpHeader::WrapMessage(FromHex("01 02 03"), true, "salt"), FromHex("01 03 00 00 00 01 02 03"));
    EXPECT_THROW(TcpHeader::WrapMessage("abc", true, ""), NotImplementedError);
}

TEST(TcpHeader, ChecksTheAnnouncedSize) {
    // 00 7D 00 00 is 0x7D00, or 32000, the largest size for a text.
    EXPECT_EQ(TcpHeader(FromHex("00 00 7D 00 00")).MessageSize, 32000);
    EXPECT_TRUE(TcpHeader(FromHex("FF 03 01 7D 00 00"), 1).IsBytes);
    // In order: a text of 32001, bytes of 2000001, a size of -1, and a header one byte short.
    for (const char* bad : {"00 01 7D 00 00", "01 81 84 1E 00", "01 FF FF FF FF", "00 00 00 00"})
        EXPECT_THROW(TcpHeader(FromHex(bad)), FormatError) << bad;
}
