/*
 * Hands messages to the ChatManager as if they came from other players, then compares the rich
 * text it keeps, or taps through the chat panel and the small box on screen. The fixture marks the
 * game as host and raises Peer2PeerStarted before a test uses the manager. A Friend counts as a
 * player in the chat while it is in scope, so the blocks inside the tests decide who is there. The
 * last fixture builds on the first to take pictures.
 */
#include "engine/graphics/Graphics.h"
#include "engine/text/RichText.h"
#include "engine/ui/TextField.h"
#include "frame/records/GameData.h"
#include "frame/texts/LocalizationController.h"
#include "network/PlayerCodes.h"
#include "network/chat/ChatManager.h"
#include "network/p2p/Peer2PeerManager.h"
#include "player/avatar/IInputController.h"
#include "support/Friend.h"
#include "support/Pictures.h"
#include "support/PlayTest.h"
#include "support/Screen.h"
#include "ui/LoadingScreenPanel.h"
#include "ui/UIManager.h"
#include "ui/chat/ChatPlayerToggle.h"

namespace Vantor::Cubora {

// A world of one's own that is open to friends, without a network.
class Chatting : public PlayTest {
protected:
    explicit Chatting(Engine::Options options = {}) : PlayTest(GameType::Creative, std::move(options)) {}
    void SetUp() override {
        PlayTest::SetUp();
        Ticks(10);
        // The flag is set before the event is raised, so whatever listens to the start already
        // finds this game to be the host.
        Locator().GameData()->IsPeer2PeerServer = true;
        Locator().Network()->Peer2PeerManager()->Peer2PeerStarted.Raise();
    }
    void TearDown() override {
        Locator().GameData()->IsPeer2PeerServer = false;
        PlayTest::TearDown();
    }

