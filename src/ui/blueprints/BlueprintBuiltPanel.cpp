/*
 * Accompanies the flight around a finished building and then requests a reward. Open starts the
 * flight and listens for its end, which leads back; the skip button and a pause raise that same
 * end through Skip. Close ends the flight too, whatever caused it, and a frame later
 * RequestNewBlueprint asks for the next blueprint if one is due.
 */
#include "ui/blueprints/BlueprintBuiltPanel.h"

#include "blueprints/Blueprint.h"
#include "blueprints/BlueprintManager.h"
#include "engine/core/Engine.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/Deferred.h"
#include "frame/tasks/Task.h"
#include "network/sharing/BlueprintsProgressController.h"
#include "network/sharing/PregeneratedBlueprintsController.h"
#include "ui/UIManager.h"
#include "ui/blueprints/BlueprintBuiltPanelParams.h"
#include "ui/blueprints/BlueprintOptions.h"
#include "ui/blueprints/BlueprintShop.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(BlueprintBuiltPanel);

void BlueprintBuiltPanel::OnCreate() {
    _skipButton->clicked.Add(this, Skip);
}

// The building goes into the world when the flight ends, and the program may never come back from a pause.
void BlueprintBuiltPanel::OnPause(bool paused) {
    if (paused && IsOpen()) Skip();
}

void BlueprintBuiltPanel::Skip() {
    IServiceLocator::Current().BlueprintManager()->RaiseOnFlyingStatechanged(false);
}

void BlueprintBuiltPanel::Open(PanelOptionsPtr options) {
    Panel::Open(std::move(options));
    const BlueprintBuiltPanelParams& built = Engine::Need(Options<BlueprintBuiltPanelParams>().get());
    _openedAt = Engine::Clock::Now();
    // Takes the panel before this one off the way back, so the end of the flight leads past it.
    if (built.InstantBuild) UIManager::Instance().SkipPreviousPanel();

    BlueprintManager& manager = *IServiceLocator::Current().BlueprintManager();
    // Subscribed before the flight starts, so that even an end raised during the start is noticed.
    manager.FlyingStateChanged.Add(WhileOpen(), [](bool started) {
        if (!started) GoBack();
    });
    manager.StartFlyingAroundBlueprint(Guid::NewGuid(), built.PlayerPos, built.PlayerSize);
}

bool BlueprintBuiltPanel::SystemBackButtonEnabled() const {
    // Opened at second 10, the panel ignores the device's key until second 12.
    return Engine::Clock::Now() - _openedAt >= EnableSystemBackButtonTimer;
}

void BlueprintBuiltPanel::Close(bool bySystemButton) {
    // Keeps a repeated Close from ending a flight or requesting a reward a second time.
    if (!IsOpen()) return;
    Panel::Close(bySystemButton);
    Skip();
    // The panel may be destroyed within that frame, so the callback checks its reference and holds
    // the options itself.
    Utils::SkipFrames(1, [self = Engine::Ref(this), built = Options<BlueprintBuiltPanelParams>()] {
        if (self && built) self->RequestNewBlueprint(built->Blueprint);
    });
}

void BlueprintBuiltPanel::RequestNewBlueprint(const std::shared_ptr<Blueprint>& built) {
    const std::string category = built->SharedInfo.Category;
    // Blueprints without a category and the player's own earn no reward.
    if (category.empty() || category == BlueprintShop::LocalCategory) return;
    if (_request && _request->IsUnderWay()) _request->Cancel();
    if (!IServiceLocator::Current().BlueprintsProgressController()->IsNeedToUnlock(*built, category)) return;

    _request = BlueprintShop::Catalogue().UnlockBlueprint(
        category, [self = Engine::Ref(this), built, category](const std::shared_ptr<Blueprint>& reward, int) {
            // Without a reward the progress stays untouched, so the unlock isn't used up by a
            // failed request.
            if (!self || !reward) return;
            BlueprintsProgressController& progress = *IServiceLocator::Current().BlueprintsProgressController();
            progress.SetBlueprintUnlockUsed(*built);
            progress.UpdateProgress(reward, category);
            UIManager::Instance().Show(PanelType::BlueprintPreviewUnlockedPanel,
                                       std::make_shared<BlueprintOptions>(reward));
        });
}

}  // namespace Vantor::Cubora
