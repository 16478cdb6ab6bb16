/*
 * Checks that an AnimatorUser asks its callback for the animator whenever it needs it, and so
 * copes with one that appears late or is destroyed.
 */
#include <nlohmann/json.hpp>

#include "engine/core/SceneObject.h"
#include "entities/views/AnimatorUser.h"
#include "support/EngineTest.h"

namespace Vantor::Cubora {
namespace {

using AnimatorUsers = EngineTest;

TEST_F(AnimatorUsers, BindLateAndOutliveTheirAnimator) {
    Engine::Ref<Engine::Animator> animator;
    AnimatorUser user;
    user.Init([&] { return animator.Get(); });
    user.SetBool("Sit", true);
    // Without an animator there is no value, which differs from false.
    EXPECT_EQ(user.GetBool("Sit"), std::nullopt);

    animator = Engine::SceneObject::Create("Model")->AddComponent<Engine::Animator>();
    animator->SetController(Engine::Make<Engine::AnimatorController>(nlohmann::json::parse(R"({
        "parameters": {"Sit": false}, "clips": {"idle": {"length": 2, "curves": []}},
        "layers": [{"name": "Base", "start": "Idle", "states": {"Idle": {"clip": "idle"}}}]})")));
    user.SetBool("Sit", true);
    user.SetBool("Fly", true);
    EXPECT_EQ(user.GetBool("Sit"), true);
    // The controller declares no such parameter, so setting it has no effect.
    EXPECT_EQ(user.GetBool("Fly"), std::nullopt);
    EXPECT_TRUE(user.GetCurrentAnimState(0));
    // The controller has one layer, so 0 is its only valid index.
    EXPECT_FALSE(user.GetCurrentAnimState(1) || user.GetCurrentAnimState(-1));

    Engine::DestroyNow(&animator->GetObject());
    EXPECT_EQ(user.GetBool("Sit"), std::nullopt);
}

}  // namespace
}  // namespace Vantor::Cubora
