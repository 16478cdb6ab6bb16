#include "RenderGame.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/Renderer.h"
#include "world/render/MeshBuilder.h"

namespace Vantor::Cubora {

using Tests::GeneratedWorld;

namespace {

Engine::Options Pictures() {
    Engine::Options options;
#ifndef SANITIZED
    options.mode = Engine::RunMode::Offscreen;
#endif
    const int scale = std::getenv("PICTURES") ? 4 : 1;
    options.width = 240 * scale;
    options.height = 135 * scale;
    return options;
}

}  // namespace

// Draws a generated world. With PICTURES set to a folder, larger pictures stay there to be looked at.
class RenderTest : public GameTest {
protected:
    RenderTest() : GameTest(Pictures()) {
        Camera = Engine::SceneObject::Create("Camera")->AddComponent<Engine::Camera>();
        SetDay(1);
    }
    void SetDay(float light) {
        Engine::Shader::SetGlobalFloat("_GlobalSkyLight", light);
        Camera->SetBackground({0.55f * light, 0.72f * light, 0.95f * light});
    }
    // Above the ground at the place, in a world that was made from the seed.
    void Look(GeneratedWorld::Dimension dimension, int64_t seed, Vector3i eye, Engine::Vector3 angles, int radius = 4) {
        Game.Terrain.World = std::make_unique<GeneratedWorld>(seed, dimension);
        Game.LoadSquare(Chunk2i(eye.x & ~15, eye.z & ~15, int16_t(dimension)), radius);
        Camera->GetTransform().SetPosition(Utils::ToV3(eye));
        Camera->GetTransform().SetEulerAngles(angles);
    }
    Engine::Picture Draw(const std::string& name) {
        Engine::Step(0);
        if (const char* folder = std::getenv("PICTURES"))
            Engine::SaveScreenshot(std::string(folder) + "/" + name + ".png");
        return Engine::ReadFrame();
    }

    RenderGame Game;
    Engine::Ref<Engine::Camera> Camera;
};

TEST_F(RenderTest, Day) {
    Look(GeneratedWorld::Upper, 6, {-200, 100, 250}, {25, 100, 0});
    Draw("day");
    SetDay(0.45f);
    Draw("dusk");
    SetDay(0.12f);
    Draw("night");
}

TEST_F(RenderTest, TheNether) {
    Look(GeneratedWorld::Nether, 2, {40, 60, -200}, {15, 90, 0});
    Draw("nether");
}

}  // namespace Vantor::Cubora
