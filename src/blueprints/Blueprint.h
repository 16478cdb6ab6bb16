#pragma once
#include <cstdint>
#include <mutex>
#include <stdexcept>
#include <string>

#include "network/webapi/SharedBlueprintInfo.h"

namespace Vantor::Cubora {

struct BlueprintSerializeException : std::runtime_error {
    using runtime_error::runtime_error;
};

// A stored structure that is built block by block.
class Blueprint {
public:
    // Quarter turns about the vertical axis.
    enum class Rotation : uint8_t { Degree0 = 0, Degree90 = 1, Degree180 = 2, Degree270 = 3 };

    struct Reading {
        bool useName = false, skipSavingToDisk = false, caching = false;
    };
    // Held by whoever loads or saves one.
    static inline std::recursive_mutex SerializationLock;

    Blueprint() = default;
    // From its folder. Throws BlueprintSerializeException for a damaged one.
    Blueprint(const std::string& path, Reading reading);

    // The server's id of a shared one, else the device's own.
    std::string Uid() const;

    Orbweave::ClientSharedBlueprintInfo SharedInfo;

    void Serialize(bool caching);
};

}  // namespace Vantor::Cubora
