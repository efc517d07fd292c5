"""The server's offers: an icon of what each holds, and a preview in which Tilmo presents it.

They are downloaded, so they are PNG files in the end: make_png assets/server/pictures/*.svg
"""

import icons
import jewels
import powerups
import tilmo
from brush import *
from facets import GOLD, IRON, WOOD

RED, VIOLET = icons.RED, icons.VIOLET
TEAL = ("#0b3f4a", "#138a8a", "#27b8a8", "#74e3cc", "#e0fff6")


def piece(art, shape, shades, top=-100, bottom=100):
    """A part with its outline, lit from the top left."""
    art.path(shape, shades[0], stroke=shades[0], width=11)
    art.path(shape, art.linear([shades[3], shades[2], shades[1]], (-30, top), (10, bottom)))


def gleam(art, d):
    art.stroke(d, WHITE, 6, 0.7)


def coins(art, places, size):
    for i, place in enumerate(dots(places)):
        art.put_icon(icons.coin(), place, size, i * 37 % 60 - 30)


def stamp(art, at, size, paint):
    icons.paw(art, at, size, paint)


def mallet(art):
    art.put_icon(powerups.mallet(), (-46, -48), 112, 18)


def chest(art, treasure=mallet):
    piece(art, "M-88 0L-98 -66Q-98 -106 -56 -106H56Q98 -106 98 -66L88 0Z", GOLD, -110, 0)
    art.path("M-74 0L-82 -64Q-82 -90 -54 -90H54Q82 -90 82 -64L74 0Z", art.linear([VIOLET[0], VIOLET[1], VIOLET[2]], (0, -100), (0, 0)))
    art.glow((0, -24), 84, GOLD[3], 0.95, 0.8)
    treasure(art)
    coins(art, "22 -46, 56 -28, -8 -20, 28 -12, -66 0, 68 2, -34 4, 2 8, 38 10", 54)
    piece(art, box(-92, 14, 92, 108, 14), WOOD, 10, 120)
    art.stroke("M-88 56H88M-88 82H88", WOOD[0], 4, 0.35)
    for x in (-68, 68):
        piece(art, box(x - 10, 20, x + 10, 108, 4), GOLD, 10, 130)
    piece(art, box(-100, 8, 100, 30, 9), GOLD, 0, 44)
    piece(art, "M-24 16H24V54Q24 70 0 80Q-24 70 -24 54Z", GOLD, 10, 100)
    art.put_icon(jewels.jewel("red"), (0, 47), 38)
    gleam(art, "M-88 16H-48")


def purse(art):
    piece(art, "M-38 -28L-66 -72Q0 -96 66 -72L38 -28Z", (VIOLET[0], VIOLET[0], VIOLET[1], VIOLET[1]))
    coins(art, "-2 -90, -32 -74, 32 -76", 56)
    piece(art, "M-36 -24Q-52 -44 -68 -70Q-50 -52 -30 -62Q-14 -48 2 -60Q18 -48 34 -62Q52 -52 68 -70Q52 -44 36 -24Z", VIOLET, -80, 0)
    bag = "M-36 -26C-80 0 -102 44 -90 78C-80 106 -40 110 0 110C40 110 80 106 90 78C102 44 80 0 36 -26Z"
    piece(art, bag, VIOLET, -40, 130)
    art.shade(bag, (-14, 22), 100, 76, VIOLET[0], 0.25)
    art.stroke("M-22 -16Q-34 -2 -38 10M20 -16Q30 -4 34 6", VIOLET[0], 5, 0.35)
    gleam(art, "M-58 12Q-74 32 -76 52")
    stamp(art, (-2, 56), 1.25, VIOLET[0])
    stamp(art, (-3, 52), 1.25, GOLD[3])
    for paint, width in ((GOLD[0], 20), (GOLD[2], 11)):
        art.stroke("M-40 -28Q0 -16 40 -28M36 -26Q64 -28 72 -6M36 -26Q46 -10 46 10", paint, width)
    for at in ((73, -3), (46, 13)):
        art.circle(at, 10, GOLD[3], stroke=GOLD[0], width=5)
    coins(art, "-84 92, 56 96, 90 84", 56)


def second_wind(art):
    art.put_icon(icons.heart(), (-8, -32), 172, -8)
    for x in (-50, 46):
        art.put_icon(powerups.mallet(), (x, 46), 132)


