#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "shared/util/EnumNames.h"

namespace Vantor::Cubora {

// The value of a parameter: a text, a whole number or a real one. Enumerations travel by name. A parameter without a
// value is left out of its event.
struct AnalyticsValue {
    std::variant<std::monostate, std::string, int64_t, double> held;

    AnalyticsValue() = default;
    AnalyticsValue(std::string text) : held(std::move(text)) {}
    AnalyticsValue(const char* text) : held(std::string(text)) {}
    AnalyticsValue(double real) : held(real) {}
    template <class N>
    requires std::is_integral_v<N> AnalyticsValue(N number) : held(int64_t(number)) {}
    template <class E>
    requires std::is_enum_v<E> AnalyticsValue(E member) : held(Orbweave::ToString(member)) {}

    bool Absent() const { return held.index() == 0; }
};

struct AnalyticsParameter {
    std::string_view name;
    AnalyticsValue value;
};
using AnalyticsParameters = std::vector<AnalyticsParameter>;

// Sends an event whose parameters are named by a layout, "Game_Type Quest_Id": those that tell of the world being
// played fill themselves, the others take the values in order. Layouts are literals.
void SendAnalyticsEvent(std::string name, std::string_view layout, std::initializer_list<AnalyticsValue> values = {});

// A row in the catalogue of FirebaseAnalyticsController; it is called like a function.
template <class... Args>
struct AnalyticsEvent {
    const char *name, *layout;
    void operator()(const Args&... args) const { SendAnalyticsEvent(name, layout, {AnalyticsValue(args)...}); }
};

}  // namespace Vantor::Cubora
