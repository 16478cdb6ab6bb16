/*
 * Plays through what a player can see of itself and takes a picture after each change, in first
 * person and from outside. Each picture must differ from the one before it in the same test, so
 * the order of the shots is part of the check. Without graphics the same scenes still run but
 * nothing is compared, except in the test of the red flash, which is skipped.
 */
#include "avatar/AvatarTest.h"
#include "player/IArmor.h"
#include "player/avatar/CubeCursor.h"
#include "support/Pictures.h"

namespace Vantor::Cubora {

// Everything that a player sees of itself changes the picture. With PICTURES set they are kept to be looked at.
class AvatarPictures : public AvatarTest {
protected:
    AvatarPictures() : AvatarTest(GameType::Creative, Pictures::Options(960, 540)) {}

    // Only the last frame is drawn.
    void Shot(const std::string& name, int frames = 5) {
        // The frames before the picture only move the animations on, so the camera is off to save
        // drawing them.
        Rig().MainCamera()->SetEnabled(false);
        Frames(frames);
        Rig().MainCamera()->SetEnabled(true);
        Engine::Picture picture = Pictures::Take(name);
        // The first shot of a test has nothing to be compared with, as each test gets a fresh
        // fixture.
        if (Engine::Graphics::Active() && !_last.pixels.empty()) {
            EXPECT_GT(Pictures::Differences(picture, _last), 0) << name;
        }
        _last = std::move(picture);
    }
    // Neighbours in this list must look different in the hand, or the second one's shot fails.
    void HoldEach(const std::string& view) {
        for (const ItemId id : {ItemId::Crafting_Table, ItemId::Glass, ItemId::Iron_Pickaxe, ItemId::Iron_Axe,
                                ItemId::Diamond_Sword, ItemId::Apple, ItemId::Torch, ItemId::Fishing_Rod,
                                ItemId::Trident, ItemId::Shield, ItemId::Crossbow, ItemId::Bow}) {
            Take(id);
            Shot(view + "-held-" + std::to_string(int(id)), 8);
        }
    }
    // Ends each animation before the next item is taken, so that no pose carries over into the
    // following shot. The shield put on near the end stays on afterwards.
    void Act(const std::string& view) {
        Take(ItemId::Bow);
        Hands().PlayBowShootAnimation(true, 1);
        Shot(view + "-act-bow");
        Hands().PlayBowShootAnimation(false, 0);
        Take(ItemId::Crossbow);
        Hands().PlayCrossbowShootAnimation(
            {.isArming = true, .duration = 1.25f, .projectile = ItemSet::GetItemClone(ItemId::Arrow, 0)});
        // At 14 frames, about 0.47 of the 1.25 seconds, the crossbow is caught halfway through
        // arming.
        Shot(view + "-act-crossbow", 14);
        // Empty options stop the arming.
        Hands().PlayCrossbowShootAnimation({});
        Take(ItemId::Trident);
        Hands().PlayTridentShootAnimation(true);
        Shot(view + "-act-trident", 16);
        Hands().PlayTridentShootAnimation(false);
        Take(ItemId::Apple);
        Hands().PlayEatAnimation(true);
        Shot(view + "-act-eat", 10);
        Hands().PlayEatAnimation(false);
        Take(ItemId::Iron_Pickaxe);
        Hands().PlayDigAnimation(true);
        Shot(view + "-act-dig", 12);
        Hands().PlayDigAnimation(false);
        Take(ItemId::Shield);
        // Sneaking is what raises the shield.
        Player().EnableSneaking(true);
        Shot(view + "-act-shield-right", 10);
        Take(ItemId::Diamond_Sword);
        // With the sword in the right hand, the shield goes on as armour and shows at the left.
        Player().Armor().EquipArmor(ItemSet::GetItemClone(ItemId::Shield, 0).get(), {.fromSave = true});
        Shot(view + "-act-shield-left");
        Player().EnableSneaking(false);
        Shot(view + "-act-shield-lowered");
    }
    // A long lens, from the front and a little from the side.
    static void LookAtTheBody() {
        Settings().SetCamType(int(CamType::SC));
        Engine::Transform& lens = Rig().MainCamera()->GetTransform();
        lens.SetLocalPosition({-2, -0.2f, 2.6f});
        lens.SetLocalEulerAngles({8, 40, 0});
    }

private:
    // The picture before, kept even when a comparison has failed, so that one failure does not
    // drag the next along.
    Engine::Picture _last;
};

TEST_F(AvatarPictures, FirstPerson) {
    Player().TakeItemInHand(nullptr);
    Shot("first-empty");
    // A block at head height, two cells ahead, for the cursor to lie on.
    Put(At(0, 1, 2), BlockData(ItemId::Stone));
    const auto cursor = Engine::Instantiate(Engine::Assets::Load<CubeCursor>("Player/CubeCursor"));
    cursor->Show(At(0, 1, 2), BlockData(ItemId::Stone));
    Shot("first-cursor");
    Settings().SetBlockDestructionIndicator(false);
    cursor->Dig(true, 1, {});
    // The cracks need some frames of digging before they show.
    Shot("first-cracks", 22);
    cursor->Hide();
    Rig().Ignite(true);
    Shot("first-burning");
    Rig().Ignite(false);
    // Takes the block away again, so that nothing stands behind the items held next.
    Put(At(0, 1, 2), BlockData(ItemId::Air));
    HoldEach("first");
    Act("first");
    Settings().SetAlwaysNight(true);
    Take(ItemId::Torch);
    Shot("first-torch-at-night", 40);
    // Sand in the cells of both head and feet.
    Put(At(0, 1, 0), BlockData(ItemId::Sand));
    Put(At(), BlockData(ItemId::Sand));
    Shot("first-buried");
}

TEST_F(AvatarPictures, ABlowReddensWhateverTheHandHolds) {
    // Without graphics there are no pixels to count.
    if (!Engine::Graphics::Active()) GTEST_SKIP() << "needs pictures";
    const auto red = [](const std::string& name = "") {
        // Counts clearly red pixels: 200, 60, 60 is one, as 200 is more than 140, while 120, 60,
        // 50 is not.
        return std::ranges::count_if(Pictures::Take(name).pixels, [](auto p) { return p.r > p.g + p.b + 20; });
    };
    for (const ItemId id : {ItemId::Dirt, ItemId::Glass, ItemId::Trident, ItemId::Iron_Sword}) {
        Take(id);
        Frames(20);
        // Counted for each item anew, since some items bring reddish pixels of their own.
        const auto before = red();
        View().PlayBlinkOnHit();
        EXPECT_GT(red("first-hurt-" + std::to_string(int(id))), before + 50) << int(id);
        // Twenty frames later the flash must have faded, back to within 10 pixels of the count
        // before.
        Frames(20);
        EXPECT_NEAR(red(), before, 10) << int(id);
    }
}

TEST_F(AvatarPictures, ThirdPerson) {
    Choose(CamType::TPC);
    Shot("third-behind");
    LookAtTheBody();
    HoldEach("third");
    Act("third");
    // Undoes the long lens, so the camera sits at its usual place again.
    Rig().MainCamera()->GetTransform().SetLocalPosition({});
    Rig().MainCamera()->GetTransform().SetLocalEulerAngles({});
    Shot("third-selfie");
    Rig().MoveCameraAroundPlayer();
    Shot("third-spiral", 90);
}

TEST_F(AvatarPictures, BothBodiesInMotionAndInArmour) {
    for (const int gender : {1, 0}) {
        const std::string body = gender ? "boy" : "girl";
        // The first body is the one the game starts with. The other needs a restart, which also
        // takes off the armour of the first.
        if (gender == 0) {
            Settings().SetGender(gender);
            Settings().SetSavedSkinId(gender, 1);
            PlayAgain();
        }
        LookAtTheBody();
        // The key stays down through all four shots, while running, sneaking and flying are added
        // one after the other.
        Engine::Input::PressKey('w');
        Shot(body + "-walk", 18);
        Player().EnableRun(true);
        Shot(body + "-run", 15);
        Player().EnableSneaking(true);
        Shot(body + "-sneak", 15);
        Player().EnableFly(true);
        Shot(body + "-fly", 30);
        Engine::Input::ReleaseKey('w');
        Player().EnableFly(false);
        // Each material replaces the one before it on all four pieces; only the last, on the
        // second body, is enchanted.
        for (const ItemMaterial material :
             {ItemMaterial::Leather, ItemMaterial::Iron, ItemMaterial::Golden, ItemMaterial::Dimond}) {
            for (const ArmorType piece :
                 {ArmorType::Helmet, ArmorType::Chestplate, ArmorType::Leggings, ArmorType::Boots})
                View().EnableArmor(piece, material, {.enchanted = material == ItemMaterial::Dimond && gender == 0});
            Shot(body + "-armour-" + std::to_string(int(material)), 25);
        }
    }
}

}  // namespace Vantor::Cubora
