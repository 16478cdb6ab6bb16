/*
 * Steps the listed item views each frame and, on every tenth, groups those that want a shadow by
 * spot. Movement runs first, so the grouping uses this frame's positions.
 */
#include "items/ItemGOUpdater.h"

#include <algorithm>
#include <tuple>

#include "common/Vector3Extension.h"
#include "engine/core/Engine.h"
#include "items/ItemGO.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(ItemGOUpdater);

constexpr int FramesBetweenShares = 10;
// Makes spots half a block wide: x of 3.1 and 3.2 scale to 6.2 and 6.4 and share one, 3.6 scales
// to 7.2 and doesn't.
constexpr float SpotsPerBlock = 2;

void ItemGOUpdater::OnUpdate() {
    for (ItemGO* view : ActiveItems) view->UpdateCore();
    if (Engine::Clock::Frame() % FramesBetweenShares == 0) ShareShadows();
}

void ItemGOUpdater::ShareShadows() {
    _spots.clear();
    for (ItemGO* view : ActiveItems)
        if (view->WantsShadow()) _spots.emplace_back(RoundToV3i(view->GetTransform().Position() * SpotsPerBlock), view);
    // Puts equal spots side by side for the neighbour check below. The address breaks ties, so an
    // unchanged group keeps the same shadow caster each round.
    std::ranges::sort(_spots, [](const auto& a, const auto& b) {
        return std::tie(a.first.x, a.first.y, a.first.z, a.second) <
               std::tie(b.first.x, b.first.y, b.first.z, b.second);
    });
    for (size_t i = 0; i < _spots.size(); i++)
        _spots[i].second->SetSharesShadow(i > 0 && _spots[i - 1].first == _spots[i].first);
}

}  // namespace Vantor::Cubora
