"""The six jewels with their boosters.

They are cut alike: a ring of facets in the light, a table that glows from below, one crisp reflection.
"""

from facets import *

SHADES = {
    "blue": ("#0e3f8c", "#0b78de", "#2ea6ff", "#88d8ff", "#e2f8ff"),
    "green": ("#0b5a2a", "#189c3a", "#4ad24a", "#aaf266", "#f0ffce"),
    "orange": ("#7f2c08", "#e25508", "#ff8a1c", "#ffbd54", "#fff0c9"),
    "violet": ("#2e0e68", "#6019b6", "#8f38e4", "#c685ff", "#f3dcff"),
    "red": ("#640828", "#bd0c3a", "#f02c4c", "#ff7c8a", "#ffdadb"),
    "yellow": ("#8a4a00", "#f5a800", "#ffd92a", "#fff58c", "#fffee6"),
}


def heart():
    right = [
        ((64, 34), (70, 20), (82, 13), (95, 15)),
        ((95, 15), (110, 17), (120, 30), (119, 46)),
        ((119, 46), (118, 62), (107, 76), (95, 88)),
        ((95, 88), (84, 99), (74, 108), (64, 115)),
    ]
    left = [tuple((128 - x, y) for x, y in piece) for piece in backwards(right)]
    return [[piece] for piece in right + left]


def drop():
    right = [
        ((64, 7), (68, 7), (72, 16), (79, 27)),
        ((79, 27), (90, 43), (107, 57), (109, 78)),
        ((109, 78), (110, 94), (101, 108), (86, 115)),
        ((86, 115), (80, 118), (72, 119), (64, 119)),
    ]
    left = [tuple((128 - x, y) for x, y in piece) for piece in backwards(right)]
    return [[piece] for piece in right + left]


def leaves(half):
    """Four leaves, of half a leaf that stands upright: from the notch beside it to its tip."""
    leaf = [half, [tuple((128 - x, y) for x, y in piece) for piece in backwards(half)]]
    return [turned(side, 45 + 90 * quarter) for quarter in range(4) for side in leaf]


def clover():
    return leaves([((62, 62), (53, 51), (35, 42), (35, 24)), ((35, 24), (35, 10), (50, 4), (64, 6))])


def star():
    outer, inner = regular(5, 61, centre=(64, 68)), regular(5, 35, 36, centre=(64, 68))
    corners = [corner for pair in zip(outer, inner) for corner in pair]
    return rounded(corners, [13, 9] * 5)


def octagon():
    near, far = 40, 13
    return rounded(
        [
            (near, far),
            (128 - near, far),
            (128 - far, near),
            (128 - far, 128 - near),
            (128 - near, 128 - far),
            (near, 128 - far),
            (far, 128 - near),
            (far, near),
        ],
        7,
    )


CUTS = {  # the outline, where its table lies, how large that is or its own outline, and where along the sides light is reflected
    "blue": (drop(), (64, 76), 0.62, [(5.5, 6.55), (6.85, 6.86)]),
    "green": (
        clover(),
        (64, 64),
        leaves([((61, 61), (50, 50), (42, 29), (64, 28))]),
        [(6.5, 6.95), (7.3, 7.31), (0.6, 0.8)],
    ),
    "orange": (rounded(regular(6, 57), 10), (64, 64), 0.64, [(4.75, 5.6), (5.85, 5.86)]),
    "violet": (octagon(), (64, 64), 0.66, [(6.5, 8.3), (8.65, 8.66)]),
    "red": (heart(), (64, 60), 0.64, [(5.7, 6.75), (7.1, 7.11)]),
    "yellow": (star(), (64, 68), 0.6, [(9.3, 9.85), (8.15, 8.6)]),
}


def reflect(picture, name):
    sides, centre, _, reflections = CUTS[name]
    for begin, end in reflections:
        picture.path(along(scaled(stretch(sides, begin, end), 0.86, centre), closed=False), stroke="#ffffff", width=7)


def body(picture, name):
    """The jewel without its reflections."""
    sides, centre, table, _ = CUTS[name]
    cut(picture, sides, SHADES[name], table, centre)


