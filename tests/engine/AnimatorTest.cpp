/*
 * Drives an Animator with a small JSON controller and checks state changes, blending, clip events,
 * layers and head turning, then does the same with the shipped models. The fixture builds a model
 * of three nested objects whose Listener records what the clips do to it. A test sets parameters,
 * calls Step() to let time pass and reads the state or the pose afterwards; parameter changes show
 * in the state after a step, not at once.
 */
#include <nlohmann/json.hpp>

#include "engine/animation/Animator.h"
#include "engine/resources/Bundle.h"
#include "support/EngineTest.h"

using namespace Engine;

namespace {

// Stands at the receiving end of the animator: clip events call OnBite() and OnEnd(), a curve
// writes mood, and OnHeadPass() tells the animator where to look.
struct Listener : Component, HeadPass {
    int bites = 0, ends = 0;
    float mood = 0;
    float weight = 0;
    Vector3 spot;
    // The attack clip finds this field by the text "mood", so the name here and the one in the
    // clip must agree.
    void Fields(FieldList& fields) override { fields("mood", mood); }
    void OnBite() { bites++; }
    void OnEnd() { ends++; }
    void OnHeadPass() override {
        // With no weight the animator isn't called at all, which lets a test check that an earlier
        // look doesn't stick.
        if (weight <= 0) return;
        GetComponent<Animator>()->SetLookAtWeight(weight);
        GetComponent<Animator>()->SetLookAtPosition(spot);
    }
};
// Templates name the component by this text, and CLIP_FUNCTION makes a method reachable by the
// "call" of a clip event.
REGISTER_COMPONENT_AS(Listener, "AnimatorTestListener");
CLIP_FUNCTION(Listener, OnBite);
CLIP_FUNCTION(Listener, OnEnd);

constexpr const char* Wolf = R"({
    "parameters": {"IsRunning": false, "Attack": "trigger", "Mode": 0, "Rate": 1.0, "Done": false},
    "clips": {
        "idle": {"length": 1, "loop": true, "curves": [{"path": "Leg", "rotation": [[0, 0, 0, 0]]}]},
        "run": {"length": 1, "loop": true, "curves": [{"path": "Leg", "rotation": [[0, 90, 0, 0]]}],
                "events": [{"time": 0.5, "call": "OnBite"}]},
        "attack": {"length": 0.5, "curves": [{"path": "", "field": "mood", "shape": "linear", "keys": [[0, 0], [1, 8]]}],
                   "events": [{"time": 1, "call": "OnEnd"}]},
        "nod": {"length": 1, "curves": [{"path": "Tail", "position": [[0, 0, 2, 0]]}]}},
    "layers": [
        {"name": "Base", "start": "Idle", "any": [{"state": "Attack", "when": "Attack"}],
         "states": {"Idle": {"clip": "idle", "to": [{"state": "Run", "when": "IsRunning", "over": 0.2}]},
                    "Run": {"clip": "run", "speedBy": "Rate", "to": [{"state": "Idle", "when": "!IsRunning, Mode == 0"}]},
                    "Attack": {"clip": "attack", "tag": "Busy", "done": "Done", "to": [{"state": "Idle", "after": 1.2}]}}},
        {"name": "Tail", "weight": 0.5, "start": "Nod", "states": {"Nod": {"clip": "nod"}}}]})";

class AnimatorTest : public EngineTest {
protected:
    AnimatorTest() {
        model = SceneObject::Create("Wolf");
        leg = &SceneObject::Create("Leg", &model->GetTransform())->GetTransform();
        // Tail hangs below Leg, yet the nod clip names it by "Tail" alone, so the animator has to
        // find it deeper than the model's direct children.
        tail = &SceneObject::Create("Tail", &leg->GetTransform())->GetTransform();
        listener = model->AddComponent<Listener>();
        animator = model->AddComponent<Animator>();
        animator->SetController(Make<AnimatorController>(nlohmann::json::parse(Wolf)));
    }
    float LegPitch() const { return leg->LocalEulerAngles().x; }

    Ref<SceneObject> model;
    Ref<Transform> leg, tail;
    Ref<Listener> listener;
    Ref<Animator> animator;
};

}  // namespace

TEST_F(AnimatorTest, ParametersChangeStatesAndPosesBlend) {
    EXPECT_EQ(animator->State().name, AnimationId("Idle"));
    animator->SetBool("IsRunning", true);
    // This step starts the change to Run. The next one covers 0.1 of its 0.2, so the leg is
    // halfway between 0 and 90, and the third completes it.
    Step(0.1f);
    EXPECT_TRUE(animator->State().name == AnimationId("Run") && animator->InTransition());
    Step(0.1f);
    EXPECT_NEAR(LegPitch(), 45, 0.5f) << "half of the change";
    Step(0.1f);
    EXPECT_FALSE(animator->InTransition());
    EXPECT_NEAR(LegPitch(), 90, 0.01f);
    animator->SetBool("IsRunning", false);
    // IsRunning is already false, so Mode alone now holds back the return to Idle.
    animator->SetInteger("Mode", 3);
    Step(0.1f);
    EXPECT_EQ(animator->State().name, AnimationId("Run")) << "every condition has to hold";
    animator->SetInteger("Mode", 0);
    Step(0.1f);
    EXPECT_EQ(animator->State().name, AnimationId("Idle"));
}

