/*
 * Lets a scripted player live through a stretch of game time and prints how often he died and what
 * cost him health; it sets no limit on either. LiveUntil is the loop: it looks for a foe, then
 * strolls, retreats or strikes back for a short while, and looks again. The way he follows, his
 * alertness and the state of the walking key outlast a turn, so whatever changes his plan must
 * clear the way, and whatever stops him must go through Walk. Scout tells him what is around, and
 * Newcomer finds the paths.
 */
#include <random>

#include "common/Utils.h"
#include "common/pools/Pooled.h"
#include "engine/core/Transform.h"
#include "entities/LivingCreature.h"
#include "environment/DayNightTimeManager.h"
#include "environment/WeatherController.h"
#include "frame/events/IEngineEvents.h"
#include "frame/settings/IGameSettings.h"
#include "player/Hotbar.h"
#include "shared/util/EnumNames.h"
#include "support/Screen.h"
#include "whole/Survivor.h"

namespace Vantor::Cubora {

namespace {

using Newcomer::Feet;

// Measures how dangerous a world is: LAND=5 test_whole --gtest_filter='FirstEvening*', with DIFFICULTY=3 in a hard one.
//
// Somebody with a stone sword and some meat walks about, notices what comes into his view or hits him, and strikes back
// until he is weak; then he goes where it is quiet, eats and heals. He builds no shelter.
class FirstEvening : public Survivor {
protected:
    void SetUp() override {
        // The skip returns from SetUp at once, so no world is prepared and the test body does not
        // run.
        if (!std::getenv("LAND")) GTEST_SKIP() << "needs LAND";
        Survivor::SetUp();
        const int difficulty = FromEnvironment("DIFFICULTY", int(LevelDifficulty::Easy));
        Locator().GameSettings()->SetDifficulty(LevelDifficulty(difficulty));
        // A stone sword lasts for half a night.
        const std::pair<ItemId, int> Outfit[] = {
            {ItemId::Stone_Sword, 1}, {ItemId::Stone_Sword, 1}, {ItemId::Steak, 4}};
        for (int slot = 0; const auto& [id, count] : Outfit) {
            Player().Hotbar().SelectItem(slot++);
            Give(id, count);
        }
    }

    void LiveUntil(int64_t time) {
        int lives = 0;
        while (Now() < time) {
            if (Stats().IsDead()) {
                lives++;
                std::cout << "killed by " << ToString(Stats().LastHitType()) << " at " << Now() << std::endl;
                // The key is let go before he respawns, and the old way is dropped because it
                // started near the place of his death.
                Walk(false);
                Respawn();
                _way.clear();
            }
            // The handle can turn false when the creature goes away, so it is tested again
            // wherever time may have passed.
            const Pooled<LivingCreature> foe = FindFoe();
            if (!foe)
                GoAboutHisBusiness();
            else if (!Retreat())
                StrikeBack(foe);
        }
        Walk(false);
        std::cout << "lives lost: " << lives << "; health lost";
        for (const auto& [who, health] : _losses) std::cout << ", " << who << " " << health;
        std::cout << std::endl;
    }

    static int64_t Now() { return Locator().EngineEvents()->Time(); }

private:
    // 0.64 is about 50 degrees to either side, so he sees a field some 100 degrees wide.
    static constexpr float InView = 0.64f;  // cosine of half the angle
    static constexpr float Noticed = 9, NoticedInAFight = 16, QuietWithin = 14, WithinReach = 3.2f;
    static constexpr float Weak = 8;
    // He eats at 17 or less, so a higher number means better fed.
    static constexpr int Hungry = 17, Full = 20;
    // Ticks.
    static constexpr int Startled = 12, AfterABlow = 7, SideStep = 6, Alert = 200, Patience = 60, LongestStop = 160;

    // --- Fighting

