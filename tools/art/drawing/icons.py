"""What all screens share: the coin, the heart, the signs on round buttons, and the light behind a reward."""

from math import cos, pi, sin

import jewels
from facets import *

INK = "#3a2450"
RED = jewels.SHADES["red"]
BLUE = jewels.SHADES["blue"]
GREEN = jewels.SHADES["green"]
VIOLET = jewels.SHADES["violet"]


def box(left, top, right, bottom, radius):
    return whole(rounded([(left, top), (right, top), (right, bottom), (left, bottom)], radius))


def shaded(picture, shades, begin=(24, 12), end=(96, 120)):
    return picture.linear([shades[3], shades[2], shades[1]], begin, end)


def glint(picture, d, width=6):
    picture.path(d, stroke="#ffffff", width=width, opacity=0.85)


def paw(picture, centre, size, fill):
    pad = smooth(dots("64 60, 78 70, 84 84, 74 90, 64 87, 54 90, 44 84, 50 70"))
    move = (centre[0] - 64, centre[1] - 66)
    picture.path(scaled(pad, size, (64, 66), move), fill)
    for x, y, turn in ((-23, -5, -28), (-9, -19, -10), (9, -19, 10), (23, -5, 28)):
        picture.ellipse((centre[0] + x * size, centre[1] + y * size), 7 * size, 9.5 * size, fill, turn=turn)


def draw_coin(picture, centre=(64, 61), radius=53):
    """Stamped with Tilmo's paw."""
    (x, y), unit = centre, radius / 53
    picture.circle((x, y + 7 * unit), radius, GOLD[1], stroke=GOLD[0], width=7 * unit)
    picture.circle(centre, radius, GOLD[2], stroke=GOLD[0], width=7 * unit)
    picture.circle((x, y + 6 * unit), radius - 3 * unit, GOLD[1])
    corners = (x - radius, y - radius), (x + radius, y + radius)
    picture.circle(centre, radius - 3 * unit, picture.linear([GOLD[4], GOLD[3], GOLD[2], GOLD[2]], *corners))
    picture.circle(centre, 39 * unit, GOLD[1])
    picture.circle((x + unit, y + 2 * unit), 37 * unit, picture.linear(["#ffb01f", GOLD[2], GOLD[3]], *corners))
    paw(picture, (x + unit, y + 4 * unit), 0.92 * unit, GOLD[1])
    paw(picture, (x, y + unit), 0.92 * unit, GOLD[4])


def coin():
    picture = Picture()
    draw_coin(picture)
    return picture


def heart():
    """A life: soft and round, unlike the red jewel."""
    picture = Picture()
    outline = scaled(whole(jewels.heart()), 0.98)
    solid(picture, outline, picture.radial(["#ff93a6", "#ff4a6e", "#d3164d"], (46, 40), 86), RED[0], 12)
    picture.path("M104 58C98 76 80 92 66 103", stroke="#ff8fa3", width=5, opacity=0.6)
    picture.ellipse((35, 37), 13, 8.5, "#ffffff", 0.9, turn=-42)
    picture.circle((25, 55), 3.6, "#ffffff", 0.8)
    return picture


def clock():
    picture = Picture()
    picture.path(box(52, 6, 76, 24, 6), GOLD[2], stroke=GOLD[0], width=7)
    picture.circle((64, 71), 50, shaded(picture, GOLD), stroke=GOLD[0], width=7)
    picture.circle((64, 71), 37, "#fffaea", stroke=GOLD[1], width=4)
    picture.path("M64 48V72L80 82", stroke=INK, width=8)
    return picture


def gift():
    picture = Picture()
    solid(picture, box(22, 58, 106, 116, 9), shaded(picture, VIOLET, (22, 50)), VIOLET[0], 12)
    picture.path("M22 62H106V74H22Z", VIOLET[0], 0.3)
    for side in (-1, 1):
        loop = smooth([(64, 40), (64 + side * 12, 16), (64 + side * 32, 13), (64 + side * 32, 34)])
        picture.path(loop, shaded(picture, GOLD, (40, 0), (70, 60)), stroke=GOLD[0], width=6)
    solid(picture, box(14, 40, 114, 64, 8), picture.linear([VIOLET[3], VIOLET[2]], (0, 36), (0, 66)), VIOLET[0], 12)
    picture.path(box(53, 37, 75, 119, 4), picture.linear([GOLD[3], GOLD[2], GOLD[1]], (50, 0), (84, 0)), stroke=GOLD[0], width=5)
    glint(picture, "M23 48H42", 5)
    return picture


def letter():
    picture = Picture()
    solid(picture, box(12, 28, 116, 102, 10), picture.linear(["#fffaea", "#ffdfa6"]), INK, 12)
    picture.path("M16 98L52 64M112 98L76 64", stroke="#e2b271", width=5)
    picture.path("M16 32L56 69Q64 76 72 69L112 32Z", "#ffffff", stroke="#c99552", width=5)
    picture.path(scaled(whole(jewels.heart()), 0.33, move=(0, 8)), RED[2], stroke=RED[0], width=4)
    return picture


def friends():
    picture = Picture()
    for (x, y), size, shades in (((86, 50), 0.86, GREEN), ((48, 60), 1, jewels.SHADES["orange"])):
        def placed(curve):
            return scaled(curve, size, (0, 0), (x, y))

        body = smooth(dots("-34 52, -26 28, 0 20, 26 28, 34 52, 0 56"))
        head = smooth(dots("-30 2, -28 -18, -26 -38, -10 -27, 10 -27, 26 -38, 28 -18, 30 2, 16 20, -16 20"), 0.4)
        for part in (body, head):
            solid(picture, placed(part), shaded(picture, shades, (x - 30, y - 40), (x + 40, y + 70)), INK, 11)
        for side in (-1, 1):
            picture.ellipse((x + side * 12 * size, y - 4 * size), 4.2 * size, 5.6 * size, INK)
        picture.path(f"M{x - 6} {y + 7}Q{x} {y + 13} {x + 6} {y + 7}", stroke=INK, width=4)
    return picture


