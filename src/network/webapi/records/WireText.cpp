/*
 * Turns time spans, dates and bytes into the texts that the JSON carries, and back. The readers of
 * spans and dates match the text against a pattern and then take its groups by number, so a change
 * to a pattern's groups has to be followed in the indices. Unfit text gives nullopt, which
 * RecordJson turns into Unreadable.
 */
#include "network/webapi/records/WireText.h"

#include <fmt/format.h>

#include <chrono>
#include <cmath>
#include <regex>

#include "shared/util/Ticks.h"

namespace Vantor::Cubora::WireText {

using Orbweave::TicksPerSecond;
using Orbweave::UnixEpochTicks;

constexpr int64_t TicksPerMinute = 60 * TicksPerSecond, TicksPerHour = 60 * TicksPerMinute,
                  TicksPerDay = 24 * TicksPerHour;
constexpr size_t FractionDigits = 7;
constexpr std::string_view Base64Digits = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

// Whole days drop out through % 24, so callers can pass their full count.
static std::string TimeOfDay(int64_t ticks) {
    const int64_t fraction = ticks % TicksPerSecond;
    return fmt::format("{:02}:{:02}:{:02}{}", ticks / TicksPerHour % 24, ticks / TicksPerMinute % 60,
                       ticks / TicksPerSecond % 60, fraction ? fmt::format(".{:07}", fraction) : "");
}

// A long text would use up the stack.
static bool Matches(const std::string& text, const std::regex& form, std::smatch& parts) {
    constexpr size_t Longest = 48;
    return text.size() <= Longest && std::regex_match(text, parts, form);
}

// A part left out counts as 0. The patterns allow at most seven digits in the parts passed here,
// which fits an int.
static int NumberOf(const std::ssub_match& digits) {
    return digits.matched ? std::stoi(digits.str()) : 0;
}

// Hours, minutes, seconds and fraction, from that part on.
static int64_t TimeOfDay(const std::smatch& parts, int first) {
    std::string fraction = parts[first + 3];
    // Fills up or cuts to whole ticks: "5" becomes 5000000, and digits past the seventh are
    // dropped without rounding.
    fraction.resize(FractionDigits, '0');
    return NumberOf(parts[first]) * TicksPerHour + NumberOf(parts[first + 1]) * TicksPerMinute +
           NumberOf(parts[first + 2]) * TicksPerSecond + std::stoi(fraction);
}

std::string FromSeconds(double seconds) {
    // The sign is taken off first and written separately. 93784.5 seconds give 1.02:03:04.5000000.
    const int64_t ticks = std::llround(std::abs(seconds) * TicksPerSecond), days = ticks / TicksPerDay;
    return (seconds < 0 ? "-" : "") + (days ? fmt::format("{}.", days) : "") + TimeOfDay(ticks);
}

std::optional<double> ToSeconds(const std::string& text) {
    static const std::regex form(R"((-)?(?:(\d{1,7})\.)?([01]?\d|2[0-3]):([0-5]\d):([0-5]\d)(?:\.(\d{1,7}))?)");
    std::smatch parts;
    if (!Matches(text, form, parts)) return std::nullopt;
    const double seconds = double(NumberOf(parts[2]) * TicksPerDay + TimeOfDay(parts, 3)) / TicksPerSecond;
    return parts[1].matched ? -seconds : seconds;
}

std::string FromTicks(int64_t ticks) {
    using namespace std::chrono;
    const year_month_day date{sys_days(days(ticks / TicksPerDay - UnixEpochTicks / TicksPerDay))};
    return fmt::format("{:04}-{:02}-{:02}T{}Z", int(date.year()), unsigned(date.month()), unsigned(date.day()),
                       TimeOfDay(ticks));
}

std::optional<int64_t> ToTicks(const std::string& text) {
    using namespace std::chrono;
    static const std::regex form(R"((\d{4})-(\d\d)-(\d\d)(?:T([01]\d|2[0-3]):([0-5]\d)(?::([0-5]\d)(?:\.(\d+))?)?)"
                                 R"((?:Z|([+-])(\d\d)(?::?(\d\d))?)?)?)");
    std::smatch parts;
    if (!Matches(text, form, parts)) return std::nullopt;
    const year_month_day date = year(NumberOf(parts[1])) / NumberOf(parts[2]) / NumberOf(parts[3]);
    // The pattern lets 2023-02-30 through; the calendar doesn't.
    if (!date.ok()) return std::nullopt;
    const int64_t zone = NumberOf(parts[9]) * TicksPerHour + NumberOf(parts[10]) * TicksPerMinute;
    const int64_t local =
        UnixEpochTicks + sys_days(date).time_since_epoch().count() * TicksPerDay + TimeOfDay(parts, 4);
    // 12:00+02:00 is 10:00 in UTC, so a plus is subtracted. Without a zone the time counts as UTC,
    // and a result below 0 becomes 0.
    return std::max<int64_t>(parts[8] == "-" ? local + zone : local - zone, 0);
}

std::string FromBytes(std::span<const uint8_t> bytes) {
    std::string text;
    uint32_t bits = 0, count = 0;
    for (uint8_t byte : bytes) {
        bits = bits << 8 | byte;
        // Takes six bits off the top while there are enough. The byte 77 gives 19, a T, and leaves
        // two bits, which are filled up below to 16, a Q: "TQ==".
        for (count += 8; count >= 6;) text += Base64Digits[bits >> (count -= 6) & 63];
    }
    if (count > 0) text += Base64Digits[bits << (6 - count) & 63];
    text.resize((text.size() + 3) / 4 * 4, '=');
    return text;
}

std::optional<std::vector<uint8_t>> ToBytes(std::string_view text) {
    if (text.size() % 4 != 0) return std::nullopt;
    // Any further = is refused below, as it isn't among the digits.
    for (int i = 0; i < 2 && text.ends_with('='); i++) text.remove_suffix(1);
    std::vector<uint8_t> bytes;
    uint32_t bits = 0, count = 0;
    for (char digit : text) {
        const size_t value = Base64Digits.find(digit);
        if (value == Base64Digits.npos) return std::nullopt;
        bits = bits << 6 | uint32_t(value);
        // Bits left over at the end are dropped: "TQ" holds twelve, so one byte, 77, and four
        // spare.
        if ((count += 6) >= 8) bytes.push_back(uint8_t(bits >> (count -= 8)));
    }
    return bytes;
}

}  // namespace Vantor::Cubora::WireText
