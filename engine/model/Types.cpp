/*
 * Describes the enumerations of the rules so that they can be read by name at run time:
 * BOOST_DESCRIBE_ENUM records the enumerators, and each typeOf overload hands out the
 * platform::Type of one enumeration. The same descriptions feed namesakes, which pairs two
 * enumerations by name while compiling, so that convertMatchType is a plain table lookup in both
 * directions. The lists therefore have to stay in step with the enums of the header. The tables
 * are constants, so the conversions need no setup and no order of calls.
 */
#include "engine/model/Types.h"

#include <array>
#include <string_view>

#include "platform/data/Record.h"

namespace engine {

// A description has to stand in the namespace of its enumeration, where Boost finds it by
// argument-dependent lookup. The macro takes each value from the enum itself, so the order in a
// list sets no number. The spelling does count, because the names become the strings that
// namesakes compares.
BOOST_DESCRIBE_ENUM(Direction, DIR_NON, DIR_0, DIR_1, DIR_2, DIR_3, DIR_4, DIR_5, DIR_6, DIR_7, DIR_8)
BOOST_DESCRIBE_ENUM(TypeField, RECT, HEX_45H, HEX_45L, HEX_90H, HEX_90L)
BOOST_DESCRIBE_ENUM(TypeTile, NO_TYPE, INPUT, INPUT_SPECIAL, OUTPUT, NORMAL, HIDE)
BOOST_DESCRIBE_ENUM(TypeLink, DISABLE, MAIN, SIDE, PORTAL_IN, DEPRECATED, PORTAL_OUT)
BOOST_DESCRIBE_ENUM(TypeElement, NO_TYPE, JEWEL, GAG, STONE, COLOR_STONE, LOCKED, FREEZE, COLOR_BOMB, PLAGUE,
                    PLAGUE_BASE, GRAB, STOPPER, SUBSTRATE, MOSSBEARDS, GRAB_1, GRAB_2, GRAB_3)
BOOST_DESCRIBE_ENUM(TypePower, NO_POWER, BOOSTER_LINE_VER, BOOSTER_LINE_HOR, BOOSTER_BOMB_3x3, BOOSTER_SUPER,
                    COMBO_CROSS_LINE, COMBO_LINE_3_HOR, COMBO_LINE_3_VER, COMBO_BIG_BOMB, COMBO_BOMB_6x5,
                    COMBO_BOMB_5x6, COMBO_SUPER_LINES, COMBO_SUPER_BOMB, COMBO_SUPER_DUPER, POWER_UP_REMOVE_ONE,
                    POWER_UP_LINE, POWER_UP_LINE_HOR, POWER_UP_LINE_VER, POWER_UP_AREA_3, POWER_UP_SHUFFLE,
                    POWER_UP_SWAP)
BOOST_DESCRIBE_ENUM(TypeMatchShape, NONE, MASK_MATCH3, MASK_MATCH4_HOR, MASK_MATCH4_VER, MASK_MATCH5_HOR,
                    MASK_MATCH5_VER, MASK_T, MASK_L)
BOOST_DESCRIBE_ENUM(TypeMatchMask, NO_MASK, MASK_T, MASK_T1, MASK_T2, MASK_T3, MASK_T4, MASK_L, MASK_L1, MASK_L2,
                    MASK_L3, MASK_L4, MASK_MATCH8, MASK_MATCH8_VER, MASK_MATCH8_HOR, MASK_MATCH7, MASK_MATCH7_VER,
                    MASK_MATCH7_HOR, MASK_MATCH6, MASK_MATCH6_VER, MASK_MATCH6_HOR, MASK_MATCH5, MASK_MATCH5_VER,
                    MASK_MATCH5_HOR, MASK_MATCH4, MASK_MATCH4_VER, MASK_MATCH4_HOR, MASK_MATCH3, MASK_MATCH3_VER,
                    MASK_MATCH3_HOR)
BOOST_DESCRIBE_ENUM(TypePriority, HIGH, ABOVE_AVERAGE, AVERAGE, BELOW_AVERAGE, LOW, ALL)
BOOST_DESCRIBE_ENUM(TypeActionPackage, NO_ACTION, PRE_MODIFIER, MATCH, BOOSTER, BOOSTER_COMBO, POWER_UP, STANDOFF,
                    FIREWORKS, PLAGUE_GROW, GRAB_BOOTS, PLACE_BOOSTERS)
BOOST_DESCRIBE_ENUM(PackageState, NO, ACTIVE, PASSIVE)
BOOST_DESCRIBE_ENUM(TypeCursorUnit, CURSOR_CREATE, CURSOR_BOOSTER, CURSOR_PIECE_COMBOB, CURSOR_POWER_UP)
BOOST_DESCRIBE_ENUM(TypeModified, NO_MODIFIED, CURSOR, CREATE, CREATE_PROPERTY, UPDATE, UPDATE_POWER, UPDATE_POSITION,
                    UPDATE_PROPERTY, UPDATE_PROPERTY_LAYER, SUBSTRATE, DELETE)
BOOST_DESCRIBE_ENUM(TypeInput, NONE, TAP, SWAP, SELECT_ITEM_3, SELECT_CURVE)
BOOST_DESCRIBE_ENUM(TypeInputResult, ERROR, CORRECT, IDLING, INCORRECT)
BOOST_DESCRIBE_ENUM(TypeActivePowerUp, NO_ACTION, ACTIVATE, DEACTIVATE)
BOOST_DESCRIBE_ENUM(TypeBalancePower, BALANCE, IMBALANCE)
BOOST_DESCRIBE_ENUM(LevelState, NO_STATE, COMPLETE, STILL_PLAYING, FAIL, FIREWORK, NO_MORE_MOVES)
BOOST_DESCRIBE_ENUM(TypeFillingField, DEFAULT, PRIMARY)
BOOST_DESCRIBE_ENUM(TypeTarget, NONE, HIGHT_SCORE, RECIPE, RECIPE_SPECIAL, CLEAR_FLOOR, STANDOFF)
BOOST_DESCRIBE_ENUM(TypeTrSetting, NONE, USER_SCORE, SCORE, FLOOR, ELEMENT, UNION)
BOOST_DESCRIBE_ENUM(TypeLimit, STEP, TIME)
BOOST_DESCRIBE_ENUM(TypeSid, N, A, B, C)
BOOST_DESCRIBE_ENUM(TuningStepType, CHANGE_BALANCE, CHECK_POINT)
BOOST_DESCRIBE_ENUM(TypeTutorial, NO_TYPE, MATCH_SET, POWER_UP_BUY, POWER_UP_ENABLE, POWER_UP_SET, POWER_UP_ACTION,
                    HINT, BACKLIGHT)
BOOST_DESCRIBE_ENUM(CommandRearrange, NO_COMMAND, CHANGE_TILE, FINAL)
BOOST_DESCRIBE_ENUM(ShufflePlaceType, PLACE_LEFT_TOP, PLACE_RIGHT_TOP, PLACE_LEFT_BOTTOM, PLACE_RIGHT_BOTTOM)
BOOST_DESCRIBE_ENUM(TypeSGDirection, NONE, TOP, DOWN, FORCED_TOP, FORCED_DOWN)
BOOST_DESCRIBE_ENUM(TypeStepMemento, NO_TYPE, EMPTY_STEP, BOOSTER_TARGET_STEP, BOOSTER_STEP, TARGET_STEP, FORCED_STEP)
BOOST_DESCRIBE_ENUM(TypeLTMemento, DEFAULT, ACTIVE_MATCH, FILLING, SHUFFLING)
BOOST_DESCRIBE_ENUM(TypeSelect, NO_SELECT, SELECT_1, SELECT_2, SELECT_3)
BOOST_DESCRIBE_ENUM(TypeLevel, HIGHT_SCORE, CLEAR_FLOOR, RECIPE, RECIPE_STAR, STANDOFF)
BOOST_DESCRIBE_ENUM(TypeState, NO_STATE, BASE_A, BASE_B, BASE_C, BASE_D, HIDE)
BOOST_DESCRIBE_ENUM(TypeStrategy, TARGET, BOOSTER, SIMPLE_MATCH)
BOOST_DESCRIBE_ENUM(TypeBotDirection, BOTTOM_TOP, TOP_BOTTOM)

namespace {

// For each value of one enumeration the value of the other that has the same name.
template <class From, class To>
constexpr auto namesakes() {
    using boost::describe::describe_enumerators;
    // One place per described enumerator, filled with the zero value of To, which is NONE or
    // NO_MASK and remains where no name fits. The index is the value itself, so From has to run
    // from 0 without gaps: the 8 shapes use places 0 to 7, the 29 masks 0 to 28. Direction with
    // its -1 would not fit.
    std::array<To, boost::mp11::mp_size<describe_enumerators<From>>::value> found{};
    // Compares each name of From with each name of To, 29 times 8 pairs for the masks. The cost
    // falls on the compiler, as both callers keep the result in a constexpr table.
    boost::mp11::mp_for_each<describe_enumerators<From>>([&](auto from) {
        boost::mp11::mp_for_each<describe_enumerators<To>>([&](auto to) {
            // The names are plain char pointers, so one side is wrapped in a string_view to
            // compare the text and not the addresses. A value beyond the array stops the
            // compilation, since a constant expression may not write out of range.
            if (std::string_view(from.name) == to.name) found[std::size_t(from.value)] = to.value;
        });
    });
    return found;
}

}  // namespace

// Only exact names meet: MASK_MATCH4_HOR is 25 as a mask and finds 2, the shape of that name,
// while MASK_T1 gives NONE and is not folded into MASK_T.
TypeMatchShape convertMatchType(TypeMatchMask mask) {
    static constexpr auto shapes = namesakes<TypeMatchMask, TypeMatchShape>();
    // The index is not checked, so the mask has to be one of the described enumerators.
    return shapes[std::size_t(mask)];
}

// Each shape but NONE has a namesake among the masks, for example MASK_MATCH3 goes from 1 to 26,
// so shape to mask and back gives the same shape. The other way round loses detail: 21 of the 28
// masks behind NO_MASK turn into NONE.
TypeMatchMask convertMatchType(TypeMatchShape shape) {
    static constexpr auto masks = namesakes<TypeMatchShape, TypeMatchMask>();
    return masks[std::size_t(shape)];
}

// The pointer only picks the overload and is not read, so a null pointer of the right type is
// enough. An unqualified call from another namespace finds these functions by argument-dependent
// lookup. The string is passed because a Boost description holds the names of the enumerators but
// not that of the enumeration.
const platform::Type& typeOf(const Direction*) { return platform::enumeration<Direction>("Direction"); }
const platform::Type& typeOf(const TypeField*) { return platform::enumeration<TypeField>("TypeField"); }
const platform::Type& typeOf(const TypeTile*) { return platform::enumeration<TypeTile>("TypeTile"); }
const platform::Type& typeOf(const TypeLink*) { return platform::enumeration<TypeLink>("TypeLink"); }
const platform::Type& typeOf(const TypeElement*) { return platform::enumeration<TypeElement>("TypeElement"); }
const platform::Type& typeOf(const TypePower*) { return platform::enumeration<TypePower>("TypePower"); }
const platform::Type& typeOf(const TypeMatchShape*) { return platform::enumeration<TypeMatchShape>("TypeMatchShape"); }
const platform::Type& typeOf(const TypeMatchMask*) { return platform::enumeration<TypeMatchMask>("TypeMatchMask"); }
const platform::Type& typeOf(const TypePriority*) { return platform::enumeration<TypePriority>("TypePriority"); }
const platform::Type& typeOf(const TypeActionPackage*) {
    return platform::enumeration<TypeActionPackage>("TypeActionPackage");
}
const platform::Type& typeOf(const PackageState*) { return platform::enumeration<PackageState>("PackageState"); }
const platform::Type& typeOf(const TypeCursorUnit*) { return platform::enumeration<TypeCursorUnit>("TypeCursorUnit"); }
const platform::Type& typeOf(const TypeModified*) { return platform::enumeration<TypeModified>("TypeModified"); }
const platform::Type& typeOf(const TypeInput*) { return platform::enumeration<TypeInput>("TypeInput"); }
const platform::Type& typeOf(const TypeInputResult*) {
    return platform::enumeration<TypeInputResult>("TypeInputResult");
}
const platform::Type& typeOf(const TypeActivePowerUp*) {
    return platform::enumeration<TypeActivePowerUp>("TypeActivePowerUp");
}
const platform::Type& typeOf(const TypeBalancePower*) {
    return platform::enumeration<TypeBalancePower>("TypeBalancePower");
}
const platform::Type& typeOf(const LevelState*) { return platform::enumeration<LevelState>("LevelState"); }
const platform::Type& typeOf(const TypeFillingField*) {
    return platform::enumeration<TypeFillingField>("TypeFillingField");
}
const platform::Type& typeOf(const TypeTarget*) { return platform::enumeration<TypeTarget>("TypeTarget"); }
const platform::Type& typeOf(const TypeTrSetting*) { return platform::enumeration<TypeTrSetting>("TypeTrSetting"); }
const platform::Type& typeOf(const TypeLimit*) { return platform::enumeration<TypeLimit>("TypeLimit"); }
const platform::Type& typeOf(const TypeSid*) { return platform::enumeration<TypeSid>("TypeSid"); }
const platform::Type& typeOf(const TuningStepType*) { return platform::enumeration<TuningStepType>("TuningStepType"); }
const platform::Type& typeOf(const TypeTutorial*) { return platform::enumeration<TypeTutorial>("TypeTutorial"); }
const platform::Type& typeOf(const CommandRearrange*) {
    return platform::enumeration<CommandRearrange>("CommandRearrange");
}
const platform::Type& typeOf(const ShufflePlaceType*) {
    return platform::enumeration<ShufflePlaceType>("ShufflePlaceType");
}
const platform::Type& typeOf(const TypeSGDirection*) {
    return platform::enumeration<TypeSGDirection>("TypeSGDirection");
}
const platform::Type& typeOf(const TypeStepMemento*) {
    return platform::enumeration<TypeStepMemento>("TypeStepMemento");
}
const platform::Type& typeOf(const TypeLTMemento*) { return platform::enumeration<TypeLTMemento>("TypeLTMemento"); }
const platform::Type& typeOf(const TypeSelect*) { return platform::enumeration<TypeSelect>("TypeSelect"); }
const platform::Type& typeOf(const TypeLevel*) { return platform::enumeration<TypeLevel>("TypeLevel"); }
const platform::Type& typeOf(const TypeState*) { return platform::enumeration<TypeState>("TypeState"); }
const platform::Type& typeOf(const TypeStrategy*) { return platform::enumeration<TypeStrategy>("TypeStrategy"); }
// A new enumeration needs what this one has: the enum and its typeOf declaration in the header, a
// BOOST_DESCRIBE_ENUM line above and a definition here.
const platform::Type& typeOf(const TypeBotDirection*) {
    return platform::enumeration<TypeBotDirection>("TypeBotDirection");
}

}  // namespace engine
