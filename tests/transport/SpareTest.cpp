/*
 * Checks four helpers that share no state. The chunk plans are tested by rules over every
 * combination of flags instead of by lists of steps; the others by a few telling values.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "network/spare/HashKey.h"
#include "network/spare/Peer2PeerChunkManager.h"
#include "network/spare/RelayCodeGenerator.h"
#include "network/spare/TwoWayDictionary.h"

namespace Vantor::Cubora {

TEST(ChunkPlan, EveryStateEndsWithSendingWhatIsSaved) {
    using enum ChunkAction;
    // Four flag bits give the sums 0 to 15; 16 is the first value outside them and has to throw.
    for (int sum = 0; sum < 16; sum++) {
        const auto state = ChunkState(sum);
        const auto steps = Peer2PeerChunkManager::PipelineFor(state);
        const auto has = [&](ChunkAction step) { return std::ranges::find(steps, step) != steps.end(); };
        EXPECT_EQ(steps.back(), Send) << sum;
        EXPECT_EQ(has(Apply), HasFlag(state, ChunkState::HasDiffs)) << sum;
        EXPECT_EQ(has(Create), !HasFlag(state, ChunkState::Loaded) && !HasFlag(state, ChunkState::IsSaved)) << sum;
        EXPECT_TRUE(has(Save) || HasFlag(state, ChunkState::IsSaved)) << sum;
        // Applied changes must be saved again, even in a chunk that was already saved.
        EXPECT_TRUE(!has(Apply) || has(Save)) << sum;
    }
    EXPECT_THROW(Peer2PeerChunkManager::PipelineFor(ChunkState(16)), std::exception);
}

TEST(RelayCode, EachEventGetsAListener) {
    EXPECT_EQ(RelayCodeGenerator::FindAllDerivedTypes().size(), 21u);
    EXPECT_EQ(RelayCodeGenerator::GetTypedPrivateValiable("ChatMessageEvent"), "_chatMessageEvent");
    EXPECT_EQ(RelayCodeGenerator::GetTypedMessageValiable("ChatMessageEvent"), "chatMessage");
    EXPECT_NE(RelayCodeGenerator::GenerateEventListeners().find("_responseTileEventListener = listener"),
              std::string::npos);
}

TEST(HashKeys, DifferInOneByteAndAreNothingForNothing) {
    EXPECT_EQ(HashKey().GetHashCode(), 0);
    EXPECT_NE((HashKey{{1, 2}}.GetHashCode()), (HashKey{{1, 3}}.GetHashCode()));
    // MD5 has a digest even for empty input, so only the empty HashKey is zero.
    EXPECT_NE(HashKey::GetMd5Hash({}), 0);
    TwoWayDictionary<int, std::string> names;
    names.Update(1, "one");
    // Removing by value must clear the key's side as well.
    names.RemoveValue("one");
    EXPECT_FALSE(names.TryGetValue(1));
}

}  // namespace Vantor::Cubora
