/*
 * Steps through the world's cells by arithmetic on one index, which holds z in bits 0 to 3, x in
 * bits 4 to 7 and y above them. A step within the chunk changes only the index; one over a side
 * wraps x or z and goes through EnterChunk, which moves the chunk position and swaps the chunk.
 * Index and position are kept up without a chunk as well, so that a later crossing can find land
 * again.
 */
#include "world/storage/VoxelPtr.h"

#include <algorithm>

#include "common/Utils.h"
#include "engine/core/Object.h"
#include "frame/services/IServiceLocator.h"
#include "shared/types/BlockDatas.h"
#include "world/blocks/BlockHelper.h"
#include "world/blocks/BlockSet.h"
#include "world/storage/Chunk.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

constexpr int XBits = 0xF0, ZBits = 0x0F;
constexpr int XStep = 16, YStep = 256, ZStep = 1;
constexpr int Top = Chunk::SIZE_Y - 1;

int IndexOf(Vector3i worldPos) {
    constexpr int Highest = INT32_MAX / YStep;  // whose index still fits
    // The mask wraps negative positions too: x = -1 gives 15. A height above the chunk stays in
    // the index, which is how IsInChunk tells it apart and BlockData comes to answer air.
    return Utils::XyzToIndex(worldPos.x & 15, std::clamp(worldPos.y, 0, Highest), worldPos.z & 15);
}

bool IsInChunk(int index) {
    return index >= 0 && index < Chunk::BLOCKS_COUNT;
}

}  // namespace

VoxelPtr::VoxelPtr(Cubora::Chunk& chunk, int index) : _chunk(&chunk), _index(index), _chunkPos(chunk.WorldPos().Pos) {}

VoxelPtr::VoxelPtr(IServiceLocator& container, Vector3i worldPos)
    : VoxelPtr(container.World()->GetChunk(worldPos), worldPos) {}

VoxelPtr::VoxelPtr(Cubora::Chunk* chunk, Vector3i worldPos)
    : _chunk(chunk), _index(IndexOf(worldPos)), _chunkPos(BlockHelper::WorldToChunkPosition(worldPos)) {}

Vector3i VoxelPtr::WorldPos() const {
    return _chunk ? LocalPos() + _chunk->WorldPos().Pos : Vector3i();
}

Orbweave::BlockData VoxelPtr::BlockData() const {
    if (!_chunk) return BlockDatas::VoidBlock;
    return IsInChunk(_index) ? _chunk->GetBlockUnsafe(_index) : BlockDatas::AirBlock;
}

LightData VoxelPtr::GetLightData() const {
    return IsInChunk(_index) ? Engine::Need(_chunk).GetLightData(_index) : LightData(0xFF);
}

bool VoxelPtr::IsCollider() const {
    return BlockOf(BlockData()).IsCollider();
}

bool VoxelPtr::IsChunkRendered() const {
    return _chunk && _chunk->IsRendered();
}

void VoxelPtr::EnterChunk(Vector2i step, Cubora::Chunk* (Cubora::Chunk::*neighbour)() const) {
    // The position moves even if the neighbour turns out to be missing, because the next crossing
    // looks up the world with it.
    _chunkPos += step * Cubora::Chunk::SIZE_X;
    if (_chunk) {
        _chunk = (_chunk->*neighbour)();
        return;
    }
    IServiceLocator* locator = IServiceLocator::Instance();
    IWorld* world = locator ? locator->World() : nullptr;
    if (world) _chunk = world->GetChunk(_chunkPos);
}

void VoxelPtr::GoRight() {
    if ((_index & XBits) != XBits) {
        _index += XStep;
    } else {
        // From x = 15 the pointer comes to x = 0 of the next chunk, with y and z untouched.
        _index &= ~XBits;
        EnterChunk(Vector2i::Right, &Cubora::Chunk::RightNeighbor);
    }
}
void VoxelPtr::GoLeft() {
    if (_index & XBits) {
        _index -= XStep;
    } else {
        _index |= XBits;
        EnterChunk(Vector2i::Left, &Cubora::Chunk::LeftNeighbor);
    }
}
void VoxelPtr::GoForward() {
    if ((_index & ZBits) != ZBits) {
        _index += ZStep;
    } else {
        _index &= ~ZBits;
        EnterChunk(Vector2i::Forward, &Cubora::Chunk::ForwardNeighbor);
    }
}
void VoxelPtr::GoBack() {
    if (_index & ZBits) {
        _index -= ZStep;
    } else {
        _index |= ZBits;
        EnterChunk(Vector2i::Back, &Cubora::Chunk::BackNeighbor);
    }
}
// Over the top only the chunk is dropped. The index keeps its height, and a sideways step into
// another chunk goes on from there.
void VoxelPtr::GoUp() {
    if (LocalY() < Top)
        _index += YStep;
    else
        _chunk = nullptr;
}
void VoxelPtr::GoDown() {
    if (LocalY() > 0)
        _index -= YStep;
    else
        _chunk = nullptr;
}

void VoxelPtr::GoToDirection(Vector3i direction) {
    auto go = [this](int steps, void (VoxelPtr::*up)(), void (VoxelPtr::*down)()) {
        for (; steps > 0; steps--) (this->*up)();
        for (; steps < 0; steps++) (this->*down)();
    };
    // The order matters at the edges: a chunk lost on the way up can be found again by a z step
    // that crosses into another one.
    go(direction.x, &VoxelPtr::GoRight, &VoxelPtr::GoLeft);
    go(direction.y, &VoxelPtr::GoUp, &VoxelPtr::GoDown);
    go(direction.z, &VoxelPtr::GoForward, &VoxelPtr::GoBack);
}

VoxelPtr VoxelPtr::GetToDirection(Vector3i direction) const {
    VoxelPtr moved = *this;
    moved.GoToDirection(direction);
    return moved;
}

void VoxelPtr::SetY(int y) {
    // Replaces the height bits alone; a pointer without a chunk stays without one.
    _index = (_index & (XBits | ZBits)) | std::clamp(y, 0, Top) * YStep;
}
void VoxelPtr::SetY(float y) {
    SetY(MathHelper::RoundToInt(y));
}

std::string VoxelPtr::ToString() const {
    return _chunk ? WorldPos().ToString() + " " + BlockData().ToString() : "Null";
}

}  // namespace Vantor::Cubora
