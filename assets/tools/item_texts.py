#!/usr/bin/python3
"""Writes the English name and description of every item to Localization/Items/English.json."""
import json
import pathlib

TARGET = pathlib.Path(__file__).resolve().parent.parent / "Localization/Items/English.json"

WOODS = ["Oak", "Spruce", "Birch", "Jungle", "Acacia", "Dark Oak"]
COLOURS = ["White", "Orange", "Magenta", "Light Blue", "Yellow", "Lime", "Pink", "Grey", "Light Grey", "Cyan", "Purple",
           "Blue", "Brown", "Green", "Red", "Black"]

# item id | names of its variants, from 0, parted by ";" | description. "{wood}" and "{colour}" stand for all of them.
TABLE = """
Air | Air | Nothing at all.
Void | Void | Where the world ends.
Stone | Stone; Granite; Polished Granite; Diorite; Polished Diorite; Andesite; Polished Andesite | The rock below the soil. Dig it with a pickaxe.
Grass_Block | Grass Block | Soil with a green coat, which spreads to bare dirt in the light.
Dirt | Dirt; Coarse Dirt; Forest Soil | Soft ground, quickly dug with a shovel.
Grass_Path | Footpath | Trodden ground for the ways between your houses.
Farmland | Farmland | Soil tilled with a hoe. Crops grow best on it near water.
Mycelium | Fungal Soil | Ground threaded with fungus, where mushrooms thrive.
Cobblestone | Cobblestone | Broken stone: good for walls, tools and furnaces.
Moss_Stone | Mossy Cobblestone | Old stone from damp places.
Bedrock | Bedrock | The floor of the world. No tool leaves a mark on it.
Flowing_Water | Water | Flows downhill, puts out fire and waters fields.
Flowing_Lava | Lava | Molten rock. It burns whatever it touches.
Fire | Fire | Spreads over wood, wool and leaves.
Sand | Sand; Red Sand | Falls when nothing holds it. Melts to glass in a furnace.
Gravel | Gravel | Falls when nothing holds it, and sometimes hides flint.
Sandstone | Sandstone; Carved Sandstone; Smooth Sandstone | Pressed sand that stays where you put it.
Red_Sandstone | Red Sandstone; Carved Red Sandstone; Smooth Red Sandstone | Pressed red sand that stays where you put it.
Clay_Block | Clay Block | Lies under shallow water and breaks into lumps of clay.
Hardened_Clay | Fired Clay | Clay baked hard. It takes any dye.
Stained_Clay | {colour} Fired Clay | Baked clay in a warm, earthy shade.
Concrete | {colour} Concrete | Hard, smooth and bright.
Concrete_Powder | {colour} Concrete Powder | Falls like sand and sets to concrete in water.
Bricks | Bricks | A sturdy wall of fired clay.
Stone_Bricks | Stone Bricks; Mossy Stone Bricks; Cracked Stone Bricks; Carved Stone Bricks | Dressed stone for castles and cellars.
Obsidian | Obsidian | Forms where water meets lava. A frame of it, set alight, opens a portal.
Portal | Portal | Step in to travel to the Cinderdeep, or back.
Ice | Ice | Slippery, and melts near bright light.
Packed_Ice | Glacier Ice | Slippery, and too cold to melt.
Snow | Snow | A thin white blanket. A shovel turns it into snowballs.
Snow_Block | Snow Block | Packed snow to build with.
Slime | Slime Block | Springy and sticky: pistons drag its neighbours along.
Sponge | Sponge; Wet Sponge | Soaks up the water around it. A furnace dries it again.
Glass | Glass; {colour} Glass | Lets the light in and keeps the night out. Breaks easily.
Glass_Pane | Glass Pane; {colour} Glass Pane | A thin window that joins its neighbours.
Iron_Bars | Iron Bars | A grille that joins its neighbours.
Wool | {colour} Wool | Soft and easily burnt. Makes beds and carpets.
Carpet | {colour} Carpet | A thin, soft covering for floors.

Netherrack | Cinderstone | The brittle red rock of the Cinderdeep. Fire on it never dies.
Soul_Sand_Block | Ash Mire | Clinging ground that slows your steps. Ember caps grow on it.
Glowstone | Sunstone | A brightly shining crystal from the roofs of the Cinderdeep.
Glowstone_Dust | Sunstone Dust | Makes potions stronger. Four heaps make a block.
Magma_Block | Magma Block | Hot enough to scorch your feet.
Nether_Brick | Cinder Bricks | Dark masonry that no fire harms.
Red_Nether_Brick | Red Cinder Bricks | Cinder bricks stained with ember caps.
Nether_Brick_item | Cinder Brick | Cinderstone fired in a furnace.
Nether_Brick_Fence | Cinder Brick Fence | A fence that no fire harms.
Nether_Wart | Ember Cap | A fungus that grows on ash mire.
Nether_Wart_Item | Ember Cap | The first ingredient of almost every potion. Grows on ash mire.
Nether_Wart_Block | Ember Cap Block | Ember caps pressed into a deep red block.
Nether_Quartz_Ore | Quartz Ore | White veins in the rock of the Cinderdeep.
Nether_Quartz | Quartz | A white crystal for fine masonry and clever circuits.
Block_of_Quartz | Quartz Block; Carved Quartz Block; Quartz Pillar | Gleaming white stone for grand buildings.
NetherStar | Cinder Star | A rare, cold light: the heart of a beacon.

Coal_Ore | Coal Ore | Any pickaxe frees its coal.
Iron_Ore | Iron Ore | Dig it with a stone pickaxe or better, then smelt it.
Gold_Ore | Gold Ore | Dig it with an iron pickaxe or better, then smelt it.
Diamond_Ore | Diamond Ore | Rare and deep down. Needs an iron pickaxe or better.
Emerald_Ore | Emerald Ore | Very rare. Needs an iron pickaxe or better.
Lapis_Lazuli_Ore | Lapis Lazuli Ore | Holds the blue stone that enchanters need.
Redstone_Ore | Electrium Ore | Holds the dust that carries signals. Glows when touched.
Glowing_Redstone_Ore | Electrium Ore | Holds the dust that carries signals. Glows when touched.
Block_of_Coal | Coal Block | Nine lumps of coal that burn as long as ten.
Block_of_Iron | Iron Block | Nine ingots in one block. Anvils are made of it.
Block_of_Gold | Gold Block | Nine ingots in one shining block.
Block_of_Diamond | Diamond Block | Nine diamonds in one block.
Block_of_Emerald | Emerald Block | Nine emeralds in one block.
Lapis_Lazuli_Block | Lapis Lazuli Block | Nine pieces of lapis lazuli in one block.
Block_of_Redstone | Electrium Block | Always gives a signal, and pistons can move it.
Coal | Coal; Charcoal | Fuel for furnaces and the flame of torches.
Iron_Ingot | Iron Ingot | For good tools, armour, buckets and rails.
Gold_Ingot | Gold Ingot | Soft and precious. Golden tools are quick, but wear fast.
Iron_nugget | Iron Nugget | Nine make an ingot.
Gold_Nugget | Gold Nugget | Nine make an ingot.
Diamond | Diamond | Makes the best tools and armour.
Emerald | Emerald | Traders take it as money.
Flint | Flint | A sharp stone for arrows and for striking fire.
Clay | Lump of Clay | A furnace bakes it into a brick.
Brick | Brick | For brick walls and flower pots.

Wood | {wood} Log | Cut it into planks, or burn it to charcoal.
Wooden_Planks | {wood} Planks | The start of nearly everything: sticks, tools, tables and houses.
Sapling | {wood} Sapling | Plant it on soil in the light, and a tree will grow.
Leaves | {wood} Leaves | Sometimes drop a sapling. Shears take them whole.
Wood_Slab | {wood} Slab | Half a block high, for floors, roofs and steps.
Oak_Fence | {wood} Fence | Too high for animals to jump over.
Stone_Slab | Stone Slab; Sandstone Slab; Wooden Slab; Cobblestone Slab; Brick Slab; Stone Brick Slab; Cinder Brick Slab; Quartz Slab; Stone Slab; Sandstone Slab; Wooden Slab; Cobblestone Slab; Brick Slab; Stone Brick Slab; Cinder Brick Slab; Quartz Slab | Half a block high, for floors, roofs and steps.
Red_Sandstone_Slab | Red Sandstone Slab | Half a block high, for floors, roofs and steps.
Cobblestone_Wall | Cobblestone Wall; Mossy Cobblestone Wall | A low wall that joins its neighbours, too high to jump over.
Stick | Stick | The handle of every tool and torch.

Shrub | Dry Shrub; Tall Grass; Fern; Tall Grass; Dry Grass | Wild growth. Cutting it sometimes gives seeds.
Dead_Bush | Dry Bush | All that grows in the driest places.
Dandelion | Dandelion | A meadow flower that gives yellow dye.
Flower | Poppy; Blue Orchid; Allium; Starflower; Red Tulip; Orange Tulip; White Tulip; Pink Tulip; Daisy | A flower for gardens, pots and dyes.
Sunflower | Sunflower; Lilac; Meadow Grass; Large Fern; Rose Bush; Peony | A plant as tall as you are.
Brown_Mushroom | Brown Mushroom | Grows in the shade. Good in a stew.
Red_Mushroom | Red Mushroom | Grows in the shade. Good in a stew.
Cactus | Cactus | Grows on sand and pricks whoever touches it.
Sugar_Canes | Sugar Cane | Grows beside water. Gives sugar and paper.
Vines | Vines | Hang from walls and trees, and can be climbed.
Lily_Pad | Lily Pad | Floats on water and bears your weight.
Cobweb | Cobweb | Slows whoever is caught in it. Cut it for string.
Pumpkin | Pumpkin Lantern; Pumpkin | A big orange fruit. With a torch inside it gives light.
Melon_block | Melon | Breaks into juicy slices.
Hay_Bale | Hay Bale | Nine sheaves of wheat, tied together.
Cocoa | Cocoa Pod | Grows on the trunks of jungle trees.
Crops | Wheat | Harvest it when it turns golden.
Carrot_Block | Carrots | Pull them when their tops are tall.
Potato_Block | Potatoes | Dig them when their leaves are full.
Beetroot_Block | Beetroots | Pull them when their roots show.
Pumpkin_Stem | Pumpkin Vine | Grows pumpkins on the free ground beside it.
Melon_Stem | Melon Vine | Grows melons on the free ground beside it.
Seeds | Wheat Seeds | Sow them on farmland. Chickens love them.
Pumpkin_Seeds | Pumpkin Seeds | Sow them on farmland, with room beside.
Melon_Seeds | Melon Seeds | Sow them on farmland, with room beside.
Beetroot_Seeds | Beetroot Seeds | Sow them on farmland.
Wheat | Wheat | Bakes into bread. Cows and sheep follow it.

Torch | Torch | Lights up the dark and keeps monsters from appearing.
Lantern | Lantern | A bright light to stand or hang.
Campfire | Campfire | Gives light and cooks up to four pieces of food without fuel.
Beacon | Beacon | On a pyramid of precious blocks it strengthens everyone near.
Bed | Bed | Sleep through the night, and wake here when you have died.
Ladder | Ladder | Hang it on a wall to climb.
Sign_item | Sign | Shows a few words of your own.
Standing_Sign | Sign | Shows a few words of your own.
Wall_Sign | Sign | Shows a few words of your own.
Painting | Painting | Brightens a bare wall.
Item_Frame | Item Frame | Shows one item on a wall. Click it to turn the item.
Flower_Pot_Block | Flower Pot | Holds a flower or a sapling.
Garland | Garland | A festive trimming for walls.
GiftBox | Gift Box | Who knows what is inside?
Bookshelf | Bookshelf | Around an enchanting table it makes the enchantments stronger.
Furniture | Furniture | A piece of your own design, made with the hammer.
Crafting_Table | Crafting Table | Place it and click it to craft larger things, such as tools.
Chest | Chest | Stores your things. Two side by side make a large one.
Furnace | Furnace | Smelts ore and cooks food, as long as it has fuel.
Burning_Furnace | Furnace | Smelts ore and cooks food, as long as it has fuel.
Cauldron | Cauldron | Holds water, lava or a potion, and fills in the rain.
Anvil | Anvil; Dented Anvil; Cracked Anvil | Repairs, combines and names items. Falls when nothing holds it.
Enchantment_Table | Enchanting Table | Turns experience and lapis lazuli into enchantments.
Brewing_stand | Brewing Stand | Brews up to three potions at a time.
Monster_Spawner | Creature Cage | Brings forth creatures while a player is near.
TNT | TNT | Explodes a moment after fire or a signal reaches it. Run!
Wooden_door | Wooden Door | Opens with a click or a signal.
Iron_Door | Iron Door | Opens only with a signal.
Wooden_Trapdoor | Wooden Trapdoor | A hatch that opens with a click or a signal.
Iron_Trapdoor | Iron Trapdoor | A sturdy hatch for floors and ceilings.

Redstone | Electrium Dust | Lay it on the ground to carry a signal up to fifteen blocks.
Redstone_Torch_active | Electrium Torch | Gives a signal, unless its own block gets one.
Redstone_Torch_inactive | Electrium Torch | Gives a signal, unless its own block gets one.
Redstone_Repeater_inactive | Repeater | Passes a signal on at full strength, after a delay that you set.
Redstone_Repeater_active | Repeater | Passes a signal on at full strength, after a delay that you set.
Redstone_Comparator | Comparator | Compares signals, and tells how full a container is.
Inactive_Redstone_Lamp | Electrium Lamp | Shines while it gets a signal.
Active_Redstone_Lamp | Electrium Lamp | Shines while it gets a signal.
Lever | Lever | Switches a signal on and off.
Wooden_Button | Wooden Button | Gives a short signal when pressed.
Stone_Button | Stone Button | Gives a short signal when pressed.
Wooden_Pressure_Plate | Wooden Pressure Plate | Gives a signal while anything lies or stands on it.
Stone_Pressure_Plate | Stone Pressure Plate | Gives a signal while somebody stands on it.
Weighted_Pressure_Plate_Light | Golden Pressure Plate | The more there is on it, the stronger its signal.
Weighted_Pressure_Plate_Heavy | Iron Pressure Plate | Needs a heavy load for a strong signal.
Tripwire_Hook | Tripwire Hook | Two of them with string between give a signal when it is crossed.
Tripwire | Tripwire | A string stretched between two hooks.
Daylight_Sensor | Daylight Sensor | The brighter the day, the stronger its signal.
Observer | Observer | Gives a short signal when the block before it changes.
Piston | Piston | Pushes blocks when it gets a signal.
Sticky_Piston | Sticky Piston | Pushes blocks, and pulls one back again.
Piston_Head | Piston Head | The moving part of a piston.
Piston_Extension | Piston Arm | The moving part of a piston.
Hopper | Hopper | Takes items from above and passes them on.
Dropper | Dropper | Drops one of its items at each signal.
Dispenser | Dispenser | Shoots or uses one of its items at each signal.
Rail | Rail | A track for carts. It bends and climbs by itself.
Powered_Rail | Booster Rail | Speeds carts up while it gets a signal, and brakes them without.
Detector_Rail | Sensor Rail | Gives a signal while a cart is on it.
Activator_Rail | Trigger Rail | With a signal it sets off the carts that pass.
Minecart | Cart | Put it on rails and climb in.
CartChest | Chest Cart | Carries your goods along the rails.
CartHopper | Hopper Cart | Gathers what lies along the rails.
CartTNT | TNT Cart | A bomb on wheels.
Boat | Boat | The quickest way across water.
Saddle | Saddle | Lets you ride an animal.
Lead | Lead | Leads an animal, or ties it to a fence.
Carrot_On_A_Stick | Carrot Lure | Steers the pig that you ride.

Bucket | Bucket | Carries water, lava or milk.
Water_Bucket | Bucket of Water | Pour it out to make a spring.
Lava_Bucket | Bucket of Lava | Dangerous to pour, and the longest-burning fuel there is.
Milk_Bucket | Bucket of Milk | A drink that ends the effects of all potions.
Flint_and_Steel | Fire Striker | Lights fires, TNT and portals.
Shears | Shears | Take wool from sheep and leaves from trees.
Fishing_Rod | Fishing Rod | Cast it into water, and pull when the float dips.
Bobber | Float | Dips when a fish bites.
Hammer | Hammer | In creative worlds, turns what you have built into a piece of furniture.
Picker | Picker | Takes the block that you point at into your hand.
Trowel | Trowel | Click a slope with it to change its shape.
Bow | Bow | Hold to draw, let go to shoot. Needs arrows.
Crossbow | Crossbow; Crossbow with Arrow; Crossbow with Rocket | Stays loaded until you shoot.
Trident | Trident | Strikes hard, in the hand or thrown.
Shield | Shield | Wear it to ward off blows and arrows from the front.
Snowball | Snowball | For throwing.
PumpkinProjectile | Flying Pumpkin | Duck!
Ender_Pearl | Shade Pearl | Throw it, and you will stand where it lands.
Rocket | Rocket; {colour} Rocket | A firework. More gunpowder sends it higher.
Bottle_o_Enchanting | Bottle of Experience | Throw it to free the experience inside.
Glass_Bottle | Glass Bottle | Fill it with water to start brewing.
XpOrb | Experience | Gather it to gain levels for enchanting.
Coin | Coin | Buys things in the shop.
EventItem | Bell; Painted Egg; Butterfly | A keepsake of the season. Traders give gifts for it.

Apple | Apple | A small snack that sometimes falls from leaves.
Golden_Apple | Gilded Apple | Heals you, and can be eaten when you are full.
Bread | Bread | A filling meal from three sheaves of wheat.
Cookie | Cookie | A sweet little bite.
Cake_Block | Cake | Put it down and eat it slice by slice.
Pumpkin_Pie | Pumpkin Pie | Sweet and very filling.
Melon | Melon Slice | A light, juicy snack.
Glistering_Melon | Gilded Melon Slice | Not for eating: it brews potions of healing.
Carrot_Item | Carrot | Eat it, or plant it on farmland. Pigs love it.
Golden_Carrot | Gilded Carrot | Keeps you full for long, and brews night vision.
Potato_Item | Potato | Plant it on farmland, or bake it.
Baked_Potato | Baked Potato | A simple, filling meal.
Poisonous_Potato | Green Potato | Better not eaten.
Beetroot_item | Beetroot | A small bite, or the start of a soup.
Bowl | Bowl | For soups and stews.
Mushroom_Stew | Mushroom Stew | A warm meal from the forest.
Rabbit_Stew | Rabbit Stew | The heartiest meal there is.
Beetroot_Soup | Beetroot Soup | A warm red meal.
Rotten_Flesh | Spoiled Meat | Food for the desperate.
Clownfish | Clownfish | Pretty, but hardly a mouthful.
Pufferfish | Pufferfish | Poisonous to eat. Brews water breathing.
Sugar | Sugar | For baking, and for potions of swiftness.
Egg | Egg | For baking, or for throwing.
Spider_Eye | Spider Eye | Brews poison.
Fermented_Spider_Eye | Pickled Spider Eye | Turns a potion into its opposite.
Blaze_Rod | Ember Rod | Never cools down. Grinds to ember powder.
Blaze_Powder | Ember Powder | Brews potions of strength.
Magma_Cream | Magma Jelly | Brews fire resistance.
Ghast_Tear | Wailer's Tear | Brews potions of regeneration.
Rabbit_s_Foot | Lucky Paw | Brews potions of leaping.
Rabbit_Hide | Rabbit Hide | Four make a piece of leather.
Leather | Leather | For light armour and books.
Feather | Feather | Keeps an arrow on its course.
Bone | Bone | Grinds to bone meal.
Slimeball | Slimeball | The glue of sticky pistons and leads.
String | String | For bows, fishing rods and tripwires.
Gunpowder | Gunpowder | For TNT, rockets and splash potions.
Paper | Paper | For books and rockets.
Book | Book | Fills a shelf, or takes an enchantment.
Enchanted_Book | Enchanted Book | An anvil passes its enchantment on to an item.
Prismarine_Shard | Sea Glass | A smooth green splinter from the deep.
Prismarine_Crystals | Sea Crystals | They glimmer like sunlit water.
"""

