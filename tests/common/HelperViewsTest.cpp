/*
 * Checks the helpers that change what is drawn: masked pictures, the textures of traders and cats,
 * and a camera's layers. The locator serves a WorldObjects component made from the loaded asset,
 * and the view is a bare creature with a single renderer. Tests read the texture back from that
 * renderer, so within a test one call's texture stays until the next call changes it.
 */
#include <set>

#include "engine/graphics/Camera.h"
#include "engine/graphics/Sprite.h"
#include "engine/resources/Assets.h"
#include "engine/ui/Graphic.h"
#include "entities/views/Coats.h"
#include "entities/views/EntityGo.h"
#include "shared/util/EnumNames.h"
#include "support/EngineTest.h"
#include "support/TestLocator.h"
#include "ui/ScreenHelpers.h"
#include "world/render/WorldObjects.h"

namespace Vantor::Cubora {

namespace {

struct ViewsLocator : TestLocator {
    ServicePtr<Cubora::WorldObjects> WorldObjects() const override { return objects.Get(); }
    // Empty until the fixture's constructor fills it, so nothing may ask for the service earlier.
    Engine::Ref<Cubora::WorldObjects> objects;
};

struct HelperViews : EngineTest {
    HelperViews() {
        // Works on an instance, not on the loaded asset itself.
        locator.objects = Engine::Instantiate(*Engine::Assets::Load<Engine::SceneObject>("World/WorldObjects"))
                              ->GetComponent<WorldObjects>();
        // The view is made in code, so its renderer list has to be filled by hand. Member
        // initializers run before this body, so the view already exists.
        view->EntityRenderers = {view->GetObject().AddComponent<Engine::MeshRenderer>()};
        view->EntityRenderers[0]->SetMaterial(Engine::Make<Engine::Material>("UnlitColoredTextured"));
    }
    // A bare pointer, good for telling whether two textures are the same object.
    Engine::Texture* Worn() const { return view->EntityRenderers[0]->OwnMaterial()->MainTexture().Get(); }

    ViewsLocator locator;
    Engine::Ref<EntityGo> view = Engine::SceneObject::Create("Creature")->AddComponent<EntityGo>();
};

}  // namespace

TEST_F(HelperViews, PicturesAreCutByAMask) {
    auto atlas = Engine::Make<Engine::Texture>(100, 50);
    // On an atlas of 100 by 50 the picture spans 50 to 75 in x and 25 to 50 in y, and the mask
    // takes the left half.
    Engine::Sprite mask(atlas, {0, 0, 50, 50}), picture(atlas, {50, 25, 25, 25});
    auto image = Engine::SceneObject::CreateRect("Picture")->AddComponent<Engine::RawImage>();
    auto material = Helper::CreateMaskMaterial(mask, 300, 200, &picture, image.Get());
    // Two corners as fractions of the atlas: 50/100, 25/50, 75/100 and 50/50.
    EXPECT_EQ(material->Vector("_MainTexUV"), Engine::Vector4(0.5f, 0.5f, 0.75f, 1));
    EXPECT_EQ(material->Vector("_MaskTexUV"), Engine::Vector4(0, 0, 0.5f, 1));
    EXPECT_EQ(material->Vector("_AreaSize"), Engine::Vector4(300, 200, 0, 0));
    EXPECT_EQ(material->GetTexture("_MaskTex"), atlas);
    // The same area, but as position and size: 25/100 wide and 25/50 high.
    EXPECT_EQ(image->UvRect(), Engine::Rect(0.5f, 0.5f, 0.25f, 0.5f));
    // The result is a separate material. Writing these values to the shared one would change each
    // picture that uses it.
    EXPECT_NE(material, locator.objects->Shaders.MaskUIMaterial);
}

TEST_F(HelperViews, GrownTradersWearTheirTrade) {
    const auto plain = Worn();
    // A butcher who isn't grown, and a grown trader without a trade, both keep the texture they
    // had.
    Helper::SetTraderTexture(locator, EntityId::Butcher, false, *view);
    Helper::SetTraderTexture(locator, EntityId::Trader, true, *view);
    EXPECT_EQ(Worn(), plain);
    // Starting with the plain texture makes a trade fail if it changes nothing, as well as if it
    // looks like an earlier one.
    std::set<Engine::Texture*> looks{plain};
    for (EntityId trade : ValuesOf<EntityId>()) {
        // Relies on the order of the enum: a new trade is tested only if it stands between these
        // two.
        if (trade < EntityId::Farmer || trade > EntityId::Leatherworker) continue;
        Helper::SetTraderTexture(locator, trade, true, *view);
        EXPECT_TRUE(looks.insert(Worn()).second) << NameOf(trade);
    }
}

TEST_F(HelperViews, CatsAreWildOnlyWhenAskedFor) {
    std::set<int> variants;
    // -1 leaves the choice to chance among 1 to 3. Variant 0 must not turn up, and 100 draws make
    // it very unlikely that one of the three is missed.
    for (int i = 0; i < 100; i++) variants.insert(Helper::SetCatTexture(*view, -1));
    EXPECT_EQ(variants, (std::set{1, 2, 3}));
    EXPECT_EQ(Helper::SetCatTexture(*view, 0), 0);
    // Loading the path again gives the same texture object, so comparing pointers is enough.
    EXPECT_EQ(Worn(), Engine::Assets::Load<Engine::Texture>("Art/Cats/0Ocelot").Get());
}

TEST_F(HelperViews, CamerasLeaveLayersOut) {
    auto camera = Engine::SceneObject::Create("Eyes")->AddComponent<Engine::Camera>();
    camera->SetMask(0);
    // The layer isn't in the mask, and removing it must leave 0; flipping the bit would add it.
    Helper::RemoveLayerFromCullingMask(*camera, "Hand");
    EXPECT_EQ(camera->Mask(), 0u);
    Helper::AddLayerToCullingMask(*camera, "Hand");
    EXPECT_EQ(camera->Mask(), 1u << Engine::Layer::Hand);
    // An unknown name changes no bit.
    Helper::AddLayerToCullingMask(*camera, "No such layer");
    EXPECT_EQ(camera->Mask(), 1u << Engine::Layer::Hand);
}

}  // namespace Vantor::Cubora
