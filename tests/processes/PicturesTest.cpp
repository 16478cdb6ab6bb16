/*
 * Builds a scene with flowing water and lava, a beacon and a lit portal, and takes pictures of it,
 * of a blast, of the beacon's panel and of the portal's partner. Hardly anything is asserted,
 * since the pictures are for the eye, and without a folder for them the test is skipped. The
 * journey comes last because it leaves the scene behind.
 */
#include "common/Utils.h"
#include "frame/events/IEngineEvents.h"
#include "processes/ProcessTest.h"
#include "support/Pictures.h"
#include "support/Screen.h"
#include "ui/LoadingScreenPanel.h"
#include "ui/UIManager.h"
#include "world/processes/ExplosionManager.h"
#include "world/processes/PortalManager.h"

namespace Vantor::Cubora {

class ProcessPictures : public ProcessTest {
protected:
    ProcessPictures() : ProcessTest(GameType::Creative, Pictures::Options(960, 540)) {}
    static void View(Vector3i from, Vector3i to) {
        StandAt(At() + from);
        LookAt(Utils::ToV3(At() + to));
    }
};

TEST_F(ProcessPictures, OfWaterBlastBeamAndPortal) {
    if (!Pictures::Folder()) GTEST_SKIP() << "only to be looked at";
    Locator().EngineEvents()->SetTime(4000);
    Fill({-4, 0, 9}, {-2, 2, 11}, Stone);
    Set(-3, 3, 10, Flowing_Water);
    Fill({4, 0, 9}, {5, 1, 10}, Stone);
    Set(4, 2, 9, Flowing_Lava);
    World().SimulateLiquidFlow();
    BuildBeacon({22, 2, 0}, 2);
    // Stands in the beam four cells above the beacon, close to where the camera is aimed at y 7.
    Set(22, 6, 0, Glass, 15);
    BuildFrame({-2, 0, -9});
    Locator().PortalManager()->ActivatePortal(At(-1, 1, -9));
    // A pillar three high to stand on, since the first view is taken from y 3.
    Fill({0, 0, -2}, {0, 2, -2}, Stone);
    Ticks(90);

    View({0, 3, -2}, {0, 0, 9});
    Pictures::Take("Flow");
    LookAt(Utils::ToV3(At(22, 7, 0)));
    Pictures::Take("Beam");
    View({3, 0, -3}, {0, 2, -9});
    Pictures::Take("Portal");
    View({-10, 0, -5}, {-19, 0, -5});
    Locator().ExplosionManager()->ActivateController().Explosion(Utils::ToV3(At(-19, 0, -5)), 4);
    Ticks(5);
    Pictures::Take("Blast");

    Give(Emerald, 3);
    View({20, 1, 0}, {22, 2, 0});
    Tap();
    EXPECT_TRUE(Screen::Tap("Primary/JumpBoost"));
    Pictures::Take("BeaconPanel");
    Screen::Escape();

    StandAt(At(-1, 1, -9));
    // The partner may be listed before its land is there, and the loading screen would cover the
    // picture, so both are waited for.
    Until([] { return Locator().PortalManager()->Portals().size() == 2 && MissingChunks() == 0; });
    Until([] { return !UIManager::Instance().LoadingScreenPanel().IsOpen(); });
    const Vector3i partner = Locator().PortalManager()->Portals()[1].Position;
    StandAt(partner + Vector3i(2, 0, -4));
    LookAt(Utils::ToV3(partner + Vector3i::Up * 2));
    Pictures::Take("PartnerPortal");
}

}  // namespace Vantor::Cubora
