#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.

#include <algorithm>
#include <vector>
#include "frame/DebugVantor.h"
#include "redstone/RedstoneComponent.h"

namespace Vantor::Cubora {

// The components that a signal has passed, as far as one can reach.
class RedstoneChain {
public:
    static constexpr size_t MaxLength = 17;

    void Push(RedstoneComponent* component) {
        if (_chain.size() == MaxLength) return DebugVantor::LogError("Max length exceeded!");
        _chain.push_back(component);
    }
    // One in the same cell.
    bool IsComponentExists(const RedstoneComponent& component) const {
        return std::ranges::any_of(_chain, [&](const auto* other) { return other->WorldPos == component.WorldPos; });
    }
    auto begin() const { return _chain.begin(); }
    auto end() const { return _chain.end(); }

private:
    std::vector<RedstoneComponent*> _chain;
};

}  // namespace Vantor::Cubora
