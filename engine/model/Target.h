#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "engine/model/ColorRotation.h"
#include "engine/model/Types.h"
#include "platform/data/FixedList.h"

// What a level asks for and how far the player has come. A target is a flat value: the document's, the one
// that is played and every copy that is handed out are of this one type.
namespace engine {

// What an ELEMENT goal collects.
struct TrComponent {
    std::int32_t colorCmp = 0;
    TypeElement typeElement = TypeElement::NO_TYPE;
    std::uint8_t indexEjection = 0;  // not stored: which entry of the schedule comes next
    // After how many moves the next collectable of this goal enters.
    std::optional<platform::FixedList<std::int16_t, 32>> stepsEjection;
    std::int32_t color = 0;  // as it is shown; the core sets it from its rotation at every start

    bool isValidElement(int color, TypeElement type) const { return colorCmp == color && typeElement == type; }
    int getStepsEnjection() const;  // -1 when nothing more is scheduled
    void enjection() { ++indexEjection; }
    void reset() { indexEjection = 0; }
    void afterRead() { color = colorCmp; }
    bool operator==(const TrComponent&) const = default;
};

struct TrSetting {
    bool complete = false;
    bool optional = false;
    TypeTrSetting type = TypeTrSetting::NONE;
    std::optional<TrComponent> component;
    std::int32_t needToCollected = 0;
    std::int32_t collected = 0;  // change it by setCollected

    // Never below 0. A goal that counts stops at what it needs and is then complete.
    void setCollected(std::int32_t value);
    std::int32_t leftOfCollected() const { return needToCollected - collected; }
    bool isValidElement(int color, TypeElement type) const {
        return component && component->isValidElement(color, type);
    }
    double calculateProgress(double procent) const;
    void reset();
    void afterRead() { setCollected(collected); }
    bool operator==(const TrSetting&) const = default;
};

struct TrLimitation {
    TypeLimit type = TypeLimit::STEP;
    bool optional = true;
    std::int32_t extraValue = 0;
    std::int32_t baseValue = 0;
    std::int32_t currentValue = 0;  // moves left; change it by setCurrentValue

    void setCurrentValue(std::int32_t value) { currentValue = value > 0 ? value : 0; }
    std::int32_t howMuchLeft() const { return currentValue; }
    std::int32_t howMuchTake() const { return baseValue - currentValue; }  // extra moves turn it back, even below 0
    bool decValue();
    bool isTakeStep() const { return baseValue != currentValue; }
    double calculateProgress(double procent) const;
    void reset() { setCurrentValue(baseValue); }
    void afterRead() { setCurrentValue(currentValue); }
    bool operator==(const TrLimitation&) const = default;
};

struct StarBorder {
    bool complet = false;
    std::int32_t numberPoints = 0;

    void checkStart(std::int32_t score) { complet = score >= numberPoints; }
    std::string text() const;
    bool operator==(const StarBorder&) const = default;
};

struct Target {
    bool complete = false;
    TypeTarget type = TypeTarget::NONE;
    TrLimitation limitation;
    platform::FixedList<StarBorder, 3> stars;
    platform::FixedList<TrSetting, 8> configuration;

    void defaultConfiguration();
    std::optional<TrSetting> userScore() const;  // written into documents, never read back
    std::int32_t score() const;                  // what the USER_SCORE setting has collected

    void resetProgress();
    void checkTarget();
    void checkStars();
    double calculateProgress() const;      // 0 to 1; a goal that needs nothing is done
    int calculationProgressValue() const;  // collected towards the target's kind
    // The share of that value which one unit is worth; 0 where nothing is needed.
    float calculationPercentStep(int pointsOfJewel) const;

    void addExtraValue() { incLimitation(limitation.extraValue); }
    bool decLimitation() { return limitation.decValue(); }
    void incLimitation(std::int32_t value) { limitation.setCurrentValue(limitation.currentValue + value); }

    bool incValue(TypeTrSetting type, std::int32_t value);
    // Colours are those of the rules, never as shown.
    bool incValue(int color, TypeElement typeElement, std::int32_t value = 1);
    bool decValue(TypeTrSetting type, std::int32_t value) { return incValue(type, -value); }
    bool decValue(int color, TypeElement typeElement, std::int32_t value = 1) {
        return incValue(color, typeElement, -value);
    }

    bool isRecipeColor(int color, TypeElement typeElement) const { return findSettingByArgs(color, typeElement); }
    TrSetting* findSetting(TypeTrSetting type);
    const TrSetting* findSetting(TypeTrSetting type) const { return const_cast<Target*>(this)->findSetting(type); }
    TrSetting* findSettingByArgs(int color, TypeElement type);
    const TrSetting* findSettingByArgs(int color, TypeElement type) const {
        return const_cast<Target*>(this)->findSettingByArgs(color, type);
    }

    // The target as a new play gets it: settings and borders copied, nothing reached yet.
    Target clone() const;
    void showColors(const ColorRotation& rotation);  // sets the displayed colour of every goal

    int getStarsCount() const;
    int getStarsCount(std::int32_t score) const;  // borders below a score; a border that is just met doesn't count here
    bool operator==(const Target&) const = default;
};

const platform::Type& typeOf(const TrComponent*);
const platform::Type& typeOf(const TrSetting*);
const platform::Type& typeOf(const TrLimitation*);
const platform::Type& typeOf(const StarBorder*);
const platform::Type& typeOf(const Target*);

}  // namespace engine
