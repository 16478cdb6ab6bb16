#pragma once
#include <bit>

#include "native/packing/BitCoder.h"

namespace Vantor::NativePlugin {

// A cell of 1 or 8 bytes at any address.
template <size_t Size>
struct RawCell {
    uint8_t Bytes[Size] = {};

    uint64_t Value() const {
        uint64_t value = 0;
        std::memcpy(&value, Bytes, Size);
        return value;
    }
    bool operator==(const RawCell& other) const { return Value() == other.Value(); }
};

// Codes the cells of a column by what usually stands around them: most rows repeat the row below or beside them, and
// most other cells repeat a neighbour. Reading and writing are one piece of code, so they can't drift apart.
template <typename Cell>
class CellCoder {
public:
    static constexpr int RowCells = 16, LayerCells = 256;
    static constexpr int MostCells = 32768;

    // Writes `cells`, or reads into them. False when the data is damaged or has too many kinds of cells.
    template <typename Coder>
    bool Code(Coder& coder, Cell* cells, int count) {
        for (int row = 0; row < count; row += RowCells)
            if (!CodeRow(coder, cells, row)) return false;
        return true;
    }

private:
    static constexpr int MostKinds = 4096, Slots = 2 * MostKinds;
    static constexpr int KindBits = 12;
    static constexpr int Contexts = 64;  // kinds that have statistics of their own

    enum RowCode : uint8_t { LikeBelow, LikeLeft, Mixed };

    static constexpr Cell NoCells[RowCells] = {};

    template <typename Coder>
    bool CodeRow(Coder& coder, Cell* cells, int row) {
        Cell* now = cells + row;
        const Cell* below = row >= LayerCells ? now - LayerCells : NoCells;
        const Cell* left = row >= RowCells ? now - RowCells : NoCells;
        uint16_t* kinds = _kindOf + Before + row;

        RowCode& codeBelow = _rowCodes[row / RowCells % RowCells];
        Chance* chances = _row[codeBelow][_lastRow];
        RowCode code = Mixed;
        if (coder.Answer(chances[0], Coder::Writes && std::memcmp(now, below, sizeof NoCells) == 0))
            code = LikeBelow;
        else if (coder.Answer(chances[1], Coder::Writes && std::memcmp(now, left, sizeof NoCells) == 0))
            code = LikeLeft;
        codeBelow = _lastRow = code;

        if (code == Mixed) {
            for (int i = 0; i < RowCells; i++)
                if (!CodeCell(coder, now[i], kinds + i)) return false;
            return true;
        }
        if (!Coder::Writes) std::memcpy(now, code == LikeBelow ? below : left, sizeof NoCells);
        std::memcpy(kinds, kinds - (code == LikeBelow ? LayerCells : RowCells), RowCells * sizeof *kinds);
        return true;
    }

    template <typename Coder>
    bool CodeCell(Coder& coder, Cell& cell, uint16_t* kind) {
        int below = kind[-LayerCells], left = kind[-RowCells], back = kind[-1];
        int alike = (below == left) | (below == back) << 1 | (left == back) << 2;
        bool backLikeBelow = back == kind[-1 - LayerCells];
        auto is = [&](int other) { return Coder::Writes && cell == _kinds[other]; };
        auto take = [&](int other) {
            *kind = uint16_t(other);
            if (!Coder::Writes) cell = _kinds[other];
            return true;
        };
        if (coder.Answer(_likeBelow[alike][backLikeBelow][below % Contexts], is(below))) return take(below);
        if (left != below && coder.Answer(_likeLeft[left == back][left % Contexts], is(left))) return take(left);
        if (back != below && back != left && coder.Answer(_likeBack[back % Contexts], is(back))) return take(back);

        int found = Coder::Writes ? Find(cell) : 0;
        if (coder.Answer(_new, found == _kindCount)) return CodeNewKind(coder, cell) && take(_kindCount - 1);
        found = CodeNumber(coder, found);
        return found < _kindCount && take(found);
    }

    template <typename Coder>
    bool CodeNewKind(Coder& coder, Cell& cell) {
        if (_kindCount == MostKinds) return false;
        Cell& kind = _kinds[_kindCount++];
        for (size_t i = 0; i < sizeof(Cell); i++)
            kind.Bytes[i] = uint8_t(CodeBits(coder, _bytes[i], Coder::Writes ? cell.Bytes[i] : 0, 8));
        return true;
    }

    // First how many bits the number has, then the bits.
    template <typename Coder>
    int CodeNumber(Coder& coder, int number) {
        int bits = CodeBits(coder, _numberBits, std::bit_width(unsigned(number)), 4);
        if (bits > KindBits) return MostKinds;
        return bits < 2 ? bits : 1 << (bits - 1) | CodeBits(coder, _number + (1 << (bits - 1)), number, bits - 1);
    }

    // The lowest `bits` bits; `chances` has an entry for every beginning of such a number.
    template <typename Coder>
    static int CodeBits(Coder& coder, Chance* chances, int number, int bits) {
        int done = 1;
        while (bits-- > 0) done = done << 1 | coder.Answer(chances[done], number >> bits & 1);
        return done - (std::bit_floor(unsigned(done)));
    }

    // The number of a kind; that of the next new one when there is none. A new kind keeps its slot.
    int Find(const Cell& cell) {
        uint32_t slot = uint32_t(cell.Value() * 0x9E3779B97F4A7C15u >> 51) % Slots;
        for (; _slots[slot]; slot = (slot + 1) % Slots)
            if (_kinds[_slots[slot]] == cell) return _slots[slot];
        if (cell == Cell()) return 0;
        if (_kindCount < MostKinds) _slots[slot] = uint16_t(_kindCount);
        return _kindCount;
    }

    static constexpr int Before = LayerCells + RowCells;

    uint16_t _kindOf[Before + MostCells];  // begins with cells of nothing
    Cell _kinds[MostKinds];                // the first is the empty cell
    uint16_t _slots[Slots];
    int _kindCount;
    RowCode _rowCodes[RowCells], _lastRow;
    Chance _row[3][3][2];
    Chance _likeBelow[8][2][Contexts], _likeLeft[2][Contexts], _likeBack[Contexts];
    Chance _new, _numberBits[16], _number[1 << KindBits];
    Chance _bytes[sizeof(Cell)][256];

public:
    CellCoder() : _kindCount(1), _rowCodes{}, _lastRow(LikeBelow) {
        std::memset(_kindOf, 0, Before * sizeof *_kindOf);
        std::memset(_slots, 0, sizeof _slots);
        _kinds[0] = Cell();
    }
};

}  // namespace Vantor::NativePlugin
