/*
 * Times the serializing and parsing of single messages, and the cutting of a byte stream into
 * frames. Code and Decode are templates that get a ready message from the captures at the end,
 * while CutFrames feeds one prepared chunk to a new stream in each iteration.
 */
#include <benchmark/benchmark.h>

#include "shared/messages/PlayerMessages.h"
#include "shared/messages/SessionMessages.h"
#include "shared/net/MultiplayerSocketStream.h"

using namespace Vantor::Orbweave;

namespace {

void SetMessages(benchmark::State& state) {
    state.SetItemsProcessed(state.iterations());
}

PlayerDataMessage Player() {
    PlayerDataMessage player;
    player.UserId = 258;
    player.PosX = 1.5f;
    return player;
}

SetBlockMessage Sign() {
    SetBlockMessage message;
    message.CurrentBlock.BlockData.emplace();
    message.CurrentBlock.TileEntityData.emplace(std::vector<uint8_t>(40, 63));
    return message;
}

template <class M>
void Code(benchmark::State& state, const M& message) {
    for (auto _ : state) benchmark::DoNotOptimize(message.Serialize(4));
    SetMessages(state);
}

template <class M>
void Decode(benchmark::State& state, const M& message) {
    // Serialized once, outside the loop, so that only the parsing is timed.
    MessageBytes bytes = message.Serialize(4);
    for (auto _ : state) benchmark::DoNotOptimize(M::Deserialize(bytes));
    SetMessages(state);
}

// Whole frames of 44 bytes out of chunks of 1024.
void CutFrames(benchmark::State& state) {
    std::vector<uint8_t> chunk;
    while (chunk.size() < 1024) {
        std::vector<uint8_t> frame = MultiplayerSocketStream::PackMessage(Player().Serialize(4));
        chunk.insert(chunk.end(), frame.begin(), frame.end());
    }
    // At 44 bytes a frame the loop stops after 24 of them, at 1056 bytes; the cut leaves 23 whole
    // frames and 12 bytes of the last.
    chunk.resize(1024);
    MultiplayerSocketStream stream(false);
    std::vector<uint8_t> message;
    int64_t messages = 0;
    for (auto _ : state) {
        size_t offset = 0;
        while (stream.TryReceive(chunk, offset, message)) ++messages;
        // A new stream, so that nothing of the cut frame runs into the start of the chunk when it
        // is fed again.
        stream = MultiplayerSocketStream(false);
    }
    state.SetItemsProcessed(messages);
}

}  // namespace

BENCHMARK_CAPTURE(Code, PlayerData, Player());
BENCHMARK_CAPTURE(Decode, PlayerData, Player());
BENCHMARK_CAPTURE(Code, SetBlock, Sign());
BENCHMARK_CAPTURE(Decode, SetBlock, Sign());
BENCHMARK_CAPTURE(Code, Hello, HelloMessage());
BENCHMARK_CAPTURE(Decode, Hello, HelloMessage());
BENCHMARK(CutFrames);
