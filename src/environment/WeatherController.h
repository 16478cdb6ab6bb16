#pragma once

namespace Vantor::Cubora {

struct BlockDataPosition;

class WeatherController {
public:
    // Rain puts this fire out.
    void AddFireToProcess(const BlockDataPosition& position);
};

}  // namespace Vantor::Cubora
