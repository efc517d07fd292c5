"""What stands on the board besides the jewels."""

from facets import *


def crack(picture, points, width=4, dark=ROCK[0], light=ROCK[4]):
    """Runs thin towards its end, and has a lit edge below."""
    for move, shade, opacity in ((1.6, light, 0.6), (0, dark, 1)):
        for i, (a, b) in enumerate(zip(points, points[1:])):
            thick = width * (1 - 0.6 * i / max(1, len(points) - 1))
            picture.path(
                f"M{point((a[0] + move, a[1] + move))}L{point((b[0] + move, b[1] + move))}",
                stroke=shade,
                width=thick,
                opacity=opacity,
            )


SPIRAL = [
    ((64, 66), (60, 59), (71, 54), (76, 62)),
    ((76, 62), (83, 75), (65, 84), (53, 76)),
    ((53, 76), (38, 64), (47, 41), (68, 42)),
    ((68, 42), (90, 43), (97, 66), (88, 82)),
]


def stone(layers):
    """A block that fills its cell. Corners break off, and cracks grow."""
    corners = {
        3: dots("12 14, 64 9, 116 14, 119 64, 115 115, 64 119, 13 115, 9 64"),
        2: dots("12 14, 62 10, 84 14, 92 34, 115 42, 118 78, 114 115, 64 118, 13 114, 10 64"),
        1: dots("30 22, 62 16, 78 22, 90 42, 108 50, 113 82, 104 112, 62 114, 48 102, 24 100, 17 62"),
    }[layers]
    picture = Picture()
    cut(picture, rounded(corners, 8), ROCK, 0.7, glow=0.35)
    if layers > 1:
        for shade, move, opacity in ((ROCK[4], 2, 0.8), (ROCK[0], 0, 0.7)):
            picture.path(
                along(scaled(SPIRAL, 1, move=(move, move)), closed=False), stroke=shade, width=7, opacity=opacity
            )
    if layers <= 2:
        crack(picture, [(88, 32), (74, 46), (80, 62), (62, 76), (66, 92)], 6)
        crack(picture, [(80, 62), (96, 74)], 4)
    if layers == 1:
        crack(picture, [(18, 62), (36, 66), (44, 56), (62, 76), (50, 102)], 6)
        crack(picture, [(44, 56), (46, 34)], 4)
    if layers == 1:
        picture.path([*scaled(whole(rounded([(28, 28), (58, 22), (60, 25), (32, 33)], 1.5)), 1)], "#ffffff", 0.9)
    else:
        picture.path("M22 44L24 25L44 21", stroke="#ffffff", width=6, opacity=0.95)
    return picture


