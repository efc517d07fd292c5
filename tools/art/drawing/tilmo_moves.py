"""Tilmo's skeleton as a scene document, and his animations as clips.

An animation is a row of poses (pose to pose). Ears and tail get to each of them a little late (follow-through).
"""

from documents import Document
from tilmo import *

LATE = {"Head": 0.03, "EarL": 0.08, "EarR": 0.1, "Tail": 0.05, "Tail2": 0.1, "Tail3": 0.15, "Tail4": 0.2}
ZOOM = 0.6  # near the size in which he is seen: a picture that is shown much smaller than it is drawn looks rough
TOOLS = {  # the level's picture, where it is gripped, and the turn that stands it upright
    "Hammer": ("mallet", (0.76, 0.2), -42),
    "Teeth": ("teeth", (0.5, 0.08), 0),
    "Popper": ("popper_closed", (0.2, 0.2), 45),
    "Whisk": ("whisk", (0.24, 0.2), 40),
}
TOOL_PICTURE = "Hips/Chest/Tool/Held/Picture"

# What only the animations have: a tool behind the left paw, and twinkles around him.
TOOL = Bone("Tool", (-108, -62), None, [Bone("Held", (0, 120))], 8)
TWINKLES = [Bone(f"Twinkle{i}", at, "twinkle") for i, at in enumerate(((-270, -500), (270, -540), (-290, -330)), 1)]
FIGURE = (
    BONES[0],
    HIPS._replace(
        children=[*HIPS.children[:-1], CHEST._replace(children=[*CHEST.children[:2], TOOL, *CHEST.children[2:]])]
    ),
    *TWINKLES,
)
HIDDEN = {name + "_scale": (0, 0) for name in ("Held", *(bone.name for bone in TWINKLES))}

REST = {}
CROUCH = jump(0, 0.86) | arms(14) | ears(14) | curl(12, 8) | {"Head_at": (0, 12), "Face_at": (0, 7)}
LANDED = CROUCH | jump(0, 0.9) | arms(48) | ears(22)


def twinkles(size, turn=0):
    pose = {}
    for bone, share in zip(TWINKLES, (1, 0.8, 0.6)):
        pose |= {bone.name + "_scale": (size * share, size * share), bone.name: turn}
    return pose


def breath(depth):
    return {"Body_scale": (1 + 0.025 * depth, 1 + 0.02 * depth), "Chest_at": (0, -7 * depth)} | arms(3 * depth)


def lean(degrees):
    """To his left, our right. The head goes further, and the face further still."""
    return {"Hips": degrees * 0.3, "Chest": degrees * 0.4, "Head": degrees, "Face_at": (degrees * 1.3, 0)}


def airborne(height):
    return (
        jump(height, 1.04)
        | ears(-8)
        | curl(14, 6)
        | {"FootL": -32, "FootR": -32, "FootL_at": (8, 6), "FootR_at": (8, 6), "Face_at": (0, -8)}
    )


def hop(time, height, look, seconds=0.5):
    """From a crouch at that time to the landing."""
    return [
        (time, CROUCH | face("tight", "smile")),
        (time + 0.02, face("happy", "laugh")),
        (time + seconds * 0.5, airborne(height) | look | face("happy", "laugh"), "OutQuad"),
        (time + seconds * 0.88, look | jump(0, 1.05) | ears(-14), "InQuad"),
        (time + seconds * 1.06, LANDED, "OutQuad"),
    ]


def blink(time, then="open"):
    return [(time, face("closed")), (time + 0.11, face(then))]


def holding(raised, tilt=0):
    """The left arm with a tool that stands upright in the paw, but for its tilt."""
    return arms(raised, 16) | {
        "ArmL_part": "arm",
        "Tool": raised,
        "Tool_at": (-16 * min(1, raised / 110), 0),
        "Held": tilt - raised - 8,
        "Held_scale": (1, 1),
    }


def put_away(time):
    return [(time - 0.3, face("open", "smile")), (time - 0.2, arms(30, 4) | {"Tool": 30, "Held": -38}), (time, REST)]


def wave(time, count, pose):
    return [
        (time + 0.17 * i, pose | arms(104 if i % 2 else 134, -14) | curl(0, 7 if i % 2 else -5)) for i in range(count)
    ]


