"""The one thing in each place that is remembered. Each stands on (0, 0) and is about 560 high."""

from props import *

GOLD = ("#fff3b0", "#ffcf5a", "#e0953a")


def arch(half, height):
    return f"M{-half} 0V{half - height}A{half} {half} 0 0 1 {half} {half - height}V0Z"


def window(art, at, half, height, frame):
    with art.at(at):
        art.glow((0, -height / 2), half * 4, LAMP, 0.55)
        art.path(
            arch(half, height), art.linear(["#fffbd9", "#ffc45a"], (0, -height), (0, 0)), stroke=frame, width=half / 3.4
        )
        art.stroke(f"M0 0V{-height}M{-half} {-height * 0.45}H{half}", frame, half / 5)


def door(art, at, half, height, shades, frame):
    with art.at(at):
        art.ellipse((0, 6), half * 1.5, half * 0.34, frame)
        art.path(arch(half, height), across(art, shades, half), stroke=frame, width=half / 4)
        art.stroke(f"M{-half / 3} -6V{14 - height}M{half / 3} -6V{14 - height}", shades[2], 3, 0.6)
        art.circle((half * 0.6, -height * 0.4), half / 7, GOLD[1])


def crystal_spring():
    art = Drawing()
    for i, paint in enumerate(("#ff9fb0", "#ffd58f", "#fff7a8", "#aef0b8", "#a0d8ff", "#c9b0ff")):
        radius = 470 - 17 * i
        fading = art.linear([(0, paint, 0.7), (0.6, paint, 0.55), (1, paint, 0)], (0, -600), (0, -130))
        art.stroke(f"M{-radius} -130A{radius} {radius} 0 0 1 {radius} -130", fading, 17.5)
    art.glow((0, -340), 380, WHITE, 0.9)
    for x, tall, lean, kind in (
        (-130, 230, -32, "sky"),
        (136, 240, 30, "rose"),
        (-72, 330, -15, "rose"),
        (78, 340, 14, "sky"),
        (0, 430, -1, "lilac"),
        (-56, 150, -14, "lilac"),
        (62, 170, 12, "lilac"),
    ):
        scenery.crystal(art, x, -160, tall, lean, kind)
    cliff = whole(rounded(dots("-290 0, -240 -110, -190 -186, 190 -186, 236 -120, 296 0"), 24))
    art.path(cliff, across(art, STONE, 280))
    art.path("M-150 -170L-176 -70L-130 0H-90L-110 -90ZM120 -170L150 -90L130 0H200L206 -90L170 -170Z", STONE[2], 0.4)
    art.path(
        "M-214 -160Q-200 -204 -140 -196H140Q204 -204 216 -156Q196 -128 168 -152Q140 -118 104 -150Q0 -120 -96 -150Q-130 -116 -160 -150Q-192 -126 -214 -160Z",
        art.linear(SPRING[:2], (0, -200), (0, -130)),
    )
    art.ellipse((0, 14), 250, 56, "#dcf8d0")
    art.ellipse((0, 12), 232, 45, art.linear(["#b8f0ff", "#5fbfee"], (0, -30), (0, 60)))
    art.path(
        "M-38 -194Q0 -202 38 -194Q56 -160 58 0H-58Q-56 -160 -38 -194Z",
        art.linear(["#8fdcf7", "#e6fbff"], (0, -196), (0, 0)),
    )
    art.stroke("M-26 -170Q-34 -130 -34 -90M4 -150V-50M30 -176Q36 -150 37 -120M34 -80V-40", WHITE, 7, 0.8)
    art.path(discs(((-62, 2, 18), (-32, -4, 25), (4, 0, 27), (38, -4, 23), (66, 3, 16))), WHITE)
    art.stroke("M-170 20h50M110 26h60M-40 42h70", WHITE, 6, 0.7)
    for at, size in (((-40, -520), 30), ((150, -440), 20), ((-200, -360), 18)):
        art.sparkle(at, size)
    add(art, bush(MINT, WHITE), -270, 14)
    add(art, bush(SPRING, BLOSSOM[1]), 276, 18, 0.9)
    return art


