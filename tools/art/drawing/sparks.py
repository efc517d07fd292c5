"""What flies when something happens.

Most of it is white and grey, because the effects give it their colours.
"""

from facets import *

CAKE = ("#8a4a1c", "#dc9a4e", "#f4c684", "#ffe6bd", "#ffffff")
ICE = ("#1f5f96", "#5fb6f2", "#a5e2ff", "#e2f7ff", "#ffffff")


def shard():
    """A splinter of a jewel."""
    picture = Picture(64, 64, "64 64")
    points = [(30, 4), (54, 26), (40, 59), (12, 40)]
    middle = (32, 31)
    picture.path(polygon(points), "#d8d8d8", stroke="#a8a8a8", width=4)
    for a, b, shade in zip(points, points[1:] + points[:1], ("#f4f4f4", "#b4b4b4", "#cccccc", "#ffffff")):
        picture.path(polygon([a, b, middle]), shade, stroke=shade, width=0.6)
    return picture


def spark():
    """Four thin rays."""
    picture = Picture(64, 64, "64 64")
    picture.circle((32, 32), 20, picture.radial([(0, "#ffffff", 0.75), (1, "#ffffff", 0)], (32, 32), 20))
    corners = [corner for pair in zip(regular(4, 31, 0, (32, 32)), regular(4, 6.5, 45, (32, 32))) for corner in pair]
    picture.path(polygon(corners), "#ffffff")
    return picture


def ring():
    """A wave that runs outwards, thin inside and strong at its edge."""
    picture = Picture(192, 192, is_soft=True)
    picture.circle(
        (64, 64),
        63,
        picture.radial(
            [
                (0, "#ffffff", 0),
                (0.6, "#ffffff", 0),
                (0.82, "#ffffff", 0.55),
                (0.88, "#ffffff", 1),
                (0.93, "#ffffff", 0.9),
                (1, "#ffffff", 0),
            ],
            (64, 64),
            63,
        ),
    )
    return picture


def rays():
    """Light that breaks out of a middle."""
    picture = Picture(256, 256, is_soft=True)
    fade = picture.radial([(0, "#ffffff", 0.9), (0.35, "#ffffff", 0.55), (1, "#ffffff", 0)], (64, 64), 63)
    for i in range(12):
        wide, far = (9, 63) if i % 2 else (6, 50)
        picture.path(polygon([(64, 64)] + [regular(1, far, 30 * i + turn)[0] for turn in (-wide, wide)]), fade)
    return picture


def beam():
    """A stroke of light, bright along its middle and pointed at both ends."""
    picture = Picture(256, 64, "256 64", is_soft=True)
    for half, opacity in ((30, 0.16), (22, 0.25), (14, 0.5), (7, 1)):
        picture.path(
            f"M2 32C60 {32 - half} 196 {32 - half} 254 32C196 {32 + half} 60 {32 + half} 2 32Z", "#ffffff", opacity
        )
    return picture


def puff():
    picture = Picture(96, 96, "96 96", is_soft=True)
    for x, y, radius in ((34, 40, 26), (60, 36, 24), (62, 60, 25), (36, 62, 24), (48, 50, 28)):
        picture.circle(
            (x, y),
            radius,
            picture.radial([(0, "#ffffff", 0.8), (0.55, "#f2f2f2", 0.5), (1, "#dddddd", 0)], (x, y), radius),
        )
    return picture


def chip(shades, points):
    """A broken piece of something hard."""
    picture = Picture(48, 48, "64 64")
    sides = rounded(points, 3)
    cut(picture, sides, shades, 0.55, (32, 32), glow=0)
    return picture


def splinter():
    picture = Picture(48, 48, "64 64")
    plank = whole(rounded([(8, 20), (40, 12), (57, 22), (48, 32), (58, 42), (20, 50), (12, 38)], 2))
    picture.path(plank, WOOD[2], stroke=WOOD[0], width=6)
    picture.path("M16 28L44 22M18 40L46 34", stroke=WOOD[1], width=4)
    return picture


