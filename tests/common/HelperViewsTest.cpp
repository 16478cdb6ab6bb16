#include "common/helpers/Helper.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Sprite.h"
#include "engine/resources/Assets.h"
#include "engine/ui/Graphic.h"
#include "entities/EntityGo.h"
#include "entities/catalogue/TraderTexturesSet.h"
#include "support/EngineTest.h"
#include "support/TestLocator.h"
#include "world/render/WorldObjects.h"

namespace Vantor::Cubora {

namespace {

struct Locator : TestLocator {
    Cubora::WorldObjects* WorldObjects() const override { return objects.Get(); }
    Engine::Ref<Cubora::WorldObjects> objects;
};

struct HelperViews : EngineTest {
    HelperViews() {
        locator.objects = Engine::Instantiate(*Engine::Assets::Load<Engine::SceneObject>("World/WorldObjects"))
                              ->GetComponent<WorldObjects>();
    }
    Locator locator;
};

}  // namespace

TEST_F(HelperViews, PicturesAreCutByAMask) {
    auto atlas = Engine::Make<Engine::Texture>(100, 50);
    Engine::Sprite mask(atlas, {0, 0, 50, 50}), picture(atlas, {50, 25, 25, 25});
    auto image = Engine::SceneObject::CreateRect("Picture")->AddComponent<Engine::RawImage>();
    auto material = Helper::CreateMaskMaterial(mask, 300, 200, &picture, image.Get());
    EXPECT_EQ(material->Vector("_MainTexUV"), Engine::Vector4(0.5f, 0.5f, 0.75f, 1));
    EXPECT_EQ(material->Vector("_MaskTexUV"), Engine::Vector4(0, 0, 0.5f, 1));
    EXPECT_EQ(material->Vector("_AreaSize"), Engine::Vector4(300, 200, 0, 0));
    EXPECT_EQ(material->GetTexture("_MaskTex"), atlas);
    EXPECT_EQ(image->UvRect(), Engine::Rect(0.5f, 0.5f, 0.25f, 0.5f));
    EXPECT_NE(material, locator.objects->Shaders.MaskUIMaterial);
}

TEST_F(HelperViews, GrownTradersWearTheirTrade) {
    auto* object = Engine::SceneObject::Create("Trader");
    auto renderer = object->AddComponent<Engine::MeshRenderer>();
    renderer->SetMaterial(Engine::Make<Engine::Material>("UnlitColoredTextured"));
    auto view = object->AddComponent<EntityGo>();
    view->EntityRenderers = {renderer};
    auto apron = Engine::Make<Engine::Texture>();
    auto* set = Engine::SceneObject::Create("Textures");
    set->AddComponent<TraderTexturesSet>()->TradersTextures = {{EntityId::Farmer, nullptr}, {EntityId::Butcher, apron}};
    locator.objects->TraderTexturesSet = set;

    Helper::SetTraderTexture(locator, EntityId::Butcher, false, *view);
    EXPECT_NE(renderer->OwnMaterial()->MainTexture(), apron);
    Helper::SetTraderTexture(locator, EntityId::Butcher, true, *view);
    EXPECT_EQ(renderer->OwnMaterial()->MainTexture(), apron);
    Helper::SetTraderTexture(locator, EntityId::Cleric, true, *view);
    EXPECT_EQ(renderer->OwnMaterial()->MainTexture(), apron) << "nothing of its own";
}

TEST_F(HelperViews, CamerasLeaveLayersOut) {
    auto camera = Engine::SceneObject::Create("Eyes")->AddComponent<Engine::Camera>();
    camera->SetMask(0);
    Helper::RemoveLayerFromCullingMask(*camera, "Hand");
    EXPECT_EQ(camera->Mask(), 0u);
    Helper::AddLayerToCullingMask(*camera, "Hand");
    EXPECT_EQ(camera->Mask(), 1u << Engine::Layer::Hand);
    Helper::AddLayerToCullingMask(*camera, "No such layer");
    EXPECT_EQ(camera->Mask(), 1u << Engine::Layer::Hand);
}

}  // namespace Vantor::Cubora
