"""Tilmo's parts, the bones that carry them, and his still poses.

Each part is drawn around the joint on which it turns. His feet stand at (0, 0), and he is 590 high.
"""

from collections import namedtuple

import jewels
from brush import *

LINE, WIDTH = "#5b2430", 9
FUR = ("#ffd27a", "#ffab40", "#f5862b")  # from the light to the shade
STRIPE, SHADE = "#e2681f", "#c2481f"
CREAM, PINK, DARK = "#fff6e2", "#ff8fa3", "#2a1433"
SCARF = ("#5fe6d8", "#1fb5b8", "#12809b", "#0f4562")


def shadow():
    art = Drawing((-200, -40, 400, 80), is_soft=True)
    art.spot(oval((0, 0), 198, 38), (0, 0), 198, 38, "#2a1440", 0.34, 0.45)
    return art


def skull():
    art = Drawing((-236, -200, 472, 352))
    cheek = "C110 -128 150 -92 167 -42 C173 -24 184 -6 205 4 Q200 20 186 26 Q195 40 208 46 Q197 64 176 68 C152 118 88 140 0 140"
    right = curve("M48 -138 " + cheek)
    tuft = curve(
        "M-48 -138 Q-50 -160 -34 -176 Q-28 -160 -12 -156 Q-6 -186 28 -190 Q16 -170 26 -154 Q40 -168 60 -164 Q48 -152 48 -138"
    )
    shape = tuft + right + backwards(flipped(right))
    art.path(shape, art.radial(FUR, (-60, -90), 300))
    art.spot(shape, (0, 112), 192, 84, CREAM)
    art.path(symmetric("M0 -34 C14 -34 16 10 56 44 L0 70"), CREAM)
    art.path(symmetric("M0 -136 L15 -135 Q15 -96 0 -68"), STRIPE, stroke=STRIPE, width=4)
    for _ in art.both_sides():
        art.path("M36 -132L62 -128Q58 -102 42 -84Q34 -106 36 -132Z", STRIPE, stroke=STRIPE, width=4)
        art.spot(shape, (176, -32), 42, 11, STRIPE, blur=0.08, turn=-14)
        art.spot(shape, (186, 2), 44, 10, STRIPE, blur=0.08, turn=-2)
        art.spot(oval((122, 70), 44, 30), (122, 70), 40, 26, "#ff7d8c", 0.6, 0.7)
    art.shade(shape, (-22, -44), 218, 172, SHADE, 0.22, 0.05)
    art.stroke("M-140 -64Q-124 -100 -88 -114", WHITE, 10, 0.55)
    art.path(shape, stroke=LINE, width=WIDTH)
    for _ in art.both_sides():
        art.stroke("M158 66Q192 66 226 78M152 86Q182 92 208 110", LINE, 6)
    return art


def ear():
    art = Drawing((-76, -150, 152, 196))
    shape = curve("M-66 20 C-56 -44 -30 -104 -4 -134 Q6 -144 16 -132 C44 -96 66 -40 66 24 Q0 50 -66 20")
    art.path(shape, art.linear(FUR[1:], (0, 0), (0, -140)))
    art.spot(shape, (4, -146), 70, 52, STRIPE)
    art.path("M-36 14C-30 -30 -14 -72 4 -96C26 -66 40 -26 42 16Z", art.linear(["#ffb3bb", "#f0688a"], (0, -90), (0, 0)))
    art.path("M-38 20Q-34 -14 -18 -36Q-14 -22 -8 -16Q-2 -36 12 -46Q12 -26 16 -16Q24 -26 36 -28Q32 -8 42 20Z", CREAM)
    art.path(shape, stroke=LINE, width=WIDTH)
    return art


