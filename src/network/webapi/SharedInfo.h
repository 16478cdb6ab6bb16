#pragma once
#include <cstdint>
#include <string>

#include "shared/types/SharedWorldSortType.h"

namespace Vantor::Orbweave {

// What shared worlds and blueprints have in common in the catalogues.
struct SharedInfo {
    std::string UniqeId;  // on the server
    std::string Name;
    std::string Url;
    int64_t Size = 0;  // bytes
    std::string ServerIconDigest;
    int32_t Index = 0;  // place in the catalogue
    int32_t Likes = 0;
    int32_t Downloads = 0;
    int32_t ServerVersion = 0;

    bool IsShared() const { return !UniqeId.empty(); }
};

struct SharedWorldInfo : SharedInfo {
    std::string OwnerPublicKey;
    int64_t OwnerId = 0;
};

// Where a world on this device came from.
struct ClientSharedWorldInfo : SharedWorldInfo {
    bool IsDownloaded = false;
    bool IsReviewed = false;
    bool NeedReview = false;
    bool IsBenchmark = false;
    int32_t Online = 0;  // players now in the world; a copy starts at 0
    SharedWorldSortType SharingType = SharedWorldSortType::None;

    ClientSharedWorldInfo() = default;
    explicit ClientSharedWorldInfo(const SharedWorldInfo& info) : SharedWorldInfo(info) {}
};

}  // namespace Vantor::Orbweave
