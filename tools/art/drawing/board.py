"""The pieces that a board's ground and frame are put together from.

Every piece belongs to a quarter of a cell and is drawn around the cell's centre, a cell being one unit. The frame
runs around the outside. Its picture holds the frame's profile from the board outwards, and from its lit side on the
left to the shaded one on the right, so that the light goes around every corner.
"""

import json
from math import cos, pi, sin

from documents import GENERATED
from facets import *

WIDTH = 0.26  # of the frame with its shadow
ROUND = 0.2  # of the ground at outer corners
HOLLOW = 0.08  # of the frame at inner corners
STEPS = 6


class Piece:
    """Takes places as if the quarter were the upper right one."""

    def __init__(self, right, up):
        self.right, self.up = right, up
        self.points, self.triangles = [], []

    def _point(self, at, part):
        entry = ([round(at[0] * self.right, 4), round(at[1] * self.up, 4)], [round(value, 4) for value in part])
        if entry not in self.points:
            self.points.append(entry)
        return self.points.index(entry)

    def ground(self, corners):
        """A convex piece of plain ground. It comes first, because the first triangle tells how large the picture is."""
        numbers = [self._point(at, (0.1 + at[0], 0.1 + at[1])) for at in corners]
        for i in range(1, len(numbers) - 1):
            self.triangles += [numbers[0], numbers[i], numbers[i + 1]]

    def frame(self, inner, normals):
        """A strip of the frame along some places, each with the direction that is outside there."""
        rows = []
        for at, (x, y) in zip(inner, normals):
            light = x * self.right * LIGHT[0] - y * self.up * LIGHT[1]
            side = 0.5 - 0.47 * light
            rows.append([self._point((at[0] + x * far, at[1] + y * far), (side, 0.7 + far)) for far in (0, WIDTH)])
        for (a, b), (c, d) in zip(rows, rows[1:]):
            self.triangles += [a, b, d, a, d, c]

    def write(self, file):
        points = ",\n        ".join(json.dumps({"at": at, "part": part}) for at, part in self.points)
        file.write_text(
            f"// {GENERATED}\n"
            f'{{\n    "points": [\n        {points}\n    ],\n    "triangles": {json.dumps(self.triangles)}\n}}\n'
        )


def arc(radius, centre):
    ways = [(cos(pi / 2 * i / STEPS), sin(pi / 2 * i / STEPS)) for i in range(STEPS + 1)]
    return [(centre + radius * x, centre + radius * y) for x, y in ways], ways


def quarter(piece):
    piece.ground([(0, 0), (0.5, 0), (0.5, 0.5), (0, 0.5)])


def outer_corner(piece):
    places, ways = arc(ROUND, 0.5 - ROUND)
    piece.ground([(0, 0), (0.5, 0)] + places + [(0, 0.5)])
    piece.frame([(0.5, 0)] + places + [(0, 0.5)], [(1, 0)] + ways + [(0, 1)])


def side_border(piece):
    quarter(piece)
    piece.frame([(0.5, 0), (0.5, 0.5)], [(1, 0)] * 2)


def level_border(piece):
    quarter(piece)
    piece.frame([(0, 0.5), (0.5, 0.5)], [(0, 1)] * 2)


def inner_corner(piece):
    """Lies in an empty cell, in the corner between two neighbours."""
    centre = 0.5 - WIDTH - HOLLOW
    places, ways = arc(WIDTH + HOLLOW, centre)
    piece.ground([(0.5, 0.5)] + places[::-1])
    piece.frame([(0.5, 0)] + places + [(0, 0.5)], [(-1, 0)] + [(-x, -y) for x, y in ways] + [(0, -1)])


def frame_picture():
    """The profile from below upwards: ground, a dark line, the frame, its outline and its shadow."""
    picture = Picture(100, 100, "100 100")
    ground, ink = "#2a2057", "#2a1338"
    picture.path("M0 30H100V100H0Z", ground)
    shadow = picture.linear([(0, ink, 0), (1, ink, 0.4)], (0, 4.5), (0, 11))
    picture.path("M0 4.5H100V11H0Z", shadow)
    for top, bottom, lit, shaded in (
        (10, 30.5, ink, ink),
        (12.5, 16, GOLD[3], GOLD[1]),
        (15.5, 23.5, GOLD[2], "#e79a1e"),
        (23, 27, "#d9860f", GOLD[4]),
        (27, 30.5, "#1b1140", "#4a3a86"),
    ):
        picture.path(
            f"M0 {top}H100V{bottom}H0Z",
            picture.linear([lit, lit, mix(lit, shaded, 0.5), shaded, shaded], (0, 0), (100, 0)),
        )
    return picture


def cell_picture():
    """The hollow that a jewel lies in."""
    picture = Picture(100, 100)

    def slab(inset, radius):
        return whole(
            rounded([(inset, inset), (128 - inset, inset), (128 - inset, 128 - inset), (inset, 128 - inset)], radius)
        )

    picture.path(slab(3, 20), "#5a4bb0")
    picture.path(scaled(slab(4.5, 19), 1, move=(-0.5, -1)), "#1d1546")
    picture.path(scaled(slab(6.5, 17), 1, move=(0.7, 1)), picture.linear(["#332873", "#41358c"], (20, 8), (108, 120)))
    return picture


QUARTERS = {"t_l": (-1, 1), "t_r": (1, 1), "b_l": (-1, -1), "b_r": (1, -1)}
BORDERS = {  # named by their side, and by the way that they run
    "l_b_t": (side_border, "t_l"),
    "l_t_b": (side_border, "b_l"),
    "r_b_t": (side_border, "t_r"),
    "r_t_b": (side_border, "b_r"),
    "t_r_l": (level_border, "t_l"),
    "t_l_r": (level_border, "t_r"),
    "b_r_l": (level_border, "b_l"),
    "b_l_r": (level_border, "b_r"),
}


def pictures():
    yield "board_frame", frame_picture()
    yield "board_cell", cell_picture()


def meshes():
    shapes = {f"border_{name}": border for name, border in BORDERS.items()}
    for place in QUARTERS:
        shapes[f"corner_fill_{place}"] = (outer_corner, place)
        shapes[f"corner_empty_{place}"] = (inner_corner, place)
        shapes[f"inner_{place}"] = (quarter, place)
    for name, (shape, place) in shapes.items():
        piece = Piece(*QUARTERS[place])
        shape(piece)
        yield f"backdrop_face_{name}", piece

    cell = Piece(1, 1)
    cell.points = [([x, y], [x + 0.5, y + 0.5]) for x, y in ((-0.5, -0.5), (-0.5, 0.5), (0.5, 0.5), (0.5, -0.5))]
    cell.triangles = [0, 1, 2, 0, 2, 3]
    yield "tile_cell", cell
