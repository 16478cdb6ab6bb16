/*
 * Checks that an item id with its data value survives the trip through bytes, and that it can be
 * built from tags and from a block.
 */
#include "items/RichItemId.h"

#include <gtest/gtest.h>

#include "common/nbt/NbtTag.h"
#include "shared/types/BlockData.h"
#include "shared/util/Errors.h"

using namespace Vantor::Cubora;
using enum ItemId;

TEST(RichItemId, KeepsItsStoredForm) {
    std::array<uint8_t, RichItemId::GetSerializedSize()> bytes;
    for (RichItemId id : {RichItemId{ItemId(-2), 7}, RichItemId{Stone, 3}}) {
        EXPECT_EQ(id.Serialize(bytes, 0), 5);
        RichItemId read;
        EXPECT_EQ(RichItemId::Deserialize(bytes, 0, read), 5);
        EXPECT_EQ(read, id);
    }
    // Holds what the last round of the loop wrote, so Stone must stay last in the list.
    EXPECT_EQ(bytes, (std::array<uint8_t, 5>{0, 0, 0, 1, 3}));
}

TEST(RichItemId, IsReadFromTags) {
    NbtCompound tags;
    // 0x10023 is 65571; its low 16 bits are 0x23, which is 35, the id of Wool. Without the "D" tag
    // the compound is refused.
    tags.Add("ID", int32_t{0x10023});
    EXPECT_THROW(RichItemId{tags}, FormatError);
    tags.Add("D", uint8_t{14});
    EXPECT_EQ(RichItemId(tags).ToString(), "Wool/14") << "only the low half of the id counts";
}

TEST(RichItemId, SeesThroughABlueprint) {
    BlockData cell(Wool, 14);
    cell.SetIsBlueprint(true);
    EXPECT_EQ(RichItemId(cell), RichItemId(Wool, 14));
}
