#pragma once

namespace Vantor::Cubora {

// Carries the web API's requests.
class EngineHttpClient {
public:
    EngineHttpClient();
};

}  // namespace Vantor::Cubora
