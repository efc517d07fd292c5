/*
 * Describes meshes for documents, and builds, joins and flips them.
 */
#include "platform/render/Mesh.h"

namespace platform {

BOOST_DESCRIBE_STRUCT(Mesh::Point, (), (at, part))
BOOST_DESCRIBE_STRUCT(Mesh, (), (points, triangles))
const Type& typeOf(const Mesh::Point*) { return record<Mesh::Point>("Point"); }
const Type& typeOf(const Mesh*) { return record<Mesh>("Mesh"); }

// The corners run clockwise from the lower left with y up, and both triangles keep that winding.
Mesh Mesh::rectangle(Rect area, Rect part) {
    return {{{{area.x, area.y}, {part.x, part.y}},
             {{area.x, area.top()}, {part.x, part.top()}},
             {{area.right(), area.top()}, {part.right(), part.top()}},
             {{area.right(), area.y}, {part.right(), part.y}}},
            {0, 1, 2, 0, 2, 3}};
}

Mesh Mesh::combined(std::span<const Placed> meshes) {
    Mesh whole;
    for (const Placed& placed : meshes) {
        // Corners count from the mesh's own first point, so they move up by the points already
        // there: after one rectangle, 0, 1, 2 become 4, 5, 6.
        auto first = std::uint32_t(whole.points.size());
        for (const Point& point : placed.mesh->points) whole.points.push_back({placed.place(point.at), point.part});
        for (std::uint32_t corner : placed.mesh->triangles) whole.triangles.push_back(first + corner);
    }
    return whole;
}

void Mesh::flip() {
    // 0, 1, 2 becomes 2, 1, 0.
    for (std::size_t i = 0; i + 2 < triangles.size(); i += 3) std::swap(triangles[i], triangles[i + 2]);
}

}  // namespace platform
