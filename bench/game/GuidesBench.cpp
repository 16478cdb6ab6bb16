#include <benchmark/benchmark.h>

#include "DrawnSession.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/TextField.h"
#include "support/Screen.h"
#include "ui/LoadingScreenPanel.h"
#include "ui/UIManager.h"

namespace Vantor::Cubora {

namespace {

// Generated land, with a panel opened by its button of the HUD.
class GuideSession : public DrawnSession {
public:
    GuideSession(const std::string& button, int renderDistance) : DrawnSession(renderDistance) {
        CreateWorld(3);
        EnterWorld();
        Until([] { return MissingChunks() == 0 && !UIManager::Instance().LoadingScreenPanel().IsOpen(); });
        if (!Screen::Tap(button)) throw std::runtime_error(button + " can't be tapped");
        Screen::Wait(0.3f);
    }
    using DrawnSession::FrameAtOnce;
};

// A whole frame with the map open, the world's own ticks included. The mean is that of the first seconds in a world,
// with its picture for the menu and its first save; the median is that of the map.
void OpenMapFrame(benchmark::State& state) {
    GuideSession session("MapButton", 17);
    FrameLog frames;
    for (auto _ : state) frames.Add(session.FrameAtOnce());
    frames.Report(state);
}
BENCHMARK(OpenMapFrame)->Iterations(150)->Unit(benchmark::kMillisecond);

// One more letter in the search of all items, until the rows are laid out anew.
void WikiSearch(benchmark::State& state) {
    GuideSession session("WikiButton", 7);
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
