/*
 * Checks pictures, textures, meshes, materials, cameras, renderers and colliders, mostly by
 * numbers that can be worked out by hand. One fixture uses the usual engine options and offers a
 * camera; the other writes a small asset folder first and starts the engine on it. Several tests
 * damage their input on purpose and then call ExpectErrors with the number of errors this must
 * have logged. Visibility is asked of Scenery directly, so those tests need no drawing.
 */
#include <fstream>

#include "engine/core/Scenes.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Collider.h"
#include "engine/graphics/DrawList.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/Scenery.h"
#include "engine/graphics/Sprite.h"
#include "engine/resources/Assets.h"
#include "support/EngineTest.h"

using namespace Engine;

namespace {

class GraphicsTest : public EngineTest {
protected:
    Ref<Camera> MakeCamera(Vector3 position = {}, Vector3 angles = {}) {
        auto camera = SceneObject::Create("Camera")->AddComponent<Camera>();
        camera->GetTransform().SetPosition(position);
        camera->GetTransform().SetEulerAngles(angles);
        return camera;
    }
};

// With an asset folder of its own.
class GraphicsFilesTest : public EngineTest {
protected:
    // Files() runs before the base class exists, which is why it and its helpers are static. The
    // folder has to be complete when the engine starts on it.
    GraphicsFilesTest() : EngineTest(Files()) {}
    ~GraphicsFilesTest() override { std::filesystem::remove_all(Folder()); }

private:
    static std::filesystem::path Folder() {
        // The process id keeps test processes that run at the same time out of each other's
        // folders.
        return std::filesystem::temp_directory_path() / ("ironholm-pictures-" + std::to_string(getpid()));
    }
    static void Write(const std::string& name, const std::vector<uint8_t>& bytes) {
        std::ofstream(Folder() / name, std::ios::binary)
            .write(reinterpret_cast<const char*>(bytes.data()), static_cast<std::streamsize>(bytes.size()));
    }
    static void Write(const std::string& name, const std::string& text) {
        Write(name, std::vector<uint8_t>(text.begin(), text.end()));
    }
    static Options Files() {
        std::filesystem::create_directories(Folder());
        // Half transparent red with one opaque blue pixel at the bottom left, so a flipped picture
        // or a lost alpha shows up.
        Picture picture(4, 2, {255, 0, 0, 128});
        picture.At(0, 0) = {0, 0, 255};
        auto png = EncodePng(picture);
        Write("Icons.png", png);
        // JPEG bytes under a PNG name: the loader has to look at the content, not at the ending.
        Write("ReallyJpeg.png", EncodeJpeg(picture));
        Write("Icons.json", R"({"texture": "Icons.png", "sprites": [
            {"name": "Blue", "x": 0, "y": 0, "w": 1, "h": 1, "pivot": [0, 0]}, {"name": "Red", "x": 2, "y": 1, "w": 2, "h": 1}]})");
        // A PNG's signature and header chunk take 33 bytes, so 40 keep the size readable and lose
        // the pixels.
        Write("Cut.png", std::vector<uint8_t>(png.begin(), png.begin() + 40));
        Write("Text.png", "no picture");
        // Four numbers don't make whole vertices of three.
        Write("Cut.mesh", R"({"vertices": [0, 0, 0, 1], "triangles": [[0, 1, 2]]})");
        // One good vertex, but the triangle also asks for vertices 1 and 2.
        Write("Wild.mesh", R"({"vertices": [0, 0, 0], "triangles": [[0, 1, 2]]})");
        // Has no normals, so those that the test reads have to be worked out from the triangle.
        Write("Good.mesh",
              R"({"vertices": [0, 0, 0, 0, 1, 0, 1, 1, 0], "uv": [0, 0, 0, 1, 1, 1], "triangles": [[0, 1, 2]]})");
        Write("Stone.material",
              R"({"shader": "Blocks", "queue": 2100, "values": {"_MainTex": "Icons", "_Color": [1, 0, 0]}})");
        Options options;
        options.assets = Folder().string();
        return options;
    }
};

