#pragma once

#include <algorithm>
#include <initializer_list>
#include <string_view>
#include "entities/ai/CreatureBrains.h"

namespace Engine {
class Renderer;
}

namespace Vantor::Cubora {

// An animal that players keep. Its food lures it, makes a young one grow and puts an adult in love. In hosted worlds
// it can't be used.
class Animal : public CreatureBrains {
public:
    using CreatureBrains::CreatureBrains;

    UIElement GetUsableActionCore(Item* item, IPlayerController& player) final;
    void DoUsableActionCore(Item* item, IPlayerController& player) final;
    bool IsOwner(const IPlayerController& player) const;

protected:
    virtual bool IsFood(ItemId id) const = 0;
    bool IsItemAttracted(const IPlayerController&, ItemId id) const override { return IsFood(id); }
    // What a player is offered, and doing what was offered; here only feeding. `held` is Air for an empty hand.
    virtual UIElement Offer(ItemId held, const IPlayerController& player) const;
    virtual void Perform(UIElement action, Item* item, IPlayerController& player);

    static bool IsOneOf(ItemId id, std::initializer_list<ItemId> ids) { return std::ranges::count(ids, id) > 0; }
    bool HasHabits() const;
    // Tells the player's quests.
    void ReportUse(const Item& item, IPlayerController& player) const;
    // Takes one from the player, but not in a creative world.
    void UseUp(const Item& item, IPlayerController& player) const;
    // Both, and neither in a creative world.
    void ReportAndUseUp(const Item& item, IPlayerController& player) const;
    // A young one, up to being an adult.
    void Grow(int ticks);
    void DropOne(ItemId id) const;
    // It will be saved again.
    void MarkChunkAsChanged() const;

    // --- AdditionalData
    // For the entries that the record didn't bring.
    void SetDefaultData(std::initializer_list<int32_t> defaults);
    int32_t Data(size_t entry) const { return entry < AdditionalData().size() ? AdditionalData()[entry] : 0; }
    void SetData(size_t entry, int32_t value);
    // Bits of the first entry.
    bool HasFlag(int32_t flag) const { return Data(0) & flag; }
    void SetFlag(int32_t flag, bool value) { SetData(0, value ? Data(0) | flag : Data(0) & ~flag); }

    // --- Parts of the model, which may lack them
    Engine::Renderer* Part(std::string_view nameEnd) const;
    void ShowPart(std::string_view nameEnd, bool shown) const;
    void TintPart(std::string_view nameEnd, const ModelLight& light, Engine::Color color = Engine::Color::White) const;
};

}  // namespace Vantor::Cubora
