/*
 * Renders small scenes and checks the colours of single pixels. PicturesTest provides a camera and
 * daylight; a test places things, calls Draw, which keeps the picture, and asks At for the colour
 * at a place on the screen or where a point of the world appears. At knows just the latest
 * picture, so a value to compare with a later one has to be read before the next Draw. It also
 * uses the camera as it stands now, which therefore mustn't move between drawing and reading.
 */
#include "engine/core/Scenes.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/DrawList.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/ShaderKinds.h"
#include "engine/graphics/Sprite.h"
#include "engine/particles/ParticleRenderer.h"
#include "engine/particles/ParticleSystem.h"
#include "support/EngineTest.h"
#include "support/Pictures.h"

using namespace Engine;

namespace {

// The size is 240 by 160, or 720 by 480 for looking at. The ratio stays the same, so a place from
// 0 to 1 shows the same thing in both.
Options Small() {
    int scale = Pictures::Folder() ? 3 : 1;
    Options options;
    options.mode = Pictures::Mode;
    options.width = 240 * scale;
    options.height = 160 * scale;
    return options;
}

// Draws small scenes without a display. With PICTURES set to a folder, larger pictures stay there to be looked at.
class PicturesTest : public EngineTest {
protected:
    PicturesTest() : EngineTest(Small()) {
        camera = SceneObject::Create("Camera")->AddComponent<Camera>();
        camera->SetBackground({0.55f, 0.75f, 0.95f});
        camera->GetTransform().SetPosition({0, 2.2f, -6});
        camera->GetTransform().SetEulerAngles({14, 0, 0});
        // Global values belong to no object of a scene. Setting them here starts every test with
        // full sky light, no lamp and liquids at rest, whatever was drawn before.
        Shader::SetGlobalFloat("_GlobalSkyLight", 1);
        for (const char* name : {"_IlluminateBlockLight", "_WaterLavaOffset"}) Shader::SetGlobalFloat(name, 0);
        for (const char* name : {"_DynamicLighting", "_FireOffset"}) Shader::SetGlobalVector(name, {});
    }
    void SetUp() override {
        // A skip in SetUp keeps the test's body from running, so the tests needn't ask for
        // themselves.
        if (!Graphics::Active()) GTEST_SKIP() << "needs pictures";
    }
    Picture Draw(const std::string& name) { return _picture = Pictures::Take(name); }
    // The last picture's colour at a place from 0 to 1.
    Color32 At(float x, float y) const {
        // The product is cut to a whole pixel: 0.25 of 240 is column 60. A place of 1 would be one
        // past the last column, so places have to stay below it.
        return _picture.At(static_cast<int>(x * static_cast<float>(_picture.width)),
                           static_cast<int>(y * static_cast<float>(_picture.height)));
    }
    Color32 At(Vector3 point) const {
        Vector3 seen = camera->WorldToViewport(point);
        return At(seen.x, seen.y);
    }

