/*
 * Plays an avatar through what it can hold, wear and suffer: arms shown in first person, items in
 * both views, shields, the light of a torch, skins, death and jumping. Each test changes the
 * avatar through Take, the settings or the player, and then reads the result from its hands, view
 * or body. MortalAvatar repeats the setup in Survival for the tests that need health and
 * exhaustion.
 */
#include "avatar/AvatarTest.h"
#include "player/IArmor.h"
#include "player/IPlayerStats.h"
#include "player/avatar/SkinsManager.h"

namespace Vantor::Cubora {

using HandsPlay = AvatarTest;

TEST_F(HandsPlay, WhatIsHeldDecidesWhichArmsShow) {
    const struct {
        ItemId item;
        bool showHands, right, left;
    } cases[] = {{ItemId::Iron_Pickaxe, true, true, false},
                 {ItemId::Stone, true, false, false},
                 {ItemId::Trident, true, false, false},
                 {ItemId::Bow, true, true, true},
                 {ItemId::Bow, false, false, false}};
    // The cases share one avatar, so each must undo what the one before it showed. The bow comes
    // last with showHands off, which has to hide two arms that were just visible.
    for (const auto& [item, showHands, right, left] : cases) {
        Take(item);
        Settings().SetShowHands(showHands);
        EXPECT_EQ(Hands().FpHand().RightHand()->Enabled(), right) << int(item);
        EXPECT_EQ(Hands().FpHand().LeftHand()->Enabled(), left) << int(item);
    }
}

TEST_F(HandsPlay, EveryItemCanBeHeldInBothViews) {
    for (const CamType type : {CamType::FPC, CamType::TPC}) {
        Choose(type);
        for (const auto& item : ItemSet::GetAllItems()) {
            // The hand gets a clone, so the set being iterated keeps its own item.
            Hands().SetItem(item->Clone());
            ASSERT_TRUE(
                Player().Hand()->HandItemRenderer()->GetTransform().IsChildOf(Player().Hand()->HandItemHolder().Get()));
        }
    }
}

TEST_F(HandsPlay, SneakingRaisesTheLeftShieldAndThenTheRight) {
    ShieldController& shields = Hands().ShieldController();
    const auto right = Take(ItemId::Shield);
    // The left shield is a clone with its own durability, so wear read from right below belongs to
    // the right shield alone.
    shields.TryEquipShield(ShieldType::ShieldLeft, right->Clone());
    Player().EnableSneaking(true);
    EXPECT_TRUE(shields.IsActivated(ShieldType::ShieldLeft));
    EXPECT_FALSE(shields.IsActivated(ShieldType::ShieldRight));
    // Sneaking is still on here. Taking away the left shield must raise the right one without a
    // second key press.
    shields.UnequipShield(ShieldType::ShieldLeft);
    EXPECT_TRUE(shields.IsActivated(ShieldType::ShieldRight));

    const float whole = right->ItemProperties.Durability();
    // With the player facing forward, a blow along Left gets past the shield, while those along
    // Back are stopped. The three calls together cost 11 durability, which is why the whole value
    // is read first.
    EXPECT_FALSE(shields.CheckNegateDamage(9, Vector3::Forward, Vector3::Left));
    EXPECT_TRUE(shields.CheckNegateDamage(3.9f, Vector3::Forward, Vector3::Back));
    EXPECT_TRUE(shields.CheckNegateDamage(10.5f, Vector3::Forward, Vector3::Back));
    EXPECT_EQ(right->ItemProperties.Durability(), whole - 11);
}

TEST_F(HandsPlay, ATorchLightsTheSurroundingsUntilItIsPutAway) {
    Take(ItemId::Torch);
    Frames(2);
    EXPECT_GT(Engine::Shader::GlobalVector("_DynamicLighting").w, 0);
    Take(ItemId::Stone);
    EXPECT_EQ(Engine::Shader::GlobalVector("_DynamicLighting").w, 0);
}

TEST_F(HandsPlay, EverySkinHasItsPicturesAndAnUnknownOneIsTheFirst) {
    const SkinsManager& skins = *Locator().SkinsManager();
    for (const auto* table : {&skins.SkinDatasBoy(), &skins.SkinDatasGirl()}) {
        EXPECT_EQ(table->size(), 6u);
        for (const auto& [id, skin] : *table) EXPECT_TRUE(skin->Texture() && skin->Preview() && skin->Export()) << id;
    }
    // No skin has the id 99, so the body must fall back to skin 0. The world is entered again
    // because the saved id is to be picked up on arrival.
    Settings().SetSavedSkinId(1, 99);
    PlayAgain();
    EXPECT_EQ(View().Allbody()->SharedMaterial()->MainTexture(),
              Locator().SkinsManager()->SkinDatasBoy().at(0)->Texture());
    EXPECT_TRUE(View().ShowClothRequired());
}

class MortalAvatar : public AvatarTest {
protected:
    MortalAvatar() : AvatarTest(GameType::Survival) {}
};

TEST_F(MortalAvatar, TheBodyFallsVanishesAndComesBack) {
    bool fallen = false;
    // The handler writes to a local variable, so the test has to wait for the end of the fall
    // before it returns.
    Body().DeathAnimPlayingFinished.Add([&] { fallen = true; });
    Player().PlayerStats()->SetHealth(0);
    Until([&] { return fallen; });
    EXPECT_FALSE(View().Allbody()->Enabled());
    // The camera rig has to be attached again before the player is resurrected.
    Until([] { return !Rig().IsDetached(); });
    Player().Resurrect();
    Until([] { return View().Allbody()->Enabled(); });
    Frames(30);
    EXPECT_TRUE(Hands().FpHand().RightHand()->Enabled());
    const Vector3 start = Body().Position();
    Press('w', 10);
    EXPECT_GT(Distance(Body().Position(), start), 1);
}

TEST_F(MortalAvatar, AHeldJumpButtonTiresOnlyByItsLeaps) {
    Press(Engine::Key::Space);
    // The first leap must be over before its cost is read, or the measure for the second would be
    // too small.
    Frames(40);
    const float oneLeap = Player().PlayerStats()->Exhaustion();
    EXPECT_GT(oneLeap, 0);
    // Space stays down for ten frames here, yet the total may grow by one leap's cost, to twice
    // oneLeap. Charging for each frame held would exceed that.
    Press(Engine::Key::Space, 10);
    EXPECT_NEAR(Player().PlayerStats()->Exhaustion(), 2 * oneLeap, 0.001f);
}

}  // namespace Vantor::Cubora
