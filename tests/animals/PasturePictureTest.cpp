/*
 * Draws a small herd with saddles, wool, collars and armour, and takes pictures of it and of the
 * player riding. The one comparison is with a picture of the empty meadow; beyond that the test
 * checks which animal carries the player at the end.
 */
#include "animals/AnimalTest.h"
#include "support/Pictures.h"

namespace Vantor::Cubora {
namespace {

class PasturePicture : public AnimalTest {
protected:
    PasturePicture() : AnimalTest(GameType::Creative, Pictures::Options(1280, 720)) {}
};

TEST_F(PasturePicture, ShowsWhatTheAnimalsWear) {
    Locator().EngineEvents()->SetTime(4000);
    Ticks(2);
    // Taken before the herd arrives, as the background for the comparison.
    const Engine::Picture empty = Pictures::Take("");
    const std::string me = Player().PlayerOfflineId();
    const EntityData herd[] = {
        {.Id = EntityId::Pig, .AdditionalData = {1}},
        {.Id = EntityId::Sheep, .AdditionalData = {0, 11, -1}},
        {.Id = EntityId::Wolf, .AdditionalData = {2, 4}, .StrData = me},
        {.Id = EntityId::Sheep, .AdditionalData = {1, 0, -1}},
        {.Id = EntityId::Ocelot, .AdditionalData = {2, 14, 1}, .StrData = me},
        {.Id = EntityId::Cow, .AgeLove = 10500},
        {.Id = EntityId::Cow, .AgeLove = -9000},
        {.Id = EntityId::Horse, .AdditionalData = {1, 0, int(ItemId::HorseArmorGolden), 1}, .StrData = me},
        {.Id = EntityId::Pig},
        {.Id = EntityId::Horse},
    };
    for (int place = 0; EntityData record : herd) {
        // Five to a row: place 7 is the third in the second row, at x = 0 and z = 7.
        record.Pos = At(place % 5 * 2 - 4, 0, 4 + place / 5 * 3);
        record.Rotation = 130;
        place++;
        Spawn(record);
    }
    LookAt(At(0, -1, 7));
    // More than 500 differences are expected exactly when graphics are active; without them the
    // pictures must not differ so much.
    EXPECT_EQ(Pictures::Differences(empty, Pictures::Take("pasture")) > 500, Engine::Graphics::Active());

    // The saddled pig stands before the bare one in the herd, so index 0 is the one that can be
    // ridden.
    Use(*All(EntityId::Pig).at(0));
    Ticks(12);
    Pictures::Take("on-a-pig");
    // Used from the pig's back, so the rider has to change over to the horse.
    Use(*All(EntityId::Horse).at(0));
    Ticks(12);
    Pictures::Take("on-a-horse");
    EXPECT_EQ(&Engine::Need(Body().Vehicle()).Entity(), All(EntityId::Horse).at(0));
}

}  // namespace
}  // namespace Vantor::Cubora