    Ref<Camera> camera;

private:
    Picture _picture;
};

// Runs from 0 for black to 765 for white; alpha doesn't count.
int Brightness(Color32 c) {
    return c.r + c.g + c.b;
}

// A pattern in two shades; `holes` makes every other square see-through.
Ref<Texture> Pattern(Color32 a, Color32 b, int side = 8) {
    Picture picture(side, side);
    for (int y = 0; y < side; y++) {
        // Squares are two pixels wide: (0, 0) gets b, (2, 0) gets a and (2, 2) gets b again. With
        // the same colour twice the surface is even, and its pixels can be compared exactly.
        for (int x = 0; x < side; x++) picture.At(x, y) = (x / 2 + y / 2) % 2 ? a : b;
    }
    return Make<Texture>(std::move(picture));
}

Ref<Material> Surface(const std::string& shader, Color32 a, Color32 b) {
    auto material = Make<Material>(shader);
    material->SetMainTexture(Pattern(a, b));
    return material;
}

// A block as the mesher makes it: light in green and blue, darker at the sides.
Ref<Mesh> Cube(uint8_t blockLight, uint8_t skyLight) {
    std::vector<Vector3> vertices;
    std::vector<Color32> colours;
    std::vector<Vector2> uv;
    std::vector<int> triangles;
    const Vector3 ways[] = {Vector3::Up, Vector3::Down, Vector3::Left, Vector3::Right, Vector3::Back, Vector3::Forward};
    const float shades[] = {1, 0.5f, 0.8f, 0.8f, 0.65f, 0.65f};
    for (int face = 0; face < 6; face++) {
        // For the top and bottom, Up would be parallel to the way out and the cross product would
        // vanish, so Forward takes its place.
        Vector3 out = ways[face], up = out.y ? Vector3::Forward : Vector3::Up, right = Cross(up, -out);
        // Each face has four vertices of its own, 24 in all, because shade and texture place
        // differ between faces that share a corner.
        int first = static_cast<int>(vertices.size());
        for (Vector2 corner : {Vector2{0, 0}, Vector2{0, 1}, Vector2{1, 1}, Vector2{1, 0}}) {
            vertices.push_back(out * 0.5f + right * (corner.x - 0.5f) + up * (corner.y - 0.5f));
            uv.push_back(corner);
            // Green holds the light of blocks and blue that of the sky, each times the face's
            // shade: a full 255 becomes 165 at the front. Red stays 0, which matters to shaders
            // that take these colours as a tint.
            colours.push_back(
                {0, static_cast<uint8_t>(blockLight * shades[face]), static_cast<uint8_t>(skyLight * shades[face])});
        }
        // Two triangles share the diagonal from 0 to 2; the third face, for example, starts at
        // vertex 8.
        for (int index : {0, 1, 2, 0, 2, 3}) triangles.push_back(first + index);
    }
    auto mesh = Make<Mesh>();
    mesh->SetVertices(vertices);
    mesh->SetColors(std::span<const Color32>(colours));
    mesh->SetUv(uv);
    mesh->SetTriangles(triangles);
    return mesh;
}

Ref<MeshRenderer> Place(Ref<Mesh> mesh, Ref<Material> material, Vector3 position) {
    auto renderer = SceneObject::Create("Thing")->AddComponent<MeshRenderer>();
    renderer->GetTransform().SetPosition(position);
    renderer->SetMesh(mesh);
    renderer->SetMaterial(material);
    return renderer;
}

const Color32 Green{70, 150, 50}, DarkGreen{50, 110, 40}, Stone{130, 130, 135}, DarkStone{100, 100, 108};

void BuildBlocks() {
    auto grass = Surface("Blocks", Green, DarkGreen), stone = Surface("Blocks", Stone, DarkStone);
    // The same shape in three lights: sky alone, blocks and sky together, and a weak block light
    // without any sky.
    auto lit = Cube(0, 255), lamp = Cube(255, 255), cave = Cube(40, 0);
    for (int z = -2; z < 12; z++) {
        // Centres at -0.5 put the top of the ground at height 0, on which the blocks with centres
        // at 0.5 stand.
        for (int x = -6; x <= 6; x++) Place(lit, grass, {static_cast<float>(x), -0.5f, static_cast<float>(z)});
    }
    Place(lit, stone, {-3, 0.5f, 1});
    Place(cave, stone, {-3, 1.5f, 1});
    Place(lamp, Surface("Blocks", {250, 230, 140}, {240, 200, 90}), {-1.7f, 0.5f, 1});
    Place(lit, Surface("Blocks", {60, 130, 40}, {0, 0, 0, 0}), {-0.4f, 0.5f, 1});                         // leaves
    Place(lit, Surface("BlocksTransparent", {210, 235, 255, 90}, {180, 210, 240, 60}), {0.9f, 0.5f, 1});  // glass
    Place(lit, Surface("WaterFlowing", {50, 90, 220, 160}, {70, 120, 240, 160}), {2.2f, 0.5f, 1});
    Place(lamp, Surface("LavaFlowing", {250, 110, 20}, {220, 70, 10}), {3.5f, 0.5f, 1});
}

}  // namespace

TEST_F(PicturesTest, LightComesFromBlocksSkyAndLamp) {
    BuildBlocks();
    // These points lie on top faces, where the shade is 1.
    const Vector3 grass{0, 0, -1}, lamp{-1.7f, 1, 1}, cave{-3, 2, 1};
    Draw("day");
    // The grass has two shades, 150 and 110 in green. The tolerance of 42 accepts either,
    // whichever square the point falls on.
    EXPECT_NEAR(At(grass).g, Green.g, 42);
    EXPECT_LT(Brightness(At(cave)), 100);
    int day = Brightness(At(grass)), lampByDay = Brightness(At(lamp));
    Shader::SetGlobalFloat("_GlobalSkyLight", 0.2f);
    camera->SetBackground({0, 0.08f, 0.18f});
    Draw("night");
    EXPECT_LT(Brightness(At(grass)), day / 3);
    // The light of blocks doesn't depend on the sky, so the lamp must look exactly as it did by
    // day.
    EXPECT_EQ(Brightness(At(lamp)), lampByDay);
    int caveByNight = Brightness(At(cave));
    Shader::SetGlobalVector("_DynamicLighting", {0, 1, 0, 12});
    Draw("lamp");
    EXPECT_GT(Brightness(At(cave)), caveByNight + 50);
    EXPECT_GT(Brightness(At(grass)), day / 2);
    Shader::SetGlobalFloat("_IlluminateBlockLight", 1);
    Draw("night vision");
    // The sky's light is still at 0.2 here, yet the grass has to reach its full brightness by day.
    EXPECT_EQ(Brightness(At(grass)), day);
}

