/*
 * Builds and reads the frames of the balancer's socket. The public builders all end in Frame,
 * which writes the five header bytes and the payload behind them. The constructor takes those five
 * bytes apart again and checks the announced length, so a reader learns from MessageSize how much
 * payload follows.
 */
#include "shared/net/TcpHeader.h"

#include "shared/coding/ByteWriter.h"
#include "shared/util/Encryption.h"
#include "shared/util/Errors.h"
#include "shared/util/Utils.h"

namespace Vantor::Orbweave {

using enum HeaderBits;

// The length counts the payload alone: 3 bytes of plain text make a frame of 8. Handshake(true)
// has flags 2 | 4 = 6 and length 0.
static std::vector<uint8_t> Frame(std::span<const uint8_t> payload, bool isBinary, bool enciphered, bool handshake) {
    uint8_t flags = TcpHeader::SetFlag(isBinary, ByteOpCode, 0);
    flags = TcpHeader::SetFlag(enciphered, OpenSslEncoding, flags);
    flags = TcpHeader::SetFlag(handshake, HandShake, flags);
    return ByteWriter(TcpHeader::Size + payload.size()).Byte(flags).Int32LowFirst(payload.size()).Bytes(payload).Take();
}

TcpHeader::TcpHeader(std::span<const uint8_t> bytes, size_t startIndex) {
    // Two steps, since the sizes are unsigned: with startIndex past the end the difference would
    // wrap to a huge number and pass.
    if (startIndex > bytes.size() || bytes.size() - startIndex < Size) throw FormatError("Invalid header");
    bytes = bytes.subspan(startIndex);
    ByteConverter::FromByteArrayLowFirst(bytes, 1, MessageSize);
    IsBytes = IsFlagSet(bytes[0], ByteOpCode);
    IsOpenSslEncryption = IsFlagSet(bytes[0], OpenSslEncoding);
    IsHandShake = IsFlagSet(bytes[0], HandShake);
    // Needs IsBytes set first, as TooBig picks its limit by it: 40,000 passes as binary and fails
    // as text.
    if (MessageSize < 0 || TooBig()) throw FormatError("Invalid message size");
}

std::vector<uint8_t> TcpHeader::Handshake(bool encrypt) {
    return Frame({}, false, encrypt, true);
}

std::vector<uint8_t> TcpHeader::WrapMessage(std::string_view text, bool encrypt, std::string_view salt) {
    return WrapMessage(Utils::BytesOf(text), false, encrypt, salt, false);
}

std::vector<uint8_t> TcpHeader::WrapMessage(std::span<const uint8_t> message, bool, std::string_view salt) {
    return WrapMessage(message, true, false, salt, false);
}

std::vector<uint8_t> TcpHeader::WrapMessage(std::span<const uint8_t> message, bool isBinary, bool encrypt,
                                            std::string_view salt, bool handshake) {
    if (!encrypt) return Frame(message, isBinary, false, handshake);
    return Frame(Encryption::Encrypt(message, PassPhrase + std::string(salt)), isBinary, true, handshake);
}

}  // namespace Vantor::Orbweave
