"""How everything hard is cut: a ring of facets in the light around a table that glows from below."""

from math import hypot

from shapes import *

# What things are made of: an outline, three shades, and the palest reflection.
ROCK = ("#35283f", "#75676f", "#a89a98", "#d9ccbf", "#fff7e8")
WOOD = ("#3f1f1c", "#8a4a25", "#c07a3c", "#e8ab62", "#ffe0a8")
IRON = ("#2a2742", "#555a80", "#8d95b8", "#cdd6ea", "#ffffff")
GOLD = ("#6b3606", "#d98a12", "#ffc12e", "#ffe37a", "#fffbe0")


def normal(side):
    (ax, ay), (bx, by) = side[0][0], side[-1][3]
    length = hypot(bx - ax, by - ay)
    return (by - ay) / length, (ax - bx) / length


def facet_colour(side, shades):
    x, y = normal(side)
    light = x * LIGHT[0] + y * LIGHT[1]
    # What is turned away gets some light back from below.
    light = max(light, -1.0 - light * 0.8) if light < -0.55 else light
    return ramp(
        (mix(shades[0], shades[1], 0.55), shades[1], shades[2], shades[3], mix(shades[3], shades[4], 0.5)),
        0.5 + 0.5 * light,
    )


def cut(picture, sides, shades, table=0.64, centre=(64, 64), glow=0.5):
    """The shades run from the outline over facets in the shade and in the light to the palest reflection. The
    table is a part of the outline's size, or an outline of its own with as many sides."""
    if isinstance(table, float):
        table = [scaled(side, table, centre) for side in sides]
    outline = whole(sides)
    picture.path(scaled(outline, 1, move=(0, 4)), shades[0], 0.35, stroke=shades[0], width=8)
    picture.path(outline, shades[2], stroke=shades[0], width=8)
    for side, inner in zip(sides, table):
        shade = facet_colour(side, shades)
        picture.path(
            along(side, closed=False) + along([line(side[-1][3], inner[-1][3])] + backwards(inner), begin="L"),
            shade,
            stroke=shade,
            width=0.6,
        )
    top = whole(table)
    low, high = (pick(x + y for x, y in (piece[0] for piece in top)) / 2 for pick in (min, max))
    corners = (low, low), (high, high)
    picture.path(
        top,
        picture.linear(
            [
                mix(shades[1], shades[0], 0.12),
                mix(shades[1], shades[2], 0.6),
                shades[2],
                mix(shades[3], shades[4], 0.2),
            ],
            *corners
        ),
    )
    if glow:
        picture.path(
            scaled(top, 0.6, centre, move=(4, 5)), picture.linear([(0, shades[4], 0), (1, shades[4], glow)], *corners)
        )


def solid(picture, curve, fill, outline="#2f1a45", width=8):
    """Something soft or round, with its outline and shadow."""
    picture.path(scaled(curve, 1, move=(0, 4)), outline, 0.3, stroke=outline, width=width)
    picture.path(curve, fill, stroke=outline, width=width)
    picture.path(curve, fill)
