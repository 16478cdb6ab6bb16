#pragma once
#include "network/webapi/SharedInfo.h"

namespace Vantor::Orbweave {

// A blueprint in the server's catalogue.
struct SharedBlueprintInfo : SharedInfo {
    std::string Category;
    std::string CategorySortingIndex;  // sorts it inside the category
    int32_t BlocksCount = 0;
    int32_t Free = 0;   // 1: free of charge
    int32_t Price = 0;  // coins
    bool IsPurchased = false;

    bool IsFree() const { return !IsShared() || Free == 1 || IsPurchased; }
};

// Where a blueprint on this device came from.
struct ClientSharedBlueprintInfo : SharedBlueprintInfo {
    bool IsDownloaded = false;
    bool IsReviewed = false;
    SharedWorldSortType SharingType = SharedWorldSortType::EditorsChoice;

    ClientSharedBlueprintInfo() = default;
    explicit ClientSharedBlueprintInfo(const SharedBlueprintInfo& info)
        : SharedBlueprintInfo(info), SharingType(SharedWorldSortType::None) {}
};

}  // namespace Vantor::Orbweave
