/*
 * Keeps one component's links to its neighbours and works out what power comes in over them. Add
 * is the one way to make, change or drop a single link, and the queries ask the linked components
 * for their power at the moment of the call.
 */
#include "redstone/RedstoneIoRepository.h"

#include <algorithm>
#include "redstone/components/RedstoneOpaqueBlock.h"

namespace Vantor::Cubora {

bool RedstoneIoRepository::Add(RedstoneComponent& component, bool input, bool output) {
    const RedstoneIO link{&component, component.Type(), input, output};
    const auto known = std::ranges::find(_links, &component, &RedstoneIO::Component);
    if (known == _links.end()) {
        if (input || output) _links.push_back(link);
        return input || output;
    }
    if (known->IsInput == input && known->IsOutput == output) return false;
    if (input || output)
        *known = link;
    else
        _links.erase(known);
    return true;
}

bool RedstoneIoRepository::Exists(const RedstoneComponent& component, bool input) const {
    const auto known = std::ranges::find(_links, &component, &RedstoneIO::Component);
    return known != _links.end() && (input ? known->IsInput : known->IsOutput);
}

// The other end must list the owner as an output as well, so a link entered on one side only
// carries nothing.
bool RedstoneIoRepository::Feeds(const RedstoneIO& link) const {
    return link.IsInput && link.Component->InOut.Exists(_owner, false);
}

int RedstoneIoRepository::InputPower() const {
    int highest = 0;
    // The level is compared first, which spares the search in Feeds. With inputs of 7, 12 and 9
    // that all feed, the 9 is never looked up and the result is 12; without links it is 0.
    for (const RedstoneIO& link : _links)
        if (link.Component->PowerLevel() > highest && Feeds(link)) highest = link.Component->PowerLevel();
    return highest;
}

bool RedstoneIoRepository::IsPoweredOpaqueInput() const {
    return std::ranges::any_of(_links, [](const RedstoneIO& link) {
        // Type has to be tested before the cast, which checks nothing itself.
        return link.IsInput && link.Type == RedstoneType::Opaque &&
               static_cast<const RedstoneOpaqueBlock*>(link.Component)->IsPowered();
    });
}

}  // namespace Vantor::Cubora
