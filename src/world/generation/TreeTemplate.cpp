/*
 * Turns the text of a tree into a grid of cells and answers where its trunk stands and how it
 * looks when turned. Read sizes the grid from the first layer and its first row, then fills it
 * through Put, and RotateTree builds turned copies the same way, so the bounds check in Put guards
 * both.
 */
#include "world/generation/TreeTemplate.h"

#include <iterator>
#include <sstream>

namespace Vantor::Cubora {

static ItemId IdOf(char letter) {
    switch (letter) {
        case 'W': return ItemId::Wood;
        case 'L': return ItemId::Leaves;
        case 'V': return ItemId::Vines;
        default: return ItemId::Air;
    }
}

// Each line is a layer and blanks part its rows: "WL LL" is one layer with two rows of x and two
// cells of z. Empty text throws at the first at().
TreeTemplate TreeTemplate::Read(const char* text) {
    std::vector<std::vector<std::string>> layers;
    std::istringstream lines(text);
    for (std::string line; std::getline(lines, line);) {
        std::istringstream rows(line);
        layers.emplace_back(std::istream_iterator<std::string>(rows), std::istream_iterator<std::string>());
    }
    TreeTemplate tree({int(layers.at(0).size()), int(layers.size()), int(layers[0].at(0).size())});
    // A later row or layer that is shorter than the first throws here; what is longer is ignored.
    tree.ForEach(
        [&](Vector3i at, ItemId) { tree.Put(at, IdOf(layers[size_t(at.y)].at(size_t(at.x)).at(size_t(at.z)))); });
    return tree;
}

bool TreeTemplate::Holds(Vector3i place) const {
    return place.x >= 0 && place.x < _size.x && place.y >= 0 && place.y < _size.y && place.z >= 0 && place.z < _size.z;
}

void TreeTemplate::Put(Vector3i place, ItemId id) {
    if (!Holds(place)) throw std::out_of_range("No cell of the tree: " + place.ToString());
    _cells[Index(place)] = id;
}

// With the first log at (2, 0, 1) the result is (-2, 0, -1), which added to the trunk's place
// gives the corner.
Vector3i TreeTemplate::GetOffset() const {
    for (int x = 0; x < _size.x; x++)
        for (int z = 0; z < _size.z; z++)
            if (At({x, 0, z}) == ItemId::Wood) return {-x, 0, -z};
    throw std::runtime_error("No trunk wooden found");
}

TreeTemplate TreeTemplate::RotateTree(int times) const {
    if (times % 4 == 0) return *this;
    TreeTemplate turned({_size.z, _size.y, _size.x});
    // With a z size of 2, the cell (2, 0, 0) goes to (1, 0, 2).
    ForEach([&](Vector3i at, ItemId id) { turned.Put({_size.z - 1 - at.z, at.y, at.x}, id); });
    // The mask also brings negative turns into 0 to 3: -1 becomes 3, so one turn is done here and
    // two are left.
    return turned.RotateTree((times & 3) - 1);
}

}  // namespace Vantor::Cubora
