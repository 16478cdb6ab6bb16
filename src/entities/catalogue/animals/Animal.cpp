/*
 * Handles the use of an animal by a player and gives its kinds helpers for stored data, items and
 * model parts. GetUsableActionCore asks Offer what can be done; DoUsableActionCore asks again,
 * marks the chunk and calls Perform, so a kind overrides Offer and Perform as a pair. Feeding
 * starts love mode in an adult and runs Grow for a young one.
 */
#include "entities/catalogue/animals/Animal.h"

#include "common/Utils.h"
#include "entities/ai/IDropManager.h"
#include "entities/views/EntityGo.h"
#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "frame/texts/UIElement.h"
#include "items/ItemSet.h"
#include "player/Backpack.h"
#include "player/IPlayerController.h"
#include "quests/QuestsJournal.h"
#include "world/storage/Chunk.h"

namespace Vantor::Cubora {

namespace {
constexpr int TicksGainedByFood = 2400;
}

UIElement Animal::GetUsableActionCore(Item* item, IPlayerController& player) {
    return IsDead() ? UIElement::None : Offer(item ? item->ItemId : ItemId::Air, player);
}

void Animal::DoUsableActionCore(Item* item, IPlayerController& player) {
    const UIElement action = GetUsableActionCore(item, player);
    if (action == UIElement::None) return;
    MarkChunkAsChanged();
    Perform(action, item, player);
}

UIElement Animal::Offer(ItemId held, const IPlayerController&) const {
    // An adult that can't love now refuses its food, while a young one takes it at any time.
    return IsFood(held) && (CanLove() || !IsAdult()) ? UIElement::UseMobFeed : UIElement::None;
}

void Animal::Perform(UIElement, Item* item, IPlayerController& player) {
    // The item is dereferenced unchecked: Offer gets Air for an empty hand, so no IsFood may
    // accept Air.
    ReportAndUseUp(*item, player);
    IsAdult() ? EnableLoveMode() : Grow(TicksGainedByFood);
}

bool Animal::IsOwner(const IPlayerController& player) const {
    // HasOwner guards the comparison, so an animal without an owner matches no player, whatever
    // the ids hold.
    return HasOwner() && (OwnerId() == player.PlayerId() || OwnerId() == player.PlayerOfflineId());
}

bool Animal::HasHabits() const {
    return Rules::CreaturesHaveHabits(*Container->GameData());
}

void Animal::ReportUse(const Item& item, IPlayerController& player) const {
    player.QuestsJournal().ProcessUseOnEntity(item, Id());
}

void Animal::UseUp(const Item& item, IPlayerController& player) const {
    if (!IsCreativeWorld()) player.Backpack().RemoveItem(item, 1);
}

void Animal::ReportAndUseUp(const Item& item, IPlayerController& player) const {
    // UseUp checks for a creative world itself, ReportUse doesn't.
    if (!IsCreativeWorld()) ReportUse(item, player);
    UseUp(item, player);
}

void Animal::Grow(int ticks) {
    // Added as int and capped before the cast, since a sum such as 32000 + 2400 wouldn't fit in
    // int16_t.
    SetAgeLove(int16_t(std::min<int>(AgeLove() + ticks, AdultDelimiter)));
    if (!IsAdult()) return;
    if (View()) View()->SetScale(false);
    PlanAction();
}

void Animal::DropOne(ItemId id) const {
    if (const auto item = ItemSet::GetItemClone(id, 0, 1)) Container->DropManager()->DropItem(VoxelPosition(), item);
}

void Animal::MarkChunkAsChanged() const {
    if (Chunk()) Chunk()->MarkAsChanged(true);
}

// --- AdditionalData

void Animal::SetDefaultData(std::initializer_list<int32_t> defaults) {
    std::vector<int32_t>& data = AdditionalData();
    // Appends only the missing tail: stored {7} with defaults {1, 2, 3} becomes {7, 2, 3}.
    if (data.size() < defaults.size()) data.insert(data.end(), defaults.begin() + data.size(), defaults.end());
}

void Animal::SetData(size_t entry, int32_t value) {
    // Fails for an entry that doesn't exist, where Data would read 0, so SetDefaultData has to
    // create it first.
    AdditionalData().at(entry) = value;
    RaiseAdditionalDataChanged();
}

// --- Parts of the model

Engine::Renderer* Animal::Part(std::string_view nameEnd) const {
    if (!View()) return nullptr;
    for (const auto& renderer : View()->EntityRenderers)
        if (renderer && renderer->GetObject().Name().ends_with(nameEnd)) return renderer.Get();
    return nullptr;
}

void Animal::ShowPart(std::string_view nameEnd, bool shown) const {
    // A part of a hidden model stays off even when it should be shown.
    if (Engine::Renderer* part = Part(nameEnd)) part->SetEnabled(shown && View()->IsVisible());
}

void Animal::TintPart(std::string_view nameEnd, const ModelLight& light, Engine::Color color) const {
    Engine::Renderer* part = Part(nameEnd);
    if (!part) return;
    for (const auto& material : part->OwnMaterials())
        if (material) material->SetColor(color * light.Tint);
}

}  // namespace Vantor::Cubora