def idle():
    return [
        (0.9, breath(1) | lean(1.5) | curl(-7, -5)),
        *blink(1.3),
        (1.8, curl(6, 6)),
        (2.5, breath(0.9) | lean(-1.5) | curl(-6, -4)),
        (2.62, breath(1) | lean(-1.6) | curl(-7, -5) | ears(0, 16)),
        (2.78, breath(0.95) | lean(-1.5) | curl(-6, -5) | ears(0, -3)),
        (3.6, REST),
    ]


def booster():
    glad = arms(126, -20) | lean(7) | jump(0, 1.05) | ears(-8) | curl(-10, -2)
    return [
        (0.12, jump(0, 0.93) | arms(30, 0) | face("star", "open")),
        (0.3, glad | twinkles(1, 30), "OutBack"),
        (0.5, glad | arms(104, -20) | jump(0, 0.98) | twinkles(0.7, 60)),
        (0.7, glad | twinkles(0, 90) | face("wink")),
        (1.15, face("open", "smile") | jump(0)),
    ]


def combo():
    return [
        *hop(0.16, 84, arms(126) | twinkles(1.1, 45)),
        (0.9, jump(0, 1.03) | arms(20)),
        (1.2, jump(0) | face("open", "smile")),
    ]


def waiting():
    stretch = arms(124) | jump(0, 1.07) | ears(26) | curl(-12, 10) | {"Face_at": (0, -14), "Head": -4}
    looking = lean(-8) | {"Face_at": (-14, 10)} | ears(-6, 14)
    return [
        (0.15, face("down")),
        (0.5, looking | curl(8, 8)),
        (1.0, looking | lean(7) | {"Face_at": (14, 10)} | ears(14, -6) | curl(-8, -6)),
        (1.4, jump(0, 0.95) | arms(10) | face("closed", "oh")),
        (1.6, face("tight", "yawn")),
        (1.95, stretch),
        (2.45, stretch | jump(0, 1.09) | {"Head": 5, "Mouth_scale": (1.08, 1.14)}),
        (2.65, face("closed", "smile")),
        (2.85, jump(0, 0.94) | ears(16) | {"Head_at": (0, 10)}),
        (3.05, face("open")),
        (3.3, REST),
    ]


def hammer():
    struck = holding(52, -84) | lean(-11) | jump(0, 0.91) | ears(18) | curl(-14, -8)
    return [
        (0.02, face("keen", "smile")),
        (0.12, holding(90, -10)),
        (0.3, holding(128, 14) | lean(9) | jump(10, 1.06) | curl(12, 8), "OutQuad"),
        (0.4, struck | face("tight", "open"), "InQuad"),
        (0.56, holding(76, -50) | lean(-5) | face("happy"), "OutQuad"),
        (0.8, holding(84, -24) | lean(2)),
        *put_away(1.25),
    ]


def teeth():
    def bite(time, is_shut):
        held = {"Held_scale": (1.12, 0.72) if is_shut else (0.96, 1.12)}
        return time, holding(88, -12) | held | lean(8) | ears(10 if is_shut else 22) | jump(
            0, 0.98 if is_shut else 1.02
        )

    return [
        (0.02, face("wide", "oh")),
        *(bite(0.16 + 0.1 * i, i % 2) for i in range(7)),
        (0.5, face("happy", "laugh")),
        *put_away(1.3),
    ]


def paw():
    def swat(side, size=1.3):
        name = "ArmL" if side < 0 else "ArmR"
        return (
            arms(*(100, 30)[::-side]) | lean(9 * side) | curl(-10 * side, -6 * side) | {name + "_scale": (size, size)}
        )

    return [
        (0.02, face("keen", "tongue")),
        (0.18, CROUCH),
        (0.36, swat(-1), "OutBack"),
        (0.52, jump(0, 0.94) | arms(60)),
        (0.68, swat(1), "OutBack"),
        (0.8, face("wink", "open")),
        (1.25, jump(0) | face("open", "smile")),
    ]


