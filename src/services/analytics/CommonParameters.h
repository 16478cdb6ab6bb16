#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "services/analytics/AnalyticsEvent.h"

namespace Vantor::Cubora {
struct GameData;
}

// The parameters of the mobile analytics that fill themselves: "Game_Type", "World_Id", "World_Type", "World_Name" and
// "Scene_Name".
namespace Vantor::Cubora::CommonParameters {

// As SendAnalyticsEvent, but of this world instead of the one being played, which may be none.
void SendOf(const GameData* world, std::string name, std::string_view layout,
            std::initializer_list<AnalyticsValue> values);

// The catalogue's id of a shared world or blueprint.
std::optional<int64_t> ParseId(const std::string& text);

}  // namespace Vantor::Cubora::CommonParameters
