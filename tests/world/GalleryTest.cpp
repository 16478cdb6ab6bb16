/*
 * Draws a generated village with creatures, liquids, particles and interface pages, and takes four
 * pictures of it: by day, by night, behind a window and with the scripts page. The fixture owns
 * the main camera, the canvas and the bundle of models, and the test fills the scene step by step.
 * Blocks are set before the world is shown, and some frames pass before the first picture. Later
 * pictures reuse the same scene, so pages are switched off before others take their place.
 * Brightness is compared only where graphics are active; otherwise the test mainly shows that the
 * parts run together.
 */
#include "RenderGame.h"
#include "engine/animation/Animator.h"
#include "engine/core/Scenes.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/Renderer.h"
#include "engine/resources/Bundle.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/RectTransform.h"
#include "support/Pictures.h"
#include "world/render/ParticleManager.h"

namespace Vantor::Cubora {

using Tests::GeneratedWorld;

// All that players see and touch, at once: a village with creatures and effects, the controls above it, another
// camera's live picture, and a window over the blurred world. With PICTURES set to a folder, its pictures stay there.
class WorldGalleryTest : public GameTest {
protected:
    static constexpr int Portrait = 20;  // the layer of what only the second camera sees

    // Options() runs before the base class and the members exist, so it has to be static.
    WorldGalleryTest() : GameTest(Options()) {
        Camera = Engine::SceneObject::Create("Camera")->AddComponent<Engine::Camera>();
        // Every layer but the portrait's, so the creature filmed by the second camera does not
        // show up here.
        Camera->SetMask(~(1u << Portrait));
        Canvas = Engine::SceneObject::CreateRect("Canvas")->AddComponent<Engine::Canvas>();
    }
    static Engine::Options Options() {
        Engine::Options options;
        options.mode = Pictures::Mode;
        options.width = 1600;
        options.height = 900;
        return options;
    }
    // Scales the light of the world and the colour of the background together; at 0.15 the blue of
    // 0.95 falls to 0.1425.
    void SetDay(float light) {
        Engine::Shader::SetGlobalFloat("_GlobalSkyLight", light);
        Camera->SetBackground({0.55f * light, 0.72f * light, 0.95f * light});
    }
    Engine::Ref<Engine::SceneObject> Show(const std::string& page) {
        return Engine::Instantiate(*Engine::Assets::LoadTemplate(page), &Canvas->GetTransform());
    }
    Engine::Ref<Engine::SceneObject> PlaceModel(const std::string& name, Engine::Vector3 place, float turn,
                                                const std::string& state) {
        auto model =
            Engine::Instantiate(*Models->Load<Engine::SceneObject>(name), place, Engine::Quat::Euler(0, turn, 0));
        auto animator = model->GetComponentInChildren<Engine::Animator>();
        animator->SetAlwaysAnimate(true);
        // Starts the state from its beginning, so the pose in a picture depends on the frames run
        // since then.
        animator->Play(state, 0, 0);
        return model;
    }
    // A second camera films a creature of its own, and a framed widget shows what it sees.
    void ShowPortrait() {
        // Stands far from the village, with its camera 2.4 blocks in front of it, looking along z
        // and slightly down.
        auto model = PlaceModel("Entities/Pig/SkarnPig", {500, 0, 500}, 140, "Walk");
        // The layer is set on each renderer's own object, inactive ones included; the portrait
        // camera's mask admits nothing else.
        for (const auto& part : model->GetComponentsInChildren<Engine::Renderer>(true))
            part->GetObject().SetRenderLayer(Portrait);
        auto camera = Engine::SceneObject::Create("Portrait")->AddComponent<Engine::Camera>();
        camera->SetMask(1u << Portrait);
        camera->SetBackground({0.95f, 0.78f, 0.5f});
        camera->GetTransform().SetPosition({500, 0.9f, 497.6f});
        camera->GetTransform().SetEulerAngles({8, 0, 0});
        // The one target joins the two sides: the camera draws into it and the widget shows it as
        // its texture.
        auto target = Engine::Make<Engine::RenderTarget>(256, 256);
        camera->SetTarget(target);
        auto frame = Engine::SceneObject::CreateRect("Live picture", &Canvas->GetTransform());
        frame->AddComponent<Engine::RawImage>()->SetTexture(target);
        // Both anchors sit at the middle of the right edge, so the frame keeps its size and its
        // distance from that edge.
        frame->GetRectTransform()->SetAnchors({1, 0.5f}, {1, 0.5f});
        frame->GetRectTransform()->SetSizeDelta({220, 220});
        frame->GetRectTransform()->SetAnchoredPosition({-150, 60});
    }
    static void Hide(Engine::SceneObject& page, std::initializer_list<const char*> parts) {
        // The names must match parts of the page, since the result of Find is used without a
        // check.
        for (const char* part : parts) page.GetTransform().Find(part)->GetObject().SetActive(false);
    }
    // Above 1 where the left of the picture, which the controls leave free, is brighter.
    static double Brighter(const Engine::Picture& a, const Engine::Picture& b) {
        int64_t first = 0, second = 0;
        // In a 1600 by 900 picture this covers rows 300 to 449 and columns 0 to 799. Both pictures
        // must have the same size, as the bounds come from the first. Green alone serves as the
        // measure of brightness.
        for (int y = a.height / 3; y < a.height / 2; y++)
            for (int x = 0; x < a.width / 2; x++) first += a.At(x, y).g, second += b.At(x, y).g;
        return double(first) / double(second);
    }

