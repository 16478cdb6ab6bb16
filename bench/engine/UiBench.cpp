/*
 * Times the work of the interface on three full pages under one canvas: painting them, finding
 * what lies at a point, opening another panel and breaking long text into lines. Each benchmark
 * first creates Pages, which starts the engine and runs one frame, so the first layout of the
 * pages isn't timed.
 */
#include <benchmark/benchmark.h>

#include "Session.h"
#include "engine/core/Engine.h"
#include "engine/resources/Assets.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"

using namespace Engine;

namespace {

// Full pages as a player sees them, drawn offscreen.
struct Pages : Session {
    Ref<Canvas> canvas;
    Pages() : Session({.mode = RunMode::Offscreen, .width = 1920, .height = 1080}) {
        canvas = SceneObject::CreateRect("Canvas")->AddComponent<Canvas>();
        canvas->AddComponent<GraphicRaycaster>();
        for (const char* page : {"UI/Gallery", "UI/GalleryScripts", "UI/GalleryHud"}) {
            Instantiate(*Assets::Load<SceneObject>(page), &canvas->GetTransform());
        }
        Step(0.02f);
    }
};

// Every frame of a panel that moves.
void DrawInterfaceAnew(benchmark::State& state) {
    Pages pages;
    for (auto _ : state) {
        // Asked for before the update, so that unchanged pages are painted too.
        Canvas::RepaintAll();
        Canvas::UpdateAll();
    }
}
BENCHMARK(DrawInterfaceAnew)->Unit(benchmark::kMicrosecond);

// Every move of a finger.
void FindWhatLiesUnderAFinger(benchmark::State& state) {
    Pages pages;
    for (auto _ : state) benchmark::DoNotOptimize(Canvas::HitsAt({300, 300}));
}
BENCHMARK(FindWhatLiesUnderAFinger)->Unit(benchmark::kMicrosecond);

void OpenAPanel(benchmark::State& state) {
    Pages pages;
    // Loaded ahead of the loop, which so times the copying, updating and removing but not the
    // reading of the asset.
    auto panel = Assets::Load<SceneObject>("UI/Gallery");
    for (auto _ : state) {
        auto opened = Instantiate(*panel, &pages.canvas->GetTransform());
        Canvas::UpdateAll();
        // Removed within the iteration, so the next one starts with the same three pages.
        DestroyNow(opened.Get());
    }
}
BENCHMARK(OpenAPanel)->Unit(benchmark::kMicrosecond);

// A hundred lines of chat, after each new one.
void BreakLongTexts(benchmark::State& state) {
    // Not drawn here, but it keeps the engine running for the layout.
    Pages pages;
    std::string text;
    for (int i = 0; i < 100; i++) text += "Who helps with the castle? I have 64 bricks and some glass.\n";
    for (auto _ : state) {
        // A fresh layout each time, so no earlier arrangement can be reused.
        TextLayout layout;
        layout.SetText(RichText::Parse(text), "Bold");
        layout.Arrange(30, 700);
        benchmark::DoNotOptimize(layout.Size());
    }
}
BENCHMARK(BreakLongTexts)->Unit(benchmark::kMicrosecond);

}  // namespace