def open_eye(art, side, look, iris=1):
    """Both eyes have their light at the top left, so they are not mirrored."""
    shape = oval((0, 0), 44, 50)
    x, y = look[0] - 4 * side, look[1] + 1
    art.path(shape, WHITE)
    art.spot(shape, (x, y), 39 * iris, 45 * iris, "#0f6b55")
    art.spot(shape, (x, y + 6 * iris), 34 * iris, 35 * iris, "#35c77a", blur=0.15)
    art.spot(shape, (x + 2, y + 22 * iris), 27 * iris, 19 * iris, "#c8f777", blur=0.6)
    art.spot(shape, (x, y - 4 * iris), 28 * iris, 32 * iris, DARK)
    art.shade(shape, (0, 12), 54, 54, DARK, 0.25, 0.1)
    art.ellipse((x - 13 * iris, y - 18 * iris), 13 * iris, 14 * iris, WHITE)
    art.circle((x + 14 * iris, y + 13 * iris), 6 * iris, WHITE)
    art.path(shape, stroke=LINE, width=5)
    with art.at(scale=(side, 1)):
        art.path("M-45 -4C-46 -66 40 -70 47 -18L58 -24Q54 -8 44 0C40 -58 -38 -58 -45 -4Z", LINE, stroke=LINE, width=3)


def eye(art, side, kind):
    looks = {"open": (0, 0), "up": (9, -9), "aside": (11, 2), "down": (0, 9), "sad": (0, 3), "keen": (0, 0)}
    if kind in looks:
        open_eye(art, side, looks[kind])
    elif kind == "wide":
        with art.at(scale=1.08):
            open_eye(art, side, (0, 0), 0.72)
    elif kind == "star":
        open_eye(art, side, (0, 0))
        art.sparkle((-4 * side, -2), 30, "#fff07a")
    with art.at(scale=(side, 1)):
        lids = {"happy": "M-36 16Q0 -40 38 16", "closed": "M-38 8Q0 44 40 6", "tight": "M34 -20L-28 8L36 26"}
        if kind in lids:
            art.stroke(lids[kind], LINE, 13)
        if kind == "sad":
            art.stroke("M-30 40Q0 54 32 38", "#bdefff", 11)
        brows = {"sad": "M-26 -76Q-4 -62 26 -60", "keen": "M-32 -54Q-8 -70 20 -72", "wide": "M-16 -76Q4 -86 24 -76"}
        art.stroke(brows.get(kind, "M-12 -69Q4 -76 20 -68"), "#a8431f", 10)


def eyes(kind):
    art = Drawing((-146, -98, 292, 164))
    for side, one in zip((-1, 1), ("open", "happy") if kind == "wink" else (kind, kind)):
        with art.at((80 * side, 0)):
            eye(art, side, one)
    return art


def mouth(kind):
    art = Drawing((-62, -20, 124, 116))
    lip = "M0 12Q2 32 20 32Q34 32 40 18"
    depths = {"open": (30, 64), "laugh": (38, 80)}
    if kind in depths:
        wide, deep = depths[kind]
        shape = symmetric(f"M0 20 Q10 34 {wide} 25 C{wide} {deep - 16} 20 {deep} 0 {deep}")
        art.path(shape, "#8a1f3d")
        art.spot(shape, (0, deep), wide * 0.85, deep * 0.36, PINK, blur=0.06)
        for _ in art.both_sides():
            art.path("M16 32L26 30L22 40Z", WHITE, stroke=WHITE, width=2)
        art.path(shape, stroke=LINE, width=7)
    elif kind in ("oh", "yawn"):
        rx, ry = (14, 16) if kind == "oh" else (27, 32)
        shape = oval((0, 24 + ry), rx, ry)
        art.path(shape, "#8a1f3d")
        art.spot(shape, (0, 24 + 2 * ry), rx, ry * 0.8, PINK, blur=0.06)
        art.path(shape, stroke=LINE, width=7)
        lip = "M0 10L0 23"
    elif kind == "tongue":
        art.path("M4 26C0 62 36 62 33 28Z", PINK, stroke=LINE, width=6)
    elif kind == "sad":
        lip = "M0 10L0 28Q16 28 26 44"
    for _ in art.both_sides():
        art.stroke(lip, LINE, 7)
    art.path(
        symmetric("M0 -12 C26 -13 22 2 0 13"), art.linear([PINK, "#ee5679"], (0, -12), (0, 12)), stroke=LINE, width=5
    )
    art.ellipse((-5, -5), 6, 3, WHITE, 0.8)
    return art


