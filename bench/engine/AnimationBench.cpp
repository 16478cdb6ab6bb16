/*
 * Times the main thread's part of frames with animated zombies, still meshes, interface widgets
 * and falling particles. Each benchmark first holds a Scene, so the engine runs before anything is
 * created and stops once the timing is over. Filling the scene is untimed. The loop then calls
 * Step and asks for the results that a drawn frame would need, such as bone matrices, the
 * collected scenery or the particle mesh, and hands them to DoNotOptimize so that the compiler
 * keeps the work.
 */
#include <benchmark/benchmark.h>

#include "Session.h"
#include "engine/animation/Animator.h"
#include "engine/core/Engine.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Collider.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/Scenery.h"
#include "engine/particles/ParticleRenderer.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/resources/Bundle.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"

using namespace Engine;

namespace {

// Session is the base, so the engine is started before the camera is created, and the camera
// reference is released before the engine stops.
struct Scene : Session {
    Scene() {
        camera = SceneObject::Create("camera")->AddComponent<Camera>();
        camera->GetTransform().SetPosition({0, 10, -60});
    }
    Ref<Camera> camera;
};

std::vector<Ref<SkinnedMeshRenderer>> FillWithZombies(int count) {
    std::vector<Ref<SkinnedMeshRenderer>> bodies;
    static Ref<Bundle> bundle;
    // Assigned on each call instead of once, because each run of a benchmark starts the engine
    // anew. The static reference holds the bundle after the return.
    bundle = Bundle::Open(SOURCE_ASSETS "/StreamingAssets/entities");
    auto model = bundle->Load<SceneObject>("Entities/Zombie/SkarnZombie");
    for (int i = 0; i < count; i++) {
        // Twenty to a row, two units apart: copy 45 gets x = (5 - 10) * 2 = -10 and z = 2 * 2 = 4.
        // The integer division picks the row.
        auto copy = Instantiate(*model, {static_cast<float>(i % 20 - 10) * 2, 0, static_cast<float>(i / 20) * 2},
                                Quat::Identity);
        // Odd copies run and even ones don't, so the crowd plays both states.
        copy->GetComponent<Animator>()->SetBool("IsRunning", i % 2);
        bodies.push_back(copy->GetComponentInChildren<SkinnedMeshRenderer>());
    }
    return bodies;
}

void PoseMeshes(const std::vector<Ref<SkinnedMeshRenderer>>& bodies) {
    for (const auto& body : bodies) benchmark::DoNotOptimize(body->BoneMatrices());
}

// States and poses of models that are all seen, down to the matrices of their bones.
void AnimatedModels(benchmark::State& state) {
    Scene scene;
    auto bodies = FillWithZombies(static_cast<int>(state.range(0)));
    for (auto _ : state) {
        Step(0.02f);
        PoseMeshes(bodies);
    }
}
BENCHMARK(AnimatedModels)->Arg(300)->Unit(benchmark::kMillisecond);

// The main thread's part of a full frame, without the graphics driver's: 2,000 sections, 300 models, 500 widgets.
void WholeAnimatedFrame(benchmark::State& state) {
    Scene scene;
    auto bodies = FillWithZombies(300);
    auto mesh = Make<Mesh>();
    mesh->SetVertices(std::array{Vector3{0, 0, 0}, Vector3{0, 16, 0}, Vector3{16, 0, 16}});
    mesh->SetTriangles(std::array{0, 1, 2});
    for (int i = 0; i < 2000; i++) {
        auto section = SceneObject::Create("section")->AddComponent<MeshRenderer>();
        // Fills a grid 16 wide and 8 high, layer by layer in depth. Section 1999 has the grid
        // place (7, 4, 15), which times 16 is (112, 64, 240).
        section->GetTransform().SetPosition(
            Vector3(static_cast<float>(i % 16 - 8), static_cast<float>(i / 16 % 8), static_cast<float>(i / 128)) * 16);
        section->SetMesh(mesh);
        section->SetMaterial(Make<Material>("Blocks"));
    }
    auto canvas = SceneObject::CreateRect("canvas")->AddComponent<Canvas>();
    for (int i = 0; i < 500; i++) SceneObject::CreateRect("element", &canvas->GetTransform())->AddComponent<Image>();
    for (auto _ : state) {
        Step(0.02f);
        benchmark::DoNotOptimize(Scenery::Get().Collect(*scene.camera));
        PoseMeshes(bodies);
    }
}
BENCHMARK(WholeAnimatedFrame)->Unit(benchmark::kMillisecond);

// As many flakes or drops as the weather may have, over 25 columns of ground.
void Weather(benchmark::State& state) {
    Scene scene;
    auto ground = Make<Mesh>();
    ground->SetVertices(std::array{Vector3{0, 0, 0}, Vector3{0, 0, 16}, Vector3{16, 0, 16}, Vector3{16, 0, 0}});
    ground->SetTriangles(std::array{0, 1, 2, 0, 2, 3});
    for (int i = 0; i < 25; i++) {
        auto* column = SceneObject::Create("column");
        column->SetRenderLayer(Layer::Ground);
        // Five by five squares of 16 units cover -40 to 40 on both axes, a little more than the 78
        // units of the particle box.
        column->GetTransform().SetPosition(
            {static_cast<float>(i % 5) * 16 - 40, 0, static_cast<float>(i / 5) * 16 - 40});
        column->AddComponent<MeshCollider>()->SetMesh(ground);
    }
    auto rain = SceneObject::Create("rain")->AddComponent<ParticleSystem>();
    rain->GetTransform().SetPosition({0, 30, 0});
    // The quarter turn lays the flat x-y box level and makes its z axis vertical.
    rain->GetTransform().SetEulerAngles({90, 0, 0});
    rain->worldSpace = rain->dieOnHit = true;
    rain->shape = ParticleShape::Box;
    rain->shapeScale = {78, 78, 0};
    rain->rate = 3500;
    rain->maxParticles = 3500;
    rain->startSpeed = static_cast<float>(state.range(0));
    // A mask with one bit per layer, so it must name the layer that the columns were given above.
    rain->collidesWith = 1u << Layer::Ground;
    auto drops = rain->GetObject().AddComponent<ParticleRenderer>();
    drops->SetMode(ParticleRenderMode::Stretch);
    // Two seconds pass untimed. At 3500 a second that is enough to emit 7000, twice the maximum,
    // so the timing doesn't begin with an empty sky.
    for (int i = 0; i < 100; i++) Step(0.02f);
    for (auto _ : state) {
        Step(0.02f);
        benchmark::DoNotOptimize(drops->PrepareMesh(*scene.camera));
    }
}
BENCHMARK(Weather)->Arg(2)->Arg(20)->Unit(benchmark::kMillisecond);

}  // namespace
