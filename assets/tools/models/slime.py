"""A quaking drop with eyes on stalks and a wide mouth. It is one block large; the game scales it."""
from creatures import INK, Creature, blow
from modelling import Coat, shift, stretch, turn

slime = Creature("Slime")
slime.bone("Body", (0, 0, 0))
slime.joints("Stalk", (5, 22, 4), "Body")
jelly = lambda: Coat("#4cc49a", rough=1.6).patches("#7fe0a8", 0.3, 2)
MOUTH = ".k............. .kk............ ..kkkwwkkkkwwkk ...kkwwkkkkwwkk ....kkkkkkkkkkk ......kkkkkpppp"
slime.lump("Body", (35, 4, 35), (0, 2, 0), Coat("#2f9a7c", rough=1.6), top=0.86)
slime.lump("Body", (30, 12, 30), (0, 10, 0), jelly().draw("front", (0, 2), MOUTH, INK | {"k": "#17453e"}, mirror=True).flanks((8, 3), ".ww w.. w..", {"w": "#d8fbe4"}), top=0.92)
slime.lump("Body", (27.6, 8, 27.6), (0, 20, 0), jelly().draw("front", (4, 2), "wwww ww", {"w": "#e4fff0"}), top=0.58)
slime.rod("Body", [(0, 23, -3), (0, 28, -5), (0, 30, -10)], [9, 5, 1], jelly())
slime.rod("Stalk", [(5, 21, 5), (7, 28, 8)], [4, 3], jelly())
slime.lump("Stalk", (7, 7, 6), (7.4, 30, 8.6), Coat("#f4f0c8").draw("front", (1, 2), "kkw kkk kkk", INK).dip("#2f9a7c", 2, ("front", "back", "left", "right", "top"), "top"), (0, 0, 10))


def squash(heights):
    """What it loses in height it gains in width."""
    wide = {t: round(h ** -0.5, 3) for t, h in heights.items()}
    return stretch(wide, heights, wide)


slime.move("idle", 1.6, True, Body=squash({0: 1, 0.5: 0.9, 1: 1}), StalkR=turn(z=[8, -10, 8]), StalkL=turn(x=[8, -10, 8]))
slime.move("walk", 0.8, True, Body=[squash({0: 0.72, 0.25: 1.2, 0.6: 1.05, 0.85: 0.9, 1: 0.72}), shift(y={0: 0, 0.15: 0, 0.5: 9, 0.85: 0, 1: 0})], Stalk=turn(x=[18, -22, 0, 18]))
slime.move("attack", 0.6, Body=[squash(blow(1, 0.55, 1.25)), shift(y=blow(0, 0, 5), z=blow(0, -3, 10)), turn(x=blow(0, 0, 16))], Stalk=turn(x=blow(0, 30, -30)))
slime.move("dead", 0.7, Body=squash({0: 1, 0.2: 1.2, 0.7: 0.3, 1: 0.3}), Stalk=turn(z=[0, -20, -75]))
slime.finish()
