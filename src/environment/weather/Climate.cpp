#include "environment/weather/Climate.h"

#include "frame/records/Constants.h"
#include "world/generation/Biome.h"
#include "world/generation/WorldHelper.h"
#include "world/storage/Chunk.h"

namespace Vantor::Cubora::Climate {

bool HasWeather(const Chunk* chunk) {
    const Biome* biome = chunk ? chunk->Biome() : nullptr;
    return biome && biome->BiomeId() != BiomeId::Desert && biome->BiomeId() != BiomeId::Hell;
}

WeatherType WhatFalls(const Chunk* chunk) {
    if (!HasWeather(chunk)) return WeatherType::WaitForEvent;
    const int temperature = WorldHelper::GetTemperature(chunk->WorldPos().Pos);
    if (temperature <= WorldHelper::GetMaxSnowTemperature()) return WeatherType::Snow;
    return temperature < Constants::MaxRainTemperature ? WeatherType::Rain : WeatherType::WaitForEvent;
}

}  // namespace Vantor::Cubora::Climate
