/*
 * Makes broken copies of sample bytes for tests of decoders; a generator in the same state yields
 * the same damage again.
 */
#pragma once

#include <random>

#include "shared/Hex.h"

inline Bytes Mutated(Bytes bytes, std::minstd_rand& random) {
    auto below = [&](size_t limit) { return static_cast<size_t>(random()) % limit; };
    constexpr uint8_t Telling[] = {0, 1, 0x7F, 0x80, 0xFF};
    // A cut may leave nothing, and the loop must end then, as below(0) would divide by zero.
    for (size_t times = 1 + below(4); times > 0 && !bytes.empty(); --times) {
        size_t place = below(bytes.size());
        switch (below(5)) {
            case 0: bytes[place] = static_cast<uint8_t>(random()); break;
            case 1: bytes[place] = Telling[below(std::size(Telling))]; break;
            case 2: bytes.resize(place); break;
            case 3:
                bytes.insert(bytes.begin() + static_cast<ptrdiff_t>(place), Telling[below(std::size(Telling))]);
                break;
            case 4:  // a whole length field
                // Writes 7F FF FF FF, the largest signed 32-bit length with the high byte first,
                // clipped at the end.
                for (size_t i = place; i < std::min(place + 4, bytes.size()); ++i) bytes[i] = i == place ? 0x7F : 0xFF;
                break;
        }
    }
    return bytes;
}

// The sample as a decoder gets it in one round: first cut to every length, then changed at random.
inline Bytes Damaged(const Bytes& sample, size_t round, std::minstd_rand& random) {
    // Ten bytes use rounds 0 to 9 here, without touching the generator; random changes need more
    // rounds than that.
    if (round < sample.size()) return Bytes(sample.begin(), sample.begin() + static_cast<ptrdiff_t>(round));
    return Mutated(sample, random);
}