def drop():
    """A splash of slime."""
    picture = Picture(48, 48, "64 64")
    picture.circle((32, 34), 23, "#12343f", stroke="#0d2b33", width=6)
    picture.circle((32, 34), 20, picture.radial(["#7dffe4", "#2c8088", "#12343f"], (25, 26), 30))
    picture.circle((24, 25), 5, "#ffffff")
    return picture


def flake():
    picture = Picture(64, 64, "64 64")
    for i in range(3):
        picture.path(
            along(turned([line((32, 5), (32, 59))], 60 * i, (32, 32)), closed=False), stroke="#ffffff", width=6
        )
        for y, sign in ((14, -1), (50, 1)):
            arrow = [line((22, y + 0), (32, y - sign * 9)), line((32, y - sign * 9), (42, y))]
            picture.path(along(turned(arrow, 60 * i, (32, 32)), closed=False), stroke="#ffffff", width=5)
    return picture


def link():
    """A link of the broken chain."""
    picture = Picture(48, 48, "64 64")
    oval = "M32 10C52 10 52 54 32 54C12 54 12 10 32 10Z"
    picture.path(oval, stroke=IRON[0], width=18)
    picture.path(oval, stroke=IRON[2], width=10)
    picture.path("M20 42C16 30 20 14 32 12", stroke=IRON[4], width=5)
    return picture


def swirl():
    """Turns around its middle and draws everything in."""
    picture = Picture(256, 256, is_soft=True)
    for i in range(3):
        arm = [
            ((64, 64), (70, 40), (98, 40), (104, 66)),
            ((104, 66), (108, 92), (84, 116), (56, 112)),
            ((56, 112), (86, 106), (94, 86), (90, 70)),
            ((90, 70), (86, 54), (72, 52), (64, 64)),
        ]
        picture.path(
            turned(arm, 120 * i),
            picture.radial([(0, "#ffffff", 0.95), (0.7, "#ffffff", 0.7), (1, "#ffffff", 0.05)], (64, 64), 62),
        )
    return picture


def ribbon():
    """A scrap of paper."""
    picture = Picture(40, 40, "64 64")
    picture.path("M10 22C22 10 38 30 54 16L56 38C42 52 24 34 10 46Z", "#ffffff")
    picture.path("M10 22C22 10 30 18 36 22L34 40C26 36 20 38 10 46Z", "#d0d0d0")
    return picture


def petal():
    """Drifts through the valley."""
    picture = Picture(40, 40, "64 64")
    leaf = "M8 40C10 18 34 6 56 12C58 34 40 54 16 54C10 52 8 46 8 40Z"
    picture.path(leaf, picture.linear(["#ffffff", "#ffe0ee", "#f7a8cb"], (16, 10), (50, 54)))
    picture.path("M14 48C24 36 36 24 50 18", stroke="#ffffff", width=4, opacity=0.7)
    return picture


def pictures():
    yield "effects/shard", shard()
    yield "effects/spark", spark()
    yield "effects/ring", ring()
    yield "effects/rays", rays()
    yield "effects/beam", beam()
    yield "effects/puff", puff()
    yield "effects/splinter", splinter()
    yield "effects/slime", drop()
    yield "effects/flake", flake()
    yield "effects/link", link()
    yield "effects/swirl", swirl()
    yield "effects/ribbon", ribbon()
    yield "effects/petal", petal()
    yield "effects/rubble", chip(ROCK, [(10, 22), (30, 8), (54, 18), (56, 42), (34, 56), (12, 46)])
    yield "effects/crumb", chip(CAKE, [(10, 14), (52, 10), (56, 34), (38, 40), (32, 56), (12, 48)])
    yield "effects/ice", chip(ICE, [(12, 30), (28, 8), (52, 22), (50, 50), (24, 56)])
    yield "effects/iron", chip(IRON, [(8, 24), (54, 14), (57, 32), (12, 48)])