// Two units wide and high around the origin and flat in z. Its corners run clockwise for a viewer
// who looks along +z, as an unturned camera does.
Ref<Mesh> Triangle() {
    auto mesh = Make<Mesh>();
    mesh->SetVertices(std::array{Vector3{-1, -1, 0}, Vector3{0, 1, 0}, Vector3{1, -1, 0}});
    mesh->SetTriangles(std::array{0, 1, 2});
    return mesh;
}

}  // namespace

TEST_F(GraphicsFilesTest, PicturesAreToldByTheirContent) {
    // The name is in lower case while the file is Icons.png.
    auto icons = Assets::Load<Texture>("icons");
    ASSERT_TRUE(icons);
    EXPECT_EQ(icons->Width(), 4);
    EXPECT_EQ(icons->Pixel(0, 0), Color32(0, 0, 255)) << "row 0 is at the bottom";
    EXPECT_EQ(icons->Pixel(3, 1), Color32(255, 0, 0, 128));
    EXPECT_TRUE(Assets::Load<Texture>("ReallyJpeg"));
    // The damaged ones are told and missing; each is one line for the reason and one for the file.
    for (const char* name : {"Cut", "Text"}) EXPECT_FALSE(Assets::Load<Texture>(name)) << name;
    ExpectErrors(4);
}

TEST_F(GraphicsFilesTest, SpritesOfAnAtlas) {
    auto atlas = Assets::Load<Atlas>("Icons");
    ASSERT_TRUE(atlas);
    auto red = atlas->Find("Red");
    ASSERT_TRUE(red);
    // Fractions of the 4 by 2 picture: x 2/4, y 1/2, width 2/4, height 1/2.
    EXPECT_EQ(red->UvRect(), (Rect{0.5f, 0.5f, 0.5f, 0.5f}));
    EXPECT_EQ(atlas->Find("Blue")->Pivot(), Vector2::Zero);
    EXPECT_FALSE(atlas->Find("Green"));
    // The name before the colon is the atlas and the one after it the sprite. It must give the
    // same object as Find, not a second one.
    EXPECT_EQ(Detail::LoadAssetField<Sprite>("Icons:Red"), red);
    EXPECT_EQ(Assets::Load<Sprite>("Icons")->Pixels(), (Rect{0, 0, 4, 2})) << "the whole picture";
}

TEST_F(GraphicsFilesTest, MeshesAndMaterials) {
    EXPECT_FALSE(Assets::Load<Mesh>("Cut"));
    auto wild = Assets::Load<Mesh>("Wild");
    // A mesh with a bad index still loads, but without its triangles, whereas the broken vertex
    // list above gives no mesh.
    EXPECT_EQ(wild->IndexCount(0), 0);
    ExpectErrors(3);
    auto good = Assets::Load<Mesh>("Good");
    EXPECT_EQ(good->IndexCount(0), 3);
    // The edges (0, 1, 0) and (1, 1, 0) have the cross product (0, 0, -1), which points back to
    // the viewer.
    EXPECT_EQ(good->Normals().at(0), Vector3::Back) << "the front is clockwise as seen";
    auto stone = Assets::Load<Material>("Stone");
    EXPECT_EQ(stone->name, "Stone");
    EXPECT_EQ(stone->RenderQueue(), 2100);
    EXPECT_EQ(stone->GetColor(), Color::Red);
    EXPECT_EQ(stone->MainTexture(), Assets::Load<Texture>("Icons"));
}

TEST_F(GraphicsTest, DamagedPicturesAreRefused) {
    auto png = EncodePng(Picture(64, 64, {1, 2, 3}));
    ASSERT_TRUE(DecodePicture(png));
    auto wide = png;
    // Byte 16 is the highest of the four width bytes, after 8 of signature, 4 of length and 4 of
    // chunk type. The width of 64 becomes 0x7F000040.
    wide[16] = 0x7F;  // the header claims a width of two thousand million
    auto bent = png;
    // Starts behind the 33 bytes of signature and header, so the size still reads well and the
    // damage has to be found in what follows.
    for (size_t i = 45; i < bent.size(); i++) bent[i] ^= 0x5A;
    for (const auto& file : {std::vector<uint8_t>{}, wide, bent, std::vector<uint8_t>(png.begin(), png.begin() + 30)}) {
        std::string problem;
        EXPECT_FALSE(DecodePicture(file, &problem));
        EXPECT_FALSE(problem.empty());
    }
    Texture texture(3, 5);
    // A refused picture must leave the texture as it was, still 5 high.
    EXPECT_FALSE(texture.LoadImage(wide));
    EXPECT_EQ(texture.Height(), 5);
    EXPECT_TRUE(texture.LoadImage(png));
    EXPECT_EQ(texture.Height(), 64);
    // DecodePicture hands its reasons to the caller through problem; the one logged error belongs
    // to LoadImage.
    ExpectErrors(1);
}