def oak_house():
    art = standing(250)
    for x, y, radius in ((-220, -330, 110), (226, -326, 110), (0, -400, 150)):
        lobe(art, x, y, radius, WINE)
    trunk = "M-190 10Q-104 -20 -100 -140Q-100 -230 -220 -300L-180 -340Q-90 -290 -50 -280L-30 -380H40L56 -280Q110 -296 190 -346L222 -304Q104 -230 104 -140Q106 -20 196 10Q130 26 90 10Q0 30 -84 10Q-130 28 -190 10Z"
    art.path(trunk, across(art, ("#dca56f", "#ad7250", "#7a4845"), 130))
    art.stroke(
        "M-78 -30Q-66 -100 -76 -170M82 -30Q72 -90 80 -130M-100 -236Q-130 -270 -160 -286M110 -246L150 -284",
        BARK[2],
        6,
        0.45,
    )
    for x, y, radius, shades in (
        (150, -470, 116, RUST),
        (-150, -476, 118, AMBER),
        (0, -530, 116, AMBER),
        (262, -390, 88, RUST),
        (-262, -392, 90, RUST),
        (120, -384, 88, RUST),
        (-116, -388, 90, AMBER),
        (4, -420, 92, AMBER),
    ):
        lobe(art, x, y, radius, shades)
    door(art, (0, 10), 46, 134, ("#8fd9c4", "#4fb0a8", "#35808f"), "#f0cf9a")
    window(art, (-34, -176), 24, 60, BARK[2])
    window(art, (48, -158), 18, 44, BARK[2])
    art.stroke("M200 -300V-90M256 -310V-90", "#f5dfb0", 5)
    art.stroke("M190 -88H266", BARK[1], 13)
    add(art, pumpkin(), -130, 30, 0.8)
    add(art, toadstools(WINE), 136, 30, 1.1)
    return art


def lighthouse():
    art = Drawing()
    art.ellipse((0, 0), 270, 40, WHITE, 0.6)
    sand = ("#ffe9d0", "#e6b9a0", "#b98a92")
    for x, y, size in ((-140, -6, 1.7), (110, -8, 2), (-10, 6, 2.5)):
        add(art, rock(sand), x, y, size)
    for side in (-1, 1):
        art.path(
            f"M0 -470L{side * 400} -540V-410Z",
            art.linear([(0, "#fffbd0", 0.8), (1, "#fffbd0", 0)], (0, 0), (side * 400, 0)),
        )

    def half(y):
        return 84 + (y + 110) * 0.11

    def storey(top, bottom, slant=0):
        return f"M{-half(top + slant)} {top + slant}Q0 {top + 22} {half(top)} {top}L{half(bottom)} {bottom}Q0 {bottom + 26} {-half(bottom + slant)} {bottom + slant}Z"

    art.path(storey(-424, -110), across(art, (WHITE, "#fff6f0", "#cfc4e6"), 80))
    for top in (-390, -284, -184):
        art.path(storey(top, top + 50, 20), across(art, ("#ffa8a8", "#f7707f", "#c4507f"), 80))
    door(art, (0, -100), 24, 66, TEAL, "#fff6f0")
    window(art, (0, -280), 13, 34, "#4f8fc4")
    art.path(box(-38, -504, 38, -430), art.radial([WHITE, LAMP], (0, -468), 50), stroke="#4f8fc4", width=7)
    art.glow((0, -468), 110, "#fffbd0", 0.8)
    art.path(box(-72, -432, 72, -410, 9), across(art, ("#8fd0f5", "#4f8fc4"), 72))
    art.stroke("M-66 -456H66M-66 -456V-430M-22 -456V-430M22 -456V-430M66 -456V-430", "#4f8fc4", 5)
    art.path(symmetric("M0 -566 Q20 -524 62 -506 Q30 -494 0 -494"), across(art, ("#ffa8a8", "#f7707f", "#c4507f"), 56))
    art.circle((0, -570), 11, GOLD[1])
    add(art, starfish("#ff9a7a"), -50, -36, 1.1)
    add(art, shell(BLOSSOM), 128, -20, 1.3)
    return art


def toadstool_cottage():
    art = standing(250)
    add(art, toadstool(("#b8f5ff", "#5fc4ee", "#4a7fd0"), 200), -250, -10, 1.15)
    add(art, toadstool(("#ffe0a0", "#ffa85f", "#e0666f"), 150), 260, -4, 1)
    art.glow((0, -330), 420, "#ffb0c9", 0.5)
    with art.at((136, -450), 1, 12):
        art.path(box(-20, -80, 20, 20), across(art, STONE, 20))
        art.path(box(-28, -94, 28, -72, 7), STONE[1])
    art.path(discs(((164, -572, 15), (186, -604, 21), (226, -630, 27))), "#ffe6f5", 0.4)
    with art.at((0, -280), 2.6, -3):
        cap(art, ("#ffb0b0", "#f2587a", "#b0307a"))
    art.path(
        symmetric("M0 -284 Q60 -284 92 -270 C92 -190 140 -110 130 -30 Q124 16 0 18"),
        across(art, ("#fff8e6", "#f7dfd0", "#b995c4"), 130),
    )
    art.spot(box(-92, -284, 92, -200), (0, -290), 130, 70, "#7a3a7a", 0.4, 0.6)
    art.glow((0, 40), 190, LAMP, 0.5, 0.3)
    door(art, (-14, 14), 42, 126, BARK, "#d9b8d0")
    window(art, (-38, -160), 22, 54, BARK[1])
    window(art, (72, -92), 22, 54, BARK[1])
    add(art, fern(TEAL), -140, 20, 0.8)
    add(art, toadstools(BLOSSOM), 136, 28, 1.2)
    return art


