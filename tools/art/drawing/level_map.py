"""The map: its road, its pages, and what stands on them."""

from math import atan2, degrees
from random import Random

import jewels
from documents import Document
from places import *

# The ten levels of each page. The last lies close to the page's end: a path belongs to the level that it leads to, and
# must not be missed while that one's page is still switched off.
ROUTES = [
    "340 1430, 560 1550, 810 1570, 1000 1420, 830 1260, 610 1160, 720 980, 980 965, 1220 1070, 1440 1280",
    "235 1290, 360 1500, 610 1570, 790 1410, 660 1200, 750 1000, 1000 990, 1090 1210, 1210 1430, 1440 1300",
    "235 1300, 475 1250, 560 1030, 800 990, 990 1140, 820 1320, 770 1540, 1020 1590, 1260 1510, 1440 1310",
    "235 1320, 390 1520, 630 1580, 870 1540, 960 1330, 730 1220, 800 1010, 1050 980, 1270 1080, 1440 1270",
    "235 1280, 475 1230, 580 1015, 825 1015, 850 1250, 720 1460, 920 1590, 1150 1490, 1200 1250, 1440 1250",
    "235 1270, 335 1490, 565 1580, 805 1590, 1045 1550, 1200 1370, 1020 1220, 770 1260, 570 1140, 730 980",
]
NODES = [dots(route) for route in ROUTES]


def land():
    stops = [(page * PAGE + x, y) for page, nodes in enumerate(NODES) for x, y in nodes]
    road = through([(-120, 1330), (110, 1350), *stops, (5 * PAGE + 716, 870), (5 * PAGE + 704, 790)])
    gates = [(page * PAGE + nodes[0][0], nodes[0][1] - 150, 170) for page, nodes in enumerate(NODES) if page]
    return Land(PLACES, road, [*((x, y, 112) for x, y in stops), *gates], seed=4)


GOLD = ("#fff6b8", "#ffd23d", "#f09a00", "#8a4a00")


def node(shades, rim):
    """A cut stone in a setting, seen a little from above."""
    art = Drawing((-96, -84, 192, 184))
    art.ellipse((4, 24), 90, 72, "#2a1440", 0.22)
    art.ellipse((0, 12), 82, 72, rim[2], stroke=rim[3], width=7)
    art.ellipse((0, -4), 82, 72, art.linear(rim[:3], (-50, -70), (50, 80)), stroke=rim[3], width=6)
    face = oval((0, -4), 66, 57)
    art.path(face, art.linear(shades[1:3][::-1], (0, -50), (0, 50)))
    art.spot(face, (6, 56), 62, 42, shades[3], 0.9, 0.8)
    art.spot(face, (-10, -44), 64, 36, WHITE, 0.26, 0.06, -12)
    art.path(face, stroke=shades[0], width=5)
    art.stroke("M-50 -20Q-42 -42 -20 -48", WHITE, 8, 0.9)
    return art


def star(is_earned):
    art = Drawing((0, 0, 128, 128), 0.5)
    shape = whole(jewels.star())
    shades = GOLD if is_earned else ("#d9d2ec", "#b3a8d0", "#978bbb", "#5a4a80")
    art.path(scaled(shape, 0.94), art.linear(shades[:3], (40, 16), (84, 116)), stroke=shades[3], width=11)
    art.stroke("M50 52L60 34", WHITE, 9, 0.9 if is_earned else 0.4)
    return art


def path(is_open):
    art = Drawing((-54, -24, 108, 48))
    for x in (-32, 0, 32):
        if is_open:
            art.glow((x, 0), 22, GOLD[1], 0.9)
            art.circle((x, 0), 10.5, art.radial(GOLD[:3], (x - 3, -4), 15), stroke="#b86a00", width=3.5)
        else:
            art.circle((x, 0), 8, "#6a5a90", 0.45)
    return art


