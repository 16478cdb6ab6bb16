#pragma once
#include <deque>
#include <random>
#include <sstream>

#include "support/GameSession.h"

namespace Vantor::Cubora {

// The test starts itself again in a child process, which plays until it is killed and reports after each frame. Then it
// opens the world that the child left, and looks.
class KilledGame : public GameSession {
protected:
    static constexpr int NearSight = 7;

    KilledGame() { RunInTurn(false); }

    void Enter(int world) {
        OpenWorld(world);
        EnterWorld();
    }
    static void AwaitLand();
    void StartWith(const std::string& data);

    // --- The child
    // None in the test itself.
    static std::optional<std::istringstream> Orders();
    // Few random moments would fall into the writing of a file. 0 for never.
    static void DieInWrite(int step);
    template <class Report>
    static void Tell(const Report& report) {
        Tell(&report, sizeof report);
    }

    // --- The test
    // Lets the child play for so many reports, and hands over each.
    template <class Report>
    void LetPlayAndKill(const std::string& orders, int reports, const std::function<void(const Report&)>& hear) {
        const Child child = StartChild(orders);
        Report report;
        for (int count = 1; Hear(child, &report, sizeof report); count++) {
            hear(report);
            if (count == reports) Kill(child);
        }
        ExpectKilled(child);
    }

    const std::string _data = Engine::Folders::Persistent();
    std::mt19937 _random;

private:
    struct Child {
        int Process, Reports;
    };
    static void Tell(const void* report, size_t size);
    Child StartChild(const std::string& orders) const;
    static bool Hear(const Child& child, void* report, size_t size);
    void Kill(const Child& child);
    static void ExpectKilled(const Child& child);
};

}  // namespace Vantor::Cubora
