/*
 * Exports the current skin as a PNG to the gallery, in steps that each start the next.
 * SaveSkinToGallery asks the player; the answer starts Exporting, at once or when the skins are
 * ready. Exporting wraps Export and turns its exceptions into a notification and failure events.
 * Export picks the sprite, encodes it and asks for the permission, and the callbacks end in
 * OnImageSaved, which tells the player the outcome.
 */
#include "common/SkinExporter.h"

#include "engine/platform/Phone.h"
#include "frame/DebugVantor.h"
#include "frame/PermissionsManagerAndroid.h"
#include "frame/events/Signal.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "player/avatar/SkinsManager.h"
#include "services/FirebaseAnalyticsController.h"
#include "services/GameAnalyticsController.h"
#include "ui/DialogPanelOptions.h"
#include "ui/ILocalizationController.h"
#include "ui/PopUpNotificationPanelOptions.h"

namespace Vantor::Cubora {

void SkinExporter::SaveSkinToGallery() {
    const ILocalizationController& texts = Engine::Need(IServiceLocator::Current().LocalizationController());
    auto options = std::make_shared<TwoButtonPanelOptions>();
    options->MessageText = texts.GetDescription(UIElement::ExportToGalleryMessage);
    options->OkButtonText = texts.GetDescription(UIElement::YesButton);
    options->CancelButtonText = texts.GetDescription(UIElement::CancelButton);
    // Runs only when the player agrees, and captures nothing: the services are fetched anew, as
    // they may have changed while the dialog was open.
    options->OkButtonAction = [] {
        UIManager::Instance().RaiseBackClicked(false);
        auto& ready = Engine::Need(IServiceLocator::Current().SkinsManager()).Initialized();
        if (ready.WasCalled()) return Exporting();
        // Once, however often the signal comes.
        auto token = std::make_shared<Engine::HandlerToken>();
        *token = ready.Subscribe([token] {
            Engine::Need(IServiceLocator::Current().SkinsManager()).Initialized().Unsubscribe(*token);
            Exporting();
        });
    };
    UIManager::Instance().Show(PanelType::DialogPanel, std::move(options));
}

void SkinExporter::Exporting() {
    try {
        Export();
    } catch (const std::exception&) {
        // Checked by hand instead of through Need, because missing settings may be the very reason
        // for the failure. Skin 0 and "not a girl" are reported then.
        const IGameSettings* settings = IServiceLocator::Current().GameSettings();
        const bool girl = settings && settings->Gender() == 0;
        FirebaseAnalyticsController::Instance().SendSkinExport(settings ? settings->GetSavedSkinIdForCurGender() : 0,
                                                               girl, false);
        GameAnalyticsController::Instance().SkinExportedResult(false);
        DebugVantor::LogException();
        auto options = std::make_shared<PopUpNotificationPanelOptions>();
        options->UIElement = UIElement::ExportFailed;
        UIManager::Instance().Show(PanelType::PopUpNotificationPanel, std::move(options));
    }
}

void SkinExporter::Export() {
    const IGameSettings& settings = Engine::Need(IServiceLocator::Current().GameSettings());
    const bool girl = settings.Gender() == 0;
    int skinId = settings.GetSavedSkinIdForCurGender();
    const auto& skins = Engine::Need(IServiceLocator::Current().SkinsManager()).CurSkinDatas();
    const auto skin = skins.find(skinId);
    // Null both for an unknown skin and for one whose Export gives nothing, so one fallback covers
    // both.
    auto sprite = skin == skins.end() ? nullptr : skin->second.Export();
    if (!sprite) {
        DebugVantor::LogWarning("Can't find export sprite for skinId=" + std::to_string(skinId) +
                                " isGirl=" + (girl ? "True" : "False") + ". Using skinId=0");
        // The number changes along with the sprite, so that the file name and the events below
        // speak of the skin really used. Without a skin 0, at() throws and Exporting reports the
        // failure.
        skinId = 0;
        sprite = skins.at(0).Export();
    }
    GameAnalyticsController::Instance().SkinExported((girl ? "Girl" : "Man") + std::to_string(skinId), !girl);

    // A sprite may fill just a part of its texture; only that rectangle is read and encoded.
    const Engine::Rect area = Engine::Need(sprite.Get()).Pixels();
    auto picture =
        Engine::EncodePng(sprite->GetTexture()->Pixels(static_cast<int>(area.x), static_cast<int>(area.y),
                                                       static_cast<int>(area.width), static_cast<int>(area.height)));
    // Skin 5 becomes "W_5" for a girl and "M_5" otherwise.
    const std::string name = (girl ? "W_" : "M_") + std::to_string(skinId);
    // The callback owns the name and the picture, as the answer may come after Export has
    // returned. By then the catch in Exporting no longer covers it, so refusal and failed saving
    // go to OnImageSaved instead.
    PermissionsManagerAndroid::TryResolvePermission(
        "android.permission.WRITE_EXTERNAL_STORAGE", [name, picture = std::move(picture)](bool granted) {
            if (!granted) return OnImageSaved(false, "Couldn't resolve required permissions!");
            Engine::Phone::SaveToGallery(name, picture,
                                         [](bool saved) { OnImageSaved(saved, "Image save to gallery failed"); });
        });
    FirebaseAnalyticsController::Instance().SendSkinExport(skinId, girl, true);
}

// The problem is read only when saving failed. It is a bare pointer, so callers pass literals,
// which outlive any delay.
void SkinExporter::OnImageSaved(bool saved, const char* problem) {
    Engine::Phone::ShowAlert(saved ? "Saved" : "Failed", saved ? "Image saved to gallery" : problem, [](bool) {});
    GameAnalyticsController::Instance().SkinExportedResult(saved);
}

}  // namespace Vantor::Cubora
