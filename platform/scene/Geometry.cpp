#include "platform/scene/Geometry.h"

#include <numbers>

namespace platform {

Affine Affine::of(Vec3 position, float degrees, Vec3 scale) {
    if (degrees == 0) return {{scale.x, 0}, {0, scale.y}, position};
    float angle = degrees * (std::numbers::pi_v<float> / 180);
    float sine = std::sin(angle), cosine = std::cos(angle);
    return {{cosine * scale.x, sine * scale.x}, {-sine * scale.y, cosine * scale.y}, position};
}

Affine Affine::inverse() const {
    float whole = area();
    if (whole == 0) return {{1, 0}, {0, 1}, origin * -1};
    Affine back{{up.y / whole, -right.y / whole}, {-up.x / whole, right.x / whole}, {}};
    back.origin = back(origin) * -1;
    return back;
}

}  // namespace platform