    Pooled<LivingCreature> FindFoe() {
        // The exchange stores the present health and yields that of the last call: 20 before and
        // 17 now give 3. Healing or a respawn gives a negative number, which is ignored.
        const float lost = std::exchange(_health, Stats().Health()) - Stats().Health();
        bool isSurprised = false;
        if (lost > 0) {
            _losses[ToString(Stats().LastHitType())] += lost;
            // Only a hit after the last alert has run out surprises him; each hit starts the alert
            // anew. Hit at 1000 with no alert, he is surprised and alert until 1200; a second hit
            // at 1100 only moves the end to 1300.
            isSurprised = Now() >= std::exchange(_alertUntil, Now() + Alert);
        }
        const bool isAlert = Now() < _alertUntil;
        // The list comes nearest first, so the first monster to pass the tests below is the
        // closest one he can fight.
        for (LivingCreature* monster : Scout::MonstersNear(Feet(), isAlert ? NoticedInAFight : Noticed)) {
            const Engine::Vector3 way = (monster->Position() - Player().TrPosition()).Normalised();
            // Both vectors have length 1, so the product is the cosine of the angle between them.
            // While alert he notices what is behind him too.
            if (!isAlert && Engine::Dot(way, Player().TrForward()) < InView) continue;
            if (!Body().CanReachTarget(*monster)) continue;
            const Pooled<LivingCreature> foe(monster);
            // The handle is made before this wait because the creature may vanish during it; the
            // caller then gets an empty one and sees no foe.
            if (isSurprised) Ticks(Startled);
            return foe;
        }
        return {};
    }

    void StrikeBack(const Pooled<LivingCreature>& foe) {
        constexpr int Steps = 4;
        _way.clear();
        CloseCongratulations();
        Grasp(ItemId::Stone_Sword);
        // After four steps at most, control goes back to LiveUntil, which may pick a nearer foe or
        // let him retreat.
        for (int step = 0; step < Steps && foe && !foe->IsDead() && !Stats().IsDead(); step++) {
            LookAt(foe->RealBoundBox().centre);
            if (!foe) break;
            Walk(Engine::Distance(foe->Position(), Player().TrPosition()) > WithinReach);
            // Still too far away: Walk has just set this, so he closes in instead of striking the
            // air.
            if (_walks) continue;
            const float health = foe->CurHealth();
            Tap();
            // Something is in between.
            const bool isMissed = foe && foe->CurHealth() >= health;
            // A foe whose health has not dropped was missed, and a random side step may clear the
            // line; one that is gone counts as hit.
            isMissed ? HoldKeys({_dice() % 2 ? Engine::Key::Left : Engine::Key::Right}, SideStep) : Ticks(AfterABlow);
        }
    }

    // False when he must stand his ground.
    bool Retreat() {
        const bool isWeak = !Stats().IsDead() && Stats().Health() <= Weak;
        // The way is dropped when he turns weak, since a stroll may lead to monsters, and again
        // when he has recovered.
        if (std::exchange(_retreats, isWeak) != isWeak) _way.clear();
        if (!isWeak) return false;
        // Searched only when there is no way yet, so he keeps to one refuge instead of choosing
        // afresh at each turn.
        if (_way.empty()) {
            std::vector<Engine::Vector3> foes;
            for (const LivingCreature* monster : Scout::MonstersNear(Feet(), NoticedInAFight))
                foes.push_back(monster->Position());
            FindWay([&](Vector3i place) {
                return std::ranges::none_of(foes, [place = Utils::ToV3(place)](Engine::Vector3 foe) {
                    return Engine::Distance(foe, place) < QuietWithin;
                });
            });
            // A way of a single place is the one he stands on, so there is nowhere to go and he
            // can eat or wait.
            const bool isQuietHere = _way.size() == 1;
            if (isQuietHere) {
                _way.clear();
                Rest();
                return true;
            }
        }
        // No quiet place can be reached, so LiveUntil makes him fight although he is weak.
        if (_way.empty()) return false;
        GoOn();
        return true;
    }

    // --- Everything else

    void GoAboutHisBusiness() {
        CloseCongratulations();
        if (IsHungry()) return Rest();
        // The pause counts down only while he has no way, that is, after he has arrived or given
        // up.
        if (_way.empty() && --_stop <= 0) ChooseAWay();
        _way.empty() ? Rest() : GoOn();
    }

    // Without a steak he does not count as hungry; otherwise Rest would wait for a bite that
    // cannot come.
    static bool IsHungry() { return Stats().Hunger() <= Hungry && Owned(ItemId::Steak) > 0; }
    void Rest() {
        Walk(false);
        if (!IsHungry()) return Ticks(2);
        Grasp(ItemId::Steak);
        // The count is taken before he starts to eat, and one steak fewer means that he has
        // finished.
        HoldUntil([portions = Owned(ItemId::Steak)] { return Owned(ItemId::Steak) < portions; });
    }

    void CloseCongratulations() {
        if (!Screen::Shows("OktButton")) return;
        Walk(false);
        BackToTheGame();
    }

