#pragma once
#include <algorithm>

#include "engine/core/Transform.h"
#include "player/Backpack.h"
#include "player/IPlayerController.h"
#include "ui/hud/QuestsJournal.h"

namespace Vantor::Cubora {

// A backpack that is a plain list of stacks; it never merges them.
struct ListBag : Backpack {
    std::vector<std::shared_ptr<Item>> Items;

    const std::vector<std::shared_ptr<Item>>& GetItems() const override { return Items; }
    void AddItem(std::shared_ptr<Item> item, int, bool, bool) override { Items.push_back(std::move(item)); }

    bool ContainsAllRecipeIngredients(const std::vector<SortedItem>& ingredients, bool considerDecor) const override {
        return std::ranges::all_of(ingredients, [&](const SortedItem& needed) {
            int count = 0;
            for (const auto& item : Items)
                count += Matches(*item, needed.ItemId, needed.DecorId, considerDecor) ? item->StackCount() : 0;
            return count >= needed.StackCount;
        });
    }

    using Backpack::RemoveItem;
    void RemoveItem(ItemId itemId, uint8_t decorId, int count, bool considerDecor) override {
        for (const auto& item : Items) {
            int taken = Matches(*item, itemId, decorId, considerDecor) ? std::min(count, item->StackCount()) : 0;
            item->SetStackCount(item->StackCount() - taken);
            count -= taken;
        }
        std::erase_if(Items, [](const auto& item) { return item->StackCount() == 0; });
    }

    static bool Matches(const Item& item, ItemId itemId, uint8_t decorId, bool considerDecor) {
        return item.ItemId == itemId && (!considerDecor || item.DecorId == decorId);
    }
};

// A player who is no more than a head, a backpack and a journal. Needs the engine.
struct PlayerWithBag : IPlayerController {
    struct Notes : Cubora::QuestsJournal {
        std::vector<std::pair<ItemId, int>> Crafted;

        void ProcessCraft(const Item& item, int count) override { Crafted.emplace_back(item.ItemId, count); }
    };

    mutable ListBag Bag;
    mutable Notes Journal;
    Engine::SceneObject* Body = Engine::SceneObject::Create("Head");

    std::string PlayerId() const override { return "me"; }
    Cubora::PlayerMob& PlayerMob() const override { Engine::ThrowMissing(); }
    Cubora::Backpack& Backpack() const override { return Bag; }
    Cubora::QuestsJournal& QuestsJournal() const override { return Journal; }
    std::shared_ptr<Item> ItemInHand() const override { return nullptr; }
    void UseItemInHand(bool, ItemAction, const BlockData&) override {}
    IPlayerStats* PlayerStats() const override { return nullptr; }
    void SleepInBed(Vector3i, SleepingFail) override {}
    Engine::Transform* Head() const override { return &Body->GetTransform(); }
};

}  // namespace Vantor::Cubora
