#include <benchmark/benchmark.h>
#include <ctime>

#include "engine/ui/Canvas.h"
#include "shared/util/EnumNames.h"
#include "support/EveryPanel.h"
#include "support/PlayTest.h"
#include "support/Screen.h"
#include "ui/Panel.h"
#include "ui/UIManager.h"
#include "ui/widgets/Selection.h"

namespace Vantor::Cubora {

namespace {

// The game with pictures on. What is timed is the main thread's share; the driver's threads fill the pixels.
class PanelSession : public PlayTest {
public:
    explicit PanelSession(GameType type = GameType::Survival, Engine::RunMode mode = Engine::RunMode::Offscreen)
        : PlayTest(type, {.mode = mode}) {
        SetUp();
        Screen::Wait(1.2f);
    }
    ~PanelSession() override { TearDown(); }
    void TestBody() override {}
    using PlayTest::LeaveWorld;
};

double ThreadMilliseconds() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) * 1000 + double(time.tv_nsec) / 1e6;
}

// The first opening of each: its template is copied and laid out, its glyphs and triangles are made. Reading the
// template counts too, unless a button that leads to the panel has asked for it before.
void OpenPanelsOf(PanelCase::Place place, benchmark::State& state) {
    UIManager& manager = UIManager::Instance();
    for (const PanelCase& row : EveryPanel()) {
        if (row.In != place || manager.IsOpen(row.Type)) continue;
        PanelOptionsPtr options = row.Options();
        const double before = ThreadMilliseconds();
        manager.Show(row.Type, options);
        Engine::Canvas::UpdateAll();
        state.counters["ms " + ToString(row.Type)] = ThreadMilliseconds() - before;
        Engine::Step(0.03f);
        Panel& panel = *manager.GetPanel(row.Type);
        panel.IsInnerPanel() ? panel.Close(false) : manager.RaiseBackClicked(false);
    }
}

void OpenEveryPanel(benchmark::State& state) {
    for (auto _ : state) {
        PanelSession session;
        OpenPanelsOf(PanelCase::Place::World, state);
        session.LeaveWorld();
        OpenPanelsOf(PanelCase::Place::Menu, state);
    }
}
BENCHMARK(OpenEveryPanel)->Iterations(1)->Unit(benchmark::kSecond);

// The first look at each page of a creative inventory, which has them all and lists every item and recipe.
void OpenInventoryPages(benchmark::State& state) {
    for (auto _ : state) {
        PanelSession session(GameType::Creative);
        if (!Screen::Tap("BackpackButton")) return state.SkipWithError("the inventory doesn't open");
        for (std::string page : {"Blocks", "Search", "Craft", "Armor", "Backpack"}) {
            const auto tab = Engine::Scenes::Find(page + "Tab")->GetComponent<BaseTab>();
            const double before = ThreadMilliseconds();
            tab->Select();
            Engine::Canvas::UpdateAll();
            state.counters["ms " + page] = ThreadMilliseconds() - before;
            Engine::Step(0.03f);
        }
    }
}
BENCHMARK(OpenInventoryPages)->Iterations(1)->Unit(benchmark::kSecond);

// What the HUD adds to a frame in which nothing happens: frames with it, less frames without.
void IdleHud(benchmark::State& state) {
    constexpr int Frames = 200;
    PanelSession session(GameType::Survival, state.range(0) ? Engine::RunMode::Offscreen : Engine::RunMode::Headless);
    Engine::SceneObject& canvas = UIManager::Instance().GetObject();
    for (auto _ : state) {
        double spent[2]{};
        for (int round = 0; round < 4; round++) {
            canvas.SetActive(round % 2);
            Engine::Step(0);
            const double before = ThreadMilliseconds();
            for (int i = 0; i < Frames / 2; i++) Engine::Step(0);
            spent[round % 2] += ThreadMilliseconds() - before;
        }
        state.counters["ms a frame"] = (spent[1] - spent[0]) / Frames;
    }
}
// With pictures the figure holds what a software driver does on the main thread.
BENCHMARK(IdleHud)->ArgName("pictures")->Arg(0)->Arg(1)->Iterations(1)->Unit(benchmark::kSecond);

}  // namespace

}  // namespace Vantor::Cubora