STAIRS = {f"{wood.replace(' ', '_')}_Wood_Stairs": wood for wood in WOODS} | {
    "Cobblestone_Stairs": "Cobblestone", "Brick_Stairs": "Brick", "Stone_Brick_Stairs": "Stone Brick",
    "Sandstone_Stairs": "Sandstone", "Red_Sandstone_Stairs": "Red Sandstone", "Nether_Brick_Stairs": "Cinder Brick",
    "Quartz_Stairs": "Quartz"}
SLOPES = ["Wood", "WoodenPlanks", "Stone", "Glass", "StainedClay", "Concrete", "ConcretePowder", "Wool", "Special"]
# raw id, cooked id, name
MEATS = [("Raw_Porkchop", "Cooked_Porkchop", "Pork"), ("Raw_Beef", "Steak", "Beef"),
         ("Raw_Chicken", "Cooked_Chicken", "Chicken"), ("Raw_Bear", "Cooked_Bear", "Bear Meat"),
         ("Raw_Lion", "Cooked_Lion", "Lion Meat"), ("Raw_Rabbit", "Cooked_Rabbit", "Rabbit"),
         ("Raw_Fish", "Cooked_Fish", "Fish"), ("Raw_Salmon", "Cooked_Salmon", "Salmon")]

TOOLS = {"Pickaxe": "Digs stone and ore.", "Axe": "Fells trees and cuts wood.", "Shovel": "Digs soil, sand and snow.",
         "Hoe": "Tills soil into farmland.", "Sword": "Your weapon against monsters."}
