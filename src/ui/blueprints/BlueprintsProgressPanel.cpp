/*
 * Keeps the HUD card in step with the blueprint manager and turns its two buttons into a paid
 * finish or a removal. Once a game is injected, the manager's events arrive through Follow on the
 * main thread; RefreshData takes the counts into _count and makes the blueprint _current, and
 * OnUpdate moves the bar towards them. A running purchase is held in _request, which also decides
 * whether a newly shown card has its buttons enabled. Both a purchase and a filling that got stuck
 * end in ForceFinish.
 */
#include "ui/blueprints/BlueprintsProgressPanel.h"

#include "blueprints/Blueprint.h"
#include "blueprints/BlueprintAnimation.h"
#include "blueprints/BlueprintData.h"
#include "blueprints/BlueprintManager.h"
#include "blueprints/BlueprintMarks.h"
#include "blueprints/camera/IBlueprintCameraController.h"
#include "frame/events/Signal.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "frame/texts/Localized.h"
#include "network/sharing/BlueprintsProgressController.h"
#include "player/IClientPlayerController.h"
#include "player/avatar/PlayerMob.h"
#include "services/FirebaseAnalyticsController.h"
#include "services/GameAnalyticsController.h"
#include "ui/UIManager.h"
#include "ui/blueprints/BlueprintShop.h"
#include "ui/menu/Menus.h"
#include "ui/widgets/ProgressBar.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(BlueprintsProgressPanel);

static BlueprintAnimation& BuildAnimation() {
    return Engine::Need(IServiceLocator::Current().BlueprintCamera()->Animation());
}

static void ReportBoughtFinish(const std::shared_ptr<BlueprintData>& instance) {
    GameAnalyticsController::Instance().SendBlueprintBuildManualForcedFinish(instance->Uid);
    FirebaseAnalyticsController::Instance().SendBlueprintBuildFinish(
        instance->BpCategory(), instance->Uid, instance->InitialBlockCount, instance->TotalBlockCount, "Buy",
        Blueprint::InstantPlacePrice);
    // Only blueprints that aren't local count towards the progress of a category; the mark as
    // built is set for both kinds.
    if (!instance->IsLocal()) {
        IServiceLocator::Current().BlueprintsProgressController()->TryObligateToUpdateProgress(
            instance->BpCategoryIndex(), instance->BpCategory(), instance->Free());
    }
    Utils::SetBlueprintAsBuilt(instance->Uid);
}

BlueprintManager& BlueprintsProgressPanel::Manager() {
    return *IServiceLocator::Current().BlueprintManager();
}

void BlueprintsProgressPanel::Fields(Engine::FieldList& fields) {
    fields("card", _card)("titleText", _titleText)("progressText", _progressText)("progressBar", _progressBar);
    fields("buyAllButton", _buyAllButton)("buyAllPriceText", _buyAllPriceText);
    fields("removeBlueprintButton", _removeBlueprintButton);
}

void BlueprintsProgressPanel::OnCreate() {
    _buyAllButton->clicked.Add(this, &BlueprintsProgressPanel::OnBuyAllButtonClicked);
    _removeBlueprintButton->clicked.Add(this, &BlueprintsProgressPanel::OnRemoveBlueprintButtonClicked);
    _buyAllPriceText->SetText(std::to_string(Blueprint::InstantPlacePrice));

    IServiceLocator& locator = IServiceLocator::Current();
    locator.InjectedGame().Subscribe(this, &BlueprintsProgressPanel::OnGameInjected);
    locator.EjectedGame().Subscribe(this, [this] {
        DropSubscriptions();
        BlueprintShop::EndRequest(_request);
    });
}

void BlueprintsProgressPanel::OnGameInjected() {
    Follow(Manager().BlueprintInstanceCreated, &BlueprintsProgressPanel::OnSelected);
    Follow(Manager().BlueprintOnSightChanged, &BlueprintsProgressPanel::OnSelected);
    Follow(Manager().BlueprintInstanceChanged, &BlueprintsProgressPanel::OnChanged);
    Follow(Manager().BlueprintInstanceRemoved, &BlueprintsProgressPanel::OnRemoved);
    Follow(Manager().RemovedFromWaitlist, &BlueprintsProgressPanel::OnRemovedFromWaitlist);
}

// The manager's events come on any thread.
void BlueprintsProgressPanel::Follow(Engine::Event<BlueprintDimensions>& event,
                                     void (BlueprintsProgressPanel::*handler)(BlueprintDimensions)) {
    // The handler runs later than the event, so the panel or the manager may be gone by then. Both
    // are checked first, as the handlers use Manager() without a test.
    event.Add(this, ActionInMainThread([self = Engine::Ref(this), handler](BlueprintDimensions instance) {
                  if (self && IServiceLocator::Current().BlueprintManager()) (self.Get()->*handler)(instance);
              }));
}

// --- Showing

void BlueprintsProgressPanel::OnSelected(BlueprintDimensions instance) {
    instance.Guid == Guid::Empty ? Hide() : RefreshData(instance);
}

void BlueprintsProgressPanel::OnChanged(BlueprintDimensions instance) {
    if (IsShown()) RefreshData(instance);
}

void BlueprintsProgressPanel::OnRemoved(BlueprintDimensions instance) {
    if (instance.Guid == _current.Guid) Hide();
}

