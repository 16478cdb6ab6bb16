#pragma once

#include <gmock/gmock.h>

#include "common/Utils.h"
#include "entities/EntityData.h"
#include "entities/TemplateManager.h"
#include "entities/ai/CreatureBrains.h"
#include "entities/ai/SpawnManagerBase.h"
#include "entities/ai/SpawnManagerExtentions.h"
#include "entities/ai/actions/ChaseActions.h"
#include "shared/util/EnumNames.h"
#include "support/Pictures.h"
#include "support/PlayTest.h"
#include "tileentities/DoorManager.h"
#include "tileentities/ITileEntityManager.h"

namespace Vantor::Cubora {

// The real game on Normal, at night, with creatures of every kind where the test puts them. It draws only when pictures
// are asked for.
class MonsterTest : public PlayTest {
protected:
    static constexpr int Noon = 6000, Midnight = 18000;

    MonsterTest()
        : PlayTest(GameType::Survival, Pictures::Folder() ? Pictures::Options(1280, 720) : Engine::Options{}) {}
    void SetUp() override;
    void TearDown() override;

    static SpawnManagerBase& Spawner() { return *Locator().SpawnManager(); }
    static ItemId Cell(Vector3i place) { return World().GetBlockData(place).ItemId(); }
    static void SetTime(int64_t tickOfDay);
    static void SetDifficulty(LevelDifficulty difficulty) { Locator().GameSettings()->SetDifficulty(difficulty); }
    // Ticks until it holds, but no more than so many.
    static bool Within(int ticks, const std::function<bool()>& reached);
    static void Picture(const std::string& name);

    // Facing the player.
    template <class Brains = CreatureBrains>
    static Brains& Spawn(EntityId id, Vector3i cell, EntityData record = {}) {
        return dynamic_cast<Brains&>(SpawnRecord(id, cell, std::move(record)));
    }
    // The first of the kind; null without one.
    static CreatureBrains* Find(EntityId id);
    static LivingCreature* PreyOf(const CreatureBrains& hunter);
    static void Hit(CreatureBrains& victim, float damage, DamageType type = DamageType::Player);
    // All creatures and lying items go, and the player is well and back at the start.
    static void ClearStage();
    static void Drop(ItemId id, int count, Engine::Vector3 position);

    // Between two corners, both included.
    static void Fill(Vector3i from, Vector3i to, ItemId id);
    // Walls three high around 3 by 3 cells, a roof, and a closed door to the south, whose cell is returned.
    static Vector3i BuildHut(Vector3i middle);
    static void BuildDoor(Vector3i cell);

private:
    static CreatureBrains& SpawnRecord(EntityId id, Vector3i cell, EntityData record);
};

}  // namespace Vantor::Cubora
