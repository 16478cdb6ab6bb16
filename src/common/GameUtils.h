#pragma once
#include <concepts>
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Object.h"
#include "engine/maths/Maths.h"
#include "services/GameTypeExt.h"
#include "shared/types/ColorId.h"
#include "shared/types/ItemMaterial.h"
#include "shared/types/LightData.h"
#include "shared/types/Team.h"
#include "shared/util/NamedEnum.h"

namespace Engine {
class Material;
}

namespace Vantor::Cubora {

using namespace Orbweave;

class FurnitureManager;
struct GameData;
class IServiceLocator;
class Item;
class MeshData;
class Task;

NAMED_ENUM(Interval100_25Type, int32_t, Interval_LessThen0 = 0, Interval_0_25 = 1, Interval_26_50 = 2,
           Interval_51_75 = 3, Interval_76_100 = 4, Interval_MoreThen100 = 5)

// What can be sorted by ShellSort: `CheckIfLessThen` tells whether it belongs before another.
template <class T>
concept SortElement = requires(const T& a, const T& b) {
    { a.CheckIfLessThen(b) } -> std::convertible_to<bool>;
};

namespace Utils {

// --- Items
// Of armour before weapons before tools.
ItemMaterial GetItemMaterial(const Item& item);
// Whether `a` stands before `b` in the shop. Not an order: some stand before themselves.
bool CompareWith(ItemMaterial a, ItemMaterial b);
// The manager that a piece of the shared tab belongs to.
FurnitureManager* GetFurnitureSharedManager(const Item& item, IServiceLocator& container);

// --- Light, with the sky's as bright as it is now.
bool LessThen(LightData light, int value, IServiceLocator& container);
bool LessOrEqual(LightData light, int value, IServiceLocator& container);
bool MoreOrEqual(LightData light, int value, IServiceLocator& container);

// --- Shared blueprints, by their ids: whether one was completed in a world, and whether the reward for it was taken.
bool IsBlueprintBuilt(const std::string& id);
bool IsUnlockUsed(const std::string& id);
// Any thread.
void SetBlueprintAsBuilt(const std::string& id);
void SetBlueprintUnlockUsed(const std::string& id);

// --- Later, on the main thread. Stopping the task takes it back.
Task DeferredCall(float seconds, std::function<void()> action);
Task SkipFrames(int frames, std::function<void()> action);

// --- Teams
Engine::Color ToColor(Team team);
ColorId ToDecorColor(Team team);
std::string ToColorText(const std::string& nickName, Team team);
// In the chosen language.
std::string ToTeamName(Team team);

// --- Reports
GameTypeExt ToGameTypeExt(const GameData& game);
Interval100_25Type To100_25(float value);

// --- Materials
// Null for none.
Engine::Ref<Engine::Material> Copy(const Engine::Ref<Engine::Material>& material);
// One for each layer of the mesh that isn't empty.
std::vector<Engine::Ref<Engine::Material>> GetFrunitureMaterials(const MeshData& mesh, IServiceLocator& container);

// Sorts in place. Equal ones change places, always alike.
template <SortElement T>
std::vector<std::shared_ptr<T>>& ShellSort(std::vector<std::shared_ptr<T>>& list) {
    size_t gap = 1;
    for (size_t next = 4; (2 * next + 1) * 3 <= list.size(); next = next * 3 + 1) gap = next;
    for (; gap > 0; gap /= 3) {
        for (size_t start = 0; start < gap; start++) {
            for (size_t a = start; a < list.size(); a += gap) {
                for (size_t b = a; b >= gap && list[b]->CheckIfLessThen(*list[b - gap]); b -= gap)
                    std::swap(list[b], list[b - gap]);
            }
        }
    }
    return list;
}

}  // namespace Utils

}  // namespace Vantor::Cubora
