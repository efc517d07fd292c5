"""What figures and landscapes are painted with: groups, pictures within pictures, light that keeps to a shape."""

import re
from contextlib import contextmanager

from shapes import *

WHITE = "#ffffff"


def curve(text):
    """The pieces of a path that is written with absolute M, L, Q and C."""
    pieces, at = [], None
    for command, numbers in re.findall(r"([MLQC])([^MLQCZ]*)", text):
        values = [float(value) for value in numbers.split()]
        points = list(zip(values[::2], values[1::2]))
        if command != "M":
            pieces.append({"L": line, "Q": bend, "C": lambda *four: four}[command](at, *points))
        at = points[-1]
    return pieces


def flipped(pieces):
    return scaled(pieces, (-1, 1), (0, 0))


def symmetric(text):
    """A closed shape of its right half, which begins and ends at x 0."""
    half = curve(text)
    return half + backwards(flipped(half))


def through(points):
    """An open curve through some points (Catmull-Rom)."""
    return smooth([points[0], *points, points[-1]])[1:-2]


def oval(at, rx, ry):
    x, y, k = *at, 0.5523
    half = [((0, -ry), (k * rx, -ry), (rx, -k * ry), (rx, 0)), ((rx, 0), (rx, k * ry), (k * rx, ry), (0, ry))]
    return scaled(half + backwards(flipped(half)), 1, (0, 0), (x, y))


def box(left, top, right, bottom, radius=0):
    corners = [(left, top), (right, top), (right, bottom), (left, bottom)]
    return along(whole(rounded(corners, radius))) if radius else polygon(corners)


def discs(circles):
    """Many circles (x, y, radius) as one path."""
    return "".join(
        f"M{point((x - r, y))}" + "".join(f"a{point((r, r))} 0 0 1 {number(d * r)} 0" for d in (2, -2))
        for x, y, r in circles
    )


class Drawing(Picture):
    """A picture of the area (left, top, width, height), which is `zoom` times as large in the game."""

    def __init__(self, area=(0, 0, 1, 1), zoom=1, is_soft=False):
        left, top, width, height = self.area = area
        super().__init__(width * zoom, height * zoom, f"{width} {height}", is_soft=is_soft)
        self.head = self.head.replace('viewBox="0 0', f'viewBox="{left} {top}')
        self._gradients = {}

    @contextmanager
    def at(self, place=(0, 0), scale=1, turn=0):
        """All that is drawn meanwhile has its origin there, turned clockwise."""
        sx, sy = scale if isinstance(scale, tuple) else (scale, scale)
        moves = [
            f"translate({point(place)})" * (tuple(place) != (0, 0)),
            f"rotate({number(turn)})" * (turn != 0),
            f"scale({number3(sx)} {number3(sy)})" * ((sx, sy) != (1, 1)),
        ]
        transform = " ".join(move for move in moves if move)
        self.body.append(f'  <g transform="{transform}">\n' if transform else "")
        yield
        self.body.append("  </g>\n" if transform else "")

    def both_sides(self):
        """A loop whose body is drawn twice, the second time mirrored."""
        for side in (1, -1):
            with self.at(scale=(side, 1)):
                yield side

    def put(self, other, recolour=None):
        """Another picture, in its own places. `recolour` gives a colour for each of its own."""

        def painted(text):
            return re.sub("#[0-9a-f]{6}", lambda found: recolour(found[0]), text) if recolour else text

        names = [self._shared(painted(text)) for text in other.defs]
        for text in other.body:
            self.body.append(re.sub(r"url\(#g(\d+)\)", lambda found: names[int(found[1])], painted(text)))

    def put_icon(self, icon, place, size, turn=0):
        """One of the level's pictures, around its middle."""
        with self.at(place, size / 128, turn), self.at((-64, -64)):
            self.put(icon)

    def _gradient(self, element, stops):
        super()._gradient(element, stops)
        return self._shared(self.defs.pop())

    def _shared(self, gradient):
        """What is painted again and again has its gradient once."""
        nameless = re.sub(r'id="g\d+"', 'id="{}"', gradient)
        if nameless not in self._gradients:
            self._gradients[nameless] = f"url(#g{len(self.defs)})"
            self.defs.append(nameless.format(f"g{len(self.defs)}"))
        return self._gradients[nameless]

    def _oval_gradient(self, stops, at, rx, ry, turn=0):
        place = f"translate({point(at)}) rotate({number(turn)}) scale({number3(rx / 100)} {number3(ry / 100)})"
        element = (
            f'radialGradient id="{{}}" gradientUnits="userSpaceOnUse" cx="0" cy="0" r="100" gradientTransform="{place}"'
        )
        return self._gradient(element, stops)

    def spot(self, shape, at, rx, ry, paint, opacity=1, blur=0.03, turn=0):
        """An oval of which only what lies on a shape is seen. There are no clip paths, so it is a gradient of the shape."""
        self.path(
            shape,
            self._oval_gradient([(0, paint, opacity), (1 - blur, paint, opacity), (1, paint, 0)], at, rx, ry, turn),
        )

    def shade(self, shape, at, rx, ry, paint, opacity=1, blur=0.03):
        """The other way round: all of the shape but the oval."""
        self.path(shape, self._oval_gradient([(0, paint, 0), (1 - blur, paint, 0), (1, paint, opacity)], at, rx, ry))

    def glow(self, at, radius, paint=WHITE, opacity=1, flat=1):
        stops = [(0, paint, opacity), (0.35, paint, opacity * 0.5), (0.7, paint, opacity * 0.13), (1, paint, 0)]
        with self.at(at, (radius / 100, radius * flat / 100)):
            self.circle((0, 0), 100, self.radial(stops, (0, 0), 100))

    def stroke(self, d, paint, width, opacity=1):
        self.path(d if isinstance(d, str) else along(d, closed=False), stroke=paint, width=width, opacity=opacity)

    def sparkle(self, at, size, paint=WHITE, opacity=1, outline=None):
        with self.at(at, size / 50):
            shape = "M0 -50Q7 -7 50 0Q7 7 0 50Q-7 7 -50 0Q-7 -7 0 -50Z"
            if outline:
                self.stroke(shape, outline, 14)
            self.path(shape, paint, opacity, paint if outline else None, 4)
