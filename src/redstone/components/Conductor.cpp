/*
 * Collects all joined conductors into one net and gives them their levels in a single pass. The
 * stamp _settledTick marks who was reached, so later calls from other members in the same tick
 * return at once.
 */
#include "redstone/components/Conductor.h"

#include <algorithm>

namespace Vantor::Cubora {

std::vector<Conductor*> Conductor::CollectNet(int64_t tick) {
    std::vector<Conductor*> net{this};
    _settledTick = tick;
    for (size_t i = 0; i < net.size(); i++) {
        Conductor& member = *net[i];
        member._nextLevel = 0;
        member._joined.clear();
        for (const RedstoneIO& link : member.InOut.GetAllIOs()) {
            if (!link.IsInput) continue;
            if (!member.Conducts(link)) {
                member._nextLevel = std::max(member._nextLevel, member.SupplyOf(link));
                continue;
            }
            auto* other = static_cast<Conductor*>(link.Component);
            member._joined.push_back(other);
            // The exchange stamps and tests in one go, which keeps loops from adding a member
            // twice.
            if (std::exchange(other->_settledTick, tick) != tick) net.push_back(other);
        }
    }
    return net;
}

void Conductor::SettleNet(int64_t tick) {
    if (_settledTick == tick) return;
    const std::vector<Conductor*> net = CollectNet(tick);
    // Going downwards, a level is final when its turn comes. A supply of 5 gives its neighbours 4,
    // and those give 3.
    for (uint8_t level = FullSignal; level > 1; level--)
        for (const Conductor* member : net)
            if (member->_nextLevel == level)
                for (Conductor* other : member->_joined)
                    other->_nextLevel = std::max(other->_nextLevel, uint8_t(level - 1));
    for (Conductor* member : net) {
        if (member->IsResting() || member->_nextLevel == member->PowerLevel()) continue;
        member->SetPowerLevel(member->_nextLevel);
        member->NotifyRecursive();
    }
}

}  // namespace Vantor::Cubora
