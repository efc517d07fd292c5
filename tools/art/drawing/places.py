"""The six places, and how a stretch of land is painted: the whole map, or one place as a backdrop.

The map is one painting that is cut into pages, so they join without a seam. The sky runs from one place into the
next; on the ground a river parts them.
"""

import random
from collections import namedtuple
from math import dist

import landmarks
from props import *

PAGE, HEIGHT = 1535, 2048
HORIZON = 640
CROSSING = 0.4  # where the bridge lies, on the way from a page's last level to the next one's first
BLEND = 400  # how far a place's sky reaches into its neighbour's

# `sky` and `ground` go from the top down, `road` is its face and its edge, `peaks` their height, light and shade.
# `large`, `middling` and `small` are strewn over the ground; `near` frames it at the bottom.
Place = namedtuple(
    "Place",
    "sky hills ground road peaks above landmark spot feature large middling small near has_sea",
    defaults=(False,),
)


def sun(art, x, paint="#fffbe6", y=170):
    with art.at((x, y)):
        rays = "".join(polygon([(0, 0), *regular(36, 760, turn, (0, 0))[:2]]) for turn in range(8, 360, 30))
        art.path(rays, art.radial([(0, paint, 0.4), (1, paint, 0)], (0, 0), 420))
        art.glow((0, 0), 340, paint)
        art.circle((0, 0), 64, paint)


def stars(art, count, lowest):
    chance = random.Random(count)
    places = [(chance.uniform(0, PAGE), chance.uniform(-300, lowest)) for _ in range(count)]
    art.path(discs((x, y, chance.uniform(1.6, 3.8)) for x, y in places), "#fff6e0", 0.8)
    for at in places[::9]:
        art.sparkle(at, chance.uniform(9, 17), "#fff6e0")


def dusk(art):
    stars(art, 60, 280)
    art.glow((1240, 520), 420, "#ffd9a0", 0.9)
    art.circle((1240, 500), 96, "#ffeec4")


def aurora(art):
    for lift, paint in ((0, "#a8ffdc"), (-130, "#f0c4ff")):
        edge = through([(x, y + lift) for x, y in dots("40 250, 300 330, 600 230, 900 300, 1200 200, 1500 270")])
        fading = art.linear(
            [(0, paint, 0), (0.3, paint, 0.085), (0.7, paint, 0.085), (1, paint, 0)], (60, 0), (1480, 0)
        )
        for i in range(9):
            art.stroke(scaled(edge, 1, move=(0, -i * i * 1.1)), fading, 14 + i * 13)


def night(art):
    art.glow((760, 240), 620, "#a88ff5", 0.4, 0.4)
    stars(art, 230, 560)
    art.glow((1150, 300), 280, "#fff3c4", 0.5)
    art.path("M1170 208A96 96 0 1 1 1062 338A84 84 0 0 0 1170 208Z", "#fff6d0")


