#include "tools/desks/level/GameTestView.h"

#include "platform/scene/Fields.h"

namespace tools {

using engine::Target;
using engine::TrSetting;
using engine::TypeElement;
using engine::TypeTarget;
using engine::TypeTrSetting;

BOOST_DESCRIBE_STRUCT(GameTestView, (),
                      (continueGameButton, approveInputButton, cancelInputButton, targetText, targetProgressText,
                       targetResultText, gameResultText, rectPanel1, rectPanel2))
const platform::Type& typeOf(const GameTestView*) { return platform::record<GameTestView>("GameTestView"); }

namespace {

std::string heading(TypeTarget type) {
    switch (type) {
        case TypeTarget::HIGHT_SCORE: return "Набрать очки";
        case TypeTarget::RECIPE: return "Собрать элементы";
        case TypeTarget::RECIPE_SPECIAL: return "Нижний ряд";
        case TypeTarget::CLEAR_FLOOR: return "Очистить подложки";
        default: return "";
    }
}

std::string colorName(int color) {
    constexpr const char* names[] = {"нет", "синий", "зелёный", "оранжевый", "фиолетовый", "красный", "жёлтый"};
    return names[color >= 1 && color <= 6 ? color : 0];
}

std::string typeName(TypeElement type) {
    switch (type) {
        case TypeElement::GRAB: return "нижний ряд";
        case TypeElement::STONE: return "камень";
        case TypeElement::JEWEL: return "кристалл";
        default: return "";
    }
}

std::string yesOrNo(bool yes) { return yes ? "Да" : "Нет"; }

}  // namespace

std::string getTargetString(const Target& target, bool isTargetProgress) {
    auto amount = [&](const TrSetting& setting) {
        return std::to_string(isTargetProgress ? setting.collected : setting.needToCollected);
    };
    const engine::TrLimitation& moves = target.limitation;
    std::string text = heading(target.type) + "\nКоличество ходов: " +
                       std::to_string(isTargetProgress ? moves.currentValue : moves.baseValue) + '\n';

    if (const TrSetting* score = target.findSetting(TypeTrSetting::SCORE)) {
        const TrSetting* user = target.findSetting(TypeTrSetting::USER_SCORE);
        text += "Набрать очки: " + yesOrNo(target.type == TypeTarget::HIGHT_SCORE) + '\n' +
                amount(isTargetProgress && user ? *user : *score);
    }
    text += '\n';

    if (const TrSetting* floor = target.findSetting(TypeTrSetting::FLOOR)) {
        const bool isGoal = target.type == TypeTarget::CLEAR_FLOOR;
        text += "Очистить подложки: " + yesOrNo(isGoal);
        if (isGoal) text += '\n' + amount(*floor);
    }
    text += '\n';

    int number = 0;
    for (const TrSetting& setting : target.configuration) {
        if (setting.type != TypeTrSetting::ELEMENT) continue;
        if (++number == 1)
            text += "Собрать элементы: " +
                    yesOrNo(target.type == TypeTarget::RECIPE || target.type == TypeTarget::RECIPE_SPECIAL);
        const engine::TrComponent component = setting.component.value_or(engine::TrComponent{});
        text += '\n' + std::to_string(number) + ") Цвет: " + colorName(component.color) +
                ", Кол-во: " + amount(setting) + ", Тип: " + typeName(component.typeElement);
    }
    return text;
}

void GameTestView::setTargetText(const Target& target) {
    targetText->text = "Цель уровня: " + getTargetString(target, false);
}

void GameTestView::setTargetProgressText(const Target& targetProgress) {
    targetProgressText->text = "Прогресс цели: " + getTargetString(targetProgress, true);
}

void GameTestView::setTargetResultText(bool isComplete) {
    targetResultText->text = std::string("Цель: ") + (isComplete ? "Достигнута" : "Провалена");
}

void GameTestView::setGameResultText(bool isFinished) {
    gameResultText->text = std::string("Игра: ") + (isFinished ? "Завершена" : "В процессе");
}

}  // namespace tools
