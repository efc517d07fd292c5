"""What the picture scripts share: curves, colours, and the text of an SVG.

A curve is a list of cubic pieces, each four points. An outline is a closed curve in sides: where one side
ends and the next begins, the cut of a jewel has an edge. Places are those of an SVG, with y down.
"""

from math import cos, hypot, pi, sin

from documents import GENERATED

LIGHT = (-0.55, -0.835)  # where it comes from


def mix(a, b, part):
    """Between two numbers, points or colours."""
    if isinstance(a, str):
        return colour(mix(channels(a), channels(b), part))
    if isinstance(a, (tuple, list)):
        return tuple(mix(x, y, part) for x, y in zip(a, b))
    return a + (b - a) * part


def channels(text):
    return tuple(int(text[i : i + 2], 16) for i in (1, 3, 5))


def colour(values):
    return "#" + "".join(f"{max(0, min(255, round(value))):02x}" for value in values)


def ramp(colours, part):
    """A colour on the way through some, in even steps."""
    place = max(0, min(1, part)) * (len(colours) - 1)
    step = min(int(place), len(colours) - 2)
    return mix(colours[step], colours[step + 1], place - step)


def dots(text):
    """Places, written as "14 62, 30 66"."""
    return [tuple(float(number) for number in place.split()) for place in text.split(",")]


def line(a, b):
    return (a, mix(a, b, 1 / 3), mix(a, b, 2 / 3), b)


def bend(a, control, b):
    """A quadratic piece."""
    return (a, mix(a, control, 2 / 3), mix(b, control, 2 / 3), b)


def split(piece, part):
    a, b, c, d = piece
    ab, bc, cd = mix(a, b, part), mix(b, c, part), mix(c, d, part)
    abc, bcd = mix(ab, bc, part), mix(bc, cd, part)
    middle = mix(abc, bcd, part)
    return (a, ab, abc, middle), (middle, bcd, cd, d)


def scaled(curve, factor, centre=(64, 64), move=(0, 0)):
    fx, fy = factor if isinstance(factor, tuple) else (factor, factor)
    cx, cy = centre
    return [tuple((cx + (x - cx) * fx + move[0], cy + (y - cy) * fy + move[1]) for x, y in piece) for piece in curve]


def turned(curve, degrees, centre=(64, 64)):
    c, s, (cx, cy) = cos(degrees * pi / 180), sin(degrees * pi / 180), centre
    return [
        tuple((cx + (x - cx) * c - (y - cy) * s, cy + (x - cx) * s + (y - cy) * c) for x, y in piece) for piece in curve
    ]


def backwards(curve):
    return [piece[::-1] for piece in reversed(curve)]


def rounded(corners, radius):
    """The outline of a polygon with soft corners. Each side runs from the middle of a corner to that of the next."""
    count = len(corners)
    radii = radius if isinstance(radius, list) else [radius] * count
    halves = []
    for i, corner in enumerate(corners):
        ends = []
        for other in (corners[i - 1], corners[(i + 1) % count]):
            ends.append(mix(corner, other, radii[i] / hypot(other[0] - corner[0], other[1] - corner[1])))
        halves.append(split(bend(ends[0], corner, ends[1]), 0.5))
    sides = []
    for i in range(count):
        first, last = halves[i][1], halves[(i + 1) % count][0]
        sides.append([first, line(first[3], last[0]), last])
    return sides


def smooth(points, tension=0.5):
    """A closed curve through some points."""
    count = len(points)
    pieces = []
    for i in range(count):
        before, a, b, after = (points[(i + k) % count] for k in (-1, 0, 1, 2))
        pull = [tension * (q - p) / 3 for p, q in zip(before, b)], [tension * (q - p) / 3 for p, q in zip(a, after)]
        pieces.append((a, tuple(p + d for p, d in zip(a, pull[0])), tuple(p - d for p, d in zip(b, pull[1])), b))
    return pieces


def regular(count, radius, turn=0, centre=(64, 64)):
    angles = [(turn - 90 + 360 * i / count) * pi / 180 for i in range(count)]
    return [(centre[0] + radius * cos(angle), centre[1] + radius * sin(angle)) for angle in angles]


def stretch(sides, begin, end):
    """A part of an outline, in sides: from 5.5 to 6.2."""
    part = []
    at = begin
    while at < end - 1e-6:
        side, upto = sides[int(at) % len(sides)], min(end, int(at) + 1)
        count = len(side)
        for i, piece in enumerate(side):
            low, high = int(at) + i / count, int(at) + (i + 1) / count
            first, last = max(at, low), min(upto, high)
            if last - first < 1e-6:
                continue
            piece = split(piece, (first - low) * count)[1] if first > low else piece
            if last < high:
                piece = split(piece, (last - first) / (high - first))[0]
            part.append(piece)
        at = upto
    return part


def whole(sides):
    return [piece for side in sides for piece in side]


