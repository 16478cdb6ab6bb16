/*
 * Times two basic costs of the engine: a frame in which thousands of components do next to
 * nothing, and the copying of a tree of 100 objects. Creating the objects happens before the
 * loops.
 */
#include <benchmark/benchmark.h>

#include "Session.h"
#include "engine/core/Engine.h"
#include "engine/core/Scenes.h"

using namespace Engine;

namespace {

struct Handler : Component {
    int frames = 0;
    Ref<SceneObject> target;
    void Fields(FieldList& fields) override { fields("frames", frames).Optional("target", target); }
    void OnUpdate() override { frames++; }
};
REGISTER_COMPONENT_AS(Handler, "BenchHandler");

void FrameWithIdleHandlers(benchmark::State& state) {
    Session session;
    for (int i = 0; i < state.range(0); i++) SceneObject::Create("handler")->AddComponent<Handler>();
    // Takes the first frame after the creation out of the timing.
    Step(0);
    for (auto _ : state) Step(0.02f);
}
BENCHMARK(FrameWithIdleHandlers)->Arg(5000)->Unit(benchmark::kMicrosecond);

void CopyTemplate(benchmark::State& state) {
    Session session;
    SceneObject* root = SceneObject::Create("root");
    for (int i = 1; i < state.range(0); i++) {
        // Each tenth object hangs one level deeper, under the root's latest child: 10 goes under
        // 9, and 20 under 19. The first nine go to the root, so back() finds a child.
        auto* child =
            SceneObject::Create("child", i % 10 ? &root->GetTransform()
                                                : &root->GetTransform().Children().back()->GetObject().GetTransform());
        child->AddComponent<Handler>()->target = root;
    }
    for (auto _ : state) {
        auto copy = Instantiate(*root);
        // Removing the copy is untimed, but must happen in each iteration, or the copies would
        // pile up.
        state.PauseTiming();
        DestroyNow(copy.Get());
        Step(0);
        state.ResumeTiming();
    }
}
BENCHMARK(CopyTemplate)->Arg(100)->Unit(benchmark::kMicrosecond);

}  // namespace
