/*
 * Checks what happens between the player and other creatures or vehicles: blows in both
 * directions, the action button, the lead, and what death leaves behind. Meeting spawns an entity
 * near the start, and Face aims at it. A few ticks then let the game choose the entity and the
 * button that belongs to it. The last test stands apart in creative mode and needs no entity.
 */
#include "SurvivalPlay.h"
#include "entities/EntityData.h"
#include "entities/TemplateManager.h"
#include "entities/ai/SpawnManagerBase.h"
#include "frame/texts/UIElement.h"
#include "player/IArmor.h"
#include "player/PlayerLeashController.h"
#include "ui/hud/ActionButtonPanelOptions.h"

namespace Vantor::Cubora {

namespace {

struct Meeting : SurvivalPlay {
    // Gives the record a new Guid before spawning, because that is how the entity is found again.
    // Templates have to be loaded first, and the chunk of the place must exist.
    Entity& Spawn(EntityId kind, Vector3i place) {
        SpawnManagerBase& spawner = *Locator().SpawnManager();
        EntityData record{.Id = kind, .Pos = place};
        record.Guid = Guid::NewGuid();
        Until([] { return Locator().TemplateManager()->LoadCompleted.WasCalled(); });
        spawner.SpawnEntity(World().GetChunk(place), record);
        Ticks(3);
        return Engine::Need(spawner.GetEntity(record.Guid));
    }
    LivingCreature& Cow() { return dynamic_cast<LivingCreature&>(Spawn(EntityId::Cow, At(0, 0, 2))); }
    static void Face(const Entity& entity) { LookAt(entity.Position() + Engine::Vector3::Up * 0.3f); }
};

}  // namespace

TEST_F(Meeting, ATapHitsWithTheHeldWeaponOnceInTenTicksAndNotThroughAWall) {
    const auto sword = Give(ItemId::Wooden_Sword);
    const float sharp = sword->ItemProperties.Durability();
    LivingCreature& cow = Cow();
    const float healthy = cow.CurHealth();
    Face(cow);
    // The wall is three wide and two high and stands at z = 1, between the player at 0 and the cow
    // at 2.
    Fill(At(-1, 0, 1), At(1, 1, 1), ItemSet::GetItemClone(ItemId::Stone, 0)->MakeBlockData());
    Tap();
    EXPECT_EQ(cow.CurHealth(), healthy);

    Fill(At(-1, 0, 1), At(1, 1, 1), BlockDatas::AirBlock);
    Face(cow);
    Tap();
    // Comes within ten ticks of the first tap, so the damage and the wear of the sword are counted
    // once.
    Tap();
    EXPECT_EQ(cow.CurHealth(), healthy - Stats().Damage());
    EXPECT_EQ(sword->ItemProperties.Durability(), sharp - 1);
}

TEST_F(Meeting, TheActionButtonMilksAndTheMilkStaysInTheBackpack) {
    Give(ItemId::Bucket);
    Face(Cow());
    Ticks(2);
    const auto button = Player().ActionButtonPanelOptions();
    ASSERT_TRUE(button && button->Action);
    button->Action();
    EXPECT_TRUE(Owned(ItemId::Milk_Bucket) == 1 && Owned(ItemId::Bucket) == 0);
    StandAt(At(0, 0, -9));
    EXPECT_EQ(Player().ActionButtonPanelOptions()->UIElement, UIElement::None);
}

TEST_F(Meeting, TheActionButtonPassesOverWhoeverOffersNothing) {
    Entity& cow = Spawn(EntityId::Cow, At(0, 0, 2));
    Entity& boat = Spawn(EntityId::Boat, At(2, 0, 3));
    // With an empty hand the cow has nothing to offer. The boat must be chosen even when the
    // pointer is on the cow.
    for (const Entity* pointedAt : {&cow, &boat}) {
        Face(*pointedAt);
        Ticks(2);
        EXPECT_EQ(Player().EntitySelected(), &boat);
        EXPECT_EQ(Player().ActionButtonPanelOptions()->UIElement, UIElement::UseVehicleBoard);
    }
    // Hides the boat but not the cow, so nothing remains to be selected.
    Fill(At(1, 0, 2), At(3, 1, 2), ItemSet::GetItemClone(ItemId::Stone, 0)->MakeBlockData());
    Face(cow);
    Ticks(2);
    EXPECT_EQ(Player().EntitySelected(), nullptr);
}

TEST_F(Meeting, ThornsPrickTheAttackerWhoseBlowThrowsThePlayerBack) {
    const auto plate = Give(ItemId::Iron_Chestplate);
    plate->ItemProperties.Enchantment.Enchantments.push_back({3, EnchantmentType::Thorns});
    Player().Armor().EquipArmor(plate.get());
    LivingCreature& cow = Cow();
    const float healthy = cow.CurHealth();
    // Thorns strike by chance, so blows are repeated until one pricks, up to 20 times. Health is
    // refilled for each blow, and the 12 ticks let the protection after the previous one pass.
    for (int blow = 0; blow < 20 && cow.CurHealth() == healthy; blow++) {
        Stats().SetHealth(20);
        Body().ProduceImpact(2, Engine::Vector3::Back, nullptr, DamageType::Mob, &cow);
        Ticks(12);
    }
    EXPECT_LT(cow.CurHealth(), healthy);
    EXPECT_LT(Way().z, -0.2f);
}

TEST_F(Meeting, DeathLetsGoOfTheLeadAndItsExperienceCanBeFetched) {
    Give(ItemId::Lead);
    LivingCreature& cow = Cow();
    cow.DoUsableAction(Player().ItemInHand().get(), Player());
    ASSERT_EQ(Player().Leash().LeashedCreatures().size(), 1u);
    Stats().SetTotalExperience(27);  // level 3
    // Returning nine blocks away keeps him clear of the orb, so that his experience is seen to be
    // 0 before he fetches it.
    Player().PlayerData()->RespawnPosition = At(0, 0, -9);
    Hurt(30, DamageType::Lightning);
    Respawn();
    EXPECT_FALSE(cow.LeadKnot);
    // The lead may end up in the backpack or on the ground, but it must be there exactly once.
    EXPECT_EQ(Owned(ItemId::Lead) + Lying(ItemId::Lead), 1);
    EXPECT_EQ(Stats().TotalExperience(), 0);

    // Walks from z = -4 over the place of death and gathers the 7 * 3 = 21 points of level 3.
    StandAt(At(0, 0, -4));
    HoldKeys({'w'}, 20);
    Ticks(20);
    EXPECT_EQ(Stats().TotalExperience(), 21);
}

TEST_F(CreativePlay, ArmourThatFindsNoRoomFallsToTheGround) {
    Player().Armor().EquipArmor(Give(ItemId::Iron_Helmet).get());
    FillBackpack();
    Player().Armor().Disarm(ArmorType::Helmet);
    // Time enough to pick the helmet up again, which the full backpack has to prevent.
    Ticks(20);
    EXPECT_EQ(Lying(ItemId::Iron_Helmet), 1);
}

}  // namespace Vantor::Cubora
