#include "network/sharing/ProgressControllerBase.h"

#include <fmt/format.h>
#include <algorithm>
#include <iterator>
#include <sstream>
#include <vector>

#include "engine/platform/Preferences.h"
#include "engine/text/LowerCase.h"
#include "frame/DebugVantor.h"

namespace Vantor::Cubora {

namespace Preferences = Engine::Preferences;

namespace {

struct Place {
    std::string id, category;
};

std::vector<std::string> WordsOf(const std::string& text) {
    std::istringstream stream(text);
    return {std::istream_iterator<std::string>(stream), {}};
}

// Categories without an id are left out.
std::vector<Place> PlacesOf(const std::string& id, const std::string& category) {
    const std::vector<std::string> ids = WordsOf(id), categories = WordsOf(category);
    std::vector<Place> places;
    for (size_t i = 0; i < std::min(ids.size(), categories.size()); i++) places.push_back({ids[i], categories[i]});
    return places;
}

}  // namespace

std::string ProgressControllerBase::Key(const char* kind, const std::string& subject) const {
    return fmt::format("{}.{}.{}", _keyPrefix, kind, Engine::LowerCase(subject));
}

bool ProgressControllerBase::CheckProgress(const std::string& id, const std::string& category) const {
    return std::ranges::any_of(PlacesOf(id, category), [&](const Place& place) {
        return place.id <= Preferences::GetText(Key("Progress", place.category));
    });
}

void ProgressControllerBase::UpdateProgress(const std::string& id, const std::string& category) {
    for (const Place& place : PlacesOf(id, category))
        if (!CheckProgress(place.id, place.category)) Preferences::SetText(Key("Progress", place.category), place.id);
    Preferences::Save();
}

void ProgressControllerBase::TryObligateToUpdateProgress(const std::string& id, const std::string& category,
                                                         bool free) {
    if (id.empty() || category.empty()) return DebugVantor::LogWarning("id or category is empty");
    if (IsObligatedBefore(id, category)) return;
    for (const Place& place : PlacesOf(id, category)) {
        Preferences::SetInt(Key("Obligated", place.category), 1);
        Preferences::SetInt(Key("ObligatedId", place.category), free);
        Preferences::SetText(Key("ProgressIdToObligate", place.category), place.id);
    }
    Preferences::Save();
}

bool ProgressControllerBase::IsObligatedBefore(const std::string& id, const std::string& category) const {
    return std::ranges::any_of(PlacesOf(id, category), [&](const Place& place) {
        return Preferences::GetInt(Key("ObligatedOnce", place.category + ":" + place.id)) == 1;
    });
}

bool ProgressControllerBase::IsFreeObligatedBefore(const std::string& category) const {
    return std::ranges::any_of(
        WordsOf(category), [&](const std::string& one) { return Preferences::GetInt(Key("FreeObligated", one)) == 1; });
}

}  // namespace Vantor::Cubora
