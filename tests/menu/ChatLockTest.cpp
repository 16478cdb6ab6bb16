/*
 * Tests the two panels that decide whether the chat is on: the one asking for the player's age and
 * the one asking for a password. Both act on the chat status in the game settings and on the
 * password in the preferences, which the tests set or read directly.
 */
#include "frame/settings/PrefsManager.h"
#include "frame/texts/Localized.h"
#include "menu/MenuTest.h"
#include "support/Pictures.h"
#include "ui/PasswordCheckerOptions.h"
#include "ui/menu/SetAgePanelOptions.h"
#include "ui/menu/chatlock/ChatPassword.h"

namespace Vantor::Cubora {

class ChatLockTest : public MenuTest {
protected:
    ChatLockTest() : MenuTest(Pictures::Options(1280, 720)) {}

    static bool ChatIsOn() { return Locator().GameSettings()->ChatStatus(); }
    static void OpenChecker() {
        UIManager::Instance().Show(PanelType::PasswordCheckerPanel, std::make_shared<PasswordCheckerOptions>());
        Screen::Wait(0.05f);
    }
    // With `repeated` left empty the second field is not touched, as when an existing password is
    // asked for. A failed ASSERT ends only this helper, not the test that called it.
    static void Confirm(const std::string& password, const std::string& repeated = "") {
        ASSERT_TRUE(Screen::Type("Fields/Password", password));
        if (!repeated.empty()) {
            ASSERT_TRUE(Screen::Type("RepeatPassword", repeated));
        }
        Pictures::Take(repeated.empty() ? "Password" : "NewPassword");
        ASSERT_TRUE(Go({"ConfirmButton"}));
    }
    // After the message is dismissed the checker must be open again, so the next attempt needs no
    // new OpenChecker.
    static void ExpectComplaint(UIElement message) {
        EXPECT_EQ(Screen::TextOf("Window/Message"), Localized(message));
        ASSERT_TRUE(Go({"OkButton"}));
        EXPECT_EQ(Active(), PanelType::PasswordCheckerPanel);
    }
};

TEST_F(ChatLockTest, TheAgeDecidesTheChat) {
    struct Case {
        float Age;
        bool WasOn, MayChange, HasPassword, IsOn;
    };
    // At 11 the chat goes off even where it may not be changed. From 12 on it is switched on only
    // if it may be changed and no password is set; otherwise it stays as it was.
    for (const Case& c : {Case{11, true, false, false, false},
                          {12, false, true, false, true},
                          {12, true, false, false, true},
                          {40, false, false, false, false},
                          {40, false, true, true, false}}) {
        Locator().GameSettings()->SetChatStatus(c.WasOn);
        PrefsManager::I().ChatPassword.Set(c.HasPassword ? "old" : "");
        auto options = std::make_shared<SetAgePanelOptions>();
        options->MessageText = Localized(UIElement::PlayerAge);
        options->OkButtonText = Localized(UIElement::ConfirmButton);
        options->OkButtonAction = [] { UIManager::Instance().RaiseBackClicked(false); };
        options->CanChangeChatStatus = c.MayChange;
        UIManager::Instance().Show(PanelType::SetAgePanel, options);
        Engine::Scenes::Find("Window/Slider")->GetComponent<Engine::Slider>()->SetValue(c.Age);
        // Escape must not close the panel, since its OkButton is tapped afterwards.
        Screen::Escape();
        Pictures::Take("Age");
        ASSERT_TRUE(Go({"OkButton"}));
        EXPECT_EQ(PrefsManager::I().PlayerAge.Get(), c.Age);
        EXPECT_EQ(ChatIsOn(), c.IsOn) << c.Age;
    }
}

TEST_F(ChatLockTest, APasswordLocksTheChatAndIsNeverStored) {
    OpenChecker();
    // 21 characters are too many, and the complaint comes from typing alone, before any tap on the
    // button.
    ASSERT_TRUE(Screen::Type("Fields/Password", std::string(21, 'x')));
    ExpectComplaint(UIElement::PasswordTooLong);
    Confirm("honeycomb");
    ExpectComplaint(UIElement::WrongPassword);
    // No password is set yet, so both fields are needed and must agree.
    Confirm("honeycomb", "honeycombs");
    ExpectComplaint(UIElement::PasswordNotMatch);
    Confirm("honeycomb", "honeycomb");
    EXPECT_FALSE(ChatIsOn());
    EXPECT_EQ(Active(), PanelType::GameModePanel);
    const std::string stored = PrefsManager::I().ChatPassword.Get();
    EXPECT_EQ(stored.find("honeycomb"), std::string::npos);
    // The stored form must not work as the password itself.
    EXPECT_FALSE(ChatPassword::Matches(stored));

    OpenChecker();
    EXPECT_FALSE(Screen::Shows("RepeatPassword"));
    Confirm("wax");
    ExpectComplaint(UIElement::WrongPassword);
    // The right password switches the chat on and is forgotten, so the next lock starts anew.
    Confirm("honeycomb");
    EXPECT_TRUE(ChatIsOn());
    EXPECT_FALSE(ChatPassword::IsSet());

    ChatPassword::Set("honeycomb");
    EXPECT_NE(PrefsManager::I().ChatPassword.Get(), stored) << "salted";
    // A password stored as plain text is still accepted.
    PrefsManager::I().ChatPassword.Set("of old");
    EXPECT_TRUE(ChatPassword::Matches("of old"));
}

}  // namespace Vantor::Cubora