def body():
    art = Drawing((-182, -280, 364, 282))
    shape = symmetric("M0 -270 C80 -270 122 -240 146 -190 C166 -148 178 -104 168 -68 C154 -18 90 -8 0 -8")
    art.path(shape, art.radial(FUR, (-70, -170), 260))
    art.spot(shape, (0, -98), 108, 106, CREAM)
    for _ in art.both_sides():
        for y in (-132, -98):
            art.spot(shape, (172, y), 42, 11, STRIPE, blur=0.08, turn=-12)
    art.shade(shape, (-26, -140), 180, 122, SHADE, 0.24, 0.06)
    art.path(shape, stroke=LINE, width=WIDTH)
    return art


def scarf():
    art = Drawing((-126, -50, 252, 156))
    cloth = symmetric("M0 -40 L100 -40 Q122 -24 112 -4 C90 30 40 62 0 78")
    art.path(cloth, art.linear(SCARF[:3], (-90, -10), (90, 70)))
    art.spot(cloth, (0, -26), 130, 46, SCARF[3], 0.35, 0.15)
    art.stroke("M-84 6Q-56 28 -30 34M84 6Q56 28 30 34", SCARF[2], 6)
    art.path(cloth, stroke=SCARF[3], width=8)
    art.circle((0, 62), 33, art.linear(["#fff07a", "#f09a00"], (-20, 36), (20, 90)), stroke="#8a4a00", width=6)
    art.put_icon(jewels.jewel("violet"), (0, 62), 50)
    return art


def foot():
    art = Drawing((-62, -46, 124, 84))
    shape = symmetric("M0 -38 C34 -38 54 -14 54 8 C54 28 30 30 0 30")
    art.path(shape, CREAM)
    art.shade(shape, (-8, -14), 62, 36, "#e0925a", 0.4, 0.12)
    art.path(shape, stroke=LINE, width=WIDTH)
    art.stroke("M-15 28Q-19 16 -15 6M19 28Q23 16 19 6", LINE, 6)
    return art


def arm(shows_pads):
    """It hangs down. The shoulder has no outline, so that it grows out of the body."""
    art = Drawing((-50, -36, 100, 180))
    edge = curve("M-31 6 C-34 40 -42 70 -42 96 C-42 148 42 148 42 96 C42 70 34 40 31 6")
    shape = edge + curve("M31 6 C28 -36 -28 -36 -31 6")
    art.path(shape, art.linear([(0, FUR[1], 0), (0.14, FUR[1]), (1, FUR[1])], (0, -20), (0, 120)))
    art.spot(shape, (0, 122), 66, 52, CREAM)
    for y in (26, 52):
        art.spot(shape, (36, y), 40, 8, STRIPE, blur=0.1)
    art.stroke(edge, LINE, WIDTH)
    if shows_pads:
        art.path(symmetric("M0 104 C12 104 22 92 18 84 C14 76 6 81 0 81"), PINK)
        for x, y in ((-23, 106), (0, 119), (23, 106)):
            art.ellipse((x, y), 8.5, 9.5, PINK)
    else:
        art.stroke("M-13 132Q-16 122 -13 112M13 132Q16 122 13 112", LINE, 6)
    return art