def popper():
    bang = (
        holding(98, -22)
        | lean(12)
        | ears(34)
        | curl(-20, 14)
        | jump(14, 1.06)
        | twinkles(1.2, 40)
        | {"Held_scale": (1.3, 1.3)}
    )
    return [
        (0.02, face("keen", "smile")),
        (0.16, holding(84, -30) | lean(3)),
        (0.2, face("tight")),
        (0.36, holding(76, -34) | lean(8) | ears(30) | jump(0, 0.9) | {"Held_scale": (1.1, 0.8)}),
        (0.4, face("wide", "laugh") | {"Held_part": "level/powerups/popper"}),
        (0.46, bang, "OutQuad"),
        (0.75, holding(90, -24) | lean(2) | twinkles(0, 100) | face("happy")),
        *put_away(1.25),
    ]


def whisk():
    def stir(i):
        way = 1 if i % 2 else -1
        return 0.16 + 0.12 * i, holding(92 + 18 * way, -22 + 26 * way) | lean(4 * way) | ears(8 * way, -8 * way) | curl(
            8 * way, 6 * way
        )

    return [(0.02, face("keen", "tongue")), *map(stir, range(8)), (0.7, face("happy")), *put_away(1.5)]


def tap():
    def giggle(i):
        way = 1 if i % 2 else -1
        return 0.36 + 0.14 * i, arms(-46) | lean(6 * way) | jump(0, 0.97 + 0.02 * way) | ears(14) | curl(
            8 * way, 7 * way
        )

    return [
        (0.01, face("wide", "oh")),
        (0.12, jump(22, 1.09) | arms(60) | ears(-14) | curl(-18, 18), "OutQuad"),
        (0.28, face("happy", "laugh")),
        *map(giggle, range(5)),
        (1.1, face("open", "smile")),
        (1.3, REST),
    ]


def victory():
    return [
        (0.01, face("star", "open")),
        *hop(0.24, 120, arms(130) | twinkles(1.3, 60), 0.66),
        (1.2, jump(0) | face("happy", "laugh")),
    ]


CONTENT = jump(0, 0.97) | arms(-30) | twinkles(0.3)


def dance():
    def step(time, way):
        lifted = "FootL" if way > 0 else "FootR"
        top = (
            arms(*(130, 56)[::way]) | lean(9 * way) | jump(34, 1.04) | curl(-10 * way, -6 * way) | twinkles(1, 20 * way)
        )
        return [
            (time + 0.22, top | {lifted: -40, lifted + "_at": (14, -14)}, "OutQuad"),
            (time + 0.44, LANDED | arms(80) | twinkles(0.3), "InQuad"),
        ]

    return [(0, face("happy", "laugh")), *step(0, 1), *step(0.44, -1), *step(0.88, 1), *step(1.32, -1), (1.95, CONTENT)]


def sway():
    def to(way):
        return (
            lean(7 * way)
            | breath(1)
            | arms(-40)
            | ears(6 * way, -6 * way)
            | curl(-9 * way, -7 * way)
            | twinkles(0.8, 20 * way)
        )

    return [
        (0, CONTENT | face("happy", "open")),
        (0.5, to(1), "OutSine"),
        (1, CONTENT, "InSine"),
        (1.5, to(-1), "OutSine"),
        (2, CONTENT, "InSine"),
    ]


def greeting():
    return [
        (0.16, jump(0, 0.93) | face("open", "open")),
        *wave(0.4, 7, lean(7) | ears(-4, 6)),
        (0.8, face("wink")),
        (1.25, face("open")),
        (1.9, jump(0) | face("open", "smile")),
    ]


def level_complete():
    first, second = arms(126) | twinkles(1, 40), arms(132) | twinkles(1.3, 90)
    return [
        *hop(0.2, 60, first, 0.44),
        *hop(0.72, 110, second, 0.6),
        (1.6, jump(0, 1.03) | arms(24)),
        (1.9, jump(0) | face("open", "smile")),
    ]


# The name of an animation, its poses, and when a power-up that waits for it may strike.
IN_LEVEL = [
    ("Idle", idle), ("Booster", booster), ("Combo", combo), ("Waiting", waiting),
    ("Hammer", hammer, 0.38), ("Teeth", teeth, 0.3), ("Paw", paw, 0.32), ("Popper", popper, 0.4), ("Whisk", whisk, 0.3),
    ("Tap", tap), ("Victory", victory), ("Victory_loop", dance), ("Victory_loop_02", sway),
]  # fmt: skip
ON_MAP = [("Idle", idle), ("Greeting", greeting), ("Level_complete", level_complete)]


