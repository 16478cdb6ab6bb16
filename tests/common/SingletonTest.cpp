/*
 * Checks that a singleton is made once, stays null after its object is destroyed, and comes back
 * only when the scene roots have been destroyed as well.
 */
#include "common/spare/Singleton.h"
#include "support/EngineTest.h"

using namespace Vantor::Cubora;

using Singletons = EngineTest;

namespace {
struct Only : Singleton<Only> {
    static constexpr const char* SingletonName = "Only";
};
}  // namespace

TEST_F(Singletons, StayDestroyed) {
    Only* only = Only::Instance();
    EXPECT_EQ(Only::Instance(), only);
    EXPECT_EQ(only->GetObject().Name(), "Only (Singleton)");
    Engine::DestroyNow(&only->GetObject());
    EXPECT_EQ(Only::Instance(), nullptr);
    Engine::Scenes::DestroyAllRoots();
    EXPECT_NE(Only::Instance(), nullptr) << "a second start in one process";
}
