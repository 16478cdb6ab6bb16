#include "network/p2p/Belongings.h"

#include <algorithm>
#include <cmath>

#include "common/Utils.h"
#include "entities/ai/IDropManager.h"
#include "frame/services/IServiceLocator.h"
#include "items/DropableItem.h"
#include "player/Backpack.h"
#include "player/IClientPlayerController.h"
#include "tileentities/Stacks.h"

namespace Vantor::Cubora {

Belongings::Stacks Belongings::TakeFrom(Backpack& source, const Item& wanted, bool sendToNetwork) {
    Stacks stacks = source.GetItems(), taken;
    std::ranges::stable_sort(stacks, {}, [&](const auto& stack) {
        return std::pair(std::abs(stack->ItemProperties.Durability() - wanted.ItemProperties.Durability()),
                         stack->BackpackId != wanted.BackpackId);
    });
    int missing = wanted.StackCount();
    for (const auto& stack : stacks) {
        const int count = std::min(missing, stack->StackCount());
        if (count < 1 || !Backpack::CanMerge(*stack, wanted)) continue;
        taken.push_back(Cubora::Stacks::Copy(*stack, count));
        source.RemoveItem(*stack, count, {.sendToNetwork = sendToNetwork});
        missing -= count;
    }
    return taken;
}

void Belongings::Cancel(Stacks& a, Stacks& b) {
    for (Stacks* side : {&a, &b})
        for (auto& stack : *side) stack = stack->Clone();
    for (const auto& one : a)
        for (const auto& other : b) {
            if (!Backpack::CanMerge(*one, *other)) continue;
            const int common = std::min(one->StackCount(), other->StackCount());
            one->SetStackCount(one->StackCount() - common);
            other->SetStackCount(other->StackCount() - common);
        }
    for (Stacks* side : {&a, &b}) std::erase_if(*side, [](const auto& stack) { return stack->StackCount() < 1; });
}

// Returns how many that were.
static int TakeFromGround(const Item& wanted, int count, Vector3i place) {
    IDropManager::ItemList lying = IServiceLocator::Current().DropManager()->Items();
    std::erase_if(lying, [&](const auto& item) { return !item->IsInPlay() || !Backpack::CanMerge(*item, wanted); });
    std::ranges::stable_sort(lying, {},
                             [&](const auto& item) { return (item->ItemPosition() - Utils::ToV3(place)).SqrLength(); });
    int taken = 0;
    for (const auto& item : lying) {
        const int part = std::min(count - taken, item->StackCount());
        if (part < 1) break;
        item->SetStackCount(item->StackCount() - part);
        if (item->StackCount() < 1) item->Dispose();
        taken += part;
    }
    return taken;
}

int Belongings::TakeBack(const Item& wanted, Vector3i place) {
    int missing = wanted.StackCount();
    for (const auto& taken : TakeFrom(IServiceLocator::Current().LocalPlayer()->Backpack(), wanted, false))
        missing -= taken->StackCount();
    return missing - TakeFromGround(wanted, missing, place);
}

}  // namespace Vantor::Cubora
