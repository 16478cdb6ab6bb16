/*
 * Checks the tool that edits creature data, where one file holds the values of several editions.
 * Change returns the new text, so edits are chained by passing the result on, and the game's own
 * reader then confirms them.
 */
#include "tools/converter/EntityDataCreator.h"

#include <gtest/gtest.h>

#include "entities/CreatureInfo.h"

namespace Vantor::Cubora {

TEST(EntityDataCreatorTest, ChangesOneEditionAndWritesOnlyWhatTheGameReads) {
    std::string cow = R"({"Ironholm": {"MaxHealth": 10, "MovementData": {"WalkSpeed": 1.2}}})";
    cow = EntityDataCreator::Change(cow, "Ironholm", "MovementData.WalkSpeed", "1.5");
    // This edition isn't in the text yet, so Change has to add it.
    cow = EntityDataCreator::Change(cow, "Mossholm", "AttackDamage", "[1, 2, 3]");
    const auto editions = CreatureInfo::ReadEditions(cow);
    EXPECT_EQ(editions.at(CloneId::Ironholm).MaxHealth, 10);
    EXPECT_EQ(editions.at(CloneId::Ironholm).MovementData.WalkSpeed, 1.5f);
    EXPECT_EQ(editions.at(CloneId::Mossholm).AttackDamageIn(LevelDifficulty::Hard), 3);

    // Refused are a misspelt field, a value of the wrong type, an unknown edition and a text that
    // isn't JSON.
    EXPECT_ANY_THROW(EntityDataCreator::Change(cow, "Ironholm", "MaxHelth", "12"));
    EXPECT_ANY_THROW(EntityDataCreator::Change(cow, "Ironholm", "MaxHealth", "\"many\""));
    EXPECT_ANY_THROW(EntityDataCreator::Change(cow, "Steelholm", "MaxHealth", "12"));
    EXPECT_ANY_THROW(EntityDataCreator::Change("{", "Ironholm", "MaxHealth", "12"));
}

}  // namespace Vantor::Cubora
