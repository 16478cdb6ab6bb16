/*
 * Turns the block names of a page into cells. The constructor fills a table from NamedBlocks under
 * normalized keys and settles there, once, which way each block faces under the given compass.
 * Block looks a name up in the same normalized form, then tries it as an ItemId, and sends both
 * kinds of result through Finished.
 */
#include "tools/converter/StringToBlockMap.h"

#include <algorithm>
#include <cctype>
#include <stdexcept>
#include <vector>

#include "shared/util/EnumNames.h"
#include "tileentities/Door.h"
#include "tools/converter/BlockFactory.h"
#include "world/blocks/BlockHelper.h"
#include "world/blocks/Is.h"

namespace Vantor::Cubora {

namespace {

// The values before ToSouth are cast straight to Direction, so their numbers must agree with it.
// The last four are first brought back to 0 to 3 and then turned by the compass: ToEast - ToSouth
// is 1, the number of East.
enum Way : uint8_t { South, East, North, West, Up, Down, Default, None, ToSouth, ToEast, ToNorth, ToWest };

constexpr uint8_t ClosedDoor = BlockFactory::DoorMark, OpenDoor = ClosedDoor | Door::Open;
// The page looks at the door from outside.
constexpr uint8_t LeftHinge = ClosedDoor | Door::RightHinge, RightHinge = ClosedDoor;

struct NamedBlock {
    const char* Name;
    ItemId Item;
    uint8_t Decor = 0, Height = 15, Width = 15;
    Way Face = South, Overlay = None;
    uint8_t AdditionalData = 0, ExtraData = 0;
};

using enum ItemId;

constexpr NamedBlock NamedBlocks[] = {
#include "tools/converter/BlockNames.inc"
};

// Blocks from this number on have no name of their own on a page.
constexpr int FirstHidden = 250;

// A slab is built anew from three of its properties and a height of 7, so a face, width or overlay
// from the table is dropped. A sign has its direction written into its additional data, over what
// the table gave.
BlockData Finished(BlockData cell) {
    if (Is::Slab(cell.ItemId()))
        return BlockData(
            {.ItemId = cell.ItemId(), .DecorId = cell.DecorId(), .Height = 7, .AdditionalData = cell.AdditionalData()});
    if (Is::Sign(cell.ItemId())) cell.SetAdditionalData(BlockHelper::AddDirectionToByte(0, cell.FaceDirection()));
    return cell;
}

}  // namespace

StringToBlockMap::StringToBlockMap(const CompassController& compass) {
    const auto directionOf = [&](Way way) {
        return way < ToSouth ? Direction(way) : compass.Rotate(Direction(way - ToSouth));
    };
    // Of two names that normalize alike, the later one wins.
    for (const NamedBlock& block : NamedBlocks)
        _data[Normalize(block.Name)] = BlockData({.ItemId = block.Item,
                                                  .DecorId = block.Decor,
                                                  .Height = block.Height,
                                                  .Width = block.Width,
                                                  .Face = directionOf(block.Face),
                                                  .Overlay = directionOf(block.Overlay),
                                                  .AdditionalData = block.AdditionalData,
                                                  .ExtraData = block.ExtraData});
}

// "Oak Wood Stairs (East, Upside-down)" becomes "east oak stairs upsidedown wood": a space parts
// words, while other marks vanish and join what stood on both sides.
std::string StringToBlockMap::Normalize(std::string_view name) {
    std::vector<std::string> words(1);
    for (const char c : name) {
        // Where char is signed, bytes beyond ASCII are negative, and isalnum must not get those.
        if (c == ' ')
            words.emplace_back();
        else if (c > 0 && std::isalnum(c))
            words.back() += char(std::tolower(c));
    }
    std::erase(words, "");
    std::ranges::sort(words);
    std::string all;
    for (const std::string& word : words) all += (all.empty() ? "" : " ") + word;
    return all;
}

BlockData StringToBlockMap::Block(const std::string& element) const {
    if (const auto found = _data.find(Normalize(element)); found != _data.end()) return Finished(found->second);

    constexpr const char* Blanks = " \t\r\n\f\v";
    // A name of blanks alone gives npos here; the minimum makes that the size, and so an empty
    // name instead of an exception from substr.
    std::string name = element.substr(std::min(element.find_first_not_of(Blanks), element.size()));
    name.erase(name.find_last_not_of(Blanks) + 1);
    // Unlike in the table, the order of words counts from here on.
    std::ranges::replace(name, ' ', '_');
    const std::optional<ItemId> item = ParseEnum<ItemId>(name);
    if (!item || *item < Air || int(*item) >= FirstHidden)
        throw std::invalid_argument("No block has this name: " + element);
    return Finished(BlockData(*item));
}

}  // namespace Vantor::Cubora
