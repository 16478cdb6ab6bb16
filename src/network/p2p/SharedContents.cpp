#include "network/p2p/SharedContents.h"

#include <algorithm>
#include <utility>

#include "frame/tasks/TaskErrors.h"

namespace Vantor::Cubora {

static void Append(SharedContents::Stacks& to, const SharedContents::Stacks& stacks) {
    to.insert(to.end(), stacks.begin(), stacks.end());
}

// The one that others know there, as far as this player did something to it. Null if there is none.
static auto* KnownAt(Vector3iD place, auto& containers) {
    const auto here = containers.find(place);
    if (here == containers.end()) return decltype(&here->second[0])();
    const auto known =
        std::ranges::find_if(here->second, [](const auto& container) { return bool(container.Restore); });
    return known == here->second.end() ? nullptr : &*known;
}

SharedContents::Container& SharedContents::Standing(Vector3iD place, const std::function<Past()>& remember) {
    std::vector<Container>& here = _containers[place];
    if (here.empty() || here.back().Broken || !here.back().Restore) here.push_back({remember()});
    return here.back();
}

void SharedContents::OnOwn(Vector3iD place, Change change, Change inVain, Stacks hands,
                           const std::function<Past()>& remember) {
    Standing(place, remember).Steps.push_back({std::move(change), std::move(inVain), hands, hands});
}

void SharedContents::OnBroken(Vector3iD place, std::shared_ptr<ITileEntity> container, Change takeRest,
                              const std::function<Past()>& remember, int64_t toldWith) {
    Container& broken = Standing(place, remember);
    broken.ToldWith = toldWith;
    broken.Broken = std::move(container);
    broken.TakeRest = std::move(takeRest);
}

std::shared_ptr<ITileEntity> SharedContents::Broken(Vector3iD place) const {
    const Container* container = KnownAt(place, _containers);
    return container ? container->Broken : nullptr;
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

void SharedContents::Settle(Step& step, Settlement& settlement) {
    Append(settlement.Had, std::exchange(step.Hands, step.Due));
    Append(settlement.Gets, step.Due);
}

SharedContents::Settlement SharedContents::OnOwnHeard(Vector3iD place, bool isGone, Settles own) {
    const auto found = _containers.find(place);
    if (found == _containers.end()) return {};
    std::vector<Container>& here = found->second;
    const auto container = std::ranges::find_if(here, &Container::IsWaiting);
    if (container == here.end()) return {};
    Settlement settlement;
    if (isGone && !container->Broken) settlement = Follow(*container, nullptr, own);
    Settle(container->Steps[container->Heard++], settlement);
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
    Container* container = KnownAt(place, _containers);
    if (!container) return {{}, {}, change(), {}};
    container->Steps.insert(container->Steps.begin() + ptrdiff_t(container->Heard), {change});
    container->Heard++;
    Settlement settlement = Replay(*container, own);
    settlement.Others = container->Steps[container->Heard - 1].Due;
    if (container->Broken) {
        Stacks rest = container->TakeRest();
        if (own == Settles::AtOnce) {
            Append(settlement.Had, container->Rest);
            container->Rest = settlement.Falls = std::move(rest);
        } else {
            container->LateRest = std::move(rest);  // until then the host has it in his record
        }
    }
    return settlement;
}

SharedContents::Settlement SharedContents::OnReplaced(Vector3iD place, const std::function<Past()>& remember,
                                                      Settles own) {
    const auto found = _containers.find(place);
    if (found == _containers.end() || found->second.back().Broken) return {};
    return Follow(found->second.back(), remember(), own);
}

SharedContents::Settlement SharedContents::Follow(Container& container, Past next, Settles own) {
    container.Restore = std::move(next);
    container.Steps.erase(container.Steps.begin(), container.Steps.begin() + ptrdiff_t(container.Heard));
    container.Heard = 0;
    return Replay(container, own);
}

SharedContents::Settlement SharedContents::Replay(Container& container, Settles own) {
    if (container.Restore) container.Restore();
    Settlement settlement;
    for (size_t i = 0; i < container.Steps.size(); i++) {
        Step& step = container.Steps[i];
        step.Due.clear();
        LogErrorsOf([&] { step.Due = container.Restore ? step.Do() : step.InVain(); });
        if (i >= container.Heard && own == Settles::AtOnce) Settle(step, settlement);
    }
    return settlement;
}

}  // namespace Vantor::Cubora
