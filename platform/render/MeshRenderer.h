#pragma once

#include <memory>

#include "platform/render/Mesh.h"
#include "platform/render/Visible.h"

namespace platform {

// A mesh in the field, in one colour or with a picture on it. Many may share a mesh.
class MeshRenderer : public Visible {
public:
    std::shared_ptr<const Mesh> mesh;
    const Picture* picture = nullptr;
    Colour colour;

    void draw(Painter& painter) override;
};
const Type& typeOf(const MeshRenderer*);

}  // namespace platform
