/*
 * Turns values into texts for players and back: causes of death, player codes, short numbers,
 * times since the last game and names. Player codes go through ToInt and ToChar, which share one
 * symbol table. The texts about death and time pick a localized entry first and then fill in a
 * name or count. At the end stand the aspect ratio and the delayed call, whose outer method checks
 * the action before it starts the routine.
 */
#include <fmt/format.h>

#include <ctime>

#include "common/helpers/Helper.h"
#include "frame/DebugVantor.h"
#include "frame/tasks/Task.h"
#include "ui/Localized.h"

namespace Vantor::Cubora {

namespace {

// The place in this string is the value of the digit, a = 0 to 9 = 35. Another order would change
// the meaning of every code already given out.
constexpr std::string_view Symbols = "abcdefghijklmnopqrstuvwxyz0123456789";
constexpr int64_t Radix = Symbols.size();
constexpr size_t CustomerKeyLength = 6;

// Several causes share a text, and one without an entry gets the general Slain.
UIElement DeathText(DamageType cause) {
    switch (cause) {
        case DamageType::Mob: return UIElement::SlainByMonster;
        case DamageType::Hunger: return UIElement::SlainByHunger;
        case DamageType::Drowning: return UIElement::SlainByDrowning;
        case DamageType::Blast:
        case DamageType::RocketBlast: return UIElement::SlainByBlast;
        case DamageType::Cactus: return UIElement::SlainByCactus;
        case DamageType::Player: return UIElement::SlainByPlayer;
        case DamageType::Falling: return UIElement::SlainByFalling;
        case DamageType::Fire:
        case DamageType::AfterBurning:
        case DamageType::Campfire: return UIElement::SlainByFire;
        case DamageType::Suffocation: return UIElement::SlainBySuffocation;
        case DamageType::Lava: return UIElement::SlainByLava;
        case DamageType::Zombie: return UIElement::SlainByZombie;
        case DamageType::Spider: return UIElement::SlainBySpider;
        case DamageType::Skeleton: return UIElement::SlainBySkeleton;
        case DamageType::Lion: return UIElement::SlainByLion;
        case DamageType::Scorpion: return UIElement::SlainByScorpion;
        case DamageType::PolarBear: return UIElement::SlainByPolarBear;
        case DamageType::GrizzlyBear: return UIElement::SlainByBear;
        case DamageType::ServerPlayer: return UIElement::SlainByServerPlayer;
        case DamageType::AggressiveFish: return UIElement::SlainByPiranha;
        case DamageType::Mummy: return UIElement::SlainByMummy;
        case DamageType::BlackSkeleton: return UIElement::SlainByBlackSkeleton;
        case DamageType::Mantis: return UIElement::SlainByMantis;
        case DamageType::Anvil: return UIElement::SlainByAnvil;
        case DamageType::Magma: return UIElement::SlainByMagma;
        case DamageType::Potion: return UIElement::SlainByPotion;
        case DamageType::Wolf: return UIElement::SlainByWolf;
        case DamageType::IronGolem: return UIElement::SlainByGolem;
        case DamageType::Enderman: return UIElement::SlainByEnderman;
        case DamageType::Ghast: return UIElement::SlainByGhast;
        case DamageType::Slime: return UIElement::SlainBySlime;
        case DamageType::ZombieTrader: return UIElement::SlainByZombieTrader;
        case DamageType::EnderPearl: return UIElement::SlainByEnderPearl;
        default: return UIElement::Slain;
    }
}

// Reckons in UTC, so the two dates compared by GetLastPlayingTime lie in the same zone.
std::tm DateOf(int64_t ticks) {
    std::time_t seconds = (ticks - UnixEpochTicks) / TicksPerSecond;
    std::tm date{};
    gmtime_r(&seconds, &date);
    return date;
}

}  // namespace

std::string Helper::GetCauseOfDeath(DamageType causeOfDeath, const std::string& enemy) {
    // In a friend's world nobody tells who shot.
    if (causeOfDeath == DamageType::ServerPlayer && enemy.empty()) causeOfDeath = DamageType::Player;
    const std::string text = Localized(DeathText(causeOfDeath));
    // The placeholder is filled in for ServerPlayer alone; the other texts go out as they are.
    return causeOfDeath == DamageType::ServerPlayer ? ReplaceAll(text, "{0}", enemy) : text;
}

int Helper::ToInt(char c) {
    const size_t digit = Symbols.find(c);
    return digit == Symbols.npos ? -1 : static_cast<int>(digit);
}

// A number outside 0 to 35 throws std::out_of_range, a negative one too, as it turns huge in
// size_t.
char Helper::ToChar(int n) {
    return Symbols.at(static_cast<size_t>(n));
}

// The last character weighs most: "ab" is 1 * 36 + 0 = 36. On failure `id` stays 0, because the
// sum grows in a variable of its own.
bool Helper::CodePlayerId(const std::string& key, int64_t& id) {
    id = 0;
    int64_t value = 0;
    // From the most significant digit, so that an overflow shows.
    for (size_t i = key.size(); i-- > 0;) {
        const int digit = ToInt(key[i]);
        bool valid = digit >= 0 && !__builtin_mul_overflow(value, Radix, &value) &&
                     !__builtin_add_overflow(value, digit, &value);
        if (!valid) return false;
    }
    id = value;
    return true;
}

std::string Helper::DecodePlayerId(int64_t id) {
    std::string key;
    // Unsigned, since a negative id would give negative remainders, for which ToChar throws.
    auto rest = static_cast<uint64_t>(id);
    // Pads with "a", the digit 0, at the most significant end, which leaves the value alone: 36
    // becomes "abaaaa".
    while (key.size() < CustomerKeyLength || rest > 0) {
        key += ToChar(static_cast<int>(rest % Radix));
        rest /= Radix;
    }
    return key;
}

std::string Helper::Shortened(uint64_t number, const NumberSettings& settings) {
    // Takes the first stage that fits, so the stages must be listed from the largest down. A
    // number below all of them is written in full.
    auto stage = std::find_if(settings.BaseStages.begin(), settings.BaseStages.end(),
                              [&](const NumberSettings::Element& element) { return element.IntBase <= number; });
    if (stage == settings.BaseStages.end()) return std::to_string(number);
    uint64_t limit = 1;
    for (int i = 1; i < settings.NumberLength; i++) limit *= 10;
    // The whole part already fills the digits allowed, so the rest is cut off, not rounded: with
    // three digits and a stage of 1000, 999999 shows 999.
    if (number / stage->IntBase >= limit) return std::to_string(number / stage->IntBase) + stage->Symbol;

    uint64_t scale = 1;
    // Adds one decimal for each digit the whole part lacks. With three digits 12345 has the whole
    // part 12, the scale becomes 10, and (123450 + 500) / 1000 = 123 shows as 12.3. The loop ends
    // because the whole part is at least 1.
    for (uint64_t bound = limit; number / stage->IntBase < bound; bound /= 10) scale *= 10;
    const uint64_t shown = (number * scale + stage->IntBase / 2) / stage->IntBase;  // halves go up
    return fmt::format("{}{}", static_cast<double>(shown) / static_cast<double>(scale), stage->Symbol);
}

std::string Helper::GetLastPlayingTime(int64_t dateTime, int64_t now) {
    constexpr int64_t Day = 24 * 60 * 60 * TicksPerSecond;
    // A time in the future becomes `now` and reads as today. `now` must not be negative, or the
    // bounds of the clamp would be reversed.
    dateTime = std::clamp<int64_t>(dateTime, 0, now);  // it comes from a file
    std::string played = Localized(UIElement::LastTimePlayed);
    // Counts full spans of 24 hours, not dates: 23 hours ago is today even across midnight.
    int64_t days = (now - dateTime) / Day;
    if (days < 1) return fmt::format("{} - {}", played, Localized(UIElement::Today));
    auto text = [&](int64_t count, UIElement one, UIElement many) {
        return fmt::format("{} - {}", played, LocalizedCount(count == 1 ? one : many, count));
    };
    if (days < 7) return text(days, UIElement::DayAgo, UIElement::DaysAgo);
    if (days < 28) return text(days / 7, UIElement::WeekAgo, UIElement::WeeksAgo);
    std::tm then = DateOf(dateTime), today = DateOf(now);
    // The last month counts only once its day is reached: from the 20th of May to the 10th of July
    // is 2 − 1 = 1.
    int months = (today.tm_year - then.tm_year) * 12 + today.tm_mon - then.tm_mon - (today.tm_mday < then.tm_mday);
    // 28 days can still lie within one calendar month and give 0, which would read as no month at
    // all.
    months = std::max(months, 1);
    if (months < 12) return text(months, UIElement::MonthAgo, UIElement::MonthsAgo);
    return text(months / 12, UIElement::YearAgo, UIElement::YearsAgo);
}

// A character that is not lower case starts a word if a neighbour is lower case. So "TNTBlock"
// becomes "TNT Block", with the capitals kept together, and "Level12" becomes "Level 12".
std::string Helper::SplitCamelCase(const std::string& text) {
    // Characters of several bytes are never cut.
    auto lower = [&](size_t i) { return i < text.size() && ((text[i] >= 'a' && text[i] <= 'z') || text[i] & 0x80); };
    std::string split;
    for (size_t i = 0; i < text.size(); i++) {
        bool word = i > 0 && !lower(i) && (lower(i - 1) || lower(i + 1));
        if (word) split += ' ';
        split += text[i];
    }
    return split;
}

// Trims before the quotes go, so blanks inside the quotes stay.
std::string Helper::FixArgsParam(const std::string& text) {
    std::string fixed(Orbweave::Utils::Trim(text));
    std::erase(fixed, '"');
    return fixed;
}

// Tries heights 1, 2, 3 … until the width is whole when rounded to hundredths. A ratio that is not
// a number, as from 0 by 0, never compares equal; the bound on k ends the loop for it.
Engine::Vector2 Helper::GetAspectRatio(float x, float y) {
    for (float k = 1;; k++) {
        float wide = x / y * k, hundredths = std::nearbyint(wide * 100) / 100;
        if (hundredths == std::nearbyint(wide) || k > 10'000) return {hundredths, k};
    }
}

// Takes the action by value, so that the routine owns it during the wait; a reference could
// outlive its target. The action must not be empty, as calling it would throw.
Engine::Routine Helper::WaitForSecondsRealtimeAndExecuteEnumerator(float toWait, std::function<void()> toExecute) {
    co_yield Engine::RealSeconds{std::max(toWait, 0.0f)};
    toExecute();
}

// An empty action is logged here and gives a default Task, with no routine started.
Task Helper::WaitForSecondsRealtimeAndExecute(float toWait, std::function<void()> toExecute) {
    if (!toExecute) {
        DebugVantor::LogError("toExecute action is null!");
        return {};
    }
    return Task(WaitForSecondsRealtimeAndExecuteEnumerator(toWait, std::move(toExecute)));
}

}  // namespace Vantor::Cubora