TOOL_MATERIALS = {"Wooden": "Enough for a start.", "Stone": "Cheap, and better than wood.",
                  "Iron": "Strong and lasting.", "Golden": "Handsome, but soon worn out.",
                  "Diamond": "The best there is."}
ARMOUR = {"Helmet": "head", "Chestplate": "body", "Leggings": "legs", "Boots": "feet"}
ARMOUR_MATERIALS = {"Leather": "a little", "Chain": "fairly well", "Golden": "fairly well", "Iron": "well",
                    "Diamond": "best of all"}
# Ids that don't follow their family's pattern.
ODD_IDS = {"Diamond_Pickaxe": "Diamon_Pickaxe", "Diamond_Axe": "Diamon_Axe", "Leather_Helmet": "Leather_Cap",
           "Leather_Chestplate": "Leather_Tunic", "Leather_Leggings": "Leather_Pants"}
LEATHER_NAMES = {"Helmet": "Cap", "Chestplate": "Jerkin", "Leggings": "Trousers"}

BREWS = [("Water", "Plain water: the start of every potion."),
         ("Base Brew", "Does nothing yet. One more ingredient makes it a potion."),
         ("Murky Brew", "A brew that went wrong."), ("Bland Brew", "A brew that went wrong.")]
FIRST_EFFECT = 5
EFFECTS = [("Regeneration", "Slowly restores health."), ("Swiftness", "Quickens the step."),
           ("Fire Resistance", "Protects from fire and lava."), ("Poison", "Slowly drains health."),
           ("Healing", "Restores health at once."), ("Night Vision", "Makes the dark as bright as day."),
           ("Weakness", "Makes blows feeble."), ("Strength", "Makes blows harder."), ("Slowness", "Makes legs heavy."),
           ("Leaping", "Makes jumps higher."), ("Harming", "Wounds at once."),
           ("Water Breathing", "Gives breath under water."), ("Invisibility", "Hides from sight.")]
