#include "shared/net/TcpHeader.h"

#include "shared/coding/ByteWriter.h"
#include "shared/util/Encryption.h"
#include "shared/util/Errors.h"

namespace Vantor::Orbweave {

namespace {

uint8_t Flag(bool set, HeaderBits bit) {
    return set ? static_cast<uint8_t>(bit) : uint8_t{0};
}

std::vector<uint8_t> Frame(uint8_t flags, std::span<const uint8_t> payload) {
    return ByteWriter(TcpHeader::Size + payload.size()).Byte(flags).Int32LowFirst(payload.size()).Bytes(payload).Take();
}

}  // namespace

TcpHeader::TcpHeader(std::span<const uint8_t> bytes, size_t startIndex) {
    if (startIndex > bytes.size() || bytes.size() - startIndex < Size) throw FormatError("Invalid header");
    bytes = bytes.subspan(startIndex);
    ByteConverter::FromByteArrayLowFirst(bytes, 1, MessageSize);
    IsBytes = bytes[0] & Flag(true, HeaderBits::ByteOpCode);
    IsOpenSslEncryption = bytes[0] & Flag(true, HeaderBits::OpenSslEncoding);
    IsHandShake = bytes[0] & Flag(true, HeaderBits::HandShake);
    if (MessageSize < 0 || TooBig()) throw FormatError("Invalid message size");
}

std::vector<uint8_t> TcpHeader::Handshake(bool encrypt) {
    return Frame(Flag(true, HeaderBits::HandShake) | Flag(encrypt, HeaderBits::OpenSslEncoding), {});
}

std::vector<uint8_t> TcpHeader::WrapMessage(std::string_view text, bool encrypt, std::string_view salt) {
    std::span<const uint8_t> bytes(reinterpret_cast<const uint8_t*>(text.data()), text.size());
    return WrapMessage(bytes, false, encrypt, salt, false);
}

std::vector<uint8_t> TcpHeader::WrapMessage(std::span<const uint8_t> message, bool, std::string_view salt) {
    return WrapMessage(message, true, false, salt, false);
}

std::vector<uint8_t> TcpHeader::WrapMessage(std::span<const uint8_t> message, bool isBinary, bool encrypt,
                                            std::string_view salt, bool handshake) {
    std::vector<uint8_t> enciphered;
    if (encrypt) message = enciphered = Encryption::Encrypt(message, salt);
    return Frame(Flag(encrypt, HeaderBits::OpenSslEncoding) | Flag(isBinary, HeaderBits::ByteOpCode) |
                     Flag(handshake, HeaderBits::HandShake),
                 message);
}

}  // namespace Vantor::Orbweave
