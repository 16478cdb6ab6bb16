/*
 * Records where one liquid stands around the world's origin, and later looks up each recorded cell
 * in the current world. Record collects the cells, ToXml writes them, and Load reads them back
 * through Fields. The check logs each mismatch and sums them up in one result.
 */
#include "tools/checks/LiquidChecker.h"

#include <fmt/format.h>

#include "frame/DebugVantor.h"
#include "frame/services/IServiceLocator.h"
#include "player/IClientPlayerController.h"
#include "shared/types/PlayerData.h"
#include "tools/checks/XmlHelper.h"
#include "tools/commands/ToolCommands.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

// These names have to match the elements that LiquidXml::ToXml writes by hand.
void LiquidChecker::Liquid::Fields(const XmlElement& fields) {
    fields("Position", Position)("Height", Height)("Depth", Depth)("Additional", Additional);
}

void LiquidChecker::LiquidXml::Fields(const XmlElement& fields) {
    fields("Liquids", Liquids);
}

std::string LiquidChecker::LiquidXml::ToXml() const {
    std::string text = "<LiquidXml>\n<Liquids>\n";
    for (const Liquid& cell : Liquids)
        text += fmt::format(
            "<Liquid><Position><x>{}</x><y>{}</y><z>{}</z></Position><Height>{}</Height><Depth>{}</Depth>"
            "<Additional>{}</Additional></Liquid>\n",
            cell.Position.x, cell.Position.y, cell.Position.z, cell.Height, cell.Depth, cell.Additional);
    return text + "</Liquids>\n</LiquidXml>\n";
}

// Gives the file's name without its extension, for saving and loading alike. It knows only the two
// flowing kinds and throws on any other item.
std::string LiquidChecker::GetLiquidXmlPath(ItemId liquid) {
    if (liquid == ItemId::Flowing_Water) return "water";
    if (liquid == ItemId::Flowing_Lava) return "lava";
    throw std::invalid_argument("This is no liquid: " + ToString(liquid));
}

LiquidChecker::LiquidXml LiquidChecker::Load(ItemId liquid) {
    return XmlHelper::LoadXmlData<LiquidXml>("Tests/" + GetLiquidXmlPath(liquid));
}

// Needs a local player, whose dimension decides which columns are read.
LiquidChecker::LiquidXml LiquidChecker::Record(ItemId liquid) {
    const IServiceLocator& locator = IServiceLocator::Current();
    const auto dimension = static_cast<int16_t>(locator.LocalPlayer()->PlayerData()->DimensionType);
    LiquidXml record;
    // The corners -16 and 0 cover x and z from -16 to 15. A column that is not loaded is skipped,
    // so load all four before saving a record.
    for (int cornerX : {-16, 0})
        for (int cornerZ : {-16, 0}) {
            const Chunk* chunk = locator.World()->GetChunk(cornerX, cornerZ, dimension);
            if (!chunk) continue;
            for (int x = 0; x < 16; x++)
                for (int z = 0; z < 16; z++)
                    for (int y = 0; y < 128; y++)
                        if (const BlockData cell = chunk->GetBlock(x, y, z); cell.ItemId() == liquid)
                            record.Liquids.push_back(
                                {{cornerX + x, y, cornerZ + z}, cell.GetHeight(), cell.Depth(), cell.AdditionalData()});
        }
    return record;
}

void LiquidChecker::SaveLiquidBlocks(ItemId liquid, const std::filesystem::path& folder) {
    ToolCommands::WriteFile(folder / (GetLiquidXmlPath(liquid) + ".xml"), Record(liquid).ToXml());
}

bool LiquidChecker::CheckLiquid(ItemId liquid) {
    return CheckLiquid(liquid, Load(liquid));
}

bool LiquidChecker::CheckLiquid(ItemId liquid, const LiquidXml& record) {
    bool isSame = true;
    // Logs a failed expectation and remembers it in isSame, but lets the check go on, so one run
    // reports every mismatch. The returned value lets the caller skip tests that depend on this
    // one.
    auto expect = [&](bool holds, const char* otherwise, Vector3i place) {
        if (!holds) DebugVantor::LogError(otherwise + place.ToString());
        isSame &= holds;
        return holds;
    };
    for (const Liquid& recorded : record.Liquids) {
        const Vector3i place = recorded.Position;
        const BlockData cell = IServiceLocator::Current().World()->GetBlockData(place);
        // Where the liquid itself is missing, its height and depth mean nothing, so the place gets
        // one error instead of up to four.
        if (!expect(cell.ItemId() == liquid, "No liquid in position ", place)) continue;
        expect(cell.GetHeight() == recorded.Height, "Height doesn't match in position ", place);
        expect(cell.Depth() == recorded.Depth, "Depth doesn't match in position ", place);
        expect(cell.AdditionalData() == recorded.Additional, "AdditionalData doesn't match in position ", place);
    }
    // Logged whatever the outcome; the verdict is the returned value, which is true for an empty
    // record.
    DebugVantor::Log("Check liquid finished!");
    return isSame;
}

}  // namespace Vantor::Cubora
