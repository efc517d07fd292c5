#pragma once

#include <cmath>
#include <optional>
#include <string_view>

// Vectors, rectangles, transforms and colours. In a scene x goes right, y goes up, and the smaller z is nearer to the
// viewer. Angles are degrees counterclockwise, about z.
namespace platform {

struct Type;

struct Vec2 {
    float x = 0, y = 0;

    Vec2 operator+(Vec2 other) const { return {x + other.x, y + other.y}; }
    Vec2 operator-(Vec2 other) const { return {x - other.x, y - other.y}; }
    Vec2 operator*(float factor) const { return {x * factor, y * factor}; }
    Vec2 operator*(Vec2 factors) const { return {x * factors.x, y * factors.y}; }
    Vec2 operator/(float divisor) const { return {x / divisor, y / divisor}; }
    Vec2 operator-() const { return {-x, -y}; }
    Vec2& operator+=(Vec2 other) { return *this = *this + other; }
    Vec2& operator-=(Vec2 other) { return *this = *this - other; }
    Vec2& operator*=(float factor) { return *this = *this * factor; }
    bool operator==(const Vec2&) const = default;

    float length() const { return std::hypot(x, y); }
};

struct Vec3 {
    float x = 0, y = 0, z = 0;

    Vec3() = default;
    Vec3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
    explicit Vec3(Vec2 flat, float z = 0) : x(flat.x), y(flat.y), z(z) {}

    Vec2 flat() const { return {x, y}; }
    Vec3 operator+(Vec3 other) const { return {x + other.x, y + other.y, z + other.z}; }
    Vec3 operator-(Vec3 other) const { return {x - other.x, y - other.y, z - other.z}; }
    Vec3 operator*(float factor) const { return {x * factor, y * factor, z * factor}; }
    bool operator==(const Vec3&) const = default;
};

// RGBA, each from 0 to 1, with straight alpha.
struct Colour {
    float r = 1, g = 1, b = 1, a = 1;

    Colour operator*(Colour other) const { return {r * other.r, g * other.g, b * other.b, a * other.a}; }
    Colour faded(float opacity) const { return {r, g, b, a * opacity}; }
    bool operator==(const Colour&) const = default;
};

std::optional<Colour> readColour(std::string_view text);  // "#rrggbb" or "#rrggbbaa"

struct Rect {
    float x = 0, y = 0, width = 0, height = 0;

    float right() const { return x + width; }
    float top() const { return y + height; }
    Vec2 size() const { return {width, height}; }
    Vec2 centre() const { return {x + width / 2, y + height / 2}; }
    bool contains(Vec2 point) const { return point.x >= x && point.x < right() && point.y >= y && point.y < top(); }
    bool operator==(const Rect&) const = default;
};

// Linear interpolation (lerp): a + (b - a) * t, for numbers, vectors and colours.
inline float mix(float a, float b, float t) { return a + (b - a) * t; }
inline Vec2 mix(Vec2 a, Vec2 b, float t) { return a + (b - a) * t; }
inline Vec3 mix(Vec3 a, Vec3 b, float t) { return a + (b - a) * t; }
inline Colour mix(Colour a, Colour b, float t) {
    return {mix(a.r, b.r, t), mix(a.g, b.g, t), mix(a.b, b.b, t), mix(a.a, b.a, t)};
}

// A 2D affine transform: from a child's coordinates to its parent's, or from an object's to the world's. It rotates,
// scales and translates; z is only added up.
struct Affine {
    Vec2 right{1, 0};  // where the two axes end up
    Vec2 up{0, 1};
    Vec3 origin;

    static Affine of(Vec3 position, float degrees, Vec3 scale);

    Vec3 operator()(Vec3 point) const {
        return {right.x * point.x + up.x * point.y + origin.x, right.y * point.x + up.y * point.y + origin.y,
                point.z + origin.z};
    }
    Vec2 operator()(Vec2 point) const { return (*this)(Vec3(point)).flat(); }

    // First `inner`, then this.
    Affine operator*(const Affine& inner) const {
        return {right * inner.right.x + up * inner.right.y, right * inner.up.x + up * inner.up.y,
                (*this)(inner.origin)};
    }

    // A singular transform (scaled to a line or a point) has no inverse, and is taken as unscaled.
    Affine inverse() const;

    float area() const { return right.x * up.y - right.y * up.x; }  // the determinant; negative when mirrored
    bool operator==(const Affine&) const = default;
};

// In documents: [x, y], [x, y, z] with z left out for 0, or one number for all parts; "#rrggbb" or
// "#rrggbbaa"; [x, y, width, height].
const Type& typeOf(const Vec2*);
const Type& typeOf(const Vec3*);
const Type& typeOf(const Colour*);
const Type& typeOf(const Rect*);

}  // namespace platform
