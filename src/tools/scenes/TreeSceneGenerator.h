#pragma once
#include <array>
#include <atomic>
#include <mutex>

#include "engine/core/Component.h"
#include "engine/ui/Selectable.h"
#include "engine/ui/Text.h"
#include "tools/scenes/BlockArray.h"

namespace Vantor::Cubora {

class Chunk;

enum class TreeSide : int32_t { Footer = 0, Body = 1, Header = 2 };

// Notes what a developer builds, for three parts of a tree apart, and writes each as an array. Its template is
// "UI/Debug/TreeScene".
class TreeSceneGenerator : public Engine::Component {
public:
    static constexpr int Sides = 3;

    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;

    // The part that blocks belong to from now on.
    std::atomic<TreeSide> Dict{TreeSide::Footer};
    // Throws for any other part.
    std::string GetBlocks(TreeSide side) const;

private:
    void OnBlockChanged(Chunk* chunk, const std::vector<Vector3i>& positions);
    void ShowState();
    void Write();

    mutable std::mutex _lock;  // changes are told on workers
    std::array<BlockArray, Sides> _blocks;
    Engine::Ref<Engine::Button> _footer, _body, _header, _write;
    Engine::Ref<Engine::Text> _status;
};

}  // namespace Vantor::Cubora