TEST_F(GraphicsTest, ScalingKeepsColoursAndCorners) {
    Picture picture(2, 1);
    picture.At(1, 0) = {200, 100, 0};
    Picture wide = ScaleBilinear(picture, 4, 2);
    EXPECT_EQ(wide.At(0, 1), Color32(0, 0, 0, 0));
    EXPECT_EQ(wide.At(3, 0), Color32(200, 100, 0));
    // Pixel centres are matched: (1 + 0.5) * 2 / 4 - 0.5 = 0.25, a quarter of the way to the right
    // pixel. That makes 200 into 50, 100 into 25 and the alpha of 255 into 64.
    EXPECT_EQ(wide.At(1, 0), Color32(50, 25, 0, 64));
}

TEST_F(GraphicsTest, PixelsOutsideATextureAreLeftOut) {
    Texture texture(4, 4, Texture::Format::Rgb);
    // The 3 by 3 block covers columns -1 to 1 and rows 3 to 5. Just columns 0 and 1 of row 3 lie
    // inside, so column 2 keeps its black.
    texture.SetPixels(-1, 3, Picture(3, 3, {9, 9, 9, 0}));
    EXPECT_EQ(texture.Pixel(0, 3), Color32(9, 9, 9)) << "without alpha";
    EXPECT_EQ(texture.Pixel(2, 3), Color32(0, 0, 0));
    // Two pixels from column 3 on: the second would be column 4, outside the texture, and reads as
    // transparent black.
    EXPECT_EQ(texture.Pixels(3, 3, 2, 1).At(1, 0), Color32(0, 0, 0, 0));
    // Three colours can't fill 16 pixels. A wrong count throws, unlike a block that hangs over the
    // edge.
    EXPECT_THROW(texture.SetPixels(std::vector<Color32>(3)), std::invalid_argument);
    texture.MakeUnreadable();
    EXPECT_THROW(texture.Pixel(0, 0), std::logic_error);
    EXPECT_FALSE(texture.Copy());
}

TEST_F(GraphicsTest, MeshSettersTakeWhatTheyAreGiven) {
    // The buffer is longer than what is passed, as a reused one would be. If the setter read past
    // its three vertices, the sevens would spoil the count and the bounds.
    std::vector<Vector3> pooled(100, Vector3{7, 7, 7});
    pooled[0] = {-1, 0, 0};
    pooled[1] = {1, 2, 0};
    pooled[2] = {0, 0, 4};
    Mesh mesh;
    mesh.SetVertices({pooled.data(), 3});
    pooled[0] = {};
    EXPECT_EQ(mesh.VertexCount(), 3);
    EXPECT_EQ(mesh.Vertices()[0], Vector3::Left) << "copied";
    // The corners reach from (-1, 0, 0) to (1, 2, 4). A Box is given by its centre and half its
    // size, hence (0, 1, 2) and (1, 1, 2).
    EXPECT_EQ(mesh.Bounds(), Box({0, 1, 2}, {1, 1, 2}));
    mesh.SetSubMeshCount(1);
    // Part 2 is past the single part set above, so the mesh grows to three parts and leaves 0 and
    // 1 empty.
    mesh.SetTriangles(std::array{0, 1, 2}, 2);
    EXPECT_EQ(mesh.SubMeshCount(), 3);
    EXPECT_EQ(mesh.IndexCount(0), 0);
    EXPECT_EQ(mesh.IndexCount(2), 3);
    mesh.SetColors(std::array{Color::Red, Color::Green, Color::Blue});
    EXPECT_EQ(mesh.Colors()[1], Color32(0, 255, 0));
    // Fewer vertices: the triangle hangs in the air until it is set again.
    mesh.SetVertices({pooled.data(), 2});
    EXPECT_EQ(mesh.IndexCount(2), 0);
    // Three refusals in a row, one error each: three colours for two vertices, a negative index,
    // and two indices that make no whole triangle.
    mesh.SetColors(std::array{Color::Red, Color::Green, Color::Blue});
    mesh.SetTriangles(std::array{0, 1, -1});
    mesh.SetTriangles(std::array{0, 1});
    ExpectErrors(3);
    mesh.Clear(true);
    EXPECT_EQ(mesh.SubMeshCount(), 0);
}

