/*
 * Checks which server address is used after preferences and calls have changed it, and which
 * balancer addresses are accepted from a downloaded map.
 */
#include "engine/core/SceneObject.h"
#include "frame/settings/PrefsManager.h"
#include "network/webapi/EneterRoot.h"
#include "support/GameTest.h"

namespace Vantor::Cubora {

using NetRoot = GameTest;

TEST_F(NetRoot, TheChosenServerHoldsUntilItIsChanged) {
    auto root = Engine::SceneObject::Create("Root")->AddComponent<EneterRoot>();
    // A false result means the routine has finished in its first step.
    EXPECT_FALSE(root->ReadInfrastructureMap().Step()) << "without an address nothing is waited for";
    EXPECT_EQ(root->IP(), "");

    PrefsManager::I().ServerType.Set(int(ServerType::Custom));
    PrefsManager::I().CustomServerUrl.Set("https://api.example");
    EXPECT_FALSE(root->ReadInfrastructureMap().Step());
    EXPECT_EQ(root->IP(), "https://api.example");
    root->SetServerType(ServerType::Localhost);
    EXPECT_EQ(root->IP(), EneterRoot::LocalhostServerUrl);
}

TEST_F(NetRoot, KeysGoOnlyWhereNobodyListens) {
    // Plain http is accepted for the host localhost alone. The last address merely begins with
    // that word, so the whole host name has to be compared, not its start.
    auto map = InfrastructureMap::Parse(
        R"({"Balancers": ["http://a.example", "https://b.example", "http://localhost:80", "http://localhost.example"]})");
    EXPECT_EQ(map.Balancers, (std::vector<std::string>{"https://b.example", "http://localhost:80"}));
    EXPECT_ANY_THROW(InfrastructureMap::Parse("<html>"));
}

}  // namespace Vantor::Cubora
