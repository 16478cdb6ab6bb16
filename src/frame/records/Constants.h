#pragma once
#include <cstdint>

#include "frame/records/FixedConstants.h"
#include "shared/types/Direction.h"
#include "world/tables/Tile.h"

// The game's tuning. A change builds anew whatever includes this, so headers include FixedConstants.h in its place
// where they can. The names of shader values are in ShaderProperties.h.
namespace Vantor::Cubora::Constants {

// --- This build
constexpr const char* ProtocolVersion = "5.0.5";

constexpr const char* SCENE_START = "Start";
constexpr const char* SCENE_MENU = "Menu";
constexpr const char* SCENE_MAIN = "Main";
constexpr const char* SCENE_GAME_UI_TEMPLATE = "GameUI";
constexpr const char* SCENE_MAIN_MENU_TEMPLATE = "MainMenu";

// --- World
constexpr int MAX_AVAILABLE_HEIGHT = 126;  // where blocks may still be built
constexpr int SpawnSizeX = 2048;           // new worlds begin within this, a power of two
constexpr int SpawnSizeZ = 2048;
constexpr int MinWorldSize = 3;
constexpr int MaxWorldSize = 13;

// --- Terrain and climate
constexpr int BiomeMapVersion = 3;
constexpr int MaxRainTemperature = 95;

// --- Time, in game ticks
constexpr int DAY_DURATION = 24000;
constexpr int ChildPeriod = 24000;  // until an animal is grown
constexpr int ItemLifeTime = 6000;  // of items lying in the world
constexpr int DAMAGE_IMMUNITY_TIME = 10;

// --- Player
constexpr int MaxHealth = 20;
constexpr int MaxHunger = 20;
constexpr int MaxArmor = 20;
constexpr int MaxOxygen = 20;
constexpr float MaxExhaustion = 4;
constexpr int CreativeBackpackMinSize = 40;  // spare
constexpr int ValidAge = 12;                 // from which on the chat is open

// Reach, in blocks.
constexpr int DigDistance = 6;
constexpr int DigDistanceCreative = 12;
constexpr int MeleeAttackDistance = 5;
constexpr int MeleeAttackDistanceCreative = 7;
constexpr int PICK_UP_DISTANCE = 5;
constexpr int STACK_DISTANCE = 1;  // between lying items that become one stack

// How long a finger stays down, in seconds.
constexpr float INPUT_TIME_HELDDOWN_THRESHOLD = 0.25f;
constexpr float HOLD_TIME_HOTBAR = 1;
constexpr float ITEM_VIEWER_MIN_HOLD_TIME = 0.25f;
constexpr float ITEM_VIEWER_MAX_HOLD_TIME = 1;

// --- Blocks, items and mechanisms
constexpr int HOPPER_DELAY = 8;
constexpr int PISTON_POWER = 12;
constexpr int PISTON_VELOCITY = 8;
constexpr int FALLING_VELOCITY = 10;
constexpr int COBWEB_SLOW_DOWN_COEF = 20;

// What flies.
constexpr int TRIDENT_LOYALTY_VELOCITY = 15;
constexpr float FishingItemMoveSpeed = 12;
constexpr float PLAYER_PROJECTILE_SPEED = 67.5f;
constexpr float SPLASH_POTION_PROJECTILE_SPEED = 30;
constexpr float ARROW_PROJECTILE_SPEED = 30;
constexpr float FISHING_PROJECTILE_SPEED = 60;
constexpr float ENDER_PEARL_SPEED = 25;

// --- Creatures and spawning
constexpr int SpawnFreeDistance = 24;
constexpr int HostileMobsMaxLightLevelToSpawn = 7;
constexpr int AnimalsMinLightLevelToSpawn = 9;
constexpr float ImmidiateDespawnDistanceRatio = 0.45f;
constexpr float DelayedDespawnDistance = 32;
constexpr int DelayedDespawnTime = 600;
constexpr int DelayedDespawnChance = 800;
constexpr int DisposeProtectionTime = 20;
constexpr float HorseJumpChargeSpeed = 2.5f;
constexpr float HorseJumpDischargeSpeed = 0.5f;
constexpr float HorseJumpFailedChargeValue = 0.75f;

// --- Chunk streaming, by performance class
constexpr float MaxCreateChunkTaskMulLow = 1;
constexpr float MaxCreateChunkTaskMulMedium = 2;
constexpr float MaxCreateChunkTaskMulHigh = 3;
constexpr float MaxDestroyChunkTaskMulLow = 1.5f;
constexpr float MaxDestroyChunkTaskMulMedium = 3;
constexpr float MaxDestroyChunkTaskMulHigh = 4;
constexpr int PredictedPlayerPositionForwardOffsetLow = 0;
constexpr int PredictedPlayerPositionForwardOffsetMedium = 1;
constexpr int PredictedPlayerPositionForwardOffsetHigh = 2;
constexpr int PredictedMinRenderLow = 9;
constexpr int PredictedMinRenderMedium = 13;

// --- Render distance in chunks, by performance class and platform
constexpr int RenderDefaultLowAndroid = 9, RenderMinLowAndroid = 9, RenderMaxLowAndroid = 11;
constexpr int RenderDefaultMediumAndroid = 11, RenderMinMediumAndroid = 11, RenderMaxMediumAndroid = 15;
constexpr int RenderDefaultHighAndroid = 17, RenderMinHighAndroid = 11, RenderMaxHighAndroid = 25;

// --- Rendering
constexpr float TileSize = 1 / 32.0f;  // of the block atlas
constexpr int WorldScreenshotWidth = 640;
constexpr int WorldScreenshotHeight = 480;

// --- Furniture and blueprints
constexpr int MaxFurnitureComplexity = 300;
constexpr int MaxFurnitureBoxSize = 16;
constexpr int MaxFurnitureVertices = 50000;
constexpr int MaxBlueprintSizeXZ = 32;
constexpr int MaxBlueprintSizeY = 32;
constexpr int BlueprintPreviewTextureSize = 512;
constexpr float BlueprintAutoUnlockTimeout = 2;  // seconds

// --- Shared worlds and downloads; time-outs in seconds
constexpr float PregenControllerHeaderDownloadTimeout = 5;
constexpr float PregenControllerDataDownloadTimeout = 30;
constexpr int SimultiniousWebClientsDownloadsAllowed = 10;
constexpr float Bytes2Megabytes = 1 / 1048576.0f;  // spare

// --- Pools, preferences and play tests
constexpr int MAX_TEST_DURATION_INTEGR = 120000;                // spare
constexpr const char* PlayTestUtilsInputDir = "PlayTestInput";  // spare

// --- Read by nothing in this game: changing one changes nothing
// The table is the same in every edition; these rows serve the phones' builds, the servers and the editor.
constexpr bool IS_SINGLEPLAYER = true;
constexpr bool IS_SURVIVAL_ENABLED = true;
constexpr int ANDROID_API_LEVEL_VERSION_9 = 28;
constexpr uint8_t CHUNK_SIZE_Y_BITS = 3;  // of a column, in sections
constexpr uint8_t CHUNKLET_SIZE_X_BITS = 4;
constexpr uint8_t CHUNKLET_SIZE_Y_BITS = 4;
constexpr uint8_t CHUNKLET_SIZE_Z_BITS = 4;
constexpr int BlockWidthHeight = 16;  // a block's edge in the steps of its shape
constexpr int MaxWaterDepth = 8;
constexpr int MaxLavaDepth = 4;
constexpr int CLOUD_SIZE = 8;
constexpr int SlopeSpecialCount = 35;
constexpr int BiomeSize = 8;
constexpr int BiomeSizeX = 128;
constexpr int BiomeSizeZ = 128;
constexpr int BiomeIdOffset = 16;
constexpr int MinHeight = 35;
constexpr int MaxHeight = 120;
constexpr int MinHeightReverse = 15;
constexpr int MaxHeightReverse = 100;
constexpr int MinTemperature = 0;
constexpr int MaxTemperature = 100;
constexpr int MinHumidity = 0;
constexpr int MaxHumidity = 100;
constexpr int MaxColdTemperature = 36;
constexpr int FreezingTemperature = 26;
constexpr int MeltingTemperature = 47;
constexpr bool DirrectionalSwiming = false;
constexpr bool PanningEnabled = false;
constexpr float FURNITURE_ITEM_HOLD_TIME = 1;
constexpr bool DetectWrongExtraData = false;
constexpr float CANNONRIDER_MAX_SPEED = 15;
constexpr int ENTITY_POOL_START_SIZE = 20;
constexpr int ENTITY_POOL_MAX_SIZE = 0;
constexpr Orbweave::Direction DEFAULT_DIRECTION = Orbweave::Direction::South;
constexpr bool SpawnFishEnabled = false;
constexpr int HostileMobSpawnDelay = 1;
constexpr int AnimalSpawnDelay = 400;
constexpr int FishSpawnDelay = 1;
constexpr int MaxEvolutionDistance = 5;
constexpr int DisposeEntityGoWhenLostTimeout = 5;
constexpr int16_t CHUNK_BUILD_MESSAGE_ID = 1001;
constexpr int16_t CHUNK_REMOVE_MESSAGE_ID = 1001;
constexpr int RenderDefaultExtraLowAndroid = 9, RenderMinExtraLowAndroid = 9, RenderMaxExtraLowAndroid = 11;
constexpr int RenderDefaultExtraLowIOS = 9, RenderMinExtraLowIOS = 9, RenderMaxExtraLowIOS = 9;
constexpr int RenderDefaultLowIOS = 9, RenderMinLowIOS = 9, RenderMaxLowIOS = 11;
constexpr int RenderDefaultMediumIOS = 11, RenderMinMediumIOS = 11, RenderMaxMediumIOS = 17;
constexpr int RenderDefaultHighIOS = 17, RenderMinHighIOS = 11, RenderMaxHighIOS = 19;
constexpr int RenderDistanceOffsetForUi = 2;
constexpr int RenderDistanceAdditionalOffsetForGameSettingsWindowOnly = 2;
constexpr float LowRenderDistanceFactor = 0.35f;
constexpr Tile EmptyTile{0, 0};  // for faces that show nothing
constexpr float TexCrc = 0.0001f;
constexpr float Sqrt2 = 1.4142135f;
constexpr int MaxLightLevels = 8;
constexpr int MaxEntityCullDistance = 80;
constexpr int UI_LAYER = 32;  // a mask bit
constexpr int PLAYER_LAYER = 8;
constexpr int HAND_LAYER = 29;
constexpr int MaxFPSExtraLow = 60, MaxFPSLow = 60, MaxFPSMedium = 60, MaxFPSHigh = 60;
constexpr bool ChunckletRenderCulling = true;
constexpr bool HIGH_QUALITY_TEXTURE = true;
constexpr bool ScreenSpaceCameraEnabled = false;
constexpr bool TrySwitchMaskForIOS = true;
constexpr bool PossibleDangerousExperimentalFeature = true;
constexpr int UnlockBlueprintPrice = 200;  // coins
constexpr float BlueprintAnchorDistance = 25;
constexpr bool EditorBlueprintPreviewScreenshotControlEnabled = true;
constexpr int MaxPregeneratedBlueprintsRequestCountSize = 50;
constexpr bool AllowMultipleCopiesForSharedWorlds = true;
constexpr bool AllowMultipleCopiesForSharedBlueprints = false;
constexpr float SearchTimeoutSeconds = 5;
constexpr float LoadingScreenExitButtonActivateTimeout = 1;
constexpr bool EnableIconeCacheWeakRef = false;
constexpr int64_t WebClientWrapperMinUnterruptedDownloadTime = 100;
constexpr int PoolBaseMaxUnusedObjectsCount = 32;

}  // namespace Vantor::Cubora::Constants
