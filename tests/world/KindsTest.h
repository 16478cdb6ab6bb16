#pragma once
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "TestWorld.h"
#include "support/TestPanels.h"

namespace Vantor::Cubora {

// Four empty chunks as the world being played, with everything that a block may call.
struct KindsTest : testing::Test, TestGame {
    using Id = ItemId;
    static constexpr Vector3i Ground{4, 10, 4}, Above{4, 11, 4}, North{4, 11, 5};

    KindsTest() { SetInstance(this); }
    ~KindsTest() override { SetInstance(nullptr); }

    // As blueprints and commands do.
    bool BuildForNobody(Vector3i position, const BlockData& cell, std::shared_ptr<ITileEntity> tileEntity = nullptr) {
        return InnerBlockOf(cell).Build({.BlockToBuild = cell,
                                         .Position = Blocks.GetBlockDataPosition(position, false),
                                         .Container = *this,
                                         .EntityName = "given name",
                                         .TileEntity = std::move(tileEntity)},
                                        SendsChanges);
    }

    TestPanels Panels;
};

}  // namespace Vantor::Cubora
