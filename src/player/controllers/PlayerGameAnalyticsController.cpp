/*
 * Keeps a mark one minute ahead in real time and starts it afresh when the kind of game changes.
 */
#include "player/controllers/PlayerGameAnalyticsController.h"

#include "engine/core/Engine.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "services/analytics/ReportedTypes.h"

namespace Vantor::Cubora {

void PlayerGameAnalyticsController::InGameTimerUpdate() {
    constexpr float Minute = 60;
    const float now = Engine::Clock::RealNow();
    const GameTypeExt type = Utils::ToGameTypeExt(*_container.GameData());
    // An empty `_lastGameType` differs from every type, so the first call starts the timer too.
    if (std::exchange(_lastGameType, type) != type) {
        _inGameTimerStart = now;
        _inGameTimerNextSend = now + Minute;
    }
    // Moves one minute per call: started at 100, the mark is 160, and a call at 161 makes it 220.
    if (now > _inGameTimerNextSend) _inGameTimerNextSend += Minute;
}

}  // namespace Vantor::Cubora