SKY_BLUE, CANDY = ("#b8f5ff", "#5fc4ee", "#4a7fd0"), ("#ffc4e0", "#f277b8", "#a8479f")
SNOWY_ROCK, SANDY_ROCK = rock(("#dce6fa", "#9fb0dc", "#7585bf"), WHITE), rock(("#fff3e6", "#e6c4b0", "#bf9aa0"))
WATER = ("#5fbfee", "#a8ecff")
PLACES = [
    Place(  # the crystal valley in the morning
        ("#55aef2", "#a5dbfb", "#ffece2"), "#9fd9c9", ("#c9f0a0", "#a2e086", "#7fd083", "#58b985", "#2f917f"),
        ("#fff1c9", "#e0bd85"), (290, "#dcd9fc", "#aeb2ec"), lambda art: sun(art, 230),
        landmarks.crystal_spring(), (760, 790), pond(WATER, "#dcf8c4"),
        [tree(SPRING), tree(MINT), tree(BLOSSOM), tree(SPRING, "#ff8f94")],
        [crystals("lilac", "sky"), bush(SPRING, WHITE), crystals("rose", "lilac"), rock(), bush(MINT), fence((WHITE, "#f0e6e0", "#d9c9c9"))],
        [tuft("#5fbf78"), flowers(WHITE, "#4fb075"), tuft("#d2f5a0"), flowers("#ffc4e0", "#4fb075"), flowers("#fff3a0", "#4fb075")],
        [bush(MINT, BLOSSOM[1]), crystals("rose", "lilac"), fern(MINT), bush(MINT), crystals("sky", "lilac")],
    ),
    Place(  # an oak wood in autumn
        ("#8fbfe6", "#ffe6bf", "#ffcf94"), "#eeb07a", ("#f7e08f", "#ecc768", "#ddaa55", "#c98a48", "#9a563f"),
        ("#fff0d0", "#bf8550"), (170, "#fad9bf", "#e6b0a5"), lambda art: sun(art, 300, "#fff6d0", 330),
        landmarks.oak_house(), (800, 820), pond(("#6fb5cf", "#bfe9e6"), "#fae9a8", False),
        [tree(AMBER), tree(RUST), tree(WINE), tree(RUST)],
        [pumpkin(), bush(RUST), stump(), toadstools(WINE), bush(AMBER), fence(BARK)],
        [leaves(), tuft("#c4903f"), leaves(), tuft("#fae9a0")],
        [bush(WINE), fern(RUST), pumpkin(), bush(RUST), fern(AMBER)],
    ),
    Place(  # a shore of shells at noon
        ("#2fa5f0", "#86d6fb", "#e6fbff"), "#a8dcc4", ("#fff5d4", "#ffebb8", "#fbdfa3", "#f3cd90", "#e0ab7f"),
        ("#fffcf2", "#e3b578"), (0, WHITE, WHITE), lambda art: sun(art, 520, y=130),
        landmarks.lighthouse(), (960, 790), clam(),
        [palm(), palm(), parasol(), palm()],
        [coral(CANDY), SANDY_ROCK, fern(SPRING), coral(RUST)],
        [shell(BLOSSOM), starfish("#ff9a7a"), shell(WISTERIA), tuft("#a8cf7f"), starfish("#ffbf5a"), shell(SKY_BLUE)],
        [fern(MINT), SANDY_ROCK, fern(SPRING), coral(CANDY), SANDY_ROCK],
        has_sea=True,
    ),
    Place(  # a hollow of toadstools at dusk
        ("#4f3fa3", "#bd70bd", "#ffb896"), "#7f5cb0", ("#9a8fd0", "#7f7cc0", "#6669ad", "#52569c", "#37367a"),
        ("#ecd0ee", "#8f6fb8"), (150, "#c987c4", "#a56fbb"), dusk,
        landmarks.toadstool_cottage(), (720, 820), pond(("#4fb0d9", "#a8f5ee"), "#a8a0dc"),
        [toadstool(CANDY), toadstool(SKY_BLUE, 170), tree(PLUM), toadstool(RUST, 150)],
        [toadstools(SKY_BLUE), fern(TEAL), toadstools(CANDY), bush(PLUM), rock(PLUM, TEAL[0])],
        [tuft("#4f5aa0"), flowers("#b8f5ff", "#4a7fa8", True), tuft("#8fb0d9")],
        [fern(TEAL), bush(PLUM), toadstools(SKY_BLUE), fern(PLUM), toadstools(CANDY)],
    ),
    Place(  # frozen peaks
        ("#4f7fdc", "#9fc9f7", "#f5e9ff"), "#cfdffa", ("#ffffff", "#f0f6ff", "#deebfd", "#c9ddf9", "#9fbcee"),
        ("#bfe6fc", "#8fb9ec"), (430, "#fafcff", "#a9bff2"), aurora,
        landmarks.ice_palace(), (800, 830), pond(("#8fd0f7", "#dcf7ff"), WHITE, False),
        [fir(), fir(), fir(("#a8d9f0", "#5f9fd4", "#4a6fb8"))],
        [crystals("sky"), SNOWY_ROCK, bush(SNOW), fir(), crystals("sky", "lilac"), SNOWY_ROCK, snowman(), fence(BARK)],
        [drift()],
        [bush(SNOW), crystals("sky"), SNOWY_ROCK, bush(SNOW)],
    ),
    Place(  # a garden under the stars
        ("#161a58", "#30399a", "#8370d0"), "#3f4aa0", ("#4f96b0", "#3f82a5", "#336f98", "#295888", "#1c3569"),
        ("#d9d4fa", "#7f7cc9"), (170, "#6f68c9", "#514fae"), night,
        landmarks.star_pavilion(), (700, 820), pond(("#4a5fd0", "#9fb8fa"), "#c4bff0"),
        [cypress(TEAL), tree(WISTERIA, "#fff3b0"), cypress(TEAL), tree(TEAL, "#fff3b0")],
        [lantern(), bush(TEAL, BLOSSOM[1]), topiary(TEAL), lantern(), bush(PLUM, WHITE)],
        [tuft("#27608a"), flowers("#fff0c4", "#2f8f9f", True), tuft("#5fb5bf"), flowers("#f5c4ff", "#2f8f9f", True)],
        [bush(TEAL, BLOSSOM[1]), fern(TEAL), bush(PLUM, WHITE), fern(PLUM)],
    ),
]  # fmt: skip
VALLEY, WOOD, SHORE, HOLLOW, PEAKS, GARDEN = PLACES