def stopper(layers):
    """A keg that falls with the jewels. Each hit costs it a hoop."""
    picture = Picture()
    keg = [
        line((30, 12), (98, 12)),
        ((98, 12), (116, 40), (116, 88), (98, 116)),
        line((98, 116), (30, 116)),
        ((30, 116), (12, 88), (12, 40), (30, 12)),
    ]
    picture.path(scaled(keg, 1, move=(0, 4)), WOOD[0], 0.35, stroke=WOOD[0], width=8)
    picture.path(keg, WOOD[1], stroke=WOOD[0], width=8)
    # The staves, from the lit side to the shaded one.
    edges = [0.0, 0.2, 0.42, 0.62, 0.81, 1.0]
    for i, shade in enumerate((WOOD[3], mix(WOOD[2], WOOD[3], 0.6), WOOD[2], mix(WOOD[1], WOOD[2], 0.5), WOOD[1])):

        def column(part):
            bulge = 52 * (2 * part - 1)
            return bulge * 0.654 + 64, bulge + 64

        (top_left, left), (top_right, right) = column(edges[i]), column(edges[i + 1])
        stave = [
            line((top_left, 12), (top_right, 12)),
            ((top_right, 12), (right, 40), (right, 88), (top_right, 116)),
            line((top_right, 116), (top_left, 116)),
            ((top_left, 116), (left, 88), (left, 40), (top_left, 12)),
        ]
        picture.path(polygon(between(stave, 12, 116)), shade, stroke=WOOD[0] if i else shade, width=2 if i else 0)
    if layers < 3:
        crack(
            picture,
            [(52, 16), (47, 34), (56, 46)] if layers == 2 else [(52, 14), (45, 34), (58, 50), (50, 70), (60, 88)],
            6,
            WOOD[0],
            WOOD[4],
        )
    if layers == 1:
        hole = whole(rounded([(70, 30), (92, 36), (88, 52), (94, 62), (76, 70), (72, 52)], 3))
        picture.path(hole, "#200d14", stroke=WOOD[4], width=2)
    for height, left in {3: ((30, 0), (64, 0), (98, 0)), 2: ((64, 0), (98, 0)), 1: ((98, 0),)}[layers]:
        reach = 46 if height == 64 else 43
        hoop = [
            (
                (64 - reach, height - 7),
                (64 - reach + 20, height - 2),
                (64 + reach - 20, height - 2),
                (64 + reach, height - 7),
            ),
            line((64 + reach, height - 7), (64 + reach, height + 6)),
            (
                (64 + reach, height + 6),
                (64 + reach - 20, height + 11),
                (64 - reach + 20, height + 11),
                (64 - reach, height + 6),
            ),
            line((64 - reach, height + 6), (64 - reach, height - 7)),
        ]
        picture.path(
            hoop, picture.linear([IRON[2], IRON[4], IRON[2], IRON[1]], (18, 0), (110, 0)), stroke=IRON[0], width=4
        )
    picture.path(
        "M27 44C24 52 24 62 24 70" if layers == 3 else "M30 24C26 36 25 44 25 52",
        stroke="#ffffff",
        width=5,
        opacity=0.9,
    )
    return picture


def mossbeard():
    """An old stone with a beard of moss, fast asleep."""
    picture = Picture()
    moss = ("#33401f", "#6a7d34", "#9bab48", "#cfd46e", "#f6f5b8")
    cut(
        picture,
        rounded(dots("34 16, 66 9, 98 18, 114 44, 108 78, 64 92, 20 78, 13 44"), 12),
        ROCK,
        0.72,
        (64, 54),
        glow=0.3,
    )
    picture.ellipse((64, 50), 42, 19, ROCK[3])
    beard = smooth(
        dots(
            "14 62, 30 66, 44 60, 64 68, 84 60, 98 66, 114 62, 112 86, 98 104, 86 106, 78 118, 64 121, "
            "50 118, 42 106, 30 104, 16 86"
        ),
        0.55,
    )
    picture.path(beard, moss[2], stroke=moss[0], width=7)
    picture.path(beard, picture.linear([moss[3], moss[2], moss[1]], (40, 62), (84, 120)))
    for strand in (
        "M34 76C34 86 38 92 42 96",
        "M52 76C50 90 54 102 58 108",
        "M72 78C74 92 72 100 70 106",
        "M92 76C94 86 90 94 86 98",
    ):
        picture.path(strand, stroke=moss[0], width=4, opacity=0.45)
    cap = smooth(dots("24 26, 40 10, 64 5, 90 10, 106 26, 94 30, 84 24, 72 31, 60 24, 46 32, 36 26"), 0.55)
    picture.path(cap, moss[2], stroke=moss[0], width=7)
    picture.path(cap, picture.linear([moss[4], moss[3], moss[2]], (40, 4), (80, 34)))
    for x, y in ((92, 12), (101, 20), (90, 23)):  # a flower
        picture.circle((x, y), 5.5, "#ffffff", stroke=moss[0], width=3)
    for x, y in ((92, 12), (101, 20), (90, 23)):
        picture.circle((x, y), 5, "#ffe3f0")
    picture.circle((94.5, 18.5), 4, "#ffb52e")
    for x in (44, 84):
        picture.path(f"M{x - 9} 46C{x - 5} 53 {x + 5} 53 {x + 9} 46", stroke=ROCK[0], width=5.5)
    picture.ellipse((64, 58), 12, 9, mix(ROCK[2], ROCK[3], 0.6), stroke=ROCK[0], width=4)
    picture.ellipse((61, 55), 4, 2.6, "#ffffff")
    return picture


