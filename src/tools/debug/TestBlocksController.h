#pragma once
#include <array>

#include "engine/core/Component.h"
#include "engine/ui/Selectable.h"
#include "engine/ui/TextField.h"
#include "shared/types/BlockData.h"

namespace Vantor::Cubora {

using namespace Orbweave;

// Lays the kinds of blocks and their decors out in rows, on the column at the origin of a flat world; each press shows
// one more. Its template is "UI/Debug/TestBlocks".
class TestBlocksController : public Engine::Component {
public:
    static constexpr int Rows = 8, MostBlocks = Rows * Rows;

    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;

    // So many, from the first on; kinds in the order of their ids.
    static std::vector<BlockData> Variants(int first, int count);

private:
    void Bind(Engine::TextField& field, int32_t& number);
    void GenerateBlocks();

    int32_t _sIndex = 0, _eIndex = 1;  // the last one isn't shown
    std::array<int, MostBlocks> _heights{};
    Engine::Ref<Engine::TextField> _from, _to;
    Engine::Ref<Engine::Button> _generate;
};

}  // namespace Vantor::Cubora
