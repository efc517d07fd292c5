"""The valley that a level is played before, upright and wide.

It is pale and calm where the board lies, so that nothing behind it calls louder than a jewel.
"""

import random

from shapes import *

CRYSTALS = {  # in the light, in between, in the shade, and the edge that glows
    "rose": ("#ffd3ea", "#f79ccb", "#cf6ba8", "#fff2fa"),
    "sky": ("#d6f6ff", "#8fdcf7", "#55a9dd", "#f4fdff"),
    "lilac": ("#ead9ff", "#bf9df2", "#8c6bd0", "#faf5ff"),
}


def ridge(width, height, level, waves, foot):
    """A hill over the whole width, through heights in even steps: its upper edge, and the area below."""
    points = [(width * (i / (len(waves) - 1) * 1.1 - 0.05), height * (level - wave)) for i, wave in enumerate(waves)]
    curve = []
    for i in range(len(points) - 1):
        before, after = points[max(0, i - 1)], points[min(len(points) - 1, i + 2)]
        a, b = points[i], points[i + 1]
        curve.append(
            (
                a,
                (a[0] + (b[0] - before[0]) / 6, a[1] + (b[1] - before[1]) / 6),
                (b[0] - (after[0] - a[0]) / 6, b[1] - (after[1] - a[1]) / 6),
                b,
            )
        )
    edge = along(curve, closed=False)
    return edge, edge + f"L{point((width * 1.06, foot))}L{point((-width * 0.06, foot))}Z"


def hill(picture, width, height, level, waves, colours, rim):
    edge, area = ridge(width, height, level, waves, height * 1.06)
    picture.path(area, picture.linear(colours, (0, height * (level - max(waves))), (0, height * (level + 0.2))))
    picture.path(edge, stroke=rim, width=min(width, height) * 0.006, opacity=0.7)


def cloud(picture, x, y, size):
    puffs = ((-1.35, 0.12, 0.42), (1.4, 0.14, 0.4), (-0.75, -0.12, 0.6), (0.8, -0.08, 0.56), (0, -0.36, 0.82))
    for lift, shade, opacity in ((0.1, "#c3cdf3", 0.55), (0, "#ffffff", 0.96)):
        for dx, dy, radius in puffs:
            centre = (x + dx * size, y + (dy + lift) * size)
            light = (centre[0], centre[1] - radius * size * 0.3)
            fill = picture.radial(
                [(0, shade, opacity), (0.72, shade, opacity), (1, shade, 0)], light, radius * size * 1.1
            )
            picture.circle(centre, radius * size, fill)


def peak(picture, x, foot, size, wide, light, dark):
    """A mountain is cut like a jewel: one side in the light, one in the shade."""
    top = (x, foot - size)
    crease = [top, (x + 0.1 * wide, foot - 0.62 * size), (x - 0.04 * wide, foot - 0.36 * size), (x + 0.12 * wide, foot)]
    picture.path(polygon([top, (x - wide, foot)] + crease[:0:-1]), light)
    picture.path(polygon(crease + [(x + wide, foot)]), dark)
    picture.path(
        polygon([top, (x - 0.5 * wide, foot - 0.5 * size), (x - 0.18 * wide, foot - 0.42 * size)]), "#ffffff", 0.4
    )
    picture.path(polygon([top, crease[1], (x + 0.4 * wide, foot - 0.6 * size)]), "#ffffff", 0.16)


def tree(picture, x, y, size, light, dark, trunk):
    picture.path(
        f"M{point((x - size * 0.1, y))}C{point((x - size * 0.04, y - size * 0.3))} {point((x - size * 0.04, y - size * 0.5))} "
        f"{point((x - size * 0.05, y - size * 0.9))}H{number(x + size * 0.05)}C{point((x + size * 0.04, y - size * 0.5))} "
        f"{point((x + size * 0.04, y - size * 0.3))} {point((x + size * 0.1, y))}Z",
        trunk,
    )
    puffs = ((-0.3, -0.82, 0.3), (0.32, -0.8, 0.28), (0.02, -0.72, 0.28), (-0.16, -1.12, 0.32), (0.2, -1.1, 0.28))
    for dx, dy, radius in puffs:
        picture.circle((x + dx * size, y + dy * size), radius * size, dark)
    for dx, dy, radius in puffs:
        picture.circle((x + (dx - 0.06) * size, y + (dy - 0.07) * size), radius * size * 0.72, light)


