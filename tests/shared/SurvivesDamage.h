#pragma once
#include <gtest/gtest.h>

#include <cstdlib>
#include <functional>
#include <new>

#include "shared/Damaged.h"

// Gives decoders damaged bytes. For one file of a program: it replaces the allocator, to count what a decoder takes.
namespace {

thread_local size_t allocated = 0;

}  // namespace

#ifndef THREADS_SANITIZED  // which has an allocator of its own
[[gnu::noinline]] void* operator new(size_t size) {
    allocated += size;
    if (void* memory = std::malloc(size)) return memory;
    throw std::bad_alloc();
}
[[gnu::noinline]] void* operator new(size_t size, const std::nothrow_t&) noexcept {
    allocated += size;
    return std::malloc(size);
}
[[gnu::noinline]] void operator delete(void* memory) noexcept {
    std::free(memory);
}
[[gnu::noinline]] void operator delete(void* memory, size_t) noexcept {
    std::free(memory);
}
#endif

namespace {

struct Decoder {
    std::string Name;
    std::function<void(const Bytes&)> Decode;
    std::vector<Bytes> Samples;
    bool TakesAnything = false;
};

// Each sample is read, and what is left of it is read or refused, for memory in proportion to its size.
void SurvivesDamage(const Decoder& decoder) {
    constexpr size_t Rounds = 4000;
    constexpr size_t MemoryPerByte = 64;
    constexpr size_t MemoryAnyway = 4096;  // error texts and the like
    std::minstd_rand random(1);
    int refused = 0;
    for (const Bytes& sample : decoder.Samples) {
        EXPECT_NO_THROW(decoder.Decode(sample)) << decoder.Name << ": " << ToHex(sample);
        for (size_t round = 0; round < Rounds; ++round) {
            const Bytes bytes = Damaged(sample, round, random);
            const size_t before = allocated;
            try {
                decoder.Decode(bytes);
            } catch (const std::exception&) {
                ++refused;
            }
            ASSERT_LE(allocated - before, MemoryAnyway + MemoryPerByte * bytes.size())
                << decoder.Name << ": " << ToHex(bytes);
        }
    }
    EXPECT_GT(refused + decoder.TakesAnything, 0) << decoder.Name;
}

}  // namespace
