#include "tools/seedgen/search/GResult.h"

#include <cmath>

#include "platform/data/Record.h"

namespace tools {

using engine::TypeSid;

TypeSid classOf(int numberA, int numberB, int numberC, bool hasExtraStep) {
    if (hasExtraStep && numberB >= numberA) return numberC >= numberB ? TypeSid::C : TypeSid::B;
    return numberC >= numberA ? TypeSid::C : TypeSid::A;
}

std::string threePlaces(double number) {
    const long long thousandths = std::llround(std::abs(number) * 1000);
    const std::string behind = std::to_string(thousandths % 1000);
    return (number < 0 && thousandths > 0 ? "-" : "") + std::to_string(thousandths / 1000) + "." +
           std::string(3 - behind.size(), '0') + behind;
}

GResult::GResult(bool hasExtraStep, engine::SeedConfig& seed, const std::vector<GStatistic>& statistics) {
    for (const GStatistic& statistic : statistics) {
        std::string& line = graphic.emplace_back();
        for (float progress : statistic.dynamic) line += threePlaces(progress) + ",";
        numberA += statistic.type == TypeSid::A;
        numberB += statistic.type == TypeSid::B;
        numberC += statistic.type == TypeSid::C;
    }
    numberRuns = numberA + numberB + numberC;
    seed.typeSID = type = classOf(numberA, numberB, numberC, hasExtraStep);
}

std::string GResult::convertGraphicsToCSVString() const {
    std::string text;
    for (const std::string& line : graphic) text += line + "\n";
    return text;
}

std::string GResult::toStringSimple(const char* title) const {
    return title + std::string(platform::nameOf(type)) + "\nNumber Runs = " + std::to_string(numberRuns) +
           "\n----\nNumber A = " + std::to_string(numberA) + "\nNumber B = " + std::to_string(numberB) +
           "\nNumber C = " + std::to_string(numberC) + "\n----\n";
}

std::string GResult::toString() const { return toStringSimple() + convertGraphicsToCSVString(); }

}  // namespace tools
