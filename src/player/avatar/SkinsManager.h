#pragma once

namespace Vantor::Cubora {

// The skins of both bodies.
class SkinsManager {
public:
    SkinsManager();
};

}  // namespace Vantor::Cubora
