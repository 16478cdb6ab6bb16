/*
 * Converts 128-bit identifiers between text, 16 stored bytes and three numeric groups plus eight
 * bytes, and creates random ones. Parsing has two stages: each accepted text form is first reduced
 * to 32 hexadecimal digits, then one common step turns those into the fields. Text has the high
 * digit of a group first while the stored bytes have its low byte first, so the two orders differ
 * in the first three groups. Malformed input throws.
 */
#include "shared/types/Guid.h"

#include <cstdio>
#include <random>

#include "shared/util/Errors.h"
#include "shared/util/Utils.h"

namespace Vantor::Orbweave {

namespace {

constexpr size_t DashedLength = 36;
constexpr size_t BracketedLength = 38;

bool IsSpace(char c) {
    return c == ' ' || (c >= '\t' && c <= '\r');
}

int HexDigit(char c) {
    if (c >= '0' && c <= '9') return c - '0';
    if (c >= 'a' && c <= 'f') return c - 'a' + 10;
    if (c >= 'A' && c <= 'F') return c - 'A' + 10;
    return -1;
}

// The 32 digits of the forms with and without dashes.
std::string Digits(std::string_view text) {
    std::string digits;
    // A single dash anywhere selects the dashed form, so the plain form has to be exactly 32
    // characters long.
    if (text.find('-') == text.npos) {
        if (text.size() != 32) throw FormatError("Format_GuidInvLen");
        digits = text;
    } else {
        char open = text.front();
        if (open == '{' || open == '(') {
            if (text.size() != BracketedLength || text.back() != (open == '{' ? '}' : ')'))
                throw FormatError("Format_GuidInvLen");
            // Drops the brackets: 36 of the 38 characters remain, starting at the second.
            text = text.substr(1, DashedLength);
        }
        if (text.size() != DashedLength) throw FormatError("Format_GuidInvLen");
        for (size_t i = 0; i < DashedLength; ++i) {
            // Groups of 8, 4, 4, 4 and 12 digits put the dashes at offsets 8, 13, 18 and 23.
            if (i != 8 && i != 13 && i != 18 && i != 23)
                digits += text[i];
            else if (text[i] != '-')
                throw FormatError("Format_GuidDashes");
        }
    }
    // Checked here for both forms, since the later conversion casts the result of HexDigit without
    // looking for -1.
    for (char c : digits)
        if (HexDigit(c) < 0) throw FormatError("Format_GuidInvalidChar");
    return digits;
}

// Reads {0xaaaaaaaa,0xbbbb,0xcccc,{0xdd,…}}, whose numbers may be shorter, into 32 digits.
class HexFormReader {
public:
    // Holds only a view, so the text must outlive the reader. Each step consumes the front of it,
    // which makes the order of calls in Digits the grammar itself.
    explicit HexFormReader(std::string_view text) : _text(text) {}

    std::string Digits() {
        Expect('{', "Format_GuidBrace");
        Number(8);
        Expect(',', "Format_GuidComma");
        Number(4);
        Expect(',', "Format_GuidComma");
        Number(4);
        Expect(',', "Format_GuidComma");
        Expect('{', "Format_GuidBrace");
        for (int i = 0; i < 8; ++i) {
            if (i > 0) Expect(',', "Format_GuidComma");
            Number(2);
        }
        Expect('}', "Format_GuidBraceAfterLastNumber");
        Expect('}', "Format_GuidEndBrace");
        if (!_text.empty()) throw FormatError("Format_ExtraJunkAtEnd");
        return _digits;
    }

private:
    void Expect(char wanted, const char* otherwise) {
        if (!_text.starts_with(wanted)) throw FormatError(otherwise);
        _text.remove_prefix(1);
    }

    // Takes one prefixed number and appends exactly width digits. Leading zeros are stripped
    // before the width check, so at width 4 both 0x1 and 0x00001 give 0001, while 0x12345 throws.
    // One digit is kept, so 0x0 gives 0000.
    void Number(size_t width) {
        if (!_text.starts_with("0x") && !_text.starts_with("0X")) throw FormatError("Format_GuidHexPrefix");
        _text.remove_prefix(2);
        size_t length = 0;
        while (length < _text.size() && HexDigit(_text[length]) >= 0) ++length;
        if (length == 0) throw FormatError("Could not find any parsable digits.");
        std::string_view number = _text.substr(0, length);
        _text.remove_prefix(length);
        while (number.size() > 1 && number.front() == '0') number.remove_prefix(1);
        if (number.size() > width) throw FormatError(width == 2 ? "Overflow_Byte" : "Overflow_UInt32");
        _digits.append(width - number.size(), '0').append(number);
    }

