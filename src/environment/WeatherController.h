#pragma once

namespace Vantor::Cubora {

struct BlockDataPosition;
class IServiceLocator;

class WeatherController {
public:
    explicit WeatherController(IServiceLocator* container = nullptr);

    // Rain puts this fire out.
    void AddFireToProcess(const BlockDataPosition& position);
};

}  // namespace Vantor::Cubora
