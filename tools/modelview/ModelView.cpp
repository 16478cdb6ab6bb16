// Draws a model in its poses, so that whoever works on it sees what players will see.
//
//   modelview ASSETS TEMPLATE PICTURE [STATE ...]
//
// A template "BUNDLE:NAME" lies in a bundle. Each state is shown at five times, from the front and from behind.
#include <cstdio>
#include <filesystem>

#include "engine/animation/Animator.h"
#include "engine/core/Engine.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/Renderer.h"
#include "engine/resources/Bundle.h"

using namespace Engine;

static Ref<SceneObject> Find(const std::string& assets, const std::string& name) {
    size_t colon = name.find(':');
    if (colon == std::string::npos) return Assets::Load<SceneObject>(name);
    static Ref<Bundle> bundle = Bundle::Open(assets + "/StreamingAssets/" + name.substr(0, colon));
    return bundle ? bundle->Load<SceneObject>(name.substr(colon + 1)) : nullptr;
}

static void Show(const SceneObject& model, const std::vector<std::string>& states) {
    constexpr int Times = 5;
    const int rows = static_cast<int>(states.size());
    auto first = Instantiate(model);
    float size = 0;
    for (const auto& renderer : first->GetComponentsInChildren<Renderer>()) {
        Vector3 extents = renderer->Bounds().extents;
        size = std::max({size, extents.x, extents.y, extents.z});
    }
    Destroy(first);
    float step = size * 1.35f;
    for (int row = 0; row < rows; row++) {
        for (int column = 0; column < Times * 2; column++) {
            auto copy = Instantiate(model, {static_cast<float>(column) * step, static_cast<float>(-row) * step, 0},
                                    Quat::Euler(0, column < Times ? 145.0f : -35.0f, 0));
            auto animator = copy->GetComponentInChildren<Animator>();
            if (!animator) continue;
            animator->SetAlwaysAnimate(true);
            animator->Play(states[row], 0, static_cast<float>(column % Times) / Times + 0.001f);
        }
    }
    auto camera = SceneObject::Create("Camera")->AddComponent<Camera>();
    camera->SetOrthographic(true);
    camera->SetBackground(Color32(126, 182, 214));
    float width = step * Times * 2, height = step * static_cast<float>(rows);
    camera->SetOrthographicSize(std::max(height, width / camera->Aspect()) / 2);
    camera->GetTransform().SetEulerAngles({14, 0, 0});
    Vector3 middle{width / 2 - step / 2, size * 0.5f - height / 2 + step / 2, 0};
    camera->GetTransform().SetPosition(middle - camera->GetTransform().Forward() * 50);
}

int main(int count, char** arguments) {
    if (count < 4) return std::fprintf(stderr, "modelview ASSETS TEMPLATE PICTURE [STATE ...]\n"), 2;
    std::vector<std::string> states(arguments + 4, arguments + count);
    if (states.empty()) states = {"Idle", "Walk", "Attack", "Dead"};
    Options options;
    options.mode = RunMode::Offscreen;
    options.width = 2000;
    options.height = static_cast<int>(220 * states.size());
    options.assets = arguments[1];
    options.data = (std::filesystem::temp_directory_path() / "ironholm-modelview").string();
    Start(options);
    bool done = false;
    if (auto model = Find(arguments[1], arguments[2])) {
        Show(*model, states);
        Step(0);
        done = SaveScreenshot(arguments[3]);
    }
    Stop();
    return done ? 0 : 1;
}