def backpack(art):
    art.put_icon(jewels.line_booster("orange", True), (-58, -62), 88, -22)
    art.put_icon(jewels.bomb_booster("violet"), (60, -58), 86, 20)
    art.put_icon(jewels.super_booster(), (0, -72), 104, 6)
    for _ in art.both_sides():
        piece(art, box(66, 32, 104, 96, 14), WOOD, 20, 120)
    body = "M-64 -32H64Q86 20 84 80Q82 112 50 112H-50Q-82 112 -84 80Q-86 20 -64 -32Z"
    piece(art, body, TEAL, -40, 130)
    art.shade(body, (-12, 24), 96, 84, TEAL[0], 0.25)
    piece(art, box(-46, 54, 46, 100, 14), TEAL, 50, 130)
    stamp(art, (0, 79), 0.62, TEAL[4])
    piece(art, "M-62 -36H62Q76 -34 74 -12Q70 30 0 32Q-70 30 -74 -12Q-76 -34 -62 -36Z", WOOD, -50, 60)
    for x in (-38, 38):
        art.path(box(x - 8, -36, x + 8, 46, 5), WOOD[1], stroke=WOOD[0], width=5)
        art.path(box(x - 13, 12, x + 13, 34, 6), GOLD[2], stroke=GOLD[0], width=5)
        art.path(box(x - 5, 19, x + 5, 27, 2), GOLD[0])
    gleam(art, "M-20 -24H8")


def toolbox(art):
    piece(art, box(-88, -6, 88, 40, 8), (RED[0], RED[0], RED[0], RED[1]))
    art.put_icon(powerups.whisk(), (2, -54), 132, -30)
    art.put_icon(powerups.mallet(), (-62, -36), 124, 24)
    art.put_icon(powerups.popper(), (72, -34), 104, -22)
    art.put_icon(powerups.paw(), (-18, 4), 70, -12)
    art.put_icon(powerups.teeth(), (38, 2), 66, 8)
    piece(art, box(-96, 34, 96, 110, 14), RED, 20, 130)
    piece(art, box(-104, 26, 104, 50, 9), RED, 20, 80)
    for _ in art.both_sides():
        piece(art, box(54, 32, 74, 68, 5), IRON, 20, 100)
    stamp(art, (0, 83), 0.78, GOLD[3])
    gleam(art, "M-42 35H0")


# The emblem, Tilmo's pose, and the preview's light from its middle to its edge and its ground.
OFFERS = {
    "welcome": (chest, "cheer", ("#fff3c4", "#ffb3c8", "#b968e0", "#8443c0")),
    "purse": (purse, "point", ("#fffbd8", "#ffd873", "#ff9a4d", "#dd6f36")),
    "second_wind": (second_wind, "love", ("#ffffff", "#b4ecff", "#54aef5", "#3a84d8")),
    "explorer": (backpack, "hello", ("#fbffd6", "#c4ee8a", "#58c078", "#349660")),
    "toolbox": (toolbox, "point", ("#f6f0ff", "#bfb4ff", "#7468e0", "#5348b8")),
}


def icon(emblem):
    art = Drawing((-132, -132, 264, 264), 384 / 264)
    emblem(art)
    return art


def preview(emblem, cat, light):
    art = Drawing((0, 0, 760, 440))
    card, middle = box(6, 6, 754, 434, 56), (546, 220)
    art.path(card, art.radial(light[:3], middle, 520))
    with art.at(middle, (0.96, 1)):
        art.put_icon(icons.rays(), (0, 0), 420, 8)
    art.spot(card, (380, 470), 560, 126, light[3], blur=0.01)
    art.spot(card, (470, 400), 330, 50, light[1], 0.5, blur=0.9)
    art.ellipse((middle[0], 386), 150, 20, icons.INK, 0.25)
    with art.at(middle, 1.5):
        emblem(art)
    left, top, width, height = cat.area
    with art.at((198, 424), 400 / height), art.at((-left - width / 2, -top - height)):
        art.put(cat)
    for x, y, size in dots("372 52 18, 706 58 22, 728 108 10, 726 330 12, 60 56 13"):
        art.sparkle((x, y), size)
    art.path(card, stroke=icons.INK, width=8)
    art.path(box(13, 13, 747, 427, 50), stroke=WHITE, width=5, opacity=0.55)
    return art


def pictures():
    poses = dict(tilmo.stills())
    for name, (emblem, pose, light) in OFFERS.items():
        yield name + "_icon", icon(emblem)
        yield name + "_preview", preview(emblem, poses[pose], light)