def bush(picture, x, y, size, colours=("#97e0b0", "#5fbf99", "#3f9c88")):
    puffs = ((-0.62, 0.05, 0.46), (0.66, 0.08, 0.42), (0.1, 0.1, 0.5), (-0.2, -0.3, 0.55), (0.38, -0.26, 0.46))
    for dx, dy, radius in puffs:
        centre, radius = (x + dx * size, y + dy * size), radius * size
        lit = (centre[0] - radius * 0.4, centre[1] - radius * 0.5)
        picture.circle(centre, radius, picture.radial(colours, lit, radius * 1.5))


def crystal(picture, x, y, size, lean, kind):
    """A column with a pointed end, lit from the left."""
    light, middle, dark, edge = CRYSTALS[kind]
    wide = size * 0.17

    def place(across, up):
        turn = lean * pi / 180
        return x + across * wide * cos(turn) + up * size * sin(turn), y + across * wide * sin(turn) - up * size * cos(
            turn
        )

    tip = place(-0.15, 1)
    left, first, second, right = (
        (place(at, 0), place(at, up)) for at, up in ((-1, 0.74), (-0.35, 0.66), (0.45, 0.64), (1, 0.76))
    )
    for a, b, shade in ((left, first, light), (first, second, middle), (second, right, dark)):
        picture.path(polygon([a[0], a[1], b[1], b[0]]), shade, stroke=shade, width=0.8)
        picture.path(
            polygon([a[1], tip, b[1]]), mix(shade, "#ffffff", 0.35), stroke=mix(shade, "#ffffff", 0.35), width=0.8
        )
    picture.path("M" + "L".join(point(at) for at in (first[0], first[1], tip)), stroke=edge, width=size * 0.014)


def cluster(picture, x, y, size, kinds, side):
    """Crystals that lean away from each other, in their own light."""
    picture.circle(
        (x, y - size * 0.4), size, picture.radial([(0, "#ffffff", 0.45), (1, "#ffffff", 0)], (x, y - size * 0.4), size)
    )
    for i, (across, tall, lean) in enumerate(
        ((-0.3, 0.62, -24), (0.3, 0.7, 20), (-0.08, 1, -6), (0.13, 0.8, 9), (0, 0.42, 4))
    ):
        crystal(picture, x + side * across * size, y + i * size * 0.02, tall * size, side * lean, kinds[i % len(kinds)])


def flower(picture, x, y, size, shade, turn):
    for leaf in regular(5, size, turn, (x, y)):
        picture.circle(leaf, size * 0.74, shade)
    picture.circle((x, y), size * 0.62, "#ffb84a")


def grass(picture, x, y, size, shade, chance):
    blades = ""
    for i in range(5):
        root, lean = x + (i - 2) * size * 0.16, (i - 2) * size * 0.2 + chance.uniform(-0.1, 0.1) * size
        tip = (root + lean, y - size * chance.uniform(0.7, 1.1))
        blades += f"M{point((root - size * 0.07, y))}Q{point((root, y - size * 0.5))} {point(tip)}Q{point((root + size * 0.08, y - size * 0.4))} {point((root + size * 0.07, y))}Z"
    picture.path(blades, shade)