EXPERIENCE_SPLASH = 18

# The dyes that are found rather than made.
NATURAL_DYES = {0: ("Ink", "A black dye."), 3: ("Cocoa Beans", "A brown dye, and the taste of cookies."),
                4: ("Lapis Lazuli", "A blue dye, and the price of every enchantment."),
                15: ("Bone Meal", "Makes plants grow at once, and dyes things white.")}
CREATURES = ["Chicken", "Pig", "Cow", "Lion", "Sheep", "Shambler", "Rattlebow", "Grizzly Bear", "Scorpion", "Fusewick",
             "Polar Bear", "Spider", "Trader", "Horse", "Wolf", "Ocelot", "Rabbit", "Bird", "Bog Hag", "Iron Sentinel",
             "Shadewalker", "Eagle", "Wailer", "Slime", "Fish", "Piranha", "Blighted Trader", "Mummy", "Mantis",
             "Cinder Knight"]

items = {}


def add(item, name, description, decor=0):
    variants = items.setdefault(ODD_IDS.get(item, item), {})
    assert decor not in variants, item
    variants[decor] = {"LocalizedTexts": {"Ironholm": {"Description": name, "ExtendedDescription": description}}}


def spelled_out(name):
    for mark, words in (("{wood}", WOODS), ("{colour}", COLOURS)):
        if mark in name:
            return [name.replace(mark, word) for word in words]
    return [name]


