"""What grows and lies about in the six places. Each stands on (0, 0); none has an outline, as none can be touched."""

import scenery
from brush import *

SHADOW = "#2a2060"  # on the land it gives way to a colour of the ground
# Shades, from the light to the dark.
SPRING = ("#d2f58f", "#7fd36f", "#3aa377")
MINT = ("#b5f0b8", "#5cc795", "#2b9484")
BLOSSOM = ("#fff0f6", "#ffb8d9", "#e07fb8")
AMBER = ("#ffe98a", "#ffb83d", "#e07a2a")
RUST = ("#ffc46b", "#f58238", "#c44a30")
WINE = ("#ff9f7a", "#e8573f", "#a32f42")
PLUM = ("#b79ae8", "#7c62c4", "#4a3c90")
TEAL = ("#7fe0cf", "#3aa0a8", "#22608a")
WISTERIA = ("#f0d4ff", "#b58cf0", "#6f58c4")
SNOW = ("#ffffff", "#eef5ff", "#b3c9f2")
BARK = ("#c9905f", "#9a6247", "#6f4240")
STONE = ("#e6e2f2", "#b9b3d6", "#8a84b3")
LAMP = "#ffe48a"


def standing(width):
    """A new drawing, with the shadow that its thing casts to the right."""
    art = Drawing()
    art.ellipse((width * 0.16, 0), width, width * 0.24, SHADOW, 0.26)
    return art


def add(art, prop, x, y, size=1):
    with art.at((x, y), size):
        art.put(prop)


def across(art, shades, half):
    return art.linear(shades, (-half, 0), (half, 0))


def lobe(art, x, y, radius, shades):
    """A mass of leaves."""
    corners = regular(9, 50, 0, (0, 0))
    scallops = f"M{point(corners[-1])}" + "".join(f"A21 21 0 0 1 {point(corner)}" for corner in corners)
    with art.at((x, y), (radius / 56, radius / 62)):
        art.path(scallops, art.radial([(0, shades[0]), (0.5, shades[1]), (1, shades[2])], (-20, -34), 98))
        art.stroke("M-30 -14q7 9 15 1M-2 -26q7 9 15 1M0 4q7 9 15 1", shades[0], 4.5, 0.75)


def tree(shades, fruit=None):
    art = standing(84)
    trunk = "M-30 4Q-12 -14 -13 -70L-44 -124L-30 -130L-2 -96L26 -136L40 -126L14 -72Q12 -14 32 4Q0 12 -30 4Z"
    art.path(trunk, across(art, BARK, 22))
    for x, y, radius in ((56, -134, 56), (-58, -136, 54), (36, -200, 56), (-24, -212, 58), (-4, -150, 58)):
        lobe(art, x, y, radius, shades)
    if fruit:
        art.path(
            discs((x, y, 8) for x, y in ((-66, -130), (-34, -222), (46, -196), (12, -132), (72, -126), (-22, -170))),
            fruit,
        )
    return art


def bush(shades, blooms=None):
    art = standing(70)
    for x, y, radius in ((6, -50, 42), (46, -24, 32), (-42, -26, 35), (2, -20, 31)):
        lobe(art, x, y, radius, shades)
    if blooms:
        spots = ((-46, -34), (-10, -68), (26, -58), (50, -24), (-4, -24))
        art.path(discs((*petal, 4.5) for spot in spots for petal in regular(5, 5.5, 0, spot)), blooms)
        art.path(discs((*spot, 3) for spot in spots), "#ffc23d")
    return art


def cypress(shades):
    art = standing(44)
    art.path(box(-7, -30, 7, 3), BARK[2])
    shape = symmetric("M0 -260 C22 -220 50 -130 46 -70 C44 -30 20 -18 0 -18")
    art.path(shape, across(art, shades, 48))
    art.stroke(
        "M-24 -90q7 9 15 1M-12 -150q7 9 15 1M6 -62q7 9 15 1M-9 -200q5 7 11 1M10 -116q7 9 15 1", shades[0], 4, 0.6
    )
    return art


def fir(shades=("#7fd0c8", "#3f9aa8", "#2f6a9a")):
    art = standing(70)
    art.path(box(-11, -40, 11, 4, 4), BARK[2])
    for y, size in ((-24, 1), (-88, 0.8), (-146, 0.58)):
        with art.at((0, y), size):
            art.path(symmetric("M0 -150 Q36 -56 88 -12 Q70 6 48 -4 Q26 14 0 2"), across(art, shades, 80))
            art.path(
                symmetric("M0 -154 Q28 -80 66 -36 Q58 -20 40 -34 Q30 -12 14 -32 Q8 -22 0 -22"), across(art, SNOW, 60)
            )
    return art


