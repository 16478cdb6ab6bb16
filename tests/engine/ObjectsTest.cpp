/*
 * Follows objects and components through creation, stepping, copying, reparenting and destruction.
 * Recorder writes a line to the shared list calls from each of its hooks, and the tests compare
 * that list with the expected order. Through onCall a test can act from inside a hook, for example
 * to throw or to destroy the object. Both globals outlive a test, so the fixture resets them
 * before each one.
 */
#include <cstdlib>

#include "engine/core/Scenes.h"
#include "engine/resources/Assets.h"
#include "support/EngineTest.h"

using namespace Engine;

namespace {

std::vector<std::string> calls;
// Runs after the call is noted, so a hook that throws from here still stands in the list.
std::function<void(Component&, const std::string&)> onCall;

// Its label, if set, replaces the object's name in the list, which shows whether the fields were
// filled before the first hook ran.
struct Recorder : Component {
    std::string label;
    Ref<SceneObject> other;
    Ref<Recorder> friendly;
    std::vector<int> numbers;
    void Fields(FieldList& fields) override {
        // The two references may be left out of a template.
        fields("label", label)("numbers", numbers).Optional("other", other).Optional("friendly", friendly);
    }
    void Note(const std::string& hook) {
        calls.push_back(label.empty() ? GetObject().Name() + "." + hook : label + "." + hook);
        if (onCall) onCall(*this, hook);
    }
    void OnCreate() override { Note("create"); }
    void OnEnable() override { Note("enable"); }
    void OnStart() override { Note("start"); }
    void OnUpdate() override { Note("update"); }
    void OnLateUpdate() override { Note("late"); }
    void OnDisable() override { Note("disable"); }
    void OnDestroy() override { Note("destroy"); }
};
REGISTER_COMPONENT(Recorder);

// Has no hooks, so it leaves nothing in the list.
struct Idle : Component {};
REGISTER_COMPONENT(Idle);

using Calls = std::vector<std::string>;

class Objects : public EngineTest {
protected:
    Objects() {
        calls.clear();
        onCall = nullptr;
    }
    // Hands over the list and leaves it empty, so each comparison sees what happened since the
    // last one.
    static Calls Take() { return std::exchange(calls, {}); }
};

}  // namespace

TEST_F(Objects, HooksComeInTheirOrder) {
    auto* parent = SceneObject::Create("a");
    parent->AddComponent<Recorder>();
    EXPECT_EQ(Take(), (Calls{"a.create", "a.enable"})) << "inside the call";
    SceneObject::Create("b", &parent->GetTransform())->AddComponent<Recorder>();
    Take();
    Step(0.1f);
    // Each phase goes through both objects before the next begins: a and b start, then both
    // update, then both do their late update.
    EXPECT_EQ(Take(), (Calls{"a.start", "b.start", "a.update", "b.update", "a.late", "b.late"}));
    parent->SetActive(false);
    EXPECT_EQ(Take(), (Calls{"a.disable", "b.disable"}));
    Step(0.1f);
    EXPECT_EQ(Take(), Calls{}) << "an inactive object hears nothing";
    parent->SetActive(true);
    Step(0.1f);
    EXPECT_EQ(Take(), (Calls{"a.enable", "b.enable", "a.update", "b.update", "a.late", "b.late"})) << "started once";
    // Only marks the object. It still gets its updates in the next step and is taken apart at the
    // end of that step, although lookups no longer find it.
    Destroy(parent);
    EXPECT_EQ(Take(), Calls{});
    EXPECT_FALSE(Scenes::FindFirst<Recorder>()) << "lookups skip it at once";
    Step(0.1f);
    EXPECT_EQ(Take(),
              (Calls{"a.update", "b.update", "a.late", "b.late", "a.disable", "b.disable", "a.destroy", "b.destroy"}));
}

TEST_F(Objects, InactiveObjectsWaitForTheirFirstActivation) {
    auto* object = SceneObject::Create("a");
    // Set before the component is added; otherwise create and enable would run inside
    // AddComponent.
    object->SetActive(false);
    object->AddComponent<Recorder>();
    Step(0.1f);
    EXPECT_EQ(Take(), Calls{});
    object->SetActive(true);
    EXPECT_EQ(Take(), (Calls{"a.create", "a.enable"}));
    auto* never = SceneObject::Create("never");
    never->SetActive(false);
    never->AddComponent<Recorder>();
    // The component was never created, so neither disable nor destroy may be heard.
    DestroyNow(never);
    EXPECT_EQ(Take(), Calls{}) << "destroy comes only after create";
}

