"""What stands around the board: the places of the helpers and of the goals."""

from facets import *
from jewels import SHADES

INK = "#3a2450"


def box(inset, radius, size=160, move=0):
    return scaled(
        whole(
            rounded(
                [(inset, inset), (size - inset, inset), (size - inset, size - inset), (inset, size - inset)], radius
            )
        ),
        1,
        move=(0, move),
    )


def slot(rim, face):
    """Where a helper waits to be called. Its rim tells whether it has been."""
    picture = Picture(160, 168, "160 168", border="60 60 60 64")
    picture.path(box(7, 44, move=9), INK, 0.28)
    picture.path(box(7, 44, move=2), rim[0], stroke=INK, width=7)
    picture.path(box(9, 42, move=0), picture.linear([rim[2], rim[1]], (0, 8), (0, 150)))
    picture.path(box(20, 34, move=1), rim[0])
    picture.path(box(21, 33, move=4), picture.linear(face, (0, 24), (0, 140)))
    picture.path("M26 58C26 36 38 24 60 24", stroke="#ffffff", width=6, opacity=0.8)
    return picture


def points():
    """The goal of a number of points: a medal with a star. A gold disc would be a coin."""
    picture = Picture()
    for side, shade in ((-1, "#3b9bee"), (1, "#ef4f63")):
        band = whole(rounded([(64, 52), (64 + side * 34, 112), (64 + side * 14, 106), (64 + side * 2, 120)], 3))
        picture.path(band, shade, stroke=INK, width=7)
        picture.path(band, shade)
    picture.circle((64, 54), 47, INK, 0.3)
    silver = (INK, "#b7a5de", "#d8ccf4", "#f6f1ff", "#ffffff")
    cut(picture, rounded(regular(12, 47, 0, (64, 52)), 8), silver, 0.76, (64, 52), glow=0)
    ink, *violet = SHADES["violet"][:4]
    picture.circle((64, 52), 34, picture.radial(violet[::-1], (52, 38), 50), stroke=ink, width=4)
    corners = [corner for pair in zip(regular(5, 25, 0, (64, 53)), regular(5, 13, 36, (64, 53))) for corner in pair]
    star = whole(rounded(corners, 3))
    picture.path(star, GOLD[3], stroke=ink, width=10)
    picture.path(star, GOLD[3], stroke=GOLD[3], width=4)
    return picture


def pictures():
    yield "slot", slot(GOLD[1:4], ["#fffaea", "#ffe2a8"])
    yield "slot_chosen", slot(("#2f8a3c", "#54b93a", "#b6ee62"), ["#fbffe6", "#d3f59a"])
    yield "goal_points", points()
