#include "world/blocks/kinds/KindTable.h"

namespace Vantor::Cubora {

namespace {

using namespace KindTable;

// clang-format off
constexpr BlockKind Kinds[] = {
    {ItemId::Painting, Thin({.IsCollider = false, .BlockType = Shape::Painting, .SubMeshId = SubmeshID::Painting, .IsLikeVines = true, .MaxDecorId = 16, .Hardness = 0})},
};
// clang-format on

}  // namespace

std::span<const BlockKind> PaintingBlocks() {
    return Kinds;
}

}  // namespace Vantor::Cubora
