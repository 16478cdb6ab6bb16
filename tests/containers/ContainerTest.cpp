#include "ContainerTest.h"
#include "player/building/IBuildManager.h"

namespace Vantor::Cubora {

void ContainerTest::Break(Vector3i cell) {
    Locator().GeneralBuildManager()->Dig(cell, &Player(), false);
    Ticks(2);
}

int ContainerTest::Lying(ItemId id) {
    int count = 0;
    for (const auto& item : Locator().DropManager()->Items()) count += item->ItemId == id ? item->StackCount() : 0;
    return count;
}

void ContainerTest::TravelTo(Vector3i cell) {
    StandAt(cell);
    Ticks(10);
    Until([] { return MissingChunks() == 0; });
    Ticks(2);
}

}  // namespace Vantor::Cubora
