"""The portraits of the practice network: animals of a storybook, each a head and shoulders on a disc of its own colour."""

from brush import *

INK = "#4a2838"
CREAM = "#fff4e2"
BLUSH = "#ff8a9a"
DISC = oval((0, 0), 296, 296)


def portrait(sky, coat):
    """The disc, with shoulders in a coat."""
    picture = Drawing((-300, -300, 600, 600), 0.4)
    picture.path(DISC, picture.radial([mix(sky, WHITE, 0.7), sky], (-60, -80), 380))
    picture.spot(DISC, (0, 320), 196, 180, INK, blur=0.015)
    picture.spot(DISC, (0, 320), 185, 169, mix(coat, INK, 0.22), blur=0.015)
    picture.spot(DISC, (-22, 320), 158, 164, coat, blur=0.015)
    return picture


def solid(picture, shape, paint, top=-160, bottom=190):
    """A shape with its outline, lit from the top left."""
    picture.path(shape, stroke=INK, width=22)
    picture.path(shape, picture.linear([mix(paint, WHITE, 0.25), paint, mix(paint, INK, 0.16)], (-90, top), (90, bottom)))


def ears(picture, outer, inner, paint, lining):
    for _ in picture.both_sides():
        solid(picture, outer, paint, -300, 100)
        picture.path(inner, lining)


def eyes(picture, x, y, size=25):
    for side in (-1, 1):
        picture.ellipse((side * x, y), size, size * 1.22, "#2e1826")
        picture.circle((side * x - size * 0.3, y - size * 0.45), size * 0.38, WHITE)
        picture.circle((side * x + size * 0.36, y + size * 0.48), size * 0.18, WHITE, 0.8)


def cheeks(picture, x, y):
    for side in (-1, 1):
        picture.glow((side * x, y), 52, BLUSH, 0.9, 0.72)


def muzzle(picture, y, size=24, nose="#3a2030", has_teeth=False):
    """A nose, and the smile below it."""
    with picture.at((0, y)):
        if has_teeth:
            picture.path(box(-17, 40, 17, 80, 9), WHITE, stroke=INK, width=7)
        for _ in picture.both_sides():
            picture.stroke("M0 10L0 30Q18 60 46 34", INK, 9)
        with picture.at(scale=size / 24):
            picture.path(symmetric("M0 -17C30 -19 34 0 8 17Q4 20 0 20"), nose)
            picture.ellipse((-7, -8), 9, 4.5, WHITE, 0.6)


def finished(picture, head):
    picture.shade(head, (-30, -30), 250, 215, INK, 0.16, 0.12)
    return picture


def fox():
    picture = portrait("#8fdc9a", "#3f8fd8")
    ears(picture, curve("M40 -110Q95 -205 160 -225Q200 -140 168 -30Z"), curve("M88 -112Q116 -160 146 -178Q166 -125 152 -72Z"), "#ff8a30", "#6a3038")
    head = symmetric("M0 -135C100 -135 165 -80 178 0Q196 40 228 58Q204 72 190 74Q198 92 206 104C140 165 60 188 0 188")
    solid(picture, head, "#ff8a30")
    for side in (-1, 1):
        picture.spot(head, (side * 122, 150), 140, 112, CREAM, turn=side * -12)
    picture.spot(head, (0, 170), 80, 70, CREAM)
    eyes(picture, 78, 8)
    cheeks(picture, 128, 78)
    muzzle(picture, 88, 28)
    return finished(picture, head)


def rabbit():
    picture = portrait("#ffc2d8", "#62be58")
    ears(picture, oval((78, -150), 46, 122), oval((78, -150), 22, 88), "#f3e9ec", "#ffa9bd")
    head = symmetric("M0 -90C90 -90 140 -30 152 40C190 120 130 196 0 196")
    solid(picture, head, "#f8f0f0")
    eyes(picture, 70, 40)
    cheeks(picture, 112, 106)
    muzzle(picture, 88, 19, "#f0708e", True)
    return finished(picture, head)


def hedgehog():
    picture = portrait("#ffdf7a", "#e8566a")
    for count, tips, roots, paint in ((15, 246, 190, "#7a4a36"), (13, 205, 160, "#a86c44")):
        spines = regular(2 * count, 1, centre=(0, 0))
        corners = [(x * (roots, tips)[i % 2 == 0], y * (roots, tips)[i % 2 == 0] * (1 if y < 0 else 0.72) + 4) for i, (x, y) in enumerate(spines)]
        if count == 15:
            solid(picture, polygon(corners), paint)
        else:
            picture.path(polygon(corners), paint)
    ears(picture, oval((128, -42), 32, 34), oval((128, -42), 17, 19), "#f6cf9e", "#f09a8c")
    head = symmetric("M0 -48C30 -112 132 -92 146 20C170 130 90 188 0 188")
    solid(picture, head, "#fbdcb0")
    eyes(picture, 64, 30, 23)
    cheeks(picture, 104, 92)
    muzzle(picture, 88, 26)
    return finished(picture, head)