    // Out of the hotbar, as by the mouse wheel: in a fight nobody opens the backpack.
    static void Grasp(ItemId id) {
        // Takes the first slot that holds the item, so the second sword serves once the first is
        // gone. With none left, the selection stays as it is.
        Hotbar& hotbar = Player().Hotbar();
        for (int slot = 0; slot < hotbar.SlotsCount(); slot++)
            if (const auto item = hotbar.GetItemInSlot(slot); item && item->ItemId == id)
                return hotbar.SelectItem(slot);
    }

    // --- Ways

    void Walk(bool walks) {
        // Sends a key event only on a change. _walks must mirror the key, so nothing else here may
        // press or release it.
        if (std::exchange(_walks, walks) == walks) return;
        walks ? Engine::Input::PressKey(Engine::Key::Up) : Engine::Input::ReleaseKey(Engine::Key::Up);
    }

    void GoOn() {
        constexpr float NearEnough = 0.4f;
        // Callers make sure that the way is not empty.
        const Engine::Vector3 way = Utils::ToV3(_way.front()) - Player().TrPosition();
        if (Utils::ToV2(way).Length() < NearEnough) {
            _way.pop_front();
            _patience = Patience;
            return;
        }
        // Each place on the way gets 60 tries. If he is stuck for longer, the whole way is given
        // up and a new one is chosen later.
        if (--_patience == 0) return _way.clear();
        const float yaw = Engine::Quat::LookRotation({way.x, 0, way.z}).EulerAngles().y;
        Body().SetLook(yaw);
        Player().Camera()->SetLook(yaw);
        Walk(true);
        // One tick at a time, so that LiveUntil looks for foes between steps.
        Ticks(1);
    }

    // None when there is no such place.
    void FindWay(const Newcomer::Place& wanted) {
        _patience = Patience;
        try {
            // Only a std::runtime_error is taken to mean that there is no way; other exceptions
            // end the test.
            _way = Newcomer::FindWay(wanted);
        } catch (const std::runtime_error&) {
            _way.clear();
        }
    }

    // Some steps on, where he then stands and works.
    void ChooseAWay() {
        // Halved because each Rest without food takes two ticks: a throw of 159 gives 79 turns, or
        // nearly 160 ticks.
        _stop = int(_dice() % LongestStop) / 2;
        const float yaw = float(_dice() % 360), far = 8 + float(_dice() % 16);
        const Engine::Vector3 aim = Engine::Quat::Euler(0, yaw, 0) * Engine::Vector3::Forward;
        // Measures progress along the chosen direction only. With far at 10, a place 11 ahead and
        // 5 aside will do.
        FindWay([&, start = Feet()](Vector3i place) { return Engine::Dot(Utils::ToV3(place - start), aim) > far; });
        if (!_way.empty() || Scout::CanStand(Feet())) return;
        // As out of water.
        Walk(false);
        // Reached only when no way was found and he stands where one cannot stand.
        if (const auto shore = Scout::Nearest(Feet(), 16, Scout::CanStand)) GoTo(*shore);
    }

    std::map<std::string, float> _losses;
    // The same seed gives the same throws.
    std::minstd_rand _dice{unsigned(Luck())};
    std::deque<Vector3i> _way;
    int _stop = 0, _patience = 0;
    bool _retreats = false, _walks = false;
    float _health = Full;
    int64_t _alertUntil = 0;
};

TEST_F(FirstEvening, ByDay) {
    LiveUntil(DayNightTimeManager::Sunset);
}

TEST_F(FirstEvening, InAnOpenNight) {
    WaitUntilTime(DayNightTimeManager::Sunset);
    LiveUntil(DayNightTimeManager::DawnBegin);
}

// Whoever came while he slept in his hut is kept from burning by the rain.
TEST_F(FirstEvening, OnARainyMorning) {
    constexpr int LateAtNight = 21'000, Sleep = 3'000, Morning = 3'000;
    // The position is kept from the start, so the second call clears the very cells the first one
    // filled. It covers a box of 27 cells except the two he stands in: 25 blocks, roof included.
    const auto surround = [home = Feet()](ItemId id) {
        for (int y : {0, 1, 2})
            for (int x : {-1, 0, 1})
                for (int z : {-1, 0, 1})
                    if (x != 0 || z != 0 || y == 2) Put(home + Vector3i(x, y, z), BlockData(id));
    };
    surround(ItemId::Glass);
    WaitUntilTime(LateAtNight);
    // He waits behind the glass while the night's monsters gather; the rain must begin before the
    // walls vanish.
    Ticks(Sleep);
    Locator().WeatherController()->SetShownWeather(WeatherType::Rain);
    surround(ItemId::Air);
    LiveUntil(Now() + Morning);
}

}  // namespace

}  // namespace Vantor::Cubora