// Else a monster in a cave is a black hole in the torchlight.
TEST_F(PicturesTest, TheLampLightsCreaturesToo) {
    auto creature = Surface("UnlitColoredTextured", {200, 200, 200}, {200, 200, 200});
    Place(Cube(0, 255), creature, {0, 1.5f, -2});
    // Black is what a creature without light gets. The lamp's share must be added to this colour,
    // as a product with it would stay black.
    creature->SetColor(Color::Black);
    Shader::SetGlobalVector("_DynamicLighting", {0, 1.5f, -4, 14});
    Draw("creature by lamp");
    // A cube reaches half a unit from its centre, so the front of one at z = -2 lies at -2.5. Many
    // tests below read that point.
    EXPECT_GT(At({0, 1.5f, -2.5f}).r, 130);
}

// Blocks on the move and item sprites are meshed without light; their materials carry it.
TEST_F(PicturesTest, MaterialsCarryTheLightOfLooseBlocks) {
    auto loose = Surface("UnlitColoredSkylighted", {200, 200, 200}, {200, 200, 200});
    Place(Cube(0, 255), loose, {0, 1.5f, -2});
    Shader::SetGlobalFloat("_GlobalSkyLight", 0.5f);
    auto brightness = [&](Color32 light) {
        // The colour is laid out like the vertices' light: green for blocks, blue for the sky.
        loose->SetColor(light);
        Draw("loose");
        return At({0, 1.5f, -2.5f}).r;
    };
    int full = brightness({0, 255, 0});
    // The front's shade of 0.65 makes 130 out of 200. From there, half the sky's light is expected
    // at about 85 and no light at all at about 16.
    EXPECT_NEAR(full, 200 * 0.65f, 3);
    EXPECT_NEAR(brightness({0, 0, 255}), full * 0.65f, 2) << "half the sky's light looks like more";
    EXPECT_NEAR(brightness({0, 0, 0}), full * 0.12f, 2) << "its edges show in the dark";
}

TEST_F(PicturesTest, GlassShowsWhatIsBehindAndLeavesHaveHoles) {
    auto red = Surface("Blocks", {255, 0, 0}, {255, 0, 0});
    auto cube = Cube(255, 255);
    auto wall = Place(cube, red, {0, 1, 6});
    // Stretched to 20 by 20, the red wall lies behind both cubes, so red seen at either of them
    // has come through.
    wall->GetTransform().SetLocalScale({20, 20, 1});
    Place(cube, Surface("BlocksTransparent", {0, 0, 255, 128}, {0, 0, 255, 128}), {-1, 1, 0});
    Place(cube, Surface("Blocks", {0, 255, 0}, {0, 0, 0, 0}), {1, 1, 0});
    Draw("glass");
    Color32 glass = At({-1, 1, -0.5f});
    // Half of the blue and half of the red, at the front's shade of 0.65, make about 83 each; 60
    // leaves some margin.
    EXPECT_GT(glass.r, 60);
    EXPECT_GT(glass.b, 60);
    // One square of the leaves' front face and its neighbour.
    Color32 leaf = At({0.875f, 1.125f, -0.5f}), hole = At({1.125f, 1.125f, -0.5f});
    // A square of the pattern is a quarter of a unit wide, and the two points are the middles of
    // neighbours. Which one is solid depends on how the texture lies on the face, so they are put
    // in order by colour.
    if (leaf.r > leaf.g) std::swap(leaf, hole);
    EXPECT_GT(leaf.g, 100);
    EXPECT_EQ(leaf.r, 0);
    EXPECT_GT(hole.r, 100);
    EXPECT_EQ(hole.g, 0);
}

