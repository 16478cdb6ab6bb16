/*
 * Exports the saved skin as a PNG to the phone's gallery, in steps that partly wait for callbacks.
 * After the player's yes it waits for the skins to load, picks the sprite, cuts it out of its
 * texture and encodes it, and then asks for the storage permission. A refused permission and the
 * gallery's own answer both end in AndroidCameraOnImageSaved, which tells the player and reports
 * the result. What throws earlier, while the picture is prepared, is caught in Exporting.
 */
#include "player/avatar/SkinExporter.h"

#include <fmt/format.h>

#include "engine/platform/Phone.h"
#include "frame/DebugVantor.h"
#include "frame/PermissionsManagerAndroid.h"
#include "frame/events/Signal.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "frame/texts/Localized.h"
#include "player/avatar/SkinId.h"
#include "player/avatar/SkinsManager.h"
#include "services/FirebaseAnalyticsController.h"
#include "services/GameAnalyticsController.h"
#include "ui/UIManager.h"
#include "ui/menu/Menus.h"

namespace Vantor::Cubora {

using Engine::Need;

namespace {

constexpr const char* FilePrefix = "file://";
constexpr const char* StoragePermission = "android.permission.WRITE_EXTERNAL_STORAGE";
constexpr int PermissionRefusedCode = 666;

struct Skin {
    int Id = 0;
    bool IsGirl = false;
};

SkinsManager& Skins() {
    return *IServiceLocator::Current().SkinsManager();
}

void Ask(UIElement question, std::function<void()> onYes) {
    Menus::Ask(Localized(question), [onYes = std::move(onYes)] {
        const auto next = onYes;  // closing the dialog may free this handler
        // The dialog closes before the next step runs, since that step may open a window of its
        // own, which the back click would then hit.
        UIManager::Instance().RaiseBackClicked(false);
        next();
    });
}

// Once, however often the signal comes.
void ExportWhenSkinsAreThere() {
    BufferedSignal& ready = Skins().Initialized();
    if (ready.WasCalled()) return SkinExporter::Exporting();
    // The handler needs the token that Subscribe returns only after the handler is made. Both
    // share this one, which is filled in by the assignment.
    auto token = std::make_shared<Engine::HandlerToken>();
    *token = ready.Subscribe([token] {
        // Unsubscribes before exporting, so a signal raised again meanwhile doesn't start a second
        // export.
        Skins().Initialized().Unsubscribe(*token);
        SkinExporter::Exporting();
    });
}

// Turns to the first skin when this one has none.
Engine::Ref<Engine::Sprite> ExportSpriteOf(Skin& skin) {
    // Falls through to skin 0 both when the skin is unknown and when its sprite is null.
    const auto& skins = Skins().CurSkinDatas();
    if (const auto own = skins.find(skin.Id); own != skins.end())
        if (auto sprite = own->second->Export()) return sprite;
    DebugVantor::LogWarning(fmt::format("Can't find export sprite for skinId={} isGirl={}. Using skinId=0", skin.Id,
                                        skin.IsGirl ? "True" : "False"));
    // Changes the caller's skin, so that the file name and the analytics name the skin that is
    // really exported.
    skin.Id = 0;
    return skins.at(0)->Export();
}

void SaveToGallery(const Engine::Sprite& sprite, const std::string& name) {
    // The sprite may be only a part of its texture, so just its rectangle is read.
    const Engine::Rect area = sprite.Pixels();
    auto picture = Engine::EncodePng(Need(sprite.GetTexture().Get())
                                         .Pixels(static_cast<int>(area.x), static_cast<int>(area.y),
                                                 static_cast<int>(area.width), static_cast<int>(area.height)));
    // The picture is encoded by now and moves into the callback, so the sprite needn't outlive the
    // wait for the player's answer.
    PermissionsManagerAndroid::TryResolvePermission(
        StoragePermission, [name, picture = std::move(picture)](bool granted) {
            if (granted) return Engine::Phone::SaveToGallery(name, picture, SkinExporter::AndroidCameraOnImageSaved);
            SkinExporter::AndroidCameraOnImageSaved(
                {.error = "Couldn't resolve required permissions!", .errorCode = PermissionRefusedCode});
        });
}

}  // namespace

void SkinExporter::SaveSkinToGallery() {
    Ask(UIElement::ExportToGalleryMessage, ExportWhenSkinsAreThere);
}

void SkinExporter::Exporting() {
    // Declared outside the try, so the handler can report it. If reading the settings fails, it
    // reports number 0 and not a girl.
    Skin skin;
    try {
        const IGameSettings& settings = *IServiceLocator::Current().GameSettings();
        skin = {settings.GetSavedSkinIdForCurGender(), settings.Gender() == SkinId::Girl};
        const auto sprite = ExportSpriteOf(skin);
        const std::string id = std::to_string(skin.Id);
        // Skin 5 is reported as "Girl5" or "Man5", and its picture is named "W_5" or "M_5".
        GameAnalyticsController::Instance().SkinExported((skin.IsGirl ? "Girl" : "Man") + id, !skin.IsGirl);
        SaveToGallery(Need(sprite.Get()), (skin.IsGirl ? "W_" : "M_") + id);
        // Success here means that the picture was handed over without an exception. Whether it was
        // saved is reported by AndroidCameraOnImageSaved.
        FirebaseAnalyticsController::Instance().SendSkinExport(skin.Id, skin.IsGirl, true);
    } catch (const std::exception&) {
        FirebaseAnalyticsController::Instance().SendSkinExport(skin.Id, skin.IsGirl, false);
        GameAnalyticsController::Instance().SkinExportedResult(false);
        DebugVantor::LogException();
        Menus::ShowPopUp(UIElement::ExportFailed);
    }
}

void SkinExporter::AndroidCameraOnImageSaved(const Engine::Phone::GalleryResult& result) {
    if (result.saved)
        Engine::Phone::ShowAlert("Saved", "Image saved to gallery \nPath: " + result.path, nullptr);
    else
        Engine::Phone::ShowAlert("Failed", result.error.empty() ? "Image save to gallery failed" : result.error,
                                 [](bool wasSeen) {
                                     if (!wasSeen)
                                         Menus::ShowPopUp(UIElement::ExportFailed);  // a desktop has no such alerts
                                 });
    GameAnalyticsController::Instance().SkinExportedResult(result.saved);
    // Copies the path, as the result may be gone when the player answers.
    if (result.saved) Ask(UIElement::ShowInGallery, [path = result.path] { OpenAndroidGallery(path); });
}

void SkinExporter::OpenAndroidGallery(const std::string& imagePath) {
    const bool isAddress = imagePath.find(FilePrefix) != std::string::npos;
    Engine::Phone::View(isAddress ? imagePath : FilePrefix + imagePath, "image/*");
}

}  // namespace Vantor::Cubora
