/*
 * Decides from a chunk's biome and temperature whether rain, snow or nothing falls there.
 */
#include "environment/weather/Climate.h"

#include "frame/records/Constants.h"
#include "world/generation/Biome.h"
#include "world/generation/WorldHelper.h"
#include "world/storage/Chunk.h"

namespace Vantor::Cubora::Climate {

bool HasWeather(const Chunk* chunk) {
    // A missing chunk passes as Hell, so WhatFalls can use the pointer once HasWeather is true.
    const BiomeId biome = chunk ? chunk->Biome().BiomeId() : BiomeId::Hell;
    return biome != BiomeId::Desert && biome != BiomeId::Hell;
}

WeatherType WhatFalls(const Chunk* chunk) {
    if (!HasWeather(chunk)) return WeatherType::WaitForEvent;
    const int temperature = WorldHelper::GetTemperature(chunk->WorldPos().Pos);
    // Snow is tested first, so it wins where both limits would fit.
    if (temperature <= WorldHelper::GetMaxSnowTemperature()) return WeatherType::Snow;
    return temperature < Constants::MaxRainTemperature ? WeatherType::Rain : WeatherType::WaitForEvent;
}

}  // namespace Vantor::Cubora::Climate