TEST_F(PicturesTest, LiquidsFlow) {
    Picture stripes(8, 1);
    for (int x = 0; x < 8; x++) stripes.At(x, 0) = x < 4 ? Color32{255, 0, 0} : Color32{0, 0, 255};
    auto texture = Make<Texture>(stripes);
    // The shifted texture runs past its edge, so it has to begin again there.
    texture->SetWrapMode(Texture::Wrap::Repeat);
    auto lava = Make<Material>("LavaFlowing");
    lava->SetMainTexture(texture);
    Place(Cube(255, 255), lava, {0, 1.5f, -3});
    Draw("flow 0");
    Color32 before = At({-0.25f, 1.5f, -3.5f}), other = At({0.25f, 1.5f, -3.5f});
    // The points lie in the middle of the red and the blue half. Were they alike from the start,
    // the comparison after the shift would prove nothing.
    EXPECT_NE(before, other);
    Shader::SetGlobalFloat("_WaterLavaOffset", 0.5f);
    Draw("flow half");
    // Half the texture's width brings the other half to the same point, whichever way the liquid
    // runs.
    EXPECT_EQ(At({-0.25f, 1.5f, -3.5f}), other);
}

TEST_F(PicturesTest, FogComparesSquaredDistances) {
    BuildBlocks();
    auto& fog = Graphics::Fog();
    // The limits are 64 and 196. The far point is 14.2 along and 2.2 below the camera, about 206
    // when squared, and so wholly in the fog. The near one has about 30 and stays clear.
    fog = {true, {0.8f, 0.2f, 0.8f}, 8 * 8, 14 * 14};
    Draw("fog");
    EXPECT_EQ(At({0, 0, 8.2f}), Color32(fog.color));
    EXPECT_GT(At({0, 0, -1}).g, At({0, 0, -1}).b);
}

TEST_F(PicturesTest, LinesFaceTheCamera) {
    auto line = SceneObject::Create("Line")->AddComponent<LineRenderer>();
    line->SetPoints(std::array{Vector3{-2, 1, 0}, Vector3{0, 2, 1}, Vector3{2, 1, 0}});
    line->SetWidth(0.4f, 0.1f);
    line->SetColors(Color::Red, Color::Blue);
    Draw("line");
    EXPECT_GT(At({-1.95f, 1.02f, 0}).r, 200);
    // The point is 0.12 before the line's start, less than half its width of 0.4 there, so only a
    // cap can cover it.
    EXPECT_GT(At({-2.12f, 1, 0}).r, 200) << "the round cap";
    EXPECT_GT(At({1.98f, 1.01f, 0}).b, 200);
    // Between the two slopes nothing may be filled, so the sky shows.
    EXPECT_EQ(At({0, 1, 0}), Color32(camera->Background()));
}

TEST_F(PicturesTest, EnchantedThingsGlint) {
    auto cube = Cube(255, 255);
    auto plain = Surface("HandItemOpaque", Stone, Stone), enchanted = Surface("HandItemOpaqueEnchanted", Stone, Stone);
    enchanted->SetTexture("_EnchantTex", Pattern({120, 40, 200}, {0, 0, 0}, 16));
    enchanted->GetTexture("_EnchantTex")->SetWrapMode(Texture::Wrap::Repeat);
    Place(cube, plain, {-1, 1.5f, -2});
    auto shining = Place(cube, enchanted, {1, 1.5f, -2});
    Draw("enchanted");
    // Walks across the front and keeps the strongest surplus of blue over green, since a single
    // point might meet a dark square of the glint. Plain stone has a surplus of 5.
    auto most = [&](float centre) {
        int blue = 0;
        for (float x = -0.4f; x < 0.4f; x += 0.1f) {
            Color32 c = At({centre + x, 1.5f, -2.5f});
            blue = std::max(blue, c.b - c.g);
        }
        return blue;
    };
    EXPECT_LT(most(-1), 10);
    EXPECT_GT(most(1), 40);
    // Tints come with any alpha; only blending shaders look at it.
    shining->OwnMaterial()->SetColor({1, 1, 1, 0});
    // The tint goes to a material of this renderer's own and has alpha 0, yet the glint must stay.
    Draw("enchanted tint");
    EXPECT_GT(most(1), 40);
}