def tail(is_tip):
    """A link of the tail, which points up. Its round root is the stripe that hides the joint."""
    art = Drawing((-52, -136, 104, 176))
    if is_tip:
        edge = curve("M-35 0 C-44 -36 -48 -80 -22 -108 Q-8 -122 14 -128 Q10 -116 20 -104 C46 -74 42 -36 35 0")
    else:
        edge = curve("M-35 0 Q-38 -25 -35 -50 C-35 -97 35 -97 35 -50 Q38 -25 35 0")
    shape = edge + curve("M35 0 L30 0 C30 40 -30 40 -30 0 L-35 0")
    art.path(shape, STRIPE)
    art.spot(shape, (0, -62), 62, 70, FUR[1])
    if is_tip:
        art.spot(shape, (0, -108), 72, 64, CREAM)
    art.stroke(edge, LINE, WIDTH)
    return art


def tear():
    art = Drawing((-24, -34, 48, 62))
    art.path(symmetric("M0 -28 C6 -14 18 -4 18 6 C18 28 0 23 0 23"), "#9fe4ff", stroke="#2a6cc0", width=5)
    art.ellipse((-6, 6), 4, 6, WHITE)
    return art


def twinkle():
    art = Drawing((-48, -48, 96, 96))
    art.sparkle((0, 0), 40, "#ffe65a", outline="#c97a00")
    return art


EYES = "open up aside down sad keen wide star happy closed tight wink".split()
MOUTHS = "smile open laugh oh yawn tongue sad".split()
PARTS = {
    "shadow": shadow(),
    "skull": skull(),
    "ear": ear(),
    "body": body(),
    "scarf": scarf(),
    "foot": foot(),
    "arm": arm(False),
    "arm_pads": arm(True),
    "tail": tail(False),
    "tail_tip": tail(True),
    "twinkle": twinkle(),
    **{f"eyes_{kind}": eyes(kind) for kind in EYES},
    **{f"mouth_{kind}": mouth(kind) for kind in MOUTHS},
}

# A bone is drawn before its children. One that is mirrored turns the other way, so both arms rise by the same number.
Bone = namedtuple("Bone", "name at part children turn side", defaults=(None, (), 0, 1))


def pair(name, x, y, part, turn=0):
    return Bone(name + "L", (-x, y), part, (), turn, -1), Bone(name + "R", (x, y), part, (), turn)


TAIL = Bone("Tail", (122, -62), "tail", [
    Bone("Tail2", (0, -50), "tail", [
        Bone("Tail3", (0, -50), "tail", [Bone("Tail4", (0, -50), "tail_tip", turn=-14)], -30)], -26)], 90)  # fmt: skip
FACE = Bone("Face", (0, -116), None, [Bone("Eyes", (0, 8), "eyes_open"), Bone("Mouth", (0, 50), "mouth_smile")])
HEAD = Bone("Head", (0, -124), None, [*pair("Ear", 106, -206, "ear", 26), Bone("Skull", (0, -116), "skull"), FACE])
CHEST = Bone("Chest", (0, -120), None, [Bone("Scarf", (0, -108), "scarf"), HEAD, *pair("Arm", 108, -62, "arm", 7)])
HIPS = Bone("Hips", (0, 0), None, [TAIL, Bone("Body", (0, 0), "body"), *pair("Foot", 86, -28, "foot", 4), CHEST])
BONES = Bone("Shadow", (0, -6), "shadow"), HIPS


def placed(bone, pose):
    """Where a pose has a bone: its place, its turn and its scale. A pose gives differences from the rest:
    ArmR=-90 turns, Head_at=(0, 8) moves, Hips_scale=(1.1, 0.9) squashes, Eyes_part="eyes_sad" shows another picture."""
    dx, dy = pose.get(bone.name + "_at", (0, 0))
    sx, sy = pose.get(bone.name + "_scale", (1, 1))
    turn = bone.turn + pose.get(bone.name, 0)
    return (bone.at[0] + dx * bone.side, bone.at[1] + dy), turn * bone.side, (sx * bone.side, sy)