def palm():
    art = standing(70)
    art.path(
        "M-18 2Q-22 -130 22 -232L42 -226Q10 -130 20 2Q0 10 -18 2Z", across(art, ("#f0c98f", "#c9905f", "#a8704f"), 26)
    )
    art.stroke("M-16 -36q16 9 32 2M-13 -78q15 9 29 3M-7 -120q13 9 26 4M3 -162q11 8 22 4", "#a8704f", 4, 0.6)
    frond = "M0 0Q56 -62 138 14L108 2L104 -12L88 4L74 -2L70 -16L56 0Q26 -6 0 0Z"
    for side, turn, size in ((1, 34, 0.8), (-1, -36, 0.8), (1, -44, 0.8), (-1, 48, 0.76), (1, -2, 1), (-1, 4, 1)):
        with art.at((32, -230), (side * size, size * 1.2), turn):
            art.path(frond, art.linear(SPRING if side < 0 else MINT, (30, -44), (60, 22)))
    art.path(discs(((20, -218, 12), (44, -216, 12), (32, -204, 11))), BARK[1])
    return art


def cap(art, shades):
    """A toadstool's, 200 wide, with its rim at y 0."""
    art.ellipse((0, 0), 94, 20, art.linear([mix(shades[2], "#5a3060", 0.4), "#ffe2c4"], (0, -14), (0, 26)))
    shape = symmetric("M0 -96 C56 -96 96 -50 104 -10 C106 10 60 -6 0 -6")
    art.path(shape, art.radial(shades, (-38, -78), 150))
    for x, y, radius, turn in (
        (-52, -48, 17, -36),
        (4, -72, 16, 0),
        (52, -42, 19, 30),
        (-4, -30, 12, 0),
        (-84, -18, 8, -40),
        (88, -16, 7, 40),
    ):
        art.ellipse((x, y), radius, radius * 0.7, "#fff6ea", 0.92, turn=turn)


def toadstool(shades, height=130):
    art = standing(62)
    art.glow((0, -height), 170, shades[0], 0.4)
    with art.at((8, -height), 1, 5):
        cap(art, shades)
    stem = f"M-30 0C-34 -40 -8 -70 -12 {6 - height}Q8 {-height} 28 {8 - height}C26 -70 34 -40 32 0Q0 14 -30 0Z"
    art.path(stem, across(art, ("#fff6e6", "#f0d8d8", "#b99ac9"), 32))
    return art


def toadstools(shades):
    art = Drawing()
    for x, y, size, turn in ((22, -4, 0.3, 8), (-20, 2, 0.22, -12), (4, 10, 0.14, 0)):
        with art.at((x, y), size, turn):
            art.put(toadstool(shades, 110))
    return art


def rock(shades=STONE, cover=None):
    art = standing(54)
    for x, y, size in ((-6, -2, 1), (46, 8, 0.45)):
        with art.at((x, y), size):
            shape = whole(rounded([(-52, 6), (-44, -38), (-10, -62), (32, -50), (52, 6)], 13))
            art.path(shape, art.linear(shades[1:], (-30, -40), (40, 10)))
            art.spot(shape, (-16, -52), 50, 26, cover or shades[0], turn=-12)
    return art


def crystals(*kinds):
    art = standing(64)
    art.glow((0, -50), 120, WHITE, 0.5)
    for i, (x, tall, lean) in enumerate(((-28, 74, -26), (30, 84, 22), (-4, 130, -4), (16, 52, 10), (-16, 40, -12))):
        scenery.crystal(art, x, i * 2, tall, lean, kinds[i % len(kinds)])
    art.sparkle((-18, -104), 15)
    return art


def tuft(paint):
    art = Drawing()
    art.path("M-14 0Q-14 -14 -24 -24Q-9 -20 -5 -8Q-6 -24 0 -36Q7 -22 5 -8Q11 -20 24 -23Q14 -12 14 0Z", paint)
    return art


def flowers(paint, leaves, glows=False):
    art = tuft(leaves)
    heads = ((-20, -26, 6), (4, -40, 7.5), (24, -20, 5.5))
    if glows:
        art.glow((0, -28), 66, paint, 0.5)
    art.path(discs((*petal, r * 0.8) for x, y, r in heads for petal in regular(5, r, x, (x, y))), paint)
    art.path(discs((x, y, r * 0.6) for x, y, r in heads), "#ffc23d")
    return art


def fern(shades):
    art = Drawing()
    for turn, size in ((-66, 0.7), (64, 0.72), (-36, 0.92), (34, 0.9), (-2, 1)):
        with art.at((0, 0), size, turn):
            art.path("M0 0C-30 -40 -22 -84 4 -116C28 -80 26 -36 0 0Z", art.linear(shades, (-10, -116), (10, 0)))
            art.stroke("M0 -8Q-2 -50 3 -92", shades[0], 3, 0.55)
    return art


