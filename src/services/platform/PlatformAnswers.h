#pragma once
#include <memory>

#include "services/outside/PlatformServices.h"

namespace Vantor::Cubora {

// Keeps the platform's late answers from an owner that has ended, or has lost interest.
class PlatformAnswers {
public:
    PlatformAnswer To(PlatformAnswer handler) const {
        return [handler = std::move(handler), wanted = std::weak_ptr(_wanted)](const PlatformResult& result) {
            if (!wanted.expired()) handler(result);
        };
    }
    void ForgetOpenOnes() { _wanted = std::make_shared<bool>(); }

private:
    std::shared_ptr<bool> _wanted = std::make_shared<bool>();
};

}  // namespace Vantor::Cubora