TEST_F(PicturesTest, BlueprintAppearsFromTheGround) {
    auto ghost = Surface("Blueprint", {250, 250, 200}, {200, 200, 150});
    ghost->SetColor({1, 1, 1, 1});
    ghost->SetFloat("_Height", 3);
    ghost->SetFloat("_Offset", 2);
    auto cube = Cube(255, 255);
    // The vertices are read back below, so the mesh has to keep its data.
    cube->SetReadable(true);
    auto tower = Make<Mesh>();
    std::vector<Vector3> high = cube->Vertices();
    // Stretches the cube from -0.5 to 2.5, three units high to match _Height.
    for (Vector3& v : high) v.y = v.y * 3 + 1;
    tower->SetVertices(high);
    tower->SetColors(std::span<const Color32>(cube->Colors()));
    tower->SetUv(cube->Uv());
    tower->SetTriangles(cube->Triangles());
    Place(tower, ghost, {0, 0, 0});
    Color32 sky = camera->Background();
    auto shown = [&](float fade, float height) {
        ghost->SetFloat("_Fade", fade);
        Draw("ghost " + std::to_string(fade).substr(0, 4));
        // Anything but the sky's colour counts as visible. With a fade of 0 even the foot is
        // hidden, at 0.5 the lower part shows and at 1 nearly the top does.
        return At({0, height, -0.5f}) != sky;
    };
    EXPECT_FALSE(shown(0, -0.3f));
    EXPECT_TRUE(shown(0.5f, 0));
    EXPECT_FALSE(shown(0.5f, 2));
    EXPECT_TRUE(shown(1, 2.3f));
}

TEST_F(PicturesTest, OwnMaterialsKeepTheirChangesToThemselves) {
    auto cube = Cube(255, 255);
    auto shared = Surface("UnlitColoredTextured", {255, 255, 255}, {255, 255, 255});
    auto a = Place(cube, shared, {-1, 1.5f, -2}), b = Place(cube, shared, {1, 1.5f, -2});
    b->OwnMaterial()->SetColor(Color::Red);
    // The shared material changes after b has taken its own, so b must stay red while a, which
    // still uses the shared one, turns green.
    shared->SetColor(Color::Green);
    Draw("materials");
    EXPECT_EQ(At({-1, 1.5f, -2.5f}), Color32(0, 255, 0));
    EXPECT_EQ(At({1, 1.5f, -2.5f}), Color32(255, 0, 0));
}

TEST_F(PicturesTest, AnotherCamerasPictureIsShownLive) {
    constexpr int Secret = 17;
    auto cube = Place(Cube(255, 255), Surface("UnlitTextured", {255, 0, 0}, {255, 0, 0}), {100, 0, 3});
    cube->GetObject().SetRenderLayer(Secret);
    // Only the masks decide who sees the cube: this camera leaves its layer out, the other one
    // draws nothing else.
    camera->SetMask(~(1u << Secret));
    auto other = SceneObject::Create("Preview")->AddComponent<Camera>();
    other->GetTransform().SetPosition({100, 0, 0});
    other->SetMask(1u << Secret);
    other->SetBackground(Color::Blue);
    auto target = Make<RenderTarget>(64, 64);
    other->SetTarget(target);
    DrawList list;
    list.space = DrawList::Space::Screen;
    auto w = static_cast<float>(Graphics::Width()), h = static_cast<float>(Graphics::Height());
    // A third of the width and half the height make 80 by 80 pixels at the small size, a square
    // like the target, so the picture isn't stretched.
    list.Add({{{0, 0}, {255, 255, 255}, {0, 0}},
              {{0, h / 2}, {255, 255, 255}, {0, 1}},
              {{w / 3, h / 2}, {255, 255, 255}, {1, 1}},
              {{w / 3, 0}, {255, 255, 255}, {1, 0}}},
             {.texture = target.Get()});
    Draw("live");
    EXPECT_EQ(At(1 / 6.0f, 0.25f), Color32(255, 0, 0));
    EXPECT_EQ(At(0.01f, 0.01f), Color32(0, 0, 255));
    cube->SetEnabled(false);
    Draw("live 2");
    // The list hasn't been touched since; the change comes from the other camera, which is drawn
    // again for this picture.
    EXPECT_EQ(At(1 / 6.0f, 0.25f), Color32(0, 0, 255));

    // Read back with a rectangle of floats.
    Texture copy(40, 20);
    // A width of 40.9 and a height of 20.5 have to come down to whole pixels that fit the 40 by 20
    // of the copy. Its last pixel shows that it was filled to the end.
    copy.ReadPixels({10.6f, 5.2f, 40.9f, 20.5f}, target.Get());
    EXPECT_EQ(copy.Pixel(39, 19), Color32(0, 0, 255));
}