def pin(shades):
    """The frame of a photo, around the photo's middle. It is wide enough to hide the corners of a square one."""
    art = Drawing((-80, -80, 160, 190))
    hole = box(-52, -52, 52, 52, 34)
    outer = "M0 -72C54 -72 72 -54 72 0C72 48 58 66 24 71L0 102L-24 71C-58 66 -72 48 -72 0C-72 -54 -54 -72 0 -72Z"
    art.path(outer + hole, art.linear(shades[:3], (-50, -70), (50, 100)), rule="evenodd", stroke=shades[3], width=6)
    art.stroke("M-61 -20Q-58 -58 -20 -61", WHITE, 6, 0.9)
    return art


def gate(place, is_open=True):
    """An arch over a page's first level, which lies at the origin; the place's own plants grow on it."""
    art = Drawing((-180, -330, 360, 340))
    wood = ("#fff6e6", "#ecd4b8", "#b8957f")
    bow = "M-112 -44V-150A112 112 0 0 1 112 -150V-44"
    art.stroke(bow, "#7a5a6a", 36)
    art.stroke(bow, art.linear(wood[:2], (0, -260), (0, -40)), 27)
    if not is_open:
        art.stroke(
            "".join(f"M{x} -44V{abs(x) * 0.4 - 240}" for x in range(-72, 73, 36)) + "M-98 -90H98M-98 -170H98",
            "#7a5a6a",
            10,
        )
    for x in (-112, 112):
        art.path(box(x - 26, -62, x + 26, -28, 8), wood[1], stroke="#7a5a6a", width=5)
    shades, jewel = place
    for turn in (-78, 78, -56, 56, -33, 33):
        lobe(art, 116 * sin(turn * pi / 180), -150 - 116 * cos(turn * pi / 180), 35 - abs(turn) / 8, shades)
    art.glow((0, -270), 58, WHITE, 0.9)
    art.put_icon(jewels.jewel(jewel), (0, -270), 78)
    return art


GATES = [(RUST, "orange"), (MINT, "blue"), (PLUM, "red"), (SKY_BLUE, "violet"), (WISTERIA, "yellow")]


def butterfly():
    art = Drawing((-36, -30, 72, 60), 0.75)
    for _ in art.both_sides():
        art.path("M0 0C6 -34 42 -30 30 -2C36 22 8 32 0 4Z", art.radial([WHITE, "#ffd95a", "#ff9a4a"], (0, 0), 34))
    art.stroke("M0 -10V12", "#8a5a4a", 5)
    return art


def falling_leaf():
    art = Drawing((-22, -26, 44, 46), is_soft=True)
    art.path(LEAF, art.linear(RUST, (-10, -20), (10, 16)))
    return art


def boat():
    art = Drawing((-80, -150, 160, 170), 0.8)
    art.ellipse((0, 8), 76, 9, WHITE, 0.6)
    art.path("M4 -140Q56 -90 60 -30H4Z", art.linear([WHITE, "#dfe6fa"], (0, 0), (60, 0)))
    art.path("M-6 -116Q-44 -76 -52 -30H-6Z", "#ffb0b0")
    art.path("M-64 -22H68Q58 8 34 8H-36Q-56 8 -64 -22Z", art.linear(BARK[:2], (0, -22), (0, 8)))
    return art


def light(size, stops, has_star=False):
    art = Drawing((-50, -50, 100, 100), size / 100, is_soft=True)
    art.circle((0, 0), 49, art.radial(stops, (0, 0), 49))
    if has_star:
        art.sparkle((0, 0), 48)
    return art


def wisp(streaks):
    art = Drawing((-300, -70, 600, 140), is_soft=True)
    for x, y, half in streaks:
        art.glow((x, y), half, WHITE, 0.55, 40 / half)
    return art


