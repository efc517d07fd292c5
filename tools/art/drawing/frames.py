"""What stands around the board: the places of the helpers and of the goals."""

from facets import *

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
    """The goal of a number of points: a medal with a star."""
    picture = Picture()
    for side, shade in ((-1, "#3b9bee"), (1, "#ef4f63")):
        band = whole(rounded([(64, 52), (64 + side * 34, 112), (64 + side * 14, 106), (64 + side * 2, 120)], 3))
        picture.path(band, shade, stroke=INK, width=7)
        picture.path(band, shade)
    picture.circle((64, 54), 47, INK, 0.3)
    cut(picture, rounded(regular(12, 47, 0, (64, 52)), 8), GOLD, 0.76, (64, 52), glow=0)
    corners = [corner for pair in zip(regular(5, 27, 0, (64, 53)), regular(5, 14, 36, (64, 53))) for corner in pair]
    star = whole(rounded(corners, 3))
    picture.path(scaled(star, 1, move=(1, 3)), GOLD[0], 0.5, stroke=GOLD[0], width=5)
    picture.path(star, "#fffbe0", stroke="#fffbe0", width=4)
    return picture


def pictures():
    yield "slot", slot(GOLD[1:4], ["#fffaea", "#ffe2a8"])
    yield "slot_chosen", slot(("#2f8a3c", "#54b93a", "#b6ee62"), ["#fbffe6", "#d3f59a"])
    yield "goal_points", points()