TEST_F(GraphicsTest, MaterialsAreSharedUntilOwned) {
    auto shared = Make<Material>("HandItemOpaque");
    shared->name = "BlocksTexture";
    auto a = SceneObject::Create("A")->AddComponent<MeshRenderer>(),
         b = SceneObject::Create("B")->AddComponent<MeshRenderer>();
    a->SetMaterial(shared);
    b->SetMaterials({shared, nullptr});
    // The first request makes b a copy of its material. From then on a change to shared reaches a
    // but no longer reaches b.
    auto own = b->OwnMaterial();
    EXPECT_NE(own, shared);
    EXPECT_EQ(own, b->OwnMaterial()) << "made once";
    EXPECT_EQ(own->name, "BlocksTexture");
    shared->SetColor(Color::Red);
    EXPECT_EQ(a->SharedMaterial()->GetColor(), Color::Red);
    // The copy was made before shared turned red, so it keeps its white.
    EXPECT_EQ(own->GetColor(), Color::White);
    own->SetShader(Shader::Find("HandItemOpaqueEnchanted"));
    EXPECT_TRUE(own->Has("_EnchantTex"));
    EXPECT_FALSE(shared->Has("_EnchantTex"));
    own->SetRenderQueue(3100);
    EXPECT_EQ(own->Copy()->RenderQueue(), 3100);
    // Brings over the colour, but not the queue of 3100 that was set on own.
    shared->TakeOver(*own);
    EXPECT_EQ(shared->GetColor(), Color::White);
    EXPECT_EQ(shared->RenderQueue(), 2000);
    b->SetMaterial(shared);
    // SetMaterial put shared back into b, so asking for an own one must again give something else
    // than shared.
    EXPECT_NE(b->OwnMaterial(), shared);
    // Released ones read null everywhere.
    shared->Release();
    EXPECT_FALSE(a->SharedMaterial());
}

TEST_F(GraphicsTest, MaterialsOfTheGameAreComplete) {
    auto materials = Assets::LoadFolder<Material>("Materials");  // tells missing shaders and textures
    EXPECT_GT(materials.size(), 30u);
    for (const auto& material : materials) EXPECT_TRUE(material->GetShader()) << material->name;
}

TEST_F(GraphicsTest, PointsOfWorldViewportAndScreen) {
    // Twice as wide as high. With a field of view of 90 degrees, the view at depth d reaches d up
    // and down and 2d to either side.
    Graphics::Resize(200, 100);
    auto camera = MakeCamera({10, 5, 0}, {0, 90, 0});  // looks east
    camera->SetFieldOfView(90);
    // Three units straight ahead: the middle of the screen, with the depth in z.
    EXPECT_EQ(camera->WorldToScreen({13, 5, 0}), Vector3(100, 50, 3));
    EXPECT_EQ(camera->WorldToViewport({12, 7, 0}), Vector3(0.5f, 1, 2)) << "the upper edge";
    // At depth 2 the right edge is 4 units from the middle, and that is how far south the point
    // lies.
    EXPECT_EQ(camera->WorldToViewport({12, 5, -4}), Vector3(1, 0.5f, 2)) << "south is on the right";
    EXPECT_LT(camera->WorldToViewport({9, 5, 0}).z, 0) << "behind";
    for (Vector3 point : {Vector3{20, 9, 3}, Vector3{11, 4, 0.5f}}) {
        Ray ray = camera->ScreenRay(camera->WorldToScreen(point).XY());
        // The cross product with the direction measures how far the point lies off the ray,
        // wherever along it the point is.
        EXPECT_LT(Cross(ray.direction, point - ray.origin).Length(), 1e-4f);
    }
    camera->SetOrthographic(true);
    camera->SetOrthographicSize(2);
    EXPECT_EQ(camera->ViewportRay({1, 0}).direction, Vector3::Right);
    // Screen points now count in the target's pixels: the middle of 50 columns is 25.
    camera->SetTarget(Make<RenderTarget>(50, 100));
    EXPECT_NEAR(camera->WorldToScreen({13, 5, 0}).x, 25, 1e-4f);
}

