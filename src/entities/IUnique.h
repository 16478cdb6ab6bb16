#pragma once

#include "shared/types/Guid.h"

namespace Vantor::Cubora {

// What keeps its identity across saves and peers.
class IUnique {
public:
    virtual ~IUnique() = default;
    virtual Orbweave::Guid Guid() const = 0;
    virtual int64_t Timestamp() const = 0;
};

// The identity alone.
class UniqueData : public IUnique {
public:
    UniqueData(Orbweave::Guid guid, int64_t timestamp) : _guid(guid), _timestamp(timestamp) {}
    Orbweave::Guid Guid() const override { return _guid; }
    int64_t Timestamp() const override { return _timestamp; }

private:
    Orbweave::Guid _guid;
    int64_t _timestamp;
};

}  // namespace Vantor::Cubora
