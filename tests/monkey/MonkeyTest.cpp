// MONKEY_SEED and MONKEY_MINUTES choose another run; every third seed begins with the tutorial, and
// MONKEY_SERVER=1 opens the shops and catalogues.
#include "engine/input/Input.h"
#include "frame/RandomManager.h"
#include "monkey/Monkey.h"
#include "shared/util/EnumNames.h"
#include "support/GameSession.h"
#include "support/StandInContent.h"
#include "ui/LoadingScreenPanel.h"
#include "ui/UIManager.h"

namespace Vantor::Cubora {

// Plays one run for each game type. The monkey makes the moves; this class starts the program
// again after it quits, and leads back into a world when the menu has kept it too long.
class RandomPlay : public GameSession, public testing::WithParamInterface<GameType> {
protected:
    static constexpr int NearSight = 7, FarSight = 11;
    static constexpr float LongestStayInMenu = 40;  // seconds

    RandomPlay() {
        _monkey.HasServer = FromEnvironment("MONKEY_SERVER", 0);
        if (_monkey.HasServer) _server.emplace().Coins = 100'000;
        // Writes the trace of each log entry to the error output. The destructor has to remove the
        // handler, or it would stay on for later tests.
        _traces = Engine::Log::AnyThread().Add(
            [](Engine::LogType, const std::string&, const std::string& trace) { std::cerr << trace; });
    }
    ~RandomPlay() override { Engine::Log::AnyThread().Remove(_traces); }

    // Counts played seconds, so the same minutes mean the same number of frames on any machine.
    void PlayUntil(float seconds) {
        while (_monkey.SecondsPlayed() < seconds && !HasFatalFailure()) {
            _monkey.Move();
            // Has to come before the lines below, which need a running program.
            if (Engine::Quitting()) StartAfterQuitting();
            // Far sight only takes time.
            if (!UIManager::Instance().LoadingScreenPanel().IsOpen() &&
                Locator().GameSettings()->RenderDistance() > FarSight)
                Locator().GameSettings()->SetRenderDistance(NearSight);
            if (!Locator().MenuInjected()) _lastInWorld = _monkey.SecondsPlayed();
            if (_monkey.SecondsPlayed() > _lastInWorld + LongestStayInMenu) EnterNewWorld();
        }
    }
    void StartAfterQuitting() {
        Until([] { return Engine::Exited(); });
        StartAgain();
    }
    void EnterNewWorld() {
        _monkey.FindTheWayOut();
        // The way out may have ended in a world or with the program quitting, and then there is no
        // menu to create one from.
        if (!Locator().MenuInjected()) return;
        // Each world of a run gets another seed, and the same run gets the same ones again.
        CreateWorld(_seed + _worlds++, GetParam());
        EnterWorld();
    }
    void ReportPanels() const {
        std::string seen, missed;
        for (int number = 1; number <= int(PanelType::EditSharedWorldPanel); number++) {
            const PanelType type{number};
            // Types without a panel are in neither list, so they don't look missed.
            if (UIManager::HasPanel(type))
                (_monkey.PanelsSeen().contains(type) ? seen : missed) += " " + ToString(type);
        }
        std::cout << "Played " << _monkey.SecondsPlayed() << " s\nReached " << _monkey.PanelsSeen().size()
                  << " panels:" << seen << "\nNot reached:" << missed << std::endl;
    }

    // MONKEY_SEED 1 gives 2 for Survival and 3 for Creative, so the two never share a seed. It
    // must stay declared before _monkey, which is built from it.
    const int _seed = FromEnvironment("MONKEY_SEED", 1) * 2 + (GetParam() == GameType::Creative);
    Monkey _monkey{unsigned(_seed)};

private:
    std::optional<StandInContent> _server;
    Engine::HandlerToken _traces = 0;
    float _lastInWorld = 0;
    int _worlds = 0;
};

TEST_P(RandomPlay, BreaksNothingAndEscapeAlwaysLeadsOut) {
    // Seeds the game's own luck as well, before the program starts and draws from it.
    RandomManager::SetSeed(_seed);
    // Forgets the passed lessons before the start. With the default seed this concerns Creative,
    // whose seed is 3.
    if (_seed % 3 == 0)
        for (const char* lesson : {"TutorialBasicSurvivalPassed", "TutorialBasicCreativePassed"})
            Engine::Preferences::Delete(lesson);
    StartProgram(NearSight);
    PlayUntil(60 * float(FromEnvironment("MONKEY_MINUTES", 2)));
    // Wherever the time ran out, Escape still has to lead back from there.
    _monkey.FindTheWayOut();
    ReportPanels();
    Close();
}

INSTANTIATE_TEST_SUITE_P(, RandomPlay, testing::Values(GameType::Survival, GameType::Creative),
                         [](const auto& info) { return ToString(info.param); });

}  // namespace Vantor::Cubora
