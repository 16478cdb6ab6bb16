#pragma once

#include <array>
#include <concepts>
#include <cstdint>
#include <functional>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "common/GenericUtils.h"
#include "engine/core/Object.h"
#include "engine/maths/Maths.h"
#include "frame/settings/NumberSettings.h"
#include "shared/types/BiomeId.h"
#include "shared/types/BlockData.h"
#include "shared/types/Chunk2i.h"
#include "shared/types/ColorId.h"
#include "shared/types/DamageType.h"
#include "shared/types/Direction.h"
#include "shared/types/EntityId.h"
#include "shared/types/ItemMaterial.h"
#include "shared/types/ToolType.h"
#include "shared/types/Vector2i.h"
#include "shared/types/Vector3i.h"
#include "shared/types/WeaponType.h"
#include "shared/util/Ticks.h"

namespace Engine {
class Camera;
class Material;
class RawImage;
class RectTransform;
class Routine;
class SceneObject;
class Slider;
class Sprite;
class Transform;
}  // namespace Engine

namespace Vantor::Cubora {

using namespace Orbweave;

class Backpack;
struct BlockDataPosition;
class Chunk;
class EntityGo;
class IPlayerController;
class IServiceLocator;
class Item;
class Task;

// What Helper::ShellSort can sort: `CheckIfLessThen` tells whether it belongs before another.
template <class T>
concept ISortElement = requires(const T& a, const T& b) {
    { a.CheckIfLessThen(b) } -> std::convertible_to<bool>;
};

// Rules of the game that many share. What touches players, items or the engine is for the main thread.
class Helper {
public:
    // --- Items and players.
    // How many of the stack's items fit.
    static int CanSwapCount(const Item& item, const Backpack& reciever);
    // How many of the first can be added onto the second.
    static int CanStackCount(const Item& item1, const Item& item2);
    // As much as fits; the rest is thrown.
    static void TakeItemToBackpack(IPlayerController& playerController, const std::shared_ptr<Item>& item,
                                   IServiceLocator& container);
    // From the player's head into the world; a count of 0 takes the whole stack.
    static void ThrowItem(IPlayerController& playerController, const Item& dropItem, IServiceLocator& container,
                          int count, bool fromBackpack);
    // Of what the player holds; None for an empty hand, and without a player.
    static ToolType GetToolType(const IPlayerController* playerController);
    static WeaponType GetWeaponType(const IPlayerController* playerController);
    static ItemMaterial GetMaterialType(const IPlayerController* playerController);
    // Whether a block would stand inside somebody who plays along in a hosted world.
    static bool IsBuildingOnPlayer(IServiceLocator& container, Vector3i buildPosition);
    // Whether a block at `buildPosition` would stand inside a player.
    static bool IsBuildingOnPlayer(Engine::Vector3 playerPosition, Vector3i buildPosition);

    // --- Places.
    // Where items come to rest that fly from start to end; Vector3i::Down where a cactus takes them.
    static Vector3i GetDropPosition(Engine::Vector3 startPosition, Engine::Vector3 endPosition,
                                    IServiceLocator& container);
    // The nearest free cell on the ground; `position` itself when there is none up to the top.
    static Vector3i GetDropPosition(Vector3i position, IServiceLocator& container);
    // The same at every look at a place.
    static Direction GetLiliPadDirection(Vector3i worldPos);
    static Vector3i WorldToMapPos(Engine::Vector3 position);
    static Vector3i GetPlayerWorldPosition(Engine::Vector3 position);
    static constexpr int FastFloor(float x) { return MathHelper::Floor(x); }
    static constexpr Chunk2i Add(Chunk2i chunkPos, Vector2i val) { return {chunkPos.Pos + val, chunkPos.Dimension}; }
    // The corners of the chunks within a circle of this diameter, in chunks, around the origin.
    static std::vector<Vector2i> CirclePointsEnumerator(int d);
    // Every cell of a box, x outermost.
    static std::vector<Vector3i> GetBox(Vector3i center, Vector3i size);

    // --- Blocks and colours.
    static constexpr bool IsWaterId(ItemId blockId) { return blockId == ItemId::Flowing_Water; }
    static constexpr bool IsLavaId(ItemId blockId) { return blockId == ItemId::Flowing_Lava; }
    // By the place in the chunk.
    static bool IsWater(const Chunk& chunk, int x, int z, int waterHeight);
    static bool IsLava(const Chunk& chunk, int x, int z, int waterHeight);
    // The plain block that a slope stands for.
    static ItemId ConvertSlopeIdToDefaultId(ItemId itemId, uint8_t& decorId);
    static ColorId ToColorId(const BlockData& cell);
    static constexpr ColorId ToColorId(uint8_t id) { return static_cast<ColorId>(id); }
    static Engine::Color32 ToColor32(ColorId colorId);