def draw(art, pose, bones=BONES, before=None):
    """`before` holds what is drawn right behind a bone, by its name, in the places of its parent."""
    for bone in bones:
        if before and bone.name in before:
            before[bone.name](art)
        place, turn, scale = placed(bone, pose)
        with art.at(place, scale, turn):
            if part := pose.get(bone.name + "_part", bone.part):
                art.put(PARTS[part])
            draw(art, pose, bone.children, before)


def face(eyes, mouth=None):
    return {"Eyes_part": "eyes_" + eyes} | ({"Mouth_part": "mouth_" + mouth} if mouth else {})


def arms(left, right=None):
    """How far they are raised. From the height of the shoulder on, a paw shows its pads."""
    pose = {}
    for name, raised in (("ArmL", left), ("ArmR", left if right is None else right)):
        out = max(0, min(1, raised / 110))  # a raised arm is longer, to get past the cheek
        pose |= {name: -raised - min(15, abs(raised) / 2), name + "_part": "arm_pads" if raised > 85 else "arm"}
        pose |= {name + "_at": (16 * out, 0), name + "_scale": (1, 1 + 0.12 * out)}
    return pose


def ears(left, right=None):
    return {"EarL": left, "EarR": left if right is None else right}


def curl(root, links):
    return {"Tail": root, "Tail2": links, "Tail3": links, "Tail4": links}


def jump(height, stretch=1):
    shrunk = 1 - height / 400
    return {"Hips_at": (0, -height), "Hips_scale": (1 / stretch, stretch), "Shadow_scale": (shrunk, shrunk)}


HELLO = face("open", "open") | arms(128, -22) | ears(-4, 6) | {"Head": 7, "Chest": 2}
CHEER = (
    face("happy", "laugh")
    | arms(122)
    | jump(46, 1.02)
    | curl(14, 2)
    | {"Head": -5, "FootL": -34, "FootR": -24, "FootL_at": (12, 8), "FootR_at": (14, -4)}
)
SAD = (
    face("sad", "sad")
    | arms(-32)
    | ears(44)
    | {"Tail": -30, "Tail2": 60, "Tail3": 58, "Tail4": 30, "Tail_at": (-30, -42)}
    | {"Head": -5, "Head_at": (0, 14), "Face_at": (0, 10)}
)
THINK = (
    face("up", "oh")
    | arms(-140, -30)
    | ears(-6, 22)
    | curl(-6, -4)
    | {"Head": -9, "Face_at": (8, -6), "ArmL_at": (6, 30), "Mouth_scale": (0.9, 0.9)}
)
SLEEP = (
    face("closed", "smile")
    | arms(-54, -70)
    | ears(22, 30)
    | curl(14, -4)
    | {
        "Head": 13,
        "Head_at": (4, 30),
        "Face_at": (0, 10),
        "Hips_scale": (1.08, 0.9),
        "ArmL_at": (8, 20),
        "ArmR_at": (8, 36),
    }
)
POINT = (
    face("aside", "open")
    | arms(-24, 84)
    | curl(10, 0)
    | {
        "Head": -6,
        "Face_at": (14, 0),
        "Chest": 4,
        "ArmR_scale": (1, 1.2),
        "Tail_at": (-244, 0),
        "Tail": -180,
        "Tail_scale": (-1, 1),
    }
)
HUG = arms(-36) | {"ArmL_at": (20, 14), "ArmR_at": (20, 14), "ArmL_scale": (1, 0.86), "ArmR_scale": (1, 0.86)}


def present(art):
    for shape, top, bottom in ((box(-84, -20, 84, 96, 14), -20, 96), (box(-98, -52, 98, -8, 12), -52, -8)):
        art.path(shape, art.linear(["#c98bff", "#8a3fe0"], (-60, top), (40, bottom + 20)), stroke="#3d1478", width=8)
        art.path(
            box(-18, top, 18, bottom), art.linear(["#fff07a", "#ffb81a"], (-18, 0), (18, 0)), stroke="#8a4a00", width=6
        )
    for _ in art.both_sides():
        art.path("M0 -56C20 -110 84 -104 68 -68C60 -52 24 -52 0 -56Z", "#ffd83a", stroke="#8a4a00", width=7)
    art.circle((0, -60), 16, "#ffe86a", stroke="#8a4a00", width=6)


