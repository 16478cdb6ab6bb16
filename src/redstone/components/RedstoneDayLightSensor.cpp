/*
 * Works out a daylight sensor's power from the tick of the day and the weather, and scales it by
 * the sky light in its cell. PowerAt looks the power up in one of three sets of tables, each with
 * a normal and an inverted row. UpdatePowered compares the result with the last one in _power and
 * passes only a change to the manager, for the sensor's own position.
 */
#include "redstone/components/RedstoneDayLightSensor.h"

#include <algorithm>
#include <span>
#include "environment/WeatherController.h"
#include "frame/events/IEngineEvents.h"
#include "frame/records/Constants.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "redstone/RedstoneManager.h"
#include "world/storage/Chunk.h"

namespace Vantor::Cubora {

namespace {

// Each power holds up to its tick of the day; after the last one the first holds again.
struct DaylightTable {
    // These have to rise, since PowerAt does a binary search in them. The spans own nothing and
    // point to the constant arrays below.
    std::span<const int> Delims;
    std::span<const uint8_t> Values, ValuesInverted;
};

// clang-format off
constexpr int ClearDelims[] = {180, 540, 940, 1380, 1880, 2460, 3180, 4300, 7720, 8840, 9560, 10140, 10640, 11080, 11480, 11840, 12040, 12240, 12480, 12720, 12940, 13220, 13680, 22340, 22800, 23080, 23300, 23540, 23780, 23960};
constexpr uint8_t ClearValues[] = {7, 8, 9, 10, 11, 12, 13, 14, 15, 14, 13, 12, 11, 10, 9, 8, 7, 6, 5, 4, 3, 2, 1, 0, 1, 2, 3, 4, 5, 6};
constexpr uint8_t ClearValuesInverted[] = {0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 1, 2, 3, 5, 7, 9, 11, 9, 7, 5, 3, 2, 1};
constexpr int DarkDelims[] = {0, 400, 900, 1440, 2080, 2880, 4120, 7900, 9140, 9940, 10580, 11120, 11620, 12020, 12260, 12500, 12780, 13220, 13680, 22340, 22800, 23240, 23520, 23760};
constexpr uint8_t DarkValues[] = {5, 6, 7, 8, 9, 10, 11, 12, 11, 10, 9, 8, 7, 6, 5, 4, 3, 2, 1, 0, 1, 2, 3, 4};
constexpr uint8_t DarkValuesInverted[] = {4, 3, 3, 3, 3, 3, 3, 3, 3, 3, 3, 3, 3, 3, 4, 5, 6, 8, 9, 10, 9, 8, 6, 5};
constexpr int ThunderDelims[] = {60, 460, 1040, 1740, 2620, 3960, 8060, 9400, 10280, 10980, 11560, 11940, 12300, 12660, 13060, 13680, 22340, 22960, 23360, 23700};
constexpr uint8_t ThunderValues[] = {4, 5, 6, 7, 8, 9, 10, 9, 8, 7, 6, 5, 4, 3, 2, 1, 0, 1, 2, 3};
constexpr uint8_t ThunderValuesInverted[] = {6, 5, 5, 5, 5, 5, 5, 5, 5, 5, 5, 5, 6, 8, 9, 10, 11, 10, 9, 8};
// clang-format on

template <size_t Count>
constexpr DaylightTable TableOf(const int (&delims)[Count], const uint8_t (&values)[Count],
                                const uint8_t (&inverted)[Count]) {
    // The three arrays share one Count, so a set with unequal lengths doesn't compile, and an
    // index found in the first fits the other two.
    return {delims, values, inverted};
}

DaylightTable TableFor(WeatherType weather) {
    if (weather == WeatherType::Rain || weather == WeatherType::Snow)
        return TableOf(DarkDelims, DarkValues, DarkValuesInverted);
    if (weather == WeatherType::Lightning) return TableOf(ThunderDelims, ThunderValues, ThunderValuesInverted);
    // Each weather that isn't named above counts as clear.
    return TableOf(ClearDelims, ClearValues, ClearValuesInverted);
}

}  // namespace

RedstoneDayLightSensor::RedstoneDayLightSensor(const RedstoneSettings& settings)
    : TriggerComponent(settings, Vector3i::Down), _power(static_cast<uint8_t>(Block().RedstonePower())) {
    // The saved power also stands in _power, so the first update passes something on only if the
    // power differs by then.
    Emit(_power);
}

uint8_t RedstoneDayLightSensor::PowerAt(int dayTime, WeatherType weather, bool isInverted) {
    const DaylightTable table = TableFor(weather);
    // Finds the first limit that isn't below the time. In clear weather tick 180 gives index 0 and
    // power 7, and tick 181 gives index 1 and power 8. Tick 23970 lies past the last of the 30
    // limits, and the remainder of 30 by 30 leads back to index 0.
    const size_t index = size_t(std::ranges::lower_bound(table.Delims, dayTime) - table.Delims.begin());
    return (isInverted ? table.ValuesInverted : table.Values)[index % table.Delims.size()];
}

uint8_t RedstoneDayLightSensor::OpenSkyPower() const {
    const bool isInverted = Block().DecorId() != 0;
    // Here neither the time nor the weather is asked: a normal sensor is on and an inverted one
    // off.
    if (Container->GameData()->WorldData.AlwaysDay) return RedstoneActivationData::ActivationPower(!isInverted);
    const auto dayTime = static_cast<int>(Container->EngineEvents()->Time() % Constants::DAY_DURATION);
    return PowerAt(dayTime, Container->WeatherController()->WeatherType(), isInverted);
}

void RedstoneDayLightSensor::UpdatePowered(int64_t) {
    const BlockDataPosition place = Manager->GetBlockDataPosition(WorldPos);
    // Until the chunk is stable and has its light, the last power stays, so that light that isn't
    // there yet isn't taken for darkness.
    if (!IsStable(place.Chunk) || !place.Chunk->State().IsHasLight()) return;
    const int light = place.Chunk->GetLightData(place.InChunkPos).SkyLight();
    // The division rounds down: with a full signal of 15, light 7 and an open sky power of 12 give
    // 84 / 15, which is 5. Inverted power is scaled too, so without sky light both kinds give 0.
    const auto power = static_cast<uint8_t>(light * OpenSkyPower() / FullSignal);
    if (std::exchange(_power, power) != power) Manager->Activate(WorldPos, power);
}

}  // namespace Vantor::Cubora