def lock():
    """Hangs at the foot of a jewel, whose middle stays free: under it may wait a booster. Of iron, as no jewel is grey."""
    picture = Picture()
    for way in (((4, 88), (18, 100), (38, 107), (64, 108)), ((124, 88), (110, 100), (90, 107), (64, 108))):
        picture.path(along([way], closed=False), stroke=IRON[0], width=15)
        rest, links = [way], []
        for i in range(5):
            first, last = split(rest[0], 1 / (5 - i))
            links.append(first)
            rest = [last]
        for i, link in enumerate(links):
            picture.path(along([link], closed=False), stroke=(IRON[3], IRON[2])[i % 2], width=(9, 5)[i % 2])
            if i % 2 == 0:
                picture.path(along([split(split(link, 0.3)[1], 0.5)[0]], closed=False), stroke=IRON[1], width=3)
    shackle = "M50 97V91C50 74 78 74 78 91V97"
    for shade, width in ((GOLD[0], 16), (GOLD[2], 9), (GOLD[4], 3)):
        picture.path(shackle, stroke=shade, width=width)
    sides = rounded([(39, 91), (89, 91), (92, 116), (64, 123), (36, 116)], 7)
    cut(picture, sides, IRON, 0.74, (64, 106), glow=0)
    picture.circle((64, 103), 6, IRON[0])
    picture.path("M64 104L64 113", stroke=IRON[0], width=6)
    picture.path("M44 104L45 97L53 96.5", stroke="#ffffff", width=4.5)
    return picture


def ice(layers):
    """Lies over a jewel: the thicker, the less is seen of it."""
    picture = Picture()
    deep, frost = "#1f5f96", "#ffffff"
    block = whole(rounded([(9, 9), (119, 9), (119, 119), (9, 119)], 20))
    # Clear in the middle, so that the jewel can be told.
    picture.path(
        block,
        picture.radial(
            [
                (0, "#d9f5ff", 0.02 + 0.05 * layers),
                (0.7, "#b9eaff", 0.04 + 0.07 * layers),
                (1, "#7cc8f7", 0.45 + 0.13 * layers),
            ],
            (64, 66),
            74,
        ),
    )
    picture.path(block, stroke=deep, width=7, opacity=0.9)
    rim = {1: 7, 2: 10, 3: 13}[layers]
    inner = whole(rounded([(9 + rim, 9 + rim), (119 - rim, 9 + rim), (119 - rim, 119 - rim), (9 + rim, 119 - rim)], 16))
    picture.path(
        along(block) + along(backwards(inner)),
        picture.linear([(0, "#ffffff", 0.95), (0.5, "#d3f3ff", 0.9), (1, "#8fd3fa", 0.95)], (12, 12), (116, 116)),
        rule="evenodd",
    )
    for x, y, size in ((94, 34, 1), (36, 92, 0.8)):
        picture.path(
            f"M{number(x - 18 * size)} {number(y + 18 * size)}L{number(x + 8 * size)} {number(y - 8 * size)}",
            stroke=frost,
            width=9 * size,
            opacity=0.6,
        )
        picture.path(
            f"M{number(x - 4 * size)} {number(y + 22 * size)}L{number(x + 16 * size)} {number(y + 2 * size)}",
            stroke=frost,
            width=5 * size,
            opacity=0.6,
        )
    if layers >= 2:
        for x, y, turn in (
            ((34, 36, 0), (96, 94, 12)) if layers == 2 else ((96, 94, 12), (36, 94, 20))
        ):
            for i in range(3):
                picture.path(
                    along(turned([line((x, y - 15), (x, y + 15))], 60 * i + turn, (x, y)), closed=False),
                    stroke=frost,
                    width=5,
                )
    if layers == 3:
        cap = smooth(
            dots(
                "7 28, 6 12, 30 5, 64 7, 98 5, 122 12, 121 32, 110 37, 100 24, 84 26, 74 37, 62 25, 44 23, "
                "34 32, 22 25"
            ),
            0.5,
        )
        picture.path(cap, frost, stroke=deep, width=5)
        picture.path(cap, picture.linear(["#ffffff", "#e2f6ff", "#a9dcf8"], (0, 8), (0, 44)))
    if layers == 1:
        crack(picture, [(116, 60), (98, 66), (92, 82), (74, 90), (70, 104)], 5, deep, frost)
        crack(picture, [(92, 82), (102, 98)], 4, deep, frost)
        crack(picture, [(12, 54), (28, 50), (36, 34)], 5, deep, frost)
    return picture


