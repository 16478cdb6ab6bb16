#include "ContainerTest.h"
#include "crafting/CraftManager.h"
#include "engine/particles/ParticleSystem.h"
#include "world/render/Particle.h"

namespace Vantor::Cubora {

namespace {

class Cooking : public ContainerTest {
protected:
    static void Run(auto& entity, int ticks) {
        for (int i = 0; i < ticks; i++) entity->OnTick(Locator().EngineEvents()->Time());
    }
    static std::shared_ptr<Furnace> Loaded(int x, ItemId ingredient, int count, ItemId fuel, int units = 1) {
        auto furnace = BuildFurnace(At(x, 0, 4));
        furnace->AddIngredientInternal(*Stack(ingredient, 1, ingredient == ItemId::Sponge), count, false);
        furnace->AddFuelInternal(*Stack(fuel), units, false);
        return furnace;
    }
    static std::vector<Particle*> Effects(ParticleType type) {
        std::vector<Particle*> shown;
        for (const auto& effect : Engine::Scenes::FindAll<Particle>())
            if (effect->ParticleType == type && effect->IsActive()) shown.push_back(effect.Get());
        return shown;
    }
};

}  // namespace

TEST_F(Cooking, OneCoalSmeltsEightAndTheFurnaceShowsIt) {
    auto furnace = Loaded(0, ItemId::Iron_Ore, 12, ItemId::Coal);
    Ticks(3);
    EXPECT_EQ(CellAt(furnace->WorldPos()).ItemId(), ItemId::Burning_Furnace);
    EXPECT_EQ(Effects(ParticleType::BurningFurnace).size(), 1u);
    Run(furnace, 1599 - furnace->CookingTick());
    EXPECT_EQ(Count(furnace->Product()), 7);
    Ticks(4);
    EXPECT_EQ(Count(furnace->Product()), 8);
    EXPECT_EQ(furnace->CookingTick(), 0);
    EXPECT_EQ(CellAt(furnace->WorldPos()).ItemId(), ItemId::Furnace);
    EXPECT_TRUE(Effects(ParticleType::BurningFurnace).empty());

    furnace->FillItemSlot(Stack(ItemId::Iron_Ingot, 10), FurnaceSlot::Product);
    furnace->TakeProduct(Player());
    EXPECT_EQ(Owned(ItemId::Iron_Ingot), 10);
    EXPECT_EQ(Stats().TotalExperience(), 7);
}

TEST_F(Cooking, NothingInTheFuelSlotsIsLost) {
    auto twoFuels = Loaded(0, ItemId::Iron_Ore, 1, ItemId::Coal, 5);
    twoFuels->AddFuelInternal(*Stack(ItemId::Stick), 3, false);
    twoFuels->AddFuelInternal(*Stack(ItemId::Wood), 2, false);
    twoFuels->TakeFuel(Player());
    Ticks(3);
    EXPECT_EQ(Owned(ItemId::Coal), 4);
    EXPECT_EQ(Owned(ItemId::Wood), 2);
    EXPECT_EQ(Lying(ItemId::Stick), 3);
    EXPECT_TRUE(twoFuels->IsFurnaceActive());

    auto lava = Loaded(4, ItemId::Sponge, 1, ItemId::Lava_Bucket);
    EXPECT_EQ(lava->BurningTick(), 20000);
    EXPECT_EQ(lava->AdditionalFuel()->ItemId, ItemId::Bucket);
    Run(lava, 200);
    EXPECT_EQ(lava->AdditionalFuel()->ItemId, ItemId::Water_Bucket);

    auto drained = Loaded(8, ItemId::Iron_Ore, 1, ItemId::Coal, 5);
    drained->AddFuelInternal(*Stack(ItemId::Bucket), 1, false);
    const auto hopper = BuildHopper(drained->WorldPos() + Vector3i::Down);
    Ticks(10);
    EXPECT_EQ(hopper->ItemAvailable(ItemId::Bucket), 1);
    EXPECT_EQ(Count(drained->Fuel()), 4);
}

TEST_F(Cooking, FurnacesAndStandsCatchUpWithTheTimeTheyWereAway) {
    Loaded(0, ItemId::Iron_Ore, 3, ItemId::Stick, 3);
    Loaded(2, ItemId::Iron_Ore, 64, ItemId::Lava_Bucket);
    const auto& recipe = *CraftManager::Instance().GetPotionRecipes().front();
    auto stand = Build<BrewingStand>(ItemId::Brewing_stand, At(4, 0, 4));
    stand->Add(BrewingSlot::RightBottle, nullptr, *recipe.Bottle(), 1);
    stand->Add(BrewingSlot::Ingredient, nullptr, *recipe.Ingridient(), 2);
    const int64_t begun = Locator().EngineEvents()->Time();
    TravelTo(At(300));
    Until([&] { return !World().GetChunk(At(0, 0, 4)) && !World().GetChunk(At(4, 0, 4)); });
    Locator().EngineEvents()->AddTime(2000);
    TravelTo(At());

    EXPECT_EQ(Count(Tiles().GetFurnace(At(0, 0, 4))->Product()), 1);
    EXPECT_EQ(CellAt(At(0, 0, 4)).ItemId(), ItemId::Furnace);
    const auto lava = Tiles().GetFurnace(At(2, 0, 4));
    EXPECT_NEAR(Count(lava->Product()) * 200 + lava->CookingTick(), Locator().EngineEvents()->Time() - begun, 3);
    stand = Tiles().GetBrewingStand(At(4, 0, 4));
    EXPECT_TRUE(stand->RightBottle()->IsSameItem(*recipe.GetOutputItem()));
    EXPECT_EQ(Count(stand->Ingredient()), 1);
}

TEST_F(Cooking, AStandBrewsInFourHundredTicksUnlessItIsDisturbed) {
    const auto& recipe = *CraftManager::Instance().GetPotionRecipes().front();
    auto stand = Build<BrewingStand>(ItemId::Brewing_stand, At(0, 0, 4));
    stand->Add(BrewingSlot::MiddleBottle, nullptr, *Stack(ItemId::Stone), 1);
    for (BrewingSlot slot : {BrewingSlot::LeftBottle, BrewingSlot::RightBottle})
        stand->Add(slot, nullptr, *recipe.Bottle(), 1);
    stand->SetAdditionalData();
    EXPECT_EQ(CellAt(stand->WorldPos()).AdditionalData(), 5);

    stand->Add(BrewingSlot::Ingredient, nullptr, *recipe.Ingridient(), 1);
    Run(stand, 100);
    stand->Take(BrewingSlot::Ingredient, &Player());
    stand->Add(BrewingSlot::Ingredient, &Player(), *Player().Backpack().GetItems().back(), 1);
    Run(stand, 300);
    stand->Take(BrewingSlot::RightBottle, &Player());
    Run(stand, 99);
    EXPECT_TRUE(stand->Ingredient());
    Run(stand, 1);
    EXPECT_FALSE(stand->Ingredient());
    EXPECT_TRUE(stand->LeftBottle()->IsSameItem(*recipe.GetOutputItem()));
    EXPECT_NE(stand->LeftBottle(), recipe.GetOutputItem());
}

TEST_F(Cooking, ACampfireCooksFourAndGoesOutByShovelOrWater) {
    Give(ItemId::Campfire);
    LookAt(At(0, -1, 3));
    Tap();
    const Vector3i place = At(0, 0, 3);
    const auto fire = Tiles().GetCampfire(place);
    ASSERT_TRUE(fire && fire->Lit());
    Give(ItemId::Raw_Beef, 6);
    for (int i = 0; i < 5; i++) fire->Use(Player());
    EXPECT_EQ(Owned(ItemId::Raw_Beef), 2);
    fire->OnTick(Locator().EngineEvents()->Time() + 599);
    EXPECT_EQ(Lying(ItemId::Steak), 0);
    fire->OnTick(Locator().EngineEvents()->Time() + 600);
    EXPECT_EQ(Lying(ItemId::Steak), 4);

    Put(place + Vector3i::Down, BlockData(ItemId::Hay_Bale));
    Ticks(3);
    EXPECT_EQ(Effects(ParticleType::SignalSmoke).at(0)->ParticleSystem->startLifetime.max, 25);

    fire->Use(Player());
    Give(ItemId::Iron_Shovel);
    EXPECT_TRUE(fire->Use(Player()));
    EXPECT_EQ(Lying(ItemId::Raw_Beef), 1);
    EXPECT_EQ(CellAt(place).AdditionalData(), 1);
    Give(ItemId::Flint_and_Steel);
    EXPECT_TRUE(fire->Use(Player()) && fire->Lit());

    Put(place + Vector3i::Up, BlockData(ItemId::Flowing_Water));
    Ticks(3);
    fire->Use(Player());
    EXPECT_FALSE(fire->Lit());
    EXPECT_TRUE(Effects(ParticleType::SignalSmoke).empty());
}

TEST_F(Cooking, ATorchBurnsAgainTomorrowAndNotOnceItIsDug) {
    Give(ItemId::Torch);
    LookAt(At(0, -1, 3));
    Tap();
    PlayAgain();
    EXPECT_EQ(Effects(ParticleType::Torch).size(), 1u);
    Break(At(0, 0, 3));
    EXPECT_TRUE(Effects(ParticleType::Torch).empty());
}

}  // namespace Vantor::Cubora
