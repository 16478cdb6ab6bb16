#pragma once
#include <string>

#include "shared/types/DataType.h"
#include "shared/types/SharedWorldSortType.h"

namespace Vantor::Orbweave {
struct ClientSharedBlueprintInfo;
struct ClientSharedWorldInfo;
struct SharedBlueprintInfo;
struct SharedWorldInfo;
}  // namespace Vantor::Orbweave

namespace Vantor::Cubora {

using namespace Orbweave;

class Blueprint;
struct GameData;

// The two kinds of shared content, by their record on the device: the server's entry, and what the record keeps of it.
template <class T>
struct SharedKind;
template <>
struct SharedKind<GameData> {
    using Info = SharedWorldInfo;
    using ClientInfo = ClientSharedWorldInfo;
};
template <>
struct SharedKind<Blueprint> {
    using Info = SharedBlueprintInfo;
    using ClientInfo = ClientSharedBlueprintInfo;
};

// How the parts of a catalogue read its records.
template <class T>
class IDataController {
public:
    virtual ~IDataController() = default;

    virtual Orbweave::DataType DataType() const = 0;  // spare
    virtual std::string GetIconDigest(const T& data) const = 0;
    // Empty for the player's own.
    virtual std::string GetUniqueId(const T& data) const = 0;
    virtual std::string GetDataName(const T& data) const = 0;
    virtual const typename SharedKind<T>::ClientInfo& GetDataInfo(const T& data) const = 0;
    virtual SharedWorldSortType GetDataSharingType(const T& data) const = 0;
};

}  // namespace Vantor::Cubora
