/*
 * Checks a beacon from two sides: chosen and paid for on its panel, and switched on through the
 * manager. The beacon and its effects on the player are worked out as ticks pass, so a change is
 * followed by a wait before the results are read.
 */
#include "entities/effects/IEffectManager.h"
#include "items/potions/Potion.h"
#include "processes/ProcessTest.h"
#include "support/Screen.h"
#include "ui/inventory/slots/SurvivalItemsPanel.h"
#include "world/processes/IBeaconManager.h"

namespace Vantor::Cubora {

class Beacons : public ProcessTest {
protected:
    static Vector3iD Top() { return {At(0, 4, 8), 0}; }
    static BeaconInfo Info() { return Locator().BeaconManager()->GetBeaconInfo(Top()).value(); }
    static int StrengthOf(PotionType type) {
        for (const auto& potion : Body().Effects()->Potions())
            if (potion->PotionType() == type && !potion->Disposed()) return potion->Lvl();
        return 0;
    }
    static void PayFromTheList() {
        ASSERT_TRUE(Screen::Tap((*Engine::Scenes::FindFirst<SurvivalItemsPanel>())[0].GetObject()));
    }
};

TEST_F(Beacons, GiveWhatWasChosenOnThePanelAlsoAfterReturning) {
    BuildBeacon({0, 4, 8}, 4);
    Ticks(82);
    ASSERT_EQ(Info().Level, 4);
    Give(Emerald, 2);
    StandAt(At(0, 3, 6));
    LookAt(Top().Pos, Vector3i::Back);
    Tap();
    ASSERT_TRUE(Screen::Tap("Primary/Strength"));
    ASSERT_TRUE(Screen::Tap("Secondary/Regeneration"));
    ASSERT_TRUE(Screen::Tap("EnableButton"));
    EXPECT_FALSE(Info().Enabled) << "unpaid";
    // The button spends the first emerald, the second stays in the panel until Escape hands it
    // back: 2 owned, then 0, then 1.
    PayFromTheList();
    ASSERT_TRUE(Screen::Tap("EnableButton"));
    PayFromTheList();
    EXPECT_EQ(Owned(Emerald), 0);
    Screen::Escape();
    EXPECT_EQ(Owned(Emerald), 1) << "what wasn't spent comes back";
    EXPECT_EQ(World().GetBlockData(Top().Pos).AdditionalData(), 207);

    PlayAgain();
    // Clears what the player may have kept, so that the strengths below must come from the beacon
    // itself.
    Body().Effects()->ResetAllEffects();
    Ticks(82);
    EXPECT_EQ(StrengthOf(PotionType::Strength), 1);
    EXPECT_EQ(StrengthOf(PotionType::Regeneration), 1);
}

TEST_F(Beacons, FollowTheirPyramidAndTheirSky) {
    using enum BeaconEffectType;
    BuildBeacon({0, 4, 8}, 4);
    Ticks(82);
    ASSERT_TRUE(Locator().BeaconManager()->EnableBeacon(Top(), Speed, Speed));
    Ticks(82);
    EXPECT_EQ(StrengthOf(PotionType::Swiftness), 2);

    // A corner of the second layer: under the top at y 4 the layers lie at y 3, 2, 1 and 0 and
    // reach 1, 2, 3 and 4 cells out. Just the first stays whole, so the level falls from 4 to 1.
    Set(2, 2, 10, Stone);
    StandAt(At(12, 0, -1));
    Ticks(82);
    EXPECT_EQ(Info().Level, 1);
    EXPECT_EQ(Info().SecondaryEffect, None);
    Body().Effects()->ResetAllEffects();
    Ticks(82);
    EXPECT_EQ(StrengthOf(PotionType::Swiftness), 0) << "21 blocks away";

    Set(0, 60, 8, Stone);
    Ticks(82);
    EXPECT_FALSE(Info().Assembled || Info().Enabled);
    Set(0, 4, 8, Air);
    Ticks(1);
    EXPECT_TRUE(Locator().BeaconManager()->GetBeacons().empty());
}

TEST(BeaconState, NoByteIsHarmful) {
    // Counts in an int, since a uint8_t would wrap from 255 to 0 and the loop would not end.
    for (int state = 0; state < 256; state++) {
        BeaconParameters beacon = BeaconParameters::DecodeState(uint8_t(state));
        beacon.SetLevel(beacon.Level);
        for (const auto& effect : beacon.GetEffects()) EXPECT_TRUE(effect) << state;
    }
}

}  // namespace Vantor::Cubora
