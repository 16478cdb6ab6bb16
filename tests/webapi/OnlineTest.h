#pragma once
#include <gmock/gmock.h>

#include "frame/settings/PrefsManager.h"
#include "network/webapi/UserData.h"
#include "player/CoinsController.h"
#include "support/Pictures.h"
#include "support/PlayTest.h"
#include "support/Screen.h"
#include "support/StandInApi.h"
#include "ui/LoadingScreenPanel.h"
#include "ui/UIManager.h"

namespace Vantor::Cubora {

// The real game with a server that has a reward, news and offers.
class OnlineTest : public PlayTest {
protected:
    OnlineTest();
    // In the menu; Play goes on into a world.
    void SetUp() override {}
    void TearDown() override { Close(); }
    void Start();
    void Restart();
    void Play();

    void PublishNews(int id);
    static int Coins() { return Locator().CoinsController()->Coins(); }
    static bool IsOpen(PanelType type) { return UIManager::Instance().IsOpen(type); }
    // With the answers that come meanwhile.
    static void Pass(float seconds);
    // The message that slides in; empty without one.
    static std::string PopUp();
    // The names of the offers on show.
    static std::vector<std::string> Offered();
    static testing::AssertionResult Choose(ItemId offer);

    StandInApi Api;
};

}  // namespace Vantor::Cubora