def between(curve, low, high, axis=1):
    """What of an area lies between two lines: the corners of a polygon. The lines are level, or upright for axis 0."""
    corners = []
    for a, b, c, d in curve:
        for i in range(8):
            t, u = i / 8, 1 - i / 8
            corners.append(
                tuple(u**3 * a[k] + 3 * u * u * t * b[k] + 3 * u * t * t * c[k] + t**3 * d[k] for k in (0, 1))
            )
    for edge, sign in ((low, 1), (high, -1)):
        kept = []
        for i, corner in enumerate(corners):
            before = corners[i - 1]
            inside, was = (corner[axis] - edge) * sign >= 0, (before[axis] - edge) * sign >= 0
            if inside != was:
                kept.append(mix(before, corner, (edge - before[axis]) / (corner[axis] - before[axis])))
            if inside:
                kept.append(corner)
        corners = kept
    return corners


def polygon(corners):
    return "M" + "L".join(point(corner) for corner in corners) + "Z"


def number(value):
    return f"{value:.1f}".rstrip("0").rstrip(".")


def point(at):
    return f"{number(at[0])} {number(at[1])}"


def along(curve, closed=True, begin="M"):
    """The text of a path."""
    text = f"{begin}{point(curve[0][0])}"
    for piece in curve:
        text += "C" + " ".join(point(at) for at in piece[1:])
    return text + ("Z" if closed else "")


class Picture:
    """An SVG that grows from back to front."""

    def __init__(self, width=100, height=100, box=None, border=None, is_soft=False):
        self.head = f'width="{number(width)}" height="{number(height)}" viewBox="0 0 {box or "128 128"}"'
        if border:
            self.head += f' data-border="{border}"'
        if is_soft:
            self.head += ' data-soft="true"'
        self.defs, self.body = [], []

    def linear(self, stops, begin=(0, 0), end=(0, 128)):
        return self._gradient(
            f'linearGradient id="{{}}" gradientUnits="userSpaceOnUse" x1="{number(begin[0])}" '
            f'y1="{number(begin[1])}" x2="{number(end[0])}" y2="{number(end[1])}"',
            stops,
        )

    def radial(self, stops, centre=(64, 64), radius=64):
        return self._gradient(
            f'radialGradient id="{{}}" gradientUnits="userSpaceOnUse" cx="{number(centre[0])}" '
            f'cy="{number(centre[1])}" r="{number(radius)}"',
            stops,
        )

    def _gradient(self, element, stops):
        """Stops are colours in even steps, or (place, colour) or (place, colour, opacity)."""
        name = f"g{len(self.defs)}"
        text = f"    <{element.format(name)}>\n"
        for i, stop in enumerate(stops):
            if isinstance(stop, str):
                stop = (i / (len(stops) - 1), stop)
            clear = f' stop-opacity="{number3(stop[2])}"' if len(stop) > 2 else ""
            text += f'      <stop offset="{number3(stop[0])}" stop-color="{stop[1]}"{clear}/>\n'
        self.defs.append(text + f"    </{element.split()[0]}>\n")
        return f"url(#{name})"

    def path(self, d, fill=None, opacity=1, stroke=None, width=0, rule=None):
        if not isinstance(d, str):
            d = along(d)
        text = f'  <path d="{d}" fill="{fill or "none"}"'
        if fill and opacity != 1:
            text += f' fill-opacity="{number3(opacity)}"'
        if rule:
            text += f' fill-rule="{rule}"'
        if stroke:
            text += f' stroke="{stroke}" stroke-width="{number(width)}" stroke-linejoin="round" stroke-linecap="round"'
            if opacity != 1:
                text += f' stroke-opacity="{number3(opacity)}"'
        self.body.append(text + "/>\n")

    def circle(self, at, radius, fill=None, opacity=1, stroke=None, width=0):
        self.ellipse(at, radius, radius, fill, opacity, stroke, width)

    def ellipse(self, at, rx, ry, fill=None, opacity=1, stroke=None, width=0, turn=0):
        text = f'  <ellipse cx="{number(at[0])}" cy="{number(at[1])}" rx="{number(rx)}" ry="{number(ry)}" fill="{fill or "none"}"'
        if fill and opacity != 1:
            text += f' fill-opacity="{number3(opacity)}"'
        if stroke:
            text += f' stroke="{stroke}" stroke-width="{number(width)}"'
            if opacity != 1:
                text += f' stroke-opacity="{number3(opacity)}"'
        if turn:
            text += f' transform="rotate({number(turn)} {point(at)})"'
        self.body.append(text + "/>\n")

    def write(self, file):
        defs = f"  <defs>\n{''.join(self.defs)}  </defs>\n" if self.defs else ""
        svg = f'<svg xmlns="http://www.w3.org/2000/svg" {self.head}>\n{defs}{"".join(self.body)}</svg>'
        file.write_text(f"<!-- {GENERATED} -->\n{svg}\n")


def number3(value):
    return f"{value:.3f}".rstrip("0").rstrip(".")
