/*
 * Turns a structure into assignment statements and back. Write puts out two fixed lines, then each
 * level's size ahead of its contents. Read checks the fixed lines and gives every other line that
 * isn't empty to Reading, which takes it apart with a LineReader, resizes the nested vectors or
 * fills one cell, and at the end checks that the whole is complete. Both directions share the same
 * constants and the same order of values, so a change to the format has to be made on both sides.
 */
#include "tools/structures/StructureText.h"

#include <fmt/format.h>

#include <array>
#include <charconv>
#include <sstream>

#include "shared/types/BlockDatas.h"
#include "shared/util/EnumNames.h"

namespace Vantor::Cubora {

namespace {

// Read compares this byte for byte, so a text whose lines end in \r\n is refused at once.
constexpr std::string_view FirstLines = "Data data;\ndata = new Data { DoorDirection = Direction.None };\n";
constexpr std::string_view Air = "BlockDatas.AirBlock";

// The order of the values must stay that of ReadCell. Air is written in its short form whatever
// else the cell holds, and so comes back as the plain AirBlock.
std::string StatementFor(const BlockData& cell) {
    if (cell.ItemId() == ItemId::Air) return std::string(Air);
    return fmt::format("new BlockData(ItemId.{}, {}, Direction.{}, {}, {}, Direction.{}, {})", ToString(cell.ItemId()),
                       cell.DecorId(), ToString(cell.FaceDirection()), cell.GetHeight(), cell.GetWidth(),
                       ToString(cell.OverlayDirection()), cell.AdditionalData());
}

// Takes one line apart, from its start on.
class LineReader {
public:
    explicit LineReader(std::string_view line) : _rest(line) {}

    // Leaves the line untouched when the text isn't next, so a caller can try one form and then
    // another, as ReadCell does with air.
    bool Skip(std::string_view text) {
        if (!_rest.starts_with(text)) return false;
        _rest.remove_prefix(text.size());
        return true;
    }
    void Expect(std::string_view text) {
        if (!Skip(text)) throw std::runtime_error(fmt::format("\"{}\" is missing", text));
    }
    // from_chars takes neither leading spaces nor a plus sign and doesn't depend on the locale. A
    // number too big for an int sets error and is refused like a missing one.
    int Number(int least, int most) {
        int number = 0;
        const auto [end, error] = std::from_chars(_rest.data(), _rest.data() + _rest.size(), number);
        if (error != std::errc() || number < least || number > most)
            throw std::runtime_error(fmt::format("a number from {} to {} is missing", least, most));
        _rest.remove_prefix(static_cast<size_t>(end - _rest.data()));
        return number;
    }
    // Takes the prefix, such as "Direction.", and then the name up to the next comma. The comma
    // stays for the caller's Expect, so this suits only values that another one follows; the last
    // value of a cell is a number.
    template <class E>
    E Name(std::string_view type) {
        Expect(type);
        const std::string_view word = _rest.substr(0, _rest.find(','));
        const std::optional<E> value = ParseEnum<E>(word);
        if (!value) throw std::runtime_error(fmt::format("there is no {}{}", type, word));
        _rest.remove_prefix(word.size());
        return *value;
    }

private:
    std::string_view _rest;
};

// Each call moves the reader on, so the order here is the order in the text. The limit of 255
// makes the casts to uint8_t lossless.
BlockData ReadCell(LineReader& line) {
    if (line.Skip(Air)) return BlockDatas::AirBlock;
    BlockData::Parts parts;
    line.Expect("new BlockData(");
    parts.ItemId = line.Name<ItemId>("ItemId.");
    line.Expect(", ");
    parts.DecorId = static_cast<uint8_t>(line.Number(0, 255));
    line.Expect(", ");
    parts.Face = line.Name<Direction>("Direction.");
    line.Expect(", ");
    parts.Height = line.Number(0, 15);
    line.Expect(", ");
    parts.Width = line.Number(0, 15);
    line.Expect(", ");
    parts.Overlay = line.Name<Direction>("Direction.");
    line.Expect(", ");
    parts.AdditionalData = static_cast<uint8_t>(line.Number(0, 255));
    line.Expect(")");
    return BlockData(parts);
}

// The statements come in one order, each level's size before its parts.
class Reading {
public:
    // The number of indices tells the statements apart: data.Blocks[1][0][2] is a cell, while
    // data.Blocks[1] sets how many rows slice 1 has.
    void Line(LineReader line) {
        std::vector<int> place;
        line.Expect("data.Blocks");
        while (line.Skip("[")) {
            place.push_back(line.Number(0, StructureData::LongestSide));
            line.Expect("]");
        }
        line.Expect(" = ");
        if (place.size() == 3) {
            // at() throws for a place whose size hasn't been set yet or is too small, which is why
            // the sizes must come first. Read turns that into an error with the line's number.
            BlockData& cell = Structure.Blocks.at(place[0]).at(place[1]).at(place[2]);
            cell = ReadCell(line);
            Cells++;
        } else {
            line.Expect("new BlockData[");
            Resize(place, static_cast<size_t>(line.Number(0, StructureData::LongestSide)));
            line.Expect("]");
        }
    }
    // The vectors are nested, so each slice and row could have its own length; only an even box
    // passes. The lengths of the rows add up to the expected cells: 2 by 2 by 2 makes 8, and a
    // text with 7 cell statements is refused.
    void Check() const {
        size_t expected = 0;
        for (const auto& slice : Structure.Blocks) {
            if (slice.size() != size_t(Structure.SizeY())) throw std::runtime_error("a slice has another size");
            for (const auto& row : slice) {
                if (row.size() != size_t(Structure.SizeZ())) throw std::runtime_error("a row has another size");
                expected += row.size();
            }
        }
        // Without the second test an empty structure would pass with 0 of 0 cells.
        if (Cells != expected || expected == 0)
            throw std::runtime_error(fmt::format("it has {} of {} cells", Cells, expected));
    }

