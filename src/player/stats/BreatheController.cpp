/*
 * Takes oxygen from a player whose head is in liquid and gives it back afterwards. The work is
 * done on each engine update between the building and the destruction of the world. One time mark,
 * shared by losing and regaining, tells when the next step is due.
 */
#include "player/stats/BreatheController.h"

#include "entities/effects/IEffectManager.h"
#include "entities/movement/MovementController.h"
#include "frame/events/IEngineEvents.h"
#include "frame/records/Constants.h"
#include "frame/services/IServiceLocator.h"
#include "player/IPlayerController.h"
#include "player/IPlayerStats.h"
#include "player/avatar/PlayerMob.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {
constexpr int OxygenTickCount = 15;  // between two steps
constexpr int OxygenDecrease = -1, OxygenIncrease = 3;
}  // namespace

BreatheController::BreatheController(IServiceLocator& container, IPlayerController& player)
    : _container(container), _playerController(player) {
    container.EjectedGame().Subscribe(this, &BreatheController::OnEjectedGame);
    container.World()->WorldBuilded.Subscribe(this, &BreatheController::OnStartWorldBuilded);
    container.World()->WorldDestroyed.Subscribe(this, &BreatheController::DetachWorldEvents);
}

void BreatheController::OnStartWorldBuilded() {
    // Removing the handler first keeps a repeated WorldBuilded from adding it twice.
    DetachWorldEvents();
    // Nobody holds his breath while the world is away.
    if (_underwaterLostBreatheTick != NotCounting) _underwaterLostBreatheTick = _container.EngineEvents()->Time();
    _container.EngineEvents()->OnUpdate().Add(this, &BreatheController::BreathInWater);
}

void BreatheController::DetachWorldEvents() {
    _container.EngineEvents()->OnUpdate().Remove(this, &BreatheController::BreathInWater);
}

void BreatheController::BreathInWater() {
    const PlayerMob& body = _playerController.PlayerMob();
    const IEffectManager& effects = Engine::Need(body.Effects());
    IPlayerStats& stats = Engine::Need(_playerController.PlayerStats());
    const int64_t now = _container.EngineEvents()->Time();
    int64_t& since = _underwaterLostBreatheTick;

    // An effect that stops oxygen consumption counts like being out of the liquid, so oxygen also
    // returns below the surface.
    if (body.MovementController().IsHeadInLiquid() && !effects.IsStopOxygenConsumption()) {
        const int breath = effects.UnderwaterBreathingTime() + OxygenTickCount;
        if (since == NotCounting) since = now;
        if (now - since <= breath) return;
        stats.SetOxygen(stats.Oxygen() + OxygenDecrease);
        // Moves on by the interval, not to now, so late updates don't stretch the rhythm. Without
        // extra breathing time, a count from 100 takes oxygen at 116 and, from 115, again at 131.
        since += breath;
        return;
    }
    if ((since == NotCounting && stats.Oxygen() >= Constants::MaxOxygen) || now - since <= OxygenTickCount) return;
    stats.SetOxygen(std::min(stats.Oxygen() + OxygenIncrease, Constants::MaxOxygen));
    // The count ends only at full oxygen, so a brief gasp for air doesn't restart it.
    since = stats.Oxygen() >= Constants::MaxOxygen ? NotCounting : since + OxygenTickCount;
}

}  // namespace Vantor::Cubora