LEAF = "M0 16L-3 8Q-16 8 -12 0Q-20 -8 -9 -10Q-10 -22 0 -22Q10 -22 9 -10Q20 -8 12 0Q16 8 3 8Z"


def leaves():
    art = Drawing()
    for x, y, turn, shades in ((-22, -4, -60, RUST), (20, -12, 40, WINE), (4, 10, 110, AMBER)):
        with art.at((x, y), (0.9, 0.7), turn):
            art.path(LEAF, shades[1])
    return art


def pumpkin():
    art = standing(46)
    art.stroke("M0 -52Q0 -68 12 -72", "#6f8a3a", 10)
    for x, rx in ((-24, 22), (24, 22), (0, 21)):
        art.ellipse((x, -26), rx, 30, art.radial(RUST, (x - 10, -42), 52))
    return art


def stump():
    art = standing(52)
    art.path("M-52 4Q-34 -10 -36 -50L36 -50Q34 -10 54 4Q30 8 20 2Q0 16 -20 3Q-34 10 -52 4Z", across(art, BARK, 44))
    art.ellipse((0, -50), 36, 14, "#f5d7a0")
    art.ellipse((0, -50), 19, 7, stroke="#d9a86f", width=4)
    return art


def fence(shades):
    art = Drawing()
    art.stroke("M-72 -40L72 -46M-72 -18L72 -22", shades[2], 9)
    for x in (-54, 0, 54):
        with art.at((x, 0), 1, x / 20):
            art.ellipse((6, 0), 18, 5, SHADOW, 0.26)
            art.path("M-9 2L-9 -54L0 -66L9 -54L9 2Z", across(art, shades[:2], 9))
    return art


def scallop(art, shades):
    """100 wide, with its hinge at the origin."""
    tips = [(54 * sin(i * 0.4), -26 - 50 * cos(i * 0.4)) for i in range(-3, 4)]
    shape = f"M-12 0L{point(tips[0])}" + "".join(f"A12 12 0 0 1 {point(tip)}" for tip in tips[1:]) + "L12 0Z"
    art.path(shape, art.radial(shades[::-1], (0, 0), 84))
    art.stroke(
        "".join(f"M{point((x * 0.14, -8))}L{point((x * 0.94, y * 0.94))}" for x, y in tips[1:-1]), shades[2], 2.6, 0.6
    )


def shell(shades):
    art = standing(26)
    with art.at((0, 2), 0.56, 14):
        art.path(box(-22, -10, 22, 6, 5), shades[2])
        scallop(art, shades)
    return art


def clam():
    art = standing(110)
    with art.at((0, -30), 2):
        scallop(art, BLOSSOM)
    with art.at((0, -44), (2.1, -0.74)):
        scallop(art, BLOSSOM)
    art.ellipse((0, -24), 78, 20, "#d96aa8")
    art.glow((0, -56), 90, WHITE, 0.8)
    art.circle((0, -52), 36, art.radial([WHITE, "#f2eeff", "#b9b3e8"], (-12, -66), 56))
    art.sparkle((-20, -78), 18)
    return art


def starfish(paint):
    art = Drawing()
    corners = [corner for two in zip(regular(5, 34, 12, (0, 0)), regular(5, 14, 48, (0, 0))) for corner in two]
    with art.at((0, -8), (1, 0.72)):
        art.path(whole(rounded(corners, 7)), paint)
        art.path(discs((*at, 2.5) for at in regular(5, 13, 12, (0, 0))), WHITE, 0.8)
    return art


def coral(shades):
    art = standing(40)
    fan = [(turn, 62 + 22 * cos(turn / 30)) for turn in (-62, 58, -32, 30, -2)]
    for turn, length in fan:
        with art.at((0, 0), length / 80, turn):
            art.path(
                "M-6 0C-8 -30 -22 -52 -17 -72C-12 -90 12 -90 17 -72C22 -52 8 -30 6 0Z",
                art.linear(shades, (0, -90), (0, 0)),
            )
            art.ellipse((0, -74), 9, 5, shades[2], 0.6)
    return art


def parasol():
    art = standing(90)
    with art.at((0, 0), 1, -9):
        art.stroke("M0 0L0 -176", "#f5ead9", 8)
        for half, paint in ((104, "#ff8f94"), (66, "#fff8ee"), (24, "#ff8f94")):
            art.path(
                f"M{-half} -112C{-half} -150 {-half / 2} -172 0 -172C{half / 2} -172 {half} -150 {half} -112Q0 -128 {-half} -112Z",
                paint,
            )
    return art