    StructureData Structure{0, 0, 0, Direction::None};
    size_t Cells = 0;

private:
    void Resize(const std::vector<int>& place, size_t size) {
        if (place.empty()) return Structure.Blocks.resize(size);
        if (place.size() == 1) return Structure.Blocks.at(place[0]).resize(size);
        Structure.Blocks.at(place[0]).at(place[1]).resize(size);
    }
};

}  // namespace

// The empty lines after each row and slice are for the eye; Read skips them but counts them.
std::string StructureText::Write(const StructureData& structure) {
    std::string text(FirstLines);
    text += fmt::format("data.Blocks = new BlockData[{}][][]; \n", structure.SizeX());
    for (int x = 0; x < structure.SizeX(); x++) {
        text += fmt::format("data.Blocks[{}] = new BlockData[{}][]; \n", x, structure.SizeY());
        for (int y = 0; y < structure.SizeY(); y++) {
            text += fmt::format("data.Blocks[{}][{}] = new BlockData[{}]; \n", x, y, structure.SizeZ());
            for (int z = 0; z < structure.SizeZ(); z++)
                text +=
                    fmt::format("data.Blocks[{}][{}][{}] = {}; \n", x, y, z, StatementFor(structure.Blocks[x][y][z]));
            text += '\n';
        }
        text += '\n';
    }
    return text + '\n';
}

StructureData StructureText::Read(const std::string& text) {
    if (!text.starts_with(FirstLines)) throw std::runtime_error("This text is no structure");
    Reading reading;
    std::istringstream lines(text.substr(FirstLines.size()));
    // The two fixed lines are already behind, so the first line read here is number 3.
    int number = 2;
    for (std::string line; std::getline(lines, line);) {
        number++;
        if (line.empty()) continue;
        try {
            reading.Line(LineReader(line));
        } catch (const std::exception& error) {
            throw std::runtime_error(fmt::format("The structure is damaged in line {}: {}", number, error.what()));
        }
    }
    try {
        reading.Check();
    } catch (const std::exception& error) {
        throw std::runtime_error(std::string("The structure isn't whole: ") + error.what());
    }
    // Structure is a member of a local object, so it would be copied without the move.
    return std::move(reading.Structure);
}

}  // namespace Vantor::Cubora
