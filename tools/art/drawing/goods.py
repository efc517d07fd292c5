"""What is bought and given: coins from a handful to a chest, lives and moves, and the rosettes that say how many."""

import icons
import jewels
import offers
from brush import *
from facets import GOLD
from offers import TEAL, coins, gleam, piece, stamp

RED, BLUE = icons.RED, icons.BLUE


def stack(art, x, bottom, count):
    """Coins that lie on each other, a little untidily."""
    for i in range(count):
        with art.at((x + (0, 4, -3, 2, -2)[i % 5], bottom - 19 * i)):
            edge = "M-42 -17V0A42 17 0 0 0 42 0V-17Z"
            art.path(edge, art.linear([GOLD[2], GOLD[3], GOLD[1], GOLD[1]], (-42, 0), (42, 0)), stroke=GOLD[0], width=5)
            art.ellipse((0, -17), 42, 17, art.linear([GOLD[4], GOLD[3], GOLD[2]], (-30, -34), (20, 4)), stroke=GOLD[0], width=5)
            if i == count - 1:
                art.ellipse((0, -17), 27, 9.5, GOLD[2], stroke=GOLD[1], width=3.5)


def sparkles(art, places):
    for x, y, size in dots(places):
        art.sparkle((x, y), size, outline=GOLD[1])


def handful(art):
    with art.at((0, -14), 1.3):
        stack(art, -30, 58, 3)
        coins(art, "34 34", 92)
    sparkles(art, "0 -62 15")


def stacks(art):
    stack(art, 2, 48, 7)
    stack(art, -60, 70, 4)
    stack(art, 62, 66, 3)
    coins(art, "10 62", 88)
    sparkles(art, "74 -44 16, -72 -52 11")


def purse(art):
    with art.at((0, 4), 0.92):
        offers.purse(art)
    sparkles(art, "92 -62 15, -92 -30 11")


def pot(art):
    coins(art, "0 -88, -34 -72, 36 -74", 58)
    art.put_icon(jewels.jewel("red"), (4, -58), 56, 10)
    coins(art, "-62 -46, 64 -46, -28 -38, 34 -36, 2 -28", 56)
    for _ in art.both_sides():
        piece(art, box(36, 80, 66, 112, 10), TEAL, 20, 120)
        for paint, width in ((GOLD[0], 18), (GOLD[2], 9)):
            art.circle((94, 18), 17, stroke=paint, width=width)
    belly = "M-70 -14C-112 30 -92 104 0 104C92 104 112 30 70 -14Z"
    piece(art, belly, TEAL, -30, 120)
    art.shade(belly, (-14, 22), 96, 72, TEAL[0], 0.25)
    piece(art, box(-90, -26, 90, 2, 14), TEAL, -30, 20)
    gleam(art, "M-74 -17H-34M-68 22Q-76 38 -70 56")
    stamp(art, (0, 56), 1.15, TEAL[0])
    stamp(art, (-1, 52), 1.15, GOLD[3])
    coins(art, "-98 92, 72 98, 106 86", 56)
    sparkles(art, "100 -80 17, -96 -76 13")


def jewellery(art):
    coins(art, "-6 -68, -42 -52, -68 -26", 54)
    art.put_icon(jewels.jewel("green"), (50, -62), 58, 16)
    art.put_icon(jewels.jewel("blue"), (-34, -34), 54, -18)


def chest(art):
    stack(art, -106, 88, 5)
    stack(art, 106, 88, 4)
    with art.at((0, -2), 1.06):
        offers.chest(art, jewellery)
    coins(art, "-110 96, 108 96", 54)
    sparkles(art, "128 -74 19, -128 -66 15, 134 -24 9")


def lives(art):
    """All five of them."""
    for x, y, size, turn in dots("-92 44 96 -28, 92 44 96 28, -62 -42 112 -16, 62 -42 112 16, 0 24 178 0"):
        art.put_icon(icons.heart(), (x, y), size, turn)
    sparkles(art, "0 -96 17, 126 -84 11, -128 -78 9")


def moves(art):
    """A medal with the two arrows of a swap."""
    art.circle((0, 9), 104, GOLD[1], stroke=GOLD[0], width=9)
    piece(art, oval((0, -3), 103, 103), GOLD)
    art.circle((0, -3), 84, art.radial([BLUE[3], BLUE[2], BLUE[1]], (-26, -36), 130), stroke=BLUE[0], width=6)
    gleam(art, "M-85 -42Q-70 -76 -38 -90")
    arrow = "M-60 -8C-56 -50 -12 -68 26 -48L36 -62L60 -12L4 -16L14 -29C-8 -40 -32 -30 -36 -8Z"
    for down, paint in ((3, BLUE[0]), (-3, WHITE)):
        for turn in (0, 180):
            with art.at((0, down), turn=turn):
                art.path(arrow, BLUE[0], stroke=BLUE[0], width=13)
                art.path(arrow, paint, stroke=paint, width=3)
    sparkles(art, "104 -88 17, -108 78 11")


def badge(shades):
    art = Drawing((-64, -64, 128, 128))
    points = [corner for pair in zip(regular(12, 64, 0, (0, 0)), regular(12, 50, 15, (0, 0))) for corner in pair]
    rosette = whole(rounded(points, 7))
    art.path(rosette, art.linear([shades[3], shades[2], shades[1]], (-30, -60), (20, 70)), stroke=shades[0], width=5)
    art.circle((0, 0), 42, stroke=shades[4], width=3, opacity=0.7)
    return art


def drawn(draw, width, height, zoom=1):
    art = Drawing((-width / 2, -height / 2, width, height), zoom)
    draw(art)
    return art


def pictures():
    for pack in (handful, stacks, purse, pot, chest):  # in one frame, so that they are seen to grow
        yield pack.__name__, drawn(pack, 312, 256, 0.8)
    yield "coins", drawn(stacks, 224, 224)
    yield "lives", drawn(lives, 288, 236)
    yield "moves", drawn(moves, 252, 240)
    yield "badge_red", badge(RED)
    yield "badge_yellow", badge(GOLD)
