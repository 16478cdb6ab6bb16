#pragma once
#include <cstdint>
#include <string>
#include "services/MenuReports.h"

#include "shared/types/DimensionType.h"
#include "shared/types/EntityId.h"
#include "shared/types/ItemId.h"
#include "shared/types/LevelDifficulty.h"

namespace Vantor::Cubora {
using namespace Orbweave;

class Chunk;
class Item;
struct GameData;
enum class ItemActionType;
class AssetBundleVariantType;
enum class AssetBundleSource : int32_t;

enum class FurnitureAnalyticsEvent {
    Create,
    Build,
    CopyFromSharedYes,
    CopyFromSharedNo,
    ReplaceFromSharedYes,
    ReplaceFromSharedNo
};

// Reports what happens in the game to the game-analytics service. Any thread.
class GameAnalyticsController {
public:
    static GameAnalyticsController& Instance();

    void SetDifficulty(LevelDifficulty difficulty);
    void SetGameTick(int64_t tick);
    void SetPureEndGameTime();
    void SendPlayerDead(const std::string& reason);
    void SendPlayerDeadSuffocation(const std::string& reason, const std::string& headBlock);
    void SetPlayerDeath(int64_t tick);
    void SetPlayAfterDeath();
    void SendPortalEntered(DimensionType dimension, const GameData& world);
    void SendSuccessfullyTeleported(DimensionType dimension, const GameData& world);
    void SendWorldSize(int size);
    void SendCoinsCollect(const std::string& source, int collectedCoins);
    void SendWorldReview(const GameData& world, bool liked);
    void SendLocationServiceStatus(bool enabled);
    void SendNotificationInfo(const std::string& notificationType);
    void SendWorldDeleted(const GameData& world);
    void SendWorldCreated(const GameData& world);
    void SendFurnitureEvent(FurnitureAnalyticsEvent event, int blocksCount);
    void SkinExported(const std::string& skinName, bool isMale);
    void SkinExportedResult(bool success);
    void SendEnchanting(const Item& item, const std::string& source, ItemActionType type, int exp, int lapis);
    void SendItemIsCrafted(ItemId itemId, uint8_t decorId);
    void SendAssetBundleLoadingStarted(const AssetBundleVariantType& bundle, AssetBundleSource source);
    void SendAssetBundleLoadedSuccessfully(const AssetBundleVariantType& bundle, AssetBundleSource source);
    void SetEndTime();
    void SendAdInSessions();
    void SendTimeInMenu();
    void SendDayTimeInGame();
    void SendPlayAfterDeath();
    void SendPureGameTime();
    void SendDeathTime();
    void SetPureStartGameTime();
    void SendWindowOpen(const std::string& rootName, const std::string& windowName);
    void SendSocialButton(const std::string& socialName);
    void SendForumWikiButtonPressed(const std::string& source);
    void SendOreIsMined(ItemId itemId);
    void SendMobKill(const std::string& mobName, const std::string& weapon, const Chunk* chunk);
    void UpdateSpawnCounter(Orbweave::EntityId id);
    void ResetSpawnCounters();

    // --- The menu
    bool IsFirstSession() const;
    void SendBigButtonClicked(BigButtonType type);
    void SendBigButtonCreateWorld(const GameData& world);
    void SendBigButtonLoadWorld(const GameData& world);
    void SendWorldLoaded(const GameData& world);
    void SendWorldDownloaded(const GameData& world);
    void SendGameTypeChanged(const GameData& world);
    void SendSharedWorldRequest(const std::string& category);
    void SendSharedWorldDownload(const std::string& category);
    void SendSharedWorldsWindowSearchOpened();
    void SendSharedWorldsWindowSearchClosed();
    void SendSharedWorldsWindowSearchByWorldIdExecuted();
    void SendSharedWorldsWindowSearchByWorldNameExecuted();
    void SendSharedWorldsInfoWindowWorldIdCopied(bool success);
    void SendUnpackingCanceled();
    void SendWatchComics(bool automatically);
    void SendSettings(const std::string& group, const std::string& key, const std::string& value = "");
    void SendJoystickChanged(bool enabled);
    void SendItemDurabilityChanged(bool enabled);
    void SendControlsSizeChanged(int size);
};

}  // namespace Vantor::Cubora
