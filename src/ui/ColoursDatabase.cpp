/*
 * Searches the list from the front, so the first of several entries for a type counts.
 */
#include "ui/ColoursDatabase.h"

namespace Vantor::Cubora {

Engine::Color ColoursDatabase::Find(ColourType type) const {
    auto found = std::ranges::find(Colours, type, &ColourData::ColourType);
    return found == Colours.end() ? Engine::Color::Clear : found->Color;
}

}  // namespace Vantor::Cubora
