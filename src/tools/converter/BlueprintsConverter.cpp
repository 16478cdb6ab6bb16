/*
 * Makes blueprints of structures that web pages show layer by layer. ReadFile or ReadAddress
 * gathers a Source: a name, the text of the layer map and a compass. Process turns the map into
 * elements, their pixels into cells and their names into blocks, lets the blocks join in a small
 * world of their own, and copies that into a Blueprint, which Convert saves. Run chooses between
 * an address, one file and a folder of pages. Errors are thrown up to Run, which goes on after
 * them only in a folder.
 */
#include "tools/converter/BlueprintsConverter.h"

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <nlohmann/json.hpp>
#include <set>
#include <stdexcept>

#include "blueprints/Blueprint.h"
#include "blueprints/CellBox.h"
#include "blueprints/files/BlueprintFile.h"
#include "common/WholeNumber.h"
#include "engine/platform/Folders.h"
#include "engine/resources/Json.h"
#include "frame/DebugVantor.h"
#include "network/sharing/ContentHelper.h"
#include "shared/types/BlockDatas.h"
#include "shared/types/Guid.h"
#include "tools/converter/BlockFactory.h"
#include "tools/converter/ConverterServiceLocator.h"
#include "tools/converter/FetchPage.h"
#include "tools/converter/StringToBlockMap.h"
#include "world/blocks/BlockHelper.h"
#include "world/persistence/SafeFile.h"

