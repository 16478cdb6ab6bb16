/*
 * Fades in the skip button and turns pages by moving the one animation to its next time stamp. The
 * owner runs the fade as a routine.
 */
#include "ui/menu/comics/ComicsPlayback.h"

#include <algorithm>

#include "engine/core/Engine.h"
#include "engine/core/SceneObject.h"

namespace Vantor::Cubora {

namespace {

constexpr Engine::AnimationId ComicsAnimStateId = "Comics";
constexpr float SecondsBeforeSkipButton = 1;

void SetComicsAlpha(Engine::Graphic& graphic, float alpha) {
    Engine::Color color = graphic.GetColor();
    // The last step of a fade can go past 1, such as 0.95 + 0.1.
    color.a = std::min(alpha, 1.f);
    graphic.SetColor(color);
}

}  // namespace

void ComicsPlayback::Fields(Engine::FieldList& fields) {
    fields("skipButton", SkipButton)("skipButtonImage", SkipButtonImage)("skipButtonText", SkipButtonText);
    fields("nextButton", NextButton)("comicsAnimator", Animator)("comicsPlaybackTimeStamps", TimeStamps);
}

Engine::Routine ComicsPlayback::FadeInSkipButton(float speed) {
    const auto show = [this](float alpha) {
        SetComicsAlpha(*SkipButtonImage, alpha);
        SetComicsAlpha(*SkipButtonText, alpha);
    };
    SkipButton->GetObject().SetActive(true);
    // Clear from the start, so that the button doesn't show at full strength during the wait.
    show(0);
    co_yield Engine::Seconds{SecondsBeforeSkipButton};
    for (float alpha = 0; alpha <= 1;) {
        alpha += speed * Engine::Clock::Delta();
        show(alpha);
        co_yield Engine::NextFrame;
    }
}

bool ComicsPlayback::TurnToNextPage() {
    // The stamps must be in ascending order. With 0, 0.3, 0.6 and 1, time 0.4 leads to 0.6, while
    // 0.7 finds 1, which is the end and no page. An empty list gives false before back() is
    // reached.
    const auto next = std::ranges::upper_bound(TimeStamps, Animator->State().time);
    if (next == TimeStamps.begin() || next == TimeStamps.end() || Engine::Approximately(*next, TimeStamps.back()))
        return false;
    Animator->Play(ComicsAnimStateId, 0, *next);
    return true;
}

}  // namespace Vantor::Cubora
