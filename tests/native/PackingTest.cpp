/*
 * Packs cells and bytes with the native packers, unpacks them again and checks that sound data
 * comes back unchanged while damaged data is refused. The helpers Pack and Unpack wrap the raw
 * calls with buffers of the right size, so that most tests handle whole vectors. Unpacking gives 0
 * on success and a negative number on refusal. Packed data starts with one byte and a four-byte
 * check number, and its content follows from byte 5.
 */
#include <gtest/gtest.h>

#include <thread>

#include "TestWorld.h"
#include "native/packing/CheckNumber.h"

using namespace TestWorld;

namespace {

using Bytes = std::vector<uint8_t>;

// Cells and light differ in nothing but their entries.
struct Packer {
    decltype(&PackBlockData) Pack;
    decltype(&UnpackBlockData) Unpack;
};
constexpr Packer Packers[] = {{PackBlockData, UnpackBlockData}, {PackBytes, UnpackBytes}};

Bytes Pack(const Packer& packer, const Bytes& raw) {
    // PackedCapacity is the upper bound for the given size; the packer returns the bytes it really
    // used, and the vector is cut to that.
    Bytes packed(PackedCapacity(uint32_t(raw.size()))), work(262'144);
    packed.resize(packer.Pack(raw.data(), 0, packed.data(), 0, uint32_t(raw.size()), work.data()));
    return packed;
}

// The size of raw tells the decoder how many bytes to expect, so the caller has to set it
// beforehand.
int Unpack(const Packer& packer, const Bytes& packed, Bytes& raw) {
    Bytes work(262'144);
    return packer.Unpack(packed.data(), 0, uint32_t(packed.size()), raw.data(), 0, uint32_t(raw.size()), work.data());
}

Bytes Terrain() {
    World world(1);
    BuildTerrain(world);
    auto* cells = reinterpret_cast<const uint8_t*>(world.At(0, 0)->Cells.data());
    // Copies the cells, because the world they belong to ends with this function.
    return Bytes(cells, cells + sizeof(Chunk::Cells));
}

Bytes Noise(size_t size, int values) {
    // The fixed seed makes equal arguments give equal bytes. With 256 values the whole range of a
    // byte is used, which leaves a packer nothing to gain.
    std::mt19937 random(3);
    Bytes bytes(size);
    for (uint8_t& byte : bytes) byte = uint8_t(random() % values);
    return bytes;
}

}  // namespace

TEST(PackingTest, GivesBackWhatWasPacked) {
    const Bytes cases[] = {
        Terrain(),
        Bytes(262'144),
        Bytes(262'144, 7),
        Noise(262'144, 2),
        Noise(262'144, 256),
        Noise(32'768, 16),
        Noise(128, 3),
        Noise(129, 256),
        Noise(7, 256),
        Noise(300'000, 4),
        {},
    };
    for (const Packer& packer : Packers)
        for (const Bytes& raw : cases) {
            // The target is filled with 0xAA, so bytes that the decoder forgets to write show up
            // even where the data is all zeros.
            Bytes packed = Pack(packer, raw), back(raw.size(), 0xAA);
            EXPECT_LE(packed.size(), PackedCapacity(uint32_t(raw.size())));
            ASSERT_EQ(Unpack(packer, packed, back), 0) << raw.size() << " bytes";
            EXPECT_TRUE(back == raw) << raw.size() << " bytes";
        }
}

TEST(PackingTest, WorksAtAnyOffset) {
    // The odd offsets make sure that no buffer needs to be aligned. Each vector is longer by its
    // offset, so the full size still fits behind it.
    Bytes raw = Terrain(), source(raw.size() + 3), packed(PackedCapacity(uint32_t(raw.size())) + 5), work(262'144 + 1);
    std::copy(raw.begin(), raw.end(), source.begin() + 3);
    uint32_t size = PackBlockData(source.data(), 3, packed.data(), 5, uint32_t(raw.size()), work.data() + 1);
    std::fill(source.begin(), source.end(), 0);
    ASSERT_EQ(UnpackBlockData(packed.data(), 5, size, source.data(), 3, uint32_t(raw.size()), work.data()), 0);
    EXPECT_TRUE(std::equal(raw.begin(), raw.end(), source.begin() + 3));
}

TEST(PackingTest, TakesWhatAnotherGameLeftUnpacked) {
    for (const Packer& packer : Packers) {
        const Bytes raw = Noise(32'768, 256);
        Bytes back(raw.size());
        // The data is exactly as long as the target, and has to be taken over as it is.
        EXPECT_EQ(Unpack(packer, raw, back), 0);
        EXPECT_TRUE(back == raw);
    }
}

TEST(PackingTest, RefusesDamagedData) {
    Bytes packed = Pack(Packers[0], Terrain()), back(262'144), smaller(131'072);
    EXPECT_LT(Unpack(Packers[0], packed, smaller), 0);
    EXPECT_LT(Unpack(Packers[0], {}, back), 0);
    // The cuts end within the five leading bytes, right behind them, halfway and one byte before
    // the end.
    for (size_t size : {size_t(1), size_t(4), size_t(5), packed.size() / 2, packed.size() - 1})
        EXPECT_LT(Unpack(Packers[0], Bytes(packed.begin(), packed.begin() + long(size)), back), 0) << size;
    for (size_t at = 0; at < packed.size(); at += 13) {
        packed[at] ^= 0x10;
        EXPECT_LT(Unpack(Packers[0], packed, back), 0) << "byte " << at;
        // The second flip restores the byte, so each round has just one wrong bit.
        packed[at] ^= 0x10;
    }
}

// Someone may forge the check number, so the decoder has to stand any bytes behind it.
TEST(PackingTest, StandsForgedData) {
    std::mt19937 random(5);
    for (int i = 0; i < 300; i++) {
        const Packer& packer = Packers[i % 2];
        // Odd rounds use the byte packer and 32,768 bytes, even ones the cell packer and a full
        // column. Every third round starts from plain noise, the others from packed data.
        Bytes raw(i % 2 ? 32'768 : 262'144),
            packed = i % 3 ? Pack(packer, i % 2 ? Noise(32'768, 9) : Terrain()) : Noise(5 + random() % 3000, 256);
        for (int flips = 0; flips < 20; flips++) packed[5 + random() % (packed.size() - 5)] = uint8_t(random());
        packed[0] = 1;
        // The check number covers the content and the unpacked size, so it is computed after the
        // bytes were changed. With it in place the decoder itself has to cope with them.
        uint32_t check = CheckNumber(packed.data() + 5, uint32_t(packed.size() - 5), uint32_t(raw.size()));
        std::memcpy(packed.data() + 1, &check, sizeof check);
        // Either result is fine here; what counts is that the call returns and stays within its
        // buffers.
        Unpack(packer, packed, raw);
    }
}

TEST(PackingTest, SeveralThreadsPackAtOnce) {
    Bytes raw = Terrain(), expected = Pack(Packers[0], raw);
    std::vector<std::thread> threads;
    for (int i = 0; i < 4; i++)
        threads.emplace_back([&] {
            for (int n = 0; n < 5; n++) {
                Bytes back(raw.size()), packed = Pack(Packers[0], raw);
                // Packing has no random part, so each thread must get the same bytes as the single
                // run before.
                EXPECT_TRUE(packed == expected);
                EXPECT_EQ(Unpack(Packers[0], packed, back), 0);
                EXPECT_TRUE(back == raw);
            }
        });
    for (std::thread& thread : threads) thread.join();
}
