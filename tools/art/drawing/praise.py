"""What the words of praise stand on. The words themselves are texts, so that they come in the player's language."""

from math import cos, pi, sin

import jewels
from brush import *

INK = "#3a2450"
AREA = (-480, -240, 960, 480)


def burst(points, rx, ry, dent):
    corners = [(2 * pi * i / (2 * points), 1 - dent * (i % 2)) for i in range(2 * points)]
    return whole(rounded([(rx * far * cos(angle), ry * far * sin(angle)) for angle, far in corners], 14))


def plate(art, shape, light, dark):
    with art.at(turn=-4):
        with art.at((0, 12)):
            art.path(shape, INK, 0.35, INK, 30)
        art.stroke(shape, WHITE, 34)
        art.path(shape, art.linear([(0, light), (1, dark)], (-60, -150), (60, 150)), stroke=INK, width=12)
        art.spot(shape, (-40, -130), 420, 130, WHITE, 0.28)


def praise(light, dark, points, names):
    """The higher the praise, the more points and jewels it has."""
    art = Drawing(AREA)
    art.glow((0, 0), 478, "#fff2b0", 0.9, flat=0.5)
    plate(art, burst(points, 420, 180, 0.2), light, dark)
    places = [(-340, -112, 120, -20), (346, 100, 120, 18), (300, -146, 96, 22), (-290, 146, 96, -14), (-30, -172, 88, -6), (40, 176, 80, 8)]
    for name, (x, y, size, turn) in zip(names, places):
        art.put_icon(jewels.jewel(name), (x, y), size, turn)
    for at, size in (((-190, -166), 30), ((420, -60), 34), ((190, 170), 26), ((-430, 70), 28)):
        art.sparkle(at, size, outline=INK)
    return art


def no_moves():
    art = Drawing(AREA)
    plate(art, box(-390, -104, 390, 104, 100), "#8fb4e8", "#5a66b8")
    for name, x, y, turn in (("blue", -350, -100, -40), ("red", 356, 84, 130), ("yellow", 290, -126, 70), ("green", -280, 126, -110)):
        art.put_icon(jewels.jewel(name), (x, y), 92, turn)
    return art


def pictures():
    yield "great", praise("#9be85a", "#2f9e3a", 12, ["yellow", "green"])
    yield "super", praise("#6fd0ff", "#2a6fe0", 14, ["red", "yellow", "blue", "green"])
    yield "amazing", praise("#e08cff", "#7a35d6", 16, ["yellow", "blue", "green", "red", "orange", "violet"])
    yield "awesome", praise("#ffd83a", "#f5622a", 18, ["yellow"] * 6)
    yield "no_moves", no_moves()
