/*
 * Builds worlds in memory for the tests of the converter and writes them as a stream of sections.
 * Put and Fill take places of the game and turn them into foreign ones, and Bytes gives the
 * result.
 */
#pragma once
#include <cstdint>
#include <fstream>
#include <map>
#include <string>
#include <tuple>
#include <vector>

#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

// A world in the foreign format, and what the program that reads such worlds would write of it. Places are those of the
// game, whose z runs the other way.
class ForeignWorld {
public:
    enum Id : uint8_t {
        Grass = 2,
        Cobblestone = 4,
        Torch = 50,
        OakStairs = 53,
        DoorHalf = 64,
        Ladder = 65,
        Rail = 66,
        WallSign = 68,
        Lever = 69,
        Button = 77,
        Fence = 85,
        Bars = 101,
        Pane = 102,
        Gate = 107,
        Wall = 139
    };

    // Turns z over, so 0 becomes 15 and 16 becomes -1 in the section before. States take half a
    // byte, with odd cells in the upper half. Their bits are added to what is there, so a cell
    // should get a state other than 0 only once.
    void Put(Vector3i place, uint8_t id, uint8_t data = 0) {
        const int z = 15 - place.z;
        Section& section = _sections[{place.x >> 4, place.y >> 4, z >> 4}];
        const int cell = (place.x & 15) * 256 + (z & 15) * 16 + (place.y & 15);
        section.Ids[size_t(cell)] = char(id);
        section.Data[size_t(cell / 2)] |= char(cell % 2 ? data << 4 : data);
    }
    void Fill(Vector3i from, Vector3i to, uint8_t id) {
        for (int x = from.x; x <= to.x; x++)
            for (int y = from.y; y <= to.y; y++)
                for (int z = from.z; z <= to.z; z++) Put({x, y, z}, id);
    }

    std::string Bytes() const {
        std::string bytes;
        const auto add = [&](int number) {
            for (int shift = 0; shift < 32; shift += 8) bytes += char(uint32_t(number) >> shift);
        };
        for (const auto& [place, section] : _sections) {
            add(std::get<0>(place));
            add(std::get<1>(place));
            add(std::get<2>(place));
            bytes += section.Ids + section.Data;
        }
        // A place that no section can have marks the end, which lets a reader tell a whole stream
        // from a cut one.
        for (int i = 0; i < 3; i++) add(INT32_MAX);
        return bytes;
    }

private:
    struct Section {
        std::string Ids = std::string(4096, '\0'), Data = std::string(2048, '\0');
    };
    std::map<std::tuple<int, int, int>, Section> _sections;
};

}  // namespace Vantor::Cubora
