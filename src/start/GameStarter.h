#pragma once
#include "engine/core/Component.h"

namespace Vantor::Cubora {

// Makes every launch begin in the start scene, whatever scene it was made from. One a run takes effect.
class GameStarter : public Engine::Component {
public:
    // Set back, it lets the next one start the game again.
    static inline bool Started = false;

    void OnCreate() override;

private:
    static void StartGame();
};

}  // namespace Vantor::Cubora
