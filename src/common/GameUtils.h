#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Object.h"
#include "engine/maths/Maths.h"
#include "services/GameTypeExt.h"
#include "shared/types/BlockData.h"
#include "shared/types/ColorId.h"
#include "shared/types/DimensionType.h"
#include "shared/types/ItemMaterial.h"
#include "shared/types/LightData.h"
#include "shared/types/PotionType.h"
#include "shared/types/Team.h"
#include "shared/types/Vector3iD.h"
#include "shared/util/NamedEnum.h"

namespace Engine {
class Component;
class Material;
class Routine;
class SceneObject;
class WebRequest;
}  // namespace Engine

namespace Vantor::Orbweave {
struct PortalData;
}

namespace Vantor::Cubora {

using namespace Orbweave;

struct BlockDataPosition;
class Blueprint;
class FurnitureManager;
struct GameData;
class IServiceLocator;
class Item;
class IWorld;
class MeshData;
class PortalPatternSettings;
class Task;

NAMED_ENUM(Interval100_25Type, int32_t, Interval_LessThen0 = 0, Interval_0_25 = 1, Interval_26_50 = 2,
           Interval_51_75 = 3, Interval_76_100 = 4, Interval_MoreThen100 = 5)

namespace Utils {

// --- Items; null for what the catalogue lacks.
// The catalogue's own.
std::shared_ptr<const Item> GetItem(ItemId itemId, uint8_t decorId);
std::shared_ptr<const Item> GetItem(ItemId itemId, PotionType potionType);
// A count of −1 keeps the catalogue's.
std::shared_ptr<Item> GetItemClone(ItemId itemId, int decorId, int count = -1, int potionLvl = 0);
// Of armour before weapons before tools.
ItemMaterial GetItemMaterial(const Item& item);
// Whether `a` stands before `b` in the shop. Not an order: some stand before themselves.
bool CompareWith(ItemMaterial a, ItemMaterial b);
// The manager that a piece of the shared tab belongs to.
FurnitureManager* GetFurnitureSharedManager(const Item& item, IServiceLocator& container);

// --- The world. These two look in the local player's dimension, whatever the position's.
BlockDataPosition GetBlockDataPosition(IWorld& world, const Vector3iD& position, bool fillPositions);
BlockData GetBlockData(IWorld& world, const Vector3iD& position);
// Without a chunk: dark, and 0.
LightData GetLightData(const BlockDataPosition& position);
int GetHeight(const BlockDataPosition& position);  // of the cell's column
PortalData ToPortalData(const PortalPatternSettings& pattern, DimensionType dimension);
// The turn of what faces this way.
Engine::Vector3 ToEuler(Direction direction);

// --- Light, with the sky's as bright as it is now.
bool LessThen(LightData light, int value, IServiceLocator& container);
bool LessOrEqual(LightData light, int value, IServiceLocator& container);
bool Equal(LightData light, int value, IServiceLocator& container);
bool MoreThen(LightData light, int value, IServiceLocator& container);
bool MoreOrEqual(LightData light, int value, IServiceLocator& container);

// --- Shared blueprints, by their ids: whether one was completed in a world, and whether the reward for it was taken.
bool IsBlueprintBuilt(const std::string& id);
bool IsUnlockUsed(const std::string& id);
// Never for the player's own.
bool IsBuilt(const Blueprint& blueprint);
bool IsUnlockUsed(const Blueprint& blueprint);
// Any thread.
void SetBlueprintAsBuilt(const std::string& id);
void SetBlueprintUnlockUsed(const std::string& id);

// --- Later, on the main thread. Stopping the task takes it back.
Task DeferredCall(float seconds, std::function<void()> action);
Task SkipFrames(int frames, std::function<void()> action);
// Ends with the component.
Engine::Routine DeferredCall(Engine::Component& owner, float seconds, std::function<void()> action);
Engine::Routine WaitAndRun(float seconds, std::function<void()> action);

// --- Teams
Engine::Color ToColor(Team team);
ColorId ToDecorColor(Team team);
// The way from an egg to its team: one of the four level ones.
Direction ToFourDirections(Vector3i way);
std::string ToColorText(const std::string& nickName, Team team);
// In the chosen language.
std::string ToTeamName(Team team);
inline std::string ToEggColor(Team team) {
    return ToTeamName(team);
}

// --- Reports
GameTypeExt ToGameTypeExt(const GameData& game);
Interval100_25Type To100_25(float value);
std::string AsString(Interval100_25Type interval);
std::string AsString(const PortalData& portal);
std::string AsString(const Engine::WebRequest& request);

// --- Copies and materials
Engine::Ref<Engine::SceneObject> Copy(const Engine::SceneObject& objectTemplate);
// Null for none.
Engine::Ref<Engine::Material> Copy(const Engine::Ref<Engine::Material>& material);
// One for each layer of the mesh that isn't empty.
std::vector<Engine::Ref<Engine::Material>> GetFrunitureMaterials(const MeshData& mesh, IServiceLocator& container);

}  // namespace Utils

}  // namespace Vantor::Cubora
