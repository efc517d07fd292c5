#include "tools/scenes/gallery/FormDemo.h"

#include <algorithm>

#include "platform/scene/Fields.h"
#include "platform/ui/Localization.h"

namespace tools {

BOOST_DESCRIBE_STRUCT(FormDemo, (), (notes, speak, note, noteText, noteNumber, noteReal, noteFlag))
const Type& typeOf(const FormDemo*) { return record<FormDemo>("FormDemo"); }
BOOST_DESCRIBE_STRUCT(DigitWheel, (), (digit))
const Type& typeOf(const DigitWheel*) { return record<DigitWheel>("DigitWheel"); }

void FormDemo::speak(const std::string& language) { world().get<Localization>().setLanguage(language); }

void FormDemo::note(const std::string& line) {
    _lines.push_back(line);
    notes->text.clear();
    for (std::size_t i = _lines.size() - std::min<std::size_t>(_lines.size(), 6); i < _lines.size(); ++i)
        notes->text += _lines[i] + '\n';
}

void DigitWheel::created() {
    auto& list = *object().get<ScrollList>();
    list.setRows({[] { return 10; }, [](int) { return 68.0f; },
                  [this, &list](int row) -> Object& {
                      Object& cell = list.cellFor(digit);
                      cell.get<Label>()->text = std::to_string(row);
                      return cell;
                  }});
}

}  // namespace tools