def ice_palace():
    art = standing(250)
    ice, roof = ("#ffffff", "#c4e9ff", "#86b5f0"), ("#d9c9ff", "#9f94f0", "#6f6fd4")

    def tower(x, foot, half, height):
        with art.at((x, foot)):
            art.path(box(-half, -height, half, 0), across(art, ice, half))
            art.path(box(half * 0.4, -height, half, 0), ice[2], 0.35)
            with art.at((0, -height), half / 50):
                art.path(symmetric("M0 -170 Q20 -70 66 0 Q30 12 0 12"), across(art, roof, 56))
                art.path(symmetric("M0 -174 Q12 -116 28 -76 Q20 -58 12 -76 Q6 -58 0 -60"), WHITE)
                art.path("M-56 4L-46 38L-36 8L-24 28L-12 10L0 44L12 10L26 30L36 8L46 36L56 4Q0 16 -56 4Z", WHITE)
            window(art, (0, half * 2.1 - height), half * 0.3, half * 0.9, ice[2])

    art.glow((0, -280), 400, WHITE, 0.7)
    for one in ((-112, -60, 40, 250), (112, -60, 40, 270), (0, -60, 56, 330)):
        tower(*one)
    art.path(box(-210, -140, 210, 0), art.linear(ice, (-100, -240), (60, 60)))
    art.stroke("".join(f"M{x} -144h14" for x in range(-160, 160, 43)), WHITE, 20)
    for x in (-208, 208):
        tower(x, 4, 44, 190)
    window(art, (0, 0), 44, 112, "#86b5f0")
    art.sparkle((0, -592), 30)
    for x, size in ((-240, 1.7), (-120, 1.2), (130, 1.2), (240, 1.6)):
        add(art, drift(), x, 12, size)
    add(art, crystals("sky"), -310, 16, 0.9)
    return art


def star_pavilion():
    art = standing(250)
    marble = ("#fbf7ff", "#d0c9f5", "#8f88d0")
    art.glow((0, -200), 440, "#d9c4ff", 0.55)
    art.path(box(-160, -290, 160, -40), "#3a3690", 0.6)
    art.glow((0, -170), 220, LAMP, 0.95)
    for half, y in ((250, 10), (218, -14), (190, -38)):
        art.path(box(-half, y - 28, half, y, 9), art.linear(marble, (0, y - 34), (0, y + 4)))
    art.path("M-36 -62L-18 -80V-100H18V-80L36 -62Z", across(art, marble, 30))
    art.sparkle((0, -180), 80, GOLD[0])  # no jewel: the board is right beside it
    for x in (-160, -92, 92, 160):
        with art.at((x, 0)):
            art.path(
                box(-14, -290, 14, -62) + box(-21, -78, 21, -62, 4) + box(-21, -292, 21, -276, 4),
                across(art, marble, 18),
            )
    dome = symmetric("M0 -520 C20 -470 170 -470 172 -320 L0 -320")
    art.path(dome, art.radial(("#b8d4ff", "#6f86ea", "#4a44b0"), (-70, -440), 270))
    art.stroke("M0 -514V-320M-4 -508C-30 -450 -96 -440 -96 -320M4 -508C30 -450 96 -440 96 -320", GOLD[1], 5)
    for at in ((-50, -380), (50, -380), (-130, -358), (130, -358)):
        art.sparkle(at, 15, GOLD[0])
    art.path(box(-196, -328, 196, -288, 12), across(art, marble, 230))
    art.stroke("M-186 -308H186", GOLD[1], 6)
    art.glow((0, -548), 80, LAMP, 0.8)
    art.sparkle((0, -548), 38, GOLD[0])
    for side in (-1, 1):
        lobe(art, side * 182, -282, 36, WISTERIA)
        lobe(art, side * 178, -234, 24, WISTERIA)
        add(art, bush(TEAL, BLOSSOM[1]), side * 262, 22)
    return art
