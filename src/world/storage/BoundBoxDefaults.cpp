/*
 * Works out boxes as a centre and half sizes, with the cell reaching from -0.5 to 0.5 on each
 * axis. A part of size s touches a side when its centre lies 0.5 - s / 2 away from the middle.
 */
#include "world/storage/BoundBoxDefaults.h"

#include "common/Vector3Extension.h"

namespace Vantor::Cubora::BoundBoxDefaults {

Engine::Box SlabLikeBounds(SlabType slabType, float height, uint8_t additionalData) {
    // For a height of 0.5 this is -0.25, and the box fills -0.5 to 0; negated, it fills 0 to 0.5.
    float onFloor = height / 2 - 0.5f;
    bool isUpper = slabType == SlabType::Up && additionalData != 2;
    return {{0, isUpper ? -onFloor : onFloor, 0}, {0.5f, height / 2, 0.5f}};
}

Engine::Box NonCubeBounds(float width, float height, Direction overlayDirection) {
    float onFloor = height / 2 - 0.5f, toSide = 0.5f - width / 2;
    switch (overlayDirection) {
        case Direction::South: return {{0, onFloor, -toSide}, {0.5f, height / 2, width / 2}};
        case Direction::North: return {{0, onFloor, toSide}, {0.5f, height / 2, width / 2}};
        case Direction::East: return {{toSide, onFloor, 0}, {width / 2, height / 2, 0.5f}};
        case Direction::West: return {{-toSide, onFloor, 0}, {width / 2, height / 2, 0.5f}};
        case Direction::Up: return {{0, -onFloor, 0}, {0.5f, height / 2, 0.5f}};
        default: return {{0, onFloor, 0}, {0.5f, height / 2, 0.5f}};
    }
}

Engine::Box ButtonBounds(Direction overlayDirection) {
    bool alongZ = overlayDirection == Direction::East || overlayDirection == Direction::West;
    Engine::Vector3 size = alongZ ? Engine::Vector3(0.2f, 0.2f, 0.325f) : Engine::Vector3(0.325f, 0.2f, 0.2f);
    // The centre at 0.4 and half the thickness, 0.1, make the button end at the cell's side.
    return {Utils::ToV3(Utils::ToV3i(overlayDirection)) * 0.4f, size * 0.5f};
}

}  // namespace Vantor::Cubora::BoundBoxDefaults
