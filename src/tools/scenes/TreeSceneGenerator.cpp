/*
 * Records block changes in the world into one of three tables and writes all three to a text file
 * on request. A button sets Dict, each later change goes to the table that Dict names, and Write
 * reads the tables back through GetBlocks. The lock guards the tables; Dict is atomic because the
 * buttons set it without that lock.
 */
#include "tools/scenes/TreeSceneGenerator.h"

#include <fmt/format.h>

#include <fstream>

#include "common/PathHelper.h"
#include "frame/services/IServiceLocator.h"
#include "world/blocks/BlockHelper.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(TreeSceneGenerator);

void TreeSceneGenerator::Fields(Engine::FieldList& fields) {
    fields("footer", _footer)("body", _body)("header", _header)("write", _write)("status", _status);
}

void TreeSceneGenerator::OnCreate() {
    const std::pair<Engine::Button*, TreeSide> choices[] = {
        {_footer.Get(), TreeSide::Footer}, {_body.Get(), TreeSide::Body}, {_header.Get(), TreeSide::Header}};
    // The capture copies the side, as the array of choices is gone once OnCreate returns.
    for (const auto& [button, side] : choices)
        button->clicked.Add(this, [this, side = side] {
            Dict = side;
            ShowState();
        });
    _write->clicked.Add(this, &TreeSceneGenerator::Write);
    ShowState();
    IServiceLocator::Current().World()->BlockChanged.Subscribe(
        this, [this](Chunk* chunk, const std::vector<Vector3i>& positions, const auto&, const auto&) {
            OnBlockChanged(chunk, positions);
        });
}

void TreeSceneGenerator::OnBlockChanged(Chunk* chunk, const std::vector<Vector3i>& positions) {
    std::lock_guard lock(_lock);
    // Read once, so the whole batch goes to one part even if a button is pressed meanwhile.
    auto& cells = _blocks[static_cast<size_t>(Dict.load())].Cells;
    for (const Vector3i position : positions) {
        const ItemId kind = chunk->GetBlockId(BlockHelper::WorldToBlockArrayPos(position));
        // A position first seen as Air is stored as Air; one noted as a block and then cleared
        // loses its entry.
        const auto [cell, isNew] = cells.emplace(position, kind);
        if (isNew) continue;
        if (kind == ItemId::Air)
            cells.erase(cell);
        else
            cell->second = kind;
    }
}

std::string TreeSceneGenerator::GetBlocks(TreeSide side) const {
    std::lock_guard lock(_lock);
    return _blocks.at(static_cast<size_t>(side)).Text();
}

void TreeSceneGenerator::ShowState() {
    // In the order of TreeSide's values, which index it.
    constexpr const char* Names[Sides] = {"footer", "body", "header"};
    _status->SetText(fmt::format("What you build now belongs to the {}", Names[static_cast<int>(Dict.load())]));
}

void TreeSceneGenerator::Write() {
    const std::string path = PathHelper::ApplicationPersistentDataPath() + "/tree.txt";
    std::ofstream file(path);
    for (const TreeSide side : {TreeSide::Footer, TreeSide::Body, TreeSide::Header}) file << GetBlocks(side) << '\n';
    // A failed open or write leaves the stream in a failed state, which shows here.
    _status->SetText(file.flush() ? "Footer, body and header are in " + path : "Can't write " + path);
}

}  // namespace Vantor::Cubora
