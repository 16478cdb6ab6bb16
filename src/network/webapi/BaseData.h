#pragma once
#include <cstdint>
#include <string>

namespace Vantor::Cubora {

enum class Actions : int32_t { None = 0, GetAssetBundleInfo = 89 };

// What every request to the balancer and every answer carries.
struct BaseData {
    BaseData(Actions action, std::string requestId) : RequestId(std::move(requestId)), Action(action) {}
    virtual ~BaseData() = default;

    std::string RequestId;
    Actions Action;

    // For the log.
    virtual std::string ToString() const;
};

}  // namespace Vantor::Cubora
