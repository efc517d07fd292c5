"""What the level popup shows: the three boosters in colour and in grey, their plates, and the large stars."""

import jewels
from brush import *
from facets import cut

INK = "#3a2450"
AREA = (-80, -80, 160, 160)


def line_booster(picture):
    picture.put_icon(jewels.line_booster("orange", True), (0, 0), 146)


def bomb_booster(picture):
    picture.put_icon(jewels.bomb_booster("violet"), (0, 0), 146)


def super_booster(picture):
    picture.put_icon(jewels.super_booster(), (0, 0), 146)
    for place, size in (((48, -54), 15), ((-50, 54), 11)):
        picture.sparkle(place, size, outline=INK)


def greyed(paint):
    red, green, blue = channels(paint)
    return mix("#786c88", "#f4f0f6", (0.3 * red + 0.55 * green + 0.15 * blue) / 255)


def plate(rim, face):
    picture = Drawing(AREA, 1.2)
    picture.circle((0, 4), 74, INK, 0.22)
    picture.circle((0, 0), 72, picture.linear(rim[1:], (-40, -60), (40, 60)), stroke=rim[0], width=5)
    picture.circle((0, 0), 61, picture.radial(face, (0, 6), 66))
    return picture


def star(is_earned):
    picture = Picture(230, 230)
    corners = zip(regular(5, 60, centre=(64, 67)), regular(5, 33, 36, centre=(64, 67)))
    sides = rounded([corner for pair in corners for corner in pair], [11, 6] * 5)
    if is_earned:
        cut(picture, sides, jewels.SHADES["yellow"], 0.5, (64, 67))
        jewels.reflect(picture, "yellow")
    else:
        picture.path(scaled(whole(sides), 1, move=(0, 2)), WHITE, stroke=WHITE, width=5)
        picture.path(whole(sides), "#d9a868", stroke="#d9a868", width=5)
        picture.path(scaled(whole(sides), 0.96, (64, 67), (0, 2)), "#efcd94")
    return picture


def pictures():
    for name, draw in (("line", line_booster), ("bomb", bomb_booster), ("super", super_booster)):
        coloured, grey = Drawing(AREA, 2), Drawing(AREA, 2)
        draw(coloured)
        grey.put(coloured, greyed)
        yield f"boosters/{name}", coloured
        yield f"boosters/{name}_grey", grey
    yield "boosters/plate", plate(("#1d4f9c", "#8fd4ff", "#3b9bee"), ["#ffffff", "#e6f6ff", "#b4dffc"])
    yield "boosters/plate_chosen", plate(("#1f6b22", "#b6f06e", "#54b93a"), ["#ffffff", "#fbffc4", "#c2ee7c"])
    yield "boosters/plate_locked", plate(("#a08f9c", "#e6dce0", "#c8bac2"), ["#f4eeee", "#ebe2e4", "#d8ccd2"])
    yield "ui/star_large", star(True)
    yield "ui/star_socket", star(False)