    // --- Bits, bytes and lists.
    static constexpr bool GetBit(uint8_t aByte, int pos) { return aByte >> pos & 1; }
    static constexpr void SetBit(uint8_t& aByte, int pos, bool value) {
        aByte = static_cast<uint8_t>((aByte & ~(1 << pos)) | value << pos);
    }
    // Two values of four bits to a byte, the one of the even index in the high half, and written first.
    static constexpr uint8_t CodeByte(std::span<const uint8_t> arr, int index, uint8_t decorId) {
        return static_cast<uint8_t>(index % 2 == 0 ? decorId << 4 : arr[index / 2] | decorId);
    }
    static constexpr uint8_t DecodeByte(uint8_t b, int index) { return index % 2 == 0 ? b >> 4 : b & 15; }
    static int64_t MakeLong(int32_t left, int32_t right);
    // The low half first, unlike the shared library's.
    static std::array<int32_t, 2> LongToDoubleInt(int64_t a);
    static std::vector<BiomeId> ToBiomeIdArray(std::span<const uint8_t> arr);
    // Throws std::out_of_range for a number that is no byte.
    static std::vector<uint8_t> ToByteArray(std::span<const int32_t> arr);
    // Row by row.
    static auto ToSingleArray(const auto& arr) { return Utils::ToOneDimArray(arr); }
    // The gaps for sorting n elements: 1, 4, 13 …
    static std::vector<size_t> GenerateIntervals(size_t n);
    // In place. Equal ones change places, always alike.
    template <ISortElement T>
    static std::vector<std::shared_ptr<T>>& ShellSort(std::vector<std::shared_ptr<T>>& list);

    // --- Creatures.
    static EntityId GetChildFromAdultID(EntityId adult);
    // A young trader takes up any trade.
    static EntityId GetAdultFromChildID(EntityId child);
    static bool IsChildEntity(EntityId id);
    static bool IsSpectator(EntityId id);
    // Hurts even a target that is immune otherwise.
    static bool DamageDespiteImmunity(DamageType damageType);
    // What a grown trader wears.
    static void SetTraderTexture(IServiceLocator& container, EntityId id, bool adult, EntityGo& entityGo);
    // A negative variant takes one at random, never the first. Returns the variant used.
    static int SetCatTexture(EntityGo& entityGo, int textureVariant);
    // The localized message; `enemy` is the name of a player who did it.
    static std::string GetCauseOfDeath(DamageType causeOfDeath, const std::string& enemy);

    // --- Texts.
    // Players know each other by codes of six letters or more, least significant first. False for what is none.
    static bool CodePlayerId(const std::string& key, int64_t& id);
    static std::string DecodePlayerId(int64_t id);
    // The digits of these codes; −1 for what is none.
    static int ToInt(char c);
    static char ToChar(int n);
    // 1500 as 1.5k. Negative numbers count as 0.
    template <std::integral T>
    static std::string ToHumanReadable(T number, const NumberSettings& settings = NumberSettings::Default) {
        return Shortened(number > 0 ? static_cast<uint64_t>(number) : 0, settings);
    }
    // How long ago, in the chosen language. Times in units of 100 ns since the year 1.
    static std::string GetLastPlayingTime(int64_t dateTime, int64_t now = UtcNowTicks());
    static std::string SplitCamelCase(const std::string& text);
    static std::string FixArgsParam(const std::string& text);

    // --- Lines for the debug log; each is returned too.
    static std::string GetTotalMemory(const std::string& after);
    // The kinds of blocks in the cell's section.
    static std::string LogBlocksInChunklet(const BlockDataPosition& data);
    static std::string ShowHeightmap(const Chunk& chunk, const std::string& custom);
    static std::string ShowHeightmap(std::span<const int32_t> heightmap, Chunk2i pos, const std::string& custom);

    // --- The screen.
    // As a pair of whole numbers: 1920 by 1080 is 16 by 9.
    static Engine::Vector2 GetAspectRatio(float x, float y);
    // Keeps the top of the screen free for an advertisement that is shown there.
    static void AdjustRectTransformForBanner(Engine::RectTransform& transform);
    // Panels use the whole screen, so this changes nothing.
    static void AdjustRectTransformForSafeArea(Engine::RectTransform&) {}
    // The sprite's place in its texture, from 0 to 1.
    static Engine::Rect GetUvRect(const Engine::Sprite& sprite);
    static void InitializeSlider(Engine::Slider& slider, float minValue, float maxValue, bool wholeNumbers);
    static void AddLayerToCullingMask(Engine::Camera& camera, const std::string& layerName);
    static void RemoveLayerFromCullingMask(Engine::Camera& camera, const std::string& layerName);
    // Shows a picture in the form of a mask: the whole picture, or the part that is the sprite `main`.
    static Engine::Ref<Engine::Material> CreateMaskMaterial(const Engine::Sprite& mask, float width, float height,
                                                            const Engine::Sprite* main = nullptr,
                                                            Engine::RawImage* rawImage = nullptr);
    // A copy that stands at its parent's place.
    static Engine::Ref<Engine::SceneObject> AddChild(Engine::Transform* parent,
                                                     const Engine::SceneObject& objectTemplate);
    static bool CanShowVideoOnAndroidVersion();
    static Task WaitForSecondsRealtimeAndExecute(float toWait, std::function<void()> toExecute);
    static Engine::Routine WaitForSecondsRealtimeAndExecuteEnumerator(float toWait, std::function<void()> toExecute);

private:
    static std::string Shortened(uint64_t number, const NumberSettings& settings);
};

template <ISortElement T>
std::vector<std::shared_ptr<T>>& Helper::ShellSort(std::vector<std::shared_ptr<T>>& list) {
    for (std::vector<size_t> gaps = GenerateIntervals(list.size()); !gaps.empty(); gaps.pop_back()) {
        const size_t gap = gaps.back();
        for (size_t start = 0; start < gap; start++) {
            for (size_t a = start + gap; a < list.size(); a += gap) {
                for (size_t b = a; b >= gap && list[b]->CheckIfLessThen(*list[b - gap]); b -= gap)
                    std::swap(list[b], list[b - gap]);
            }
        }
    }
    return list;
}

}  // namespace Vantor::Cubora
