#pragma once

#include <cstddef>
#include <vector>

namespace ui {

// The scale of a bar with pictures on it, such as stars or gifts. It is linear from one picture's right edge to the
// next one's left edge, and jumps over a picture when its amount is reached. What was passed stays passed.
class MilestoneBar {
public:
    struct Milestone {
        float leftBoundary = 0, rightBoundary = 0;  // of its picture, in values of the bar
        int need = 0;                               // one that needs no more than the one before is passed with it
    };

    void setup(std::vector<Milestone> milestones);

    float advanceTo(int amount);  // the bar's value for it
    bool isFull() const { return _passed == _milestones.size(); }

private:
    std::vector<Milestone> _milestones;
    std::size_t _passed = 0;
};

}  // namespace ui
