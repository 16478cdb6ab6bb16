#include "common/Utils.h"
#include "common/pools/Pooled.h"
#include "engine/core/Transform.h"
#include "entities/LivingCreature.h"
#include "environment/DayNightTimeManager.h"
#include "frame/settings/IGameSettings.h"
#include "shared/util/EnumNames.h"
#include "support/Screen.h"
#include "support/Steps.h"
#include "ui/UIManager.h"
#include "whole/Survivor.h"

namespace Vantor::Cubora {

namespace {

using Newcomer::Feet;

// Somebody with a stone sword who walks about and works, notices what comes into his view or hits him, and strikes
// back.
class FirstEvening : public Survivor {
protected:
    static constexpr int64_t Morning = 1000;
    static constexpr float InView = 0.64f;  // cosine of half the angle
    static constexpr float Noticed = 9, WithinReach = 3.2f;
    static constexpr int Startled = 12, BetweenBlows = 8, LongestStop = 160;  // ticks

    // Lives that it costs.
    int LiveUntil(int64_t time) {
        int lives = 0;
        while (Locator().EngineEvents()->Time() < time) {
            if (Stats().IsDead()) {
                lives++;
                const auto by = Scout::MonstersNear(Feet(), 6);
                std::cout << "    killed by " << ToString(Stats().LastHitType()) << " at "
                          << Locator().EngineEvents()->Time() << std::endl;
                Respawn();
                _way.clear();
            }
            if (const Pooled<LivingCreature> foe = FindFoe()) {
                StrikeBack(foe);
            } else {
                GoAboutHisBusiness();
            }
        }
        return lives;
    }

private:
    static float DistanceTo(const LivingCreature& creature) {
        return Engine::Distance(creature.Position(), Player().TrPosition());
    }
    Pooled<LivingCreature> FindFoe() {
        const bool isHit = Stats().Health() < std::exchange(_health, Stats().Health());
        if (isHit) _alertUntil = Locator().EngineEvents()->Time() + 200;
        const bool isAlert = Locator().EngineEvents()->Time() < _alertUntil;
        for (LivingCreature* monster : Scout::MonstersNear(Feet(), isAlert ? 16 : Noticed)) {
            const Engine::Vector3 way = (monster->Position() - Player().TrPosition()).Normalised();
            if (!isAlert && Engine::Dot(way, Player().TrForward()) < InView) continue;
            if (!Body().CanReachTarget(*monster)) continue;
            if (isHit) Ticks(Startled);
            return Pooled<LivingCreature>(monster);
        }
        return {};
    }
    void StrikeBack(const Pooled<LivingCreature>& foe) {
        _way.clear();
        BackToTheGame();
        TakeInHand(ItemId::Stone_Sword);
        for (int blow = 0; blow < 4 && foe && !foe->IsDead() && !Stats().IsDead(); blow++) {
            LookAt(foe->Position() + Engine::Vector3::Up * 0.3f);
            if (DistanceTo(*foe) > WithinReach) {
                HoldKeys({Engine::Key::Up}, 4);
            } else {
                Tap();
                Ticks(BetweenBlows - 4);
            }
        }
    }
    void GoAboutHisBusiness() {
        if (Screen::Shows("OktButton")) BackToTheGame();
        if (_way.empty() && --_stop <= 0) ChooseAWay();
        if (_way.empty()) return Ticks(2);
        const Engine::Vector3 goal = Utils::ToV3(_way.front());
        if (Engine::Distance(Utils::ToV2(Player().TrPosition()), Utils::ToV2(goal)) < 0.4f) {
            _way.pop_front();
            _patience = 30;
            return;
        }
        if (--_patience == 0) return _way.clear();
        const Engine::Vector3 way = goal - Player().TrPosition();
        const float yaw = std::atan2(way.x, way.z) * 180 / std::numbers::pi_v<float>;
        Body().SetLook(yaw);
        Player().Camera()->SetLook(yaw);
        HoldKeys({Engine::Key::Up}, 2);
    }
    // Some steps on, where he then stands and works.
    void ChooseAWay() {
        _stop = int(_dice() % LongestStop) / 2;
        _patience = 30;
        const float yaw = float(_dice() % 360), far = 8 + float(_dice() % 16);
        const Engine::Vector3 aim = Engine::Quat::Euler(0, yaw, 0) * Engine::Vector3::Forward;
        const Vector3i start = Feet();
        try {
            _way =
                Newcomer::FindWay([&](Vector3i place) { return Engine::Dot(Utils::ToV3(place - start), aim) > far; });
        } catch (const std::runtime_error&) {
            if (!Scout::CanStand(Feet()))
                if (const auto shore = Scout::Nearest(Feet(), 16, Scout::CanStand)) GoTo(*shore);
        }
    }

    std::minstd_rand _dice{unsigned(Luck())};
    std::deque<Vector3i> _way;
    int _stop = 0, _patience = 0;
    float _health = 20;
    int64_t _alertUntil = 0;
};

TEST_F(FirstEvening, IsSurvivedByWhoDefendsHimself) {
    int day = 0, worlds = 0;
    for (int64_t land : {143, 2, 3, 4, 5, 6, 7}) {
        if (const int only = FromEnvironment("LAND", 0); only && only != land) continue;
        if (worlds++ > 0) {
            LeaveWorld();
            Settle(land);
        }
        Locator().GameSettings()->SetDifficulty(LevelDifficulty(FromEnvironment("HARDSHIP", 0)));
        Give(ItemId::Stone_Sword);
        const int byDay = LiveUntil(DayNightTimeManager::Sunset);
        const int byNight = LiveUntil(DayNightTimeManager::DawnBegin);
        std::cout << "land " << land << ": lives lost by day " << byDay << ", by night " << byNight << std::endl;
        day += byDay == 0;
    }
}

}  // namespace

}  // namespace Vantor::Cubora