TEST_F(GraphicsTest, CamerasFindWhatTheySee) {
    auto camera = MakeCamera();
    auto material = Make<Material>("Blocks");
    auto place = [&](Vector3 position) {
        auto renderer = SceneObject::Create("Thing")->AddComponent<MeshRenderer>();
        renderer->SetMesh(Triangle());
        renderer->SetMaterial(material);
        renderer->GetTransform().SetPosition(position);
        return renderer;
    };
    auto seen = [&] { return Scenery::Get().Collect(*camera); };
    auto near = place({0, 0, 5});
    // Three that must stay out of sight: behind the camera, far above the view, and beyond the far
    // distance.
    place({0, 0, -5});
    place({0, 50, 5});
    place({0, 0, 1005});
    EXPECT_EQ(seen(), 1u);
    near->GetObject().SetRenderLayer(Layer::Hand);
    // All bits but the one of the layer that near was just moved to.
    camera->SetMask(~(1u << Layer::Hand));
    EXPECT_EQ(seen(), 0u);
    camera->SetMask(~0u);
    // near is 5 units away, so a least distance of 6 hides it and one of 4 shows it again.
    near->SetLeastDistance(6);
    EXPECT_EQ(seen(), 0u);
    near->SetLeastDistance(4);
    EXPECT_EQ(seen(), 1u);
    near->SetEnabled(false);
    EXPECT_EQ(seen(), 0u);
    near->SetEnabled(true);
    near->GetObject().SetActive(false);
    EXPECT_EQ(seen(), 0u);
    near->GetObject().SetActive(true);
    EXPECT_EQ(seen(), 1u);
    near->GetTransform().SetLocalEulerAngles({0, 0, 90});
    near->GetTransform().SetLocalScale({1, 3, 1});
    // Half the size is (1, 1, 0). The scale makes it (1, 3, 0), and the quarter turn about z swaps
    // x and y into (3, 1, 0).
    EXPECT_EQ(near->Bounds(), Box({0, 0, 5}, {3, 1, 0}));
    near->SetMesh(nullptr);
    EXPECT_EQ(near->Bounds(), Box());
    EXPECT_EQ(seen(), 0u);
}

TEST_F(GraphicsTest, WithoutGraphicsPicturesAreBlack) {
    auto camera = MakeCamera();
    camera->SetBackground(Color::Red);
    auto blur = camera->AddComponent<BlurEffect>();
    int width = 0;
    // The callback gets its picture during the next Step, so width is still 0 until then. It must
    // be called even where nothing is drawn.
    blur->Enable([&](const Ref<RenderTarget>& picture) { width = picture->Width(); });
    Step(0.1f);
    EXPECT_GT(width, 0);
    // The red background must not show up here: without graphics the frame has its full size and
    // is black throughout.
    Picture frame = ReadFrame();
    EXPECT_EQ(frame.width, Graphics::Width());
    EXPECT_EQ(frame.At(5, 5), Color32(0, 0, 0));
    Texture texture(8, 8);
    texture.ReadPixels({0, 0, 8, 8});
    EXPECT_EQ(texture.Pixel(7, 7), Color32(0, 0, 0));
}

