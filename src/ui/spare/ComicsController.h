#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include "engine/core/Component.h"
#include "ui/menu/comics/ComicsPlayback.h"

namespace Vantor::Cubora {

// Plays a comic past the panel manager, and destroys its object at the end. It stores and reports nothing.
class ComicsController : public Engine::Component {
public:
    Engine::Event<> ComicsWatched, ComicsSkiped;

    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;
    void OnDestroy() override;

    void NextButtonClicked();
    void OnSkipButton() { End(ComicsSkiped); }
    void OnVideoEnded() { End(ComicsWatched); }

private:
    void End(Engine::Event<>& outcome);

    ComicsPlayback _playback;
    float _skipButtonAppearSpeed = 1;  // alpha a second
};

}  // namespace Vantor::Cubora
