#include "network/p2p/SharedContents.h"

#include <algorithm>
#include <utility>

#include "frame/tasks/TaskErrors.h"

namespace Vantor::Cubora {

static void Append(SharedContents::Stacks& to, const SharedContents::Stacks& stacks) {
    to.insert(to.end(), stacks.begin(), stacks.end());
}

SharedContents::Container& SharedContents::Standing(Vector3iD place, const std::function<Past()>& remember) {
    std::vector<Container>& here = _containers[place];
    if (here.empty() || here.back().Broken) here.push_back({remember()});
    return here.back();
}

void SharedContents::OnOwn(Vector3iD place, Change change, Stacks hands, const std::function<Past()>& remember) {
    Standing(place, remember).Steps.push_back({std::move(change), true, hands, hands});
}

void SharedContents::OnBroken(Vector3iD place, std::shared_ptr<ITileEntity> container, Change takeRest,
                              const std::function<Past()>& remember, int64_t toldWith) {
    Container& broken = Standing(place, remember);
    broken.ToldWith = toldWith;
    broken.Broken = std::move(container);
    broken.TakeRest = std::move(takeRest);
}

SharedContents::Stacks SharedContents::GiveUpRest(Vector3iD place) {
    const auto found = _containers.find(place);
    if (found == _containers.end()) return {};
    Container& container = found->second.front();
    container.LateRest.clear();
    return std::exchange(container.Rest, {});
}

std::shared_ptr<ITileEntity> SharedContents::Broken(Vector3iD place) const {
    const auto found = _containers.find(place);
    return found == _containers.end() ? nullptr : found->second.front().Broken;
}

std::vector<std::pair<Vector3iD, SharedContents::Stacks>> SharedContents::ForgetBroken(int64_t heardEvents) {
    std::vector<std::pair<Vector3iD, Stacks>> fall;
    for (auto entry = _containers.begin(); entry != _containers.end();) {
        auto& [place, here] = *entry;
        std::erase_if(here, [&](const Container& container) {
            if (!container.Broken || container.IsWaiting() || container.ToldWith > heardEvents) return false;
            if (!container.LateRest.empty()) fall.emplace_back(place, container.LateRest);
            return true;
        });
        entry = here.empty() ? _containers.erase(entry) : std::next(entry);
    }
    return fall;
}

SharedContents::Settlement SharedContents::OnOwnHeard(Vector3iD place) {
    const auto found = _containers.find(place);
    if (found == _containers.end()) return {};
    std::vector<Container>& here = found->second;
    const auto container = std::ranges::find_if(here, &Container::IsWaiting);
    if (container == here.end()) return {};
    Step& step = container->Steps[container->Heard++];
    Settlement settlement{std::exchange(step.Hands, step.Due), step.Due, {}, {}};
    if (!container->Broken && !container->IsWaiting()) here.erase(container);
    if (here.empty()) _containers.erase(found);
    return settlement;
}

bool SharedContents::IsWaiting(Vector3iD place) const {
    const auto found = _containers.find(place);
    return found != _containers.end() && std::ranges::any_of(found->second, &Container::IsWaiting);
}

size_t SharedContents::Unheard() const {
    size_t count = 0;
    for (const auto& [place, here] : _containers)
        for (const Container& container : here) count += container.Steps.size() - container.Heard;
    return count;
}

SharedContents::Settlement SharedContents::OnOthers(Vector3iD place, const Change& change, Settles own) {
    const auto found = _containers.find(place);
    if (found == _containers.end()) return {{}, {}, change(), {}};
    Container& container = found->second.front();
    container.Steps.insert(container.Steps.begin() + ptrdiff_t(container.Heard), {change, false, {}, {}});
    container.Heard++;
    Settlement settlement = Replay(container, own);
    settlement.Others = container.Steps[container.Heard - 1].Due;
    if (container.Broken) {
        Stacks rest = container.TakeRest();
        if (own == Settles::AtOnce) {
            Append(settlement.Had, container.Rest);
            container.Rest = settlement.Falls = std::move(rest);
        } else {
            container.LateRest = std::move(rest);  // until then the host has it in his record
        }
    }
    return settlement;
}

SharedContents::Settlement SharedContents::OnReplaced(Vector3iD place, const std::function<Past()>& remember,
                                                      Settles own) {
    const auto found = _containers.find(place);
    if (found == _containers.end() || found->second.back().Broken) return {};
    Container& container = found->second.back();
    container.Restore = remember();
    container.Steps.erase(container.Steps.begin(), container.Steps.begin() + ptrdiff_t(container.Heard));
    container.Heard = 0;
    return Replay(container, own);
}

SharedContents::Settlement SharedContents::Replay(Container& container, Settles own) {
    container.Restore();
    Settlement settlement;
    for (size_t i = 0; i < container.Steps.size(); i++) {
        Step& step = container.Steps[i];
        step.Due.clear();
        LogErrorsOf([&] { step.Due = step.Do(); });
        if (i < container.Heard || own == Settles::WhenHeard) continue;
        Append(settlement.Had, step.Hands);
        Append(settlement.Gets, step.Due);
        step.Hands = step.Due;
    }
    return settlement;
}

}  // namespace Vantor::Cubora