    std::string_view _text;
    std::string _digits;
};

}  // namespace

Guid::Guid(std::span<const uint8_t> bytes) {
    if (bytes.size() != 16) throw ArgumentError("Arg_GuidArrayCtor");
    // The first three bytes fit in an int after shifting; the fourth is widened first because a
    // shift by 24 could reach the sign bit. Bytes 78 56 34 12 give 0x12345678.
    _a = static_cast<uint32_t>(bytes[0] | bytes[1] << 8 | bytes[2] << 16) | uint32_t{bytes[3]} << 24;
    _b = static_cast<uint16_t>(bytes[4] | bytes[5] << 8);
    _c = static_cast<uint16_t>(bytes[6] | bytes[7] << 8);
    std::copy(bytes.begin() + 8, bytes.end(), _rest.begin());
}

Guid::Guid(std::string_view text) {
    text = Utils::Trim(text);
    if (text.empty()) throw FormatError("Format_GuidUnrecognized");

    std::string digits;
    // Braces also enclose the dashed form, so only braces without a dash mean the form with 0x
    // numbers. That one may contain spaces between its parts, which are removed before reading.
    if (text.find('-') == text.npos && text.find('{') != text.npos) {
        std::string packed(text);
        std::erase_if(packed, IsSpace);
        digits = HexFormReader(packed).Digits();
    } else {
        digits = Digits(text);
    }

    auto number = [&](size_t first, size_t length) {
        uint32_t value = 0;
        for (char c : std::string_view(digits).substr(first, length))
            value = value << 4 | static_cast<uint32_t>(HexDigit(c));
        return value;
    };
    _a = number(0, 8);
    _b = static_cast<uint16_t>(number(8, 4));
    _c = static_cast<uint16_t>(number(12, 4));
    // The last eight bytes start at digit 16, two digits each, so the last one takes digits 30 and
    // 31.
    for (size_t i = 0; i < _rest.size(); ++i) _rest[i] = static_cast<uint8_t>(number(16 + 2 * i, 2));
}

Guid Guid::NewGuid() {
    // One device per thread, so concurrent calls share no generator state.
    thread_local std::random_device device;
    Guid guid;
    uint32_t bits = device();
    guid._a = device();
    guid._b = static_cast<uint16_t>(bits);
    // Twelve random bits stay and the top digit becomes 4, the version number of random
    // identifiers.
    guid._c = static_cast<uint16_t>((bits >> 16 & 0x0FFF) | 0x4000);  // a random identifier
    for (size_t i = 0; i < guid._rest.size(); i += 4) {
        bits = device();
        for (size_t n = 0; n < 4; ++n) guid._rest[i + n] = static_cast<uint8_t>(bits >> (8 * n));
    }
    // Sets the two top bits to 10, the standard variant, so 0xFF becomes 0xBF. It has to follow
    // the loop, which overwrites this byte.
    guid._rest[0] = static_cast<uint8_t>((guid._rest[0] & 0x3F) | 0x80);
    return guid;
}

// The exact inverse of the constructor from bytes: shifts fix the byte order, whatever the
// machine's own.
void Guid::CopyTo(std::span<uint8_t, 16> bytes) const {
    for (size_t i = 0; i < 4; ++i) bytes[i] = static_cast<uint8_t>(_a >> (8 * i));
    for (size_t i = 0; i < 2; ++i) bytes[4 + i] = static_cast<uint8_t>(_b >> (8 * i));
    for (size_t i = 0; i < 2; ++i) bytes[6 + i] = static_cast<uint8_t>(_c >> (8 * i));
    std::copy(_rest.begin(), _rest.end(), bytes.begin() + 8);
}

std::vector<uint8_t> Guid::ToByteArray() const {
    std::vector<uint8_t> bytes(16);
    CopyTo(std::span<uint8_t, 16>(bytes));
    return bytes;
}

std::string Guid::ToString(std::string_view format) const {
    // Setting bit 0x20 lowers the letter, so D and d are the same. Only the first character is
    // looked at here; longer formats are rejected below.
    char kind = format.empty() ? 'd' : static_cast<char>(format[0] | 0x20);
    const char* pattern = kind == 'd'   ? "%08x-%04x-%04x-%02x%02x-%02x%02x%02x%02x%02x%02x"
                          : kind == 'n' ? "%08x%04x%04x%02x%02x%02x%02x%02x%02x%02x%02x"
                          : kind == 'b' ? "{%08x-%04x-%04x-%02x%02x-%02x%02x%02x%02x%02x%02x}"
                          : kind == 'p' ? "(%08x-%04x-%04x-%02x%02x-%02x%02x%02x%02x%02x%02x)"
                          : kind == 'x'
                              ? "{0x%08x,0x%04x,0x%04x,{0x%02x,0x%02x,0x%02x,0x%02x,0x%02x,0x%02x,0x%02x,0x%02x}}"
                              : nullptr;
    if (!pattern || format.size() > 1) throw FormatError("Format_InvalidGuidFormatSpecification");
    // The longest form, X, takes 68 characters and the closing null.
    char text[72];
    std::snprintf(text, sizeof text, pattern, _a, _b, _c, _rest[0], _rest[1], _rest[2], _rest[3], _rest[4], _rest[5],
                  _rest[6], _rest[7]);
    return text;
}

// Folds the three groups and two of the last eight bytes into 32 bits. Identifiers that differ
// only in the other six bytes collide, so equal hashes do not prove equality.
int32_t Guid::GetHashCode() const {
    uint32_t middle = uint32_t{_b} << 16 | _c;
    uint32_t last = uint32_t{_rest[2]} << 24 | _rest[7];
    return static_cast<int32_t>(_a ^ middle ^ last);
}

}  // namespace Vantor::Orbweave
