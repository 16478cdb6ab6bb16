/*
 * Compares, in drawn pictures, how the land shader and the tint from ModelLight colour the same
 * grey under the same light. The constructor sets up a camera and two walls side by side, one with
 * each shader. Draw then gives both the same light, takes a picture and returns one pixel from
 * each wall. The daylight and the fog's mood are global to the engine, so they stay set from one
 * Draw to the next.
 */
#include "engine/core/Scenes.h"
#include "engine/core/Transform.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Renderer.h"
#include "entities/views/CellLight.h"
#include "support/EngineTest.h"
#include "support/Pictures.h"

namespace Vantor::Cubora {

// A grey wall of the land, and a model beside it in the same light.
class ModelLightTest : public EngineTest {
protected:
    using Vector3 = Engine::Vector3;

    ModelLightTest() : EngineTest(Pictures::Options(320, 160)) {
        Engine::SceneObject::Create("Camera")->AddComponent<Engine::Camera>();
        Show(_land, "Blocks", -1);
        Show(_model, "UnlitColoredTextured", 1);
    }
    void SetUp() override {
        // Without active graphics there is no picture to read pixels from.
        if (!Engine::Graphics::Active()) GTEST_SKIP() << "needs pictures";
    }

    struct Pair {
        Engine::Color32 Land, Model;
    };
    Pair Draw(const std::string& name, LightController::RR light, float daylight) {
        Engine::Shader::SetGlobalFloat("_GlobalSkyLight", daylight);
        // The land takes its light per vertex, block light in green and sky light in blue, the
        // same on all four corners. The model gets a single colour for its whole material instead.
        const std::vector<Engine::Color32> colours(4, {0, light.Block, light.Sky, 255});
        _land->GetMesh()->SetColors(std::span(colours));
        _model->SharedMaterial()->SetColor(ModelLight(light, daylight).Tint);
        const Engine::Picture picture = Pictures::Take(name);
        // In a picture of 320 by 160 these are the pixels (80, 80) and (240, 80), the middles of
        // the left and right halves.
        return {picture.At(picture.width / 4, picture.height / 2),
                picture.At(picture.width * 3 / 4, picture.height / 2)};
    }

private:
    static void Show(Engine::Ref<Engine::MeshRenderer>& wall, const std::string& shader, float side) {
        auto mesh = Engine::Make<Engine::Mesh>();
        const Vector3 corners[] = {{-1, -1, 0}, {-1, 1, 0}, {1, 1, 0}, {1, -1, 0}};
        const int triangles[] = {0, 1, 2, 0, 2, 3};
        mesh->SetVertices(corners);
        mesh->SetTriangles(triangles);
        auto material = Engine::Make<Engine::Material>(shader);
        material->SetMainTexture(Engine::Make<Engine::Texture>(Engine::Picture(1, 1, {200, 200, 200, 255})));
        wall = Engine::SceneObject::Create("Wall")->AddComponent<Engine::MeshRenderer>();
        // The square reaches 1 to each side, so walls at -1 and 1 meet at x = 0 without
        // overlapping.
        wall->GetTransform().SetPosition({side, 0, 2});
        wall->SetMesh(mesh);
        wall->SetMaterial(material);
    }

    Engine::Ref<Engine::MeshRenderer> _land, _model;
};

TEST_F(ModelLightTest, ModelsTakeOnTheMoodOfTheLand) {
    struct Case {
        const char* Name;
        Engine::Color Mood;
        float Daylight;
        LightController::RR Light;
    };
    const Engine::Color noon = Engine::Color::White, rain{0.8f, 0.74f, 0.72f}, dusk{1.2f, 0.96f, 0.75f},
                        night{0.88f, 1, 1.27f};
    const Case cases[] = {
        {"noon", noon, 1, {10, 255}},
        {"rain", rain, 1, {10, 255}},
        {"dusk", dusk, 0.7f, {10, 255}},
        {"night", night, 0.2f, {10, 255}},
        {"torch at night", night, 0.2f, {200, 255}},
        {"torch in a cave", rain, 1, {200, 10}},
        {"forest in rain", rain, 1, {10, 150}},
    };
    for (const Case& sky : cases) {
        // The mood must be set before Draw, which takes the picture at once.
        Engine::Graphics::Fog().air.mood = sky.Mood;
        const Pair seen = Draw(sky.Name, sky.Light, sky.Daylight);
        EXPECT_NEAR(seen.Land.r, seen.Model.r, 2) << sky.Name;
        EXPECT_NEAR(seen.Land.g, seen.Model.g, 2) << sky.Name;
        EXPECT_NEAR(seen.Land.b, seen.Model.b, 2) << sky.Name;
    }
    // The mood is still rain from the last case. With full block light and no sky light the model
    // nevertheless shows the texture's own 200.
    EXPECT_NEAR(Draw("torch", {255, 0}, 1).Model.r, 200, 1) << "bad weather doesn't reach into a cave";
}

}  // namespace Vantor::Cubora
