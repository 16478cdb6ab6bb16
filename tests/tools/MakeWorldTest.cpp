/*
 * Records a short walk in a new endless world, whose seed can be set with LAND, and copies the
 * saved world to a fixed folder once it has been left.
 */
#include "support/PlayTest.h"
namespace Vantor::Cubora {
class MakeWorld : public GameSession {
protected:
    MakeWorld() : GameSession({.arguments = {"-record"}}) {}
};
TEST_F(MakeWorld, Now) {
    StartProgram(9);
    CreateWorld(std::getenv("LAND") ? atoi(std::getenv("LAND")) : 5, GameType::Creative, WorldType::Endless);
    EnterWorld();
    Until([] { return MissingChunks() == 0 && World().IsWorldBuilded(); });
    auto pass = [](int n) { for (int i = 0; i < n; i++) { Engine::Step(0.05f); Engine::Settle(); } };
    pass(20);
    auto walk = [&](int n) { Engine::Input::PressKey(Engine::Key::W); pass(n); Engine::Input::ReleaseKey(Engine::Key::W); pass(1); };
    auto turn = [&](float x, int n) { for (int i = 0; i < n; i++) { Player().Look({x, 0}); pass(1); } };
    for (int i = 0; i < 4; i++) { walk(25); turn(12, 12); }
    const std::string folder = PathHelper::WorldPath("", Locator().GameData()->WorldData.WorldId);
    LeaveWorld();
    // Throws if files of an earlier run are still there or if /tmp/tools doesn't exist.
    std::filesystem::copy(folder, "/tmp/tools/world", std::filesystem::copy_options::recursive);
    printf("%s\n", folder.c_str());
    Close();
}
}
