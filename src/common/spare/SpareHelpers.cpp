/*
 * Converts positions, packed numbers and times, and writes diagnostic lines about memory, blocks
 * and heightmaps. The functions keep no state between calls. The diagnostic ones build a single
 * line, pass it through Logged and return it as well. The delayed call has two parts: one checks
 * the callback and wraps the routine in a Task, the other waits and then runs it.
 */
#include "common/spare/SpareHelpers.h"

#include <fmt/format.h>
#include <malloc.h>
#include <ctime>
#include <unordered_set>

#include "common/Utils.h"
#include "engine/core/Routine.h"
#include "engine/graphics/Sprite.h"
#include "engine/platform/Device.h"
#include "frame/DebugVantor.h"
#include "frame/records/Constants.h"
#include "frame/texts/Localized.h"
#include "shared/util/EnumNames.h"
#include "world/storage/BlockDataPosition.h"
#include "world/storage/Chunk.h"

namespace Vantor::Cubora {

namespace {

// In UTC. Ticks count from the year 1, so the offset to 1970 goes off before they become seconds.
std::tm DateOf(int64_t ticks) {
    std::time_t seconds = (ticks - UnixEpochTicks) / TicksPerSecond;
    std::tm date{};
    gmtime_r(&seconds, &date);
    return date;
}

std::string Logged(std::string line) {
    DebugVantor::Log(line);
    return line;
}

}  // namespace

// Cells are centred on whole coordinates, hence the half: 2.5 falls in cell 3, and -0.5 in cell 0.
Vector3i Helper::WorldToMapPos(Engine::Vector3 p) {
    return {FastFloor(p.x + 0.5f), FastFloor(p.y + 0.5f), FastFloor(p.z + 0.5f)};
}

// Height is floored without the half that WorldToMapPos adds: 63.9 stays 63.
Vector3i Helper::GetPlayerWorldPosition(Engine::Vector3 p) {
    Vector3i cell = Utils::ToV3i(p);
    return {cell.x, FastFloor(p.y), cell.z};
}

// Compares doubled distances, so that an odd diameter loses no half: 3 gives nine chunks, 2 gives
// five. A negative diameter gives none.
std::vector<Vector2i> Helper::CirclePointsEnumerator(int d) {
    std::vector<Vector2i> corners;
    for (int x = -d / 2; x <= d / 2; x++) {
        for (int z = -d / 2; z <= d / 2; z++)
            if (4 * (x * x + z * z) <= d * d) corners.emplace_back(16 * x, 16 * z);
    }
    return corners;
}

bool Helper::IsWater(const Chunk& chunk, int x, int z, int waterHeight) {
    return IsWaterId(chunk.GetBlockId({x, waterHeight, z}));
}

bool Helper::IsLava(const Chunk& chunk, int x, int z, int waterHeight) {
    return IsLavaId(chunk.GetBlockId({x, waterHeight, z}));
}

int64_t Helper::MakeLong(int32_t left, int32_t right) {
    return Utils::MakeLong(left, right);
}

std::array<int32_t, 2> Helper::LongToDoubleInt(int64_t a) {
    const auto [high, low] = Utils::LongToDoubleInt(a);
    return {low, high};
}

std::vector<BiomeId> Helper::ToBiomeIdArray(std::span<const uint8_t> arr) {
    std::vector<BiomeId> biomes;
    for (uint8_t id : arr) biomes.push_back(static_cast<BiomeId>(id));
    return biomes;
}

std::vector<uint8_t> Helper::ToByteArray(std::span<const int32_t> arr) {
    // Checked before the copy, which would silently turn 256 into 0.
    for (int32_t number : arr)
        if (!std::in_range<uint8_t>(number)) throw std::out_of_range("No byte: " + std::to_string(number));
    return {arr.begin(), arr.end()};
}

std::string Helper::GetLastPlayingTime(int64_t dateTime, int64_t now) {
    constexpr int64_t Day = 24 * 60 * 60 * TicksPerSecond;
    // A time in the future thus counts as today.
    dateTime = std::clamp<int64_t>(dateTime, 0, now);  // it comes from a file
    std::string played = Localized(UIElement::LastTimePlayed);
    int64_t days = (now - dateTime) / Day;
    if (days < 1) return fmt::format("{} - {}", played, Localized(UIElement::Today));
    auto text = [&](int64_t count, UIElement one, UIElement many) {
        return fmt::format("{} - {}", played, LocalizedCount(count == 1 ? one : many, count));
    };
    if (days < 7) return text(days, UIElement::DayAgo, UIElement::DaysAgo);
    if (days < 28) return text(days / 7, UIElement::WeekAgo, UIElement::WeeksAgo);
    std::tm then = DateOf(dateTime), today = DateOf(now);
    // Whole calendar months: one is taken off while the day of the month isn't reached, so 31
    // January to 1 March is 2 - 1 = 1.
    int months = (today.tm_year - then.tm_year) * 12 + today.tm_mon - then.tm_mon - (today.tm_mday < then.tm_mday);
    // 28 days can lie within one month, as from 1 to 29 January, which would read as 0 months.
    months = std::max(months, 1);
    if (months < 12) return text(months, UIElement::MonthAgo, UIElement::MonthsAgo);
    return text(months / 12, UIElement::YearAgo, UIElement::YearsAgo);
}

std::string Helper::GetTotalMemory(const std::string& after) {
    // Large blocks that malloc maps on their own are counted only in hblkhd, so both numbers are
    // needed.
    const auto heap = mallinfo2();
    return Logged(fmt::format("Total memory {} : {}", after,
                              static_cast<float>(heap.uordblks + heap.hblkhd) * Constants::Bytes2Megabytes));
}

std::string Helper::LogBlocksInChunklet(const BlockDataPosition& data) {
    constexpr int SectionCells = 16 * 16 * 16;
    const Chunk& chunk = Engine::Need(data.Chunk);
    // The division drops the height within the section: y 37 is in section 2, whose cells start at
    // 8192. This relies on cell numbers that rise layer by layer.
    const int first = data.InChunkPos.y / 16 * SectionCells;
    std::unordered_set<ItemId> seen;
    std::string line = "Blocks in chunklet: ";
    for (int cell = first; cell < first + SectionCells; cell++) {
        const ItemId id = chunk.GetBlockId(Utils::ToV3i(cell));
        if (seen.insert(id).second) line += ToString(id) + " ";
    }
    return Logged(line);
}

// The hash is of the chunk's address, not its contents: it tells whether two lines speak of the
// same object.
std::string Helper::ShowHeightmap(const Chunk& chunk, const std::string& custom) {
    return Logged(fmt::format("{}  Hash {}, pos {}, chunk heighmap [{}]", custom, std::hash<const Chunk*>()(&chunk),
                              chunk.WorldPos().ToString(), fmt::join(chunk.HeightMap, ",")));
}

std::string Helper::ShowHeightmap(std::span<const int32_t> heightmap, Chunk2i pos, const std::string& custom) {
    return Logged(
        fmt::format("{}  Chunk pos {}, chunk heighmap [{}]", custom, pos.ToString(), fmt::join(heightmap, ",")));
}

// Tries heights 1, 2, 3 and so on until the width is whole to two decimals: 1920 by 1080 gives
// 1.78 at 1 and 16 at 9. The limit ends the search for 0 by 0, whose quotient equals nothing, not
// even itself.
Engine::Vector2 Helper::GetAspectRatio(float x, float y) {
    for (float k = 1;; k++) {
        float wide = x / y * k, hundredths = std::nearbyint(wide * 100) / 100;
        if (hundredths == std::nearbyint(wide) || k > 10'000) return {hundredths, k};
    }
}

Engine::Rect Helper::GetUvRect(const Engine::Sprite& sprite) {
    return sprite.UvRect();
}

bool Helper::CanShowVideoOnAndroidVersion() {
    constexpr int Last = 27;
    const int version = Engine::Device::AndroidVersion();
    return version >= 1 && version <= Last;
}

Task Helper::WaitForSecondsRealtimeAndExecute(float toWait, std::function<void()> toExecute) {
    // Refused here, before the wait, since the routine calls it unchecked and an empty function
    // would throw only then.
    if (!toExecute) {
        DebugVantor::LogError("toExecute action is null!");
        return {};
    }
    return Task(WaitForSecondsRealtimeAndExecuteEnumerator(toWait, std::move(toExecute)));
}

// Takes the callback by value: it must live in the routine until the wait is over. A negative time
// waits as 0.
Engine::Routine Helper::WaitForSecondsRealtimeAndExecuteEnumerator(float toWait, std::function<void()> toExecute) {
    co_yield Engine::RealSeconds{std::max(toWait, 0.0f)};
    toExecute();
}

}  // namespace Vantor::Cubora