TEST_F(AnimatorTest, TriggersFireOnceAndStatesEndByThemselves) {
    // Attack is a trigger, but SetBool() works on it too. Setting it to false before a step
    // withdraws it, so no state change sees it.
    animator->SetBool("Attack", true);
    animator->SetBool("Attack", false);
    Step(0.1f);
    EXPECT_EQ(animator->State().name, AnimationId("Idle")) << "taken back";
    animator->SetBool("Attack", true);
    Step(0.1f);
    AnimatorState state = animator->State();
    EXPECT_TRUE(state.name == AnimationId("Attack") && state.tag == AnimationId("Busy"));
    EXPECT_FLOAT_EQ(state.length, 0.5f);
    EXPECT_FALSE(animator->GetBool("Attack")) << "used up";
    // Attack was entered in the step before, so the clip now stands at 0.25 of 0.5 seconds, half
    // of the way from 0 to 8.
    Step(0.25f);
    EXPECT_FLOAT_EQ(listener->mood, 4) << "a component's field follows its curve";
    EXPECT_FALSE(animator->GetBool("Done"));
    Step(0.25f);
    EXPECT_TRUE(animator->GetBool("Done"));
    EXPECT_EQ(listener->ends, 1);
    // That makes 0.65 seconds, or 1.3 lengths, which is past the 1.2 after which Attack leaves for
    // Idle. The clip doesn't loop, so OnEnd isn't called a second time.
    Step(0.15f);
    EXPECT_EQ(animator->State().name, AnimationId("Idle"));
    EXPECT_EQ(listener->ends, 1);
}

TEST_F(AnimatorTest, EventsComeOncePerRoundHoweverLongTheFrames) {
    // A time beyond 1 is moved to the clip's end, so this event and the next are the same one.
    animator->FindClip("run")->AddEvent("OnEnd", 1.5f);
    animator->FindClip("run")->AddEvent("OnEnd", 1);
    animator->Play("Run");
    animator->SetBool("IsRunning", true);
    // The steps add up to 0.9 of the one-second clip: past the bite at 0.5, short of the end.
    for (float step : {0.4f, 0.2f, 0.3f}) Step(step);
    EXPECT_EQ(listener->bites, 1);
    EXPECT_EQ(listener->ends, 0);
    // 36 steps of 0.06 add 2.16, which makes 3.06 in all. Bites fall at 0.5, 1.5 and 2.5 and ends
    // at 1, 2 and 3, three of both.
    for (int i = 0; i < 36; i++) Step(0.06f);  // past the third round's end
    EXPECT_EQ(listener->bites, 3);
    EXPECT_EQ(listener->ends, 3) << "an event added twice is one, at the clip's end";
    animator->SetFloat("Rate", 0);
    Step(0.3f);
    EXPECT_EQ(listener->bites, 3);
}

TEST_F(AnimatorTest, InactiveModelsKeepParametersAndStartAnew) {
    Step(0.1f);
    animator->Play("Attack");
    // Deactivating the object forgets the current state but not the parameters. It comes back in
    // Idle rather than Attack, and IsRunning, set in the meantime, leads on to Run with the next
    // step. Disabling just the animator, as further down, keeps the state.
    model->SetActive(false);
    animator->SetBool("IsRunning", true);
    // Setting a parameter the controller doesn't declare is ignored and creates nothing, so
    // reading it gives false.
    animator->SetBool("NotThere", true);
    EXPECT_FALSE(animator->GetBool("NotThere"));
    Step(0.1f);
    model->SetActive(true);
    EXPECT_EQ(animator->State().name, AnimationId("Idle"));
    Step(0.1f);
    EXPECT_EQ(animator->State().name, AnimationId("Run"));

    animator->SetEnabled(false);
    Step(0.3f);
    animator->SetEnabled(true);
    EXPECT_EQ(animator->State().name, AnimationId("Run")) << "a mere pause";
}

TEST_F(AnimatorTest, WithoutAControllerNothingHappens) {
    // The calls must be harmless without a controller, and State() must give an empty state even
    // for a layer index that doesn't exist.
    auto bare = SceneObject::Create("Bare")->AddComponent<Animator>();
    bare->SetBool("IsRunning", true);
    bare->Play("Run");
    Step(0.1f);
    EXPECT_TRUE(bare->Parameters().empty());
    EXPECT_EQ(bare->State().length, 0);
    EXPECT_EQ(bare->State(7).name, 0);
}

