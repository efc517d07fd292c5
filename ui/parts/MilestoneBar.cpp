#include "ui/parts/MilestoneBar.h"

#include <algorithm>
#include <utility>

namespace ui {

void MilestoneBar::setup(std::vector<Milestone> milestones) {
    _milestones = std::move(milestones);
    _passed = 0;
}

float MilestoneBar::advanceTo(int amount) {
    while (!isFull() && amount >= _milestones[_passed].need) ++_passed;
    const Milestone previous = _passed > 0 ? _milestones[_passed - 1] : Milestone{};
    if (isFull()) return previous.rightBoundary;
    const Milestone& next = _milestones[_passed];
    const float step = (next.leftBoundary - previous.rightBoundary) / float(std::max(next.need - previous.need, 1));
    return previous.rightBoundary + step * float(amount - previous.need);
}

}  // namespace ui