def snowman():
    art = standing(52)
    art.stroke("M-34 -66L-74 -96M34 -66L72 -90M-60 -86L-62 -104", BARK[1], 6)
    for y, radius in ((-40, 48), (-108, 34)):
        art.circle(
            (0, y), radius, art.radial(["#ffffff", "#eef5ff", "#9fb8ec"], (-radius / 3, y - radius / 3), radius * 1.4)
        )
    art.stroke("M-26 -82Q0 -68 26 -82M16 -76L22 -50", "#f2707f", 12)
    art.path("M-28 -128Q0 -176 28 -128Q0 -136 -28 -128Z", "#7f8fe8", stroke="#7f8fe8", width=6)
    art.path(discs(((-12, -113, 4), (12, -113, 4), (-2, -48, 4.5), (-2, -28, 4.5))), "#4a4a80")
    art.path("M-2 -108L24 -100L-2 -97Z", "#ff9a4a")
    return art


def drift():
    art = Drawing()
    art.path("M-56 0Q-36 -30 -8 -20Q18 -40 56 0Q0 10 -56 0Z", art.linear(SNOW, (-10, -30), (6, 10)))
    return art


def lantern():
    art = standing(26)
    art.glow((0, 0), 110, LAMP, 0.4, 0.36)
    art.glow((0, -140), 120, LAMP, 0.65)
    art.path("M-14 2L-5 -22L-4 -118L4 -118L5 -22L14 2Z", "#35336f")
    art.path("M-13 -118L-20 -158L20 -158L13 -118Z", art.radial([WHITE, LAMP], (0, -138), 22), stroke="#35336f", width=4)
    art.path("M-28 -157Q-6 -166 0 -186Q6 -166 28 -157Z", "#35336f")
    return art


def topiary(shades):
    art = standing(44)
    art.stroke("M0 -30L0 -150", BARK[2], 8)
    lobe(art, 0, -92, 44, shades)
    lobe(art, 0, -156, 30, shades)
    art.path("M-22 2L-30 -34L30 -34L22 2Z", across(art, STONE, 30))
    art.path(box(-35, -44, 35, -31, 5), STONE[0])
    return art


def pond(water, bank, has_lilies=True):
    art = Drawing()
    shape = smooth(dots("-170 -60, -90 -124, 30 -118, 150 -104, 176 -40, 80 4, -30 -6, -130 -4"))
    art.path(shape, bank, stroke=bank, width=22)
    art.path(shape, art.linear(water, (0, -130), (0, 10)))
    art.shade(shape, (0, -40), 200, 76, "#2a40a0", 0.16, 0.06)
    art.stroke("M-110 -70h56M-30 -88h34M40 -34h64M-70 -34h26", WHITE, 6, 0.6)
    for x, y, size in ((86, -76, 1), (-4, -54, 0.7)) if has_lilies else ():
        with art.at((x, y), size):
            art.path("M0 0L26 9A32 14 0 1 1 31 -3Z", MINT[1])
            art.path(
                "M-4 0Q-24 -4 -22 -18Q-12 -16 -10 -12Q-10 -24 -4 -30Q4 -24 3 -12Q6 -17 16 -18Q16 -3 -4 0Z", BLOSSOM[1]
            )
    return art


def cloud(shade="#cfdcfa"):
    art = Drawing((-200, -136, 400, 160), 1, is_soft=True)
    shape = (
        "M-150 14A38 38 0 0 1 -140 -58A52 52 0 0 1 -62 -84A66 66 0 0 1 60 -76A46 46 0 0 1 128 -48A32 32 0 0 1 156 14Z"
    )
    art.path(shape, art.linear([(0, WHITE), (0.55, WHITE), (1, shade)], (0, -120), (0, 16)))
    art.spot(shape, (-50, -30), 60, 34, WHITE, blur=0.2)
    art.spot(shape, (50, -26), 54, 28, WHITE, blur=0.2)
    return art


def bridge():
    """Around its middle."""
    art = Drawing()
    art.path("M-96 50H96L84 92Q0 66 -84 92Z", SHADOW, 0.22)
    art.path("M-104 -58Q0 -82 104 -58V70Q0 46 -104 70Z", BARK[2])
    for x in range(-104, 104, 26):
        lift = 12 * (1 - ((x + 13) / 104) ** 2)
        art.path(box(x + 1, -58 - lift, x + 25, 58 - lift, 4), "#f0c78f" if x % 52 else "#e6b87f")
    for y in (-56, 66):
        art.stroke(f"M-92 {y - 30}Q0 {y - 58} 92 {y - 30}", BARK[0], 11)
        art.stroke("".join(f"M{x} {y - lift}v-38" for x, lift in ((-92, 0), (0, 12), (92, 0))), BARK[1], 14)
    return art
