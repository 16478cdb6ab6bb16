#pragma once

#include "shared/types/WeatherType.h"

namespace Vantor::Cubora {

class Chunk;

// What weather a column can have. A missing chunk has none. Any thread.
namespace Climate {

// Deserts and the Nether have none.
bool HasWeather(const Chunk* chunk);
// Rain, Snow, or WaitForEvent where it stays dry.
Orbweave::WeatherType WhatFalls(const Chunk* chunk);

}  // namespace Climate

}  // namespace Vantor::Cubora