TEST_F(GraphicsTest, TemplatesTellRenderersAndCameras) {
    std::vector<std::string> problems;
    auto view = Assets::ParseTemplate(R"({"components": [
            {"type": "Camera", "mask": ["all", "-Hand"], "clear": "Depth", "main": true, "fieldOfView": 70},
            {"type": "LineRenderer", "points": [[0, 0, 0], [1, 0, 0]], "sortingLayer": "Sky"},
            {"type": "BoxCollider", "size": [1, 2, 3]}, {"type": "BlurEffect"}, {"type": "MeshCollider"},
            {"type": "SpriteRenderer"}]})",
                                      "View", &problems);
    EXPECT_TRUE(problems.empty()) << problems.front();
    ASSERT_TRUE(view);
    // A parsed template isn't in the scene, so its camera can't be the main one until a copy is
    // made.
    EXPECT_FALSE(Camera::Main());
    auto camera = Instantiate(*view)->GetComponent<Camera>();
    EXPECT_EQ(Camera::Main(), camera);
    // The list is applied to the mask by name: all gives every bit, and -Hand takes one away.
    EXPECT_EQ(camera->Mask(), ~(1u << Layer::Hand));
    EXPECT_EQ(camera->GetClearMode(), Camera::ClearMode::Depth);
    EXPECT_EQ(camera->GetComponent<LineRenderer>()->GetSortingLayer(), SortingLayer::Sky);
}

TEST_F(GraphicsTest, ParticlesMeetColliders) {
    auto roof = Make<Mesh>();
    // Two level squares like steps: one at height 4 for x from -0.5 to 0.5, one at height 2 for x
    // from 0.5 to 1.5.
    roof->SetVertices(std::array{Vector3{-0.5f, 4, -0.5f}, Vector3{-0.5f, 4, 0.5f}, Vector3{0.5f, 4, 0.5f},
                                 Vector3{0.5f, 4, -0.5f}, Vector3{0.5f, 2, -0.5f}, Vector3{0.5f, 2, 0.5f},
                                 Vector3{1.5f, 2, 0.5f}, Vector3{1.5f, 2, -0.5f}});
    roof->SetTriangles(std::array{0, 1, 2, 0, 2, 3, 4, 5, 6, 4, 6, 7});
    auto ground = SceneObject::Create("Ground");
    ground->SetRenderLayer(Layer::Ground);
    ground->GetTransform().SetPosition({100, 0, 0});
    auto collider = ground->AddComponent<MeshCollider>();
    collider->SetMesh(roof);
    auto box = SceneObject::Create("Box");
    // Keeps the layer it was created with, so casts for Ground alone pass through the box although
    // it hangs above the roof.
    box->AddComponent<BoxCollider>();
    box->GetTransform().SetPosition({100, 6, 0});
    constexpr uint32_t Ground = 1u << Layer::Ground;

    ColliderHit hit;
    ASSERT_TRUE(Collider::CastAll({100, 10, 0}, {100, 0, 0}, Ground, hit));
    EXPECT_EQ(hit.point, Vector3(100, 4, 0));
    EXPECT_EQ(hit.object, ground);
    // 1.2 along from the object at x 100, which is over the lower square.
    ASSERT_TRUE(Collider::CastAll({101.2f, 10, 0.3f}, {101.2f, 0, 0.3f}, Ground, hit));
    EXPECT_EQ(hit.point.y, 2);
    EXPECT_FALSE(Collider::CastAll({102, 10, 0}, {102, 0, 0}, Ground, hit));
    // A cast is a stretch with an end: this one stops at height 5, above the square at 4.
    EXPECT_FALSE(Collider::CastAll({100, 10, 0}, {100, 5, 0}, Ground, hit)) << "not there yet";
    ASSERT_TRUE(Collider::CastAll({100, 10, 0}, {100, 0, 0}, ~0u, hit)) << "the nearest of both";
    // The box is centred at height 6 and reaches half a unit up, so its top comes before the roof.
    EXPECT_EQ(hit.point, Vector3(100, 6.5f, 0));
    EXPECT_EQ(hit.normal, Vector3::Up);
    collider->SetMesh(nullptr);
    // Without a mesh the collider is hit by nothing. The cast starts at 5, below the underside of
    // the box at 5.5, so the box can't answer for it.
    EXPECT_FALSE(Collider::CastAll({100, 5, 0}, {100, 0, 0}, ~0u, hit));
}
