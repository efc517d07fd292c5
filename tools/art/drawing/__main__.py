"""Draws the pictures of the game anew: python3 tools/art/drawing

Each module draws one kind. What they share is in shapes.py, and how jewels and stones are cut in facets.py. Look at
what has changed with "picture_sheet" and in the game.
"""

from pathlib import Path

import backdrops
import board
import boosters
import frames
import friends
import goods
import ground
import icons
import jewels
import level_map
import offers
import pieces
import powerups
import praise
import scenery
import sparks
import tilmo
import tilmo_moves

ASSETS = Path(__file__).parents[3] / "assets"


def write(folder, ending, drawn):
    for name, one in drawn:
        file = folder / (name + ending)
        file.parent.mkdir(parents=True, exist_ok=True)
        one.write(file)


for module in (jewels, pieces, ground, board, sparks, powerups, frames, scenery):
    write(ASSETS / "pictures/level", ".svg", module.pictures())
write(ASSETS / "meshes/level", ".json", board.meshes())
write(ASSETS / "pictures/praise", ".svg", praise.pictures())
write(ASSETS / "pictures/friends", ".svg", friends.pictures())
write(ASSETS / "pictures/tilmo", ".svg", tilmo.pictures())
write(ASSETS / "clips/tilmo", ".json", tilmo_moves.clips())
write(ASSETS / "scenes/character", ".json", tilmo_moves.scenes())
write(ASSETS / "pictures/icons", ".svg", icons.pictures())
write(ASSETS / "pictures/goods", ".svg", goods.pictures())
write(ASSETS / "pictures", ".svg", boosters.pictures())
write(ASSETS / "server/pictures", ".svg", offers.pictures())
write(ASSETS / "pictures/map", ".svg", level_map.pictures())
write(ASSETS / "pictures/screens", ".svg", backdrops.screens())
write(ASSETS / "pictures/places", ".svg", backdrops.levels())
write(ASSETS / "scenes/map", ".json", level_map.scenes())
