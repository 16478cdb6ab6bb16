/*
 * Puts tree templates together, logs them as text and shows them in the scene. Parts carry an
 * offset from the foot of the trunk; CopyAroundMiddle uses it to lay them into a larger template
 * whose trunk is in the middle. DrawBlocks then turns a template and places its cells so that the
 * trunk's foot is at this object's position. Creation of the component draws `ntree` in this way.
 */
#include "world/spare/TreeTester.h"

#include <fmt/format.h>

#include "engine/core/Log.h"
#include "shared/util/EnumNames.h"
#include "tools/debug/DrawHelper.h"
#include "world/generation/TreeGenerator.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(TreeTester);

namespace {

#include "world/generation/TreeDrafts.inc"

constexpr float OutlineLife = 60;
constexpr Engine::Color Blue{0, 0, 1}, Red{1, 0, 0}, Yellow{1, 1, 0};

Engine::Vector3 ToFloats(Vector3i cell) {
    return {float(cell.x), float(cell.y), float(cell.z)};
}

TreeTemplate DarkOak(size_t index) {
    return TreeGenerator::TemplatesOf(SurfaceDecorativeItems::DarkOakTree).at(index);
}

Vector3i GetTrunkOffset(const TreeTemplate& blocks) {
    Vector3i offset = blocks.GetOffset();
    // Logs the middle of the x side beside the trunk's distance from the corner in x and z. In a
    // square tree with a centred trunk all three are equal.
    Engine::Log::Info(fmt::format("{0}|{1}|{2}", (blocks.Size().x - 1) / 2, -offset.x, -offset.z));
    return offset;
}

// Of a box that holds the part and has the trunk in its middle.
Vector3i GetDimensions(const TreeTester::Part& part) {
    // Mirrors the part's reach to the other side of the trunk. A length of 3 at offset 1 covers
    // cells 1 to 3, so the box goes from -3 to 3 and is 7 wide. Each result is odd, which gives
    // the box a true middle cell.
    auto width = [](int length, int offset) {
        if (offset >= 0) return 2 * (length + offset) - 1;
        return -2 * offset - 1 < length ? 2 * (length + offset) + 1 : 1 - 2 * offset;
    };
    Vector3i size = part.Blocks.Size();
    return {width(size.x, part.Offset.x), size.y + part.Offset.y, width(size.z, part.Offset.z)};
}

Vector3i MiddleOf(const TreeTemplate& tree) {
    return {(tree.Size().x - 1) / 2, 0, (tree.Size().z - 1) / 2};
}

void CopyAroundMiddle(const TreeTester::Part& part, TreeTemplate& tree) {
    part.Blocks.ForEach([&](Vector3i place, ItemId id) {
        // Air is skipped so that the free cells of one part don't clear blocks of a part copied
        // earlier.
        if (id != ItemId::Air) tree.Put(MiddleOf(tree) + part.Offset + place, id);
    });
}

}  // namespace

TreeTester::TreeTester()
    : Footer{TreeTemplate::Read("W"), {}},
      Body{TreeTemplate::Read("W\nW\nW\nW\nW\nW\nW"), {}},
      Header{TreeTemplate::Read(CrownTrees[0]), {-3, 7, -3}},
      ntree(DarkOak(4)),
      newTree(TreeTemplate::Read(DraftTrees[0])),
      cutTree(DarkOak(1)) {}

void TreeTester::Fields(Engine::FieldList& fields) {
    fields("cube", Cube)("rotationTimes", _rotationTimes);
}

// --- Drawing

void TreeTester::DrawBlocks(const TreeTemplate& blocks, int times) {
    TreeTemplate tree = blocks.RotateTree(times);
    // Asked of the turned tree, because turning moves the corner in relation to the trunk.
    Vector3i offset = GetTrunkOffset(tree);
    tree.ForEach([&](Vector3i place, ItemId id) {
        if (id == ItemId::Air) return DrawOutline(place + offset, Blue);
        Engine::Instantiate(Engine::Need(Cube.Get()), GetTransform().Position() + ToFloats(place + offset),
                            Engine::Quat::Identity, &GetTransform());
    });
}

void TreeTester::DrawOutline(Vector3i cell, Engine::Color colour) {
    const Engine::Vector3 middle = GetTransform().Position() + ToFloats(cell);
    DrawHelper::DrawBox({middle, {0.5f, 0.5f, 0.5f}}, colour, OutlineLife);
}

// --- Making trees

std::string TreeTester::PrintBlocksCutMatrix(const TreeTemplate& blocks, Vector3i low, Vector3i high) {
    // `low` and `high` are numbers of cells to leave out. A size of 7 with 1 and 2 prints cells 1
    // to 4.
    Vector3i end = blocks.Size() - high;
    std::string text = "{";
    for (int x = low.x; x < end.x; x++) {
        text += "{";
        for (int y = low.y; y < end.y; y++) {
            text += "{";
            for (int z = low.z; z < end.z; z++) text += "ItemId." + Orbweave::ToString(blocks.At({x, y, z})) + ",";
            text += "},";
        }
        text += "},";
    }
    // Closes the text inside the call, so the log and the returned string are the same.
    Engine::Log::Info(text += "}");
    return text;
}

TreeTemplate TreeTester::MergeAndPrintTreeArrays(const Part& body, const Part& header) {
    Vector3i a = GetDimensions(body), b = GetDimensions(header);
    // Both sizes are odd in x and z, so the larger one is too, and both trunks meet in the same
    // middle column.
    TreeTemplate tree({std::max(a.x, b.x), std::max(a.y, b.y), std::max(a.z, b.z)});
    Engine::Log::Info(tree.Size().ToString());
    CopyAroundMiddle(body, tree);
    // Copied second, so the header wins where both parts have a block.
    CopyAroundMiddle(header, tree);
    PrintBlocksMatrix(tree);
    DrawBlocks(tree, _rotationTimes);
    DrawOutline({}, Red);
    TreeTemplate turned = tree.RotateTree(_rotationTimes);
    // Red marks this object's place and yellow the middle of the turned tree's lowest layer. They
    // coincide if GetOffset finds the trunk in the middle.
    DrawOutline(MiddleOf(turned) + turned.GetOffset(), Yellow);
    return tree;
}

TreeTester::Part TreeTester::CreateRotatableTree(const TreeTemplate& blocks) {
    Part part{blocks, GetTrunkOffset(blocks)};
    Vector3i size = GetDimensions(part);
    // Equal sides keep the middle in place through quarter turns.
    int side = std::max(size.x, size.z);
    TreeTemplate tree({side, blocks.Size().y, side});
    CopyAroundMiddle(part, tree);
    PrintBlocksMatrix(tree);
    DrawBlocks(tree, 0);
    // The way from the middle back to the corner: a side of 7 gives -3.
    return {tree, {(1 - side) / 2, part.Offset.y, (1 - side) / 2}};
}

}  // namespace Vantor::Cubora