def add_table():
    for row in filter(None, TABLE.splitlines()):
        item, names, description = row.split(" | ")
        for decor, name in enumerate(each for name in names.split("; ") for each in spelled_out(name)):
            add(item, name, description, decor)


def add_families():
    for item, material in STAIRS.items():
        add(item, f"{material} Stairs", "Walk up them without jumping. Good for roofs, too.")
    for wood in WOODS:
        add(f"{wood.replace(' ', '_')}_fence_gate", f"{wood} Gate", "A way through a fence that opens with a click.")
    for slope in SLOPES:
        add(f"Slope{slope}", "Slope", "A slanted block for roofs and ramps.")
    for raw, cooked, name in MEATS:
        add(raw, f"Raw {name}", "Much more filling once it is cooked.")
        add(cooked, f"Roast {name}", "A good, filling meal.")
    for decor in range(len(COLOURS)):
        add("Dye", *NATURAL_DYES.get(decor, (f"{COLOURS[15 - decor]} Dye", "Colours wool, glass and clay.")), decor)
    for decor, creature in enumerate(CREATURES):
        add("Spawn_Egg", f"{creature} Charm", "Use it on the ground to call this creature into the world.", decor)


def add_gear():
    for material, quality in TOOL_MATERIALS.items():
        for tool, use in TOOLS.items():
            add(f"{material}_{tool}", f"{material} {tool}", f"{use} {quality}")
    for material, quality in ARMOUR_MATERIALS.items():
        for piece, part in ARMOUR.items():
            name = LEATHER_NAMES.get(piece, piece) if material == "Leather" else piece
            add(f"{material}_{piece}", f"{material} {name}", f"Protects your {part} {quality}.")
    for mount in ("Horse", "Elephant"):
        for material in ("Leather", "Iron", "Golden", "Diamond"):
            add(f"{mount}Armor{material}", f"{material} {mount} Armour", f"Protects a tamed {mount.lower()}.")