TEST_F(PicturesTest, CamerasStack) {
    Place(Cube(255, 255), Surface("UnlitTextured", {255, 0, 0}, {255, 0, 0}), {0, 1.5f, -4});
    auto behind = Place(Cube(255, 255), Surface("UnlitTextured", {0, 255, 0}, {0, 255, 0}), {0, 1.5f, -3});
    behind->GetObject().SetRenderLayer(Layer::UI);
    camera->SetMask(~(1u << Layer::UI));
    auto above = SceneObject::Create("UI camera")->AddComponent<Camera>();
    // With false the new camera keeps its own zero offset under the parent, so both look from the
    // same place and their pictures line up.
    above->GetTransform().SetParent(&camera->GetTransform(), false);
    above->SetMask(1u << Layer::UI);
    // Only the depth is cleared: the first camera's colours stay, but its red cube no longer hides
    // the green one behind it.
    above->SetClearMode(Camera::ClearMode::Depth);
    above->SetOrder(1);
    Draw("stack");
    EXPECT_EQ(At({0, 1.5f, -3.5f}), Color32(0, 255, 0)) << "in front, though it stands behind";
    EXPECT_EQ(At(0.02f, 0.9f), Color32(camera->Background()));
    above->SetOrder(-1);
    Draw("stack turned round");
    // Now the first camera draws last, clears with its background and covers what the other one
    // drew.
    EXPECT_EQ(At({0, 1.5f, -3.5f}), Color32(255, 0, 0));
}

TEST_F(PicturesTest, BlurHandsOverOnePicture) {
    BuildBlocks();
    auto effect = camera->AddComponent<BlurEffect>();
    int pictures = 0;
    Picture blurred;
    effect->Enable([&](const Ref<RenderTarget>& picture) {
        pictures++;
        blurred = picture->Read(0, 0, picture->Width(), picture->Height());
    });
    Draw("blur");
    Draw("blur");
    // Two pictures were drawn while the effect was on, but the handler may be called for one only.
    EXPECT_EQ(pictures, 1);
    ASSERT_GT(blurred.width, 0);
    // A picture handed over before anything was drawn into it would be black here.
    EXPECT_NE(blurred.At(blurred.width / 2, blurred.height / 4).g, 0);
    effect->Disable();
    Draw("sharp");
}

TEST_F(PicturesTest, DrawListsClipOrderAndTint) {
    auto w = static_cast<float>(Graphics::Width()), h = static_cast<float>(Graphics::Height());
    // The empty rectangle, used when no clip is given, means no clipping.
    auto fill = [&](DrawList& list, Color32 c, Rect area, Rect clip = {}) {
        list.Add({{{area.x, area.y}, c, {0, 0}},
                  {{area.x, area.YMax()}, c, {0, 1}},
                  {{area.XMax(), area.YMax()}, c, {1, 1}},
                  {{area.XMax(), area.y}, c, {1, 0}}},
                 {.clip = clip});
    };
    DrawList above, below;
    above.space = below.space = DrawList::Space::Screen;
    // The list that was made first gets the higher order, so neither the order of making nor that
    // of filling can explain the result.
    above.order = 5;
    fill(above, {255, 0, 0, 255}, {0, 0, w / 2, h / 2});
    fill(below, {0, 255, 0, 255}, {0, 0, w, h}, {0, 0, w * 0.75f, h});
    Draw("lists");
    EXPECT_EQ(At(0.25f, 0.25f), Color32(255, 0, 0));
    EXPECT_EQ(At(0.6f, 0.25f), Color32(0, 255, 0));
    EXPECT_EQ(At(0.8f, 0.25f), Color32(camera->Background())) << "outside of the clip rectangle";
    // A list keeps its content from picture to picture, so it is emptied before it is filled anew;
    // otherwise the green would remain below the blue.
    below.Clear();
    fill(below, {0, 0, 255, 128}, {0, 0, w, h});
    Draw("lists changed");
    // About half of 255 over the background's 242 gives roughly 248.
    EXPECT_NEAR(At(0.8f, 0.25f).b, 247, 3);
}

