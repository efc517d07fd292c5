"""The valley that a level is played before, upright and wide.

It is pale and calm, so that nothing behind the board calls louder than a jewel.
"""

import random

from shapes import *


def ridge(width, height, level, waves, foot):
    """A hill over the whole width, through heights in even steps."""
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
    return along(curve, closed=False) + f"L{point((width * 1.06, foot))}L{point((-width * 0.06, foot))}Z"


def cloud(picture, x, y, size, shade="#ffffff", opacity=0.8):
    puffs = [(-1.5, 0.1, 0.45), (-0.85, -0.25, 0.62), (0, -0.5, 0.82), (0.85, -0.2, 0.6), (1.5, 0.12, 0.42)]
    outline = f"M{point((x - 1.9 * size, y + 0.5 * size))}"
    for dx, dy, radius in puffs:
        left, right = x + (dx - radius) * size, x + (dx + radius) * size
        outline += f"C{point((left, y + (dy - radius) * size))} {point((right, y + (dy - radius) * size))} {point((right, y + (0.2 if dx < 1.5 else 0.5) * size))}"
    picture.path(
        outline + "Z", picture.linear([(0, shade, opacity), (1, shade, 0)], (x, y - size * 1.1), (x, y + 0.55 * size))
    )


def tree(picture, x, y, size, light, dark, trunk):
    picture.path(
        f"M{point((x - size * 0.09, y))}L{point((x - size * 0.05, y - size * 0.9))}L{point((x + size * 0.05, y - size * 0.9))}L{point((x + size * 0.09, y))}Z",
        trunk,
    )
    crown = smooth(
        [
            (x - 0.5 * size, y - 0.75 * size),
            (x - 0.42 * size, y - 1.2 * size),
            (x - 0.12 * size, y - 1.55 * size),
            (x + 0.26 * size, y - 1.45 * size),
            (x + 0.48 * size, y - 1.08 * size),
            (x + 0.46 * size, y - 0.68 * size),
            (x + 0.05 * size, y - 0.5 * size),
        ],
        0.5,
    )
    picture.path(crown, dark)
    picture.path(scaled(crown, 0.72, (x - 0.18 * size, y - 1.22 * size)), light)


def bush(picture, x, y, size):
    crown = [(x - size, y + 0.1 * size), (x - 0.85 * size, y - 0.55 * size), (x - 0.3 * size, y - 1.05 * size)]
    crown += [(x + 0.35 * size, y - 0.95 * size), (x + 0.88 * size, y - 0.5 * size), (x + size, y + 0.1 * size)]
    crown = smooth(crown + [(x, y + 0.35 * size)], 0.55)
    picture.path(
        crown,
        picture.linear(["#8fdcae", "#5cb594", "#4fa588"], (x - 0.5 * size, y - size), (x + 0.4 * size, y + 0.3 * size)),
    )
    for dx, dy in ((-0.35, -0.6), (0.15, -0.35), (0.5, -0.62), (-0.6, -0.15)):
        picture.ellipse((x + dx * size, y + dy * size), 0.17 * size, 0.1 * size, "#b6f0c4", 0.55, turn=-25)


def valley(width, height):
    chance = random.Random(5)
    # As large as a small screen: a little blurred it looks farther away, and it is drawn in no time.
    picture = Picture(width * 2 / 3, height * 2 / 3, f"{width} {height}", is_soft=True)
    small = min(width, height)
    ground = picture.linear(
        [(0, "#58b4ee"), (0.4, "#9bd6f7"), (0.68, "#d9eefb"), (1, "#ffe9d2")], (0, 0), (0, height * 0.72)
    )
    picture.path(f"M0 0H{width}V{height}H0Z", ground)
    sun = (width * 0.2, height * 0.1)
    picture.circle(
        sun,
        small * 0.75,
        picture.radial(
            [(0, "#ffffff", 1), (0.13, "#fffdf0", 0.75), (0.4, "#fdfcff", 0.3), (1, "#ffffff", 0)], sun, small * 0.75
        ),
    )
    for x, y, size in ((0.78, 0.1, 0.12), (0.26, 0.22, 0.09), (0.94, 0.28, 0.08), (0.5, 0.05, 0.06)):
        cloud(picture, width * x, height * y, small * size)

    far = picture.linear(["#b3bff0", "#cfd9f6"], (0, height * 0.36), (0, height * 0.62))
    picture.path(ridge(width, height, 0.52, (0.02, 0.1, 0.05, 0.15, 0.06, 0.11, 0.03), height), far)
    middle = picture.linear(["#8fc3d8", "#b7dfdd"], (0, height * 0.47), (0, height * 0.74))
    picture.path(ridge(width, height, 0.61, (0.08, 0.03, 0.09, 0.04, 0.02, 0.08, 0.1), height), middle)
    for i in range(int(width / small * 9)):
        x = width * (i + 0.5 + chance.uniform(-0.3, 0.3)) / int(width / small * 9)
        tree(
            picture,
            x,
            height * chance.uniform(0.6, 0.645),
            small * chance.uniform(0.06, 0.1),
            "#93cdc7",
            "#7fbcc1",
            "#7aa9b8",
        )
    near = picture.linear(["#8fd3a0", "#5fb594"], (0, height * 0.62), (0, height * 0.88))
    picture.path(ridge(width, height, 0.72, (0.06, 0.09, 0.04, 0.01, 0.03, 0.08, 0.06), height), near)
    # Bushes at the sides, which the board leaves free.
    for x, y, size in (
        (0.09, 0.735, 0.1),
        (0.91, 0.73, 0.11),
        (-0.01, 0.725, 0.16),
        (1.01, 0.72, 0.17),
        (0.06, 0.765, 0.09),
        (0.95, 0.765, 0.1),
    ):
        bush(picture, width * x, height * y, small * size)
    # A river comes down to whoever plays.
    river = [(0.56, 0.66), (0.47, 0.72), (0.6, 0.79), (0.4, 0.88), (0.5, 1.02)]
    left = [(width * (x - 0.012 - 0.13 * (y - 0.66) * 2.4), height * y) for x, y in river]
    right = [(width * (x + 0.012 + 0.13 * (y - 0.66) * 2.4), height * y) for x, y in reversed(river)]
    picture.path(
        smooth(left + right, 0.5), picture.linear(["#d5f3fb", "#8fd8ee", "#5fbfe0"], (0, height * 0.66), (0, height))
    )
    front = picture.linear(["#4da583", "#2f7f78"], (0, height * 0.84), (0, height))
    picture.path(ridge(width, height, 0.98, (0.15, 0.09, 0.03, -0.03, 0.0, 0.08, 0.15), height * 1.05), front)
    for i in range(26):
        side = i % 2
        part = chance.uniform(0, 0.3)
        x, y = width * (1 - part if side else part), height * (0.885 + part * 0.3 + chance.uniform(0, 0.05))
        shade = chance.choice(("#ffd9ec", "#fff3b8", "#ffffff", "#d8ccff"))
        size = small * chance.uniform(0.008, 0.013)
        for leaf in regular(5, size, chance.uniform(0, 70), (x, y)):
            picture.circle(leaf, size * 0.72, shade)
        picture.circle((x, y), size * 0.6, "#ffb84a")
    return picture


def pictures():
    yield "valley_tall", valley(1080, 1920)
    yield "valley_wide", valley(1920, 1080)
