#pragma once

#include <map>
#include <vector>

#include "engine/config/LevelConfig.h"
#include "tools/leveltool/editors/Outcome.h"

namespace tools {

// Edits what the level asks for: its kind of goal, the goals themselves, moves and stars. The goals of a kind that is
// left come back with that kind, also in another level that is opened; only a new level forgets them.
class TargetConstructor {
public:
    static constexpr int extraMoves = 5;  // the shop sells no other number

    explicit TargetConstructor(engine::LevelConfig& level) : _level(level) {}

    // When the designer turns to the goal: the level gets its three stars and its extra moves.
    void updateViewInfo();

    Outcome changeTypeTarget(engine::TypeTarget type);
    Outcome actionChangeColorPalette(bool value);
    Outcome changeNumberSteps(std::string_view text);
    Outcome changeNumberExtraStep();
    Outcome changeScoreStar(std::size_t star, std::string_view text);
    Outcome changeValueHightScore(std::string_view text);
    Outcome changeNumberFloor(std::string_view text);
    Outcome changeNumberBoots(std::string_view text);  // of the first row

    // The rows are the ELEMENT goals, in their order.
    std::size_t numberRows() const;
    const engine::TrSetting& row(std::size_t row) const { return setting(row); }
    Outcome addRecipeComponent(int color, engine::TypeElement kind);
    Outcome removeRecipeComponent(std::size_t row);
    Outcome changeNeedToCollect(std::size_t row, std::string_view text);
    bool hasColorButton(std::size_t row) const;  // only for jewels: nothing would count for a stone with a colour
    Outcome changeColor(std::size_t row);
    Outcome changeTypeGrabElement(std::size_t row);

    // The moves after which the next collectable enters: "5,10,15". Reading ends at the first part that is no number.
    std::string stepInjects(std::size_t row) const;
    Outcome updateStepInjection(std::size_t row, std::string_view text);
    Outcome changeStepInjection(std::size_t idx, std::string_view text);  // one of those of the first row

    const engine::Target& target() const { return _level.levelTarget; }
    int amount(engine::TypeTrSetting type) const;  // of the first such goal; 0 without one

    static float getValidPrecent(float value);
    static int getValidSteps(int step) { return step > 0 ? step : 0; }

private:
    using Settings = decltype(engine::Target::configuration);

    engine::TrSetting& setting(std::size_t row) const;
    engine::TrComponent& component(std::size_t row) const;
    engine::TrSetting& add(engine::TrSetting setting);
    Outcome changeAmount(engine::TypeTrSetting type, int amount);

    engine::LevelConfig& _level;
    std::map<engine::TypeTarget, Settings> _backupTargetConfig;
};

// The first goal of colour 7 becomes one that counts mossy stones and asks for none. Says so where that is a change.
Outcome validMussbeards(engine::LevelConfig& config);

}  // namespace tools
