/*
 * Lays out the settings as a table of components, each a public member that binds one key to one
 * default. Callers reach a row through I() and use its Get and Set, so a new setting takes one
 * more row here. The key string, not the member's name, finds the stored value: a member can be
 * renamed freely, while a changed key leaves the old value behind and starts again from the
 * default. Reload destroys the object with all its rows, so no reference to a row may be kept
 * across it.
 */
#pragma once
#include "frame/records/FixedConstants.h"
#include "frame/settings/PrefComponent.h"

namespace Vantor::Cubora {

// The user's settings and state, kept across runs: one row a value, with its key and default.
//
//     PrefsManager::I().CoinsCount.Set(PrefsManager::I().CoinsCount.Get() + 5);
class PrefsManager {
public:
    // The reference holds until the next Reload; ask again rather than keep it. The call that
    // creates the object builds all rows, in the order of their declaration.
    static PrefsManager& I();
    // Forgets what was read, for a start with another store. Whoever listened is dropped.
    static void Reload();

    // --- Settings
    FloatPrefComponent SoundVolume{"Volume", 1};
    FloatPrefComponent MusicVolume{"MusicVolume", 0.5f};
    IntPrefComponent CameraType{"CamType", 0};
    FloatPrefComponent Sensitivity{"Sensitivity", 0.5f};
    FloatPrefComponent FieldOfView{"FieldOfView", 60};
    FloatPrefComponent ControlsSize{"ControlsSize", 75};
    // Stored under "NightLight", so a search of the store for the member's name finds nothing.
    FloatPrefComponent Brightness{"NightLight", 0};
    BoolPrefComponent Bobbing{"Bobbing", true};
    BoolPrefComponent BlockDestructionIndicator{"BlockDestructionIndicator", true};
    BoolPrefComponent InversionY{"InversionY", false};
    BoolPrefComponent LeftHand{"LeftHand", false};
    BoolPrefComponent ShowHands{"ShowHands", true};
    BoolPrefComponent AutoJump{"AutoJump", true};
    BoolPrefComponent AlwaysDay{"AlwaysDay", false};
    BoolPrefComponent FpsIndicator{"Fps", false};
    // The "_2" is part of the key; without it the row would look at a different entry.
    BoolPrefComponent FPS60{"Fps60_2", false};
    BoolPrefComponent UseJoystick{"UseJoystick", false};
    BoolPrefComponent ItemDurability{"ItemDurability", true};
    IntPrefComponent Gender{"Gender", 1};
    // The two skin rows have separate keys, so setting one leaves the other as it was.
    IntPrefComponent SkinElementMan{"SkinElementMan", 0};
    IntPrefComponent SkinElementGirl{"SkinElementGirl", 0};
    IntPrefComponent Difficulty{"Difficulty", 1};
    BoolPrefComponent ChatStatus{"CHAT_STATUS", true};
    IntPrefComponent LanguageKey{"LANG_UI", 0};
    BoolPrefComponent ShowCompass{"SHOW_COMPASS", false};
    BoolPrefComponent ComicsDisabled{"ComicsDisabled", false};

    // --- Performance: the class in use, and what follows from it
    IntPrefComponent Performance{Constants::PerformanceAfterTests, 0};
    // From here to MaxBlueprintSizeXZ the default is 0, so readers must be ready for 0 until
    // something has been set.
    IntPrefComponent RenderDistance{"RenderDistance", 0};
    IntPrefComponent MaxWorldSize{"MaxWorldSize", 0};
    IntPrefComponent SpawnAnimalChance{"SPAWN_ANIMAL_CHANCE", 0};
    IntPrefComponent SpawnAnimalChanceNether{"SPAWN_ANIMAL_CHANCE_NETHER", 0};
    IntPrefComponent MaxBlueprintSizeY{"MaxBlueprintSizeY", 0};
    IntPrefComponent MaxBlueprintSizeXZ{"MaxBlueprintSizeXZ", 0};
    FloatPrefComponent CreateThresholdParameter{"CreateThresholdParameter", 1};
    // The default lies above the one for creating, 1.5 against 1; weigh a change of either against
    // the other.
    FloatPrefComponent DestroyThresholdParameter{"DestroyThresholdParameter", 1.5f};

