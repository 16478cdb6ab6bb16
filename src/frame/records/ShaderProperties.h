/*
 * Gives each shader value one Engine::ValueId, built from its name, for code to use in place of
 * the bare string.
 */
#pragma once
#include "engine/graphics/Material.h"

// The values that the game sets in materials and for all shaders.
namespace Vantor::Cubora::Constants {

// As inline variables these are one object for the whole program, however many files include the
// header; plain const would give each file its own.
inline const Engine::ValueId FadePropId{"_Fade"};
inline const Engine::ValueId HeightPropId{"_Height"};
inline const Engine::ValueId OffsetPropId{"_Offset"};
inline const Engine::ValueId EnchantTexPropId{"_EnchantTex"};
inline const Engine::ValueId MainTexPropId{"_MainTex"};  // spare
inline const Engine::ValueId WaterLavaOffsetPropId{"_WaterLavaOffset"};
inline const Engine::ValueId FireOffsetPropId{"_FireOffset"};
inline const Engine::ValueId GlobalSkyLightPropId{"_GlobalSkyLight"};
inline const Engine::ValueId IlluminateBlockLightPropId{"_IlluminateBlockLight"};
inline const Engine::ValueId DynamicLightingPropId{"_DynamicLighting"};
inline const Engine::ValueId ColorizerColorPropId{"_ColorizerColor"};
// Distinct from ColorMainPropId, whose string lacks the 2.
inline const Engine::ValueId Color2ColorPropId{"_Color2"};
inline const Engine::ValueId ColorMainPropId{"_Color"};  // spare
inline const Engine::ValueId FpsDataProperty{"_FpsData"};

}  // namespace Vantor::Cubora::Constants
