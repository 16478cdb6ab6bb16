#pragma once
#include <functional>
#include <vector>

#include "frame/panels/PanelOptions.h"
#include "frame/panels/PanelType.h"

namespace Vantor::Cubora {

// How a kind of panel is opened to be checked, drawn and timed.
struct PanelCase {
    enum class Place { Menu, World };

    PanelType Type;
    Place In;
    std::function<PanelOptionsPtr()> Options = [] { return nullptr; };
};

// A row for each kind that has a template, but for those that only appear inside another panel.
const std::vector<PanelCase>& EveryPanel();

}  // namespace Vantor::Cubora