    // --- The player towards the servers
    StringPrefComponent PublicKey{"PublicKey", ""};
    // Secret runs while the argument is being made, so the key is protected before the component
    // exists. A plain literal would compile too, but skip that step. Secret is static and needs no
    // finished object, and it may be declared further down because member initializers see the
    // whole class.
    StringPrefComponent PrivateKey{Secret("PrivateKey"), ""};
    StringPrefComponent NickName{"NickName", ""};
    StringPrefComponent PlayerOfflineId{"PlayerOfflineId", ""};
    StringPrefComponent FormerOfflineId{"FormerOfflineId", ""};  // one that sessions couldn't express
    // Needs Secret just as PrivateKey does; the other rows pass their keys directly.
    StringPrefComponent ChatPassword{Secret("ChatPassword"), ""};
    IntPrefComponent PlayerAge{"PlayerAge", 0};
    IntPrefComponent CoinsCount{"CoinsCount", 0};
    IntPrefComponent ServerType{"ServerTypeKey", 0};
    StringPrefComponent CustomServerUrl{"CustomServerUrlKey", ""};
    // True by default, so a store without this key reads as signed in.
    BoolPrefComponent GameServicesIsSigned{"IsSigned", true};
    // The four scores are kept as text. A fresh store gives an empty string, which code that wants
    // a number has to expect.
    StringPrefComponent DigLeaderboardScore{"DLS", ""};
    StringPrefComponent BuildLeaderboardScore{"BLS", ""};
    StringPrefComponent KillLeaderboardScore{"KLS", ""};
    StringPrefComponent ExperienceLeaderboardScore{"ELS", ""};

    // --- What has happened or been shown once
    BoolPrefComponent BlueprintsOneBuilded{"Blueprints._OneBuilded", false};
    BoolPrefComponent RateUsNeverShow{"NeverShow", false};
    BoolPrefComponent ComicsWatched{"ComicsWatched", false};
    BoolPrefComponent ComicsSkiped{"ComicsSkiped", false};
    BoolPrefComponent FirstEnter{"FirstEnter", false};
    BoolPrefComponent RestoredWorlds{"Restored", false};
    BoolPrefComponent UnlockedNotifyRequired{"UnlockedNotifyRequired", false};
    BoolPrefComponent MultiplayerLaunchBeforeKey{"MultiplayerLaunchBeforeKey", false};
    BoolPrefComponent FirstDownload{"FirstDownload", false};
    BoolPrefComponent TutorialBasicSurvivalPassed{"TutorialBasicSurvivalPassed", false};
    // Text rather than a flag, here and in the next row; "0.0.0" is what a fresh store gives.
    StringPrefComponent PregeneratedWorldsRemoved{"PregeneratedWorldsRemoved", "0.0.0"};
    StringPrefComponent CacheRemoved{"CacheRemoved", "0.0.0"};
    IntPrefComponent RateUsShowed{"Showed", 0};
    IntPrefComponent NewsId{"NewsId", 0};
    BoolPrefComponent BlueprintPurchasesImported{"BlueprintPurchasesImported", false};
    // The key is spelled with a small "is", unlike the member. Evening out the two by changing the
    // key would lose the stored value.
    BoolPrefComponent BlocksTexturePanelIsActive{"BlocksTexturePanelisActive", false};