    RenderGame Game;
    Engine::Ref<Engine::Bundle> Models = Engine::Bundle::Open(std::string(SOURCE_ASSETS) + "/StreamingAssets/entities");
    Engine::Ref<Engine::Camera> Camera;
    Engine::Ref<Engine::Canvas> Canvas;
};

TEST_F(WorldGalleryTest, EverythingTogether) {
    // PlaceModel loads from this bundle, so the test stops here if it could not be opened.
    ASSERT_TRUE(Models);
    Game.Terrain.World = std::make_unique<GeneratedWorld>(2);
    const Vector3i village{168, 0, 120};
    // Clearing the low four bits rounds down to a multiple of 16: 168 becomes 160 and 120 becomes
    // 112.
    Game.Player.Corner = {village.x & ~15, 0, village.z & ~15};
    Game.LoadSquare(Chunk2i(village.x & ~15, village.z & ~15, 0), 6);
    // One above the terrain's height, so that things stand on the ground and not in it.
    auto ground = [&](int x, int z) { return float(Game.Terrain.World->HeightAt(x, z) + 1); };
    auto onGround = [&](int x, int z) { return Engine::Vector3(float(x), ground(x, z), float(z)); };
    Camera->GetTransform().SetPosition(onGround(200, 88) + Engine::Vector3(0, 7, 0));
    // A turn of 315 degrees looks toward negative x and positive z. From (200, 88) that leads
    // straight to the village at (168, 120), 32 blocks away on both axes.
    Camera->GetTransform().SetEulerAngles({18, 315, 0});

    // Water and lava behind glass.
    const Vector3i corner = Utils::ToV3i(onGround(188, 98));
    for (int x = 0; x < 4; x++)
        for (int y = 0; y < 3; y++) {
            Game.Blocks.SetBlock(corner + Vector3i(x, y, 0), BlockData(ItemId::Glass),
                                 {.Render = true, .Deferred = true});
            // One block behind the glass as seen from the camera: two columns of water, then two
            // of lava.
            Game.Blocks.SetBlock(corner + Vector3i(x, y, 1),
                                 BlockData(x < 2 ? ItemId::Flowing_Water : ItemId::Flowing_Lava),
                                 {.Render = true, .Deferred = true});
        }
    Game.Show();
    PlaceModel("Entities/Pig/SkarnPig", onGround(189, 93), 60, "Walk");
    PlaceModel("Entities/Pig/SkarnPig", onGround(186, 94), 200, "Idle");
    PlaceModel("Entities/Zombie/SkarnZombie", onGround(192, 100), 150, "Attack");
    Game.ParticleManager()->ShowPotion(onGround(187, 90), 9);
    ShowPortrait();
    auto controls = Show("UI/GalleryHud");
    Hide(*controls, {"Sky", "Ground", "Dialog"});
    SetDay(1);
    // Ten steps of 0.05 let the animations and the potion's particles get going before the first
    // picture.
    Frames(10, 0.05f);

    const Engine::Picture day = Pictures::Take("gallery day");
    SetDay(0.15f);
    const Engine::Picture night = Pictures::Take("gallery night");
    if (Engine::Graphics::Active()) {
        // The light differs by a factor of more than six, so asking for twice the brightness
        // leaves room for parts that do not follow it evenly.
        EXPECT_GT(Brighter(day, night), 2);
    }
    SetDay(1);

    // Added only now, so the day and night pictures above stay sharp.
    Camera->AddComponent<Engine::BlurEffect>()->Enable([](const auto&) {});
    controls->SetActive(false);
    auto window = Show("UI/Gallery");
    Hide(*window, {"Sky", "Ground"});
    Pictures::Take("gallery window");
    // Only the window goes; the blur stays on for the last picture.
    window->SetActive(false);
    Show("UI/GalleryScripts");
    Pictures::Take("gallery scripts");
}

}  // namespace Vantor::Cubora
