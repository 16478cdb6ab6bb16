#include "engine/platform/Phone.h"
#include "sharing/SharingTest.h"
#include "ui/menu/sharing/EditSharedWorldPanel.h"

namespace Vantor::Cubora {

class Moderation : public SharingTest, Engine::Phone::StandIn {
protected:
    Moderation() {
        // The newer one comes first here, yet the panel is expected to show the ranges in
        // ascending order. Their ids differ from the 7 under which they are asked for.
        const SharedWorldModerationInfo newer{.Id = 8, .Name = "Castle", .MinVersion = "2.0", .MaxVersion = "3.0"},
            older{.Id = 9, .Name = "Castle", .MinVersion = "1.0", .MaxVersion = "2.0", .ServerUrl = Api.Url()};
        Api.Answer("GET", "/SharedWorldsModeration/7", SharedWorldModerationInfoViewModel{{newer, older}});
        Api.Endpoint("POST", "/SharedWorldsModeration/*", [this](const auto& request) {
            asked = request;
            return StandInServer::Reply{"done"};
        });
    }
    std::optional<std::string> PickFile(const std::string&) override { return Data() / "picked"; }
    static void Open(EditSharedWorldMode mode) {
        auto options = std::make_shared<EditSharedWorldOptions>();
        options->WorldId = 7;
        options->WorldName = "Castle";
        options->EditMode = mode;
        UIManager::Instance().Show(PanelType::EditSharedWorldPanel, options);
        Screen::Wait(0.1f);
    }
    // The line that the tap has logged.
    std::string Complaint(const char* button) {
        EXPECT_TRUE(Screen::Tap(button));
        // Empties the list as it reads, so the next complaint can't be an older line.
        return errors.empty() ? "" : std::exchange(errors, {}).back();
    }

    StandInServer::Request asked;
};

TEST_F(Moderation, AWorldIsRenamedGivenAPictureAndTakenDown) {
    Open(EditSharedWorldMode::Edit);
    EXPECT_EQ(Screen::TextOf("Versions"), "[1.0 - 2.0), [2.0 - 3.0)");
    ASSERT_TRUE(Screen::Type("EditWorldNameInput/NameField", " Old keep"));
    ASSERT_TRUE(Go({"SaveButton"}));
    EXPECT_EQ(asked.Query["name"], "Old keep");
    EXPECT_TRUE(Says(UIElement::ModerationSuccess));

    Files::Put(Data() / "picked", "no picture");
    ASSERT_TRUE(Go({"LoadScreenshotButton"}));
    EXPECT_THAT(Complaint("SaveScreenshotButton"), HasSubstr("Texture is null!"));
    Files::Put(Data() / "picked", Files::Picture(6));
    ASSERT_TRUE(Go({"LoadScreenshotButton"}));
    // A picture is loaded now, so the missing version is the next thing to be refused.
    EXPECT_THAT(Complaint("SaveScreenshotButton"), HasSubstr("Can't find version: !"));
    ASSERT_TRUE(Screen::Type("ScreenshotVersion", "1.0"));
    ASSERT_TRUE(Go({"SaveScreenshotButton"}));
    ASSERT_TRUE(Await([&] { return asked.Rest == "UpdateScreenshot"; }));
    Draw("ModerationEdit");
    const auto update = RecordJson::Read<UpdateSharedWorldScreenshotEditModel>(asked.Body);
    // Version 1.0 picks the entry that starts there, 9, and not the world 7 that the panel was
    // opened for.
    EXPECT_EQ(update.WorldId, 9);
    EXPECT_EQ(update.IconDigest, Encryption::GetDigestAsString(Api.Folders[update.Folder]["icon.png"]));

    ASSERT_TRUE(Go({"DisableButton", "OkButton"}));
    EXPECT_EQ(asked.Rest, "7/Disable");
}

TEST_F(Moderation, PublishingWantsAVersionAndALoadedTarget) {
    Open(EditSharedWorldMode::Create);
    EXPECT_THAT(Complaint("PublishButton"), HasSubstr("Minimal supported version wasn't set!"));
    ASSERT_TRUE(Screen::Type("PublishVersion", "5.0"));
    ASSERT_TRUE(Go({"PublishButton"}));
    EXPECT_EQ(RecordJson::Read<PublishSharedWorldEditModel>(asked.Body).TargetWorldId, -1);

    ASSERT_TRUE(Screen::Type("TargetId", "seven"));
    EXPECT_THAT(Complaint("LoadTargetInfoButton"), HasSubstr("Wrong target world ID format!"));
    ASSERT_TRUE(Screen::Type("TargetId", "7"));
    // A typed id alone isn't accepted; its info must be loaded first. An empty field, as above,
    // means no target and is sent as -1.
    EXPECT_THAT(Complaint("PublishButton"), HasSubstr("Info about target world wasn't loaded!"));
    ASSERT_TRUE(Go({"LoadTargetInfoButton", "PublishButton"}));
    Draw("ModerationPublish");
    EXPECT_EQ(RecordJson::Read<PublishSharedWorldEditModel>(asked.Body).TargetWorldId, 7);
}

}  // namespace Vantor::Cubora
