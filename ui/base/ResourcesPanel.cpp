#include "ui/base/ResourcesPanel.h"

#include <algorithm>
#include <utility>

#include "platform/animation/ClipPlayer.h"
#include "platform/scene/Fields.h"

namespace ui {

BOOST_DESCRIBE_STRUCT(ResourcesPanel, (framework::UIPanelView),
                      (lifesPanel, coinsPanel, addLifesButton, addCoinsButton, lifesCountText,
                       nextLifeRestoringTimerText, coinsCountText, addLifesButtonClicked, addCoinsButtonClicked,
                       addSocialPointsButtonClicked, coinsIconClicked))
const platform::Type& typeOf(const ResourcesPanel*) { return platform::record<ResourcesPanel>("ResourcesPanel"); }

void ResourcesPanel::setupPanels(bool isLifesPanelActive, bool isCoinsPanelActive, bool isSocialPointsPanelActive) {
    setLifesPanelActive(isLifesPanelActive);
    setCoinsPanelActive(isCoinsPanelActive);
    setSocialPointsPanelActive(isSocialPointsPanelActive);
    // One that was hidden in the middle of its bounce has kept its size.
    for (const auto& group : {lifesPanel, coinsPanel}) group->get<platform::ClipPlayer>()->rewind();
}

void ResourcesPanel::setCoinsCount(int count) {
    constexpr float rollSeconds = 0.5f;
    const int before = std::exchange(_coins, std::max(count, 0));
    const bool isSeen = coinsPanel->isActiveInTree();
    if (isSeen && before == _coins) return;
    _rollingCoins.stop();
    // A panel that was hidden while they rolled has kept a number on the way.
    if (!isSeen || before < 0) return setCount(*coinsCountText, _coins, *coinsPanel);
    coinsPanel->get<platform::ClipPlayer>()->play();
    const auto show = [this](int shown) { coinsCountText->text = std::to_string(shown); };
    _rollingCoins = play(
        *this, {platform::change(before, _coins, show), {.seconds = rollSeconds, .ease = platform::Ease::OutQuad}});
}

void ResourcesPanel::setCount(platform::Label& label, int count, platform::Object& group) {
    const std::string before = std::exchange(label.text, std::to_string(std::max(count, 0)));
    if (before != label.text && group.isActiveInTree()) group.get<platform::ClipPlayer>()->play();
}

}  // namespace ui
