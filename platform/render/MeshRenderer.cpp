#include "platform/render/MeshRenderer.h"

namespace platform {

BOOST_DESCRIBE_STRUCT(MeshRenderer, (Visible), (mesh, picture, colour))
const Type& typeOf(const MeshRenderer*) { return record<MeshRenderer>("MeshRenderer"); }

void MeshRenderer::draw(Painter& painter) {
    if (mesh) painter.mesh(*mesh, picture, colour);
}

}  // namespace platform