def eye(picture, at, size, dark="#241433"):
    picture.ellipse(at, size * 0.82, size, dark)
    picture.circle((at[0] - size * 0.25, at[1] - size * 0.38), size * 0.38, "#ffffff")


def smile(picture, at, size, dark="#241433"):
    x, y = at
    picture.path(
        f"M{number(x - size)} {number(y)}C{number(x - size / 2)} {number(y + size)} {number(x + size / 2)} {number(y + size)} {number(x + size)} {number(y)}",
        stroke=dark,
        width=4,
    )


def blush(picture, at, size, shade="#ff7f8f"):
    picture.ellipse(at, size, size * 0.65, shade, 0.7)


def face(picture, apart, y):
    for side in (-1, 1):
        eye(picture, (64 + side * apart, y), 8.3)
        blush(picture, (64 + side * apart * 1.6, y + 12), 6.5)
    smile(picture, (64, y + 10), 8)


def plague():
    """Dark slime that looks for its next cell."""
    picture = Picture()
    dark, low, body, rim = "#0d2b33", "#12343f", "#1d5560", "#4ff0d0"
    corners = []
    for i, far in enumerate((60, 48, 62, 47, 58, 49, 62, 46, 60, 49, 61, 47, 59, 48, 62, 47)):
        corners += [mix((64, 66), at, 1) for at in [regular(16, far, 0, (64, 66))[i]]]
    blob = smooth(corners, 0.62)
    picture.path(blob, dark, stroke=dark, width=6)
    picture.path(blob, rim)
    picture.path(
        scaled(blob, 0.9, (64, 66), move=(2, 3)), picture.radial([(0, "#2c8088"), (0.6, body), (1, low)], (50, 48), 66)
    )
    for at, size in (((30, 84), 7), ((96, 92), 9), ((98, 36), 6), ((64, 104), 5)):
        picture.circle(at, size, rim, 0.9)
        picture.circle((at[0] + 1, at[1] + 1.5), size * 0.68, "#1c6a70")
    for x, size in ((45, 15), (82, 12)):
        picture.circle((x, 58), size + 3, dark)
        picture.circle((x, 58), size, "#f6ffb0")
        picture.ellipse((x + 3, 60), size * 0.3, size * 0.66, dark)
    picture.path("M30 41L56 47M98 44L74 49", stroke=dark, width=7)
    picture.path("M46 84L54 90L62 84L70 90L78 84", stroke=dark, width=6)
    picture.path("M28 52C29 42 34 35 42 30", stroke="#ffffff", width=6, opacity=0.85)
    return picture


