#pragma once

#include <cstdint>

namespace platform {
struct Type;
}

// The vocabulary of the rules. The numbers are those of the documents and never change.
namespace engine {

// A direction, and the place of a link among the links of a tile. See directionOffsets.
enum class Direction : std::int8_t {
    DIR_NON = -1,
    DIR_0,
    DIR_1,
    DIR_2,
    DIR_3,
    DIR_4,
    DIR_5,
    DIR_6,
    DIR_7,
    DIR_8,
};

// The geometry of a board. Only RECT has neighbours.
enum class TypeField : std::uint8_t {
    RECT,
    HEX_45H,
    HEX_45L,
    HEX_90H,
    HEX_90L,
};

// What a cell is. INPUT: new elements enter. INPUT_SPECIAL: collectables may enter too. OUTPUT: collectables
// leave. HIDE: a hole.
enum class TypeTile : std::uint8_t {
    NO_TYPE,
    INPUT,
    INPUT_SPECIAL,
    OUTPUT,
    NORMAL,
    HIDE,
};

// How one tile leads to another. MAIN: elements fall along it. SIDE: they slide when they cannot fall.
enum class TypeLink : std::uint8_t {
    DISABLE,
    MAIN,
    SIDE,
    PORTAL_IN,
    DEPRECATED,
    PORTAL_OUT,
};
constexpr bool isPortal(TypeLink type) { return type == TypeLink::PORTAL_IN || type == TypeLink::PORTAL_OUT; }

// The kind of a layer. An element is of the kind of its top layer.
enum class TypeElement : std::uint8_t {
    NO_TYPE,
    JEWEL,
    GAG,
    STONE,
    COLOR_STONE,
    LOCKED,
    FREEZE,
    COLOR_BOMB,
    PLAGUE,
    PLAGUE_BASE,
    GRAB,
    STOPPER,
    SUBSTRATE,
    MOSSBEARDS,
    GRAB_1,
    GRAB_2,
    GRAB_3,
};

// The collectables: they fall through the board and leave it at an OUTPUT cell.
inline constexpr TypeElement collectableKinds[] = {TypeElement::GRAB, TypeElement::GRAB_1, TypeElement::GRAB_2,
                                                   TypeElement::GRAB_3};
constexpr bool isCollectable(TypeElement kind) {
    for (TypeElement collectable : collectableKinds)
        if (kind == collectable) return true;
    return false;
}

// Boosters that an element carries (1 to 4), combinations of two (5 to 13), and the power-ups of the player
// (14 to 20).
enum class TypePower : std::uint8_t {
    NO_POWER,
    BOOSTER_LINE_VER,
    BOOSTER_LINE_HOR,
    BOOSTER_BOMB_3x3,
    BOOSTER_SUPER,
    COMBO_CROSS_LINE,
    COMBO_LINE_3_HOR,
    COMBO_LINE_3_VER,
    COMBO_BIG_BOMB,
    COMBO_BOMB_6x5,
    COMBO_BOMB_5x6,
    COMBO_SUPER_LINES,
    COMBO_SUPER_BOMB,
    COMBO_SUPER_DUPER,
    POWER_UP_REMOVE_ONE,
    POWER_UP_LINE,
    POWER_UP_LINE_HOR,
    POWER_UP_LINE_VER,
    POWER_UP_AREA_3,
    POWER_UP_SHUFFLE,
    POWER_UP_SWAP,
};

// The shape of a match, as it is shown.
enum class TypeMatchShape : std::uint8_t {
    NONE,
    MASK_MATCH3,
    MASK_MATCH4_HOR,
    MASK_MATCH4_VER,
    MASK_MATCH5_HOR,
    MASK_MATCH5_VER,
    MASK_T,
    MASK_L,
};

// The shape of a match, as the rules tell them apart.
enum class TypeMatchMask : std::uint8_t {
    NO_MASK,
    MASK_T,
    MASK_T1,
    MASK_T2,
    MASK_T3,
    MASK_T4,
    MASK_L,
    MASK_L1,
    MASK_L2,
    MASK_L3,
    MASK_L4,
    MASK_MATCH8,
    MASK_MATCH8_VER,
    MASK_MATCH8_HOR,
    MASK_MATCH7,
    MASK_MATCH7_VER,
    MASK_MATCH7_HOR,
    MASK_MATCH6,
    MASK_MATCH6_VER,
    MASK_MATCH6_HOR,
    MASK_MATCH5,
    MASK_MATCH5_VER,
    MASK_MATCH5_HOR,
    MASK_MATCH4,
    MASK_MATCH4_VER,
    MASK_MATCH4_HOR,
    MASK_MATCH3,
    MASK_MATCH3_VER,
    MASK_MATCH3_HOR,
};

// The classes by which shapes and patterns are searched. ALL stands for every class.
enum class TypePriority : std::uint8_t {
    HIGH,
    ABOVE_AVERAGE,
    AVERAGE,
    BELOW_AVERAGE,
    LOW,
    ALL,
};

// What a package shows.
enum class TypeActionPackage : std::uint8_t {
    NO_ACTION,
    PRE_MODIFIER,
    MATCH,
    BOOSTER,
    BOOSTER_COMBO,
    POWER_UP,
    STANDOFF,
    FIREWORKS,
    PLAGUE_GROW,
    GRAB_BOOTS,
    PLACE_BOOSTERS,
};

// ACTIVE: set off by the player. PASSIVE: followed from it.
enum class PackageState : std::uint8_t {
    NO,
    ACTIVE,
    PASSIVE,
};

// What a cursor of a package points at.
enum class TypeCursorUnit : std::uint8_t {
    CURSOR_CREATE,
    CURSOR_BOOSTER,
    CURSOR_PIECE_COMBOB,
    CURSOR_POWER_UP,
};

// What happened in a cell.
enum class TypeModified : std::uint8_t {
    NO_MODIFIED,
    CURSOR,
    CREATE,
    CREATE_PROPERTY,
    UPDATE,
    UPDATE_POWER,
    UPDATE_POSITION,
    UPDATE_PROPERTY,
    UPDATE_PROPERTY_LAYER,
    SUBSTRATE,
    DELETE,
};

// How many cells an input takes.
enum class TypeInput : std::uint8_t {
    NONE,
    TAP,
    SWAP,
    SELECT_ITEM_3,
    SELECT_CURVE,
};

// CORRECT: taken. IDLING: a swap that makes nothing and is undone. INCORRECT: not allowed for these elements.
// ERROR: no valid input.
enum class TypeInputResult : std::uint8_t {
    ERROR,
    CORRECT,
    IDLING,
    INCORRECT,
};

// The answer to arming and disarming a power-up.
enum class TypeActivePowerUp : std::uint8_t {
    NO_ACTION,
    ACTIVATE,
    DEACTIVATE,
};

// Only a BALANCE booster is stopped by a layer that stops boosters.
enum class TypeBalancePower : std::uint8_t {
    BALANCE,
    IMBALANCE,
};

// How a level stands.
enum class LevelState : std::uint8_t {
    NO_STATE,
    COMPLETE,
    STILL_PLAYING,
    FAIL,
    FIREWORK,
    NO_MORE_MOVES,
};

// PRIMARY is the first fill of a level.
enum class TypeFillingField : std::uint8_t {
    DEFAULT,
    PRIMARY,
};

// What a level asks for.
enum class TypeTarget : std::uint8_t {
    NONE,
    HIGHT_SCORE,
    RECIPE,
    RECIPE_SPECIAL,
    CLEAR_FLOOR,
    STANDOFF,
};

// What one goal of a level counts.
enum class TypeTrSetting : std::uint8_t {
    NONE,
    USER_SCORE,
    SCORE,
    FLOOR,
    ELEMENT,
    UNION,
};

// What a level is limited by.
enum class TypeLimit : std::uint8_t {
    STEP,
    TIME,
};

// The class of a seed: N is not judged, A is easy, C is hard.
enum class TypeSid : std::uint8_t {
    N,
    A,
    B,
    C,
};

// The kind of a balancing step.
enum class TuningStepType : std::uint8_t {
    CHANGE_BALANCE,
    CHECK_POINT,
};

// The kind of a tutorial step.
enum class TypeTutorial : std::uint8_t {
    NO_TYPE,
    MATCH_SET,
    POWER_UP_BUY,
    POWER_UP_ENABLE,
    POWER_UP_SET,
    POWER_UP_ACTION,
    HINT,
    BACKLIGHT,
};

// How one chain of a gravity pass stands.
enum class CommandRearrange : std::uint8_t {
    NO_COMMAND,
    CHANGE_TILE,
    FINAL,
};

// The corner from which a shuffle looks for a place.
enum class ShufflePlaceType : std::uint8_t {
    PLACE_LEFT_TOP,
    PLACE_RIGHT_TOP,
    PLACE_LEFT_BOTTOM,
    PLACE_RIGHT_BOTTOM,
};

// How a field's statistics lean, for the seed generator.
enum class TypeSGDirection : std::uint8_t {
    NONE,
    TOP,
    DOWN,
    FORCED_TOP,
    FORCED_DOWN,
};

// The kind of a bot's move, for the seed generator.
enum class TypeStepMemento : std::uint8_t {
    NO_TYPE,
    EMPTY_STEP,
    BOOSTER_TARGET_STEP,
    BOOSTER_STEP,
    TARGET_STEP,
    FORCED_STEP,
};

// The kind of a recorded state, for the seed generator.
enum class TypeLTMemento : std::uint8_t {
    DEFAULT,
    ACTIVE_MATCH,
    FILLING,
    SHUFFLING,
};

// How a recorded state is selected.
enum class TypeSelect : std::uint8_t {
    NO_SELECT,
    SELECT_1,
    SELECT_2,
    SELECT_3,
};

// Declared for the tools; no rule uses it.
enum class TypeLevel : std::uint8_t {
    HIGHT_SCORE,
    CLEAR_FLOOR,
    RECIPE,
    RECIPE_STAR,
    STANDOFF,
};

// Declared for the tools; no rule uses it.
enum class TypeState : std::uint8_t {
    NO_STATE,
    BASE_A,
    BASE_B,
    BASE_C,
    BASE_D,
    HIDE,
};

// Declared for the tools; no rule uses it.
enum class TypeStrategy : std::uint8_t {
    TARGET,
    BOOSTER,
    SIMPLE_MATCH,
};

// Declared for the tools; no rule uses it.
enum class TypeBotDirection : std::uint8_t {
    BOTTOM_TOP,
    TOP_BOTTOM,
};

// Both enumerations of shapes give a match the same name. One that the other lacks is NONE or NO_MASK there.
TypeMatchShape convertMatchType(TypeMatchMask mask);
TypeMatchMask convertMatchType(TypeMatchShape shape);

const platform::Type& typeOf(const Direction*);
const platform::Type& typeOf(const TypeField*);
const platform::Type& typeOf(const TypeTile*);
const platform::Type& typeOf(const TypeLink*);
const platform::Type& typeOf(const TypeElement*);
const platform::Type& typeOf(const TypePower*);
const platform::Type& typeOf(const TypeMatchShape*);
const platform::Type& typeOf(const TypeMatchMask*);
const platform::Type& typeOf(const TypePriority*);
const platform::Type& typeOf(const TypeActionPackage*);
const platform::Type& typeOf(const PackageState*);
const platform::Type& typeOf(const TypeCursorUnit*);
const platform::Type& typeOf(const TypeModified*);
const platform::Type& typeOf(const TypeInput*);
const platform::Type& typeOf(const TypeInputResult*);
const platform::Type& typeOf(const TypeActivePowerUp*);
const platform::Type& typeOf(const TypeBalancePower*);
const platform::Type& typeOf(const LevelState*);
const platform::Type& typeOf(const TypeFillingField*);
const platform::Type& typeOf(const TypeTarget*);
const platform::Type& typeOf(const TypeTrSetting*);
const platform::Type& typeOf(const TypeLimit*);
const platform::Type& typeOf(const TypeSid*);
const platform::Type& typeOf(const TuningStepType*);
const platform::Type& typeOf(const TypeTutorial*);
const platform::Type& typeOf(const CommandRearrange*);
const platform::Type& typeOf(const ShufflePlaceType*);
const platform::Type& typeOf(const TypeSGDirection*);
const platform::Type& typeOf(const TypeStepMemento*);
const platform::Type& typeOf(const TypeLTMemento*);
const platform::Type& typeOf(const TypeSelect*);
const platform::Type& typeOf(const TypeLevel*);
const platform::Type& typeOf(const TypeState*);
const platform::Type& typeOf(const TypeStrategy*);
const platform::Type& typeOf(const TypeBotDirection*);

}  // namespace engine
