#include "network/p2p/SharedContents.h"

#include <utility>

#include "frame/tasks/TaskErrors.h"

namespace Vantor::Cubora {

void SharedContents::OnOwn(Vector3iD place, Change change, Stacks hands, const std::function<Past()>& remember) {
    Container& container = _containers[place];
    if (container.Steps.empty()) container.Restore = remember();
    container.Steps.push_back({std::move(change), true, std::move(hands)});
}

bool SharedContents::OnOwnHeard(Vector3iD place) {
    const auto found = _containers.find(place);
    if (found == _containers.end()) return false;
    if (++found->second.Heard < found->second.Steps.size()) return true;
    _containers.erase(found);
    return false;
}

SharedContents::Settlement SharedContents::OnOthers(Vector3iD place, const Change& change) {
    const auto found = _containers.find(place);
    if (found == _containers.end()) return {{}, {}, change()};
    Container& container = found->second;
    container.Steps.insert(container.Steps.begin() + ptrdiff_t(container.Heard), {change, false, {}});
    container.Heard++;
    container.Restore();
    Settlement settlement;
    for (size_t i = 0; i < container.Steps.size(); i++) {
        Step& step = container.Steps[i];
        Stacks hands;
        LogErrorsOf([&] { hands = step.Do(); });
        if (i + 1 == container.Heard) settlement.Others = hands;
        if (i < container.Heard) continue;
        settlement.Had.insert(settlement.Had.end(), step.Hands.begin(), step.Hands.end());
        settlement.Gets.insert(settlement.Gets.end(), hands.begin(), hands.end());
        step.Hands = std::move(hands);
    }
    return settlement;
}

}  // namespace Vantor::Cubora
