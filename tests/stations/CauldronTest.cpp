/*
 * Checks a cauldron as a store of level, colour and potion: how dyes mix, what each held item
 * trades with it, what it does to a player standing inside, and what rain adds. The fixture builds
 * one pot near the player, and the tests write contents straight into it with SetContent, so each
 * case starts from a known state. Water and Brew spell out the contents, for the start as well as
 * for the expected end.
 */
#include "StationTest.h"
#include "environment/WeatherController.h"
#include "items/potions/Potion.h"
#include "shared/types/DevicePerformance.h"
#include "tileentities/Cauldron.h"

namespace Vantor::Cubora {

namespace {

class Cauldrons : public StationTest {
protected:
    // Weather is for fast devices.
    Cauldrons() { Engine::Preferences::SetInt("PerformanceAfterTests", int(DevicePerformance::High)); }

    static Vector3i Place() { return At(0, 0, 2); }
    static Cauldron& Pot() { return *Tiles().GetCauldron(Place()); }

    void SetUp() override {
        StationTest::SetUp();
        StandAt(At());
        Build(ItemId::Cauldron, Place());
        // The rows below write an empty pot as {}, which works because a newly built one equals
        // the default content.
        ASSERT_EQ(Pot().Content(), CauldronContent{});
    }
};

constexpr uint8_t Swiftness = uint8_t(PotionType::Swiftness);

CauldronContent Water(uint8_t level, uint8_t colour = 0) {
    return {.Level = level, .CustomColor = colour, .PotionId = 0};
}

// The colour is derived from the potion's own colour, so a pot with a brew never compares equal to
// one that has the right potion but a stale tint.
CauldronContent Brew(uint8_t level) {
    return {.Level = level,
            .CustomColor = Cauldron::GetColor(int(Potion::GetColor(PotionType::Swiftness))),
            .PotionId = Swiftness};
}

}  // namespace

TEST(CauldronColours, MixButNeverIntoLava) {
    // A colour holds two dyes, one in each hex digit, and the first dye fills both. Later the
    // digit that differs from the new dye gives way: 0x35 plus 5 is 0x55, and 0x35 plus 3 is 0x33.
    EXPECT_EQ(Cauldron::MixColor(0, 3), 0x33);
    EXPECT_EQ(Cauldron::MixColor(0x33, 5), 0x35);
    EXPECT_EQ(Cauldron::MixColor(0x35, 5), 0x55);
    EXPECT_EQ(Cauldron::MixColor(0x35, 3), 0x33);
    // 4 and 0 would also fit as 0x40, but that is 64, the value that stands for lava in the bucket
    // row below, so the digits are swapped.
    EXPECT_EQ(Cauldron::MixColor(0x44, 0), 0x04);
}

TEST_F(Cauldrons, TradeWithTheHand) {
    using enum ItemId;
    struct Row {
        CauldronContent Before;
        ItemId Held;
        int Count;
        uint8_t Decor;
        CauldronContent After;
        std::vector<std::tuple<ItemId, int, int>> Owned;  // kind, decor, count
    };
    // Level 3 is full. Arrows use one level for up to 16: 20 arrows take Brew(3) down to Brew(1),
    // and 40 arrows on Brew(1) give 16 tipped and 24 plain. A full pot does more than three times
    // 16, as all 60 are tipped. Dye with decor 1 colours the water 0xEE, and a second one of the
    // same kind is not used up.
    const Row rows[] = {
        {{}, Water_Bucket, 1, 0, Water(3), {{Bucket, 0, 1}}},
        {Water(3), Water_Bucket, 1, 0, Water(3), {{Water_Bucket, 0, 1}}},
        {Water(1), Lava_Bucket, 1, 0, {}, {{Bucket, 0, 1}}},
        {Water(2), Bucket, 1, 0, Water(2), {{Bucket, 0, 1}}},
        {Water(3, 64), Bucket, 2, 0, {}, {{Bucket, 0, 1}, {Lava_Bucket, 0, 1}}},
        {Water(1), Glass_Bottle, 1, 0, {}, {{ItemId::Potion, 0, 1}}},
        {Water(3, 64), Glass_Bottle, 1, 0, Water(3, 64), {{Glass_Bottle, 0, 1}}},
        {Water(2), Dye, 2, 1, Water(2, 0xEE), {{Dye, 1, 1}}},
        {Water(2, 0xEE), Dye, 2, 1, Water(2, 0xEE), {{Dye, 1, 2}}},
        {Brew(2), Dye, 1, 1, Brew(2), {{Dye, 1, 1}}},
        {Brew(2), ItemId::Potion, 1, Swiftness, Brew(3), {{Glass_Bottle, 0, 1}}},
        {Brew(3), ItemId::Potion, 1, Swiftness, Brew(3), {{ItemId::Potion, Swiftness, 1}}},
        {Water(2), ItemId::Potion, 1, Swiftness, {}, {{Glass_Bottle, 0, 1}}},
        {Brew(2), Glass_Bottle, 1, 0, Brew(1), {{ItemId::Potion, Swiftness, 1}}},
        {Water(3), Arrow, 5, 0, Water(3), {{Arrow, 0, 5}}},
        {Brew(3), Arrow, 10, 0, Brew(2), {{Arrow, Swiftness, 10}}},
        {Brew(3), Arrow, 20, 0, Brew(1), {{Arrow, Swiftness, 20}}},
        {Brew(1), Arrow, 40, 0, {}, {{Arrow, 0, 24}, {Arrow, Swiftness, 16}}},
        {Brew(2), Arrow, 40, 0, {}, {{Arrow, 0, 8}, {Arrow, Swiftness, 32}}},
        {Brew(3), Arrow, 60, 0, {}, {{Arrow, Swiftness, 60}}},
    };
    for (const Row& row : rows) {
        SCOPED_TRACE(testing::Message() << "row " << &row - rows);
        Player().Backpack().ClearInventory();
        Pot().SetContent(row.Before);
        Give(row.Held, row.Count, row.Decor);
        Use(Place(), Vector3i::Back);
        EXPECT_EQ(Pot().Content(), row.After);
        // The block cell carries level and colour too, and must follow the pot after every trade.
        EXPECT_EQ(Cell(Place()).AdditionalData(), row.After.Level);
        EXPECT_EQ(Cell(Place()).ContentData(), row.After.CustomColor);
        std::vector<std::tuple<ItemId, int, int>> owned;
        for (const auto& stack : Player().Backpack().GetItems())
            owned.emplace_back(stack->ItemId, stack->DecorId, stack->StackCount());
        // The comparison is ordered, so Owned lists plain arrows before tipped ones, as they lie
        // in the backpack.
        EXPECT_EQ(owned, row.Owned);
    }
}

TEST_F(Cauldrons, PutOutOrBurnWhoStandsInThem) {
    Pot().SetContent(Water(3, 0x33));
    StandAt(At(0, 0, 1));
    LookAt(Place());
    Ticks(3);
    Picture("Cauldron");
    StandAt(Place());
    Body().SetFire(100);
    Ticks(3);
    // Without this check the player could burn on merely because he stands beside the pot.
    ASSERT_EQ(Player().CurrentPosWorld(), Place());
    EXPECT_NE(Body().InFire(), FireState::None) << "dyed water";
    // Plain water puts the fire out and pays one level for it, here from 1 to 0.
    Pot().SetContent(Water(1));
    Ticks(3);
    EXPECT_EQ(Body().InFire(), FireState::None);
    EXPECT_EQ(Pot().Level(), 0);
    // The fire was out just before, so any flames now come from the lava, which loses no level.
    Pot().SetContent(Water(3, CauldronContent::LAVA_COLOR));
    Ticks(3);
    EXPECT_NE(Body().InFire(), FireState::None);
    EXPECT_EQ(Pot().Level(), 3);
}

TEST_F(Cauldrons, CatchALevelOfRainIn500Ticks) {
    SetTimeOfDay(Locator().WeatherController()->WeatherData().TimeWhenStartWeatherEvent);
    ASSERT_TRUE(Locator().WeatherController()->IsBlockUnderRain(Place()));
    // Rain adds a level to plain water, empties a pot of lava and leaves a potion as it is.
    const std::pair<CauldronContent, CauldronContent> rows[] = {
        {{}, Water(1)}, {Water(2), Water(3)}, {Water(2, CauldronContent::LAVA_COLOR), {}}, {Brew(1), Brew(1)}};
    for (const auto& [before, after] : rows) {
        Pot().SetContent(before);
        // Calling OnTick directly spares the whole game 490 ticks; the ten real ones afterwards
        // make up the 500.
        for (int tick = 0; tick < 490; tick++) Pot().OnTick(tick);
        EXPECT_EQ(Pot().Content(), before);
        Ticks(10);
        EXPECT_EQ(Pot().Content(), after);
    }
}

}  // namespace Vantor::Cubora
