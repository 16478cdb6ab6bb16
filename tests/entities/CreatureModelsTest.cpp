/*
 * Checks that creature models carry what the game code expects of them: a voice, named parts, and
 * animation states that parameters lead to. The first fixture makes bare models from the entity
 * templates, sets a parameter and reads the state after two ticks. The second one spawns whole
 * creatures in rows before the player and compares pictures with and without them.
 */
#include "common/Utils.h"
#include "engine/animation/Animator.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/SceneObject.h"
#include "engine/graphics/Renderer.h"
#include "entities/EntityData.h"
#include "entities/TemplateManager.h"
#include "entities/ai/SpawnManagerBase.h"
#include "entities/ai/SpawnManagerExtentions.h"
#include "shared/util/EnumNames.h"
#include "support/Pictures.h"
#include "support/PlayTest.h"

namespace Vantor::Cubora {
namespace {

class CreatureModels : public PlayTest {
protected:
    using PlayTest::PlayTest;
    using enum EntityId;

    static Engine::Ref<Engine::SceneObject> Model(EntityId kind) {
        // Takes the first template of a kind; at() throws if there is none, so a missing model
        // fails the test.
        return Engine::Instantiate(*Locator().TemplateManager()->GetEntityTemplates(kind).at(0));
    }
    // The parameter stays set afterwards. Calls in a row therefore add up, and a later state has
    // to win over those asked for before.
    static Engine::AnimationId StateAfter(Engine::Animator& moves, const char* parameter, bool value = true) {
        moves.SetBool(parameter, value);
        Ticks(2);
        return moves.State().name;
    }
};

TEST_F(CreatureModels, EveryCreatureHasAVoiceAndWalksStrikesAndDies) {
    // Creatures that spawn by themselves would add to the work of each tick.
    Locator().SpawnManager()->DisableSpawn = true;
    int checked = 0;
    for (const auto& [kind, view] : Locator().TemplateManager()->EntityTemplates()) {
        using Kinds = SpawnManagerExtentions;
        if (!Kinds::IsAnimal(kind) && !Kinds::IsAggressiveAnimal(kind) && !Kinds::IsHostileMob(kind) &&
            !Kinds::IsFish(kind) && !Kinds::IsTrader(kind))
            continue;
        SCOPED_TRACE(ToString(kind));
        const auto model = Model(kind);
        EXPECT_TRUE(model->GetComponent<Engine::AudioSource>()->Clip());
        Engine::Animator& moves = *model->GetComponent<Engine::Animator>();
        // Running stays on through the next checks, so striking must interrupt the walk and death
        // must interrupt both.
        EXPECT_EQ(StateAfter(moves, "IsRunning"), Engine::AnimationId("Walk"));
        // Without this state each blow would come two seconds late.
        if (kind != Bird && kind != Eagle) {
            EXPECT_EQ(StateAfter(moves, "Attack"), Engine::AnimationId("Attack"));
        }
        EXPECT_EQ(StateAfter(moves, "IsDead"), Engine::AnimationId("Dead"));
        Engine::Destroy(model);
        checked++;
    }
    // If the filter above skipped every kind, the loop would pass without having checked anything.
    EXPECT_GT(checked, 35);
}

TEST_F(CreatureModels, HaveThePartsAndActsThatTheirBrainsAskFor) {
    const std::pair<EntityId, const char*> parts[] = {
        {Pig, "Sedlo"},           {Sheep, "Wool"},          {Skeleton, "bow"},   {Skeleton, "arrow"},
        {Wolf, "Collar"},         {Ocelot, "Collar"},       {Horse, "Saddle"},   {Horse, "Armor"},
        {Horse, "Bag"},           {Elephant, "Saddle"},     {Elephant, "Armor"}, {Elephant, "Bag"},
        {PumpkinJack, "Pumpkin"}, {Enderman, "Item.R/Item"}};
    for (const auto& [kind, name] : parts) {
        // A name with a slash is a path through the children. The part must have a renderer as
        // well, since code that shows or hides it needs one.
        Engine::Transform* part = Model(kind)->GetTransform().Find(name);
        EXPECT_TRUE(part && part->GetObject().GetComponent<Engine::Renderer>()) << ToString(kind) << " " << name;
    }

    // The game sets these and never takes them back, so each must end by itself.
    const std::tuple<EntityId, const char*, const char*> acts[] = {{Witch, "Drink", "Drink"},
                                                                   {ZombieTrader, "Transmutation", "Cure"},
                                                                   {Enderman, "Take", "Low"},
                                                                   {Enderman, "Put", "Low"}};
    for (const auto& [kind, parameter, state] : acts) {
        const auto moves = Model(kind)->GetComponent<Engine::Animator>();
        // Taking and putting choose their state by this level, and 1 leads to the low one.
        moves->SetInteger("PutTakeLevel", 1);
        EXPECT_EQ(StateAfter(*moves, parameter), Engine::AnimationId(state)) << parameter;
        // The parameter is still on, yet after 50 ticks the model must be back at idle.
        Ticks(50);
        EXPECT_EQ(moves->State().name, Engine::AnimationId("Idle")) << parameter;
    }
}

class CreatureLooks : public CreatureModels {
protected:
    CreatureLooks() : CreatureModels(GameType::Creative, Pictures::Options(1280, 720)) {}

    // Side by side, facing the player.
    static void LineUp(std::vector<EntityId> kinds, int distance, int gap) {
        // Centres the row: six creatures two apart stand at -5, -3, -1, 1, 3 and 5. Odd products
        // are cut towards zero, so eight with a gap of 3 run from -10 to 11.
        int x = -gap * int(kinds.size() - 1) / 2;
        for (EntityId kind : kinds) {
            const Vector3i cell = At(std::exchange(x, x + gap), 0, distance);
            EXPECT_TRUE(Locator().SpawnManager()->ObligateSpawn(World().GetChunk(cell),
                                                                {.Id = kind, .Pos = cell, .Rotation = 165}))
                << ToString(kind);
        }
    }
};

TEST_F(CreatureLooks, AllOfThisEditionStandInTheWorldByDayAndByNight) {
    Locator().EngineEvents()->SetTime(6000);
    StandAt(At());
    LookAt(Utils::ToV3(At(0, 1, 10)));
    Ticks(4);
    // The picture without creatures has to be taken before the first row is spawned, as the day's
    // picture is compared with it.
    const Engine::Picture empty = Pictures::Take("");
    LineUp({Chicken, Pig, Scorpion, Sheep, Spider, TraderBaby}, 5, 2);
    // Rows further back stand at 8, 12 and 20 cells, so that the nearer ones do not hide them
    // entirely.
    LineUp({Cow, Zombie, Skeleton, Creeper, Lion, Farmer, Witch}, 8, 2);
    LineUp({GrizzlyBear, Mummy, BlackSkeleton, Enderman, IronGolem, Mantis, ZombieTrader, PolarBear}, 12, 3);
    LineUp({Ghast}, 20, 0);
    Ticks(8);
    const Engine::Picture day = Pictures::Take("day");
    Locator().EngineEvents()->SetTime(18000);
    Ticks(8);
    Pictures::Take("night");
    if (Engine::Mode() != Engine::RunMode::Headless) {
        // At least a fortieth of the picture must have changed; without a display there is nothing
        // to compare.
        EXPECT_GT(Pictures::Differences(empty, day), int(day.pixels.size() / 40));
    }
}

}  // namespace
}  // namespace Vantor::Cubora
