#pragma once
#include <algorithm>

#include "engine/core/Transform.h"
#include "player/Backpack.h"
#include "quests/QuestsJournal.h"
#include "support/IdlePlayer.h"

namespace Vantor::Cubora {

// A backpack whose stacks a test can set.
struct ListBag : Backpack {
    using Backpack::Items;
};

// A player who is no more than a head, a backpack and a journal. Needs the engine.
struct PlayerWithBag : IdlePlayer {
    struct Notes : Cubora::QuestsJournal {
        std::vector<std::pair<ItemId, int>> Crafted;

        void ProcessCraft(const Item& item, int count) override { Crafted.emplace_back(item.ItemId, count); }
    };

    mutable ListBag Bag;
    mutable Notes Journal;
    Engine::SceneObject* Body = Engine::SceneObject::Create("Head");

    std::string PlayerId() const override { return "me"; }
    Cubora::Backpack& Backpack() const override { return Bag; }
    Cubora::QuestsJournal& QuestsJournal() const override { return Journal; }
    Engine::Transform* Head() const override { return &Body->GetTransform(); }
};

}  // namespace Vantor::Cubora