def calendar():
    picture = Picture()
    solid(picture, box(16, 22, 112, 114, 14), picture.linear(["#ffffff", "#ffe9bd"]), INK, 12)
    picture.path("M16 50V36Q16 22 30 22H98Q112 22 112 36V50Z", picture.linear([RED[3], RED[2]], (0, 16), (0, 50)))
    for x in (40, 88):
        picture.path(box(x - 6, 8, x + 6, 34, 5.5), IRON[3], stroke=INK, width=5)
    picture.path(scaled(whole(jewels.star()), 0.46, (64, 68), (0, 15)), shaded(picture, GOLD, (44, 56)), stroke=GOLD[0], width=5)
    return picture


def video():
    picture = Picture()
    solid(picture, box(12, 26, 116, 104, 18), shaded(picture, VIOLET), VIOLET[0], 12)
    play = whole(rounded([(50, 42), (90, 65), (50, 88)], 7))
    picture.path(play, "#ffffff", stroke=VIOLET[0], width=5)
    glint(picture, "M22 48Q22 36 34 35", 5)
    return picture


def lock():
    picture = Picture()
    for shade, width in ((IRON[0], 24), (IRON[3], 12)):
        picture.path("M41 60V42C41 12 87 12 87 42V60", stroke=shade, width=width)
    solid(picture, box(24, 56, 104, 114, 14), shaded(picture, GOLD, (24, 50)), GOLD[0], 12)
    picture.circle((64, 79), 9, GOLD[0])
    picture.path("M64 80V98", stroke=GOLD[0], width=8)
    return picture


def cloud():
    """No connection: a cloud that has dozed off."""
    picture = Picture(400, 400)
    puffs = (((34, 74), 24), ((58, 52), 30), ((90, 66), 26), ((64, 78), 24), ((98, 80), 18))
    for at, radius in puffs:
        picture.circle(at, radius, INK, stroke=INK, width=6)
    fill = picture.linear(["#ffffff", "#eaf3ff", "#b9cdf2"], (50, 24), (64, 106))
    for at, radius in puffs:
        picture.circle(at, radius, fill)
    picture.path("M44 70Q50 76 56 70M74 70Q80 76 86 70M61 83Q65 80 69 83", stroke=INK, width=3)
    for x in (41, 89):
        picture.ellipse((x, 80), 6, 3.6, "#ff9db4", 0.8)
    picture.path("M96 24H106L96 35H106M112 10H119L112 18H119", stroke=BLUE[1], width=3.4)
    return picture


def sign(lines=None, areas=None, width=13):
    """White with an outline, for a round button."""
    picture = Picture()
    for shade, more in ((INK, 12), ("#ffffff", 0)):
        if lines:
            picture.path(lines, stroke=shade, width=width + more)
        if areas:
            picture.path(areas, shade, stroke=shade, width=3 + more, rule="evenodd")
    return picture


def disc(x, y, radius):
    return f"M{x - radius} {y}a{radius} {radius} 0 1 0 {2 * radius} 0a{radius} {radius} 0 1 0 {-2 * radius} 0Z"


def gear():
    steps = ((-15, 37), (-9, 51), (9, 51), (15, 37))
    angles = [((60 * tooth + turn * 1.3) * pi / 180, radius) for tooth in range(6) for turn, radius in steps]
    corners = [(64 + radius * sin(angle), 64 - radius * cos(angle)) for angle, radius in angles]
    return sign(areas=along(whole(rounded(corners, 4))) + disc(64, 64, 19))


def muted():
    """Lies over the sign of what is switched off."""
    picture = Picture()
    for shade, width in ((INK, 23), (RED[2], 12)):
        picture.path("M24 104L104 24", stroke=shade, width=width)
    return picture


def rays():
    """Turns slowly behind whatever is given."""
    picture = Picture(512, 512, is_soft=True)
    fill = picture.radial([(0, "#ffffff", 0.95), (0.45, "#ffffff", 0.5), (1, "#ffffff", 0)])
    ends = regular(24, 66)
    picture.path("".join(polygon([(64, 64), ends[i], ends[i + 1]]) for i in range(0, 24, 2)), fill)
    picture.circle((64, 64), 50, picture.radial([(0, "#ffffff", 0.9), (1, "#ffffff", 0)], radius=50))
    return picture


def sparkle():
    picture = Picture(64, 64)
    picture.path("M64 4Q70 58 124 64Q70 70 64 124Q58 70 4 64Q58 58 64 4Z", "#ffffff")
    return picture


def pictures():
    for draw in (coin, heart, clock, gift, letter, friends, calendar, video, lock, cloud, gear, muted, rays, sparkle):
        yield draw.__name__, draw()
    yield "music", sign("M52 90V32L98 22V80M54 40L96 31", disc(39, 92, 17) + disc(85, 82, 17), 11)
    yield "sound", sign("M84 48Q94 64 84 80M100 32Q120 64 100 96", "M16 48H36L64 24V104L36 80H16Z", 9)
    yield "leave", sign("M62 22H26V106H62M56 64H106M88 44L108 64L88 84")
    yield "help", sign("M42 44C42 14 88 14 88 44C88 62 64 60 64 78", disc(64, 104, 8), 15)
    yield "shield", sign(areas="M64 14Q84 28 104 28Q108 90 64 114Q20 90 24 28Q44 28 64 14Z")