def backdrop():
    """Beside the map on a wide screen: a sky that goes with every place, and is darker than all of them."""
    art = Drawing((-1400, -788, 2800, 1576), 1440 / 2800, is_soft=True)
    art.path(box(-1400, -788, 1400, 788), art.linear(["#241a5e", "#35277c", "#4d3a98"], (0, -788), (0, 500)))
    chance = Random(3)
    for i in range(110):
        at, size = (chance.uniform(-1400, 1400), chance.uniform(-788, 420)), chance.uniform(3, 7)
        if i % 5:
            art.circle(at, size, "#cfc2ff", 0.45)
        else:
            art.sparkle(at, 5 * size, "#e6dcff", 0.6)
    for top, shade in ((330, "#53409c"), (470, "#3c2b82"), (610, "#312273")):  # banks of clouds
        steps = ((x + chance.uniform(-30, 30), top + chance.uniform(40, 140)) for x in range(-1400, 1401, 150))
        puffs = [(*at, chance.uniform(90, 170)) for at in steps]
        art.path(discs(puffs) + box(-1400, top + 90, 1400, 788), shade)
    return art


def pictures():
    yield "node_locked", node(
        ("#5a4a80", "#b3aad4", "#948abd", "#d4cdea"), ("#faf7ff", "#d9d2ec", "#a89ccb", "#5a4a80")
    )
    yield "node_completed", node(jewels.SHADES["blue"], GOLD)
    yield "node_current", node(jewels.SHADES["red"], GOLD)
    yield "star", star(True)
    yield "star_empty", star(False)
    yield "path_locked", path(False)
    yield "path_open", path(True)
    yield "pin_player", pin(GOLD)
    yield "pin_friend", pin((WHITE, "#d9f0ff", "#8fc4f0", "#2f4f9a"))
    for page, look in enumerate(GATES, 2):
        yield f"gate_{page}", gate(look)
    yield "gate_closed", gate((STONE, "green"), False)
    yield "cloud", cloud()
    yield "cloud_warm", cloud("#ffd9d0")
    yield "wisp", wisp(((-60, -14, 200), (70, 20, 170)))
    yield "wisp_long", wisp(((0, 0, 290), (-120, 26, 150), (110, -24, 130)))
    yield "halo", light(256, [(0.5, "#fffbd0", 1), (0.66, "#fff3a0", 0.7), (1, "#ffe65a", 0)])
    yield "mote", light(48, [(0.25, WHITE, 1), (0.45, WHITE, 0.35), (1, WHITE, 0)])
    yield "shine", light(160, [(0, WHITE, 0.9), (0.7, WHITE, 0)], True)
    yield "butterfly", butterfly()
    yield "leaf", falling_leaf()
    yield "boat", boat()
    yield "backdrop", backdrop()
    whole_map = land()
    for page in range(len(PLACES)):
        yield f"page_{page + 1}", whole_map.paint(Drawing((page * PAGE, 0, PAGE, HEIGHT)))


# What moves on each page: its document, and its places in the page's picture.
MOVING = [
    {"Butterfly": "300 1080, 1150 1300, 900 1720", "Shine": "740 290, 880 420, 640 460"},
    {"Leaves": "800 950"},
    {"Boat": "440 730", "Shine": "300 660, 660 700, 1260 680"},
    {"Fireflies": "767 1250", "Shine": "300 160, 1100 130"},
    {"Snow": "767 950", "Shine": "800 240, 470 330, 1140 300"},
    {"Fireflies": "767 1350", "Shine": "240 230, 420 380, 520 150, 930 200, 1000 420, 1340 180, 1400 420, 700 272"},
]
CLOUDS = [("cloud", "1230 300, 480 230"), ("cloud_warm", "1270 260"), ("cloud", "330 420, 1240 280")]
MIDDLE = -849  # of a page, in the map's canvas


def in_canvas(x, y):
    return [x - PAGE / 2, MIDDLE + HEIGHT / 2 - y]