TEST_F(Objects, ReferencesHoldInsideOwnHooksAndReadNullAfterwards) {
    auto* object = SceneObject::Create("a");
    Ref<Recorder> recorder = object->AddComponent<Recorder>();
    bool held = false;
    onCall = [&](Component& component, const std::string& hook) {
        // During destroy the reference itself still holds, while a lookup on the object no longer
        // finds the component.
        if (hook == "destroy") held = recorder && recorder->GetObject().GetComponent<Recorder>() == nullptr;
        // Destroys itself from its own handler and goes on.
        if (hook == "update") {
            // The reference reads null right after this, yet the component's memory must last
            // until its handler has returned.
            DestroyNow(&component.GetObject());
            EXPECT_FALSE(recorder);
            static_cast<Recorder&>(component).label = "still has its memory";
        }
    };
    Step(0.1f);
    EXPECT_TRUE(held);
    EXPECT_FALSE(recorder);
    // Using a reference to something gone throws instead of reaching into freed memory.
    EXPECT_THROW(recorder->Note("x"), MissingObject);
}

TEST_F(Objects, AFailingHookCostsOnlyItself) {
    SceneObject::Create("a")->AddComponent<Recorder>();
    SceneObject::Create("b")->AddComponent<Recorder>();
    onCall = [](Component&, const std::string& hook) {
        if (hook == "update") throw std::runtime_error("no");
    };
    Take();
    Step(0.1f);
    // Two recorders with start, update and late each. The update that throws stops neither the
    // late hook nor the other object.
    EXPECT_EQ(calls.size(), 6u);
    ExpectErrors(2);
}

TEST_F(Objects, TemplatesAreCopiedWithTheirReferences) {
    std::vector<std::string> problems;
    // The references are given as names or paths and point both ways: from the root down to Leaf,
    // and from Leaf up to Root.
    auto source = Assets::ParseTemplate(R"({
        "name": "Root", "layer": "UI",
        "components": [{"type": "Recorder", "label": "root", "numbers": [1, 2, 3], "other": "Leaf", "friendly": "Inner/Leaf"}],
        "children": [{"name": "Inner", "active": false,
                      "components": [{"type": "Transform", "position": [1, 2, 3]}],
                      "children": [{"name": "Leaf", "components": [{"type": "Recorder", "label": "leaf", "friendly": "Root"}]}]}]
    })",
                                        "test", &problems);
    EXPECT_EQ(problems, Calls{});
    ASSERT_TRUE(source);
    EXPECT_EQ(source->GetComponent<Recorder>()->label, "root") << "fields of a template are readable";
    EXPECT_EQ(Take(), Calls{}) << "a template lives nowhere";

    auto copy = Instantiate(*source);
    EXPECT_EQ(copy->Name(), "Root(Clone)");
    EXPECT_EQ(copy->RenderLayer(), Layer::UI);
    // The leaf stays silent because its parent Inner is inactive, though it was copied and can be
    // found.
    EXPECT_EQ(Take(), (Calls{"root.create", "root.enable"})) << "fields are set before the hooks; Inner is inactive";
    auto recorder = copy->GetComponent<Recorder>();
    EXPECT_EQ(recorder->numbers, (std::vector{1, 2, 3}));
    Transform* leaf = copy->GetTransform().Find("Inner/Leaf");
    ASSERT_NE(leaf, nullptr);
    EXPECT_EQ(recorder->other.Get(), &leaf->GetObject()) << "the copy's own, not the template's";
    EXPECT_EQ(recorder->friendly->label, "leaf");
    // The leaf has no position of its own, so it stands where Inner was put.
    EXPECT_EQ(leaf->Position(), Vector3(1, 2, 3));

    // A live object serves as a template too; what stands outside of it stays the same.
    auto* outside = SceneObject::Create("outside");
    // Points out of the object that is about to be copied. That reference must be kept, while
    // friendly has to lead to the new copy's own leaf.
    recorder->other = outside;
    auto second = Instantiate(*copy, &outside->GetTransform());
    EXPECT_EQ(second->GetComponent<Recorder>()->other.Get(), outside);
    EXPECT_NE(second->GetComponent<Recorder>()->friendly, recorder->friendly);
}

