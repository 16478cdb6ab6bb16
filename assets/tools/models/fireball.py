"""What a wailer spits: a tumbling coal with embers breaking through its crust. It is half a block large."""
from creatures import Creature
from modelling import Coat, turn

ALWAYS = {"parameters": {}, "layers": [{"name": "Base", "start": "Idle", "states": {"Idle": {"clip": "idle"}}}]}

ball = Creature("Fireball")
ball.bone("Body", (0, 0, 0))
ball.lump("Body", (14, 14, 14), (0, 0, 0), Coat("#ff7a1a").patches("#4a1c12", 0.35, 2))
for tilt in ((45, 0, 0), (0, 45, 0), (0, 0, 45)):
    ball.lump("Body", (13, 13, 13), (0, 0, 0), Coat("#ffb62e").patches("#fff2a8", 0.3, 2), tilt=tilt)
ball.paint({})
ball.clip("idle", 0.9, True, Body=turn(x=[0, 90, 180, 270, 360]))
ball.build(ALWAYS, "SkarnFireball", root=(0, -0.25, 0))