def headphones(art):
    band = "M-186 -380C-190 -560 190 -560 186 -380"
    art.stroke(band, "#3d1478", 40)
    art.stroke(band, "#b877ff", 24)
    for _ in art.both_sides():
        art.path(box(176, -408, 232, -306, 26), "#ffd83a", stroke="#8a4a00", width=8)
        art.path(box(152, -424, 204, -290, 26), art.linear(["#c98bff", "#8a3fe0"], (0, -424), (0, -290)), stroke="#3d1478", width=8)


def letter(art, d, at, scale, turn, paint):
    with art.at(at, scale, turn):
        art.stroke(d, "#3a2450", 28)
        art.stroke(d, paint, 15)


def still(pose, held=None):
    art = Drawing((-350, -662, 700, 700))
    draw(art, pose, before={"ArmL": held} if held else None)
    return art


def stills():
    yield "hello", still(HELLO)
    yield "point", still(POINT)

    art = still(CHEER)
    for at, size in (((-270, -500), 36), ((266, -540), 30), ((-250, -160), 24), ((300, -440), 18)):
        art.sparkle(at, size, "#ffe65a", outline="#c97a00")
    yield "cheer", art

    art = still(SAD)
    with art.at((-112, -250)):
        art.put(tear())
    yield "sad", art

    art = still(THINK)
    letter(art, "M-24 -24C-24 -58 28 -58 26 -26C25 -8 0 -8 0 14M0 46L0 46.5", (256, -530), 1.15, 14, "#8fdcff")
    yield "think", art

    art = still(SLEEP)
    for at, scale in (((-190, -440), 0.6), ((-240, -505), 0.8), ((-190, -586), 1.05)):
        letter(art, "M-22 -24L22 -24L-22 24L22 24", at, scale, -12, "#bfe4ff")
    yield "sleep", art

    heart = jewels.jewel("red")
    art = still(HUG | face("happy", "open") | {"Head": 8}, lambda art: art.put_icon(heart, (0, -2), 256))
    for at, size, turn in (((-256, -470), 70, -18), ((268, -520), 56, 16), ((-280, -350), 42, -10)):
        art.put_icon(heart, at, size, turn)
    yield "love", art

    art = still(face("happy", "open") | arms(48, 118) | ears(-6, 8))
    headphones(art)
    for at, scale, turn, paint in (((-282, -500), 1, -14, "#8fdcff"), ((262, -560), 0.8, 14, "#ff9ec4")):
        letter(art, "M-20 30L-20 -34L34 -46L34 18M-20 30C-20 44 -44 44 -42 32C-40 22 -20 20 -20 30M34 18C34 32 10 32 12 20C14 10 34 8 34 18", at, scale, turn, paint)
    yield "music", art

    def hold_present(art):
        with art.at((0, 8)):
            present(art)

    yield "gift", still(
        arms(-22) | {"ArmL_at": (10, 6), "ArmR_at": (10, 6)} | face("star", "open") | {"Head": -6}, hold_present
    )


def portrait():
    art = Drawing((-300, -300, 600, 600), 0.4)
    disc = oval((0, 0), 296, 296)
    art.path(disc, art.radial(["#e2f8ff", "#74c8ff"], (-60, -80), 380))
    art.spot(disc, (0, 310), 186, 160, LINE, blur=0.015)
    art.spot(disc, (0, 310), 176, 150, FUR[1], blur=0.015)
    with art.at((0, 182), 1.1):
        art.put(PARTS["scarf"])
        draw(art, face("open", "open") | {"Head_at": (0, 108), "Head": 4}, [HEAD])
    return art


def pictures():
    for name, part in PARTS.items():
        yield "parts/" + name, part
    yield from stills()
    yield "portrait", portrait()
