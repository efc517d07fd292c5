#include "ui/parts/Thousands.h"

namespace ui {

std::string withThousands(std::string digits) {
    const int first = digits.starts_with('-') ? 1 : 0;
    for (int place = int(digits.size()) - 3; place > first; place -= 3) digits.insert(std::size_t(place), 1, ',');
    return digits;
}

std::string withThousands(int number) { return withThousands(std::to_string(number)); }

}  // namespace ui
