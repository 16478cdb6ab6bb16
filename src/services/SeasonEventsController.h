#pragma once

namespace Vantor::Cubora {

class IServiceLocator;

// Events of the season in the world.
class SeasonEventsController {
public:
    explicit SeasonEventsController(IServiceLocator* container);
};

}  // namespace Vantor::Cubora
