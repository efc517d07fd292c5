#include "level/presentation/Backdrop.h"

#include <map>
#include <memory>
#include <optional>
#include <string_view>

#include "level/core/SortingLayers.h"

namespace level {

using engine::Direction;
using engine::GTile;
using platform::Affine;
using platform::Mesh;
using platform::Vec3;

namespace {

constexpr Direction left = Direction::DIR_0, top = Direction::DIR_1, right = Direction::DIR_2, down = Direction::DIR_3;
constexpr Direction topLeft = Direction::DIR_4, topRight = Direction::DIR_5, downRight = Direction::DIR_6,
                    downLeft = Direction::DIR_7;

// A quarter of a cell between two sides. Its piece depends on which neighbours there are.
struct Quarter {
    Direction a, b, diagonal;
    const char* alone;    // none of the three
    const char* besideA;  // neither b nor the diagonal
    const char* besideB;  // neither a nor the diagonal
    const char* inner;    // all others
    const char* hollow;   // in a hole, between both sides
};
constexpr Quarter quarters[] = {
    {top, left, topLeft, "corner_fill_t_l", "border_l_b_t", "border_t_r_l", "inner_t_l", "corner_empty_t_l"},
    {top, right, topRight, "corner_fill_t_r", "border_r_b_t", "border_t_l_r", "inner_t_r", "corner_empty_t_r"},
    {down, left, downLeft, "corner_fill_b_l", "border_l_t_b", "border_b_r_l", "inner_b_l", "corner_empty_b_l"},
    {down, right, downRight, "corner_fill_b_r", "border_r_t_b", "border_b_l_r", "inner_b_r", "corner_empty_b_r"},
};

// A portal on the board's edge leads to a cell too, but not to one that lies beside it.
bool hasNeighbour(const GTile& tile, Direction direction) {
    const std::optional<GTile> next = tile.getTile(direction);
    return next && next->position() == tile.position() + engine::offset(direction);
}

// Pieces of one mesh. There is one actor for each kind of piece, and it is gone once the mesh is made.
class Combine {
public:
    Combine(GameContext& context, ActorManagerService& actors) : _context(context), _actors(actors) {}
    ~Combine() {
        for (const auto& [prefab, piece] : _pieces)
            if (piece.actor) _actors.remove(*piece.actor, true);
    }

    void add(const std::string& prefab, engine::PVector2 cell) {
        auto [found, isNew] = _pieces.try_emplace(prefab);
        Piece& piece = found->second;
        if (isNew) {
            piece.actor = _actors.create<MeshActor>(prefab);
            if (piece.actor)
                piece.place = piece.actor->object().place().inverse() * piece.actor->meshRenderer().object().place();
        }
        if (!piece.actor || !piece.actor->meshRenderer().mesh) return;
        const Affine at = Affine::of(Vec3(_context.models.field.grid.position(cell)), 0, {1, 1, 1});
        _placed.push_back({piece.actor->meshRenderer().mesh.get(), at * piece.place});
    }

    // The actor that shows them all.
    void show(GameActor& container, std::string_view prefab, platform::Colour color, float depth) const {
        auto* layer = _actors.create<MeshActor>(prefab);
        if (!layer) return;
        if (_placed.empty())
            layer->setMesh(nullptr);
        else
            setCombinedMesh(*layer, Mesh::combined(_placed), false);
        layer->setColor(color);
        addToContainer(container, *layer, depth);
    }

private:
    struct Piece {
        MeshActor* actor = nullptr;
        Affine place;  // of its mesh in the actor
    };

    GameContext& _context;
    ActorManagerService& _actors;
    std::map<std::string, Piece> _pieces;
    std::vector<Mesh::Placed> _placed;
};

}  // namespace

void setCombinedMesh(MeshActor& actor, Mesh mesh, bool flip) {
    if (flip) mesh.flip();
    actor.setMesh(std::make_shared<Mesh>(std::move(mesh)));
}

std::vector<std::string> backdropPieces(const GTile& tile) {
    std::vector<std::string> pieces;
    for (const Quarter& quarter : quarters) {
        const bool a = hasNeighbour(tile, quarter.a), b = hasNeighbour(tile, quarter.b),
                   diagonal = hasNeighbour(tile, quarter.diagonal);
        if (tile.isEmpty()) {
            if (a && b) pieces.push_back(quarter.hollow);
        } else if (!b && !diagonal) {
            pieces.push_back(a ? quarter.besideA : quarter.alone);
        } else {
            pieces.push_back(!a && !diagonal ? quarter.besideB : quarter.inner);
        }
    }
    return pieces;
}

void createBackdrop(GameContext& context, ActorManagerService& actors) {
    const FieldSettings& settings = context.models.settings.fieldSettings;
    auto* container = actors.create<GameActor>("level/container");
    if (!container) return;
    Combine cells(context, actors), face(context, actors);
    for (const GTile& tile : context.models.field.tiles) {
        if (!tile.isEmpty()) cells.add("level/backdrop_cell", tile.position());
        if (settings.isBackdropFaceEnabled)
            for (const std::string& piece : backdropPieces(tile))
                face.add("level/backdrop_face_" + piece, tile.position());
    }
    cells.show(*container, "level/backdrop_cells", settings.backdropCellColor, SortingLayers::backdropOutline);
    if (settings.isBackdropFaceEnabled)
        face.show(*container, "level/backdrop_face", settings.backdropOutlineColor, SortingLayers::backdropFace);
}

// Every row and column ends a little early. Together they leave out only the corners, where the frame is round and
// would shine out of a tutorial's dark.
Mesh boardShape(const FieldModel& field) {
    const RectGrid& grid = field.grid;
    const platform::Vec2 pitch = grid.tileSize() + grid.tileSpacing();
    const float corner = 0.08f * pitch.x;
    std::vector<Mesh> parts;
    for (const engine::PVector2 along : {engine::PVector2{1, 0}, engine::PVector2{0, 1}}) {
        const platform::Vec2 half = pitch / 2 - platform::Vec2{float(along.j), float(along.i)} * corner;
        for (const GTile& tile : field.tiles) {
            const engine::PVector2 first = tile.position();
            if (tile.isEmpty() || field.tile(first - along)) continue;
            engine::PVector2 last = first;
            while (field.tile(last + along)) last = last + along;
            const platform::Vec2 from = grid.position(first), to = grid.position(last);  // rows go down
            parts.push_back(Mesh::rectangle(
                {from.x - half.x, to.y - half.y, to.x - from.x + 2 * half.x, from.y - to.y + 2 * half.y}));
        }
    }
    std::vector<Mesh::Placed> placed;
    for (const Mesh& part : parts) placed.push_back({&part, {}});
    return Mesh::combined(placed);
}

}  // namespace level