TEST_F(PicturesTest, QueuesAndOrdersDecideWhatIsOnTop) {
    auto cube = Cube(255, 255);
    auto paint = [](Color32 colour, int queue) {
        auto material = Surface("Sprite", colour, colour);
        material->SetRenderQueue(queue);
        return material;
    };
    auto base = Make<Mesh>();
    // The cube's colours are left out on purpose: they hold light without any red, and this shader
    // would take them as a tint.
    base->SetVertices(cube->Vertices());
    base->SetUv(cube->Uv());
    base->SetTriangles(cube->Triangles());
    // All stand in the same place and write no depth: the last one drawn wins.
    auto later = Place(base, paint({255, 0, 0}, 3100), {0, 1.5f, -2});
    auto first = Place(base, paint({0, 255, 0}, 3000), {0, 1.5f, -2});
    Draw("queue");
    // The red one was placed first and is drawn last, because its queue is higher.
    EXPECT_EQ(At({0, 1.5f, -2.5f}), Color32(255, 0, 0));
    first->OwnMaterial()->SetRenderQueue(3100);
    // Both queues are now equal, so the sorting order decides.
    first->SetSortingOrder(1);
    Draw("sorting order");
    EXPECT_EQ(At({0, 1.5f, -2.5f}), Color32(0, 255, 0));
    first->SetSortingLayer(SortingLayer::Sky);
    Draw("sorting layer");
    // The sky's layer lies below the usual one and counts before the sorting order, which is still
    // 1.
    EXPECT_EQ(At({0, 1.5f, -2.5f}), Color32(255, 0, 0));
}

TEST_F(PicturesTest, ManySpotsAreDrawnTogetherEachInItsPlace) {
    const auto square = Cube(255, 255);
    const auto material = Surface("ShadowCircle", {}, {});
    std::vector<Vector3> places;
    // Rows of eight, so i / 8 is meant as a whole number: spot 9 stands at -2.5 and 0.5.
    for (int i = 0; i < 40; i++) places.push_back({float(i % 8) - 3.5f, 0.5f * float(i / 8), 0});
    for (Vector3 place : places) Place(square, material, place)->GetTransform().SetLocalScale(Vector3::One * 0.3f);
    Draw("spots");
    // 40 spots make one full call and one of 8. They can be joined because they share mesh and
    // material.
    EXPECT_EQ(Graphics::Drawn().calls, 2) << "32 fit into a call";
    // The bare background has a brightness of about 573, so each place under 400 has a spot on it.
    for (Vector3 place : places) EXPECT_LT(Brightness(At(place)), 400) << place.x << ", " << place.y;
}

TEST_F(PicturesTest, SkinnedMeshesFollowTheirBones) {
    auto cube = Cube(255, 255);
    cube->SetReadable(false);  // its data goes with the first picture
    cube->SetBoneWeights(std::vector<BoneWeights>(cube->VertexCount()));
    // The bind pose is the identity, so vertices count as lying in the bone's own space and the
    // cube ends up exactly where the bone is.
    cube->SetBindPoses({Matrix4{}});
    auto object = SceneObject::Create("Model");
    auto bone = SceneObject::Create("Bone", &object->GetTransform());
    auto renderer = object->AddComponent<SkinnedMeshRenderer>();
    renderer->SetMesh(cube);
    renderer->SetMaterial(Surface("UnlitColoredTextured", {255, 255, 0}, {255, 255, 0}));
    renderer->SetBones({&bone->GetTransform()});
    bone->GetTransform().SetLocalPosition({2, 1, 0});
    Draw("skinned");
    // The second picture has to come from what was handed to the graphics, as the mesh has given
    // up its own data by then.
    Draw("skinned");
    EXPECT_EQ(At({2, 1, -0.5f}), Color32(255, 255, 0));
    // The object itself stands here; the skin must follow the bone and leave this place empty.
    EXPECT_EQ(At({0, 0, -0.5f}), Color32(camera->Background()));
}

