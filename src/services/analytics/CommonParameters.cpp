/*
 * Turns a layout and a list of values into named parameters and passes them to
 * FirebaseAnalyticsController. SendOf walks the layout word by word: names known to CommonValue
 * are read from the world or the locator, the rest use up the values in order, and a mismatch
 * throws before anything is sent. SendAnalyticsEvent does the same for the world being played.
 */
#include "services/analytics/CommonParameters.h"

#include <charconv>
#include <stdexcept>

#include "common/PathHelper.h"
#include "frame/records/Constants.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "services/FirebaseAnalyticsController.h"
#include "services/analytics/Classifiers.h"

namespace Vantor::Cubora {

namespace {
// A world that isn't shared is 0. A shared one whose id isn't a number gives no value, so it can't
// be mistaken for 0.
AnalyticsValue ReportedWorldId(const WorldData& world) {
    if (!world.SharedInfo.IsShared()) return 0;
    const std::optional<int64_t> id = CommonParameters::ParseId(world.SharedInfo.UniqeId);
    return id ? AnalyticsValue(*id) : AnalyticsValue();
}

// What players call their own worlds stays on their device.
AnalyticsValue ReportedWorldName(const WorldData& world) {
    return world.SharedInfo.IsShared() ? PureWorldNameHelper::GetPureWorldName(world) : "CustomName";
}

AnalyticsValue ReportedScene() {
    const IServiceLocator* locator = IServiceLocator::Instance();
    if (locator && locator->GameInjected()) return Constants::SCENE_GAME_UI_TEMPLATE;
    return locator && locator->MenuInjected() ? Constants::SCENE_MAIN_MENU_TEMPLATE : AnalyticsValue();
}

constexpr std::pair<std::string_view, AnalyticsValue (*)(const WorldData&)> WorldParameters[] = {
    {"Game_Type", [](const WorldData& world) { return AnalyticsValue(Reported::GetGameType(world)); }},
    {"World_Id", ReportedWorldId},
    {"World_Type", [](const WorldData& world) { return AnalyticsValue(world.WorldType); }},
    {"World_Name", ReportedWorldName},
};

// Nothing for a parameter that doesn't fill itself.
std::optional<AnalyticsValue> CommonValue(std::string_view name, const GameData* game) {
    // The scene comes from the locator and not from the world, so it can be filled even when game
    // is null.
    if (name == "Scene_Name") return ReportedScene();
    for (const auto& [common, read] : WorldParameters) {
        // Absent is not the same as nullopt: the name is known but there is no world, so SendOf
        // doesn't spend one of the caller's values on it.
        if (name == common) return game ? read(game->WorldData) : AnalyticsValue();
    }
    return std::nullopt;
}
}  // namespace

void CommonParameters::SendOf(const GameData* world, std::string name, std::string_view layout,
                              std::initializer_list<AnalyticsValue> values) {
    AnalyticsParameters parameters;
    auto next = values.begin();
    for (size_t start = 0; start < layout.size();) {
        // For the last word find gives npos, and substr cuts the oversized length at the end of
        // the layout.
        const std::string_view word = layout.substr(start, layout.find(' ', start) - start);
        start += word.size() + 1;
        std::optional<AnalyticsValue> common = CommonValue(word, world);
        if (!common && next == values.end()) throw std::runtime_error("Too few values for the event " + name);
        // The name is a view into the layout and not a copy, and the event may be logged later on
        // a worker, so the layout's text must outlive this call.
        parameters.push_back({word, common ? std::move(*common) : *next++});
    }
    // With "Game_Type Quest_Id" and one value, Game_Type fills itself and Quest_Id takes the
    // value; a second value would throw here.
    if (next != values.end()) throw std::runtime_error("Too many values for the event " + name);
    FirebaseAnalyticsController::Instance().SendEvent(std::move(name), std::move(parameters));
}

void SendAnalyticsEvent(std::string name, std::string_view layout, std::initializer_list<AnalyticsValue> values) {
    CommonParameters::SendOf(Reported::PlayedGame(), std::move(name), layout, values);
}

std::optional<int64_t> CommonParameters::ParseId(const std::string& text) {
    int64_t id = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), id);
    // The whole text must be a number that fits: "42" passes, while "42a", an empty text and an
    // overflow give nullopt.
    if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
    return id;
}

}  // namespace Vantor::Cubora
