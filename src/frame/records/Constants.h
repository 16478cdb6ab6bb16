#pragma once
#include <cstdint>

#include "shared/types/CloneId.h"
#include "shared/types/Provider.h"

// Numbers and names that several areas of the game share. What one class alone needs stands at its top.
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
constexpr int MaxWorldHeight = 128;
constexpr int MAX_AVAILABLE_HEIGHT = 126;  // where blocks may still be built
constexpr int BlockWidthHeight = 16;       // a block's edge in the steps of its shape
constexpr int BiomeMapVersion = 3;
constexpr uint8_t MaxRedstonePower = 15;
constexpr uint8_t MaxSkyLight = 15;
constexpr int MaxEntityCullDistance = 80;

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
constexpr int HotbarSize = 8;
constexpr int ArmorCount = 5;
constexpr int BACKPACK_SIZE = 36;
constexpr int CreativeBackpackMinSize = 40;
constexpr int ValidAge = 12;  // from which on the chat is open

// Reach, in blocks.
constexpr int DigDistance = 6;
constexpr int DigDistanceCreative = 12;
constexpr int MeleeAttackDistance = 5;
constexpr int MeleeAttackDistanceCreative = 7;
constexpr int PICK_UP_DISTANCE = 5;
constexpr int STACK_DISTANCE = 1;  // between lying items that become one stack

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

// --- Rendering
constexpr float TileSize = 1 / 32.0f;  // of the block atlas
constexpr int UI_LAYER = 32;           // a mask bit
constexpr int PLAYER_LAYER = 8;
constexpr int HAND_LAYER = 29;
constexpr int WorldScreenshotWidth = 640;
constexpr int WorldScreenshotHeight = 480;
constexpr const char* PreviewIconNameJpg = "icon.jpg";
constexpr const char* PreviewIconName = "icon.png";

// --- Furniture and blueprints
constexpr int MaxFurnitureComplexity = 300;
constexpr int MaxFurnitureBoxSize = 16;
constexpr int MaxFurnitureVertices = 50000;
constexpr int UnlockBlueprintPrice = 200;  // coins
constexpr int MaxBlueprintSizeXZ = 32;
constexpr int MaxBlueprintSizeY = 32;

}  // namespace Vantor::Cubora::Constants
