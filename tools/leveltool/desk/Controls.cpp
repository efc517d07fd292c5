#include "tools/leveltool/desk/Controls.h"

#include <algorithm>

#include "platform/data/Number.h"
#include "platform/scene/Fields.h"
#include "tools/leveltool/desk/BoardView.h"

namespace tools {

BOOST_DESCRIBE_STRUCT(UINumeric, (), (textValue, minValue, maxValue, incValue, decValue))
BOOST_DESCRIBE_STRUCT(NameCaption, (), (label))
const platform::Type& typeOf(const UINumeric*) { return platform::record<UINumeric>("UINumeric"); }
const platform::Type& typeOf(const NameCaption*) { return platform::record<NameCaption>("NameCaption"); }

void registerDeskComponents(platform::Scenes& scenes) {
    scenes.registerComponents<UINumeric, NameCaption, CellView, BoardView>();
}

void UINumeric::incValue() { setValue(std::min<long long>(value() + 1, maxValue)); }

void UINumeric::decValue() { setValue(std::max<long long>(value() - 1, minValue)); }

long long UINumeric::value() const { return platform::parseNumber<int>(textValue->text).value_or(minValue); }

// A step at a bound is answered like any other.
void UINumeric::setValue(long long value) {
    textValue->text = std::to_string(value);
    textValue->changed.raise(textValue->text);
}

void NameCaption::created() {
    if (label->text.empty()) label->text = object().name();
}

}  // namespace tools
