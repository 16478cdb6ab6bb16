#pragma once

#include <cstdint>
#include <span>

#include "engine/maths/Maths.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

// The source of random numbers for game logic. Every thread draws from a generator of its own.
class RandomManager {
public:
    // Only for the calling thread, whose draws repeat from here.
    static void SetSeed(int32_t seed);

    // In [0, max) and [min, max); equal bounds give the lower one, crossed bounds throw ArgumentError.
    static int32_t Next(int32_t max) { return Next(0, max); }
    static int32_t Next(int32_t min, int32_t max);
    // Not negative and below 2,147,483,647.
    static int32_t NextInt() { return Next(0, INT32_MAX); }
    // From 0 to 1. Exactly 1 is rare but possible.
    static float NextFloat() { return static_cast<float>(NextDouble()); }
    static float NextFloat(float min, float max) { return min + (max - min) * NextFloat(); }
    static void NextBytes(std::span<uint8_t> buffer);  // spare
    // One that isn't among the exceptions.
    static int32_t GetRandomIntWithException(std::span<const int32_t> exceptions = {});  // spare

    // Between two circles or spheres around the origin, the greater radius first; negative radii throw ArgumentError.
    // In the sphere, directions near the poles are favoured.
    static Engine::Vector2 RandomPointInsideCircle(float maxRadius, float minRadius);
    static Engine::Vector3 RandomPointInsideSphere(float maxRadius, float minRadius);

    static Vector2i NextVector2i(int32_t maxX, int32_t maxZ);                // spare
    static Vector3i NextVector3i(int32_t maxX, int32_t maxY, int32_t maxZ);  // spare
    // Each part a NextInt, none negative.
    static Engine::Vector3 NextVector3(bool noY);                                                     // spare
    static Engine::Vector3 NextVector3Normalized(bool noY) { return NextVector3(noY).Normalised(); }  // spare
    static Engine::Vector2 NextVector2();                                                             // spare

private:
    static double NextDouble();  // in [0, 1)
};

}  // namespace Vantor::Cubora
