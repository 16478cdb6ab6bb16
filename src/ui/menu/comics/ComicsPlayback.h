#pragma once
#include <vector>

#include "engine/animation/Animator.h"
#include "engine/core/Routine.h"
#include "engine/ui/Selectable.h"
#include "engine/ui/Text.h"

namespace Vantor::Cubora {

// The widgets of a comic, whose pages are one animation.
struct ComicsPlayback {
    // Then it counts as watched, however many pages were turned.
    static constexpr float Seconds = 20;

    Engine::Ref<Engine::Button> SkipButton, NextButton;
    Engine::Ref<Engine::Image> SkipButtonImage;
    Engine::Ref<Engine::Text> SkipButtonText;
    Engine::Ref<Engine::Animator> Animator;
    // Where the pages start, from 0 to 1; the last one is the end.
    std::vector<float> TimeStamps;

    void Fields(Engine::FieldList& fields);
    // For the owner to run. The speed is in alpha a second.
    Engine::Routine FadeInSkipButton(float speed);
    // False when there is none.
    bool TurnToNextPage();
};

}  // namespace Vantor::Cubora