def jewel(name):
    picture = Picture()
    body(picture, name)
    reflect(picture, name)
    return picture


def line_booster(name, is_level):
    """Bright stripes run the way that it clears; the middle one points out of it at both ends."""
    sides, centre, _, _ = CUTS[name]
    shades = SHADES[name]
    inside = scaled(whole(sides), 0.98, centre)
    middle = centre[1] if is_level else 64
    shine = "#ffffff", mix(shades[3], shades[4], 0.6)
    picture = Picture()
    body(picture, name)

    def along_line(points):
        return points if is_level else [(64 + y - middle, x) for x, y in points]

    for low in (-30, 21):
        band = between(inside, middle + low, middle + low + 9, 1 if is_level else 0)
        if band:
            picture.path(
                polygon(band), picture.linear(shine, *along_line([(64, middle + low + 2), (64, middle + low + 10)]))
            )
    arrow = dots("4 0, 22 -18, 22 -6.5, 106 -6.5, 106 -18, 124 0, 106 18, 106 6.5, 22 6.5, 22 18")
    arrow = whole(rounded(along_line([(x, middle + y) for x, y in arrow]), [5, 4, 2, 2, 4, 5, 4, 2, 2, 4]))
    picture.path(arrow, shades[0], stroke=shades[0], width=8)
    picture.path(arrow, picture.linear(shine, *along_line([(64, middle - 2), (64, middle + 12)])))
    return picture


def bomb_booster(name):
    """A round core glows in it. What blinks lies above it, in a picture of its own."""
    _, centre, _, _ = CUTS[name]
    shades = SHADES[name]
    picture = Picture()
    body(picture, name)
    picture.circle(centre, 32, mix(shades[0], "#000000", 0.1))
    picture.circle(
        centre, 27, picture.radial([(0, "#ffffff"), (0.35, "#fffbe0"), (0.62, shades[3]), (1, shades[1])], centre, 29)
    )
    reflect(picture, name)
    return picture


def super_booster():
    """A star of all colours around a hot core."""
    picture = Picture()
    names = ["red", "orange", "yellow", "green", "blue", "violet"]
    far, near = regular(6, 61), regular(6, 39, 30)
    star = whole(rounded([corner for pair in zip(far, near) for corner in pair], [10, 6] * 6))
    dark = "#2b1250"
    picture.path(scaled(star, 1, move=(0, 4)), dark, 0.35, stroke=dark, width=8)
    picture.path(star, "#ffffff", stroke=dark, width=8)
    sides = rounded([corner for pair in zip(far, near) for corner in pair], [10, 6] * 6)
    for i, name in enumerate(names):
        # Each ray has a bright and a dark half, whichever of them the light comes to.
        for side in (sides[2 * i - 1], sides[2 * i]):
            x, y = normal(side)
            shade = ramp(SHADES[name][1:4], 0.5 + 0.75 * (x * LIGHT[0] + y * LIGHT[1]))
            picture.path(along(side, closed=False) + f"L{point((64, 64))}Z", shade, stroke=shade, width=0.6)
    picture.circle(
        (64, 64), 40, picture.radial([(0, "#ffffff"), (0.4, "#ffffff", 0.9), (1, "#ffffff", 0)], (64, 64), 40)
    )
    for radius, shade in ((27, "#ffb52e"), (22, "#ffffff")):
        rays = zip(regular(6, radius * 0.55), regular(6, radius, 30))
        picture.path(
            whole(rounded([corner for pair in rays for corner in pair], [3, 2] * 6)), shade, stroke=shade, width=4
        )
    for side, begin, end in ((11, 0.35, 0.8), (9, 0.4, 0.75)):
        picture.path(
            along(scaled(stretch(sides, side + begin, side + end), 0.85), closed=False), stroke="#ffffff", width=6
        )
    return picture


def pictures():
    for name in SHADES:
        yield f"gem_{name}", jewel(name)
        yield f"gem_hbooster_{name}", line_booster(name, True)
        yield f"gem_vbooster_{name}", line_booster(name, False)
        yield f"gem_bbooster_{name}", bomb_booster(name)
    yield "gem_sbooster", super_booster()
