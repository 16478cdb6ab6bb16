#pragma once
#include <cstdint>
#include <string>

namespace Vantor::Cubora {

// Asks for a page of a catalogue.
struct SharedEditModel {
    std::string Category;  // the name of a SharedWorldSortType; empty for the player's own
    std::string SearchString;
    int32_t PageStartIndex = 0, PageEndIndex = 0;  // from 1, both included
};

}  // namespace Vantor::Cubora
