#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include <string>

#include "engine/core/Component.h"

namespace Vantor::Cubora {

// Sets a flag of the animator on its object once that one's state has played through.
class SetDoneOnAnimationPlayedStateBeheiviour : public Engine::Component {
public:
    void Fields(Engine::FieldList& fields) override { fields("parameterName", _parameterName)("state", _state); }
    void OnLateUpdate() override;

private:
    std::string _parameterName = "Done";
    std::string _state;  // empty: whichever plays
};

// Ramps a transparency up, frame by frame.
struct ChangeColorAnimationJob {
    float FromAlpha = 0, ToAlpha = 1;
    float Duration = 1;  // seconds

    // The value that follows `progress` after a frame of this length.
    float Next(float progress, float deltaTime) const;
};

// Keeps the start scene's logo until somebody destroys it.
class LogoPlayer : public Engine::Component {
public:
    void OnStart() override;
};

}  // namespace Vantor::Cubora
