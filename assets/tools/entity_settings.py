#!/usr/bin/env python3
"""Writes assets/EntitySettings/*.json, the numbers of every kind of entity, from the table below, and assets/Mobs/*.json,
the scene objects that carry their models.

Boxes are width x height (x length) in blocks, speeds blocks per second, damage for easy, normal and hard worlds, times
game ticks (20 a second). What a row leaves out is worked out from the rest.
"""
import json
from pathlib import Path

ASSETS = Path(__file__).resolve().parent.parent

# Fills what a kind doesn't say; see `settings` for the rest.
WALKER = dict(armor=0, damage=None, reach=1.5, cooldown=20, chase=16, follow=8, knock=5, xp=(1, 4), climbs=False,
              swim=None, fly=0, fall=3, fat=False, shadow=True, immune=[], eyes=None, **{"long": None})
UNDEAD = ["Poison", "Regeneration"]


def kind(width, height, health, walk, run, **more):
    assert not set(more) - set(WALKER), more
    return WALKER | dict(width=width, height=height, health=health, walk=walk, run=run) | more


def undead(*numbers, **more):
    return kind(*numbers, **more) | dict(immune=UNDEAD)


FARMER = kind(0.6, 1.8, 20, 1.6, 3.0, xp=(0, 0))
PLAYER = kind(0.6, 1.8, 20, 4.3, 6.0, fly=8, climbs=True, swim=2.2, damage=(1, 1, 1), reach=3, cooldown=10, xp=(0, 0))
STANDING = kind(0.9, 1.8, 20, 1, 1, xp=(0, 0), shadow=False)

