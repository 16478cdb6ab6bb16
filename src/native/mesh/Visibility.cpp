/*
 * Finds which sections can be seen from the eye's section through air. JoinedFaces cuts open cells
 * into runs along z, groups touching runs in Spaces and returns a bit for each pair of faces that
 * a space joins. SpreadWave reads such bits, one word for each section, and marks visible sections
 * and entered faces in the same words. SolidLayers stands apart and only reads the grid's opaque
 * rows.
 */
#include "native/mesh/Visibility.h"

#include <algorithm>
#include <array>
#include <bit>
#include <vector>

namespace Vantor::NativePlugin::Meshing {
namespace {

// The pairs within each set of touched faces. Faces 0 and 2 give bits 0, 2 and 11; a space that
// touches no face gives none.
constexpr auto JoinedByFaces = [] {
    std::array<uint32_t, 64> joined{};
    for (int set = 0; set < 64; set++)
        for (int a = 0; a < Faces; a++)
            for (int b = a; b < Faces; b++)
                if (set >> a & set >> b & 1) joined[set] |= 1u << FaceBit(a, b);
    return joined;
}();

/// The open runs along z of a section's rows, grouped into spaces that touch.
class Spaces {
public:
    int Add(uint32_t cells, int faces) {
        _cells[_count] = uint16_t(cells);
        _faces[_count] = uint8_t(faces);
        _group[_count] = uint16_t(_count);
        return _count++;
    }
    void JoinOverlaps(int run, int from, int to) {
        for (int other = from; other < to; other++)
            if (_cells[run] & _cells[other]) Join(run, other);
    }
    int Count() const { return _count; }
    uint32_t JoinedFaces() {
        for (int run = _count - 1; run >= 0; run--)
            if (int group = Find(run); group != run) _faces[group] |= _faces[run];
        // A run that isn't the root of its group adds only pairs that the root already has.
        uint32_t joined = 0;
        for (int run = 0; run < _count; run++) joined |= JoinedByFaces[_faces[run]];
        return joined;
    }

private:
    int Find(int run) {
        while (_group[run] != run) run = _group[run] = _group[_group[run]];
        return run;
    }
    void Join(int a, int b) {
        a = Find(a);
        b = Find(b);
        if (a != b) _group[a > b ? a : b] = uint16_t(a < b ? a : b);
    }

    // A row of 16 cells holds at most 8 runs, since a gap must part them.
    static constexpr int Most = 16 * 16 * 8;
    uint16_t _cells[Most], _group[Most];
    uint8_t _faces[Most];
    int _count = 0;
};

/// The wave that runs from the eye's section through open space, never back towards the eye: no line of sight turns
/// back.
class Wave {
public:
    Wave(uint32_t* masks, int size, int eyeSection)
        : _masks(masks), _size(size), _eye(size / 2), _eyeSection(eyeSection) {}

    void Run() {
        const int start = At(_eye, _eye, _eyeSection);
        _masks[start] |= VisibleSection;
        // With no open face the wave would end where it starts, so it leaves through all six.
        const bool isSolid = (_masks[start] & AllFacesJoined) == 0;
        for (int out = 0; out < Faces; out++)
            if (isSolid || IsOpen(start, out, out)) Leave(start, out);
        // An eye above the world counts as being in the top section, and looks down on every column.
        if (_eyeSection == SectionCount - 1)
            for (int column = 0; column < _size * _size; column++) Enter(column * SectionCount + _eyeSection, 5);
        // The list grows while it is read, and push_back may move it, hence the index and the
        // copied entry.
        for (size_t next = 0; next < _entered.size(); next++) {
            const auto [section, in] = _entered[next];
            for (int out = 0; out < Faces; out++)
                if (out != in && IsOpen(section, in, out)) Leave(section, out);
        }
    }

private:
    struct Entry {
        int section, face;
    };

    int At(int x, int z, int section) const { return (x * _size + z) * SectionCount + section; }

    bool IsOpen(int section, int in, int out) const {
        return _masks[section] >> FaceBit(in, out) & 1 || IsUnknown(section / SectionCount);
    }
    /// A column of which nothing is meshed yet: it may be anything.
    bool IsUnknown(int column) const {
        // The wave itself adds visible and entry bits to these words, so only the joined bits may
        // count.
        uint32_t any = 0;
        for (int i = 0; i < SectionCount; i++) any |= _masks[column * SectionCount + i];
        return (any & AllFacesJoined) == 0;
    }