namespace Vantor::Cubora {

namespace fs = std::filesystem;

namespace {

// Place holds pixels in x and z until Align has made cells of them; y is the layer from the start.
struct Element {
    Vector3i Place;
    std::string Name;
};

// --- Pages

std::string LayerMapOf(const std::string& page) {
    constexpr const char* Mark = "LayerMap_";
    const size_t place = page.find(Mark);
    if (place == page.npos) throw std::runtime_error("The page has no layers");
    // Searches from the next line on, so the mark may occur repeatedly within the first line.
    if (page.find(Mark, page.find('\n', place)) != page.npos)
        throw std::runtime_error("The page has more than one structure");
    // The link is what stands between the double quotes around the mark: "files/LayerMap_7.js"
    // with its folder.
    const size_t start = page.rfind('"', place), end = page.find('"', place);
    if (start == page.npos || end == page.npos) throw std::runtime_error("The page doesn't say where its layers are");
    return page.substr(start + 1, end - start - 1);
}

// "Hut - Small houses" is known as "Hut".
std::string NameOfPage(const std::string& title) {
    // The search starts at 1 so that a name is never empty, and something has to follow the dash:
    // "Hut -" stays as it is.
    const size_t rest = title.find(" -", 1);
    return rest != title.npos && rest + 2 < title.size() ? title.substr(0, rest) : title;
}

// Resolves a link as a browser would: a full address stays, "//" takes over the page's scheme, "/"
// its host, and anything else its folder.
std::string AddressOf(const std::string& link, const std::string& page) {
    if (ContentHelper::IsWebAddress(link)) return link;
    const size_t host = page.find("//") + 2, path = std::min(page.find('/', host), page.size());
    if (link.starts_with("//")) return page.substr(0, host - 2) + link;
    if (link.starts_with('/')) return page.substr(0, path) + link;
    // A slash after the "?" doesn't count as a folder. If there is no slash after the host, path
    // is the page's full length, which keeps the "//" of the scheme from being taken for one.
    return page.substr(0, std::max(path, page.rfind('/', page.find('?')))) + "/" + link;
}

// The structure's part of ".../hut/view".
std::string NameOfAddress(const std::string& address) {
    std::vector<std::string> parts;
    for (const fs::path& part : fs::path(address.substr(address.find("//") + 2)))
        if (!part.empty() && part != "/") parts.push_back(part);
    // Host, "hut" and "view" are three parts, of which the middle one is the name. With fewer
    // there is no such part.
    return parts.size() > 2 ? parts[parts.size() - 2] : "generic";
}

// --- Layers

std::vector<Element> ElementsOf(const std::string& layerMap) {
    constexpr size_t Declaration = 15;  // "var LayerMap = "
    // The JSON ends at the last brace, which leaves out a semicolon behind it. The check against
    // Declaration keeps the length below from wrapping around.
    const size_t end = layerMap.rfind('}');
    if (end == layerMap.npos || end < Declaration) throw std::runtime_error("The layer map is empty");
    const nlohmann::json layers = Engine::ParseJson(layerMap.substr(Declaration, end + 1 - Declaration));
    if (!layers.is_object()) throw std::runtime_error("The layer map can't be read");
    std::vector<Element> elements;
    for (const auto& [number, drawn] : layers.items()) {
        const int layer = ParseWholeNumber<int>(number).value_or(0);
        // Layers count from 1. Keys 1, 2 and 4 are three layers, so 4 is refused as a sign of a
        // gap; a key that is no number became 0 and is refused too.
        if (layer < 1 || size_t(layer) > layers.size()) throw std::runtime_error("Layers are missing below " + number);
        for (const auto& element : drawn)
            elements.push_back({{element.at("x").get<int>(), layer - 1, element.at("y").get<int>()},
                                element.at("h").get<std::string>()});
    }
    if (elements.empty()) throw std::runtime_error("Its layers are empty");
    return elements;
}

// From pixels to cells, which are as far apart as the first two.
void Align(std::vector<Element>& elements, int Vector3i::*axis, const std::string& misplaced) {
    std::set<int64_t> places;
    for (const Element& element : elements) places.insert(element.Place.*axis);
    // Needs at least one element, which ElementsOf ensures. Pixels 10, 26 and 42 give a step of 16
    // and cells 0, 1 and 2; if all share one place, 1 avoids a division by zero. In 64 bits the
    // distance of two ints can't overflow.
    const int64_t first = *places.begin(), step = places.size() > 1 ? *std::next(places.begin()) - first : 1;
    for (Element& element : elements) {
        const int64_t distance = element.Place.*axis - first;
        // Pixel 30 in that example is 20 away: it is reported, and rounded down to cell 1.
        if (distance % step != 0) DebugVantor::LogWarning(misplaced);
        // The limit keeps far places within an int, also when Process adds 1 for the size.
        element.Place.*axis = int(std::min<int64_t>(distance / step, CellBox::LongestEdge));
    }
}

BlockData CellOf(const std::string& name, const StringToBlockMap& names, std::set<std::string>& unknown) {
    try {
        return names.Block(name);
    } catch (const std::exception&) {
        // The set lets each unknown name be logged once per structure, however many cells have it.
        if (unknown.insert(name).second) DebugVantor::LogError("Can't convert string '" + name + "'");
        return BlockDatas::AirBlock;
    }
}

void Convert(const BlueprintsConverter::Source& source) {
    const auto blueprint = BlueprintsConverter::Process(source);
    const BpSerializationResult saved = blueprint->Serialize(false);
    if (!saved.Success) throw std::runtime_error("The blueprint couldn't be saved");
    std::printf("%s: %d blocks in %s\n", source.Name.c_str(), blueprint->GetSolidBlocksCount(), saved.Path.c_str());
}

}  // namespace

BlueprintsConverter::Source BlueprintsConverter::ReadFile(const std::string& path,
                                                          std::optional<CompassController> compass) {
    const fs::path file(path);
    const std::string text = SafeFile::ReadText(file), name = NameOfPage(file.stem());
    // A layer map given by itself has no page to read a compass from, so it is N unless the caller
    // says otherwise.
    if (file.extension() == ".js") return {name, text, compass.value_or(CompassController('N'))};
    const fs::path layers = LayerMapOf(text);
    // Checked before joining, because an absolute path would replace the folder, and ".." could
    // lead out of it.
    if (layers.is_absolute() || std::ranges::find(layers, "..") != layers.end())
        throw std::runtime_error("The page's layers are outside of its folder: " + layers.string());
    return {name, SafeFile::ReadText(file.parent_path() / layers),
            compass ? *compass : CompassController::OfPage(text)};
}

BlueprintsConverter::Source BlueprintsConverter::ReadAddress(const std::string& address,
                                                             std::optional<CompassController> compass) {
    const std::string page = FetchPage(address), layers = AddressOf(LayerMapOf(page), address);
    return {NameOfAddress(address), FetchPage(layers), compass ? *compass : CompassController::OfPage(page)};
}

std::shared_ptr<Blueprint> BlueprintsConverter::Process(const Source& source) {
    std::vector<Element> elements = ElementsOf(source.LayerMap);
    // The height needs no alignment, since layers are counted already.
    Align(elements, &Vector3i::x, "invalid x at " + source.Name);
    Align(elements, &Vector3i::z, "invalid y at " + source.Name);
    Vector3i size(1, 1, 1);
    for (const Element& element : elements)
        for (int Vector3i::*axis : {&Vector3i::x, &Vector3i::y, &Vector3i::z})
            size.*axis = std::max(size.*axis, element.Place.*axis + 1);
    // Before the loops below, whose work grows with the size.
    BlueprintFile::CheckSize(size);
    // With a depth of 5, z 0 becomes 4. This needs the final size, so it can't be done while the
    // size is still being measured.
    for (Element& element : elements)
        element.Place.z = size.z - 1 - element.Place.z;  // the page runs down, to the south
    if (size.y > Chunk::SIZE_Y) throw std::runtime_error("It is higher than the world");

    ConverterServiceLocator locator;
    ConverterWorld& cells = locator.Cells();
    const StringToBlockMap names(source.Compass);
    std::set<std::string> unknown;
    for (const Element& element : elements) {
        // Only columns that hold an element are taken, each before its first block is set.
        cells.TakeChunk(BlockHelper::WorldToChunkPosition(element.Place));
        cells.SetBlock(element.Place, CellOf(element.Name, names, unknown), {});
    }
    // Only after the last block is set, since panes, fences and door halves look at their
    // neighbours.
    BlockFactory::PostProcess(cells, locator);

    std::vector<BlockData> items;
    CellBox::ForEach(size, [&](Vector3i cell) {
        const BlockData block = cells.GetBlockData(cell);
        // A column that was never taken has no chunk and counts as air. The list holds no places,
        // so its order, that of ForEach, is what tells the cells apart.
        items.push_back(cells.GetChunk(cell) ? block : BlockDatas::AirBlock);
    });
    auto blueprint = std::make_shared<Blueprint>(std::move(items), std::vector<uint8_t>(), size);
    // A new id each time: converting a page twice gives two blueprints.
    blueprint->LocalId = Guid::NewGuid().ToString();
    blueprint->SetName(source.Name);
    return blueprint;
}

void BlueprintsConverter::Run(const std::vector<std::string>& arguments) {
    const std::string& source = arguments[0];
    std::optional<CompassController> compass;
    if (arguments.size() > 1) {
        // The length has to be checked as well, because find would also accept "NE" or an empty
        // text.
        if (arguments[1].size() != 1 || std::string_view("NESW").find(arguments[1]) == std::string_view::npos)
            throw std::invalid_argument("A compass is N, E, S or W, not " + arguments[1]);
        compass = CompassController(arguments[1][0]);
    }
    if (ContentHelper::IsWebAddress(source)) return Convert(ReadAddress(source, compass));
    if (!fs::is_directory(source)) return Convert(ReadFile(source, compass));

    int found = 0, failures = 0;
    for (const std::string& name : Engine::Folders::List(source)) {
        const fs::path file = fs::path(source) / name;
        // Scripts are skipped because they are the layers that the pages refer to; subfolders
        // aren't entered.
        if (!fs::is_regular_file(file) || file.extension() == ".js") continue;
        found++;
        try {
            Convert(ReadFile(file, compass));
        } catch (const std::exception& error) {
            DebugVantor::LogError("Got error while trying convert '" + name + "'\n" + error.what());
            failures++;
        }
    }
    if (found == 0) throw std::invalid_argument("There are no pages in " + source);
    // Thrown at the end, so that the other pages are saved and the program still ends with 1.
    if (failures > 0) throw std::runtime_error(std::to_string(failures) + " pages couldn't be converted");
}

}  // namespace Vantor::Cubora
