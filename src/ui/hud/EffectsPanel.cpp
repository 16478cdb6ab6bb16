/*
 * Lists the player's active effects as banners with name, icon and time left. Opening, and each
 * change of the effects, runs ShowBanners, which hands the current potions to the banners in order
 * and hides the rest. Each banner then refreshes its own time and bar once a second, so the
 * passing of time alone needs no event.
 */
#include "ui/hud/EffectsPanel.h"

#include <fmt/format.h>

#include "common/ResourceManager.h"
#include "entities/effects/IEffectManager.h"
#include "frame/DebugVantor.h"
#include "frame/events/IEngineEvents.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "frame/texts/Localized.h"
#include "items/Item.h"
#include "items/ItemSet.h"
#include "items/potions/PotionKinds.h"
#include "ui/hud/HudOptions.h"
#include "ui/widgets/ProgressBar.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(EffectBanner);
REGISTER_COMPONENT(EffectsPanel);

void EffectBanner::Fields(Engine::FieldList& fields) {
    fields("effectName", _effectName)("icon", _icon)("progressBar", _progressBar);
}

void EffectBanner::OnCreate() {
    _progressBar->Init(ProgressBar::ProgressBarType::TiledHorizontal);
}

void EffectBanner::Show(std::shared_ptr<const Cubora::Potion> potion, Engine::Ref<Engine::Sprite> sprite) {
    // Stores the potion and compares the one before: a banner that already shows it is left alone,
    // so refreshing the list doesn't restart its routine. Hide sets null, which makes the same
    // potion count as new next time.
    if (std::exchange(_potion, potion) == potion) return;
    _effectName->SetText(ReplaceAll(GetDescription(), "\n", " "));
    // A sprite from the panel wins over the icon of the matching bottle; if neither exists, the
    // image is turned off.
    _icon->SetSprite(sprite ? sprite : BottleIcon());
    _icon->SetEnabled(bool(_icon->GetSprite()));
    GetObject().SetActive(true);
    // The banner may still be counting for another potion, and a second routine would then update
    // the same bar.
    StopAllRoutines();
    StartRoutine(ProgressRoutine());
}

void EffectBanner::Hide() {
    GetObject().SetActive(false);
    _potion = nullptr;
}

// Looks for a name in order: the food's own, then Haste, which overrides it, and last the
// description of the bottle item. Haste of level 2 gives its localized name followed by " 2". With
// no name and no bottle it logs an error and returns an empty text.
std::string EffectBanner::GetDescription() const {
    UIElement name = UIElement::None;
    if (auto* food = dynamic_cast<const Food*>(_potion.get())) name = food->UiElement();
    if (_potion->PotionType() == PotionType::Haste) name = UIElement::Haste;
    if (name != UIElement::None) return Localized(name) + (_potion->Lvl() == 2 ? " 2" : "");

    using Details = Item::CustomItemDescriptionType;
    if (const Item* bottle = GetPotionItem()) {
        return bottle->GetDescription(_potion->IsStatusEffect() ? Details::HidePotionDuration : Details::None);
    }
    DebugVantor::LogError("Potion item is null! Couldn't get description.");
    return {};
}

Engine::Ref<Engine::Sprite> EffectBanner::BottleIcon() const {
    if (const Item* bottle = GetPotionItem()) {
        return IServiceLocator::Current().ResourceManager()->GetItemIcon(bottle->ItemId, bottle->DecorId);
    }
    DebugVantor::LogError("Potion item is null! Icon can't be set.");
    return nullptr;
}

// Finds the first equipment item with the same potion type and level. Type None matches nothing,
// or else items without a potion might be taken for it. Callers must expect null.
const Item* EffectBanner::GetPotionItem() const {
    const PotionProperties wanted{_potion->PotionType(), _potion->Lvl()};
    for (const auto& item : ItemSet::GetEquipmentItems()) {
        if (wanted.PotionType != PotionType::None && item->ItemProperties.Potion == wanted) return &*item;
    }
    return nullptr;
}

std::string EffectBanner::GetTime(int64_t tick) {
    // Rounds to whole seconds. If a tick lasted 0.05 seconds, 1300 ticks would make 65 seconds,
    // shown as 1:05; the padding keeps it from reading 1:5.
    const auto seconds = int64_t(std::nearbyint(float(tick) * IEngineEvents::TickInterval));
    return fmt::format("{}:{:02}", seconds / 60, seconds % 60);
}

Engine::Routine EffectBanner::ProgressRoutine() {
    while (true) {
        // Reads the potion anew each round, so a changed duration shows within a second.
        _progressBar->SetProgress(float(_potion->Duration()), float(_potion->FullDuration()));
        _progressBar->UpdateText(GetTime(_potion->Duration()));
        co_yield Engine::Seconds{1};
    }
}

// --- The list

void EffectsPanel::Fields(Engine::FieldList& fields) {
    fields("bannerTemplate", _bannerTemplate)("grid", _grid);
    fields("absorptionSprite", _absorptionSprite)("hasteSprite", _hasteSprite)("hungerSprite", _hungerSprite);
}

void EffectsPanel::Open(PanelOptionsPtr options) {
    Panel::Open(std::move(options));
    ShowBanners();
    // The list is read once it has settled, after the tick that changes it.
    Engine::Need(Engine::Need(Options<EffectsPanelOptions>().get()).Effects)
        .PotionEffectChanged.Add(WhileOpen(), [self = Engine::Ref(this)](Potion&, bool, int) {
            // By the time this runs the panel may be gone or closed, hence both checks; a closed
            // one must not bring its banners back.
            ScheduleToMainThread([self] {
                if (self && self->IsOpen()) self->ShowBanners();
            });
        });
}

void EffectsPanel::Close(bool bySystemButton) {
    // The banners stay in the list for reuse, but let go of their potions.
    for (const auto& banner : _banners) banner->Hide();
    Panel::Close(bySystemButton);
}

void EffectsPanel::ShowBanners() {
    // Counts the banners taken so far. With three potions, one of them disposed, and five banners,
    // the first two are filled and the other three hidden; a new banner is made only when all are
    // in use.
    size_t used = 0;
    for (const auto& potion : Engine::Need(Options<EffectsPanelOptions>().get()).Effects->Potions()) {
        if (potion->Disposed()) continue;
        if (used == _banners.size()) _banners.push_back(Engine::Instantiate(_bannerTemplate, _grid.Get()));
        // Stays null for the other types, which tells the banner to look for a bottle icon.
        Engine::Ref<Engine::Sprite> sprite;
        if (potion->PotionType() == PotionType::Haste) sprite = _hasteSprite;
        if (potion->PotionType() == PotionType::Absorption) sprite = _absorptionSprite;
        if (potion->PotionType() == PotionType::Hunger) sprite = _hungerSprite;
        _banners[used++]->Show(potion, sprite);
    }
    for (; used < _banners.size(); used++) _banners[used]->Hide();
}

}  // namespace Vantor::Cubora
