/*
 * Lists the cells of a box by stepping from its low corner, so a zero or negative side gives an
 * empty list.
 */
#include "entities/Boxes.h"

#include "common/Utils.h"

namespace Vantor::Cubora {

std::vector<Vector3i> Helper::GetBox(Vector3i center, Vector3i size) {
    Vector3i corner = center - Utils::ToV3i(Utils::ToV3(size) * 0.5f);
    std::vector<Vector3i> cells;
    for (int i = 0; i < size.x; i++) {
        for (int j = 0; j < size.y; j++) {
            for (int k = 0; k < size.z; k++) cells.push_back(corner + Vector3i(i, j, k));
        }
    }
    return cells;
}

}  // namespace Vantor::Cubora
