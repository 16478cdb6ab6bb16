/*
 * Shows one blueprint's icon: the sketch stands in, tinted and with a spinner, until the
 * catalogue's icon controller answers. Show begins with Clear, so the same picture can be given
 * another blueprint at any time. The padlock stays hidden while the unlock overlay is open, and
 * FinishUnlock is the one way of closing that overlay that also marks the reward as seen.
 */
#include "ui/blueprints/BlueprintPicture.h"

#include "blueprints/Blueprint.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/EnumeratorTask.h"
#include "network/sharing/PregeneratedBlueprintsController.h"
#include "ui/ColoursDatabase.h"
#include "ui/blueprints/BlueprintShop.h"
#include "ui/blueprints/UnlockOverlay.h"
#include "ui/widgets/Spinner.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(BlueprintPicture);

void BlueprintPicture::Fields(Engine::FieldList& fields) {
    fields("image", _image)("sketch", _sketch)("spinner", _spinner);
    fields("lockContainer", _lockContainer)("unlockOverlay", _unlockOverlay);
}

void BlueprintPicture::OnCreate() {
    _unlockOverlay->AnimationCompleted.Add(this, &BlueprintPicture::FinishUnlock);
}

void BlueprintPicture::Show(std::shared_ptr<Blueprint> blueprint, Showing how) {
    Clear();
    _blueprint = std::move(blueprint);
    if (how.celebratesUnlock && BlueprintShop::IsNewlyUnlocked(*_blueprint)) _unlockOverlay->Open();
    // Must follow the opening of the overlay, whose state decides whether the padlock may appear.
    ShowLock(*_blueprint);

    _image->SetEnabled(true);
    _image->SetColor(IServiceLocator::Current().ColoursDatabase()->Find(ColourType::HouseDraft));
    _spinner->SetState(true);
    _spinner->Rotate();
    _downloadIconTask = BlueprintShop::Catalogue().IconController().GetIconTexture(
        _blueprint,
        [self = Engine::Ref(this)](const std::shared_ptr<Blueprint>& of, Engine::Ref<Engine::Texture> icon) {
            // The picture may be gone or show another blueprint by now; such a late icon is
            // dropped.
            if (self && self->_blueprint == of) self->OnIconLoaded(std::move(icon));
        });
    if (_downloadIconTask && how.urgent) _downloadIconTask->Priority = Priority::High;
}

void BlueprintPicture::OnIconLoaded(Engine::Ref<Engine::Texture> icon) {
    _downloadIconTask = nullptr;
    _spinner->SetState(false);
    // Without an icon the sketch stays in its tint, and only the spinner goes.
    if (!icon) return;
    _image->SetTexture(std::move(icon));
    _image->SetColor(Engine::Color::White);
}

void BlueprintPicture::ShowLock(const Blueprint& blueprint) {
    _lockContainer->SetActive(!_unlockOverlay->IsOpen() && BlueprintShop::IsLocked(blueprint));
}

void BlueprintPicture::HideIcon() {
    _image->SetEnabled(false);
    _spinner->SetState(false);
}

void BlueprintPicture::FinishUnlock() {
    if (!_unlockOverlay->IsOpen()) return;
    _unlockOverlay->Close();
    BlueprintShop::MarkUnlockSeen();
}

void BlueprintPicture::Clear() {
    CancelDownload();
    // With no blueprint set, an icon that still arrives for the last one fails the comparison in
    // Show.
    _blueprint = nullptr;
    _image->SetTexture(_sketch);
    _spinner->SetState(false);
    _unlockOverlay->Close();
}

void BlueprintPicture::CancelDownload() {
    if (_downloadIconTask) std::exchange(_downloadIconTask, nullptr)->Cancel();
}

}  // namespace Vantor::Cubora
