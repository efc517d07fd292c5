#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <vector>

#include "platform/data/Record.h"
#include "platform/scene/Geometry.h"

namespace platform {

// Indexed triangles with texture coordinates.
struct Mesh {
    struct Point {
        Vec2 at;
        Vec2 part;  // of the picture: from 0 to 1, with y up
        bool operator==(const Point&) const = default;
    };
    std::vector<Point> points;
    std::vector<std::uint32_t> triangles;  // three points each

    static Mesh rectangle(Rect area, Rect part = {0, 0, 1, 1});

    struct Placed {
        const Mesh* mesh;
        Affine place;
    };
    static Mesh combined(std::span<const Placed> meshes);  // into one

    void flip();  // turns the winding of every triangle
    bool operator==(const Mesh&) const = default;
};
const Type& typeOf(const Mesh::Point*);
const Type& typeOf(const Mesh*);
// In documents: the name of a file in the folder "meshes".
const Type& typeOf(const std::shared_ptr<const Mesh>*);

}  // namespace platform
