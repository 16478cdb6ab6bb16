#include "network/p2p/SharedContents.h"

#include <utility>

#include "frame/tasks/TaskErrors.h"

namespace Vantor::Cubora {

void SharedContents::OnOwn(Vector3iD place, Change change, Stacks hands, const std::function<Past()>& remember) {
    Container& container = _containers[place];
    if (container.Steps.empty()) container.Restore = remember();
    container.Steps.push_back({std::move(change), true, hands, hands});
}

SharedContents::Settlement SharedContents::OnOwnHeard(Vector3iD place) {
    const auto found = _containers.find(place);
    if (found == _containers.end()) return {};
    Container& container = found->second;
    Step& step = container.Steps[container.Heard++];
    Settlement settlement{std::exchange(step.Hands, step.Due), step.Due, {}};
    if (container.Heard == container.Steps.size()) _containers.erase(found);
    return settlement;
}

size_t SharedContents::Unheard() const {
    size_t count = 0;
    for (const auto& [place, container] : _containers) count += container.Steps.size() - container.Heard;
    return count;
}

SharedContents::Settlement SharedContents::OnOthers(Vector3iD place, const Change& change, Settles own) {
    const auto found = _containers.find(place);
    if (found == _containers.end()) return {{}, {}, change()};
    Container& container = found->second;
    container.Steps.insert(container.Steps.begin() + ptrdiff_t(container.Heard), {change, false, {}, {}});
    container.Heard++;
    container.Restore();
    Settlement settlement;
    for (size_t i = 0; i < container.Steps.size(); i++) {
        Step& step = container.Steps[i];
        step.Due.clear();
        LogErrorsOf([&] { step.Due = step.Do(); });
        if (i + 1 == container.Heard) settlement.Others = step.Due;
        if (i < container.Heard || own == Settles::WhenHeard) continue;
        settlement.Had.insert(settlement.Had.end(), step.Hands.begin(), step.Hands.end());
        settlement.Gets.insert(settlement.Gets.end(), step.Due.begin(), step.Due.end());
        step.Hands = step.Due;
    }
    return settlement;
}

}  // namespace Vantor::Cubora