TEST_F(Objects, TemplatesTellWhatIsWrongWithThem) {
    struct Case {
        const char *json, *problem;
    };
    // Each text has exactly one mistake and must give one problem. The wording around the expected
    // part is left free.
    for (Case c :
         {Case{"{", "not a template"}, Case{R"({"colour": 1})", "unknown key \"colour\""},
          Case{R"({"components": [{"type": "Nothing"}]})", "there is no component called \"Nothing\""},
          Case{R"({"components": [{"type": "Recorder", "speed": 1}]})", "unknown field \"speed\""},
          Case{R"({"components": [{"type": "Recorder", "label": 7}]})", "field \"label\" has the wrong kind of value"},
          Case{R"({"layer": "Moon"})", "there is no layer \"Moon\""},
          Case{R"({"template": "Nowhere"})", "no template \"Nowhere\""}}) {
        std::vector<std::string> problems;
        Assets::ParseTemplate(c.json, "test", &problems);
        ASSERT_EQ(problems.size(), 1u) << c.json;
        EXPECT_NE(problems[0].find(c.problem), std::string::npos) << problems[0];
    }
}

TEST_F(Objects, ParentsKeepTheWorldPoseOrTheLocalValues) {
    auto* parent = SceneObject::Create("parent");
    parent->GetTransform().SetPosition({10, 0, 0});
    parent->GetTransform().SetEulerAngles({0, 90, 0});
    Transform& child = SceneObject::Create("child")->GetTransform();
    child.SetPosition({1, 2, 3});
    // By default the world position stays, so the local values change to suit a parent that is
    // moved and turned.
    child.SetParent(&parent->GetTransform());
    EXPECT_LT(Distance(child.Position(), {1, 2, 3}), 1e-4f);
    Vector3 local = child.LocalPosition();
    child.SetParent(nullptr, false);
    // With false the local values stay instead. There is no parent any more, so they are now the
    // world position.
    EXPECT_EQ(child.Position(), local);
    // An object can't be its own parent; this is refused with one logged error.
    child.SetParent(&child);
    ExpectErrors(1);
}

TEST_F(Objects, SceneWideLookupsFindTheLatestActivated) {
    auto* first = SceneObject::Create("same");
    auto* second = SceneObject::Create("same");
    EXPECT_EQ(Scenes::Find("same").Get(), second);
    first->SetActive(false);
    // Switching it off and on makes first the latest activated, so it now wins over second.
    first->SetActive(true);
    EXPECT_EQ(Scenes::Find("same").Get(), first);
    auto* inner = SceneObject::Create("inner", &SceneObject::Create("middle", &first->GetTransform())->GetTransform());
    EXPECT_EQ(Scenes::Find("middle/inner").Get(), inner) << "a path may start at any depth";
    first->SetActive(false);
    // inner itself was never switched off, but an inactive object further up hides it from
    // lookups.
    EXPECT_EQ(Scenes::Find("middle/inner").Get(), nullptr);
}

// Starts and stops the engine itself instead of using the fixture, because the second round has to
// begin where the first left off in the same process.
TEST(ObjectsTwice, ASecondStartIsClean) {
    for (int round = 0; round < 2; round++) {
        Options options;
        options.assets = SOURCE_ASSETS;
        options.data =
            (std::filesystem::temp_directory_path() / ("ironholm-twice-" + std::to_string(getpid()))).string();
        Start(options);
        EXPECT_TRUE(Scenes::Roots().empty());
        EXPECT_EQ(Clock::Frame(), 0);
        SceneObject::Create("kept")->KeepAcrossScenes();
        Step(0.1f);
        // Takes even the object that was to be kept across scenes.
        Scenes::DestroyAllRoots();
        EXPECT_TRUE(Scenes::Roots().empty());
        // Still alive when the engine stops. The second round checks that nothing of it is left
        // and that frames count from 0 again.
        SceneObject::Create("again")->AddComponent<Idle>();
        Step(0.1f);
        Stop();
        std::filesystem::remove_all(options.data);
    }
}
