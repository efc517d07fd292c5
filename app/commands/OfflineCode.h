#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "app/protocol/ConstantsData.h"

namespace app {

// What a command has done without the server, as the offline buffer keeps it: "iP1P5P3P870".
struct OfflineCode {
    // Stored, so no letter may change its meaning.
    enum Letter : char {
        ConsumePowerUp = 'a',  // level, power-up type
        ActivateContentLocker = 'b',
        BuyResource = 'c',  // these four are not written any more
        PurchaseContentLocker = 'd',
        UpdateContentLockers = 'e',
        SocialAcceptGifts = 'f',        // gift
        TutorialCompletedRecord = 'g',  // tutorial, and how many of its lent power-ups were spent, if any
        TutorialReceiveReward = 'h',    // reward
        SendLevelRecord = 'i',          // completion state, level, stars, score
    };

    Letter letter;
    std::vector<int> parameters;

    static std::optional<OfflineCode> parse(std::string_view text);
    std::string text() const;

    bool isWin(const protocol::ConstantsData& constants) const;
    // Wins, tutorials and their rewards are known nowhere else, and may arrive twice without harm. Of the others, a
    // second use or loss would take from the player twice, and a gift that the server never heard of still waits there.
    bool mustReachServer(const protocol::ConstantsData& constants) const;
};

}  // namespace app