TEST_F(AnimatorTest, UpperLayersLieOverTheBaseByTheirWeight) {
    Step(0.1f);
    // The nod clip puts Tail at height 2, the layer weighs 0.5 and the rest height is 0, which
    // gives 1. At weight 0 the tail has to return to rest instead of keeping its last position.
    EXPECT_EQ(tail->LocalPosition(), Vector3(0, 1, 0));
    animator->SetLayerWeight(animator->LayerIndex("Tail"), 0);
    Step(0.1f);
    EXPECT_EQ(tail->LocalPosition(), Vector3(0, 0, 0)) << "back at rest";
}

TEST_F(AnimatorTest, TheHeadLooksWhereItsPassSays) {
    auto made = Assets::ParseTemplate(R"({"name": "Man", "components": [{"type": "Animator", "head": "Head"},
        {"type": "AnimatorTestListener"}], "children": [{"name": "Head", "components": [{"type": "Transform", "position": [0, 2, 0]}]}]})",
                                      "Man");
    auto man = Instantiate(*made);
    Transform* head = man->GetTransform().Find("Head");
    auto pass = man->GetComponent<Listener>();
    pass->weight = 1;
    // The head is at height 2 as well, so the direction is (5, 0, 5): level and 45 degrees to the
    // side. The second spot lies straight behind, 180 degrees away, and the turn stops at 80.
    pass->spot = {5, 2, 5};
    Step(0.1f);
    EXPECT_NEAR(head->EulerAngles().y, 45, 0.01f);
    pass->spot = {0, 2, -5};
    Step(0.1f);
    EXPECT_NEAR(Angle(head->Rotation(), Quat::Identity), 80, 0.1f) << "no further than a neck turns";
    pass->weight = 0;
    Step(0.1f);
    EXPECT_NEAR(Angle(head->Rotation(), Quat::Identity), 0, 0.1f);
}

// The texts fail on one point each: a start state that isn't there, a way to an unknown state, a
// condition on an undeclared parameter, an unknown clip, and a position key of two numbers instead
// of four. The constructor has to throw, so that damage is noticed on loading and not when a state
// is first reached.
TEST_F(AnimatorTest, DamagedFilesAreRefused) {
    for (const char* text : {R"({"layers": [{"start": "A", "states": {}}]})",
                             R"({"layers": [{"start": "A", "states": {"A": {"to": [{"state": "B"}]}}}]})",
                             R"({"layers": [{"start": "A", "states": {"A": {"to": [{"state": "A", "when": "X"}]}}}]})",
                             R"({"layers": [{"start": "A", "states": {"A": {"clip": "none"}}}]})",
                             R"({"clips": {"c": {"curves": [{"position": [[0, 1]]}]}},
                                 "layers": [{"start": "A", "states": {"A": {"clip": "c"}}}]})"}) {
        EXPECT_ANY_THROW(AnimatorController(nlohmann::json::parse(text))) << text;
    }
}

// The shipped models, as the game finds and moves them.
TEST_F(AnimatorTest, ShippedModelsHaveWhatTheirCreaturesAskFor) {
    auto bundle = Bundle::Open(std::string(SOURCE_ASSETS) + "/StreamingAssets/entities");
    ASSERT_TRUE(bundle);
    // A misspelt parameter is ignored without an error, so checking the state reached is what
    // proves that the models know these names.
    for (const char* kind : {"Pig", "Zombie"}) {
        auto creature = Instantiate(*bundle->Load<SceneObject>(std::string("Entities/") + kind + "/Skarn" + kind));
        auto moves = creature->GetComponentInChildren<Animator>();
        moves->SetBool("IsRunning", true);
        Step(0.3f);
        EXPECT_EQ(moves->State().name, AnimationId("Walk")) << kind;
        moves->SetTrigger("Attack");
        Step(0.3f);
        EXPECT_EQ(moves->State().name, AnimationId("Attack")) << kind;
        moves->SetBool("IsDead", true);
        Step(0.3f);
        EXPECT_EQ(moves->State().name, AnimationId("Dead")) << kind;
    }
    for (const char* name : {"Player/Boy/Boy", "Player/Girl/Girl"}) {
        auto player = Instantiate(*Assets::Load<SceneObject>(name));
        auto moves = player->GetComponent<Animator>();
        EXPECT_GE(moves->LayerIndex("ShieldLayer"), 0);
        EXPECT_TRUE(moves->FindClip("death"));
        for (const char* part :
             {"Helmet", "Chestplate", "Leggings", "Boots", "Hair", "Shirt", "Pants", "Socks", "Shoes", "Quiver"})
            EXPECT_TRUE(player->GetTransform().Find(part)) << part;
        moves->SetInteger("MoveState", 3);
        moves->SetBool("Dig", true);
        Step(0.3f);
        // State() without an index reads the base layer. Walking and digging run at the same time
        // on separate layers, so both are checked.
        EXPECT_EQ(moves->State().name, AnimationId("Walk"));
        EXPECT_EQ(moves->State(moves->LayerIndex("Hands")).name, AnimationId("Dig"));
    }
}
