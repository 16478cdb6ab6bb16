#include <fstream>

#include "engine/platform/Folders.h"
#include "engine/platform/LanBroadcast.h"
#include "engine/platform/Preferences.h"
#include "engine/platform/Web.h"
#include "support/EngineTest.h"
#include "support/WebServer.h"

using namespace Engine;

namespace {

class Platform : public EngineTest {
protected:
    static void StepUntil(const std::function<bool()>& done) {
        for (int i = 0; i < 5000 && !done(); i++) {
            Step(0);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
    }
};

}  // namespace

TEST_F(Platform, PreferencesOutliveDamage) {
    std::string file = Folders::Persistent() + "/preferences.json";
    Preferences::SetInt("a", 1);
    Step(0);
    Preferences::SetFloat("b", 0.5f);
    Step(0);
    EXPECT_TRUE(Preferences::Has("a"));
    EXPECT_EQ(Preferences::GetText("a", "text"), "text") << "of another kind";
    std::ofstream(file) << "{\"a\": ";
    Options options;
    options.assets = SOURCE_ASSETS;
    options.data = Folders::Persistent();
    Stop();
    std::ofstream(file) << "{\"a\": ";
    Start(options);
    EXPECT_EQ(Preferences::GetInt("a"), 1);
    EXPECT_TRUE(std::filesystem::exists(file + ".damaged1"));
    ExpectErrors(1);
}

TEST_F(Platform, SecretsLieApart) {
    Preferences::SetText("PrivateKey", "secret");
    Preferences::Protect("PrivateKey");
    Step(0);
    EXPECT_EQ(Preferences::GetText("PrivateKey"), "secret");
    std::ifstream plain(Folders::Persistent() + "/preferences.json");
    std::string text{std::istreambuf_iterator(plain), {}};
    EXPECT_EQ(text.find("secret"), std::string::npos);
    auto rights = std::filesystem::status(Folders::Persistent() + "/credentials.json").permissions();
    EXPECT_EQ(rights, std::filesystem::perms::owner_read | std::filesystem::perms::owner_write);
}

TEST_F(Platform, WebAnswersComeInALaterFrame) {
    WebServer server("HTTP/1.1 404 Not Found\r\nContent-Length: 5\r\n\r\nhello");
    auto request = WebRequest::Get("http://127.0.0.1:" + std::to_string(server.port) + "/");
    int calls = 0;
    request->completed = [&](const WebResult& result) {
        calls++;
        EXPECT_EQ(result.status, 404);
        EXPECT_EQ(result.Text(), "hello");
        EXPECT_TRUE(result.httpError);
        EXPECT_FALSE(result.networkError);
    };
    request->Send();
    EXPECT_FALSE(request->Done());
    StepUntil([&] { return request->Done(); });
    EXPECT_EQ(calls, 1);
}

TEST_F(Platform, WebFailuresAreTold) {
    WebServer server("HTTP/1.1 200 OK\r\nContent-Length: 5000\r\n\r\n" + std::string(5000, 'x'));
    auto tooLarge = WebRequest::Get("http://127.0.0.1:" + std::to_string(server.port) + "/");
    tooLarge->sizeLimit = 1000;
    EXPECT_TRUE(tooLarge->SendAndWait().networkError);
    EXPECT_TRUE(tooLarge->Result().body.empty());
    auto missing = WebRequest::Get("file:///no/such/file");
    EXPECT_TRUE(missing->SendAndWait().networkError);
    auto aborted = WebRequest::Get("http://127.0.0.1:" + std::to_string(server.port) + "/");
    aborted->completed = [](const WebResult&) { FAIL(); };
    aborted->Send();
    aborted->Abort();
    StepUntil([&] { return aborted->Done(); });
    EXPECT_TRUE(aborted->Done());
}

TEST_F(Platform, TextsArriveOverTheLocalNetwork) {
    LanBroadcast client(7227, "127.255.255.255"), server(7227, "127.255.255.255");
    std::string text(600, 'x'), heard;
    client.received.Add([&](const std::string&, const std::string& what) { heard = what; });
    ASSERT_TRUE(client.StartClient());
    ASSERT_TRUE(server.StartServer(text));
    StepUntil([&] { return !heard.empty(); });
    EXPECT_EQ(heard, text);
}