Thing = namedtuple("Thing", "y x size prop haze reach", defaults=(None, 190))


def eased(part):
    part = max(0, min(1, part))
    return part * part * (3 - 2 * part)


def river(seam):
    """Its middle and half its width, from far to near. It runs straight under the bridge."""
    way = 1 if seam // PAGE % 2 else -1
    return [
        (
            seam + 34 + way * 74 * sin((y - 1290) / 150) * eased(abs(y - 1290) / 330),
            y,
            3 + 55 * ((y - 690) / 600) ** 0.7,
        )
        for y in range(690, 2200, 40)
    ]


class Land:
    """Places side by side, each a page wide, with a road through them. Nothing is strewn on the clearings (x, y, radius)."""

    def __init__(self, places, road=(), clearings=(), margin=0, depth=0.55, seed=1):
        self.places, self.road, self.depth = places, road, depth
        self.left, self.right = -margin, len(places) * PAGE + margin
        self.chance = random.Random(seed)
        self.taken = [*clearings, *((*split(piece, i / 5)[1][0], 84) for piece in road for i in range(5))]
        self.rivers = [river(seam * PAGE) for seam in range(1, len(places))]
        self.taken += [(x, y, half + 6) for course in self.rivers for x, y, half in course]
        self.things = []
        self._plant()

    def place_at(self, x):
        return self.places[max(0, min(len(self.places) - 1, int(x // PAGE)))]

    def page_at(self, x, y):
        """By the side of the river."""
        return sum(x > min(course, key=lambda at: abs(at[1] - y))[0] for course in self.rivers)

    def blended(self, x, value):
        """A number or a colour of the places, as it is at x."""
        seam = round(x / PAGE) * PAGE
        return mix(
            value(self.place_at(seam - 1)), value(self.place_at(seam + 1)), eased((x - seam + BLEND) / (2 * BLEND))
        )

    def nearness(self, y):
        """How large things are that stand there."""
        return 0.62 + self.depth * (y - 760) / 1000

    def bay(self, x):
        """1 where the sea lies open, 0 inland."""
        if not self.place_at(x).has_sea:
            return 0
        return 1 if len(self.places) == 1 else eased(min(x % PAGE, -x % PAGE) / 380)

    def terrace(self, number, x):
        """Where a band of the ground begins."""
        top = (720, 930, 1200, 1500, 1850)[number]
        wave = 26 * sin(x / 260 + number * 2.1) + 16 * sin(x / 127 + number * 4.3)
        return (
            top + wave * (0.6 + number * 0.2) + (150 * self.bay(x) if number == 0 else 40 * self.bay(x) * (number == 1))
        )

    # What stands on the land

    def _is_free(self, x, y, radius):
        return all(dist((x, y), (a, b)) > radius + other for a, b, other in self.taken)

    def _strew(self, page, props, count, radius, height, rows=(780, 1830), is_kept_clear=True):
        """Dart throwing: a thing stays where it touches nothing, up to its top."""
        done = 0
        for _ in range(count * 40):
            x = self.chance.uniform(
                self.left if page == 0 else page * PAGE,
                self.right if page == len(self.places) - 1 else (page + 1) * PAGE,
            )
            y = self.chance.uniform(*rows)
            size = self.nearness(y) * self.chance.uniform(0.85, 1.12)
            body = [(x, y - up * height * size, radius * size) for up in (0.15, 0.7)]
            if (
                y > self.terrace(0, x) + 30
                and self.page_at(x, y) == page
                and all(self._is_free(*circle) for circle in body)
            ):
                self.things.append(Thing(y, x, size, props[done % len(props)]))
                self.taken += [(a, b, r * (0.55 if is_kept_clear else 1.6)) for a, b, r in body]
                if (done := done + 1) == count:
                    return

    def _plant(self):
        for page, place in enumerate(self.places):
            x, y = page * PAGE + place.spot[0], place.spot[1]
            self.things.append(Thing(y, x, 1, place.landmark, reach=500))
            self.taken += [(x + dx, y - 70, 130) for dx in (-200, 0, 200)]
        for page, place in enumerate(self.places):
            self._strew(page, [place.feature], 1, 150, 110, (1050, 1700))
            last = self.things[-1]
            self.taken += [(last.x + dx * last.size, last.y - 60, 90 * last.size) for dx in (-100, 0, 100)]
        wide = (self.right - self.left) / len(self.places) / PAGE * (0.55 / self.depth) ** 0.5
        for page, place in enumerate(self.places):
            self._strew(page, place.large, round((7 if place.has_sea else 15) * wide), 78, 260)
            self._strew(page, place.middling, round((10 if place.has_sea else 17) * wide), 54, 90)
            self._strew(
                page,
                place.small,
                round((26 if place.has_sea or len(place.small) == 1 else 50) * wide),
                22,
                30,
                (780, 1900),
                False,
            )
        for x in range(self.left, self.right, 58):  # the edge of a wood, far away
            place = self.places[self.page_at(x, 720)]
            if self.bay(x) < 0.25 and (sin(x / 150) + sin(x / 67) > -0.9 or abs(x % PAGE - PAGE / 2) > 620):
                haze = self.blended(x, lambda one: one.hills), 0.45
                self.things.append(
                    Thing(
                        self.terrace(0, x) + self.chance.uniform(4, 22),
                        x,
                        self.chance.uniform(0.36, 0.54),
                        self.chance.choice(place.large[:2]),
                        haze,
                    )
                )
        for row, (y, step, size, dark) in enumerate(((1935, 165, 1.15, 0), (2075, 125, 1.55, 0.16))):
            for i, x in enumerate(range(self.left - 40, self.right + 100, round(step * self.nearness(y)))):
                if any(dist((x, y), at[:2]) < at[2] + 50 for course in self.rivers for at in course):
                    continue
                place = self.places[self.page_at(x, y)]
                prop, haze = place.near[(i + row * 2) % len(place.near)], (place.ground[-1], dark)
                self.things.append(
                    Thing(
                        y + self.chance.uniform(-34, 26),
                        x + self.chance.uniform(-40, 40),
                        size * self.nearness(y) * self.chance.uniform(0.8, 1.1),
                        prop,
                        haze,
                    )
                )
        self.things.sort(key=lambda thing: thing.y)

    # Painting, from the back to the front

    def paint(self, art):
        left, top, width, height = art.area
        self.span = left - 8, left + width + 8
        self._sky(art, top)
        self._mountains(art)
        self._sea(art)
        self._ground(art, top + height + 8)
        self._rivers(art)
        self._road(art)
        for thing in self.things:
            if self._sees(thing.x, thing.reach * thing.size) and thing.y - 300 * thing.size < top + height:
                with art.at((thing.x, thing.y), round(thing.size, 2)):
                    art.put(thing.prop, self._light_on(thing))
        return art

    def _light_on(self, thing):
        shadow = mix(self.places[self.page_at(thing.x, thing.y)].ground[-1], SHADOW, 0.2)
        return lambda paint: shadow if paint == SHADOW else mix(paint, *thing.haze) if thing.haze else paint

    def _sees(self, x, reach):
        return self.span[0] - reach < x < self.span[1] + reach

    def _run(self, art, value):
        """A paint that has each place's own colour."""
        left, right = self.span
        xs = [
            x
            for seam in range(PAGE, len(self.places) * PAGE, PAGE)
            for x in range(seam - BLEND, seam + BLEND + 1, BLEND // 2)
            if left < x < right
        ]
        if not xs:
            return self.blended(left, value)
        return art.linear(
            [((x - left) / (right - left), self.blended(x, value)) for x in (left, *xs, right)], (left, 0), (right, 0)
        )

    def _edge(self, height, begin=None):
        first, last = (int(x // 64) for x in self.span)
        xs = [i * 64 for i in range(first - 2, last + 4)]
        return through([(x, height(x)) for x in (xs if begin is None else [begin, *(x for x in xs if x > begin + 20)])])

    def _below(self, edge, bottom):
        return along(edge, closed=False) + f"V{bottom}H{number(edge[0][0][0])}Z"

    def _sky(self, art, top):
        # A gradient runs one way only, and this one changes both ways: it is painted in narrow bands.
        for y in (top - 8, *range(0, HORIZON, 8)):
            paint = self._run(art, lambda place: ramp(place.sky, y / (HORIZON - 40)))
            art.path(box(self.span[0], y, self.span[1], max(y, 0) + (12 if y < HORIZON - 8 else 300)), paint)
        for page, place in enumerate(self.places):
            if self._sees((page + 0.5) * PAGE, PAGE):
                with art.at((page * PAGE, 0)):
                    place.above(art)

    def _mountains(self, art):
        chance = random.Random(5)
        for step, tall, mist in ((310, 1, 0.3), (230, 0.62, 0)):
            for x in range(self.left - 100, self.right + 200, step):
                x, share = x + chance.uniform(-60, 60), chance.uniform(0.75, 1.15)
                size = self.blended(x, lambda one: one.peaks[0]) * tall * share * (1 - self.bay(x))
                if size > 60 and self._sees(x, 520):
                    air = self.blended(x, lambda one: one.sky[2])
                    light, dark = (mix(paint, air, mist) for paint in self.blended(x, lambda one: one.peaks[1:]))
                    with art.at((x, HORIZON + 40), ((130 + size * 0.55) / 100, (size + 40) / 100)):
                        art.path(
                            "M-100 0L-52 -50L-40 -54L-7 -97Q0 -103 7 -97L36 -60L50 -54L100 0Z",
                            art.linear([dark, mix(dark, air, 0.7)], (0, -70), (0, 0)),
                        )
                        art.path(
                            "M-100 0L-52 -50L-40 -54L-7 -97Q-3 -101 1 -100L8 -74L-6 -58L10 -36L-4 -20L6 0Z",
                            art.linear([light, mix(light, air, 0.7)], (0, -70), (0, 0)),
                        )
                        if size > 210:
                            art.path(
                                "M-27 -71L-7 -97Q0 -103 7 -97L28 -70L16 -75L8 -66L-3 -77L-14 -67L-18 -75Z", WHITE, 0.65
                            )

    def _sea(self, art):
        for page, place in enumerate(self.places):
            if place.has_sea and self._sees((page + 0.5) * PAGE, PAGE / 2):
                left, right = self.span if len(self.places) == 1 else (page * PAGE, (page + 1) * PAGE)
                art.path(
                    box(left, HORIZON - 30, right, 960),
                    art.linear(["#3f9fe6", "#3fc9e6", "#a8f5e6"], (0, HORIZON - 30), (0, 890)),
                )
                chance = random.Random(3)
                ripples = ((chance.uniform(left + 60, right - 120), chance.uniform(630, 830)) for _ in range(46))
                art.stroke("".join(f"M{point(at)}h{number((at[1] - 560) * 0.22)}" for at in ripples), WHITE, 5, 0.5)
                surf = self._edge(lambda x: self.terrace(0, x) - 12 + 7 * sin(x / 31))
                art.stroke(surf, WHITE, 76, 0.3)
                art.stroke(surf, WHITE, 26, 0.95)

    def _ground(self, art, bottom):
        for lift, phase, mist in ((596, 0, 0.4), (650, 2, 0)):
            edge = self._edge(lambda x: lift + 30 * sin(x / 190 + phase) + 14 * sin(x / 83 + phase) + 360 * self.bay(x))
            art.path(self._below(edge, 1040), self._run(art, lambda place: mix(place.hills, place.sky[2], mist)))
        for page, place in enumerate(self.places):
            if self._sees((page + 0.5) * PAGE, PAGE / 2 + 130):
                for band in range(5):
                    self._terrace(art, band, place.ground[band], self.rivers[page - 1] if page else None, bottom)

    def _terrace(self, art, band, paint, left_river, bottom):
        end = bottom if band == 4 else round(self.terrace(band + 1, 0) + 190)
        bank = [(x, y) for x, y, _ in left_river or () if self.terrace(band, x) <= y <= end + 40]
        edge = self._edge(lambda x: self.terrace(band, x), bank[0][0] if bank else None)
        shape = (
            along(edge, closed=False)
            + f"V{end}"
            + ("".join("L" + point(at) for at in bank[::-1]) or f"H{edge[0][0][0]}")
            + "Z"
        )
        crest = self.terrace(band, 0)
        art.path(shape, art.linear([mix(paint, WHITE, 0.14), paint], (0, crest - 40), (0, crest + 220)))
        art.stroke(edge, mix(paint, WHITE, 0.22), 5)

    def _rivers(self, art):
        for course in self.rivers:
            if not self._sees(course[0][0], 260):
                continue
            course = [at for at in course if at[1] > self.terrace(0, at[0]) - 24]
            water = self.blended(course[15][0], lambda place: mix(place.sky[0], "#5fd4f5", 0.6))
            for grow, paint, opacity in (
                (16, SHADOW, 0.14),
                (6, "#f2fdff", 1),
                (-2, art.linear([mix(water, WHITE, 0.55), water], (0, 700), (0, 1500)), 1),
            ):
                left, right = (
                    [(x + side * (half + grow * self.nearness(y)), y) for x, y, half in course] for side in (-1, 1)
                )
                art.path(smooth(left + right[::-1]), paint, opacity)
            ripples = (
                f"M{point((x + half * (0.36 * sin(y) - 0.25), y))}h{number(half * 0.5)}" for x, y, half in course[3::2]
            )
            art.stroke("".join(ripples), WHITE, 6, 0.55)

    def _road(self, art):
        seen = [piece for piece in self.road if self._sees(piece[0][0], 900)]
        if not seen:
            return
        for page, place in enumerate(self.places):  # its colour changes under the bridge
            part = [piece for piece in seen if self.page_at(*piece[3]) == page]
            beyond = [
                split(piece, CROSSING)[0] for piece in seen if self.page_at(*piece[0]) == page < self.page_at(*piece[3])
            ]
            if part and self.page_at(*part[0][0]) < page:
                part[0] = split(part[0], CROSSING)[1]
            if part + beyond:
                self._pave(art, part + beyond, *place.road)
        for piece in seen:
            if self.page_at(*piece[0]) != self.page_at(*piece[3]):
                with art.at(split(piece, CROSSING)[1][0], (0.86, 1)):
                    art.put(bridge())

    def _pave(self, art, way, face, edge):
        def band(pieces, paint, width, opacity=1):
            art.stroke(pieces, paint, width, opacity)
            art.body[-1] = art.body[-1].replace('linecap="round"', 'linecap="butt"')

        band(scaled(way, 1, move=(0, 3)), edge, 146, 0.25)
        band(scaled(way, 1, move=(0, 5)), edge, 124)
        band(way, face, 114)
        for piece in way:
            chance = random.Random(round(piece[0][0]))
            for part in range(7):
                x, y = split(piece, part / 7)[1][0]
                size = chance.uniform(7, 15)
                art.ellipse((x + chance.uniform(-34, 34), y + chance.uniform(-36, 36)), size, size * 0.62, edge, 0.22)
