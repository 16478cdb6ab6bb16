/*
 * Turns typed settings into the numbers and texts that the engine's store takes, and back.
 * PrefComponent calls Read from its constructor with the default already in the argument, and
 * Write later on the main thread. Read passes that default on as the fallback, or leaves it in
 * place when a date can't be parsed. A Read and its Write must change together, or values stored
 * earlier would be misread.
 */
#include "frame/settings/PrefComponent.h"

#include <fmt/format.h>

#include <chrono>
#include <cstdio>

#include "engine/platform/Preferences.h"
#include "shared/util/Ticks.h"

namespace Vantor::Cubora {

namespace Store = Engine::Preferences;
using namespace std::chrono;

// "12/31/2025 1:05:09 PM"
static std::string DateToText(int64_t ticks) {
    sys_seconds time{seconds((ticks - Orbweave::UnixEpochTicks) / Orbweave::TicksPerSecond)};
    // Rounding down also suits times before 1970: one second earlier gives 12/31/1969 11:59:59 PM
    // and not a negative time of day.
    auto day = floor<days>(time);
    year_month_day date(day);
    hh_mm_ss clock(time - day);
    return fmt::format("{}/{}/{:04} {}:{:02}:{:02} {}", unsigned(date.month()), unsigned(date.day()), int(date.year()),
                       make12(clock.hours()).count(), clock.minutes().count(), clock.seconds().count(),
                       is_am(clock.hours()) ? "AM" : "PM");
}

// Sets ticks only on success; DatePrefStore::Read relies on that and ignores the result.
static bool DateFromText(const std::string& text, int64_t& ticks) {
    unsigned month, day, hour, minute, second;
    int year, end = 0;
    char half;
    // %n isn't counted among the 7 and is reached only past the M, so the length check refuses a
    // missing M as well as trailing text.
    if (std::sscanf(text.c_str(), "%2u/%2u/%4d %2u:%2u:%2u %cM%n", &month, &day, &year, &hour, &minute, &second, &half,
                    &end) != 7 ||
        end != static_cast<int>(text.size())) {
        return false;
    }
    year_month_day date{std::chrono::year(year), std::chrono::month(month), std::chrono::day(day)};
    bool valid =
        date.ok() && year >= 1 && hour >= 1 && hour <= 12 && minute < 60 && second < 60 && (half == 'A' || half == 'P');
    if (!valid) return false;
    // The remainder turns hour 12 into 0 first: 12 AM gives 0, 12 PM gives 12 and 1 PM gives 13.
    auto time = sys_days(date) + hours(hour % 12 + (half == 'P' ? 12 : 0)) + minutes(minute) + seconds(second);
    ticks = Orbweave::UnixEpochTicks + time.time_since_epoch().count() * Orbweave::TicksPerSecond;
    return true;
}

bool PrefStore::Has(const std::string& key) {
    return Store::Has(key);
}
void PrefStore::Delete(const std::string& key) {
    Store::Delete(key);
}
void PrefStore::Save() {
    Store::Save();
}

void PrefStore::Read(const std::string& key, bool& value) {
    // Only a stored 1 reads as true.
    value = Store::GetInt(key, value) == 1;
}
void PrefStore::Write(const std::string& key, bool value) {
    Store::SetInt(key, value);
}

void PrefStore::Read(const std::string& key, int32_t& value) {
    value = Store::GetInt(key, value);
}
void PrefStore::Write(const std::string& key, int32_t value) {
    Store::SetInt(key, value);
}

void PrefStore::Read(const std::string& key, uint32_t& value) {
    // The default is flipped on the way in, so flipping the result restores it. 5 is stored as
    // -2147483643.
    value = PrefsManagerExtentions::ToUint(Store::GetInt(key, PrefsManagerExtentions::ToInt(value)));
}
void PrefStore::Write(const std::string& key, uint32_t value) {
    Store::SetInt(key, PrefsManagerExtentions::ToInt(value));
}

void PrefStore::Read(const std::string& key, float& value) {
    value = Store::GetFloat(key, value);
}
void PrefStore::Write(const std::string& key, float value) {
    Store::SetFloat(key, value);
}

void PrefStore::Read(const std::string& key, std::string& value) {
    value = Store::GetText(key, value);
}
void PrefStore::Write(const std::string& key, const std::string& value) {
    Store::SetText(key, value);
}

void DatePrefStore::Read(const std::string& key, int64_t& value) {
    DateFromText(Store::GetText(key), value);
}
void DatePrefStore::Write(const std::string& key, int64_t value) {
    // The text ends at the second, so a fraction is lost once the date is read back.
    Store::SetText(key, DateToText(value));
}

}  // namespace Vantor::Cubora
