#pragma once
#include <cstdint>

namespace Vantor::NativePlugin {

// How likely a yes-or-no question is answered with no, learnt from its answers.
class Chance {
public:
    static constexpr int Bits = 15;

    uint32_t OfNo() const { return _no; }
    void Learn(bool yes) {
        // Quick at first, then steady.
        int rate = _rate;
        if (yes)
            _no = uint16_t(_no - (_no >> rate));
        else
            _no = uint16_t(_no + (((1 << Bits) - _no) >> rate));
        if (rate < SlowestRate) _rate++;
    }

private:
    static constexpr uint8_t SlowestRate = 5;

    uint16_t _no = 1 << (Bits - 1);
    uint8_t _rate = 2;
};

// Writes answers so that expected ones take next to no room (a binary range coder).
class BitWriter {
public:
    static constexpr bool Writes = true;

    BitWriter(uint8_t* begin, uint8_t* end) : _begin(begin), _at(begin), _end(end) {}

    bool Answer(Chance& chance, bool yes) {
        uint32_t no = (_range >> Chance::Bits) * chance.OfNo();
        chance.Learn(yes);
        if (yes) {
            _low += no;
            if (_low < no) Carry();
            _range -= no;
        } else {
            _range = no;
        }
        while (_range < 1u << 24) Shift();
        return yes;
    }

    // The number of bytes written, or 0 when they didn't fit.
    uint32_t Finish() {
        for (int i = 0; i < 4; i++) Shift();
        return _full ? 0 : uint32_t(_at - _begin);
    }
    bool IsFull() const { return _full; }

private:
    void Carry() {
        for (uint8_t* byte = _at; byte-- > _begin && ++*byte == 0;) {
        }
    }
    void Shift() {
        if (_at < _end)
            *_at++ = uint8_t(_low >> 24);
        else
            _full = true;
        _low <<= 8;
        _range <<= 8;
    }

    uint8_t *_begin, *_at, *_end;
    uint32_t _low = 0, _range = ~0u;
    bool _full = false;
};

// Reads what BitWriter wrote. Beyond the end, and in damaged data, the answers mean nothing.
class BitReader {
public:
    static constexpr bool Writes = false;

    BitReader(const uint8_t* begin, const uint8_t* end) : _at(begin), _end(end) {
        for (int i = 0; i < 4; i++) Shift();
        _range = ~0u;
    }

    bool Answer(Chance& chance, bool = false) {
        uint32_t no = (_range >> Chance::Bits) * chance.OfNo();
        bool yes = _code >= no;
        chance.Learn(yes);
        if (yes) {
            _code -= no;
            _range -= no;
        } else {
            _range = no;
        }
        while (_range < 1u << 24) Shift();
        return yes;
    }

private:
    void Shift() {
        _code = _code << 8 | (_at < _end ? *_at++ : 0);
        _range <<= 8;
    }

    const uint8_t *_at, *_end;
    uint32_t _code = 0, _range = 0;
};

}  // namespace Vantor::NativePlugin