    void Leave(int from, int face) {
        int section = from % SectionCount, z = from / SectionCount % _size, x = from / SectionCount / _size;
        // Faces pair up along z, x and height, the odd one leading upwards. With the eye at 4, a
        // section at 6 can't be left by the even face: (6 - 4) * -1 is below 0.
        int& moved = face < 2 ? z : face < 4 ? x : section;
        const int eye = face < 4 ? _eye : _eyeSection, count = face < 4 ? _size : SectionCount;
        const int step = face & 1 ? 1 : -1;
        if ((moved - eye) * step < 0) return;
        moved += step;
        if (unsigned(moved) < unsigned(count)) Enter(At(x, z, section), face ^ 1);
    }
    void Enter(int section, int face) {
        const uint32_t entry = 1u << (FirstEntryBit + face);
        // Entering each face of a section once makes the wave end; bits left from an earlier wave
        // would block it.
        if (_masks[section] & entry) return;
        _masks[section] |= entry | VisibleSection;
        _entered.push_back({section, face});
    }

    uint32_t* _masks;
    int _size, _eye, _eyeSection;
    std::vector<Entry> _entered;
};

}  // namespace

uint32_t JoinedFaces(const CellGrid& grid) {
    constexpr uint32_t AllCells = 0xFFFF;
    uint32_t anyOpen = 0, allOpen = AllCells;
    for (int y = 0; y < 16; y++)
        for (int x = 0; x < 16; x++) {
            uint32_t open = ~(grid.opaque[CellGrid::RowAt(x, y)] >> 1) & AllCells;
            anyOpen |= open;
            allOpen &= open;
        }
    if (allOpen == AllCells) return AllFacesJoined;
    if (!anyOpen) return 0;

    Spaces spaces;
    // Entry x is the first run of row x, and entry 16 the end of the last row.
    int rowStart[2][17] = {};  // of the layer below and this one
    for (int y = 0; y < 16; y++) {
        int* below = rowStart[(y + 1) & 1];
        int* rows = rowStart[y & 1];
        for (int x = 0; x < 16; x++) {
            rows[x] = spaces.Count();
            const int sides =
                (x == 0 ? 1 << 2 : 0) | (x == 15 ? 1 << 3 : 0) | (y == 0 ? 1 << 4 : 0) | (y == 15 ? 1 << 5 : 0);
            uint32_t open = ~(grid.opaque[CellGrid::RowAt(x, y)] >> 1) & AllCells;
            while (open) {
                // Adding the lowest bit carries through the lowest run: 0b1101110 + 0b10 is
                // 0b1110000, which leaves 0b1100000 as the rest and 0b1110 as the run.
                const uint32_t rest = open & (open + (open & -open));
                const uint32_t cells = open ^ rest;
                open = rest;
                const int run = spaces.Add(cells, sides | (cells & 1) | (cells >> 15 & 1) << 1);
                // Looking back is enough, since later rows join to this one in their turn.
                if (x > 0) spaces.JoinOverlaps(run, rows[x - 1], rows[x]);
                if (y > 0) spaces.JoinOverlaps(run, below[x], below[x + 1]);
            }
        }
        rows[16] = spaces.Count();
    }
    return spaces.JoinedFaces();
}

std::array<uint16_t, 16> SolidLayers(const CellGrid& grid) {
    std::array<uint16_t, 16> pillars{};
    for (int y = 0; y < 16; y++)
        for (int x = 0; x < 4; x++) {
            // Reads four rows through one pointer, so rows of neighbouring x must lie side by side
            // in `opaque`.
            const uint32_t* rows = &grid.opaque[CellGrid::RowAt(4 * x, y)];
            const uint32_t solid = (rows[0] & rows[1] & rows[2] & rows[3]) >> 1;
            for (int z = 0; z < 4; z++) pillars[4 * x + z] |= uint16_t(((solid >> 4 * z & 15) == 15) << y);
        }
    return pillars;
}

// `masks` holds size * size columns of SectionCount words, ordered as in Wave::At, and is changed
// in place.
void SpreadWave(uint32_t* masks, int size, int eyeSection) {
    Wave(masks, size, eyeSection).Run();
}

}  // namespace Vantor::NativePlugin::Meshing
