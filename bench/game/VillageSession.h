#pragma once
#include <thread>

#include "DrawnSession.h"
#include "common/Utils.h"
#include "common/Vector3Extension.h"
#include "engine/graphics/Graphics.h"
#include "engine/input/Input.h"
#include "entities/ai/SpawnManagerBase.h"
#include "environment/DayNightTimeManager.h"
#include "environment/WeatherController.h"
#include "frame/settings/PrefsManager.h"
#include "player/IPlayerStats.h"
#include "player/PlayerTeleportationController.h"
#include "player/avatar/PlayerMob.h"
#include "support/Screen.h"
#include "ui/LoadingScreenPanel.h"
#include "ui/UIManager.h"
#include "ui/menu/worlds/InfiniteGridAdapter.h"
#include "ui/menu/worlds/WorldBanner.h"
#include "world/persistence/DataCache.h"

namespace Vantor::Cubora {

constexpr int64_t LandWithAVillage = 2;

// A survival player who goes round a village on a rainy night, with the HUD and whatever creatures come by themselves.
// Only the player's health is kept up.
class VillageSession : public DrawnSession {
public:
    VillageSession() : DrawnSession(UsualRenderDistance) {
        Processor.SetMainThreadTasksTimeBudget(UsualBudget);
        PrefsManager::I().FirstEnter.Set(true);
        Locator().GameSettings()->SetDifficulty(LevelDifficulty::Normal);
    }

    // Makes it the first of the menu's list.
    void AddWorld(int64_t seed) {
        CreateWorld(seed, GameType::Survival);
        Locator().GameData()->WorldData.LastTimePlayed = Engine::Clock::LocalTicks();
        Locator().SaveManager()->SerializeWorld(*Locator().GameData());
        Locator().DataCache()->InvalidateAllCache();
    }
    // Through the menu. Returns the seconds from the tap on its button until the key has moved the player.
    double EnterFirstWorld() {
        Until([] { return !UIManager::Instance().LoadingScreenPanel().IsOpen(); });
        for (const char* button : {"SingleplayerButton", "SurvivalButton"})
            if (Screen::Shows(button)) Check(Screen::Tap(button));
        Check(Screen::Tap(Engine::Scenes::FindFirst<InfiniteGridAdapter>()->VisibleBanners().at(0)->GetObject()));
        const double start = Engine::Clock::Stopwatch();
        Check(Screen::Tap("PlayButton"));
        AwaitWalking();
        const double seconds = Engine::Clock::Stopwatch() - start;
        Picture("Arrival");
        return seconds;
    }
    // Returns the seconds until the menu is there.
    double Leave() {
        const double start = Engine::Clock::Stopwatch();
        Locator().LeaveWorldRequest();
        RunUntil([] { return Locator().MenuInjected() && !UIManager::Instance().LoadingScreenPanel().IsOpen(); });
        return Engine::Clock::Stopwatch() - start;
    }
    void LoadAllAround() {
        Until([] { return MissingChunks() == 0; });
    }