def acorn():
    """The collectables have faces, and are glad to go."""
    picture = Picture()
    nut = smooth(dots("28 54, 64 50, 100 54, 98 82, 80 106, 64 118, 48 106, 30 82"), 0.6)
    cap = smooth(dots("16 52, 22 28, 44 15, 64 12, 84 15, 106 28, 112 52, 96 60, 64 62, 32 60"), 0.55)
    picture.path("M64 16C64 9 67 6 73 5", stroke=WOOD[0], width=15)
    picture.path("M64 16C64 9 67 6 73 5", stroke=WOOD[2], width=7)
    solid(picture, nut, picture.radial(["#ffeab8", "#f7c676", "#d78d3f"], (50, 68), 62), WOOD[0])
    picture.path(cap, WOOD[1], stroke=WOOD[0], width=8)
    picture.path(cap, picture.linear([WOOD[2], WOOD[1], "#6a3520"], (30, 14), (96, 64)))
    for x, y in ((40, 30), (64, 26), (88, 30), (28, 46), (52, 44), (76, 44), (100, 46)):
        picture.ellipse((x, y), 8, 6, WOOD[3], 0.55)
    face(picture, 16, 78)
    return picture


def snail():
    picture = Picture()
    dark = "#4a2338"
    for x, y in ((22, 34), (46, 30)):
        picture.path(f"M{x + 6} 70L{x} {y}", stroke=dark, width=15)
    foot = smooth(dots("12 66, 24 54, 46 56, 56 84, 96 94, 122 104, 110 116, 64 117, 24 114, 10 92"), 0.55)
    picture.path(scaled(foot, 1, move=(0, 4)), dark, 0.35, stroke=dark, width=8)
    picture.path(foot, "#ffe3c0", stroke=dark, width=8)
    for x, y in ((22, 34), (46, 30)):
        picture.path(f"M{x + 6} 70L{x} {y}", stroke="#ffe9cc", width=7)
    picture.path(foot, picture.linear(["#fff3dc", "#ffdcae", "#f2b27c"], (24, 56), (70, 120)))
    shell = smooth(dots("80 18, 106 28, 119 54, 112 82, 88 98, 60 92, 44 70, 46 40, 60 23"), 0.62)
    picture.path(shell, "#35b6b0", stroke=dark, width=8)
    picture.path(shell, picture.radial(["#b9fff0", "#4fd3c6", "#1e8f9c"], (66, 40), 66))
    picture.path(
        "M50 74C50 40 94 30 100 58C102 78 74 84 72 66C71 56 84 54 85 62", stroke="#0f5f70", width=7, opacity=0.85
    )
    picture.path("M58 42C62 34 68 30 76 28", stroke="#ffffff", width=6)
    for x, y in ((22, 32), (46, 28)):
        picture.circle((x, y), 11, "#ffffff", stroke=dark, width=4)
        eye(picture, (x - 1, y + 1), 6.5)
    blush(picture, (42, 90), 7)
    smile(picture, (26, 86), 8)
    return picture


def toadstool():
    picture = Picture()
    dark = "#4b1f4a"
    stem = smooth(dots("42 62, 64 58, 86 62, 92 92, 88 114, 64 119, 40 114, 36 92"), 0.6)
    cap = smooth(dots("8 60, 16 30, 40 11, 64 7, 88 11, 112 30, 120 60, 100 70, 64 72, 28 70"), 0.55)
    solid(picture, stem, picture.radial(["#fffaf0", "#ffe9cb", "#eebf97"], (54, 84), 46), dark)
    picture.path(cap, "#ff7fb2", stroke=dark, width=8)
    picture.path(cap, picture.linear(["#ffc0da", "#ff77ad", "#d93f86"], (34, 10), (90, 74)))
    for x, y, rx, ry in ((64, 32, 15, 12), (28, 48, 11, 9), (100, 48, 11, 9), (42, 18, 7, 5), (88, 19, 7, 5)):
        picture.ellipse((x, y), rx, ry, "#fff7ee")
    face(picture, 14, 85)
    return picture


