/*
 * Plain data that catalogue, upload and moderation requests send and get, turned into JSON and
 * back by the lists of members in RecordJson.cpp. A field missing from an answer keeps the default
 * given here, so numbers start at 0 and texts empty. A member added here reaches the JSON only
 * once it is listed there too.
 */
#pragma once
#include <optional>
#include <vector>

#include "network/webapi/SharedBlueprintInfo.h"
#include "network/webapi/records/LocalizedString.h"

// The web API's records of shared worlds and blueprints.
namespace Vantor::Cubora {

// --- Catalogues

// Asks for a page.
struct SharedEditModel {
    std::string Category;  // for worlds the name of a SharedWorldSortType; empty for the player's own
    std::string SearchString;
    // 1 and 20 ask for the first twenty entries.
    int32_t PageStartIndex = 0, PageEndIndex = 0;  // from 1, both included
};

// One shape for both catalogues, so the list's key in the JSON is Infos for either.
template <class Info>
struct SharedViewModel {
    std::vector<Info> Infos;
};
using SharedWorldsViewModel = SharedViewModel<Orbweave::SharedWorldInfo>;
using SharedBlueprintsViewModel = SharedViewModel<Orbweave::SharedBlueprintInfo>;

struct BenchmarkViewModel {
    std::vector<Orbweave::SharedWorldInfo> Worlds;
};

struct AllBlueprintsIdsViewModel {
    std::vector<int64_t> Ids;
};

struct BuyBlueprintsEditModel {
    std::vector<int64_t> Ids;
};

struct UnlockBlueprintViewModel {
    // Stays empty when the answer holds null or lacks the member.
    std::optional<Orbweave::SharedBlueprintInfo> Blueprint;
};

struct BlueprintCategory {
    std::string Category;
    std::vector<LocalizedString> Localization;  // its tab's title
    std::string IconUri, IconDigest;
    int32_t SortingOrder = 0;
};

struct BlueprintCategoriesViewModel {
    std::vector<BlueprintCategory> Categories;
};

// The archive of ready-made blueprints.
struct CacheInfoViewModel {
    int32_t Version = 0;
    std::string Digest, Url, DisabledCategoryTabs, EnabledCategoryTabs;
};

// --- Uploads

struct UploadSharedWorldInitializeEditModel {
    std::string Name;
    int32_t Size = 0;  // bytes, packed
    int64_t ChangedBlocksCount = 0;
};

struct UploadSharedWorldInitializeViewModel {
    std::string Id, Name, FolderName, ServerUrl;
};

struct UploadSharedWorldCompleteEditModel {
    std::string Id, IconDigest;
};

struct UpdateIconDigestEditModel {
    std::string Category;
    int64_t WorldId = 0;
    std::string IconDigest;
};

// --- Moderation

struct SharedWorldModerationInfo {
    int64_t Id = 0;
    std::string Name, Url, IconDigest;
    // Empty for null in the JSON, which keeps a missing minigame apart from number 0.
    std::optional<int32_t> Minigame;
    int32_t ServerVersion = 0;
    std::string MinVersion, MaxVersion, ServerUrl;
};

struct SharedWorldModerationInfoViewModel {
    std::vector<SharedWorldModerationInfo> Worlds;
};

struct UpdateSharedWorldScreenshotEditModel {
    int64_t WorldId = 0;
    std::string Folder, FileName, ServerUrl, Version, IconDigest;
};

struct PublishSharedWorldEditModel {
    // Travels as its number, unlike the sort type in SharedEditModel, which goes by name.
    Orbweave::SharedWorldSortType WorldType{};
    int64_t SourceWorldId = 0, TargetWorldId = 0;
    std::string WorldName, MinVersion;
};

}  // namespace Vantor::Cubora