KINDS = {
    # --- Hostile
    "Zombie": undead(0.6, 1.8, 20, 1.3, 2.7, armor=2, damage=(1, 3, 4), cooldown=40, xp=(4, 6)),
    "ZombieBaby": undead(0.4, 0.9, 10, 2.0, 3.5, damage=(1, 2, 3), cooldown=30, chase=16, xp=(9, 12)),
    "ZombieTrader": undead(0.6, 1.8, 20, 1.3, 2.7, armor=2, damage=(1, 3, 4), cooldown=40, xp=(4, 6)),
    "ZombieTraderBaby": undead(0.4, 0.9, 10, 2.0, 3.5, damage=(1, 2, 3), cooldown=30, chase=16, xp=(9, 12)),
    "Skeleton": undead(0.6, 1.9, 16, 1.5, 2.8, damage=(1, 2, 4), reach=10, cooldown=60, xp=(4, 6)),
    "Spider": kind(1.3, 0.8, 16, 1.8, 3.4, damage=(1, 2, 3), reach=1.8, cooldown=30, xp=(4, 6), climbs=True),
    "Creeper": kind(0.6, 1.7, 20, 1.3, 2.8, damage=(1, 1, 1), reach=2.5, cooldown=30, xp=(4, 6)),
    "Mummy": undead(0.6, 1.8, 24, 1.1, 2.4, armor=3, damage=(3, 4, 5), chase=20, xp=(5, 8)),
    "BlackSkeleton": kind(0.7, 2.3, 24, 1.6, 3.1, damage=(4, 5, 7), reach=1.8, xp=(5, 8), immune=UNDEAD + ["Decay"]),
    "Mantis": kind(0.9, 1.4, 18, 1.8, 3.6, damage=(3, 4, 5), xp=(5, 8)),
    "Witch": kind(0.6, 1.9, 26, 1.4, 2.6, damage=(1, 1, 1), reach=9, cooldown=60, xp=(5, 8), immune=["Poison"]),
    "Enderman": kind(0.6, 2.9, 40, 2.0, 4.2, damage=(4, 7, 10), reach=2, chase=40, xp=(5, 9)),
    "Ghast": kind(3.8, 3.8, 10, 1.5, 3.0, fly=2.5, damage=(6, 6, 6), reach=36, cooldown=80, chase=48, xp=(5, 8), fat=True),
    "Slime": kind(1.02, 1.02, 4, 1.6, 2.2, damage=(2, 2, 2), cooldown=30, xp=(2, 4)),
    "SlimeTiny": kind(0.51, 0.51, 1, 1.4, 2.0, damage=(0, 0, 0), reach=1, cooldown=15, xp=(1, 3)),
    "SlimeBig": kind(2.04, 2.04, 16, 1.8, 2.4, damage=(4, 4, 4), reach=2, cooldown=40, xp=(4, 6), fat=True),
    "Ghost": kind(0.6, 1.8, 20, 1.6, 3.0, damage=(2, 3, 4), xp=(4, 6)),
    "PumpkinJack": kind(0.6, 2.0, 24, 1.4, 2.6, damage=(3, 4, 5), reach=10, cooldown=50, xp=(5, 8)),
    "CookieAngry": kind(0.6, 1.4, 16, 1.7, 3.2, damage=(2, 3, 4), xp=(3, 6)),
    "Creebez": kind(0.6, 1.7, 20, 1.3, 2.8, damage=(1, 1, 1), reach=2.5, cooldown=30, xp=(4, 6)),
    # --- Beasts that fight back
    "Lion": kind(0.9, 1.3, 24, 1.8, 4.0, damage=(1, 4, 6), reach=2, cooldown=40, chase=14, xp=(3, 6)),
    "Scorpion": kind(0.9, 0.8, 14, 1.5, 3.0, damage=(1, 3, 4), chase=10, xp=(3, 6)),
    "PolarBear": kind(1.3, 1.4, 30, 1.5, 3.6, damage=(1, 5, 7), reach=2.2, cooldown=40, chase=12, xp=(3, 6), swim=2),
    "GrizzlyBear": kind(1.3, 1.4, 28, 1.5, 3.8, damage=(1, 5, 7), reach=2.2, cooldown=40, chase=12, xp=(3, 6)),
    "Wolf": kind(0.6, 0.85, 8, 1.8, 4.2, damage=(2, 3, 4), chase=16, follow=10),
    "CursedFrank": kind(0.6, 2.3, 40, 1.3, 3.6, armor=2, damage=(4, 6, 8), reach=1.8, chase=32, xp=(5, 9)),
    "IronGolem": kind(1.3, 2.7, 100, 1.2, 2.6, damage=(7, 10, 14), reach=2.4, chase=16, knock=0, fall=100, xp=(0, 0), immune=["Poison"]),
    # --- Peaceful ones
    "Pig": kind(0.9, 0.95, 10, 1.4, 3.0, reach=0),
    "Chicken": kind(0.4, 0.7, 4, 1.2, 2.6, reach=0, fall=100),
    "Cow": kind(0.9, 1.4, 10, 1.2, 2.8, reach=0),
    "Rabbit": kind(0.4, 0.5, 3, 1.8, 4.2, reach=0),
    "Sheep": kind(0.9, 1.3, 8, 1.2, 2.8, reach=0),
    "Horse": kind(0.95, 1.6, 24, 1.8, 4.6, reach=0, long=1.4),
    "Camel": kind(0.95, 2.2, 24, 1.5, 3.6, reach=0, long=1.6),
    "Elephant": kind(2.2, 3.7, 60, 1.2, 3.0, armor=2, reach=0, fat=True, fall=5),
    "Turtle": kind(1.2, 0.4, 30, 0.6, 1.0, reach=0, swim=2.4),
    "Ocelot": kind(0.6, 0.7, 10, 1.8, 4.6, damage=(3, 3, 3), chase=10, fall=100),
    "Bird": kind(0.4, 0.4, 4, 1.0, 4.5, fly=3.5, reach=0, follow=5, fall=100),
    "Eagle": kind(0.9, 0.6, 10, 1.0, 6.0, fly=5.0, reach=0, fall=100),
    "PeacefulFish": kind(0.5, 0.4, 3, 1.0, 2.8, fly=1.6, swim=1.6, reach=0, shadow=False),
    "AggressiveFish": kind(0.5, 0.4, 6, 1.0, 3.2, fly=2.0, swim=2.0, damage=(1, 2, 3), chase=10, shadow=False),
    "CookieGood": kind(0.6, 1.4, 16, 1.4, 2.8, reach=0, xp=(0, 0)),
    # --- People
    **{name: FARMER | dict(reach=0) for name in (
        "Farmer", "Fisherman", "Shepherd", "Fletcher", "Librarian", "Cartographer", "Cleric", "Armorer", "WeaponSmith",
        "ToolSmith", "Butcher", "Leatherworker", "Trader", "EventTrader")},
    "TraderBaby": FARMER | dict(width=0.4, height=0.9, walk=2.0, run=3.6, reach=0),
    "Player": PLAYER,
    "SpectatorBoy": PLAYER | dict(reach=0),
    "SpectatorGirl": PLAYER | dict(reach=0),
    **{name: STANDING | dict(reach=0) for name in (
        "Distributor", "DistributorIron", "DistributorGold", "DistributorDiamond", "Shopkeeper", "ShopkeeperEggWars")},
    # --- Things that move
    "PrimedTNT": kind(1, 1, 1, 0, 0, reach=0, xp=(0, 0), fall=100, shadow=False),
    "Blueprint": kind(1, 1, 1, 0, 0, reach=0, xp=(0, 0), shadow=False),
    "Boat": kind(0.9, 0.5, 4, 1.2, 1.2, swim=7, reach=0, xp=(0, 0), fall=100, shadow=False, long=1.9),
    **{name: kind(1, 0.95, 6, 0, 0, reach=0, xp=(0, 0), fall=100, shadow=False)
       for name in ("Cart", "CartChest", "CartHopper", "CartTNT")},
    "Fireball": kind(1, 1, 1, 10, 10, fly=10, reach=0, xp=(0, 0), shadow=False),
    "Rocket": kind(0.25, 0.5, 1, 0, 0, reach=0, xp=(0, 0), shadow=False),
}