void BlueprintsProgressPanel::RefreshData(BlueprintDimensions instance) {
    if (!Manager().IsBlueprintValid(instance.Guid)) return;
    // Placed() subtracts the missing blocks in _count, so this comes first: with 200 blocks in all
    // and 50 missing, the text reads 150/200.
    _count = Manager().CountBlocks(instance.Guid);
    _titleText->SetText(_count.Name);
    _progressText->SetText(fmt::format("{}/{}", Placed(), _count.InitialBlockCount));
    // Stores the new instance and compares it with the former one. For the same blueprint only the
    // texts change and the bar goes on creeping; for another, the cursor jumps straight to its
    // count and the buttons are set anew.
    if (std::exchange(_current, instance).Guid == instance.Guid) return;

    _animationCursor = Placed();
    _card->SetActive(true);
    Menus::SetShown(*_buyAllButton, Menus::HasServer());
    SetButtonsInteractivity(!_request);
}

void BlueprintsProgressPanel::OnUpdate() {
    if (!IsShown()) return;
    // Growth shows block by block, loss at once: from 10 to 13 placed takes three frames, but if
    // the count then falls to 8, the minimum of 14 and 8 applies in the next frame.
    _animationCursor = std::min(_animationCursor + 1, Placed());
    _progressBar->SetProgress(float(_animationCursor), float(_count.InitialBlockCount));
}

void BlueprintsProgressPanel::Hide() {
    // With _current empty, RefreshData takes even the same blueprint for a new one and shows the
    // card again.
    _current = {};
    _card->SetActive(false);
}

void BlueprintsProgressPanel::SetButtonsInteractivity(bool enable) {
    _buyAllButton->SetInteractable(enable);
    _removeBlueprintButton->SetInteractable(enable);
}

// --- Finishing

void BlueprintsProgressPanel::OnBuyAllButtonClicked() {
    const auto instance = Manager().TryGetBlueprintData(_current.Guid);
    if (!instance || BuildAnimation().IsBusy()) return;
    IClientPlayerController& player = *IServiceLocator::Current().LocalPlayer();
    const Vector3i feet = player.CurrentPosWorld();
    // The block above the feet is tested too, so that the building doesn't close around the
    // player. This comes before any coins are spent.
    if (instance->PosInRangeOfBlueprint(feet) || instance->PosInRangeOfBlueprint(feet + Vector3i::Up))
        return UIManager::Instance().ShowAlert(Localized(UIElement::CanNotMurePlayer));
    if (!BlueprintShop::CanPayInstantBuild()) return;

    SetButtonsInteractivity(false);
    player.PlayerMob().EnableFly(true);
    const Engine::Ref self(this);
    _request = BlueprintShop::BuyInstantBuild(
        // What was paid for is finished, wherever the player looks by now.
        [self, paid = _current](int) {
            if (!self) return;
            // Emptied first, as RefreshData enables the buttons of the next card only while this
            // is null. ForceFinish hides the present card, so its buttons needn't be enabled here.
            self->_request = nullptr;
            self->ForceFinish(paid.Guid);
        },
        [self] {
            if (!self) return;
            self->_request = nullptr;
            self->SetButtonsInteractivity(true);
        });
}

// Hides the card even if the blueprint is gone by now. A free animation gets the completing and
// the report as callbacks; with a busy one both are called right here, without a show.
void BlueprintsProgressPanel::ForceFinish(Guid id) {
    Hide();
    const auto instance = Manager().TryGetBlueprintData(id);
    if (!instance) return;
    IServiceLocator::Current().LocalPlayer()->PlayerMob().EnableFly(true);
    const auto complete = [id](const auto&) { Manager().CompleteOnWorker(id); };
    if (!BuildAnimation().IsBusy())
        return BuildAnimation().Build(instance, instance->Pos, false, complete, ReportBoughtFinish);
    // Another building got its show while the server was asked.
    ReportBoughtFinish(instance);
    complete(instance);
}

// While the manager fills in all that it can, step follows step; what no step can build is forced.
void BlueprintsProgressPanel::OnRemovedFromWaitlist(BlueprintDimensions instance) {
    if (instance.Guid != _current.Guid) return;
    const CountBlocksData count = Manager().CountBlocks(instance.Guid);
    const bool fills = count.BuildAll && count.Count > 0;
    // A missing count is above zero here, so after -1 a step is never taken for a stuck one. With
    // 12 missing, then 5, then 5 again, the exchange yields -1, 12 and 5: two events call
    // TryFinishBlueprint, the third forces the rest.
    const int missingBefore = std::exchange(_lastCount, fills ? count.Count : -1);
    if (!fills) return;
    if (count.Count == missingBefore) return ForceFinish(instance.Guid);
    Manager().TryFinishBlueprint(instance.Guid);
}

void BlueprintsProgressPanel::OnRemoveBlueprintButtonClicked() {
    // Copied, because the card may show another blueprint, or none, by the time the question is
    // answered.
    const Guid id = _current.Guid;
    const auto instance = Manager().TryGetBlueprintData(id);
    if (!instance || !instance->HasBegun()) return Remove(id);
    Menus::AskToDelete(ReplaceAll(Localized(UIElement::BlueprintRemoveQuestion), "%", instance->Name), [this, id] {
        UIManager::Instance().RaiseBackClicked(false);
        Remove(id);
    });
}

void BlueprintsProgressPanel::Remove(Guid id) {
    const auto instance = Manager().TryGetBlueprintData(id);
    if (id == _current.Guid) Hide();
    if (!instance) return;
    GameAnalyticsController::Instance().SendBlueprintBuildManualDestroy(instance->Uid);
    FirebaseAnalyticsController::Instance().SendBlueprintDeleted(instance->BpCategory(), instance->Uid,
                                                                 instance->CountBlocks());
    // Ordered last, after the reports have read the category and the block count from the
    // instance.
    Manager().WipeOnWorker(instance->Guid);
}

}  // namespace Vantor::Cubora