def walk(bones, path=""):
    for bone in bones:
        yield path + bone.name, bone
        yield from walk(bone.children, path + bone.name + "/")


def fields(bone, pose):
    """As the scene has them, with y up."""
    (x, y), turn, scale = placed(bone, HIDDEN | pose)
    return {"position": [x * ZOOM, -y * ZOOM], "rotation": -turn, "scale": list(scale)}


def picture_name(part):
    return part if "/" in part else "tilmo/parts/" + part


def without_repeats(keys):
    return [key for i, key in enumerate(keys) if any(other[1] != key[1] for other in keys[max(0, i - 1) : i + 2])]


def clip(name, poses, action=None):
    steps = sorted(poses(), key=lambda step: step[0])
    length = steps[-1][0]
    # A step that only changes the face is no key of the bones.
    moves = [step for step in steps if not step[1] or any(not key.endswith("_part") for key in step[1])]
    if moves[0][0] > 0:
        moves.insert(0, (0, REST))
    tracks = {}
    if name in TOOLS:
        picture, grip, turn = TOOLS[name]
        steps.insert(0, (0, {"Held_part": "level/powerups/" + picture}))
        tracks = {TOOL_PICTURE + "/Image.pivot": [[0, grip]], TOOL_PICTURE + "/rotation": [[0, turn]]}
    for path, bone in walk(FIGURE):

        def late(time):
            return time + LATE.get(bone.name, 0) * min(1, time / 0.3, (length - time) / 0.4)

        for field, rest in fields(bone, REST).items():
            keys = [[late(time), fields(bone, pose)[field], *ease] for time, pose, *ease in moves]
            if any(key[1] != rest for key in keys):
                tracks[f"{path}/{field}"] = without_repeats(keys) or keys[:1]
        shown = {0: bone.part}
        for time, pose, *_ in steps:
            part = pose.get(
                bone.name + "_part", bone.part if bone.part == "arm" and (time, pose, *_) in moves else None
            )
            if part and part != list(shown.values())[-1]:
                # A paw turns over on its way, not when it has arrived.
                shown[max(0, time - 0.08) if bone.part == "arm" else time] = part
        if shown != {0: bone.part}:
            field = "/Picture/Image.picture" if bone.name == "Held" else "/Image.picture"
            tracks[path + field] = [[time, picture_name(part)] for time, part in shown.items()]
    events = {"events": [[action, "Act_" + name.lower()]]} if action else {}
    return Document({"length": length, "ease": "InOutSine", "tracks": tracks} | events)


def image(part):
    left, top, width, height = PARTS[part].area
    pivot = [-left / width, (top + height) / height]
    return {
        "Image": {
            "picture": picture_name(part),
            "sizeDelta": [width * ZOOM, height * ZOOM],
            "pivot": pivot,
            "takesTouches": False,
        }
    }


def objects(bones):
    made = {}
    for bone in bones:
        same = {"position": [0, 0], "rotation": 0, "scale": [1, 1]}
        one = {field: value for field, value in fields(bone, REST).items() if value != same[field]}
        if bone.name == "Held":
            tool = {"sizeDelta": [250 * ZOOM] * 2, "takesTouches": False}
            one |= {"Element": {}, "children": {"Picture": {"Image": tool}}}
        elif bone.children:
            own = {"Fur": image(bone.part)} if bone.part else {}
            one |= {"Element": {}, "children": own | objects(bone.children)}
        else:
            one |= image(bone.part)
        made[bone.name] = one
    return made


def clips():
    for name, *rest in IN_LEVEL + ON_MAP[1:]:
        yield name.lower(), clip(name, *rest)


def scenes():
    animations = {name: "tilmo/" + name.lower() for name, *_ in IN_LEVEL + ON_MAP}
    yield "Figure", Document({"Element": {}, "Skeleton": {"animations": animations}, "children": objects(FIGURE)})
    # Only beside the field he takes the light of a place: a material is shared by all who name it.
    fur = [path + "/Fur" * bool(bone.children) for path, bone in walk([HIPS]) if bone.part and "/Face/" not in path]
    yield "LitFigure", Document(
        {"template": "character/Figure", "change": {path: {"Image": {"material": "tilmo/fur"}} for path in fur}}
    )
