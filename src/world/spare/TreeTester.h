#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include <string>

#include "engine/core/Component.h"
#include "engine/core/SceneObject.h"
#include "world/generation/TreeTemplate.h"

namespace Vantor::Cubora {

// For those who make trees: builds one around its own place, a cube for each block and an outline for each free cell.
class TreeTester : public Engine::Component {
public:
    // A piece of a tree, and the way from the foot of the trunk to its corner.
    struct Part {
        TreeTemplate Blocks;
        Vector3i Offset;
    };

    TreeTester();
    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override { DrawBlocks(ntree, _rotationTimes); }

    void DrawBlocks(const TreeTemplate& blocks, int times);
    // These log a tree as source text and return that; the second one without so many cells at either end.
    static std::string PrintBlocksMatrix(const TreeTemplate& blocks) { return PrintBlocksCutMatrix(blocks, {}, {}); }
    static std::string PrintBlocksCutMatrix(const TreeTemplate& blocks, Vector3i low, Vector3i high);
    // These print, draw and return a square tree with its trunk in the middle.
    TreeTemplate MergeAndPrintTreeArrays(const Part& body, const Part& header);
    Part CreateRotatableTree(const TreeTemplate& blocks);

    Engine::Ref<Engine::SceneObject> Cube;
    Part Footer, Body, Header;
    TreeTemplate ntree, newTree, cutTree;

private:
    void DrawOutline(Vector3i cell, Engine::Color colour);

    int _rotationTimes = 0;
};

}  // namespace Vantor::Cubora
