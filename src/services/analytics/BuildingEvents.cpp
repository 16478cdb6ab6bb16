// The mobile analytics' events of blueprints and furniture.
#include "frame/services/IServiceLocator.h"
#include "furniture/FurnitureInfo.h"
#include "furniture/FurnitureManager.h"
#include "services/FirebaseAnalyticsController.h"
#include "services/analytics/AnalyticsCounters.h"
#include "services/analytics/CommonParameters.h"
#include "shared/util/MathHelper.h"
#include "world/storage/CountBlocksData.h"

namespace Vantor::Cubora {

namespace {
// The result is ordinary text and not an absent value, so the parameter stays in the event.
std::string OrNull(const std::string& text) {
    return text.empty() ? "null" : text;
}

// An id that isn't a whole number is reported as -1: "17" gives 17, while "castle" and an empty id
// give -1.
int64_t BlueprintNumber(const std::string& id) {
    return CommonParameters::ParseId(id).value_or(-1);
}

// The share of blocks already placed, as a whole percentage: 40 at the start and 10 left give 30 /
// 40, hence 75. The division is done in float because whole numbers would give 0 until the last
// block. Impossible counts, such as a start of 0 or more left than there were, give an absent
// value, and AnalyticsDispatcher drops the parameter.
AnalyticsValue PercentBuilt(int blocksAtStart, int blocksLeft) {
    if (blocksAtStart <= 0 || blocksLeft < 0 || blocksLeft > blocksAtStart) return {};
    return MathHelper::RoundToInt(float(blocksAtStart - blocksLeft) / float(blocksAtStart) * 100);
}

// Fits layouts whose own parameters are the block count and then the name, in that order. A null
// piece sends nothing.
void SendOfPiece(const FurnitureInfo* piece, const char* name, const char* layout) {
    if (piece) SendAnalyticsEvent(name, layout, {piece->BlocksCount(), piece->Name});
}
}  // namespace

void FirebaseAnalyticsController::SendBlueprintUnlocked(const Text& category, const Text& id, BlueprintUnlockType type,
                                                        int blocksCount) {
    // Game_Type and World_Id fill themselves, so the four values go to Blueprint_Type,
    // Blueprint_Id, Unlock_Type and Number_Of_Blocks. A word added to a layout or moved in it
    // needs the same change in the values.
    SendAnalyticsEvent("Blueprint_Unlock",
                       "Blueprint_Type Blueprint_Id Game_Type World_Id Unlock_Type Number_Of_Blocks",
                       {OrNull(category), BlueprintNumber(id), type, blocksCount});
}

void FirebaseAnalyticsController::SendBlueprintDownload(const Text& category, const Text& id, const Text& result,
                                                        int blocksCount) {
    // Result stands before the block count in this layout, so it does among the values too.
    // Swapped, they would still be accepted, since SendOf checks how many values there are and not
    // what they mean.
    SendAnalyticsEvent("Blueprint_Download", "Blueprint_Type Blueprint_Id Game_Type World_Id Result Number_Of_Blocks",
                       {OrNull(category), BlueprintNumber(id), OrNull(result), blocksCount});
}

void FirebaseAnalyticsController::SendBlueprintDeleted(const Text& category, const Text& id,
                                                       const CountBlocksData& progress) {
    SendAnalyticsEvent(
        "Blueprint_Deleted", "Blueprint_Type Blueprint_Id Game_Type World_Id World_Type Number_Of_Blocks",
        {OrNull(category), BlueprintNumber(id), PercentBuilt(progress.InitialBlockCount, progress.Count)});
}

void FirebaseAnalyticsController::SendBlueprintBuildStart(const Text& category, const Text& id, int blocksCount) {
    // Outside a world Game_Type and World_Id are absent and get dropped, but the event still goes
    // out with the other three.
    SendAnalyticsEvent("Blueprint_Build_Start", "Blueprint_Type Blueprint_Id Game_Type World_Id Number_Of_Blocks",
                       {OrNull(category), BlueprintNumber(id), blocksCount});
}

void FirebaseAnalyticsController::SendBlueprintBuildFinish(const Text& category, const Text& id, int blocksAtStart,
                                                           int blocksLeft, const Text& finishType, int coinsSpent) {
    // World_Type at the end takes no value, so the sixth value lands on Coins_Spent. With
    // impossible counts Completed is left out, while Number_Of_Blocks still carries blocksAtStart.
    SendAnalyticsEvent(
        "Blueprint_Build_Finish",
        "Blueprint_Type Blueprint_Id Game_Type World_Id Number_Of_Blocks Finish_Type Completed Coins_Spent World_Type",
        {OrNull(category), BlueprintNumber(id), blocksAtStart, OrNull(finishType),
         PercentBuilt(blocksAtStart, blocksLeft), coinsSpent});
}

void FirebaseAnalyticsController::SendBlueprintPlaceStart(const Text& category, const Text& id, int blocksCount) {
    SendAnalyticsEvent("Blueprint_Place_Start",
                       "Blueprint_Type Blueprint_Id Game_Type World_Id Number_Of_Blocks World_Type",
                       {OrNull(category), BlueprintNumber(id), blocksCount});
}

void FirebaseAnalyticsController::SendBlueprintPlaceFinish(const Text& category, const Text& id, const Text& result,
                                                           int blocksCount) {
    SendAnalyticsEvent("Blueprint_Place_Finish",
                       "Blueprint_Type Blueprint_Id Game_Type World_Id Result Number_Of_Blocks World_Type",
                       {OrNull(category), BlueprintNumber(id), OrNull(result), blocksCount});
}

void FirebaseAnalyticsController::SetBlueprintMakeStartTime() {
    // A repeated call keeps the first start: calls at 10 and 20 seconds and a finish at 25 report
    // 15.
    _counters->blueprintMaking.Start();
}

void FirebaseAnalyticsController::SendBlueprintMakeFinish(int blocksCount, const Text& result) {
    // Stop also ends the measurement, so each finish needs a new start; without one Time_Spent is
    // sent as 0.
    SendAnalyticsEvent("Blueprint_Create", "Game_Type World_Id Number_Of_Blocks Time_Spent Result World_Type",
                       {blocksCount, _counters->blueprintMaking.Stop(), OrNull(result)});
}

// --- Furniture

void FirebaseAnalyticsController::SendFurnitureCreate(const FurnitureInfo* piece) {
    SendOfPiece(piece, "CItem_Create", "Game_Type World_Type Number_Blocks Item_Name");
}

void FirebaseAnalyticsController::SendFurnitureDelete(const FurnitureInfo* piece) {
    SendOfPiece(piece, "CItem_Delete", "Game_Type World_Type Number_Blocks Item_Name");
}

void FirebaseAnalyticsController::SendFurnitureUse(const Item& item) {
    const IServiceLocator* locator = IServiceLocator::Instance();
    // Without a locator or a manager the item can't be looked up, and no event is sent. If the
    // lookup gives no piece, SendOfPiece skips it.
    if (!locator || !locator->FurnitureManager()) return;
    const auto piece = locator->FurnitureManager()->GetFurnitureInfo(item);
    SendOfPiece(piece.get(), "CItem_Use", "Game_Type World_Type World_Id Number_Blocks Item_Name");
}

void FirebaseAnalyticsController::SendFurnitureCopy(const FurnitureInfo* piece, FurnitureAnalyticsEvent result) {
    if (!piece) return;
    // Result comes ahead of the block count and the name, which is why SendOfPiece doesn't fit
    // here.
    SendAnalyticsEvent("CItem_Copy", "Game_Type World_Type World_Id Result Number_Blocks Item_Name",
                       {result, piece->BlocksCount(), piece->Name});
}

}  // namespace Vantor::Cubora