    // Saves the world with the player at its nearest village and the rain begun, and lets the night fill.
    void GoToAVillage() {
        constexpr int Farthest = 2000, SecondsToFill = 60;
        constexpr int64_t RainTicks = 12'000;
        const Vector3i start = Player().CurrentPosWorld();
        Vector2i corner;
        if (!WorldHelper::FindNearestVillage({start.x, start.z}, Farthest, corner))
            throw std::logic_error("No village");
        _village = Vector3i(corner.x + 8, 100, corner.z + 8);
        Player().Teleportation().TeleportTo(_village, {});
        Until([this] { return World().GetChunk(_village) && MissingChunks() == 0 && World().IsWorldBuilded(); });
        Walk(0);
        Locator().EngineEvents()->SetTime(Nightfall);

        const int world = Locator().GameData()->WorldData.WorldId;
        LeaveWorld();
        OpenWorld(world);
        Locator().GameData()->WorldData.WeatherData = {WeatherType::Automatic, Nightfall, Nightfall + RainTicks};
        EnterWorld();
        Until([] { return MissingChunks() == 0 && !UIManager::Instance().LoadingScreenPanel().IsOpen(); });
        Hurry(SecondsToFill);
    }
    // To the village that another game has found.
    void GoTo(Vector3i village) {
        _village = village;
        Player().Teleportation().TeleportTo(_village, {});
        RunUntil([this] { return World().GetChunk(_village) && MissingChunks() == 0 && World().IsWorldBuilded(); });
    }
    Vector3i Village() const { return _village; }
    // In real time.
    FrameLog Stroll(int seconds) {
        FrameLog log;
        for (int frame = 0; float(frame) * FrameTime < float(seconds); frame++) {
            Walk(FrameTime);
            log.Add(Frame());
        }
        Picture("VillageAtNight");
        return log;
    }
    // As fast as it goes, with a frame a tick. Days, nights and weather pass.
    void Hurry(int seconds) {
        for (int tick = 0; tick < seconds * IEngineEvents::TicksInSeconds; tick++) {
            Walk(IEngineEvents::TickInterval);
            Engine::Step(IEngineEvents::TickInterval);
            Engine::Settle();
        }
    }
    // So that nobody takes the figures of an empty village for those of a full one.
    static void ReportScene(benchmark::State& state) {
        const SpawnManagerBase& spawner = *Locator().SpawnManager();
        state.counters["monsters"] = spawner.MobCounter();
        state.counters["animals"] = spawner.AnimalCounter();
        state.counters["traders"] = spawner.TraderCounter();
        state.counters["rain"] = Locator().WeatherController()->WeatherType() == WeatherType::Rain;
        state.counters["HUD"] = UIManager::Instance().IsOpen(PanelType::PlayerHUDPanel);
    }

protected:
    static void Check(const testing::AssertionResult& done) {
        if (!done) throw std::logic_error(done.message());
    }
    static void AwaitWalking() {
        RunUntil([] { return Locator().GameInjected() && !UIManager::Instance().LoadingScreenPanel().IsOpen(); });
        const Engine::Vector2 arrival = Utils::ToV2(Player().TrPosition());
        Engine::Input::PressKey(Engine::Key::Up);
        RunUntil([=] { return Engine::Distance(Utils::ToV2(Player().TrPosition()), arrival) > 0.01f; });
        Engine::Input::ReleaseKey(Engine::Key::Up);
        constexpr int LeastTriangles = 1000;
        if (Engine::Graphics::Drawn().triangles < LeastTriangles) throw std::logic_error("There is no land to see");
    }
    // Frames are as long as they took, as in the program's own loop.
    static void RunUntil(const std::function<bool()>& reached) {
        constexpr double Patience = 120;
        const double start = Engine::Clock::Stopwatch();
        for (double last = start - FrameTime; !reached();) {
            const double now = Engine::Clock::Stopwatch();
            if (now - start > Patience) throw std::logic_error("The world doesn't let the player walk");
            Engine::Step(float(now - std::exchange(last, now)));
            std::this_thread::sleep_for(std::chrono::duration<double>(now + FrameTime - Engine::Clock::Stopwatch()));
        }
    }

private:
    static constexpr int UsualRenderDistance = 17, UsualBudget = 15;
    static constexpr int64_t Nightfall = DayNightTimeManager::Sunset + 500;

    // On a circle, over whatever stands there, looking across the village.
    void Walk(float seconds) {
        constexpr float Radius = 30, Speed = 4.3f, Inwards = 150;
        _angle += Speed * seconds / Radius / Engine::DegreesToRadians;
        Engine::Vector3 place =
            Utils::ToV3(_village) + Engine::Quat::Euler(0, _angle, 0) * Engine::Vector3::Forward * Radius;
        const Vector3i cell = RoundToV3i(place);
        place.y = float(Engine::Need(World().GetChunk(cell)).GetHeight(cell.x & 15, cell.z & 15) + 1);
        Place(place, _angle + Inwards);
        Player().PlayerMob().ResetDamageFromFalling();
        Player().PlayerStats()->SetHealth(20);
    }

    Vector3i _village;
    float _angle = 0;
};

}  // namespace Vantor::Cubora
