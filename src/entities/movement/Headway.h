#pragma once

#include "engine/maths/Maths.h"

namespace Vantor::Cubora {

// Tells whether somebody gets on towards his goal. Each new goal begins anew.
class Headway {
public:
    // In blocks and seconds: who hasn't come nearer by such a step for so long is held up.
    Headway(float smallestStep, float longestHalt) : _smallestStep(smallestStep), _longestHalt(longestHalt) {}

    // Asked each frame.
    bool IsHeldUp(Engine::Vector3 place, Engine::Vector3 goal);

private:
    const float _smallestStep, _longestHalt;
    Engine::Vector3 _goal;
    float _nearest = 0, _nearestSince = 0;  // how near he has come to it, and when
};

}  // namespace Vantor::Cubora
