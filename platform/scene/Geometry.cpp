/*
 * Builds and inverts 2D transforms, and describes vectors, colours and rectangles for reading from
 * and writing to JSON. Each description pairs a function that parses into an untyped value with
 * one that appends its text. The number lists share a reader that reports how many numbers it got,
 * and the caller decides whether those are enough.
 */
#include "platform/scene/Geometry.h"

#include <algorithm>
#include <charconv>
#include <numbers>

#include "platform/data/Json.h"

namespace platform {

Affine Affine::of(Vec3 position, float degrees, Vec3 scale) {
    // Without rotation the sine and cosine are skipped, which also keeps the zeros exact.
    if (degrees == 0) return {{scale.x, 0}, {0, scale.y}, position};
    float angle = degrees * (std::numbers::pi_v<float> / 180);
    float sine = std::sin(angle), cosine = std::cos(angle);
    // Scales first, then rotates: 90 degrees with a scale of (2, 1) turns the x axis into about
    // (0, 2) and the y axis into about (-1, 0).
    return {{cosine * scale.x, sine * scale.x}, {-sine * scale.y, cosine * scale.y}, position};
}

Affine Affine::inverse() const {
    float whole = area();
    // The comparison is exact, so an area that is merely tiny is still divided by.
    if (whole == 0) return {{1, 0}, {0, 1}, origin * -1};
    // The inverse of a 2x2 matrix: the diagonal swapped, the rest negated, all divided by the
    // determinant. A scale of 2 both ways has an area of 4 and gives 2 / 4 = 0.5.
    Affine back{{up.y / whole, -right.y / whole}, {-up.x / whole, right.x / whole}, {}};
    // `back` has no origin yet, so this only turns and scales the old one. Negated, it makes the
    // inverse take the old origin to zero.
    back.origin = back(origin) * -1;
    return back;
}

std::optional<Colour> readColour(std::string_view text) {
    std::uint32_t value = 0;
    const char* end = text.data() + text.size();
    // Six or eight digits fit into 32 bits. Parsing must reach the end, or there was something
    // other than a hex digit.
    if (!text.starts_with('#') || (text.size() != 7 && text.size() != 9) ||
        std::from_chars(text.data() + 1, end, value, 16).ptr != end)
        return std::nullopt;
    // Without alpha the colour is opaque: ffcc00 becomes ffcc00ff, whose parts are 1, 0.8, 0 and
    // 1.
    if (text.size() == 7) value = value << 8 | 255;
    auto part = [&](int shift) { return float(value >> shift & 255) / 255; };
    return Colour{part(24), part(16), part(8), part(0)};
}

namespace {

// Up to `count` numbers in a list; returns how many there were. A single number stands for all.
int readNumbers(JsonReader& reader, float* into, int count) {
    if (reader.next() == JsonReader::Token::Number) {
        std::fill_n(into, count, float(reader.readReal()));
        return count;
    }
    int read = 0;
    for (reader.beginList(); reader.nextItem(); ++read) {
        // Checked before the write, which would otherwise go past the caller's fields. Those that
        // a short list doesn't reach keep their values.
        if (read == count) reader.fail("these are too many numbers");
        into[read] = float(reader.readReal());
    }
    return read;
}

void writeNumbers(std::string& out, std::initializer_list<float> numbers) {
    // The bracket goes before the first number and a comma before each later one, so the list must
    // not be empty.
    char before = '[';
    for (float number : numbers) {
        out += before;
        writeJsonReal(out, number, true);
        before = ',';
    }
    out += ']';
}

void writeColour(std::string& out, const Colour& colour) {
    static constexpr char digits[] = "0123456789abcdef";
    out += "\"#";
    for (float part : {colour.r, colour.g, colour.b, colour.a}) {
        // Rounds to the nearest step, so 0.8 becomes 204, written "cc". The clamp keeps both digit
        // indices within the table.
        int value = int(std::clamp(part, 0.f, 1.f) * 255 + 0.5f);
        out += digits[value >> 4];
        out += digits[value & 15];
    }
    out += '"';
}

}  // namespace

const Type& typeOf(const Vec2*) {
    static constexpr CustomKind kind{[](JsonReader& reader, void* value) {
                                         // The numbers are written through a pointer to x, so the
                                         // fields must stay adjacent floats in the order of the
                                         // document.
                                         if (readNumbers(reader, &static_cast<Vec2*>(value)->x, 2) < 2)
                                             reader.fail("this needs two numbers");
                                     },
                                     [](std::string& out, const void* value) {
                                         const Vec2& vector = *static_cast<const Vec2*>(value);
                                         writeNumbers(out, {vector.x, vector.y});
                                     }};
    return custom<Vec2>("Vec2", kind);
}

const Type& typeOf(const Vec3*) {
    static constexpr CustomKind kind{[](JsonReader& reader, void* value) {
                                         Vec3& vector = *static_cast<Vec3*>(value);
                                         // A list of two numbers doesn't reach z, which would keep
                                         // its old value. A single number does set it.
                                         vector.z = 0;
                                         if (readNumbers(reader, &vector.x, 3) < 2)
                                             reader.fail("this needs two or three numbers");
                                     },
                                     [](std::string& out, const void* value) {
                                         const Vec3& vector = *static_cast<const Vec3*>(value);
                                         writeNumbers(out, {vector.x, vector.y, vector.z});
                                     }};
    return custom<Vec3>("Vec3", kind);
}

const Type& typeOf(const Colour*) {
    static constexpr CustomKind kind{
        [](JsonReader& reader, void* value) {
            std::optional<Colour> colour = readColour(reader.readText());
            if (!colour) reader.fail("a colour is written like #ffcc00 or #ffcc0080");
            *static_cast<Colour*>(value) = *colour;
        },
        [](std::string& out, const void* value) { writeColour(out, *static_cast<const Colour*>(value)); }};
    return custom<Colour>("Colour", kind);
}

const Type& typeOf(const Rect*) {
    static constexpr CustomKind kind{[](JsonReader& reader, void* value) {
                                         // The order is x, y, width, height, and a single number
                                         // sets all four.
                                         if (readNumbers(reader, &static_cast<Rect*>(value)->x, 4) < 4)
                                             reader.fail("this needs four numbers");
                                     },
                                     [](std::string& out, const void* value) {
                                         const Rect& rect = *static_cast<const Rect*>(value);
                                         writeNumbers(out, {rect.x, rect.y, rect.width, rect.height});
                                     }};
    return custom<Rect>("Rect", kind);
}

}  // namespace platform