    // --- Analytics; the dates say when an event of that kind was last sent
    BoolPrefComponent FirstSession{"FIRST_SESSION", false};
    IntPrefComponent RetentionDay{"ROLLING_RETENTION_DAY", 0};
    // The default -1 can be told apart from a stored 0.
    IntPrefComponent SessionId{"SessionUniqueId", -1};
    // Kept as text of eight characters, unlike the dates below, which are DatePrefComponents
    // starting at 0.
    StringPrefComponent RollingRetentionDate{"ROLLING_RETENTION_DATE", "00000000"};
    // One row for each kind of event, so noting the date of one leaves the others untouched.
    DatePrefComponent GameAnalyticsDistinctMobKilledSentDate{"GameAnalyticsDistinctMobKilledSentDate", 0};
    DatePrefComponent GameAnalyticsDistinctSBFWinSentDate{"GameAnalyticsDistinctSBFWinSentDate", 0};
    DatePrefComponent GameAnalyticsDistinctSBFAutoWinSentDate{"GameAnalyticsDistinctSBFAutoWinSentDate", 0};
    DatePrefComponent GameAnalyticsDistinctSBFDefeatSentDate{"GameAnalyticsDistinctSBFDefeatSentDate", 0};
    DatePrefComponent GameAnalyticsDistinctSBFLeftSentDate{"GameAnalyticsDistinctSBFLeftSentDate", 0};
    DatePrefComponent GameAnalyticsDistinctEWWinSentDate{"GameAnalyticsDistinctEWWinSentDate", 0};
    DatePrefComponent GameAnalyticsDistinctEWAutoWinSentDate{"GameAnalyticsDistinctEWAutoWinSentDate", 0};
    DatePrefComponent GameAnalyticsDistinctEWDefeatSentDate{"GameAnalyticsDistinctEWDefeatSentDate", 0};
    DatePrefComponent GameAnalyticsDistinctBWWinSentDate{"GameAnalyticsDistinctBWWinSentDate", 0};
    DatePrefComponent GameAnalyticsDistinctBWAutoWinSentDate{"GameAnalyticsDistinctBWAutoWinSentDate", 0};
    DatePrefComponent GameAnalyticsDistinctBWDefeatSentDate{"GameAnalyticsDistinctBWDefeatSentDate", 0};
    DatePrefComponent GameAnalyticsDistinctSBFSelectedDate{"GameAnalyticsDistinctSBFSelectedDate", 0};
    DatePrefComponent GameAnalyticsDistinctEWSelectedDate{"GameAnalyticsDistinctEWSelectedDate", 0};
    DatePrefComponent GameAnalyticsDistinctBWSelectedDate{"GameAnalyticsDistinctBWSelectedDate", 0};
    BoolPrefComponent FirebaseMemoryInfoAlreadySent{"FirebaseMemoryInfoAlreadySent", false};

    // --- Keys that earlier versions wrote and nothing reads; their names stay taken
    BoolPrefComponent HasInstallationId{"HasInstallationId", false};
    // A new row that took one of these keys could find an old value with another meaning on a
    // device that has been in use for long.
    BoolPrefComponent SnowballFightInfo{"SnowballFightInfo", false};
    BoolPrefComponent EggWarsInfo{"EggWarsInfo", false};
    BoolPrefComponent BedWarsInfo{"BedWarsInfo", false};
    BoolPrefComponent NicknameWindowWasShown{"NicknameWindowWasShown", false};
    // A flag under "NICK", not to be confused with NickName, which holds text under a key of its
    // own.
    BoolPrefComponent NickNameEntered{"NICK", false};
    BoolPrefComponent SkinsWindowMultiplayerWasShown{"SkinsWindowMultiplayerWasShown", false};
    BoolPrefComponent FirstLaunch{"FirstLaunch", true};
    BoolPrefComponent SecondLaunch{"SecondLaunch", false};
    BoolPrefComponent TutorialBasicCreativePassed{"TutorialBasicCreativePassed", false};
    IntPrefComponent LastPlayedId{"LastPlayedId", -1};
    IntPrefComponent LastLoadedTab{"LastLoadedTab", 0};
    IntPrefComponent PlayerMobController{"PlayerMob", 0};
    IntPrefComponent PlayerControllerDescription{"PlayerControllerDescription", 0};
    IntPrefComponent ClientVersion{"ClientVersion", -1};
    // Its key is "NewsVersion"; NewsId is a separate entry.
    StringPrefComponent News{"NewsVersion", ""};
    StringPrefComponent UnlockedBlueprint{"UnlockedBlueprint", ""};
    StringPrefComponent NewVersionAvailable{"NewVersionAvailable", "1.0.0"};
    IntPrefComponent LastSeasonEvent{"LastSeasonEvent", 0};
    StringPrefComponent LastAssetBundleUrl{"LastAssetBundlesUrl", ""};
    UintPrefComponent LastAssetBundleCrc{"LastAssetBundlesCrc", 0};
    BoolPrefComponent FogEnabled{"FogEnabled", true};

private:
    // The value lies in a store that only the user can read.
    static std::string Secret(const char* key);
};

}  // namespace Vantor::Cubora
