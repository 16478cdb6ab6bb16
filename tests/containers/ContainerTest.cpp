#include "ContainerTest.h"
#include "player/building/IBuildManager.h"

namespace Vantor::Cubora {

void ContainerTest::Break(Vector3i cell) {
    Locator().GeneralBuildManager()->Dig(cell, &Player(), false);
    Ticks(2);
}

void ContainerTest::TravelTo(Vector3i cell) {
    StandAt(cell);
    Ticks(10);
    Until([] { return MissingChunks() == 0; });
    Ticks(2);
}

}  // namespace Vantor::Cubora
