#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "services/analytics/ReportNames.h"

namespace Vantor::Cubora {

class Item;

// What an anvil would make of two stacks.
struct AnvilWork {
    std::shared_ptr<Item> Result;
    int Cost = 0;  // levels
    // Pieces of raw material that go into a repair; any other sacrifice is used up whole.
    int MaterialUsed = 0;
    std::vector<ItemActionType> Actions;

    // The sacrifice may be null, and `newName` is missing for an item that keeps its name. None when nothing would come
    // of it.
    static std::optional<AnvilWork> Plan(const Item& target, const Item* sacrifice,
                                         const std::optional<std::string>& newName);
};

}  // namespace Vantor::Cubora
