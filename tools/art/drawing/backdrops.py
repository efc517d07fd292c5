"""What fills a whole screen: the title, the loading pictures and the places behind a level; and the logo.

They are square and cover any screen, cropped: a phone sees the middle 45% of the width, a desktop 56% of the height.
"""

import jewels
import tilmo
from places import *

SIDE = 2048


def vista(place, area, pixels, clearings=(), is_soft=True):
    """One place alone, with its landmark in the middle."""
    land = Land(
        [place._replace(spot=(PAGE / 2, place.spot[1]))],
        (),
        clearings,
        margin=460,
        depth=1.5,
        seed=PLACES.index(place) + 9,
    )
    return land.paint(Drawing(area, pixels / area[2], is_soft))


def square(top, side=SIDE):
    return (PAGE - side) // 2, top, side, side


def header(place):
    """The board hides the middle. A veil keeps the rest from calling louder than a jewel."""
    art = vista(place, square(0), 1440, clearings=[(PAGE / 2, y, 280) for y in (1130, 1330)])
    art.path(box(-SIDE, 0, SIDE, SIDE), place.sky[1], 0.2)
    return art


def footer():
    """A wooden shelf for the power-ups, which suits every place. Its middle may be stretched."""
    art = Drawing((0, 0, 1080, 240))
    art.path(box(0, 0, 1080, 40), art.linear([(0, SHADOW, 0), (1, SHADOW, 0.3)], (0, 0), (0, 34)))
    art.path(box(0, 30, 1080, 240), art.linear(["#b8794f", "#8a5240", "#6a3c3a"], (0, 70), (0, 240)))
    art.stroke("M0 134H1080M0 194H1080", "#5b3036", 5, 0.55)
    art.stroke(
        "M60 106h190M420 112h120M760 104h230M170 164h210M600 168h260M930 162h90M40 220h130M470 218h220",
        "#d99a66",
        5,
        0.35,
    )
    art.path(box(0, 70, 1080, 88), "#4a2430", 0.35)
    art.path(
        box(-20, 30, 1100, 72),
        art.linear(["#ffdfa0", "#e6ac6a", "#c98a52"], (0, 30), (0, 72)),
        stroke="#5b2f30",
        width=7,
    )
    art.stroke("M0 41H1080", "#fff3d0", 5, 0.8)
    return art


def hero(art, place, pose, size, foot):
    """Tilmo in a clearing, with light behind him and the six jewels around him."""
    with art.at((PAGE / 2, foot), size):
        light = "#fffbe0"
        rays = "".join(polygon([(0, -300), *regular(30, 640, turn, (0, -300))[:2]]) for turn in range(0, 360, 24))
        art.path(rays, art.radial([(0.3, light, 0.6), (1, light, 0)], (0, -300), 620))
        art.glow((0, -280), 560, light, 0.9)
        art.glow((0, 0), 520, light, 0.7, 0.3)
        for side in (-1, 1):
            for i, (x, y, scale) in enumerate(((270, 40, 1.4), (130, 130, 1.5), (300, 230, 1.8), (90, 340, 1.8))):
                add(art, place.small[(i + side) % len(place.small)], side * x, y + side * 22, scale)
        ring = (
            (-345, -130, 120, -16),
            (-350, -390, 136, -14),
            (-262, -610, 108, -8),
            (285, -600, 124, 12),
            (362, -400, 116, 16),
            (385, -150, 100, 10),
        )
        for name, (x, y, width, turn) in zip(("blue", "red", "green", "yellow", "violet", "orange"), ring):
            art.glow((x, y), width * 1.1, WHITE, 0.85)
            art.put_icon(jewels.jewel(name), (x, y), width, turn)
            art.sparkle((x + width * 0.5, y - width * 0.46), width * 0.17)
        tilmo.draw(art, pose)
    return art


def title():
    """The logo has the sky, the buttons the meadow below Tilmo."""
    art = vista(VALLEY, square(-280, 2300), 2300, [(PAGE / 2, 1050, 420), (PAGE / 2, 1450, 380)], is_soft=False)
    for x, y, size in ((-120, 200, 1.3), (1560, 90, 1.5), (1160, -150, 1), (330, -170, 0.9), (1800, 350, 0.9)):
        add(art, cloud(), x, y, size)
    return hero(art, VALLEY, tilmo.HELLO, 1.08, 1290)


def loading(place, pose):
    return hero(
        vista(place, square(0), 2048, [(PAGE / 2, 1130, 390), (PAGE / 2, 1500, 360)], is_soft=False),
        place,
        pose,
        0.92,
        1390,
    )


# The middle lines of the letters, how far the next one begins, and how each dances on the line.
LETTERS = [
    ("M172 -196C140 -250 20 -250 10 -120C6 10 170 30 184 -92L116 -92", 250, 0, -5),
    ("M14 -66L112 -72C116 -172 2 -174 2 -70C2 12 76 20 110 -4", 180, -16, -3),
    ("M4 0L4 -136M4 -90C20 -150 86 -156 86 -90L86 0M86 -90C100 -150 168 -156 168 -90L168 0", 238, -26, -2),
    ("M0 -136L36 0L84 -104L132 0L168 -136", 232, -30, 0),
    ("M14 -66L112 -72C116 -172 2 -174 2 -70C2 12 76 20 110 -4", 180, -28, 2),
    ("M4 0L4 -136M4 -86C20 -152 100 -160 100 -86L100 0", 170, -20, 3),
    ("M118 -220L118 0M118 -70C110 -164 0 -160 0 -68C0 22 110 22 118 -70", 150, -6, 5),
]


def logo():
    art = Drawing((-80, -430, 1550, 550), 0.62)

    def letters(paint, width, lower=0, opacity=1):
        x = 0
        for d, advance, lift, turn in LETTERS:
            with art.at((x, lift + lower), 1, turn):
                art.stroke(d, paint, width, opacity)
            x += advance

    for name, x, y, size, turn in (
        ("blue", 500, -296, 160, -18),
        ("green", 890, -292, 150, 16),
        ("red", 696, -314, 216, 0),
    ):
        art.put_icon(jewels.jewel(name), (x, y), size, turn)
    for lower in (30, 4):
        letters(WHITE, 132, lower)
    for lower in (28, 4):
        letters("#45207f", 112, lower)
    letters("#8a45d9", 92, 2)
    for lower in (16, 8):
        letters("#c4560a", 60, lower)
    letters("#fffbe0", 60, -2)
    letters(art.linear([(0, "#fff7a8"), (0.45, "#ffd83a"), (1, "#ff9a1c")], (0, -190), (0, 20)), 54, 2)
    for at, size in (((40, -232), 44), ((1372, -214), 36), ((786, -384), 30), ((560, -20), 22)):
        art.sparkle(at, size)
    return art


def screens():
    yield "title", title()
    yield "logo", logo()
    yield "loading_lobby", loading(SHORE, tilmo.POINT)
    yield "loading_level", loading(HOLLOW, tilmo.CHEER)


def levels():
    for number, place in enumerate(PLACES, 1):
        yield f"ingame_back_header_{number}", header(place)
    yield "ingame_back_footer", footer()
