#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.

#include <optional>
#include <string>

#include "network/spare/Actions.h"
#include "shared/types/Error.h"

namespace Vantor::Cubora {

// What every request to the balancer and every answer carries.
struct BaseData {
    explicit BaseData(Actions action = Actions::None, std::string requestId = "")
        : RequestId(std::move(requestId)), Action(action) {}
    virtual ~BaseData() = default;
    // With a new id.
    static BaseData Create(Actions action);

    std::string RequestId;
    Actions Action;
    // The server's error, and its words for it.
    std::optional<Orbweave::Error> Error;
    std::string Description;
    int PackVersion = 0;
    std::string PackData;

    // For the log.
    virtual std::string ToString() const;
};

}  // namespace Vantor::Cubora
