/*
 * Destroys a scene object while an event handler and a hash set still refer to its component: the
 * handler must fall silent, and the set must still find its entry by the old reference.
 */
#include "engine/core/Component.h"
#include "engine/core/SceneObject.h"
#include "support/EngineTest.h"

namespace Engine {

using Owners = EngineTest;

TEST_F(Owners, HandlersAndKeysOutliveNoOneAndLoseNoOne) {
    struct Owner : Component {};
    Ref<SceneObject> object = SceneObject::Create("Owner");
    Ref<Owner> owner = object->AddComponent<Owner>();
    std::unordered_set<Ref<Owner>> owners{owner};
    Event<> event;
    int calls = 0;
    event.Add(owner.Get(), [&] { calls++; });
    event.Raise();
    DestroyNow(object.Get());
    event.Raise();
    EXPECT_EQ(calls, 1);
    EXPECT_EQ(owners.erase(owner), 1u) << "a reference is found by its hash after its object's end";
}

}  // namespace Engine
