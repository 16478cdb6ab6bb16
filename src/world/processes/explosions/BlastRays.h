#pragma once

#include <vector>

#include "engine/maths/Maths.h"
#include "world/storage/EvolvedBlocks.h"

namespace Vantor::Cubora {

class IWorld;

// What the rays of a blast have reached, each cell once, in the order of reaching it.
struct BlastReach {
    std::vector<Vector3i> Blocks;
    std::vector<Vector3i> TNT;
};

namespace BlastRays {

constexpr int RaysCount = 1352;
constexpr float StepLength = 0.3f;

enum class Shape {
    Sphere,  // blocks wear the rays down by their resistance
    Dome,    // upwards through everything, sparing obsidian and portals
};

// Changes nothing. Main thread.
BlastReach Cast(IWorld& world, Engine::Vector3 centre, float power, Shape shape);

}  // namespace BlastRays

}  // namespace Vantor::Cubora
