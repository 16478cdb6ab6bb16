/*
 * Walks through the same seeded world twice, each time in a new program, and expects the player
 * and the creatures to be in the same places after each of 60 seconds.
 */
#include "engine/input/Input.h"
#include "entities/Entity.h"
#include "entities/ai/SpawnManagerBase.h"
#include "support/GameSession.h"

namespace Vantor::Cubora {
namespace {

// A walk through a new world, in a program of its own.
class Walk : public GameSession {
public:
    using GameSession::CanRepeat;

    // Where everybody was after each second.
    std::vector<std::string> Seconds(size_t count) {
        StartProgram(7);
        CreateWorld(143, GameType::Survival);
        EnterWorld();
        Until([] { return MissingChunks() == 0 && World().IsWorldBuilded(); });
        std::vector<std::string> seconds;
        Engine::Input::PressKey('w');
        while (seconds.size() < count) {
            for (int tick = 0; tick < 20; tick++) {
                Engine::Step(0.05f);
                Engine::Settle();
            }
            // A stream writes six significant digits by default, so 123.45678 becomes 123.457 and
            // smaller differences don't count.
            std::ostringstream places;
            auto note = [&](Engine::Vector3 place) { places << place.x << ' ' << place.y << ' ' << place.z << ", "; };
            note(Player().TrPosition());
            for (const Entity* entity : Locator().SpawnManager()->Entities()) note(entity->Position());
            seconds.push_back(places.str());
        }
        Engine::Input::ReleaseKey('w');
        Close();
        return seconds;
    }

private:
    // The test base class leaves this pure virtual; without a body, Walk couldn't be created by
    // hand inside another test.
    void TestBody() override {}
};

TEST(Repeating, TwoRunsOfTheGameAreAlike) {
    if (!Walk::CanRepeat()) GTEST_SKIP();
    const auto first = Walk().Seconds(60);
    // Two empty worlds would be alike too, so the last second must list enough places.
    EXPECT_GT(first.back().size(), 500u) << "few creatures came";
    EXPECT_EQ(Walk().Seconds(60), first);
}

}  // namespace
}  // namespace Vantor::Cubora
