#pragma once

#include <string>

#include "engine/model/Target.h"
#include "platform/ui/Label.h"

namespace tools {

// The panel of the level module's test scene. It shows what it is told.
class GameTestView : public platform::Component {
public:
    // Set in the scene.
    platform::Handle<platform::Object> continueGameButton;
    platform::Handle<platform::Object> approveInputButton;
    platform::Handle<platform::Object> cancelInputButton;
    platform::Handle<platform::Label> targetText;
    platform::Handle<platform::Label> targetProgressText;
    platform::Handle<platform::Label> targetResultText;
    platform::Handle<platform::Label> gameResultText;
    platform::Handle<platform::Element> rectPanel1;  // where the field goes when its height decides
    platform::Handle<platform::Element> rectPanel2;  // when its width does

    void setTargetText(const engine::Target& target);
    void setTargetProgressText(const engine::Target& targetProgress);
    void setTargetResultText(bool isComplete);
    void setGameResultText(bool isFinished);
    void clearTargetResultText() { targetResultText->text.clear(); }
    void clearGameResultText() { gameResultText->text.clear(); }
};
const platform::Type& typeOf(const GameTestView*);

// What a level asks for, or how far the player has come, line by line.
std::string getTargetString(const engine::Target& target, bool isTargetProgress);

}  // namespace tools
