/*
 * Builds the table of an item's properties as pairs of localized title and written value.
 * PropertiesOf starts with the stacking row, which every item gets, and then takes one branch:
 * block, food, potion or gear. The helpers of that branch append their rows to the same table, so
 * the order of the calls is the order on the page. Values pass through Written, which gives
 * numbers the decimal mark of the current language.
 */
#include <fmt/format.h>

#include "engine/text/Language.h"
#include "entities/catalogue/Rocket.h"
#include "frame/records/FixedConstants.h"
#include "frame/services/IServiceLocator.h"
#include "frame/texts/ILocalizationController.h"
#include "frame/texts/LanguageCode.h"
#include "frame/texts/Localized.h"
#include "items/CatalogueItems.h"
#include "items/Item.h"
#include "items/PotionSet.h"
#include "redstone/RedstoneSet.h"
#include "ui/wiki/Wiki.h"
#include "world/blocks/BlockSet.h"
#include "world/blocks/kinds/RailBlocks.h"

namespace Vantor::Cubora::Wiki {

namespace {

using Table = std::vector<Property>;

std::string YesOrNo(bool yes) {
    return Capitals(Localized(yes ? UIElement::Yes : UIElement::No));
}

std::string WhenActivated(int level) {
    return fmt::format("{0} ({1})", level, Localized(UIElement::WhenActivated));
}

// Lets AddRow take finished texts as well as numbers. Whole numbers have no overload of their own
// and are converted to float for the one below.
std::string Written(const std::string& text) {
    return text;
}

std::string Written(float number) {
    const SystemLanguage language = IServiceLocator::Current().LocalizationController()->SystemLanguage();
    // Where the mark is a comma, 1.5 is written as "1,5".
    return ReplaceAll(fmt::format("{}", number), ".", Engine::DecimalMark(LanguageCode(language)));
}

void AddRow(Table& table, UIElement title, const auto& value) {
    table.push_back({Localized(title), Written(value)});
}

std::string Stacking(const Item& item) {
    // A limit of 1 means that the item doesn't stack; any other limit is shown together with the
    // yes.
    if (item.MaxStackCount == 1) return YesOrNo(false);
    return Localized(UIElement::StackableCountProperty, YesOrNo(true), item.MaxStackCount);
}

// --- Blocks

std::string NameOfToolKind(ToolType kind) {
    switch (kind) {
        case ToolType::Axe: return Localized(UIElement::ToolAxe);
        case ToolType::Pickaxe: return Localized(UIElement::ToolPickaxe);
        case ToolType::Shovel: return Localized(UIElement::ToolShovel);
        default: return Localized(UIElement::AnyTool);
    }
}

// One tool by its name where only that will do, else the kind of tool.
std::string HarvestTool(const Block& block) {
    // Only the first of the harvest tools decides the kind; a block without any gets None.
    const ToolType kind = block.HarvestTools().empty() ? ToolType::None : block.HarvestTools()[0];
    ItemSet::Templates tools = ItemSet::GetEquipmentItems();
    std::erase_if(tools, [&](const auto& tool) { return !tool || tool->ItemProperties.Tool.ToolType != kind; });
    // None has to be tested as well as emptiness, because for None the filter above keeps the
    // equipment that is no tool.
    if (kind == ToolType::None || tools.empty()) return Localized(UIElement::AnyTool);

    const auto& materials = block.HarvestMaterials();
    // Decides whether a tool of one material can be named. With a single material and several
    // tools of the kind, the one made of it is named; with two materials the kind alone is given,
    // unless it has just one tool.
    const bool needsOneMaterial = materials.size() == 1 && materials[0] != ItemMaterial::None;
    for (const auto& tool : tools) {
        if (tools.size() == 1 || (needsOneMaterial && Utils::GetItemMaterial(*tool) == materials[0]))
            return tool->GetDescription();
    }
    return NameOfToolKind(kind);
}

std::string Illumination(ItemId id, const Block& block) {
    // The lamp and the furnace have a separate id for their lit form. The item at hand is the
    // unlit one, so the light is read from its counterpart and marked as applying when activated.
    const auto lightOf = [](ItemId lit) { return WhenActivated(BlockSet::GetBlock(lit, 0).LightLevel()); };
    if (id == ItemId::Inactive_Redstone_Lamp) return lightOf(ItemId::Active_Redstone_Lamp);
    if (id == ItemId::Furnace) return lightOf(ItemId::Burning_Furnace);
    return std::to_string(block.LightLevel());
}

bool IsSignalSource(ItemId id) {
    // The comparator, the repeater and redstone itself count as powered ids, but get no row for
    // signal power.
    return RedstoneSet::IsPoweredRedstoneItemId(id) && id != ItemId::Redstone_Comparator &&
           id != ItemId::Redstone_Repeater_inactive && id != ItemId::Redstone;
}

std::string SignalPower(ItemId id, const Block& block) {
    if (id == ItemId::Weighted_Pressure_Plate_Light || id == ItemId::Weighted_Pressure_Plate_Heavy)
        return Localized(UIElement::PressurePlateEntityDescription);
    if (id == ItemId::Daylight_Sensor) return Localized(UIElement::DependsOnLightLevel);
    // A block at rest may have a power level of 0, so the maximum is shown instead, marked as
    // applying when activated. Plates and the daylight sensor have returned a text above, as one
    // number would not describe them.
    return block.PowerLevel() == 0 ? WhenActivated(Constants::MaxRedstonePower) : std::to_string(block.PowerLevel());
}

void AddBlockRows(Table& table, const Item& item) {
    const Block& block = BlockSet::GetBlock(item.ItemId, item.DecorId);
    // Compared with a tolerance, as it is a float. A block that doesn't burn gets a plain no in
    // place of a zero.
    const bool burns = !Engine::Approximately(block.Flammability(), 0);
    AddRow(table, UIElement::FlamableProperty, burns ? Written(block.Flammability()) : YesOrNo(false));
    AddRow(table, UIElement::ToolProperty, HarvestTool(block));
    AddRow(table, UIElement::HardnessProperty, block.Hardness());
    AddRow(table, UIElement::IlluminationProperty, Illumination(item.ItemId, block));
    AddRow(table, UIElement::ExplosionResistanceProperty, block.BlastResistance());
    // Negated, since the row tells whether the block falls.
    AddRow(table, UIElement::AffectedByGravityProperty, YesOrNo(!block.CanLevitate()));
    // Left out for blocks that don't explode. The cast shows the whole part only.
    if (block.ExplosionPower() != 0) AddRow(table, UIElement::ExplosionPower, int(block.ExplosionPower()));
    if (IsSignalSource(item.ItemId)) AddRow(table, UIElement::PowerOfSignalProperty, SignalPower(item.ItemId, block));
}

// --- Other things

void AddPotionRows(Table& table, const Item& item) {
    const PotionProperties& potion = item.ItemProperties.Potion;
    // Arrows can carry a potion too, and the lookup is told so by its last argument. If it finds
    // no effect, the table gets no row for duration.
    if (const auto effect = PotionSet::GetPotion(potion.PotionType, potion.Lvl, item.ItemId == ItemId::Arrow))
        AddRow(table, UIElement::DurationProperty, effect->FullDuration());
}

void AddGearRows(Table& table, const Item& item) {
    const ItemProperties& gear = item.ItemProperties;
    // The first kind that fits wins, so something that is both tool and weapon shows its values as
    // a tool. An item that fits none, such as a plain material, adds no rows.
    if (gear.Tool.ToolType != ToolType::None) {
        AddRow(table, UIElement::DurabilityProperty, gear.Tool.MaxDurability);
        AddRow(table, UIElement::DamageProperty, gear.Tool.MaxDamage);
    } else if (gear.Weapon.WeaponType != WeaponType::None) {
        AddRow(table, UIElement::DurabilityProperty, gear.Weapon.MaxDurability);
        AddRow(table, UIElement::DamageProperty, gear.Weapon.MaxDamage);
    } else if (gear.Armor.ArmorType != ArmorType::None) {
        AddRow(table, UIElement::DurabilityProperty, gear.Armor.MaxDurability);
        AddRow(table, UIElement::DefenseProperty, gear.Armor.DefensePoints);
    } else if (item.ItemId == ItemId::Rocket) {
        // Rockets share one item id, and the decor id tells their types apart; damage and radius
        // both depend on the type.
        const RocketType type = Rocket::DecorToType(item.DecorId);
        AddRow(table, UIElement::DamageProperty, Rocket::AttackDamage(type));
        AddRow(table, UIElement::ExplosionRadiusProperty, Rocket::BlastRad(type));
    }
}

}  // namespace

std::vector<Property> PropertiesOf(const Item& item) {
    Table table;
    AddRow(table, UIElement::StackableProperty, Stacking(item));
    // Rails are named separately, so that they get block rows even where IsBlock is false. The
    // order matters: an item with both food points and a potion type is treated as food.
    if (item.IsBlock || BlockRail::IsRail(item.ItemId)) {
        AddBlockRows(table, item);
    } else if (item.ItemProperties.Food.FoodPoints >= 1) {
        AddRow(table, UIElement::NutritionProperty, item.ItemProperties.Food.FoodPoints);
    } else if (item.ItemProperties.Potion.PotionType != PotionType::None) {
        AddPotionRows(table, item);
    } else {
        AddGearRows(table, item);
    }
    return table;
}

}  // namespace Vantor::Cubora::Wiki
