#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Object.h"
#include "engine/maths/Maths.h"
#include "shared/types/BlockData.h"
#include "shared/types/ColorId.h"
#include "shared/types/DamageType.h"
#include "shared/types/Direction.h"
#include "shared/types/EntityId.h"
#include "shared/types/ItemMaterial.h"
#include "shared/types/ToolType.h"
#include "shared/types/Vector2i.h"
#include "shared/types/Vector3i.h"
#include "shared/types/WeaponType.h"

namespace Engine {
class Camera;
class Material;
class RawImage;
class RectTransform;
class SceneObject;
class Slider;
class Sprite;
class Transform;
}  // namespace Engine

namespace Vantor::Cubora {

using namespace Orbweave;

class Backpack;
class EntityGo;
class IPlayerController;
class IServiceLocator;
class Item;
class Task;
struct NumberSettings;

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
    // Every cell of a box, x outermost.
    static std::vector<Vector3i> GetBox(Vector3i center, Vector3i size);

    // --- Blocks and colours.
    // The plain block that a slope stands for.
    static ItemId ConvertSlopeIdToDefaultId(ItemId itemId, uint8_t& decorId);
    static ColorId ToColorId(const BlockData& cell);
    static Engine::Color32 ToColor32(ColorId colorId);

    // --- Creatures.
    static EntityId GetChildFromAdultID(EntityId adult);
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
    static std::string ToHumanReadable(int64_t number, const NumberSettings& settings);
    static std::string ToHumanReadable(int64_t number);
    // How long ago, in the chosen language. Times in units of 100 ns since the year 1.
    static std::string GetLastPlayingTime(int64_t dateTime, int64_t now);
    static std::string SplitCamelCase(const std::string& text);
    static std::string FixArgsParam(const std::string& text);

    // --- The screen.
    // As a pair of whole numbers: 1920 by 1080 is 16 by 9.
    static Engine::Vector2 GetAspectRatio(float x, float y);
    // Keeps the top of the screen free for an advertisement that is shown there.
    static void AdjustRectTransformForBanner(Engine::RectTransform& transform);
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
};

}  // namespace Vantor::Cubora
