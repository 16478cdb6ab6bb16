/*
 * Runs a test in a world of Hard difficulty and gives it shortcuts that act on the one world and
 * player of PlayTest. Their cells are world positions, so callers add At() to offsets themselves.
 */
#pragma once
#include "common/Utils.h"
#include "entities/ai/IDropManager.h"
#include "entities/effects/IEffectManager.h"
#include "entities/movement/MovementController.h"
#include "items/DropableItem.h"
#include "shared/types/BlockDatas.h"
#include "support/PlayTest.h"
#include "support/Screen.h"

namespace Vantor::Cubora {

// A world in which hunger counts.
class SurvivalPlay : public PlayTest {
protected:
    using PlayTest::PlayTest;
    void SetUp() override {
        PlayTest::SetUp();
        Locator().GameSettings()->SetDifficulty(LevelDifficulty::Hard);
    }

    // Both corners are filled: {0, 0, 0} to {2, 0, 1} makes 3 * 1 * 2 = 6 blocks. If from lies
    // beyond to on some axis, nothing is filled.
    static void Fill(Vector3i from, Vector3i to, const BlockData& block) {
        for (int x = from.x; x <= to.x; x++)
            for (int y = from.y; y <= to.y; y++)
                for (int z = from.z; z <= to.z; z++) Put({x, y, z}, block);
    }
    static ItemId IdAt(Vector3i cell) { return World().GetBlock(cell).ItemId(); }
    // From where the test began.
    static Engine::Vector3 Way() { return Player().TrPosition() - Utils::ToV3(At()); }
    // Ends when no slot is free, so each stack must take up one.
    static void FillBackpack() {
        while (Player().Backpack().GetFreeId() >= 0)
            Player().Backpack().AddItem(ItemSet::GetItemClone(ItemId::Bricks, 0, 64));
    }
    static void Hurt(float damage, DamageType type) { Body().ProduceImpact(damage, {}, nullptr, type, nullptr); }
};

struct CreativePlay : SurvivalPlay {
    CreativePlay() : SurvivalPlay(GameType::Creative) {}
};

}  // namespace Vantor::Cubora
