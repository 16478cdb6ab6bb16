#pragma once
#include <cstdint>

#include "shared/types/CloneId.h"
#include "shared/types/Provider.h"

// The game's tuning and layout. The names of shader values are in ShaderProperties.h.
namespace Vantor::Cubora::Constants {

// --- This build
constexpr const char* GAME_NAME = "Ironholm";
constexpr const char* ProtocolVersion = "5.0.5";
constexpr Orbweave::CloneId CLONE = Orbweave::CloneId::Ironholm;
constexpr Orbweave::Provider PROVIDER = Orbweave::Provider::Google;

constexpr const char* SCENE_START = "Start";
constexpr const char* SCENE_MENU = "Menu";
constexpr const char* SCENE_MAIN = "Main";

// --- World
constexpr int MAX_AVAILABLE_HEIGHT = 126;  // where blocks may still be built
constexpr int BiomeMapVersion = 3;
constexpr int MaxRainTemperature = 95;

// --- Time, in game ticks
constexpr int DAY_DURATION = 24000;
constexpr int ItemLifeTime = 6000;  // of items lying in the world
constexpr int DAMAGE_IMMUNITY_TIME = 10;

// --- Player
constexpr int MaxHealth = 20;
constexpr int MaxHunger = 20;
constexpr int MaxArmor = 20;
constexpr int MaxOxygen = 20;
constexpr float MaxExhaustion = 4;
constexpr int HotbarSize = 8;
constexpr int ArmorCount = 5;
constexpr int BACKPACK_SIZE = 36;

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

// --- Items
constexpr uint8_t ItemSerializerVersion = 2;
constexpr int TRIDENT_LOYALTY_VELOCITY = 15;
constexpr float FishingItemMoveSpeed = 12;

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

// --- Render distance in chunks, by performance class
constexpr int RenderDefaultLow = 9, RenderMinLow = 9, RenderMaxLow = 11;
constexpr int RenderDefaultMedium = 11, RenderMinMedium = 11, RenderMaxMedium = 15;
constexpr int RenderDefaultHigh = 17, RenderMinHigh = 11, RenderMaxHigh = 25;

// --- Rendering
constexpr int WorldScreenshotWidth = 640;
constexpr int WorldScreenshotHeight = 480;
constexpr const char* PreviewIconNameJpg = "icon.jpg";
constexpr const char* PreviewIconName = "icon.png";

// --- Furniture and blueprints
constexpr int MaxFurnitureComplexity = 300;
constexpr int MaxFurnitureBoxSize = 16;
constexpr int MaxBlueprintSizeXZ = 32;
constexpr int MaxBlueprintSizeY = 32;
constexpr int BlueprintPreviewTextureSize = 512;
constexpr float BlueprintAutoUnlockTimeout = 2;  // seconds

// --- Pools, preferences and play tests
constexpr const char* PerformanceAfterTests = "PerformanceAfterTests";  // the key of the class that the player chose
constexpr int MAX_TEST_DURATION_INTEGR = 120000;
constexpr const char* PlayTestUtilsInputDir = "PlayTestInput";

}  // namespace Vantor::Cubora::Constants