TEST_F(PicturesTest, MeshesAreReusedForNewContent) {
    auto mesh = Cube(255, 255);
    mesh->SetReadable(false);
    auto material = Surface("Sprite", {255, 255, 255}, {255, 255, 255});
    Place(mesh, material, {0, 1.5f, -2});
    auto shown = [&](Color32 colour) {
        // Replaces the colours alone, one for each vertex the mesh has at that moment, and draws
        // with whatever shape it holds.
        mesh->SetColors(std::vector<Color32>(mesh->VertexCount(), colour));
        Draw("reused");
        return At({0, 1.5f, -2.5f});
    };
    EXPECT_EQ(shown({255, 0, 0}), Color32(255, 0, 0));
    EXPECT_EQ(shown({0, 255, 0}), Color32(0, 255, 0)) << "colours alone";
    // Another shape in the same buffers, larger and smaller than before.
    for (int copies : {3, 1}) {
        auto cube = Cube(0, 0);
        std::vector<Vector3> vertices;
        std::vector<int> triangles;
        for (int i = 0; i < copies; i++) {
            // Triangles are added before the vertices of the same copy, so the size is still that
            // copy's first vertex: 0, 24, 48. The other way round they would point one copy too
            // far.
            for (int index : cube->Triangles()) triangles.push_back(index + static_cast<int>(vertices.size()));
            for (Vector3 v : cube->Vertices()) vertices.push_back(v + Vector3{static_cast<float>(i), 0, 0});
        }
        mesh->Clear(true);
        mesh->SetVertices(vertices);
        mesh->SetTriangles(triangles);
        EXPECT_EQ(shown({0, 0, 255}), Color32(0, 0, 255));
        // Only the third copy reaches x = 2. After the return to a single cube, anything seen
        // there would be left over from the larger shape.
        EXPECT_EQ(At({2, 1.5f, -2.5f}) == Color32(0, 0, 255), copies == 3);
    }
}

// Each is compiled when first used, so that a mistake in one would show late.
TEST_F(PicturesTest, EveryShaderDraws) {
    auto cube = Cube(255, 255), skin = Cube(255, 255);
    skin->SetBoneWeights(std::vector<BoneWeights>(skin->VertexCount()));
    skin->SetBindPoses({Matrix4{}});
    // The material is missing only until the loop sets one before the first picture.
    auto plain = Place(cube, nullptr, {-1, 1.5f, -2});
    auto skinned = SceneObject::Create("Skinned")->AddComponent<SkinnedMeshRenderer>();
    skinned->SetMesh(skin);
    skinned->GetTransform().SetPosition({1, 1.5f, -2});
    // The bone is the renderer's own transform and the bind pose the identity, so the skinned cube
    // stays in its place like the plain one.
    skinned->SetBones({&skinned->GetTransform()});
    for (const ShaderKind& kind : ShaderKinds()) {
        auto material = Surface(kind.name, {230, 230, 200}, {200, 230, 230});
        plain->SetMaterial(material);
        skinned->SetMaterial(material);
        Draw(std::string("shader ") + kind.name);
        if (kind.features & (Bars | Heavenly)) continue;  // nothing to see without values, or below the horizon
        Color32 sky = camera->Background();
        // The point is a little off the centre, where four squares of the pattern meet.
        EXPECT_NE(At({-0.9f, 1.52f, -2.5f}), sky) << kind.name;
        EXPECT_NE(At({1.1f, 1.52f, -2.5f}), sky) << kind.name << " when skinned";
    }
}

TEST_F(PicturesTest, ParticlesFaceTheCameraOrAreSmallModels) {
    auto add = [](Vector3 place, ParticleRenderMode mode) {
        auto* object = SceneObject::Create("Particles");
        object->GetTransform().SetPosition(place);
        auto system = object->AddComponent<ParticleSystem>();
        system->shape = ParticleShape::Point;
        system->rate = 0;
        system->startSpeed = 0;
        system->startSize = 1;
        system->startColor = Color(1, 0.2f, 0);
        // A single particle of size 1 that doesn't move fills the half unit around its place.
        system->bursts = {{0, 1}};
        auto shown = object->AddComponent<ParticleRenderer>();
        shown->SetMode(mode);
        auto mesh = Make<Mesh>();
        mesh->SetVertices(std::array{Vector3{-0.5f, -0.5f, 0}, Vector3{0, 0.5f, 0}, Vector3{0.5f, -0.5f, 0}});
        mesh->SetTriangles(std::array{0, 1, 2});
        shown->SetMesh(mesh);
    };
    add({-1.5f, 1, 0}, ParticleRenderMode::Billboard);
    add({1.5f, 1, 0}, ParticleRenderMode::Mesh);
    // The particle exists only after a step; no Play is called, so the system has to start by
    // itself.
    Step(0.1f);
    Draw("particles");
    EXPECT_GT(At(Vector3(-1.5f, 1, 0)).r, 200);
    EXPECT_GT(At(Vector3(-1.1f, 1.3f, 0)).r, 200) << "a square";
    EXPECT_GT(At(Vector3(1.5f, 1, 0)).r, 200);
    // The point is 0.4 aside and 0.3 up from the centre. The square reaches that far, while the
    // triangle is only 0.1 wide to each side at that height. The sky behind has a red of 140.
    EXPECT_LT(At(Vector3(1.9f, 1.3f, 0)).r, 200) << "a triangle";
}
