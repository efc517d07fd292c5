#include "app/commands/OfflineCode.h"

#include "platform/data/Number.h"

namespace app {

std::optional<OfflineCode> OfflineCode::parse(std::string_view text) {
    if (text.empty()) return std::nullopt;
    OfflineCode code{Letter(text.front()), {}};
    for (text.remove_prefix(1); text.starts_with('P');) {
        const std::string_view digits = text.substr(1, text.find('P', 1) - 1);
        const std::optional<int> parameter = platform::parseNumber<int>(digits);
        if (!parameter) return std::nullopt;
        code.parameters.push_back(*parameter);
        text.remove_prefix(1 + digits.size());
    }
    return text.empty() ? std::optional(code) : std::nullopt;
}

std::string OfflineCode::text() const {
    std::string text(1, letter);
    for (int parameter : parameters) (text += 'P') += std::to_string(parameter);
    return text;
}

bool OfflineCode::isWin(const protocol::ConstantsData& constants) const {
    return letter == SendLevelRecord && parameters.size() == 4 &&
           parameters[0] == constants.levelCompletionStatGoalReached;
}

bool OfflineCode::mustReachServer(const protocol::ConstantsData& constants) const {
    switch (letter) {
        case TutorialCompletedRecord: return parameters.size() == 1 || parameters.size() == 2;
        case TutorialReceiveReward: return parameters.size() == 1;
        case SendLevelRecord: return isWin(constants);
        default: return false;
    }
}

}  // namespace app
