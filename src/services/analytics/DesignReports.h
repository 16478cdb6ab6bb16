#pragma once
#include <initializer_list>
#include <optional>
#include <string>

#include "services/analytics/ReportNames.h"
#include "shared/util/EnumNames.h"

namespace Vantor::Cubora {
class AssetBundleVariantType;
struct GameData;
}  // namespace Vantor::Cubora

// The kinds of row in the catalogue of GameAnalyticsController. A row is called like a function, from any thread.
namespace Vantor::Cubora::DesignReports {

// What stands for a value in an id.
std::string Word(const std::string& text);
std::string Word(int number);
std::string Word(bool truth);
std::string Word(const GameData& world);  // its game type
std::string Word(const AssetBundleVariantType& bundle);
template <class E>
requires std::is_enum_v<E> std::string Word(E value) {
    return Orbweave::ToString(value);
}

// The one road to the service; the words take the places "{0}", "{1}" ... of the id.
void Send(const std::string& id, std::initializer_list<std::string> words = {}, std::optional<float> value = {});

template <class... Args>
struct Plain {
    const char* id;
    void operator()(const Args&... args) const { Send(id, {Word(args)...}); }
};

// Its last argument is the report's value.
template <class... Args>
struct Counted {
    const char* id;
    void operator()(const Args&... args, int count) const { Send(id, {Word(args)...}, float(count)); }
};

// Tells a truth by one of two words.
struct Either {
    const char *id, *yes, *no;
    void operator()(bool truth) const { Send(id, {truth ? yes : no}); }
};

struct OfSkin {
    const char* id;
    void operator()(const std::string& skinName, bool isMale) const {
        Send(id, {isMale ? "male" : "female", skinName});
    }
};

struct SharedWorldMetric {
    WorldCategory category;
    WorldEvent event;
    std::optional<WorldSubEvent> subEvent;
    void operator()() const;
};

// Once for all game types and once for that being played.
void SendBlueprintMetric(BpCategory category, const std::string& event, const std::optional<std::string>& third = {});

struct BlueprintMetric {
    BpCategory category;
    BpEvent event;
    std::optional<BpSubEvent> subEvent;
    void operator()() const;
};

// Says nothing of a blueprint without an id.
struct BlueprintBuild {
    BpEvent event;
    void operator()(const std::string& id) const;
};

struct BlueprintDownload {
    BpCategory step;
    void operator()(const std::string& category, const std::string& id) const {
        SendBlueprintMetric(step, category, id);
    }
};

}  // namespace Vantor::Cubora::DesignReports