def frog():
    picture = portrait("#9adcff", "#ffb43a")
    head = symmetric("M0 -76Q20 -76 36 -74C40 -190 190 -190 178 -50C250 30 240 182 0 182")
    solid(picture, head, "#74cc4c")
    picture.spot(head, (0, 190), 210, 108, "#e9f8b4")
    for side in (-1, 1):
        picture.circle((side * 106, -80), 52, WHITE)
        picture.ellipse((side * 20, 8), 6, 8, INK)
    eyes(picture, 100, -76, 29)
    cheeks(picture, 158, 40)
    picture.path("M-112 56Q0 92 112 56Q80 140 0 140Q-80 140 -112 56Z", "#8c2c48", stroke=INK, width=10)
    picture.path("M-52 126Q0 84 52 126Q0 146 -52 126Z", BLUSH)
    return finished(picture, head)


def otter():
    picture = portrait("#7fe4dc", "#f3e3c4")
    ears(picture, oval((158, -72), 38, 38), oval((160, -72), 19, 20), "#a86a48", "#6a3c38")
    head = symmetric("M0 -142C120 -142 186 -70 192 40C196 140 110 184 0 184")
    solid(picture, head, "#b0744c")
    picture.spot(head, (0, 150), 200, 118, "#f4dcbc")
    for side in picture.both_sides():
        picture.ellipse((44, 78), 58, 48, CREAM)
        picture.ellipse((76, -62), 20, 11, "#f4dcbc", turn=14)
        picture.stroke("M116 72Q170 56 226 66", INK, 7)
        picture.stroke("M116 98Q166 98 212 120", INK, 7)
    eyes(picture, 84, -6)
    muzzle(picture, 50, 34)
    return finished(picture, head)


def badger():
    picture = portrait("#ffc48a", "#9a63e6")
    ears(picture, oval((138, -116), 48, 48), oval((138, -114), 28, 28), "#f4f0f4", "#554a62")
    head = symmetric("M0 -146C110 -146 170 -80 190 20Q206 56 214 76C170 150 80 190 0 190")
    solid(picture, head, "#faf6f6")
    for _ in picture.both_sides():
        picture.path(curve("M44 -143Q100 -134 132 -102C156 -30 140 50 60 104Q34 96 36 40Z"), "#554a62")
        picture.ellipse((84, 6), 33, 38, "#d9d2e2")
    eyes(picture, 83, 7, 24)
    cheeks(picture, 146, 88)
    muzzle(picture, 104, 32)
    return finished(picture, head)


def owl():
    picture = portrait("#a99cf4", "#c8935c")
    head = symmetric("M0 -140Q70 -142 110 -160Q150 -180 180 -204Q190 -140 176 -96C230 20 200 186 0 186")
    solid(picture, head, "#a06c50")
    picture.path(symmetric("M0 -44C30 -120 168 -106 172 16C174 110 80 150 0 150"), "#ffeccc")
    for side in (-1, 1):
        picture.circle((side * 80, 8), 55, "#ffc23d", stroke=INK, width=8)
        picture.stroke(f"M{side * 62 - 24} 232q24 28 48 0", CREAM, 10)
    eyes(picture, 78, 8, 31)
    cheeks(picture, 118, 92)
    picture.path(symmetric("M0 44Q26 46 28 66Q18 98 0 116"), "#ff9a2e", stroke=INK, width=9)
    return finished(picture, head)


def squirrel():
    picture = portrait("#b8ec7c", "#2fb8b0")
    ears(picture, curve("M56 -100Q70 -170 116 -196Q120 -226 110 -250Q160 -226 156 -180Q176 -120 142 -50Z"), curve("M92 -104Q100 -146 126 -164Q146 -120 132 -82Z"), "#d86a3c", "#ffc0a8")
    head = symmetric("M0 -126C90 -126 146 -70 156 10C210 100 150 190 0 190")
    solid(picture, head, "#e07640")
    picture.spot(head, (0, 156), 156, 104, CREAM)
    for side in (-1, 1):
        picture.ellipse((side * 76, 4), 38, 45, CREAM)
    picture.stroke("M0 -104L0 -50", "#b4502e", 20)
    eyes(picture, 74, 6, 27)
    cheeks(picture, 122, 96)
    muzzle(picture, 72, 20, has_teeth=True)
    return finished(picture, head)


def pictures():
    return [(animal.__name__, animal()) for animal in (squirrel, hedgehog, rabbit, frog, otter, badger, fox, owl)]
