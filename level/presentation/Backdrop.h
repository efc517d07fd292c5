#pragma once

#include <string>
#include <vector>

#include "level/presentation/ActorManagerService.h"

namespace level {

// Builds the ground that a level's tiles lie on: at most two meshes, one of the cells and one of the face that goes
// around them, each combined (static batching) from pieces for a quarter of a cell.
void createBackdrop(GameContext& context, ActorManagerService& actors);

// Gives the actor a mesh of its own. `flip` reverses the winding of every triangle.
void setCombinedMesh(MeshActor& actor, platform::Mesh mesh, bool flip);

// The templates of the face's pieces in a cell, without "level/backdrop_face_". A cell of the field has four of them,
// one for each quarter; a hole has one in every corner that lies between two cells.
std::vector<std::string> backdropPieces(const engine::GTile& tile);

// The field as shapes for what is seen only inside the board: a rectangle for each unbroken part of a row or column.
platform::Mesh boardShape(const FieldModel& field);

}  // namespace level