# A rocket reads its flight out of the speeds: it starts at JumpSpeed, gains GravityMultiplier a tick up to RunSpeed,
# keeps these fractions of that in water, lava and cobweb, and wobbles WalkSpeed times 1/2π a second, FlySpeed wide.
ROCKET = dict(JumpSpeed=4, GravityMultiplier=0.8, RunSpeed=20, WaterSpeed=0.4, LavaSpeed=0.2, ClimbingSpeed=0.15,
              WalkSpeed=8, FlySpeed=0.5)


def short(number):
    number = round(number, 3)
    return int(number) if number == int(number) else number


def point(x, y, z):
    return dict(x=short(x), y=short(y), z=short(z))


def settings(name, k):
    w, h = k["width"], k["height"]
    walk = k["walk"]
    water = walk * 0.6 if k["swim"] is None else k["swim"]
    movement = dict(IsAbleToMove=walk > 0, IsAbleToClimb=k["climbs"], CanBouncing=walk > 0 or name == "PrimedTNT",
                    NoGravity=k["fly"] > 0 and not k["climbs"], GravityMultiplier=1, FlowingWaterSpeed=1.4,
                    FlowingLavaSpeed=0.7, ClimbingSpeed=2.4, JumpSpeed=7.4, FlySpeed=k["fly"], WalkSpeed=walk,
                    WaterSpeed=water, LavaSpeed=water * 0.5, RunSpeed=k["run"], SneakSpeed=walk * 0.3,
                    EatingSpeed=walk * 0.4, ShootingSpeed=walk * 0.4)
    if name == "Rocket":
        movement |= ROCKET
    # A position is the middle of the cell that the feet stand in, so the head is its height less half a block above.
    eyes = h * 0.85 - 0.5
    cells = range(max(1, round(h)))
    reach = range(-round((w - 1) / 2), round((w - 1) / 2) + 1)
    flame = max(w, h / 2)
    result = dict(
        MaxHealth=k["health"], Armor=k["armor"], Immunity=k["immune"], MaxChaseDistance=k["chase"],
        AttackCooldown=k["cooldown"], AttackRange=k["reach"], AttackDamage=list(k["damage"] or (0, 0, 0)),
        MaxFollowDistance=k["follow"], KnockBackStrength=k["knock"], ExperienceRange=dict(x=k["xp"][0], z=k["xp"][1]),
        HeadPosition=point(0, eyes, 0),
        OccupiedBlocks=[point(x, y, z) for y in cells for x in reach for z in reach],
        MovementData={key: value if isinstance(value, bool) else short(value) for key, value in movement.items()},
        BoundBox=dict(center=point(0, 0, 0), extents=point(w / 2, h / 2, (k["long"] or w) / 2)),
        IsFatMove=k["fat"], SafeFallingDistance=k["fall"], HasShadow=k["shadow"],
        HPFireParticleShift=point(0, h / 2 - 0.5, 0), HPFireParticleSizeSpeedLifetime=point(flame, h * 0.8, 0.75),
        HPKidFireParticleShift=point(0, h / 4 - 0.5, 0), HPKidFireParticleSizeSpeedLifetime=point(flame / 2, h * 0.4, 0.75),
        HPLoveHearts=point(0, h - 0.3, 0))
    return result


# These show themselves as another kind does, never stand in the world on their own, or have a script of their own.
NO_VIEW = {"Blueprint",
           "Farmer", "Fisherman", "Shepherd", "Fletcher", "Librarian", "Cartographer", "Cleric", "Armorer", "WeaponSmith",
           "ToolSmith", "Butcher", "Leatherworker", "DistributorIron", "DistributorGold", "DistributorDiamond",
           "ShopkeeperEggWars", "Player", "SpectatorBoy", "SpectatorGirl", "SlimeTiny", "SlimeBig", "EventTrader"}


def write(path, text):
    path.parent.mkdir(exist_ok=True)
    path.write_text(text)


def main():
    for name, k in KINDS.items():
        fields = settings(name, k)
        lines = ",\n".join(f"  {json.dumps(key)}: {json.dumps(value)}" for key, value in fields.items())
        write(ASSETS / "EntitySettings" / f"{name}.json", '{"Ironholm": {\n' + lines + "\n}}\n")
        if name not in NO_VIEW:
            view = f"{name}Go" if name in ("Sheep", "Horse", "Elephant") else "EntityGo"
            write(ASSETS / "Mobs" / f"{name}.json", '{"components": [{"type": "%s", "Id": "%s"}]}\n' % (view, name))


if __name__ == "__main__":
    main()