def owlet():
    picture = Picture()
    dark = "#33284f"
    egg = smooth(dots("30 22, 64 16, 98 22, 110 62, 100 104, 64 118, 28 104, 18 62"), 0.58)
    ears = "M26 8L52 20L30 44ZM102 8L76 20L98 44Z"
    picture.path(scaled(egg, 1, move=(0, 4)), dark, 0.35, stroke=dark, width=8)
    picture.path(ears, "#c9bfe6", stroke=dark, width=8)
    picture.path(egg, "#e9e2ff", stroke=dark, width=8)
    picture.path(ears, "#d9d0f4", stroke="#d9d0f4", width=1)
    picture.path(egg, picture.radial(["#ffffff", "#ebe4ff", "#b3a5dd"], (48, 46), 76))
    belly = smooth([(40, 78), (64, 72), (88, 78), (86, 104), (64, 113), (42, 104)], 0.6)
    picture.path(belly, "#ffffff", 0.9)
    for x, y in ((52, 88), (64, 92), (76, 88), (58, 101), (70, 101)):
        picture.path(f"M{x - 4} {y - 2}L{x} {y + 2}L{x + 4} {y - 2}", stroke="#a394cf", width=3.5)
    for side in (-1, 1):
        wing = smooth(
            [
                (64 + side * 47, 58),
                (64 + side * 38, 76),
                (64 + side * 36, 98),
                (64 + side * 47, 88),
                (64 + side * 49, 70),
            ],
            0.6,
        )
        picture.path(wing, "#9384c4", stroke=dark, width=4)
        picture.circle((64 + side * 20, 50), 20, "#ffffff", stroke="#a99ad3", width=4)
        eye(picture, (64 + side * 18, 51), 12.5)
    picture.path(whole(rounded([(56, 60), (72, 60), (64, 74)], 3)), "#ffb52e", stroke=dark, width=4)
    return picture


def cell():
    """The hollow that a piece lies in."""
    picture = Picture()
    hollow = whole(rounded([(4, 4), (124, 4), (124, 124), (4, 124)], 18))
    picture.path(
        hollow, picture.linear([(0, "#0e0830", 0.3), (0.5, "#6a5cc0", 0.12), (1, "#a79cf5", 0.3)], (16, 4), (112, 124))
    )
    return picture


def highlight():
    picture = Picture()
    frame = whole(rounded([(9, 9), (119, 9), (119, 119), (9, 119)], 18))
    for shade, width, opacity in (("#ffca3a", 14, 0.45), ("#fff3a0", 8, 1), ("#ffffff", 3, 1)):
        picture.path(frame, stroke=shade, width=width, opacity=opacity)
    return picture


def way_out():
    """Where collectables leave the board."""
    picture = Picture(64, 48, "128 96")
    arrow = whole(rounded([(12, 22), (64, 40), (116, 22), (116, 46), (64, 84), (12, 46)], 9))
    picture.path(scaled(arrow, 1, move=(0, 4)), GOLD[0], 0.35, stroke=GOLD[0], width=10)
    picture.path(arrow, GOLD[2], stroke=GOLD[0], width=10)
    picture.path(arrow, picture.linear([GOLD[4], GOLD[2], GOLD[1]], (0, 20), (0, 84)))
    return picture


def pictures():
    for layers in (1, 2, 3):
        yield f"hindrance_stone_{layers}", stone(layers)
        yield f"hindrance_stopper_{layers}", stopper(layers)
        yield f"hindrance_freeze_{layers}", ice(layers)
    yield "hindrance_lock", lock()
    yield "hindrance_plague", plague()
    yield "gem_special", mossbeard()
    yield "gem_grab", acorn()
    yield "gem_grab_1", snail()
    yield "gem_grab_2", toadstool()
    yield "gem_grab_3", owlet()
    yield "tile_cell", cell()
    yield "tile_bottom_arrow", way_out()
    yield "highlight_basic_full", highlight()