def add_potions():
    add("Arrow", "Arrow", "For bows, crossbows and dispensers.")
    add("Lingering_Potion", "Potion of Mist", "Leaves a cloud where it breaks.")
    add("Splash_Potion", "Bottle of Experience", "Throw it to free the experience inside.", EXPERIENCE_SPLASH)
    for decor, (name, description) in enumerate(BREWS):
        add("Potion", f"Bottle of {name}", description, decor)
        add("Splash_Potion", f"Splash Bottle of {name}", description, decor)
    for decor, (name, effect) in enumerate(EFFECTS, FIRST_EFFECT):
        add("Potion", f"Potion of {name}", effect, decor)
        add("Splash_Potion", f"Splash Potion of {name}", f"{effect} Throw it to reach everyone near.", decor)
        add("Arrow", f"Arrow of {name}", f"{effect} Acts on whoever it hits.", decor)


def main():
    for step in (add_table, add_families, add_gear, add_potions):
        step()
    rows = ",\n".join(f" {json.dumps(item)}: {{\n" +
                      ",\n".join(f'  "{decor}": {json.dumps(variants[decor])}' for decor in sorted(variants)) + "}"
                      for item, variants in sorted(items.items()))
    TARGET.parent.mkdir(parents=True, exist_ok=True)
    TARGET.write_text(f'{{"Items": {{\n{rows}\n}}}}\n')


if __name__ == "__main__":
    main()
