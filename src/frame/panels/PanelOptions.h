#pragma once
#include <memory>

namespace Vantor::Cubora {

// What a panel is opened with. Each kind has a record of its own.
struct PanelOptions {
    virtual ~PanelOptions() = default;
};
using PanelOptionsPtr = std::shared_ptr<PanelOptions>;

}  // namespace Vantor::Cubora