def valley(width, height):
    chance = random.Random(11)
    # As large as a small screen: a little blurred it looks farther away, and it is drawn in no time.
    picture = Picture(width * 2 / 3, height * 2 / 3, f"{width} {height}", is_soft=True)
    small = min(width, height)
    sky = [(0, "#3f9fec"), (0.3, "#84ccf8"), (0.55, "#cfeafc"), (0.8, "#ffe9e0"), (1, "#ffdcd6")]
    picture.path(f"M0 0H{width}V{height}H0Z", picture.linear(sky, (0, 0), (0, height * 0.62)))
    sun = (width * 0.16, height * 0.05)
    for i, angle in enumerate((18, 33, 47, 62, 78)):
        far = [
            (
                sun[0] + cos((angle + turn) * pi / 180) * height * 1.1,
                sun[1] + sin((angle + turn) * pi / 180) * height * 1.1,
            )
            for turn in (-3.4, 3.4)
        ]
        picture.path(polygon([sun] + far), picture.radial([(0, "#ffffff", 0.4), (1, "#ffffff", 0)], sun, height * 0.55))
    picture.circle(
        sun,
        small * 0.6,
        picture.radial(
            [(0, "#ffffff", 1), (0.16, "#fffdf2", 0.85), (0.45, "#fffaf0", 0.3), (1, "#ffffff", 0)], sun, small * 0.6
        ),
    )
    for x, y, size in ((0.83, 0.075, 0.1), (0.47, 0.15, 0.075), (0.97, 0.215, 0.085), (0.08, 0.24, 0.07)):
        cloud(picture, width * x, height * y, small * size)

    foot = height * 0.62
    for x, size, wide in (
        (0.1, 0.2, 0.3),
        (0.93, 0.23, 0.32),
        (0.32, 0.15, 0.24),
        (0.7, 0.17, 0.26),
        (0.52, 0.12, 0.22),
    ):
        peak(picture, width * x, foot, height * size, small * wide, "#d5d3fa", "#aeb2ec")
    haze = picture.linear([(0, "#ffffff", 0), (1, "#f4f0ff", 0.85)], (0, height * 0.44), (0, height * 0.6))
    picture.path(f"M0 {number(height * 0.44)}H{width}V{number(height * 0.66)}H0Z", haze)

    hill(picture, width, height, 0.61, (0.06, 0.02, 0.07, 0.03, 0.015, 0.06, 0.08), ["#a9dcd8", "#8ccac9"], "#e2fbf3")
    for i in range(int(width / small * 8)):
        x = width * (i + 0.5 + chance.uniform(-0.3, 0.3)) / int(width / small * 8)
        tree(
            picture,
            x,
            height * chance.uniform(0.605, 0.635),
            small * chance.uniform(0.07, 0.11),
            "#a5dccb",
            "#7fc2ba",
            "#7fa9b0",
        )
    hill(
        picture,
        width,
        height,
        0.71,
        (0.07, 0.08, 0.035, 0.01, 0.03, 0.075, 0.07),
        ["#9fe0a6", "#62bd93", "#4aa588"],
        "#dcfbc9",
    )

    # The river that winds through the whole land comes down to whoever plays.
    river = [(0.57, 0.668), (0.48, 0.715), (0.6, 0.78), (0.41, 0.87), (0.52, 1.03)]
    for grow, fill in (
        (1.16, "#c9f2d8"),
        (1, picture.linear(["#e6faff", "#8fdcf2", "#4fb0e0"], (0, height * 0.66), (0, height))),
    ):
        left, right = (
            [(width * (x + side * grow * (0.01 + 0.31 * (y - 0.66))), height * y) for x, y in river] for side in (-1, 1)
        )
        picture.path(smooth(left + right[::-1], 0.5), fill)
    for x, y, size in (
        (0.53, 0.755, 0.03),
        (0.5, 0.83, 0.05),
        (0.42, 0.885, 0.07),
        (0.5, 0.92, 0.05),
        (0.47, 0.96, 0.09),
    ):
        picture.path(
            f"M{point((width * (x - size / 2), height * y))}H{number(width * (x + size / 2))}",
            stroke="#ffffff",
            width=small * 0.006,
            opacity=0.6,
        )

    for x, y, size in ((0.13, 0.71, 0.07), (0.9, 0.705, 0.08), (0.02, 0.715, 0.13), (1.0, 0.71, 0.14)):
        bush(picture, width * x, height * y, small * size)
    hill(
        picture,
        width,
        height,
        0.985,
        (0.17, 0.12, 0.045, -0.03, 0.02, 0.105, 0.165),
        ["#4fb08a", "#2f8a7c", "#1f6f70"],
        "#a5e8b4",
    )
    cluster(picture, width * 0.1, height * 0.885, small * 0.19, ("lilac", "sky"), 1)
    cluster(picture, width * 0.91, height * 0.88, small * 0.21, ("rose", "lilac"), -1)
    for i in range(34):
        side, part = i % 2, chance.uniform(0, 0.3)
        x, y = width * (1 - part if side else part), height * (0.855 + part * 0.38 + chance.uniform(0, 0.06))
        if i % 3 == 0:
            grass(picture, x, y, small * chance.uniform(0.03, 0.05), chance.choice(("#7fd29a", "#5fbf8e")), chance)
        else:
            shade = chance.choice(("#ffd9ec", "#fff3b8", "#ffffff", "#d8ccff"))
            flower(picture, x, y, small * chance.uniform(0.007, 0.013), shade, chance.uniform(0, 70))
    return picture


def pictures():
    yield "valley_wide", valley(1920, 1080)
