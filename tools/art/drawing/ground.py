"""What belongs to a cell and stays when its piece moves on: the floor, and the signs of portals."""

from facets import *

# By the floor's depth. In grey the pearls tell it.
FLOORS = {
    1: GOLD,
    2: ("#6e1c22", "#d9482f", "#ff7f52", "#ffb68c", "#ffe9d6"),
    3: ("#430c3d", "#b0248f", "#f04fbe", "#ffa0df", "#ffe3f6"),
}


def square(inset, radius):
    far = 128 - inset
    return whole(rounded([(inset, inset), (far, inset), (far, far), (inset, far)], radius))


def star(points, outer, inner, centre=(64, 64)):
    tips, dents = regular(points, outer, 0, centre), regular(points, inner, 180 / points, centre)
    return [corner for pair in zip(tips, dents) for corner in pair]


def setting(picture, layers):
    """A frame that grips its corners, with a pearl for each layer."""
    shades = FLOORS[layers]
    opening = whole(rounded(dots("30 9, 98 9, 119 30, 119 98, 98 119, 30 119, 9 98, 9 30"), 6))
    frame = along(square(1.5, 9)) + along(backwards(opening))
    metal = picture.linear([shades[3], shades[2], mix(shades[1], shades[2], 0.4)], (0, 0), (128, 128))
    picture.path(frame, metal, stroke=shades[0], width=3, rule="evenodd")
    picture.path("M8 19V8H19", stroke=shades[4], width=4)
    pearls = [(15 + 22 * i, 113) for i in range(layers)]
    for shade, width in ((shades[0], 29), (shades[1], 23)):
        picture.path(f"M{point(pearls[0])}L{point((pearls[-1][0] + 0.1, 113))}", stroke=shade, width=width)
    for x, y in pearls:
        pearl = picture.radial(["#ffffff", "#ffffff", shades[3]], (x - 3, y - 3), 14)
        picture.circle((x, y), 10, pearl, stroke=shades[0], width=3)


def floor(layers):
    """A tile of mosaic with a sun in it. It is the goal's picture too."""
    picture = Picture()
    shades = FLOORS[layers]
    picture.path(square(3, 9), picture.linear([shades[4], mix(shades[4], shades[3], 0.7)], (10, 10), (118, 118)))
    rays = star(8, 43, 24)
    picture.path(polygon(rays), shades[2], stroke=shades[1], width=4)
    for i, corner in enumerate(rays):
        picture.path(polygon([(64, 64), rays[i - 1], corner]), shades[2] if i % 2 == 0 else shades[1])
    picture.circle((64, 64), 15, picture.radial(["#d6fff6", "#3fd6c8", "#12869a"], (59, 58), 22), 1, shades[0], 4)
    picture.circle((59, 58), 4, "#ffffff")
    setting(picture, layers)
    return picture


def floor_rim(layers):
    """Lies in front of the cell's piece, so that neither a jewel nor ice nor a lock hides the floor."""
    picture = Picture()
    setting(picture, layers)
    return picture


MIDDLE = (64, 58)
# A colour and a mark for each pair of a board. The marks alone tell them apart.
SIGNS = (
    ("#e8384f", polygon(regular(24, 24, 0, MIDDLE))),
    ("#1f7fe8", polygon(regular(3, 31, 0, (64, 63)))),
    ("#1ea64a", polygon(regular(4, 30, 45, MIDDLE))),
    ("#f07d0a", polygon(star(5, 33, 14, (64, 60)))),
    ("#8a3fe0", "M56 30H72V50H92V66H72V86H56V66H36V50H56Z"),
    ("#0aa5ad", "M74 30C30 26 26 88 74 86C52 76 52 42 74 30Z"),
    ("#e83fa6", "M64 86C20 58 44 20 64 44C84 20 108 58 64 86Z"),
    ("#8a5a2b", "M74 26L42 63H60L54 90L86 51H68Z"),
    ("#4a5578", "M38 36H90V48H38ZM38 68H90V80H38Z"),
)


def portal_sign(shade, mark):
    """A shield that points the way that the jewels go."""
    picture = Picture(46, 46)
    shield = whole(rounded(dots("10 10, 118 10, 118 88, 64 124, 10 88"), 24))
    picture.path(shield, "#ffffff", stroke="#2a1338", width=10)
    picture.path(scaled(shield, 0.87), picture.linear([mix(shade, "#ffffff", 0.15), mix(shade, "#2a1338", 0.2)]))
    picture.path(mark, "#ffffff", stroke="#ffffff", width=5)
    return picture


def pictures():
    for layers in FLOORS:
        yield f"tile_base_{layers}", floor(layers)
        yield f"tile_base_rim_{layers}", floor_rim(layers)
    for number, sign in enumerate(SIGNS, 1):
        yield f"portal_sign_{number}", portal_sign(*sign)
