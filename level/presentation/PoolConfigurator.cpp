#include "level/presentation/PoolConfigurator.h"

#include <memory>
#include <string>

namespace level {

namespace {

using engine::LevelDescription;

// Preloading is spread over so many frames that none of them takes long.
constexpr int preloadFrames = 2;
constexpr float pendingTime = 0.5f;

int one(const LevelDescription&) { return 1; }
int two(const LevelDescription&) { return 2; }
int three(const LevelDescription&) { return 3; }
int tiles(const LevelDescription& level) { return level.numberTiles; }
int twiceTiles(const LevelDescription& level) { return 2 * level.numberTiles; }
int fourTimesTiles(const LevelDescription& level) { return 4 * level.numberTiles; }
int halfTiles(const LevelDescription& level) { return level.numberTiles / 2; }
int stones(const LevelDescription& level) { return level.numberStone; }
int stoppers(const LevelDescription& level) { return level.numberStopper; }
int locked(const LevelDescription& level) { return level.numberLocked; }
int portals(const LevelDescription& level) { return level.numberPortals; }
int plague(const LevelDescription& level) { return level.numberPlague[1]; }
template <int layers>
int floors(const LevelDescription& level) {
    return level.numberSubstrate[layers - 1];
}
template <int layers>
int frozen(const LevelDescription& level) {
    return level.numberSand[layers - 1];
}

struct PoolSize {
    const char* prefab;
    int (*count)(const LevelDescription&);
    int (*isNeeded)(const LevelDescription&) = one;
};

constexpr PoolSize sizes[] = {
    {"container", twiceTiles},
    {"sprite", fourTimesTiles},
    {"tile_view", tiles},
    {"element_view", twiceTiles},
    {"tile_masker", tiles},

    {"backdrop_face", one},
    {"backdrop_cells", one},
    {"backdrop_face_border_r_b_t", one},
    {"backdrop_face_border_b_l_r", one},
    {"backdrop_face_border_b_r_l", one},
    {"backdrop_face_border_l_b_t", one},
    {"backdrop_face_border_l_t_b", one},
    {"backdrop_face_border_r_t_b", one},
    {"backdrop_face_border_t_l_r", one},
    {"backdrop_face_border_t_r_l", one},
    {"backdrop_face_corner_empty_b_l", one},
    {"backdrop_face_corner_empty_b_r", one},
    {"backdrop_face_corner_empty_t_l", one},
    {"backdrop_face_corner_empty_t_r", one},
    {"backdrop_face_corner_fill_b_l", one},
    {"backdrop_face_corner_fill_b_r", one},
    {"backdrop_face_corner_fill_t_l", one},
    {"backdrop_face_corner_fill_t_r", one},
    {"backdrop_face_inner_b_l", one},
    {"backdrop_face_inner_b_r", one},
    {"backdrop_face_inner_t_l", one},
    {"backdrop_face_inner_t_r", one},
    {"backdrop_center", one},
    {"backdrop_cell", one},

    {"gem_destruction_blue", halfTiles},
    {"gem_destruction_green", halfTiles},
    {"gem_destruction_orange", halfTiles},
    {"gem_destruction_violet", halfTiles},
    {"gem_destruction_red", halfTiles},
    {"gem_destruction_yellow", halfTiles},
    {"gem_destruction_moss", three},
    {"gem_destruction_super", halfTiles},
    {"gem_destruction_bottom", halfTiles},
    {"base_destruction_1", floors<1>, floors<1>},
    {"base_destruction_2", floors<2>, floors<2>},
    {"base_destruction_3", floors<3>, floors<3>},
    {"stone_destruction_1", stones, stones},
    {"stone_destruction_2", one, stones},
    {"stone_destruction_3", two, stones},
    {"stopper_destruction_1", stoppers, stoppers},
    {"stopper_destruction_2", one, stoppers},
    {"stopper_destruction_3", one, stoppers},
    {"lock_destruction", locked, locked},
    {"portal_funnel", portals, portals},
    {"plague_appearance", plague, plague},
    {"plague_destruction", plague, plague},
    {"freeze_destruction_1", frozen<1>, frozen<1>},
    {"freeze_destruction_2", frozen<2>, frozen<2>},
    {"freeze_destruction_3", frozen<3>, frozen<3>},

    {"hv_booster_appearance", halfTiles},
    {"b_booster_appearance", halfTiles},
    {"s_booster_appearance", halfTiles},
    {"scores_text", tiles},
    {"b_booster_activation", halfTiles},
    {"hv_booster_activation", halfTiles},
    {"s_booster_activation", halfTiles},
    {"ss_combo_activation", one},
    {"powerup_3x3", three},
    {"remove_one_powerup", one},
    {"remove_line_powerup", halfTiles},
    {"shuffle_powerup", one},
    {"swap_powerup", two},
    {"vfx_b_booster", halfTiles},
};

}  // namespace

void addObjectPools(framework::PoolManager& pools, platform::Scenes& scenes, const LevelDescription& level) {
    for (const PoolSize& size : sizes) {
        if (size.isNeeded(level) <= 0) continue;
        auto pool = std::make_unique<framework::GameObjectPool>(scenes.get(std::string("level/") + size.prefab));
        pool->name = size.prefab;
        pool->grouping = pool->limitObjects = pool->preloadOverFrames = true;
        pool->limitCount = pool->preloadCount = size.count(level);
        pool->limitStrategy = framework::PoolLimitStrategy::Grow;
        pool->preloadFrames = preloadFrames;
        pool->pendingTime = pendingTime;
        pools.addPool(std::move(pool));
    }
}

}  // namespace level
