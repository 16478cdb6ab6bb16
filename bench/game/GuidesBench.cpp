#include <benchmark/benchmark.h>

#include "engine/graphics/Camera.h"
#include "engine/graphics/Scenery.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/TextField.h"
#include "support/GameSession.h"
#include "support/Screen.h"
#include "ui/LoadingScreenPanel.h"
#include "ui/UIManager.h"

namespace Vantor::Cubora {

namespace {

// Generated land, with a panel opened by its button of the HUD.
class GuideSession : public GameSession {
public:
    GuideSession(const std::string& button, int renderDistance, Engine::RunMode mode) : GameSession({.mode = mode}) {
        StartProgram(renderDistance);
        CreateWorld(3);
        EnterWorld();
        Until([] { return MissingChunks() == 0 && !UIManager::Instance().LoadingScreenPanel().IsOpen(); });
        if (!Screen::Tap(button)) throw std::runtime_error(button + " can't be tapped");
        Screen::Wait(0.3f);
    }
    ~GuideSession() override { Close(); }
    void TestBody() override {}
};

// A whole frame with the map open, the world's own ticks included. Without pictures, what the map's camera sees is
// still found and sorted; with them, the figure holds what a software driver does on the main thread.
void OpenMapFrame(benchmark::State& state) {
    const bool draws = state.range(0);
    GuideSession session("MapButton", 17, draws ? Engine::RunMode::Offscreen : Engine::RunMode::Headless);
    const auto camera = Engine::Scenes::Find("MinimapCamera(Clone)/Camera")->GetComponent<Engine::Camera>();
    for (auto _ : state) {
        Engine::Step(1 / 30.0f);
        if (!draws) Engine::Scenery::Get().Collect(*camera);
    }
}
BENCHMARK(OpenMapFrame)->ArgName("pictures")->Arg(0)->Arg(1)->Iterations(150)->Unit(benchmark::kMillisecond);

// One more letter in the search of all items, until the rows are laid out anew.
void WikiSearch(benchmark::State& state) {
    GuideSession session("WikiButton", 7, Engine::RunMode::Offscreen);
    Engine::TextField& field = *Engine::Scenes::FindFirst<Engine::TextField>();
    const std::string typed = "stone bricks";
    size_t letters = 0;
    for (auto _ : state) {
        field.SetText(typed.substr(0, letters++ % typed.size() + 1));
        Engine::Canvas::UpdateAll();
    }
}
BENCHMARK(WikiSearch)->Iterations(24)->Unit(benchmark::kMillisecond);

}  // namespace

}  // namespace Vantor::Cubora
