/*
 * Checks which pictures fit a wall, where a painting may hang, and how its cells are built and
 * removed together. PaintingController picks a picture at random from those that fit, so the
 * fixture draws many times and collects the set. Building or removing starts from any one part,
 * whose Face and AdditionalData lead to the rest of the rectangle.
 */
#include "KindsTest.h"

using namespace Vantor::Cubora;
using testing::ElementsAre;

namespace {

struct PaintingTest : KindsTest {
    // The pictures that come out for the wall to the north of Above.
    std::set<int> Pictures() {
        std::set<int> seen;
        // The draws must be enough for each fitting picture to turn up; with 16 equally likely
        // ones, 2000 draws practically never miss any.
        for (int i = 0; i < 2000; ++i) {
            uint8_t picture = 0;
            Vector2i size = PaintingController().GetPaintingSize(Direction::South, Above, picture);
            EXPECT_EQ(size, PaintingController::GetSize(picture));
            seen.insert(picture);
        }
        return seen;
    }
    // The wall grows to the east and upwards from North, so it lies behind a painting whose lower
    // left part is at Above.
    void Wall(int width, int height) {
        for (int x = 0; x < width; ++x)
            for (int y = 0; y < height; ++y) Blocks.Put(North + Vector3i(x, y, 0), Id::Stone);
    }
};

}  // namespace

TEST_F(PaintingTest, FitsTheFreeWall) {
    // Starting from 9 shows that the call resets the number to 0 when nothing fits.
    uint8_t picture = 9;
    EXPECT_EQ(PaintingController().GetPaintingSize(Direction::South, Above, picture), Vector2i(-1, -1));
    EXPECT_EQ(picture, 0);
    Wall(3, 1);
    EXPECT_THAT(Pictures(), ElementsAre(0, 1, 2, 3, 4, 5));
    Wall(4, 4);
    EXPECT_EQ(Pictures().size(), 16u);
    // The torch is in front of the wall, in the painting's own layer. Pictures that would cover
    // this cell drop out, which leaves 11 of 16.
    Blocks.Put(Above + Vector3i(2, 1, 0), Id::Torch);
    EXPECT_THAT(Pictures(), ElementsAre(0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10));
}

TEST_F(PaintingTest, HangsOnlyOnPlainWalls) {
    Blocks.Put(Ground, Id::Stone);
    EXPECT_FALSE(Place(Above, Id::Painting));
    for (Id wall : {Id::Air, Id::Torch, Id::Chest, Id::Stone}) {
        Blocks.Put(North, wall);
        EXPECT_EQ(Place(Above, Id::Painting, 0, Direction::North), wall == Id::Stone) << NameOf(wall);
    }
}

TEST_F(PaintingTest, IsBuiltAndRemovedFromAnyPartOnEveryWall) {
    // The part in column 2 and row 1 of 4 by 3, across the borders of chunks.
    const Vector3i cell(0, 20, 0);
    // The second value points to the right as seen by someone looking at the painting: facing a
    // South painting means looking north, with east on the right.
    for (auto [face, toRight] : {std::pair{Direction::South, Vector3i::Right},
                                 {Direction::East, Vector3i::Forward},
                                 {Direction::North, Vector3i::Left},
                                 {Direction::West, Vector3i::Back}}) {
        SCOPED_TRACE(NameOf(face));
        const Direction wall = BlockHelper::Inverse(face);
        // Parts are numbered up each column: column * height + row. Here that is 2 * 3 + 1 = 7,
        // and the part one to the right and one up is 3 * 3 + 2 = 11.
        const BlockData part({.ItemId = Id::Painting,
                              .DecorId = 12,
                              .Height = 1,
                              .Width = 1,
                              .Face = face,
                              .Overlay = wall,
                              .AdditionalData = 7});
        const Vector3i start = cell - toRight - toRight - Vector3i::Up,
                       support = cell + BlockHelper::GetVectorFromDirection(wall);
        // Stone is put behind the given part alone, and that is enough to build all twelve.
        Blocks.Put(support, Id::Stone);
        EXPECT_TRUE(Build(cell, part));
        EXPECT_EQ(At(cell), part);
        EXPECT_EQ(At(cell + toRight + Vector3i::Up).AdditionalData(), 11);

        Blocks.Announced.clear();
        PaintingController().Remove(Blocks.GetBlockDataPosition(cell, false), part);
        ASSERT_EQ(Blocks.Announced.size(), 12u);
        EXPECT_EQ(Blocks.Announced[0].Position, start);
        // Removal runs along the row first, unlike the numbering of the parts, which runs up the
        // column.
        EXPECT_EQ(Blocks.Announced[1].Position, start + toRight);
        Blocks.Put(support, Id::Air);
    }
}

TEST_F(PaintingTest, LeavesOtherBlocksInItsRectangleAlone) {
    const Vector3i right = Above + Vector3i::Right, corner = right + Vector3i::Up;
    Wall(2, 1);
    const BlockData part({.ItemId = Id::Painting,
                          .DecorId = 8,
                          .Height = 1,
                          .Width = 1,
                          .Face = Direction::South,
                          .Overlay = Direction::North,
                          .AdditionalData = 2});
    // The chest takes the place of part 3 in this 2 by 2 painting. The other three parts are still
    // built, and removal has to step round the chest again.
    Blocks.Put(corner, Id::Chest);
    EXPECT_TRUE(Build(right, part));
    EXPECT_EQ(At(right), part);
    EXPECT_EQ(At(Above).AdditionalData(), 0);
    EXPECT_EQ(At(Above + Vector3i::Up).AdditionalData(), 1);
    EXPECT_EQ(At(corner).ItemId(), Id::Chest);
    EXPECT_FALSE(Build(right, part));

    PaintingController().Remove(Blocks.GetBlockDataPosition(right, false), part);
    for (Vector3i cell : {Above, right, Above + Vector3i::Up}) EXPECT_EQ(At(cell), BlockDatas::AirBlock);
    EXPECT_EQ(At(corner).ItemId(), Id::Chest);
}
