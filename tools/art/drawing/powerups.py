"""The helpers that a player can call."""

from facets import *
from pieces import eye

INK = "#2f1a45"
RED = ("#6d0b2c", "#c90f3c", "#f8354f", "#ff8490", "#ffdedd")


def mallet():
    """Strikes downwards to the left; its handle turns around the lower right corner."""
    picture = Picture()

    def part(curve):
        return scaled(turned(curve, -42, (64, 50)), 0.86, (60, 80))

    handle = part(whole(rounded([(57, 44), (71, 44), (73, 128), (55, 128)], 6)))
    solid(picture, handle, picture.linear([WOOD[3], WOOD[2], WOOD[1]], (70, 92), (100, 72)), WOOD[0])
    head = [part(side) for side in rounded([(18, 20), (110, 20), (110, 62), (18, 62)], 10)]
    cut(picture, head, ("#3d1478", "#7f2ad2", "#ad52f5", "#dc9bff", "#fae6ff"), 0.7, (58, 48), glow=0)
    for x in (30, 98):
        band = part(whole(rounded([(x - 8, 16), (x + 8, 16), (x + 8, 66), (x - 8, 66)], 4)))
        picture.path(band, GOLD[2], stroke=GOLD[0], width=6)
        picture.path(band, picture.linear([GOLD[4], GOLD[2], GOLD[1]], (30, 10), (80, 80)))
    return picture


def jaw(picture, is_upper):
    """Gums with teeth, as seen from the side that they run to."""
    if is_upper:
        gum = smooth(dots("18 62, 16 38, 34 20, 64 15, 96 21, 113 40, 112 62, 64 57"), 0.5)
        teeth = [(x, 58, x + 16, 74) for x in (20, 39, 58, 77, 95)]
    else:
        gum = smooth(dots("18 78, 64 84, 112 78, 111 98, 94 113, 64 117, 34 113, 18 98"), 0.5)
        teeth = [(x, 66, x + 16, 84) for x in (20, 39, 58, 77, 95)]
    solid(
        picture,
        gum,
        picture.linear([RED[3], RED[2], RED[1]], (40, 10 if is_upper else 76), (80, 64 if is_upper else 120)),
        RED[0],
    )
    for left, top, right, bottom in teeth:
        tooth = whole(rounded([(left, top), (right, top), (right, bottom), (left, bottom)], 5))
        picture.path(tooth, "#ffffff", stroke=RED[0], width=5)
        picture.path(tooth, picture.linear(["#ffffff", "#ffffff", "#dfe6f5"], (left, 0), (right, 0)))
    if is_upper:
        picture.path("M30 42C34 33 42 28 52 26", stroke="#ffffff", width=6)
        for x in (62, 92):
            picture.circle((x, 22), 16, "#ffffff", stroke=INK, width=5)
            eye(picture, (x + 4, 23), 8.5)


def teeth():
    picture = Picture()
    jaw(picture, False)
    jaw(picture, True)
    return picture


def one_jaw(is_upper):
    picture = Picture()
    jaw(picture, is_upper)
    return picture


def popper(is_open=True):
    picture = Picture()
    cone = whole(rounded([(14, 116), (42, 40), (88, 86)], [8, 5, 5]))
    if is_open:
        for curve, shade in (
            ("M70 52C76 40 70 28 82 14", "#ff5f7c"),
            ("M82 62C96 60 100 46 116 50", "#4ec5ff"),
            ("M58 36C56 26 62 20 58 10", "#ffd024"),
        ):
            picture.path(curve, stroke=INK, width=13)
            picture.path(curve, stroke=shade, width=7)
        for at, shade in (
            ((100, 24), "#ffd024"),
            ((112, 76), "#ff5f7c"),
            ((38, 18), "#59d84a"),
            ((96, 92), "#59d84a"),
            ((84, 36), "#b962ff"),
        ):
            picture.circle(at, 6.5, shade, stroke=INK, width=4)
    solid(picture, cone, "#ffd024")
    for low, high, shade in ((0.0, 0.24, "#ff5f7c"), (0.42, 0.62, "#ff5f7c"), (0.8, 1, "#ff5f7c")):
        a, b, c = (17, 112), (43, 44), (84, 85)
        stripe = [mix(a, b, high), mix(a, c, high), mix(a, c, low), mix(a, b, low)]
        picture.path(polygon(stripe), shade)
    picture.path("M22 98L42 46", stroke="#ffffff", width=5, opacity=0.8)
    picture.ellipse((65, 63), 34, 13, "#fff0c0", stroke=INK, width=7, turn=45)
    picture.ellipse((65, 63), 27, 8, "#7a2f7a", turn=45)
    return picture


def paw():
    picture = Picture()
    arm = smooth(dots("42 114, 34 92, 16 70, 20 42, 44 28, 64 24, 84 28, 108 42, 112 70, 94 92, 86 114, 64 119"), 0.5)
    fur = picture.linear(["#fff6e6", "#ffe3bd", "#f0b57a"], (36, 24), (96, 124))
    for x, y in ((24, 36), (49, 19), (79, 19), (104, 36)):
        picture.circle((x, y + 3), 17, INK, 0.3, stroke=INK, width=6)
        picture.circle((x, y), 17, "#ffe9cb", stroke=INK, width=8)
    solid(picture, arm, fur)
    for x, y in ((24, 36), (49, 19), (79, 19), (104, 36)):
        picture.circle((x, y), 16.5, picture.radial(["#fffaf0", "#ffe3bd"], (x - 4, y - 5), 22))
        picture.ellipse((x, y + 1), 8, 9.5, "#ff8fa6")
        picture.ellipse((x - 2.5, y - 3), 2.6, 2.6, "#ffffff")
    pad = smooth(dots("40 74, 46 56, 64 48, 82 56, 88 74, 76 84, 64 80, 52 84"), 0.55)
    picture.path(pad, "#ff8fa6", stroke="#d9607e", width=3)
    picture.path("M50 66C53 60 57 57 61 56", stroke="#ffffff", width=5)
    return picture


def whisk():
    picture = Picture()

    def part(curve):
        return turned(curve, 38, (64, 64))

    for width, shade in ((13, IRON[0]), (6, None)):
        for i, far in enumerate((38, 24, 9)):
            loop = part(
                [
                    ((64 - 5, 76), (64 - far * 1.25, 50), (64 - far, 2), (64, 2)),
                    ((64, 2), (64 + far, 2), (64 + far * 1.25, 50), (64 + 5, 76)),
                ]
            )
            picture.path(along(loop, closed=False), stroke=shade or (IRON[3], IRON[4], IRON[3])[i], width=width)
    handle = part(whole(rounded([(55, 74), (73, 74), (76, 126), (52, 126)], 8)))
    solid(picture, handle, picture.linear(["#8fe3ff", "#3b9bee", "#1f5fb8"], (30, 84), (52, 108)), "#10307f")
    collar = part(whole(rounded([(52, 70), (76, 70), (76, 82), (52, 82)], 4)))
    picture.path(collar, GOLD[2], stroke=GOLD[0], width=5)
    return picture


def pictures():
    yield "powerups/mallet", mallet()
    yield "powerups/teeth", teeth()
    yield "powerups/teeth_upper", one_jaw(True)
    yield "powerups/teeth_lower", one_jaw(False)
    yield "powerups/popper", popper()
    yield "powerups/popper_closed", popper(False)
    yield "powerups/paw", paw()
    yield "powerups/whisk", whisk()
