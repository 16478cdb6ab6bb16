/*
 * Turns typed arguments into words, puts them into the id of a design event and hands the finished
 * text to GameAnalyticsService. The metric rows join their parts into one text, "category: event:
 * sub-event", and pass it to Send, which does nothing without a service. The blueprint rows share
 * SendBlueprintMetric, so their ids keep one form.
 */
#include "services/analytics/DesignReports.h"

#include <fmt/args.h>
#include <fmt/format.h>

#include "common/bundles/AssetBundleType.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "services/analytics/Classifiers.h"
#include "services/analytics/ReportedTypes.h"
#include "services/outside/AnalyticsServices.h"

namespace Vantor::Cubora::DesignReports {

std::string Word(const std::string& text) {
    return text;
}

std::string Word(int number) {
    return std::to_string(number);
}

std::string Word(bool truth) {
    return truth ? "True" : "False";
}

std::string Word(const GameData& world) {
    return Word(Utils::ToGameTypeExt(world));
}

std::string Word(const AssetBundleVariantType& bundle) {
    return bundle.ToString();
}

void Send(const std::string& id, std::initializer_list<std::string> words, std::optional<float> value) {
    if (!GameAnalyticsService::Exists()) return;
    fmt::dynamic_format_arg_store<fmt::format_context> places;
    for (const std::string& word : words) places.push_back(word);
    // The id is filled in before the hop to the main thread, so the task owns its text and needs
    // nothing of the caller's.
    InvokeInMainThread(
        [text = fmt::vformat(id, places), value] { GameAnalyticsService::Get().NewDesignEvent(text, value); }, true);
}

void SharedWorldMetric::operator()() const {
    const std::string metric = Word(category) + ": " + Word(event) + (subEvent ? ": " + Word(*subEvent) : "");
    Send("Shared world: {0}", {metric}, 1);
    // A metric without a sub-event passes this test too, since an empty optional differs from
    // Failure; a failure is told only under the first id.
    if (subEvent != WorldSubEvent::Failure) Send("Shared world SUM: {0}", {metric}, 1);
}

void SendBlueprintMetric(BpCategory category, const std::string& event, const std::optional<std::string>& third) {
    constexpr const char* Id = "Blueprints 2.0 SUM: {0}: {1}";
    const std::string metric = Word(category) + ": " + event + (third ? ": " + *third : "");
    Send(Id, {"All", metric}, 1);
    // Without a current game only the "All" report goes out.
    if (const GameData* game = Reported::CurrentGame()) Send(Id, {"SP_" + Word(*game), metric}, 1);
}

void BlueprintMetric::operator()() const {
    SendBlueprintMetric(category, Word(event), subEvent ? std::optional(Word(*subEvent)) : std::nullopt);
}

void BlueprintBuild::operator()(const std::string& id) const {
    if (!id.empty()) SendBlueprintMetric(BpCategory::Place, Word(event), id);
}

}  // namespace Vantor::Cubora::DesignReports
