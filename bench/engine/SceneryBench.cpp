/*
 * Times a frame of a crowded world, once headless and once drawn offscreen. World creates the
 * sections, boned models and widgets a single time. Each iteration then calls Change before Step,
 * so that the frame meets moved bones and an altered interface. The headless benchmark collects
 * the draw list and the bone matrices itself after the step, while the offscreen one leaves the
 * drawing to the step.
 */
#include <benchmark/benchmark.h>

#include "Session.h"
#include "engine/core/Engine.h"
#include "engine/core/SceneObject.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/Scenery.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"

using namespace Engine;

namespace {

constexpr int Sections = 2000, Models = 300, Bones = 12, Elements = 500;

// The sub-meshes all index the same three vertices. With three of them, a section has one triangle
// for each of its materials.
Ref<Mesh> Triangles(int subMeshes) {
    auto mesh = Make<Mesh>();
    mesh->SetVertices(std::array{Vector3{0, 0, 0}, Vector3{0, 16, 0}, Vector3{16, 0, 16}});
    for (int i = 0; i < subMeshes; i++) mesh->SetTriangles(std::array{0, 1, 2}, i);
    return mesh;
}

// A full view: sections of three layers, moving creatures, and an interface. All of it is seen.
struct World : Session {
    // A picture of 16 by 16 pixels keeps the filling of pixels small beside the other work.
    explicit World(RunMode mode) : Session({.mode = mode, .width = 16, .height = 16}) {
        camera = SceneObject::Create("camera")->AddComponent<Camera>();
        camera->GetTransform().SetPosition({0, 60, -400});
        std::vector<Ref<Material>> layers{Make<Material>("Blocks"), Make<Material>("BlocksOpaque"),
                                          Make<Material>("Water")};
        for (int i = 0; i < Sections; i++) {
            auto section = SceneObject::Create("section")->AddComponent<MeshRenderer>();
            // Section 300 gets the grid place (12 - 8, 18 % 8, 2) = (4, 2, 2), which lies at (64,
            // 32, 32).
            section->GetTransform().SetPosition({static_cast<float>(i % 16 - 8) * 16,
                                                 static_cast<float>(i / 16 % 8) * 16,
                                                 static_cast<float>(i / 128) * 16});
            // A mesh of its own for each section, so 2000 separate meshes exist. The models below
            // share one body instead.
            section->SetMesh(Triangles(3));
            section->SetMaterials(layers);
        }
        auto body = Triangles(1);
        // One entry for each of the three vertices, and below one bind pose for each bone that a
        // model is given.
        body->SetBoneWeights(std::vector<BoneWeights>(3));
        body->SetBindPoses(std::vector<Matrix4>(Bones));
        for (int i = 0; i < Models; i++) {
            auto* object = SceneObject::Create("model");
            object->GetTransform().SetPosition({static_cast<float>(i % 20), 60, static_cast<float>(i / 20)});
            auto model = object->AddComponent<SkinnedMeshRenderer>();
            std::vector<Ref<Transform>> own;
            for (int bone = 0; bone < Bones; bone++)
                own.push_back(&SceneObject::Create("bone", &object->GetTransform())->GetTransform());
            model->SetMesh(body);
            // The bones are direct children of the model's object. FrameWithDrawLists relies on
            // that to get from a bone to its renderer.
            model->SetBones(own);
            model->SetMaterial(Make<Material>("UnlitColoredTextured"));
            // The flat list keeps the bones of a model together, so model m begins at index m *
            // Bones.
            bones.insert(bones.end(), own.begin(), own.end());
        }
        auto canvas = SceneObject::CreateRect("canvas")->AddComponent<Canvas>();
        for (int i = 0; i < Elements; i++) {
            elements.push_back(SceneObject::CreateRect("element", &canvas->GetTransform())->AddComponent<Image>());
        }
    }
    // What a frame changes: every bone, and enough of the interface that it is painted anew.
    void Change() {
        angle += 1;
        // The angle grows with each call, so no bone is set to the rotation it had a frame ago.
        for (auto& bone : bones) bone->SetLocalRotation(Quat::AngleAxis(angle, Vector3::Right));
        // One widget with a new colour is enough to alter the canvas: the red is 0.25 at angle
        // 250.
        elements[0]->SetColor({angle / 1000, 0, 0});
    }

    Ref<Camera> camera;
    std::vector<Ref<Transform>> bones;
    std::vector<Ref<Image>> elements;
    float angle = 0;
};

// The main thread's part of a frame, without the graphics driver's.
void FrameWithDrawLists(benchmark::State& state) {
    World world(RunMode::Headless);
    size_t draws = 0;
    for (auto _ : state) {
        world.Change();
        Step(0.02f);
        draws = Scenery::Get().Collect(*world.camera);
        // Steps from the first bone of one model to that of the next: 3600 bones in strides of 12
        // ask each of the 300 models once.
        for (size_t i = 0; i < world.bones.size(); i += Bones) {
            benchmark::DoNotOptimize(
                world.bones[i]->Parent()->GetObject().GetComponent<SkinnedMeshRenderer>()->BoneMatrices());
        }
    }
    // The count of the last iteration. It shows whether two runs had the same amount to draw.
    state.counters["draws"] = static_cast<double>(draws);
}
BENCHMARK(FrameWithDrawLists)->Unit(benchmark::kMillisecond);

// With the calls of the graphics driver; here that is a software one, which computes the vertices on this thread too.
void WholeFrameWithDriver(benchmark::State& state) {
    World world(RunMode::Offscreen);
    Step(0);  // uploads all meshes
    for (auto _ : state) {
        world.Change();
        Step(0.02f);
    }
}
BENCHMARK(WholeFrameWithDriver)->Unit(benchmark::kMillisecond);

}  // namespace