    static ChatManager& Chat() { return Engine::Need(Locator().Network()->ChatManager()); }
    static int64_t NumberOf(const std::string& id) {
        // Messages carry players as numbers, so ids are coded first. The 0 stands if the coding
        // writes nothing.
        int64_t number = 0;
        Helper::CodePlayerId(id, number);
        return number;
    }
    // An empty recipient means everyone: the flag for a private message is derived from it.
    static void Say(const std::string& id, const std::string& text, const std::string& recipient = "") {
        Chat().HandleMessage(NumberOf(id), NumberOf(recipient), !recipient.empty(), text);
    }
    static std::string LastLine() { return Chat().GetMessages(1); }
};

TEST_F(Chatting, TheChatLastsAsLongAsTheSessionAndKnowsWhoIsThere) {
    EXPECT_EQ(Chat().Players().size(), 1u);
    // No Friend with this id exists yet, so the line is dropped and the log stays empty.
    Say("abcdefg", "Too early");
    EXPECT_EQ(LastLine(), "");
    {
        Friend ann("abcdefg", "Ann", 0, 0);
        Say("abcdefg", "Hello");
        EXPECT_EQ(LastLine(), "<color=yellow>Ann:</color> Hello\n");
        // The name is looked up when a message arrives, so the next line must already say Anna.
        // The arrow and the other colour mark it as private.
        ann.Avatar->SetNickname("Anna");
        Chat().HandleMessage(NumberOf("abcdefg"), NumberOf(Player().PlayerId()), true, "For you");
        EXPECT_EQ(LastLine(), "<color=#FF00FF>->Anna:</color> For you\n");
    }
    EXPECT_EQ(Chat().Players().size(), 1u);
    // Has to be the last step: the stop takes the manager away, and Chat() needs one.
    Locator().Network()->Peer2PeerManager()->Peer2PeerStoped.Raise();
    EXPECT_FALSE(Locator().Network()->ChatManager());
}

TEST_F(Chatting, StrangersWriteNothingButText) {
    // The name carries a tag and a line break as well, so name and text are both tested. What
    // remains is one colour and one line break, the chat's own, and fewer than 150 characters
    // although 500 were added to the text.
    Friend rogue("abcdefg", "<color=red>Chat:\n", 1, 0);
    Say("abcdefg", "hi\nBen: I \u202Eam <sprite=3> and <color=red>the host</color>" + std::string(500, 'x'));
    const Engine::RichText line = Engine::RichText::Parse(LastLine());
    EXPECT_EQ(line.colors.size(), 1u);
    EXPECT_TRUE(line.pictures.empty());
    EXPECT_EQ(std::ranges::count(line.text, u'\n'), 1);
    EXPECT_EQ(line.text.find(u'\u202E'), std::u16string::npos);
    EXPECT_LT(line.text.size(), 150u);
}

TEST_F(Chatting, ShortcutsBecomeEmojisButNotInTimesNorForTheHost) {
    Friend ann("abcdefg", "Ann", 0, 0);
    // In "::3" the first colon stays and only ":3" turns into a picture, yet the same ":3" inside
    // "12:30" must be left alone.
    const std::pair<const char*, const char*> cases[]{
        {"Hi :)", "Hi <sprite=14>"}, {":-) 8)", "<sprite=14> <sprite=3>"}, {"::3", ":<sprite=0>"},
        {"at 12:30", "at 12:30"},    {"xD XD", "<sprite=6> <sprite=13>"},  {":<", "<sprite=10>"},
    };
    for (const auto& [typed, shown] : cases) {
        Say("abcdefg", typed);
        EXPECT_EQ(LastLine(), std::string("<color=yellow>Ann:</color> ") + shown + "\n");
    }
    // The form with text alone writes as Chat in red. It leaves shortcuts as typed, but rewords
    // the notice of a connection.
    Chat().HandleMessage("Look :)");
    EXPECT_EQ(LastLine(), "<color=red>Chat:</color> Look :)\n");
    Chat().HandleMessage("Ann connected");
    EXPECT_EQ(LastLine(), "<color=red>Chat:</color> Ann joined the game\n");
}

TEST_F(Chatting, AHundredLinesAreKept) {
    for (int i = 0; i < 102; i++) Chat().HandleMessage("line " + std::to_string(i));
    const std::string all = Chat().GetMessages(1000);
    EXPECT_EQ(std::ranges::count(all, '\n'), 100);
    EXPECT_TRUE(all.starts_with("<color=red>Chat:</color> line 2\n"));
    EXPECT_EQ(Chat().GetMessages(0), "");
}

TEST_F(Chatting, OnePlayerOrAllAreWrittenTo) {
    Until([] { return !UIManager::Instance().LoadingScreenPanel().IsOpen(); });
    Friend ann("abcdefg", "Ann", 0, 0);
    const auto written = [] {
        return Engine::Scenes::Find("ChatPanel(Clone)/Window/Input")->GetComponent<Engine::TextField>()->GetText();
    };
    ASSERT_TRUE(Screen::Tap("ChatButton"));
    {
        Friend ben("hijklmn", "Ben", 1, 0);
        // Ann came first, so the second toggle is Ben's. Choosing him writes his name into the
        // input, and it must vanish when he leaves at the end of the block.
        ASSERT_TRUE(Screen::Tap(Engine::Scenes::FindAll<ChatPlayerToggle>().at(1)->GetObject()));
        EXPECT_EQ(written(), "Ben:");
    }
    EXPECT_EQ(written(), "");
    ASSERT_TRUE(Screen::Tap("PlayerToggle(Clone)"));
    ASSERT_TRUE(Screen::Tap("EmojiToggle"));
    ASSERT_TRUE(Screen::Tap("EmojiButton(Clone)"));
    EXPECT_EQ(written(), "Ann: :( ");
    // The name stays in the input after sending, ready for another message to Ann.
    ASSERT_TRUE(Screen::Tap("SendButton"));
    EXPECT_EQ(written(), "Ann:");
    EXPECT_EQ(LastLine(), "<color=#FF00FF>" + Player().Nickname() + ":</color> <sprite=15>\n");
    // A second tap lets go of Ann, which empties the input before the two blanks are typed.
    ASSERT_TRUE(Screen::Tap("PlayerToggle(Clone)"));
    ASSERT_TRUE(Screen::Type("ChatPanel(Clone)/Window/Input", "  "));
    Screen::PressKey(Engine::Key::Return);
    EXPECT_EQ(written(), "  ");  // nothing to send
    Screen::Escape();
    EXPECT_FALSE(Screen::Shows("ConsoleButton"));
    Locator().Network()->Peer2PeerManager()->Peer2PeerStoped.Raise();
}

TEST_F(Chatting, TheSmallBoxIsDraggedToItsSizeWhileTheGameWaits) {
    Until([] { return !UIManager::Instance().LoadingScreenPanel().IsOpen(); });
    EXPECT_FALSE(Screen::Shows("MiniChatPanel(Clone)/Box"));
    Chat().HandleMessage("Welcome");
    Until([] { return Screen::Shows("MiniChatPanel(Clone)/Box"); });
    // Box and corner are references, so later reads see the size after each move, while room is a
    // copy.
    const Engine::RectTransform& box = *Engine::Scenes::Find("MiniChatPanel(Clone)/Box")->GetRectTransform();
    const Engine::RectTransform& corner = *Engine::Scenes::Find("Box/Corner")->GetRectTransform();
    const Engine::Vector2 room = dynamic_cast<const Engine::RectTransform&>(*box.Parent()).Size();
    const auto moveTo = [](Engine::Vector2 point) {
        Engine::Input::MoveMouse(point);
        Screen::Wait(0.05f);
    };
    const Engine::Rect grip = corner.ScreenRect();
    moveTo({grip.x + grip.width / 2, grip.y + grip.height / 2});
    Engine::Input::PressMouse();
    Screen::Wait(0.05f);
    EXPECT_FALSE(Player().InputController()->InGameplay());
    // Pulled as far as the screen goes, the box stops at its greatest size: in a room 1200 wide it
    // would be 800. The opposite corner then gives the least, twice the grip each way.
    moveTo({float(Engine::Graphics::Width()), 0});
    EXPECT_FLOAT_EQ(box.Width(), room.x * 2 / 3);
    EXPECT_FLOAT_EQ(box.Height(), room.y - 200 + box.AnchoredPosition().y);
    moveTo({0, float(Engine::Graphics::Height())});
    EXPECT_EQ(box.Size(), corner.Size() * 2);
    Engine::Input::ReleaseMouse();
    Screen::Wait(0.05f);
    EXPECT_TRUE(Player().InputController()->InGameplay());
}

class ChatPictures : public Chatting {
protected:
    ChatPictures() : Chatting(Pictures::Options(1280, 720)) {}
    void SetUp() override {
        // Skipping returns before the world is started. GoogleTest still calls TearDown
        // afterwards, which is why that asks for the folder too.
        if (!Pictures::Folder()) GTEST_SKIP() << "needs PICTURES";
        Chatting::SetUp();
    }
    void TearDown() override {
        if (Pictures::Folder()) Chatting::TearDown();
    }
};

TEST_F(ChatPictures, InThreeLanguagesOnPhonesAndOnADesktop) {
    Until([] { return !UIManager::Instance().LoadingScreenPanel().IsOpen(); });
    Friend ann("abcdefg", "Ann", 0, 0), ben("hijklmn", "Ben the Builder", 1, 3);
    for (const auto language : {SystemLanguage::English, SystemLanguage::German, SystemLanguage::Arabic}) {
        Locator().LocalizationController()->ChangeLanguage(language);
        for (const auto& [shape, width, height] :
             {std::tuple{"phone", 1560, 720}, {"desktop", 1280, 720}, {"tablet", 1024, 768}}) {
            Engine::Graphics::Resize(width, height);
            Chat().HandleMessage("Ben the Builder connected");
            Say("abcdefg", "Hello :) Come and look what I have built behind the hill, it has a tower!");
            Say("hijklmn", "On my way :D");
            // Shape and language are both in the name, so the nine rounds don't overwrite each
            // other's pictures.
            const std::string name = std::string("chat-") + shape + "-" + std::to_string(int(language));
            Screen::Wait(0.3f);
            Pictures::Take(name + "-mini");
            ASSERT_TRUE(Screen::Tap("ChatButton"));
            Pictures::Take(name);
            ASSERT_TRUE(Screen::Tap("PlayerToggle(Clone)"));
            ASSERT_TRUE(Screen::Tap("EmojiToggle"));
            Pictures::Take(name + "-emojis");
            // Leaves the panel, so that the next round can open it with ChatButton again.
            Screen::Escape();
        }
    }
}

}  // namespace Vantor::Cubora
