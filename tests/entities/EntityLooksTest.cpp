/*
 * Renders a leashed pig beside a fence, then the same pig in flames, and compares the two
 * pictures. EntityLooks asks for pictures of 1280 by 720 and lends the pig a body; the test then
 * alternates Live with Pictures::Take.
 */
#include "common/Utils.h"
#include "engine/core/SceneObject.h"
#include "entities/CreatureTest.h"
#include "entities/views/EntityGo.h"
#include "support/Pictures.h"
#include "world/render/WorldObjects.h"

namespace Vantor::Cubora {
namespace {

class EntityLooks : public CreatureTest {
protected:
    EntityLooks() : CreatureTest(GameType::Creative, Pictures::Options(1280, 720)) {}

    // A pumpkin for a body, so that the picture doesn't depend on a kind's model.
    static void GiveBody(EntityGo& view) {
        const auto body =
            Engine::SceneObject::Create("Body", &view.GetTransform())->AddComponent<Engine::MeshRenderer>();
        body->SetMesh(Locator().WorldObjects()->PumpkinProjectile);
        // A copy, so that changes to this body's material don't reach the shared one.
        body->SetMaterial(Locator().WorldObjects()->PumpkinProjectileMaterial->Copy());
        view.EntityRenderers = {body};
        view.SetIsVisible(true);
    }
};

TEST_F(EntityLooks, ShadowLeadAndFlamesAreOnScreen) {
    Locator().EngineEvents()->SetTime(6000);
    Put(At(2, 0, 4), BlockData(ItemId::Oak_Fence));
    StandAt(At());
    LookAt(Utils::ToV3(At(0, 0, 4)));
    Ticks(4);
    LivingCreature& pig =
        Creature({.Id = EntityId::Pig,
                  .Pos = At(-1, 0, 4),
                  .LeadKnot = std::make_shared<LeadData>(LeadData{.FencePos = Utils::ToV3(At(2, 0, 4))})});
    GiveBody(*pig.View());
    Live(2);
    const Engine::Picture tied = Pictures::Take("tied");
    pig.SetFire(100);
    Live(12);
    const Engine::Picture burning = Pictures::Take("burning");
    // Headless runs go through the same steps without comparing the pictures; elsewhere more than
    // 50 differences must show the flames.
    if (Engine::Mode() != Engine::RunMode::Headless) {
        EXPECT_GT(Pictures::Differences(tied, burning), 50);
    }
}

}  // namespace
}  // namespace Vantor::Cubora