def badge(x, y, nodes):
    """A friend leans out of a level on the side where he covers no other."""

    def towards(turn, length):
        return -length * sin(turn * pi / 180), length * cos(turn * pi / 180)

    def room(turn):
        dx, dy = towards(turn, 145)
        return min(170, PAGE + 170 - x - dx, *(dist((x + dx, y - dy), other) for other in nodes if other != (x, y)))

    turn = max((55, -55, 80, -80), key=room)
    if room(turn) < 145:  # where the sides are narrow he looks over the top
        turn = max((30, -30), key=room)
    return {"position": [round(length) for length in towards(turn, 72)], "rotation": turn * 0.7}


def level(page, index):
    x, y = NODES[page][index]
    node = {
        "template": "map/Node",
        "position": in_canvas(x, y),
        "MapNode": {"location": page, "playerComtroller": "Player"},
    }
    if index:
        before = NODES[page][index - 1]
    else:
        before = (NODES[page - 1][-1][0] - PAGE, NODES[page - 1][-1][1]) if page else (x - 240, y - 90)
    dx, dy = before[0] - x, y - before[1]
    path = {"position": [dx / 2, dy / 2], "rotation": round(degrees(atan2(dy, dx)))}
    return node | {"change": {"Path": path, "Friend": badge(x, y, [before, *NODES[page]])}}


def panel(page):
    children = {}
    for picture, places in CLOUDS[page : page + 1]:
        for i, at in enumerate(dots(places), 1):
            look = {"picture": "map/" + picture, "sizeDelta": [400 - 60 * i, 160 - 24 * i]}
            children[f"Cloud{i}"] = {"position": in_canvas(*at), "Image": look, "CloudsMoving": {}}
    if page:
        gate = {
            "template": "map/Gate",
            "position": in_canvas(*NODES[page][0]),
            "MapLocker": {"firstNode": f"Level{page * 10 + 1}"},
        }
        children["Gate"] = gate | {"change": {"Open": {"Image": {"picture": f"map/gate_{page + 1}"}}}}
    # From the last to the first, so that a level covers the end of the path that leaves it.
    children |= {f"Level{page * 10 + index + 1}": level(page, index) for index in reversed(range(10))}
    for name, places in MOVING[page].items():
        children |= {
            f"{name}{i}": {"template": "map/" + name, "position": in_canvas(*at)}
            for i, at in enumerate(dots(places), 1)
        }
    return {"active": page < 2, "Element": {}, "children": children}


def scenes():
    pages = range(len(PLACES))
    scroller = {
        "mapCamera": "Camera", "map": ".", "sensitivityScroll": 2,
        "leftStopper": "LeftStopper", "rightStopper": "RightStopper", "switchPropsDetector": "Detector",
        "backPlace0": "Back0", "backPlace1": "Back1", "backs": [f"map/page_{page + 1}" for page in pages],
        "nodesPanels": [f"Page{page + 1}" for page in pages],
        "contentLockers": [f"Page{page + 1}/Gate" for page in pages[1:]],
        "levelNodes": [f"Page{index // 10 + 1}/Level{index + 1}" for index in range(10 * len(pages))],
    }  # fmt: skip
    back = {"position": [0, MIDDLE, -10], "SpriteRenderer": {"size": [PAGE, HEIGHT]}}
    children = {
        "LeftStopper": {"position": in_canvas(0, HEIGHT)},
        "RightStopper": {"position": in_canvas(PAGE, 0)},
        "Detector": {"position": in_canvas(200, 0)},
        "Back0": back,
        "Back1": back,
        **{f"Page{page + 1}": panel(page) for page in reversed(pages)},
        "Player": {"template": "map/Player", "MapPlayer": {"mapComponent": "Scroller"}},
    }
    canvas = {"position": [0, -MIDDLE / 100], "scale": 0.01, "Element": {}, "Canvas": {"takesTouches": False}}
    camera = {"Camera": {"size": 10, "order": 1}}
    yield "Pages", Document(
        {"children": {"Camera": camera, "Scroller": canvas | {"MapComponent": scroller, "children": children}}}
    )
